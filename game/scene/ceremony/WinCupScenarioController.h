#pragma once

#include "engine/runtime/Routine.h"
#include "game/match/rules/JudgeEventArgs.h"

namespace Orvanne::Kestrune {

/// After a final: the player lifts the cup, or holds the plate of the second, while the camera flies in, fireworks burn
/// and the whole stadium stands.
class WinCupScenarioController
{
public:
    /// There is something to hand over.
    static bool IsDue(const MatchEndEventArgs& args);
    /// Ends under a black screen that is fading away. Eight seconds, or until the player touches the screen.
    static Routine ShowWinCupScenarioCoroutine(MatchEndEventArgs args);
    static void Interrupt();
};

} // namespace Orvanne::Kestrune
