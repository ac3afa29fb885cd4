#include "game/match/adjustment/AutoAdjustmentUtils.h"

#include "engine/data/EnumNames.h"
#include "game/core/Geometry.h"
#include "game/match/adjustment/AdjustmentCalculationArgs.h"
#include "game/match/ball/Area.h"

#include <stdexcept>
#include <vector>

namespace Orvanne::Kestrune {

namespace {

/// A fixed set of an enumeration's first 192 members.
class MemberSet
{
public:
    template <class E>
    constexpr MemberSet(std::initializer_list<E> members)
    {
        for (E member : members) {
            _bits[static_cast<size_t>(member) / 64] |= uint64_t{1} << static_cast<size_t>(member) % 64;
        }
    }
    template <class E>
    constexpr bool Has(E member) const
    {
        return _bits[static_cast<size_t>(member) / 64] >> static_cast<size_t>(member) % 64 & 1;
    }

private:
    uint64_t _bits[3] = {};
};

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
    using enum AdjustmentShotTypes;
    static constexpr MemberSet family{Volley, AdjustmentVolley, StretchVolley, CloseVolley, HalfVolley, HalfVolleyForwards, VolleyBoost};
    return family.Has(shotType);
}

bool AutoAdjustmentUtils::IsQuickVolleyAdjustmentShotType(AdjustmentShotTypes shotType)
{
    using enum AdjustmentShotTypes;
    static constexpr MemberSet family{QuickVolley, LowVolley, ForwardVolley, QuickVolleyBoost, LowVolleyBoost, ForwardVolleyBoost};
    return family.Has(shotType);
}

bool AutoAdjustmentUtils::IsDifficultStretchVolleyShotType(AdjustmentShotTypes shotType)
{
    using enum AdjustmentShotTypes;
    static constexpr MemberSet family{
        DifficultStretchVolley, DiveForehandVolleyLow, DiveForehandVolleyMiddle, BackhandVolleyDive, VeryDifficultBackhandWithSprint,
        VeryDifficultForehandWithSprint, VeryDifficultBackhandWithSprint_CutVer, VeryDifficultForehandWithSprint_CutVer,
        LowVolleyBackhandWithSprint, LowVolleyForehandWithSprint, DiveForehandVolleyLow_ForSprint, DiveForehandVolleyMiddle_ForSprint,
        VeryDifficultBackhandWithSprint_ForSprint, VeryDifficultBackhandWithSprint_CutVer_low,
        VeryDifficultForehandWithSprint_CutVer_low, DiveForehandVolleyMiddleBoost, BackhandVolleyDiveBoost,
        DiveForehandVolleyMiddleBoost_ForSprint, DifficultStretchVolleyBoost, Forehead_Tavrin,
        DifficultTwoHandedBackhandWithRunAndRecovery};
    return family.Has(shotType);
}

bool AutoAdjustmentUtils::IsVolleyShot(AdjustmentShotTypes shotType)
{
    using enum AdjustmentShotTypes;
    static constexpr MemberSet family{
        Volley, AdjustmentVolley, QuickVolley, LowVolley, StretchVolley, ForwardVolley, DifficultStretchVolley, CloseVolley, HalfVolley,
        HalfVolleyForwards, DiveForehandVolleyLow, DiveForehandVolleyMiddle, BackhandVolleyDive, LowVolleyBackhandWithSprint,
        LowVolleyForehandWithSprint, DiveForehandVolleyLow_ForSprint, DiveForehandVolleyMiddle_ForSprint, DiveForehandVolleyMiddleBoost,
        BackhandVolleyDiveBoost, QuickVolleyBoost, DiveForehandVolleyMiddleBoost_ForSprint, LowVolleyBoost, ForwardVolleyBoost,
        VolleyBoost, DifficultStretchVolleyBoost, DifficultStretchBackhandVolley_Tavrin, DifficultStretchForehandVolley_Tavrin,
        DifficultStretchBackhandVolley_Tavrin_boost, DifficultStretchForehandVolley_Tavrin_boost};
    return family.Has(shotType);
}

bool AutoAdjustmentUtils::IsTwoStateShotType(AdjustmentShotTypes shotType)
{
    using enum AdjustmentShotTypes;
    return shotType == AdjustmentTopspin || shotType == AdjustmentOverhead || shotType == AdjustmentSmash;
}

bool AutoAdjustmentUtils::IsDiveShot(AdjustmentShotTypes shotType)
{
    using enum AdjustmentShotTypes;
    static constexpr MemberSet family{
        DiveForehandVolleyLow, DiveForehandVolleyMiddle, BackhandVolleyDive, DiveForehandVolleyLow_ForSprint,
        DiveForehandVolleyMiddle_ForSprint, DiveForehandVolleyMiddleBoost, BackhandVolleyDiveBoost,
        DiveForehandVolleyMiddleBoost_ForSprint};
    return family.Has(shotType);
}

bool AutoAdjustmentUtils::IsVeryDifficultWithSprintShot(AdjustmentShotTypes shotType)
{
    using enum AdjustmentShotTypes;
    static constexpr MemberSet family{
        Difficult_No_Swing, DifficultServe, DifficultStretch, VeryDifficultBackhandWithSprint, VeryDifficultForehandWithSprint,
        VeryDifficultBackhandWithSprint_CutVer, VeryDifficultForehandWithSprint_CutVer, LowVolleyBackhandWithSprint,
        LowVolleyForehandWithSprint, VeryDifficultBackhandWithSprint_ForSprint, VeryDifficultBackhandWithSprint_CutVer_low,
        VeryDifficultForehandWithSprint_CutVer_low, Forehead_Tavrin, Shot_BetweenTheLegs, DifficultStretchBackhandVolley_Tavrin_boost,
        DifficultStretchForehandVolley_Tavrin_boost, DifficultTwoHandedBackhandWithRunAndRecovery};
    return family.Has(shotType);
}

bool AutoAdjustmentUtils::IsIsVeryDifficultVolleyShot(AdjustmentShotTypes shotType)
{
    using enum AdjustmentShotTypes;
    return shotType == DifficultStretchBackhandVolley_Tavrin || shotType == DifficultStretchForehandVolley_Tavrin;
}

bool AutoAdjustmentUtils::IsJumpShot(AdjustmentShotTypes shotType)
{
    using enum AdjustmentShotTypes;
    static constexpr MemberSet family{ForehandJump, RunForehand, JumpingForehandWithMoreStyle, BackhandWithFastSteps, JumpingBackhand,
                                      BackhandWithFastSteps_CutVer, SmallJumpForehandWithSmallStepsAndSomeRecovery};
    return family.Has(shotType);
}

bool AutoAdjustmentUtils::IsLongShot(MovementState state)
{
    using enum MovementState;
    static constexpr MemberSet family{
        TwoHandedBackhand, ForehandJump, RunForehand, BackHandIdle, ForehandWith3Steps, JumpingForehandWithMoreStyle,
        BackhandWithFastSteps, JumpingBackhand, BackhandWithFastSteps_CutVer, TwoHandedBackhand_Backhand_CutVer, ForehandWithSprint,
        PowerfulForehandFromIdle, SmallJumpForehandWithSmallStepsAndSomeRecovery};
    return family.Has(state);
}

bool AutoAdjustmentUtils::IsBlendSliceShots(AdjustmentShotTypes shotType)
{
    using enum AdjustmentShotTypes;
    static constexpr MemberSet family{
        Topspin, TwoHandedBackhand, ForehandJump, RunForehand, BackHandIdle, ForehandWith3Steps, JumpingForehandWithMoreStyle,
        BackhandWithFastSteps, JumpingBackhand, BackhandWithFastSteps_CutVer, FOREHAND_RUN_CutVer, TwoHandedBackhand_Backhand_CutVer,
        ForehandWithSprint, PowerfulForehandFromIdle};
    return family.Has(shotType);
}

bool AutoAdjustmentUtils::IsBlendSliceShots(MovementState state)
{
    using enum MovementState;
    static constexpr MemberSet family{
        TopspinForehandShot, TopspinBackhandShot, TwoHandedBackhand, ForehandJump, RunForehand, BackHandIdle, ForehandWith3Steps,
        JumpingForehandWithMoreStyle, BackhandWithFastSteps, JumpingBackhand, BackhandWithFastSteps_CutVer, FOREHAND_RUN_CutVer,
        TwoHandedBackhand_Backhand_CutVer, ForehandWithSprint, PowerfulForehandFromIdle};
    return family.Has(state);
}

bool AutoAdjustmentUtils::IsSmashAdjustmentType(AdjustmentSubType pointType)
{
    using enum AdjustmentSubType;
    return pointType == RisingSmashOptimal || pointType == FallingSmashOptimal || pointType == TopSmash || pointType == ProjectionSmash;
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

float AutoAdjustmentUtils::CalcDistanceToVector(Vector3 start, Vector3 end, Vector3 position)
{
    return Distance(position, Geometry::getPerpendicular(start, end, position));
}

float AutoAdjustmentUtils::CalcDistanceToVector_XZPlane(Vector3 start, Vector3 end, Vector3 position)
{
    start.y = end.y = position.y = 0.0f;
    return CalcDistanceToVector(start, end, position);
}

bool AutoAdjustmentUtils::IsPositionInTrajectoryCorridor(Vector3 position, const AdjustmentCalculationArgs& args)
{
    return CalcDistanceToVector_XZPlane(args.BallStartPos, args.BallTargetPos, position) <= 1.0f;
}

std::optional<Vector3> AutoAdjustmentUtils::CalculateTrajectoryIntersetionWithBuffer(float depth, const AdjustmentCalculationArgs& args,
                                                                                     PlayerCourtSides side)
{
    float z = IsBottom(side) ? -std::fabs(depth) : std::fabs(depth);
    Vector2 crossing;
    if (!Area::LineIntersectionPoint({-100.0f, z}, {100.0f, z}, Geometry::toVector2(args.BallStartPos),
                                     Geometry::toVector2(args.BallTargetPos), crossing)) {
        return std::nullopt;
    }
    return Geometry::toVector3(crossing, 0.0f);
}

float AutoAdjustmentUtils::CalcShotDirectionChange(Vector3 newShotStartPos, const AdjustmentCalculationArgs& args)
{
    if (!args.NextShotPosition) {
        return 0.0f;
    }
    Vector3 incoming = (args.BallTargetPos_XZPlane - args.BallStartPos_XZPlane).Normalized();
    Vector3 back = (newShotStartPos - *args.NextShotPosition).Normalized();
    back.y = 0.0f;
    return Angle(back, incoming) / 180.0f;
}

} // namespace Orvanne::Kestrune
