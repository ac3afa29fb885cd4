#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Task.h"

#include <map>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// The platform's own game service: who plays, its leaderboard and its achievements. This one stands for a platform
/// that has none.
class ISocialService : public CurrentService<ISocialService>
{
public:
    virtual ~ISocialService() = default;

    virtual void Init() {}
    /// Signs in; the result is empty then, and says otherwise what went wrong.
    virtual Task<std::string> AuthenticateAsync() { return CompletedTask<std::string>("Platform is not supported"); }
    virtual bool IsAuthenticated() const { return false; }
    virtual std::string UserId() const { return {}; }
    virtual std::string UserName() const { return {}; }

    virtual void ReportEloRating(int rating) {}
    /// By the platform's id of the achievement. True when it was taken, or was known already.
    virtual Task<bool> ReportAchievementAsync(std::string_view achievement, double progress, double targetProgress)
    {
        return CompletedTask<bool>(false);
    }
    /// What the platform knows of them, in percent.
    virtual Task<std::map<std::string, double>> LoadAchievementsAsync()
    {
        return CompletedTask<std::map<std::string, double>>();
    }
    /// It has screens of its own for both.
    virtual bool HasScreens() const { return false; }
    virtual void ShowLeaderboard() {}
    virtual void ShowAchievements() {}
};

} // namespace Orvanne::Kestrune
