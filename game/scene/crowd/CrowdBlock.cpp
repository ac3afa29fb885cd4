/*
 * Builds and draws the meshes for one block of spectators. Filling it makes flat pictures of
 * everybody at once and keeps the near people and their chairs as lists. Each draw decides for its
 * camera whether the near rows are pictures or solid figures, and the solid meshes are built from
 * those lists when first needed. Places go into the meshes in world space, so they are drawn with
 * an identity matrix.
 */
#include "game/scene/crowd/CrowdBlock.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/runtime/SceneObject.h"
#include "game/scene/crowd/SpectatorModels.h"
#include "game/scene/crowd/SpectatorPicture.h"

namespace Orvanne::Kestrune {

namespace {

using Spectator = CrowdBlock::Spectator;

/// Figures are worth it where the picture shows no more than so many metres from bottom to top.
constexpr float NearPicture = 12.0f;

// A seat's position is at sitting height; figures and pictures start from the floor below it.
Vector3 FootOf(const Stands::Seat& seat)
{
    return seat.position - Vector3::Up() * Stands::SeatHeight;
}

void AddPicture(Mesh& mesh, const Spectator& spectator)
{
    // Lowered by the height at which the feet are in the picture, so that they and not its edge
    // meet the floor.
    Vector3 foot = FootOf(spectator.seat) - Vector3::Up() * SpectatorPicture::FeetHeight;
    auto first = static_cast<uint32_t>(mesh.vertices.size());
    for (Vector2 corner : {Vector2{-0.5f, 0}, Vector2{-0.5f, 1}, Vector2{0.5f, 1}, Vector2{0.5f, 0}}) {
        // All four corners share one point; how far each is from it, in metres, goes into `uv2`,
        // so the picture can still be turned when it is drawn.
        mesh.vertices.push_back(foot);
        mesh.normals.push_back(spectator.seat.facing);
        mesh.colors.push_back(spectator.light);
        mesh.uv.push_back({static_cast<float>(spectator.person), spectator.own});
        mesh.uv2.push_back({corner.x * SpectatorPicture::Width * spectator.size,
                            corner.y * SpectatorPicture::Height * spectator.size});
    }
    mesh.AddTriangle(first, first + 1, first + 2);
    mesh.AddTriangle(first, first + 2, first + 3);
}

/// All corners stand at his feet, from where the shader takes them to their places.
void AddModel(Mesh& mesh, const Spectator& spectator)
{
    // Colours, paint and triangles are the same for everybody who looks like this person; place,
    // facing, light and `own` are added for each spectator.
    const SpectatorModels::Body& body = SpectatorModels::Get().Of(spectator.person);
    auto first = static_cast<uint32_t>(mesh.vertices.size());
    Color light = spectator.light;
    for (size_t i = 0; i < body.colors.size(); ++i) {
        Color color = body.colors[i];
        mesh.vertices.push_back(FootOf(spectator.seat));
        mesh.normals.push_back(spectator.seat.facing);
        mesh.colors.push_back({color.r * light.r, color.g * light.g, color.b * light.b});
        mesh.uv.push_back(body.paint[i]);
        // The corner's number among those of all people, not of this body alone: it finds the
        // corner's place in the texture that `SpectatorModels` makes.
        mesh.uv2.push_back({static_cast<float>(body.first + i), spectator.own});
    }
    mesh.submeshes.resize(1);
    // A body counts its corners from 0, so they are moved behind those already in the mesh.
    for (uint32_t corner : body.triangles) {
        mesh.submeshes[0].push_back(first + corner);
    }
}

/// A shell with raised edges, from below the front of the seat to the top of the back, ahead of the painted ones and as
/// wide as they are.
void AddChair(Mesh& mesh, const CrowdBlock::Chair& chair)
{
    const auto& [seat, width, color] = chair;
    // The profile from front to back: x is how far ahead of the seat, y how far above it. It
    // starts 0.235 ahead and 0.05 below, and ends 0.242 behind and 0.385 above.
    constexpr Vector2 outline[] = {{0.235f, -0.05f}, {0.215f, 0.0f},  {0.0f, -0.015f},  {-0.160f, 0.015f},
                                   {-0.18f, 0.09f},  {-0.21f, 0.25f}, {-0.242f, 0.385f}};
    constexpr int columns = 4;
    // A seat that faces (0, 0, 1) has its right at (1, 0, 0).
    Vector3 right{seat.facing.z, 0.0f, -seat.facing.x};
    auto add = [&](Vector3 place, Vector3 normal, float shade) {
        mesh.vertices.push_back(seat.position + right * place.x + Vector3::Up() * place.y + seat.facing * place.z);
        mesh.normals.push_back(right * normal.x + Vector3::Up() * normal.y + seat.facing * normal.z);
        mesh.colors.push_back(color * shade);
    };
    auto first = static_cast<uint32_t>(mesh.vertices.size());
    for (size_t i = 0; i < std::size(outline); ++i) {
        // The slope comes from the neighbours on both sides, or from the point itself at either
        // end. On the seat at i = 2 it is (-0.375, 0.015), so the normal points up; on the back at
        // i = 5 it is (-0.062, 0.295), so it points forward.
        Vector2 along = outline[std::min(i + 1, std::size(outline) - 1)] - outline[i > 0 ? i - 1 : 0];
        Vector3 normal = Vector3{0.0f, -along.x, along.y}.Normalized();
        for (int column = 0; column <= columns; ++column) {
            // Runs over -1, -0.5, 0, 0.5 and 1.
            float aside = static_cast<float>(column) * 2.0f / columns - 1.0f;
            bool isEdge = column == 0 || column == columns || i + 1 == std::size(outline);
            Vector3 place{aside * width * 0.43f, outline[i].y, outline[i].x};
            // The square raises the sides by 0.02, the columns next to them by 0.005 and the
            // middle not at all. Normals lean inwards to match, and the rim is lighter.
            add(place + normal * (0.02f * aside * aside), Vector3{-aside * 0.4f, normal.y, normal.z}.Normalized(),
                isEdge ? 0.76f : 0.62f);
        }
    }
    for (uint32_t i = 0; i + 1 < std::size(outline); ++i) {
        for (uint32_t column = 0; column < columns; ++column) {
            // Each row has five corners, so `b` is the one after `a` in the next row.
            uint32_t a = first + i * (columns + 1) + column;
            uint32_t b = a + columns + 1;
            mesh.AddTriangle(a, b, a + 1);
            mesh.AddTriangle(a + 1, b, b + 1);
        }
    }
    // The shade below it.
    first = static_cast<uint32_t>(mesh.vertices.size());
    // Corners come as left bottom, left top, right bottom, right top; the triangles below count on
    // it.
    for (float aside : {-0.5f, 0.5f}) {
        add({aside * width, -0.35f, -0.08f}, Vector3::Forward(), 0.15f);
        add({aside * width, 0.0f, -0.16f}, Vector3::Forward(), 0.15f);
    }
    mesh.AddTriangle(first, first + 2, first + 1);
    mesh.AddTriangle(first + 1, first + 2, first + 3);
}

template <class Thing>
std::unique_ptr<Mesh> MeshOf(const std::vector<Thing>& things, void (*add)(Mesh&, const Thing&))
{
    auto mesh = std::make_unique<Mesh>();
    for (const Thing& thing : things) {
        add(*mesh, thing);
    }
    mesh->Apply();
    return mesh;
}

/// From the feet of the lowest to the hands of who cheers.
Bounds BoundsOf(const std::vector<Spectator>& people, std::vector<Vector3>& places)
{
    // Adds to the places that are already there, and the box goes around all of them.
    for (const Spectator& spectator : people) {
        places.push_back(FootOf(spectator.seat));
        places.push_back(places.back() + Vector3::Up() * 2.2f);
    }
    return Bounds::Around(places);
}

} // namespace

void CrowdBlock::Fill(const std::vector<Spectator>& far, std::vector<Spectator> near, std::vector<Chair> chairs,
                      Figures figures)
{
    _near = std::move(near);
    _chairs = std::move(chairs);
    _figures = figures;
    std::vector<Vector3> places;
    // The near rows must come first: `places` then still holds nobody else, while the second call
    // surrounds both groups.
    _nearBounds = BoundsOf(_near, places);
    _bounds = BoundsOf(far, places);
    _farPictures = MeshOf(far, AddPicture);
    _nearPictures = MeshOf(_near, AddPicture);
    // Solid figures of the former people are dropped; the next near camera has them made again
    // from `_near` and `_chairs`.
    _models = nullptr;
    _chairModels = nullptr;
}

bool CrowdBlock::IsNear(const Camera& camera) const
{
    if (_figures != Figures::Near) {
        return _figures == Figures::Always;
    }
    Vector3 eye = camera.Transform().Position();
    Vector3 min = _nearBounds.Min();
    Vector3 max = _nearBounds.Max();
    // The point of the near rows' box that is closest to the eye: with x from -10 to 10, an eye at
    // 15 gives 10, and one at 3 stays at 3.
    Vector3 nearest{Clamp(eye.x, min.x, max.x), Clamp(eye.y, min.y, max.y), Clamp(eye.z, min.z, max.z)};
    return DrawList::PictureHeight(camera, nearest) < NearPicture;
}

void CrowdBlock::Draw(DrawList& list, const Camera& camera)
{
    auto draw = [&](const std::unique_ptr<Mesh>& mesh, Part part) {
        list.Add(*mesh, {&Materials().at(part), 1}, Matrix4::Identity(), &Overrides(), ReceivesShadows());
    };
    // Nothing to draw before the first `Fill`.
    if (!_farPictures) {
        return;
    }
    draw(_farPictures, Pictures);
    // Pictures and figures of the near rows replace each other; drawing both would show these
    // people twice.
    if (!IsNear(camera)) {
        draw(_nearPictures, Pictures);
        return;
    }
    if (!_models) {
        _models = MeshOf(_near, AddModel);
        _chairModels = MeshOf(_chairs, AddChair);
    }
    draw(_models, Models);
    draw(_chairModels, Chairs);
}

} // namespace Orvanne::Kestrune
