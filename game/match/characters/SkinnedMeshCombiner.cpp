/*
 * Joins the skinned pieces below a body into one renderer. Combine collects the renderers, appends
 * their meshes to one another, gathers the materials in the same order and then destroys the piece
 * objects. CombineMaterials can follow on its result and bakes the colours into the vertices, so
 * that one submesh and one material are enough. Simpler forms of the meshes go through the same
 * steps by recursion.
 */
#include "game/match/characters/SkinnedMeshCombiner.h"

#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

namespace {

// Goes depth first, a parent before its children, and this order becomes that of the submeshes and
// materials. A renderer that is left out doesn't end the search: the children of its object are
// still visited.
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
        // If the whole has 3 vertices without uv and a piece brings 3 with uv, the list first
        // grows to 3 fillers and then takes the piece's. In the opposite case the last resize adds
        // the fillers. A list that both lack stays empty.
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
            // Corners count from the start of their own piece: after 3 earlier vertices, corner 0
            // becomes 3.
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
            // Corners share vertices, and a second visit would multiply the colour in again. A
            // vertex that two submeshes share keeps the colour of the first.
            if (!isDone[corner]) {
                isDone[corner] = true;
                Color& color = whole->colors[corner];
                Color piece = materials.at(i)->GetColor(whole->uv[corner].x > 0.5f ? "_Color2" : "_Color1");
                color = {color.r * piece.r, color.g * piece.g, color.b * piece.b, color.a};
                // From here on the vertex carries its colour, so u goes below one half, where the
                // shader takes `_Color1`. This has to come after the colour was chosen by the old
                // u.
                whole->uv[corner].x = std::min(whole->uv[corner].x, 0.0f);
            }
        }
    }
    whole->Apply();
    if (mesh.simpler) {
        whole->simpler = WithColors(*mesh.simpler, materials);
    }
    return whole;
}

/// Each source with one of its meshes, in the shape that it has now; with simpler forms, where they have any.
std::shared_ptr<Mesh> PutTogether(const std::vector<SkinnedMeshRenderer*>& sources, std::vector<const Mesh*> meshes)
{
    auto whole = std::make_shared<Mesh>();
    bool hasSimpler = false;
    for (size_t i = 0; i < sources.size(); ++i) {
        Append(*whole, sources[i]->Shaped(*meshes[i]));
        if (meshes[i]->simpler) {
            // A piece without a simpler form stays in the next level as it is. With one piece that
            // has two simpler forms and another that has none, three levels come out, the second
            // piece being the same in each. The recursion ends when no piece has a simpler form
            // left.
            meshes[i] = meshes[i]->simpler.get();
            hasSimpler = true;
        }
    }
    whole->Apply();
    if (hasSimpler) {
        whole->simpler = PutTogether(sources, std::move(meshes));
    }
    return whole;
}

} // namespace

bool& SkinnedMeshCombiner::bCombineMaterials()
{
    static ProcessState<bool> isOn;
    return *isOn;
}

void SkinnedMeshCombiner::CombineMaterials(SkinnedMeshRenderer& combined)
{
    combined.SetMesh(WithColors(*combined.Mesh(), combined.Materials()));
    auto material = std::make_shared<Material>(combined.Materials().front()->Shader());
    material->SetTexture("_Folds", combined.Materials().front()->GetTexture("_Folds"));
    combined.SetMaterials({std::move(material)});
    // White leaves the vertex colours unchanged when the shader multiplies.
    combined.Overrides().SetColor("_Color1", Color::White());
}

SkinnedMeshRenderer& SkinnedMeshCombiner::Combine(SceneObject& body, const SkinnedMeshRenderer* kept)
{
    std::vector<SkinnedMeshRenderer*> sources;
    Collect(body, kept, sources);
    std::vector<const Mesh*> meshes;
    for (const SkinnedMeshRenderer* source : sources) {
        meshes.push_back(source->Mesh().get());
    }
    std::shared_ptr<const Mesh> whole = PutTogether(sources, std::move(meshes));
    std::vector<std::shared_ptr<Material>> materials;
    Animator* figure = nullptr;
    for (SkinnedMeshRenderer* source : sources) {
        const Mesh& mesh = *source->Mesh();
        // What only this renderer had is now what its material has.
        source->CopyMaterials();
        for (size_t i = 0; i < mesh.submeshes.size(); ++i) {
            // With fewer materials than submeshes the last one serves the rest: three submeshes
            // with two materials take 0, 1 and 1.
            auto material = source->Materials().at(std::min(i, source->Materials().size() - 1));
            material->Add(source->Overrides());
            materials.push_back(std::move(material));
        }
        figure = source->Figure();
        source->Object().Destroy();
    }
    auto& renderer = body.Add<SkinnedMeshRenderer>();
    renderer.SetMesh(std::move(whole));
    renderer.SetMaterials(std::move(materials));
    renderer.SetFigure(figure);
    return renderer;
}

} // namespace Orvanne::Kestrune
