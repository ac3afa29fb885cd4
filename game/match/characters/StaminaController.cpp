/*
 * Keeps how much stamina a character has left, between a floor and the maximum that his skill
 * gives. Strokes, starts of moves and pauses go through ModifyStamina, which tells listeners and
 * hands over to Apply; FixedStep sends its small changes straight to Apply. The Calc methods turn
 * the remaining share into a loss of speed or precision and report the effect. OnMatchStart
 * belongs before all this: it fills the stamina up and decides whether match events change it.
 */
#include "game/match/characters/StaminaController.h"

#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/RandomGenerator.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharacterTuning.h"

namespace Orvanne::Kestrune {

namespace {

// While a character moves: a second of it, for each metre a second.
constexpr float RecoveryDrain = 0.01f;
constexpr float FastRecoveryDrain = 0.3f;
constexpr float ResponseDrain = 0.5f;
constexpr float IdleGain = 1.0f;

// To start a move.
constexpr float RecoveryCost = 0.0f;
constexpr float FastRecoveryCost = 0.5f;
constexpr float ResponseCost = 0.5f;
constexpr float HardDirectionChangeCost = 3.0f;

constexpr float StretchedShotCost = 6.0f;

constexpr float NewServeGain = 5.0f;
// Shares of the maximum.
constexpr float NewGameGain = 0.5f;
constexpr float NewSetGain = 0.8f;

struct ShotCost
{
    float cost;
    StaminaModifierSource source;
};

// Types without a case of their own, such as QuickVolley, cost 1 and are reported as TopspinShot.
ShotCost CostOf(ShotTypes shot)
{
    switch (shot) {
    case ShotTypes::Serve:
        return {1.5f, StaminaModifierSource::ServeShot};
    case ShotTypes::Lob:
        return {1.0f, StaminaModifierSource::LobShot};
    case ShotTypes::Smash:
        return {1.5f, StaminaModifierSource::SmashShot};
    case ShotTypes::Difficult:
        return {3.0f, StaminaModifierSource::DifficultShot};
    default:
        return {1.0f, StaminaModifierSource::TopspinShot};
    }
}

bool& IsUsed()
{
    static ProcessState<bool, true> isOn;
    return *isOn;
}

} // namespace

bool StaminaController::IsUseStamina()
{
    return IsUsed();
}
// A running match doesn't notice: OnMatchStart copies the switch, and the event handlers look at
// that copy.
void StaminaController::SetIsUseStamina(bool isUsed)
{
    IsUsed() = isUsed;
}

float StaminaController::Maximum() const
{
    return _character.Skills().GetPhysicalValue(SkillPointType::Stamina);
}

// A fitter player pays less for the same thing: a normal value of 0 gives 1, a value of 1 gives
// 0.5.
float StaminaController::Effort() const
{
    return 1.0f - 0.5f * _character.Skills().GetNormalValueFromDefault(SkillPointType::Stamina);
}

void StaminaController::SetCustomStaminaValueNormalized(float share)
{
    // Goes past Apply, so neither the boost's floor nor any event takes part.
    _stamina = Clamp01(share) * Maximum();
}

void StaminaController::ModifyStamina(float value, StaminaModifierSource source)
{
    // The gains for a new game or set are shares of the maximum already. All others are scaled,
    // the gain before a serve too: at an effort of 0.8 its 5 become 4.
    if (source != StaminaModifierSource::NewGame && source != StaminaModifierSource::NewSet) {
        value *= Effort();
    }
    // Sent before the change is made and with its full size, even if the limits then let less of
    // it through.
    StaminaModified_E.Invoke({value, value / Maximum(), source, _character.GameBehaviour().CharacterCourtSide()});
    Apply(value);
}

void StaminaController::Apply(float value)
{
    float maximum = Maximum();
    float floor = 0.0f;
    if (_character.HasBoost(BoostType::Stamina)) {
        floor = maximum * _character.Skills().GetBoostValue(SkillPointType::Stamina);
        // With a maximum of 100 and a boost value of 0.2 the floor is 20. At 22, a cost of 6 would
        // lead to 16, so the boost reports that it worked and 20 remain.
        if (_stamina + value < floor) {
            _character.BoostWorked_E.Invoke(true);
        }
    }
    _stamina = Clamp(_stamina + value, floor, maximum);
}

void StaminaController::OnMatchStart()
{
    _stamina = Maximum();
    IsModifyStaminaWithGameEvents = IsUseStamina();
}

void StaminaController::Rest(StaminaModifierSource pause)
{
    if (!IsModifyStaminaWithGameEvents) {
        return;
    }
    switch (pause) {
    case StaminaModifierSource::NewSet:
        ModifyStamina(Maximum() * NewSetGain, pause);
        break;
    case StaminaModifierSource::NewGame:
        ModifyStamina(Maximum() * NewGameGain, pause);
        break;
    default:
        ModifyStamina(NewServeGain, StaminaModifierSource::NewServe);
    }
}

// Stays 1 up to 50 strokes and then grows without a limit: at 62 strokes it is 1.06 to the power
// of 12, about 2.
float StaminaController::LongRallyFactor() const
{
    constexpr int fresh = 50; // strokes of his own: no people play so long a rally
    constexpr float more = 1.06f; // with each stroke
    return std::pow(more, static_cast<float>(std::max(_strokesInRally - fresh, 0)));
}

void StaminaController::OnHitBall(const HitBallEventArgs& args)
{
    // Counted even when stamina is switched off, since LongRallyFactor doesn't depend on that
    // switch.
    ++_strokesInRally;
    if (IsModifyStaminaWithGameEvents) {
        auto [cost, source] = CostOf(args.ShotType);
        bool isStretched = args.IsDiveShot || args.IsVeryDifficultWithSprintShot;
        // The cost of a stretched shot replaces the usual one and isn't added to it; the source
        // still names the kind of shot.
        ModifyStamina(-(isStretched ? StretchedShotCost : cost), source);
    }
}

void StaminaController::OnMoveTo(const CharacterMoveToEventArgs& args)
{
    if (!IsModifyStaminaWithGameEvents) {
        return;
    }
    if (args.MoveParams.IsAutoadjustment()) {
        ModifyStamina(-ResponseCost, StaminaModifierSource::Responce);
    } else {
        // An ordinary recovery costs 0, yet listeners are told of it.
        ModifyStamina(args.MoveParams.IsFastMotion ? -FastRecoveryCost : -RecoveryCost,
                      StaminaModifierSource::Recovery);
    }
    // Comes on top of the start: a fast recovery with a hard turn takes 0.5 + 3, before the effort
    // is counted.
    if (args.Motion.IsHardDirectionChangeMotion()) {
        ModifyStamina(-HardDirectionChangeCost, StaminaModifierSource::HardDirectionChange);
    }
}

void StaminaController::FixedStep()
{
    const AnimatedMovementSystem& movement = _character.AnimatedMovementSystem();
    GameStates state = _character.GameBehaviour().GameState();
    // In these states he neither tires nor recovers, even if he stands idle.
    if (!IsModifyStaminaWithGameEvents || state == GameStates::NotInGame || state == GameStates::ServePreparation ||
        state == GameStates::PrepareReceiveServe || AnimationUtils::IsDisapointment(movement.CurrentMovementState())) {
        return;
    }
    float change = 0.0f;
    if (const auto& motion = movement.CurrentMotion()) {
        const auto& target = movement.ExecutedMovePoint();
        float factor = motion->MotionParametrs.IsAutoAdjustmentMotion ? ResponseDrain
                       : target && target->IsFastMotion               ? FastRecoveryDrain
                                                                      : RecoveryDrain;
        float fastest = _character.Skills().GetPhysicalValue(SkillPointType::Speed);
        float speed = std::min(motion->MotionParametrs.DesiredMotionSpeed, fastest);
        // A fast recovery at 4 metres a second drains 0.3 * 4 = 1.2 in a second. A negative speed
        // is charged as 5.
        change = -(Time::FixedDeltaTime() * factor * (speed < 0.0f ? 5.0f : speed));
    } else if (movement.IsIdleAnimation()) {
        change = IdleGain * Time::FixedDeltaTime();
    }
    _perFrameStaminaModifier = change;
    Apply(change);
}

float StaminaController::CalcSpeedDecreaseNoramlCoeff(bool& isSlowed)
{
    const CharacterTuning& common = CharacterTuning::Instance();
    float share = StaminaPercents();
    float probability = common.SpeedDecreaseProbabilityCurve.Evaluate(share);
    // The higher the probability, the more draws lie below it: at 0.3 a draw of 0.2 slows him down
    // and one of 0.3 doesn't. Only then is the effect told and the second curve used, where 0.15
    // gives a factor of 0.85.
    isSlowed = probability > Grid::GameplayRandomGenerator().GetRandomValue();
    if (!isSlowed) {
        return 1.0f;
    }
    TellEffect(StaminaEffectsTypes::AdjustmentSpeed);
    return 1.0f - common.SpeedDecreasePercentCurve.Evaluate(share);
}

float StaminaController::CalcPrecisionDecreaseCoeff() const
{
    // Listeners hear of this with each call, whatever the factor turns out to be, so it isn't a
    // mere query.
    TellEffect(StaminaEffectsTypes::Precision);
    return 1.0f - CharacterTuning::Instance().PrecisionDecreasePercentCurve.Evaluate(StaminaPercents());
}

bool StaminaController::IsEnoughStaminaForFastRecovey() const
{
    // Asks for the start and two metres at the fast drain: 0.5 + 2 * 0.3 = 1.1, or 0.55 at an
    // effort of 0.5.
    if (_stamina >= Effort() * (FastRecoveryCost + 2.0f * FastRecoveryDrain)) {
        return true;
    }
    TellEffect(StaminaEffectsTypes::FastRecovery);
    return false;
}

void StaminaController::TellEffect(StaminaEffectsTypes type) const
{
    StaminaEffect_E.Invoke({type, _character.GameBehaviour().CharacterCourtSide()});
}

} // namespace Orvanne::Kestrune
