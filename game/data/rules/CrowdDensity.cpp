#include "game/data/rules/CrowdDensity.h"

#include "engine/math/Random.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

float GetDensity(float progress, UniformRandom& random)
{
    constexpr float fewest = 0.45f;
    float most = random.Range(0.95f, 1.0f);
    return fewest + (most - fewest) * std::min(progress * progress, 1.0f);
}

/// From the first round to the last one, 0 to 1.
float GetProgress(int day, int steps)
{
    return steps > 0 ? Clamp01(static_cast<float>(day - 1) / static_cast<float>(steps)) : 0.0f;
}

/// 0 when no match is left.
float GetLeagueProgress(const PlayerData& player, int steps)
{
    auto fixture = player.CurrentLeague ? player.CurrentLeague->GetNextFixture(player.ID) : nullptr;
    return fixture ? GetProgress(fixture->day, steps) : 0.0f;
}

float GetTournamentProgress(const PlayerData& player, const GameData& data, int stepsLess)
{
    auto scheduled = GetActiveTournament(player, data);
    auto fixture = GetNextTournamentFixture(player);
    return scheduled && scheduled->Tournament && fixture
               ? GetProgress(fixture->day, scheduled->Tournament->Rounds - stepsLess)
               : 0.0f;
}

} // namespace

float GetCrowdDensity(const PlayerData& player, const GameData& data, UniformRandom& random)
{
    constexpr int leagueDays = 9;
    bool isInTournament = IsJoinedTournament(player);
    return GetDensity(isInTournament ? GetTournamentProgress(player, data, 0) : GetLeagueProgress(player, leagueDays),
                      random);
}

float GetLeagueCrowdDensity(const PlayerData& player, UniformRandom& random)
{
    constexpr int daysBeforeTheLast = 8;
    return GetDensity(GetLeagueProgress(player, daysBeforeTheLast), random);
}

float GetTournamentCrowdDensity(const PlayerData& player, const GameData& data, UniformRandom& random)
{
    return GetDensity(GetTournamentProgress(player, data, 1), random);
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
