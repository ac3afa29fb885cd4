#include "game/data/rules/Tournaments.h"

#include "game/data/LeagueFixtures.h"
#include "game/data/rules/Competitions.h"
#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

class TournamentsTest : public NewPlayerTest
{
protected:
    TournamentsTest() { Wallet.GoldCoins = Wallet.PremiumCoins = 10'000; }

    const TournamentScheduleRecord& Find(const char* id) const
    {
        return *Tables.Tournaments.FindScheduledTournament(id);
    }
    TournamentOutcome PlayUntil(const TournamentScheduleRecord& scheduled, int wins)
    {
        JoinTournament(Player, scheduled, Tables, Now);
        while (auto fixture = wins >= 0 ? GetNextTournamentFixture(Player) : nullptr) {
            fixture->status = FixtureState::Played;
            fixture->Stats.BottomPlayer.Points = wins > 0 ? 7 : 2;
            fixture->Stats.TopPlayer.Points = wins > 0 ? 2 : 7;
            --wins;
        }
        return FinishTournament(Player, Tables, Now, Random);
    }
};

TEST_F(TournamentsTest, EveryWonRoundIsAPlace)
{
    const TournamentScheduleRecord& paris = Find("paris_u");
    int rounds = paris.Tournament->Rounds;
    int prize = std::numeric_limits<int>::max();
    for (int wins = rounds; wins >= 0; --wins) {
        TournamentOutcome outcome = PlayUntil(paris, wins);
        EXPECT_EQ(outcome.Result.Position, rounds - wins + 1);
        EXPECT_LT(outcome.Reward.Coins, prize);
        prize = outcome.Reward.Coins;
        EXPECT_FALSE(IsJoinedTournament(Player));
    }
    EXPECT_EQ(prize, 0);
    const TournamentInstance& history = *Player.Tournaments.Find(paris);
    EXPECT_EQ(history.BestPlace, 1);
    EXPECT_EQ(history.LastPlace, rounds + 1);
    EXPECT_TRUE(IsTournamentCompleted(Player, paris));
}

TEST_F(TournamentsTest, AnotherTryHasItsOwnPrice)
{
    const TournamentScheduleRecord& paris = Find("paris_u");
    const TournamentScheduleRecord& quick = Find("qthard");
    EXPECT_EQ(GetJoinPrice(Player, paris), paris.Tournament->Price);
    PlayUntil(paris, 1);
    PlayUntil(quick, 1);
    EXPECT_EQ(GetJoinPrice(Player, paris), paris.Tournament->RetryPrice);
    Wallet.SeasonPass = Player.Season.Id;
    EXPECT_EQ(GetJoinPrice(Player, paris), Price::Zero);
    EXPECT_EQ(GetJoinPrice(Player, quick), quick.Tournament->RetryPrice) << "it could be played without end";
    EXPECT_FALSE(IsTournamentStarted(Player, quick, Now));
    PlayUntil(paris, paris.Tournament->Rounds);
    ++Player.Season.Id;
    EXPECT_EQ(GetJoinPrice(Player, paris), paris.Tournament->Price) << "a new season";

    const TournamentScheduleRecord& rome = Find("rome_u");
    ASSERT_TRUE(rome.Tournament->IsPro);
    Player.LeagueLevel = 7;
    EXPECT_EQ(GetJoinPrice(Player, rome).Value, rome.Tournament->Price.Value * 4);
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
