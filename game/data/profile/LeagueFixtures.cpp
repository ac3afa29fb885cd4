#include "game/data/profile/LeagueFixtures.h"

#include "engine/data/Format.h"

namespace Orvanne::Kestrune {

bool LeagueFixtures::IsVictory() const
{
    return IsBottom(Stats.WinSide()) != IsAgentMatch;
}

bool LeagueFixtures::IsLost() const
{
    return Stats.BottomPlayer.Points < Stats.TopPlayer.Points;
}

std::string LeagueFixtures::ScoreString() const
{
    return Stats.FullGame ? Format("{0} : {1}", Stats.SetBottomPlayerScore(), Stats.SetTopPlayerScore())
                          : Format("{0} : {1}", score_0, score_1);
}

void LeagueFixtures::DropOldReplay()
{
    constexpr int lastIncompatible = 89;
    if (GameVersion && *GameVersion <= lastIncompatible) {
        replayUrl.clear();
    }
}

} // namespace Orvanne::Kestrune
