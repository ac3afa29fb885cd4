#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class DeveloperPanelTypeBase;

/// What can be read on one panel, over whatever the game shows. Fingers go through it.
class DeveloperOverlay final : public Component
{
public:
    static void Describe(Fields& fields);

    /// None takes it away.
    static void Pin(const DeveloperPanelTypeBase* panel);
    static const DeveloperPanelTypeBase* Pinned();
    /// In a match it comes after each point and goes with the next serve.
    static bool& IsOnlyBetweenPoints();

    void Frame() override;

private:
    Ref<Label> _text;
    std::string _shown;
    float _nextRefresh = 0.0f;
};

} // namespace Orvanne::Kestrune
