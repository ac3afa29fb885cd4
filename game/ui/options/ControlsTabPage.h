/*
 * Declares an options page that listens to its slider and to the language while enabled, and saves
 * the controls when it is disabled.
 */
#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class Slider;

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

    Ref<Label> _language;
    // Shows ControlsSettings' SwipeLength, unconverted.
    Ref<Slider> _swipeLength;
};

} // namespace Orvanne::Kestrune
