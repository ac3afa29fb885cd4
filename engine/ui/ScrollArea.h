#pragma once

#include "engine/ui/TouchTarget.h"

namespace Orvanne {

/// A window onto a longer element, its only child that is not apart: fingers push it on with momentum, and it gives a
/// little at its ends.
class ScrollArea final : public TouchTarget
{
public:
    static void Describe(Fields& fields);

    /// From the beginning, in points.
    float Position() const { return _position; }
    void SetPosition(float position);
    /// As far as it goes.
    float Range() const;
    /// 0 at the beginning, 1 at the end.
    float Fraction() const { return Range() > 0.0f ? _position / Range() : 0.0f; }
    /// Glides there.
    void ScrollTo(float position);
    /// As little as possible, until the element is seen.
    void Show(const Box& element);
    void Stop();
    bool IsSideways() const { return _isSideways; }
    bool IsMoving() const { return _isDragged || _velocity != 0.0f || _target; }

    /// Whenever the position changes.
    Event<> Scrolled;

    void Frame() override;
    bool BeginDrag(const Touch& touch) override;
    void Drag(const Touch& touch) override;
    void EndDrag(const Touch& touch) override;
    bool Intercept(const Touch& touch) override;
    bool Wheel(const Touch& touch, Vector2 notches) override;

private:
    Box* Content() const;
    float Along(Vector2 way) const { return _isSideways ? -way.x : way.y; }
    void Move(float position);

    bool _isSideways = false;
    float _position = 0.0f;
    float _velocity = 0.0f;
    float _dragPosition = 0.0f;
    float _lastPosition = 0.0f;
    std::optional<float> _target;
    bool _isDragged = false;
};

} // namespace Orvanne
