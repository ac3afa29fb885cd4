/*
 * Finds an account for the player in a fixed order: the session that is still there, the service,
 * the stored name and password, and last the installation's own account. The profile travels by
 * reference through these steps, and whichever succeeds leaves in it the account that was entered,
 * which `Run` then gives as the result. Failures travel as error codes, because the next step is
 * chosen by them.
 */
#include "game/backend/LoginTask.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/backend/BackendManager.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/backend/IBackend.h"
#include "game/backend/IFacebookService.h"
#include "game/backend/ReportMail.h"
#include "game/core/Grid.h"
#include "game/core/Log.h"
#include "game/core/SystemUtility.h"
#include "services/SecretStorage.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

namespace {

/// Of the installation's own account.
std::string DefaultPassword()
{
    constexpr const char* key = "default-password";
    std::optional<std::string> password = SecretStorage::Get(key);
    if (!password) {
        password = SecretStorage::MakePassword();
        // Kept before anyone signs up with it, so that the next start can enter the same account.
        SecretStorage::Keep(key, *password);
    }
    return *password;
}

/// How it went, without an exception.
Task<ErrorCode> CodeOf(Task<> work, std::string* reason = nullptr)
{
    // Turns the exception into a code that callers can branch on. `reason` is written only on
    // failure, so after a success it may still hold an older text.
    try {
        co_await work;
        co_return ErrorCode::NoError;
    } catch (const std::exception& error) {
        Log::Write(LogCategory::Session, "[Session] Failed: {0}", error.what());
        if (reason) {
            *reason = error.what();
        }
        co_return BackendSdkUtility::GetErrorCode(std::current_exception());
    }
}

} // namespace

std::shared_ptr<LoginTask> LoginTask::Start(ProfileInfo profile)
{
    auto task = std::make_shared<LoginTask>();
    task->Run(std::move(profile));
    return task;
}

// The profile lives in this coroutine's frame, which is why the steps may take it by reference.
// `Start` drops the returned task, so an exception must end in the status here, including the
// `TaskCanceled` that `IsSessionActive` passes on.
Task<> LoginTask::Run(ProfileInfo profile)
{
    try {
        Code code = co_await LogIn(profile);
        if (code == Code::NoError) {
            SetCompleted(std::move(profile));
        } else {
            SetStatus(code, _reason);
        }
    } catch (...) {
        SetFaulted(std::current_exception()); // nobody waits for ever
    }
}

Task<ErrorCode> LoginTask::LogIn(ProfileInfo& profile)
{
    BackendManager::SetServer(profile.ServerId);
    if (co_await IsSessionActive(profile.Login)) {
        co_return Code::NoError;
    }
    if (!profile.AuthType.empty()) {
        Code code = co_await LogInWithService(profile);
        if (code == Code::NoError) {
            co_return code;
        }
        Log::Write(LogCategory::Session, "[Session] Login failed: {0}", code);
    }
    co_return co_await LogInWithCredentials(profile);
}

/// A server that can't be asked right now has not ended the session.
Task<bool> LoginTask::IsSessionActive(std::string login)
{
    const CloudUser* user = CloudClient::Current().CurrentUser();
    if (!user) {
        co_return false;
    }
    if (user->Name != login) {
        Log::Write(LogCategory::Session, "[Session] login mismatch. Logout");
        CodeOf(CloudClient::Current().LogOut()); // here at once
        co_return false;
    }
    Task<Json> ping = CloudClient::Current().Call("Ping", {});
    try {
        co_await ping;
        co_return true;
    } catch (const TaskCanceled&) {
        throw; // the game ends
    } catch (const std::exception& error) {
        Log::Write(LogCategory::Session, "[Session] The session is not confirmed: {0}", error.what());
        // Only a token that the server rejects counts as the end. With `ConnectionFailed` this
        // gives true and `LogIn` finishes without an error; with `InvalidSessionToken` it goes on
        // to the service or the password.
        co_return BackendSdkUtility::GetErrorCode(std::current_exception()) != Code::InvalidSessionToken;
    }
}

Task<ErrorCode> LoginTask::LogInWithService(ProfileInfo& profile)
{
    try {
        // Taken into a local first: if the service fails, `profile` still has the login and
        // password that `LogInWithCredentials` tries next.
        ProfileInfo entered = co_await Grid::Backend().LoginAsync(profile);
        profile = std::move(entered);
        co_return Code::NoError;
    } catch (...) {
        co_return BackendSdkUtility::GetErrorCode(std::current_exception());
    }
}

Task<ErrorCode> LoginTask::LogInWithCredentials(ProfileInfo& profile)
{
    if (profile.Login.empty() || profile.Password.empty()) {
        co_return co_await LogInToDefaultAccount(profile);
    }
    Code code = co_await LogInAs(profile.Login, profile.Password);
    // `ObjectNotFound` does not tell an unknown name from a wrong password. Signing up does: it
    // either creates the account or answers `UsernameTaken`. Other errors, such as a lost
    // connection, go back as they are, so that a bad network doesn't move the player into another
    // account.
    if (code != Code::ObjectNotFound) {
        co_return code;
    }
    code = co_await SignUpAs(profile.Login, profile.Password);
    if (code != Code::UsernameTaken) {
        co_return code;
    }
    // The account exists and the password doesn't fit: the player goes on in the installation's own one.
    _isPasswordRefused = true;
    ReportMail::Send("Login error",
                     std::string("A stored password no longer fits. Platform: ") + SystemUtility::PlatformType());
    co_return co_await LogInToDefaultAccount(profile);
}

Task<ErrorCode> LoginTask::LogInToDefaultAccount(ProfileInfo& profile)
{
    // Overwrites what the caller asked for, since the result must name the account that was really
    // entered.
    profile.AuthType.clear();
    profile.Login = Grid::Backend().DefaultUserName();
    profile.Password = DefaultPassword();
    Code code = co_await LogInAs(profile.Login, profile.Password);
    // No such account yet, as on the first start: it is made now, and only this sign-up is
    // reported as a registration.
    if (code == Code::ObjectNotFound) {
        code = co_await SignUpAs(profile.Login, profile.Password);
        if (code == Code::NoError) {
            AnalyticsHelper::CompleteRegistration(profile);
        }
    }
    co_return code;
}

Task<ErrorCode> LoginTask::LogInAs(std::string login, std::string password)
{
    // Whoever was there before leaves first, both at the social network and at the server.
    if (Grid::Facebook().IsLoggedIn()) {
        Grid::Facebook().Logout();
    }
    if (CloudClient::Current().CurrentUser()) {
        CodeOf(CloudClient::Current().LogOut());
    }
    Log::Write(LogCategory::Session, "[Session] Start login");
    co_return co_await CodeOf(CloudClient::Current().LogIn(login, password), &_reason);
}

Task<ErrorCode> LoginTask::SignUpAs(std::string login, std::string password)
{
    Log::Write(LogCategory::Session, "[Session] Sign-up");
    return CodeOf(CloudClient::Current().SignUp(login, password), &_reason);
}

} // namespace Orvanne::Kestrune
