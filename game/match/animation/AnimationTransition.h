#pragma once

#include "game/terms/PlayerCourtSides.h"

namespace Orvanne::Kestrune {

/// One cross-fade of a character, complete enough to be played again.
struct AnimationTransition
{
    PlayerCourtSides CourtSide = PlayerCourtSides::BottomPlayer;
    int StateNameHash = 0;
    float TransitionDuration = 0.0f;
    /// Where the new state starts: a fraction of its round.
    float TransitionOffset = 0.0f;
    /// The animator must take it in at once.
    bool IsNeedAfterTranistionUpdate = false;
    /// The upper body blends over in its own time; below 0 it goes with the rest.
    float TransitionDurationTop = -1.0f;
};

} // namespace Orvanne::Kestrune
