/*
 * Runs the three timed entitlements through the same table of old end, added time and expected new
 * end, all at one fixed moment. Then it checks that a duration below -1 is refused.
 */
#include "game/data/rules/Entitlements.h"

#include "engine/data/Format.h"
#include "game/data/profile/PlayerData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

constexpr int64_t DayOfSale = 1'800'000'000'000;

TEST(Entitlements, MoreTimeFollowsOnWhatIsLeft)
{
    struct Case
    {
        int64_t end;
        int64_t duration;
        int64_t newEnd;
    };
    // In turn: long over, just over, still running, made endless, and endless already.
    for (const Case& test : {Case{0, 1000, DayOfSale + 1000},
                             {DayOfSale - 1, 1000, DayOfSale + 1000},
                             {DayOfSale + 500, 1000, DayOfSale + 1500},
                             {DayOfSale + 500, -1, -1},
                             {-1, 1000, -1}}) {
        SCOPED_TRACE(Format("{0} + {1}", test.end, test.duration));
        PlayerData player;
        PlayerCurrency& wallet = player.Currency;
        wallet.PremiumStatusExpirationTime = wallet.PremiumBoostExpirationTime = wallet.UnlimitedGameplayEndTime =
            test.end;
        EXPECT_EQ(AddPremiumMembership(player, DayOfSale, test.duration), test.newEnd);
        EXPECT_EQ(AddPremiumBoost(player, DayOfSale, test.duration), test.newEnd);
        EXPECT_EQ(AddUnlimitedGameplay(player, DayOfSale, test.duration), test.newEnd);

        int64_t left = test.newEnd == -1 ? -1 : test.newEnd - DayOfSale;
        EXPECT_EQ(GetPremiumMembershipDuration(player, DayOfSale), left);
        EXPECT_EQ(GetUnlimitedGameplayDuration(player, DayOfSale), left);
        // The earliest new end is exactly this moment, which still counts as running.
        EXPECT_TRUE(HasPremiumMembership(player, DayOfSale + 1000));
        // The latest finite end is DayOfSale + 1500, so one later only the endless ones are left.
        EXPECT_EQ(HasPremiumBoost(player, DayOfSale + 1501), test.newEnd == -1);
    }
    PlayerData player;
    EXPECT_THROW(AddUnlimitedGameplay(player, DayOfSale, -2), std::invalid_argument);
    // The refused call has left the end time alone.
    EXPECT_FALSE(HasUnlimitedGameplay(player, DayOfSale));
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
