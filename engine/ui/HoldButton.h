#pragma once

#include "engine/ui/Button.h"

namespace Orvanne {

/// A button that can be held: once after a while, or again and again for as long as the finger stays. A hold is no
/// click.
///
///     "HoldButton": { "after": 1, "every": 0.1, "quickens": 2, "Held": "OnMore" }
///
/// With `quickens` large numbers are reached too: after so many seconds it counts ten times, then a hundred times each.
class HoldButton final : public Button
{
public:
    static void Describe(Fields& fields);

    Event<> Held;

    void Frame() override;
    bool Press(const Touch& touch) override;
    void Release(const Touch& touch, bool isClick) override;

private:
    float _holdSeconds = 1.0f;
    /// 0: once.
    float _repeatSeconds = 0.0f;
    float _quickenSeconds = 0.0f;
    float _began = 0.0f;
    float _next = 0.0f;
    bool _isWaiting = false;
    bool _wasHeld = false;
};

} // namespace Orvanne
