/*
 * Shows the seconds before an automatic serve as numbers lying on the court. The text is made
 * once, hidden; each number that is announced fills it and starts its age at 0. `Frame` derives
 * size and opacity from that age, and hides the text when its time is over or the ball is hit
 * before.
 */
#include "game/scene/dressing/CourtServeCountdownPainter.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/TextRenderer.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CourtServeCountdownPainter> sceneType;

/// Seconds that a number stays.
constexpr float TimeToHide = 1.0f;

} // namespace

void CourtServeCountdownPainter::Describe(Fields& fields)
{
    fields("color345", &CourtServeCountdownPainter::Color345)("color12", &CourtServeCountdownPainter::Color12);
    fields("size", &CourtServeCountdownPainter::Size);
}

void CourtServeCountdownPainter::Created()
{
    // Without graphics there is no text, and the other methods do nothing.
    if (Graphics::IsOpen()) {
        auto& text = SceneObject::Create("Number", &Object()).Add<TextRenderer>([this](TextRenderer& made) {
            made.FontName = "Lato-Black";
            made.Size = Size;
        });
        text.Transform().SetLocalRotation(Quaternion::Euler(90.0f, 0.0f, 0.0f));
        text.SetEnabled(false);
        _text = text;
    }
}

void CourtServeCountdownPainter::Enabled()
{
    Listen(CharacterGameBehaviour::AutoServeIterator, &CourtServeCountdownPainter::ServeCountdown);
    Listen(CharacterGameBehaviour::HitBall_E, &CourtServeCountdownPainter::HideText);
}

void CourtServeCountdownPainter::ServeCountdown(int number)
{
    if (_text) {
        _text->Text = std::to_string(number);
        _text->Color = number <= 2 ? Color12 : Color345;
        _text->Apply();
        _text->SetEnabled(true);
        // `Frame` overwrites the text's own alpha, so the full one is kept here to fade from.
        _alpha = _text->Color.a;
        _age = 0.0f;
    }
}

void CourtServeCountdownPainter::HideText()
{
    if (_text) {
        _text->SetEnabled(false);
    }
}

void CourtServeCountdownPainter::Frame()
{
    if (!_text || !_text->IsEnabled()) {
        return;
    }
    _age += Time::DeltaTime();
    // Each one lands on the court, and fades.
    float landing = 1.0f - Clamp01(_age / 0.15f);
    // Starts at 1.35 times its size, has 1.0875 after 0.075 seconds, and rests at 1 from 0.15 on.
    _text->Transform().SetLocalScale(Vector3::One() * (1.0f + 0.35f * landing * landing));
    // Full for the first 0.6 seconds, then down to nothing at 1: an alpha of 0.85 is 0.425 at 0.8.
    _text->Color.a = _alpha * Clamp01((TimeToHide - _age) / 0.4f);
    if (_age >= TimeToHide) {
        HideText();
    }
}

} // namespace Orvanne::Kestrune
