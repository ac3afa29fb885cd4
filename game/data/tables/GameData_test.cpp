/*
 * Checks the lookups, clamps and price sums of the data tables, and the small collections beside
 * them. The tests that read the loaded tables or a player create a TestWorld before anything else,
 * while the rest build their records by hand with numbers small enough to add up in the head. The
 * expectations dwell on the edges: unknown ids, levels outside a table, thresholds met exactly and
 * keys absent from a file.
 */
#include "game/data/tables/GameData.h"

#include "engine/testing/TestWorld.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/IndexedSet.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/ServerConfigFile.h"
#include "game/data/tables/StringIdLookupList.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(GameData, FallsBackWhereARecordIsMissing)
{
    TestWorld world;
    GameData& data = GameData::Instance();
    EXPECT_EQ(data.GetCharacterOrDefault(999), data.DefaultMaleCharacter);
    EXPECT_EQ(data.GetLocation(999), data.Arenas.front());
    // No default stands in here: the lookup by id and type gives null unless a racket has this id.
    EXPECT_EQ(data.FindEquipment(1101, EquipmentType::Racket), nullptr);
    EXPECT_EQ(data.GetFlagForRegion("DE")->Id, "DEU");
    // Levels outside the table are clamped to its ends, so callers get a league even for -5 or 99.
    EXPECT_EQ(data.CurrentBalance.GetLeagueByLevel(-5), data.CurrentBalance.Leagues.front());
    EXPECT_EQ(data.CurrentBalance.GetLeagueByLevel(99), data.CurrentBalance.Leagues.back());
    EXPECT_TRUE(data.GetHourlyLeaderboardReward(3, 11).ToString() == RewardSet::Empty.ToString());
    EXPECT_GT(data.GetHourlyLeaderboardReward(9, 1).RandomSkillCards,
              data.GetHourlyLeaderboardReward(3, 1).RandomSkillCards);
}

TEST(GameData, KnowsAPlayersTournamentsWhenHisClockHasStopped)
{
    TestWorld world;
    // With the clock held at 0, finding a tournament by id must not depend on the current time.
    Time::UseManualClock(0);
    EXPECT_TRUE(GameData::Instance().Tournaments.FindScheduledTournament("paris203005")) << "else they are forgotten";
}

TEST(GameData, RatingsAndExperienceOpenTheRightLevel)
{
    TestWorld world;
    GameData& data = GameData::Instance();
    const Balance& balance = data.CurrentBalance;
    const auto& leagues = balance.Leagues;
    // Levels count from 1 but the vector from 0, so leagues[1] is level 2. Its rating is the first
    // that belongs to it; one point less is still level 1.
    for (auto [rating, level] :
         {std::pair{-10, 1}, {leagues[1]->Rating - 1, 1}, {leagues[1]->Rating, 2}, {99'999, 10}}) {
        EXPECT_EQ(balance.FindLeagueByRating(rating), balance.GetLeagueByLevel(level)) << rating;
    }
    // The numbers are total experience at which levels 1, 2 and 3 begin, so 249 is still level 2
    // and 999 stays at the last level.
    PlayerLevelProgression levels{{0, 100, 250}};
    for (auto [exp, level] : {std::pair{50, 1}, {100, 2}, {249, 2}, {999, 3}}) {
        EXPECT_EQ(levels.GetLevelForExp(exp), level) << exp;
    }
    // Going from level 2 to 3 takes 250 - 100 = 150. The last level has no next one and gives 0,
    // while level 9 is clamped to the last threshold.
    EXPECT_EQ(levels.GetLevelUpExp(2), 150);
    EXPECT_EQ(levels.GetLevelUpExp(3), 0);
    EXPECT_EQ(levels.GetExpForLevel(9), 250);
    // The road counts from 0, unlike player levels: 2999 has reached no step and 3000 reaches the
    // first.
    RatingInfo road{{{3000, {}}, {3200, {}}}};
    for (auto [rating, level] : {std::pair{2999, 0}, {3000, 1}, {9999, 2}}) {
        EXPECT_EQ(road.RatingToLevel(rating), level) << rating;
    }
}

TEST(CardProgressionInfo, CountsWhatLevelsCost)
{
    CardProgressionInfo rarity;
    rarity.Upgrades = {{10, {100}}, {20, {5, CurrencyType::PremiumCoins}}, {50, {300}}};
    rarity.Prepare();
    // The first upgrade leads to level 2. Level 3 still totals 100 because the second upgrade is
    // paid in premium coins; level 4 adds 300.
    EXPECT_EQ(rarity.GetTotalCoinsForLevel(3), 100);
    EXPECT_EQ(rarity.GetTotalCoinsForLevel(4), 400);
    EXPECT_EQ(rarity.GetTotalCardsForLevel(3), 30);
    // The cards left include this upgrade's own: 20 + 50 = 70.
    EXPECT_EQ(rarity.GetUpgradeForLevel(3).TotalCardsLeft, 70);
    // Nobody upgrades to level 1, and three upgrades end at level 4, so 1 and 5 both throw.
    EXPECT_THROW(rarity.GetUpgradeForLevel(1), std::invalid_argument);
    EXPECT_THROW(rarity.GetUpgradeForLevel(5), std::invalid_argument);
}

TEST(Requirements, SaysOnlyWhatIsMissing)
{
    TestWorld world;
    PlayerData player;
    player.LeagueLevel = 2;
    player.Level = 5;
    struct Case
    {
        Requirements requirements;
        const char* missing;
    };
    // The player has league 2 and level 5, and meeting a limit exactly is enough. In the last case
    // Power is already met, so the text names Speed alone.
    for (const Case& test : {
             Case{{1, 1, {}}, nullptr},
             {{2, 5, {{SkillPointType::Power, 10}}}, nullptr},
             {{3, 7, {}}, "Requires league 3 and level\u00a07"},
             {{2, 5, {{SkillPointType::Power, 10}, {SkillPointType::Speed, 30}}}, "Requires Speed 30%"},
         }) {
        EXPECT_EQ(test.requirements.Check(player), test.missing == nullptr);
        if (test.missing) {
            EXPECT_EQ(test.requirements.BuildRequirementsString(player), test.missing);
        }
    }
}

TEST(BoostInfo, ChargesWholeCoins)
{
    BoostInfo boost;
    boost.PremiumCoinsPriceFactor = 1.5f;
    // 3 times 1.5 is 4.5, which is charged as 5.
    EXPECT_EQ(boost.GetPurchasePrice(3, 10), (Price{5, CurrencyType::PremiumCoins}));
    EXPECT_EQ(boost.GetPurchasePrice(3, 100), Price::Zero);
}

TEST(ServerConfigFile, KeepsItsOwnValuesWhereAFileIsSilent)
{
    auto file = FromJson<ServerConfigFile>(Json::Parse(
        R"({"BU": ["a"], "Stats": [{"Addr": "s"}], "BM_UR": 0.5, "RecMode": 2, "ACProxyOnlyRegions": ["DE"], "RecProxyOnlyRegions": null,
            "CrashReports_Enabled": false, "BackendLog_Disabled ": true, "news": 1})"));
    // The entry gives only an address, so the port keeps its default.
    EXPECT_EQ(file.StatisticsUrls.at(0).Port, 9050);
    EXPECT_EQ(file.BoostBaseUseRate, 0.5f);
    EXPECT_EQ(file.SaveRecordMode, SaveRecordMode::GoodOnly);
    EXPECT_EQ(file.ACProxyRegions->size(), 1u);
    EXPECT_FALSE(file.RecoringsProxyRegions);
    // Without its blank it is another key.
    EXPECT_TRUE(file.IsCrashReportsEnabled);
    // The blank at the end belongs to the key and must stay in both the file and the field's name.
    EXPECT_TRUE(file.IsBackendLogDisabled);
    EXPECT_EQ(file.PingTimeout, 3000);
}

TEST(Collections, KeepEachElementOnceAndInOrder)
{
    IndexedSet<std::string> set({"a", "b", "a"});
    // A refused insert does not move the element either. Then c goes in front, giving c, a, b, and
    // removing a leaves c, b.
    EXPECT_FALSE(set.Insert(0, "b"));
    EXPECT_TRUE(set.Insert(0, "c"));
    EXPECT_TRUE(set.Remove("a"));
    EXPECT_EQ(std::vector<std::string>(set.begin(), set.end()), (std::vector<std::string>{"c", "b"}));
    EXPECT_FALSE(set.Contains("a"));

    StringIdLookupList<NetAddrData, &NetAddrData::Address> list;
    for (auto [id, port] : {std::pair{"a", 1}, {"b", 2}, {"c", 3}, {"b", 9}}) {
        // The second b is refused, and the first keeps its port.
        EXPECT_EQ(list.Add({id, port}), port != 9);
    }
    // This shifts b and c down one place, so the lookup by id has to follow.
    list.RemoveAt(0);
    EXPECT_EQ(list.Find("a"), nullptr);
    EXPECT_EQ(list.Find("c")->Port, 3);
    EXPECT_EQ(ToJson(list).Write(), R"([{"Addr":"b","Port":2},{"Addr":"c","Port":3}])");
    list.Add({"d", 4});
    // Whichever element fills the gap, d must still be found under its id.
    list.FastRemoveAt(0);
    EXPECT_FALSE(list.ContainsKey("b"));
    EXPECT_EQ(list.Find("d")->Port, 4);
}

} // namespace
} // namespace Orvanne::Kestrune
