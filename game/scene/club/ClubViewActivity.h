#pragma once

#include "game/scene/club/ClubPerson.h"

namespace Orvanne::Kestrune {

/// What the player and his coach do in the club while he looks at it. Others rest, and read the board.
enum class ClubViewActivities
{
    WarmUp,
    BaseLineTalk,
    ServeTraining,
    ShotTraining
};

struct ClubViewActivity
{
    ClubViewActivities Type;
    ClubPerson::Activity Player;
    ClubPerson::Activity Coach;

    static const ClubViewActivity& Of(ClubViewActivities type);
    /// He trains what he has got better in last, or talks a little.
    static const ClubViewActivity& Choose();
};

} // namespace Orvanne::Kestrune
