#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class TextRenderer;
}

namespace Orvanne::Kestrune {

/// The last seconds of a player who hesitates over his serve, as a number on his half of the court: then the game
/// serves for him.
class CourtServeCountdownPainter final : public Component
{
public:
    static void Describe(Fields& fields);

    void Created() override;
    void Enabled() override;
    void Frame() override;

private:
    void ServeCountdown(int number);
    void Hide();

    TextRenderer* _number = nullptr;
    Color _color345 = Color::White();
    Color _color12 = Color::White();
    float _timeLeft = 0.0f;
};

} // namespace Orvanne::Kestrune
