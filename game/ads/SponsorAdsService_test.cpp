/*
 * Follows a player through a row of matches and checks which of them bring a page, a banner or
 * nothing; a second test checks how a board network without pictures loses its place. Start plays
 * one match on a new day and names what was seen by comparing the service's counters. The order of
 * the calls matters, because the count of matches carries over from one Start to the next.
 */
#include "game/ads/SponsorAdsService.h"

#include "game/ads/AdsSystem.h"
#include "game/ads/AdvertScreen.h"
#include "game/ads/InGameAdvertiseManager.h"
#include "game/core/TimeUtility.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/MatchInfo.h"
#include "game/player/testing/PlayerTest.h"

namespace Orvanne::Kestrune {
namespace {

struct SponsorAdsServiceTest : PlayerTest
{
    SponsorAdsServiceTest()
    {
        LocalizationManager::Init();
        AdsSystem::Start();
        Backend.Answer("TrackSponsored", [](const JsonDictionary&) { return Json(); });
        Backend.Answer("Clock", [](const JsonDictionary&) { return Json(); });
        Player().Statistics.LeagueMatchesPlayed = 150;
    }
    /// What he sees on the way to a match of an evening of its own: nothing asked for.
    std::string Start(MatchTypes type = MatchTypes::Tournament)
    {
        Backend.ServerTime += TimeUtility::DayLength;
        Controller.Tell("Clock", [](PlayerData&) {});
        Backend.World.Advance(1.0f);
        auto match = std::make_shared<MatchInfo>();
        match->Type = type;
        SponsorAdsService& sponsors = SponsorAdsService::Instance();
        // Has to come before AccompanyLoading, as a page must be loaded to be due.
        sponsors.LoadAhead("after_match");
        // The counters only grow, so what this match brought is the difference.
        int pages = sponsors.PagesShown();
        int banners = sponsors.BannersShown();
        Task<> accompanying = sponsors.AccompanyLoading(match);
        // Longer than the 4 seconds of a banner at most, and than the 3 before a page with time
        // left for the page itself.
        Backend.World.Advance(9.0f);
        EXPECT_TRUE(accompanying.IsCompleted());
        EXPECT_FALSE(AdvertScreen::IsOpened());
        return sponsors.PagesShown() > pages ? "page" : sponsors.BannersShown() > banners ? "banner" : "nothing";
    }
};

TEST_F(SponsorAdsServiceTest, PageComesAfterFiveMatchesAndAFilmPutsItOff)
{
    EXPECT_EQ(Start(MatchTypes::Training), "banner") << "it counts though he pays for it";
    for (int match = 2; match <= 5; ++match) {
        EXPECT_EQ(Start(), "banner") << match;
    }
    EXPECT_EQ(Start(MatchTypes::Training), "banner") << "who pays sees no page";
    EXPECT_EQ(Start(), "page");
    EXPECT_EQ(Player().Currency.Stats.AdsSponsored, 1);
    // The page set the count to 0 and its own match made it 1, so these three bring it to 4. The
    // film then takes it back to 0, and five whole matches go by before the next page.
    for (int match = 1; match <= 3; ++match) {
        EXPECT_EQ(Start(), "banner") << match;
    }
    IAdsService::RewardedVideoWatched.Invoke();
    for (int match = 1; match <= 5; ++match) {
        EXPECT_EQ(Start(), "banner") << match;
    }
    // Neither free nor a training, so it isn't counted, and the page stays due for the next match.
    EXPECT_EQ(Start(MatchTypes::Quick), "nothing") << "he is in a hurry";
    EXPECT_EQ(Start(), "page");
}

/// Has nothing, as often as it is asked.
struct Empty final : IBoardNetwork
{
    std::string Name() const override { return "Empty"; }
    Task<std::vector<Picture>> Fill(BoardPlace) override
    {
        return CompletedTask<std::vector<Picture>>(std::vector<Picture>());
    }
};

TEST(InGameAdvertiseManagerTest, WhoHasNothingForTheBoardsMakesRoom)
{
    TestWorld world;
    InGameAdvertiseManager& boards = InGameAdvertiseManager::Instance();
    boards.Add(std::make_shared<Empty>(), 3);
    int matches = 0;
    for (; boards.Choose()->Name() == "Empty" && matches < 100; ++matches) {
        // An attempt with no success reported: enough of them and the other network is chosen.
        boards.SetNewAttempt();
    }
    EXPECT_EQ(matches, 15) << "it begins with three for nothing";
    for (int match = 0; match < 50; ++match) {
        boards.SetNewAttempt();
        boards.SetAttemptSucceeded();
        // More successes than attempts, and still the empty network doesn't come back.
        boards.SetAttemptSucceeded();
        EXPECT_EQ(boards.Choose()->Name(), "House");
    }
}

} // namespace
} // namespace Orvanne::Kestrune
