/*
 * Turns the stage of a competition into how full the stands are. An active tournament decides
 * before the league; either way the day of the player's next fixture and the number of rounds go
 * through GetProgress, and GetDensity makes the result a density with one random draw for its
 * upper end.
 */
#include "game/data/rules/CrowdDensity.h"

#include "engine/math/Random.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

float GetDensity(float progress, UniformRandom& random)
{
    constexpr float fewest = 0.45f;
    float most = random.Range(0.95f, 1.0f);
    // Squaring keeps the early rounds emptier: day 5 of 9 is progress 0.5, squared 0.25, which
    // gives 0.45 + 0.25 * (0.5 to 0.55), about 0.58.
    return fewest + (most - fewest) * std::min(progress * progress, 1.0f);
}

/// From the first round to the last one, 0 to 1; 0 when no match is left.
float GetProgress(const std::shared_ptr<LeagueFixtures>& next, int rounds)
{
    // Days count from 1, and a single round would divide by zero.
    return next && rounds > 1 ? Clamp01(static_cast<float>(next->day - 1) / static_cast<float>(rounds - 1)) : 0.0f;
}

} // namespace

float GetCrowdDensity(const PlayerData& player, const GameData& data, UniformRandom& random)
{
    return GetActiveTournament(player, data) ? GetTournamentCrowdDensity(player, data, random)
                                             : GetLeagueCrowdDensity(player, random);
}

float GetLeagueCrowdDensity(const PlayerData& player, UniformRandom& random)
{
    constexpr int days = 9;
    auto next = player.CurrentLeague ? player.CurrentLeague->GetNextFixture(player.ID) : nullptr;
    return GetDensity(GetProgress(next, days), random);
}

float GetTournamentCrowdDensity(const PlayerData& player, const GameData& data, UniformRandom& random)
{
    auto scheduled = GetActiveTournament(player, data);
    int rounds = scheduled && scheduled->Tournament ? scheduled->Tournament->Rounds : 0;
    return GetDensity(GetProgress(GetNextTournamentFixture(player), rounds), random);
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
