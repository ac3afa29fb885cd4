#pragma once

#include "engine/graphics/Mesh.h"
#include "game/match/characters/figure/FigurePlan.h"

namespace Orvanne::Kestrune {

/// Somebody's own head: all are modelled alike, and then moved a little, with everything that is worn on them.
class FaceShape
{
public:
    FaceShape(std::vector<FigurePlan::Move> moves, Vector3 joint) : _moves(std::move(moves)), _joint(joint) {}

    /// The same mesh when it lies out of reach.
    std::shared_ptr<const Mesh> Fit(std::shared_ptr<const Mesh> mesh) const;

private:
    Vector3 Moved(Vector3 vertex) const;

    std::vector<FigurePlan::Move> _moves;
    Vector3 _joint;
};

} // namespace Orvanne::Kestrune
