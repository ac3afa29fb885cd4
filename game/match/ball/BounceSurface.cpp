/*
 * Sets friction and restitution by surface type and adds the shared WeakBounce modifiers during
 * construction, so changing those later does not affect a surface that already exists.
 */
#include "game/match/ball/BounceSurface.h"

#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

BounceSurface::Modifiers& BounceSurface::WeakBounce()
{
    static ProcessState<Modifiers> modifiers;
    return *modifiers;
}

BounceSurface::BounceSurface(SurfaceType type)
{
    switch (type) {
    case SurfaceType::Clay:
        muS = 0.55f;
        e = 0.80f;
        break;
    case SurfaceType::Acrilic:
        muS = 0.40f;
        e = 0.77f;
        break;
    case SurfaceType::Grass:
        muS = 0.35f;
        e = 0.73f;
        break;
    default:
        throw std::invalid_argument("no such court surface");
    }
    muS += WeakBounce().StaticFriction;
    // Taken after the modifier is added, so both frictions change together: clay without modifiers
    // gets 0.75 * 0.55 = 0.4125.
    muD = 0.75f * muS;
    e += WeakBounce().ImpactRestitution;
}

} // namespace Orvanne::Kestrune
