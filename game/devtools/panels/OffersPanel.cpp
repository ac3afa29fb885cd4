/*
 * Changes what the player is offered and asked, without waiting for the server or the calendar.
 * Daily offers and the season pass are left to commands; special offers are imitated by building
 * the server's messages here, applying them to the player and showing their notification. The
 * times and counts that decide when the game offers or asks something lie in the player's hints,
 * which List edits in place. After such an edit Save has to follow, as it marks the hints as
 * changed and stores them.
 */
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/SpecialOfferPlan.h"
#include "game/data/tables/UserParametrInfo.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/notifications/GameNotifications.h"
#include "game/notifications/NotificationManager.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/ServerMessages.h"

namespace Orvanne::Kestrune {
namespace {

/// What the player is offered, and asked, before its time.
class OffersPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        // A reference to the live hints, so an edit counts at once, even before Save.
        HintsData& hints = Grid::PLC()->Hints();
        rows.Group("Every day");
        rows.Button("Today's offers are over", Commands::DebugExpireDailyOffers);
        rows.Button("Other offers", Commands::DebugResetDailyOffers);
        rows.Button("The gift again", Commands::DebugResetDailyRewards);
        rows.Group("Season pass");
        rows.Button("For less", Commands::DebugCreateSeasonPromotion);
        rows.Button("At its own price", Commands::DebugResetSeasonPromotion);
        rows.Group("Special offers");
        // A copy of the list, because the filter below removes entries and must not take them out
        // of the game's tables.
        ContentList<ProductInfo> products = GameData::Instance().Products;
        std::erase_if(products, [](const auto& product) {
            return product->Category != ProductCategory::SpecialOffer || product->IsHidden;
        });
        // _product is an index into the filtered list, not into the tables.
        rows.Choice("Product", _product, products, [](const ProductInfo& product) { return product.Id; });
        if (IsInClub(rows)) {
            rows.Button("For a day") ? Offer(*products.at(static_cast<size_t>(_product))) : void();
            rows.Button("Every special price, for a day") ? OfferPrices() : void();
        }
        // Combined with |= and not with ||, which would skip the second row whenever the first one
        // had changed.
        bool isChanged = rows.Time("The elite pack was shown", hints.LastElitePackShowTime);
        isChanged |= rows.Number("After so many matches", hints.LastElitePackMatchesPlayed);
        isChanged ? Save(hints) : void();
        if (rows.Button("As if it had never been, and his levels were four days old")) {
            hints.LastElitePackShowTime = 0;
            for (LevelUpStatistics& levelUp : hints.LevelUps) {
                // Moves back only what is too recent: a level reached a day ago becomes four days
                // old, one reached six days ago keeps its time.
                levelUp.Time = std::min(levelUp.Time, PlayerController::Now() - 4 * TimeUtility::DayLength);
            }
            Save(hints);
        }
        if (rows.Button("None any more")) {
            // Offers lie in two places, the products with the player's data and the prices and
            // discounts in the hints, so both are emptied.
            Grid::PLC()->Apply([](PlayerData& player) { player.Offers.RemoveInAppProductOffers(); });
            hints.IAPDiscounts = {};
            hints.IAPPrices = {};
            Save(hints);
        }
        rows.Group("Offers of partners");
        if (IsInClub(rows) && rows.Button("He has done what one asks for")) {
            ApplyServerMessages(*Grid::PLC(), {{{"Type", "OFW"}, {"Data", ToJson(OfferWallReward{"Test", 99})}}},
                                false);
            GoHome();
        }
        rows.Group("How he likes the game");
        // A reference as well: assigning an empty value to it further down clears the answers
        // within the hints.
        RateData& answers = hints.RateData;
        rows.Value("Yes, no, not sure",
                   Format("{0}, {1}, {2}", answers.LikesCount, answers.DislikesCount, answers.NotSureCount));
        // Never below zero: if he is to be asked at 20 matches and has played 25, the row shows 0.
        rows.Value("Matches until he is asked",
                   std::max(0, hints.MatchesCountToRate - Player().Statistics.MatchesPlayed()));
        // The type is spelled out because std::max needs both arguments alike, and the plain 0 is
        // an int.
        rows.Value("Time until then", TimeUtility::MillisecondsToTimer(
                                          std::max<int64_t>(0, answers.NextRateTime - PlayerController::Now())));
        if (rows.Button("Ask him anew")) {
            // The answers, the count of matches and the mark of completion are reset together; the
            // row for matches then shows 0.
            answers = {};
            hints.MatchesCountToRate = 0;
            hints.IsAdvancedRateComplete = false;
            Save(hints);
        }
    }

    static void Save(HintsData& hints)
    {
        // Set before the call, so that the hints are already marked as changed when they are to be
        // saved.
        hints.IsDirty = true;
        Grid::PLC()->SaveHintsData();
    }

    // As if the server had dealt it; it knows nothing of that.

    static void Offer(const ProductInfo& product)
    {
        JsonDictionary message{{"Type", "IAPOffer"},
                               {"productId", product.Id},
                               {"expTime", PlayerController::Now() + TimeUtility::DayLength},
                               {"limit", product.Limit}};
        // Added only for a product that packs skill cards; the whole number of them goes to
        // Precision.
        if (product.PackedSkillCards > 0) {
            RewardData cards;
            cards.SkillCards = {
                {UserParametrInfo::GetUserParamInfo(SkillPointType::Precision), product.PackedSkillCards}};
            message["dynamicReward"] = ToJson(cards);
        }
        // The same message is applied first and then shown, so what the player reads matches what
        // he has been given.
        ApplyServerMessages(*Grid::PLC(), {message}, false);
        Show(NotificationManager::Read(message));
    }

    // Goes through the plans once, collecting a message for each price or discount and its product
    // for one common notification. They share a single end, a day from now.
    static void OfferPrices()
    {
        using Terms = SpecialOfferPlan::Terms;
        int64_t end = PlayerController::Now() + TimeUtility::DayLength;
        auto news = std::make_shared<IAPOfferNotification>();
        std::vector<JsonDictionary> messages;
        for (const SpecialOfferPlan& plan : GameData::Instance().SpecialOffers) {
            const std::string& id = plan.Product->Id;
            if (plan.Kind == Terms::Price) {
                IAPPriceInfo price{id, plan.Id, plan.PremiumCoins, plan.Coins, end};
                messages.push_back({{"Type", "IAPPrice"}, {"Data", ToJson(price)}});
            } else if (plan.Kind == Terms::Discount) {
                IAPDiscountInfo discount{id, plan.Id, plan.PremiumCoins, plan.Coins, end};
                messages.push_back({{"Type", "IAPDiscount"}, {"Data", ToJson(discount)}});
            } else {
                // Plans of other kinds are passed over before the product is added, so the
                // notification names no product without a message.
                continue;
            }
            news->Products.push_back(plan.Product);
        }
        // Applied in one call, and before the notification, so that the new prices are in place
        // when it appears.
        ApplyServerMessages(*Grid::PLC(), messages, false);
        Show(std::move(news));
    }

    int _product = 0;
};

const DeveloperPanelType<OffersPanel> offersPanelType("Season", "Offers");

} // namespace
} // namespace Orvanne::Kestrune
