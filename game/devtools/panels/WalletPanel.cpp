/*
 * Shows the player's currencies and progress, and pairs most numbers with the command that sets
 * them. The player's data is read through a const reference and isn't written here: a changed row
 * hands its number to the command. The balls for quick matches are worked out from the current
 * time and can't be edited.
 */
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Wallet.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

/// What the player has, and how far he has come: the server changes it.
class WalletPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        const PlayerData& player = Player();
        rows.Group("Wallet");
        rows.Number("Coins", player.Currency.GoldCoins, Commands::DebugSetCoins);
        rows.Number("Premium coins", player.Currency.PremiumCoins, Commands::DebugSetPremiumCoins);
        rows.Number("Energy", player.Currency.Energy, Commands::DebugSetEnergy);
        // Read once, so that the number of balls and the time to the next one belong to the same
        // moment.
        int64_t now = PlayerController::Now();
        int64_t next = PlayerDataUtility::GetNextQuickMatchEnergyRestorationTime(player, now);
        rows.Value("Balls for quick matches", PlayerDataUtility::GetRestoredQuickMatchEnergy(player, now));
        // Zero or less means that no ball is on its way, and a dash is shown. Otherwise next is a
        // point in time, and now is subtracted to get what remains.
        rows.Value("The next one", next > 0 ? TimeUtility::MillisecondsToTimer(next - now) : "–");
        rows.Group("Progress");
        rows.Number("Level", player.Level, Commands::DebugSetPlayerLevel);
        rows.Number("League", player.LeagueLevel, Commands::DebugSetLeagueLevel);
        rows.Number("Rating", player.EloRating, Commands::DebugSetEloRating);
        rows.Number("Season points", player.Currency.SeasonPoints, Commands::DebugSetSeasonPoints);
        // A player without a win rate is shown with 0.
        rows.Number("Win rate, 0 to 1", player.Statistics.ActualWinRate.value_or(0.0f),
                    Commands::DebugSetPlayerWinRate);
    }
};

const DeveloperPanelType<WalletPanel> walletPanelType("Player", "Wallet and progress");

} // namespace
} // namespace Orvanne::Kestrune
