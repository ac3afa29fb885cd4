#pragma once

namespace Orvanne::Kestrune {

class Call;

/// Notes the player's places among all and in his country, once his rating is good enough for the rankings.
void UpdateRankings(Call& call);

} // namespace Orvanne::Kestrune
