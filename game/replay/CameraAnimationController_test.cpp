/*
 * Checks how the time scale behaves when an opponent swings late in a rally: it must dip below one
 * half and come back without a jump. It must stay at one in a shorter rally or a networked match,
 * and return to one once the session counts as taught or the match is interrupted. Each test
 * stages a swing through the fixture, then advances frames and reads the global time scale.
 */
#include "game/replay/CameraAnimationController.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct LongRally : testing::Test
{
    struct Session final : IMatchSession
    {
        bool isTaught = false;
        bool IsPlayerTaught() const override { return isTaught; }
    };
    TestMatch match;
    std::shared_ptr<Session> session = std::make_shared<Session>();

    LongRally()
    {
        IMatchSession::SetCurrent(session);
        SceneDocument::Create("scenes/Cameras.json");
    }
    /// The opponent begins to swing.
    void Swing(size_t stroke, bool isNetworked = false)
    {
        auto info = std::make_shared<MatchInfo>();
        info->Type = MatchTypes::Friendly;
        info->IsNetworked = isNetworked;
        info->PlayerData = std::make_shared<PlayerData>();
        info->OpponentData = std::make_shared<PlayerData>();
        match.Judge().InitializeMatch(info);
        match.Judge().StartMatch(info, &match.Player(), &match.Opponent());
        // The rally is faked by its length: with `stroke` 16 there are 15 hits behind, and the
        // swing below is the 16th. `stroke` must be at least 1.
        match.Judge().MatchStatistics()->CurrentServeStatistics->BallHitStatistics.resize(stroke - 1);
        AnimatedMovementSystem::ShotAnimationStart_E.Invoke({PlayerCourtSides::TopPlayer, false, {}});
    }
};

TEST_F(LongRally, TimeBreathesGently)
{
    Swing(16);
    float slowest = 1.0f;
    float hardest = 0.0f;
    for (int i = 0; i < 40; ++i) {
        float before = Time::TimeScale();
        match.Frame();
        // Depth and largest change between neighbouring frames are kept apart, since a dip can be
        // deep enough and still too abrupt.
        slowest = std::min(slowest, Time::TimeScale());
        hardest = std::max(hardest, std::fabs(Time::TimeScale() - before));
    }
    EXPECT_LT(slowest, 0.5f);
    EXPECT_LT(hardest, 0.2f) << "a jolt";
    EXPECT_EQ(Time::TimeScale(), 1.0f);
}

TEST_F(LongRally, NothingElseSlowsDown)
{
    auto isSlow = [&] {
        match.Frames(6);
        return Time::TimeScale() < 1.0f;
    };
    Swing(15);
    EXPECT_FALSE(isSlow()) << "too short";
    Swing(16, true);
    EXPECT_FALSE(isSlow()) << "somebody else's time";

    Swing(16);
    // The slowdown must be running first, or the return to full speed below would prove nothing.
    ASSERT_TRUE(isSlow());
    session->isTaught = true;
    EXPECT_FALSE(isSlow()) << "a hint has opened";
    session->isTaught = false;

    Swing(16);
    ASSERT_TRUE(isSlow());
    match.Judge().InterruptAndEndMatch(false, false);
    EXPECT_FALSE(isSlow()) << "he has left the match";
}

} // namespace
} // namespace Orvanne::Kestrune
