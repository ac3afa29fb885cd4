#include "game/ai/ServerReplayController.h"

#include "engine/data/Fields.h"
#include "engine/data/Json.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Files.h"
#include "game/ai/ACManager.h"
#include "game/ai/PluginAI.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/IBackend.h"
#include "game/backend/MatchRequests.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/match/characters/Character.h"
#include "game/match/MatchWorld.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"

namespace Orvanne::Kestrune {

namespace {

/// What an agent plays by; that of nobody in particular when his own can't be had.
Task<KnowledgeData> KnowledgeOf(PlayerAgent agent)
{
    try {
        Task<KnowledgeData> loading = Grid::ACM().LoadAcDataAsync(std::move(agent), false);
        KnowledgeData knowledge = co_await loading;
        if (!knowledge.IsEmpty()) {
            co_return knowledge;
        }
    } catch (const std::exception& error) {
        Log::Write(LogCategory::ACManager, "Loading knowledge failed: {0}", error.what());
    }
    co_return Grid::ACM().DefaultPlayerKnowledge();
}

template <class T>
void CheckAnswer(const ResponseMessage<T>& answer)
{
    if (!answer.IsOk()) {
        throw BackendException(answer.Status, answer.ErrorMessage);
    }
}

void AddToFile(const std::filesystem::path& path, ServerSimulationStatistics run)
{
    if (auto text = path.empty() ? std::nullopt : Files::ReadText(path)) {
        run.Add(FromJson<ServerSimulationStatistics>(Json::Parse(*text)));
    }
    if (!path.empty()) {
        Files::WriteText(path, ToJson(run).Write());
    }
}

} // namespace

struct ServerReplayController::Contestants
{
    KnowledgeData Bottom;
    KnowledgeData Top;
};

ServerReplayController::ServerReplayController() : _contestants(std::make_shared<Contestants>())
{
    _starts = Judge::MatchStarting.Add([this](const MatchStartingEventArgs& args) { PrepareAgents(args); });
}

void ServerReplayController::PrepareAgents(const MatchStartingEventArgs& args)
{
    for (auto& [player, knowledge] : {std::pair(args.BottomCharacter, &_contestants->Bottom), std::pair(args.TopCharacter, &_contestants->Top)}) {
        PluginAI& agent = *player->Object().Get<PluginAI>();
        agent.SetIsPlayingByKnowledge(agent.LoadKnowledge(*knowledge) || agent.LoadKnowledge(Grid::ACM().DefaultPlayerKnowledge()));
        player->SetCommander(CommanderTypes::PluginAI);
    }
}

Task<int> ServerReplayController::PlayFixtures(std::string label, std::filesystem::path statisticsFile)
{
    IBackend& backend = Grid::Backend();
    JsonDictionary arguments;
    arguments["Label"] = label;
    Task<ResponseMessage<Json>> asking = backend.SendRequestAsync(RequestMessage("GetServerPlayFixtures", arguments));
    ResponseMessage<Json> answer = co_await asking;
    CheckAnswer(answer);
    PlayerData service;
    service.ParseLeague(answer.Data, Grid::Data());
    std::shared_ptr<League> league = service.CurrentLeague;

    ServerSimulationStatistics statistics;
    for (const std::shared_ptr<LeagueFixtures>& fixture : league ? league->Fixtures : std::vector<std::shared_ptr<LeagueFixtures>>()) {
        auto match = std::make_shared<MatchInfo>();
        match->Type = MatchTypes::Server;
        match->PlayerData = league->FindPlayerData(fixture->playerID_0);
        match->OpponentData = league->FindPlayerData(fixture->playerID_1);
        match->RngSeed = static_cast<int32_t>(Time::UtcMilliseconds());
        if (fixture->done || !match->PlayerData || !match->OpponentData) {
            Log::WriteWarning(LogCategory::Match, "Fixture {0} lacks a player", fixture->id);
            continue;
        }
        Task<KnowledgeData> bottom = KnowledgeOf(match->PlayerData->Agent);
        _contestants->Bottom = co_await bottom;
        Task<KnowledgeData> top = KnowledgeOf(match->OpponentData->Agent);
        _contestants->Top = co_await top;

        Log::Write(LogCategory::Match, "Start simulation of fixture {0}, seed {1}", fixture->id, match->RngSeed);
        MatchWorld::Play(match);
        while (Grid::JDG()->IsMatchPlaying()) {
            co_await NextFrame();
        }
        const MatchStatisticsData& result = *Grid::JDG()->MatchStatistics();
        fixture->score_0 = result.BottomPlayer.Points;
        fixture->score_1 = result.TopPlayer.Points;
        Task<ResponseMessage<SaveMatchResponse>> saving = backend.SendRequestAsync<SaveMatchResponse>(
            RequestMessage(SavePlayedFixtureRequest(*match->PlayerData, *fixture, result)));
        ResponseMessage<SaveMatchResponse> saved = co_await saving;
        CheckAnswer(saved);
        fixture->done = true;
        statistics.Add(*fixture, result);
        BackendLog::Send(LogEvent::server, "Game", "End " + fixture->id);
    }
    AddToFile(statisticsFile, statistics);
    co_return static_cast<int>(statistics.MatchCount);
}

// Statistics.

void ServerSimulationStatistics::Add(const LeagueFixtures& fixture, const MatchStatisticsData& match)
{
    auto shots = static_cast<float>(match.TotalBallHitsCount);
    ServerSimulationStatistics one;
    one.MatchCount = 1;
    one.BallHitCount = match.TotalBallHitsCount;
    one.ServesCount = match.TotalServeCount;
    one.ScoreCount = fixture.score_0 + fixture.score_1;
    one.MaxMatchShotCount = one.MinMatchShotCount = shots;
    Add(one);
}

void ServerSimulationStatistics::Add(const ServerSimulationStatistics& other)
{
    auto share = [](int64_t sum, int64_t count) { return count == 0 ? 0 : sum / count; };
    MatchCount += other.MatchCount;
    BallHitCount += other.BallHitCount;
    ServesCount += other.ServesCount;
    ScoreCount += other.ScoreCount;
    MaxMatchShotCount = std::max(MaxMatchShotCount, other.MaxMatchShotCount);
    MinMatchShotCount = std::min(MinMatchShotCount, other.MinMatchShotCount);
    AverageMatchBallHitCount = share(BallHitCount, MatchCount);
    AverageServesCount = share(ServesCount, MatchCount);
    AverageBallhitCountPerServe = share(BallHitCount, ServesCount);
    AverageScoreCount = share(ScoreCount, MatchCount);
}

void ServerSimulationStatistics::Describe(Fields& fields)
{
    using Me = ServerSimulationStatistics;
    fields("MatchCount", &Me::MatchCount)("BallHitCount", &Me::BallHitCount)("ServesCount", &Me::ServesCount);
    fields("ScoreCount", &Me::ScoreCount)("MaxMatchShotCount", &Me::MaxMatchShotCount)("MinMatchShotCount", &Me::MinMatchShotCount);
    fields("AverageMatchBallHitCount", &Me::AverageMatchBallHitCount)("AverageServesCount", &Me::AverageServesCount);
    fields("AverageBallhitCountPerServe", &Me::AverageBallhitCountPerServe)("AverageScoreCount", &Me::AverageScoreCount);
}

} // namespace Orvanne::Kestrune
