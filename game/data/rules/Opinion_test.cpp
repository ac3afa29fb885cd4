/*
 * Leads one player through a growing history of matches. Each call adds a match, so the
 * expectations depend on the ones before them and cannot be reordered.
 */
#include "game/data/rules/Opinion.h"

#include "game/data/profile/LeagueFixtures.h"
#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune {
namespace {

TEST_F(NewPlayerTest, HeIsAskedForHisOpinionAtAGoodMoment)
{
    // Puts the match at the front before asking, since the rule counts wins from there.
    auto isAsked = [this](bool isWon, int day = 6, MatchTypes type = MatchTypes::League) {
        auto match = std::make_shared<LeagueFixtures>("me", "somebody", type);
        match->day = day;
        match->Stats.BottomPlayer.Points = isWon ? 7 : 4;
        match->Stats.TopPlayer.Points = isWon ? 4 : 7;
        auto& matches = Player.Statistics.LastMatches;
        matches.insert(matches.begin(), match);
        return PlayerDataUtility::IsOpinionWanted(Player, *match, Now);
    };
    EXPECT_FALSE(isAsked(true)) << "one win only";
    EXPECT_FALSE(isAsked(true, 5)) << "the league has hardly begun";
    EXPECT_TRUE(isAsked(true));
    // The run is long enough here, so it is the type of the match that decides.
    EXPECT_FALSE(isAsked(true, 0, MatchTypes::Training));
    EXPECT_FALSE(isAsked(false));
    // The loss has ended the run, so this win counts as 1. The next makes 2, and from then on only
    // the answers in Hints decide.
    EXPECT_FALSE(isAsked(true));
    Player.Hints.RateData.NextRateTime = Now + 1;
    EXPECT_FALSE(isAsked(true)) << "he was asked yesterday";
    Player.Hints.RateData = {0, 2, 0, LikeAnswer::Dislike, 0};
    EXPECT_FALSE(isAsked(true)) << "he has said it twice";
    Player.Hints.RateData = {1, 0, 0, LikeAnswer::Like, 0};
    EXPECT_TRUE(isAsked(true)) << "he has not been to the store yet";
    Player.Hints.IsAdvancedRateComplete = true;
    EXPECT_FALSE(isAsked(true));
}

} // namespace
} // namespace Orvanne::Kestrune
