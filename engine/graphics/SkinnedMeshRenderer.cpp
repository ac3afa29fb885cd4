#include "engine/graphics/SkinnedMeshRenderer.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/DrawList.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne {

void SkinnedMeshRenderer::SetMesh(std::shared_ptr<const Orvanne::Mesh> mesh)
{
    _mesh = std::move(mesh);
    _weights.resize(_mesh ? _mesh->blendShapes.size() : 0);
    _shaped.clear();
}

Animator* SkinnedMeshRenderer::Figure() const
{
    return _figure.Get();
}
void SkinnedMeshRenderer::SetFigure(Animator* figure)
{
    _figure = figure;
}

float SkinnedMeshRenderer::BlendShapeWeight(int shape) const
{
    return shape >= 0 && static_cast<size_t>(shape) < _weights.size() ? _weights[shape] : 0.0f;
}

void SkinnedMeshRenderer::SetBlendShapeWeight(int shape, float weight)
{
    if (shape >= 0 && static_cast<size_t>(shape) < _weights.size() && _weights[shape] != weight) {
        _weights[shape] = weight;
        for (auto& [mesh, shaped] : _shaped) {
            shaped.isStale = true;
        }
    }
}

const Mesh& SkinnedMeshRenderer::Shaped(const Orvanne::Mesh& mesh)
{
    ShapedMesh& shaped = _shaped[&mesh];
    if (std::exchange(shaped.isStale, false)) {
        if (std::all_of(_weights.begin(), _weights.end(), [](float weight) { return weight == 0.0f; })) {
            shaped.mesh = nullptr;
            return mesh;
        }
        if (!shaped.mesh) {
            shaped.mesh = std::make_unique<Orvanne::Mesh>(mesh);
            shaped.mesh->blendShapes.clear();
        }
        shaped.mesh->vertices = mesh.vertices;
        shaped.mesh->normals = mesh.normals;
        for (size_t shape = 0; shape < std::min(_weights.size(), mesh.blendShapes.size()); ++shape) {
            float weight = _weights[shape] / 100.0f;
            if (weight == 0.0f) {
                continue;
            }
            const Orvanne::Mesh::BlendShape& blend = mesh.blendShapes[shape];
            for (size_t i = 0; i < blend.vertices.size(); ++i) {
                shaped.mesh->vertices[i] += blend.vertices[i] * weight;
            }
            for (size_t i = 0; i < blend.normals.size(); ++i) {
                shaped.mesh->normals[i] += blend.normals[i] * weight;
            }
        }
        shaped.mesh->Apply();
    }
    return shaped.mesh ? *shaped.mesh : mesh;
}

std::vector<Matrix4> SkinnedMeshRenderer::BoneMatrices() const
{
    Matrix4 toWorld = _figure ? Matrix4::Identity() : Transform().LocalToWorld();
    std::span<const BonePlace> bones = _pose;
    if (_figure) {
        bones = _figure->DrawnBones();
    }
    std::vector<Matrix4> matrices(_mesh->bindPoses.size(), toWorld);
    for (size_t i = 0; i < std::min(matrices.size(), bones.size()); ++i) {
        matrices[i] = toWorld * Matrix4::Place(bones[i].position, bones[i].rotation) * _mesh->bindPoses[i];
    }
    return matrices;
}

void SkinnedMeshRenderer::Bake(Orvanne::Mesh& into)
{
    if (!_mesh) {
        return;
    }
    const Orvanne::Mesh& mesh = Shaped(*_mesh);
    std::vector<Matrix4> bones = BoneMatrices();
    Matrix4 toLocal = Transform().LocalToWorld().Inverse();
    for (Matrix4& bone : bones) {
        bone = toLocal * bone;
    }
    into.vertices.resize(mesh.vertices.size());
    into.normals.resize(mesh.normals.size());
    for (size_t i = 0; i < mesh.boneWeights.size(); ++i) {
        Vector3 vertex;
        Vector3 normal;
        for (int k = 0; k < 4; ++k) {
            float weight = mesh.boneWeights[i].weights[k];
            if (weight > 0.0f) {
                const Matrix4& bone = bones[mesh.boneWeights[i].bones[k]];
                vertex += bone.TransformPoint(mesh.vertices[i]) * weight;
                normal += bone.TransformDirection(mesh.normals[i]) * weight;
            }
        }
        into.vertices[i] = vertex;
        into.normals[i] = normal.Normalized();
    }
    into.uv = mesh.uv;
    into.uv2 = mesh.uv2;
    into.colors = mesh.colors;
    into.submeshes = mesh.submeshes;
    into.Apply();
}

Bounds SkinnedMeshRenderer::WorldBounds() const
{
    if (!_mesh) {
        return {Transform().Position(), {}};
    }
    if (!_figure) {
        return Transform().LocalToWorld().TransformBounds(_mesh->Bounds());
    }
    // Limbs swing out of the box that it was modelled in.
    return {_figure->DrawnBones()[static_cast<size_t>(HumanBone::Hips)].position, Vector3::One() * 1.3f};
}

void SkinnedMeshRenderer::Draw(DrawList& list, const Camera&)
{
    if (_mesh) {
        const Orvanne::Mesh& mesh = Shaped(list.Suited(*_mesh, WorldBounds().center));
        list.Add(mesh, Materials(), Matrix4::Identity(), &Overrides(), ReceivesShadows(), BoneMatrices());
    }
}

} // namespace Orvanne
