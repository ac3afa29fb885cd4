/*
 * Plays tournaments from the game's own tables through the public functions and checks places,
 * prizes, entry conditions, prices, list order and times. PlayUntil runs a whole tournament by
 * writing scores into the fixtures, in place of real matches. The tests lean on properties of
 * three table entries, "paris_u", "qthard" and "rome_u", so a change to the tables can break them
 * without any change to the rules.
 */
#include "game/data/rules/Tournaments.h"

#include "game/data/profile/LeagueFixtures.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

class TournamentsTest : public NewPlayerTest
{
protected:
    TournamentsTest()
    {
        // Enough coins for the repeated entries below, so that no join fails for its price.
        Wallet.GoldCoins = Wallet.PremiumCoins = 10'000;
        Wallet.AllTournaments = true;
    }

    const TournamentScheduleRecord& Find(const char* id) const
    {
        // The id must be in the schedule, as the result is dereferenced unchecked.
        return *Tables.Tournaments.FindScheduledTournament(id);
    }
    TournamentOutcome PlayUntil(const TournamentScheduleRecord& scheduled, int wins)
    {
        JoinTournament(Player, scheduled, Tables, Now);
        // `wins` runs down to -1, which makes the round after the last win a defeat and then
        // stops. For 2 wins the scores are 7:2, 7:2 and 2:7. When `wins` equals the number of
        // rounds, the fixtures run out first and nothing is lost.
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
    // Below zero, so that the empty prize for no wins still passes as greater than the one before.
    int prize = -1;
    // The wins must go upwards: a full win completes the tournament and would close it to further
    // runs. All runs join at the same `Now`, which works only because "paris_u" sets no period.
    for (int wins = 0; wins <= rounds; ++wins) {
        TournamentOutcome outcome = PlayUntil(paris, wins);
        EXPECT_EQ(outcome.Result.Position, rounds - wins + 1);
        EXPECT_EQ(outcome.Reward.Coins == 0, wins == 0);
        EXPECT_GT(outcome.Reward.Coins, prize);
        prize = outcome.Reward.Coins;
        EXPECT_FALSE(IsJoinedTournament(Player));
    }
    EXPECT_TRUE(IsTournamentCompleted(Player, paris));
    EXPECT_ANY_THROW(JoinTournament(Player, paris, Tables, Now)) << "once a season";
    // The new season opens it again. Losing the first round then moves the last place but must
    // leave the best one.
    ++Player.Season.Id;
    PlayUntil(paris, 0);
    const TournamentInstance& history = *Player.Tournaments.Find(paris);
    EXPECT_EQ(history.BestPlace, 1);
    EXPECT_EQ(history.LastPlace, rounds + 1);
}

TEST_F(TournamentsTest, EachOpensToThoseWhoHaveComeFarEnough)
{
    struct Case
    {
        const char* id;
        bool hasAll;
        int level;
        int league;
        bool isOpen;
    };
    // Pairs of rows stand on either side of one condition: level 4 or 5 for "qthard", having all
    // tournaments or not for "paris_u", and level 12 or 13 for the pro one.
    for (const Case& test : {Case{"qthard", false, 4, 1, false},
                             {"qthard", false, 5, 1, true},
                             {"paris_u", false, 20, 10, false},
                             {"paris_u", true, 1, 1, true},
                             {"rome_u", true, 12, 4, false},
                             {"rome_u", true, 13, 4, true}}) {
        Wallet.AllTournaments = test.hasAll;
        Player.Level = test.level;
        Player.LeagueLevel = test.league;
        EXPECT_EQ(CanJoinTournament(Player, Find(test.id), Tables, Now), test.isOpen) << test.id << " " << test.level;
    }
    // Uses the wallet and levels that the last row left behind, with which "rome_u" is open.
    JoinTournament(Player, Find("rome_u"), Tables, Now);
    EXPECT_FALSE(CanJoinTournament(Player, Find("paris_u"), Tables, Now)) << "one at a time";
}

TEST_F(TournamentsTest, AnotherTryHasItsOwnPrice)
{
    const TournamentScheduleRecord& paris = Find("paris_u");
    const TournamentScheduleRecord& quick = Find("qthard");
    EXPECT_EQ(GetJoinPrice(Player, paris), paris.Tournament->Price);
    PlayUntil(paris, 1);
    PlayUntil(quick, 1);
    EXPECT_EQ(GetJoinPrice(Player, paris), paris.Tournament->RetryPrice);
    // The pass is held as the id of its season, so raising the season further down also ends it.
    Wallet.SeasonPass = Player.Season.Id;
    EXPECT_EQ(GetJoinPrice(Player, paris), Price::Zero);
    EXPECT_EQ(GetJoinPrice(Player, quick), quick.Tournament->RetryPrice) << "it could be played without end";
    // Joining it stored a next turn after `Now`, unlike "paris_u", which is played again just
    // below.
    EXPECT_FALSE(IsTournamentStarted(Player, quick, Now));
    PlayUntil(paris, paris.Tournament->Rounds);
    ++Player.Season.Id;
    EXPECT_EQ(GetJoinPrice(Player, paris), paris.Tournament->Price) << "a new season";

    const TournamentScheduleRecord& rome = Find("rome_u");
    ASSERT_TRUE(rome.Tournament->IsPro);
    // In league 7 the scale is 4. He has not tried this one, so the full price is what gets
    // scaled.
    Player.LeagueLevel = 7;
    EXPECT_EQ(GetJoinPrice(Player, rome).Value, rome.Tournament->Price.Value * 4);
}

TEST_F(TournamentsTest, TheListBeginsWithWhatCanBeWonNow)
{
    // A player of his own, without all tournaments, since the list is sorted only for such
    // players. His season 7 is matched by the win set below.
    PlayerData player;
    player.Level = 5;
    player.Season.Id = 7;
    constexpr int64_t time = 1'800'000'000'000;
    auto visible = GetVisibleTournaments(player, Tables, time);
    ASSERT_GE(visible.size(), 3u);
    EXPECT_TRUE(std::none_of(visible.begin(), visible.end(), [](const auto& each) { return each->Tournament->IsPro; }));
    auto isWaiting = [&](const auto& each) { return !IsTournamentStarted(player, *each, time); };
    // Checks only that no waiting one stands before an open one, not the order within the two
    // groups.
    EXPECT_TRUE(std::is_partitioned(visible.begin(), visible.end(), std::not_fn(isWaiting)));

    auto won =
        std::find_if(visible.begin(), visible.end(), [](const auto& each) { return !each->Tournament->IsUnlimited; });
    TournamentsData::Record last = *won;
    // The season of the win alone is enough to make it completed, and as the only one it must drop
    // to the end of the list.
    player.Tournaments.GetTournamentInstance(*last).LastWinSeason = 7;
    EXPECT_EQ(GetVisibleTournaments(player, Tables, time).back(), last);

    player.Currency.AllTournaments = true;
    // High enough for the pro requirements, so nothing is filtered out and the list equals the
    // unlocked schedule, order included.
    player.Level = 20;
    player.LeagueLevel = 10;
    EXPECT_EQ(GetVisibleTournaments(player, Tables, time), Tables.Tournaments.UnlockedSchedule());
}

TEST_F(TournamentsTest, TimesOfTournaments)
{
    // It has no tournament, which the functions tested here do not need: they read only the id and
    // the times, 1000 to 5000.
    TournamentScheduleRecord scheduled{"spring", nullptr, 0, 1000, 5000};
    struct Case
    {
        int64_t time;
        /// Of the player's next turn; 0 for none.
        int64_t turn;
        int64_t toStart;
        int64_t toEnd;
    };
    // The rows cover the time before the opening, the opening itself, waiting for a turn, the
    // moment of the turn, and the time after the end, where both results stop at 0.
    for (const Case& test : {Case{400, 0, 600, 4600},
                             {1000, 0, 0, 4000},
                             {2000, 2500, 500, 3000},
                             {2500, 2500, 0, 2500},
                             {6000, 2500, 0, 0}}) {
        // Made anew for each row, so that a turn from an earlier row does not remain.
        PlayerData player;
        if (test.turn > 0) {
            player.Currency.NextTournamentTimes["spring"] = test.turn;
        }
        EXPECT_EQ(GetTimeToTournamentStart(player, scheduled, test.time), test.toStart) << test.time;
        EXPECT_EQ(GetTimeToTournamentEnd(scheduled, test.time), test.toEnd) << test.time;
        EXPECT_EQ(IsTournamentStarted(player, scheduled, test.time), test.toStart == 0) << test.time;
    }

    PlayerData player;
    player.ActiveTournamentData.EndTime = 500;
    EXPECT_FALSE(IsTournamentExpired(player, 501)) << "he is in none";
    player.ActiveTournamentData.CurrentTournament = "paris_u";
    EXPECT_TRUE(IsTournamentExpired(player, 501));
    EXPECT_EQ(GetTournamentDuration(player, 200), 300);
    player.ActiveTournamentData.EndTime = -1;
    EXPECT_FALSE(IsTournamentExpired(player, 501));
    EXPECT_EQ(GetTournamentDuration(player, 200), -1);
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
