/*
 * Appends solids to a mesh, made of quads or of rings of vertices. Vertices go through Add, which
 * applies the current place and colour, and triangles go to the current submesh. Round solids note
 * the number of their first vertex, then add rings of `sides` + 1 vertices and join neighbours by
 * number, so the order of adding matters. Apply is left to the caller, after the last solid.
 */
#include "engine/graphics/MeshBuilder.h"

namespace Orvanne {

namespace {

/// Two directions square to the axis, in which a circle is clockwise as seen against it.
std::pair<Vector3, Vector3> Across(Vector3 axis)
{
    // Up is no use for an axis close to it, as their cross product shrinks towards zero.
    Vector3 right = Cross(std::fabs(axis.y) > 0.9f ? Vector3::Forward() : Vector3::Up(), axis).Normalized();
    return {right, Cross(axis, right)};
}

Vector3 OnCircle(Vector3 right, Vector3 up, int step, int sides)
{
    // Step 0 is `right` and a quarter turn is `up`: step 2 of 8 gives Pi / 2.
    float angle = 2.0f * Pi * static_cast<float>(step) / static_cast<float>(sides);
    return right * std::cos(angle) + up * std::sin(angle);
}

} // namespace

uint32_t MeshBuilder::Add(Vector3 vertex, Vector3 normal, Vector2 uv)
{
    // The four lists grow together, so that one number fits them all.
    _mesh.vertices.push_back(_place.TransformPoint(vertex));
    _mesh.normals.push_back(_place.TransformDirection(normal).Normalized());
    _mesh.uv.push_back(uv);
    _mesh.colors.push_back(_color);
    return static_cast<uint32_t>(_mesh.vertices.size() - 1);
}

void MeshBuilder::Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Rect uv)
{
    // Taken from three corners, so the fourth has to lie in their plane.
    Vector3 normal = Cross(b - a, c - a).Normalized();
    uint32_t first = Add(a, normal, {uv.XMin(), uv.YMin()});
    Add(b, normal, {uv.XMin(), uv.YMax()});
    Add(c, normal, {uv.XMax(), uv.YMax()});
    Add(d, normal, {uv.XMax(), uv.YMin()});
    _mesh.AddTriangle(first, first + 1, first + 2, _submesh);
    _mesh.AddTriangle(first, first + 2, first + 3, _submesh);
}

void MeshBuilder::Box(Vector3 a, Vector3 b)
{
    // `a` must be the smaller corner on each axis; with one axis swapped the faces would look
    // inwards.
    Quad({a.x, a.y, a.z}, {a.x, b.y, a.z}, {b.x, b.y, a.z}, {b.x, a.y, a.z});
    Quad({b.x, a.y, b.z}, {b.x, b.y, b.z}, {a.x, b.y, b.z}, {a.x, a.y, b.z});
    Quad({a.x, a.y, b.z}, {a.x, b.y, b.z}, {a.x, b.y, a.z}, {a.x, a.y, a.z});
    Quad({b.x, a.y, a.z}, {b.x, b.y, a.z}, {b.x, b.y, b.z}, {b.x, a.y, b.z});
    Quad({a.x, b.y, a.z}, {a.x, b.y, b.z}, {b.x, b.y, b.z}, {b.x, b.y, a.z});
    Quad({a.x, a.y, b.z}, {a.x, a.y, a.z}, {b.x, a.y, a.z}, {b.x, a.y, b.z});
}

void MeshBuilder::Beam(Vector3 from, Vector3 to, float width, float height)
{
    Matrix4 outer = _place;
    Vector3 along = to - from;
    // Inside the outer place, z runs along the beam: one of length 3 is a box from z 0 to 3. The
    // outer place must return afterwards for what is added next.
    _place = outer * Matrix4::Place(from, Quaternion::LookRotation(along));
    Box({-width * 0.5f, -height * 0.5f, 0.0f}, {width * 0.5f, height * 0.5f, along.Length()});
    _place = outer;
}

void MeshBuilder::AddRing(Vector3 center, Vector3 right, Vector3 up, float radius, int sides, float v, Vector3 lean)
{
    // The last vertex stands on the first but has u 1 instead of 0, so the texture doesn't run
    // backwards in the last strip.
    for (int i = 0; i <= sides; ++i) {
        Vector3 out = OnCircle(right, up, i, sides);
        Add(center + out * radius, out + lean, {static_cast<float>(i) / static_cast<float>(sides), v});
    }
}

void MeshBuilder::JoinRings(uint32_t first, uint32_t second, int sides)
{
    for (uint32_t i = 0; i < static_cast<uint32_t>(sides); ++i) {
        // Faces outwards only when both rings turn the same way and `second` lies further along
        // the axis they turn around.
        _mesh.AddTriangle(first + i, first + i + 1, second + i, _submesh);
        _mesh.AddTriangle(first + i + 1, second + i + 1, second + i, _submesh);
    }
}

void MeshBuilder::AddCap(Vector3 center, Vector3 right, Vector3 up, float radius, int sides)
{
    // Points against the axis that the circle turns around. Cone swaps `right` and `up` at the far
    // end, which turns that cap over.
    Vector3 normal = Cross(up, right);
    uint32_t middle = Add(center, normal, {0.5f, 0.5f});
    for (int i = 0; i <= sides; ++i) {
        Add(center + OnCircle(right, up, i, sides) * radius, normal, {0.5f, 0.5f});
    }
    for (uint32_t i = 0; i < static_cast<uint32_t>(sides); ++i) {
        _mesh.AddTriangle(middle, middle + i + 2, middle + i + 1, _submesh);
    }
}

void MeshBuilder::Cone(Vector3 from, Vector3 to, float startRadius, float endRadius, int sides)
{
    Vector3 along = to - from;
    auto [right, up] = Across(along.Normalized());
    // Tilts the normals until they are square to the slope: from radius 1 to 0 over a length of 2
    // it is 0.5 along the axis, and with equal radii zero. The lower limit prevents a division by
    // zero when both points are the same.
    Vector3 lean = along * ((startRadius - endRadius) / std::max(along.SquaredLength(), 1e-8f));
    auto first = static_cast<uint32_t>(_mesh.vertices.size());
    AddRing(from, right, up, startRadius, sides, 0.0f, lean);
    AddRing(to, right, up, endRadius, sides, 1.0f, lean);
    JoinRings(first, first + static_cast<uint32_t>(sides) + 1, sides);
    // A tip needs no cap. Caps have vertices of their own, which keeps the rim sharp.
    if (startRadius > 0.0f) {
        AddCap(from, right, up, startRadius, sides);
    }
    if (endRadius > 0.0f) {
        AddCap(to, up, right, endRadius, sides);
    }
}

void MeshBuilder::Tube(std::span<const Vector3> path, float radius, int sides)
{
    auto first = static_cast<uint32_t>(_mesh.vertices.size());
    auto ring = static_cast<uint32_t>(sides) + 1;
    Vector3 right;
    for (size_t i = 0; i < path.size(); ++i) {
        // From the point before to the one after, so that a ring at a bend leans between both
        // parts. At the ends the point itself stands in for the missing neighbour.
        Vector3 along = (path[std::min(i + 1, path.size() - 1)] - path[i > 0 ? i - 1 : 0]).Normalized();
        // Carried along instead of found anew, so that the bar doesn't twist.
        right = i == 0 ? Across(along).first : ProjectOnPlane(right, along).Normalized();
        AddRing(path[i], right, Cross(along, right), radius, sides, static_cast<float>(i));
        if (i > 0) {
            JoinRings(first + (static_cast<uint32_t>(i) - 1) * ring, first + static_cast<uint32_t>(i) * ring, sides);
        }
    }
}

void MeshBuilder::Lathe(std::span<const Vector2> outline, int sides)
{
    auto first = static_cast<uint32_t>(_mesh.vertices.size());
    auto ring = static_cast<uint32_t>(sides) + 1;
    for (size_t i = 0; i < outline.size(); ++i) {
        // Of two equal points the first looks only back and the second only ahead. In (0, 0), (1,
        // 0), (1, 0), (1, 2) the first ring of radius 1 faces down, the second outwards.
        bool isEdgeBefore = i > 0 && outline[i] == outline[i - 1];
        bool isEdgeAfter = i + 1 < outline.size() && outline[i] == outline[i + 1];
        Vector2 from = outline[i > 0 && !isEdgeBefore ? i - 1 : i];
        Vector2 to = outline[i + 1 < outline.size() && !isEdgeAfter ? i + 1 : i];
        Vector2 along = to - from;
        for (int k = 0; k <= sides; ++k) {
            Vector3 out = OnCircle(Vector3::Right(), -Vector3::Forward(), k, sides);
            Add(out * outline[i].x + Vector3::Up() * outline[i].y,
                (out * along.y - Vector3::Up() * along.x).Normalized(),
                {static_cast<float>(k) / static_cast<float>(sides), static_cast<float>(i)});
        }
        // Equal rings stay unjoined, as there is no surface between them.
        if (i > 0 && !isEdgeBefore) {
            JoinRings(first + (static_cast<uint32_t>(i) - 1) * ring, first + static_cast<uint32_t>(i) * ring, sides);
        }
    }
}

void MeshBuilder::Ball(Vector3 center, Vector3 radii, int rings)
{
    int sides = rings * 2;
    auto first = static_cast<uint32_t>(_mesh.vertices.size());
    for (int i = 0; i <= rings; ++i) {
        // From the lower pole to the upper one: 6 rings make 7 circles of 13 vertices.
        float height = Pi * static_cast<float>(i) / static_cast<float>(rings);
        for (int k = 0; k <= sides; ++k) {
            Vector3 out = OnCircle(Vector3::Right(), -Vector3::Forward(), k, sides) * std::sin(height) -
                          Vector3::Up() * std::cos(height);
            // Divided by the radii, not multiplied, to stand square on an ellipsoid; none of them
            // may be 0.
            Vector3 normal{out.x / radii.x, out.y / radii.y, out.z / radii.z};
            Add(center + Scale(out, radii), normal.Normalized(),
                {static_cast<float>(k) / static_cast<float>(sides), static_cast<float>(i) / static_cast<float>(rings)});
        }
        if (i > 0) {
            auto ring = static_cast<uint32_t>(sides) + 1;
            JoinRings(first + (static_cast<uint32_t>(i) - 1) * ring, first + static_cast<uint32_t>(i) * ring, sides);
        }
    }
}

} // namespace Orvanne
