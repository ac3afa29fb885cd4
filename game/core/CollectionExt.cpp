/*
 * Keeps the random source behind Shuffle apart from UniformRandom::Shared(), so seeding the shared
 * one does not fix the shuffles.
 */
#include "game/core/CollectionExt.h"

#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

UniformRandom& CollectionExt::Unseeded()
{
    struct Source
    {
        UniformRandom random{RandomGenerator().Seed()};
    };
    static ProcessState<Source> source;
    return source->random;
}

} // namespace Orvanne::Kestrune
