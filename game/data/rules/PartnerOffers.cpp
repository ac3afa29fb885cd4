/*
 * Picks each week's offers from the table by the number of the week, and measures progress as the
 * growth of a player's statistics since a snapshot. LookAtOffers takes the snapshot at the first
 * look in a week; TakeCompletedOffers compares with it and marks in a bit mask what it hands out.
 * Both go by position, so the order of the offers must not change within a week.
 */
#include "game/data/rules/PartnerOffers.h"

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

namespace {

int64_t WeekOf(int64_t now)
{
    // 1 January 1970 was a Thursday, so the first Monday is day 4. Day 10 still gives week 0, and
    // day 11 gives week 1.
    constexpr int64_t firstMonday = 4 * TimeUtility::DayLength;
    return (now - firstMonday) / TimeUtility::WeekLength;
}

int32_t CountDeeds(const PlayerData& player, PartnerDeed deed)
{
    const PlayerStatistics& statistics = player.Statistics;
    switch (deed) {
    case PartnerDeed::TotalWinnersLeague:
        return statistics.TotalWinnersLeague;
    case PartnerDeed::TotalNetPointsLeague:
        return statistics.TotalNetPointsLeague;
    case PartnerDeed::AcePointsLeague:
        return statistics.AcePointsLeague;
    case PartnerDeed::LeagueMatchesWon:
        return statistics.LeagueMatchesWon;
    }
    return 0;
}

} // namespace

void PartnerProgress::Describe(Fields& fields)
{
    using Progress = PartnerProgress;
    fields("week", &Progress::Week)("before", &Progress::DeedsBefore)("thanked", &Progress::Thanked);
}

namespace PlayerDataUtility {

std::vector<PartnerOffer> GetPartnerOffers(const GameData& data, int64_t week)
{
    constexpr size_t offersOfWeek = 3;
    const std::vector<PartnerOffer>& all = data.PartnerOffers;
    std::vector<PartnerOffer> offers;
    for (size_t i = 0; i < std::min(offersOfWeek, all.size()); ++i) {
        // Goes through the table in threes and wraps round: with 7 offers, week 2 gives 6, 0 and
        // 1. The limit in the loop keeps a short table from repeating an offer and an empty one
        // from a division by 0.
        offers.push_back(all[(static_cast<size_t>(week) * offersOfWeek + i) % all.size()]);
    }
    return offers;
}

std::vector<int32_t> LookAtOffers(PartnerProgress& progress, const PlayerData& player, const GameData& data,
                                  int64_t now)
{
    std::vector<PartnerOffer> offers = GetPartnerOffers(data, WeekOf(now));
    if (progress.Week != WeekOf(now)) {
        progress = {WeekOf(now), {}, 0};
        for (const PartnerOffer& offer : offers) {
            progress.DeedsBefore.push_back(CountDeeds(player, offer.Deed));
        }
    }
    std::vector<int32_t> done;
    for (size_t i = 0; i < offers.size(); ++i) {
        int32_t deeds = CountDeeds(player, offers[i].Deed) - progress.DeedsBefore.at(i);
        // A surplus stops at the goal, 12 of 10 gives 10, because TakeCompletedOffers tests for
        // equality.
        done.push_back(std::clamp(deeds, 0, offers[i].Count));
    }
    return done;
}

std::vector<PartnerOffer> TakeCompletedOffers(PartnerProgress& progress, const PlayerData& player, const GameData& data,
                                              int64_t now)
{
    std::vector<PartnerOffer> completed;
    // Without a look this week there is no snapshot. Leaving here also keeps the call of
    // LookAtOffers below from starting the week for him.
    if (progress.Week != WeekOf(now)) {
        return completed;
    }
    std::vector<PartnerOffer> offers = GetPartnerOffers(data, progress.Week);
    std::vector<int32_t> done = LookAtOffers(progress, player, data, now);
    for (size_t i = 0; i < offers.size(); ++i) {
        // The bit is the position in the week's list: the first and the third offer together make
        // 5.
        int32_t mark = 1 << i;
        if (done[i] == offers[i].Count && !(progress.Thanked & mark)) {
            progress.Thanked |= mark;
            completed.push_back(offers[i]);
        }
    }
    return completed;
}

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
