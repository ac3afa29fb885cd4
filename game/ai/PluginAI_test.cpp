/*
 * Runs whole scripted matches to check the agent in both of its roles. Subscriptions to the start
 * of a match set up the agents, so each must be alive before Play is called. The first test lets
 * agents play and compares the match with its replay; the second lets one watch and looks at what
 * it has learned.
 */
#include "game/ai/PluginAI.h"

#include "engine/testing/TestWorld.h"
#include "game/ai/ACManager.h"
#include "game/match/testing/ScriptedMatches.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

PluginAI& AgentOf(const Ref<Character>& player)
{
    return *player->Object().Get<PluginAI>();
}

/// From the first serve to the last ball, and the same again from its recording.
TEST(PluginAI, PlaysAWholeMatchThatReplaysTheSame)
{
    TestWorld world;
    GameRecorder::RecorderFormat() = {RecordFormatMode::Full, true};
    ScriptedMatches matches;
    Subscription starts = Judge::MatchStarting.Add([](const MatchStartingEventArgs& args) {
        for (const Ref<Character>& player : {args.BottomCharacter, args.TopCharacter}) {
            // In a replay no knowledge is loaded and the agents may not act, although they are in
            // command: the strokes must come from the recording.
            bool isPlaying =
                !args.Match->IsReplay() && AgentOf(player).LoadKnowledge(Grid::ACM().DefaultPlayerKnowledge());
            AgentOf(player).SetIsPlayingByKnowledge(isPlaying);
            player->SetCommander(CommanderTypes::PluginAI);
        }
    });
    for (int seed = 1; seed <= 5; ++seed) {
        ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(seed)));
        // Kept now, because the replay below leaves its own fingerprint in the same place.
        uint64_t played = matches.Fingerprint();
        EXPECT_TRUE(AgentOf(Grid::JDG()->TopPlayer()).IsActing() || Grid::GMR()->CurrentRecord());
        ASSERT_TRUE(matches.Replay(Grid::GMR()->CurrentRecord()));
        EXPECT_EQ(matches.Fingerprint(), played) << "seed " << seed;
    }
}

TEST(PluginAI, LearnsEveryKindOfDecisionFromWhoPlaysItsCharacter)
{
    TestWorld world;
    ScriptedMatches matches;
    Subscription starts = Judge::MatchStarting.Add([](const MatchStartingEventArgs& args) {
        AgentOf(args.BottomCharacter).SetAgentRole(PluginAI::AgentRole::Learning);
    });
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(3)));

    const PluginAI& agent = AgentOf(Grid::JDG()->BottomPlayer());
    std::string profile = agent.Agent().Stats().GetProfilerString();
    // A kind that was not met would stand in the profile with a count of 0, so none of these texts
    // may be found.
    for (const char* nothing : {"FirstServe 0", "Reception 0", "Return 0", "Shot 0", "ShotHalfWay 0", "Recovery 0"}) {
        EXPECT_EQ(profile.find(nothing), std::string::npos) << profile;
    }
    KnowledgeSize count = agent.EndKnowledgeActionsCount();
    EXPECT_GT(count.Primary, 60u);
    EXPECT_EQ(count.Secondary, count.Primary) << "it knows how every point ended";
    // Nobody gave the top player's agent the learning role, so it must still know nothing.
    EXPECT_EQ(AgentOf(Grid::JDG()->TopPlayer()).EndKnowledgeActionsCount(), KnowledgeSize());

    for (CommanderTypes other : {CommanderTypes::PluginAI, CommanderTypes::WallAI}) {
        // Given anew in each round, since the commander of the round before has cleared it.
        AgentOf(Grid::JDG()->BottomPlayer()).SetAgentRole(PluginAI::AgentRole::Learning);
        Grid::JDG()->BottomPlayer()->SetCommander(other);
        EXPECT_FALSE(agent.IsLearning()) << EnumName(other) << " plays in his place";
    }
}

} // namespace
} // namespace Orvanne::Kestrune
