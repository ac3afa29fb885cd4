#pragma once

#include "engine/runtime/Event.h"
#include "game/match/rules/IMatchPresentation.h"

namespace Orvanne {
class Painter;
}

namespace Orvanne::Kestrune {

/// The blurred court and the grey over it between two points, under which the players take their places for the next
/// serve.
class GreyShade final : public IMatchPresentation
{
public:
    GreyShade();

    bool IsCameraCloseUpInProgress() const override;
    void ShowGrey(float seconds) override { FadeTo(1.0f, seconds); }
    void HideGrey(float seconds) override { FadeTo(0.0f, seconds); }

private:
    void OnNewServe();
    void FadeTo(float target, float seconds);
    void Paint(Painter& painter);

    float _shade = 0.0f;
    float _target = 0.0f;
    /// A second.
    float _speed = 0.0f;
    /// When it was last told or painted: not every frame is.
    float _time = 0.0f;
    Subscription _paint;
    Subscription _serves;
};

} // namespace Orvanne::Kestrune
