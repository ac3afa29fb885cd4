// What players earn, spend, are offered and say.

#include "engine/data/Format.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/BackendLog.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/analytics/UIAnalyticsTracker.h"
#include "game/backend/IFacebookService.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/ProductInfo.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/MatchInfo.h"
#include "game/terms/ErrorCode.h"
#include "services/IConsentService.h"

namespace Orvanne::Kestrune {

namespace {

// Writes a spending to the backend log: one entry with the price and, for premium coins, a second
// one with the balance. `PayForMatch`, `SpendCredits` and `PurchaseColorizer` share it, and tell
// the analytics services themselves.
void SpentCreditsUdp(std::string_view category, std::string_view product, const Price& price)
{
    JsonDictionary spent;
    // Without a product the key is left out rather than sent empty.
    if (!product.empty()) {
        spent["ID"] = product;
    }
    spent["Value"] = price.Value;
    spent["Currency"] = EnumName(price.Currency);
    BackendLog::Send(LogEvent::spentCredits, category, spent);
    auto player = IMatchSession::Current().LocalPlayer();
    // The balance entry needs a real cost and a known local player. With a balance of 120 and a
    // price of 40 it reads "120 : -40"; the balance is the one at the time of this call, so it
    // matters whether the caller has already taken the coins.
    if (price.Currency == CurrencyType::PremiumCoins && !price.IsFree() && player) {
        BackendLog::Send(LogEvent::currency, category,
                         Format("{0} : -{1}", player->Currency.PremiumCoins, price.Value));
    }
}

std::string ConsentText()
{
    const IConsentService& consent = IConsentService::Current();
    if (consent.NotGdprUser()) {
        return "not_gdpr";
    }
    // Consent has three states, and the missing answer must be sorted out first, since reading an
    // empty optional is undefined.
    return !consent.GdprConsent() ? "null" : *consent.GdprConsent() ? "True" : "False";
}

// Shared by the start and the failure of a purchase, so both events describe the coach with the
// same keys and can be matched.
JsonDictionary Attempt(const CoachInfo& coach)
{
    return {{"Category", "Coach"},
            {"CoachId", coach.Id},
            {"Currency", coach.HireCost.IsFree() ? "Free" : EnumName(coach.HireCost.Currency)},
            {"Price", coach.HireCost.Value}};
}

const char* TypeOf(const ProductInfo& product)
{
    // The first match wins, so the order matters. The two packs go by their ids whatever they
    // contain, and durations come before coins: a product with a premium status and 100 premium
    // coins is "Membership", not "PremiumCoins". What has neither a duration nor premium coins
    // ends as "Coins".
    return product.Id == "specialstarterpack"       ? "StarterPack"
           : product.Id == "specialpropack"         ? "ProPack"
           : product.UnlimitedGameplayDuration != 0 ? "UnlimitedGameplay"
           : product.PremiumStatusDuration != 0     ? "Membership"
           : product.PremiumCoins == 0              ? "Coins"
                                                    : "PremiumCoins";
}

} // namespace

// Money.

void AnalyticsHelper::PayForMatch(const MatchInfo& match, const Price& price)
{
    std::string id;
    std::string category;
    // A copy, because a friendly match replaces the price below.
    Price paid = price;
    // The order decides for matches that fit twice: a league match stays "League" even if it is
    // the first tutorial match, while a friendly or quick one that is the first tutorial match
    // counts as training.
    if (match.Type == MatchTypes::League) {
        id = category = "League";
    } else if (match.Type == MatchTypes::Training || match.IsFirstTutorialMatch) {
        // A first tutorial match of another type has no training type of its own to go by, so it
        // is filed under the basic one.
        id = "Training_" + EnumName(match.Type == MatchTypes::Training ? match.TrainingType : TrainingType::Basic);
        category = "Training";
    } else if (match.Type == MatchTypes::Friendly) {
        id = "Friendly";
        category = "FriendlyMatch";
        // The price passed in is ignored here; the configured one is reported.
        paid = GameConfig::FriendlyMatchPrice;
    } else if (match.Type == MatchTypes::Quick) {
        id = "Quick";
        category = "QuickMatch";
    } else {
        // Other types are not reported as paid, whatever price came with them.
        return;
    }
    // A match played for adverts is kept from the two analytics services, but the backend entry
    // below is still written.
    if (!match.ForAds) {
        Grid::Analytics().LogSpendCurrency(paid, "Match", id);
        ProductAnalyticsEvents::SpendCurrency(paid, "Match", id);
    }
    SpentCreditsUdp(category, "", paid);
}

void AnalyticsHelper::SpendCredits(std::string_view category, std::string_view product, const Price& price)
{
    SpentCreditsUdp(category, product, price);
    Grid::Analytics().LogSpendCurrency(price, category, product);
    ProductAnalyticsEvents::SpendCurrency(price, category, product);
}

void AnalyticsHelper::PurchaseColorizer(const EquipmentItem& item, const Price& price)
{
    // A free colorizer leaves no backend entry, while the two services hear of it either way.
    if (!price.IsFree()) {
        SpentCreditsUdp("Colorizer", std::to_string(item.Id), price);
    }
    Grid::Analytics().LogSpendCurrency(price, "Colorizer", std::to_string(item.Id));
    // Here the type stands before the id, unlike in the call above: shoes with the id 7 become the
    // type's name followed by 7, not just "7".
    ProductAnalyticsEvents::SpendCurrency(price, "Colorizer", EnumName(item.Type) + std::to_string(item.Id));
}

void AnalyticsHelper::AcquireCredits(std::string_view category, std::string_view reason, int value,
                                     CurrencyType currency)
{
    // Rewards may well hold nothing of a currency; such a zero reaches no receiver.
    if (value == 0) {
        return;
    }
    BackendLog::Send(LogEvent::acquireCredits, reason,
                     JsonDictionary{{"Value", value}, {"Currency", EnumName(currency)}});
    auto player = IMatchSession::Current().LocalPlayer();
    // The counterpart of the balance entry for spending, without the minus sign: a balance of 120
    // and 5 coins earned give "120 : 5". Other currencies have only the entry above.
    if (currency == CurrencyType::PremiumCoins && player) {
        BackendLog::Send(LogEvent::currency, Format("Acquire {0} : {1}", category, reason),
                         Format("{0} : {1}", player->Currency.PremiumCoins, value));
    }
    // This service is told only the reason; the next one gets the category as well.
    Grid::Analytics().LogEarnCurrency(currency, value, reason);
    ProductAnalyticsEvents::EarnCurrency(currency, value, category, reason);
}

void AnalyticsHelper::StartPurchasing(const CoachInfo& coach)
{
    AnalyticsSystem::LogAppEvent("PurchaseAttempt", Attempt(coach));
}
void AnalyticsHelper::PurchaseFailed(const CoachInfo& coach, ErrorCode code)
{
    JsonDictionary told = Attempt(coach);
    // Added to the shared description, so a failure differs from an attempt just by this key and
    // the event's name. The code goes out as a number, so renumbering `ErrorCode` would change
    // what is reported.
    told["Error"] = static_cast<int>(code);
    AnalyticsSystem::LogAppEvent("PurchaseFailed", told);
}

void AnalyticsHelper::ReportWrongReward(std::string_view from, const RewardData& reward)
{
    auto player = IMatchSession::Current().LocalPlayer();
    // Both a missing player and a player without a balance version are reported as version 1.
    int balance = player ? player->BalanceVersion.value_or(1) : 1;
    Grid::BugReporter().SendAutoReport(
        "Wrong reward", Format("{0} : reward is incorrect {1} for bv {2}", from, reward.ToString(), balance), 0.15f);
}

void AnalyticsHelper::LevelUp(int level)
{
    BackendLog::Send(LogEvent::levelUp, "", std::to_string(level));
    Grid::Analytics().LogLevelUp(level);
    Grid::Facebook().LogAppEvent("fb_mobile_level_achieved", static_cast<float>(level));
}

void AnalyticsHelper::BuyBoost(std::string_view boost, int premiumCoins)
{
    constexpr float premiumCoinsOfOne = 40.0f;
    // Passes the price in units of 40 coins. Converting before the division keeps the fraction:
    // 100 coins give 2.5, where whole numbers would give 2.
    ProductAnalyticsEvents::BuyBoost(boost, static_cast<float>(premiumCoins) / premiumCoinsOfOne);
}
void AnalyticsHelper::ConsumeBoost(std::string_view boost, int type, int count)
{
    // The event gets only the type as its value; the boost's name and the count go to product
    // analytics alone.
    AnalyticsSystem::LogAppEvent("ConsumeBoost", type);
    ProductAnalyticsEvents::ConsumeBoost(boost, count);
}

// Shop, adverts, offers.

void AnalyticsHelper::SpecialOffer(std::string_view offer, std::string_view reason, OfferAnswer answer)
{
    // Indexed by the number of the answer, so the order must stay that of `OfferAnswer`: Skip,
    // Purchase, VisitShop. A new answer needs an entry here, or the index runs past the end.
    constexpr const char* codes[] = {"ProductHintSkipped", "ProductHintTaken", "ProductHintVisitShop"};
    std::string lower(offer);
    // Taking the character as unsigned matters: `std::tolower` is undefined for negative values,
    // which a plain char may have outside ASCII.
    std::transform(lower.begin(), lower.end(), lower.begin(), [](unsigned char c) { return std::tolower(c); });
    // A visit to the shop does not count as bought; only the backend code and "Answer" tell it
    // from a skip.
    bool isBought = answer == OfferAnswer::Purchase;
    // Only this receiver gets the offer in lower case; the others get it as passed in.
    BackendLog::Send(LogEvent::offer, codes[static_cast<int>(answer)], lower);
    AnalyticsSystem::LogAppEvent("SpecialOffer",
                                 {{"Type", offer}, {"Answer", EnumName(answer)}, {"Purchase", isBought ? 1 : 0}});
    ProductAnalyticsEvents::SpecialOffer(offer, reason, isBought);
}

void AnalyticsHelper::ViewItem(std::string_view locationId)
{
    AnalyticsSystem::LogAppEvent("ItemView", {{"Type", "Location"}, {"ItemID", locationId}});
}

void AnalyticsHelper::ViewItemDetails(const EquipmentItem& item)
{
    // Whatever is neither pants nor shoes is reported as "Top".
    const char* type = item.Type == EquipmentType::Pants   ? "Bottom"
                       : item.Type == EquipmentType::Shoes ? "Shoes"
                                                           : "Top";
    AnalyticsSystem::LogAppEvent("ItemDetailsView",
                                 {{"Type", type},
                                  {"ItemID", item.Id},
                                  {"Currency", item.Price.IsFree() ? "None" : EnumName(item.Price.Currency)},
                                  {"Price", item.Price.Value},
                                  {"Location", UIAnalyticsTracker::LastOpenedUI()}});
}

void AnalyticsHelper::ViewProduct(const ProductInfo& product, std::string_view location)
{
    // The caller names the place here, whereas the details below take the screen opened last.
    AnalyticsSystem::LogAppEvent("ShopItemView",
                                 {{"Type", TypeOf(product)}, {"ItemID", product.Id}, {"Location", location}});
}
void AnalyticsHelper::ViewProductDetails(const ProductInfo& product)
{
    AnalyticsSystem::LogAppEvent(
        "ShopItemDetailsView",
        {{"Type", TypeOf(product)}, {"ItemID", product.Id}, {"Location", UIAnalyticsTracker::LastOpenedUI()}});
}

void AnalyticsHelper::TryNewRacket(const EquipmentItem& racket, bool isAccepted)
{
    BackendLog::Send(LogEvent::tryRacket, isAccepted ? "Try" : "Cancel");
    AnalyticsSystem::LogAppEvent("TryRacket", {{"Racket", racket.Id}, {"Accept", isAccepted}});
}

void AnalyticsHelper::WatchAdsAfterMatch(MatchTypes match)
{
    // Takes the first offer, so the configuration must hold at least one.
    const GameConfig::AdvertisementOffer& offer = GameConfig::AdvertisementOffers[0];
    BackendLog::Send(LogEvent::ads, "AfterMatch", JsonDictionary{{"ID", offer.Id}, {"Count", offer.AdsCount}});
    AnalyticsSystem::LogAppEvent("fb_mobile_content_view", {{"fb_content_id", offer.Id},
                                                            {"fb_content_type", "AfterMatch"},
                                                            {"MatchType", EnumName(match)},
                                                            {"IsTargeted", ConsentText()}});
}
void AnalyticsHelper::WatchAds(std::string_view contentId, std::string_view category)
{
    // One call stands for one advert, hence the fixed count; after a match the count comes from
    // the offer instead.
    BackendLog::Send(LogEvent::ads, category, JsonDictionary{{"ID", contentId}, {"Count", 1}});
    AnalyticsSystem::LogAppEvent(
        "fb_mobile_content_view",
        {{"fb_content_id", contentId}, {"fb_content_type", category}, {"IsTargeted", ConsentText()}});
}

void AnalyticsHelper::OpenOfferWall()
{
    BackendLog::Send(LogEvent::offerWall, "Open");
    AnalyticsSystem::LogAppEvent("OpenOfferWall");
}
void AnalyticsHelper::SurveyOfferWall()
{
    AnalyticsSystem::LogAppEvent("SurveyOfferWall");
}
void AnalyticsHelper::CompleteOffer(std::string_view transactionId)
{
    BackendLog::Send(LogEvent::offerWall, "Complete", transactionId);
    AnalyticsSystem::LogAppEvent("OfferWallComplete", {{"Transaction", transactionId}});
}
void AnalyticsHelper::LogSeasonPromotionShowed()
{
    AnalyticsSystem::LogAppEvent("Pass2Display");
}
void AnalyticsHelper::LogExchangeEvent()
{
    AnalyticsSystem::LogAppEvent("Reward_exchange");
}

// Screens and opinions.

void AnalyticsHelper::OpenTab(std::string_view tab)
{
    AnalyticsSystem::LogAppEvent("open_tab", {{"tab_id", tab}});
    ProductAnalyticsEvents::OpenTab(tab);
}
void AnalyticsHelper::OpenCardInstance(std::string_view card)
{
    AnalyticsSystem::LogAppEvent("open_card", {{"card_id", card}});
}
void AnalyticsHelper::ClubLoad(int club)
{
    AnalyticsSystem::LogAppEvent("start_loading_club", {{"club_id", club}});
}
void AnalyticsHelper::GraphicQualitySwitch(std::string_view from, std::string_view to, bool isAutomatic)
{
    // The way of switching is in the event's name, not in a parameter, so both kinds have to be
    // gathered to count all switches.
    AnalyticsSystem::LogAppEvent(isAutomatic ? "AutoGraphicsQualitySwitch" : "ManualGraphicsQualitySwitch",
                                 {{"Old Quality", from}, {"New Quality", to}});
}

void AnalyticsHelper::Like(LikeAnswer answer)
{
    // 1 only for a plain like; every other answer gives 0. It serves as the event's value and as a
    // parameter, and "Answer" keeps the exact choice.
    int isLiked = answer == LikeAnswer::Like;
    AnalyticsSystem::LogAppEvent("Like", isLiked, {{"Answer", EnumName(answer)}, {"Like", isLiked}});
    ProductAnalyticsEvents::RateUs(answer);
}
void AnalyticsHelper::Rate(RateAnswer answer)
{
    AnalyticsSystem::LogAppEvent("Rate", {{"Answer", EnumName(answer)}, {"Like", answer == RateAnswer::Rate ? 1 : 0}});
    // Translates into the answers that `Like` uses, so product analytics gets both dialogs in one
    // form: Rate becomes Like, Never becomes Dislike, and Later becomes NotSure.
    ProductAnalyticsEvents::RateUs(answer == RateAnswer::Rate    ? LikeAnswer::Like
                                   : answer == RateAnswer::Never ? LikeAnswer::Dislike
                                                                 : LikeAnswer::NotSure);
}
void AnalyticsHelper::AdvancedRate(bool isRated)
{
    AnalyticsSystem::LogAppEvent("AdvancedRate", {{"Rate", isRated}});
}

void RewardData::LogExchanged() const
{
    // A reward without an exchange sends nothing. One with an exchange sends two events, so adding
    // up their counts would double it.
    if (Exchanged) {
        AnalyticsSystem::LogAppEvent("reward_exchanged");
        AnalyticsHelper::LogExchangeEvent(); // the receivers know both names
    }
}

} // namespace Orvanne::Kestrune
