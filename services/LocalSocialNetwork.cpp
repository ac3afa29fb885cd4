/*
 * Plays a social network out of files: friends and portraits come from the data folder, and being
 * logged in means that `SecretStorage` holds an account. `LogIn` puts the installation's id there,
 * `UserId` reads it and `LogOut` removes it.
 */
#include "services/LocalSocialNetwork.h"

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "services/LocalEvents.h"
#include "services/SecretStorage.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

namespace {

/// The account that is logged in, also after a restart.
constexpr const char* account = "network.account";

} // namespace

std::filesystem::path LocalSocialNetwork::FriendsFile()
{
    return Folders::Data() / "friends.json";
}

std::string LocalSocialNetwork::UserId() const
{
    return SecretStorage::Get(account).value_or("");
}

Task<JsonDictionary> LocalSocialNetwork::LogIn()
{
    SecretStorage::Set(account, CloudClient::Current().InstallationId());
    // `UserId` reads what the line above has stored; the other way round, a first login would
    // prove an empty id.
    JsonDictionary proof{{"id", UserId()}};
    return CompletedTask<JsonDictionary>(std::move(proof));
}

void LocalSocialNetwork::LogOut()
{
    SecretStorage::Remove(account);
}

Task<JsonDictionary> LocalSocialNetwork::LoadFriends()
{
    auto known = Files::ReadText(FriendsFile());
    // The file is the bare list, so it is wrapped in "data" here. Without a file the list is
    // empty.
    JsonDictionary people{{"data", known ? Json::Parse(*known) : Json(JsonList())}};
    JsonDictionary me{{"id", UserId()}, {"name", ""}, {"friends", std::move(people)}};
    return CompletedTask<JsonDictionary>(std::move(me));
}

Task<Picture> LocalSocialNetwork::LoadPortrait(std::string userId)
{
    // "../x" becomes "x.png".
    std::string file = std::filesystem::path(userId + ".png").filename(); // no way to another folder
    auto bytes = Files::Read(Folders::Data() / "friends" / file);
    // A friend without an image file gets a default `Picture`, not a failed task.
    return CompletedTask<Picture>(bytes ? Picture::Decode(*bytes) : Picture());
}

void LocalSocialNetwork::LogEvent(std::string_view name, const JsonDictionary& parameters)
{
    LocalEvents::Write("network", name, parameters);
}

} // namespace Orvanne::Kestrune
