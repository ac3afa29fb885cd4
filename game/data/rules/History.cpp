/*
 * Records finished tournaments, leagues and matches in the player's data and reads them back.
 * Tournament and league results go through Remember into lists with the newest last, then raise
 * cup counts and levels before UpdateTrophies runs. Matches are kept newest first, and one
 * registered again only updates its recording. GetLeagueCupLevel and CountAvailableHighlights read
 * what was stored.
 */
#include "game/data/rules/History.h"

#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

constexpr size_t KeptResults = 10;

template <class T>
void Remember(std::vector<T>& results, const T& result)
{
    results.push_back(result);
    // At most one is removed for each one added, the oldest at the front.
    if (results.size() > KeptResults) {
        results.erase(results.begin());
    }
}

} // namespace

void RegisterLastTournament(PlayerData& player, const TournamentResult& result, const GameData& data)
{
    Remember(player.LastTournaments, result);
    bool isGold = result.Position == 1;
    // Third place and below, or a tournament that the tables don't hold, stay in the list but earn
    // no cup.
    if ((!isGold && result.Position != 2) || !data.Tournaments.FindScheduledTournament(result.ScheduledTournamentId)) {
        return;
    }
    TournamentCups& cups = player.Statistics.Tournaments.GetStatsForTournament(result.ScheduledTournamentId);
    // A reference, so that the best level is written back to the cup chosen here.
    int32_t& level = isGold ? cups.GoldLevel : cups.SilverLevel;
    ++(isGold ? cups.GoldCups : cups.SilverCups);
    (isGold ? cups.GoldTimestamp : cups.SilverTimestamp) = result.EndTime;
    level = std::max(level, result.Level);
    player.UpdateTrophies(data);
}

void RegisterLastLeague(PlayerData& player, const LeagueResult& league, const GameData& data)
{
    // The first day identifies a league. The check comes before Remember and the cup, so a
    // repeated report changes nothing.
    if (std::any_of(player.LastLeagues.begin(), player.LastLeagues.end(),
                    [&](const LeagueResult& known) { return known.FirstDayUS == league.FirstDayUS; })) {
        return;
    }
    Remember(player.LastLeagues, league);
    auto addCup = [&](int32_t& total, int32_t& level) {
        ++total;
        level = std::max(level, league.Level);
    };
    PlayerStatistics& statistics = player.Statistics;
    switch (league.Place) {
    case 1:
        addCup(statistics.TotalGoldCups, statistics.GoldCupLevel);
        break;
    case 2:
        addCup(statistics.TotalSilverCups, statistics.SilverCupLevel);
        break;
    case 3:
        addCup(statistics.TotalBronzeCups, statistics.BronzeCupLevel);
        break;
    }
    player.UpdateTrophies(data);
}

void RegisterLastMatch(PlayerData& player, std::shared_ptr<LeagueFixtures> fixture)
{
    if (fixture->id.empty()) {
        return;
    }
    auto takeRecording = [&fixture](LeagueFixtures& known) {
        known.GameFileID = fixture->GameFileID;
        known.replayUrl = fixture->replayUrl;
        known.GameVersion = fixture->GameVersion;
    };
    // The running league or tournament may hold its own object for this match, so it is updated
    // apart from the list.
    if (auto known = FindFixture(player, fixture->id)) {
        takeRecording(*known);
    }
    auto& matches = player.Statistics.LastMatches;
    auto known =
        std::find_if(matches.begin(), matches.end(), [&](const auto& match) { return match->id == fixture->id; });
    if (known != matches.end()) {
        takeRecording(**known);
        return;
    }
    matches.insert(matches.begin(), std::move(fixture));
    // The newest stands in front, so cutting the tail drops the oldest; min keeps resize from
    // adding null entries.
    matches.resize(std::min(matches.size(), KeptResults));
}

int CountAvailableHighlights(const PlayerData& player)
{
    auto matches = player.LastMatches();
    return static_cast<int>(
        std::count_if(matches.begin(), matches.end(), [](const auto& match) { return match->IsRecordingAvailable(); }));
}

// The tournament is searched before the league. Its fixture is the stored object itself, which
// lets RegisterLastMatch write the recording into it.
std::shared_ptr<LeagueFixtures> FindFixture(const PlayerData& player, std::string_view id)
{
    for (const auto& fixture : player.ActiveTournamentData.Fixtures) {
        if (fixture->id == id) {
            return fixture;
        }
    }
    return player.CurrentLeague ? player.CurrentLeague->FindFixture(id) : nullptr;
}

int GetLeagueCupLevel(const PlayerData& player, int place)
{
    if (player.LastLeagues.empty()) {
        return 0;
    }
    const PlayerStatistics& statistics = player.Statistics;
    // The unused first entry lets the place serve as the index.
    int levels[] = {0, statistics.GoldCupLevel, statistics.SilverCupLevel, statistics.BronzeCupLevel};
    int level = place >= 1 && place <= 3 ? levels[place] : 0;
    if (level > 0) {
        return level;
    }
    // Without a stored cup level the best kept result of that place counts, and failing that the
    // current league level. An empty optional is less than any value, so the first match replaces
    // it.
    std::optional<int> best;
    for (const LeagueResult& league : player.LastLeagues) {
        if (league.Place == place) {
            best = std::max(best, std::optional<int>(league.Level));
        }
    }
    return best.value_or(player.LeagueLevel);
}

std::shared_ptr<LeagueFixtures> ConvertHighlightInfoToFixture(const MatchHighlightInfo& highlight,
                                                              const PlayerData& player)
{
    auto fixture = std::make_shared<LeagueFixtures>(highlight.Opponent.Id, player.ID, MatchTypes::League);
    fixture->TopPlayer = highlight.Opponent.ToPlayerData(GameData::Instance());
    fixture->status = FixtureState::Played;
    fixture->done = true;
    fixture->IsAgentMatch = true;
    fixture->replayUrl = highlight.RecordUrl;
    fixture->GameVersion = highlight.GameVersion;
    // The opponent was passed as the first player, so score_0 is his and score_1 the agent's.
    fixture->score_0 = fixture->Stats.BottomPlayer.Points = highlight.OpponentScore;
    fixture->score_1 = fixture->Stats.TopPlayer.Points = highlight.AgentScore;
    return fixture;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
