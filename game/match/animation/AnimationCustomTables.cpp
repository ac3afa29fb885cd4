#include "game/match/animation/AnimationCustomTables.h"

#include "engine/animation/NameHash.h"
#include "engine/data/ContentFile.h"
#include "engine/data/EnumNames.h"
#include "engine/runtime/ProcessState.h"
#include "game/match/animation/AnimationUtils.h"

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

float AnimationCustomTables::GetTargetMinimumAnimationDuration(MovementState state)
{
    return state == MovementState::Disapointment ? 3.0f : state == MovementState::Relaxed_2 ? 2.3f : 0.0f;
}

} // namespace Orvanne::Kestrune
