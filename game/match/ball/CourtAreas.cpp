#include "game/match/ball/CourtAreas.h"

#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

std::vector<float> ReadNumbers(const Json& json, size_t min, size_t max)
{
    auto numbers = FromJson<std::vector<float>>(json);
    if (numbers.size() < min || numbers.size() > max) {
        throw JsonError("a place of a court has " + std::to_string(numbers.size()) + " numbers");
    }
    return numbers;
}

} // namespace

template <>
struct JsonForm<SceneTransform>
{
    static void Read(const Json& json, SceneTransform& value)
    {
        auto numbers = ReadNumbers(json, 2, 3);
        value.SetLocalPosition({numbers[0], 0.0f, numbers[1]});
        value.SetLocalRotation(Quaternion::Euler(0.0f, numbers.size() > 2 ? numbers[2] : 0.0f, 0.0f));
    }
    static Json Write(const SceneTransform& value)
    {
        return JsonList{value.LocalPosition().x, value.LocalPosition().z, value.LocalRotation().EulerAngles().y};
    }
};

template <>
struct JsonForm<Kestrune::Area>
{
    static void Read(const Json& json, Kestrune::Area& value)
    {
        auto numbers = ReadNumbers(json, 4, 4);
        value = Kestrune::Area::Box(numbers[0], numbers[1], numbers[2], numbers[3]);
    }
    static Json Write(const Kestrune::Area& value) { return JsonList{value.MinX(), value.MinZ(), value.MaxX(), value.MaxZ()}; }
};

template <>
struct JsonForm<Kestrune::Line>
{
    static void Read(const Json& json, Kestrune::Line& value)
    {
        auto numbers = ReadNumbers(json, 5, 5);
        value = {{numbers[0], 0.0f, numbers[1]}, {numbers[2], 0.0f, numbers[3]}, numbers[4]};
    }
    static Json Write(const Kestrune::Line& value)
    {
        return JsonList{value.PositionA.x, value.PositionA.z, value.PositionB.x, value.PositionB.z, value.distancingTreshold};
    }
};

/// ["ServePoint", x, z]
template <>
struct JsonForm<Kestrune::HitPoint>
{
    static void Read(const Json& json, Kestrune::HitPoint& value)
    {
        const JsonList& list = ExpectList(json);
        value.PointType = FromJson<Kestrune::HitPoint::HitPoints>(list.at(0));
        value.Position = {FromJson<float>(list.at(1)), 0.0f, FromJson<float>(list.at(2))};
    }
    static Json Write(const Kestrune::HitPoint& value)
    {
        return JsonList{EnumName(value.PointType), value.Position.x, value.Position.z};
    }
};

} // namespace Orvanne

namespace Orvanne::Kestrune {

namespace {

const SceneType<CourtAreas> sceneType;

Ref<CourtAreas>& CurrentCourt()
{
    static ProcessState<Ref<CourtAreas>> court;
    return *court;
}

} // namespace

CourtAreas* CourtAreas::Current()
{
    return CurrentCourt().Get();
}

void CourtAreas::MakeCurrent()
{
    CurrentCourt() = this;
}

void CourtAreas::Enabled()
{
    if (!Current()) {
        MakeCurrent();
    }
}

PlayerCourtSides CourtAreas::GetPointCourtSide(Vector3 point) const
{
    return point.z > CourtCenterPoint.Position().z ? PlayerCourtSides::TopPlayer : PlayerCourtSides::BottomPlayer;
}

std::optional<Vector3> CourtAreas::NormalizePosition(std::optional<Vector3> position) const
{
    return position ? std::optional(NormalizePosition(*position)) : std::nullopt;
}

Vector3 CourtAreas::ProjectPointToOtherCourtSide(Vector3 point) const
{
    return {point.x, point.y, 2.0f * CourtCenterPoint.Position().z - point.z};
}

Vector3 CourtAreas::GetRandomHitPosition(PlayerCourtSides side, HitPoint::HitPoints type) const
{
    const std::vector<HitPoint>& points = IsTop(Invert(side)) ? TopHitPoints : BottomHitPoints;
    auto isWanted = [type](const HitPoint& point) { return point.PointType == type; };
    auto count = static_cast<int>(std::count_if(points.begin(), points.end(), isWanted));
    if (count == 0) {
        throw std::out_of_range("the court has no hit point of that kind");
    }
    int chosen = UniformRandom::Shared().Range(0, count);
    return std::find_if(points.begin(), points.end(),
                        [&](const HitPoint& point) { return isWanted(point) && chosen-- == 0; })
        ->Position;
}

void CourtAreas::Describe(Fields& fields)
{
    fields("Location", &CourtAreas::Location)("CourtCenterPoint", &CourtAreas::CourtCenterPoint)
        ("BottomRightServeStartPoint", &CourtAreas::BottomRightServeStartPoint)
        ("BottomLeftServeStartPoint", &CourtAreas::BottomLeftServeStartPoint)
        ("TopRightServeStartPoint", &CourtAreas::TopRightServeStartPoint)
        ("TopLeftServeStartPoint", &CourtAreas::TopLeftServeStartPoint)
        ("BottomSideStartPointRight", &CourtAreas::BottomSideStartPointRight)
        ("BottomSideStartPointLeft", &CourtAreas::BottomSideStartPointLeft)
        ("TopSideStartPointRight", &CourtAreas::TopSideStartPointRight)
        ("TopSideStartPointLeft", &CourtAreas::TopSideStartPointLeft)
        ("BottomSideCenterPoint", &CourtAreas::BottomSideCenterPoint)
        ("TopSideCenterPoint", &CourtAreas::TopSideCenterPoint)("BottomNetMovePoint", &CourtAreas::BottomNetMovePoint)
        ("TopNetMovePoint", &CourtAreas::TopNetMovePoint)("BottomRightServePoint", &CourtAreas::BottomRightServePoint)
        ("BottomLeftServePoint", &CourtAreas::BottomLeftServePoint)
        ("TopRightServePoint", &CourtAreas::TopRightServePoint)("TopLeftServePoint", &CourtAreas::TopLeftServePoint)
        ("BottomRightShotPoint", &CourtAreas::BottomRightShotPoint)
        ("BottomLeftShotPoint", &CourtAreas::BottomLeftShotPoint)
        ("BottomCenterShotPoint", &CourtAreas::BottomCenterShotPoint)
        ("BottomFarRightShotPoint", &CourtAreas::BottomFarRightShotPoint)
        ("BottomFarLeftShotPoint", &CourtAreas::BottomFarLeftShotPoint)
        ("TopRightShotPoint", &CourtAreas::TopRightShotPoint)("TopLeftShotPoint", &CourtAreas::TopLeftShotPoint)
        ("TopCenterShotPoint", &CourtAreas::TopCenterShotPoint)
        ("TopFarRightShotPoint", &CourtAreas::TopFarRightShotPoint)
        ("TopFarLeftShotPoint", &CourtAreas::TopFarLeftShotPoint)("BottomHitPoints", &CourtAreas::BottomHitPoints)
        ("TopHitPoints", &CourtAreas::TopHitPoints)
        ("ServeTrainingPoint_Bottom_Left", &CourtAreas::ServeTrainingPoint_Bottom_Left)
        ("ServeTrainingPoint_Bottom_Middle", &CourtAreas::ServeTrainingPoint_Bottom_Middle)
        ("ServeTrainingPoint_Bottom_Right", &CourtAreas::ServeTrainingPoint_Bottom_Right)
        ("ServeSimulationTrainingPoint_Bottom_Right", &CourtAreas::ServeSimulationTrainingPoint_Bottom_Right)
        ("AfterMatchLeftPoint", &CourtAreas::AfterMatchLeftPoint)
        ("AfterMatchRightPoint", &CourtAreas::AfterMatchRightPoint)
        ("BottomSideBanchPoint", &CourtAreas::BottomSideBanchPoint)("TopSideBanchPoint", &CourtAreas::TopSideBanchPoint)
        ("LeagueBoardPoint_Left", &CourtAreas::LeagueBoardPoint_Left)
        ("LeagueBoardPoint_Right", &CourtAreas::LeagueBoardPoint_Right)
        ("LeagueBoardPoint_LoockAtTheBoard", &CourtAreas::LeagueBoardPoint_LoockAtTheBoard)
        ("ClubMemberPoint_1", &CourtAreas::ClubMemberPoint_1)("ClubMemberPoint_2", &CourtAreas::ClubMemberPoint_2)
        ("FullCourtArea", &CourtAreas::FullCourtArea)("BottomArea", &CourtAreas::BottomArea)
        ("BottomRightArea", &CourtAreas::BottomRightArea)("BottomLeftArea", &CourtAreas::BottomLeftArea)
        ("TopArea", &CourtAreas::TopArea)("TopRightArea", &CourtAreas::TopRightArea)
        ("TopLeftArea", &CourtAreas::TopLeftArea)("BottomRightServeMoveArea", &CourtAreas::BottomRightServeMoveArea)
        ("BottomLeftServeMoveArea", &CourtAreas::BottomLeftServeMoveArea)
        ("TopRightServeMoveArea", &CourtAreas::TopRightServeMoveArea)
        ("TopLeftServeMoveArea", &CourtAreas::TopLeftServeMoveArea)("TopDownArea", &CourtAreas::TopDownArea)
        ("NetBufferArea", &CourtAreas::NetBufferArea)("ModifiableArea", &CourtAreas::ModifiableArea)
        ("FullJoystickMovementArea", &CourtAreas::FullJoystickMovementArea)
        ("RightJoystickMovementArea", &CourtAreas::RightJoystickMovementArea)
        ("LeftJoystickMovementArea", &CourtAreas::LeftJoystickMovementArea)("CourtCollider", &CourtAreas::CourtCollider)
        ("BaselineAnchorLine", &CourtAreas::BaselineAnchorLine)("CloseNetAnchorLine", &CourtAreas::CloseNetAnchorLine)
        ("OptimalNetAnchorLinre", &CourtAreas::OptimalNetAnchorLinre)
        ("MiddleUpperAnchorLine", &CourtAreas::MiddleUpperAnchorLine)
        ("MiddleLowerAnchorLine", &CourtAreas::MiddleLowerAnchorLine)
        ("VerticalAnchorLine", &CourtAreas::VerticalAnchorLine)
        ("BottomBaselinePoints", &CourtAreas::BottomBaselinePoints)("TopBaselinePoints", &CourtAreas::TopBaselinePoints)
        ("BottomServeLinePoints", &CourtAreas::BottomServeLinePoints)
        ("TopServeLinePoints", &CourtAreas::TopServeLinePoints)("LeftSidelinePoints", &CourtAreas::LeftSidelinePoints)
        ("RightSidelinePoints", &CourtAreas::RightSidelinePoints)("LeftCameraOffset", &CourtAreas::LeftCameraOffset)
        ("RightCameraOffset", &CourtAreas::RightCameraOffset);
}

} // namespace Orvanne::Kestrune
