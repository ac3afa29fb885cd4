#include "game/match/animation/ShotTable.h"

#include "engine/data/EnumNames.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

using T = AdjustmentShotTypes;
using S = MovementState;
using enum Shot::Trait;

// clang-format off

constexpr Shot shots[] = {
    {T::None, {S::None, 0.0f}},
    {T::Topspin, {S::TopspinForehandShot, 0.583f}, {S::TopspinBackhandShot, 0.649f}, Sliceable | SmallSteps},
    {T::Slice, {S::SliceForehandShot, 0.55f}, {S::SliceBackhandShot, 0.55f}},
    {T::Flat, {S::FlatForehandShot, 0.55f}, {S::FlatBackhandShot, 0.55f}},
    {T::Volley, {S::VolleyForehandShot, 0.27f}, {S::VolleyBackhandShot, 0.45f}, Volley | HitAsVolley},
    {T::Smash, {S::Smash, 0.5f}, StepsIn | Overhead},
    {T::Lob, {S::LobForehand, 0.46f}, {S::LobBackhand, 0.51f}},
    {T::Difficult_No_Swing, {S::VolleyForehand_Updated, 0.45f}, {S::VolleyBackhand_Updated, 0.45f}, FarRun | Uncertain},
    {T::Difficult_Swing, {S::VolleyForehandShot, 0.4f}, {S::VolleyBackhandShot, 0.4f}, Uncertain},
    {T::Difficult_NoRootMotion, {S::VolleyForehand_Updated, 0.45f}, {S::VolleyBackhand_Updated, 0.45f}, Uncertain},
    {T::Overhead, {S::OverheadForehand, 0.7f}, {S::OverheadBackhand, 0.7f}, StepsIn | Overhead},
    {T::AdjustmentVolley, {S::AdjustmentVolleyForehand, 0.55f}, {S::VolleyBackhandShot, 0.45f}, Volley | HitAsVolley | SmallSteps},
    {T::LowTopspin, {S::LowTopspinForehandShot, 0.483f}, {S::LowTopspinBackhandShot, 0.683f}},
    {T::AdjustmentTopspin, {S::AdjustmenntTopspinForehand, 1.066f}, {S::AdjustmentTopspinBackhand, 1.066f}, Directed},
    {T::ReverseForehand, {S::ReverseForehand, 0.96f}, ForehandOnly | SmallSteps},
    {T::BackpedalingAdjustmentForehand, {S::BackpedalingAdjustmentForehand, 1.0f}, ForehandOnly | SmallSteps},
    {T::TopspinForehandWide, {S::TopspinForehandWide, 0.849f}, SmallSteps},
    {T::QuickVolley, {S::QuickVolleyForehand, 0.48f}, {S::QuickVolleyBackhand, 0.45f}, Volley | HitAsQuickVolley},
    {T::LowVolley, {S::LowVolleyForehand, 0.56f}, {S::LowVolleyBackhand, 0.65f}, Volley | HitAsQuickVolley},
    {T::StretchVolley, {S::StretchVolleyForehand, 0.4f}, {S::StretchVolleyBackhand, 0.4f}, Volley | HitAsVolley},
    {T::ForwardVolley, {S::ForwardVolleyForehand, 0.35f}, {S::ForwardVolleyBackhand, 0.36f}, Volley | HitAsQuickVolley | StepsIn},
    {T::DifficultServe, {S::ServeReturnDifficultForehand, 0.4f}, {S::ServeReturnDifficultBackhand, 0.55f}, FarRun | Uncertain},
    {T::DifficultStretch, {S::StretchVolleyForehand, 0.4f}, {S::StretchVolleyBackhand, 0.4f}, FarRun | Uncertain},
    {T::DifficultStretchVolley, {S::DifficultStretchVolleyForehand, 0.58f}, {S::DifficultStretchVolleyBackhand, 0.63f}, Volley | HitAsStretch | Uncertain},
    {T::CloseVolley, {S::CloseVolleyForehand, 0.3f}, {S::CloseVolleyBackhand, 0.4f}, Volley | HitAsVolley},
    {T::HalfVolley, {S::HalfVolleyForehand, 0.5f}, {S::HalfVolleyBackhand, 0.5f}, Volley | HitAsVolley},
    {T::HalfVolleyForwards, {S::HalfVolleyForwardsForehand, 0.65f}, {S::HalfVolleyForwardsBackhand, 0.65f}, Volley | HitAsVolley},
    {T::AdjustmentOverhead, {S::AdjustmentOverheadForehand, 1.15f}, {S::AdjustmentOverheadBackhand, 1.15f}, Directed | StepsIn | Overhead},
    {T::AdjustmentSmash, {S::AdjustmentSmash, 1.0f}, Directed | StepsIn | Overhead},
    {T::ShotWithSprint, {S::ShotWithSprintForehand, 0.63f}, {S::ShotWithSprintBackhand, 0.56f}},
    {T::TwoHandedBackhand, {S::TwoHandedBackhand, 0.992f}, Sliceable | OutOfSprint | Powerful},
    {T::ForehandJump, {S::ForehandJump, 0.766f}, Jump | Sliceable | OutOfSprint | ForehandOnly | Powerful},
    {T::RunForehand, {S::RunForehand, 0.649f}, Jump | Sliceable | OutOfSprint},
    {T::BackHandIdle, {S::BackHandIdle, 0.799f}, Sliceable},
    {T::DiveForehandVolleyLow, {S::DiveForehandVolleyLow, 0.766f}, Volley | HitAsStretch | Dive},
    {T::DiveForehandVolleyMiddle, {S::DiveForehandVolleyMiddle, 0.599f}, Volley | HitAsStretch | Dive},
    {T::ForehandWith3Steps, {S::ForehandWith3Steps, 0.999f}, Sliceable | OutOfSprint},
    {T::BackhandSliceWithSteps, {S::BackhandSliceWithSteps, 0.766f}, OutOfSprint},
    {T::BackhandVolleyDive, {S::BackhandVolleyDive, 0.583f}, Volley | HitAsStretch | Dive | OutOfSprint},
    {T::VeryDifficultBackhandWithSprint, {S::VeryDifficultBackhandWithSprint, 0.966f}, HitAsStretch | FarRun},
    {T::VeryDifficultForehandWithSprint, {S::VeryDifficultForehandWithSprint, 0.699f}, HitAsStretch | FarRun | OutOfSprint},
    {T::JumpingForehandWithMoreStyle, {S::JumpingForehandWithMoreStyle, 0.766f}, Jump | Sliceable | ForehandOnly | Powerful},
    {T::BackhandWithFastSteps, {S::BackhandWithFastSteps, 0.949f}, Jump | Sliceable | OutOfSprint},
    {T::JumpingBackhand, {S::JumpingBackhand, 0.783f}, Jump | Sliceable | OutOfSprint | Powerful},
    {T::VeryDifficultBackhandWithSprint_CutVer, {S::VeryDifficultBackhandWithSprint_CutVer, 0.566f}, HitAsStretch | FarRun | OutOfSprint},
    {T::BackhandWithFastSteps_CutVer, {S::BackhandWithFastSteps_CutVer, 0.433f}, Jump | Sliceable | OutOfSprint},
    {T::FOREHAND_RUN_CutVer, {S::FOREHAND_RUN_CutVer, 0.366f}, Sliceable | OutOfSprint},
    {T::TwoHandedBackhand_Backhand_CutVer, {S::TwoHandedBackhand_Backhand_CutVer, 0.583f}, Sliceable | OutOfSprint | Powerful},
    {T::VeryDifficultForehandWithSprint_CutVer, {S::VeryDifficultForehandWithSprint_CutVer, 0.433f}, HitAsStretch | FarRun | OutOfSprint},
    {T::ForehandWithSprint, {S::ForehandWithSprint, 0.599f}, Sliceable | OutOfSprint},
    {T::LowVolleyBackhandWithSprint, {S::LowVolleyBackhandWithSprint, 0.499f}, Volley | HitAsStretch | FarRun | OutOfSprint},
    {T::LowVolleyForehandWithSprint, {S::LowVolleyForehandWithSprint, 0.516f}, Volley | HitAsStretch | FarRun | OutOfSprint},
    {T::PowerfulForehandFromIdle, {S::PowerfulForehandFromIdle, 0.8f}, Sliceable | ForehandOnly},
    {T::DiveForehandVolleyLow_ForSprint, {S::DiveForehandVolleyLow_ForSprint, 0.316f}, Volley | HitAsStretch | Dive | OutOfSprint},
    {T::DiveForehandVolleyMiddle_ForSprint, {S::DiveForehandVolleyMiddle_ForSprint, 0.299f}, Volley | HitAsStretch | Dive | OutOfSprint},
    {T::VeryDifficultBackhandWithSprint_ForSprint, {S::VeryDifficultBackhandWithSprint_ForSprint, 0.749f}, HitAsStretch | FarRun | OutOfSprint},
    {T::VeryDifficultBackhandWithSprint_CutVer_low, {S::VeryDifficultBackhandWithSprint_CutVer_low, 0.749f}, HitAsStretch | FarRun},
    {T::VeryDifficultForehandWithSprint_CutVer_low, {S::VeryDifficultForehandWithSprint_CutVer_low, 0.649f}, HitAsStretch | FarRun},
    {T::DiveForehandVolleyMiddleBoost, {S::DiveForehandVolleyMiddleBoost, 0.399f}, Volley | HitAsStretch | Dive},
    {T::BackhandVolleyDiveBoost, {S::BackhandVolleyDiveBoost, 0.342f}, Volley | HitAsStretch | Dive | OutOfSprint},
    {T::QuickVolleyBoost, {S::QuickVolleyForehandBoost, 0.32f}, {S::QuickVolleyBackhandBoost, 0.3f}, Volley | HitAsQuickVolley},
    {T::DiveForehandVolleyMiddleBoost_ForSprint, {S::DiveForehandVolleyMiddleBoost_ForSprint, 0.199f}, Volley | HitAsStretch | Dive | OutOfSprint},
    {T::LowVolleyBoost, {S::LowVolleyForehandBoost, 0.37f}, {S::LowVolleyBackhandBoost, 0.43f}, Volley | HitAsQuickVolley},
    {T::ForwardVolleyBoost, {S::ForwardVolleyForehandBoost, 0.23f}, {S::ForwardVolleyBackhandBoost, 0.266f}, Volley | HitAsQuickVolley | StepsIn},
    {T::VolleyBoost, {S::VolleyForehandShotBoost, 0.18f}, {S::VolleyBackhandShotBoost, 0.3f}, Volley | HitAsVolley},
    {T::DifficultStretchVolleyBoost, {S::DifficultStretchVolleyForehandBoost, 0.38f}, {S::DifficultStretchVolleyBackhandBoost, 0.337f}, Volley | HitAsStretch | Uncertain},
    {T::Forehead_Tavrin, {S::Forehead_Tavrin, 0.46f}, HitAsStretch | FarRun},
    {T::Shot_BetweenTheLegs, {S::Shot_BetweenTheLegs, 0.71f}, FarRun | OutOfSprint},
    {T::DifficultStretchBackhandVolley_Tavrin, {S::DifficultStretchBackhandVolley_Tavrin, 0.69f}, Volley | FarVolley | OutOfSprint},
    {T::DifficultStretchForehandVolley_Tavrin, {S::DifficultStretchForehandVolley_Tavrin, 0.437f}, Volley | FarVolley | OutOfSprint},
    {T::DifficultStretchBackhandVolley_Tavrin_boost, {S::DifficultStretchBackhandVolley_Tavrin_boost, 0.528f}, Volley | FarRun | OutOfSprint},
    {T::DifficultStretchForehandVolley_Tavrin_boost, {S::DifficultStretchForehandVolley_Tavrin_boost, 0.35f}, Volley | FarRun | OutOfSprint},
    {T::Topspin_runAround, {S::TopspinForehandShot, 0.583f}, ForehandOnly},
    {T::SliceForehandShot, {S::SliceForehandShot, 0.55f}, ForehandOnly},
    {T::LowVolleyWithSomeRecovery, {S::LowVolleyWithSomeRecovery, 0.68f}},
    {T::PowerfulForehandWithSprintAndRecovery, {S::PowerfulForehandWithSprintAndRecovery, 0.55f}},
    {T::SmallJumpForehandWithSmallStepsAndSomeRecovery, {S::SmallJumpForehandWithSmallStepsAndSomeRecovery, 0.799f}, Jump | Powerful},
    {T::DifficultTwoHandedBackhandWithRunAndRecovery, {S::DifficultTwoHandedBackhandWithRunAndRecovery, 0.66f}, HitAsStretch | FarRun | OutOfSprint},
    {T::VeryDifficultBackhandWithTurnAndRecovery, {S::VeryDifficultBackhandWithTurnAndRecovery, 0.37f}},
    {T::BasicForehandClosedStance, {S::BasicForehandClosedStance, 0.95f}},
};

constexpr ShotAnimation animations[] = {
    {S::ServeShot, {0.0f, 0.0f, 0.0f}, 1.67f},
    {S::TopspinForehandShot, {1.02f, 0.0f, 0.99f}, 0.726f, 1.5f, 1.3f, {.ArmsBlend = 1.0f}},
    {S::TopspinBackhandShot, {-1.03f, 0.0f, 1.51f}, 0.65f, 1.5f, 1.36f, {.HasOwnFollowThrough = true}},
    {S::SliceForehandShot, {1.53f, 0.0f, 0.66f}, 0.82f, 1.5f},
    {S::SliceBackhandShot, {-1.44f, 0.0f, 0.68f}, 0.94f, 1.4f},
    {S::FlatForehandShot, {1.15f, 0.0f, 0.94f}, 0.8f, 1.5f, 0.0f, {.ArmsBlend = 0.8f}},
    {S::FlatBackhandShot, {-1.0f, 0.0f, 1.23f}, 0.8f, 1.5f},
    {S::VolleyForehandShot, {1.24f, 0.0f, 0.96f}, 0.71f, 2.0f, 1.18f, {.AfterHitSpeed = 0.5f, .HasOwnFollowThrough = true}},
    {S::VolleyBackhandShot, {-1.12f, 0.0f, 0.88f}, 0.71f, 2.0f, 1.9f, {.ArmsBlend = 0.6f, .AfterHitSpeed = 0.5f, .HasOwnFollowThrough = true}},
    {S::VolleyForehand_Updated, {1.17f, 0.0f, 0.49f}, 0.72f},
    {S::VolleyBackhand_Updated, {-0.93f, 0.0f, 0.55f}, 0.7f},
    {S::LobForehand, {1.095f, 0.0f, 0.57f}, 0.699f, 2.0f},
    {S::LobBackhand, {-1.15f, 0.0f, 0.87f}, 0.96f, 2.0f, 0.0f, {.ArmsBlend = 0.9f}},
    {S::Smash, {-0.19f, 0.0f, -0.97f}, 0.85f, 1.5f},
    {S::OverheadForehand, {0.03f, 0.0f, 0.78f}, 1.088f, 1.7f},
    {S::OverheadBackhand, {-1.11f, 0.0f, 1.09f}, 1.01f, 1.3f},
    {S::AdjustmentVolleyForehand, {0.61f, 0.0f, 1.87f}, 0.67f, 1.5f},
    {S::LowTopspinForehandShot, {1.46f, 0.0f, 0.81f}, 1.38f, 1.5f},
    {S::LowTopspinBackhandShot, {-2.05f, 0.0f, 0.5f}, 1.22f, 1.0f, 0.0f, {.ArmsBlend = 0.6f}},
    {S::AdjustmenntTopspinForehand, {1.46f, 0.0f, 0.5f}, 1.2f, 1.5f, 0.0f, {.ArmsBlend = 1.0f}},
    {S::AdjustmentTopspinBackhand, {1.02f, 0.0f, 0.0f}, 1.2f, 1.5f, 0.0f, {.ArmsBlend = 0.6f, .Selector = 1}},
    {S::ReverseForehand, {-0.1f, 0.0f, 0.48f}, 1.133f, 1.5f, 0.0f, {.ArmsBlend = 0.8f}},
    {S::BackpedalingAdjustmentForehand, {0.85f, 0.0f, -0.73f}, 1.14f, 1.5f, 0.0f, {.ArmsBlend = 1.0f}},
    {S::TopspinForehandWide, {2.265f, 0.0f, -0.0321f}, 1.149f, 1.5f, 0.0f, {.ArmsBlend = 0.8f}},
    {S::QuickVolleyForehand, {2.0f, 0.0f, 0.03f}, 0.97f, 1.3f},
    {S::QuickVolleyBackhand, {-2.0f, 0.0f, -0.05f}, 1.14f, 1.3f},
    {S::LowVolleyForehand, {1.72f, 0.0f, 0.06f}, 1.15f},
    {S::LowVolleyBackhand, {-1.95f, 0.0f, -0.05f}, 1.24f},
    {S::StretchVolleyForehand, {1.51f, 0.0f, 0.56f}, 0.6f, 1.1f},
    {S::StretchVolleyBackhand, {-1.45f, 0.0f, 0.11f}, 1.4f, 0.9f, 0.0f, {.HasOwnFollowThrough = true}},
    {S::ForwardVolleyForehand, {0.84f, 0.0f, 1.47f}, 0.66f, 1.3f},
    {S::ForwardVolleyBackhand, {-0.716f, 0.0f, 1.086f}, 0.74f, 1.3f},
    {S::ServeReturnDifficultForehand, {1.42f, 0.0f, 0.15f}, 0.65f, 1.3f},
    {S::ServeReturnDifficultBackhand, {-1.91f, 0.0f, -0.29f}, 1.0f, 1.3f},
    {S::DifficultStretchVolleyForehand, {3.14f, 0.0f, 0.0f}, 0.8f, 1.3f, 0.0f, {.Slide = 3.34f}},
    {S::DifficultStretchVolleyBackhand, {-2.54f, 0.0f, 0.32f}, 1.18f, 1.2f, 0.0f, {.Slide = -2.54f}},
    {S::CloseVolleyForehand, {0.28f, 0.0f, 0.71f}, 0.85f, 1.3f},
    {S::CloseVolleyBackhand, {-0.49f, 0.0f, 1.02f}, 1.02f, 1.3f},
    {S::CloseVolleyForwardsBackhand, {-0.01f, 0.0f, 0.93f}, 0.81f, 1.3f},
    {S::HalfVolleyForehand, {1.63f, 0.0f, 0.2f}, 0.91f},
    {S::HalfVolleyBackhand, {-1.64f, 0.0f, 0.19f}, 0.97f},
    {S::HalfVolleyForwardsForehand, {0.83f, 0.0f, 1.49f}, 1.24f},
    {S::HalfVolleyForwardsBackhand, {-0.8f, 0.0f, 2.02f}, 1.2f},
    {S::AdjustmentSmash, {-0.09f, 0.0f, -2.03f}, 1.44f, 1.0f, 0.0f, {.Selector = 4}},
    {S::AdjustmentOverheadForehand, {-0.85f, 0.0f, -1.01f}, 1.4f, 1.0f, 0.0f, {.Selector = 3}},
    {S::AdjustmentOverheadBackhand, {0.04f, 0.0f, -0.91f}, 1.23f, 1.0f, 0.0f, {.Selector = 2}},
    {S::ServeShotAlternative, {0.0f, 0.0f, 0.0f}, 1.9f},
    {S::ShotWithSprintForehand, {1.51f, 0.0f, -0.12f}, 1.35f},
    {S::ShotWithSprintBackhand, {-1.65f, 0.0f, 0.07f}, 1.18f},
    {S::TwoHandedBackhand, {-3.418f, 0.0f, 0.174f}, 1.53f},
    {S::ForehandJump, {0.55f, 0.0f, 0.083f}, 1.249f},
    {S::RunForehand, {3.076f, 0.0f, 0.0f}, 1.183f},
    {S::BackHandIdle, {-0.556f, 0.0f, 0.427f}, 1.333f},
    {S::DiveForehandVolleyLow, {3.122f, 0.0f, 0.385f}, 2.933f},
    {S::DiveForehandVolleyMiddle, {3.001f, 0.0f, 0.42f}, 2.949f},
    {S::ForehandWith3Steps, {2.387f, 0.0f, 0.122f}, 1.749f},
    {S::BackhandSliceWithSteps, {-2.128f, 0.0f, 0.321f}, 1.299f},
    {S::BackhandVolleyDive, {-2.428f, 0.0f, 1.123f}, 2.333f},
    {S::VeryDifficultBackhandWithSprint, {-6.106f, 0.0f, -0.302f}, 1.466f},
    {S::VeryDifficultForehandWithSprint, {3.865f, 0.0f, -0.312f}, 1.399f},
    {S::JumpingForehandWithMoreStyle, {0.779f, 0.0f, 0.006f}, 1.316f},
    {S::VeryDifficultBackhandWithSprintDissapapointment, {0.0f, 0.0f, 0.0f}, 1.0f, 1.0f, 0.0f, {.IsMiss = true}},
    {S::VeryDifficultForehandWithSprintDissapapointment, {0.0f, 0.0f, 0.0f}, 1.0f, 1.0f, 0.0f, {.IsMiss = true}},
    {S::BackhandWithFastSteps, {-3.056f, 0.0f, 0.307f}, 1.366f},
    {S::JumpingBackhand, {-2.393f, 0.0f, 0.305f}, 1.46f},
    {S::VeryDifficultBackhandWithSprint_CutVer, {-4.183f, 0.0f, 0.251f}, 1.499f},
    {S::BackhandWithFastSteps_CutVer, {-1.234f, 0.0f, 0.575f}, 0.849f},
    {S::FOREHAND_RUN_CutVer, {1.9f, 0.0f, 0.0f}, 0.883f},
    {S::TwoHandedBackhand_Backhand_CutVer, {-1.97f, 0.0f, 0.265f}, 0.999f},
    {S::VeryDifficultForehandWithSprint_CutVer, {2.927f, 0.0f, -0.376f}, 1.57f},
    {S::ForehandWithSprint, {2.708f, 0.0f, -0.261f}, 1.266f},
    {S::LowVolleyBackhandWithSprint, {-1.56f, 0.0f, 2.83f}, 1.08f},
    {S::LowVolleyForehandWithSprint, {0.177f, 0.0f, 2.476f}, 1.033f},
    {S::PowerfulForehandFromIdle, {0.932f, 0.0f, 0.452f}, 1.41f},
    {S::DiveForehandVolleyLow_ForSprint, {3.459f, 0.0f, -0.028f}, 2.666f},
    {S::DiveForehandVolleyMiddle_ForSprint, {2.883f, 0.0f, -0.026f}, 2.649f},
    {S::VeryDifficultBackhandWithSprint_ForSprint, {-6.367f, 0.0f, 0.394f}, 1.91f},
    {S::VeryDifficultBackhandWithSprint_CutVer_low, {-4.93f, 0.0f, 0.462f}, 1.516f},
    {S::VeryDifficultForehandWithSprint_CutVer_low, {3.367f, 0.0f, 0.164f}, 1.31f},
    {S::DiveForehandVolleyMiddleBoost, {3.001f, 0.0f, 0.42f}, 1.966f, 1.0f, 0.0f, {.HasOwnFollowThrough = true}},
    {S::BackhandVolleyDiveBoost, {-2.428f, 0.0f, 1.123f}, 1.35f, 1.0f, 0.0f, {.HasOwnFollowThrough = true}},
    {S::QuickVolleyForehandBoost, {2.0f, 0.0f, 0.03f}, 0.64f, 0.86f, 0.0f, {.HasOwnFollowThrough = true}},
    {S::QuickVolleyBackhandBoost, {-2.0f, 0.0f, -0.05f}, 0.76f, 0.86f, 0.0f, {.HasOwnFollowThrough = true}},
    {S::DiveForehandVolleyMiddleBoost_ForSprint, {2.383f, 0.0f, -0.026f}, 1.766f, 1.0f, 0.0f, {.HasOwnFollowThrough = true}},
    {S::VolleyForehandShotBoost, {1.24f, 0.0f, 0.96f}, 0.71f, 3.0f, 0.786f, {.AfterHitSpeed = 0.33f, .HasOwnFollowThrough = true}},
    {S::VolleyBackhandShotBoost, {-1.12f, 0.0f, 0.88f}, 0.48f, 3.0f, 1.26f, {.ArmsBlend = 0.6f, .AfterHitSpeed = 0.33f, .HasOwnFollowThrough = true}},
    {S::LowVolleyForehandBoost, {1.72f, 0.0f, 0.06f}, 0.93f, 1.5f},
    {S::LowVolleyBackhandBoost, {-1.95f, 0.0f, -0.05f}, 0.99f, 1.5f},
    {S::ForwardVolleyForehandBoost, {0.84f, 0.0f, 1.47f}, 0.44f, 1.95f},
    {S::ForwardVolleyBackhandBoost, {-0.716f, 0.0f, 1.086f}, 0.49f, 1.95f},
    {S::DifficultStretchVolleyForehandBoost, {3.14f, 0.0f, 0.0f}, 0.53f, 1.95f, 0.0f, {.Slide = 3.34f}},
    {S::DifficultStretchVolleyBackhandBoost, {-2.54f, 0.0f, 0.32f}, 0.78f, 1.8f, 0.0f, {.Slide = -2.54f}},
    {S::Forehead_Tavrin, {3.398f, 0.0f, 0.036f}, 1.349f},
    {S::Shot_BetweenTheLegs, {-0.026f, 0.0f, -2.7f}, 1.53f},
    {S::DifficultStretchBackhandVolley_Tavrin, {-2.948f, 0.0f, 1.314f}, 1.71f},
    {S::DifficultStretchForehandVolley_Tavrin, {3.511f, 0.0f, -0.195f}, 1.61f, 0.8f},
    {S::DifficultStretchBackhandVolley_Tavrin_boost, {-2.948f, 0.0f, 1.314f}, 1.37f, 1.2f},
    {S::DifficultStretchForehandVolley_Tavrin_boost, {3.511f, 0.0f, -0.195f}, 1.29f, 0.8f},
    {S::LowVolleyWithSomeRecovery, {-1.45f, 0.0f, 1.91f}, 1.73f},
    {S::PowerfulForehandWithSprintAndRecovery, {3.35f, 0.0f, -0.15f}, 1.46f},
    {S::SmallJumpForehandWithSmallStepsAndSomeRecovery, {2.29f, 0.0f, 0.24f}, 1.66f},
    {S::DifficultTwoHandedBackhandWithRunAndRecovery, {-3.43f, 0.0f, -0.01f}, 1.46f},
    {S::VeryDifficultBackhandWithTurnAndRecovery, {-3.32f, 0.0f, 0.25f}, 1.1f},
    {S::BasicForehandClosedStance, {1.45f, 0.0f, 1.4f}, 1.71f, 1.1f},
};

// clang-format on

constexpr auto animationsByState = [] {
    std::array<ShotAnimation, MovementStateCount> byState;
    byState.fill(ShotAnimation()); // GCC 12 mixes up elements that were never written
    for (const ShotAnimation& animation : animations) {
        byState[static_cast<size_t>(animation.State)] = animation;
    }
    for (const Shot& shot : shots) {
        byState[static_cast<size_t>(shot.Forehand.Animation)].Traits |= shot.Traits;
        byState[static_cast<size_t>(shot.Backhand.Animation)].Traits |= shot.Traits;
    }
    return byState;
}();

constexpr bool HasAnimation(S state)
{
    return state == S::None || animationsByState[static_cast<size_t>(state)].IsShot();
}

constexpr bool IsInOrder()
{
    for (size_t i = 0; i < std::size(shots); ++i) {
        if (static_cast<size_t>(shots[i].Type) != i) {
            return false;
        }
    }
    return true;
}

static_assert(IsInOrder(), "A row for each shot, in the order of the enumeration");
static_assert(!IsEnumMember<static_cast<T>(std::size(shots))>(), "The last shots have no row");
static_assert(std::ranges::all_of(shots,
                                  [](const Shot& shot) {
                                      return HasAnimation(shot.Forehand.Animation) &&
                                             HasAnimation(shot.Backhand.Animation);
                                  }),
              "An animation that a shot names has no row");

} // namespace

const Shot& Shot::Of(AdjustmentShotTypes type)
{
    auto index = static_cast<size_t>(type);
    if (index >= std::size(shots)) {
        throw std::invalid_argument("Type of shot is not supported in auto adjustment: " + EnumName(type));
    }
    return shots[index];
}

const ShotAnimation& ShotAnimation::Of(MovementState state)
{
    static constexpr ShotAnimation none;
    auto index = static_cast<size_t>(state);
    return index < animationsByState.size() ? animationsByState[index] : none;
}

} // namespace Orvanne::Kestrune
