/*
 * Keeps the progress of achievements and holds it against what the profile can prove.
 * ReportAchievement stores what the game says; later VerifyProgress asks GetProvenProgress for the
 * least and the most that is possible and clamps the stored value between them. GetProvenProgress
 * picks the rule by the achievement's class and leaves matches, leagues and tournaments to the
 * Prove functions. Equal bounds fix the value, and INT_MAX leaves it open upwards.
 */
#include "game/data/rules/Achievements.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Progress.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"

#include <climits>

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

using Bounds = std::pair<int, int>;

int CountMatches(const PlayerStatistics& statistics, MatchTypes type, bool isWon)
{
    switch (type) {
    case MatchTypes::League:
        return isWon ? statistics.LeagueMatchesWon : statistics.LeagueMatchesPlayed;
    case MatchTypes::Quick:
        return isWon ? statistics.QuickMatchesWon : statistics.QuickMatchesPlayed;
    case MatchTypes::Tournament:
        return isWon ? statistics.TournamentMatchesWon : statistics.TournamentMatchesPlayed;
    case MatchTypes::Training:
        return isWon ? statistics.TrainingMatchesWon : statistics.TrainingMatchesPlayed;
    case MatchTypes::Friendly:
        return isWon ? statistics.FriendlyMatchesWon : statistics.FriendlyMatchesPlayed;
    default:
        return 0;
    }
}

Bounds Prove(const CompleteMatchTypeAchievement& achievement, const PlayerStatistics& statistics)
{
    int count = 0;
    for (MatchTypes type : achievement.MatchTypes) {
        count += CountMatches(statistics, type, achievement.IsWinMatch);
    }
    // Without a list of types all matches count, but only as an upper bound.
    if (achievement.MatchTypes.empty()) {
        return {0, achievement.IsWinMatch ? statistics.MatchesWon() : statistics.MatchesPlayed()};
    }
    // Totals tell neither whether wins came in a row nor what kind of training it was, so such
    // achievements get 0 as the least. With 4 league and 3 quick wins the bounds are 7 and 7, for
    // a row 0 and 7.
    bool isCountedHere = !achievement.IsWinInRow && !achievement.TrainingType;
    return {isCountedHere ? count : 0, count};
}

Bounds ProveLeague(const CompleteCompetitionAchievement& achievement, const PlayerData& player)
{
    if (achievement.IsOnlyReach) {
        // A missing best league or target counts as level 1, so without a target this is always
        // reached for a player of level 1 or higher.
        bool isReached =
            std::max(player.LeagueLevel, player.GetBestLeague().value_or(1)) >= achievement.TargetLevel.value_or(1);
        // Reached gives at least 1, not reached allows nothing but 0.
        return {isReached, isReached ? INT_MAX : 0};
    }
    const PlayerStatistics& statistics = player.Statistics;
    const int cups[] = {statistics.TotalGoldCups, statistics.TotalSilverCups, statistics.TotalBronzeCups};
    auto counts = [&](int place) {
        const auto& places = achievement.TargetPositions;
        return places.empty() || std::find(places.begin(), places.end(), place) != places.end();
    };
    int count = 0;
    for (int place = 1; place <= 3; ++place) {
        count += counts(place) ? cups[place - 1] : 0;
    }
    // The cups don't say in which league they were won, so a target level takes away the lower
    // bound. Nor is there a cup for fourth place, so if that counts the upper bound is open. With
    // 2 gold, 1 silver and 4 bronze, places 1 and 2 give 3 and 3, an empty list 7 and INT_MAX.
    return {achievement.TargetLevel ? 0 : count, counts(4) ? INT_MAX : count};
}

Bounds ProveTournament(const CompleteCompetitionAchievement& achievement, const PlayerData& player,
                       const GameData& data)
{
    bool isForWinners = achievement.TargetPositions == std::vector{1};
    int count = 0;
    for (const auto& [id, cups] : player.Statistics.Tournaments) {
        auto scheduled = data.Tournaments.FindScheduledTournament(id);
        // Without a wanted difficulty the tournament's own is compared with itself and matches. An
        // id that isn't in the schedule adds nothing.
        if (scheduled && achievement.TournamentDifficulty.value_or(scheduled->Tournament->Difficulty) ==
                             scheduled->Tournament->Difficulty) {
            count += cups.GoldCups;
        }
    }
    // Only gold cups are counted, so they cap the progress just where first place alone is wanted.
    return {count, isForWinners ? count : INT_MAX};
}

} // namespace

void ReportAchievement(PlayerData& player, const Achievement& achievement, int progress, int mask, int64_t sessionTime)
{
    AchievementState& state = GetAchievementState(player, achievement);
    auto* matches = dynamic_cast<const CompleteMatchTypeAchievement*>(&achievement);
    // Only a report of 0 starts a row again: after 3, a report of 1 leaves 3. For other
    // achievements 0 changes nothing.
    bool isNewRow = progress == 0 && matches && matches->IsWinInRow;
    state.Progress = isNewRow ? 0 : std::max(state.Progress, progress);
    state.ConditionMask |= mask;
    // A report that arrives late can't set the time back.
    state.SessionTime = std::max(state.SessionTime, sessionTime);
}

std::pair<int, int> GetProvenProgress(const PlayerData& player, const Achievement& achievement, const GameData& data)
{
    if (auto* reach = dynamic_cast<const ReachPlayerParametrsAchievement*>(&achievement)) {
        using Categories = ReachPlayerParametrsAchievement::PlayerParametrCategories;
        int value = reach->TargetParametrCategory == Categories::Level ? player.Level : player.MaxEloRating;
        // The profile knows the exact value, so it replaces whatever was reported.
        return {value, value};
    }
    if (auto* matches = dynamic_cast<const CompleteMatchTypeAchievement*>(&achievement)) {
        return Prove(*matches, player.Statistics);
    }
    if (auto* competition = dynamic_cast<const CompleteCompetitionAchievement*>(&achievement)) {
        using Type = CompleteCompetitionAchievement::CompetitionType;
        return competition->TargetCompetitionType == Type::League ? ProveLeague(*competition, player)
                                                                  : ProveTournament(*competition, player, data);
    }
    if (dynamic_cast<const ScoreShotTypeAchievement*>(&achievement) ||
        dynamic_cast<const CompleteMatchConditionAchievement*>(&achievement)) {
        constexpr int mostShots = 50; // that score in one match
        // After 3 matches at most 150 are believed.
        return {0, mostShots * player.Statistics.MatchesPlayed()};
    }
    return {0, INT_MAX};
}

void VerifyProgress(PlayerData& player, const Achievement& achievement, const GameData& data)
{
    auto [least, most] = GetProvenProgress(player, achievement, data);
    int32_t& progress = GetAchievementState(player, achievement).Progress;
    // With bounds of 0 and 7 a stored 9 becomes 7 and a 5 stays; with 7 and 7 a lost report is
    // made up for.
    progress = Clamp(progress, least, most);
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
