#include "game/match/characters/SkinnedMeshCombiner.h"

#include "engine/runtime/SceneObject.h"

#include <map>
#include <set>

namespace Orvanne::Kestrune {

namespace {

void Collect(const SceneObject& object, const SkinnedMeshRenderer* kept, std::vector<SkinnedMeshRenderer*>& sources)
{
    auto* renderer = object.Get<SkinnedMeshRenderer>();
    if (renderer && renderer != kept && renderer->IsActiveAndEnabled() && renderer->Mesh()) {
        sources.push_back(renderer);
    }
    for (const auto& child : object.Children()) {
        Collect(*child, kept, sources);
    }
}

/// Fills up what one list has and another one lacks, so that all stay in step with the vertices.
template <class T>
void Append(std::vector<T>& list, const std::vector<T>& added, size_t before, size_t count, const T& otherwise)
{
    if (!list.empty() || !added.empty()) {
        list.resize(before, otherwise);
        list.insert(list.end(), added.begin(), added.end());
        list.resize(before + count, otherwise);
    }
}

/// All pieces follow the same skeleton: their bones have the same numbers.
void Append(Mesh& whole, const Mesh& piece)
{
    size_t before = whole.vertices.size();
    size_t count = piece.vertices.size();
    Append(whole.vertices, piece.vertices, before, count, {});
    Append(whole.normals, piece.normals, before, count, Vector3::Up());
    Append(whole.uv, piece.uv, before, count, {});
    Append(whole.uv2, piece.uv2, before, count, {});
    Append(whole.colors, piece.colors, before, count, Color::White());
    Append(whole.boneWeights, piece.boneWeights, before, count, {});
    for (const auto& corners : piece.submeshes) {
        auto& added = whole.submeshes.emplace_back(corners);
        for (uint32_t& corner : added) {
            corner += static_cast<uint32_t>(before);
        }
    }
    whole.bindPoses = piece.bindPoses;
}

/// `figure.glsl` takes the first colour where u is below one half, and multiplies with that of the vertex.
std::shared_ptr<Mesh> WithColors(const Mesh& mesh, const std::vector<std::shared_ptr<Material>>& materials)
{
    auto whole = std::make_shared<Mesh>(mesh);
    whole->colors.resize(whole->vertices.size(), Color::White());
    whole->submeshes.assign(1, {});
    std::vector<bool> isDone(whole->vertices.size());
    for (size_t i = 0; i < mesh.submeshes.size(); ++i) {
        for (uint32_t corner : mesh.submeshes[i]) {
            whole->submeshes[0].push_back(corner);
            if (!isDone[corner]) {
                isDone[corner] = true;
                Color& color = whole->colors[corner];
                Color piece = materials.at(i)->GetColor(whole->uv[corner].x > 0.5f ? "_Color2" : "_Color1");
                color = {color.r * piece.r, color.g * piece.g, color.b * piece.b, color.a};
                whole->uv[corner].x = 0.0f;
            }
        }
    }
    return whole;
}

/// For where it is tiny: all corners within a few centimetres are one.
std::shared_ptr<Mesh> Roughened(const Mesh& mesh)
{
    constexpr float size = 0.045f;
    auto rough = std::make_shared<Mesh>();
    rough->bindPoses = mesh.bindPoses;
    std::map<std::array<int, 3>, uint32_t> places;
    std::vector<uint32_t> now(mesh.vertices.size());
    for (size_t i = 0; i < mesh.vertices.size(); ++i) {
        Vector3 at = mesh.vertices[i] * (1.0f / size);
        auto step = [](float value) { return static_cast<int>(std::floor(value)); };
        auto [place, isNew] =
            places.try_emplace({step(at.x), step(at.y), step(at.z)}, static_cast<uint32_t>(rough->vertices.size()));
        now[i] = place->second;
        if (isNew) {
            auto take = [i](auto& list, const auto& all) {
                if (i < all.size()) {
                    list.push_back(all[i]);
                }
            };
            take(rough->vertices, mesh.vertices);
            take(rough->normals, mesh.normals);
            take(rough->uv, mesh.uv);
            take(rough->uv2, mesh.uv2);
            take(rough->colors, mesh.colors);
            take(rough->boneWeights, mesh.boneWeights);
        }
    }
    std::set<std::array<uint32_t, 3>> triangles;
    const std::vector<uint32_t>& corners = mesh.submeshes.at(0);
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        std::array<uint32_t, 3> triangle{now[corners[i]], now[corners[i + 1]], now[corners[i + 2]]};
        std::rotate(triangle.begin(), std::min_element(triangle.begin(), triangle.end()), triangle.end());
        if (triangle[0] != triangle[1] && triangle[1] != triangle[2] && triangle[0] != triangle[2] &&
            triangles.insert(triangle).second) {
            rough->AddTriangle(triangle[0], triangle[1], triangle[2]);
        }
    }
    rough->Apply();
    return rough;
}

} // namespace

void SkinnedMeshCombiner::CombineMaterials(SkinnedMeshRenderer& combined)
{
    std::shared_ptr<Mesh> whole = WithColors(*combined.Mesh(), combined.Materials());
    if (const auto& simpler = combined.Mesh()->simpler) {
        std::shared_ptr<Mesh> other = WithColors(*simpler, combined.Materials());
        other->Apply();
        other->simpler = Roughened(*other);
        whole->simpler = std::move(other);
    }
    whole->Apply();
    combined.SetMesh(std::move(whole));
    auto material = std::make_shared<Material>(combined.Materials().front()->Shader());
    material->SetTexture("_Folds", combined.Materials().front()->GetTexture("_Folds"));
    combined.SetMaterials({std::move(material)});
    combined.Overrides().SetColor("_Color1", Color::White());
}

SkinnedMeshRenderer& SkinnedMeshCombiner::Combine(SceneObject& body, const SkinnedMeshRenderer* kept)
{
    std::vector<SkinnedMeshRenderer*> sources;
    Collect(body, kept, sources);
    auto whole = std::make_shared<Mesh>();
    auto simpler = std::make_shared<Mesh>();
    std::vector<std::shared_ptr<Material>> materials;
    Animator* figure = nullptr;
    for (SkinnedMeshRenderer* source : sources) {
        const Mesh& mesh = *source->Mesh();
        Append(*whole, source->Shaped(mesh));
        Append(*simpler, source->Shaped(mesh.simpler ? *mesh.simpler : mesh));
        // What only this renderer had is now what its material has.
        source->CopyMaterials();
        for (size_t i = 0; i < mesh.submeshes.size(); ++i) {
            auto material = source->Materials().at(std::min(i, source->Materials().size() - 1));
            material->Add(source->Overrides());
            materials.push_back(std::move(material));
        }
        figure = source->Figure();
        source->Object().Destroy();
    }
    whole->Apply();
    simpler->Apply();
    whole->simpler = std::move(simpler);
    auto& renderer = body.Add<SkinnedMeshRenderer>();
    renderer.SetMesh(std::move(whole));
    renderer.SetMaterials(std::move(materials));
    renderer.SetFigure(figure);
    return renderer;
}

} // namespace Orvanne::Kestrune
