#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

struct CommanderSetEventArgs;

/// Lets the player's agent play for him, and gives him back his racket: the button on its own element.
class AIAgentUI final : public Component
{
public:
    static void Describe(Fields& fields);

    void Created() override;
    void Enabled() override;

private:
    void OnAIButtonClick();
    void UpdateState();

    Ref<Label> _text;
};

} // namespace Orvanne::Kestrune
