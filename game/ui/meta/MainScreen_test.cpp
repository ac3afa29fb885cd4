/*
 * Checks the club from the player's side: menu entries and their windows, people to touch, the
 * gamepad, lessons, and the coins in the header. The Club fixture shows a MainScreen on top of the
 * player and backend that PlayerTest provides. A test prepares answers with Backend.Answer, acts
 * by clicks, keys or changed player data, lets time pass through Backend.World, and then looks at
 * windows, labels or tutorial steps. Steps within a test build on each other, since open windows
 * and the last window are kept by UIManager and MainMenuToggle, not by the test. The last test
 * needs no fixture.
 */
#include "engine/input/CapsuleCollider.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/KeySelection.h"
#include "engine/ui/ListView.h"
#include "engine/ui/text/Label.h"
#include "game/cameras/CameraController.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TrainingMode.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/CharacterBody.h"
#include "game/player/HintCommands.h"
#include "game/player/testing/PlayerTest.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/scene/club/ClubViewActivity.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/competitions/LeagueWindow.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FocusRing.h"
#include "game/ui/meta/BudgetPanel.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/meta/MainMenuToggle.h"
#include "game/ui/meta/MainScreen.h"

namespace Orvanne::Kestrune {
namespace {

struct Club : PlayerTest
{
    // The window must have an entry in the menu, as the toggle is used without a check.
    bool IsLit(const char* window) { return Screen.FindMenuToggle(window)->Object().Get<Toggle>()->IsOn(); }

    // The comma keeps the order: texts and session exist before the screen is shown, and
    // PlayerTest, being the base, is built before all of them.
    MainScreen& Screen = (LocalizationManager::Init(), SessionController::Create(), MainScreen::Show());
};

TEST_F(Club, EntriesFollowTheirWindowsWhoeverOpensThem)
{
    // Opening the league asks for an opponent, so an answer has to stand ready.
    Backend.Answer("GetLeagueOpponent", [this](const JsonDictionary&) {
        return JsonDictionary{{"opponentData", OnServer->Write()}};
    });
    // Opened past the menu, not through its entry, and the entry lights up all the same.
    UIManager::OpenWindow("PlayerUI");
    EXPECT_TRUE(IsLit("PlayerUI"));
    EXPECT_FALSE(IsLit("LeagueUI"));
    // Another entry: the old window makes room.
    Screen.FindMenuToggle("LeagueUI")->Object().Get<Toggle>()->Click();
    EXPECT_TRUE(IsLit("LeagueUI"));
    EXPECT_FALSE(IsLit("PlayerUI"));
    EXPECT_FALSE(UIManager::IsWindowOpened("PlayerUI"));
    // The same again leads from another page to the first one, and never out of the window.
    auto& league = LeagueWindow::Show(LeagueWindow::Tab::Results);
    Screen.FindMenuToggle("LeagueUI")->Object().Get<Toggle>()->Click();
    EXPECT_EQ(league.CurrentTab(), LeagueWindow::Tab::League);
    Screen.FindMenuToggle("LeagueUI")->Object().Get<Toggle>()->Click();
    EXPECT_TRUE(IsLit("LeagueUI"));
    EXPECT_TRUE(UIManager::IsWindowOpened("LeagueUI"));

    EXPECT_FALSE(Screen.OpenTab("NobodyHasBuiltItYet"));
    Backend.World.TakeReports(); // his next opponent has learned nothing yet
}

TEST_F(Club, WhoIsTouchedOpensTheWindowAboutHim)
{
    SceneDocument::Create("courts/singles.json");
    ClubPeople::Show(Grid::PLC()->PlayerData(), PlayerData::GetRandomData());
    ClubPeople::ShowMembers({PlayerData::GetRandomData(), PlayerData::GetRandomData()});
    // Fires the collider's event directly, so neither a camera nor a place on the screen plays a
    // part.
    auto touch = [](const ClubPerson* person) { person->Object().Get<CharacterBody>()->Collider().Press_E.Invoke(); };
    // The first pair is written out to fix the type of the list; the second then needs only
    // braces.
    for (auto [person, window] : {std::pair(ClubPeople::Player(), "PlayerUI"), {ClubPeople::Coach(), "CoachWindow"}}) {
        touch(person);
        EXPECT_TRUE(UIManager::IsWindowOpened(window));
        UIManager::CloseAllWindows();
    }
    // Members can be touched too, but no window opens for them.
    touch(ClubPeople::Members().front());
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
}

TEST_F(Club, NamesOfClanMatesAreSeenAllTheTimeHoweverTheDeviceIsHeld)
{
    SceneDocument::Create("courts/singles.json");
    SceneDocument::Create("scenes/Cameras.json");
    auto mate = [](const char* name) {
        std::shared_ptr<PlayerData> person = PlayerData::GetRandomData();
        person->Name = name;
        return person;
    };
    ClubPeople::Show(Grid::PLC()->PlayerData(), mate("Bill"));
    ClubPeople::ShowMembers({mate("Johanna77"), mate("Max Winter")});
    const auto& tags = SceneObject::Find("Names")->Children();
    // 540 x 1170 is narrower for its height than 540 x 960 and shares its camera, so the names
    // have to fit both.
    for (auto [width, height, camera] : {std::tuple(540, 960, CameraTypes::ClubCameraPortrait),
                                         {960, 540, CameraTypes::ClubCameraLandscape},
                                         {540, 1170, CameraTypes::ClubCameraPortrait}}) {
        Orvanne::Screen::SetSize(width, height);
        SceneObject::FindFirst<CameraController>()->SetCamera(camera, CameraUsingType::None);
        ClubPeople::Apply(ClubViewActivity::Of(ClubViewActivities::BaseLineTalk), true);
        // One second to settle before anything is counted.
        Backend.World.Frames(30, 1.0 / 30.0);
        // 900 frames of a thirtieth of a second each make 30 seconds.
        constexpr int halfAMinute = 30 * 30;
        int hidden = 0;
        for (int frame = 0; frame < halfAMinute; ++frame) {
            Backend.World.Frames(1, 1.0 / 30.0);
            for (const auto& tag : tags) {
                // Counts tags times frames: one name gone for 5 frames adds 5, two add 10. A name
                // that is only half faded counts as well, since nothing below full alpha passes.
                hidden += !tag->IsActive() || tag->Get<Box>()->Look.alpha < 1.0f;
            }
        }
        EXPECT_EQ(hidden, 0) << width << " x " << height;
    }
}

TEST_F(Club, AWindowThatOthersCloseIsTheLastOneAndOneThatThePlayerClosesIsNot)
{
    Screen.OpenTab("PlayerUI");
    // The second argument has the message close the others, so PlayerUI goes without the player's
    // doing.
    UIManager::OpenWindow("MessageBox", true);
    EXPECT_EQ(MainMenuToggle::LastWindow(), "PlayerUI");
    UIManager::CloseAllWindows();

    Screen.OpenTab("PlayerUI");
    // The click makes PlayerUI give way to the options. Closing those afterwards leaves PlayerUI
    // as the last window.
    Screen.FindMenuToggle("OptionsUI")->Object().Get<Toggle>()->Click();
    UIManager::CloseWindow("OptionsUI");
    EXPECT_EQ(MainMenuToggle::LastWindow(), "PlayerUI") << "he has only looked into the options";

    Screen.OpenTab("PlayerUI");
    // Closed with nothing taking its place: this stands for the player's own choice and clears the
    // name.
    UIManager::CloseWindow("PlayerUI");
    EXPECT_EQ(MainMenuToggle::LastWindow(), "");

    MainMenuToggle::SetLastWindow("PlayerUI");
    // Good for one arrival: the first Show keeps PlayerUI and uses this up, the second falls back
    // to LeagueUI.
    MainMenuToggle::SetKeepLastWindowAtLoadMainScreen(true);
    MainScreen::Show();
    EXPECT_EQ(MainMenuToggle::LastWindow(), "PlayerUI");
    MainScreen::Show();
    EXPECT_EQ(MainMenuToggle::LastWindow(), "LeagueUI") << "once; else he goes on in the league";
}

TEST_F(Club, IsVisitedWithAGamepad)
{
    FocusRing::Begin();
    Backend.Answer("GetLeagueOpponent", [this](const JsonDictionary&) {
        return JsonDictionary{{"opponentData", OnServer->Write()}};
    });
    auto press = [&](Gamepad::Button button) {
        // Down for one frame, then up, with some time for the windows to follow before the next
        // press.
        Gamepad::SetHeld(button, true);
        Backend.World.Frame();
        Gamepad::SetHeld(button, false);
        Backend.World.Advance(0.6);
    };
    auto open = [] { return MainMenuToggle::ActiveWindow() ? MainMenuToggle::ActiveWindow()->Name() : ""; };
    auto tab = [] { return SceneObject::FindFirst<TabPages>()->Selected(); };
    using Button = Gamepad::Button;

    press(Button::Back); // taken up, it begins with the player
    UIManager::CloseAllWindows();
    Backend.World.Frame();
    press(Button::A);
    EXPECT_EQ(open(), "PlayerUI");
    // Remembered, so that the test doesn't depend on the page PlayerUI begins with.
    int first = tab();
    press(Button::RightBumper);
    EXPECT_EQ(tab(), first + 1);
    press(Button::LeftBumper);
    EXPECT_EQ(tab(), first);
    EXPECT_TRUE(KeySelection::Chosen() && UIManager::IsOnTop(KeySelection::Chosen()->Object()))
        << "it goes on in the window";
    press(Button::RightTrigger);
    EXPECT_EQ(open(), "LeagueUI");
    // Two steps back from LeagueUI: the first to PlayerUI, the second to CoachWindow.
    press(Button::LeftTrigger);
    press(Button::LeftTrigger);
    EXPECT_EQ(open(), "CoachWindow");
    press(Button::B);
    EXPECT_EQ(open(), "");
    // B has closed the window, so X works as a key of the club. Y below finds LeagueUI open and
    // changes nothing.
    press(Button::X);
    EXPECT_EQ(open(), "LeagueUI");
    press(Button::Y);
    EXPECT_EQ(open(), "LeagueUI") << "its keys are those of the club, not of a window";
    Backend.World.TakeReports(); // his next opponent has learned nothing yet
}

TEST_F(Club, ASeasonThatHasEndedIsClosedBeforeItIsShown)
{
    Backend.Answer("CompleteSeason", [](const JsonDictionary&) { return Json(); });
    // Zero is long past, so the season is over by the time the button is clicked.
    Player().Season.EndTime = 0;
    Screen.Object().Child("Header/Season")->Get<Button>()->Click();
    Backend.World.Advance(1.0f);
    EXPECT_GE(CallsOf("CompleteSeason"), 1);
    EXPECT_TRUE(UIManager::IsWindowOpened("SeasonWindow"));
}

TEST_F(Club, TheLessonAboutUpgradesComesFirstAndOnceEachTimeHeComes)
{
    using enum TutorialStepId;
    TutorialManager& tutorial = TutorialManager::Instance();
    /// The first step that opens by itself. He goes his own way.
    auto next = [&]() -> std::optional<TutorialStepId> {
        // The windows are closed before the step is read, so what is returned is a step that stays
        // open without them. Skipping it afterwards leaves nothing open for the next call.
        IdleOffer::OfferNext(IdleTurn::Hints);
        UIManager::CloseAllWindows();
        std::optional<TutorialStepId> step;
        if (tutorial.OpenedStep()) {
            step = tutorial.OpenedStep()->StepId();
        }
        tutorial.SkipAllOpenSteps();
        Backend.World.Advance(1.0);
        return step;
    };
    Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
    // This hint and the daily reward, put off by a day, are kept from coming before the lesson.
    Player().Hints.DisabledSteps.insert(static_cast<int32_t>(ShowGameControls));
    Player().Offers.DailyRewardTime = Backend.ServerTime + TimeUtility::DayLength;
    // Enough cards to make an upgrade possible, without which there is no lesson.
    Player().Skills.GetCard(SkillPointType::Power).Count = 50;
    EXPECT_EQ(next(), AdaptiveSkillPoints);
    EXPECT_EQ(next(), std::nullopt) << "he has left it";
    // Coming again forgets which lesson he has left, so the same one is offered once more.
    MainScreen::Show();
    EXPECT_EQ(next(), AdaptiveSkillPoints);

    auto match = std::make_shared<LeagueFixtures>();
    match->id = "his last one";
    Player().Statistics.LastMatches = {match};
    Controller.Apply([](PlayerData& player) {
        player.Skills.GetCard(SkillPointType::Power).Level = 2;
        player.Level = 2;
    });
    EXPECT_EQ(next(), AdaptivePlayBoostChallengeSelectCoach) << "a new level, a new boost";
    EXPECT_EQ(next(), std::nullopt) << "slices wait for another match";
}

TEST_F(Club, TheCoachInvitesToWhatIsFree)
{
    const GameData& data = GameData::Instance();
    auto chosen = [&] {
        Screen.OpenTab("CoachWindow");
        Backend.World.Advance(1.0f);
        // The place in the list is used as a place in TrainingModes, so the list must keep the
        // order of the table.
        int index = SceneObject::Find("TrainingModes")->Get<ListView>()->SelectedIndex();
        UIManager::CloseAllWindows();
        Backend.World.Advance(1.0f);
        return data.TrainingModes.at(static_cast<size_t>(index)).Type;
    };
    Commands::SetLastTrainingMode(*data.GetTrainingMode(TrainingType::Advanced));
    EXPECT_EQ(chosen(), TrainingType::Advanced);
    // The last mode is still Advanced, but the step requested now outweighs it.
    TutorialManager::Instance().OpenStepRequest(TutorialStepId::AdaptivePlayTutorial);
    EXPECT_EQ(chosen(), TrainingType::Basic);
}

TEST_F(Club, TheHeaderGrowsAsRewardsLand)
{
    SceneObject* coins = Screen.Object().Child("Header/Coins");
    auto text = [&] {
        Backend.World.Advance(1.0f);
        return coins->Child("Number")->Get<Label>()->Text();
    };
    std::string before = text();
    int start = Player().Currency.GoldCoins;
    // Set aside before the player gets the coins. The header shows what he has less what is on its
    // way: start + 30 - 30, the same as before.
    auto reward = BudgetPanel::PrepareAnimation(BudgetItem::GoldCoins, 30);
    Controller.Apply([](PlayerData& player) { player.Currency.GoldCoins += 30; });
    EXPECT_EQ(text(), before) << "all of it is on its way";
    // 10 of the 30 have landed and 20 are still held back.
    reward.AcceptReward(10);
    EXPECT_EQ(text(), LocalizationManager::Number(start + 10));

    // What sets out next has the rest land at once.
    auto next = BudgetPanel::PrepareAnimation(BudgetItem::GoldCoins, 5);
    // The 20 left over are no longer held back, only the 5 new ones: start + 35 - 5 gives start +
    // 30.
    Controller.Apply([](PlayerData& player) { player.Currency.GoldCoins += 5; });
    EXPECT_EQ(reward.ReservedReward(), 0);
    EXPECT_EQ(text(), LocalizationManager::Number(start + 30));
    // Takes the reservation over and lets it land, which brings the last 5 into the number.
    BudgetPanel::AnimateCollectible(*coins, std::move(next));
    Backend.World.Advance(2.0f);
    EXPECT_EQ(text(), LocalizationManager::Number(start + 35));
}

TEST(BudgetPanel, SharesARewardAmongItsPieces)
{
    // No piece is empty: 3 coins make 3 pieces, not 5.
    EXPECT_EQ(BudgetPanel::Share(3, 5), (std::vector<int>{1, 1, 1}));
    // The totals 12 * i / 5, rounded down, are 2, 4, 7, 9 and 12. The pieces are the steps between
    // them, so nothing is lost.
    EXPECT_EQ(BudgetPanel::Share(12, 5), (std::vector<int>{2, 2, 3, 2, 3}));
    EXPECT_EQ(BudgetPanel::ShareExperience(10, 4), (std::vector<int>{4, 2, 4})) << "the first one completes the level";
    // A single point doesn't reach the 4 and isn't divided.
    EXPECT_EQ(BudgetPanel::ShareExperience(1, 4), (std::vector<int>{1}));
}

} // namespace
} // namespace Orvanne::Kestrune
