#pragma once

#include "services/ISocialService.h"

namespace Orvanne::Kestrune {

/// A platform's game service and sign-in where there are none outside: the account is that of this installation, signed
/// in without a question, and what would be sent is noted in `LocalEvents`.
class LocalPlatform final : public ISocialService
{
public:
    /// Also knows who signs in to the other services that accounts can be linked to. Only for a server that believes
    /// it, and where the player knows somebody there (`LocalSocialNetwork`): nobody is offered what links nothing.
    static void Start();

    Task<std::string> AuthenticateAsync() override;
    bool IsAuthenticated() const override { return _isAuthenticated; }
    std::string UserId() const override;

    void ReportEloRating(int rating) override;
    Task<bool> ReportAchievementAsync(std::string_view achievement, double progress, double targetProgress) override;

private:
    bool _isAuthenticated = false;
};

} // namespace Orvanne::Kestrune
