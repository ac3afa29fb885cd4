/*
 * Puts the local game service and the local social network in place, and tells `CloudClient` how
 * to sign in to three services. All of it depends on the friends file: without it `Start` changes
 * nothing. The sign-ins lead to the installation's id, so one installation is the same person in
 * each service.
 */
#include "services/LocalPlatform.h"

#include "services/LocalEvents.h"
#include "services/LocalSocialNetwork.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

void LocalPlatform::Start()
{
    if (!std::filesystem::exists(LocalSocialNetwork::FriendsFile())) {
        return;
    }
    SetCurrent(std::make_shared<LocalPlatform>());
    ISocialNetwork::SetCurrent(std::make_shared<LocalSocialNetwork>());
    // The network is looked up when somebody signs in, not now, so a later `SetCurrent` counts
    // here too.
    CloudClient::Current().RegisterService("facebook", [] { return ISocialNetwork::Current().LogIn(); });
    for (const char* service : {"gpgames", "apple"}) {
        CloudClient::Current().RegisterService(service, [] {
            JsonDictionary account{{"id", CloudClient::Current().InstallationId()}};
            return CompletedTask<JsonDictionary>(std::move(account));
        });
    }
}

// Empty text stands for success. From here on `IsAuthenticated` is true, and nothing in this class
// takes it back.
Task<std::string> LocalPlatform::AuthenticateAsync()
{
    _isAuthenticated = true;
    return CompletedTask<std::string>(std::string());
}

std::string LocalPlatform::UserId() const
{
    return CloudClient::Current().InstallationId();
}

void LocalPlatform::ReportEloRating(int rating)
{
    LocalEvents::Write("platform", "rating", {{"rating", rating}});
}

Task<bool> LocalPlatform::ReportAchievementAsync(std::string_view achievement, double progress, double targetProgress)
{
    LocalEvents::Write("platform", "achievement",
                       {{"id", achievement}, {"progress", progress}, {"target", targetProgress}});
    return CompletedTask<bool>(true);
}

} // namespace Orvanne::Kestrune
