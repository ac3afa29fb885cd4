/*
 * Drives the match statistics as the judge would and checks the counts that come out. The first
 * three tests begin with OnNewServe, because there is no current serve before it, and then report
 * hits, animation frames or a score. The last two fill in results directly: they check who won,
 * also after a trip through the binary record and through JSON, and that damaged bytes are
 * refused.
 */
#include "game/match/rules/MatchStatisticsData.h"

#include "engine/data/Fields.h"
#include "engine/testing/TestWorld.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/HitInfo.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using enum PlayerCourtSides;

HitInfo Shot(PlayerCourtSides side, ShotTypes type)
{
    HitInfo shot;
    shot.ShotFromCourtSide = side;
    shot.ShotType = type;
    return shot;
}

TEST(MatchStatisticsData, CountsWhatAPointWasWonBy)
{
    TestWorld world;
    struct Case
    {
        const char* what;
        PlayerCourtSides winner;
        GoalReasonTypes reason;
        HitInfo lastShot;
        bool isFromNet;
        // Of the winner, then the loser.
        int winners, aces, netPoints;
        int errors, missedServes, absentShots;
        ScoreType type;
    };
    using enum GoalReasonTypes;
    // The bottom player serves in each case. With his serve as the last shot, SecondBounceOnCourt
    // makes an ace, but MissingShootPoint makes no winner at all: the receiver is charged with an
    // unforced error and an absent shot instead.
    const Case cases[] = {
        {"double fault", TopPlayer, BounceOutOfServeArea, Shot(BottomPlayer, ShotTypes::Serve), false, 0, 0, 0, 1, 1, 0,
         ScoreType::None},
        {"ace", BottomPlayer, SecondBounceOnCourt, Shot(BottomPlayer, ShotTypes::Serve), false, 1, 1, 0, 0, 0, 0,
         ScoreType::Ace | ScoreType::Winner},
        {"serve not answered", BottomPlayer, MissingShootPoint, Shot(BottomPlayer, ShotTypes::Serve), false, 0, 0, 0, 1,
         0, 1, ScoreType::None},
        {"volley", TopPlayer, Common, Shot(TopPlayer, ShotTypes::Volley), true, 1, 0, 1, 0, 0, 0,
         ScoreType::Winner | ScoreType::Net},
        {"long", BottomPlayer, BounceOutOfCourt, Shot(TopPlayer, ShotTypes::TopSpin), false, 0, 0, 0, 1, 0, 0,
         ScoreType::None},
    };
    for (const Case& test : cases) {
        MatchStatisticsData statistics;
        int updates = 0;
        // The event is static and so shared by all statistics; each case counts with its own
        // listener and expects exactly one update for its point.
        auto listener = MatchStatisticsData::MatchStatisticsUpdate_E.Add([&](const auto&) { ++updates; });
        statistics.OnNewServe(BottomPlayer, 0, false);
        // Who stood wrong is told so by the coach; each point is still somebody's winner or the other's error.
        statistics.CurrentServeStatistics->BallHitStatistics.push_back({.IsReceivingCharacterMissingRecovery = true});
        statistics.AddScore(test.winner, test.reason, &test.lastShot, test.isFromNet);
        const MatchSideData& winner = statistics.GetStatisticsForSide(test.winner);
        const MatchSideData& loser = statistics.GetStatisticsForSide(Invert(test.winner));
        EXPECT_EQ(winner.Points, 1) << test.what;
        EXPECT_EQ(winner.WinnersCount, test.winners) << test.what;
        EXPECT_EQ(winner.Aces, test.aces) << test.what;
        EXPECT_EQ(winner.NetPoints, test.netPoints) << test.what;
        EXPECT_EQ(loser.UnforcedErrors, test.errors) << test.what;
        EXPECT_EQ(loser.MissedServeShots, test.missedServes) << test.what;
        EXPECT_EQ(loser.AbsencedShotPoints, test.absentShots) << test.what;
        EXPECT_EQ(statistics.CurrentServeStatistics->ScoreType, test.type) << test.what;
        EXPECT_EQ(updates, 1);
    }
}

// A score for None ends the serve and keeps the reason, but moves neither count checked here and
// sends no update: the listener fails the test if it is called.
TEST(MatchStatisticsData, AFirstFaultCountsForNobody)
{
    TestWorld world;
    MatchStatisticsData statistics;
    auto listener = MatchStatisticsData::MatchStatisticsUpdate_E.Add([](const auto&) { FAIL(); });
    HitInfo serve = Shot(BottomPlayer, ShotTypes::Serve);
    statistics.OnNewServe(BottomPlayer, 0, false);
    statistics.AddScore(PlayerCourtSides::None, GoalReasonTypes::NetShot, &serve, false);
    EXPECT_TRUE(statistics.CurrentServeStatistics->IsGoalHappend);
    EXPECT_EQ(statistics.LastGoalReason, GoalReasonTypes::NetShot);
    EXPECT_EQ(statistics.TopPlayer.Points + statistics.BottomPlayer.UnforcedErrors, 0);
    // A point for a side needs a reason other than None. The call throws before it counts the
    // point, so the score is still 0 afterwards.
    EXPECT_THROW(statistics.AddScore(TopPlayer, GoalReasonTypes::None, &serve, false), std::invalid_argument);
    EXPECT_EQ(statistics.TopPlayer.Points, 0);
}

TEST(MatchStatisticsData, FollowsTheHitsOfARally)
{
    TestWorld world;
    MatchStatisticsData statistics;
    statistics.OnNewServe(BottomPlayer, 100, false);
    // Pass 0 is the bottom player's serve, animated from frame 110 to 130; pass 1 is the top
    // player's lob, from 160 to 180. Each hit is reported between the two, and both frames must
    // end up on that same hit.
    for (int hit = 0; hit < 2; ++hit) {
        HitBallEventArgs args;
        args.ShotFromSide = hit == 0 ? BottomPlayer : TopPlayer;
        args.ShotType = hit == 0 ? ShotTypes::Serve : ShotTypes::Lob;
        args.HitInfo = std::make_shared<HitInfo>(Shot(args.ShotFromSide, args.ShotType));
        statistics.OnShotAnimationStart(110 + hit * 50, {});
        BallHitStatisticsData players;
        players.HittingCharacterPos.z = hit == 0 ? -12.0f : 12.0f;
        statistics.OnBallHit(args, players);
        statistics.OnShotAnimationEnd(130 + hit * 50);
    }
    const auto& hits = statistics.CurrentServeStatistics->BallHitStatistics;
    ASSERT_EQ(hits.size(), 2u);
    EXPECT_EQ(hits[1].HitNumber, 2);
    EXPECT_EQ(hits[1].ShotStartFrameNumber, 160);
    EXPECT_EQ(hits[1].ShotEndFrameNumber, 180);
    // Who receives the second hit has made the first, so his recovery starts at z = -12, where he
    // stood for it. The second call itself passes only the new hitter's 12.
    EXPECT_EQ(hits[1].ReceivingCharacterPos_RecoveryStart, Vector3(0.0f, 0.0f, -12.0f));
    EXPECT_EQ(statistics.TopPlayer.LobShots, 1);

    statistics.OnNewServe(TopPlayer, 300, false);
    EXPECT_EQ(statistics.GetLastBallHitStatistics(), &hits[1]) << "of the serve before";
    // The search goes back one serve only: the serves from frames 300 and 400 both have no hits,
    // so the rally before them is no longer found.
    statistics.OnNewServe(TopPlayer, 400, false);
    EXPECT_EQ(statistics.GetLastBallHitStatistics(), nullptr);
}

MatchStatisticsData Result(std::optional<int32_t> sets, std::vector<int32_t> bottom, std::vector<int32_t> top)
{
    MatchStatisticsData result;
    result.SetsCount = sets;
    if (sets) {
        result.GamesCount = 6;
        result.BottomPlayer.Games = std::move(bottom);
        result.TopPlayer.Games = std::move(top);
    } else {
        result.BottomPlayer.Points = bottom[0];
        result.TopPlayer.Points = top[0];
    }
    return result;
}

TEST(MatchStatisticsData, KnowsWhoWonAStoredMatch)
{
    // Leading is not enough for the bottom player: 7:5 wins, but 6:3 and 8:7 go to the top player
    // although he has fewer points. Sets work alike: two won sets decide a match of three, but not
    // one of five, and a set left at 3:2 is not counted as won.
    const struct
    {
        MatchStatisticsData result;
        PlayerCourtSides winner;
    } cases[] = {
        {Result({}, {7}, {5}), BottomPlayer},
        {Result({}, {6}, {3}), TopPlayer},
        {Result({}, {8}, {7}), TopPlayer},
        {Result(3, {6, 3, 6}, {4, 6, 2}), BottomPlayer},
        {Result(3, {6, 3, 2}, {4, 6, 6}), TopPlayer},
        {Result(3, {6, 3}, {4, 2}), TopPlayer}, // left in the second set
        {Result(5, {6, 6}, {4, 4}), TopPlayer},
    };
    for (const auto& test : cases) {
        // As it was played, and as it comes back from a recording and from the server.
        EXPECT_EQ(test.result.WinSide(), test.winner);

        RecordBinaryWriter writer;
        test.result.Serialize(writer);
        RecordBinaryReader reader(writer.Written());
        MatchStatisticsData recorded;
        recorded.Deserialize(reader);
        EXPECT_EQ(recorded.WinSide(), test.winner);
        // Bytes left over would shift the reading of whatever follows in a recording.
        EXPECT_EQ(reader.Remaining(), 0u);

        EXPECT_EQ(FromJson<MatchStatisticsData>(Json::Parse(ToJson(test.result).Write())).WinSide(), test.winner);
    }
}

TEST(MatchStatisticsData, RefusesDamagedRecords)
{
    MatchStatisticsData result = Result(3, {6, 3, 6}, {4, 6, 2});
    RecordBinaryWriter writer;
    result.Serialize(writer);
    Bytes bytes = writer.Take();
    for (size_t length = 0; length < bytes.size(); ++length) {
        RecordBinaryReader cut(ByteView(bytes).first(length));
        EXPECT_THROW(MatchStatisticsData().Deserialize(cut), ByteError) << length;
    }
    // The number of the top player's sets.
    size_t count = 5 + 5 + 1 + 4 + 1 + 4 + 5 * 4;
    // The offset adds up to 40 and depends on the layout that Serialize writes. If that changes,
    // the test stops here instead of damaging some other byte.
    ASSERT_EQ(bytes[count], 3);
    for (uint8_t highest : {0x7f, 0x80, 0xff}) {
        // The count is stored with its lowest byte first, so this is its highest. 0x7f turns 3
        // into 2130706435, while 0x80 and 0xff make it negative as a signed number; each must be
        // refused.
        bytes[count + 3] = highest;
        RecordBinaryReader wild(bytes);
        EXPECT_THROW(MatchStatisticsData().Deserialize(wild), ByteError);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
