#pragma once

#include "engine/graphics/Screen.h"

namespace Orvanne::Tools {

/// For so long the screen is that of a phone whose camera covers `hole` pixels at its upper end, however it is held;
/// lying, it leaves as much free on both sides. At the lower edge lies the line that one swipes to leave the game.
inline Subscription CoverCorners(int hole)
{
    auto cover = [hole = static_cast<float>(hole)] {
        auto width = static_cast<float>(Screen::Width());
        auto height = static_cast<float>(Screen::Height());
        Rect area = Screen::IsPortrait() ? Rect{0.0f, 0.7f * hole, width, height - 1.7f * hole}
                                         : Rect{hole, 0.45f * hole, width - 2.0f * hole, height - 0.45f * hole};
        if (area != Screen::SafeArea()) {
            Screen::SetSafeArea(area);
        }
    };
    if (hole == 0) {
        return {};
    }
    cover();
    return Screen::Resized_E.Add(cover);
}

} // namespace Orvanne::Tools
