/*
 * Settles matches of the league and the tournament by command and lists them with their results.
 * List works only in the club, and offers the league's rows if the player has a league and the
 * tournament's if he has entered one. Both lists of fixtures go through ListMatches, which puts a
 * line from Describe beside the day of each match.
 */
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/MatchCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {
namespace {

// Builds one line from whatever the fixture holds; parts that are missing are left out. A match
// not yet played has a dash for its score, and one without an opponent ends after the player's own
// part.
std::string Describe(const LeagueFixtures& fixture)
{
    std::string result = fixture.IsPlayed() ? fixture.ScoreString() : "–";
    result += League::IsPlayer0WonFixture(fixture) ? "  won" : "";
    result += fixture.PlayerRating ? Format("  with rating {0}", *fixture.PlayerRating) : "";
    if (const PlayerData* opponent = fixture.TopPlayer.get()) {
        std::optional<int> winRate = opponent->Statistics.WinRate();
        // The opponent's own statistics come first. Only if they give no rate is the one from the
        // leaderboards taken, and zero there counts as unknown.
        if (float rate = fixture.OpponentWinrateFromLeaderboards; !winRate && rate > 0.0f) {
            // The leaderboards give a fraction and the line shows whole percent, cut and not
            // rounded: 0.756 becomes 75.
            winRate = static_cast<int>(rate * 100.0f);
        }
        result += Format("  {0}: rating {1}, level {2}, {3} matches", opponent->Name, opponent->EloRating,
                         opponent->Level, opponent->Statistics.MatchesPlayed());
        result += winRate ? Format(", wins {0} %", *winRate) : "";
        result += Format(", found by {0}", fixture.OpponentType);
    }
    return result;
}

/// The matches of the league and of the tournament, without playing them.
class FixturesPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        if (!IsInClub(rows)) {
            return;
        }
        const PlayerData& player = Player();
        rows.Group("League");
        // The pointer may be null, and the fixtures are reached through it, so the list stays
        // inside this test.
        if (player.CurrentLeague) {
            rows.Button("Win the next match", [] { return Commands::DebugPlayLeagueMatch(true); });
            rows.Button("Lose the next match", [] { return Commands::DebugPlayLeagueMatch(false); });
            rows.Number("Matches to win", _wins);
            // Both buttons use the same command with the same number of wins, and differ in the
            // flag that says whether to go on past the last day.
            rows.Button("Play it to its last day", [this] { return Commands::DebugCompleteLeague(_wins, false); });
            rows.Button("Play it to its end", [this] { return Commands::DebugCompleteLeague(_wins, true); });
            rows.Button("Another opponent", Commands::FindLeagueOpponent);
            rows.Button("Another league", Commands::ResetLeague);
            ListMatches(rows, player.CurrentLeague->Fixtures);
        }
        rows.Group("Tournament");
        if (player.ActiveTournamentData.CurrentTournament.empty()) {
            rows.Lines("He is in none.");
        } else {
            rows.Button("Win the next round", [] { return Commands::DebugPlayTournamentMatch(true); });
            rows.Button("Lose the next round", [] { return Commands::DebugPlayTournamentMatch(false); });
            rows.Button("Play it to its final", Commands::DebugPlayTournamentUntilFinal);
            rows.Button("Another rival", Commands::FindTournamentOpponent);
            // These fixtures belong to the active tournament and not to the league, but have the
            // same type.
            ListMatches(rows, player.ActiveTournamentData.Fixtures);
        }
        rows.Group("Agents of those who are away");
        // Listed whether or not the player is in a league or a tournament.
        rows.Button("Let them meet", Commands::DebugGenerateFixtures);
    }

    // The pointers are followed without a test, so the list must hold no null.
    static void ListMatches(PanelRows& rows, const std::vector<std::shared_ptr<LeagueFixtures>>& fixtures)
    {
        for (const auto& fixture : fixtures) {
            rows.Value(Format("{0}", fixture->day), Describe(*fixture));
        }
    }

    // Read when a button is pressed, so a changed number counts at once.
    int _wins = 9;
};

const DeveloperPanelType<FixturesPanel> fixturesPanelType("Season", "Matches");

} // namespace
} // namespace Orvanne::Kestrune
