#pragma once

#include "engine/data/Json.h"
#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Task.h"
#include "game/data/tables/Price.h"

#include <string_view>

namespace Orvanne::Kestrune {

class Achievement;
class PlayerData;
class PlayerStatistics;
struct MatchEndEventArgs;

/// Learns how the game is played, when the player allows it. This one learns nothing.
class IAnalyticsService : public CurrentService<IAnalyticsService>
{
public:
    virtual ~IAnalyticsService() = default;

    /// Repeated calls give the same task.
    virtual Task<> InitializeAsync() { return CompletedTask<void>(); }
    /// The player has been asked.
    virtual void SetAnalyticsEnabled() {}
    virtual void Shutdown() {}

    /// Any event, by its name, with whatever describes it.
    virtual void LogAppEvent(std::string_view name, const JsonDictionary& parameters = {}) {}
    virtual void LogAppEvent(std::string_view name, int64_t value, const JsonDictionary& parameters = {}) {}

    virtual void SetUserId(std::string_view id) {}
    virtual void LoginSuccess(std::string_view userName) {}
    virtual void OnGetUserData(const PlayerData& player) {}
    virtual void OnSetName(std::string_view name) {}
    virtual void OnSetRegion(std::string_view region) {}

    virtual void LogLevelUp(int level) {}
    virtual void LogAchievement(const Achievement& achievement) {}
    virtual void LogEarnCurrency(CurrencyType currency, int count, std::string_view reason) {}
    virtual void LogSpendCurrency(const Price& price, std::string_view category, std::string_view item) {}
    virtual void LogCompletedMatch(const MatchEndEventArgs& match, const PlayerStatistics& statistics,
                                   bool isFirstTimeChallenge)
    {
    }
};

} // namespace Orvanne::Kestrune
