#pragma once

#include "game/ui/framework/RaycastFilter.h"

#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

/// The match waits until the player does what the hand shows: meanwhile his fingers reach the court, the buttons in its
/// corner, and the windows behind them.
class [[nodiscard]] OnlyCourt
{
public:
    OnlyCourt();
    /// He has tried again and again, and gets on all the same.
    bool HasTriedInVain() const { return _tries >= 3; }

private:
    void Let(SceneObject& object);

    std::vector<std::unique_ptr<RaycastFilter::Mark>> _marks;
    Subscription _windows;
    Subscription _gestures;
    int _tries = 0;
};

} // namespace Orvanne::Kestrune
