/*
 * Deals the reward calendar and the day's shop offers into player.Offers and settles what the
 * player takes from them. Both dealing functions replace what was there: rewards are drawn for the
 * whole calendar, offers once per slot with cards that the player can use. CollectDailyReward
 * deals a new calendar itself after the last day. Purchases and adverts count an offer down, and
 * ReplaceUsedUp may then turn it into an advert offer in the same place.
 */
#include "game/data/rules/DailyGifts.h"

#include "engine/math/Random.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Claims.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Wallet.h"
#include "game/data/rules/WantedCards.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

// The pointer leads into `wanted`, so the list must outlive it. The index relies on Range leaving
// out its upper bound.
template <class T>
const Wanted<T>* ChooseOne(const std::vector<Wanted<T>>& wanted, UniformRandom& random)
{
    return wanted.empty() ? nullptr : &wanted[static_cast<size_t>(random.Range(0, static_cast<int>(wanted.size())))];
}

/// Coins that cost nothing don't leave an empty place: from then on there are cards for adverts.
void ReplaceUsedUp(DailyOfferInstance& offer)
{
    bool isMoney = offer.Type == DailyOfferType::Coins || offer.Type == DailyOfferType::PremiumCoins;
    if (offer.AvailableCount < 1 && (offer.IsWatchAd || (isMoney && offer.Price.IsFree()))) {
        // The id and the end time carry over, so UseAdvertOffer still finds the place under the
        // same id until the offer expires. An advert offer that reaches 0 is itself replaced and
        // so starts again at PaidAdverts.
        DailyOfferInstance adverts;
        adverts.Id = offer.Id;
        adverts.AvailableCount = PaidAdverts;
        adverts.IsHidden = true;
        adverts.IsWatchAd = true;
        adverts.ExpirationTime = offer.ExpirationTime;
        offer = std::move(adverts);
    }
}

/// False when there is no card that the player could use.
bool ChooseCard(DailyOfferInstance& offer, const PlayerData& player, const GameData& data, UniformRandom& random)
{
    switch (offer.Type) {
    case DailyOfferType::Equipment: {
        auto items = WantedEquipment(player, false);
        auto ultimates = WantedEquipment(player, true);
        items.insert(items.end(), ultimates.begin(), ultimates.end());
        const auto* item = ChooseOne(items, random);
        if (item) {
            offer.Equipment = item->Card;
            // The count is cut to what he can use before the price is worked out from it: 5 cards
            // offered and 3 wanted give 3 cards at three times the card's price.
            offer.CardsCount = std::min(offer.CardsCount, item->Count);
            offer.Price = item->Card->Price * offer.CardsCount;
        }
        return item != nullptr;
    }
    case DailyOfferType::Skill: {
        auto skills = WantedSkills(player, data);
        const auto* skill = ChooseOne(skills, random);
        offer.Skill = skill ? skill->Card : nullptr;
        return skill != nullptr;
    }
    case DailyOfferType::Boost: {
        auto boosts = WantedBoosts(player, data);
        // Boosts already dealt today are taken out while more than one is left, so a repeat is
        // preferred to a missing offer.
        for (const DailyOfferInstance& other : player.Offers.DailyOffers) {
            if (boosts.size() > 1) {
                std::erase_if(boosts, [&other](const auto& boost) { return boost.Card == other.Boost; });
            }
        }
        const auto* boost = ChooseOne(boosts, random);
        offer.Boost = boost ? boost->Card : nullptr;
        return boost != nullptr;
    }
    default:
        return true;
    }
}

} // namespace

// The integer division cuts off the started day, then one is added: 2.5 days give 3, and exactly 3
// give 4, so midnight itself already points to the next one.
int64_t GetNextDay(int64_t now)
{
    return (now / TimeUtility::DayLength + 1) * TimeUtility::DayLength;
}

void DealDailyRewards(PlayerData& player, const GameData& data, UniformRandom& random)
{
    PlayerOffers& offers = player.Offers;
    offers.DailyRewards.clear();
    offers.DailyRewardLevel = 0;
    for (const RewardSet& recipe : data.DailyRewards) {
        // The player sees beforehand which cards he will get.
        RewardData drawn = DrawReward(player, recipe, data, random);
        // Only drawn results go into the stored set, not the recipe, so the later draw in
        // CollectDailyReward starts from the announced cards.
        RewardSet& set = offers.DailyRewards.emplace_back().MainRewardSet;
        set.Coins = drawn.Coins;
        set.PremiumCoins = drawn.PremiumCoins;
        set.GuaranteedSkills = drawn.SkillCards;
        set.GuaranteedEquipment = drawn.EquipmentCards;
    }
}

bool IsDailyRewardAvailable(const PlayerData& player, int64_t now)
{
    const PlayerOffers& offers = player.Offers;
    auto day = static_cast<size_t>(offers.DailyRewardLevel);
    // The stored time is on the player's shifted clock, so the shift is added to `now`. The index
    // check has to stand before the access, as the calendar may be empty.
    return now + player.Client.TimeShift >= offers.DailyRewardTime && day < offers.DailyRewards.size() &&
           !offers.DailyRewards[day].IsCollected();
}

RewardData CollectDailyReward(PlayerData& player, const GameData& data, int64_t now, UniformRandom& random)
{
    if (!IsDailyRewardAvailable(player, now)) {
        throw std::invalid_argument("There is no daily reward yet");
    }
    PlayerOffers& offers = player.Offers;
    DailyRewardData& day = offers.DailyRewards.at(static_cast<size_t>(offers.DailyRewardLevel));
    RewardData reward = DrawReward(player, day.MainRewardSet, data, random);
    day.MainReward = reward;
    AcceptReward(player, reward);
    // After the last day a new calendar is dealt, which clears the vector and leaves `day`
    // dangling; so it is filled before this, and the local copy is returned.
    if (++offers.DailyRewardLevel >= static_cast<int>(offers.DailyRewards.size())) {
        DealDailyRewards(player, data, random);
    }
    offers.DailyRewardTime = GetNextDay(now + player.Client.TimeShift);
    return reward;
}

void DealDailyOffers(PlayerData& player, const GameData& data, int64_t now, UniformRandom& random)
{
    PlayerOffers& offers = player.Offers;
    offers.DailyOffers.clear();
    offers.DailyOffersExpirationTime = GetNextDay(now);
    std::map<int, std::vector<const DailyOfferInfo*>> slots;
    for (const DailyOfferInfo& info : data.DailyOffers) {
        slots[info.Slot].push_back(&info);
    }
    for (const auto& [slot, infos] : slots) {
        // A slot exists only once an entry was pushed, so its list isn't empty.
        const DailyOfferInfo& info = *infos[static_cast<size_t>(random.Range(0, static_cast<int>(infos.size())))];
        DailyOfferInstance offer;
        // Day 20000 and slot 3 give "20000.3", unique within the day's offers.
        offer.Id = std::to_string(now / TimeUtility::DayLength) + "." + std::to_string(slot);
        offer.Type = info.Type;
        offer.Price = info.Price;
        offer.AvailableCount = info.Limit;
        offer.CardsCount = info.CardsCount;
        offer.Coins = info.Coins;
        offer.PremiumCoins = info.PremiumCoins;
        offer.IsWatchAd = info.IsWatchAd;
        // An advert pays cards, whatever stands in the table: so the shop shows cards.
        offer.IsHidden = info.IsWatchAd;
        offer.ExpirationTime = offers.DailyOffersExpirationTime;
        if (ChooseCard(offer, player, data, random)) {
            offers.DailyOffers.push_back(std::move(offer));
        }
    }
}

bool UseAdvertOffer(PlayerData& player, std::string_view id, int64_t now)
{
    for (DailyOfferInstance& offer : player.Offers.DailyOffers) {
        if (offer.Id == id && offer.IsWatchAd && offer.AvailableCount > 0 && now < offer.ExpirationTime) {
            --offer.AvailableCount;
            ReplaceUsedUp(offer);
            return true;
        }
    }
    return false;
}

void PurchaseDailyOffer(PlayerData& player, DailyOfferInstance& offer, const GameData& data, int64_t now)
{
    if (offer.AvailableCount < 1 || now >= offer.ExpirationTime) {
        throw std::invalid_argument("The offer is over");
    }
    // Pay throws when the money is short, so it comes before the count and the reward change.
    Pay(player, offer.Price, data, now);
    --offer.AvailableCount;
    RewardData bought;
    switch (offer.Type) {
    case DailyOfferType::Equipment:
        bought.EquipmentCards = {{offer.Equipment, offer.CardsCount}};
        break;
    case DailyOfferType::Skill:
        bought.SkillCards = {{offer.Skill, offer.CardsCount}};
        break;
    case DailyOfferType::Boost:
        bought.BoostCards = {{offer.Boost, offer.CardsCount}};
        break;
    case DailyOfferType::Coins:
        bought.Coins = offer.Coins;
        break;
    case DailyOfferType::PremiumCoins:
        bought.PremiumCoins = offer.PremiumCoins;
        break;
    }
    AcceptReward(player, bought);
    // Last, because it may overwrite the offer, whose type and cards were needed above.
    ReplaceUsedUp(offer);
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
