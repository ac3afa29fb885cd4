/*
 * Guides the player's own serve in two strokes, the toss and then the hit. ServeGame's events
 * reset the guidance, while FollowBall asks the judge and hands serving to FollowToss, and the
 * rest of the rally to the base class. FollowToss goes by the state of the serve game: it shows
 * the toss as long as that is awaited, then the stroke towards ServeTarget. Derived lessons decide
 * through IsTossWaiting whether match time stops at the best moment.
 */
#include "game/tutorial/lessons/ServingLesson.h"

#include "game/core/Grid.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/FakeBall.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/input/Court.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/rules/Judge.h"
#include "game/scene/effects/CourtAreaHighlightController.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialPointer.h"

namespace Orvanne::Kestrune {

namespace {

/// Of the toss: then the hand shows where to. A swipe takes some time.
constexpr float HandAt = 0.3f;

} // namespace

void ServingLesson::Prepare()
{
    // This class doesn't undo the setting; SwipeServeStep does so in its OnClosed.
    Grid::JDG()->ConstantServeCourtSideForTutorialMatch = PlayerCourtSides::BottomPlayer;
    // OnTossed is virtual, so the override of a derived lesson runs here; it must call this
    // version to keep the reset.
    Listen(ServeGame::MiniGameStarted, &ServingLesson::OnTossed);
    Listen(ServeGame::MiniGameUpdated, &ServingLesson::OnServeGame);
}

void ServingLesson::OnNewServe()
{
    Release();
    LessonCourt::Light().HiglightBoxArea(Grid::JDG()->TopServeTargetArea());
}

std::string ServingLesson::ServeHint()
{
    return LessonCourt::Words("tutorial.hint.swipetoserve", "tutorial.hint.serve.optimal",
                              "tutorial.hint.serve.optimal.gamepad");
}

Vector3 ServingLesson::ServeTarget()
{
    const CourtAreas& court = *CourtAreas::Current();
    // The serve goes crosswise: from the right it is aimed at the top left point, otherwise at the
    // top right one.
    return (Grid::JDG()->IsServeFromRight() ? court.TopLeftServePoint : court.TopRightServePoint).Position();
}

void ServingLesson::FollowBall()
{
    if (Grid::JDG()->IsServing()) {
        FollowToss();
    } else {
        BaseSwipeShotTutorialStep::FollowBall();
    }
}

void ServingLesson::FollowToss()
{
    const ServeGame* serve = ServeGame::Instance();
    const FakeBall* toss = Grid::BM()->CurrentFakeBall();
    if (IsTossAwaited()) {
        if (IsHandDue()) {
            ShowToss();
        }
    } else if (toss && serve && serve->Status() == ServeMiniGameStatus::Update) {
        bool isBest = serve->Timing() == TimingState::Perfect;
        // A waiting toss shows the hand at perfect timing. Any other shows it from 0.3 of the toss
        // on: at 0.2 there is nothing yet, at 0.35 the hand may come if it is due.
        if ((IsTossWaiting() ? isBest : toss->NormalizedTossTime() >= HandAt) && IsHandDue()) {
            ShowGesture(serve->ServePlayerPosition + SwipeTarget::ServeOffset, ServeTarget());
            TutorialPointer::SetHintText(ServeHint());
            if (IsTossWaiting()) {
                ShowHint("tutorial.servemessage");
            }
        }
        // Set on every pass through this branch, so time runs at 1 again once the toss no longer
        // waits.
        MatchTime().SetScale(IsTossWaiting() && isBest ? 0.0f : 1.0f);
    }
}

void ServingLesson::ShowToss()
{
    Character& player = LessonCourt::Player();
    if (LessonCourt::IsByTaps()) {
        TutorialPointer::PointToWorldPosition(player.RootTransform().Position() + Vector3{0.0f, 0.0f, 6.0f});
    } else {
        TutorialPointer::SwipeToShot2D({50.0f, 0.0f}, {50.0f, 175.0f}, player);
    }
    TutorialPointer::SetHintText(TossHint());
}

std::string ServingLesson::TossHint()
{
    return LessonCourt::Words("tutorial.hint.swipetotoss", "tutorial.hint.serve", "tutorial.hint.serve.gamepad");
}

bool ServingLesson::IsTossAwaited() const
{
    const ServeGame* serve = ServeGame::Instance();
    return Grid::JDG()->IsServing() && serve && serve->Status() == ServeMiniGameStatus::WaitClick;
}

std::string ServingLesson::RefusalHint() const
{
    return IsTossAwaited() ? TossHint() : BaseSwipeShotTutorialStep::RefusalHint();
}

/// He has let the ball fall: he may toss again.
void ServingLesson::OnServeGame(const MiniGameUpdateEventArgs& args)
{
    if (args.Status == ServeMiniGameStatus::None) {
        Release();
        ForgetLostBall();
    }
}

void ServingLesson::OnTossed()
{
    Release();
    ForgetLostBall();
}

/// Whatever he does tosses; only what he learns strikes.
void ServingLesson::OnCourtTouching(CourtTouchingEventArgs& args)
{
    // While the toss is awaited the base class doesn't get the touch, and args stay as they came.
    if (!IsTossAwaited()) {
        BaseSwipeShotTutorialStep::OnCourtTouching(args);
    }
}

} // namespace Orvanne::Kestrune
