/*
 * Turns a match into a lesson and back: finds the two players through the judge, sets up coach and
 * rules, works out how a swipe should look and when it is due, and moves on to the next serve or
 * to the match that counts. Apart from the light on the court it keeps no state; the rest is
 * looked up in `Grid` at each call, and but for `Assistant` and `IsLessonPlayed` that needs a
 * judge to be there. The changes between lessons wait until windows are closed, then work behind a
 * black screen.
 */
#include "game/tutorial/LessonCourt.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "game/ai/AssistantAI.h"
#include "game/ai/WallAI.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterAutoServe.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/input/SwipeState.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchOffers.h"
#include "game/match/rules/MatchWaits.h"
#include "game/scene/effects/CourtAreaHighlightController.h"
#include "game/terms/InputType.h"
#include "game/tutorial/LessonTime.h"
#include "game/ui/framework/BlackScreen.h"
#include "game/ui/framework/FullScreenBlocker.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

// Built before the fade begins, so that a routine stopped halfway still uncovers the screen: its
// locals are destroyed with it. The destructor's body runs before `blocker` goes, hence `Hide` is
// called while touches are still blocked.
struct Darkness
{
    FullScreenBlocker blocker{"Between lessons"};
    ~Darkness() { BlackScreen::Hide(0.5f); }
};

} // namespace

Character& LessonCourt::Player()
{
    return *Grid::JDG()->BottomPlayer();
}
Character& LessonCourt::Coach()
{
    return *Grid::JDG()->TopPlayer();
}
const AssistantAI* LessonCourt::Assistant()
{
    const Judge* judge = Grid::JDG();
    return judge && judge->BottomPlayer() ? judge->BottomPlayer()->Object().Get<AssistantAI>() : nullptr;
}
WallAI& LessonCourt::Wall()
{
    return dynamic_cast<WallAI&>(*Coach().GetCharacterCommander(CommanderTypes::WallAI));
}

PlayerInputCharacterCommander& LessonCourt::Hands()
{
    return dynamic_cast<PlayerInputCharacterCommander&>(*Player().GetCharacterCommander(CommanderTypes::Human));
}

void LessonCourt::HearGamepad()
{
    // With a window open the gamepad belongs to it, and a press there must not become a shot.
    if (!UIManager::IsAnyWindowOpened()) {
        Hands().ListenToGamepad();
    }
}

bool LessonCourt::IsLessonPlayed()
{
    return Grid::JDG() && IsLesson(Grid::JDG()->OngoingMatchType());
}

bool LessonCourt::IsAlone()
{
    switch (Grid::JDG()->CurrentOrPreviousMatch()->TutorialType) {
    case TutorialType::SwipeSlice:
    case TutorialType::SwipeLob:
    case TutorialType::SwipeTiming:
    case TutorialType::TargetPractice:
    case TutorialType::BoostForehandPower:
    case TutorialType::BoostDropShot:
        return true;
    default:
        return false;
    }
}

bool LessonCourt::IsFirstMatch()
{
    return Grid::JDG()->CurrentOrPreviousMatch()->IsFirstTutorialMatch;
}

bool LessonCourt::IsByTaps()
{
    return Grid::JDG()->CurrentOrPreviousMatch()->TutorialType == TutorialType::Tap;
}

const char* LessonCourt::Words(const char* swipes, const char* taps, const char* gamepad)
{
    // The gamepad goes first: who holds one in a lesson by taps still gets `gamepad`.
    return ActiveInputType() == InputType::Gamepad ? gamepad : IsByTaps() ? taps : swipes;
}

void LessonCourt::SetUp()
{
    Judge& judge = *Grid::JDG();
    judge.Offers().IsServeMessageEnabled = false;
    judge.Offers().SetIsScoreEnabled(false);
    judge.Offers().SetIsPowerShotEnabled(false);
    judge.Offers().SetIsAgentModeEnabled(false);
    judge.Offers().SetIsLeaveMatchEnabled(false);
    for (Character* character : {&Player(), &Coach()}) {
        if (auto* serve = character->Object().Get<CharacterAutoServe>()) {
            serve->SetEnabled(false);
        }
    }
    Coach().SetCommander(CommanderTypes::WallAI);
    Coach().GameBehaviour().IsNeverMiss.Set(SafeShots::Lesson, true);
    WallAI& wall = Wall();
    wall.ResetModifiers();
    wall.SetIsChooseDetermenisticActions(true);
    wall.IsGameplayPhase = false;
    // Written in both cases, so that a lesson by taps leaves nothing behind for one by swipes.
    Hands().AreTapsShots = IsByTaps();
}

void LessonCourt::Place(Character& who, Vector3 where)
{
    who.AnimatedMovementSystem().StopAndSetPosition(where, true);
    who.Body()->ResetClothSimulation();
}

// The ball.

bool LessonCourt::IsBallComing()
{
    const Ball* ball = Grid::BM()->CurrentBall();
    const CharacterGameBehaviour& player = Player().GameBehaviour();
    bool isStriking = player.GameState() == GameStates::Shot; // after a dive the last ball still holds him
    // The ball was hit on the top side and is below z = 0: at z = 2 it isn't coming yet, at z = -2
    // it may be. Once the player has a hit point the answer is no.
    return ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide) && ball->Position().z < 0.0f &&
           ball->IsCharacterReturnThisBall() && !ball->IsBallFlyingOutOrHittingNet() && !isStriking &&
           !player.HasExecutedOrNextHitPoint();
}

void LessonCourt::LetBallPass()
{
    auto& coach = *Coach().Object().Get<CharacterAutoAdjustment>();
    // Two steps: the first drops the run he has begun, the second keeps a new one from starting
    // before the next serve.
    coach.CancelAutoAdjustment();
    coach.IsCancelAdjustmentUntilNewServe = true;
}

float LessonCourt::Approach(float warning)
{
    using Commander = PlayerInputCharacterCommander;
    if (!IsBallComing()) {
        return 0.0f;
    }
    float left = Grid::BM()->CurrentBall()->TimeToReturnHit();
    float window = Commander::OptimalSwipeStartTime + warning;
    bool isEarly = Hands().CalcSwipeTiming(left, false) == TimingState::Early;
    // If the optimal start were 0.4 s and the warning 0.6 s, the window would be 1 s: with 0.9 s
    // left this gives 1 - 0.5 / 1 = 0.5, with 0.4 s left 1, and the clamp holds it there. While
    // the timing counts as early it is 0, whatever the sum says.
    return isEarly ? 0.0f : Clamp01(1.0f - (left - Commander::OptimalSwipeStartTime) / window);
}

Vector2 LessonCourt::PixelOf(Vector3 place)
{
    Vector3 screen = Camera::Main()->WorldToScreenPoint(place);
    return {screen.x, screen.y};
}

// The direction comes from the two points on the screen. The length is found by halving, as
// `SwipeTarget::Select` only tells where a given swipe lands; this relies on a longer swipe never
// landing nearer.
Vector2 LessonCourt::SwipeTo(Vector3 from, Vector3 target)
{
    const Judge& judge = *Grid::JDG();
    bool isServe = judge.IsServing() && IsBottom(judge.ServeSide());
    const Area& area = isServe ? judge.TopServeTargetArea() : CourtAreas::Current()->TopArea;
    Vector2 way = (PixelOf(target) - PixelOf(from)).Normalized();
    auto depthOf = [&](float length) {
        SwipeState swipe;
        swipe.SwipeEndScreenPos = way * length;
        return SwipeTarget::Select(Player(), area, swipe, TimingState::Perfect, false).z;
    };
    float tooShort = 0.0f;
    float enough = static_cast<float>(Screen::Height());
    // No swipe sends it nearer to the lines than its circle allows.
    float depth = std::min(target.z, depthOf(enough) - 0.01f);
    // `enough` reaches `depth` throughout; the limit above makes that true from the start. On a
    // screen 1080 pixels high ten halvings bring the gap to about 1 pixel, and the side that
    // reaches is the result.
    while (enough - tooShort > 2.0f) {
        float length = (tooShort + enough) * 0.5f;
        (depthOf(length) >= depth ? enough : tooShort) = length;
    }
    return way * enough;
}

CourtAreaHighlightController& LessonCourt::Light()
{
    static ProcessState<Ref<CourtAreaHighlightController>> light;
    // Empty at first, and again when the object has gone; then a new one is made.
    if (!*light) {
        *light = SceneObject::Create("Lesson's area").Add<CourtAreaHighlightController>();
    }
    return **light;
}

// From one lesson to the next.

Routine LessonCourt::UntilHeLooks()
{
    while (UIManager::IsAnyWindowOpened()) {
        co_await NextFrame();
    }
}

Routine LessonCourt::NewServeBehindBlack()
{
    Routine pause = UntilHeLooks();
    co_await std::move(pause);
    Darkness darkness;
    co_await BlackScreen::FadeIn();
    LessonTime::ReleaseAll();
    Judge& judge = *Grid::JDG();
    WaitForNewServe serve;
    judge.InterruptServe(0.0f); // after a point too: who serves next was decided then
    judge.InterruptTransition(0.1f);
    co_await serve;
}

Routine LessonCourt::Finish()
{
    if (IsFirstMatch()) {
        Routine restart = MakeItCount();
        co_await std::move(restart);
        // The `Darkness` of `MakeItCount` is gone by now, so the match begins with the screen
        // being uncovered.
        Grid::JDG()->PlayIfRequested();
    } else {
        LessonTime::ReleaseAll();
        Grid::JDG()->CompleteTutorialMatch();
    }
}

Routine LessonCourt::MakeItCount()
{
    Routine pause = UntilHeLooks();
    co_await std::move(pause);
    Darkness darkness;
    co_await BlackScreen::FadeIn();
    LessonTime::ReleaseAll();
    Judge& judge = *Grid::JDG();
    judge.ResetMatchModifiers();
    judge.RestartAsBasicTraining();
    // A wall would never lose.
    Coach().SetCommander(CommanderTypes::PluginAI);
}

} // namespace Orvanne::Kestrune
