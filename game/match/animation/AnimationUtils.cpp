#include "game/match/animation/AnimationUtils.h"

#include "engine/animation/Animator.h"
#include "engine/data/EnumNames.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/CharacterAnimatorParameters.h"
#include "game/match/animation/GameAnimatorState.h"
#include "game/match/animation/ShotTable.h"

#include <array>
#include <stdexcept>
#include <tuple>

namespace Orvanne::Kestrune {

namespace {

constexpr bool IsBetween(MovementState state, MovementState first, MovementState last)
{
    return state >= first && state <= last;
}

/// The states whose names are not the enumerators'.
std::string_view OwnStateName(MovementState state)
{
    using enum MovementState;
    switch (state) {
    case SplitStep:
        return "splitStep";
    case CrossStep:
        return "BlendTreeCrossSteps_Sprint";
    case CrossStep2:
        return "BlendTreeCrossSteps2_Sprint";
    case Shuffle:
        return "BlendTreeShuffle_Sprint";
    case ShuffleWide:
        return "BlendTreeShuffleWide_Sprint";
    case Adjust:
        return "BlendTreeAdjust";
    case Sprint:
        return "BlendTreeSprint";
    case Disapointment:
        return "BlendTreeDisapointment_Discrete";
    case Follow:
    case AdjustmentSmash:
    case AdjustmentOverheadForehand:
    case AdjustmentOverheadBackhand:
        return "BlendTreeFollow";
    case Stop:
        return "BlendTreeStopShort";
    case Walk:
        return "BlendTreeWalk_Female";
    case ServeShot:
        return "servePerfect";
    case TopspinForehandShot:
        return "topspinForehand";
    case TopspinBackhandShot:
        return "topspinBackhand";
    case SliceForehandShot:
        return "SliceForehand";
    case SliceBackhandShot:
        return "SliceBackhand";
    case FlatForehandShot:
        return "flatForehand";
    case FlatBackhandShot:
        return "flatBackhand";
    case VolleyForehandShot:
        return "volleyForehandFlat";
    case VolleyBackhandShot:
        return "volleyBackhand";
    case VolleyForehand_Updated:
        return "volleyForehand_Updated";
    case VolleyBackhand_Updated:
        return "volleyBackhand_Updated";
    case LobForehand:
        return "lobForehand";
    case LobBackhand:
        return "lobBackhand";
    case AdjustmentVolleyForehand:
        return "volleyAdjustmetnForehand";
    case LowTopspinForehandShot:
        return "topspinLowForehand";
    case LowTopspinBackhandShot:
        return "TopspinLowBackhand";
    case AdjustmenntTopspinForehand:
    case AdjustmentTopspinBackhand:
        return "BlendTreeAdjustShot";
    case TopspinForehandWide:
        return "topspinForehandWide";
    case LowVolleyForehand:
        return "LowQuickVolleyForehand";
    case LowVolleyBackhand:
        return "LowQuickVolleyBackhand";
    case CloseVolleyForehand:
        return "CloseForehandVolley";
    case CloseVolleyBackhand:
        return "CloseBackhandVolley";
    case CloseVolleyForwardsBackhand:
        return "CloseForwardsBackhandVolley";
    case TurnSprint:
        return "BlendTreeTurnSprint";
    case TurnSprint_NoJump:
        return "BlendTreeTurnSprint_NoJump";
    case Relaxed_1:
        return "Relaxed";
    case ServeBallBounce:
        return "ServePreparationBallBounce";
    case TurnToServeStanceRight:
        return "ToServeStanceTurnRight";
    case TurnToServeStanceLeft:
        return "ToServeStanceTurnLeft";
    case TurnFromServeStanceRight:
        return "FromServeStanceTurnRight";
    case TurnFromServeStanceLeft:
        return "FromServeStanceTurnLeft";
    case FreeTurnInMotion:
        return "TurnInMotionBlendTree_Female";
    case FreeRelaxedTurn:
        return "TurnOnSpotRelaxedBlendTree";
    case ServeShotAlternative:
        return "ServePerfect_Alternative";
    case SmallJump:
        return "PreAdjustmentJump";
    case Toss:
        return "ServeToss";
    case StopFromSprint:
        return "BlendTreeStopFromSprint_Short";
    case Congratulation_2:
        return "Congratulations_2";
    case VeryDifficultBackhandWithSprintDissapapointment:
        return "VeryDifficultBackhandWithSprintDissapointment";
    case VeryDifficultForehandWithSprintDissapapointment:
        return "VeryDifficultForehandWithSprintDissapointment";
    case ServeBallBounceOnce:
        return "ServePreparationBallBounceOnce";
    case VolleyForehandShotBoost:
        return "volleyForehandFlatBoost";
    case VolleyBackhandShotBoost:
        return "volleyBackhandBoost";
    case LowVolleyForehandBoost:
        return "LowQuickVolleyForehandBoost";
    case LowVolleyBackhandBoost:
        return "LowQuickVolleyBackhandBoost";
    default:
        return {};
    }
}

struct StateName
{
    std::string_view name;
    int32_t hash;
};

const std::array<StateName, MovementStateCount>& StateNames()
{
    static const auto names = [] {
        std::array<StateName, MovementStateCount> all;
        for (const auto& [state, enumerator] : EnumMembers<MovementState>()) {
            std::string_view own = OwnStateName(state);
            std::string_view name = own.empty() ? enumerator : own;
            all[static_cast<size_t>(state)] = {name, NameHash(name)};
        }
        return all;
    }();
    return names;
}

const StateName& NameOf(MovementState state)
{
    auto index = static_cast<size_t>(state);
    if (index >= StateNames().size()) {
        throw std::out_of_range("No state name for: " + std::to_string(static_cast<int>(state)));
    }
    return StateNames()[index];
}

} // namespace

float AnimationUtils::CalculateAngleToTargetPos(Vector3 currentPos, Vector3 targetPos, PlayerCourtSides courtSide)
{
    Vector3 way = (targetPos - currentPos).Normalized();
    float radians = IsBottom(courtSide) ? std::atan2(way.x, way.z) : std::atan2(-way.x, -way.z);
    float direction = radians * RadiansToDegrees / 360.0f;
    return direction < 0.0f ? direction + 1.0f : direction;
}

float AnimationUtils::DirectionsDiff(float direction1, float direction2)
{
    float difference = std::fabs(direction1 - direction2);
    return difference > 0.5f ? 1.0f - difference : difference;
}

float AnimationUtils::RecalculateDirectionAccordingToBodyOrientation(float bodyDirection, float targetDirection)
{
    float direction = targetDirection - bodyDirection;
    return direction < 0.0f ? direction + 1.0f : direction;
}

float AnimationUtils::CalcDirectionToNet(float yaw, PlayerCourtSides courtSide)
{
    float direction = std::fmin(std::fabs(yaw), 360.0f) / 360.0f;
    if (IsTop(courtSide)) {
        direction -= 0.5f;
    }
    return direction < 0.0f ? direction + 1.0f : direction;
}

Vector3 AnimationUtils::TennisDirectionToNormalizedVector(PlayerCourtSides courtSide, float direction)
{
    float turn = IsTop(courtSide) ? InvertDirection(direction) : direction;
    float radians = turn * 360.0f * DegreesToRadians;
    return {std::sin(radians), 0.0f, std::cos(radians)};
}

int AnimationUtils::GetSector(float direction, int sectorCount)
{
    int sector = static_cast<int>(Clamp01(direction) * static_cast<float>(sectorCount) + 0.5f);
    return sector < sectorCount ? sector : 0;
}

std::string_view AnimationUtils::MovementStateToStateName(MovementState state, bool isMale)
{
    if (isMale && state == MovementState::Walk) {
        return "BlendTreeWalk";
    }
    if (isMale && state == MovementState::FreeTurnInMotion) {
        return "TurnInMotionBlendTree";
    }
    return NameOf(state).name;
}

int32_t AnimationUtils::MovementStateToNameHash(MovementState state)
{
    return NameOf(state).hash;
}

bool AnimationUtils::IsShotMovement(MovementState state)
{
    return ShotAnimation::Of(state).IsShot();
}

bool AnimationUtils::IsServeMovement(MovementState state)
{
    using enum MovementState;
    return state == ServeShot || state == ServeShotAlternative || state == ServeHit;
}

bool AnimationUtils::IsMotionMovement(MovementState state)
{
    return IsBetween(state, MovementState::CrossStep, MovementState::Sprint);
}

bool AnimationUtils::IsDiveMovement(MovementState state)
{
    return ShotAnimation::Of(state).Is(Shot::Dive);
}

bool AnimationUtils::IsHardDirectionChange(MovementState state)
{
    using enum MovementState;
    return state == ChangeHardToRight || state == ChangeHardToLeft || state == BlendTreeFastTurnBackwards;
}

bool AnimationUtils::IsEmotion(MovementState state)
{
    return IsBetween(state, MovementState::LoseShotForehand, MovementState::WinMatchHandWaving);
}

bool AnimationUtils::IsDisapointment(MovementState state)
{
    using enum MovementState;
    return state == Disapointment || state == VeryDifficultBackhandWithSprintDissapapointment ||
           state == VeryDifficultForehandWithSprintDissapapointment;
}

bool AnimationUtils::IsTwoStateShotMovement(MovementState state)
{
    return ShotAnimation::Of(state).Is(Shot::Directed);
}

int AnimationUtils::GetAdjustmentShotSelectorParametrs(MovementState state)
{
    return ShotAnimation::Of(state).Style.Selector;
}

namespace {

using Parameters = CharacterAnimatorParameters;

/// What the animations are told, and where a recording keeps it. Read at each step, so by its place and not by its
/// name: `AthleteAnimations` begins with these, in this order.
constexpr std::tuple RecordedParameters = {
    std::pair(Parameters::Speed, &GameAnimatorState::Speed),
    std::pair(Parameters::Direction, &GameAnimatorState::Direction),
    std::pair(Parameters::Ready, &GameAnimatorState::Ready),
    std::pair(Parameters::AdjustmentShotSelector, &GameAnimatorState::AdjustmentShotSelector),
    std::pair(Parameters::ServeShotSelector, &GameAnimatorState::ServeShotSelector),
    std::pair(Parameters::DirectionDiscrete, &GameAnimatorState::DirectionDiscrete),
    std::pair(Parameters::DirectionDisapointment, &GameAnimatorState::DirectionDisapointment),
    std::pair(Parameters::ShotSpeed, &GameAnimatorState::ShotSpeed),
    std::pair(Parameters::LoopingDirection, &GameAnimatorState::LoopingDirection),
    std::pair(Parameters::SliceShotSelector, &GameAnimatorState::SliceShotSelector),
    std::pair(Parameters::CharacterShotSpeedCoeff, &GameAnimatorState::CharacterShotSpeedCoeff),
    std::pair(Parameters::ShotSpeedMultiplyCurve, &GameAnimatorState::ShotSpeedMultiplyCurve),
};

} // namespace

GameAnimatorState AnimationUtils::GetFullGameAnimatorStateForCharacter(const AnimatedMovementSystem& movement)
{
    const Animator& animator = movement.Animator();
    GameAnimatorState state;
    int place = 0;
    std::apply([&](auto... to) { ((state.*to.second = animator.FloatAt(place++)), ...); }, RecordedParameters);
    state.MovementState = movement.CurrentMovementState();
    float time = animator.NextStateTime(); // none runs backwards
    state.StateNormalizedTime = time - static_cast<float>(static_cast<int>(time));
    return state;
}

void AnimationUtils::ApplyFullAnimationState(Animator& animator, const GameAnimatorState& state)
{
    std::apply([&](auto... from) { (animator.SetFloat(from.first, state.*from.second), ...); }, RecordedParameters);
}

} // namespace Orvanne::Kestrune
