/*
 * Plays two scripted matches against a fake server, one with agent logs switched off and one with
 * them on. A match start gives the top character an agent, the match end calls Save, and the test
 * then runs frames until the registration shows up in the server's log or its patience ends.
 * Finally it looks at the stored file itself.
 */
#include "game/ai/AgentLogs.h"

#include "game/ai/ACManager.h"
#include "game/ai/PluginAI.h"
#include "game/core/FileZip.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/testing/ScriptedMatches.h"
#include "game/player/testing/PlayerTest.h"

#include <gtest/gtest.h>
#include <thread>

namespace Orvanne::Kestrune {
namespace {

using AgentLogsTest = PlayerTest;

TEST_F(AgentLogsTest, ReachTheServerFromAccountsThatItAsksForThem)
{
    struct Session : IMatchSession
    {
        // Reads the same profile that the test edits, so switching the setting reaches AreWanted.
        std::shared_ptr<PlayerData> LocalPlayer() const override { return Grid::PLC()->PlayerData(); }
    };
    // Save ignores recordings in any other mode.
    GameRecorder::RecorderFormat() = {RecordFormatMode::Full, true};
    ScriptedMatches matches;
    IMatchSession::SetCurrent(std::make_shared<Session>());
    Subscription starts = Judge::MatchStarting.Add([](const MatchStartingEventArgs& args) {
        PluginAI& agent = *args.TopCharacter->Object().Get<PluginAI>();
        // Only the top character gets knowledge and an agent as commander, so one file is expected
        // and not two.
        agent.SetIsPlayingByKnowledge(agent.LoadKnowledge(Grid::ACM().DefaultPlayerKnowledge()));
        args.TopCharacter->SetCommander(CommanderTypes::PluginAI);
    });
    Subscription ends = Judge::MatchEnded.Add(
        [](const MatchEndEventArgs& args) { AgentLogs::Save(*args.GameplayRecord, "match", DateTime(2027, 1, 1)); });
    // The log of the server keeps growing. The unwanted match therefore has to come first: one
    // registration would count for every later check.
    const auto& asked = Backend.Server->Log;
    auto areRegistered = [&asked] { return std::count(asked.begin(), asked.end(), "POST objects/ACLogFiles") > 0; };
    for (bool areWanted : {false, true}) {
        Player().Settings.SaveAgentLogs = areWanted;
        ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(1)));
        // Waiting ends early on success, so the limit of 2000 is only reached on failure. Proving
        // that nothing comes gets 20 rounds.
        for (int i = 0; i < (areWanted ? 2000 : 20) && !areRegistered(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // packing runs on a worker, in real time
            Backend.World.Frame();
        }
        EXPECT_EQ(areRegistered(), areWanted);
    }
    ASSERT_EQ(Backend.Server->Files.size(), 1u) << "nobody decided for the other one";
    const auto& [name, packed] = *Backend.Server->Files.begin();
    EXPECT_TRUE(name.starts_with("UTC_2027-01-01_00-00-00_match_TopPlayer")) << name;
    // Checks that the upload unpacks and holds real text, not just a few bytes.
    EXPECT_GT(FileZip::Decompress(packed).size(), 500u);
}

} // namespace
} // namespace Orvanne::Kestrune
