/*
 * Holds the contact point and timing of the shot animations and finds them by movement state. The
 * rows are written as a plain list and laid out at compile time in an array with one slot for each
 * state, so Of needs no search and nothing has to be set up at start. Slots without a row and
 * numbers outside the array both give a default record, with State None, Speed 1 and both times 0.
 */
#include "game/match/animation/ShotAnimation.h"

#include <array>

namespace Orvanne::Kestrune {

namespace {

using enum MovementState;

// Each row gives State, Shift, HitEnd, Speed and FullDuration; what is left out keeps its default,
// so a row that ends after HitEnd plays at speed 1. HitEnd already allows for Speed and must not
// be divided by it again: ForwardVolleyForehand has 0.66 at 1.3 and its Boost 0.44 at 1.95, both
// 0.858 s of the clip. A new Speed therefore calls for a new HitEnd. FullDuration is given in six
// rows, those of the topspin and volley shots whose speed a curve steers.
constexpr ShotAnimation shots[] = {
    {ServeShot, {0.0f, 0.0f, 0.0f}, 1.67f},
    {TopspinForehandShot, {1.02f, 0.0f, 0.99f}, 0.726f, 1.5f, 1.3f},
    {TopspinBackhandShot, {-1.03f, 0.0f, 1.51f}, 0.65f, 1.5f, 1.36f},
    {SliceForehandShot, {1.53f, 0.0f, 0.66f}, 0.82f, 1.5f},
    {SliceBackhandShot, {-1.44f, 0.0f, 0.68f}, 0.94f, 1.4f},
    {FlatForehandShot, {1.15f, 0.0f, 0.94f}, 0.8f, 1.5f},
    {FlatBackhandShot, {-1.0f, 0.0f, 1.23f}, 0.8f, 1.5f},
    {VolleyForehandShot, {1.24f, 0.0f, 0.96f}, 0.71f, 2.0f, 1.18f},
    {VolleyBackhandShot, {-1.12f, 0.0f, 0.88f}, 0.71f, 2.0f, 1.9f},
    {VolleyForehand_Updated, {1.17f, 0.0f, 0.49f}, 0.72f},
    {VolleyBackhand_Updated, {-0.93f, 0.0f, 0.55f}, 0.7f},
    {LobForehand, {1.095f, 0.0f, 0.57f}, 0.699f, 2.0f},
    {LobBackhand, {-1.15f, 0.0f, 0.87f}, 0.96f, 2.0f},
    {Smash, {-0.19f, 0.0f, -0.97f}, 0.85f, 1.5f},
    {OverheadForehand, {0.03f, 0.0f, 0.78f}, 1.088f, 1.7f},
    {OverheadBackhand, {-1.11f, 0.0f, 1.09f}, 1.01f, 1.3f},
    {AdjustmentVolleyForehand, {0.61f, 0.0f, 1.87f}, 0.67f, 1.5f},
    {LowTopspinForehandShot, {1.46f, 0.0f, 0.81f}, 1.38f, 1.5f},
    {LowTopspinBackhandShot, {-2.05f, 0.0f, 0.5f}, 1.22f},
    {AdjustmenntTopspinForehand, {1.46f, 0.0f, 0.5f}, 1.2f, 1.5f},
    {AdjustmentTopspinBackhand, {1.02f, 0.0f, 0.0f}, 1.2f, 1.5f},
    {ReverseForehand, {-0.1f, 0.0f, 0.48f}, 1.133f, 1.5f},
    {BackpedalingAdjustmentForehand, {0.85f, 0.0f, -0.73f}, 1.14f, 1.5f},
    {TopspinForehandWide, {2.265f, 0.0f, -0.0321f}, 1.149f, 1.5f},
    {QuickVolleyForehand, {2.0f, 0.0f, 0.03f}, 0.97f, 1.3f},
    {QuickVolleyBackhand, {-2.0f, 0.0f, -0.05f}, 1.14f, 1.3f},
    {LowVolleyForehand, {1.72f, 0.0f, 0.06f}, 1.15f},
    {LowVolleyBackhand, {-1.95f, 0.0f, -0.05f}, 1.24f},
    {StretchVolleyForehand, {1.51f, 0.0f, 0.56f}, 0.6f, 1.1f},
    {StretchVolleyBackhand, {-1.45f, 0.0f, 0.11f}, 1.4f, 0.9f},
    {ForwardVolleyForehand, {0.84f, 0.0f, 1.47f}, 0.66f, 1.3f},
    {ForwardVolleyBackhand, {-0.716f, 0.0f, 1.086f}, 0.74f, 1.3f},
    {ServeReturnDifficultForehand, {1.42f, 0.0f, 0.15f}, 0.65f, 1.3f},
    {ServeReturnDifficultBackhand, {-1.91f, 0.0f, -0.29f}, 1.0f, 1.3f},
    {DifficultStretchVolleyForehand, {3.14f, 0.0f, 0.0f}, 0.8f, 1.3f},
    {DifficultStretchVolleyBackhand, {-2.54f, 0.0f, 0.32f}, 1.18f, 1.2f},
    {CloseVolleyForehand, {0.28f, 0.0f, 0.71f}, 0.85f, 1.3f},
    {CloseVolleyBackhand, {-0.49f, 0.0f, 1.02f}, 1.02f, 1.3f},
    {CloseVolleyForwardsBackhand, {-0.01f, 0.0f, 0.93f}, 0.81f, 1.3f},
    {HalfVolleyForehand, {1.63f, 0.0f, 0.2f}, 0.91f},
    {HalfVolleyBackhand, {-1.64f, 0.0f, 0.19f}, 0.97f},
    {HalfVolleyForwardsForehand, {0.83f, 0.0f, 1.49f}, 1.24f},
    {HalfVolleyForwardsBackhand, {-0.8f, 0.0f, 2.02f}, 1.2f},
    {AdjustmentSmash, {-0.09f, 0.0f, -2.03f}, 1.44f},
    {AdjustmentOverheadForehand, {-0.85f, 0.0f, -1.01f}, 1.4f},
    {AdjustmentOverheadBackhand, {0.04f, 0.0f, -0.91f}, 1.23f},
    {ServeShotAlternative, {0.0f, 0.0f, 0.0f}, 1.9f},
    {ShotWithSprintForehand, {1.51f, 0.0f, -0.12f}, 1.35f},
    {ShotWithSprintBackhand, {-1.65f, 0.0f, 0.07f}, 1.18f},
    {TwoHandedBackhand, {-3.418f, 0.0f, 0.174f}, 1.53f},
    {ForehandJump, {0.55f, 0.0f, 0.083f}, 1.249f},
    {RunForehand, {3.076f, 0.0f, 0.0f}, 1.183f},
    {BackHandIdle, {-0.556f, 0.0f, 0.427f}, 1.333f},
    {DiveForehandVolleyLow, {3.122f, 0.0f, 0.385f}, 2.933f},
    {DiveForehandVolleyMiddle, {3.001f, 0.0f, 0.42f}, 2.949f},
    {ForehandWith3Steps, {2.387f, 0.0f, 0.122f}, 1.749f},
    {BackhandSliceWithSteps, {-2.128f, 0.0f, 0.321f}, 1.299f},
    {BackhandVolleyDive, {-2.428f, 0.0f, 1.123f}, 2.333f},
    {VeryDifficultBackhandWithSprint, {-6.106f, 0.0f, -0.302f}, 1.466f},
    {VeryDifficultForehandWithSprint, {3.865f, 0.0f, -0.312f}, 1.399f},
    {JumpingForehandWithMoreStyle, {0.779f, 0.0f, 0.006f}, 1.316f},
    {VeryDifficultBackhandWithSprintDissapapointment, {0.0f, 0.0f, 0.0f}, 1.0f},
    {VeryDifficultForehandWithSprintDissapapointment, {0.0f, 0.0f, 0.0f}, 1.0f},
    {BackhandWithFastSteps, {-3.056f, 0.0f, 0.307f}, 1.366f},
    {JumpingBackhand, {-2.393f, 0.0f, 0.305f}, 1.46f},
    {VeryDifficultBackhandWithSprint_CutVer, {-4.183f, 0.0f, 0.251f}, 1.499f},
    {BackhandWithFastSteps_CutVer, {-1.234f, 0.0f, 0.575f}, 0.849f},
    {FOREHAND_RUN_CutVer, {1.9f, 0.0f, 0.0f}, 0.883f},
    {TwoHandedBackhand_Backhand_CutVer, {-1.97f, 0.0f, 0.265f}, 0.999f},
    {VeryDifficultForehandWithSprint_CutVer, {2.927f, 0.0f, -0.376f}, 1.57f},
    {ForehandWithSprint, {2.708f, 0.0f, -0.261f}, 1.266f},
    {LowVolleyBackhandWithSprint, {-1.56f, 0.0f, 2.83f}, 1.08f},
    {LowVolleyForehandWithSprint, {0.177f, 0.0f, 2.476f}, 1.033f},
    {PowerfulForehandFromIdle, {0.932f, 0.0f, 0.452f}, 1.41f},
    {DiveForehandVolleyLow_ForSprint, {3.459f, 0.0f, -0.028f}, 2.666f},
    {DiveForehandVolleyMiddle_ForSprint, {2.883f, 0.0f, -0.026f}, 2.649f},
    {VeryDifficultBackhandWithSprint_ForSprint, {-6.367f, 0.0f, 0.394f}, 1.91f},
    {VeryDifficultBackhandWithSprint_CutVer_low, {-4.93f, 0.0f, 0.462f}, 1.516f},
    {VeryDifficultForehandWithSprint_CutVer_low, {3.367f, 0.0f, 0.164f}, 1.31f},
    {DiveForehandVolleyMiddleBoost, {3.001f, 0.0f, 0.42f}, 1.966f},
    {BackhandVolleyDiveBoost, {-2.428f, 0.0f, 1.123f}, 1.35f},
    {QuickVolleyForehandBoost, {2.0f, 0.0f, 0.03f}, 0.64f, 0.86f},
    {QuickVolleyBackhandBoost, {-2.0f, 0.0f, -0.05f}, 0.76f, 0.86f},
    {DiveForehandVolleyMiddleBoost_ForSprint, {2.383f, 0.0f, -0.026f}, 1.766f},
    {VolleyForehandShotBoost, {1.24f, 0.0f, 0.96f}, 0.71f, 3.0f, 0.786f},
    {VolleyBackhandShotBoost, {-1.12f, 0.0f, 0.88f}, 0.48f, 3.0f, 1.26f},
    {LowVolleyForehandBoost, {1.72f, 0.0f, 0.06f}, 0.93f, 1.5f},
    {LowVolleyBackhandBoost, {-1.95f, 0.0f, -0.05f}, 0.99f, 1.5f},
    {ForwardVolleyForehandBoost, {0.84f, 0.0f, 1.47f}, 0.44f, 1.95f},
    {ForwardVolleyBackhandBoost, {-0.716f, 0.0f, 1.086f}, 0.49f, 1.95f},
    {DifficultStretchVolleyForehandBoost, {3.14f, 0.0f, 0.0f}, 0.53f, 1.95f},
    {DifficultStretchVolleyBackhandBoost, {-2.54f, 0.0f, 0.32f}, 0.78f, 1.8f},
    {Forehead_Tavrin, {3.398f, 0.0f, 0.036f}, 1.349f},
    {Shot_BetweenTheLegs, {-0.026f, 0.0f, -2.7f}, 1.53f},
    {DifficultStretchBackhandVolley_Tavrin, {-2.948f, 0.0f, 1.314f}, 1.71f},
    {DifficultStretchForehandVolley_Tavrin, {3.511f, 0.0f, -0.195f}, 1.61f, 0.8f},
    {DifficultStretchBackhandVolley_Tavrin_boost, {-2.948f, 0.0f, 1.314f}, 1.37f, 1.2f},
    {DifficultStretchForehandVolley_Tavrin_boost, {3.511f, 0.0f, -0.195f}, 1.29f, 0.8f},
    {LowVolleyWithSomeRecovery, {-1.45f, 0.0f, 1.91f}, 1.73f},
    {PowerfulForehandWithSprintAndRecovery, {3.35f, 0.0f, -0.15f}, 1.46f},
    {SmallJumpForehandWithSmallStepsAndSomeRecovery, {2.29f, 0.0f, 0.24f}, 1.66f},
    {DifficultTwoHandedBackhandWithRunAndRecovery, {-3.43f, 0.0f, -0.01f}, 1.46f},
    {VeryDifficultBackhandWithTurnAndRecovery, {-3.32f, 0.0f, 0.25f}, 1.1f},
    {BasicForehandClosedStance, {1.45f, 0.0f, 1.4f}, 1.71f, 1.1f},
};

// Runs while compiling, as the result is constexpr. A row whose state lies at or beyond
// MovementStateCount would write outside the array, which is not allowed in a constant expression,
// so the build stops instead of the game going wrong. That makes the count in MovementState.h a
// limit for this table too.
constexpr auto shotsByState = [] {
    // The default member values fill each slot first, so a state that gets no row below, such as
    // Ready, Toss or ServeHit, keeps State None.
    std::array<ShotAnimation, MovementStateCount> byState;
    for (const ShotAnimation& shot : shots) {
        // The slot comes from the state in the row and not from the row's place, so rows may stand
        // in any order. If two rows name the same state, the later one replaces the earlier
        // without notice.
        byState[static_cast<size_t>(shot.State)] = shot;
    }
    return byState;
}();

} // namespace

// Can be asked about any state, not just shots. A caller that must tell a shot from something else
// can look at State in the result, which is None where there is no row; a zero Shift does not show
// it, as ServeShot has one too. The record is constant and lives as long as the program, so the
// reference can be kept.
const ShotAnimation& ShotAnimation::Of(MovementState state)
{
    // Static, because a reference to it leaves the function.
    static constexpr ShotAnimation none;
    auto index = static_cast<size_t>(state);
    // A negative number turns into a very large one in the cast, so this one comparison catches
    // both ends of the range. MovementState::None is 86 and passes it; its slot has no row and
    // holds the same default values as none.
    return index < shotsByState.size() ? shotsByState[index] : none;
}

} // namespace Orvanne::Kestrune
