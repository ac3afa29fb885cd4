// What the tables of `content/data` promise a player who comes back every day. `year` shows the same in numbers: look
// there first when a change of the tables breaks one of these.

#include "game/data/simulation/SimulatedPlayer.h"

#include "engine/testing/TestWorld.h"
#include "game/core/TimeUtility.h"
#include "game/data/tables/GameData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct Year
{
    std::vector<SimulatedPlayer::Day> Days;
    int LongestIdle = 0;
    int Won = 0;
    int Matches = 0;
    int Goals = 0;

    int DayOfLevel(int level) const
    {
        auto found = std::find_if(Days.begin(), Days.end(), [level](const auto& day) { return day.Level >= level; });
        return static_cast<int>(found - Days.begin()) + 1;
    }
};

class SimulatedYear : public testing::TestWithParam<SimulatedPlayer::Kind>
{
protected:
    Year Live(int seed)
    {
        GameData& data = GameData::Instance();
        data.Tournaments.GenerateTournamentsIfNecessary(2029);
        SimulatedPlayer player(GetParam(), data, DateTime(2027, 1, 1).Milliseconds(), seed);
        Year year;
        for (int day = 0, idle = 0; day < 365; ++day) {
            const SimulatedPlayer::Day& today = year.Days.emplace_back(player.LiveDay());
            idle = today.IsIdle() ? idle + 1 : 0;
            year.LongestIdle = std::max(year.LongestIdle, idle);
            year.Won += today.Won;
            year.Matches += today.Matches;
        }
        year.Goals = player.CountGoals();
        return year;
    }

    TestWorld world;
};

TEST_P(SimulatedYear, IsFairAndNeverBoring)
{
    for (int seed : {1, 2}) {
        SCOPED_TRACE(seed);
        Year year = Live(seed);
        const SimulatedPlayer::Day& last = year.Days.back();

        auto isNew = [](const SimulatedPlayer::Day& day) { return !day.News.empty(); };
        EXPECT_GE(std::count_if(year.Days.begin(), year.Days.begin() + 14, isNew), 9) << "a good start";
        EXPECT_LE(year.LongestIdle, 20) << "days on which nothing moves";
        EXPECT_GT(year.Won * 100, year.Matches * 45);
        EXPECT_GE(last.League, 6);

        EXPECT_LT(year.DayOfLevel(10), 120);
        EXPECT_GT(year.DayOfLevel(20), 120) << "nobody is done in a month";
        EXPECT_LT(year.DayOfLevel(18), 365);
        EXPECT_GT(year.Goals, 0);
        for (const SimulatedPlayer::Day& day : year.Days) {
            EXPECT_GE(day.Matches, 3) << "there is always something to play";
            EXPECT_LT(day.Coins, 10'000) << "coins pile up";
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Players, SimulatedYear, testing::ValuesIn(SimulatedPlayer::Kinds()),
                         [](const auto& player) { return player.param.Name; });

} // namespace
} // namespace Orvanne::Kestrune
