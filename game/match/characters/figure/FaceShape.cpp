#include "game/match/characters/figure/FaceShape.h"

namespace Orvanne::Kestrune {

Vector3 FaceShape::Moved(Vector3 vertex) const
{
    Vector3 moved = vertex;
    for (const FigurePlan::Move& move : _moves) {
        for (float side : {1.0f, -1.0f}) {
            Vector3 way = vertex - _joint - Vector3{move.at.x * side, move.at.y, move.at.z};
            Vector3 share{way.x / move.radii.x, way.y / move.radii.y, way.z / move.radii.z};
            float rest = std::max(1.0f - share.SquaredLength(), 0.0f);
            Vector3 wider{way.x * (move.scale.x - 1.0f), way.y * (move.scale.y - 1.0f), way.z * (move.scale.z - 1.0f)};
            moved += (Vector3{move.by.x * side, move.by.y, move.by.z} + wider) * (rest * rest);
            if (move.at.x == 0.0f) {
                break; // both sides are one
            }
        }
    }
    return moved;
}

std::shared_ptr<const Mesh> FaceShape::Fit(std::shared_ptr<const Mesh> mesh) const
{
    bool isInReach = std::ranges::any_of(mesh->vertices, [this](Vector3 vertex) { return Moved(vertex) != vertex; });
    if (!isInReach) {
        return mesh;
    }
    auto fitted = std::make_shared<Mesh>(*mesh);
    for (size_t i = 0; i < mesh->vertices.size(); ++i) {
        Vector3 vertex = mesh->vertices[i];
        fitted->vertices[i] = Moved(vertex);
        // Two ways along the surface show how it has turned, also where it is cut open.
        constexpr float step = 0.0005f;
        Vector3 normal = mesh->normals[i];
        Vector3 aside = Cross(normal, std::fabs(normal.y) < 0.7f ? Vector3::Up() : Vector3::Right()).Normalized();
        Vector3 up = Cross(normal, aside);
        auto turned = [&](Vector3 way) { return (Moved(vertex + way * step) - fitted->vertices[i]) / step; };
        fitted->normals[i] = Cross(turned(aside), turned(up)).Normalized();
    }
    fitted->Apply();
    if (mesh->simpler) {
        fitted->simpler = Fit(mesh->simpler);
    }
    return fitted;
}

} // namespace Orvanne::Kestrune
