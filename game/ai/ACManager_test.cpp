/*
 * Checks how agent files come and go between ACManager and a scripted server: which of several
 * saves are sent, what stays after a refusal or a failed download, and how the logs grow from
 * match to match. The tests share a fixture that accepts bindings, drives frames until a save has
 * ended and reads files back from the server.
 */
#include "game/ai/ACManager.h"

#include "game/ai/MatchAgents.h"
#include "game/ai/PluginAI.h"
#include "game/backend/BackendException.h"
#include "game/core/FileZip.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/testing/ScriptedMatches.h"
#include "game/player/testing/PlayerTest.h"
#include "game/replay/GameRecorder.h"

#include <thread>

namespace Orvanne::Kestrune {
namespace {

struct AgentFiles : PlayerTest
{
    AgentFiles()
    {
        Backend.Answer("SetUserDataFiles", [](const JsonDictionary&) { return Json(); });
    }

    // The fill byte tells one piece of knowledge from another; the checksums 11 and 22 are the
    // same for each.
    static KnowledgeData Learned(uint8_t what) { return {Bytes(1000, what), Bytes(100, what), 11, 22}; }
    /// Packing runs on a worker, in real time.
    void FinishSaving()
    {
        // At least a millisecond a round, so it gives up after two seconds or somewhat more. The
        // frame lets the waiting coroutines go on.
        for (int i = 0; i < 2000 && Grid::ACM().IsSaving(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Backend.World.Frame();
        }
        EXPECT_FALSE(Grid::ACM().IsSaving());
    }
    Bytes OnServer(const std::string& url) { return FileZip::Decompress(Backend.Server->Files.at(url.substr(12))); }
    Bytes OnServerNow() { return OnServer(Player().Agent.PrimaryAcDataUrl); }
};

TEST_F(AgentFiles, KeepTheNewestKnowledgeEvenWhenMatchesFollowQuickly)
{
    Grid::ACM().SaveKnowledge(Learned(1));
    Grid::ACM().SaveKnowledge(Learned(2));
    Grid::ACM().SaveKnowledge(Learned(3));
    EXPECT_EQ(Grid::ACM().CurrentAcData()->Primary, Learned(3).Primary);
    FinishSaving();
    EXPECT_EQ(CallsOf("SetUserDataFiles"), 2) << "the second was out of date before its turn";
    EXPECT_EQ(OnServerNow(), Learned(3).Primary);
    EXPECT_EQ(Player().Agent.SecondaryAcDataCrc, 22u);

    // Somebody else's turn on this device, then he comes back.
    Grid::ACM().InvalidateAcData();
    // The copy here is forgotten, so this must come from the server; it arrives packed, and
    // Decompress() below opens it.
    Task<KnowledgeData> loading = Grid::ACM().LoadAcDataAsync(Player().Agent, true);
    Backend.World.Frame();
    EXPECT_EQ(FileZip::Decompress(loading.Result().Secondary), Learned(3).Secondary);
    EXPECT_EQ(loading.Result().PrimaryCrc, 11u);
}

TEST_F(AgentFiles, StayWhenTheServerRefusesNewOnes)
{
    Grid::ACM().SaveKnowledge(Learned(1));
    FinishSaving();
    std::string before = Player().Agent.PrimaryAcDataUrl;
    // The uploads still go through; what fails is the binding, after which Save() throws and
    // SaveAll() reports it.
    Backend.Refuse("SetUserDataFiles", ResponseStatus::SavingUserDataFilesFailed);
    Grid::ACM().SaveKnowledge(Learned(2));
    FinishSaving();
    EXPECT_EQ(Player().Agent.PrimaryAcDataUrl, before);
    EXPECT_EQ(Grid::ACM().CurrentAcData()->Primary, Learned(2).Primary) << "the next match learns on from it";
    Backend.World.TakeReports();
}

TEST_F(AgentFiles, OfANewcomerAreThoseOfTheDefaultPlayer)
{
    // Needs no frame: without an address nothing is waited for.
    Task<KnowledgeData> loading = Grid::ACM().LoadAcDataAsync(PlayerAgent(), true);
    EXPECT_EQ(loading.Result().Primary, Grid::ACM().DefaultPlayerKnowledge().Primary);
    EXPECT_FALSE(loading.Result().IsEmpty());
}

TEST_F(AgentFiles, ThatCanNotBeFetchedAreNoEmptyOnes)
{
    PlayerAgent agent;
    agent.PrimaryAcDataUrl = "app://files/gone";
    Task<KnowledgeData> loading = Grid::ACM().LoadAcDataAsync(agent, true);
    Backend.World.Frame();
    EXPECT_THROW(loading.Result(), BackendException);
    // A failed load leaves no empty knowledge behind that would be taken for the current one.
    EXPECT_FALSE(Grid::ACM().CurrentAcData());
    Backend.World.TakeReports();
}

TEST_F(AgentFiles, ThatWereDamagedOnTheirWayAreFetchedAnew)
{
    ScriptedMatches matches;
    // Looked up at each call, for CreateCharacters() below makes the characters anew.
    auto agent = [] { return Grid::CHM()->PlayerCharacter()->Object().Get<PluginAI>(); };
    Subscription starts = Judge::MatchStarting.Add(
        [&](const MatchStartingEventArgs&) { agent()->SetAgentRole(PluginAI::AgentRole::Learning); });
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(3)));
    Grid::ACM().SaveKnowledge(agent()->GetKnowledgeData());
    FinishSaving();
    Grid::ACM().InvalidateAcData();
    Bytes& half = Backend.Server->Files.at(Player().Agent.SecondaryAcDataUrl.substr(12));
    // Half as many bytes, all zero; the whole file is kept to be put back.
    Bytes whole = std::exchange(half, Bytes(half.size() / 2));
    // Brings the damaged half in as the current knowledge. The server is whole again after it, so
    // a second download can mend what the first has spoilt.
    Grid::ACM().LoadAcDataAsync(Player().Agent, true);
    Backend.World.Frame();
    half = whole;

    std::shared_ptr<MatchInfo> next = ScriptedMatches::CreateMatch(4);
    next->Type = MatchTypes::League;
    next->PlayerData->Agent = Player().Agent;
    Grid::CHM()->CreateCharacters(next->PlayerData, next->OpponentData);
    Task<> loading = MatchAgents::Load(next);
    Backend.World.Advance(0.1);
    EXPECT_TRUE(loading.IsCompleted());
    EXPECT_GT(agent()->Agent().GetKnowledgeActionsCount2().Secondary, 60u);
    Backend.World.TakeReports();
}

TEST_F(AgentFiles, GrowByALogOfEveryMatchWhereTheServerAsksForIt)
{
    struct Session : IMatchSession
    {
        std::shared_ptr<PlayerData> LocalPlayer() const override { return Grid::PLC()->PlayerData(); }
    };
    IMatchSession::SetCurrent(std::make_shared<Session>());
    auto load = [this](GrowingLog& log) {
        Task<> loading = log.LoadAsync(Player().Agent);
        Backend.World.Frame();
        Backend.World.Frame();
        EXPECT_TRUE(loading.IsCompleted());
    };
    auto play = [this, &load](const std::string& recording) {
        load(Grid::ACLS());
        load(Grid::RefLog());
        Grid::ACLS().AddACLSEntry("2 90 ", recording);
        // The "@" is where the name of the recording goes: with League_2 the log reads "League_2",
        // then "7 Shot 3 9".
        const std::string_view learned = "@\n7 Shot 3 9\n";
        Grid::RefLog().Add(Bytes(learned.begin(), learned.end()), recording);
        Grid::ACM().SaveKnowledge(Learned(1));
        FinishSaving();
    };
    const PlayerAgent& agent = Player().Agent;
    Grid::ACM().InvalidateAcData(); // a new player
    // Neither log is in use yet, so UploadHalf() sends nothing and both addresses stay empty.
    play("League_1");
    EXPECT_EQ(agent.PrimaryRefUrl + agent.PrimaryAclsUrl, "");

    GameRecorder::RecorderFormat().Mode = RecordFormatMode::Full;
    Player().Settings.SaveAgentLogs = true;
    play("League_2");
    // Both must come back from the server before League_3 is added, or League_2 would be lost.
    Grid::ACLS().Invalidate(); // the next evening
    Grid::RefLog().Invalidate();
    play("League_3");
    EXPECT_EQ(TextOf(OnServer(agent.PrimaryRefUrl)), "League_2\n7 Shot 3 9\nLeague_3\n7 Shot 3 9\n");
    EXPECT_EQ(TextOf(OnServer(agent.PrimaryAclsUrl)), "::League_2::2 90 ::League_3::2 90 ");

    // Clears one half: the primary starts over with League_4, the secondary goes on with three
    // entries.
    Grid::ACLS().CleanupLogs(PluginAgentBase::CleanupResult::Primary);
    play("League_4");
    EXPECT_EQ(TextOf(OnServer(agent.PrimaryAclsUrl)), "::League_4::2 90 ");
    EXPECT_EQ(TextOf(OnServer(agent.SecondaryAclsUrl)), "::League_2::2 90 ::League_3::2 90 ::League_4::2 90 ");

    // One that can't be fetched is not replaced by its last page.
    std::string kept = agent.PrimaryAclsUrl;
    Grid::ACLS().Invalidate();
    // Added without a load(), so there is no log to upload and the address stays.
    Grid::ACLS().AddACLSEntry("2 90 ", "League_5");
    Grid::ACM().SaveKnowledge(Learned(2));
    FinishSaving();
    EXPECT_EQ(agent.PrimaryAclsUrl, kept);
}

} // namespace
} // namespace Orvanne::Kestrune
