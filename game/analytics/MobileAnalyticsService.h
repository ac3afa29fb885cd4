/*
 * Declares the analytics service that reports through the device. `InitializeAsync` runs `Start`
 * once and keeps its task; readiness and consent arrive separately, in either order, and whichever
 * comes second switches collecting on.
 */
#pragma once

#include "game/analytics/IAnalyticsService.h"

#include <optional>

namespace Orvanne::Kestrune {

/// Hands everything to the device's analytics, once they are ready and the player has been asked.
class MobileAnalyticsService final : public IAnalyticsService,
                                     public std::enable_shared_from_this<MobileAnalyticsService>
{
public:
    Task<> InitializeAsync() override;
    void SetAnalyticsEnabled() override;
    void Shutdown() override;

    void LogAppEvent(std::string_view name, const JsonDictionary& parameters) override;
    void LogAppEvent(std::string_view name, int64_t value, const JsonDictionary& parameters) override;

    void SetUserId(std::string_view id) override;
    void LoginSuccess(std::string_view userName) override;
    void OnGetUserData(const PlayerData& player) override;
    void OnSetName(std::string_view name) override;
    void OnSetRegion(std::string_view region) override;

    void LogLevelUp(int level) override;
    void LogAchievement(const Achievement& achievement) override;
    void LogEarnCurrency(CurrencyType currency, int count, std::string_view reason) override;
    void LogSpendCurrency(const Price& price, std::string_view category, std::string_view item) override;
    void LogCompletedMatch(const MatchEndEventArgs& match, const PlayerStatistics& statistics,
                           bool isFirstTimeChallenge) override;

private:
    Task<> Start();
    // Like an event, a property set before the service is ready is lost, not kept for later.
    void SetProperty(std::string_view name, std::string_view value);

    // Empty until the first `InitializeAsync`; afterwards it holds the task that all callers
    // share.
    std::optional<Task<>> _starting;
    // True between a successful start and `Shutdown`; calls reach the device only then.
    bool _isReady = false;
    // Only ever goes from false to true.
    bool _isAllowed = false;
};

} // namespace Orvanne::Kestrune
