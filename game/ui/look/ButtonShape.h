#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"

namespace Orvanne::Kestrune {

/// How buttons look: round at their ends, with a hard lower edge, and as a ball with seams where they are the one thing
/// to hit. It answers the button of its element: goes down under the finger, grows a little under the mouse, pales when
/// disabled, and its seams turn while something is being done. When nobody has touched the screen for a while, a light
/// runs across the ball.
class ButtonShape final : public Graphic
{
public:
    static void Describe(Fields& fields);

    Color Fill = Color::White();
    Color Edge = Color::Clear();
    float EdgeHeight = 4.0f;
    Color Line = Color::Clear();
    float LineWidth = 0.0f;
    /// Across; 0 for a button that is no ball.
    float SeamSize = 0.0f;
    float SeamWidth = 5.0f;
    /// How far outside of each end the middle of its seam lies.
    float SeamDistance = 26.0f;
    /// Degrees by which the seams are turned.
    float SeamAngle = 0.0f;

    /// Taps are ignored until it is over.
    void SetWorking(bool isWorking);

    void Enabled() override;
    void Disabled() override;
    void Frame() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    Button::State State() const;
    void ShowState();
    void OnPointer() { _rest = 0.0f; }
    void PaintLight(Painter& painter, const class Capsule& body, const Surface& surface) const;
    void PaintSeams(Painter& painter, const class Capsule& body, const Surface& surface) const;

    float _pressed = 0.0f;
    float _hovered = 0.0f;
    float _turn = 0.0f;
    /// Seconds since the last touch.
    float _rest = 0.0f;
    bool _isWorking = false;
    bool _isPale = false;
};

} // namespace Orvanne::Kestrune
