#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class Slider;
class TabPages;

/// The options' page of language and swipes.
class ControlsTabPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Disabled() override;

private:
    void OnLanguageClicked();
    void OnLanguageChanged();
    void OnSwipeLengthChanged(float value);
    void OnModeChanged(int choice);

    Ref<Label> _language;
    Ref<Slider> _swipeLength;
    /// Some players may choose a faster game.
    Ref<SceneObject> _mode;
    Ref<TabPages> _modeChoices;
};

} // namespace Orvanne::Kestrune
