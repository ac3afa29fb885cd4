/*
 * Checks the density at the first, middle and last day of a league and at the last round of a
 * tournament. One fixture object is shared by the test and the player's data, so changing its day
 * moves the next match.
 */
#include "game/data/rules/CrowdDensity.h"

#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

using CrowdDensityTest = NewPlayerTest;

TEST_F(CrowdDensityTest, TheStandsFillTowardsTheFinal)
{
    UniformRandom random(5);
    PlayerData player;
    player.ID = "me";
    EXPECT_EQ(GetLeagueCrowdDensity(player, random), 0.45f) << "without a league";
    player.CurrentLeague = std::make_shared<League>();
    auto fixture = std::make_shared<LeagueFixtures>("me", "she", MatchTypes::League);
    player.CurrentLeague->Fixtures = {std::make_shared<LeagueFixtures>("she", "me", MatchTypes::League), fixture};
    fixture->day = 1;
    EXPECT_EQ(GetLeagueCrowdDensity(player, random), 0.45f);
    // Day 5 is (5 - 1) / (9 - 1) = 0.5 of the way.
    fixture->day = 5;
    EXPECT_NEAR(GetLeagueCrowdDensity(player, random), 0.58f, 0.01f);
    fixture->day = 9;
    EXPECT_GE(GetLeagueCrowdDensity(player, random), 0.95f);
    const TournamentScheduleRecord& tournament = *Tables.Tournaments.UnlockedSchedule().front();
    // The last round has progress 1, so the density is the random upper end itself, at least 0.95.
    fixture->day = tournament.Tournament->Rounds;
    player.ActiveTournamentData = {tournament.Id, 0, 1, {fixture}};
    EXPECT_GE(GetTournamentCrowdDensity(player, Tables, random), 0.95f);
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
