#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/graphics/Mesh.h"
#include "game/match/characters/figure/FigurePlan.h"

#include <set>

namespace Orvanne::Kestrune {

/// What makes a modelled head a face: lids that close, lips that part, and what one sees between them.
class FaceModeller
{
public:
    FaceModeller(const FigurePlan::Piece& head, const Skeleton& skeleton);

    /// Divides the triangles of a reduced skin along the mouth.
    Mesh SplitAlongMouth(const Mesh& skin);
    /// A blend shape: the lids slide over the eyes. It comes before the edges of the lids are made, which follow it.
    void AddBlink(Mesh& mesh, const FigurePlan::Shape& opening) const;
    /// Parts the lips, and adds the blend shapes "smile", "open", "brows" and "worry". They work below zero too: a
    /// smile is then a sad mouth, brows sink, and worry becomes a frown.
    void AddExpressions(Mesh& finished) const;
    /// Both eyeballs, and the teeth. The simpler forms have fewer sides.
    std::shared_ptr<Mesh> ModelEyes(Color iris, int sides = 16) const;

private:
    /// On the line between the lips, that far from the middle.
    Vector3 MouthAt(float aside) const;
    /// 1 in the middle of the mouth, 0 in its corner.
    float Openness(float aside) const;
    /// Below zero for what goes down when the mouth opens.
    float AboveMouth(Vector3 vertex) const;
    float LowerLip(Vector3 vertex) const;
    /// The sky in the eyes.
    void AddGlints(Mesh& mesh) const;
    void AddMouth(Mesh& mesh) const;

    const FigurePlan::Piece& _head;
    const Skeleton& _skeleton;
    Vector3 _joint;
    /// The vertices that both lips share.
    std::set<uint32_t> _betweenLips;
};

} // namespace Orvanne::Kestrune
