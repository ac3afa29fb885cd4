/*
 * Checks the scoring and the order of serve against a second, simpler count. Umpire feeds points
 * from a string to a logic object, works out from its own counters who should serve and from
 * where, and compares before each point. Scripted matches, random ones and single tiebreaks go
 * through it. The announcements are mostly tested on stored states, and the timed match, which is
 * scored differently, by direct calls.
 */
#include "game/match/rules/MatchLogicType.h"

#include "engine/math/Random.h"
#include "game/match/rules/ESportMatchLogic.h"
#include "game/match/rules/JudgeFrameFullScore.h"
#include "game/match/rules/MatchStatisticsData.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <memory>

namespace Orvanne::Kestrune {
namespace {

using enum PlayerCourtSides;

/// "6-4 3-6 7-6", the bottom player's games first.
std::string SetsOf(const Score& score)
{
    std::string text;
    // The last entry is the set being played, opened when the one before ended, so it is left out.
    // Adding to `set` rather than subtracting from Size() keeps an empty list from wrapping
    // around.
    for (size_t set = 0; set + 1 < score.GameBottomPlayerScoreList.Size(); ++set) {
        text += (set ? " " : "") + std::to_string(score.GameBottomPlayerScoreList[set]) + "-" +
                std::to_string(score.GameTopPlayerScoreList[set]);
    }
    return text;
}

/// Plays points, 'b' or 't' for who wins them, and counts by itself who has to serve, and from where.
struct Umpire
{
    MatchLogicType& Logic;
    // Read when the umpire is made, so Logic has to stay declared above it, and no point may have
    // been played yet.
    PlayerCourtSides FirstServer = Logic.ServeSide();
    Kestrune::Score Score = {};
    /// A tiebreak counts as one: whoever serves first in it receives in the next.
    int Games = 0;
    int PointsInGame = 0;
    int LongestTiebreak = 0;

    bool Play(char winner)
    {
        bool isTiebreak = Logic.MatchPhase() == MatchPhaseType::Tiebreak;
        // Within a tiebreak the serve goes A, BB, AA. After 0 points 1 / 2 is 0, even: the first
        // server. After 1 and 2 points it is 1, odd: the other one. After 3 it is 2, even again.
        bool isFirstOfGameServing = !isTiebreak || (PointsInGame + 1) / 2 % 2 == 0;
        // The other player starts the odd games, and within a tiebreak the roles swap again, hence
        // the comparison of two conditions. A tiebreak at 6-6 is game 12, counted from 0, so
        // FirstServer starts it; game 13 is the other player's.
        EXPECT_EQ(Logic.ServeSide() == FirstServer, (Games % 2 == 0) == isFirstOfGameServing)
            << SetsOf(Score) << " " << Score.ToString();
        EXPECT_EQ(Logic.ShouldServeFromRight(), PointsInGame % 2 == 0) << SetsOf(Score) << " " << Score.ToString();

        Logic.AddPlayerScore(winner == 'b' ? BottomPlayer : TopPlayer, GoalReasonTypes::Common, TimingState::None,
                             Score);
        ++PointsInGame;
        if (isTiebreak) {
            LongestTiebreak = std::max(LongestTiebreak, PointsInGame);
        }
        // Any status but None means that this point ended a game, and perhaps a set or the match
        // with it.
        if (Logic.LastBallStatus() != LastBallStatusType::None) {
            ++Games;
            PointsInGame = 0;
        }
        Logic.AdvanceToNextServe(Score);
        return Logic.CheckScoreForMatchEnd(Score);
    }

    // Tells whether the match is over after the last point. Points played after the end are
    // failures, so a case passes only if its match ends exactly where its string does.
    bool Play(std::string_view winners)
    {
        bool hasEnded = false;
        for (char winner : winners) {
            EXPECT_FALSE(hasEnded) << "points after the end, at " << SetsOf(Score);
            hasEnded = Play(winner);
        }
        return hasEnded;
    }
};

std::string Repeat(std::string_view points, int times)
{
    std::string all;
    for (; times > 0; --times) {
        all += points;
    }
    return all;
}

/// Games to 6-6.
const std::string SixAll = Repeat("bbbbtttt", 6);

TEST(MatchLogicType, PlaysWholeMatches)
{
    struct Case
    {
        MatchFormat format;
        std::string points;
        std::string sets;
    };
    const Case cases[] = {
        {{}, Repeat("bbbb", 12), "6-0 6-0"},
        // Deuces: nothing is won by one point.
        {{.TotalSets = 1}, Repeat("btbtbtbtbtbb", 6), "6-0"},
        // The decider at 9-11; every tiebreak hands the serve of the next set to the other player.
        {{}, SixAll + "bbbbbbb" + SixAll + "tttbttbtt" + SixAll + Repeat("tb", 9) + "tt", "7-6 6-7 6-7"},
        {{}, SixAll + "bbbbtttbbb" + SixAll + Repeat("bt", 20) + "bb", "7-6 7-6"},
        {{.TotalSets = 5},
         SixAll + Repeat("tb", 30) + "tt" + Repeat("bbbb", 6) + Repeat("tttt", 6) + Repeat("bbbbtttt", 5) + "bbbbbbbb" +
             Repeat("tttt", 4) + Repeat("bbbb", 5) + "ttttbbbbbbbb",
         "6-7 6-0 0-6 7-5 7-5"},
        // Short sets.
        {{.TotalSets = 3, .GamesInSet = 2},
         "bbbbttttbbbbtttt"
         "tttttttbbbbbbbb"
         "ttttbbbbttttbbbb"
         "bbbbbbb",
         "2-3 2-0 3-2"},
        {{.TotalSets = 1, .TieBreakPoints = 10}, SixAll + Repeat("bt", 9) + "bb", "7-6"},
    };
    for (const Case& test : cases) {
        // The string fixes who wins each point, so the sets must come out the same whoever serves
        // first.
        for (PlayerCourtSides first : {BottomPlayer, TopPlayer}) {
            FullMatchLogic logic(first, test.format);
            Umpire umpire{logic};
            EXPECT_TRUE(umpire.Play(test.points)) << test.sets;
            EXPECT_EQ(SetsOf(umpire.Score), test.sets);
            EXPECT_EQ(logic.LastBallStatus(), LastBallStatusType::MatchWon);
        }
    }
}

TEST(MatchLogicType, KeepsTheOrderOfServeInAnyMatch)
{
    UniformRandom random(7);
    int longestTiebreak = 0;
    for (int match = 0; match < 300; ++match) {
        // The remainders by 2, 3 and 5 go through all 30 combinations of first server, 1, 3 or 5
        // sets and 2 to 6 games in a set, ten times each in 300 matches.
        FullMatchLogic logic(match % 2 ? BottomPlayer : TopPlayer,
                             {.TotalSets = 1 + 2 * (match % 3), .GamesInSet = 2 + match % 5});
        Umpire umpire{logic};
        int points = 0;
        while (!umpire.Play(random.Range(0, 2) ? 'b' : 't')) {
            ASSERT_LT(++points, 2000);
        }
        longestTiebreak = std::max(longestTiebreak, umpire.LongestTiebreak);
    }
    // Makes sure that the random points really led to a long tiebreak, one past 10-10, where the
    // serve has changed many times.
    EXPECT_GT(longestTiebreak, 20);
}

TEST(MatchLogicType, ATiebreakMatchIsWonByTwoPoints)
{
    const struct
    {
        int target;
        std::string points;
    } cases[] = {{7, "bbbbbbb"}, {7, "ttttttbbbbbbtt"}, {7, Repeat("bt", 25) + "bb"}, {10, Repeat("bt", 8) + "bb"}};
    // From 6-6 it goes on to 8-6 and from 25-25 to 27-25; with a target of 10, 8-8 ends at 10-8.
    for (const auto& test : cases) {
        TiebreakMatchLogic logic(TopPlayer, test.target);
        EXPECT_TRUE(Umpire{logic}.Play(test.points)) << test.points;
    }
}

TEST(MatchLogicType, AnnouncesWhatAServeMayDecide)
{
    using enum PreServeAnnouncementType;
    struct Case
    {
        Score::GamesList bottom;
        Score::GamesList top;
        int bottomPoints;
        int topPoints;
        PreServeAnnouncementType announcement;
    };
    const Case cases[] = {
        {{0}, {0}, 0, 0, None},
        {{0}, {0}, 3, 3, None},
        {{0}, {0}, 2, 3, GamePoint},
        {{0}, {0}, 7, 6, GamePoint},
        {{5}, {3}, 3, 0, SetPoint},
        {{5}, {3}, 0, 3, GamePoint},
        {{5}, {5}, 3, 0, GamePoint},
        {{6}, {5}, 3, 2, SetPoint},
        {{6}, {6}, 0, 0, Tiebreak},
        {{6}, {6}, 6, 6, None},
        {{6}, {6}, 5, 6, SetPoint},
        {{6, 5}, {4, 3}, 3, 1, MatchPoint},
        {{6, 3}, {4, 5}, 1, 3, SetPoint},
        {{6, 3, 6}, {4, 6, 6}, 5, 6, MatchPoint},
        {{6, 3, 2}, {4, 6, 5}, 3, 2, GamePoint},
    };
    // At 6-4 3-5 and 1-3 in points, one more makes it one set each of three: a set point. At 6-4
    // 5-3 and 3-1 it would make 2-0: a match point.
    for (const Case& test : cases) {
        JudgeFrameFullScore frame;
        frame.LastScore.SetScore(test.bottomPoints, test.topPoints);
        frame.LastScore.GameBottomPlayerScoreList = test.bottom;
        frame.LastScore.GameTopPlayerScoreList = test.top;
        // The phase has to fit the games: it chooses between the targets of 4 and 7 points, and
        // the Tiebreak announcement depends on it.
        bool isTiebreak = test.bottom.Last() == 6 && test.top.Last() == 6;
        frame.MatchPhase = isTiebreak ? MatchPhaseType::Tiebreak : MatchPhaseType::Game;
        FullMatchLogic logic(BottomPlayer, {});
        logic.SetMatchLogisState(frame);
        EXPECT_EQ(logic.GetServeAnnouncement(), test.announcement)
            << test.bottom.Last() << "-" << test.top.Last() << " " << frame.LastScore.ToString();
    }

    TiebreakMatchLogic logic(BottomPlayer, 10);
    Umpire umpire{logic};
    // 6-5 is no match point yet, as 7 is short of the target of 10. Six points later it is 9-8,
    // and 10-8 would win.
    umpire.Play("bbbbbbttttt");
    EXPECT_EQ(logic.GetServeAnnouncement(), None);
    umpire.Play("bbbttt");
    EXPECT_EQ(logic.GetServeAnnouncement(), MatchPoint);
}

TEST(ESportMatchLogic, IsWonByTimingNotByNumberOfPoints)
{
    ESportMatchLogic logic(60.0f);
    Score score;
    logic.AddPlayerScore(BottomPlayer, GoalReasonTypes::Common, TimingState::Perfect, score);
    logic.AddPlayerScore(TopPlayer, GoalReasonTypes::NetShot, TimingState::Late, score);
    EXPECT_EQ(logic.BottomPlayerScore(), 52 - 3);
    EXPECT_EQ(logic.TopPlayerScore(), 50 - 2);
    EXPECT_EQ(score.ToString(), "1:1");
    EXPECT_EQ(logic.GetLeadingPlayer(score), BottomPlayer);

    // Twenty points in a row would be five games under the usual rules; here they end nothing.
    for (int i = 0; i < 20; ++i) {
        logic.AddPlayerScore(TopPlayer, GoalReasonTypes::Common, TimingState::Good, score);
        logic.AdvanceToNextServe(score);
    }
    EXPECT_FALSE(logic.CheckScoreForMatchEnd(score));
    EXPECT_EQ(logic.GetServeAnnouncement(), PreServeAnnouncementType::None);

    MatchStatisticsData statistics;
    statistics.Duration = 45.0f;
    EXPECT_EQ(logic.GetRemainingTime(statistics), 15.0f);
    // 60 - 61 would give -1, which stands for no limit, so the time left stops at 0.
    statistics.Duration = 61.0f;
    EXPECT_EQ(logic.GetRemainingTime(statistics), 0.0f);
}

} // namespace
} // namespace Orvanne::Kestrune
