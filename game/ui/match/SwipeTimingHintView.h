#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

enum class TimingState;

/// For developers, while the control settings ask for it: how a swipe would be timed that began now.
class SwipeTimingHintView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Frame() override;

private:
    static TimingState CurrentTiming();

    Ref<Label> _status;
    Ref<Label> _times;
};

} // namespace Orvanne::Kestrune
