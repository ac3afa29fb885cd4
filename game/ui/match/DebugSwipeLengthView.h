#pragma once

#include "engine/runtime/Component.h"

#include <memory>

namespace Orvanne {
class Painter;
}

namespace Orvanne::Kestrune {

struct SwipeState;

/// For developers, while the control settings ask for it: how long the last swipe was, and how long it may be.
class DebugSwipeLengthView final : public Component
{
public:
    void Enabled() override;

private:
    void OnSwipeStarted(const std::shared_ptr<SwipeState>& swipe) { _swipe = swipe; }
    void Paint(Painter& painter);

    std::shared_ptr<SwipeState> _swipe;
};

} // namespace Orvanne::Kestrune
