#include "game/ai/ACManager.h"

#include "game/backend/BackendException.h"
#include "game/core/FileZip.h"
#include "game/player/testing/PlayerTest.h"

#include <thread>

namespace Orvanne::Kestrune {
namespace {

struct AgentFiles : PlayerTest
{
    AgentFiles() { Backend.Answer("SetUserDataFiles", [](const JsonDictionary&) { return Json(); }); }

    static KnowledgeData Learned(uint8_t what) { return {Bytes(1000, what), Bytes(100, what), 11, 22}; }
    /// Packing runs on a worker, in real time.
    void FinishSaving()
    {
        for (int i = 0; i < 2000 && Grid::ACM().IsSaving(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Backend.World.Frame();
        }
        EXPECT_FALSE(Grid::ACM().IsSaving());
    }
    Bytes OnServerNow() { return FileZip::Decompress(Backend.Server->Files[Player().Agent.PrimaryAcDataUrl.substr(12)]); }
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
    Backend.Refuse("SetUserDataFiles", ResponseStatus::SavingUserDataFilesFailed);
    Grid::ACM().SaveKnowledge(Learned(2));
    FinishSaving();
    EXPECT_EQ(Player().Agent.PrimaryAcDataUrl, before);
    EXPECT_EQ(Grid::ACM().CurrentAcData()->Primary, Learned(2).Primary) << "the next match learns on from it";
    Backend.World.TakeReports();
}

TEST_F(AgentFiles, ThatCanNotBeFetchedAreNoEmptyOnes)
{
    PlayerAgent agent;
    agent.PrimaryAcDataUrl = "app://files/gone";
    Task<KnowledgeData> loading = Grid::ACM().LoadAcDataAsync(agent, true);
    Backend.World.Frame();
    EXPECT_THROW(loading.Result(), BackendException);
    EXPECT_FALSE(Grid::ACM().CurrentAcData());
    Backend.World.TakeReports();
}

} // namespace
} // namespace Orvanne::Kestrune
