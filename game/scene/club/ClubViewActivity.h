#pragma once

#include "game/scene/club/ClubPerson.h"

namespace Orvanne::Kestrune {

/// What the player and his coach do in the club while he looks at it. The last two only developers choose.
enum class ClubViewActivities
{
    WarmUp,
    BaseLineTalk,
    AdspaceBanners,
    ServeTraining,
    ShotTraining,
    LeagueBoardTalk,
    BothSitting,
    ServeSimulation,
    BenchAndBoard,
    PreLeagueScenario,
    MergePlayAnimationsTest
};

struct ClubViewActivity
{
    ClubViewActivities Type;
    ClubPerson::Activity Player;
    ClubPerson::Activity Coach;
    /// From where it is seen: `CameraController::SetClubView`.
    const char* View = "";

    static const ClubViewActivity& Of(ClubViewActivities type);
    /// He trains what he has got better in last; otherwise every evening is a little different.
    static const ClubViewActivity& Choose();
};

} // namespace Orvanne::Kestrune
