/*
 * Uploads a finished match's recording and then ties the uploaded file to its fixture on the
 * backend. Start checks its input and launches Run, which decides whether to send at all, waits
 * for the upload, registers the fixture with the local player and waits for the binding request.
 * Cancel can come during either wait, so Run looks at IsCompleted after each and leaves the final
 * status alone if it is set. Failures end up in the task's status, and the unexpected ones also in
 * a bug report.
 */
#include "game/replay/SaveRecordingTask.h"

#include "engine/data/Format.h"
#include "engine/runtime/Time.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IBackend.h"
#include "game/backend/MatchRequests.h"
#include "game/core/ConvertUtility.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/History.h"
#include "game/data/tables/ServerConfigFile.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/replay/Record.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

constexpr int RetryCount = 2;
constexpr int UploadTimeout = 60'000;
/// Of the client: what it records as animations can be shown by all later ones.
constexpr int32_t ReplayGameVersion = 98;

const char* CodeOf(MatchTypes type)
{
    switch (type) {
    case MatchTypes::League:
        return "L";
    case MatchTypes::Training:
        return "T";
    case MatchTypes::Friendly:
        return "F";
    case MatchTypes::Quick:
        return "Q";
    case MatchTypes::Tournament:
        return "R";
    // Other types have no letter and are sent with an empty one.
    default:
        return "";
    }
}

int32_t MatchesPlayed(const PlayerStatistics& statistics, MatchTypes type)
{
    switch (type) {
    case MatchTypes::League:
        return statistics.LeagueMatchesPlayed;
    case MatchTypes::Training:
        return statistics.TrainingMatchesPlayed;
    case MatchTypes::Friendly:
        return statistics.FriendlyMatchesPlayed;
    case MatchTypes::Quick:
        return statistics.QuickMatchesPlayed;
    case MatchTypes::Tournament:
        return statistics.TournamentMatchesPlayed;
    default:
        return 0;
    }
}

SaveRecordingForFixtureRequest RequestFor(const Record& record, const SaveRecordingTask::Match& match,
                                          const BackendFile& file)
{
    constexpr int32_t closeMatch = 3;
    const LeagueFixtures& fixture = *match.Fixture;
    SaveRecordingForFixtureRequest request;
    request.FixtureId = fixture.id;
    request.OpponentId = fixture.playerID_1;
    request.Recording = file.Ref();
    request.PlayerScore = fixture.score_0;
    request.OpponentScore = fixture.score_1;
    request.IsTieBreak = !record.Statistics->FullGame;
    request.HighlightRating = match.Rating;
    // Who was beaten clearly needn't see it.
    request.NoRecordingForOpponent =
        match.IsDevCompleted || fixture.score_1 < closeMatch || IMatchSession::Current().IsBotAccount();
    request.Format = static_cast<int32_t>(record.FormatMode);
    request.MatchType = CodeOf(record.MatchType);
    // Without a local player the three counts stay at their defaults, and the request is sent all
    // the same.
    if (std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer()) {
        request.TotalMatches = player->Statistics.MatchesPlayed();
        request.RatedMatches = player->Statistics.RatedMatchesPlayed();
        request.TheseMatches = MatchesPlayed(player->Statistics, record.MatchType);
    }
    // The local player is taken to be the one at the bottom.
    request.IsVictory = IsBottom(record.Statistics->WinSide());
    request.Platform = "A";
    return request;
}

void Register(const std::shared_ptr<LeagueFixtures>& fixture)
{
    if (std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer()) {
        PlayerDataUtility::RegisterLastMatch(*player, fixture);
    }
}

} // namespace

std::string SaveRecordingTask::NameFor(const MatchEndEventArgs& match)
{
    // Without a fixture the name ends in the underscore, so such matches of one type share a name.
    return EnumName(match.MatchType()) + "_" + (match.Fixture ? match.Fixture->id : std::string());
}

std::shared_ptr<SaveRecordingTask> SaveRecordingTask::Start(std::shared_ptr<const Record> record, Match match)
{
    // The first thing missing, in this order, is both reported and thrown, so no task exists for
    // bad input. Run can then use the record and the fixture without checks.
    if (!record || match.FileName.empty() || !match.Fixture) {
        const char* missing = !record                  ? "Recording can not be null"
                              : match.FileName.empty() ? "Recording file name can not be null"
                                                       : "Fixture can not be null";
        Grid::BugReporter().SendAutoReport(missing);
        throw std::invalid_argument(missing);
    }
    auto task = std::make_shared<SaveRecordingTask>();
    task->Run(std::move(record), std::move(match));
    return task;
}

// False when there was nothing left to cancel. Once the upload is through, a binding request on
// its way isn't called back; Run merely ignores its answer.
bool SaveRecordingTask::Cancel()
{
    if (IsCompleted()) {
        return false;
    }
    // Empty as long as Run hasn't started the upload.
    if (_upload) {
        _upload->Cancel();
    }
    SetCanceled();
    return true;
}

bool SaveRecordingTask::ShouldSendRecord(const Record& record, bool isDevCompleted, SaveRecordMode mode)
{
    constexpr int longestGoodMatch = 9; // points
    if (record.FormatMode == RecordFormatMode::Disabled) {
        return false;
    }
    std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
    // Without a local player the ordinary mode counts, and the server's setting decides.
    GameRecordMode wanted = player ? player->Settings.RecordMode : GameRecordMode::Animation;
    // These two modes overrule both the server's setting and isDevCompleted, but not a recording
    // whose format is Disabled.
    if (wanted == GameRecordMode::ActionFull || wanted == GameRecordMode::AnimationFull) {
        return true;
    }
    // With GoodOnly a match of 9 points in all is sent and one of 10 isn't.
    return !isDevCompleted && mode != SaveRecordMode::Disabled &&
           (mode != SaveRecordMode::GoodOnly || record.Score.TotalScore() <= longestGoodMatch);
}

// Takes both by value: the coroutine keeps them across its waits, when references to the caller's
// objects might already be dangling.
Task<> SaveRecordingTask::Run(std::shared_ptr<const Record> record, Match match)
{
    if (!ShouldSendRecord(*record, match.IsDevCompleted, BackendManager::Config().SaveRecordMode)) {
        // Not sending is no failure: whoever waits for the task sees it end normally.
        SetCompleted();
        co_return;
    }
    Log::Write(LogCategory::Recordings, "Start serialize recording {0} of {1} frames.", match.FileName,
               record->TotalFrameCount());
    _upload = SaveFileTask::Start(match.FileName, record->ToBytes(), RetryCount, UploadTimeout, match.CreationTime);
    // Read after ToBytes, so the time measured below is that of the upload and not of the
    // serializing.
    float start = Time::RealtimeSinceStartup();
    co_await _upload;
    if (IsCompleted()) {
        co_return; // nobody wants it any more
    }
    if (_upload->ErrorCode() != Kestrune::ErrorCode::NoError) {
        Log::Write(LogCategory::Recordings, "File saving failed {0}:'{1}'", _upload->ErrorCode(),
                   _upload->ErrorMessage());
        // Other errors only reach the log and the status.
        if (_upload->ErrorCode() == Kestrune::ErrorCode::UnknownError) {
            Grid::BugReporter().SendAutoReport("Recording upload failed",
                                               match.FileName + "\n" + _upload->ErrorMessage());
        }
        SetStatus(_upload->ErrorCode(), _upload->ErrorMessage());
        co_return;
    }
    // A reference into the upload's result, which stays alive because the task holds _upload.
    const BackendFile& file = _upload->Result();
    if (match.Fixture->Stats.IsCanceled || match.Fixture->id.empty()) {
        SetCompleted(); // it belongs to no match
        co_return;
    }
    float seconds = Time::RealtimeSinceStartup() - start;
    // The text has whole milliseconds and the number has seconds: 1.5 s is sent as "1500" and 1.5.
    BackendLog::Send(LogEvent::backendLatency, "SaveFileRecording", std::to_string(static_cast<int>(seconds * 1000.0f)),
                     seconds);
    // Only recordings of animations get an address and a version in the fixture. Both are set
    // before Register, so that the player's last match has them.
    if (record->FormatMode == RecordFormatMode::Animation) {
        match.Fixture->GameVersion = ReplayGameVersion;
        match.Fixture->replayUrl = file.Url;
    }
    // Doesn't wait for the binding, so the player has the match even if that fails.
    Register(match.Fixture);
    BackendLog::Send(LogEvent::fileReplay, "binding", ConvertUtility::XmlEscape(file.Name));

    SaveRecordingForFixtureRequest request = RequestFor(*record, match, file);
    auto binding = Grid::Backend().SendRequest(RequestMessage(request), RequestStrategy::Silent);
    co_await binding;
    if (IsCompleted()) {
        co_return;
    }
    Kestrune::ErrorCode code = binding->ErrorCode();
    if (code == Kestrune::ErrorCode::NoError) {
        Register(match.Fixture); // a profile that was on its way meanwhile doesn't know of it yet
    }
    BackendLog::Send(LogEvent::fileReplay, "complete", EnumName(code));
    // A lost connection or a timeout is nothing unusual, so it isn't reported; the caller still
    // learns of it from the status.
    bool isUnreached = code == Kestrune::ErrorCode::ConnectionError || code == Kestrune::ErrorCode::TimeOut;
    if (code != Kestrune::ErrorCode::NoError && !isUnreached) {
        Grid::BugReporter().SendAutoReport("Record binding failed", match.FileName + "\n" + binding->ErrorMessage());
    }
    // Ends the task in every case that gets this far, success included, as NoError is passed on
    // like any other code.
    SetStatus(code, binding->ErrorMessage());
}

} // namespace Orvanne::Kestrune
