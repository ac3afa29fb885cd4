/*
 * Decides which tournaments a player sees and when he can play them, records finished
 * competitions, and derives how full the stands are. Schedules come from the game tables and
 * personal waiting times from the player; the time functions combine both. Finished tournaments
 * and leagues go into short histories first, then into lasting cup counts, and the trophies are
 * updated last. Crowd density takes the next unplayed fixture's day, turns it into progress from 0
 * to 1, and squares that.
 */
#include "game/data/rules/Competitions.h"

#include "engine/data/Format.h"
#include "engine/math/Random.h"
#include "game/data/GameData.h"
#include "game/data/League.h"
#include "game/data/LeagueFixtures.h"
#include "game/data/PlayerData.h"
#include "game/data/rules/Entitlements.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

// Shared by the histories of tournaments, leagues and matches.
constexpr size_t KeptResults = 10;

// Appends, so the oldest result is at the front. One is added per call, so one erase is enough to
// keep the limit.
template <class T>
void Remember(std::vector<T>& results, const T& result)
{
    results.push_back(result);
    if (results.size() > KeptResults) {
        results.erase(results.begin());
    }
}

float GetDensity(float progress, UniformRandom& random)
{
    constexpr float fewest = 0.45f;
    float most = random.Range(0.95f, 1.0f);
    // The square keeps early rounds thin: progress 0.5 counts as 0.25, which gives 0.575 to 0.5875
    // depending on the draw. At progress 0 the draw has no effect and the result is 0.45.
    return fewest + (most - fewest) * std::min(progress * progress, 1.0f);
}

/// From the first round to the last one, 0 to 1.
float GetProgress(int day, int steps)
{
    // Day 5 with 8 steps gives 4 / 8 = 0.5. Without steps the result is 0, which also avoids a
    // division by zero.
    return steps > 0 ? Clamp01(static_cast<float>(day - 1) / static_cast<float>(steps)) : 0.0f;
}

/// 0 when no match is left.
float GetLeagueProgress(const PlayerData& player, int steps)
{
    auto fixture = player.CurrentLeague ? player.CurrentLeague->GetNextFixture(player.ID) : nullptr;
    return fixture ? GetProgress(fixture->day, steps) : 0.0f;
}

// stepsLess says which day counts as full. With 5 rounds, the last one gives 4 / 5 for 0, and 4 /
// 4 for 1.
float GetTournamentProgress(const PlayerData& player, const GameData& data, int stepsLess)
{
    auto scheduled = GetActiveTournament(player, data);
    auto fixture = GetNextTournamentFixture(player);
    return scheduled && scheduled->Tournament && fixture
               ? GetProgress(fixture->day, scheduled->Tournament->Rounds - stepsLess)
               : 0.0f;
}

} // namespace

bool IsJoinTournamentUnlocked(const PlayerData& player, const GameData& data, int64_t now)
{
    return HasAllTournaments(player, now) || data.JoinTournament.Requirements.Check(player);
}

std::vector<std::shared_ptr<const TournamentScheduleRecord>> GetVisibleTournaments(const PlayerData& player,
                                                                                   const GameData& data, int64_t now)
{
    bool hasAll = HasAllTournaments(player, now);
    bool isPro = data.JoinTournamentPro.Requirements.Check(player);
    std::vector<TournamentsData::Record> visible;
    // Who has all tournaments gets the unlocked schedule in its own order, as the sort below is
    // skipped for him. The pro requirement still applies to him.
    for (const auto& scheduled : hasAll ? data.Tournaments.UnlockedSchedule() : data.Tournaments.Schedule()) {
        if (scheduled->IsVisible(now) && (isPro || !scheduled->Tournament->IsPro)) {
            visible.push_back(scheduled);
        }
    }
    if (!hasAll) {
        // Tuples compare field by field: false sorts before true, so completed ones go last, then
        // come waiting time and difficulty. The Id settles ties, so the order does not depend on
        // the input. The string_view points into the record, which outlives the comparison.
        auto place = [&](const TournamentScheduleRecord& scheduled) {
            return std::tuple(IsTournamentCompleted(player, scheduled),
                              GetTimeToTournamentStart(player, scheduled, now), scheduled.Tournament->Difficulty,
                              std::string_view(scheduled.Id));
        };
        std::sort(visible.begin(), visible.end(), [&](const auto& a, const auto& b) { return place(*a) < place(*b); });
    }
    return visible;
}

bool IsJoinedTournament(const PlayerData& player)
{
    return !player.ActiveTournamentData.CurrentTournament.empty();
}

std::shared_ptr<const TournamentScheduleRecord> GetActiveTournament(const PlayerData& player, const GameData& data)
{
    return data.Tournaments.FindScheduledTournament(player.ActiveTournamentData.CurrentTournament);
}

std::shared_ptr<LeagueFixtures> GetNextTournamentFixture(const PlayerData& player)
{
    const auto& fixtures = player.ActiveTournamentData.Fixtures;
    auto next = std::find_if(fixtures.begin(), fixtures.end(), [](const auto& fixture) { return !fixture->IsPlayed(); });
    return next == fixtures.end() ? nullptr : *next;
}

bool IsTournamentExpired(const PlayerData& player, int64_t now)
{
    int64_t end = player.ActiveTournamentData.EndTime;
    // An end of -1 means no end, and 0 or less does not expire. At the exact end time he is still
    // in time; one millisecond later he is not.
    return IsJoinedTournament(player) && end > 0 && end < now;
}

int64_t GetTournamentDuration(const PlayerData& player, int64_t now)
{
    int64_t end = player.ActiveTournamentData.EndTime;
    if (!IsJoinedTournament(player)) {
        return 0;
    }
    // The -1 has to be told apart before subtracting, or an endless tournament would come out as
    // 0.
    return end == -1 ? -1 : std::max(end - now, int64_t{0});
}

bool IsTournamentStarted(const PlayerData& player, const TournamentScheduleRecord& scheduled, int64_t now)
{
    return GetTimeToTournamentStart(player, scheduled, now) == 0;
}

int64_t GetTimeToTournamentStart(const PlayerData& player, const TournamentScheduleRecord& scheduled, int64_t now)
{
    const auto& nextTimes = player.Currency.NextTournamentTimes;
    auto next = nextTimes.find(scheduled.Id);
    // Before the common opening the schedule counts, even for a player with a turn of his own.
    // With a start of 1000 and a next turn at 2500, time 400 gives 600, time 2000 gives 500, and
    // time 2500 gives 0.
    int64_t start = now < scheduled.StartTime || next == nextTimes.end() ? scheduled.StartTime : next->second;
    return std::max(start - now, int64_t{0});
}

int64_t GetTimeToTournamentEnd(const TournamentScheduleRecord& scheduled, int64_t now)
{
    return scheduled.EndTime == -1 ? -1 : std::max(scheduled.EndTime - now, int64_t{0});
}

bool IsTournamentCompleted(const PlayerData& player, const TournamentScheduleRecord& scheduled)
{
    return scheduled.Tournament && !scheduled.Tournament->IsUnlimited && player.HasWinTheTournamentInThisSeason(scheduled);
}

void RegisterLastTournament(PlayerData& player, const TournamentResult& result, const GameData& data)
{
    Remember(player.LastTournaments, result);
    bool isGold = result.Position == 1;
    // Every result enters the history above, but cups need first or second place and a tournament
    // that the tables still know.
    if ((!isGold && result.Position != 2) || !data.Tournaments.FindScheduledTournament(result.ScheduledTournamentId)) {
        return;
    }
    TournamentCups& cups = player.Statistics.Tournaments.GetStatsForTournament(result.ScheduledTournamentId);
    int32_t& level = isGold ? cups.GoldLevel : cups.SilverLevel;
    ++(isGold ? cups.GoldCups : cups.SilverCups);
    (isGold ? cups.GoldTimestamp : cups.SilverTimestamp) = result.EndTime;
    // Keeps the highest level won: 3, 7, 5 leaves 7. The timestamp, by contrast, is that of the
    // latest registered cup.
    level = std::max(level, result.Level);
    player.UpdateTrophies(data);
}

void RegisterLastLeague(PlayerData& player, const LeagueResult& league, const GameData& data)
{
    // The first day identifies a league. The test comes before anything is written, so a repeated
    // result adds neither a history entry nor a cup.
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
    // Other places stay in the history without a cup.
    switch (league.Place) {
    case 1: addCup(statistics.TotalGoldCups, statistics.GoldCupLevel); break;
    case 2: addCup(statistics.TotalSilverCups, statistics.SilverCupLevel); break;
    case 3: addCup(statistics.TotalBronzeCups, statistics.BronzeCupLevel); break;
    }
    player.UpdateTrophies(data);
}

int GetLeagueCupLevel(const PlayerData& player, int place)
{
    if (player.LastLeagues.empty()) {
        return 0;
    }
    const PlayerStatistics& statistics = player.Statistics;
    // The leading 0 lets the place serve as the index; the range check on the next line guards the
    // access.
    int levels[] = {0, statistics.GoldCupLevel, statistics.SilverCupLevel, statistics.BronzeCupLevel};
    int level = place >= 1 && place <= 3 ? levels[place] : 0;
    if (level > 0) {
        return level;
    }
    // An empty optional compares less than any level, so the first matching league sets it and
    // later ones can only raise it.
    std::optional<int> best;
    for (const LeagueResult& league : player.LastLeagues) {
        if (league.Place == place) {
            best = std::max(best, std::optional<int>(league.Level));
        }
    }
    // With neither a cup level nor a remembered result for this place, the player's current league
    // level is used.
    return best.value_or(player.LeagueLevel);
}

void RegisterLastMatch(PlayerData& player, std::shared_ptr<LeagueFixtures> fixture)
{
    if (fixture->id.empty()) {
        return;
    }
    auto& matches = player.Statistics.LastMatches;
    auto known = std::find_if(matches.begin(), matches.end(), [&](const auto& match) { return match->id == fixture->id; });
    // A known match keeps its position and its score; only the fields about the recording are
    // replaced.
    if (known != matches.end()) {
        (*known)->GameFileID = fixture->GameFileID;
        (*known)->replayUrl = fixture->replayUrl;
        (*known)->GameVersion = fixture->GameVersion;
        return;
    }
    // Newest first, the opposite of Remember, so the resize below drops the oldest from the end.
    matches.insert(matches.begin(), std::move(fixture));
    // The minimum keeps a short list as it is; resizing straight to ten would pad it with null
    // pointers.
    matches.resize(std::min(matches.size(), KeptResults));
}

int CountAvailableHighlights(const PlayerData& player)
{
    // Held in a variable so that begin and end come from the same container.
    auto matches = player.LastMatches();
    return static_cast<int>(std::count_if(matches.begin(), matches.end(),
                                          [](const auto& match) { return match->IsRecordingAvailable(); }));
}

std::shared_ptr<LeagueFixtures> ConvertHighlightInfoToFixture(const MatchHighlightInfo& highlight, const PlayerData& player)
{
    // The opponent is passed first and the player second, so the opponent's points belong in
    // score_0 and the player's in score_1.
    auto fixture = std::make_shared<LeagueFixtures>(highlight.Opponent.Id, player.ID, MatchTypes::League);
    fixture->status = FixtureState::Played;
    fixture->done = true;
    fixture->IsAgentMatch = true;
    fixture->replayUrl = highlight.RecordUrl;
    fixture->GameVersion = highlight.GameVersion;
    fixture->score_0 = fixture->Stats.BottomPlayer.Points = highlight.OpponentScore;
    fixture->score_1 = fixture->Stats.TopPlayer.Points = highlight.AgentScore;
    return fixture;
}

std::string GetLocalizedLeagueLevelName(int level)
{
    return LocalizationManager::Text(Format("league.level.{0}", level));
}

std::string GetLocalizedPlace(int place)
{
    return Format("{0}{1} {2}", place, LocalizationManager::GetOrdinalSuffix(place),
                  LocalizationManager::Text("leagueended.place"));
}

float GetCrowdDensity(const PlayerData& player, const GameData& data, UniformRandom& random)
{
    // One step more than GetLeagueCrowdDensity uses: day 9 gives 8 / 9 here and 8 / 8 there, so
    // the club is not yet full.
    constexpr int leagueDays = 9;
    bool isInTournament = IsJoinedTournament(player);
    return GetDensity(isInTournament ? GetTournamentProgress(player, data, 0) : GetLeagueProgress(player, leagueDays), random);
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
