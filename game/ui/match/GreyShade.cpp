#include "game/ui/match/GreyShade.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/Time.h"
#include "game/match/rules/Judge.h"
#include "game/replay/CameraAnimationController.h"

namespace Orvanne::Kestrune {

namespace {

// The blur hides that players and camera jump; the shade only keeps texts clear, so the colours of the court stay.
constexpr Color Grey{0.05f, 0.14f, 0.18f, 0.3f};

} // namespace

GreyShade::GreyShade()
{
    _paint = Graphics::Paint_E.Add([this](Painter& painter) { Paint(painter); });
    _serves = Judge::NewServeStarted.Add([this](const auto&) { OnNewServe(); });
}

bool GreyShade::IsCameraCloseUpInProgress() const
{
    const CameraAnimationController* shots = CameraAnimationController::Current();
    return shots && shots->IsCameraCloseUpInProgress();
}

/// Players and camera have just jumped: however thin the fog was, they come out of it.
void GreyShade::OnNewServe()
{
    if (_shade > 0.0f) {
        _shade = 1.0f;
        HideGrey(0.4f);
    }
}

void GreyShade::FadeTo(float target, float seconds)
{
    _target = target;
    _time = Time::Now();
    _speed = seconds > 0.0f ? 1.0f / seconds : 0.0f;
    if (seconds <= 0.0f) {
        _shade = target;
    }
}

void GreyShade::Paint(Painter& painter)
{
    _shade = MoveTowards(_shade, _target, _speed * (Time::Now() - std::exchange(_time, Time::Now())));
    float shade = _shade * _shade * _shade * _shade; // hardly any at first: a winner's joy stays in sight
    RenderSettings::Current().blur = shade;
    if (shade > 0.0f) {
        painter.Fill({0.0f, 0.0f, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())},
                     {Grey.r, Grey.g, Grey.b, Grey.a * shade});
    }
}

} // namespace Orvanne::Kestrune
