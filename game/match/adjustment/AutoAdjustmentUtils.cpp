#include "game/match/adjustment/AutoAdjustmentUtils.h"

#include "engine/data/EnumNames.h"

#include <stdexcept>
#include <vector>

namespace Orvanne::Kestrune {

namespace {

/// Most shots have one animation, of the same name.
MovementState StateOfSameName(AdjustmentShotTypes shotType)
{
    static const auto states = [] {
        std::vector<MovementState> all;
        for (const auto& [shot, name] : EnumMembers<AdjustmentShotTypes>()) {
            all.push_back(EnumFromName<MovementState>(name).value_or(MovementState::None));
        }
        return all;
    }();
    auto index = static_cast<size_t>(shotType);
    if (index >= states.size()) {
        throw std::invalid_argument("Shot Type Is Not Supported: " + EnumName(shotType));
    }
    return states[index];
}

} // namespace

MovementState AutoAdjustmentUtils::GetShotMovementState(AdjustmentShotTypes shotType, ShotHandTypes hand)
{
    using enum MovementState;
    using Shot = AdjustmentShotTypes;
    auto byHand = [hand](MovementState forehand, MovementState backhand) {
        return hand == ShotHandTypes::Forehand ? forehand : backhand;
    };
    switch (shotType) {
    case Shot::None: return MovementState::None;
    case Shot::Topspin: return byHand(TopspinForehandShot, TopspinBackhandShot);
    case Shot::Topspin_runAround: return TopspinForehandShot;
    case Shot::Slice: return byHand(MovementState::SliceForehandShot, SliceBackhandShot);
    case Shot::Flat: return byHand(FlatForehandShot, FlatBackhandShot);
    case Shot::Volley:
    case Shot::Difficult_Swing: return byHand(VolleyForehandShot, VolleyBackhandShot);
    case Shot::Lob: return byHand(LobForehand, LobBackhand);
    case Shot::Difficult_No_Swing:
    case Shot::Difficult_NoRootMotion: return byHand(VolleyForehand_Updated, VolleyBackhand_Updated);
    case Shot::Overhead: return byHand(OverheadForehand, OverheadBackhand);
    case Shot::AdjustmentVolley: return byHand(AdjustmentVolleyForehand, VolleyBackhandShot);
    case Shot::LowTopspin: return byHand(LowTopspinForehandShot, LowTopspinBackhandShot);
    case Shot::AdjustmentTopspin: return byHand(AdjustmenntTopspinForehand, AdjustmentTopspinBackhand);
    case Shot::QuickVolley: return byHand(QuickVolleyForehand, QuickVolleyBackhand);
    case Shot::LowVolley: return byHand(LowVolleyForehand, LowVolleyBackhand);
    case Shot::StretchVolley:
    case Shot::DifficultStretch: return byHand(StretchVolleyForehand, StretchVolleyBackhand);
    case Shot::ForwardVolley: return byHand(ForwardVolleyForehand, ForwardVolleyBackhand);
    case Shot::DifficultServe: return byHand(ServeReturnDifficultForehand, ServeReturnDifficultBackhand);
    case Shot::DifficultStretchVolley: return byHand(DifficultStretchVolleyForehand, DifficultStretchVolleyBackhand);
    case Shot::CloseVolley: return byHand(CloseVolleyForehand, CloseVolleyBackhand);
    case Shot::HalfVolley: return byHand(HalfVolleyForehand, HalfVolleyBackhand);
    case Shot::HalfVolleyForwards: return byHand(HalfVolleyForwardsForehand, HalfVolleyForwardsBackhand);
    case Shot::AdjustmentOverhead: return byHand(AdjustmentOverheadForehand, AdjustmentOverheadBackhand);
    case Shot::ShotWithSprint: return byHand(ShotWithSprintForehand, ShotWithSprintBackhand);
    case Shot::QuickVolleyBoost: return byHand(QuickVolleyForehandBoost, QuickVolleyBackhandBoost);
    case Shot::LowVolleyBoost: return byHand(LowVolleyForehandBoost, LowVolleyBackhandBoost);
    case Shot::ForwardVolleyBoost: return byHand(ForwardVolleyForehandBoost, ForwardVolleyBackhandBoost);
    case Shot::VolleyBoost: return byHand(VolleyForehandShotBoost, VolleyBackhandShotBoost);
    case Shot::DifficultStretchVolleyBoost:
        return byHand(DifficultStretchVolleyForehandBoost, DifficultStretchVolleyBackhandBoost);
    default: return StateOfSameName(shotType);
    }
}

bool AutoAdjustmentUtils::IsGeneralVolleyAdjustmentShotType(AdjustmentShotTypes shotType)
{
    switch (shotType) {
        using enum AdjustmentShotTypes;
    case Volley:
    case AdjustmentVolley:
    case StretchVolley:
    case CloseVolley:
    case HalfVolley:
    case HalfVolleyForwards:
    case VolleyBoost: return true;
    default: return false;
    }
}

bool AutoAdjustmentUtils::IsQuickVolleyAdjustmentShotType(AdjustmentShotTypes shotType)
{
    switch (shotType) {
        using enum AdjustmentShotTypes;
    case QuickVolley:
    case LowVolley:
    case ForwardVolley:
    case QuickVolleyBoost:
    case LowVolleyBoost:
    case ForwardVolleyBoost: return true;
    default: return false;
    }
}

bool AutoAdjustmentUtils::IsDifficultStretchVolleyShotType(AdjustmentShotTypes shotType)
{
    switch (shotType) {
        using enum AdjustmentShotTypes;
    case DifficultStretchVolley:
    case DiveForehandVolleyLow:
    case DiveForehandVolleyMiddle:
    case BackhandVolleyDive:
    case VeryDifficultBackhandWithSprint:
    case VeryDifficultForehandWithSprint:
    case VeryDifficultBackhandWithSprint_CutVer:
    case VeryDifficultForehandWithSprint_CutVer:
    case LowVolleyBackhandWithSprint:
    case LowVolleyForehandWithSprint:
    case DiveForehandVolleyLow_ForSprint:
    case DiveForehandVolleyMiddle_ForSprint:
    case VeryDifficultBackhandWithSprint_ForSprint:
    case VeryDifficultBackhandWithSprint_CutVer_low:
    case VeryDifficultForehandWithSprint_CutVer_low:
    case DiveForehandVolleyMiddleBoost:
    case BackhandVolleyDiveBoost:
    case DiveForehandVolleyMiddleBoost_ForSprint:
    case DifficultStretchVolleyBoost:
    case Forehead_Tavrin:
    case DifficultTwoHandedBackhandWithRunAndRecovery: return true;
    default: return false;
    }
}

bool AutoAdjustmentUtils::IsPositionInDepthBuffer(Vector3 position, float z, float toNet, float fromNet,
                                                  PlayerCourtSides side)
{
    float ahead = IsBottom(side) ? position.z - z : z - position.z;
    return -fromNet < ahead && ahead < toNet;
}

bool AutoAdjustmentUtils::IsPositionBehindDepthBuffer(Vector3 position, float z, float fromNet, PlayerCourtSides side)
{
    float ahead = IsBottom(side) ? position.z - z : z - position.z;
    return ahead < -fromNet;
}

} // namespace Orvanne::Kestrune
