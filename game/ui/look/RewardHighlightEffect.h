#pragma once

#include "engine/ui/Graphic.h"

#include <array>

namespace Orvanne::Kestrune {

/// Three rays of light that flash up behind a card worth looking at, turn, and go out again. They come from the middle
/// of its element, and reach beyond it.
class RewardHighlightEffect final : public Graphic
{
public:
    void PlayAnimation();

    void Frame() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    struct Ray
    {
        // Degrees against the clock: as it flashes up, and as it goes out.
        float lit = 0.0f;
        float gone = 0.0f;
    };
    std::array<Ray, 3> _rays;
    /// Seconds since then; they are out at first.
    float _age = 1000.0f;
};

} // namespace Orvanne::Kestrune
