#include "game/session/AccountLinks.h"

#include "engine/runtime/Time.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/backend/BackendException.h"
#include "game/backend/IBackend.h"
#include "game/backend/ProfileRequests.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/core/TimeUtility.h"
#include "game/player/AccountCommands.h"
#include "game/session/ISessionScreens.h"
#include "game/session/LoginProfiles.h"
#include "services/ISocialService.h"

namespace Orvanne::Kestrune {

namespace {

using Code = ErrorCode;

/// He was asked, or need not be: not again for a week.
Code Decline(ProfileInfo& profile, const std::string& socialId)
{
    constexpr int64_t ticksOfMillisecond = 10'000;
    constexpr int64_t daysToUnixTime = 719'162;
    int64_t now = TimeUtility::UnixTimestampToLocal(TimeUtility::UnixTimeStampNow()).Milliseconds();
    profile.LastSocialCheckTimeTicks = (now + daysToUnixTime * TimeUtility::DayLength) * ticksOfMillisecond;
    profile.LastCheckedSocialId = socialId;
    profile.AuthType.clear();
    return Code::Canceled;
}

Task<Code> Link(ProfileInfo& profile)
{
    IBackend& backend = Grid::Backend();
    std::string socialId = Grid::Social().UserId();
    FindLinkedPlayerRequest question{AccountLinks::Platform, socialId};
    Task<ResponseMessage<FindLinkedPlayerResponse>> asking = backend.SendRequestAsync(question);
    ResponseMessage<FindLinkedPlayerResponse> answer = co_await asking;
    if (!answer.IsOk()) {
        throw BackendException(answer.Status, answer.ErrorMessage); // he could lose a player that nobody told of
    }
    FindLinkedPlayerResponse players = answer.Data;

    if (backend.IsSocialChanged(AccountLinks::Platform, socialId) && players.CurrentName.empty()) {
        if (!LoginProfiles::NeedToCheckSocial(profile, socialId)) {
            co_return Decline(profile, socialId);
        }
        Task<bool> answering = ISessionScreens::Current().AskToLink(Grid::Social().UserName());
        bool isWanted = co_await answering;
        AnalyticsSystem::LogAppEvent("NewSocialAccount", {{"value", isWanted ? 1 : 0}});
        if (!isWanted) {
            co_return Decline(profile, socialId);
        }
    }
    Task<Code> linking = backend.LinkAsync(AccountLinks::Platform);
    Code code = co_await linking;
    if (code == Code::NoError) {
        profile.AuthType.clear(); // from now on his name and password do
    }
    if (code != Code::AccountAlreadyLinked) {
        co_return code;
    }

    AccountLinkResult choice = AccountLinkResult::Switch; // who has no player yet has nothing to lose
    if (!players.CurrentName.empty()) {
        Task<AccountLinkResult> choosing = ISessionScreens::Current().AskForLinkedAccount(
            AccountLinks::Platform, players.LinkedName, players.CurrentName);
        choice = co_await choosing;
        AnalyticsSystem::LogAppEvent("SwitchPlatformAccount", {{"value", choice == AccountLinkResult::Switch ? 0 : 1}});
    }
    if (choice == AccountLinkResult::Keep) {
        Task<Code> keeping = AccountLinks::KeepCurrentAccount(AccountLinks::Platform);
        co_return co_await keeping;
    }
    if (choice == AccountLinkResult::Switch) {
        Task<ProfileInfo> switching = AccountLinks::SwitchToExistedAccount(AccountLinks::Platform, profile.ServerId);
        profile = co_await switching;
        co_return Code::NoError;
    }
    co_return Code::Canceled;
}

} // namespace

Task<ErrorCode> AccountLinks::AutoLink(ProfileInfo& profile)
{
    IBackend& backend = Grid::Backend();
    if (!Grid::Social().IsAuthenticated() || !backend.IsAuthTypeSupported(Platform)) {
        co_return Code::Canceled;
    }
    if (backend.IsLinked(Platform) && !backend.IsSocialChanged(Platform, Grid::Social().UserId())) {
        Log::Write(LogCategory::Session, "[Session] Account is linked.");
        co_return Code::NoError;
    }
    std::exception_ptr failure;
    try {
        Task<Code> linking = Link(profile);
        co_return co_await linking;
    } catch (const TaskCanceled&) {
        Log::Write(LogCategory::Session, "[Session] Auto-link cancelled.");
        co_return Code::Canceled;
    } catch (...) {
        failure = std::current_exception();
    }
    Log::Write(LogCategory::Session, "[Session] Auto-link failed: {0}", MessageOf(failure));
    Grid::BugReporter().SendExceptionAutoReport("Auto-link", failure, "");
    co_return Code::Canceled;
}

Task<ErrorCode> AccountLinks::KeepCurrentAccount(std::string authType)
{
    Log::Write(LogCategory::Session, "[Session] Keep current {0} account", authType);
    IBackend& backend = Grid::Backend();
    RequestMessage request("UnlinkOldUser", {{"AuthType", authType}, {"AuthData", backend.GetLastAuthData(authType)}});
    Task<ResponseMessage<>> unlinking = backend.SendRequestAsync(std::move(request));
    co_await unlinking;
    Task<Code> linking = Commands::LinkAccount(authType);
    co_return co_await linking;
}

Task<ProfileInfo> AccountLinks::SwitchToExistedAccount(std::string authType, int server)
{
    Log::Write(LogCategory::Session, "[Session] Switch to existed account");
    Task<> leaving = Grid::Backend().LogoutAsync();
    co_await leaving;
    LoginProfiles::SetIsAuthenticated(false);
    LoginProfiles::SetIsAutoLoginOn(true);
    ProfileInfo wanted;
    wanted.ServerId = server;
    wanted.AuthType = std::move(authType);
    Task<ProfileInfo> entering = Grid::Backend().LoginAsync(wanted);
    ProfileInfo entered = co_await entering;
    LoginProfiles::SetIsAuthenticated(true);
    co_return entered;
}

} // namespace Orvanne::Kestrune
