#include "game/scene/crowd/Spectators.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/crowd/SpectatorPicture.h"
#include "game/scene/stadium/Stands.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Spectators> spectatorsType;

constexpr int Blocks = 8;

ProcessState<Ref<Spectators>> current;

} // namespace

void Spectators::Describe(Fields& fields)
{
    fields("taken", &Spectators::Taken)("seed", &Spectators::Seed);
}

void Spectators::Enabled()
{
    *current = *this;
}

Spectators* Spectators::Current()
{
    return current->Get();
}

void Spectators::Build()
{
    if (!Object().Get<Stands>()) {
        return;
    }
    _material = std::make_shared<Material>("spectators", Material::Blend::Cutout);
    _material->SetTexture("_MainTex", SpectatorPicture::Get());
    _material->SetVector("_Cells", {SpectatorPicture::People, SpectatorPicture::Views, SpectatorPicture::Columns,
                                    SpectatorPicture::Rows});
    _material->SetFloat("_StandingStretch", SpectatorPicture::StandingStretch);
    _material->SetFloat("Thing", Stands::CrowdThing * 0.98f); // as the backs of the seats
    _material->SetTwoSided(true);
    for (int i = 0; i < Blocks; ++i) {
        MeshRenderer& block = Scenery::Show(std::make_shared<Mesh>(), {_material});
        block.SetCastsShadows(false);
        _blocks.emplace_back(block);
    }
    Seat();
    Behave({}, {}, {});
}

void Spectators::Fill(float taken, int seed)
{
    Taken = taken;
    Seed = seed;
    Seat();
}

void Spectators::Seat()
{
    if (_blocks.empty()) {
        return;
    }
    UniformRandom random(Seed);
    std::array<std::shared_ptr<Mesh>, Blocks> meshes;
    for (auto& mesh : meshes) {
        mesh = std::make_shared<Mesh>();
    }
    _count = 0;
    int neighbour = -1;
    for (const Stands::Seat& seat : Object().Get<Stands>()->Seats()) {
        if (random.Value() > Taken) {
            neighbour = -1;
            continue;
        }
        // Nobody sits beside himself.
        int person = random.Range(0, SpectatorPicture::People - (neighbour >= 0));
        person += neighbour >= 0 && person >= neighbour;
        neighbour = person;
        ++_count;
        float around = std::atan2(seat.position.x, seat.position.z) / (2.0f * Pi) + 0.5f;
        Mesh& mesh = *meshes[static_cast<size_t>(around * Blocks) % Blocks];
        float size = random.Range(0.92f, 1.06f);
        Vector2 who{static_cast<float>(person), random.Value()};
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
    for (size_t i = 0; i < meshes.size(); ++i) {
        meshes[i]->Apply();
        _blocks[i]->SetMesh(std::move(meshes[i]));
    }
}

void Spectators::Show(bool isShown)
{
    for (const Ref<MeshRenderer>& block : _blocks) {
        block->SetEnabled(isShown);
    }
}

void Spectators::Behave(const CrowdMood& mood, Vector3 ball, Vector3 ballBefore)
{
    if (_material) {
        _material->SetVector("_Mood", {mood.clapping, mood.standing, mood.cheering, mood.sighing});
        _material->SetFloat("_Watching", mood.watching);
        _material->SetVector("_Ball", {ball.x, ball.z, ballBefore.x, ballBefore.z});
    }
}

} // namespace Orvanne::Kestrune
