#pragma once

#include "game/data/tables/LeagueInfo.h"

namespace Orvanne::Kestrune {

/// The league tables of the balance versions, lowest league first. New accounts have version 2; those of the first
/// version keep theirs.
struct LeaguesContainer
{
    ContentList<LeagueInfo> Leagues;
    ContentList<LeagueInfo> Leagues_V2;

    const ContentList<LeagueInfo>& GetLeague(int balanceVersion) const
    {
        return balanceVersion < 2 ? Leagues : Leagues_V2;
    }
};

} // namespace Orvanne::Kestrune
