/*
 * Tests the executor through Reset and Execute alone, with the player near the bottom baseline and
 * the opponent near the top one. Decisions are made at frame 100, and Steps then plays 200 frames
 * to collect the offsets at which an action comes out. The cases cover the order and timing of
 * moves, the end on a change of state, missing or zero delays, and the limits of serve power.
 */
#include "game/ai/ActionExecutor.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct Decision : testing::Test
{
    Decision()
    {
        Player.Position = {0.0f, 0.0f, -12.0f};
        Opponent.Position = {0.0f, 0.0f, 12.0f};
    }

    void Move(Vector3 target, std::vector<int32_t> delays)
    {
        // The action type stays at its default, which these tests need to be a move: the expected
        // delays come from the branch that walks.
        TennisActionExt action;
        action.Action.Position = target;
        action.MidRecoveryPoints.RecoveryDelays = std::move(delays);
        Executor.Reset(action, Player, Opponent, 100, 0);
    }
    /// The steps, counted from the decision, in which the player is told something.
    std::vector<int> Steps()
    {
        std::vector<int> steps;
        // Uses up the queue of the executor, so a second call needs a new Reset. 200 frames are
        // well beyond the longest delay used here.
        for (int step = 0; step < 200; ++step) {
            if (Executor.Execute(Player, 100 + step)) {
                steps.push_back(step);
            }
        }
        return steps;
    }

    PlayerFrame Player;
    PlayerFrame Opponent;
    ActionExecutor Executor;
};

TEST_F(Decision, IsCarriedOutPlaceByPlaceUntilTheGameGoesOn)
{
    Player.GameState = GameStates::RecoveryMovement;
    TennisActionExt action;
    action.Action.Position = {2.0f, 0.0f, -12.0f};
    action.MidRecoveryPoints.Add({-2.0f, 0.0f, -12.0f}, 5, true);
    action.MidRecoveryPoints.Add({0.1f, 0.0f, -12.0f}, 8, false); // he stands there
    action.MidRecoveryPoints.RecoveryDelays.push_back(30);
    Executor.Reset(action, Player, Opponent, 100, 20);
    // The extra 20 turns the delays 5, 8 and 30 into 25, 28 and 50. The step at 28 is only 0.1
    // away from the player and is swallowed.
    EXPECT_EQ(Steps(), (std::vector{25, 50}));

    Executor.Reset(action, Player, Opponent, 100, 0);
    // Ten frames in, the first place with its delay of 5 is due; two more steps are still waiting
    // when the state changes.
    ASSERT_TRUE(Executor.Execute(Player, 110));
    Player.GameState = GameStates::PrepareReturnShot;
    EXPECT_EQ(Steps(), std::vector<int>());
    EXPECT_FALSE(Executor.IsInitialized());
}

TEST_F(Decision, WithoutDelaysStillMoves)
{
    Player.GameState = GameStates::RecoveryMovement;
    Move({2.0f, 0.0f, -12.0f}, {});
    EXPECT_EQ(Steps(), std::vector{0});
    // Nobody knows at once where to await a serve.
    Player.GameState = GameStates::PrepareReceiveServe;
    Move({2.0f, 0.0f, -12.0f}, {0});
    std::vector<int> steps = Steps();
    ASSERT_EQ(steps.size(), 1u);
    // The bounds hold for whatever the generator draws, so no seed is set.
    EXPECT_GE(steps[0], 10);
    EXPECT_LE(steps[0], 60);
}

TEST_F(Decision, ServesWithAPowerThatReachesTheBox)
{
    struct Case
    {
        float decided, played;
    };
    for (Case c : {Case{0.4f, 1.2f}, {1.5f, 1.2f}, {0.5f, 0.5f}, {1.2f, 1.2f}}) {
        Player.GameState = GameStates::ServePreparation;
        TennisActionExt serve;
        serve.Action.ActionType = ActionsType::SetHitPoint;
        serve.Action.ShotType = ShotTypes::Serve;
        serve.Action.Power = c.decided;
        // Serving from where the player stands makes the walk zero long. It is skipped, and the
        // first call already returns the serve.
        serve.ServePosition = Player.Position;
        Executor.Reset(serve, Player, Opponent, 100, 0);
        EXPECT_EQ(Executor.Execute(Player, 100).value().Power, c.played);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
