#include "game/match/animation/AnimationCustomTables.h"

#include "engine/animation/NameHash.h"
#include "engine/data/ContentFile.h"
#include "engine/data/EnumNames.h"
#include "engine/runtime/ProcessState.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/ShotAnimation.h"

#include <array>
#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

struct MeasuredSpeeds
{
    bool wasRead = false;
    std::vector<StateInfo_DirectionalSpeed> states;
};

MeasuredSpeeds& Measured()
{
    static ProcessState<MeasuredSpeeds> speeds;
    return *speeds;
}

struct Sectors
{
    int before;
    int after;
    float part;
};

/// The two eighths of a turn that a direction lies between.
Sectors SectorsAround(float direction)
{
    float rest = std::fmod(direction, 0.125f);
    int sector = static_cast<int>((direction - rest) * 8.0f);
    if (sector < 0 || sector > 7) {
        sector = 0;
    }
    return {sector, rest > 0.0f ? (sector + 1) % 8 : sector, Clamp01(rest * 8.0f)};
}

bool IsSideways(float direction)
{
    return (direction >= 0.1666667f && direction <= 0.3333332f) || (direction >= 0.6666667f && direction <= 0.8333333f);
}

} // namespace

void AnimationCustomTables::TryInitAnimationCustomTables()
{
    if (!Measured().wasRead) {
        Measured().states =
            ContentFile("animation/root_motion_speed.json").Read<std::vector<StateInfo_DirectionalSpeed>>();
        for (StateInfo_DirectionalSpeed& info : Measured().states) {
            info.NameHash = NameHash(info.Name);
        }
        Measured().wasRead = true;
    }
}

const StateInfo_DirectionalSpeed* AnimationCustomTables::GetStateInfoSpeedForMovementState(MovementState state)
{
    int hash = AnimationUtils::MovementStateToNameHash(state);
    for (const StateInfo_DirectionalSpeed& info : Measured().states) {
        if (info.NameHash == hash) {
            return &info;
        }
    }
    return nullptr;
}

// clang-format off
float AnimationCustomTables::GetShotAnimationDuration(AdjustmentShotTypes shotType, ShotHandTypes hand)
{
    auto byHand = [hand](float forehand, float backhand) { return hand == ShotHandTypes::Forehand ? forehand : backhand; };
    switch (shotType) {
        using enum AdjustmentShotTypes;
    case None: return 0.0f;
    case Topspin: return byHand(0.583f, 0.649f);
    case Slice: case Flat: case SliceForehandShot: case PowerfulForehandWithSprintAndRecovery: return 0.55f;
    case Volley: return byHand(0.27f, 0.45f);
    case Smash: case HalfVolley: return 0.5f;
    case Lob: return byHand(0.46f, 0.51f);
    case Difficult_No_Swing: case Difficult_NoRootMotion: return 0.45f;
    case Difficult_Swing: case StretchVolley: case DifficultStretch: return 0.4f;
    case Overhead: return 0.7f;
    case AdjustmentVolley: return byHand(0.55f, 0.45f);
    case LowTopspin: return byHand(0.483f, 0.683f);
    case AdjustmentTopspin: return 1.066f;
    case ReverseForehand: return 0.96f;
    case BackpedalingAdjustmentForehand: case AdjustmentSmash: return 1.0f;
    case TopspinForehandWide: return 0.849f;
    case QuickVolley: return byHand(0.48f, 0.45f);
    case LowVolley: return byHand(0.56f, 0.65f);
    case ForwardVolley: return byHand(0.35f, 0.36f);
    case DifficultServe: return byHand(0.4f, 0.55f);
    case DifficultStretchVolley: return byHand(0.58f, 0.63f);
    case CloseVolley: return byHand(0.3f, 0.4f);
    case HalfVolleyForwards: return 0.65f;
    case AdjustmentOverhead: return 1.15f;
    case ShotWithSprint: return byHand(0.63f, 0.56f);
    case TwoHandedBackhand: return 0.992f;
    case ForehandJump: case DiveForehandVolleyLow: case BackhandSliceWithSteps:
    case JumpingForehandWithMoreStyle: return 0.766f;
    case RunForehand: case VeryDifficultForehandWithSprint_CutVer_low: return 0.649f;
    case BackHandIdle: case SmallJumpForehandWithSmallStepsAndSomeRecovery: return 0.799f;
    case DiveForehandVolleyMiddle: case ForehandWithSprint: return 0.599f;
    case ForehandWith3Steps: return 0.999f;
    case BackhandVolleyDive: case TwoHandedBackhand_Backhand_CutVer: case Topspin_runAround: return 0.583f;
    case VeryDifficultBackhandWithSprint: return 0.966f;
    case VeryDifficultForehandWithSprint: return 0.699f;
    case BackhandWithFastSteps: return 0.949f;
    case JumpingBackhand: return 0.783f;
    case VeryDifficultBackhandWithSprint_CutVer: return 0.566f;
    case BackhandWithFastSteps_CutVer: case VeryDifficultForehandWithSprint_CutVer: return 0.433f;
    case FOREHAND_RUN_CutVer: return 0.366f;
    case LowVolleyBackhandWithSprint: return 0.499f;
    case LowVolleyForehandWithSprint: return 0.516f;
    case PowerfulForehandFromIdle: return 0.8f;
    case DiveForehandVolleyLow_ForSprint: return 0.316f;
    case DiveForehandVolleyMiddle_ForSprint: return 0.299f;
    case VeryDifficultBackhandWithSprint_ForSprint: case VeryDifficultBackhandWithSprint_CutVer_low: return 0.749f;
    case DiveForehandVolleyMiddleBoost: return 0.399f;
    case BackhandVolleyDiveBoost: return 0.342f;
    case QuickVolleyBoost: return byHand(0.32f, 0.3f);
    case DiveForehandVolleyMiddleBoost_ForSprint: return 0.199f;
    case LowVolleyBoost: return byHand(0.37f, 0.43f);
    case ForwardVolleyBoost: return byHand(0.23f, 0.266f);
    case VolleyBoost: return byHand(0.18f, 0.3f);
    case DifficultStretchVolleyBoost: return byHand(0.38f, 0.337f);
    case Forehead_Tavrin: return 0.46f;
    case Shot_BetweenTheLegs: return 0.71f;
    case DifficultStretchBackhandVolley_Tavrin: return 0.69f;
    case DifficultStretchForehandVolley_Tavrin: return 0.437f;
    case DifficultStretchBackhandVolley_Tavrin_boost: return 0.528f;
    case DifficultStretchForehandVolley_Tavrin_boost: return 0.35f;
    case LowVolleyWithSomeRecovery: return 0.68f;
    case DifficultTwoHandedBackhandWithRunAndRecovery: return 0.66f;
    case VeryDifficultBackhandWithTurnAndRecovery: return 0.37f;
    case BasicForehandClosedStance: return 0.95f;
    }
    throw std::invalid_argument("Type of shot is not supported in auto adjustment: " + EnumName(shotType));
}
// clang-format on

float AnimationCustomTables::GetShotAnimationHitEndEventTime(MovementState state)
{
    return ShotAnimation::Of(state).HitEnd;
}

float AnimationCustomTables::GetShotAnimationHitEndEventTime(AdjustmentShotTypes shotType, ShotHandTypes hand)
{
    return GetShotAnimationHitEndEventTime(AutoAdjustmentUtils::GetShotMovementState(shotType, hand));
}

float AnimationCustomTables::ShotMovementStateSpeed(MovementState state)
{
    return ShotAnimation::Of(state).Speed;
}

float AnimationCustomTables::GetFullShotAnimationDuration(MovementState state)
{
    return ShotAnimation::Of(state).FullDuration;
}

Vector3 AnimationCustomTables::GetShotAnimationShift(MovementState state)
{
    return ShotAnimation::Of(state).Shift;
}

Vector3 AnimationCustomTables::GetShotAnimationShift(AdjustmentShotTypes shotType, ShotHandTypes hand)
{
    return GetShotAnimationShift(AutoAdjustmentUtils::GetShotMovementState(shotType, hand));
}

Vector3 AnimationCustomTables::GetShotContact(MovementState state)
{
    constexpr float nearer = 0.1f;
    Vector3 shift = GetShotAnimationShift(state);
    return shift - shift.Normalized() * nearer;
}

Vector3 AnimationCustomTables::GetAdjustmentShotAnimationShiftInDirectionInterpolated(float direction,
                                                                                      ShotHandTypes hand,
                                                                                      AdjustmentShotTypes shotType)
{
    Sectors sectors = SectorsAround(direction);
    Vector3 shift = GetAdjustmentShotAnimationShift(shotType, sectors.before, hand);
    if (sectors.after == sectors.before) {
        return shift;
    }
    return Lerp(shift, GetAdjustmentShotAnimationShift(shotType, sectors.after, hand), sectors.part);
}

Vector3 AnimationCustomTables::GetAdjustmentShotAnimationShift(AdjustmentShotTypes shotType, int sector,
                                                               ShotHandTypes hand)
{
    bool isForehand = hand == ShotHandTypes::Forehand;
    switch (shotType) {
    case AdjustmentShotTypes::AdjustmentTopspin: {
        static constexpr std::array<Vector3, 8> forehand = {{{0.89f, 0.0f, 2.68f},
                                                             {2.32f, 0.0f, 1.82f},
                                                             {2.45f, 0.0f, 0.95f},
                                                             {},
                                                             {},
                                                             {},
                                                             {-2.46f, 0.0f, 1.43f},
                                                             {-2.06f, 0.0f, 2.7f}}};
        static constexpr std::array<Vector3, 8> backhand = {{{-0.98f, 0.0f, 2.64f},
                                                             {0.22f, 0.0f, 1.9f},
                                                             {0.33f, 0.0f, 1.26f},
                                                             {},
                                                             {},
                                                             {},
                                                             {-2.3f, 0.0f, 1.07f},
                                                             {-2.28f, 0.0f, 2.14f}}};
        return sector < 0 || sector > 7 ? Vector3::Zero() : (isForehand ? forehand : backhand)[sector];
    }
    case AdjustmentShotTypes::AdjustmentOverhead:
        if (sector == 4) {
            return isForehand ? Vector3{0.04f, 0.0f, -1.12f} : Vector3{-0.94f, 0.0f, -0.76f};
        }
        break;
    case AdjustmentShotTypes::AdjustmentSmash:
        if (sector == 4) {
            return {-0.08f, 0.0f, -2.25f};
        }
        break;
    default:
        break;
    }
    throw std::logic_error("Unsupported Two State Shot Animation: " + EnumName(shotType));
}

Vector3 AnimationCustomTables::GetAdditionalRootmotionForShotMovement(MovementState state)
{
    switch (state) {
    case MovementState::DifficultStretchVolleyForehand:
    case MovementState::DifficultStretchVolleyForehandBoost:
        return {3.34f, 0.0f, 0.0f};
    case MovementState::DifficultStretchVolleyBackhand:
    case MovementState::DifficultStretchVolleyBackhandBoost:
        return {-2.54f, 0.0f, 0.0f};
    default:
        return Vector3::Zero();
    }
}

Vector3 AnimationCustomTables::GetTurnToSprintBlendTreeDistanceInDirectionInterpolated(float direction)
{
    // Straight back there are two turns, over the right and over the left shoulder.
    static constexpr std::array<Vector3, 8> ways = {{{-0.25f, 0.0f, 1.0f},
                                                     {1.21f, 0.0f, 0.44f},
                                                     {1.26f, 0.0f, -0.03f},
                                                     {0.83f, 0.0f, -1.66f},
                                                     {-0.53f, 0.0f, -2.26f},
                                                     {-0.97f, 0.0f, -1.47f},
                                                     {-1.61f, 0.0f, 0.22f},
                                                     {-1.12f, 0.0f, 0.7f}}};
    static constexpr Vector3 overTheRight = {0.48f, 0.0f, -1.91f};
    auto wayIn = [&](int sector) { return sector == 4 && direction < 0.5f ? overTheRight : ways[sector]; };
    Sectors sectors = SectorsAround(direction);
    return Lerp(wayIn(sectors.before), wayIn(sectors.after), sectors.part);
}

float AnimationCustomTables::GetTurnSprintBlendTreeDurationInDirectionInterpolated(float direction)
{
    static constexpr std::array<float, 8> durations = {0.32f, 0.4f, 0.32f, 0.7f, 0.75f, 0.75f, 0.42f, 0.44f};
    Sectors sectors = SectorsAround(direction);
    return Lerp(durations[sectors.before], durations[sectors.after], sectors.part);
}

Vector3 AnimationCustomTables::GetStopFromSprintRootmotionInDirection(float direction, PlayerCourtSides courtSide)
{
    return AnimationUtils::TennisDirectionToNormalizedVector(courtSide, direction) *
           (IsSideways(direction) ? 1.5f : 1.0f);
}

float AnimationCustomTables::GetStopFromSprintTriggerDistance(float direction)
{
    return IsSideways(direction) ? 1.5f : 1.0f;
}

float AnimationCustomTables::GetStopFromSprintTransitionDuration(float direction)
{
    return direction >= 0.3333333f && direction <= 0.6666666f ? 0.2f : 0.1f;
}

// clang-format off
bool AnimationCustomTables::DoForceSprintForThisAdjustmentShotTypes(AdjustmentShotTypes shotType)
{
    switch (shotType) {
        using enum AdjustmentShotTypes;
    case TwoHandedBackhand: case ForehandJump: case RunForehand: case ForehandWith3Steps: case BackhandSliceWithSteps:
    case BackhandVolleyDive: case VeryDifficultForehandWithSprint: case BackhandWithFastSteps: case JumpingBackhand:
    case VeryDifficultBackhandWithSprint_CutVer: case BackhandWithFastSteps_CutVer: case FOREHAND_RUN_CutVer:
    case TwoHandedBackhand_Backhand_CutVer: case VeryDifficultForehandWithSprint_CutVer: case ForehandWithSprint:
    case LowVolleyBackhandWithSprint: case LowVolleyForehandWithSprint: case DiveForehandVolleyLow_ForSprint:
    case DiveForehandVolleyMiddle_ForSprint: case VeryDifficultBackhandWithSprint_ForSprint: case BackhandVolleyDiveBoost:
    case DiveForehandVolleyMiddleBoost_ForSprint: case Shot_BetweenTheLegs: case DifficultStretchBackhandVolley_Tavrin:
    case DifficultStretchForehandVolley_Tavrin: case DifficultStretchBackhandVolley_Tavrin_boost:
    case DifficultStretchForehandVolley_Tavrin_boost: case DifficultTwoHandedBackhandWithRunAndRecovery: return true;
    default: return false;
    }
}

bool AnimationCustomTables::IsTopBodySpecialTransitionDuration(MovementState state, float& duration)
{
    duration = 0.3f;
    switch (state) {
        using enum MovementState;
    case TopspinForehandShot: case AdjustmenntTopspinForehand: case BackpedalingAdjustmentForehand: duration = 1.0f; return true;
    case FlatForehandShot: case ReverseForehand: case TopspinForehandWide: duration = 0.8f; return true;
    case VolleyBackhandShot: case LowTopspinBackhandShot: case AdjustmentTopspinBackhand: case VolleyBackhandShotBoost:
        duration = 0.6f;
        return true;
    case LobBackhand: duration = 0.9f; return true;
    default: return false;
    }
}
// clang-format on

float AnimationCustomTables::GetTargetMinimumAnimationDuration(MovementState state)
{
    return state == MovementState::Disapointment ? 3.0f : state == MovementState::Relaxed_2 ? 2.3f : 0.0f;
}

} // namespace Orvanne::Kestrune
