/*
 * Works out from a stored match who won, what score to show and whether its recording is kept, and
 * binds the members to their document keys. In an agent match the player has the top side, so the
 * victory test and the score text swap the sides.
 */
#include "game/data/profile/LeagueFixtures.h"

#include "engine/data/Fields.h"
#include "engine/data/Format.h"

namespace Orvanne::Kestrune {

bool LeagueFixtures::IsVictory() const
{
    // With the agent playing, a top win gives false != true and counts as a victory; otherwise a
    // bottom win does.
    return IsBottom(Stats.WinSide()) != IsAgentMatch;
}

bool LeagueFixtures::IsLost() const
{
    return Stats.BottomPlayer.Points < Stats.TopPlayer.Points;
}

std::string LeagueFixtures::ScoreString() const
{
    int bottom = Stats.FullGame ? Stats.SetBottomPlayerScore() : score_0;
    int top = Stats.FullGame ? Stats.SetTopPlayerScore() : score_1;
    // His own first, wherever he stood.
    return IsAgentMatch ? Format("{0} : {1}", top, bottom) : Format("{0} : {1}", bottom, top);
}

void LeagueFixtures::DropOldReplay()
{
    constexpr int lastIncompatible = 89;
    // Version 89 loses its recording and 90 keeps it. A match without a version keeps it too.
    if (GameVersion && *GameVersion <= lastIncompatible) {
        replayUrl.clear();
    }
}

void LeagueFixtures::Describe(Fields& fields)
{
    using Fixture = LeagueFixtures;
    fields("id", &Fixture::id);
    fields("playerID_0", &Fixture::playerID_0);
    fields("playerID_1", &Fixture::playerID_1);
    fields("day", &Fixture::day);
    fields("status", &Fixture::status);
    fields("score_0", &Fixture::score_0);
    fields("score_1", &Fixture::score_1);
    fields("GameFileID", &Fixture::GameFileID);
    fields("replayUrl", &Fixture::replayUrl);
    fields("matchTime", &Fixture::matchTime);
    fields("PlayedType", &Fixture::PlayedType);
    fields("MType", &Fixture::MType);
    fields("Stats", &Fixture::Stats);
    fields("Ver", &Fixture::GameVersion);
    fields("done", &Fixture::done);
    fields("playerRating", &Fixture::PlayerRating);
}

} // namespace Orvanne::Kestrune
