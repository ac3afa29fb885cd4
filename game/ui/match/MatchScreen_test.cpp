/*
 * Plays staged matches and checks what the player sees around the court: score board, buttons,
 * pause, hints, timing words, shot circles and the coach's advice. Most of the matches come from
 * the Screen fixture, which shows the match screen first and then starts a match of the wanted
 * type. The tests drive it by calls to the judge, by static events and by made-up keys and gamepad
 * buttons, let time pass, and then look the elements up by name in the scene. Those built on
 * PlayerTest also have a staged server, whose calls they count or refuse.
 */
#include "game/ui/match/MatchScreen.h"

#include "engine/data/EnumNames.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Gamepad.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/KeySelection.h"
#include "engine/ui/text/Label.h"
#include "game/cameras/CameraController.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/Achievement.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/match/testing/TestMatch.h"
#include "game/player/ShopCommands.h"
#include "game/player/testing/PlayerTest.h"
#include "game/replay/AnimationReplayController.h"
#include "game/replay/CameraAnimationController.h"
#include "game/replay/MatchHighlightController.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/tutorial/TutorialWindows.h"
#include "game/tutorial/lessons/ShotTimingStep.h"
#include "game/ui/framework/FullScreenBlocker.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FocusRing.h"
#include "game/ui/match/CameraSwitchUI.h"
#include "game/ui/match/CoachAdvice.h"
#include "game/ui/match/GizmosController.h"
#include "game/ui/match/ScoreTextUIController.h"
#include "game/ui/match/ScoreView.h"
#include "game/ui/match/ShotCircleUI.h"
#include "game/ui/match/SwipeTimingView.h"
#include "game/ui/meta/MessageBox.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

constexpr auto Bottom = PlayerCourtSides::BottomPlayer;
constexpr auto Top = PlayerCourtSides::TopPlayer;

TEST(ScoreView, SpeaksTennis)
{
    struct Case
    {
        int own;
        int other;
        const char* text;
    };
    // Points are counted plainly, so 3:3 and 5:5 are both deuce and 4:3 is advantage. At 3:4 the
    // word is empty, since the advantage is written on the other player's row.
    for (Case test : {Case{0, 0, "0"},
                      {1, 0, "15"},
                      {2, 3, "30"},
                      {3, 0, "40"},
                      {3, 3, "D"},
                      {5, 5, "D"},
                      {4, 3, "Ad"},
                      {3, 4, ""}}) {
        EXPECT_EQ(ScoreView::GameWord(test.own, test.other), test.text) << test.own << ":" << test.other;
    }
    // Parts of a second are rounded up: 59.2 becomes 60 and reads as a full minute, 61.5 becomes
    // 62. So the clock reaches zero when no time at all is left.
    EXPECT_EQ(ScoreView::ClockText(59.2f), "01:00");
    EXPECT_EQ(ScoreView::ClockText(61.5f), "01:02");
    EXPECT_EQ(ScoreView::ClockText(0.0f), "00:00");
}

/// A match with its screen.
struct Screen : TestMatch
{
    // The screen is up before the match is initialized and started, so it is there to hear the
    // start. Without sets the match is a tie-break only, which is what most tests here get.
    explicit Screen(MatchTypes type = MatchTypes::Friendly, bool hasSets = false) : TestMatch(1, type)
    {
        LocalizationManager::Init();
        UIManager::ShowScreen("MatchScreen");
        auto match = std::make_shared<MatchInfo>();
        match->Type = type;
        match->IsTieBreakOnly = !hasSets;
        match->PlayerData = std::make_shared<PlayerData>();
        match->OpponentData = std::make_shared<PlayerData>();
        Judge().InitializeMatch(match);
        Judge().StartMatch(match, &Player(), &Opponent());
    }
    static bool IsSeen(const char* name)
    {
        // An element that doesn't exist counts as unseen, so a misspelt name would satisfy an
        // EXPECT_FALSE. It helps to expect the same name to be seen elsewhere in the test.
        SceneObject* element = SceneObject::Find(name);
        return element && element->IsActiveInScene();
    }
    /// What the board shows of that player: sets and points.
    static std::string Board(const char* row)
    {
        SceneObject& board = *SceneObject::Find(row);
        std::string text;
        // Hidden set columns are left out and shown ones are followed by a space. "6 0 | 0" is
        // therefore a first set with six games, a second one just opened, and no points.
        for (const auto& set : board.Child("Left/Sets")->Children()) {
            text += set->IsActive() ? set->Get<Label>()->Text() + " " : "";
        }
        return text + "| " + board.Child("Right/Points")->Get<Label>()->Text();
    }
};

// The judge counts at once, but the board follows at the next serve. The match point is the
// exception: its result has to show without another serve, since none will come.
TEST(MatchScreen, TurnsTheBoardAtServesAndOpensNoSetAfterMatchPoint)
{
    Screen screen(MatchTypes::League, true);
    Judge& judge = screen.Judge();
    EXPECT_EQ(Screen::Board("Bottom"), "0 | 0");
    judge.DebugAddPoint(Bottom);
    EXPECT_EQ(Screen::Board("Bottom"), "0 | 0") << "the point is told first";
    judge.NewServeMatch();
    EXPECT_EQ(Screen::Board("Bottom"), "0 | 15");
    // The first set ends 6:4. The new serve then opens a second column with 0 in both rows and
    // sets the points back.
    judge.DebugEndSetWithScore(6, 4);
    judge.NewServeMatch();
    EXPECT_EQ(Screen::Board("Bottom"), "6 0 | 0");
    EXPECT_EQ(Screen::Board("Top"), "4 0 | 0");
    // The second set won 6:2 decides the match, so there is no third column, and the place of the
    // points is empty.
    judge.DebugEndSetWithScore(6, 2);
    EXPECT_EQ(Screen::Board("Bottom"), "6 6 | ");
    EXPECT_EQ(Screen::Board("Top"), "4 2 | ");
}

// League and quick matches can be left but not paused; friendly and training matches can be paused
// but show no button for leaving. The assistant belongs to training.
TEST(MatchScreen, OffersTheWayOutThatTheMatchAllows)
{
    struct Case
    {
        MatchTypes type;
        bool canPause;
        bool canLeave;
    };
    for (Case test : {Case{MatchTypes::League, false, true},
                      {MatchTypes::Quick, false, true},
                      {MatchTypes::Friendly, true, false},
                      {MatchTypes::Training, true, false}}) {
        Screen screen(test.type);
        EXPECT_EQ(Screen::IsSeen("Pause"), test.canPause) << EnumName(test.type);
        EXPECT_EQ(Screen::IsSeen("Leave"), test.canLeave) << EnumName(test.type);
        EXPECT_EQ(Screen::IsSeen("Assistant"), test.type == MatchTypes::Training) << EnumName(test.type);
        // The point ends play until the next serve. Pause and leave go together and skip takes
        // their place; NewServeMatch turns this round again.
        screen.Judge().DebugAddPoint(Top);
        EXPECT_FALSE(Screen::IsSeen("Pause") || Screen::IsSeen("Leave")) << "while the point is told";
        EXPECT_TRUE(Screen::IsSeen("Skip"));
        screen.Judge().NewServeMatch();
        EXPECT_EQ(Screen::IsSeen("Leave"), test.canLeave);
        EXPECT_FALSE(Screen::IsSeen("Skip"));
    }
}

/// Somebody who has learnt boosts.
struct Grown final : IMatchSession
{
    int PlayerLevel() const override { return 5; }
};

// A boost is paid for when a point ends in which it has worked. The test walks its count from 2 to
// 0 and checks that the last one takes its bonus away.
TEST_F(PlayerTest, PaysABoostWithEachPointInWhichItHasHelped)
{
    // An empty answer is enough here, because the test counts the calls and reads the local
    // inventory.
    Backend.Answer("ConsumeBoost", [](const JsonDictionary&) { return JsonDictionary{}; });
    StagedMatch match;
    IMatchSession::SetCurrent(std::make_shared<Grown>());
    match.Player().SetPlayerData(Controller.PlayerData());
    UIManager::ShowScreen("MatchScreen");
    const auto& card = Tables.Boosts.at(0);
    auto boost = Player().Inventory.GetBoost(card);
    boost->Count = 2;
    auto& boosts = *match.Player().Object().Get<BoostManager>();
    boosts.SelectBoost(boost);

    // BoostWorked_E hasn't been raised yet, so the end of this point leaves the count at 2.
    Judge::ServeEnd_E.Invoke({Bottom, Top});
    EXPECT_EQ(boost->Count, 2) << "it made no difference";
    match.Player().BoostWorked_E.Invoke(false);
    // With None as the second side this end is a fault: the boost has worked, and still the count
    // stays.
    Judge::ServeEnd_E.Invoke({Bottom, PlayerCourtSides::None});
    EXPECT_EQ(boost->Count, 2) << "a fault costs nothing";
    // Now both conditions hold, the boost has worked and the point has two sides, so the count
    // falls from 2 to 1.
    match.Player().BoostWorked_E.Invoke(false);
    Judge::ServeEnd_E.Invoke({Top, Bottom});
    EXPECT_EQ(boost->Count, 1);
    // The last one is used up. The manager lets go of the boost, and the skill card must lose its
    // bonus in the same step.
    match.Player().BoostWorked_E.Invoke(false);
    Judge::ServeEnd_E.Invoke({Top, Bottom});
    EXPECT_EQ(boost->Count, 0);
    EXPECT_EQ(boosts.Boost(), nullptr);
    EXPECT_EQ(match.Player().Skills().GetCard(SkillPointType::Power).BoostBonus, 0) << "its effect is gone with it";
    // The server hears of it some frames later. Two calls answer to the two paid points; neither
    // the idle one nor the fault adds a third.
    Backend.World.Frames(5);
    EXPECT_EQ(CallsOf("ConsumeBoost"), 2);
}

// When the server refuses a boost, the profile is fetched again. The match must then hold on to
// the new profile's boost and keep the strength and the racket it had.
TEST_F(PlayerTest, PlaysOnWithTheSameGearWhenHisProfileComesAnewInTheMidstOfAMatch)
{
    Backend.Refuse("ConsumeBoost", ResponseStatus::NotPurchased);
    StagedMatch match;
    match.Player().SetPlayerData(Controller.PlayerData());
    // Both the local profile and the one on the server get two boosts, so the fetched profile
    // still has the boost that is in use.
    for (PlayerData* player : {&Player(), OnServer.get()}) {
        player->Inventory.GetBoost(Tables.Boosts.at(0))->Count = 2;
    }
    PlayerDataUtility::OverrideRacket(Player(), Tables.GetEquipment(EquipmentType::Racket).back());
    auto& boosts = *match.Player().Object().Get<BoostManager>();
    boosts.SelectBoost(Player().Inventory.GetBoost(Tables.Boosts.at(0)));
    // Takes final value and boost bonus of every skill, so that a change in either shows up when
    // two results are compared.
    auto strength = [&] {
        std::vector<std::pair<int, int>> values;
        for (int type = 0; type < SkillCount; ++type) {
            const auto& card = match.Player().Skills().GetCard(static_cast<SkillPointType>(type));
            values.emplace_back(card.FinalValue(), card.BoostBonus);
        }
        return values;
    };
    auto before = strength();

    Task<> refused = Commands::ConsumeBoost(boosts.Boost()->Id());
    Backend.World.Frames(3);
    EXPECT_TRUE(refused.Error());
    // The refusal must lead to one fetch. If none came, the checks below would look at the old
    // profile and prove nothing.
    ASSERT_EQ(CallsOf("GetUserData_v2"), 1);
    // The pointers are compared, not the contents: the manager has to point into the inventory
    // that now counts.
    EXPECT_EQ(boosts.Boost(), Player().Inventory.GetBoost(Tables.Boosts.at(0))) << "whose cards it costs";
    EXPECT_EQ(strength(), before);
    EXPECT_TRUE(Player().PlayerCharacterParams.OverrideRacket);
    // Taking the boost off must change the strength. That also proves that the boost had an effect
    // while the two results above were equal.
    boosts.SelectBoost(nullptr);
    EXPECT_NE(strength(), before) << "it can still be taken back";
}

// Starts without a camera and asks four times for the next one. Each change is told by the event
// that the achievement listens to, and the round must reach its target in both orientations.
TEST_F(PlayerTest, HasTriedEveryMatchCameraAfterARoundOfThem)
{
    const Achievement& director = *FindById(Tables.Achievements, std::string_view("director"));
    for (bool isPortrait : {false, true}) {
        // Emptied for each orientation, or the second round would start with the progress of the
        // first.
        Player().Achievements = {};
        CameraTypes camera = CameraTypes::None;
        for (int i = 0; i < 4; ++i) {
            camera = CameraSwitchUI::GetNextCamera(camera, false, isPortrait);
            CameraController::CameraChanged.Invoke({camera});
        }
        EXPECT_EQ(PlayerDataUtility::GetAchievementProgress(Player(), director), director.TargetProgress) << isPortrait;
    }
}

// The achievement has to wait for the last lesson. All lessons but SwipeLob are finished first,
// and none of them may complete it; then SwipeLob does.
TEST_F(PlayerTest, HasDoneAllChallengesWhenTheCoachHasNoOther)
{
    const Achievement& student = *FindById(Tables.Achievements, std::string_view("student"));
    MatchEndEventArgs result;
    result.MatchInfo = std::make_shared<MatchInfo>();
    result.MatchInfo->Type = MatchTypes::Tutorial;
    // Ends a match with that lesson and says whether the target is reached. The same result is
    // used again with another lesson in it, so progress builds up from call to call.
    auto play = [&](TutorialType lesson) {
        result.MatchInfo->TutorialType = lesson;
        Judge::MatchEnded.Invoke(result);
        return PlayerDataUtility::GetAchievementProgress(Player(), student) >= student.TargetProgress;
    };
    for (const auto& [lesson, name] : EnumMembers<TutorialType>()) {
        // The left side is checked first, so SwipeLob isn't played in this loop and is still open
        // for the last check.
        EXPECT_FALSE(lesson != TutorialType::SwipeLob && play(lesson)) << name;
    }
    EXPECT_TRUE(play(TutorialType::SwipeLob));
}

// The timing word belongs to a place in the world, but the coach's card or words may lie over that
// place on the screen. The test aims the word right at them and expects it above their upper edge.
TEST(MatchScreen, TellsTheTimingWhereTheCoachHidesNothing)
{
    Screen screen(MatchTypes::Tutorial);
    // The full name is needed because the fixture Screen hides the engine's class of the same
    // name.
    Orvanne::Screen::SetSize(960, 540);
    SceneObject& eye = SceneObject::Create("Eye");
    eye.SetTag("MainCamera");
    const Camera& camera = eye.Add<Camera>();
    TutorialConversationWindow::Show({Markup("Well done.")});
    screen.Advance(1.0);
    Rect card = SceneObject::Find("TutorialConversationWindow")->Child("Panel")->Get<Box>()->Area();
    // Areas are in canvas units and the camera wants pixels, hence the scale. A point on this ray
    // appears at the middle of the card, whatever its distance.
    Ray there = camera.ScreenPointToRay(Vector3{card.Center().x, card.Center().y, 0.0f} * Canvas::Scale());
    auto* timing = SceneObject::Find("Timing")->Get<SwipeTimingView>();
    timing->DisplayTiming(TimingState::Perfect, there.At(10.0f), 1.0f, false);
    screen.Frame();
    const Box& word = *timing->Object().Get<Box>();
    EXPECT_GT(word.Look.alpha, 0.0f);
    // Makes sure that the word still shares the card's column. A word pushed off to the left would
    // be clear of it too, but for another reason.
    EXPECT_GT(word.Look.shift.x + word.Size().x, card.x) << "it stands where the card is";
    EXPECT_GE(word.Look.shift.y, card.YMax());

    HitBallEventArgs shot;
    shot.ShotPoint = std::make_shared<ShotPoint>();
    shot.ShotPoint->ShotPointTiming = TimingState::Perfect;
    shot.StartPos = there.At(10.0f);
    // The lesson about timing shows the word at double size.
    ShotTimingStep::Hit_E.Invoke(shot);
    screen.Advance(0.2);
    EXPECT_FLOAT_EQ(word.Look.scale, 2.0f) << "in the lesson about it";
    // Scaled by two about its middle, the word gains half its height below. With a height of 40
    // and a shift of 100 it reaches down to 80, and that edge has to clear the card.
    EXPECT_GE(word.Look.shift.y - 0.5f * word.Size().y, card.YMax()) << "it grows to all sides";

    SceneObject::Find("TutorialConversationWindow")->Get<UIWindow>()->Close();
    screen.Advance(1.0);
    // With the card closed, the words beside the pointing hand are the next obstacle. Their area
    // is read after a frame, and the ray is aimed anew at its middle.
    TutorialPointer::PointToWorldPosition(there.At(10.0f));
    TutorialPointer::SetHintText("tutorial.hint.recovery");
    screen.Frame();
    Rect words = TutorialPointer::WordsArea();
    there = camera.ScreenPointToRay(Vector3{words.Center().x, words.Center().y, 0.0f} * Canvas::Scale());
    timing->DisplayTiming(TimingState::Perfect, there.At(10.0f), 1.0f, false);
    screen.Frame();
    // An empty area would be no obstacle, and the check after it would prove nothing.
    EXPECT_GT(words.height, 0.0f);
    EXPECT_GE(word.Look.shift.y, words.YMax()) << "beside the hand he speaks, too";
}

// In a replay the recorded indicators are drawn again as shot circles. A planned shot shows a
// circle that narrows towards the stroke; the stroke, a withdrawn plan or a new score makes it go.
TEST(MatchScreen, ShowsARecordedShotAsThePlayerSawIt)
{
    Screen screen;
    SceneObject::Create("Indicators").Add<GizmosController>();
    // Collects the sizes of the circles now shown, so an empty list means that there is none.
    auto circles = [] {
        std::vector<float> sizes;
        for (const auto& mark : SceneObject::Find("Indicators")->Children()) {
            if (mark->Get<ShotCircleUI>() && mark->Get<ShotCircleUI>()->IsShown()) {
                sizes.push_back(mark->Transform().LocalScale().x);
            }
        }
        return sizes;
    };
    IndicatorAction planned;
    planned.CourtSide = PlayerCourtSides::BottomPlayer;
    planned.IndicatorType = IndicatorActionType::PlannedShotPoint;
    planned.IsExisted = true;
    planned.Value = 4.0f;
    IndicatorAction stroke = planned;
    stroke.IndicatorType = IndicatorActionType::ExecutedShotPoint;
    stroke.Value = 1.0f;
    // Places the stroke one second after the start: with a fixed step of 0.02 seconds this would
    // be frame 50. Rounding keeps a quotient just below a whole number from losing a frame.
    stroke.FrameNumber = static_cast<int32_t>(std::lround(1.0f / Time::FixedDeltaTime()));

    // The second argument is the indicator to come, from which the circle can know how long it has
    // to narrow.
    AnimationReplayController::Indicator_E.Invoke(planned, &stroke);
    ASSERT_EQ(circles().size(), 1u);
    float first = circles()[0];
    // After 0.9 of the one second the circle must be below half its first size.
    screen.Advance(0.9);
    ASSERT_EQ(circles().size(), 1u);
    EXPECT_LT(circles()[0], first * 0.5f) << "it narrows until he strikes";
    AnimationReplayController::Indicator_E.Invoke(stroke, &stroke);
    screen.Advance(1.0);
    EXPECT_TRUE(circles().empty()) << "and goes with the ball";

    // This plan has no indicator after it. It is then withdrawn by the same action with IsExisted
    // turned off.
    AnimationReplayController::Indicator_E.Invoke(planned, nullptr);
    planned.IsExisted = false;
    AnimationReplayController::Indicator_E.Invoke(planned, nullptr);
    EXPECT_TRUE(circles().empty()) << "he thought better of it";

    planned.IsExisted = true;
    AnimationReplayController::Indicator_E.Invoke(planned, nullptr);
    ASSERT_EQ(circles().size(), 1u);
    // Here neither stroke nor withdrawal follows, so the change of score has to clear the circle.
    AnimationReplayController::AnimationReplayScoreUpdated.Invoke({});
    EXPECT_TRUE(circles().empty()) << "the ball passed him, and the point is over";
}

// A lesson about boosts shows a chosen boost from the serve on, and the end of the lesson must
// take it away again.
TEST(MatchScreen, LendsNoBoostBeyondItsLesson)
{
    Screen screen(MatchTypes::Tutorial);
    IMatchSession::SetCurrent(std::make_shared<Grown>());
    Judge& judge = screen.Judge();
    judge.CurrentOrPreviousMatch()->TutorialType = TutorialType::BoostForehandPower;
    judge.ConstantServeCourtSideForTutorialMatch = Bottom;
    // The fixture started the match before the lesson was set. This serve is broken off and a new
    // one begun, with the lesson in place.
    judge.InterruptServe(0.0f);
    judge.NewServeMatch();
    EXPECT_TRUE(Screen::IsSeen("Chosen"));
    judge.CompleteTutorialMatch();
    EXPECT_FALSE(Screen::IsSeen("Chosen"));
}

// Follows one player through several pauses: by the start button, while a point is told, and by
// losing the gamepad. Each press must act on the match or on the window, not on both.
TEST(MatchScreen, IsPausedWithAGamepadWhoseOtherButtonsStayInTheMatch)
{
    Screen screen;
    FocusRing::Begin();
    // Holds the button for one frame, then leaves half a second for windows to open or close
    // before the next look.
    auto press = [&](Gamepad::Button button) {
        Gamepad::SetHeld(button, true);
        screen.TestWorld::Frame();
        Gamepad::SetHeld(button, false);
        screen.TestWorld::Advance(0.5);
    };
    auto isPaused = [] { return UIManager::IsWindowOpened("PauseWindow"); };
    press(Gamepad::Button::A);
    EXPECT_FALSE(KeySelection::Chosen()) << "while he plays, nothing is chosen unasked";
    press(Gamepad::Button::Start);
    EXPECT_TRUE(isPaused());
    // Asserted, because the next line reads through this pointer.
    ASSERT_TRUE(KeySelection::Chosen());
    EXPECT_EQ(KeySelection::Chosen()->Object().Name(), "Resume");
    press(Gamepad::Button::Start);
    EXPECT_FALSE(isPaused()) << "the press that ends the pause doesn't begin the next one";
    screen.Judge().DebugAddPoint(Top);
    press(Gamepad::Button::Start); // also while a point is told
    ASSERT_TRUE(isPaused());
    // Down goes from Resume to leaving, and the first A asks the question. The second A takes the
    // answer that is chosen beforehand, which closes the question and keeps the pause.
    press(Gamepad::Button::Down);
    press(Gamepad::Button::A); // leave?
    EXPECT_TRUE(UIManager::IsWindowOpened("MessageBox"));
    press(Gamepad::Button::A); // the safe answer
    EXPECT_TRUE(isPaused());
    SceneObject::Find("LeaveMatch")->Get<Button>()->Click();
    // Another message replaces the open question and is closed. No answer was given, so the pause
    // window has to show its choice again.
    MessageBox::Message("offer.over").Close(); // took the question's place
    EXPECT_TRUE(Screen::IsSeen("LeaveMatch")) << "nobody has answered, and he can still choose";
    press(Gamepad::Button::B);
    EXPECT_FALSE(isPaused());
    {
        // The blocker lasts until the end of this block. While it is there, a lost gamepad must
        // not open a pause.
        FullScreenBlocker blocker("Between lessons");
        Gamepad::Lost_E.Invoke();
        EXPECT_FALSE(isPaused()) << "nothing could end it";
    }
    Gamepad::Lost_E.Invoke();
    EXPECT_TRUE(isPaused()) << "he can't play on without it";
    screen.TestWorld::Advance(0.5);
    // The choice had moved away from Resume in an earlier pause. That A ends this one shows that
    // the choice isn't carried over.
    press(Gamepad::Button::A);
    EXPECT_FALSE(isPaused()) << "keys begin at the main button again";
}

// The readout for developers lies over the court, where the player swipes. It has to be visible
// and still let touches through.
TEST_F(PlayerTest, WhatDevelopersReadInAMatchTakesNoTouchFromTheCourt)
{
    Player().IsDeveloper = true;
    UIManager::ShowScreen("MatchScreen");
    Backend.World.Frames(2);
    const Box& frames = *SceneObject::Find("Frames")->Get<Box>();
    // Checked first, since a readout that isn't shown would let touches through anyway.
    ASSERT_EQ(frames.Look.alpha, 1.0f);
    EXPECT_EQ(Canvas::TouchableAt(frames.Area().Center()), nullptr);
}

// The screen can be up without a match. A button, a lost gamepad and a key must then do nothing,
// neither open a window nor rely on a match.
TEST(MatchScreen, HearsNothingBeforeThereIsAMatch)
{
    TestWorld world;
    LocalizationManager::Init();
    UIManager::ShowScreen("MatchScreen");
    Gamepad::SetHeld(Gamepad::Button::RightBumper, true);
    Gamepad::Lost_E.Invoke();
    Input::SetKey(Key::Space, true);
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
}

// A key that does nothing in play brings up a hint, once. Shift has a use of its own and must not
// bring it up.
TEST(MatchScreen, TellsOnceThatKeysDontPlay)
{
    Screen screen;
    screen.Player().SetCommander(CommanderTypes::Human);
    auto press = [&](Key key) {
        Input::SetKey(key, true);
        Input::SetKey(key, false);
        screen.TestWorld::Frame();
        return ScoreTextUIController::Instance()->IsShown();
    };
    EXPECT_FALSE(press(Key::Shift)) << "held for a lob";
    EXPECT_TRUE(press(Key::Left));
    // The hint is taken away at once, so the next check sees whether the same key brings it back.
    ScoreTextUIController::Instance()->HideBottomHint(0.0f);
    EXPECT_FALSE(press(Key::Left)) << "he has read it";
}

// The back button asks before a match is left, and the text depends on the type. Quick matches
// share the text of the league.
TEST(MatchScreen, SaysBeforehandWhatLeavingCosts)
{
    for (auto [type, key] : {std::pair(MatchTypes::Friendly, "leavematch.text"),
                             {MatchTypes::League, "leavematch.text.league"},
                             {MatchTypes::Quick, "leavematch.text.league"},
                             {MatchTypes::Tournament, "leavematch.text.tournament"}}) {
        Screen screen(type);
        SessionController::Create();
        UIManager::HandleBackButton();
        ASSERT_TRUE(UIManager::IsWindowOpened("MessageBox"));
        EXPECT_EQ(SceneObject::Find("Message")->Get<Label>()->Text(), LocalizationManager::Text(key));
        // Closes the question, so the next type starts without a window and its own assertion
        // means something.
        UIManager::CloseAllWindows();
    }
}

// In a league match the pause for a lost gamepad has an end. The test looks one second before the
// limit and one second after it: first paused, then playing on with no window left.
TEST(MatchScreen, AMatchThatCountsWaitsSomeSecondsForItsGamepad)
{
    Screen screen(MatchTypes::League);
    SessionController& session = SessionController::Create();
    Gamepad::Lost_E.Invoke();
    screen.TestWorld::Advance(SessionController::PatienceSeconds - 1.0);
    EXPECT_TRUE(session.IsGamePaused());
    screen.TestWorld::Advance(2.0);
    EXPECT_FALSE(session.IsGamePaused());
    EXPECT_FALSE(UIManager::IsAnyWindowOpened()) << "he plays on without it";
}

// While the coach explains something in a replay, the film stands still and the controls come
// back, even in a close-up. Skip then lets the film go on and takes his words away.
TEST(MatchScreen, HasItsFilmWaitForTheCoach)
{
    Screen screen(MatchTypes::Replay);
    SessionController& session = SessionController::Create();
    SceneObject::Create("Marks").Add<CoachAdvice>();
    SceneDocument::Create("scenes/Cameras.json");
    // The close-up lasts five seconds, longer than the half second before the advice, so the
    // controls are hidden when it comes.
    CameraAnimationController::Current()->PlayBallCloseToPointMotionSequence({}, 5.0f);
    screen.TestWorld::Advance(0.5);
    // A reference, so the later checks read the look as it is then.
    const auto& controls = SceneObject::Find("Controls")->Get<Box>()->Look;
    EXPECT_EQ(controls.alpha, 0.0f);
    MatchReviewAction advice;
    advice.MatchAdvice = MatchReviewAdviceType::DiagonalOffCenterRecovery;
    std::string key = MatchHighlightController::TextKeyOf(advice);
    MatchHighlightController::AdviceShown_E.Invoke(advice, key);
    screen.TestWorld::Advance(0.5);
    EXPECT_TRUE(session.IsGamePaused());
    EXPECT_TRUE(Screen::IsSeen("Coach"));
    EXPECT_EQ(controls.alpha, 1.0f) << "a close-up doesn't hide his words";
    EXPECT_EQ(ScoreTextUIController::Instance()->Text(), LocalizationManager::Text(key));
    ASSERT_TRUE(Screen::IsSeen("Skip"));
    // One click has to do three things: end the pause, hide the button itself and empty the text.
    SceneObject::Find("Skip")->Get<Button>()->Click();
    screen.TestWorld::Advance(0.5);
    EXPECT_FALSE(session.IsGamePaused());
    EXPECT_FALSE(Screen::IsSeen("Skip"));
    EXPECT_EQ(ScoreTextUIController::Instance()->Text(), "");
}

// The information about the opponent is off at first and is switched on from the developers'
// screen. The same click leads back to the match, where the text must now be filled.
TEST(MatchScreen, TellsDevelopersWhatTheOpponentDecides)
{
    Screen screen;
    // Looks the label up at each call, so the text comes from the element that is in the scene at
    // that time.
    auto text = [] { return SceneObject::Find("Opponent info")->Get<Label>()->Text(); };
    EXPECT_EQ(text(), "");
    UIManager::ShowScreen("MatchScreenDev");
    SceneObject::Find("Tools")->Child("Opponent")->Get<Button>()->Clicked.Invoke();
    EXPECT_TRUE(Screen::IsSeen("MatchScreen"));
    EXPECT_NE(text().find("isOn"), std::string::npos) << text();
}

} // namespace
} // namespace Orvanne::Kestrune
