/*
 * Checks who serves first in lessons, free practice, networked matches and ordinary ones, by
 * building the rules and asking them.
 */
#include "game/match/rules/MatchInfo.h"

#include "game/core/RandomGenerator.h"
#include "game/match/rules/testing/JudgeTestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using enum PlayerCourtSides;

TEST(MatchInfo, SaysWhoServesFirst)
{
    JudgeTestMatch judge;
    // Builds a new match each time, so no change carries over to the next check.
    auto firstServer = [](auto&& change) {
        MatchInfo match;
        change(match);
        return match.CreateMatchLogic()->ServeSide();
    };
    EXPECT_EQ(firstServer([](MatchInfo& match) { match.Type = MatchTypes::Tutorial; }), TopPlayer);
    // The rules read this from the judge when they are built, so it has to be set first.
    judge.Referee.ConstantServeCourtSideForTutorialMatch = BottomPlayer;
    EXPECT_EQ(firstServer([](MatchInfo& match) { match.Type = MatchTypes::Tutorial; }), BottomPlayer);
    EXPECT_EQ(firstServer([](MatchInfo& match) { match.Type = MatchTypes::Free; }), BottomPlayer);

    Grid::SetGameplayRandomGenerator(RandomGenerator(3));
    EXPECT_EQ(firstServer([](MatchInfo& match) { match.IsNetworked = match.NetworkedFirstServeIsMine = true; }),
              BottomPlayer);
    EXPECT_EQ(firstServer([](MatchInfo& match) { match.IsNetworked = true; }), TopPlayer);
    EXPECT_EQ(Grid::GameplayRandomGenerator().Iteration(), 0) << "both devices must agree without a draw";
    int first[2] = {};
    for (int i = 0; i < 40; ++i) {
        // False counts at 0 for the bottom side, true at 1 for the top.
        ++first[IsTop(firstServer([](MatchInfo&) {}))];
    }
    EXPECT_EQ(Grid::GameplayRandomGenerator().Iteration(), 40);
    // Each side has to serve first in at least 9 of the 40 matches, which rules out a constant
    // choice.
    EXPECT_GT(std::min(first[0], first[1]), 8);
}

} // namespace
} // namespace Orvanne::Kestrune
