#include "game/data/rules/Entitlements.h"

#include "engine/data/Format.h"
#include "game/data/profile/PlayerData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

constexpr int64_t Now = 1'800'000'000'000;

TEST(Entitlements, MoreTimeFollowsOnWhatIsLeft)
{
    struct Case
    {
        int64_t end;
        int64_t duration;
        int64_t newEnd;
    };
    for (const Case& test : {Case{0, 1000, Now + 1000},
                             {Now - 1, 1000, Now + 1000},
                             {Now + 500, 1000, Now + 1500},
                             {Now + 500, -1, -1},
                             {-1, 1000, -1}}) {
        SCOPED_TRACE(Format("{0} + {1}", test.end, test.duration));
        PlayerData player;
        PlayerCurrency& wallet = player.Currency;
        wallet.PremiumStatusExpirationTime = wallet.PremiumBoostExpirationTime = wallet.UnlimitedGameplayEndTime =
            test.end;
        EXPECT_EQ(AddPremiumMembership(player, Now, test.duration), test.newEnd);
        EXPECT_EQ(AddPremiumBoost(player, Now, test.duration), test.newEnd);
        EXPECT_EQ(AddUnlimitedGameplay(player, Now, test.duration), test.newEnd);

        int64_t left = test.newEnd == -1 ? -1 : test.newEnd - Now;
        EXPECT_EQ(GetPremiumMembershipDuration(player, Now), left);
        EXPECT_EQ(GetUnlimitedGameplayDuration(player, Now), left);
        EXPECT_TRUE(HasPremiumMembership(player, Now + 1000));
        EXPECT_EQ(HasPremiumBoost(player, Now + 1501), test.newEnd == -1);
    }
    PlayerData player;
    EXPECT_THROW(AddUnlimitedGameplay(player, Now, -2), std::invalid_argument);
    EXPECT_FALSE(HasUnlimitedGameplay(player, Now));
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
