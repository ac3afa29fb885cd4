/*
 * Works out what a scheduled tournament offers the player at a given moment: its phase and the
 * time left in it, the price and whether he can pay it, and how he did before. All does so for the
 * tournaments visible to him, in the order in which they come.
 */
#include "game/competitions/TournamentOffer.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

TournamentOffer TournamentOffer::Of(const PlayerData& player, std::shared_ptr<const TournamentScheduleRecord> scheduled,
                                    const GameData& data, int64_t now)
{
    TournamentOffer offer;
    int64_t toStart = PlayerDataUtility::GetTimeToTournamentStart(player, *scheduled, now);
    int64_t toEnd = PlayerDataUtility::GetTimeToTournamentEnd(*scheduled, now);
    // Asked first, so a tournament he has completed counts as won whatever the clock says. The
    // time left then runs to its end.
    if (PlayerDataUtility::IsTournamentCompleted(player, *scheduled)) {
        offer.Phase = TournamentPhase::Won;
        offer.TimeLeft = toEnd;
    } else if (toStart > 0) {
        offer.Phase = TournamentPhase::Waiting;
        offer.TimeLeft = toStart;
    } else {
        offer.Phase = toEnd == 0 ? TournamentPhase::Over : TournamentPhase::Open;
        offer.TimeLeft = toEnd;
    }
    offer.JoinPrice = PlayerDataUtility::GetJoinPrice(player, *scheduled);
    // The phases above use `now` as given; the check of payment gets it with the player's
    // TimeShift taken off.
    offer.CanPay = PlayerDataUtility::CanPay(player, offer.JoinPrice, data, now - player.Client.TimeShift);
    const TournamentInstance* history = player.Tournaments.Find(*scheduled);
    // Earlier attempts alone do not make a retry: he must have tried in this season and not have
    // won in it.
    offer.IsRetry = history && history->Attempts > 0 && player.HasTryTheTournamentInThisSeason(*scheduled) &&
                    !player.HasWinTheTournamentInThisSeason(*scheduled);
    offer.LastPlace = player.Tournaments.GetTournamentLastPlace(*scheduled);
    // Moved last, since the lines above still read through the pointer.
    offer.Scheduled = std::move(scheduled);
    return offer;
}

std::vector<TournamentOffer> TournamentOffer::All(const PlayerData& player, const GameData& data, int64_t now)
{
    std::vector<TournamentOffer> all;
    for (const auto& scheduled : PlayerDataUtility::GetVisibleTournaments(player, data, now)) {
        all.push_back(Of(player, scheduled, data, now));
    }
    return all;
}

} // namespace Orvanne::Kestrune
