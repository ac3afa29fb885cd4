#pragma once

#include "game/match/ball/Area.h"
#include "game/ui/framework/RaycastFilter.h"

#include <memory>
#include <optional>
#include <vector>

namespace Orvanne::Kestrune {

struct CourtTouchingEventArgs;

/// The match waits until the player does what the hand shows: meanwhile his fingers reach the court, the buttons in its
/// corner, and the windows behind them.
class [[nodiscard]] OnlyCourt
{
public:
    /// `part`: only there; none is all of it.
    explicit OnlyCourt(std::optional<Area> part = std::nullopt);
    /// He has tried again and again, and gets on all the same.
    bool HasTriedInVain() const { return _tries >= 3; }

private:
    void Let(SceneObject& object);
    void OnCourtTouching(CourtTouchingEventArgs& touch);

    std::optional<Area> _part;
    std::vector<std::unique_ptr<RaycastFilter::Mark>> _marks;
    Subscription _windows;
    Subscription _gestures;
    Subscription _fingers;
    Subscription _thumbs;
    /// Wherever: what lies over the court takes some.
    int _tries = 0;
};

} // namespace Orvanne::Kestrune
