#include "game/tutorial/lessons/SwipeServeStep.h"

#include "engine/data/Palette.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/FakeBall.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/input/Court.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/rules/Judge.h"
#include "game/scene/effects/CourtAreaHighlightController.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialPointer.h"

namespace Orvanne::Kestrune {

namespace {

const TutorialStepType<SwipeServeStep> stepType;

/// Of the toss: then the hand shows where to. A swipe takes some time.
constexpr float HandAt = 0.3f;

} // namespace

std::string SwipeServeStep::Intro() const
{
    return LessonCourt::Words("tutorial.match.serve", "tutorial.match.servetapintro",
                              "tutorial.match.serveintro.gamepad");
}
std::string SwipeServeStep::HandHint() const
{
    return LessonCourt::Words("tutorial.hint.swipetoserve", "tutorial.hint.serve.optimal",
                              "tutorial.hint.serve.optimal.gamepad");
}

/// Who plays the lessons again knows that there is a match to seven.
std::optional<TutorialStepId> SwipeServeStep::NextLesson() const
{
    return LessonCourt::IsFirstMatch() ? std::optional(TutorialStepId::MatchServeOutro) : std::nullopt;
}

void SwipeServeStep::Prepare()
{
    _serves = 0;
    _isMissExplained = false;
    Grid::JDG()->ConstantServeCourtSideForTutorialMatch = PlayerCourtSides::BottomPlayer;
    Listen(ServeGame::MiniGameStarted, &SwipeServeStep::OnTossed);
    Listen(ServeGame::MiniGameUpdated, &SwipeServeStep::OnServeGame);
}

void SwipeServeStep::OnNewServe()
{
    Release();
    LessonCourt::Light().HiglightBoxArea(Grid::JDG()->TopServeTargetArea());
}

Vector3 SwipeServeStep::Target() const
{
    const CourtAreas& court = *CourtAreas::Current();
    return (Grid::JDG()->IsServeFromRight() ? court.TopLeftServePoint : court.TopRightServePoint).Position();
}

void SwipeServeStep::FollowBall()
{
    const ServeGame* serve = ServeGame::Instance();
    if (!serve || !Grid::JDG()->IsServing()) {
        return;
    }
    const FakeBall* toss = Grid::BM()->CurrentFakeBall();
    bool isFirst = _serves == 0;
    if (serve->Status() == ServeMiniGameStatus::WaitClick) {
        if (IsHandDue()) {
            ShowToss();
        }
    } else if (toss && serve->Status() == ServeMiniGameStatus::Update) {
        bool isBest = serve->Timing() == TimingState::Perfect;
        if ((isFirst ? isBest : toss->NormalizedTossTime() >= HandAt) && IsHandDue()) {
            ShowGesture(serve->ServePlayerPosition + SwipeTarget::ServeOffset);
            TutorialPointer::SetHintText(HandHint());
        }
        MatchTime().SetScale(isFirst && isBest ? 0.0f : 1.0f);
    }
}

void SwipeServeStep::ShowToss()
{
    const Character& player = LessonCourt::Player();
    if (LessonCourt::IsByTaps()) {
        TutorialPointer::PointToWorldPosition(player.RootTransform().Position() + Vector3{0.0f, 0.0f, 6.0f});
    } else {
        TutorialPointer::SwipeToShot2D({50.0f, 0.0f}, {50.0f, 175.0f}, LessonCourt::Player());
    }
    TutorialPointer::SetHintText(
        LessonCourt::Words("tutorial.hint.swipetotoss", "tutorial.hint.serve", "tutorial.hint.serve.gamepad"));
}

/// He has let the ball fall: he may toss again.
void SwipeServeStep::OnServeGame(const MiniGameUpdateEventArgs& args)
{
    if (args.Status == ServeMiniGameStatus::None) {
        Release();
    }
}

void SwipeServeStep::OnTossed()
{
    Release();
    ForgetLostBall();
}

bool SwipeServeStep::IsGood(const HitBallEventArgs& hit) const
{
    const Ball* ball = Grid::BM()->CurrentBall();
    return hit.IsServeHit && Grid::JDG()->TopServeTargetArea().IsContainsInAreaBox(hit.TargetPos, 0.0f) && ball &&
           !ball->IsBallFlyingOutOrHittingNet();
}

void SwipeServeStep::OnHitBall(HitBallEventArgs& args)
{
    _serves += IsBottom(args.ShotFromSide);
    BaseSwipeShotTutorialStep::OnHitBall(args);
}

void SwipeServeStep::OnObjectiveUpdated(const ObjectiveEventArgs& args)
{
    BaseSwipeShotTutorialStep::OnObjectiveUpdated(args);
    if (args.IsValueUpdate || args.IsObjectiveTryFailed) {
        LessonCourt::Light().StopHighlightningWithdDelay(1.0f,
                                                         Palette::Get(args.IsValueUpdate ? "good-night" : "bad-night"));
    }
    if (args.IsObjectiveTryFailed && !std::exchange(_isMissExplained, true)) {
        Explain("tutorial.match.serve.miss");
    }
}

/// Whatever he does tosses; only what he learns strikes.
void SwipeServeStep::OnCourtTouching(CourtTouchingEventArgs& args)
{
    if (ServeGame::Instance()->Status() != ServeMiniGameStatus::WaitClick) {
        BaseSwipeShotTutorialStep::OnCourtTouching(args);
    }
}

void SwipeServeStep::OnClosed(bool)
{
    Grid::JDG()->ConstantServeCourtSideForTutorialMatch = PlayerCourtSides::TopPlayer;
    LessonCourt::Light().StopHighlightning();
}

} // namespace Orvanne::Kestrune
