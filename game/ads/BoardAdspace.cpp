/*
 * A standing board with one place that shows the pictures of its advert in turn. Created builds
 * the mesh, with `_face` as the material for the advert, and hides the board. Show makes it active
 * and takes the pictures; while the answer is outstanding, Frame calls Show again. An empty answer
 * hides the board.
 */
#include "game/ads/BoardAdspace.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/input/CapsuleCollider.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<BoardAdspace> boardAdspaceType;

/// Between the board and the ground.
constexpr float Feet = 0.08f;

} // namespace

void BoardAdspace::Describe(Fields& fields)
{
    // Without the base's fields, set and group couldn't be described for a board.
    Adspace::Describe(fields);
    fields("size", &BoardAdspace::Size)("paint", &BoardAdspace::Paint)("touchable", &BoardAdspace::IsTouchable);
}

void BoardAdspace::Created()
{
    constexpr float thickness = 0.06f;
    constexpr float edge = 0.03f;
    // Comes before the check for graphics, so a board gets its collider without them too.
    if (IsTouchable) {
        auto& collider = Object().Add<CapsuleCollider>();
        collider.SetRadius(Size.x * 0.4f);
        collider.SetHeight(Size.y + Feet);
    }
    if (!Graphics::IsOpen()) {
        return;
    }
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    float half = Size.x * 0.5f;
    builder.SetColor(Lerp(Paint, Color::White(), 0.25f));
    builder.Box({-half - edge, Feet - edge, 0.0f}, {half + edge, Feet + Size.y + edge, thickness});
    for (float side : {-0.7f, 0.7f}) {
        builder.Box({side * half - edge, 0.0f, -0.12f}, {side * half + edge, Feet, thickness + 0.16f});
    }
    // Submeshes and materials go together by index: 0 is the plain body, 1 the face. The quad lies
    // 5 mm before the box, as two surfaces in one plane would flicker.
    builder.SetSubmesh(1);
    builder.SetColor(Color::White());
    constexpr float before = -0.005f;
    builder.Quad({-half, Feet, before}, {-half, Feet + Size.y, before}, {half, Feet + Size.y, before},
                 {half, Feet, before});
    mesh->Apply();
    _face = std::make_shared<Material>();
    auto& renderer = Object().Add<MeshRenderer>();
    renderer.SetMesh(std::move(mesh));
    renderer.SetMaterials({SceneryMaterials::Plain(), _face});
    Hide();
}

void BoardAdspace::Enabled()
{
    if (auto* collider = Object().Get<CapsuleCollider>()) {
        Listen(collider->Press_E, &BoardAdspace::OnPress);
    }
}

void BoardAdspace::Show()
{
    constexpr float pixels = 200.0f; // of a metre
    // Hide left the object inactive, but Frame has to run to fetch a late answer.
    Object().SetActive(true);
    // The default size asks for 640 by 160 pixels.
    const std::vector<Picture>& pictures =
        Take(0, static_cast<int>(Size.x * pixels), static_cast<int>(Size.y * pixels));
    // While waiting, the face stays as it was: painted after Hide, or with the advert before.
    // Without graphics there is no face, but Take has done its work by then.
    if (IsWaiting() || !_face) {
        return;
    }
    if (pictures.empty()) {
        Hide();
        return;
    }
    _pictures.clear();
    for (const Picture& picture : pictures) {
        _pictures.push_back(std::make_shared<Texture>(picture));
    }
    _start = Time::Now();
    _face->SetColor("_Color", Color::White());
    _face->SetTexture("_MainTex", _pictures.front());
}

void BoardAdspace::Hide()
{
    _pictures.clear();
    if (_face) {
        _face->SetColor("_Color", Paint);
        _face->SetTexture("_MainTex", nullptr);
    }
    Object().SetActive(false);
}

std::optional<size_t> BoardAdspace::PlaceAt(const Ray& ray) const
{
    float distance = 0.0f;
    if (!Plane::Through(Transform().Position(), Transform().Forward()).Raycast(ray, distance)) {
        return std::nullopt;
    }
    // Measured in the board's own space, so its position and rotation don't matter. By default, x
    // may reach 1.6 to either side, and y goes from 0.08 to 0.88.
    Vector3 point = Transform().InverseTransformPoint(ray.At(distance));
    bool isMet = std::abs(point.x) <= Size.x * 0.5f && point.y >= Feet && point.y <= Feet + Size.y;
    return isMet ? std::optional<size_t>(0) : std::nullopt;
}

void BoardAdspace::Frame()
{
    constexpr float seconds = 4.0f;
    if (IsWaiting()) {
        Show();
    } else if (_pictures.size() > 1) {
        // With three pictures, 9 seconds give turn 2, the third picture; 13 seconds give 3, which
        // wraps to the first.
        auto turn = static_cast<size_t>((Time::Now() - _start) / seconds);
        _face->SetTexture("_MainTex", _pictures[turn % _pictures.size()]);
    }
}

} // namespace Orvanne::Kestrune
