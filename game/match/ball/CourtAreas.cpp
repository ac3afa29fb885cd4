/*
 * Converts the places of a court between JSON number lists and their types, and answers which half
 * a point is on, where its mirror image lies and where a scripted ball may go. Describe ties every
 * field to its key, and the JsonForm specialisations define the list behind each kind of place.
 * One court at a time is current: the first to be enabled takes that role, and enabling another
 * does not change it, only MakeCurrent does.
 */
#include "game/match/ball/CourtAreas.h"

#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

// Both bounds are inclusive. The callers index the result without checks of their own, so their
// limits must cover every index they use.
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
        // The facing may be left out: [3, -5] stands at x 3, z -5 and faces 0 degrees, while [3,
        // -5, 90] is turned to the right.
        value.SetLocalRotation(Quaternion::Euler(0.0f, numbers.size() > 2 ? numbers[2] : 0.0f, 0.0f));
    }
    static Json Write(const SceneTransform& value)
    {
        // Always three numbers, even if two were read. Height and any tilt are lost, as the list
        // has no room for them.
        return JsonList{value.LocalPosition().x, value.LocalPosition().z, value.LocalRotation().Yaw()};
    }
};

template <>
struct JsonForm<Kestrune::Area>
{
    static void Read(const Json& json, Kestrune::Area& value)
    {
        // Read and Write must keep the same order, since a list of bare numbers gives no hint when
        // two are swapped.
        auto numbers = ReadNumbers(json, 4, 4);
        value = Kestrune::Area::Box(numbers[0], numbers[1], numbers[2], numbers[3]);
    }
    static Json Write(const Kestrune::Area& value)
    {
        return JsonList{value.MinX(), value.MinZ(), value.MaxX(), value.MaxZ()};
    }
};

template <>
struct JsonForm<Kestrune::Line>
{
    static void Read(const Json& json, Kestrune::Line& value)
    {
        auto numbers = ReadNumbers(json, 5, 5);
        // Both ends lie on the ground. The fifth number is no coordinate but the line's own
        // threshold.
        value = {{numbers[0], 0.0f, numbers[1]}, {numbers[2], 0.0f, numbers[3]}, numbers[4]};
    }
    static Json Write(const Kestrune::Line& value)
    {
        return JsonList{value.PositionA.x, value.PositionA.z, value.PositionB.x, value.PositionB.z,
                        value.distancingTreshold};
    }
};

/// ["ServePoint", x, z]
template <>
struct JsonForm<Kestrune::HitPoint>
{
    static void Read(const Json& json, Kestrune::HitPoint& value)
    {
        // The first entry is a name, so ReadNumbers, which wants nothing but floats, does not fit
        // here. Entries after the third are ignored.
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

const SceneType<CourtAreas> courtAreasType;

// Set through MakeCurrent and read through Current, nowhere else.
ProcessState<Ref<CourtAreas>> current;

} // namespace

CourtAreas* CourtAreas::Current()
{
    return current->Get();
}

void CourtAreas::MakeCurrent()
{
    *current = this;
}

void CourtAreas::Enabled()
{
    if (!Current()) {
        MakeCurrent();
    }
}

PlayerCourtSides CourtAreas::GetPointCourtSide(Vector3 point) const
{
    // Only z decides, so a point far outside the court still gets a side.
    return point.z > CourtCenterPoint.Position().z ? PlayerCourtSides::TopPlayer : PlayerCourtSides::BottomPlayer;
}

std::optional<Vector3> CourtAreas::NormalizePosition(std::optional<Vector3> position) const
{
    // A missing position stays missing and does not turn into the court's centre.
    return position ? std::optional(NormalizePosition(*position)) : std::nullopt;
}

Vector3 CourtAreas::ProjectPointToOtherCourtSide(Vector3 point) const
{
    // A mirror image, not a turn: x and height stay. With the centre at z 1, a point at z -3 goes
    // to 2 * 1 + 3 = 5.
    return {point.x, point.y, 2.0f * CourtCenterPoint.Position().z - point.z};
}

Vector3 CourtAreas::GetRandomHitPosition(PlayerCourtSides side, HitPoint::HitPoints type) const
{
    // The side is that of the player who hits, so the targets are on the other half: BottomPlayer
    // gets TopHitPoints.
    const std::vector<HitPoint>& points = IsTop(Invert(side)) ? TopHitPoints : BottomHitPoints;
    auto isWanted = [type](const HitPoint& point) { return point.PointType == type; };
    // Counting the wanted points first allows one draw among just those, wherever they stand in
    // the list.
    auto count = static_cast<int>(std::count_if(points.begin(), points.end(), isWanted));
    // Without this the search below would find nothing, and its end iterator would be
    // dereferenced.
    if (count == 0) {
        throw std::out_of_range("the court has no hit point of that kind");
    }
    // The draw must stay below count, for the same reason.
    int chosen = UniformRandom::Shared().Range(0, count);
    return std::find_if(points.begin(), points.end(),
                        [&](const HitPoint& point) { return isWanted(point) && chosen-- == 0; })
        ->Position;
}

// The strings are the keys in the court documents, so they must be spelled as they are there, odd
// spellings included. A new place needs an entry here to be read and to be covered by the tests
// that go through all fields.
void CourtAreas::Describe(Fields& fields)
{
    using Self = CourtAreas;
    fields("Location", &Self::Location)("CourtCenterPoint", &Self::CourtCenterPoint);
    fields("BottomRightServeStartPoint", &Self::BottomRightServeStartPoint);
    fields("BottomLeftServeStartPoint", &Self::BottomLeftServeStartPoint);
    fields("TopRightServeStartPoint", &Self::TopRightServeStartPoint);
    fields("TopLeftServeStartPoint", &Self::TopLeftServeStartPoint);
    fields("BottomSideStartPointRight", &Self::BottomSideStartPointRight);
    fields("BottomSideStartPointLeft", &Self::BottomSideStartPointLeft);
    fields("TopSideStartPointRight", &Self::TopSideStartPointRight);
    fields("TopSideStartPointLeft", &Self::TopSideStartPointLeft);
    fields("BottomSideCenterPoint", &Self::BottomSideCenterPoint)("TopSideCenterPoint", &Self::TopSideCenterPoint);
    fields("BottomNetMovePoint", &Self::BottomNetMovePoint)("TopNetMovePoint", &Self::TopNetMovePoint);
    fields("BottomRightServePoint", &Self::BottomRightServePoint);
    fields("BottomLeftServePoint", &Self::BottomLeftServePoint)("TopRightServePoint", &Self::TopRightServePoint);
    fields("TopLeftServePoint", &Self::TopLeftServePoint)("BottomRightShotPoint", &Self::BottomRightShotPoint);
    fields("BottomLeftShotPoint", &Self::BottomLeftShotPoint);
    fields("BottomCenterShotPoint", &Self::BottomCenterShotPoint);
    fields("BottomFarRightShotPoint", &Self::BottomFarRightShotPoint);
    fields("BottomFarLeftShotPoint", &Self::BottomFarLeftShotPoint)("TopRightShotPoint", &Self::TopRightShotPoint);
    fields("TopLeftShotPoint", &Self::TopLeftShotPoint)("TopCenterShotPoint", &Self::TopCenterShotPoint);
    fields("TopFarRightShotPoint", &Self::TopFarRightShotPoint)("TopFarLeftShotPoint", &Self::TopFarLeftShotPoint);
    // Lists of [kind, x, z]. GetRandomHitPosition throws if a half has no entry of the kind asked
    // for.
    fields("BottomHitPoints", &Self::BottomHitPoints)("TopHitPoints", &Self::TopHitPoints);
    fields("ServeTrainingPoint_Bottom_Left", &Self::ServeTrainingPoint_Bottom_Left);
    fields("ServeTrainingPoint_Bottom_Middle", &Self::ServeTrainingPoint_Bottom_Middle);
    fields("ServeTrainingPoint_Bottom_Right", &Self::ServeTrainingPoint_Bottom_Right);
    fields("ServeSimulationTrainingPoint_Bottom_Right", &Self::ServeSimulationTrainingPoint_Bottom_Right);
    fields("AfterMatchLeftPoint", &Self::AfterMatchLeftPoint)("AfterMatchRightPoint", &Self::AfterMatchRightPoint);
    fields("BottomSideBanchPoint", &Self::BottomSideBanchPoint)("TopSideBanchPoint", &Self::TopSideBanchPoint);
    fields("LeagueBoardPoint_Left", &Self::LeagueBoardPoint_Left);
    fields("LeagueBoardPoint_Right", &Self::LeagueBoardPoint_Right);
    fields("LeagueBoardPoint_LoockAtTheBoard", &Self::LeagueBoardPoint_LoockAtTheBoard);
    fields("ClubMemberPoint_1", &Self::ClubMemberPoint_1)("ClubMemberPoint_2", &Self::ClubMemberPoint_2)(
        "ClubMemberPoint_3", &Self::ClubMemberPoint_3)("ClubMemberPoint_4", &Self::ClubMemberPoint_4);
    // Four numbers each, through the form for Area above.
    fields("FullCourtArea", &Self::FullCourtArea)("BottomArea", &Self::BottomArea);
    fields("BottomRightArea", &Self::BottomRightArea)("BottomLeftArea", &Self::BottomLeftArea);
    fields("TopArea", &Self::TopArea)("TopRightArea", &Self::TopRightArea)("TopLeftArea", &Self::TopLeftArea);
    fields("BottomRightServeMoveArea", &Self::BottomRightServeMoveArea);
    fields("BottomLeftServeMoveArea", &Self::BottomLeftServeMoveArea);
    fields("TopRightServeMoveArea", &Self::TopRightServeMoveArea);
    fields("TopLeftServeMoveArea", &Self::TopLeftServeMoveArea)("TopDownArea", &Self::TopDownArea);
    fields("NetBufferArea", &Self::NetBufferArea)("ModifiableArea", &Self::ModifiableArea);
    fields("FullJoystickMovementArea", &Self::FullJoystickMovementArea);
    fields("RightJoystickMovementArea", &Self::RightJoystickMovementArea);
    fields("LeftJoystickMovementArea", &Self::LeftJoystickMovementArea)("CourtCollider", &Self::CourtCollider);
    // Five numbers each, through the form for Line above.
    fields("BaselineAnchorLine", &Self::BaselineAnchorLine)("CloseNetAnchorLine", &Self::CloseNetAnchorLine);
    fields("OptimalNetAnchorLinre", &Self::OptimalNetAnchorLinre);
    fields("MiddleUpperAnchorLine", &Self::MiddleUpperAnchorLine);
    fields("MiddleLowerAnchorLine", &Self::MiddleLowerAnchorLine)("VerticalAnchorLine", &Self::VerticalAnchorLine);
    // The order within these lists matters: the fourth point of each sideline is expected on the
    // net line.
    fields("BottomBaselinePoints", &Self::BottomBaselinePoints)("TopBaselinePoints", &Self::TopBaselinePoints);
    fields("BottomServeLinePoints", &Self::BottomServeLinePoints)("TopServeLinePoints", &Self::TopServeLinePoints);
    fields("LeftSidelinePoints", &Self::LeftSidelinePoints)("RightSidelinePoints", &Self::RightSidelinePoints);
    // Relative to the centre point: the camera limits add its x to them.
    fields("LeftCameraOffset", &Self::LeftCameraOffset)("RightCameraOffset", &Self::RightCameraOffset);
}

} // namespace Orvanne::Kestrune
