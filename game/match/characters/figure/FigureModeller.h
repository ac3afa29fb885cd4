#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/sculpt/Sculpture.h"
#include "engine/sculpt/Skin.h"
#include "game/match/characters/figure/FigurePlan.h"

namespace Orvanne::Kestrune {

/// Turns measures into meshes that follow the bones of a figure.
class FigureModeller
{
public:
    explicit FigureModeller(const FigurePlan& plan);

    std::shared_ptr<Mesh> Model(const FigurePlan::Piece& piece) const;
    const Skeleton& Bones() const { return _skeleton; }

private:
    /// What a piece lies on, also of another build: it goes on beyond the borders of the piece.
    Solid SolidOf(const FigurePlan::Piece& piece, const FigurePlan::Factors& factors) const;
    /// What lies outside of its borders.
    Solid FrameOf(const FigurePlan::Piece& piece) const;
    Sculpture PutTogether(const std::vector<std::string>& shapes, const FigurePlan::Factors& factors = {}) const;
    void AddShape(Sculpture& sculpture, const FigurePlan::Shape& shape, bool isLeft) const;
    /// 1 in the middle of the spot, on either side of the body, and 0 from its edge on.
    float Nearness(const FigurePlan::Spot& spot, Vector3 point) const;
    const BonePlace& Joint(const std::string& bone, bool isLeft) const;
    /// Gives a skin that was reduced its normals, colours, hems and bones.
    std::shared_ptr<Mesh> Finish(const Mesh& skin, const FigurePlan::Piece& piece, const Solid& solid) const;
    void AddBuilds(Mesh& mesh, const FigurePlan::Piece& piece) const;
    void FollowBones(Mesh& mesh, const FigurePlan::Piece& piece) const;

    const FigurePlan& _plan;
    const Skeleton& _skeleton;
};

} // namespace Orvanne::Kestrune
