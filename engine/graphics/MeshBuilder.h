#pragma once

#include "engine/graphics/Mesh.h"

#include <span>

namespace Orvanne {

/// Adds simple solids to a mesh. Flat faces have corners of their own, round ones share them.
class MeshBuilder
{
public:
    explicit MeshBuilder(Mesh& mesh) : _mesh(mesh) {}

    /// For everything that is added from now on.
    void SetColor(Color color) { _color = color; }
    void SetSubmesh(size_t submesh) { _submesh = submesh; }
    void SetPlace(const Matrix4& place) { _place = place; }

    /// Corners clockwise as seen from the front, the first one at the lower left of the texture.
    void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Rect uv = {0.0f, 0.0f, 1.0f, 1.0f});
    void Box(Vector3 min, Vector3 max);
    /// A box between two points, `width` across and `height` high.
    void Beam(Vector3 from, Vector3 to, float width, float height);
    /// Round, with closed ends; thinner or thicker towards the other end.
    void Rod(Vector3 from, Vector3 to, float radius, int sides = 8) { Cone(from, to, radius, radius, sides); }
    void Cone(Vector3 from, Vector3 to, float startRadius, float endRadius, int sides = 8);
    /// A round bar that follows the path.
    void Tube(std::span<const Vector3> path, float radius, int sides = 6);
    /// Turned on a lathe around the y axis: radius and height of its outline from the bottom up. A point that stands
    /// twice makes a sharp edge.
    void Lathe(std::span<const Vector2> outline, int sides = 24);
    void Ball(Vector3 center, Vector3 radii, int rings = 6);

private:
    uint32_t Add(Vector3 vertex, Vector3 normal, Vector2 uv);
    void AddRing(Vector3 center, Vector3 right, Vector3 up, float radius, int sides, float v, Vector3 lean = {});
    void JoinRings(uint32_t first, uint32_t second, int sides);
    void AddCap(Vector3 center, Vector3 right, Vector3 up, float radius, int sides);

    Mesh& _mesh;
    Color _color = Color::White();
    Matrix4 _place;
    size_t _submesh = 0;
};

} // namespace Orvanne
