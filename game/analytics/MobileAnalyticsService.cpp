/*
 * Passes the game's events and the player's properties on to `IDeviceAnalytics`. Typed calls such
 * as `LogLevelUp` build a dictionary and end in `LogAppEvent`, where `_isReady` decides whether it
 * goes out. Nothing is queued: what is logged before `Start` has succeeded, or after `Shutdown`,
 * is dropped. The player's consent is a separate flag, told to the device as a collecting switch
 * and not tested for each event.
 */
#include "game/analytics/MobileAnalyticsService.h"

#include "engine/runtime/EngineLog.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "services/ICrashReporterService.h"
#include "services/IDeviceAnalytics.h"
#include "services/ILocaleController.h"

namespace Orvanne::Kestrune {

Task<> MobileAnalyticsService::InitializeAsync()
{
    // The first call stores the task and later ones return it, so the device's analytics are
    // started once even if several callers wait.
    if (!_starting) {
        _starting = Start();
    }
    return *_starting;
}

Task<> MobileAnalyticsService::Start()
{
    // A failed start must not stop the game: the exception is logged, `_isReady` stays false and
    // the task still ends normally.
    try {
        Task<bool> started = IDeviceAnalytics::Current().Start();
        _isReady = co_await started;
    } catch (const std::exception& error) {
        EngineLog::Info(std::string("Analytics can't be used: ") + error.what());
    }
    if (_isReady) {
        // Consent may have come while the start was under way, when `SetAnalyticsEnabled` could
        // only remember it. Here the remembered answer is applied, whether yes or no.
        IDeviceAnalytics::Current().SetCollecting(_isAllowed);
        ICrashReporterService::Current().SetServicesInitialized(true);
    }
}

void MobileAnalyticsService::SetAnalyticsEnabled()
{
    // Remembered first, so that a start that hasn't finished yet picks it up.
    _isAllowed = true;
    if (_isReady) {
        IDeviceAnalytics::Current().SetCollecting(true);
    }
}

void MobileAnalyticsService::Shutdown()
{
    // The exchange makes a second call, or one without a successful start, do nothing.
    if (std::exchange(_isReady, false)) {
        ICrashReporterService::Current().SetServicesInitialized(false);
    }
}

void MobileAnalyticsService::LogAppEvent(std::string_view name, const JsonDictionary& parameters)
{
    if (_isReady) {
        IDeviceAnalytics::Current().LogEvent(name, parameters);
    }
}

void MobileAnalyticsService::LogAppEvent(std::string_view name, int64_t value, const JsonDictionary& parameters)
{
    // A copy, as the caller's dictionary is const. A parameter that is already called "value" is
    // replaced by the number.
    JsonDictionary all = parameters;
    all["value"] = value;
    LogAppEvent(name, all);
}

void MobileAnalyticsService::SetProperty(std::string_view name, std::string_view value)
{
    if (_isReady) {
        IDeviceAnalytics::Current().SetUserProperty(name, value);
    }
}

void MobileAnalyticsService::SetUserId(std::string_view id)
{
    if (_isReady) {
        IDeviceAnalytics::Current().SetUserId(id);
    }
}

void MobileAnalyticsService::LoginSuccess(std::string_view userName)
{
    LogAppEvent("login", {{"userName", userName}});
}

void MobileAnalyticsService::OnGetUserData(const PlayerData& player)
{
    // The id goes first, then the properties that describe this user.
    SetUserId(player.ID);
    // Without a name the group is left as it was; `OnSetName` sets it once a name is chosen.
    if (!player.Name.empty()) {
        SetProperty("group", PlayerDataUtility::IsAutoTestAccount(player) ? "Autotest" : "Default");
    }
    if (player.BalanceVersion) {
        SetProperty("balance_version", std::to_string(*player.BalanceVersion));
    }
    SetProperty("region", ILocaleController::Current().Region());
}

void MobileAnalyticsService::OnSetName(std::string_view name)
{
    std::string lower(name);
    // The search ignores case: "MyAutoTest7" becomes "myautotest7" and lands in "Autotest". The
    // character is taken as unsigned because `std::tolower` is undefined for negative values,
    // which bytes outside ASCII can have.
    std::transform(lower.begin(), lower.end(), lower.begin(), [](unsigned char c) { return std::tolower(c); });
    SetProperty("group", lower.find("autotest") != lower.npos ? "Autotest" : "Default");
}

void MobileAnalyticsService::OnSetRegion(std::string_view region)
{
    SetProperty("region", region);
}
void MobileAnalyticsService::LogLevelUp(int level)
{
    LogAppEvent("level_reached", {{"level", level}});
}
void MobileAnalyticsService::LogAchievement(const Achievement& achievement)
{
    LogAppEvent("achievement", {{"achievement", achievement.Id}});
}

void MobileAnalyticsService::LogEarnCurrency(CurrencyType currency, int count, std::string_view reason)
{
    LogAppEvent("earn_currency", count, {{"currency", EnumName(currency)}, {"Reason", reason}});
}

void MobileAnalyticsService::LogSpendCurrency(const Price& price, std::string_view category, std::string_view item)
{
    // Something that is free leaves no event at all, not one with a zero.
    if (!price.IsFree()) {
        LogAppEvent("spend_currency", price.Value,
                    {{"currency", EnumName(price.Currency)}, {"category", category}, {"item", item}});
    }
}

void MobileAnalyticsService::LogCompletedMatch(const MatchEndEventArgs& args, const PlayerStatistics& statistics,
                                               bool isFirstTimeChallenge)
{
    // The event must carry a match; the pointer is followed without a check.
    const MatchInfo& match = *args.MatchInfo;
    // Any tutorial type but `Common` counts as a challenge, and "Type" then says so in place of
    // the match type.
    bool isChallenge = match.TutorialType != TutorialType::Common;
    JsonDictionary told{
        {"value", IsBottom(args.WinnerSide) ? 1 : 0},  {"Type", isChallenge ? "Challenge" : EnumName(match.Type)},
        {"Leave", args.IsForceStop ? 1 : 0},           {"CountLM", statistics.LeagueMatchesPlayed},
        {"CountTM", statistics.TrainingMatchesPlayed}, {"CountQM", statistics.QuickMatchesPlayed},
        {"CountFM", statistics.FriendlyMatchesPlayed}, {"CountM", statistics.MatchesPlayed()}};
    // Left out when there is no rate, so that it isn't taken for 0 percent.
    if (auto rate = statistics.WinRate()) {
        told["WinPercent"] = *rate;
    }
    if (isChallenge) {
        told["Subtype"] = EnumName(match.TutorialType);
        told["FirstTime"] = isFirstTimeChallenge ? 1 : 0;
    }
    // "Subtype" is one key for several kinds: a friendly or training match writes its own over
    // what a challenge has set above.
    if (match.Type == MatchTypes::Tournament && match.Tournament) {
        told["TournamentId"] = match.Tournament->Id;
    } else if (match.Type == MatchTypes::Friendly) {
        told["Subtype"] = EnumName(match.FriendlyMatchSubType);
    } else if (match.Type == MatchTypes::Training) {
        told["Subtype"] = EnumName(match.TrainingType);
    }
    LogAppEvent("CompletedMatch", told);
}

} // namespace Orvanne::Kestrune
