#include "game/match/ball/IBallMatch.h"

#include "engine/runtime/ProcessState.h"
#include "game/data/PlayerSkills.h"

namespace Orvanne::Kestrune {

namespace {

struct Place
{
    std::shared_ptr<IBallMatch> match = std::make_shared<IBallMatch>();
};

Place& CurrentPlace()
{
    static ProcessState<Place> place;
    return *place;
}

} // namespace

IBallMatch& IBallMatch::Current()
{
    return *CurrentPlace().match;
}

void IBallMatch::SetCurrent(std::shared_ptr<IBallMatch> match)
{
    CurrentPlace().match = match ? std::move(match) : std::make_shared<IBallMatch>();
}

const PlayerSkills& IBallMatch::GetFinalSkills(PlayerCourtSides side) const
{
    static ProcessState<PlayerSkills> beginner;
    return *beginner;
}

} // namespace Orvanne::Kestrune
