#pragma once

#include "engine/graphics/Screen.h"
#include "engine/testing/TestWorld.h"
#include "game/devtools/Newcomer.h"
#include "game/session/PracticeMatch.h"
#include "game/ui/look/FocusRing.h"

#include <functional>

namespace Orvanne::Kestrune {

/// A court, and somebody who is taught on it. What he does wrong may be reported.
struct TaughtNewcomer
{
    explicit TaughtNewcomer(int seed, const Newcomer::Manner& manner = {}) : Player(seed, manner)
    {
        Screen::SetSize(1080, 2160);
        FocusRing::Begin();
        PracticeMatch::Enter("Summer");
    }
    ~TaughtNewcomer() { World.TakeReports(); }

    /// False when he is still there after a quarter of an hour.
    bool PlayUntil(const std::function<bool()>& isOver)
    {
        constexpr int longest = 30 * 60 * 15;
        for (int i = 0; i < longest && !isOver(); ++i) {
            Player.Frame(Frame);
            World.Advance(Frame);
        }
        return isOver();
    }

    static constexpr float Frame = 1.0f / 30.0f;
    TestWorld World;
    Newcomer Player;
};

} // namespace Orvanne::Kestrune
