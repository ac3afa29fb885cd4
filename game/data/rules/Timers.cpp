/*
 * Pulls back each stored waiting time that lies further ahead than a wait beginning now could
 * reach. All of them pass through one lambda, which changes the time in place and remembers that
 * it did. Some are measured by the server's clock and others by the player's calendar, which adds
 * his time shift, so each limit must use the clock of its own timer.
 */
#include "game/data/rules/Timers.h"

#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/DailyGifts.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

bool ShortenTimers(PlayerData& player, const GameData& data, int64_t now)
{
    int64_t calendar = now + player.Client.TimeShift;
    bool isMended = false;
    auto limit = [&isMended](int64_t& time, int64_t latest) {
        constexpr int64_t tolerance = TimeUtility::MinuteLength; // servers' clocks differ a little
        // With a latest time of 12:00, 12:01 stays and 12:02 becomes 12:00, not 12:01.
        if (time > latest + tolerance) {
            time = latest;
            isMended = true;
        }
    };
    PlayerCurrency& wallet = player.Currency;
    limit(wallet.NextEnergyRestoreTime, now + GameConfig::EnergyRestorationTime);
    limit(wallet.NextQuickMatchEnergyRestoreTime, now + GameConfig::QuickMatchEnergyRestorationTime);
    limit(wallet.TrainingPointsRestoreTime, GetNextDay(now));
    limit(player.Offers.DailyRewardTime, GetNextDay(calendar));
    limit(player.Offers.DailyOffersExpirationTime, GetNextDay(calendar));

    HintsData& hints = player.Hints;
    int64_t tomorrow = now + TimeUtility::DayLength; // no suggestion waits longer
    for (HintData& hint : hints.Hints) {
        limit(hint.NextTime, tomorrow);
    }
    // Pointers, so that the player's own fields are changed and not copies.
    for (int64_t* time : {&hints.TimeToOfferPlayChallenge, &hints.TimeToOfferLinkFacebook, &hints.TimeToOfferFreeCoins,
                          &hints.TimeToOfferJoinClub}) {
        limit(*time, tomorrow);
    }

    for (auto& [id, time] : wallet.NextTournamentTimes) {
        // Times of tournaments that are no longer found in the schedule stay as they are.
        if (auto scheduled = data.Tournaments.FindScheduledTournament(id)) {
            limit(time, calendar + scheduled->Tournament->Period);
        }
    }
    return isMended;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
