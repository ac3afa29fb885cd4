/*
 * Declares the Facebook service for devices where the network can be used. Being logged in isn't
 * stored: it follows from the library's user id, so it changes by itself when that id becomes
 * empty.
 */
#pragma once

#include "game/backend/IFacebookService.h"

namespace Orvanne::Kestrune {

/// For a device that has the network's library (`ISocialNetwork`).
class FacebookMobileService final : public IFacebookService
{
public:
    bool IsSupportedPlatform() const override { return true; }
    bool IsLoggedIn() const override { return !CurrentUserId().empty(); }
    std::string CurrentUserId() const override;
    void Logout() override;
    void OnAppResume() override;
    bool IsLinked() const override;
    Task<std::vector<IngameFriendInfo>> GetFriendsAsync() override;
    void LogAppEvent(std::string_view eventName, std::optional<float> value, const JsonDictionary& parameters) override;
};

} // namespace Orvanne::Kestrune
