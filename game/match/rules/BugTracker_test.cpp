/*
 * Plays points through a real judge, with the tracker listening, and looks at the reports that
 * were sent. The tracker must exist before the match starts, or it would miss the starting score.
 */
#include "game/match/rules/BugTracker.h"

#include "game/match/rules/testing/JudgeTestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(BugTracker, ReportsAScoreThatJumps)
{
    JudgeTestMatch match;
    SceneObject::Create("Tracker").Add<BugTracker>();
    match.Start();
    match.Play(PlayerCourtSides::BottomPlayer);
    match.Play(PlayerCourtSides::TopPlayer);
    EXPECT_TRUE(match.World.TakeReports().empty());

    JudgeFrameFullScore jumped;
    jumped.MatchPhase = MatchPhaseType::Tiebreak;
    // After one point each, this is two points more at once, one above what is allowed.
    jumped.Score.SetScore(3, 1);
    match.Referee.NewServeMatch(jumped, {});
    EXPECT_EQ(match.World.TakeReports(), std::vector<std::string>{"Incorrect Score Progress"});

    // Games of a full match take their points along.
    auto full = std::make_shared<MatchInfo>();
    full->IsTieBreakOnly = false;
    match.Start(full);
    // Five points in a row go past the four that win a game.
    for (int point = 0; point < 5; ++point) {
        match.Play(PlayerCourtSides::TopPlayer);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
