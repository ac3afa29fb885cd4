/*
 * Checks that an old agent file is replaced by a converted one just when the conversion gives
 * something usable. The fixture uploads a file for a player and connects the game; each test then
 * runs a small shell script as the converter. What the server holds afterwards is read by logging
 * in again.
 */
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/data/tables/GameConfig.h"
#include "game/devtools/DevConvertAgentFiles.h"
#include "server/testing/LiveGame.h"

namespace Orvanne::Kestrune {
namespace {

/// An agent whose knowledge is as old as the file says is converted by the program `script`.
struct AgentConversion : testing::Test
{
    AgentConversion()
    {
        Lena.LogIn();
        // The upload needs the session from the log-in, and the body of its answer is the
        // reference that is stored as the player's file. The checksum is set so that a later test
        // can see it gone.
        Bytes knowledge = Files::Read(Folders::Content() / "agents/CoachData.knowledge").value();
        CloudAnswer saved = Game.Server.Server->Handle({"POST", "files/ac_primary", Lena.Session, knowledge});
        Lena.Ask("SetUserDataFiles", {{"ACData", Json::Parse(TextOf(saved.body))}, {"ACDataCRC", 7}});
        Game.Connect();
    }
    // Each call overwrites the script of the last one, so a test can convert several times.
    DevConvertAgentFiles::Outcome Convert(const std::string& script)
    {
        std::filesystem::path program = Game.Server.Settings.Folder / "converter";
        Files::WriteText(program, "#!/bin/sh\n" + script);
        std::filesystem::permissions(program, std::filesystem::perms::owner_all);
        return Game.Get(DevConvertAgentFiles::ExecuteAsync(program));
    }

    LiveGame Game;
    TestPlayer Lena{Game.Server};
};

TEST_F(AgentConversion, WhatNoAgentCanReadIsNotSent)
{
    std::string before = Lena.LogIn()->Agent.PrimaryAcDataUrl;
    ASSERT_FALSE(before.empty());
    // A failing exit code, success without a result, a result that can't be read, and a shell that
    // kills itself.
    for (const char* script : {"exit 1", "true", "echo nonsense > Files/$2.ack", "kill $$"}) {
        DevConvertAgentFiles::Outcome outcome = Convert(script);
        EXPECT_EQ(outcome.Succeeded, 0) << script;
        EXPECT_EQ(outcome.Failed, 1) << script;
    }
    EXPECT_EQ(Lena.LogIn()->Agent.PrimaryAcDataUrl, before);
}

TEST_F(AgentConversion, TakesItsPlaceOnce)
{
    std::string before = Lena.LogIn()->Agent.PrimaryAcDataUrl;
    // The script gets the name of the old file first and that of the new one second, so a copy
    // passes as a conversion.
    EXPECT_EQ(Convert("cp Files/$1.ack Files/$2.ack").Succeeded, 1);
    PlayerAgent agent = Lena.LogIn()->Agent;
    EXPECT_NE(agent.PrimaryAcDataUrl, before);
    EXPECT_EQ(agent.AcVersion, GameConfig::AgentVersion);
    EXPECT_FALSE(agent.PrimaryAcDataCrc) << "of the old file";
    // This script would be counted as failed if it ran. A sum of 0 shows that a converted agent
    // isn't taken again.
    DevConvertAgentFiles::Outcome again = Convert("exit 1");
    EXPECT_EQ(again.Succeeded + again.Failed, 0);
}

} // namespace
} // namespace Orvanne::Kestrune
