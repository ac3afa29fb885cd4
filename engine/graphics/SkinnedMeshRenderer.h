#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"
#include "engine/runtime/Ref.h"

#include <map>

namespace Orvanne {

class Animator;

/// Shows a mesh that follows the bones of a figure.
class SkinnedMeshRenderer final : public Renderer
{
public:
    const std::shared_ptr<const Orvanne::Mesh>& Mesh() const { return _mesh; }
    void SetMesh(std::shared_ptr<const Orvanne::Mesh> mesh);
    /// Whose bones it follows.
    Animator* Figure() const;
    void SetFigure(Animator* figure);
    /// Where the bones are, seen from this object, as long as there is no figure. Without either the mesh stays as it
    /// was modelled.
    void SetPose(std::span<const BonePlace, HumanBoneCount> places) { _pose.assign(places.begin(), places.end()); }

    /// From 0 to 100; 0 for a shape that the mesh doesn't have.
    float BlendShapeWeight(int shape) const;
    void SetBlendShapeWeight(int shape, float weight);

    /// Its mesh, or a simpler one of that, with the blend shapes applied.
    const Orvanne::Mesh& Shaped(const Orvanne::Mesh& mesh);
    /// The mesh as it stands now, in the space of this object.
    void Bake(Orvanne::Mesh& into);

    Bounds WorldBounds() const override;
    void Draw(DrawList& list, const Camera& camera) override;

private:
    /// From the mesh as it was modelled to the world.
    std::vector<Matrix4> BoneMatrices() const;

    std::shared_ptr<const Orvanne::Mesh> _mesh;
    struct ShapedMesh
    {
        /// None while all weights are 0.
        std::unique_ptr<Orvanne::Mesh> mesh;
        bool isStale = true;
    };
    /// By the mesh that was shaped.
    std::map<const Orvanne::Mesh*, ShapedMesh> _shaped;
    Ref<Animator> _figure;
    std::vector<BonePlace> _pose;
    std::vector<float> _weights;
};

} // namespace Orvanne
