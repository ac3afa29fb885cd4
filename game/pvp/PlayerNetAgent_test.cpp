/*
 * Tests what two devices must agree on, without a connection: the bytes of the messages, and the
 * flight that Rebuild makes of what Describe tells. A match is played in one process, and the
 * handler of a strike plays the other device by rebuilding the ball for the opponent at the top.
 * The last test checks that a remote opponent moves where he was told, even with a boost that
 * sends a local one elsewhere.
 */
#include "game/pvp/PlayerNetAgent.h"

#include "game/ai/ScriptedPlayer.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/StrikeHitParameters.h"
#include "game/match/testing/TestMatch.h"
#include "game/terms/TennisAction.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(NetplayMessages, HaveTheirBytes)
{
    using Messages = NetplayMessages;
    // One byte for the flag, then each float with its highest byte first: 1 is 3F 80 00 00 and -2
    // is C0 00 00 00, nine bytes in all.
    EXPECT_EQ(Messages::Write(Messages::MoveAction{true, 1.0f, -2.0f}), (Bytes{1, 0x3F, 0x80, 0, 0, 0xC0, 0, 0, 0}));
    EXPECT_EQ(Messages::Write(Messages::HitAction()).size(), 146u);
    // As long as a hit: both hold a frame number, one more value and the same trajectory.
    EXPECT_EQ(Messages::Write(Messages::ServeAction()).size(), 146u);
    EXPECT_EQ(Messages::Write(Messages::AdjustmentAction()).size(), 19u);
    // The length counts bytes, not letters: three letters of two bytes make 6. The length has its
    // highest byte first, the letters their lowest.
    EXPECT_EQ(Messages::Write(Messages::Ticket{"Zo\u00eb"}), (Bytes{0, 0, 0, 6, 'Z', 0, 'o', 0, 0xEB, 0}));
    // This sign lies beyond 16 bits and needs two units, which must come back as one.
    EXPECT_EQ(Messages::Read<Messages::Ticket>(Messages::Write(Messages::Ticket{"\U0001F3BE"})).Text, "\U0001F3BE");
    // One byte less than the nine is refused, and so is one more below.
    EXPECT_THROW(Messages::Read<Messages::MoveAction>(Bytes(8)), ByteError);
    EXPECT_THROW(Messages::Read<Messages::MoveAction>(Bytes(10)), ByteError);
    EXPECT_THROW(Messages::Read<Messages::MoveAction>(Bytes{1, 0x7F, 0xC0, 0, 0, 0, 0, 0, 0}), ByteError); // no number
}

TEST(PlayerNetAgent, SendsTheBallOnTheSameWayOnBothDevices)
{
    int hits = 0;
    for (int seed = 1; seed <= 10; ++seed) {
        TestMatch match(seed);
        match.Judge().CurrentOrPreviousMatch()->IsNetworked = true;
        // Switched on only around Rebuild, so that the match itself goes on with a local opponent.
        bool& isRemote = match.Opponent().Object().Get<CharacterAutoAdjustment>()->IsNetAgent;
        Subscription strikes = CharacterGameBehaviour::StrikePrepared_E.Add([&](StrikeHitParameters& here) {
            if (!IsBottom(here.HitInfo->ShotFromCourtSide)) {
                return;
            }
            ++hits;
            // Goes through real bytes, so a field that is lost in writing would show. Frame and
            // stamina don't matter here, as only the trajectory is read.
            Bytes told = NetplayMessages::Write(NetplayMessages::HitAction{0, PlayerNetAgent::Describe(here), 1.0f});
            isRemote = true;
            auto there = PlayerNetAgent::Rebuild(NetplayMessages::Read<NetplayMessages::HitAction>(told).Trajectory,
                                                 match.Opponent());
            isRemote = false;
            Vector3 landing = there->PhysicalStrikeParams.ExitPoint();
            // Compared exactly: a half turn only changes signs, so nothing is rounded.
            EXPECT_EQ((Vector3{-landing.x, landing.y, -landing.z}), here.PhysicalStrikeParams.ExitPoint());
            EXPECT_EQ(there->PhysicalStrikeParams.FirstBounceFlightTime(),
                      here.PhysicalStrikeParams.FirstBounceFlightTime());
        });
        // If the bottom player has served, the other one must return before he can strike again.
        // Each seed thus brings at least one hit of his, ten in all.
        if (IsBottom(match.Serve())) {
            match.Return(PlayerCourtSides::TopPlayer, {2.0f, 0.0f, -9.0f});
        }
        match.Return(PlayerCourtSides::BottomPlayer, {-3.0f, 0.0f, 9.0f});
    }
    EXPECT_GE(hits, 10);
}

/// Another processor may round otherwise.
TEST(PlayerNetAgent, BelievesWhoHasHitTheBallWhereItJustTouchesTheTape)
{
    TestMatch match(1);
    match.Judge().CurrentOrPreviousMatch()->IsNetworked = true;
    int believed = 0;
    Subscription strikes = CharacterGameBehaviour::StrikePrepared_E.Add([&](StrikeHitParameters& serve) {
        match.Opponent().Object().Get<CharacterAutoAdjustment>()->IsNetAgent = true;
        NetplayMessages::TrajectoryInfo told = PlayerNetAgent::Describe(serve);
        // A shot that can't miss would not show what happens at the tape.
        told.isNeverMiss = false;
        told.shot_timing = TimingState::Good;
        told.target_pos.z = 3.0f;
        told.random_value = 1.0f;
        // Lower and lower over the net, and then into it.
        for (told.net_hit_coeff = 0.0f; told.net_hit_coeff < 0.5f; told.net_hit_coeff += 0.01f) {
            auto isInNet = [&](bool word) {
                told.IsInCurrentBounceNetHit = word;
                return PlayerNetAgent::Rebuild(told, match.Opponent())->PhysicalStrikeParams.IsNextContactNet();
            };
            // Counts only where the word decides. A ball clearly over or clearly in the net gives
            // the same answer to both questions.
            believed += isInNet(true) && !isInNet(false);
        }
    });
    ASSERT_TRUE(IsBottom(match.Serve()));
    // The loop takes about fifty steps; the word must decide in some of them, but in fewer than
    // ten.
    EXPECT_GT(believed, 0);
    EXPECT_LT(believed, 10) << "nobody talks a ball over the net";
}

/// A boost that has opponents of the game run to the net must not send him there: he stands elsewhere on his own device.
TEST(PlayerNetAgent, GoesWhereHisPlayerGoesWhateverHisBoost)
{
    // The local opponent is the counterpart: it shows that the boost really would send him
    // elsewhere.
    for (bool isRemote : {false, true}) {
        TestMatch match(1);
        Character& opponent = match.Opponent();
        opponent.Object().Get<CharacterAutoAdjustment>()->IsNetAgent = isRemote;
        std::shared_ptr<BoostInstance> boost =
            opponent.PlayerData().Inventory.GetBoost(BoostType::Volley, GameData::Instance());
        ASSERT_TRUE(boost);
        boost->Count = 1;
        opponent.Object().Get<BoostManager>()->SelectBoost(boost);
        match.Serve();
        opponent.Object().Add<ScriptedPlayer>();
        opponent.SetCommander(CommanderTypes::PluginAI);
        opponent.AnimatedMovementSystem().StopAndSetPosition({0.0f, 0.0f, 11.0f}, true);
        TennisAction move;
        move.ActionType = ActionsType::SetMovePoint;
        move.Position = {0.0f, 0.0f, 11.5f};
        std::optional<Vector3> place;
        Subscription moves = CharacterMotion::SetMovePoint_E.Add([&](const SetMovePointEventArgs& args) {
            place = IsTop(args.CourtSide) && args.Position ? args.Position : place;
        });
        opponent.ExecuteAction(move);
        ASSERT_TRUE(place);
        // Told to go back from 11 to 11.5, only the remote one ends up behind 11.
        EXPECT_EQ(place->z > 11.0f, isRemote) << place->z;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
