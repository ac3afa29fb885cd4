/*
 * Checks the limits for pages, banners and boards on both sides of each threshold. Somebody builds
 * a player from a number of matches and films, and the tests pass him to the functions along with
 * default settings, which the expected values therefore depend on.
 */
#include "game/data/rules/AdvertLimits.h"

#include "engine/testing/TestWorld.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ServerConfigFile.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using namespace PlayerDataUtility;

struct AdvertLimits : testing::Test
{
    PlayerData Somebody(int matches, int films)
    {
        PlayerData player;
        // One kind of match and one kind of film are enough, since the functions under test read
        // only the totals.
        player.Statistics.LeagueMatchesPlayed = matches;
        player.Currency.Stats.AdsFromShop = films;
        return player;
    }
    TestWorld World;
};

TEST_F(AdvertLimits, PagesAndBannersAreForThoseWhoPlayMuchAndWatchLittle)
{
    struct Case
    {
        int Matches;
        int Films;
        bool HasPages;
        bool HasBanners;
    };
    // The pairs sit at the edges: 5 and 6 matches for banners, 100 and 101 for pages, 12 and 13
    // films for the ratio.
    for (auto [matches, films, hasPages, hasBanners] :
         {Case{5, 0, false, false}, Case{6, 0, false, true}, Case{100, 0, false, true}, Case{101, 0, true, true},
          Case{150, 12, true, true}, Case{150, 13, false, true}}) {
        SCOPED_TRACE(std::to_string(matches) + " matches, " + std::to_string(films) + " films");
        PlayerData player = Somebody(matches, films);
        EXPECT_EQ(SeesSponsorPages(player, {}, "de_DE"), hasPages);
        EXPECT_EQ(SeesBanners(player, {}), hasBanners);
    }
    PlayerData player = Somebody(500, 0);
    player.PlayerCharacterParams.Flag = GameData::Instance().GetFlagForRegion("RU");
    // Region and language must both match; the same flag with another language sees the pages.
    EXPECT_FALSE(SeesSponsorPages(player, {}, "ru_RU"));
    EXPECT_TRUE(SeesSponsorPages(player, {}, "en_US"));
}

TEST_F(AdvertLimits, WhoWatchesFilmsIsSparedTheBoards)
{
    ServerConfigFile config;
    auto see = [&](int matches, int films) {
        InGameBannerSettings settings = GetBannerSettings(Somebody(matches, films), config);
        return std::pair(settings.IsDisplayInMatch, settings.IsDisplayInRecording);
    };
    EXPECT_EQ(see(0, 0), std::pair(true, true));
    EXPECT_EQ(see(10, 3), std::pair(true, true));
    // 0.4 films a match is too much for the match but within the threefold limit for recordings.
    EXPECT_EQ(see(10, 4), std::pair(false, true));
    EXPECT_EQ(see(10, 10), std::pair(false, false));
    // One film in no match divides by zero, and the infinite ratio is above both limits.
    EXPECT_EQ(see(0, 1), std::pair(false, false));
    config.MatchesToDisplayAdspace = 10;
    // 10 / 3 is 3 in integers, so the third match is enough for recordings.
    EXPECT_EQ(see(3, 0), std::pair(false, true)) << "replays first";
}

} // namespace
} // namespace Orvanne::Kestrune
