#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

/// Tells the game that somebody writes into the field of its element: its shortcuts rest meanwhile.
class InputFieldController final : public Component
{
public:
    void Enabled() override;

private:
    void OnStartEdit();
    void OnEndEdit();
};

} // namespace Orvanne::Kestrune
