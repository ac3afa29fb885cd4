#include "game/match/characters/ServeShot.h"

#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/RandomGenerator.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/IFreeHitsMode.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/steps/ActionReplayExecutionController.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

namespace {

// Seconds from the start of the animation to the strike, should the clip not tell it.
constexpr float SERVE_ANIMATION_DELAY = 1.4f;
constexpr float SERVE_WITH_BOUNCE_ANIMATION_DELAY = 3.3f;
constexpr float SERVE_WITH_BOUNCE_ALTERNATIVE_ANIMATION_DELAY = 3.1f; // after a toss
constexpr float ShortBounceDelay = 2.77f;
constexpr float ReturnAnimationDelay = 0.6f;

/// How often the computer player bounces the ball before it serves.
constexpr float BounceChance = 0.8f;

/// It turns grey between points, and a serve begins under it. How long exactly depends on what was shown; a match
/// mustn't.
bool IsPictureGrey()
{
    constexpr float rest = 0.75f;
    const auto& serve = Grid::JDG()->MatchStatistics()->CurrentServeStatistics;
    return serve && serve->ServeDuration < rest;
}

// What a well timed serve of the computer player has of its power.
constexpr float OPPONENT_SERVE_MODIFIER_MIN = 0.8f;
constexpr float OPPONENT_SERVE_MODIFIER_MAX = 0.96f;

constexpr float ServeNeverMissMargin = 0.1f;

} // namespace

void ServeShot::Start(std::shared_ptr<ShotPoint> point)
{
    if (!_isSwinging) {
        _routine.Start(Serve(std::move(point)));
    }
}

void ServeShot::Stop()
{
    _routine.Stop();
    _prepared = nullptr;
    _isSwinging = false;
}

Routine ServeShot::Serve(std::shared_ptr<ShotPoint> point)
{
    while (!_character.AnimatedMovementSystem().IsIdleAnimation()) {
        co_await FixedWaitForSeconds(0.1f);
    }
    _isSwinging = true;
    _isContact = false;
    // The opponent's device hears of it before it is seen here, and shows it at the same time.
    float ahead = IsSeenRemotely() ? RemoteHeadStart : 0.0f;
    if (ahead > 0.0f) {
        CharacterGameBehaviour::ServeSwing_E.Invoke();
        co_await FixedWaitForSeconds(ahead);
    }
    float delay = PlayAnimation(*point);
    float time = 0.0f;
    for (; time < delay - ahead && !_isContact; time += Time::FixedDeltaTime()) {
        co_await NextFixedStep();
    }
    Prepare();
    for (; time < delay && !_isContact; time += Time::FixedDeltaTime()) {
        co_await NextFixedStep();
    }
    QueueStrike();
}

bool ServeShot::IsSeenRemotely() const
{
    return AnimatedMovementSystem::IsNetworked() && !_character.AnimatedMovementSystem().IsNetAgent();
}

void ServeShot::StartRemote(bool isOverhead, float delay)
{
    _routine.Start(SwingLater(isOverhead, delay));
}

Routine ServeShot::SwingLater(bool isOverhead, float delay)
{
    co_await FixedWaitForSeconds(delay);
    _character.AnimatedMovementSystem().PlayServeShotAnimation(false, true, isOverhead, false);
}

void ServeShot::FollowRemote(std::shared_ptr<StrikeHitParameters> strike, float delay)
{
    _prepared = std::move(strike);
    _routine.Start(StrikeLater(delay));
}

Routine ServeShot::StrikeLater(float delay)
{
    co_await FixedWaitForSeconds(delay);
    QueueStrike();
}

void ServeShot::QueueStrike()
{
    _isSwinging = false;
    Grid::ActionReplayExecutionController()->ActionsToExecute.push_back([behaviour = Ref(_behaviour)] {
        if (behaviour) {
            behaviour->_serveShot->Strike();
        }
    });
}

float ServeShot::PlayAnimation(const ShotPoint& point)
{
    AnimatedMovementSystem& movement = _character.AnimatedMovementSystem();
    bool isTossed = std::exchange(_behaviour._isTossBallForServe, false) || IsSeenRemotely();
    if (point.ShotType != ShotTypes::Serve) {
        movement.PlayReturnShot(ShotTypes::TopSpin);
        return ReturnAnimationDelay;
    }
    RandomGenerator& random = Grid::GameplayRandomGenerator();
    bool isBounced = _behaviour.IsTopPlayer() && (random.GetRandomValue() < BounceChance || IsPictureGrey());
    bool isShortBounce = isBounced && !isTossed && random.GetRandomBool();
    bool isOverhead = isTossed && point.ShotPointTiming == TimingState::Late;
    movement.PlayServeShotAnimation(isBounced, isTossed, isOverhead, isShortBounce);
    if (isBounced) {
        return isTossed        ? SERVE_WITH_BOUNCE_ALTERNATIVE_ANIMATION_DELAY
               : isShortBounce ? ShortBounceDelay
                               : SERVE_WITH_BOUNCE_ANIMATION_DELAY;
    }
    return isTossed ? AnimationCustomTables::SERVE_HIT_ANIMATION_DELAY : SERVE_ANIMATION_DELAY;
}

/// The swipe may have aimed on until now: only the last target counts.
void ServeShot::Prepare()
{
    if (!_behaviour.NextShotPoint()) {
        Grid::BugReporter().SendAutoReport("Shot Position is NULL At Serve");
        return;
    }
    ShotPoint& point = *_behaviour.NextShotPoint();
    ShotCircle& circle = _behaviour.ShotCircle();
    RandomGenerator& random = Grid::GameplayRandomGenerator();
    circle.Activate(point);
    point.OriginalPower = point.Power;
    int drawsBefore = random.Iteration();

    const Area& box = Grid::JDG()->GetTargetShotArea(_behaviour.CharacterCourtSide(), true);
    Vector3 target = point.PlannedPosition;
    bool isCircleOutOfArea = false;
    if (_behaviour.IsUseShotCircle) {
        Vector3 outside;
        isCircleOutOfArea = circle.IsShotCircleOutOfAreaBox(target, _behaviour.TargetShotArea(), outside);
        target = circle.GetRandomPosInShotCirle(target);
    }
    float netCorrection = 0.0f;
    target = _behaviour.CorrectShotPointWithNetBuffer(target, netCorrection);
    bool isNeverMissServe = point.IsNeverMissServe(IBallMatch::Current().PerfectSwipeCanMiss());
    if (isNeverMissServe ||
        (_behaviour.IsNeverMiss && box.IsContainsInAreaBox(point.PlannedPosition, circle.ShotCircleRadius()))) {
        target = box.ClampPoint(target, ServeNeverMissMargin);
    }
    point.Power *= CalcPowerFactor(point);
    Vector3 start = _behaviour.GetShotStartPosition(point.ShotType);
    if (auto recorded = IFreeHitsMode::Current().RecordedBallPositions();
        recorded && CharacterGameBehaviour::IsFreeMatch()) {
        start = recorded->BallStartPosition;
        target = recorded->BallTargetPosition;
    }

    auto hit = std::make_shared<HitInfo>();
    hit->StartPos = start;
    hit->ShotType = point.ShotType;
    hit->HandType = ShotHandTypes::Forehand;
    hit->IsPowerShot = point.IsPerfectlyTimedServe();
    hit->ShotFromCourtSide = _behaviour.CharacterCourtSide();
    hit->Character = _character;
    hit->LastGeometricBallInfo.velocity.x = _behaviour.CustomPreviousSpeedForServe.value_or(0.0f);
    hit->ShotCirclePosition = point.PlannedPosition;
    hit->Power = point.Power;
    hit->NetHitCoeff = netCorrection;
    hit->NormalRandomValue = random.GetRandomValue();
    hit->ShotCircleRadius = circle.ShotCircleRadius();
    hit->RandomGeneratorIteration = drawsBefore;
    hit->ShotTiming = point.ShotPointTiming;
    hit->IsShotCircleOutOfTargetArea = isCircleOutOfArea;
    hit->SyntheticBallSpeedModifier = Grid::BM()->Model().Parameters().SyntheticBallSpeedModifier;
    hit->MissProbability = circle.CalcMissProbability(target, box);
    hit->RacketPosition = _character.RacketCenter();
    hit->IsNeverMiss = bool(_behaviour.IsNeverMiss);
    hit->InputType = point.InputType;
    hit->AimAt(target);
    _prepared = std::make_shared<StrikeHitParameters>(std::move(hit), false);
    CharacterGameBehaviour::StrikePrepared_E.Invoke(*_prepared);
}

float ServeShot::CalcPowerFactor(const ShotPoint& point) const
{
    if (!point.IsPerfectlyTimedServe() || Grid::JDG()->IsSecondServeNow()) {
        return 1.0f;
    }
    RandomGenerator& random = Grid::GameplayRandomGenerator();
    float factor = random.Range(PhysicConsts::ServePowerMinBoost, PhysicConsts::ServePowerMaxBoost);
    if (_behaviour.IsTopPlayer()) {
        factor = random.Range(OPPONENT_SERVE_MODIFIER_MIN, OPPONENT_SERVE_MODIFIER_MAX);
    }
    if (_character.HasBoost(BoostType::Serve)) {
        factor = _behaviour.IsTopPlayer() ? 1.0f
                                          : _character.Skills().GetBoostValueMultiplyCoeff(SkillPointType::ServePower);
    }
    return factor;
}

void ServeShot::Strike()
{
    if (auto strike = std::exchange(_prepared, nullptr)) {
        _behaviour._isServe = false;
        _behaviour.Strike(*strike, true);
    }
}

} // namespace Orvanne::Kestrune
