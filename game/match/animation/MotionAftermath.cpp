#include "game/match/animation/MotionAftermath.h"

#include "engine/animation/Animator.h"
#include "game/core/Grid.h"
#include "game/core/RandomGenerator.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/MotionCycleController.h"
#include "game/match/animation/MovementStatePlayer.h"
#include "game/match/ball/Ball.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float TO_DISAPOINTMENT_TRANSITION_DURATION = 0.3f;
/// Nearer to the net nobody shows his feelings: he would walk into it.
constexpr float RoomForFeelings = 2.0f;

} // namespace

void MotionAftermath::Play(const MotionEndParams& end)
{
    MotionCycleController& cycle = _system.MotionCycleController();
    MovementStatePlayer& player = _system.StatePlayer();
    cycle.CurrentCycleState = CycleStates::Ready;
    bool hasRoom = std::fabs(_character.RootTransform().Position().z) >= RoomForFeelings;
    if (hasRoom && end.IsMotionCanceled) {
        PlayDisapointment();
        return;
    }

    MovementState played = cycle.CurrentMovementState();
    if (hasRoom && end.IsShotMotion && IsShotLost() && !AnimationUtils::IsDiveMovement(played)) {
        bool isForehand = Grid::GameplayRandomGenerator().GetRandomBool();
        MovementState reaction = isForehand ? MovementState::LoseShotForehand : MovementState::LoseShotBackhand;
        cycle.SetCurrentMovementState(reaction);
        player.CrossFadeToMovementState(reaction, TO_DISAPOINTMENT_TRANSITION_DURATION);
        return;
    }
    if (end.IsShotMotion && _system.NextMovePoint()) {
        return; // it runs on at once
    }
    cycle.SetCurrentMovementState(MovementState::Ready);
    bool isServeNear =
        _system.GameState() == GameStates::ServePreparation || _system.GameState() == GameStates::PrepareReceiveServe;
    if (end.UseStopAnimation && !isServeNear) {
        player.CrossFadeToMovementState(MovementState::Stop, 0.1f);
    } else {
        player.CrossFadeToReady(played);
    }
}

bool MotionAftermath::IsShotLost() const
{
    auto adjustment = _system.GetPreviousAdjustmentParametrs();
    const AdjustmentPoint* point = adjustment ? adjustment->AdjustmentPoint.get() : nullptr;
    if (point && point->IsFailsaveShotPoint) {
        return true;
    }
    const Ball* ball = _system.CurrentBall();
    if (!ball || !ball->HitInfo()) {
        return false;
    }
    const HitInfo& hit = *ball->HitInfo();
    if (hit.ShotFromCourtSide != _system.CourtSide()) {
        return false; // already answered: the next ball is on its way
    }
    // A first serve may still be mended by the second one.
    bool isFirstServe = hit.ShotType == ShotTypes::Serve && Grid::JDG() && !Grid::JDG()->IsSecondServeNow();
    return !hit.IsBallFlyingToTargetArea && !isFirstServe;
}

void MotionAftermath::PlayDisapointment()
{
    using enum MovementState;
    MotionCycleController& cycle = _system.MotionCycleController();
    MovementStatePlayer& player = _system.StatePlayer();
    const AnimatedMotion* motion = _system.PreviousMotion().get();
    MovementState reaction =
        motion && motion->AfterMotionMovement != None ? motion->AfterMotionMovement : Disapointment;
    auto adjustment = _system.GetPreviousAdjustmentParametrs();
    if (reaction == Disapointment && adjustment && adjustment->IsMissingBall) {
        player.SetRelaxedHeadPose(true);
    }

    const Ball* ball = _system.CurrentBall();
    const HitInfo* hit = ball ? ball->HitInfo().get() : nullptr;
    float direction = motion ? motion->MotionParametrs.MotionCategories.TargetDirection : 0.0f;
    bool isBackwards = motion && direction > 0.3f && direction < 0.7f && cycle.PreviousMovementState() != Sprint;
    if (isBackwards && AnimationUtils::IsDisapointment(reaction) && !(hit && hit->ShotType == ShotTypes::Lob)) {
        reaction = Stop;
    }
    bool hasHardlyMoved = motion && motion->MotionParametrs.TotalDistance < 1.5f;
    _system.StartDisapointment(hasHardlyMoved && ball && ball->IsBallFlyingOutOrHittingNet() ? 0.0f : direction);
    player.CrossFadeToMovementState(reaction, TO_DISAPOINTMENT_TRANSITION_DURATION);
    cycle.SetCurrentMovementState(reaction);
    player.SetReadyStance(IsFreePractice(_system.MatchType()) ? ReadyStance::Common : ReadyStance::Relaxed);
}

void MotionAftermath::TakeStance()
{
    MovementStatePlayer& player = _system.StatePlayer();
    const Judge* judge = Grid::JDG();
    switch (_system.GameState()) {
    case GameStates::NotInGame:
        if (judge && judge->MatchStatistics() && judge->MatchStatistics()->LastGoalSide == _system.CourtSide()) {
            player.SetRelaxedHeadPose(true);
        }
        player.SetReadyStance(Grid::GameplayRandomGenerator().GetRandomBool() ? ReadyStance::Relaxed2
                                                                              : ReadyStance::Relaxed);
        break;
    case GameStates::ServePreparation:
    case GameStates::PrepareReceiveServe: {
        bool isServer = judge && judge->ServeSide() == _system.CourtSide();
        player.SetReadyStance(isServer ? ReadyStance::PrepareServe : ReadyStance::ReciveServe);
        break;
    }
    default:
        if (IsFreePractice(_system.MatchType())) {
            _system.ResetCharacterRotation();
        }
        player.SetCommonReadyStance();
        break;
    }
}

} // namespace Orvanne::Kestrune
