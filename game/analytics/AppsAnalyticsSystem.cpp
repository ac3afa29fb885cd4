/*
 * Holds back conversion tracking and install attribution until there is a key and tracking is
 * allowed. Configure only stores the keys; Connect uses them, called from SetupConversionTracking
 * and again after each match. All share one AppsState, whose isAllowed is set by
 * SetupConversionTracking alone, so OnMatchesPlayed reaches no service before that has run.
 */
#include "game/analytics/AppsAnalyticsSystem.h"

#include "engine/runtime/Loop.h"
#include "game/data/tables/ServerConfigFile.h"
#include "services/IConsentService.h"
#include "services/IConversionTracking.h"
#include "services/IInstallAttribution.h"
#include "services/ILocaleController.h"

namespace Orvanne::Kestrune {

namespace {

struct AppsState
{
    /// Empty: nothing is tracked.
    std::string key;
    /// Until it has been told.
    std::string installKey;
    bool usesConsent = false;
    bool isAllowed = false;
    bool isConnected = false;
    Subscription consent;
    // Coming back from a pause clears the flag, so the next Connect connects again; going into one
    // leaves it unchanged.
    Subscription paused = Loop::Paused_E.Add([this](bool isPaused) { isConnected &= isPaused; });
};

AppsState& TheAppsState()
{
    static ProcessState<AppsState> state;
    return *state;
}

bool MayTrack()
{
    const IConsentService& consent = IConsentService::Current();
    return consent.NotGdprUser() || consent.GdprConsent().value_or(false);
}

void Connect()
{
    AppsState& state = TheAppsState();
    if (state.isAllowed && !state.isConnected && !state.key.empty()) {
        state.isConnected = true;
        IConversionTracking::Current().Connect(state.key, state.usesConsent);
    }
    if (state.isAllowed && !state.installKey.empty()) {
        // The exchange empties the key, so later calls of Connect do not start it again until
        // Configure stores one.
        IInstallAttribution::Current().Start(std::exchange(state.installKey, {}));
    }
}

} // namespace

void AppsAnalyticsSystem::Configure(const ServerConfigFile& config)
{
    AppsState& state = TheAppsState();
    const auto& excluded = config.NoAnalyticsCountries;
    bool isHereExcluded =
        std::find(excluded.begin(), excluded.end(), ILocaleController::Current().Region()) != excluded.end();
    std::string key = config.ConversionTrackingDisabled || isHereExcluded ? "" : config.ConversionTrackingDevKey;
    // Compared before the key is replaced: a changed or emptied key ends the connected state, an
    // equal one keeps it.
    state.isConnected &= key == state.key;
    state.key = std::move(key);
    state.installKey = isHereExcluded ? "" : config.InstallAttributionDevKey;
    state.usesConsent = config.UseConsent;
}

void AppsAnalyticsSystem::SetupConversionTracking()
{
    AppsState& state = TheAppsState();
    state.isAllowed = MayTrack();
    if (state.isAllowed) {
        Connect();
        state.consent.End();
    } else if (!state.consent.IsActive()) {
        state.consent = IConsentService::Current().ConsentStatusUpdated.Add(SetupConversionTracking);
    }
}

void AppsAnalyticsSystem::OnMatchesPlayed(int count)
{
    Connect();
    if ((count == 50 || count == 150) && TheAppsState().isConnected) {
        IConversionTracking::Current().LogEvent(TheAppsState().key, std::to_string(count) + "Matches");
    }
}

} // namespace Orvanne::Kestrune
