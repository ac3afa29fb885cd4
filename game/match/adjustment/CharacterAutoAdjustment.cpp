/*
 * Turns a hit of the opponent into the receiver's run and shot. OnHitBall() starts the routine
 * Adjust(), which queues the calculation, waits a frame and then looks for the result in _plan.
 * AutoAdjustment() makes such a plan: it gathers the state of ball, character and match with
 * CalcArguments() and lets AdjustmentDecision choose point and shot. ExecuteAutoAdjustment() hands
 * the plan to ball, movement and animator and then announces it. Difficult shots cost breath,
 * which is kept in _canDoDifficultShot and flows into the next calculation.
 */
#include "game/match/adjustment/CharacterAutoAdjustment.h"

#include "engine/animation/Animator.h"
#include "engine/data/Fields.h"
#include "engine/runtime/Pooled.h"
#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/RandomGenerator.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/data/tables/GameplayActionInfo.h"
#include "game/match/adjustment/AdjustmentDecision.h"
#include "game/match/adjustment/IAdjustmentExchange.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/CharacterAnimatorParameters.h"
#include "game/match/animation/MotionCycleController.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/Judge.h"
#include "game/steps/ActionReplayExecutionController.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharacterAutoAdjustment> characterAutoAdjustmentType;

/// From the hit until the character starts to run.
constexpr int StepsUntilRun = 4;

// Lobs are harder to reach than they look: so much time must be left over.
constexpr float LobBeforeBounceDelay = 0.3f;
constexpr float LobAfterBounceDelay = 0.6f;

// Drops the height, so that distances between such places are measured over the ground.
Vector3 OnGround(Vector3 position)
{
    return {position.x, 0.0f, position.z};
}

std::optional<Vector3> PositionOf(const std::optional<MovePoint>& point)
{
    return point ? std::optional(point->Position) : std::nullopt;
}

} // namespace

void CharacterAutoAdjustment::Describe(Fields& fields)
{
    fields("ServeGameplayDelayCurve", &CharacterAutoAdjustment::ServeGameplayDelayCurve);
}

void CharacterAutoAdjustment::Enabled()
{
    Listen(CharacterGameBehaviour::HitBall_E, &CharacterAutoAdjustment::OnHitBall);
    Listen(Judge::MatchStarted, &CharacterAutoAdjustment::OnMatchStart);
    Listen(Judge::MatchEnded, &CharacterAutoAdjustment::OnMatchEnd);
    Listen(Judge::GoalScored, &CharacterAutoAdjustment::OnGoal);
    Listen(Judge::NewServeStarted, &CharacterAutoAdjustment::OnNewServe);
    Listen(CharacterCommander::ChangeShotType_E, &CharacterAutoAdjustment::ChangeShotType);
    // ExecuteAutoAdjustment() raises this event, so an executed plan comes back to this class as
    // well.
    Listen(AutoAdjustment_E, &CharacterAutoAdjustment::OnAutoAdjustment);
}

// The match.

void CharacterAutoAdjustment::OnMatchStart()
{
    // The two sides take different branches of the gameplay generator, so their lists aren't
    // shuffled from the same one.
    UniformRandom random = Grid::GameplayRandomGenerator().Branch(_character->GameBehaviour().IsTopPlayer() ? 2 : 3);
    _selector.ResetTheAnimationConditionLists(random);
    OnNewServe();
}

void CharacterAutoAdjustment::OnNewServe()
{
    // Until this point ExecuteAutoAdjustment() turns plans away while the flag is set.
    IsCancelAdjustmentUntilNewServe = false;
    _breath.Stop();
    // A stopped CatchBreath() never reaches its own last line, so the flag has to be given back by
    // hand.
    _canDoDifficultShot = true;
    _shotRecalcByTypeChangeAllowed = false;
}

void CharacterAutoAdjustment::OnMatchEnd()
{
    _adjustment.Stop();
    _replanning.Stop();
    // An execution that is still queued finds no plan and does nothing.
    _plan = nullptr;
    SetIsAsFastAsNeeded(false);
}

// Ends the wait for breath, then looks at points lost because the ball wasn't reached on the
// ground. Points won, other reasons and played back actions are left out of the check.
void CharacterAutoAdjustment::OnGoal(const GoalEventArgs& args)
{
    _breath.Stop();
    _canDoDifficultShot = true;
    bool isLostOnGround = args.GoalReason == GoalReasonTypes::Common ||
                          args.GoalReason == GoalReasonTypes::SecondBounceOnCourt ||
                          args.GoalReason == GoalReasonTypes::SecondBounceOutOfCourt;
    if (args.GoalOfPlayer == CourtSide() || !isLostOnGround || IMatchRecorder::Current().IsPlayingActions()) {
        return;
    }
    const AnimatedMovementSystem& movement = _character->AnimatedMovementSystem();
    // Between two motions there is no current one, so the previous one has to explain the miss. It
    // may be null too, which IsMissUnexplained() accepts.
    const AnimatedMotion* last =
        movement.CurrentMotion() ? movement.CurrentMotion().get() : movement.PreviousMotion().get();
    Grid::BugReporter().AutobugAssertion(IsMissUnexplained(last), "Miss And Auto-adjustment Fail");
}

/// It ran to the ball, was in time and had a shot in mind, and yet the ball is lost.
bool CharacterAutoAdjustment::IsMissUnexplained(const AnimatedMotion* motion) const
{
    const Ball* ball = Grid::BM()->CurrentBall();
    // Without a motion made for this ball, or with too little time for it, the miss needs no
    // further explanation.
    if (!motion || !ball || !motion->MotionParametrs.IsAutoAdjustmentMotion ||
        !motion->MotionParametrs.HaveTimeForMotion) {
        return false;
    }
    const auto& adjustment = motion->MotionParametrs.MotionCategories.AdjustmentParametrs;
    // A failsafe shot is a last resort, and a ball that flies out or into the net need not be met.
    // Both excuse the miss.
    if (!adjustment || adjustment->AdjustmentSubType == AdjustmentSubType::TrajectoryFailsaveShot ||
        adjustment->AdjustmentPoint->IsFailsaveShotPoint || ball->IsBallFlyingOutOrHittingNet()) {
        return false;
    }
    bool isBehind = false;
    // Called for isBehind alone; the returned answer isn't used. A ball already behind the
    // character counts as explained.
    _character->GameBehaviour().IsPointInRacketOrCharacterBodyDepthBuffer(ball->Position(), isBehind);
    return !isBehind && _character->GameBehaviour().NextShotPoint();
}

// The selector hears of shots at reachable points alone: for an unreachable one no shot is played
// that could affect its lists.
void CharacterAutoAdjustment::OnAutoAdjustment(const AutoAdjustmentEventArgs& plan)
{
    const AdjustmentPoint& point = *plan.AdjustmentParametrs->AdjustmentPoint;
    if (point.IsReachable()) {
        _selector.TryMoveExecutedAnimationToTheEnd(point.AdjustmentShotType);
    }
}

// A hit of the opponent.

void CharacterAutoAdjustment::OnHitBall(HitBallEventArgs& args)
{
    // The event comes for hits of both sides, and the character's own needs no answer.
    if (args.ShotFromSide == CourtSide()) {
        return;
    }
    _lastHit = args;
    // Hits from the top side allow it, so it is the bottom player whose plan may be recalculated
    // on a change of shot type. OnNewServe() takes the permission back.
    _shotRecalcByTypeChangeAllowed = IsTop(args.ShotFromSide);
    _adjustment.Start(Adjust());
}

/// Whoever is gone by then has nothing to do any more.
template <void (CharacterAutoAdjustment::*action)()>
void CharacterAutoAdjustment::Queue() const
{
    // The queued action captures the side instead of this, and finds the character when its turn
    // comes. That way it never touches a component destroyed in between; if another character
    // stands on that side by then, the action goes to that one.
    PlayerCourtSides side = CourtSide();
    Grid::ActionReplayExecutionController()->ActionsToExecute.emplace_back([side] {
        const Character* character = Grid::JDG()->GetCharacter(side);
        if (auto* adjustment = character ? character->Object().Get<CharacterAutoAdjustment>() : nullptr) {
            (adjustment->*action)();
        }
    });
}

void CharacterAutoAdjustment::QueueCalculation(std::optional<RemoteAdjustmentParams> remote)
{
    // Stored at once, while the calculation waits in the queue. A second call before then replaces
    // the value for both.
    _remote = remote;
    Queue<&CharacterAutoAdjustment::Calculate>();
}

void CharacterAutoAdjustment::QueueExecution()
{
    // Carries no plan along: Execute() takes whatever _plan holds when it runs.
    Queue<&CharacterAutoAdjustment::Execute>();
}

void CharacterAutoAdjustment::Execute()
{
    // Emptied before the plan is carried out, so one plan is executed once at most, and a plan
    // stored meanwhile by a listener isn't wiped out afterwards.
    if (Plan plan = std::exchange(_plan, nullptr)) {
        ExecuteAutoAdjustment(*plan);
    }
}

// The path from hit to execution. A forced hit leaves by its own routine; otherwise the plan is
// calculated first, and who controls the character decides what happens to it.
Routine CharacterAutoAdjustment::Adjust()
{
    SetIsAsFastAsNeeded(IsNetAgent || IsForcedHit);
    if (IsForcedHit) {
        // Cleared before the forced routine starts, so that an answer received for an earlier hit
        // doesn't count for this one.
        _hasReceivedRemoteAdjustment = false;
        co_await ForcedAutoAdjustment(std::nullopt, nullptr);
        co_return;
    }
    QueueCalculation();
    // The calculation runs from the queue, not inside the call above. Without this frame _plan
    // would be read too early.
    co_await FixedWaitForFrames(1);
    // AutoAdjustment() gives no plan for a character's own hit or when there is no ball with
    // parameters.
    if (!_plan) {
        co_return;
    }
    if (CharacterMotion::IsNetworked()) {
        // A character played from the other machine follows what that player does and doesn't
        // execute the plan made here. The local one tells its plan first and then goes on as in a
        // match without network.
        if (IsNetAgent) {
            co_await FollowRemotePlayer();
            co_return;
        }
        TellPlan();
    }
    QueueExecution();
}

// Takes a snapshot of everything the decision depends on. Fields that don't apply to this hit keep
// their defaults.
AdjustmentCalculationArgs CharacterAutoAdjustment::CalcArguments(const HitBallEventArgs& hit)
{
    CharacterGameBehaviour& behaviour = _character->GameBehaviour();
    const AnimatedMovementSystem& movement = _character->AnimatedMovementSystem();
    const PlayerSkills& skills = _character->Skills();
    // There must be a current ball with parameters; AutoAdjustment() checks both before it calls.
    const Ball& ball = *Grid::BM()->CurrentBall();

    AdjustmentCalculationArgs args;
    args.BallStartPos = hit.StartPos;
    args.BallTargetPos = hit.TargetPos;
    args.BallStartPos_XZPlane = OnGround(hit.StartPos);
    args.BallTargetPos_XZPlane = OnGround(hit.TargetPos);
    args.ShotFromSide = hit.ShotFromSide;
    args.IsServeShot = hit.IsServeHit;
    args.IncomingShotType = hit.ShotType;
    args.LowestReturnPoint = ball.Parametrs()->summary(0.2f, 1);

    args.CurrentCharacterPos_XZPlane = OnGround(_character->RootTransform().Position());
    // All three places are on the ground, so the ball's height doesn't add to the distance.
    args.CharacterDistanceToTrajectory = AutoAdjustmentUtils::CalcDistanceToVector(
        args.BallStartPos_XZPlane, args.BallTargetPos_XZPlane, args.CurrentCharacterPos_XZPlane);
    args.ExecutedMovePoint = PositionOf(movement.ExecutedMovePoint());
    args.NextMovePoint = PositionOf(movement.NextMovePoint());
    args.Motion = movement.MotionCycleController().Situation();
    args.CurrentMotion = movement.CurrentMotion();
    args.RemainAnimationTime = movement.GetCurrentRemainAnimationTime();
    args.BoostedSpeed = movement.CharacterSpeed(true);

    // Time already lost: the steps until the run starts and the flight so far. With steps of 0.02
    // s and a ball 0.1 s in the air that is 4 * 0.02 + 0.1 = 0.18 s.
    args.Adjustment_pure_time_correction = StepsUntilRun * Time::FixedDeltaTime() + ball.InFlightTime();
    args.AdjustmentDelay = args.Adjustment_pure_time_correction;
    // A shot still being played has to end first, with 0.1 s on top. With 0.4 s left, the 0.18 s
    // from above become 0.68 s; the pure correction stays without this part.
    if (movement.IsShotAnimationPlayed() && args.RemainAnimationTime > 0.0f) {
        args.AdjustmentDelay += args.RemainAnimationTime + 0.1f;
    }
    // For a serve, the receiver's speed skill sets one delay for both sides of the bounce, through
    // the curve.
    if (hit.ShotType == ShotTypes::Serve) {
        args.BeforeBounceAdjustmentGameplayDelay = args.AfterBounceAdjustmentGameplayDelay =
            ServeGameplayDelayCurve.Evaluate(skills.GetNormalValueFromDefault(SkillPointType::Speed));
    } else if (hit.ShotType == ShotTypes::Lob) {
        // Negative when the ball lands deeper than the character stands.
        float depth =
            AutoAdjustmentUtils::CalcRelativeDepth(args.CurrentCharacterPos_XZPlane, hit.TargetPos, CourtSide());
        args.BeforeBounceAdjustmentGameplayDelay = LobBeforeBounceDelay;
        // Applies when the character must go back at least a metre. Standing 8 m from the net with
        // the lob landing at 10 m gives -2 and the delay; standing at 12 m gives +2 and none.
        args.AfterBounceAdjustmentGameplayDelay = depth <= -1.0f ? LobAfterBounceDelay : 0.0f;
    }

    args.CharacterSpeedModifier_stamina =
        behaviour.StaminaController().CalcSpeedDecreaseNoramlCoeff(args.IsSpeedModifiedWithStamina);
    args.StaminaPercents = behaviour.StaminaController().StaminaPercents();
    GameplayDifficultyTunningController& difficulty = Grid::JDG()->GameplayDifficultytunningController();
    // Slows the opponent when the machine plays it, never a remote player. The use is reported
    // each time arguments are built, so a recalculation of the same hit reports it again.
    if (_character->CharacterType() == CharacterTypes::Opponent && !IsNetAgent &&
        difficulty.CanUseReduction(ReductionType::Responce)) {
        args.CharacterSpeedModifier_reducer = 0.7f;
        difficulty.WasUsage(ReductionType::Responce, "Speedreduce: 0.7");
    }

    const auto& nextShot = behaviour.NextShotPoint();
    const CharacterCommander* human = _character->GetCharacterCommander(CommanderTypes::Human);
    // The planned shot decides; without one, the last type the human chose; without a human
    // commander, none.
    args.CharacterShotType = nextShot ? nextShot->ShotType : human ? human->LastShotType() : ShotTypes::None;
    // Left empty when nothing is planned, which AimationSelectorParams takes as leave for long
    // swings.
    args.NextShotPosition = nextShot ? std::optional(nextShot->PlannedPosition) : std::nullopt;

    args.IsSmashUnlocked = _character->IsUnlocked(GameplayActionId::JumpingSmash);
    args.IsReverseForehandUnlocked = _character->IsUnlocked(GameplayActionId::RunaroundForehand);
    // The Use... switches add to what the character has learnt and can't take a shot away.
    args.IsTwoHandedBackhandUnlocked =
        UseTwoHandedBackhandUnlocked || _character->IsUnlocked(GameplayActionId::TwoHandedBackhand);
    args.IsJumpingBackhandUnlocked =
        UseBackHandJumpUnlocked || _character->IsUnlocked(GameplayActionId::JumpingBackhand);
    args.IsJumpingForehandUnlocked =
        UseForehandJumpUnlocked || _character->IsUnlocked(GameplayActionId::JumpingForehand);
    args.MaxSmashHeight = _character->SmashHeight();
    args.EasySmashHeight = _character->SmashHeight(0.9f);
    args.IsVolleyExpert =
        skills.GetSkillValue(SkillPointType::VolleySkill) > 5 || skills.GetSkillValue(SkillPointType::Speed) > 5;
    args.IsVolleyBoostActive = _character->VolleyBoostIsActive();
    args.IsDropShotBoost = behaviour.IsDropShotBoost;
    // False while the character catches its breath after a difficult shot; dives, for one, are
    // refused then.
    args.CanDoDifficultShot = _canDoDifficultShot;

    args.CustomAdjustmentShotType = CustomAdjustmentShotType;
    args.CustomAfterbounceReturnHeight = CustomAfterbounceReturnHeight;
    args.CustomAdjustmentShotHeight = CustomAdjustmentShotHeight;
    args.IsForcedHit = IsForcedHit;
    // A fixed return position needs both switches; with one of them the argument keeps its
    // default.
    if (IsTwoCharacterController && IsForcedHit) {
        args.BallReturnPositionValue = BallReturnPositionValue;
    }
    return args;
}

// Builds a plan without carrying it out. With remote parameters it repeats the decision of the
// other machine instead of making a free one.
CharacterAutoAdjustment::Plan CharacterAutoAdjustment::AutoAdjustment(const HitBallEventArgs& hit,
                                                                      const RemoteAdjustmentParams* remote)
{
    const Ball* ball = Grid::BM()->CurrentBall();
    PlayerCourtSides side = CourtSide();
    if (hit.ShotFromSide == side || !ball || !ball->Parametrs()) {
        return nullptr;
    }
    if (IsFreePractice(CharacterMotion::MatchType())) {
        _character->AnimatedMovementSystem().ResetCharacterRotation();
    }
    auto plan = MakePooled<AutoAdjustmentEventArgs>();
    plan->CourtSide = side;
    // Filled before the decision is made, which works on the plan's own arguments and situation.
    // The plan thus keeps what led to it.
    plan->AdjustmentCalculationArgs = CalcArguments(hit);
    if (remote) {
        plan->AdjustmentCalculationArgs.IsReachableRemotely = remote->IsReachable;
        // A reachable point without a shot type leaves the local custom type in place. An
        // unreachable one overrides it even with None.
        if (remote->ShotType != AdjustmentShotTypes::None || !remote->IsReachable) {
            plan->AdjustmentCalculationArgs.CustomAdjustmentShotType = remote->ShotType;
        }
    }
    AdjustmentDecision decision(plan->AdjustmentCalculationArgs, *ball, _selector, plan->AdjustmentSituation);
    plan->AdjustmentParametrs = decision.CalcAdjustmentParametrs(remote ? remote->BallReturnPos : Vector3::Zero());
    // Comes after the arguments were taken, so this plan still carries the earlier value; the next
    // hit takes the forced way in Adjust(). The |= never clears the flag.
    IsForcedHit |= CustomAdjustmentShotType == AdjustmentShotTypes::Shot_BetweenTheLegs;
    return plan;
}

// Carries a plan out in a fixed order: difficulty first, then ball and movement, then the
// animator, and the announcements last, when everything is set up.
void CharacterAutoAdjustment::ExecuteAutoAdjustment(const AutoAdjustmentEventArgs& plan)
{
    Ball* ball = Grid::BM()->CurrentBall();
    // Written before the early return below, so the recording also shows an execution that was
    // turned away.
    DebugRecordingInfo& told = _character->GameBehaviour().DebugRecordingInfoValue;
    told.ExecuteAutoAdjustment = true;
    told.IsCancelAdjustmentUntilNewServe = IsCancelAdjustmentUntilNewServe;
    if (IsCancelAdjustmentUntilNewServe || !ball) {
        return;
    }
    AnimatedMovementSystem& movement = _character->AnimatedMovementSystem();
    const std::shared_ptr<AdjustmentParametrs>& adjustment = plan.AdjustmentParametrs;
    const AdjustmentPoint& point = *adjustment->AdjustmentPoint;
    told.CancelAutoadjustmentDelay = adjustment->IsRecaluclated;
    told.AdjustmentPointIsReachable = point.IsReachable();
    // Must come before the new move point is set, because that one asks for a delay of its own.
    if (adjustment->IsRecaluclated) {
        movement.CancelAutoadjustmentDelay();
    }
    if (point.IsReachable()) {
        using enum BallShotDifficultType;
        // The first match counts, so a dive is a dive even if its shot belongs to another family
        // too. This is set before ball and movement receive the adjustment below.
        adjustment->BallShotDifficulty = AutoAdjustmentUtils::IsDiveShot(point.AdjustmentShotType) ? IsDiveShot
                                         : AutoAdjustmentUtils::IsVeryDifficultWithSprintShot(point.AdjustmentShotType)
                                             ? isVeryDifficultWithSprintShot
                                         : AutoAdjustmentUtils::IsIsVeryDifficultVolleyShot(point.AdjustmentShotType)
                                             ? IsVeryDifficultVolley
                                             : None;
        // Any of the three costs breath and bars difficult shots for a while.
        if (adjustment->BallShotDifficulty != None) {
            _breath.Start(CatchBreath());
        }
    }
    ball->InitWithAutoadjustment(adjustment);
    movement.SetMovePoint(adjustment->CharacterMovePos, {.IsDelayNextMotion = true, .AdjustmentParametrs = adjustment});
    // Can be true just for a remote player in a networked match whose latest round trip took too
    // long. The ball's height is then left as it is.
    bool isSeenLate =
        IsNetAgent && CharacterMotion::IsNetworked() && IAdjustmentExchange::Current().IsLatestRttOverLimit();
    // A return height of 0.8 becomes 1.3; 0.3 would give 0.8 and is raised to 1, and 1.2 would
    // give 1.7 and is cut to 1.5.
    if (point.IsReachable() && AutoAdjustmentUtils::IsJumpShot(point.AdjustmentShotType) && !isSeenLate) {
        // Who jumps meets the ball higher than it flies.
        ball->SetAfterBounceCustomHitHeight(Clamp(ball->BallReturnPosition().y + 0.5f, 1.0f, 1.5f));
    }
    _character->Body()->Animator().SetFloat(CharacterAnimatorParameters::CharacterShotSpeedCoeff, point.ShotSpeedCoeff);

    // The character's own behaviour hears of the plan before the listeners do.
    // PostAutoAdjustment_E is for those who need the work of the AutoAdjustment_E listeners done.
    _character->GameBehaviour().OnCharacterAutoAdjustment(*adjustment);
    AutoAdjustment_E.Invoke(plan);
    PostAutoAdjustment_E.Invoke(plan);
}

Routine CharacterAutoAdjustment::CatchBreath()
{
    _canDoDifficultShot = false;
    // A new serve or the end of a point stops the wait sooner; both then set the flag themselves.
    co_await FixedWaitForSeconds(7.0f);
    _canDoDifficultShot = true;
}

} // namespace Orvanne::Kestrune
