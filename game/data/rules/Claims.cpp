/*
 * Pays out rewards earned outside matches: adverts, page links, the Facebook link and places in
 * the hourly table. A claim first checks that it is due and throws std::invalid_argument if not,
 * then marks what it uses up, and only then changes the balance. Random rewards go through Draw,
 * fixed ones straight to AcceptReward, and the caller gets back what was given. The daily limit of
 * shop adverts rests on a counter and a day number kept together in the currency stats.
 */
#include "game/data/rules/Claims.h"

#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

// What is returned is the very reward that was accepted, so the caller can show it without drawing
// again.
RewardData Draw(PlayerData& player, const RewardSet& set, const GameData& data, UniformRandom& random)
{
    RewardData reward = DrawReward(player, set, data, random);
    AcceptReward(player, reward);
    return reward;
}

} // namespace

void AddEnergy(PlayerData& player, int64_t now)
{
    // Balls that came back with time are settled first, so that the extra one is added on top of
    // that result.
    RestoreEnergy(player, now);
    ++player.Currency.Energy;
    ++player.Currency.Stats.AdsForLeague;
}

int CountPaidAdvertsLeft(const PlayerData& player, int64_t now)
{
    const CurrencyStats& stats = player.Currency.Stats;
    // The stored count belongs to LastShopAdDay alone. With 10 seen on day 20000, a call on day
    // 20001 takes seen as 0 and leaves 10.
    int seen = stats.LastShopAdDay == now / TimeUtility::DayLength ? stats.ShopAdsThatDay : 0;
    return std::max(PaidAdverts - seen, 0);
}

void CountShopAdvert(PlayerData& player, int64_t now)
{
    CurrencyStats& stats = player.Currency.Stats;
    int64_t today = now / TimeUtility::DayLength;
    // Must read LastShopAdDay before the next line overwrites it; otherwise the count would not
    // start again at 1 on a new day.
    stats.ShopAdsThatDay = stats.LastShopAdDay == today ? stats.ShopAdsThatDay + 1 : 1;
    stats.LastShopAdDay = today;
    ++stats.AdsFromShop;
}

RewardData ClaimAdReward(PlayerData& player, AdRewardKind kind, const GameData& data, int64_t now,
                         UniformRandom& random)
{
    // Any kind but Coins picks the cards table here, so the check below has to come before the
    // table is used.
    const AdsRewardData& rewards = kind == AdRewardKind::Coins ? data.AdsRewardsCoinsData : data.AdsRewardsCardsData;
    if (kind != AdRewardKind::Coins && kind != AdRewardKind::Cards) {
        throw std::invalid_argument("There is no such reward for adverts");
    }
    if (CountPaidAdvertsLeft(player, now) == 0) {
        throw std::invalid_argument("No more adverts pay today");
    }
    CountShopAdvert(player, now);
    return Draw(player, rewards.GetRewardForRank(player.LeagueLevel), data, random);
}

RewardData DoubleLastReward(PlayerData& player, const RewardData& last)
{
    RewardData reward = last;
    // Cleared before the reward is accepted, so neither the player nor the returned copy has
    // season points from the advert.
    reward.SeasonPoints = 0;
    AcceptReward(player, reward);
    ++player.Currency.Stats.AdsAfterMatch;
    return reward;
}

RewardData ClaimLinkReward(PlayerData& player, std::string_view link)
{
    constexpr int premiumCoins = 3;
    PlayerCurrency& wallet = player.Currency;
    // Points at the flag of the named page, so that one check and one write serve all four. An
    // unknown name gives null, which is tested before the flag is read.
    bool* isRewarded = link == "FB_LR"     ? &wallet.FacebookLinkRewarded
                       : link == "TW_LR"   ? &wallet.TwitterLinkRewarded
                       : link == "INST_LR" ? &wallet.InstagramLinkRewarded
                       : link == "YT_LR"   ? &wallet.YoutubeLinkRewarded
                                           : nullptr;
    if (!isRewarded || *isRewarded) {
        throw std::invalid_argument("There is no reward for that page, or no more");
    }
    *isRewarded = true;
    RewardData reward;
    reward.PremiumCoins = premiumCoins;
    AcceptReward(player, reward);
    return reward;
}

bool ClaimFacebookLink(PlayerData& player)
{
    // Sets the flag and tells its former value in one step: the first call sees false and pays,
    // later ones see true.
    if (std::exchange(player.Currency.ReceivedFBLinkReward, true)) {
        return false;
    }
    player.Currency.GoldCoins += GameConfig::LinkFacebookReward;
    return true;
}

RewardData ClaimHourlyReward(PlayerData& player, int place, const GameData& data, UniformRandom& random)
{
    const RewardSet& set = data.GetHourlyLeaderboardReward(player.LeagueLevel, place);
    // Compared by address: the shared Empty object is the sign for a place without a reward.
    if (&set == &RewardSet::Empty) {
        throw std::invalid_argument("The place gets nothing");
    }
    return Draw(player, set, data, random);
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
