#pragma once

#include "engine/math/Vector3.h"
#include "game/match/animation/MovementState.h"

namespace Orvanne::Kestrune {

/// The measures of a shot's animation that planners and clips share.
struct ShotAnimation
{
    MovementState State = MovementState::None;
    Vector3 Shift;             // from the start to the point of contact, seen facing the net
    float HitEnd = 0.0f;       // seconds at its own speed until the character may go
    float Speed = 1.0f;        // the clip's playback speed
    float FullDuration = 0.0f; // of the clip at speed 1, where a curve steers the speed

    /// An empty record for what is no shot.
    static const ShotAnimation& Of(MovementState state);
};

} // namespace Orvanne::Kestrune
