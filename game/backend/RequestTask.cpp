/*
 * Carries one request to the server and ends it as completed, failed or canceled. Run makes the
 * attempts: it awaits Call, which throws when an attempt fails or takes too long, and hands an
 * answer to ProcessResponse. That reads the envelope first and the data after it, then ends the
 * request through Fail or SetCompleted. Cancel can end the request while Run is waiting, so Run
 * looks at IsCompleted again once an attempt is over.
 */
#include "game/backend/RequestTask.h"

#include "engine/runtime/ProcessState.h"
#include "engine/runtime/Time.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/BackendManager.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/backend/IBackend.h"
#include "game/backend/IConnectionScreens.h"
#include "game/backend/RequestException.h"
#include "game/backend/ServerClock.h"
#include "game/core/DictionaryReader.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/terms/ErrorString.h"
#include "services/ICrashReporterService.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

namespace {

using Code = ErrorCode; // tasks have a member with that name

// Attempts in one round. After the last, the request fails or the player is asked.
constexpr int attemptLimit = 2;
// Milliseconds. The comparison is strict: 10'000 goes unreported, 10'001 does not.
constexpr int64_t longestUnreported = 10'000;

/// An answer, or no time left for one, or nobody who wants it any more.
struct AnswerOrTimeout final : Wait
{
    AnswerOrTimeout(const BaseCloudRequestTask& request, Task<Json> answer, int milliseconds)
        : request(request), answer(std::move(answer)),
          end(Time::RealtimeSinceStartup() + static_cast<float>(milliseconds) / 1000.0f)
    {
    }
    bool IsOver() override
    {
        // Looking at the request too lets a cancellation end the wait at once, not only when the
        // time is up.
        return answer.IsCompleted() || request.IsCompleted() || Time::RealtimeSinceStartup() >= end;
    }

    // Only a reference: the request has to outlive the wait.
    const BaseCloudRequestTask& request;
    Task<Json> answer;
    float end;
};

/// Those that pass by themselves, or when the player has made room.
bool IsPassing(ErrorCode code)
{
    return code == ErrorCode::ConnectionError || code == ErrorCode::ConnectionFailed || code == ErrorCode::TimeOut ||
           code == ErrorCode::NoFreeSpace;
}

/// Statuses that no caller can live with.
ErrorCode GetStatusErrorCode(ResponseStatus status)
{
    // Other statuses give NoError here. The request then completes, and the caller finds the
    // refusal in the envelope's Status.
    bool isFatal = status == ResponseStatus::ErrorUpdateRequired || status == ResponseStatus::NotEnoughMoney ||
                   status == ResponseStatus::BadTimeStamp;
    return isFatal ? ResponseStatusToErrorCode(status) : ErrorCode::NoError;
}

int64_t MillisecondsSince(float start)
{
    return std::llround((Time::RealtimeSinceStartup() - start) * 1000.0f);
}

void LogLatency(const std::string& function, int64_t milliseconds, int64_t elapsed)
{
    // The two times can differ: the first is the server's own when it told one, the second is what
    // passed here, in seconds. 2500 is sent as 2.5.
    BackendLog::Send(LogEvent::backendLatency, function, std::to_string(milliseconds),
                     static_cast<float>(elapsed) / 1000.0f);
}

} // namespace

BaseCloudRequestTask::BaseCloudRequestTask(RequestMessage request, RequestStrategy strategy)
    : _request(std::move(request)), _strategy(strategy)
{
}

// Returns false, and changes nothing, when the request has already ended. Otherwise the running
// attempt is told to stop and the request counts as canceled at once, without waiting for the
// attempt to wind up.
bool BaseCloudRequestTask::Cancel()
{
    if (IsCompleted()) {
        return false;
    }
    _attempt.request_stop();
    SetCanceled();
    return true;
}

std::map<std::string, BaseCloudRequestTask::StandIn>& BaseCloudRequestTask::StandIns()
{
    static ProcessState<std::map<std::string, StandIn>> standIns;
    return *standIns;
}

/// One attempt. Throws when it fails, or takes too long.
Task<Json> BaseCloudRequestTask::Call()
{
    if (auto standIn = StandIns().find(_request.Type()); standIn != StandIns().end()) {
        co_return standIn->second(_request.SerializeToDictionary());
    }
    // A new source for each attempt, so that the stop asked of one that timed out does not reach
    // the next.
    _attempt = CancellationSource();
    Task<Json> call =
        CloudClient::Current().Call(_request.Type(), _request.SerializeToDictionary(), _attempt.get_token());
    if (!call.IsCompleted()) {
        AnswerOrTimeout end(*this, call, _timeout);
        co_await end;
    }
    // Still no answer: the time is up, or the request was canceled. In the second case nobody sees
    // the exception, because Run checks IsCompleted before it looks at the error.
    if (!call.IsCompleted()) {
        _attempt.request_stop();
        throw TaskTimedOut();
    }
    co_return call.Result();
}

// Attempts come in rounds of two. After a failed round, Strict and AllowCancel requests with a
// passing error ask the player, and a yes starts another round; everything else ends the request.
// Each attempt sends the same stamped message.
Task<> BaseCloudRequestTask::Run()
{
    for (int attempt = 1; !IsCompleted(); ++attempt) {
        float start = Time::RealtimeSinceStartup();
        std::optional<Json> answer;
        std::exception_ptr error;
        try {
            Task<Json> call = Call();
            answer = co_await call;
        } catch (...) {
            // Kept for later, since C++ allows no co_await inside a catch block and the player may
            // have to be asked about this error.
            error = std::current_exception();
        }
        if (IsCompleted()) { // canceled meanwhile
            co_return;
        }
        // An ignored answer leaves `error` empty. That never reaches the code below that reads it,
        // because the first attempt is under the limit and goes on to the second.
        if (answer && !(attempt == 1 && BackendManager::IgnoresFirstAttempt())) {
            Grid::Backend().SetBadConnectionStatus(false);
            ProcessResponse(*answer, MillisecondsSince(start));
            co_return;
        }
        LogLatency(_request.Type(), MillisecondsSince(start), MillisecondsSince(start));
        if (attempt < attemptLimit) {
            Grid::Backend().SetBadConnectionStatus(true);
            _timeout = attempt == 1 ? MedTimeout : LongTimeout;
            BackendLog::Send(LogEvent::BackendRetry, "", std::to_string(attempt + 1));
            continue;
        }
        Grid::Backend().SetBadConnectionStatus(false);
        Code code = BackendSdkUtility::GetErrorCode(error);
        std::string message = MessageOf(error);
        // Silent requests never ask, and an error that does not pass by itself would only come
        // back on another try.
        if (_strategy == RequestStrategy::Silent || !IsPassing(code)) {
            Fail(code, message);
            co_return;
        }
        bool canCancel = _strategy == RequestStrategy::AllowCancel;
        Task<bool> asked = IConnectionScreens::Current().AskToRetry(code, message, canCancel);
        // A no counts as a cancellation, not as a failure, so no error message is shown for it.
        if (!co_await asked) {
            SetCanceled();
            co_return;
        }
        // The loop adds one, so the next round starts at attempt 1 and has both attempts again. If
        // the request was canceled while the question was open, the loop's condition ends it
        // instead.
        attempt = 0;
    }
}

void BaseCloudRequestTask::ProcessResponse(const Json& answer, int64_t elapsed)
{
    // Stored before anything is read, so that DumpBugInfo can show even an answer that turns out
    // unreadable.
    _rawResponse = answer;
    int64_t latency = elapsed;
    Code code = Code::NoError;
    std::string message;
    try {
        ReadEnvelope(answer);
        // The server's own time if it gave one. When the envelope cannot be read, the time
        // measured here stays.
        latency = _envelope.ExecutionTime.value_or(elapsed);
        code = GetStatusErrorCode(_envelope.Status);
        message = _envelope.ErrorMessage;
        if (code == Code::NoError) {
            // Without "Data" the reader gets a null, which CloudRequestTask takes as "keep the
            // defaults".
            const Json* data = answer.AsDictionary()->Find("Data");
            ReadData(data ? *data : Json());
        }
    } catch (const RequestException& error) {
        // This handler has to stand before the general one: RequestException is a std::exception
        // too, and its code would be lost to InvalidResponseFormat.
        code = error.ErrorCode();
        message = error.ErrorMessage();
    } catch (const std::exception& error) {
        code = Code::InvalidResponseFormat;
        message = std::string("Exception: ") + error.what() + "\nResponse: " + answer.Write();
    }

    LogLatency(_request.Type(), latency, elapsed);
    IBugReportService& reporter = Grid::BugReporter();
    if (code == Code::InvalidResponseFormat) {
        reporter.SendAutoReport("Unreadable answer to " + _request.Type(), message);
    } else if (code == Code::BadTimeStamp) {
        reporter.SendAutoReport("Bad timestamp for " + _request.Type(), DumpBugInfo());
    } else if (code == Code::NoError && latency > longestUnreported) {
        reporter.SendAutoReport("Long request", Format("Request {0} : {1} ms", _request.Type(), latency));
    }
    // Messages that came with a failed answer are not passed on.
    if (code != Code::NoError) {
        Fail(code, message);
        return;
    }
    if (!_envelope.RawMessages.empty()) {
        // Listeners get the news before the request counts as completed.
        IBackend::MessagesReceived_E.Invoke(_envelope.RawMessages, false);
    }
    SetCompleted();
}

// Fills the envelope and sets the server clock. It throws on a null answer, which ProcessResponse
// turns into a failure.
void BaseCloudRequestTask::ReadEnvelope(const Json& answer)
{
    if (answer.IsNull()) {
        throw RequestException(Code::InvalidResponseFormat, ErrorString::ResponseIsNull);
    }
    const JsonDictionary& keys = ExpectDictionary(answer);
    _envelope.RequestId = DictionaryReader::ReadInt(keys, "ReqID");
    _envelope.Status = DictionaryReader::ReadEnum<ResponseStatus>(keys, "Status");
    _envelope.ExecutionTime = DictionaryReader::ReadNullableLong(keys, "ET");
    _envelope.Type = DictionaryReader::ReadString(keys, "Type");
    _envelope.ErrorMessage = DictionaryReader::ReadString(keys, "Mess");
    _envelope.ServerTime = DictionaryReader::ReadLong(keys, "ST");
    if (const JsonList* messages = DictionaryReader::ReadList(keys, "Messages")) {
        for (const Json& message : *messages) {
            // An entry that is not a dictionary is skipped, and the rest of the answer still
            // counts.
            if (const JsonDictionary* fields = message.AsDictionary()) {
                _envelope.RawMessages.push_back(*fields);
            }
        }
    }
    // The server did this work at an earlier attempt, so for the caller it is a success. This has
    // to happen before ProcessResponse judges the status.
    if (_envelope.Status == ResponseStatus::Duplicated) {
        _envelope.Status = ResponseStatus::Ok;
    }
    // A time of 0 is not taken over, as it would put the clock back to 1970.
    if (_envelope.ServerTime != 0) {
        ServerClock::Set(_envelope.ServerTime);
    }
}

void BaseCloudRequestTask::Fail(Code code, const std::string& message)
{
    // A request that has ended keeps its first outcome.
    if (IsCompleted()) {
        return;
    }
    std::string failure = Format("Request '{0}' failed with code: {1}", _request.Type(), code);
    Log::Write(LogCategory::Session, "{0}", failure);
    ICrashReporterService::Current().Log(failure);
    // Has to come before the check of IsFaulted, which asks for the state that this sets.
    SetStatus(code, message);
    if (_strategy == RequestStrategy::Strict && IsFaulted()) {
        IConnectionScreens::Current().ShowErrorMessage(code, message);
    }
}

std::string BaseCloudRequestTask::DumpBugInfo() const
{
    return "Request:\n" + Json(_request.SerializeToDictionary()).Write() + "\nResponse\n" + _rawResponse.Write() + "\n";
}

} // namespace Orvanne::Kestrune
