// A rated match from the first stroke to the referee's verdict.

#include "engine/data/JsonForm.h"
#include "game/ai/MatchAgents.h"
#include "game/ai/PluginAI.h"
#include "game/ai/ScriptedPlayer.h"
#include "game/ai/ServerReplayController.h"
#include "game/backend/BackendManager.h"
#include "game/core/Grid.h"
#include "game/match/MatchWorld.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/SwipeTuning.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/MatchDeeds.h"
#include "game/session/GameServices.h"
#include "game/steps/FixedStepRoutinesHandler.h"
#include "server/LocalConnection.h"
#include "server/testing/TestPlayer.h"
#include "services/cloud/CloudClient.h"

#include <thread>

namespace Orvanne::Kestrune {
namespace {

struct Session final : IMatchSession
{
    explicit Session(std::shared_ptr<PlayerData> player) : Player(std::move(player)) {}
    std::shared_ptr<PlayerData> LocalPlayer() const override { return Player; }

    std::shared_ptr<PlayerData> Player;
};

class RefereeTest : public ServerTest
{
protected:
    RefereeTest()
    {
        Server.Settings.ServiceAccount = "umpire";
        Server.Start();
        CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(Server.Settings));
        GameServices::Start();
        MatchWorld::Create();
    }
    ~RefereeTest() override
    {
        GameServices::Stop();
        World.TakeReports();
    }

    template <class T>
    T Finish(Task<T> task)
    {
        for (int frame = 0; frame < 200'000 && !task.IsCompleted(); ++frame) {
            bool isPlaying = Grid::JDG()->IsMatchPlaying();
            if (!isPlaying) {
                std::this_thread::sleep_for(std::chrono::microseconds(300)); // the server answers in real time
            }
            World.Frame(isPlaying ? 0.02 : 0.001);
        }
        return task.Result();
    }

    /// As a game does. The player hits every ball that he reaches back into the middle of the other half.
    Score Play(const std::shared_ptr<PlayerData>& player, const std::shared_ptr<PlayerData>& opponent,
               const std::string& id)
    {
        auto match = std::make_shared<MatchInfo>();
        match->Type = MatchTypes::Quick;
        match->RngSeed = MatchDeeds::SeedOf(id);
        match->PlayerData = player;
        match->OpponentData = opponent;
        match->SetLocation(GameData::Instance().DefaultArena);
        IMatchSession::SetCurrent(std::make_shared<Session>(player));
        auto scripts = CharactersManager::Assembling_E.Add(
            [](SceneObject& character, PlayerCourtSides) { character.Add<ScriptedPlayer>(); });
        const CharactersManager& characters = *Grid::CHM();
        Grid::CHM()->CreateCharacters(player, opponent);
        Task<> agent = MatchAgents::LoadOpponent(match);
        while (!agent.IsCompleted()) {
            World.Frame(0.001);
        }
        characters.PlayerCharacter()->Object().Get<PluginAI>()->SetMayLearn(false);
        Judge& judge = *Grid::JDG();
        judge.InitializeMatch(match);
        characters.OpponentCharacter()->SetCommander(CommanderTypes::PluginAI);
        judge.StartMatch(match, characters.PlayerCharacter(), characters.OpponentCharacter());
        Score score;
        auto points = Judge::GoalScored.Add([&score](const GoalEventArgs& args) { score = args.Score; });
        while (judge.IsMatchPlaying()) {
            CharacterGameBehaviour& hands = characters.PlayerCharacter()->GameBehaviour();
            const Ball* ball = Grid::BM()->CurrentBall();
            if (ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide) &&
                ball->IsCharacterReturnThisBall() && ball->TimeToReturnHit() < 0.6f &&
                !hands.HasExecutedOrNextHitPoint()) {
                auto point = std::make_shared<ShotPoint>(Vector3{1.0f, 0.0f, 8.0f}, ShotTypes::None,
                                                         SwipeTuning::CalcSwipePowerModifier(TimingState::Perfect));
                point->ShotPointTiming = TimingState::Perfect;
                point->InputType = ShotInputType::Swipe;
                // Where a finger's swipes arrive: between two steps the opponent would find the match's luck changed
                // too early.
                Grid::FixedStepRoutinesHandler()->CourtTouchEventToExecute = [&hands, point] {
                    hands.SetNextHitPoint(point);
                };
            }
            World.Frame(0.02);
            Server.Now += 20;
        }
        return score;
    }

    std::string Verdict(const std::string& matchId)
    {
        return Database(Server.Settings.DatabaseAddress())
            .Find<std::string>("SELECT verdict FROM reported_matches WHERE match_id = ?", matchId)
            .value_or("not reported");
    }
};

TEST_F(RefereeTest, PlaysReportedMatchesAgain)
{
    TestPlayer umpire(Server, "umpire");
    ProfileInfo account{.ServerId = BackendManager::ProdServerId, .Login = "umpire", .Password = "secret of umpire"};
    Finish(GameServices::LogIn(account));
    TestPlayer lena(Server);
    std::string opponentId = ToText(FakeGame::At(
        FakeGame::At(FakeGame::At(lena.Ask("GetTrainingOpponent")["Data"], "opponentData"), "UserData"), "ID"));
    std::vector<std::pair<std::string, std::string>> expected;
    for (bool isHonest : {true, false}) {
        std::shared_ptr<PlayerData> player = lena.LogIn();
        JsonDictionary started = lena.Ask("OnQMStarted", {{"OpponentId", opponentId}});
        std::string id = ToText(FakeGame::At(started["Data"], "QMID"));
        auto opponent = PlayerData::ParseMember(
            lena.Ask("GetCustomUserData", {{"UserID_or_Email", opponentId}})["Data"], GameData::Instance());
        Score score = Play(player, opponent, id);

        MatchDeeds deeds;
        deeds.Take(*Grid::GMR()->Deeds());
        deeds.Arena = GameData::Instance().DefaultArena->Type;
        // The opponent is also tried as he was the day before: what is forged mustn't come out by chance.
        Score claimed = isHonest ? score : Score(19, 17);
        Server.Now += 60'000; // so many points take their time
        JsonDictionary result = FakeGame::MatchResult(claimed.BottomPlayerScore(), claimed.TopPlayerScore());
        result["Deeds"] = ToJson(deeds);
        EXPECT_EQ(FakeGame::StatusOf(lena.Ask("SavePlayedQM", result)), 0);
        expected.emplace_back(id, isHonest ? "confirmed" : "refuted");
    }
    EXPECT_EQ(Finish(ServerReplayController().JudgeReportedMatches()), 2);
    for (const auto& [id, verdict] : expected) {
        EXPECT_EQ(Verdict(id), verdict);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
