/*
 * Tests payments, restoration and match prices at a fixed time, so that each timer can be checked
 * to the millisecond. The fixture gives the player a small balance of every currency, and `Wallet`
 * refers to the one inside `Player`, so a change to it is seen by the rules. Refused payments are
 * checked by comparing the wallet as JSON, which would show a change in another written field too.
 */
#include "game/data/rules/Wallet.h"

#include "engine/testing/TestWorld.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/NotEnoughCurrencyException.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TrainingMode.h"
#include "game/match/rules/MatchInfo.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

constexpr int64_t Hour = TimeUtility::HourLength;
constexpr int64_t Day = TimeUtility::DayLength;
// Nine hours into a day, so that the next midnight, 20'001 * Day, differs from a full day later.
constexpr int64_t Now = 20'000 * Day + 9 * Hour;

class WalletTest : public testing::Test
{
protected:
    WalletTest()
    {
        Wallet.GoldCoins = 100;
        Wallet.PremiumCoins = 10;
        // A full store, so the first ball that is paid must start the timer.
        Wallet.Energy = Wallet.MaxEnergy = 5;
        Wallet.QuickMatchEnergy = 1;
        Wallet.TrainingPoints = 1;
        // One millisecond ahead, so the single point is not refilled at `Now`.
        Wallet.TrainingPointsRestoreTime = Now + 1;
    }

    TestWorld world;
    const GameData& Tables = GameData::Instance();
    PlayerData Player;
    PlayerCurrency& Wallet = Player.Currency;
};

TEST_F(WalletTest, WhoCannotPayKeepsAll)
{
    struct Case
    {
        CurrencyType currency;
        // A pointer to the field lets one loop check the balance that belongs to each currency.
        int32_t PlayerCurrency::*balance;
    };
    for (const Case& test : {Case{CurrencyType::Coins, &PlayerCurrency::GoldCoins},
                             {CurrencyType::PremiumCoins, &PlayerCurrency::PremiumCoins},
                             {CurrencyType::Energy, &PlayerCurrency::Energy},
                             {CurrencyType::QuickMatchEnergy, &PlayerCurrency::QuickMatchEnergy},
                             {CurrencyType::TrainingPoint, &PlayerCurrency::TrainingPoints}}) {
        SCOPED_TRACE(EnumName(test.currency));
        // The whole balance is paid, which also shows that a price equal to the balance is
        // covered.
        int32_t all = Wallet.*test.balance;
        Price price{all, test.currency};
        EXPECT_TRUE(CanPay(Player, price));
        Pay(Player, price, Tables, Now);
        EXPECT_EQ(Wallet.*test.balance, 0);

        // Taken after the first payment, when the balance is 0 and one more unit is too much.
        Json before = ToJson(Wallet);
        EXPECT_FALSE(CanPay(Player, {1, test.currency}, Tables, Now));
        EXPECT_THROW(Pay(Player, {1, test.currency}, Tables, Now), NotEnoughCurrencyException);
        EXPECT_EQ(ToJson(Wallet).Write(), before.Write());
    }
    // A new day has come, but even all the points don't suffice.
    Json before = ToJson(Wallet);
    // The refill is due by then, but it must not be written when the payment fails.
    EXPECT_THROW(Pay(Player, {99, CurrencyType::TrainingPoint}, Tables, Now + Day), NotEnoughCurrencyException);
    EXPECT_EQ(ToJson(Wallet).Write(), before.Write());
    EXPECT_THROW(Pay(Player, {1, CurrencyType::None}, Tables, Now), std::invalid_argument);
    // This value has no case in either switch, so it ends in the same exception.
    EXPECT_THROW(CanPay(Player, {1, static_cast<CurrencyType>(1)}, Tables, Now), std::invalid_argument);
}

TEST_F(WalletTest, EnergyComesBackByTheHour)
{
    struct Case
    {
        int energy;
        int64_t timer;
        int restored;
        int64_t nextTimer;
    };
    // Timer ahead: nothing changes. Timer due right now: one ball, the next in an hour. Half an
    // hour late: one ball, the next in half an hour. Two and a half hours late: 3 balls, full. The
    // last rows are a very long absence, a missing timer, and a count above the maximum.
    for (const Case& test : {Case{2, Now + 1, 2, Now + 1},
                             {2, Now, 3, Now + Hour},
                             {2, Now - Hour / 2, 3, Now + Hour / 2},
                             {2, Now - 5 * Hour / 2, 5, 0},
                             {0, Now - 20'000 * Day, 5, 0},
                             {0, 0, 5, 0},
                             {7, Now + 1, 7, 0}}) {
        SCOPED_TRACE(Format("{0} {1}", test.energy, test.timer - Now));
        Wallet.Energy = test.energy;
        Wallet.NextEnergyRestoreTime = test.timer;
        // The getters run first on the untouched wallet, and `RestoreEnergy` must then store the
        // same numbers.
        EXPECT_EQ(GetRestoredEnergyValue(Player, Now), test.restored);
        EXPECT_EQ(GetNextEnergyRestorationTime(Player, Now), test.nextTimer);
        RestoreEnergy(Player, Now);
        EXPECT_EQ(Wallet.Energy, test.restored);
        EXPECT_EQ(Wallet.NextEnergyRestoreTime, test.nextTimer);
    }

    Wallet.Energy = 5;
    // The last row left the timer at 0. This payment goes from 5 to 4 and starts it; the next one,
    // a millisecond later, must leave it alone.
    Pay(Player, {1, CurrencyType::Energy}, Tables, Now);
    Pay(Player, {1, CurrencyType::Energy}, Tables, Now + 1);
    EXPECT_EQ(Wallet.NextEnergyRestoreTime, Now + Hour) << "the first missing ball starts the timer";
    // The timer ran out an hour before, and `Pay` refuses to work on energy that is not restored.
    EXPECT_THROW(Pay(Player, {1, CurrencyType::Energy}, Tables, Now + 2 * Hour), std::logic_error);

    Pay(Player, {1, CurrencyType::QuickMatchEnergy}, Tables, Now);
    // One millisecond too early for the ball.
    EXPECT_EQ(RestoreQuickMatchEnergy(Player, Now + Hour - 1), 0);
    // Three hours bring no more than the one ball that was missing, so the timer stops.
    EXPECT_EQ(RestoreQuickMatchEnergy(Player, Now + 3 * Hour), 1);
    EXPECT_EQ(Wallet.NextQuickMatchEnergyRestoreTime, 0);
}

TEST_F(WalletTest, ANewDayBringsTrainingPoints)
{
    Price point{1, CurrencyType::TrainingPoint};
    Wallet.TrainingPoints = 0;
    // The refill is due exactly at `Now`, which already counts.
    Wallet.TrainingPointsRestoreTime = Now;
    Pay(Player, point, Tables, Now);
    // The 0 points are first raised to the maximum, then one is taken.
    EXPECT_EQ(Wallet.TrainingPoints, Tables.MaxTrainingPoints - 1);
    EXPECT_EQ(Wallet.TrainingPointsRestoreTime, 20'001 * Day);
    // The last millisecond of the day still shows the reduced number; midnight itself brings the
    // refill.
    EXPECT_EQ(GetRestoredTrainingPoints(Player, Tables, 20'001 * Day - 1), Tables.MaxTrainingPoints - 1);
    Pay(Player, point, Tables, 20'001 * Day);
    EXPECT_EQ(Wallet.TrainingPointsRestoreTime, 20'002 * Day);
}

TEST_F(WalletTest, AMatchCostsWhatThePlayerHas)
{
    struct Case
    {
        const char* name;
        MatchTypes type;
        // Changes the wallet or the match before the price is asked for.
        std::function<void(PlayerCurrency&, MatchInfo&)> prepare;
        Price price;
    };
    auto nothing = [](PlayerCurrency&, MatchInfo&) {};
    for (const Case& test : std::vector<Case>{
             {"league", MatchTypes::League, nothing, GameConfig::LeagueMatchPriceEnergy},
             {"a ball came back", MatchTypes::League,
              [](auto&wallet, auto&) {
                  wallet.Energy = 0;
                  // One ball is due but not yet in the wallet, and the price must already count on
                  // it.
                  wallet.NextEnergyRestoreTime = Now - 1;
              },
              GameConfig::LeagueMatchPriceEnergy},
             {"no ball", MatchTypes::League,
              [](auto&wallet, auto&) {
                  wallet.Energy = 0;
                  // The ball comes a millisecond too late, so the premium price applies.
                  wallet.NextEnergyRestoreTime = Now + 1;
              },
              GameConfig::LeagueMatchPricePremium},
             {"season pass", MatchTypes::League, [](auto&wallet, auto&) { wallet.SeasonPass = 1; }, Price::Zero},
             {"quick", MatchTypes::Quick, nothing, GameConfig::QuickMatchPrice},
             {"no quick ball", MatchTypes::Quick,
              [](auto&wallet, auto&) {
                  wallet.QuickMatchEnergy = 0;
                  wallet.NextQuickMatchEnergyRestoreTime = Now + 1;
              },
              GameConfig::QuickMatchPricePremium},
             {"advert", MatchTypes::Quick, [](auto&, auto&match) { match.ForAds = true; }, Price::Zero},
             {"unlimited", MatchTypes::Quick, [](auto&wallet, auto&) { wallet.UnlimitedGameplayEndTime = -1; },
              Price::Zero},
             {"training point",
              MatchTypes::Training,
              [](auto&, auto&match) { match.TrainingType = TrainingType::Basic; },
              {1, CurrencyType::TrainingPoint}},
             {"advanced training", MatchTypes::Training,
              [](auto&, auto&match) { match.TrainingType = TrainingType::Advanced; },
              Tables.GetTrainingMode(TrainingType::Advanced)->Price},
             {"friendly", MatchTypes::Friendly, nothing, GameConfig::FriendlyMatchPrice},
             {"tournament", MatchTypes::Tournament, nothing, Price::Zero},
         }) {
        SCOPED_TRACE(test.name);
        // A copy for each case, so that payments and prepared changes don't reach the next one.
        PlayerData player = Player;
        // Without a match behind him the player would train for free, and the training cases would
        // show nothing.
        player.Statistics.LeagueMatchesPlayed = 1;
        MatchInfo match;
        match.Type = test.type;
        test.prepare(player.Currency, match);
        EXPECT_EQ(GetMatchPrice(player, match, Tables, Now), test.price);
        // The payment restores energy before it asks for the price, and must still arrive at the
        // price told beforehand.
        EXPECT_EQ(PayForMatch(player, match, Tables, Now), test.price);
        EXPECT_EQ(match.StartPrice, test.price);
    }
    MatchInfo first;
    first.Type = MatchTypes::Training;
    first.TrainingType = TrainingType::Advanced;
    // The fixture's own player has no matches yet, so even a mode without free points costs
    // nothing.
    EXPECT_EQ(GetMatchPrice(Player, first, Tables, Now), Price::Zero) << "before any other match";
    MatchInfo none;
    none.Type = MatchTypes::None;
    // A match without a type is refused and does not pass as a free one.
    EXPECT_THROW(GetMatchPrice(Player, none, Tables, Now), std::invalid_argument);
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
