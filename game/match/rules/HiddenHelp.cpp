/*
 * Decides from the local player's match counts and win rate which help a match gives; the very
 * first matches get it whatever the win rate.
 */
#include "game/match/rules/HiddenHelp.h"

#include "engine/data/Fields.h"
#include "game/data/tables/GameConfig.h"
#include "game/match/rules/IMatchSession.h"

namespace Orvanne::Kestrune {

HiddenHelp HiddenHelp::For(MatchTypes type)
{
    HiddenHelp help;
    const IMatchSession::Experience player = IMatchSession::Current().PlayerExperience();
    // False without a win rate, which leaves such a player just the plain count checks.
    auto winsLessThan = [&player](int percent) { return player.WinRate && *player.WinRate < percent; };
    bool isForBeginners =
        type == MatchTypes::League || (type == MatchTypes::Training && player.TrainingMatchesPlayed < 5);
    // A League player with 19 league matches and 70 percent still gets it; with 20 matches or 71
    // percent he does not.
    help.HasWeakRecovery =
        (isForBeginners && player.LeagueMatchesPlayed <= 19 && winsLessThan(71)) || player.LeagueMatchesPlayed < 5;

    const GameConfig::Switches& tuned = GameConfig::Downloaded();
    if (player.MatchesPlayed < 5 || (player.MatchesPlayed < tuned.MatchPlayedReduceThreshold_2 && winsLessThan(51))) {
        help.HasReductions = true;
        // The branch below keeps the default of -2 instead.
        help.LostPointsToTurnOn = -1;
    } else if (player.MatchesPlayed < tuned.MatchPlayedReduceThreshold_1 && winsLessThan(71)) {
        help.HasReductions = true;
    }
    return help;
}

void HiddenHelp::Describe(Fields& fields)
{
    fields("WeakRecovery", &HiddenHelp::HasWeakRecovery)("Reductions", &HiddenHelp::HasReductions)(
        "LostPoints", &HiddenHelp::LostPointsToTurnOn);
}

} // namespace Orvanne::Kestrune
