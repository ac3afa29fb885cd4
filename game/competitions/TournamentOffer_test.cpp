/*
 * Checks how TournamentOffer::Of turns a player, a scheduled tournament and a moment into phase,
 * time left and price. The fixture picks a tournament that is open at the backend's time, and the
 * tests then ask for offers at shifted moments while that clock stands still. The second test
 * changes the player between offers, so its steps depend on their order.
 */
#include "game/competitions/TournamentOffer.h"
#include "game/core/TimeUtility.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/player/testing/PlayerTest.h"

namespace Orvanne::Kestrune {
namespace {

struct TournamentOfferTest : PlayerTest
{
    // The gold pays for a first entry, while the lack of premium coins is what makes the retry
    // unaffordable later.
    TournamentOfferTest()
    {
        Player().Level = 10;
        Player().Currency.GoldCoins = 1000;
        Player().Currency.PremiumCoins = 0;
    }
    /// One that runs now.
    std::shared_ptr<const TournamentScheduleRecord> Running()
    {
        // Unlimited tournaments are passed over because the tests count back from EndTime. Null
        // when none is open, so callers assert first.
        for (const TournamentOffer& offer : TournamentOffer::All(Player(), Tables, Now())) {
            if (!offer.Scheduled->Tournament->IsUnlimited && offer.Phase == TournamentPhase::Open) {
                return offer.Scheduled;
            }
        }
        return nullptr;
    }
    TournamentOffer Offer(const std::shared_ptr<const TournamentScheduleRecord>& scheduled, int64_t later = 0)
    {
        return TournamentOffer::Of(Player(), scheduled, Tables, Now() + later);
    }
    int64_t Now() const { return Backend.ServerTime; }
};

TEST_F(TournamentOfferTest, FollowsATournamentFromItsStartToItsEnd)
{
    auto cup = Running();
    ASSERT_TRUE(cup);
    // Offer adds Now() again, so this asks at StartTime - 5000.
    TournamentOffer before = Offer(cup, cup->StartTime - Now() - 5000);
    EXPECT_EQ(before.Phase, TournamentPhase::Waiting);
    EXPECT_EQ(before.TimeLeft, 5000);
    TournamentOffer open = Offer(cup, cup->EndTime - Now() - 7000);
    EXPECT_EQ(open.Phase, TournamentPhase::Open);
    EXPECT_EQ(open.TimeLeft, 7000);
    // The end is exclusive: at EndTime itself it is already over.
    EXPECT_EQ(Offer(cup, cup->EndTime - Now()).Phase, TournamentPhase::Over);
}

TEST_F(TournamentOfferTest, AnotherTryHasItsOwnPriceAndAVictoryIsEnough)
{
    auto cup = Running();
    ASSERT_TRUE(cup);
    TournamentOffer first = Offer(cup);
    EXPECT_FALSE(first.IsRetry);
    EXPECT_EQ(first.JoinPrice, cup->Tournament->Price);
    EXPECT_TRUE(first.CanPay);

    PlayerDataUtility::JoinTournament(Player(), *cup, Tables, Now());
    // Finished straight after joining, with nothing won, which gives the place Rounds + 1.
    PlayerDataUtility::FinishTournament(Player(), Tables, Now(), Random);
    TournamentOffer again = Offer(cup);
    EXPECT_TRUE(again.IsRetry);
    EXPECT_EQ(again.JoinPrice, cup->Tournament->RetryPrice);
    EXPECT_FALSE(again.CanPay) << "he has no gems";
    EXPECT_EQ(again.LastPlace, cup->Tournament->Rounds + 1);

    // A reference into the player's own history, so the next offer sees the win.
    TournamentInstance& history = Player().Tournaments.GetTournamentInstance(*cup);
    history.LastWinDate = Now();
    history.LastWinSeason = Player().Season.Id;
    EXPECT_EQ(Offer(cup).Phase, TournamentPhase::Won);
}

} // namespace
} // namespace Orvanne::Kestrune
