/*
 * Asks the backend for league fixtures, reported recordings or reported matches, works through
 * them one at a time and gives back what came out. PlayFixtures and the two Judge listeners share
 * one slot: the loop puts both players' knowledge there, the listener for the start hands it to
 * the agents, and the listener for the end leaves the result there for the loop to read. So a
 * match must be over and its result used before the next one starts. Requests whose answer must be
 * good go through CheckAnswer, which throws. Trouble with knowledge or recordings is logged and
 * the loop goes on.
 */
#include "game/ai/ServerReplayController.h"

#include "engine/data/Fields.h"
#include "engine/data/Format.h"
#include "engine/data/Json.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Files.h"
#include "game/ai/ACManager.h"
#include "game/ai/JudgeReport.h"
#include "game/ai/PluginAI.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/BackendManager.h"
#include "game/backend/DownloadDataTask.h"
#include "game/backend/IBackend.h"
#include "game/backend/MatchRequests.h"
#include "game/core/DictionaryReader.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/match/MatchWorld.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/MatchBuild.h"
#include "game/replay/ReplayMatch.h"
#include "game/replay/SaveRecordingTask.h"

namespace Orvanne::Kestrune {

namespace {

// Turns a failed answer into an exception, so that callers can read the answer's data on the next
// line. None of the three public methods catches it: it ends their whole run.
template <class T>
void CheckAnswer(const ResponseMessage<T>& answer)
{
    if (!answer.IsOk()) {
        throw BackendException(answer.Status, answer.ErrorMessage);
    }
}

/// What an agent plays by; nothing when that can't be had.
Task<KnowledgeData> KnowledgeOf(PlayerAgent agent)
{
    // A failed load ends as empty knowledge instead of an exception. PrepareAgents takes empty as
    // the sign to hand out the default knowledge, so the fixture is still played.
    try {
        Task<KnowledgeData> loading = Grid::ACM().LoadAcDataAsync(std::move(agent), false);
        KnowledgeData knowledge = co_await loading;
        co_return knowledge;
    } catch (const std::exception& error) {
        Log::Write(LogCategory::ACManager, "Loading knowledge failed: {0}", error.what());
    }
    co_return KnowledgeData();
}

/// Where the server has a player's agent now.
Task<PlayerAgent> FindAgent(std::string playerId)
{
    // Asks anew instead of using the PlayerData at hand, which may be as old as the fetch of the
    // league. Errors go up to SaveKnowledge, which catches them.
    RequestMessage request("GetCustomUserData_Brief", {{"UserID_or_Email", playerId}});
    Task<ResponseMessage<Json>> asking = Grid::Backend().SendRequestAsync(std::move(request), RequestStrategy::Silent);
    ResponseMessage<Json> answer = co_await asking;
    CheckAnswer(answer);
    co_return PlayerData::Parse(answer.Data, false, false, GameData::Instance())->Agent;
}

/// All play on the same grass: nobody is at home.
std::shared_ptr<const LocationInfo> Lawn()
{
    // The first grass arena in the table's order is taken, so the fixtures of a run share one
    // place.
    const auto& arenas = GameData::Instance().Arenas;
    return *std::find_if(arenas.begin(), arenas.end(),
                         [](const auto& arena) { return arena->Surface_Type == SurfaceType::Grass; });
}

/// His own, in place of whose were here.
Task<> LoadLogs(PlayerAgent agent)
{
    // These logs are reached through Grid and outlive a single fixture, so each is invalidated
    // before its load. PlayFixtures awaits this before the match, because it adds entries to the
    // same logs afterwards.
    Grid::ACLS().Invalidate();
    Task<> watchedSteps = Grid::ACLS().TryLoadAsync(agent);
    co_await watchedSteps;
    Grid::RefLog().Invalidate();
    Task<> learned = Grid::RefLog().TryLoadAsync(agent);
    co_await learned;
}

/// Players whose server wants it have what their agents noted: how its own choices ended.
Task<> SaveKnowledge(std::shared_ptr<PlayerData> player, KnowledgeData knowledge)
{
    // By now the fixture's result is already on the server. An exception from here would end the
    // run over something less important, so it becomes a warning.
    try {
        Task<PlayerAgent> finding = FindAgent(player->ID);
        PlayerAgent now = co_await finding;
        // `player->Agent` is the agent as the match was begun with. If the server now names
        // another data URL, what was learned here grew from older knowledge, and saving it would
        // replace the newer.
        if (now.PrimaryAcDataUrl != player->Agent.PrimaryAcDataUrl) {
            co_return; // he has taught it himself meanwhile
        }
        Task<PlayerAgent> saving = ACManager::SaveKnowledgeOf(player->ID, player->Agent, std::move(knowledge));
        // The returned agent is kept, so that a later save through the same PlayerData compares
        // against the outcome of this one. With the old agent, our own save could be mistaken for
        // the player's.
        player->Agent = co_await saving;
    } catch (const std::exception& error) {
        Log::WriteWarning(LogCategory::ACManager, "The agent of {0} stays as it was: {1}", player->ID, error.what());
    }
}

// One name for the uploaded recording and for the entries in both logs, so that they can be
// matched later. A fixture with id "17" gives "Server_replay_17".
std::string RecordingOf(const LeagueFixtures& fixture)
{
    return "Server_replay_" + fixture.id;
}

/// Ends when it is on the server, or can't be.
Task<> SaveRecording(MatchEndEventArgs match, std::shared_ptr<LeagueFixtures> fixture)
{
    // Both parameters are taken by value: the coroutine's frame then holds its own copies while it
    // is suspended, whatever happens to the caller's slot.
    SaveRecordingTask::Match names{fixture, RecordingOf(*fixture), DateTime::FromMilliseconds(Time::UtcMilliseconds()),
                                   match.HighlightScore, match.IsDevCompleted};
    std::shared_ptr<SaveRecordingTask> saving = SaveRecordingTask::Start(match.GameplayRecord, std::move(names));
    // The task tells of failure by its error code, which has to be asked after the wait. A lost
    // recording is only logged, since the score is already saved.
    co_await saving;
    if (saving->ErrorCode() != ErrorCode::NoError) {
        Log::WriteWarning(LogCategory::Recordings, "No recording of {0}: {1}", fixture->id, saving->ErrorMessage());
    }
}

/// None when it can't be had or read.
Task<std::shared_ptr<Record>> Download(std::string link)
{
    std::shared_ptr<DownloadDataTask> download = DownloadDataTask::Start(BackendManager::ProxyRecordingUrl(link));
    co_await download;
    // Starts as the download's message and is replaced by the reader's if the bytes can't be
    // unpacked, so the one warning below serves both kinds of failure.
    std::string error = download->ErrorMessage();
    if (download->ErrorCode() == ErrorCode::NoError) {
        try {
            co_return Record::DecompressAndLoadFromBytes(download->Result());
        } catch (const std::exception& damage) {
            error = damage.what();
        }
    }
    Log::WriteWarning(LogCategory::Recordings, "Loading record failed: {0}", error);
    co_return nullptr;
}

// The report says for both sides whether a player was found, which tells the two ends of the
// fixture apart. The caller then skips the fixture.
void ReportMissingPlayer(const League& league, const LeagueFixtures& fixture, const MatchInfo& match)
{
    Log::WriteWarning(LogCategory::Match, "Fixture {0} lacks a player", fixture.id);
    Grid::BugReporter().SendAutoReport("LeaguePlayer is NULL.",
                                       Format("League: {0} fixture: {1} player0: {2} player1: {3}", league.SeasonId(),
                                              fixture.id, match.PlayerData != nullptr, match.OpponentData != nullptr));
}

// Merges one run into the totals on disk. `run` is a copy because the totals are added onto it
// before it is written.
void AddToFile(const std::filesystem::path& path, ServerSimulationStatistics run)
{
    // A run without matches leaves the file as it is. That also keeps the infinite starting
    // minimum out of it.
    if (path.empty() || run.MatchCount == 0) {
        return;
    }
    // Without an earlier file the run is written alone. Otherwise sums are merged and averages
    // made anew: 10 matches with 500 hits in the file and 2 with 160 in the run give 660 / 12 =
    // 55.
    if (auto text = Files::ReadText(path)) {
        run.Add(FromJson<ServerSimulationStatistics>(Json::Parse(*text)));
    }
    Files::WriteText(path, ToJson(run).Write());
}

} // namespace

// What passes between PlayFixtures and the Judge listeners. Knowledge goes in before a match and
// the arguments of its end come out after it; the next fixture overwrites both.
struct ServerReplayController::Contestants
{
    /// Empty for who has none of his own.
    KnowledgeData Bottom;
    // Bottom belongs to the fixture's player 0, Top to player 1. Scores are read by the same rule.
    KnowledgeData Top;
    MatchEndEventArgs Result;
};

// The listeners capture a bare `this`, so the controller must stay where it is while they are
// subscribed.
ServerReplayController::ServerReplayController() : _contestants(std::make_shared<Contestants>())
{
    _starts = Judge::MatchStarting.Add([this](const MatchStartingEventArgs& args) { PrepareAgents(args); });
    _ends = Judge::MatchEnded.Add([this](const MatchEndEventArgs& args) { _contestants->Result = args; });
}

// Runs inside the event of a starting match and can't wait for anything. That is why PlayFixtures
// has both sides' knowledge loaded before it calls Play.
void ServerReplayController::PrepareAgents(const MatchStartingEventArgs& args)
{
    if (args.Match->IsReplay()) {
        return; // everybody does what he did
    }
    for (auto& [player, knowledge] :
         {std::pair(args.BottomCharacter, &_contestants->Bottom), std::pair(args.TopCharacter, &_contestants->Top)}) {
        PluginAI& agent = *player->Object().Get<PluginAI>();
        // Empty or refused knowledge gives way to the default. The slot is emptied too:
        // PlayFixtures later looks at it, and would otherwise save what the default agent learned
        // as the player's own.
        if (knowledge->IsEmpty() || !agent.LoadKnowledge(*knowledge)) {
            *knowledge = {};
            agent.LoadKnowledge(Grid::ACM().DefaultPlayerKnowledge());
        }
        agent.SetIsPlayingByKnowledge(true);
        // The player's own flags, with GraphAge added for both sides whatever he has chosen.
        agent.Habits = player->PlayerData().Agent.AcFlags | AIFlags::GraphAge;
        // Comes last, when knowledge and habits are in place, so the agent doesn't take command
        // without them.
        player->SetCommander(CommanderTypes::PluginAI);
    }
}

// For each open fixture: load knowledge, play, save the score, then the recording, then what was
// learned. The order matters, as the score is the one part whose failure ends the run.
Task<int> ServerReplayController::PlayFixtures(std::string label, std::filesystem::path statisticsFile)
{
    IBackend& backend = Grid::Backend();
    BackendLog::Send(LogEvent::server, "ServerPlayFixtures", "start");
    GetServerPlayFixturesRequest question{label};
    Task<ResponseMessage<Json>> asking = backend.SendRequestAsync(question);
    ResponseMessage<Json> answer = co_await asking;
    CheckAnswer(answer);
    PlayerData service;
    // This PlayerData is nobody's: it just serves to parse the league out of the answer.
    service.ParseLeague(answer.Data, GameData::Instance());
    std::shared_ptr<League> league = service.CurrentLeague;
    BackendLog::Send(LogEvent::server, "ServerPlayFixtures", "end");
    BackendLog::Send(LogEvent::server, "WaitGame", "Start");

    ServerSimulationStatistics statistics;
    // Without a league the list is empty and the result is 0. The conditional makes a copy of the
    // vector, but its pointers are shared, so scores and `done` still reach the league's own
    // fixtures.
    for (const std::shared_ptr<LeagueFixtures>& fixture :
         league ? league->Fixtures : std::vector<std::shared_ptr<LeagueFixtures>>()) {
        if (fixture->done) {
            continue;
        }
        auto match = std::make_shared<MatchInfo>();
        match->Type = MatchTypes::Server;
        match->PlayerData = league->FindPlayerData(fixture->playerID_0);
        match->OpponentData = league->FindPlayerData(fixture->playerID_1);
        // The clock's milliseconds cut to 32 bits, so the seed may be negative. It is logged below
        // together with the fixture.
        match->RngSeed = static_cast<int32_t>(Time::UtcMilliseconds());
        // Such a fixture isn't marked done and doesn't count in the statistics.
        if (!match->PlayerData || !match->OpponentData) {
            ReportMissingPlayer(*league, *fixture, *match);
            continue;
        }
        match->SetLocation(Lawn());
        // Asked of the first player alone: nothing is saved for the second one's agent. The answer
        // is kept because it decides twice, on loading the logs before the match and on saving
        // after it.
        bool isKnowledgeSaved = Has(match->PlayerData->Agent.AcFlags, AIFlags::SaveKnowledge);
        BackendLog::Send(LogEvent::server, "AC", "start");
        Task<KnowledgeData> bottom = KnowledgeOf(match->PlayerData->Agent);
        _contestants->Bottom = co_await bottom;
        Task<KnowledgeData> top = KnowledgeOf(match->OpponentData->Agent);
        _contestants->Top = co_await top;
        if (isKnowledgeSaved) {
            Task<> logs = LoadLogs(match->PlayerData->Agent);
            co_await logs;
        }
        BackendLog::Send(LogEvent::server, "AC", "end");

        Log::Write(LogCategory::Match, "Start simulation of fixture {0}, seed {1}", fixture->id, match->RngSeed);
        BackendLog::Send(LogEvent::server, "Game", "Start " + fixture->id);
        MatchWorld::Play(match);
        // The match goes on frame by frame, so this coroutine has to give way until Judge says
        // that it is over.
        while (Grid::JDG()->IsMatchPlaying()) {
            co_await NextFrame();
        }
        // The listener for the end has filled the result by now. Reaching the limit is only
        // reported; the score is saved like others.
        if (_contestants->Result.IsMatchTimeLimitReached) {
            Grid::BugReporter().SendAutoReport("Match Time Limit Reached");
        }
        // A reference to Judge's own statistics, read until the end of this round. No other match
        // may start before `statistics.Add` below.
        const MatchStatisticsData& result = *Grid::JDG()->MatchStatistics();
        fixture->score_0 = result.BottomPlayer.Points;
        fixture->score_1 = result.TopPlayer.Points;
        Task<ResponseMessage<SaveMatchResponse>> saving = backend.SendRequestAsync<SaveMatchResponse>(
            RequestMessage(SavePlayedFixtureRequest(*match->PlayerData, *fixture, result)));
        ResponseMessage<SaveMatchResponse> saved = co_await saving;
        // A refused score throws here, before the fixture is marked done and before recording or
        // knowledge are touched.
        CheckAnswer(saved);
        BackendLog::Send(LogEvent::server, "EndMatch", Format("{0} : {1}", fixture->score_0, fixture->score_1));
        fixture->done = true;
        Task<> recording = SaveRecording(_contestants->Result, fixture);
        co_await recording;
        // The slot is empty if the player had no knowledge or the agent refused it. He then played
        // by the default, which must not be saved under his name.
        if (isKnowledgeSaved && !_contestants->Bottom.IsEmpty()) {
            // The agent is taken from the character of the finished match, since its knowledge now
            // includes what it learned there.
            const PluginAI& agent = *_contestants->Result.BottomCharacter->Object().Get<PluginAI>();
            Grid::ACLS().AddACLSEntry(agent.WatchedSteps(), RecordingOf(*fixture));
            Grid::RefLog().Add(agent.Agent().GetRefLog(), RecordingOf(*fixture));
            Task<> knowledge = SaveKnowledge(match->PlayerData, agent.GetKnowledgeData());
            co_await knowledge;
        }
        statistics.Add(*fixture, result);
        BackendLog::Send(LogEvent::server, "Game", "End " + fixture->id);
    }
    // Written once, after the loop. An exception on the way goes past this line, and the file
    // keeps the earlier totals.
    AddToFile(statisticsFile, statistics);
    co_return static_cast<int>(statistics.MatchCount);
}

// Replays recordings and counts serve by serve how many ran as before. The recorder's error
// controller collects the differences; this method decides when a serve is over and clears it for
// the next.
Task<RecordReplayStatistics> ServerReplayController::ReplayReports(int users, std::filesystem::path statisticsFile)
{
    using RecordLink = RecordReplayStatistics::RecordLink;
    JsonDictionary arguments;
    arguments["NumberOfUsers"] = users;
    Task<ResponseMessage<std::vector<RecordLink>>> asking =
        Grid::Backend().SendRequestAsync<std::vector<RecordLink>>(RequestMessage("UserReportRecordings", arguments));
    ResponseMessage<std::vector<RecordLink>> answer = co_await asking;
    CheckAnswer(answer);

    RecordReplayStatistics statistics;
    for (const RecordLink& link : answer.Data) {
        Task<std::shared_ptr<Record>> loading = Download(link.Link);
        std::shared_ptr<Record> record = co_await loading;
        // A recording that can't be loaded counts neither as replayed nor as failed.
        if (!record) {
            continue;
        }
        Log::Write(LogCategory::Recordings, "Simulate replay of {0}: {1}", link.AccountName, link.Link);
        // Every serve begins as it was recorded, so each is judged by itself.
        RecordErrorController& errors = Grid::GMR()->RecordErrorController;
        // The first call has no serve behind it and merely clears old errors; each later one
        // closes the serve before it. With 3 serves there are 3 events and the call after the
        // loop: 4 calls, 3 counted serves.
        bool hasServed = false;
        auto judge = [&] {
            if (std::exchange(hasServed, true)) {
                statistics.Add(link, errors);
            }
            // After the count, because Add reads the first difference from the same object.
            errors.ClearError();
        };
        // Subscribed before the start, so that the first serve is heard. It refers to `judge`, a
        // local of this round, and being declared later it is destroyed earlier.
        Subscription serves = Judge::NewServeStarted.Add([&judge](const NewServeEventArgs&) { judge(); });
        ReplayMatch::Start(record);
        while (Grid::JDG()->IsMatchPlaying()) {
            co_await NextFrame();
        }
        // No new serve follows the last one, so it is closed by hand. A recording without serves
        // adds nothing.
        judge();
    }
    Log::Write(LogCategory::Recordings, "{0}", statistics.ToString());
    // Unlike the file of PlayFixtures, this one holds a single run: nothing earlier is read or
    // added.
    Files::WriteText(statisticsFile, ToJson(statistics).Write());
    co_return statistics;
}

// Takes reports in batches, judges them one by one and sends each verdict before the next is
// begun.
Task<int> ServerReplayController::JudgeReportedMatches()
{
    int judged = 0;
    // Ends at an empty batch. This needs the server to stop handing out a match once its verdict
    // is saved; a failed save throws instead of asking again.
    for (;;) {
        RequestMessage next("GetReportedMatches", {{"Build", MatchBuild::Id()}});
        Task<ResponseMessage<Json>> asking = Grid::Backend().SendRequestAsync(std::move(next));
        ResponseMessage<Json> answer = co_await asking;
        CheckAnswer(answer);
        // `reports`, and `fields` below, point into `answer`, which therefore has to live until
        // the inner loop is through.
        const JsonList* reports = DictionaryReader::ReadList(ExpectDictionary(answer.Data), "Matches");
        // A missing list means the same as an empty one: nothing waits.
        if (!reports || reports->empty()) {
            co_return judged;
        }
        for (const Json& report : *reports) {
            const JsonDictionary& fields = ExpectDictionary(report);
            Task<MatchVerdict> judging = JudgeReport(report);
            MatchVerdict verdict = co_await judging;
            RequestMessage request("SaveVerdict", {{"PlayerID", *fields.Find("PlayerID")},
                                                   {"MatchID", *fields.Find("MatchID")},
                                                   {"IsConfirmed", verdict.IsConfirmed},
                                                   {"IsClear", verdict.IsClear},
                                                   {"Text", verdict.Text},
                                                   {"Build", MatchBuild::Id()}});
            Task<ResponseMessage<Json>> saving = Grid::Backend().SendRequestAsync(std::move(request));
            ResponseMessage<Json> saved = co_await saving;
            CheckAnswer(saved);
            // Counted after the server has accepted the verdict, so the result is the number of
            // saved ones.
            ++judged;
        }
    }
}

// Statistics.

void RecordReplayStatistics::Add(const RecordLink& link, const RecordErrorController& errors)
{
    // A serve goes into just one of the two counters: 20 serves of which 2 differ give 18 and 2.
    // Any recorded difference makes it a failure; the test of the ball's error is exact, without
    // tolerance.
    if (errors.FirstDifferentFrame()) {
        ++FailedReplayServesCount;
        // The ball still flew as it had, but somebody ran to it in another way.
        FailedAdjustmentCount += errors.FirstDiff().BallPositionError == 0.0f;
        // Keeps the link with the first difference, so that the recording can be found and played
        // again.
        ReplayFailLog.push_back({link, Format("Differs from step {0} on:\n{1}", *errors.FirstDifferentFrame(),
                                              errors.FirstDiff().ToString())});
    } else {
        ++TotalReplayedServesCount;
    }
}

std::string RecordReplayStatistics::ToString() const
{
    return Format("Total Serves: {0} Failed Replay Serves: {1}", TotalReplayedServesCount, FailedReplayServesCount);
}

void RecordReplayStatistics::Describe(Fields& fields)
{
    using Me = RecordReplayStatistics;
    fields("TotalReplayedServesCount", &Me::TotalReplayedServesCount)("FailedReplayServesCount",
                                                                      &Me::FailedReplayServesCount);
    fields("FailedAdjustmentCount", &Me::FailedAdjustmentCount)("ReplayFailLog", &Me::ReplayFailLog);
}

void RecordReplayStatistics::RecordLink::Describe(Fields& fields)
{
    fields("AccountName", &RecordLink::AccountName)("Link", &RecordLink::Link);
}

void RecordReplayStatistics::Failure::Describe(Fields& fields)
{
    // The member `Link` is described under the name "RecordLink".
    fields("RecordLink", &Failure::Link)("Log", &Failure::Log);
}

// Makes statistics of a single match and gives them to the other overload, so that sums, limits
// and averages are kept up in one place.
void ServerSimulationStatistics::Add(const LeagueFixtures& fixture, const MatchStatisticsData& match)
{
    auto shots = static_cast<float>(match.TotalBallHitsCount);
    ServerSimulationStatistics one;
    one.MatchCount = 1;
    one.BallHitCount = match.TotalBallHitsCount;
    one.ServesCount = match.TotalServeCount;
    one.ScoreCount = fixture.score_0 + fixture.score_1;
    // For a single match the most and the fewest shots are the same number. The merge below then
    // widens the range.
    one.MaxMatchShotCount = one.MinMatchShotCount = shots;
    Add(one);
}

void ServerSimulationStatistics::Add(const ServerSimulationStatistics& other)
{
    // Whole-number division, with 0 for a zero count: 7 hits in 2 matches give 3.
    auto share = [](int64_t sum, int64_t count) { return count == 0 ? 0 : sum / count; };
    MatchCount += other.MatchCount;
    BallHitCount += other.BallHitCount;
    ServesCount += other.ServesCount;
    ScoreCount += other.ScoreCount;
    MaxMatchShotCount = std::max(MaxMatchShotCount, other.MaxMatchShotCount);
    // The minimum starts at infinity, so the first match replaces it.
    MinMatchShotCount = std::min(MinMatchShotCount, other.MinMatchShotCount);
    // Made from the sums, which must be complete by here. Averaging the two averages would weigh a
    // run of 1 match like one of 100.
    AverageMatchBallHitCount = share(BallHitCount, MatchCount);
    AverageServesCount = share(ServesCount, MatchCount);
    AverageBallhitCountPerServe = share(BallHitCount, ServesCount);
    AverageScoreCount = share(ScoreCount, MatchCount);
}

// AddToFile reads back what was written by this description. A renamed entry would no longer fit
// the totals already on disk.
void ServerSimulationStatistics::Describe(Fields& fields)
{
    using Me = ServerSimulationStatistics;
    fields("MatchCount", &Me::MatchCount)("BallHitCount", &Me::BallHitCount)("ServesCount", &Me::ServesCount);
    fields("ScoreCount", &Me::ScoreCount)("MaxMatchShotCount", &Me::MaxMatchShotCount)("MinMatchShotCount",
                                                                                       &Me::MinMatchShotCount);
    fields("AverageMatchBallHitCount", &Me::AverageMatchBallHitCount)("AverageServesCount", &Me::AverageServesCount);
    fields("AverageBallhitCountPerServe", &Me::AverageBallhitCountPerServe)("AverageScoreCount",
                                                                            &Me::AverageScoreCount);
}

} // namespace Orvanne::Kestrune
