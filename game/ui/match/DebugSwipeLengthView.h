#pragma once

#include "engine/runtime/SceneDocument.h"

#include <memory>

namespace Orvanne {
class Box;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

struct SwipeState;

/// For developers, while the control settings ask for it: how long the last swipe was, and how long it may be. Its bars
/// are as long as the swipes: the last limits, what the setting alone would make of them, and from where on a touch is
/// one.
class DebugSwipeLengthView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    void OnSwipeStarted(const std::shared_ptr<SwipeState>& swipe) { _swipe = swipe; }

    std::shared_ptr<SwipeState> _swipe;
    Ref<Label> _numbers;
    Ref<Box> _min;
    Ref<Box> _max;
    Ref<Box> _settingMin;
    Ref<Box> _settingMax;
    Ref<Box> _shortest;
};

} // namespace Orvanne::Kestrune
