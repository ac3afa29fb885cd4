#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"

#include <vector>

namespace Orvanne::Kestrune {

struct AreaPoint
{
    Vector3 Position;
};

/// A region of the court: a polygon on the ground and the box around it. Heights play no part.
///
/// `Vector2` is x and z. "Bottom" is the side with the smaller z, "left" that with the smaller x.
class Area
{
public:
    /// Flags.
    enum class AreaBoxPointType
    {
        None = 0,
        TopLeft = 1,
        TopRight = 2,
        BottomLeft = 4,
        BottomRight = 8,
        AllCorners = 15,
        Center = 16,
    };

    Area() = default;
    explicit Area(const std::vector<Vector2>& polygon);
    static Area Box(float minX, float minZ, float maxX, float maxZ);

    const std::vector<AreaPoint>& AreaPoints() const { return _areaPoints; }
    float MinX() const { return _minX; }
    float MaxX() const { return _maxX; }
    float MinZ() const { return _minZ; }
    float MaxZ() const { return _maxZ; }
    Vector2 Size() const { return {_maxX - _minX, _maxZ - _minZ}; }
    Vector3 BottomLeftPos() const { return {_minX, 0.0f, _minZ}; }
    Vector3 BottomRightPos() const { return {_maxX, 0.0f, _minZ}; }
    Vector3 TopLeftPos() const { return {_minX, 0.0f, _maxZ}; }
    Vector3 TopRightPos() const { return {_maxX, 0.0f, _maxZ}; }
    Vector3 GetAreaBoxCenterPoint() const { return {(_minX + _maxX) / 2, 0.0f, (_minZ + _maxZ) / 2}; }
    /// A corner or the centre; throws for anything else.
    Vector3 GetAreaBoxPosition(AreaBoxPointType type) const;

    // The box. A margin makes it larger on every side, a negative one smaller.

    bool IsContainsInAreaBox(Vector3 position, float margin) const;
    /// A ball that touches the line is in. `outOfBoxDistance` is zero when it is.
    bool ContainsInAreaBoxWithBallMargin(Vector3 position, Vector3& outOfBoxDistance) const;
    bool ContainsInProjection_X(Vector3 position) const { return _minX < position.x && position.x < _maxX; }
    bool ContainsInProjection_Z(Vector3 position) const { return _minZ < position.z && position.z < _maxZ; }
    /// The nearest place in the box. `outOfBoxDistance` is measured from the box without its margin.
    Vector3 ClampPositionToAreaBox(Vector3 position, bool& isClamped, Vector3& outOfBoxDistance, float margin) const;
    Vector3 ClampPositionToAreaBox(Vector3 position, float margin) const;
    /// Leaves a place that lies in the polygon as it is.
    Vector3 ClampPositionToAreaBox(Vector3 position) const;
    /// At least `margin` inside the box.
    Vector3 ClampPoint(Vector3 target, float margin) const;
    /// Clamps to the box with its margin, with the chosen corners rounded.
    Vector3 ClampPointWithCornerRadius(Vector3 target, float margin, float radius, AreaBoxPointType corners) const;
    /// No more than half the longer side.
    float ClampMargin(float margin) const;
    /// How far the nearest of the four border lines is, from inside or outside.
    float CalculatePositionToNearestBorder(Vector3 position) const;

    // The polygon.

    bool Contains(Vector3 position) const;
    /// The first edge that the way from `start` to `end` crosses; the point lies `buffer` before it.
    bool GetAreaPointInDirection(Vector3 start, Vector3 end, Vector3& point, float buffer) const;
    /// From outside, the farther of two crossed edges, or the closer one.
    bool GetAreaPointInDirectionWithDistancePriority(Vector3 start, Vector3 end, Vector3& point, float buffer,
                                                     bool isSelectClosest) const;
    /// `end`, or where the way to it leaves the area.
    Vector3 ClampLine(Vector3 start, Vector3 end) const;
    /// The target at depth `z`, or where the way to it along that depth meets the border.
    Vector3 GetAreaPointInProjection_X(Vector3 characterPos, Vector3 targetPos, float z) const;
    /// How much of a circle lies outside.
    float CalcIntersectionArea(Vector3 centre, float radius) const;

    // Lessons move and resize an area.

    /// A box of that size whose anchor stands at a place.
    void ModifyArea(Vector3 anchorPosition, AreaBoxPointType anchorType, Vector3 size);
    /// A band as wide as `top`, the far half, and that deep, from its baseline on.
    void ModifyAreaAsTopAreaFullCourtWidthPart(const Area& top, float height);

    static bool LineSegementsIntersect(Vector2 p, Vector2 p2, Vector2 q, Vector2 q2, Vector2& intersection,
                                       bool isCollinearOverlapCounted = false);
    /// Of the whole lines through the points.
    static bool LineIntersectionPoint(Vector2 start1, Vector2 end1, Vector2 start2, Vector2 end2, Vector2& point);
    /// How many there are: 0 to 2. A missing one is not a number.
    static int FindLineCircleIntersections(float centreX, float centreZ, float radius, Vector3 point1, Vector3 point2,
                                           Vector3& intersection1, Vector3& intersection2, bool isSegment);

private:
    struct Edge
    {
        Vector2 a;
        Vector2 b;
    };
    Edge EdgeAt(size_t index) const { return {_polygon[index], _polygon[index + 1 < _polygon.size() ? index + 1 : 0]}; }
    static bool FindCrossing(Edge edge, Vector3 start, Vector3 end, Vector3& point, float buffer);

    std::vector<AreaPoint> _areaPoints;
    /// The same on the ground.
    std::vector<Vector2> _polygon;
    float _minX = 0.0f;
    float _maxX = 0.0f;
    float _minZ = 0.0f;
    float _maxZ = 0.0f;
};

} // namespace Orvanne::Kestrune
