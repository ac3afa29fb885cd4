#pragma once

#include <string_view>

namespace Orvanne::Kestrune {

class Call;

/// Regions where enough people live have a ranking of their own.
bool HasOwnRanking(Call& call, std::string_view region);

/// Notes the player's places among all and in his country, once his rating is good enough for the rankings.
void UpdateRankings(Call& call);

} // namespace Orvanne::Kestrune
