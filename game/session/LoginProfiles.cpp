#include "game/session/LoginProfiles.h"

#include "engine/data/JsonForm.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "game/core/Log.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/session/ISessionScreens.h"
#include "services/CloudKeyValueStorage.h"
#include "services/SecretStorage.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* IsAuthenticatedKey = "isauthenticated";
constexpr const char* UseAutoLoginKey = "use_auto_login";
constexpr const char* LoginKey = "email";
constexpr const char* PasswordKey = "pass";
constexpr const char* ServerKey = "server";
constexpr const char* AuthTypeKey = "authtype";
constexpr const char* SocialCheckTimeKey = "socialchecktime";
constexpr const char* SocialIdKey = "socialid";
constexpr const char* CloudKeyUser = "profile_user";
constexpr const char* CloudKeyLocal = "profile_local";

/// Old versions kept it among the settings.
std::string TakePassword()
{
    if (std::optional<std::string> old = UserPreferences::GetString(PasswordKey)) {
        if (!SecretStorage::Get(PasswordKey) && !old->empty()) {
            SecretStorage::Set(PasswordKey, *old);
        }
        UserPreferences::DeleteKey(PasswordKey);
        UserPreferences::Save();
    }
    return SecretStorage::Get(PasswordKey).value_or("");
}

void SaveFlag(const char* key, bool value)
{
    UserPreferences::SetBool(key, value);
    UserPreferences::Save();
}

} // namespace

std::optional<ProfileInfo> LoginProfiles::LoadLocal()
{
    ProfileInfo profile;
    profile.Login = UserPreferences::GetString(LoginKey, "");
    profile.Password = TakePassword();
    profile.ServerId = UserPreferences::GetInt(ServerKey, -1);
    profile.AuthType = UserPreferences::GetString(AuthTypeKey, "");
    profile.LastSocialCheckTimeTicks = UserPreferences::GetLong(SocialCheckTimeKey);
    profile.LastCheckedSocialId = UserPreferences::GetString(SocialIdKey, "");
    if (!BackendManager::GetServerInfo(profile.ServerId)) {
        return {};
    }
    if (profile.AuthType.empty() || !Grid::Backend().IsAuthTypeSupported(profile.AuthType)) {
        profile.AuthType.clear();
        if (profile.Login.empty() || profile.Password.empty()) {
            return {};
        }
    }
    return profile;
}

void LoginProfiles::SaveLocal(const ProfileInfo& profile)
{
    Log::Write(LogCategory::Session, "[Session] Save local profile {0}", profile.ToString());
    SecretStorage::Set(PasswordKey, profile.Password);
    UserPreferences::SetString(LoginKey, profile.Login);
    UserPreferences::SetInt(ServerKey, profile.ServerId);
    UserPreferences::SetString(AuthTypeKey, profile.AuthType);
    UserPreferences::SetLong(SocialCheckTimeKey, profile.LastSocialCheckTimeTicks);
    UserPreferences::SetString(SocialIdKey, profile.LastCheckedSocialId);
    UserPreferences::Save();
}

void LoginProfiles::DeleteLocal()
{
    for (const char* key :
         {IsAuthenticatedKey, LoginKey, PasswordKey, ServerKey, AuthTypeKey, SocialCheckTimeKey, SocialIdKey}) {
        UserPreferences::DeleteKey(key);
    }
    SecretStorage::Remove(PasswordKey);
    UserPreferences::Save();
}

std::optional<ProfileInfo> LoginProfiles::LoadCloud()
{
    CloudKeyValueStorage& cloud = CloudKeyValueStorage::Current();
    if (!cloud.IsSupported() || !cloud.IsEnabled() || cloud.GetBool(CloudKeyLocal, false)) {
        return {};
    }
    std::string login = cloud.GetString(CloudKeyUser, "");
    if (login.empty()) {
        return {};
    }
    // Names only: nobody's password is to be found there.
    ProfileInfo profile;
    profile.Login = login;
    return profile;
}

void LoginProfiles::SaveCloud(const ProfileInfo& profile)
{
    CloudKeyValueStorage& cloud = CloudKeyValueStorage::Current();
    if (cloud.IsSupported() && cloud.IsEnabled() && !cloud.GetBool(CloudKeyLocal, false)) {
        cloud.SetString(CloudKeyUser, profile.Login);
        bool isSynced = cloud.Sync();
        Log::Write(LogCategory::Session, "[Session] Sync of the cloud profile: {0}", isSynced ? "success" : "failure");
    }
}

ProfileInfo LoginProfiles::Default()
{
    ProfileInfo profile;
    profile.ServerId = BackendManager::ProdServerId;
    return profile; // the log-in makes the account of this installation
}

Task<LoginProfiles::Selection> LoginProfiles::Select()
{
    std::optional<ProfileInfo> cloud = LoadCloud();
    std::optional<ProfileInfo> local = LoadLocal();
    Selection selection;
    if (!cloud || !local || cloud->Login == local->Login) {
        selection.Profile = local ? *local : cloud ? *cloud : Default();
        co_return selection;
    }
    selection.Profile = *local;
    try {
        BackendManager::SetServer(local->ServerId);
        RequestMessage request("FindPlayersWithLogin", {{"FirstLogin", cloud->Login}, {"SecondLogin", local->Login}});
        Task<ResponseMessage<>> asking = Grid::Backend().SendRequestAsync(std::move(request));
        ResponseMessage<> answer = co_await asking;
        const JsonDictionary* names = answer.IsOk() ? answer.Data.AsDictionary() : nullptr;
        if (!names) {
            throw std::runtime_error(answer.ErrorMessage);
        }
        const Json* first = names->Find("FirstName");
        const Json* second = names->Find("SecondName");
        std::string cloudName = first ? ToText(*first) : "";
        std::string localName = second ? ToText(*second) : "";
        if (localName.empty()) {
            selection.Profile = *cloud;
        } else if (!cloudName.empty()) {
            Task<AccountLinkResult> choice = ISessionScreens::Current().AskForAccount(cloudName, localName);
            AccountLinkResult chosen = co_await choice;
            selection.KeepsCloud = chosen == AccountLinkResult::Cancel;
            if (chosen == AccountLinkResult::Switch) {
                selection.Profile = *cloud;
            }
        }
    } catch (const std::exception& error) {
        Log::Write(LogCategory::Session, "[Session] Account selection failed with exception: {0}", error.what());
        selection.KeepsCloud = true;
    }
    co_return selection;
}

bool LoginProfiles::NeedToCheckSocial(const ProfileInfo& profile, const std::string& socialId)
{
    constexpr int64_t ticksOfMillisecond = 10'000;
    constexpr int64_t daysToUnixTime = 719'162;
    constexpr int64_t delay = 7 * TimeUtility::DayLength;
    int64_t now = TimeUtility::UnixTimestampToLocal(TimeUtility::UnixTimeStampNow()).Milliseconds();
    int64_t last = profile.LastSocialCheckTimeTicks / ticksOfMillisecond - daysToUnixTime * TimeUtility::DayLength;
    return socialId != profile.LastCheckedSocialId || now > last + delay;
}

bool LoginProfiles::IsAutoLoginOn()
{
    return UserPreferences::GetBool(UseAutoLoginKey, true);
}
void LoginProfiles::SetIsAutoLoginOn(bool isOn)
{
    SaveFlag(UseAutoLoginKey, isOn);
}
bool LoginProfiles::IsAuthenticated()
{
    return UserPreferences::GetBool(IsAuthenticatedKey);
}
void LoginProfiles::SetIsAuthenticated(bool isAuthenticated)
{
    SaveFlag(IsAuthenticatedKey, isAuthenticated);
}

} // namespace Orvanne::Kestrune
