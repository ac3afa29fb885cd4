/*
 * Sends what the player buys, uses or gets for adverts to the server, and makes the same change in
 * the local profile. Simple purchases hand the request and the change to Do as one. Where the
 * change needs the answer, the command asks first, waits, and then applies it. PurchaseProduct
 * makes no change of its own: it loads the whole profile again. Analytics and events come after
 * the change they tell of.
 */
#include "game/player/ShopCommands.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/backend/IFacebookService.h"
#include "game/backend/ProfileRequests.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Claims.h"
#include "game/data/rules/DailyGifts.h"
#include "game/data/rules/Shop.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune::Commands {

namespace {

/// Each hundredth is worth an event.
void NoteWatchedAdvert()
{
    // Looks at the total as it stands, so the advert has to be counted before the call. A total of
    // 200 logs the events and 199 doesn't; 0 would log them too.
    if (Player().Currency.Stats.TotalWatchedAds() % 100 == 0) {
        AnalyticsSystem::LogAppEvent("IAPor100Ads");
        Grid::Facebook().LogAppEvent("fb_iap_or_100ads");
    }
}

} // namespace

Task<> PurchaseBoosts(std::shared_ptr<const BoostInfo> boost, int count)
{
    return Grid::PLC()->Do(
        {"PurchaseBoost", {{"boostId", boost->Id}, {"count", count}}}, [boost, count](PlayerData& player) {
            PlayerDataUtility::PurchaseBoosts(player, boost, count, GameData::Instance(), PlayerController::Now());
            // Worked out with the discount for this count, so that analytics reports what was
            // really paid and not the plain price.
            Price price = boost->GetPurchasePrice(count, PlayerDataUtility::GetBoostDiscount(count));
            AnalyticsHelper::SpendCredits("Boosts", boost->Id, price);
            AnalyticsHelper::BuyBoost(boost->Id, price.Value);
            PlayerController::BoostCardsAdded.Invoke(*boost, count);
        });
}

Task<> ConsumeBoost(std::string boostId)
{
    return Grid::PLC()->Do({"ConsumeBoost", {{"boostId", boostId}}}, [boostId](PlayerData& player) {
        const auto& boosts = player.Inventory.BoostCards();
        auto boost = std::find_if(boosts.begin(), boosts.end(), [&](const auto& one) { return one->Id() == boostId; });
        // The order matters: the end of the list must be ruled out before the iterator is read.
        // Having none and failing to use one up end in the same exception.
        if (boost == boosts.end() || !PlayerDataUtility::ConsumeBoost(player, **boost)) {
            throw std::invalid_argument("Cannot consume not owned boosts.");
        }
        AnalyticsHelper::ConsumeBoost(boostId, static_cast<int>((*boost)->BoostType()), 1);
        PlayerController::BoostConsumed.Invoke(**boost);
    });
}

Task<> HireCoach(std::shared_ptr<const CoachInfo> coach)
{
    AnalyticsHelper::StartPurchasing(*coach);
    HireCoachRequest request{coach->Id};
    // The wait has to be inside the try, since a refusal is thrown there and not when the task is
    // made. Waiting here also keeps coach alive for the lambda, which holds it by reference.
    try {
        co_await Grid::PLC()->Do(request, [&coach](PlayerData& player) {
            PlayerDataUtility::HireCoach(player, *coach, GameData::Instance(), PlayerController::Now());
            AnalyticsHelper::SpendCredits("Coach", coach->Id, coach->HireCost);
            PlayerController::CoachHired.Invoke(*coach);
        });
    } catch (const BackendException& refusal) {
        AnalyticsHelper::PurchaseFailed(*coach, refusal.ErrorCode());
        // Reported and passed on: the caller still has to deal with the refusal.
        throw;
    }
}

Task<RewardData> PurchaseProduct(std::shared_ptr<const ProductInfo> product, std::string receipt)
{
    PlayerController& controller = *Grid::PLC();
    // A purchase for coins comes with an empty receipt, and the key is sent all the same.
    RequestMessage request("PurchaseProduct", {{"productId", product->Id}, {"receipt", receipt}});
    Task<ResponseMessage<PurchaseResponse>> asked = controller.Ask<PurchaseResponse>(std::move(request));
    ResponseMessage<PurchaseResponse> answer = co_await asked;
    // Memberships and passes are in none of the answers.
    Task<> restoring = controller.Restore();
    // Awaited before the event, so that listeners find the new goods in the profile. If it fails,
    // the caller gets the error although the server has accepted the purchase; a receipt then
    // stays unfinished and can be sent again.
    co_await restoring;
    PlayerController::ProductPurchased.Invoke(*product);
    // An answer without a reward gives an empty one, not an error.
    co_return answer.Data.Reward.value_or(RewardData());
}

Task<> PurchaseDailyOffer(std::string offerId)
{
    return Grid::PLC()->Do({"PurchaseDailyOffer", {{"offerId", offerId}}}, [offerId](PlayerData& player) {
        auto& offers = player.Offers.DailyOffers;
        // Looked up by id in the profile that is being changed, since the list may have been
        // replaced after the window showed it.
        auto offer = std::find_if(offers.begin(), offers.end(), [&](const auto& one) { return one.Id == offerId; });
        if (offer == offers.end()) {
            throw std::invalid_argument("The offer is over");
        }
        PlayerDataUtility::PurchaseDailyOffer(player, *offer, GameData::Instance(), PlayerController::Now());
        AnalyticsHelper::SpendCredits("DaylyOfferPay", offerId, offer->Price);
        PlayerController::DailyOfferPurchased.Invoke(*offer);
    });
}

Task<> GetDailyOffers()
{
    PlayerController& controller = *Grid::PLC();
    Task<ResponseMessage<>> asked = controller.Ask("GetDailyOffers");
    ResponseMessage<> answer = co_await asked;
    // The offers are replaced before the two events, which make windows read them again.
    controller.Apply([&](PlayerData& player) { player.ParseOffers(answer.Data, GameData::Instance()); });
    PlayerController::DailyOffersUpdated.Invoke();
    PlayerController::NewMarkRemoved.Invoke();
}

Task<> PurchaseSeasonLevel()
{
    return Grid::PLC()->Do("PurchaseSeasonLevel", [](PlayerData& player) {
        const GameData& data = GameData::Instance();
        PlayerDataUtility::PurchaseSeasonLevel(player, data, PlayerController::Now());
        AnalyticsHelper::SpendCredits("Season", "SeasonLevel", data.PurchaseLevelPrice);
        PlayerController::SeasonLevelUnlocked.Invoke();
    });
}

Task<> WatchAdForLeague()
{
    // Reported before the request, so an advert counts as watched even when the server then
    // refuses.
    AnalyticsHelper::WatchAds("PlayLeague", "PlayLeague");
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask("WatchAdForLeague");
    ResponseMessage<> answer = co_await asked;
    // Uses the time of the answer, so that energy doesn't depend on the clock of the device.
    Grid::PLC()->Apply([&](PlayerData& player) { PlayerDataUtility::AddEnergy(player, answer.ServerTime); });
    NoteWatchedAdvert();
}

Task<> DoubleMatchReward(RewardData reward)
{
    // Tells the server which coins and cards to double; other parts of the reward aren't sent.
    ApplyAdsMultiplierRequest request{reward.Coins, reward.SkillCards, reward.EquipmentCards};
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask(request);
    co_await asked;
    Grid::PLC()->Apply([&](PlayerData& player) { PlayerDataUtility::DoubleLastReward(player, reward); });
    NoteWatchedAdvert();
    // Reports the coins once, as the match's own were another gain: for a reward of 40 it is 40,
    // not 80.
    AnalyticsHelper::AcquireCredits("AdsMultiplier", "Match", reward.Coins, CurrencyType::Coins);
}

Task<RewardData> ClaimAdReward(PlayerDataUtility::AdRewardKind kind, std::string offerId)
{
    RequestMessage request("ClaimAdsRewards", {{"rewardType", static_cast<int>(kind)}});
    // Without an offer the key is left out altogether, not sent as an empty string.
    if (!offerId.empty()) {
        request = RequestMessage("ClaimAdsRewards", {{"rewardType", static_cast<int>(kind)}, {"offerId", offerId}});
    }
    Task<ResponseMessage<RewardResponse>> asked = Grid::PLC()->Ask<RewardResponse>(std::move(request));
    ResponseMessage<RewardResponse> answer = co_await asked;
    RewardData reward = answer.Data.Reward;
    Grid::PLC()->AcceptReward(reward, "Ads", kind == PlayerDataUtility::AdRewardKind::Coins ? "Coins" : "Cards");
    // Comes before NoteWatchedAdvert, which looks at the total. These changes are made on the
    // profile directly, after AcceptReward has added the reward.
    PlayerDataUtility::CountShopAdvert(Player(), answer.ServerTime);
    NoteWatchedAdvert();
    if (!offerId.empty()) {
        PlayerDataUtility::UseAdvertOffer(Player(), offerId, PlayerController::Now());
    }
    // Invoked last, when both the count of adverts and the used offer are in the profile.
    PlayerController::DailyOffersUpdated.Invoke();
    co_return reward;
}

Task<PartnerOffersResponse> GetPartnerOffers()
{
    Task<ResponseMessage<PartnerOffersResponse>> asked = Grid::PLC()->Ask<PartnerOffersResponse>("GetPartnerOffers");
    // Changes nothing in the profile; the caller gets the offers as they came.
    co_return (co_await asked).Data;
}

} // namespace Orvanne::Kestrune::Commands
