#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne::Kestrune {

class TabPages;

/// Some players may choose a faster game. The others see nothing of it.
class GameplayModeView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Disabled() override;

private:
    void OnChanged(int choice);

    Ref<SceneObject> _mode;
    Ref<TabPages> _choices;
};

} // namespace Orvanne::Kestrune
