#include "game/match/characters/Racket.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Racket> racketType;

constexpr float HeadWidth = 0.122f;  // half, to the middle of the frame
constexpr float HeadLength = 0.162f; // half
constexpr Vector3 HeadCenter{0.0f, Racket::ToStrings, 0.0f};

Vector3 OnHead(float degrees)
{
    float angle = degrees * DegreesToRadians;
    return HeadCenter + Vector3{std::sin(angle) * HeadWidth, std::cos(angle) * HeadLength, 0.0f};
}

std::shared_ptr<const Mesh> ModelFrame()
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    std::vector<Vector3> path;
    for (int i = 0; i <= 36; ++i) {
        path.push_back(OnHead(static_cast<float>(i) * 10.0f));
    }
    builder.Tube(path, 0.0095f, 6);
    for (float side : {-1.0f, 1.0f}) {
        std::vector<Vector3> arm;
        for (float way : {0.0f, 0.25f, 0.5f, 0.75f, 1.0f}) {
            Vector3 head = OnHead(180.0f - side * 38.0f);
            float out = way * way * (3.0f - 2.0f * way);
            arm.push_back({LerpUnclamped(0.010f * side, head.x, out), LerpUnclamped(0.10f, head.y, way), 0.0f});
        }
        builder.Tube(arm, 0.0095f, 6);
    }
    builder.Rod({0.0f, 0.08f, 0.0f}, {0.0f, 0.14f, 0.0f}, 0.0145f, 8);
    // The second colour takes the upper half of the head and the throat.
    for (size_t i = 0; i < mesh->vertices.size(); ++i) {
        float height = mesh->vertices[i].y;
        mesh->uv[i] = {height > 0.46f || height < 0.20f ? 1.0f : 0.0f, 0.0f};
    }
    mesh->Apply();
    return mesh;
}

std::shared_ptr<const Mesh> ModelGrip()
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    builder.Cone({0.0f, -0.095f, 0.0f}, {0.0f, -0.075f, 0.0f}, 0.019f, 0.0165f, 8);
    builder.Rod({0.0f, -0.08f, 0.0f}, {0.0f, 0.085f, 0.0f}, 0.0165f, 8);
    mesh->Apply();
    return mesh;
}

std::shared_ptr<const Mesh> ModelStrings()
{
    auto mesh = std::make_shared<Mesh>();
    constexpr int corners = 24;
    mesh->vertices.push_back(HeadCenter);
    for (int i = 0; i < corners; ++i) {
        mesh->vertices.push_back(OnHead(360.0f * static_cast<float>(i) / corners));
        mesh->AddTriangle(0, 1 + static_cast<uint32_t>(i), 1 + static_cast<uint32_t>(i + 1) % corners);
    }
    for (Vector3 vertex : mesh->vertices) {
        mesh->uv.push_back({vertex.x / 0.16f, vertex.y / 0.16f}); // 16 strings in 16 centimetres
    }
    mesh->CalculateNormals();
    mesh->Apply();
    return mesh;
}

std::shared_ptr<Material> StringMaterial()
{
    constexpr int size = 128;
    Picture picture(size, size, {0.95f, 0.95f, 0.90f, 0.0f});
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            if (x % 8 < 2 || y % 8 < 2) {
                picture.SetPixel(x, y, {0.95f, 0.95f, 0.90f, 0.9f});
            }
        }
    }
    auto material = std::make_shared<Material>("lit", Material::Blend::Transparent);
    material->SetTexture(
        "_MainTex", std::make_shared<Texture>(std::move(picture), Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
    material->SetTwoSided(true);
    return material;
}

/// All rackets have the same shape.
struct Model
{
    std::shared_ptr<const Mesh> frame = ModelFrame();
    std::shared_ptr<const Mesh> grip = ModelGrip();
    std::shared_ptr<const Mesh> strings = ModelStrings();
    std::shared_ptr<Material> paint = std::make_shared<Material>("figure");
    std::shared_ptr<Material> stringing = StringMaterial();
};

} // namespace

void Racket::Describe(Fields& fields)
{
    fields("frameColor", &Racket::FrameColor)("secondColor", &Racket::SecondColor)("gripColor", &Racket::GripColor);
}

void Racket::Created()
{
    if (!Graphics::IsOpen()) {
        return;
    }
    static ProcessState<Model> model;
    auto show = [this](const auto& mesh, const auto& material, Color first, Color second) {
        auto& renderer = SceneObject::Create("Part", &Object()).template Add<MeshRenderer>();
        renderer.SetMesh(mesh);
        renderer.SetMaterial(material);
        renderer.Overrides().SetColor("_Color1", first);
        renderer.Overrides().SetColor("_Color2", second);
    };
    show(model->frame, model->paint, FrameColor, SecondColor);
    show(model->grip, model->paint, GripColor, GripColor);
    show(model->strings, model->stringing, Color::White(), Color::White());
}

} // namespace Orvanne::Kestrune
