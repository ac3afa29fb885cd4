#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne {
class Painter;
}

namespace Orvanne::Kestrune {

enum class TimingState;

/// For developers, while the control settings ask for it: how a swipe would be timed that began now.
class SwipeTimingHintView final : public Component
{
public:
    void Enabled() override;

private:
    static TimingState CurrentTiming();
    void Paint(Painter& painter);
};

} // namespace Orvanne::Kestrune
