/*
 * Plays league matches against a live server and checks when partner offers begin to count, what
 * they pay and when they change. The fixture moves the server's clock and reads offers and waiting
 * gems through the game's own commands. The last test needs no server and checks the table of
 * offers week by week.
 */
#include "game/backend/ProfileRequests.h"
#include "game/core/TimeUtility.h"
#include "game/data/rules/PartnerOffers.h"
#include "game/data/tables/GameData.h"
#include "game/player/AccountCommands.h"
#include "game/player/ShopCommands.h"
#include "server/testing/LiveGame.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct PartnerOffersTest : testing::Test, LiveGame
{
    PartnerOffersTest() { Connect(); }

    /// With all that partners like to see.
    void Win(int matches)
    {
        // An hour passes before each match, so Win(10) moves the clock by ten hours.
        for (; matches > 0; --matches) {
            Server.Now += TimeUtility::HourLength;
            MatchEndEventArgs result = StartLeagueMatch();
            Finish(result, 7, 5);
            auto& own = result.Statistics->BottomPlayer;
            own.WinnersCount = own.NetPoints = own.Aces = 7;
            Get(Commands::SaveMatch(result));
        }
    }
    int Done()
    {
        int done = 0;
        for (const auto& offer : Get(Commands::GetPartnerOffers()).Offers) {
            done += offer.Done;
        }
        return done;
    }
    /// That wait for him.
    int Gems()
    {
        Get(Grid::PLC()->Restore());
        int gems = 0;
        for (const OfferWallReward& reward : Player().CompletedOffers) {
            gems += reward.PremiumCoins;
        }
        return gems;
    }
};

TEST_F(PartnerOffersTest, ServerCountsWhatWasDoneSinceTheFirstLookAndPaysOnce)
{
    Win(10);
    EXPECT_EQ(Gems(), 0) << "who never looks takes no part";
    // This is the first look at the offers, and the counting starts with it. The ten matches
    // before it finished nothing, while the single one after it does.
    EXPECT_EQ(Done(), 0);
    Win(1);
    EXPECT_GT(Done(), 0);

    Win(10);
    int promised = Gems();
    EXPECT_GE(promised, 3);
    // Read before accepting, since the promised gems are expected on top of it.
    int before = Player().Currency.PremiumCoins;
    Get(Commands::AcceptOfferWallRewards(Player().CompletedOffers));
    Win(1);
    EXPECT_EQ(Gems(), 0) << "the same offer again";
    EXPECT_EQ(Player().Currency.PremiumCoins, before + promised);

    Server.Now += TimeUtility::WeekLength;
    EXPECT_EQ(Done(), 0) << "a new week has new ones";
}

/// The design of the table: nobody has to do the same twice, and the gems stay a small present.
TEST(PartnerOffers, EachWeekAsksForThreeDifferentThings)
{
    const GameData& data = GameData::Instance();
    for (int64_t week = 0; week < std::ssize(data.PartnerOffers); ++week) {
        std::set<PartnerDeed> deeds;
        int gems = 0;
        for (const PartnerOffer& offer : PlayerDataUtility::GetPartnerOffers(data, week)) {
            deeds.insert(offer.Deed);
            gems += offer.PremiumCoins;
        }
        // The set keeps equal deeds once, so a week that asks for one of its three twice would
        // give 2 here.
        EXPECT_EQ(deeds.size(), 3u) << "partner_offers.json, week " << week;
        EXPECT_TRUE(gems >= 3 && gems <= 5) << "partner_offers.json, week " << week;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
