/*
 * Shows the player's counters and sends changed ones as developer commands. The numbers of matches
 * are edited in a copy and sent together, whereas the server's own counters are sent one by one
 * under their names. Those come from Fetch, which fills _numbers when the button is pressed; until
 * then their group has no rows.
 */
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/History.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/AchievementController.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {
namespace {

/// What is counted of the player.
class StatisticsPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        // A copy, so that the rows can write to it without touching the player's own data.
        PlayerStatistics statistics = Player().Statistics;
        rows.Group("Matches");
        bool isChanged = rows.Number("Trainings played", statistics.TrainingMatchesPlayed);
        isChanged |= rows.Number("Trainings won", statistics.TrainingMatchesWon);
        isChanged |= rows.Number("League matches played", statistics.LeagueMatchesPlayed);
        isChanged |= rows.Number("League matches won", statistics.LeagueMatchesWon);
        isChanged |= rows.Number("Tournament matches played", statistics.TournamentMatchesPlayed);
        isChanged |= rows.Number("Tournament matches won", statistics.TournamentMatchesWon);
        if (isChanged) {
            // One changed number sends the whole set, with the others as they were copied.
            rows.Do("Numbers of matches", [&] { return Commands::DebugSetMatchesStatistics(statistics); });
        }
        // The totals are asked of the copy, not of the player's data.
        rows.Value("All, played", statistics.MatchesPlayed());
        rows.Value("All, won", statistics.MatchesWon());
        rows.Value("Of his last ones he can watch", PlayerDataUtility::CountAvailableHighlights(Player()));
        rows.Button("Begin all challenges anew", Commands::DebugResetChallenges);
        rows.Group("Everything that the server counts");
        rows.Button("Ask the server", [this] { return Fetch(); });
        // The reference lets a row edit the number inside the map, so the command below sends the
        // new value. The map keeps the rows sorted by name.
        for (auto& [name, number] : _numbers) {
            rows.Number(name, number) ? rows.Do(name, [&] { return Commands::DebugSetStatistic(name, number); })
                                      : void();
        }
        rows.Group("Achievements");
        rows.Lines(Grid::PLC()->Achievements().GetAchievementsLog());
    }

    Task<> Fetch()
    {
        Task<std::map<std::string, double>> asking = Commands::DebugGetStatistics();
        // The answer replaces the whole map, including numbers edited since the last one.
        _numbers = co_await asking;
    }

    std::map<std::string, double> _numbers;
};

const DeveloperPanelType<StatisticsPanel> statisticsPanelType("Player", "Statistics");

} // namespace
} // namespace Orvanne::Kestrune
