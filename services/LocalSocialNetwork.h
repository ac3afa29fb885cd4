#pragma once

#include "services/ISocialNetwork.h"

namespace Orvanne::Kestrune {

/// A network in which this installation has an account, for a server that believes it. Whom he knows there stands in
/// "friends.json" among the player's data, as [{ "id": …, "name": … }]; ids are those of other installations. How they
/// look, in "friends/ID.png".
class LocalSocialNetwork final : public ISocialNetwork
{
public:
    static std::filesystem::path FriendsFile();

    bool IsThere() const override { return true; }
    std::string UserId() const override;
    Task<JsonDictionary> LogIn() override;
    void LogOut() override;
    Task<JsonDictionary> LoadFriends() override;
    Task<Picture> LoadPortrait(std::string userId) override;
    void LogEvent(std::string_view name, const JsonDictionary& parameters) override;
};

} // namespace Orvanne::Kestrune
