#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Routine.h"

namespace Orvanne {
class Animator;
class SceneTransform;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Walks somebody who isn't playing: about the club, or onto the court. His clips move him; this steers.
class Stroll
{
public:
    explicit Stroll(Animator& animator);

    void Put(Vector3 place, float facing);
    /// Degrees; 0 is along z.
    float Facing() const;

    /// Nothing when he is there already.
    Routine GoTo(Vector3 place);
    /// He ends standing at ease.
    Routine TurnTo(float facing);

private:
    Vector3 WayTo(Vector3 place) const;

    Animator* _animator;
    SceneTransform* _root;
    bool _isFemale;
};

} // namespace Orvanne::Kestrune
