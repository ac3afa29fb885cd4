/*
 * Finds players and matches in a league and works out its standings. The searches are linear, take
 * the first hit in stored order and give null when there is none. BuildLeaderboard recounts
 * everything from Fixtures, so a changed result shows only after another call.
 */
#include "game/data/profile/League.h"

#include "engine/data/Format.h"
#include "game/data/profile/LeagueFixtures.h"

#include <algorithm>
#include <cmath>

namespace Orvanne::Kestrune {

bool LeaguePlayer::operator<(const LeaguePlayer& other) const
{
    // Wins and points are negated so that more comes first, while time stays ascending: 3 wins, 21
    // points and 900 seconds stand before 3, 21 and 950.
    return std::tuple(-leagueWins, -Score, TotalMatchDurationSeconds) <
           std::tuple(-other.leagueWins, -other.Score, other.TotalMatchDurationSeconds);
}

const LeaguePlayer* League::FindLeaguePlayer(std::string_view playerId) const
{
    auto found = std::find_if(LeaguePlayers.begin(), LeaguePlayers.end(),
                              [&](const LeaguePlayer& player) { return player.ID == playerId; });
    return found == LeaguePlayers.end() ? nullptr : &*found;
}

std::shared_ptr<PlayerData> League::FindPlayerData(std::string_view playerId) const
{
    const LeaguePlayer* player = FindLeaguePlayer(playerId);
    return player ? player->PlayerData : nullptr;
}

std::shared_ptr<LeagueFixtures> League::FindFixture(std::string_view id) const
{
    auto found = std::find_if(Fixtures.begin(), Fixtures.end(), [&](const auto& fixture) { return fixture->id == id; });
    return found == Fixtures.end() ? nullptr : *found;
}

std::shared_ptr<LeagueFixtures> League::FindFixture(int day, std::string_view playerId) const
{
    auto found = std::find_if(Fixtures.begin(), Fixtures.end(), [&](const auto& fixture) {
        return fixture->day == day && fixture->playerID_0 == playerId;
    });
    return found == Fixtures.end() ? nullptr : *found;
}

std::shared_ptr<LeagueFixtures> League::GetNextFixture(std::string_view playerId) const
{
    auto next = std::find_if(Fixtures.begin(), Fixtures.end(), [&](const auto& fixture) {
        return fixture->status == FixtureState::NotPlayed && fixture->playerID_0 == playerId;
    });
    return next == Fixtures.end() ? nullptr : *next;
}

// A float holds 24 significant bits, so a present-day millisecond time is rounded to a multiple of
// 131072 before the division. Integers or doubles could give a neighbouring number and so another
// id.
std::string League::SeasonId() const
{
    // The server counts with floats too.
    return Format("{0}.{1}", ID,
                  static_cast<int64_t>(std::nearbyint(static_cast<float>(StartSeasonTimestamp) / 100000.0f)));
}

bool League::IsPlayer0WonFixture(const LeagueFixtures& fixture)
{
    // 7:5 and 10:8 are wins; 7:6 and 6:0 aren't.
    return fixture.IsPlayed() && fixture.score_0 >= 7 && fixture.score_0 - fixture.score_1 >= 2;
}

void League::BuildLeaderboard()
{
    for (LeaguePlayer& player : LeaguePlayers) {
        // Keeps the id and the profile but zeroes the counts, so that a second call doesn't add
        // the same matches twice.
        player = {player.ID, player.PlayerData};
        for (const auto& fixture : Fixtures) {
            bool isFirst = fixture->playerID_0 == player.ID;
            if (!fixture->IsPlayed() || (!isFirst && fixture->playerID_1 != player.ID)) {
                continue;
            }
            int own = isFirst ? fixture->score_0 : fixture->score_1;
            int other = isFirst ? fixture->score_1 : fixture->score_0;
            ++player.leagueGames;
            player.TotalMatchDurationSeconds += fixture->matchTime;
            // Points alone decide here, unlike in IsPlayer0WonFixture, so 3:1 is a win too. After
            // 7:5 the winner's Score grows by 7 and the loser's by nothing.
            if (own > other) {
                ++player.leagueWins;
                player.Score += own;
            } else {
                ++player.leagueLoses;
            }
        }
    }
    // This moves the players, so a pointer from FindLeaguePlayer may show another one afterwards.
    std::stable_sort(LeaguePlayers.begin(), LeaguePlayers.end());
    int position = 0;
    for (LeaguePlayer& player : LeaguePlayers) {
        player.Position = ++position;
    }
}

} // namespace Orvanne::Kestrune
