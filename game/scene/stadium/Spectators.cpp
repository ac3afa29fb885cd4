#include "game/scene/stadium/Spectators.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "game/match/rules/Judge.h"
#include "game/scene/stadium/SpectatorPicture.h"
#include "game/scene/stadium/Stands.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Spectators> sceneType;

/// The stands have them in blocks, so that those out of the picture aren't drawn.
constexpr int Blocks = 8;

} // namespace

void Spectators::Describe(Fields& fields)
{
    fields("taken", &Spectators::Taken)("seed", &Spectators::Seed);
}

void Spectators::Build()
{
    const Stands* stands = Object().Get<Stands>();
    if (!stands) {
        return;
    }
    _material = std::make_shared<Material>("spectators", Material::Blend::Cutout);
    _material->SetTexture("_MainTex", SpectatorPicture::Paint());
    _material->SetVector("_Cells", {SpectatorPicture::People, SpectatorPicture::Poses, SpectatorPicture::Views, 0.0f});
    _material->SetTwoSided(true);

    UniformRandom random(Seed);
    std::array<std::shared_ptr<Mesh>, Blocks> meshes;
    for (auto& mesh : meshes) {
        mesh = std::make_shared<Mesh>();
    }
    for (const Stands::Seat& seat : stands->Seats()) {
        if (random.Value() > Taken) {
            continue;
        }
        float around = std::atan2(seat.position.x, seat.position.z) / (2.0f * Pi) + 0.5f;
        Mesh& mesh = *meshes[static_cast<size_t>(around * Blocks) % Blocks];
        float size = random.Range(0.92f, 1.06f);
        Vector2 who{static_cast<float>(random.Range(0, SpectatorPicture::People)), random.Value()};
        Color light = Color::White() * random.Range(0.85f, 1.1f);
        Vector3 foot = seat.position - Vector3::Up() * (Stands::SeatHeight + SpectatorPicture::FeetHeight);
        auto first = static_cast<uint32_t>(mesh.vertices.size());
        for (Vector2 corner : {Vector2{-0.5f, 0}, Vector2{-0.5f, 1}, Vector2{0.5f, 1}, Vector2{0.5f, 0}}) {
            mesh.vertices.push_back(foot);
            mesh.normals.push_back(seat.facing);
            mesh.colors.push_back(light);
            mesh.uv.push_back(who);
            mesh.uv2.push_back({corner.x * SpectatorPicture::Width * size, corner.y * SpectatorPicture::Height * size});
        }
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
    }
    for (auto& mesh : meshes) {
        Show(mesh, {_material}).SetCastsShadows(false);
    }
}

void Spectators::Enabled()
{
    Listen(Judge::GoalScored, &Spectators::Applaud);
}

void Spectators::Frame()
{
    constexpr float seconds = 4.0f;
    if (_material && _applause > 0.0f) {
        _applause = std::max(_applause - Time::DeltaTime() / seconds, 0.0f);
        // Nearly all begin together, and stop one after the other.
        _material->SetFloat("_Clapping", std::min(_applause * 1.6f, 0.9f));
    }
}

} // namespace Orvanne::Kestrune
