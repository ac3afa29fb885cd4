#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"
#include "engine/runtime/Ref.h"

namespace Orvanne {

/// Shows a mesh that bones bend. The bones are objects of the scene, one for each of the mesh's bone names.
class SkinnedMeshRenderer final : public Renderer
{
public:
    const std::shared_ptr<const Orvanne::Mesh>& Mesh() const { return _mesh; }
    void SetMesh(std::shared_ptr<const Orvanne::Mesh> mesh);

    /// An empty one leaves its part of the mesh at the root bone.
    const std::vector<Ref<SceneObject>>& Bones() const { return _bones; }
    void SetBones(std::vector<Ref<SceneObject>> bones) { _bones = std::move(bones); }
    /// Takes the bones by name from below `skeleton`.
    void FindBones(SceneObject& skeleton);
    SceneObject* RootBone() const { return _rootBone.Get(); }
    void SetRootBone(SceneObject* bone) { _rootBone = bone; }

    /// From 0 to 100; 0 for a shape that the mesh doesn't have.
    float BlendShapeWeight(int shape) const;
    void SetBlendShapeWeight(int shape, float weight);

    /// The mesh as it stands now, in the space of this object.
    void Bake(Orvanne::Mesh& into);

    Bounds WorldBounds() const override;
    void Draw(DrawList& list, const Camera& camera) override;

private:
    const Orvanne::Mesh& Shaped();
    /// From the mesh as it was bound to the world.
    std::vector<Matrix4> BoneMatrices() const;

    std::shared_ptr<const Orvanne::Mesh> _mesh;
    /// The mesh with its blend shapes applied; none while all weights are 0.
    std::unique_ptr<Orvanne::Mesh> _shaped;
    std::vector<Ref<SceneObject>> _bones;
    Ref<SceneObject> _rootBone;
    std::vector<float> _weights;
    bool _areWeightsChanged = false;
};

} // namespace Orvanne
