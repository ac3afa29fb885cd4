/*
 * Gives both sides the same beginner's skills, for matches that don't tell their own.
 */
#include "game/match/ball/IBallMatch.h"

#include "game/data/profile/PlayerSkills.h"

namespace Orvanne::Kestrune {

const PlayerSkills& IBallMatch::GetFinalSkills(PlayerCourtSides side) const
{
    static ProcessState<PlayerSkills> beginner;
    return *beginner;
}

} // namespace Orvanne::Kestrune
