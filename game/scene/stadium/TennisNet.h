#pragma once

#include "game/scene/stadium/Scenery.h"

namespace Orvanne::Kestrune {

/// The net with its posts, held down by a strap in the middle: 1.07 m high at the posts, 0.914 m in the middle.
class TennisNet final : public Scenery
{
public:
    static constexpr float PostDistance = 6.4f;
    static constexpr float PostHeight = 1.07f;
    static constexpr float MiddleHeight = 0.914f;

    /// Of its upper edge.
    static float HeightAt(float x);

private:
    void Build() override;
};

} // namespace Orvanne::Kestrune
