/*
 * Shows the serve countdown as a text that drops and then vanishes. Each AutoServeIterator event
 * sets the number and restarts the clock, which Frame runs down; a toss or the end of the match
 * hides it early. Whether the text is enabled is the only sign that a number is showing.
 */
#include "game/ui/match/CourtServeCountdownPainter.h"

#include "engine/graphics/TextRenderer.h"
#include "engine/runtime/Time.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CourtServeCountdownPainter> courtServeCountdownPainterType;
constexpr float TimeToFade = 1.0f;

} // namespace

void CourtServeCountdownPainter::Describe(Fields& fields)
{
    fields("color345", &CourtServeCountdownPainter::_color345)("color12", &CourtServeCountdownPainter::_color12);
}

void CourtServeCountdownPainter::Created()
{
    _number = Object().Get<TextRenderer>();
    _number->SetEnabled(false);
}

void CourtServeCountdownPainter::Enabled()
{
    Listen(CharacterGameBehaviour::AutoServeIterator, &CourtServeCountdownPainter::ServeCountdown);
    Listen(CharacterGameBehaviour::ServeToss_E, &CourtServeCountdownPainter::Hide);
    Listen(Judge::MatchEnded, &CourtServeCountdownPainter::Hide);
}

void CourtServeCountdownPainter::ServeCountdown(int number)
{
    _number->Text = std::to_string(number);
    // 3 and higher take the first colour, 2 and lower the second.
    _number->Color = number > 2 ? _color345 : _color12;
    _number->Apply();
    _number->SetEnabled(true);
    _timeLeft = TimeToFade;
}

void CourtServeCountdownPainter::Hide()
{
    _timeLeft = 0.0f;
    _number->SetEnabled(false);
}

/// Each number comes down onto the court.
void CourtServeCountdownPainter::Frame()
{
    if (!_number->IsEnabled()) {
        return;
    }
    _timeLeft -= Time::DeltaTime();
    if (_timeLeft <= 0.0f) {
        Hide();
        return;
    }
    // Shrinks from 1.5 to 1 in the first 0.15 seconds: after 0.075 seconds the scale is 1.25. The
    // clamp holds it at 1 for the rest.
    Transform().SetLocalScale(Vector3::One() * (1.0f + 0.5f * Clamp01(1.0f - (TimeToFade - _timeLeft) / 0.15f)));
}

} // namespace Orvanne::Kestrune
