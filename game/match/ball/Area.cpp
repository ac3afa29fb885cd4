#include "game/match/ball/Area.h"

#include "engine/data/EnumNames.h"
#include "game/core/Vector3Utils.h"
#include "game/match/ball/BallMotion.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float Missing = std::numeric_limits<float>::quiet_NaN();
constexpr Vector3 MissingPoint{Missing, Missing, Missing};

bool IsMissing(Vector3 point)
{
    return std::isnan(point.x);
}

Vector2 OnGround(Vector3 v)
{
    return {v.x, v.z};
}

/// How far a value lies outside its range, as seen from the origin.
float OutOf(float min, float max, float value)
{
    return value < min ? -(std::fabs(value) - std::fabs(min)) : value > max ? std::fabs(value) - std::fabs(max) : 0.0f;
}

/// The nearer end of the range when the value lies outside.
float Nearest(float min, float max, float value, bool& isOutside)
{
    if (value >= min && value <= max) {
        return value;
    }
    isOutside = true;
    return value < min ? min : max;
}

float ClampInside(float value, float min, float max)
{
    // What is no number counts as too large.
    return value < min ? min : value <= max ? value : max;
}

/// The part of the disc that a chord cuts off.
float SegmentArea(Vector3 centre, float radius, Vector3 a, Vector3 b)
{
    Vector3 toA = a - centre;
    Vector3 toB = b - centre;
    float degrees = Angle(toA, toB);
    auto sine = static_cast<float>(std::sin(static_cast<double>(degrees * DegreesToRadians)));
    return Pi * radius * radius * degrees / 360.0f - 0.5f * toA.Length() * toB.Length() * sine;
}

/// Both ends included; the point is known to lie on the line.
bool IsOnSegment(Vector3 p, Vector3 point, Vector3 q)
{
    return point.x <= std::max(p.x, q.x) && point.x >= std::min(p.x, q.x) && point.z <= std::max(p.z, q.z) &&
           point.z >= std::min(p.z, q.z);
}

} // namespace

Area::Area(const std::vector<Vector2>& polygon) : _polygon(polygon)
{
    if (polygon.size() < 3) {
        throw std::invalid_argument("an area needs three points");
    }
    _minX = _maxX = polygon[0].x;
    _minZ = _maxZ = polygon[0].y;
    for (Vector2 point : polygon) {
        _areaPoints.push_back({{point.x, 0.0f, point.y}});
        _minX = std::min(_minX, point.x);
        _maxX = std::max(_maxX, point.x);
        _minZ = std::min(_minZ, point.y);
        _maxZ = std::max(_maxZ, point.y);
    }
}

Area Area::Box(float minX, float minZ, float maxX, float maxZ)
{
    return Area({{minX, minZ}, {maxX, minZ}, {maxX, maxZ}, {minX, maxZ}});
}

Vector3 Area::GetAreaBoxPosition(AreaBoxPointType type) const
{
    switch (type) {
    case AreaBoxPointType::TopLeft:
        return TopLeftPos();
    case AreaBoxPointType::TopRight:
        return TopRightPos();
    case AreaBoxPointType::BottomLeft:
        return BottomLeftPos();
    case AreaBoxPointType::BottomRight:
        return BottomRightPos();
    case AreaBoxPointType::Center:
        return GetAreaBoxCenterPoint();
    default:
        throw std::out_of_range("Unsupported Box Area Point Type: " + EnumName(type));
    }
}

bool Area::IsContainsInAreaBox(Vector3 position, float margin) const
{
    return position.x >= _minX - margin && position.x <= _maxX + margin && position.z >= _minZ - margin &&
           position.z <= _maxZ + margin;
}

bool Area::ContainsInAreaBoxWithBallMargin(Vector3 position, Vector3& outOfBoxDistance) const
{
    bool isOutside;
    ClampPositionToAreaBox(position, isOutside, outOfBoxDistance, BallMotion::BallFootprintRadius());
    return !isOutside;
}

Vector3 Area::ClampPositionToAreaBox(Vector3 position, bool& isClamped, Vector3& outOfBoxDistance, float margin) const
{
    isClamped = false;
    outOfBoxDistance = {OutOf(_minX, _maxX, position.x), 0.0f, OutOf(_minZ, _maxZ, position.z)};
    return {Nearest(_minX - margin, _maxX + margin, position.x, isClamped), position.y,
            Nearest(_minZ - margin, _maxZ + margin, position.z, isClamped)};
}

Vector3 Area::ClampPositionToAreaBox(Vector3 position, float margin) const
{
    bool isClamped;
    Vector3 outOfBoxDistance;
    return ClampPositionToAreaBox(position, isClamped, outOfBoxDistance, margin);
}

Vector3 Area::ClampPositionToAreaBox(Vector3 position) const
{
    return Contains(position) ? position : ClampPositionToAreaBox(position, 0.0f);
}

Vector3 Area::ClampPoint(Vector3 target, float margin) const
{
    return {ClampInside(target.x, _minX + margin, _maxX - margin), target.y,
            ClampInside(target.z, _minZ + margin, _maxZ - margin)};
}

Vector3 Area::ClampPointWithCornerRadius(Vector3 target, float margin, float radius, AreaBoxPointType corners) const
{
    float inward = radius - margin;
    struct Corner
    {
        AreaBoxPointType type;
        float x;
        float z;
    };
    for (Corner corner :
         {Corner{AreaBoxPointType::BottomLeft, 1.0f, 1.0f}, Corner{AreaBoxPointType::BottomRight, -1.0f, 1.0f},
          Corner{AreaBoxPointType::TopLeft, 1.0f, -1.0f}, Corner{AreaBoxPointType::TopRight, -1.0f, -1.0f}}) {
        if ((static_cast<int>(corners) & static_cast<int>(corner.type)) == 0) {
            continue;
        }
        Vector3 centre = GetAreaBoxPosition(corner.type) + Vector3{corner.x * inward, 0.0f, corner.z * inward};
        if ((target.x - centre.x) * corner.x < 0.0f && (target.z - centre.z) * corner.z < 0.0f) {
            Vector3 way = target - centre;
            return way.Length() > radius ? centre + way.Normalized() * radius : target;
        }
    }
    return ClampPositionToAreaBox(target, margin);
}

float Area::ClampMargin(float margin) const
{
    return std::min(std::fabs(margin), std::max(_maxX - _minX, _maxZ - _minZ) / 2.0f);
}

float Area::CalculatePositionToNearestBorder(Vector3 position) const
{
    return std::min(std::min(std::fabs(_minX - position.x), std::fabs(_maxX - position.x)),
                    std::min(std::fabs(_minZ - position.z), std::fabs(_maxZ - position.z)));
}

bool Area::Contains(Vector3 position) const
{
    return Vector3Utils::IsInsidePolygon(_polygon, OnGround(position));
}

bool Area::GetAreaPointInDirection(Vector3 start, Vector3 end, Vector3& point, float buffer) const
{
    for (size_t i = 0; i < _polygon.size(); ++i) {
        if (FindCrossing(EdgeAt(i), start, end, point, buffer)) {
            return true;
        }
    }
    point = {};
    return false;
}

bool Area::FindCrossing(Edge edge, Vector3 start, Vector3 end, Vector3& point, float buffer)
{
    Vector2 crossing;
    if (!LineSegementsIntersect(OnGround(start), OnGround(end), edge.a, edge.b, crossing)) {
        return false;
    }
    Vector3 way{crossing.x - start.x, -start.y, crossing.y - start.z};
    point = start + way - way.Normalized() * buffer;
    return true;
}

bool Area::GetAreaPointInDirectionWithDistancePriority(Vector3 start, Vector3 end, Vector3& point, float buffer,
                                                       bool isSelectClosest) const
{
    bool isInside = Contains(start);
    std::optional<Vector3> first;
    for (size_t i = 0; i < _polygon.size(); ++i) {
        if (!FindCrossing(EdgeAt(i), start, end, point, buffer)) {
            continue;
        }
        if (isInside) {
            return true;
        }
        if (!first) {
            first = point;
            continue;
        }
        float firstDistance = (*first - start).SquaredLength();
        float secondDistance = (point - start).SquaredLength();
        if (isSelectClosest ? firstDistance < secondDistance : firstDistance > secondDistance) {
            point = *first;
        }
        return true;
    }
    point = {};
    return false;
}

Vector3 Area::ClampLine(Vector3 start, Vector3 end) const
{
    Vector3 border;
    return GetAreaPointInDirectionWithDistancePriority(start, end, border, 0.0f, false) ? border : end;
}

Vector3 Area::GetAreaPointInProjection_X(Vector3 characterPos, Vector3 targetPos, float z) const
{
    characterPos.z = z;
    targetPos.z = z;
    Vector3 border;
    return GetAreaPointInDirection(characterPos, targetPos, border, 0.0f) ? border : targetPos;
}

float Area::CalcIntersectionArea(Vector3 centre, float radius) const
{
    // Where the circle crosses the border: the ends of one or two chords.
    Vector3 chords[2][2] = {{MissingPoint, MissingPoint}, {MissingPoint, MissingPoint}};
    for (size_t i = 0; i < _polygon.size(); ++i) {
        Edge edge = EdgeAt(i);
        Vector3 crossings[2];
        int count = FindLineCircleIntersections(centre.x, centre.z, radius, {edge.a.x, 0.0f, edge.a.y},
                                                {edge.b.x, 0.0f, edge.b.y}, crossings[0], crossings[1], true);
        if (count == 1) {
            for (Vector3* place : {&chords[0][0], &chords[0][1], &chords[1][0], &chords[1][1]}) {
                if (IsMissing(*place)) {
                    *place = IsMissing(crossings[0]) ? crossings[1] : crossings[0];
                    break;
                }
            }
        } else if (count == 2) {
            for (auto& chord : chords) {
                if (IsMissing(chord[0]) && IsMissing(chord[1])) {
                    chord[0] = crossings[0];
                    chord[1] = crossings[1];
                    break;
                }
            }
        }
    }

    float disc = Pi * radius * radius;
    bool isCentreInside = IsContainsInAreaBox(centre, 0.0f);
    if (IsMissing(chords[0][0]) || IsMissing(chords[0][1])) {
        return isCentreInside ? 0.0f : disc;
    }
    float cutOff = SegmentArea(centre, radius, chords[0][0], chords[0][1]);
    for (Vector3 corner : {BottomLeftPos(), BottomRightPos(), TopLeftPos(), TopRightPos()}) {
        if (Distance(corner, centre) <= radius) {
            return disc - (cutOff + 0.5f * Distance(chords[0][0], corner) * Distance(chords[0][1], corner));
        }
    }
    if (IsMissing(chords[1][0]) || IsMissing(chords[1][1])) {
        return isCentreInside ? cutOff : disc - cutOff;
    }
    return cutOff + SegmentArea(centre, radius, chords[1][0], chords[1][1]);
}

void Area::ModifyArea(Vector3 anchorPosition, AreaBoxPointType anchorType, Vector3 size)
{
    Area fresh = Box(-size.x / 2.0f, -size.z / 2.0f, size.x / 2.0f, size.z / 2.0f);
    Vector3 move = anchorPosition - fresh.GetAreaBoxPosition(anchorType);
    *this = Box(fresh._minX + move.x, fresh._minZ + move.z, fresh._maxX + move.x, fresh._maxZ + move.z);
}

void Area::ModifyAreaAsTopAreaFullCourtWidthPart(const Area& top, float height)
{
    ModifyArea(top.TopLeftPos(), AreaBoxPointType::TopLeft, {top.Size().x, 0.0f, height});
}

bool Area::LineSegementsIntersect(Vector2 p, Vector2 p2, Vector2 q, Vector2 q2, Vector2& intersection,
                                  bool isCollinearOverlapCounted)
{
    intersection = {};
    Vector2 r = p2 - p;
    Vector2 s = q2 - q;
    float rxs = Cross(r, s);
    float qpxr = Cross(q - p, r);
    if (Approximately(rxs, 0.0f)) {
        if (!Approximately(qpxr, 0.0f) || !isCollinearOverlapCounted) {
            return false;
        }
        float alongR = Dot(q - p, r);
        float alongS = Dot(p - q, s);
        return (0.0f <= alongR && alongR <= Dot(r, r)) || (0.0f <= alongS && alongS <= Dot(s, s));
    }
    float u = qpxr / rxs;
    float t = Cross(q - p, s) / rxs;
    if (t < 0.0f || t > 1.0f || u < 0.0f || u > 1.0f) {
        return false;
    }
    intersection = p + r * t;
    return true;
}

bool Area::LineIntersectionPoint(Vector2 start1, Vector2 end1, Vector2 start2, Vector2 end2, Vector2& point)
{
    point = {};
    float a1 = end1.y - start1.y;
    float b1 = start1.x - end1.x;
    float c1 = a1 * start1.x + b1 * start1.y;
    float a2 = end2.y - start2.y;
    float b2 = start2.x - end2.x;
    float c2 = a2 * start2.x + b2 * start2.y;
    float determinant = a1 * b2 - a2 * b1;
    if (determinant == 0.0f) {
        return false;
    }
    point = {(b2 * c1 - b1 * c2) / determinant, (a1 * c2 - a2 * c1) / determinant};
    return true;
}

int Area::FindLineCircleIntersections(float centreX, float centreZ, float radius, Vector3 point1, Vector3 point2,
                                      Vector3& intersection1, Vector3& intersection2, bool isSegment)
{
    intersection1 = intersection2 = MissingPoint;
    Vector2 d = OnGround(point2 - point1);
    Vector2 toStart{point1.x - centreX, point1.z - centreZ};
    float a = Dot(d, d);
    float b = 2.0f * Dot(d, toStart);
    float c = Dot(toStart, toStart) - radius * radius;
    float discriminant = b * b - 4.0f * a * c;
    if (a <= 1e-7f || discriminant < 0.0f) {
        return 0;
    }
    int count = 0;
    auto take = [&](float t, Vector3& intersection) {
        Vector3 point{point1.x + t * d.x, 0.0f, point1.z + t * d.y};
        if (!isSegment || IsOnSegment(point1, point, point2)) {
            intersection = point;
            ++count;
        }
    };
    float root = std::sqrt(discriminant);
    take((-b + root) / (2.0f * a), intersection1);
    if (root > 0.0f) {
        take((-b - root) / (2.0f * a), intersection2);
    }
    return count;
}

} // namespace Orvanne::Kestrune
