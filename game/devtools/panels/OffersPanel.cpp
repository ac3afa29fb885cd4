#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {
namespace {

/// What the player is offered, and asked, before its time.
class OffersPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        HintsData& hints = Grid::PLC()->Hints();
        rows.Group("Every day");
        rows.Button("Today's offers are over", Commands::DebugExpireDailyOffers);
        rows.Button("Other offers", Commands::DebugResetDailyOffers);
        rows.Button("The gift again", Commands::DebugResetDailyRewards);
        rows.Group("Season pass");
        rows.Button("For less", Commands::DebugCreateSeasonPromotion);
        rows.Button("At its own price", Commands::DebugResetSeasonPromotion);
        rows.Group("Special offers");
        ContentList<ProductInfo> products = GameData::Instance().Products;
        std::erase_if(products, [](const auto& product) {
            return product->Category != ProductCategory::SpecialOffer || product->IsHidden;
        });
        rows.Choice("Product", _product, products, [](const ProductInfo& product) { return product.Id; });
        if (rows.Button("For a day")) {
            Offer(products.at(static_cast<size_t>(_product)));
        }
        if (rows.Button("None any more")) {
            Grid::PLC()->Apply([](PlayerData& player) { player.Offers.RemoveInAppProductOffers(); });
            hints.IAPDiscounts = {};
            hints.IAPPrices = {};
            Save(hints);
        }
        rows.Group("How he likes the game");
        RateData& answers = hints.RateData;
        rows.Value("Yes, no, not sure",
                   Format("{0}, {1}, {2}", answers.LikesCount, answers.DislikesCount, answers.NotSureCount));
        rows.Value("Matches until he is asked",
                   std::max(0, hints.MatchesCountToRate - Grid::PLC()->PlayerData()->Statistics.MatchesPlayed()));
        rows.Value("Time until then", TimeUtility::MillisecondsToTimer(
                                          std::max<int64_t>(0, answers.NextRateTime - PlayerController::Now())));
        if (rows.Button("Ask him anew")) {
            answers = {};
            hints.MatchesCountToRate = 0;
            hints.IsAdvancedRateComplete = false;
            Save(hints);
        }
    }

    static void Save(HintsData& hints)
    {
        hints.IsDirty = true;
        Grid::PLC()->SaveHintsData();
    }

    /// On this device only.
    static void Offer(const std::shared_ptr<const ProductInfo>& product)
    {
        Grid::PLC()->Apply([&](PlayerData& player) {
            SpecialOfferInfo& offer = player.Offers.GetInAppProductOffer(product->Id);
            offer.Product = product;
            offer.ExpirationTimestamp = PlayerController::Now() + TimeUtility::DayLength;
            offer.IsMarkedAsNew = true;
        });
    }

    int _product = 0;
};

const DeveloperPanelType<OffersPanel> panelType("Season", "Offers");

} // namespace
} // namespace Orvanne::Kestrune
