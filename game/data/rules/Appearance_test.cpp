/*
 * Exercises how clothes, flags and item colors change a player's look, one new player per test.
 * The calls under test write to the player, and the expectations read the result back through
 * Look, a reference to the same character parameters, so they see the state after the latest call.
 * Premium balances are set to exact amounts, so that a remaining sum shows which call charged and
 * which did not.
 */
#include "game/data/rules/Appearance.h"

#include "game/data/rules/NotEnoughCurrencyException.h"
#include "game/data/rules/Rewards.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune {
namespace {

using namespace PlayerDataUtility;

class AppearanceTest : public NewPlayerTest
{
protected:
    CharacterParams& Look = Player.PlayerCharacterParams;
};

TEST_F(AppearanceTest, APlayerWearsOnlyWhatIsHis)
{
    AddEquipmentCards(Player, Tables.FindEquipment(3102), 2);
    // Each slot is settled by itself: shoes 3102 are put on while top 1111 and bottom 3102 from
    // the same request are not.
    Wear(Player, {.CharacterID = 21, .ClothesTop = 1111, .ClothesBottom = 3102, .Shoes = 3102}, Tables);
    EXPECT_EQ(Look.Character->Id, 21);
    EXPECT_EQ(Look.Top->Id(), 1101) << "not his";
    EXPECT_EQ(Look.Bottom->Id(), 2101) << "no trousers";
    EXPECT_EQ(Look.Shoes->Id(), 3102);
    EXPECT_EQ(Look.Headband->Id(), 4111) << "comes with the character";
    EXPECT_EQ(Look.Racket->Id(), 6101) << "none was named";
    Wear(Player, {.CharacterID = 19201}, Tables);
    EXPECT_EQ(Look.Character->Id, 21) << "the coach's body";
}

TEST_F(AppearanceTest, TheSecondChangeOfFlagCostsSomething)
{
    auto flag = [&](const char* id) { ChangeFlag(Player, Tables.FindFlag(id), Tables, Now); };
    flag("DEU");
    flag("ITA");
    Play(MatchTypes::League, true, 400);
    Player.Statistics.CountryLeaderboardPosition = 4;
    Wallet.PremiumCoins = 60;
    flag("FRA");
    EXPECT_EQ(Wallet.PremiumCoins, 60);
    EXPECT_FALSE(Player.Statistics.CountryLeaderboardPosition);
    // This change costs 50: 60 - 50 leaves 10, too little for the next one, which throws and
    // leaves DEU in place.
    flag("DEU");
    EXPECT_EQ(Wallet.PremiumCoins, 10);
    EXPECT_THROW(flag("ITA"), NotEnoughCurrencyException);
    EXPECT_EQ(Look.Flag->Id, "DEU");
}

TEST_F(AppearanceTest, ColorsOfAnItemArePaidOnce)
{
    // Exactly one price is in the wallet, so a second charge for the same colors could not be met.
    Wallet.PremiumCoins = Tables.ColorizerPrice.Value;
    ColorEquipment(Player, *Look.Top, Color::White(), Color::White(), Tables, Now);
    ColorEquipment(Player, *Look.Top, Color::White(), Color::White(), Tables, Now);
    EXPECT_EQ(Wallet.PremiumCoins, 0);
    EXPECT_THROW(ColorEquipment(Player, *Player.Inventory.GetCard(Tables.FindEquipment(1111)), {}, {}, Tables, Now),
                 std::invalid_argument);
}

} // namespace
} // namespace Orvanne::Kestrune
