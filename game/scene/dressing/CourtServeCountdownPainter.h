#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"

namespace Orvanne {
class Fields;
class TextRenderer;
}

namespace Orvanne::Kestrune {

/// Counts down on the court before the game serves for a player who hesitates.
class CourtServeCountdownPainter final : public Component
{
public:
    /// Of 5, 4 and 3, and of what is left then.
    Color Color345{1.0f, 1.0f, 1.0f, 0.85f};
    Color Color12{1.0f, 0.36f, 0.22f, 0.95f};
    float Size = 2.2f;

    static void Describe(Fields& fields);
    void Created() override;
    void Enabled() override;
    void Frame() override;

private:
    void ServeCountdown(int number);
    void HideText();

    Ref<TextRenderer> _text;
    /// Seconds since the last number.
    float _age = 0.0f;
    float _alpha = 1.0f;
};

} // namespace Orvanne::Kestrune
