/*
 * Sends requests to the server one at a time, and logs players in, out and into other services. A
 * request is stamped with a number and the time when it joins the queue, and a single working
 * coroutine runs the front one until the queue is empty or locked. Light requests are gathered and
 * go out as one batch ahead of the next ordinary request. A reset cancels what is queued and makes
 * the old worker stop by its round number. Calls about accounts go straight to the CloudClient,
 * past the queue.
 */
#include "game/backend/Backend.h"

#include "game/backend/BackendSdkUtility.h"
#include "game/backend/BatchRequest.h"
#include "game/backend/LoginTask.h"
#include "game/backend/ProfileInfo.h"
#include "game/backend/ServerClock.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/core/TimeUtility.h"
#include "services/IPushService.h"
#include "services/ISocialService.h"
#include "services/SecretStorage.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

namespace {

/// In a `catch`: what was thrown, as callers of the backend know it.
[[noreturn]] void ThrowAsBackendException()
{
    // Works only while an exception is being handled, since a bare throw without one ends the
    // program. Anything but a CloudError passes through unchanged, a TaskCanceled for example.
    try {
        throw;
    } catch (const CloudError& error) {
        throw BackendException(BackendSdkUtility::GetErrorCode(std::current_exception()), error.what());
    }
}

// Started without being awaited, so a failure ends here in the log. When no token comes, nothing
// is saved.
Task<> SaveInstallation()
{
    std::string token;
    try {
        Task<std::string> asked = IPushService::Current().Token();
        token = co_await asked;
        co_await CloudClient::Current().SaveInstallation(token);
    } catch (const std::exception& error) {
        Log::Write(LogCategory::Session, "The installation was not saved: {0}", error.what());
    }
}

Task<> EndSession()
{
    try {
        co_await CloudClient::Current().LogOut();
    } catch (const std::exception& error) {
        Log::Write(LogCategory::Session, "The server doesn't know of the log-out: {0}", error.what());
    }
}

} // namespace

void Backend::Enqueue(std::shared_ptr<BaseCloudRequestTask> task)
{
    // The gathered reports join the queue first, so the server gets them before the call that
    // followed them.
    SendBatchedRequests();
    Append(std::move(task));
}

std::shared_ptr<INetworkTask> Backend::SendLightRequestAsync(RequestMessage request)
{
    // Nothing is sent yet: the request waits for the next Enqueue or SendBatchedRequests. The list
    // and the caller share it.
    return _lightRequests.emplace_back(std::make_shared<LightRequest>(std::move(request)));
}

void Backend::SendBatchedRequests()
{
    if (!_lightRequests.empty()) {
        // The list is emptied before Append, which can start work at once; a report made meanwhile
        // belongs to the next batch.
        auto batch = std::make_shared<BatchRequest>(std::exchange(_lightRequests, {}));
        batch->EndReports();
        Append(std::move(batch));
    }
}

void Backend::Append(std::shared_ptr<BaseCloudRequestTask> task)
{
    task->_request.Stamp(_requestNumber, PlayerId, TimeUtility::UnixTimeStampNow(), ServerTimestamp());
    // The number moves on only if the request took it. With 4 as the next number, a request
    // stamped 4 makes it 5, while one that has kept the number 2 leaves it at 4.
    _requestNumber += task->_request.RequestId == _requestNumber;
    // Copied before the task is moved into the queue; afterwards the pointer is empty.
    _lastRequest = task->Request();
    _queue.push_back(std::move(task));
    Continue();
}

void Backend::Continue()
{
    // A worker that is under way finds the new task by itself. A second one would run the same
    // front task again.
    if (!_isWorking) {
        Work(_round);
    }
}

Task<> Backend::Work(int round)
{
    _isWorking = true;
    // Locks are looked at between calls, so a call already on its way runs to its end.
    while (!_queue.empty() && _locks == 0) {
        // Whoever asked goes on before the next call starts.
        Task<> run = _queue.front()->Run();
        co_await run;
        // After a reset the queue and the working flag belong to a newer worker. If round 0 wakes
        // when the count stands at 1, it leaves without touching either; popping here would throw
        // away somebody else's request.
        if (round != _round) {
            co_return;
        }
        // The task stays in front while it runs, so that HasRunningRequest and CancelableRequest
        // can find it.
        _queue.pop_front();
    }
    _isWorking = false;
}

bool Backend::HasRunningRequest() const
{
    // A queue with something in it is not enough: a finished task stays there until the worker
    // goes on.
    return std::any_of(_queue.begin(), _queue.end(), [](const auto& task) { return !task->IsCompleted(); });
}

std::shared_ptr<INetworkTask> Backend::CancelableRequest() const
{
    // Searched from the back, so the newest request that may be canceled is found, even if an
    // older one is running.
    auto last = std::find_if(_queue.rbegin(), _queue.rend(), [](const auto& task) {
        return !task->IsCompleted() && task->_strategy == RequestStrategy::AllowCancel;
    });
    return last == _queue.rend() ? nullptr : *last;
}

std::shared_ptr<void> Backend::LockRequestsQueue()
{
    ++_locks;
    // The pointer is null, yet its deleter runs when the last copy goes, so holders must not test
    // it to see whether they have a lock. With two locks, the first release takes the count from 2
    // to 1 and the second starts the work. The deleter also keeps the backend alive.
    return {nullptr, [self = shared_from_this()](void*) {
                if (--self->_locks == 0) {
                    self->Continue();
                }
            }};
}

void Backend::ResetState()
{
    // The round changes before anything is canceled, so a worker woken by Cancel already finds
    // itself outdated. Request numbers and locks carry on.
    ++_round;
    _isWorking = false;
    _lastRequest.reset();
    // The queue is emptied first, since whoever hears of the cancel may ask for something new,
    // which must not be canceled or upset this loop.
    for (const auto& task : std::exchange(_queue, {})) {
        task->Cancel();
    }
}

int64_t Backend::ServerTimestamp() const
{
    return ServerClock::Now();
}

void Backend::SetServer(const std::string& applicationId, const std::string& clientKey, const std::string& url)
{
    Log::Write(LogCategory::Session, "Server: {0}", url);
    CloudClient::Current().Connect(url, applicationId, clientKey);
    // After Connect, so that the installation is saved on the new server; not awaited.
    SaveInstallation();
}

std::string Backend::DefaultUserName() const
{
    return CloudClient::Current().InstallationId();
}

Task<ProfileInfo> Backend::LoginAsync(ProfileInfo profile)
{
    try {
        CloudClient& client = CloudClient::Current();
        if (profile.AuthType.empty()) {
            co_await client.LogIn(profile.Login, profile.Password);
        } else {
            co_await client.LogInWith(profile.AuthType);
            // One that this device alone knows; those of the player's other devices still hold.
            std::string password = SecretStorage::MakePassword();
            co_await client.SetPassword(password);
            // The profile takes the new password only after the server has accepted it.
            profile.Password = password;
        }
        // The server's name for the player replaces the one given, which is empty when a service
        // was used.
        profile.Login = client.CurrentUser() ? client.CurrentUser()->Name : std::string();
        co_return profile;
    } catch (...) {
        ThrowAsBackendException();
    }
}

Task<> Backend::LogoutAsync()
{
    if (CloudClient::Current().CurrentUser()) {
        EndSession(); // here at once, on the server when it can be reached
    }
    return CompletedTask<void>();
}

Task<bool> Backend::CheckSessionAsync(ProfileInfo profile)
{
    // Another social account on the device settles it without asking about the session.
    if (IsSocialChanged("gpgames", Grid::Social().UserId())) {
        return CompletedTask<bool>(false);
    }
    return LoginTask::IsSessionActive(std::move(profile.Login));
}

bool Backend::IsLinked(const std::string& authType) const
{
    const CloudUser* user = CloudClient::Current().CurrentUser();
    return user && user->Links.contains(authType);
}

bool Backend::IsSocialChanged(const std::string& authType, const std::string& socialId) const
{
    // An unknown id or a missing link is no change. With a1 linked, a2 gives true and an empty id
    // gives false. A link without a readable id counts as changed.
    if (socialId.empty() || !IsLinked(authType)) {
        return false;
    }
    const Json* id = CloudClient::Current().CurrentUser()->Links.at(authType).Find("id");
    return !id || !id->AsText() || *id->AsText() != socialId;
}

bool Backend::IsAuthTypeSupported(const std::string& authType) const
{
    return CloudClient::Current().IsServiceRegistered(authType);
}

Task<ErrorCode> Backend::LinkAsync(std::string authType)
{
    CloudClient& client = CloudClient::Current();
    auto rememberData = [&] {
        if (IsLinked(authType)) {
            _authData[authType] = client.CurrentUser()->Links.at(authType);
        }
    };
    std::exception_ptr error;
    try {
        co_await client.SyncUser();
        co_await client.Link(authType);
        rememberData();
        Log::Write(LogCategory::Session, "{0} is linked", authType);
        co_return ErrorCode::NoError;
    } catch (const TaskCanceled&) {
        // A player who backs out is no error: no report is sent and the link is left as it was.
        co_return ErrorCode::Canceled;
    } catch (...) {
        error = std::current_exception();
    }
    Log::Write(LogCategory::Session, "{0} is not linked: {1}", authType, MessageOf(error));
    Grid::BugReporter().SendExceptionAutoReport("LinkAsync", error, "");
    // Must come before ForgetLink, which takes away the link that this copies from.
    // GetLastAuthData can still give the data afterwards.
    rememberData();
    client.ForgetLink(authType);
    ErrorCode code = BackendSdkUtility::GetErrorCode(error);
    co_return code;
}

Task<> Backend::UnlinkAsync(std::string authType)
{
    try {
        co_await CloudClient::Current().SyncUser();
        co_await CloudClient::Current().Unlink(authType);
    } catch (...) {
        ThrowAsBackendException();
    }
}

JsonDictionary Backend::GetLastAuthData(const std::string& authType) const
{
    auto found = _authData.find(authType);
    return found == _authData.end() ? JsonDictionary() : found->second;
}

} // namespace Orvanne::Kestrune
