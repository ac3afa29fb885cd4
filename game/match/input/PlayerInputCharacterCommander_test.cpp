/*
 * Plays a practice match through pointer events: they go to Input in screen pixels, frames run,
 * and the outcome is read from events, the shot circle and the characters. The fixture starts the
 * match and makes the top player a wall that returns balls to the middle. Its helpers tap a court
 * place, swipe over the screen and run frames until a condition holds. As the moment of a serve or
 * a ball isn't fixed, a test that needs one waits for it, acts at once and then looks at the
 * result. Handlers write to locals, which earlier rallies may fill too.
 */
#include "game/match/input/PlayerInputCharacterCommander.h"

#include "engine/data/Format.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/Loop.h"
#include "engine/testing/TestWorld.h"
#include "game/ai/WallAI.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/input/Court.h"
#include "game/match/input/DragController.h"
#include "game/match/input/JoystickCommands.h"
#include "game/match/input/SwipeState.h"
#include "game/match/rules/Judge.h"
#include "game/session/PracticeMatch.h"
#include "game/tutorial/LessonTime.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// A player's finger: it touches the screen where the camera shows a place on the court.
struct PlayerInput : testing::Test
{
    // Members are built before the constructor's body, which already runs frames.
    TestWorld world;

    PlayerInput()
    {
        // The pixel numbers in the tests rest on this size and density: x 270 is the middle of the
        // 540 wide screen, and at 160 dots per inch a swipe of 120 pixels is 0.75 inch long.
        Screen::SetSize(540, 960);
        Input::SetDotsPerInch(160.0f);
        PracticeMatch::Enter("Summer");
        PracticeMatch::Play(19, {});
        world.Frames(30);
        // Plays every ball to the middle: from there a swipe to any side leads into the court.
        Character& opponent = *Grid::JDG()->TopPlayer();
        opponent.SetCommander(CommanderTypes::WallAI);
        // The cast to a reference throws std::bad_cast if the commander is of another class, so a
        // wrong setup ends here and not as a puzzling result later.
        auto& wall = dynamic_cast<WallAI&>(*opponent.Commander());
        wall.TargetShotPointType = WallAI::TargetShotPointsType::CustomPoint;
        wall.CustomShotPoint = {0.0f, 0.0f, -9.0f};
    }
    static void Point(PointerEvent::Phase phase, Vector2 at, int button = PointerEvent::LeftButton)
    {
        Input::Point({phase, button, at});
    }
    static Vector2 PixelOf(Vector3 place)
    {
        Vector3 screen = Camera::Main()->WorldToScreenPoint(place);
        return {screen.x, screen.y};
    }
    // Down and up are a frame apart. The pixel is worked out anew for the release, so the finger
    // stays on the same court place even if the camera has moved.
    void Tap(Vector3 place, int button = PointerEvent::LeftButton)
    {
        Input::Point({PointerEvent::Phase::Down, button, PixelOf(place)});
        world.Frame();
        Input::Point({PointerEvent::Phase::Up, button, PixelOf(place)});
        world.Frame();
    }
    // `way` is in pixels and is covered in equal parts: 180 pixels in 6 frames are 30 a frame.
    // With the frame after the release the call takes `frames` + 1 frames, in which the ball may
    // already be hit, so whatever records the hit must be cleared before the call.
    void Swipe(Vector2 way, int frames = 6, int button = PointerEvent::LeftButton)
    {
        Vector2 from{270.0f, 300.0f};
        Point(PointerEvent::Phase::Down, from, button);
        for (int i = 1; i <= frames; ++i) {
            world.Frame();
            Point(PointerEvent::Phase::Moved, from + way * (static_cast<float>(i) / static_cast<float>(frames)),
                  button);
        }
        Point(PointerEvent::Phase::Up, from + way, button);
        world.Frame();
    }
    /// A swipe that begins now is perfectly timed.
    static bool IsBallDue()
    {
        const Ball* ball = Grid::BM()->CurrentBall();
        // The pointers are tested before they are used. The window from 0.5 to 0.9 seconds holds
        // `OptimalSwipeStartTime`, 0.6, and balls that fly out or into the net don't count, as no
        // return would follow.
        return ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide) &&
               ball->IsCharacterReturnThisBall() && !ball->IsBallFlyingOutOrHittingNet() &&
               ball->TimeToReturnHit() < 0.9f && ball->TimeToReturnHit() > 0.5f;
    }
    /// False when it does not come true in so many frames.
    template <class Condition>
    bool FramesUntil(Condition&& condition, int most = 900)
    {
        // The condition is looked at before each frame, so one that already holds costs no time,
        // and the caller acts in the very frame in which it came true.
        for (int i = 0; i < most; ++i) {
            if (condition()) {
                return true;
            }
            world.Frame();
        }
        return false;
    }
};

TEST_F(PlayerInput, AFingerThatWasDownWhenHeLeftTheGameDoesntSpoilTheOthers)
{
    // This finger gets no release: the pause comes instead, and the tap below uses another button.
    Point(PointerEvent::Phase::Down, {270.0f, 100.0f}, 0);
    Loop::Paused_E.Invoke(true);
    Loop::Paused_E.Invoke(false);
    int taps = 0;
    Subscription touches = Court::BottomSideTouched.Add([&](const CourtTouchEventArgs&) { ++taps; });
    Tap({2.0f, 0.0f, -12.0f}, 1);
    // Zero would mean that the lost finger still keeps others from being heard.
    EXPECT_EQ(taps, 1);
}

TEST_F(PlayerInput, ServesReturnsAndRunsWhereTheFingerSays)
{
    Judge& judge = *Grid::JDG();
    Character& player = *judge.BottomPlayer();
    std::vector<HitInfo> hits;
    // Keeps copies of the bottom player's hits, because they are read after the event is over.
    Subscription hit = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) {
        if (IsBottom(args.ShotFromSide)) {
            hits.push_back(*args.HitInfo);
        }
    });

    // Whoever serves first: play until it is our serve.
    ASSERT_TRUE(FramesUntil(
        [&] {
            // The serve game must also be waiting for the click, or the tap below would come too
            // soon to toss the ball. The limit is high because the opponent may have to serve
            // first.
            return judge.IsServing() && IsBottom(judge.ServeSide()) &&
                   ServeGame::Instance()->Status() == ServeMiniGameStatus::WaitClick;
        },
        6000));
    world.Frames(30);
    // The first touch only tosses the ball. The swipe has to begin while the serve game calls the
    // timing Perfect, so it follows without a frame in between.
    Tap({0.0f, 0.0f, -4.0f});
    ASSERT_TRUE(FramesUntil([&] { return ServeGame::Instance()->Timing() == TimingState::Perfect; }, 200));
    // Hits from the wait don't count: `hits[0]` has to be the serve.
    hits.clear();
    Swipe({-30.0f, 180.0f}, 3);
    ASSERT_TRUE(FramesUntil([&] { return !hits.empty(); }, 200));
    EXPECT_EQ(hits[0].ShotType, ShotTypes::Serve);
    EXPECT_GT(hits[0].TargetPos.z, 0.0f);

    // Balls that he reaches in peace: who comes late is glad to hit one at all.
    auto play = [&](Vector2 way) {
        // Plays balls until one is hit with a type that stands before Difficult in `ShotTypes`, so
        // the loop depends on the order of that enum. Each round clears the hits first, and
        // `hits[0]` is then the answer to this swipe.
        do {
            ASSERT_TRUE(FramesUntil([&] { return IsBallDue(); }, 20000));
            hits.clear();
            Swipe(way, 4);
            ASSERT_TRUE(FramesUntil([&] { return !hits.empty(); }, 200));
        } while (hits[0].ShotType >= ShotTypes::Difficult);
        EXPECT_EQ(hits[0].ShotTiming, TimingState::Perfect);
    };
    // Multiplying by `side` lets one check serve both directions: for -1 the swipe goes 90 pixels
    // to the left, and a landing at x -2 gives 2, which is above 0.5.
    for (float side : {1.0f, -1.0f}) {
        play({side * 90.0f, 170.0f});
        EXPECT_GT(hits[0].ShotCirclePosition.x * side, 0.5f) << "aimed at the wrong side";
        EXPECT_GT(hits[0].ShotCirclePosition.z, 2.0f);
    }

    // And then off to the side, unless the point is over before he is there.
    bool hasRun = false;
    // A try can fail because the point ends before he has run far enough, hence up to five of
    // them.
    for (int tries = 0; tries < 5 && !hasRun; ++tries) {
        play({0.0f, 110.0f});
        float start = player.RootTransform().Position().x;
        // He is sent across the middle, where there is room. From x 1.5 the side is -1, the tap
        // lands at -1.5, and he has run as soon as his x is below 0.
        float side = start > 0.0f ? -1.0f : 1.0f;
        Tap({start + side * 3.0f, 0.0f, -12.5f});
        hasRun = FramesUntil([&] { return (player.RootTransform().Position().x - start) * side > 1.5f; }, 150);
    }
    EXPECT_TRUE(hasRun);
    world.TakeReports();
}

TEST_F(PlayerInput, TwoPeopleShareAMouse)
{
    // Empty means that no command came, which is the right result for the other person's button.
    std::optional<SetMovePointCommandEventArgs> command;
    Subscription commands =
        CharacterCommander::SetMovePointCommand_E.Add([&](SetMovePointCommandEventArgs& args) { command = args; });
    ASSERT_TRUE(FramesUntil([] { return Grid::JDG()->IsServing(); }));
    world.Frames(30);
    for (bool isInverted : {false, true}) {
        for (bool isTop : {false, true}) {
            Character& player =
                *Grid::JDG()->GetCharacter(isTop ? PlayerCourtSides::TopPlayer : PlayerCourtSides::BottomPlayer);
            Character& other =
                *Grid::JDG()->GetCharacter(isTop ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer);
            // With the other side left without a commander, a command can't come from there and be
            // taken for this player's.
            other.SetCommander(CommanderTypes::None);
            player.SetCommander(CommanderTypes::Human);
            // Fetched after `SetCommander`, since the mode has to be set on the commander that is
            // now in charge.
            auto& input = dynamic_cast<PlayerInputCharacterCommander&>(*player.Commander());
            input.SetInputMode(isInverted);
            // If a reason for silence were left, a missing command would say nothing about the
            // buttons.
            input.NoMovePoints.Clear();
            for (int button : {PointerEvent::LeftButton, PointerEvent::RightButton}) {
                SCOPED_TRACE(Format("top: {0}, inverted: {1}, button {2}", isTop, isInverted, button));
                command.reset();
                world.Frames(12);
                Tap({2.0f, 0.0f, isTop ? 13.0f : -12.5f}, button);
                world.Frames(3);
                // The left button is his if `isTop` equals `isInverted`. Not inverted, the bottom
                // player (false, false) has the left one, and the top player (true, false) has the
                // right one. Inverted, they swap.
                bool isHis = (button == PointerEvent::LeftButton) == (isTop == isInverted);
                ASSERT_EQ(command.has_value(), isHis);
                if (isHis) {
                    EXPECT_EQ(command->CourtSide, player.GameBehaviour().CharacterCourtSide());
                    EXPECT_GT(std::fabs(command->Position.z), 10.0f) << "he must not run to the net";
                }
            }
        }
    }
    world.TakeReports();
}

TEST_F(PlayerInput, IsHeardWhileAHintLetsTheMatchWait)
{
    bool isHeard = false;
    // Once true it stays true, and commands from other sources than the human are passed over.
    Subscription commands = CharacterCommander::SetMovePointCommand_E.Add(
        [&](SetMovePointCommandEventArgs& args) { isHeard |= args.CommandSource == CommanderTypes::Human; });
    ASSERT_TRUE(FramesUntil([] { return Grid::JDG()->IsServing(); }));
    world.Frames(30);
    // Lives to the end of the test, so the tap falls into the time in which the match waits.
    LessonTime hint(0.0f);
    Tap({2.0f, 0.0f, -12.5f});
    EXPECT_TRUE(isHeard) << "it would wait for ever";
    world.TakeReports();
}

TEST_F(PlayerInput, RemembersHalfASecondOfTheWayBackIntoPosition)
{
    Character& player = *Grid::JDG()->BottomPlayer();
    const JoystickCommands& input = *player.Object().Get<JoystickCommands>();
    ASSERT_TRUE(FramesUntil([] { return Grid::JDG()->IsServing(); }));
    // Zero stands for nothing remembered. It is checked before and after, so the value in between
    // must come from the recovery state.
    EXPECT_EQ(input.LastMotionPosition(), Vector3::Zero());
    player.GameBehaviour().ForceGameState(GameStates::RecoveryMovement);
    std::vector<Vector3> way;
    for (int i = 0; i < 60; ++i) {
        // He is moved 0.1 along x before each step, so a distance in x can be read as a number of
        // steps. The place is noted after the step, which may shift him as well.
        player.RootTransform().SetPosition({0.1f * static_cast<float>(i), 0.0f, -12.0f});
        world.Step();
        way.push_back(player.RootTransform().Position());
    }
    // The distance to the remembered place gives its age. If a fixed step took 0.02 seconds, a
    // place 22 steps old would lie 2.2 behind and be 0.44 seconds old, within the allowed 0.39 to
    // 0.51.
    float steps = (way.back().x - input.LastMotionPosition().x) / 0.1f;
    EXPECT_NEAR(steps * Time::FixedDeltaTime(), 0.45f, 0.06f);
    // Leaving the recovery state has to drop the memory by the next step.
    player.GameBehaviour().ForceGameState(GameStates::PrepareReturnShot);
    world.Step();
    EXPECT_EQ(input.LastMotionPosition(), Vector3::Zero());
    world.TakeReports();
}

TEST_F(PlayerInput, ShowsWhereTheBallWillGoWhileTheFingerDraws)
{
    ASSERT_TRUE(FramesUntil([] { return IsBallDue(); }, 20000));
    const CharacterGameBehaviour& behaviour = Grid::JDG()->BottomPlayer()->GameBehaviour();
    const ShotCircle& circle = behaviour.ShotCircle();
    Vector2 from{270.0f, 300.0f};
    Point(PointerEvent::Phase::Down, from);
    // A press without a way has no direction yet, so there is nothing to show.
    EXPECT_FALSE(circle.IsVisible());
    Vector2 way;
    for (float side : {1.0f, -1.0f}) {
        // The finger goes from the right to the left without lifting, so the circle has to follow
        // it across. `way` is declared outside the loop because the release below needs its last
        // value.
        way = {side * 90.0f, 150.0f};
        Point(PointerEvent::Phase::Moved, from + way);
        world.Frames(3);
        EXPECT_TRUE(circle.IsVisible());
        EXPECT_GT(circle.Position().x * side, 0.5f);
        EXPECT_EQ(behaviour.NextShotPoint(), nullptr) << "he may still change his mind";
    }
    // A copy, because `circle` refers to the living object, which may move on after the release.
    // The shot that is planned then must lie within 0.5 of what the player was shown.
    Vector3 shown = circle.Position();
    Point(PointerEvent::Phase::Up, from + way);
    world.Frames(2);
    ASSERT_TRUE(behaviour.NextShotPoint());
    EXPECT_LT(Distance(behaviour.NextShotPoint()->PlannedPosition, shown), 0.5f);
    world.TakeReports();
}

TEST_F(PlayerInput, HidesWhereAServeGoesWhenThePlayerWantsNoHelp)
{
    const ShotCircle& circle = Grid::JDG()->BottomPlayer()->GameBehaviour().ShotCircle();
    for (bool isHelped : {true, false}) {
        ControlsSettings::Current().EnableEarlyFeedback = isHelped;
        ASSERT_TRUE(FramesUntil(
            [] {
                return Grid::JDG()->IsServing() && IsBottom(Grid::JDG()->ServeSide()) &&
                       ServeGame::Instance()->Status() == ServeMiniGameStatus::WaitClick;
            },
            20000));
        world.Frames(30);
        Tap({0.0f, 0.0f, -4.0f});
        ASSERT_TRUE(FramesUntil([] { return ServeGame::Instance()->Timing() == TimingState::Perfect; }, 200));
        Vector2 from{270.0f, 300.0f};
        Point(PointerEvent::Phase::Down, from);
        world.Frame();
        Point(PointerEvent::Phase::Moved, from + Vector2{-30.0f, 180.0f});
        world.Frames(3);
        // Only the time before the release depends on the setting. Once the finger is up, the
        // circle has to be visible in both rounds.
        EXPECT_EQ(circle.IsVisible(), isHelped);
        Point(PointerEvent::Phase::Up, from + Vector2{-30.0f, 180.0f});
        world.Frames(3);
        EXPECT_TRUE(circle.IsVisible());
        // Lets this serve pass before the next round waits for one.
        world.Frames(120);
    }
    world.TakeReports();
}

TEST_F(PlayerInput, CanBeKeptFromAimingOut)
{
    ASSERT_TRUE(FramesUntil([] { return IsBallDue(); }, 20000));
    Character& player = *Grid::JDG()->BottomPlayer();
    auto& input = dynamic_cast<PlayerInputCharacterCommander&>(*player.Commander());
    // Built by hand and handed over directly, so neither the court nor a ball sees this swipe.
    // `CalcShotPoint` is const and can be asked twice: between the two calls just the setting
    // changes, so the difference comes from it.
    SwipeState swipe;
    swipe.SwipeEndScreenPos = {500.0f, 120.0f};
    EXPECT_GT(input.CalcShotPoint(swipe).PlannedPosition.x, 4.5f);
    player.PlayerData().Settings.RestrictShotCirclePosition = true;
    EXPECT_LT(input.CalcShotPoint(swipe).PlannedPosition.x, 4.2f);
    world.TakeReports();
}

TEST_F(PlayerInput, OneSwipeIsOneShot)
{
    int hits = 0;
    int missed = 0;
    // The condition adds 1 or 0. Serves are left out, as they are struck with a swipe of their
    // own.
    Subscription hitting = CharacterGameBehaviour::HitBall_E.Add(
        [&](HitBallEventArgs& args) { hits += IsBottom(args.ShotFromSide) && !args.IsServeHit; });
    Subscription missing = CharacterGameBehaviour::BallMissed.Add([&](Ball&) { ++missed; });
    ASSERT_TRUE(FramesUntil([] { return IsBallDue(); }, 20000));
    Swipe({0.0f, 130.0f}, 60); // his finger is still on the way when the racket meets the ball
    EXPECT_EQ(hits, 1);
    missed = 0;
    // No finger touches the screen now, so a second hit could only come from the old swipe. The
    // wait ends with the next miss, which shows that a ball went by without one.
    EXPECT_TRUE(FramesUntil([&] { return missed > 0 || hits > 1; }, 3000));
    EXPECT_EQ(hits, 1);
    world.TakeReports();
}

TEST_F(PlayerInput, TwoFingersLobAndADownwardSwipeSlices)
{
    struct Case
    {
        int button;
        bool isShiftHeld;
        Vector2 way;
        ShotTypes type;
    };
    std::optional<HitInfo> hit;
    Subscription hits = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) {
        if (IsBottom(args.ShotFromSide) && !args.IsServeHit) {
            hit = *args.HitInfo;
        }
    });
    // Shift with the left button, or the right button alone, makes the same upward swipe a lob.
    // The slice needs neither: its way has a negative y.
    for (const Case& c : {Case{PointerEvent::LeftButton, true, {0.0f, 150.0f}, ShotTypes::Lob},
                          {PointerEvent::LeftButton, false, {60.0f, -120.0f}, ShotTypes::Slice},
                          {PointerEvent::RightButton, false, {0.0f, 150.0f}, ShotTypes::Lob}}) {
        SCOPED_TRACE(Format("{0}, button {1}", c.type, c.button));
        do {
            hit.reset();
            ASSERT_TRUE(FramesUntil([] { return IsBallDue(); }, 20000));
            // Held from before the press until after the frame of the release, so the key is down
            // for the whole swipe.
            Input::SetKey(Key::Shift, c.isShiftHeld);
            Swipe(c.way, 6, c.button);
            Input::SetKey(Key::Shift, false);
            ASSERT_TRUE(FramesUntil([&] { return hit.has_value(); }, 200));
        } while (hit->ShotType >= ShotTypes::Difficult); // who comes late is glad to hit it at all
        EXPECT_EQ(hit->ShotType, c.type);
        // Even the downward swipe has to send the ball over the net to the far half, where z is
        // positive.
        EXPECT_GT(hit->TargetPos.z, 2.0f);
    }
    world.TakeReports();
}

/// There it is recorded in its turn.
TEST_F(PlayerInput, AShotThatComesToNothingIsForgottenInAStep)
{
    std::vector<ShotTypes> drawn;
    Subscription types = PlayerInputCharacterCommander::ShotTypeDrawn_E.Add([&](ShotTypes type) {
        // The event must be raised inside a fixed step, also when the swipe is dropped.
        EXPECT_TRUE(Time::IsInFixedStep());
        drawn.push_back(type);
    });
    // Refusing the touch is what makes the swipe come to nothing, after its type has been drawn.
    Subscription film = Court::CourtTouching.Add([](CourtTouchingEventArgs& touch) { touch.Cancel = true; });
    ASSERT_TRUE(FramesUntil([] { return IsBallDue(); }, 20000));
    drawn.clear();
    Swipe({60.0f, -120.0f});
    world.Frame();
    // Order and number both count: the type once, then Undefined once to take it back.
    EXPECT_EQ(drawn, std::vector({ShotTypes::Slice, ShotTypes::Undefined}));
    world.TakeReports();
}

TEST_F(PlayerInput, TimesShotsByWhenTheFingerGoesDownAndSaysSoBefore)
{
    struct Case
    {
        const char* when;
        std::function<bool(const Ball&)> isNow;
        TimingState timing;
        /// Until then his agent plays.
        bool isTakingOver = false;
    };
    // Makes a test for a moment of the flight: 0.7 accepts 0.68 to 0.72 seconds. Frames shorter
    // than this 0.04 wide window can't jump over it. The seconds are captured by value, since the
    // inner lambda outlives the call.
    auto isLeft = [](float seconds) {
        return [=](const Ball& ball) {
            return ball.IsCharacterReturnThisBall() && std::fabs(ball.TimeToReturnHit() - seconds) < 0.02f;
        };
    };
    const Case cases[] = {
        {"as the opponent hits", [](const Ball& ball) { return !ball.AdjustmentParameters(); }, TimingState::Early},
        {"long before the ball is there", isLeft(1.35f), TimingState::Early},
        {"in time", isLeft(0.7f), TimingState::Perfect},
        {"a little late", isLeft(0.3f), TimingState::LateGood},
        {"late", isLeft(0.2f), TimingState::Late},
        {"in time, and takes over from his agent", isLeft(0.7f), TimingState::Perfect, true},
    };
    TimingState told = TimingState::None;
    TimingState struck = TimingState::None;
    Subscription timed =
        PlayerInputCharacterCommander::SwipeTimed_E.Add([&](const auto&, TimingState timing) { told = timing; });
    Subscription hits = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) {
        // A hit by the opponent sets this back to None. Each case starts with a ball he has
        // struck, so the result of the case before can't be taken for the new one.
        struck = IsBottom(args.ShotFromSide) ? args.HitInfo->ShotTiming : TimingState::None;
    });
    for (const Case& c : cases) {
        SCOPED_TRACE(c.when);
        c.isTakingOver ? Grid::JDG()->BottomPlayer()->SetCommander(CommanderTypes::PluginAI) : void();
        ASSERT_TRUE(FramesUntil(
            [&] {
                const Ball* ball = Grid::BM()->CurrentBall();
                bool isComing = ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide) &&
                                !ball->IsBallFlyingOutOrHittingNet();
                return isComing && !Grid::JDG()->IsServing() && c.isNow(*ball);
            },
            20000));
        // Read before the swipe, whose frames bring the hit nearer and would change the answer.
        TimingState shown = IBallMatch::Current().GetReturnTiming(Grid::BM()->CurrentBall()->TimeToReturnHit());
        Swipe({0.0f, 130.0f}, 12);
        // When he takes over from the agent, what counts is the timing of the hit itself, checked
        // below.
        if (!c.isTakingOver) {
            EXPECT_EQ(shown, c.timing);
            EXPECT_EQ(told, c.timing);
        }
        EXPECT_TRUE(FramesUntil([&] { return struck != TimingState::None; }, 200));
        EXPECT_EQ(struck, c.timing);
    }
    world.TakeReports();
}

TEST_F(PlayerInput, DevelopersMoveAndTurnHimByHand)
{
    Character& player = *Grid::JDG()->BottomPlayer();
    player.Object().Add<DragController>();
    // The call returns a reference, so this assignment switches the dragging on.
    DragController::IsUpdatePosition() = true;
    int heard = 0;
    Subscription swipes = Court::SwipeEnded.Add([&](const Court::Swipe&) { ++heard; });
    Vector3 start = player.RootTransform().Position();
    float facing = player.RootTransform().Forward().x;
    auto drag = [&](int button) {
        // Aims one unit above his root, at the body and not at the ground. The pixel is taken
        // once, so the pointer goes a straight 60 pixels to the right while he moves with it.
        Vector2 body = PixelOf(player.RootTransform().Position() + Vector3::Up());
        for (int i = 0; i <= 10; ++i) {
            Point(i == 0 ? PointerEvent::Phase::Down : PointerEvent::Phase::Moved, body + Vector2{6.0f * i, 0}, button);
            world.Frame();
        }
        Point(PointerEvent::Phase::Up, body + Vector2{60.0f, 0}, button);
        world.Frame();
    };
    drag(PointerEvent::LeftButton);
    EXPECT_GT(player.RootTransform().Position().x, start.x + 0.5f);
    drag(PointerEvent::RightButton);
    EXPECT_GT(std::fabs(player.RootTransform().Forward().x - facing), 0.1f);
    // Leaves time for a swipe that is told late, so that a count of zero means something.
    world.Frames(5);
    EXPECT_EQ(heard, 0) << "the court takes it for a swipe";
}

} // namespace
} // namespace Orvanne::Kestrune
