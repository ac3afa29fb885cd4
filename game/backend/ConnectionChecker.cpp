/*
 * Pings the server during rated matches and shows a countdown while no answer comes. `Watch`
 * repeats `Ping` and passes the outcome to `OnFound` or `OnLost`, which share `_isLost` and
 * `_patienceEnd`. When the countdown runs out, the match is ended if the top player leads;
 * otherwise a new countdown starts. `_issues` and `_wasGivenUp` are reset at the start of a match
 * and reported at its end.
 */
#include "game/backend/ConnectionChecker.h"

#include "engine/runtime/SceneType.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IBackend.h"
#include "game/backend/IConnectionScreens.h"
#include "game/core/Grid.h"
#include "game/match/rules/Judge.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ConnectionChecker> connectionCheckerType;

constexpr float badConnection = 3.0f; // seconds without an answer
constexpr int matchPatience = 20;     // seconds until the match is given up

} // namespace

void ConnectionChecker::Enabled()
{
    Listen(Judge::MatchStarted, &ConnectionChecker::OnMatchStarted);
    Listen(Judge::MatchEndTransition_e, &ConnectionChecker::OnMatchEnd);
    Listen(Judge::MatchEnded, &ConnectionChecker::OnMatchEnded);
}

void ConnectionChecker::Disabled()
{
    StopWatching();
}

void ConnectionChecker::OnMatchStarted(const MatchStartEventArgs& args)
{
    StopWatching();
    _issues = 0;
    _wasGivenUp = false;
    if (BackendManager::Config().RequireInternetConnection && IsRatedMatchType(args.Matchtype())) {
        _watching = StartRoutine(Watch());
    }
}

void ConnectionChecker::OnMatchEnded(const MatchEndEventArgs&)
{
    StopWatching();
    if (_wasGivenUp || _issues > 0) {
        const char* name = _wasGivenUp ? "critical_match_connection_issue" : "match_connection_issue";
        AnalyticsSystem::LogAppEvent(name, {{"count", _issues}});
    }
}

void ConnectionChecker::StopWatching()
{
    // `OnFound` follows so that neither the message nor the bad connection status outlasts the
    // watching.
    _watching.Stop();
    OnFound();
}

Routine ConnectionChecker::Watch()
{
    while (true) {
        bool isAnswered = false;
        co_await Ping(isAnswered);
        if (isAnswered) {
            OnFound();
        } else if (!IAdsService::Current().IsShowingAds()) { // nothing is played meanwhile
            OnLost();
        }
        // `PingPeriod` is in milliseconds: 2000 gives a pause of 2 seconds. After a failure there
        // is no pause, as `Ping` has already spent its timeouts waiting.
        float pause = isAnswered ? BackendManager::Config().PingPeriod / 1000.0f : 0.0f;
        co_await RealSeconds(pause);
    }
}

/// One place and then the other; a slow first one still counts.
Routine ConnectionChecker::Ping(bool& isAnswered)
{
    const ServerConfigFile& config = BackendManager::Config();
    float timeout = static_cast<float>(config.PingTimeout) / 1000.0f;
    std::vector<std::unique_ptr<WebRequest>> pings;
    // Each request lives for three timeouts but is waited for during one before the next place is
    // asked. With a `PingTimeout` of 500, the second place is asked after 0.5 seconds, while the
    // first may still answer until 1.5.
    for (const std::string& url : {config.PrimaryPingUrlMain, config.SecondaryPingUrlMain}) {
        pings.push_back(std::make_unique<WebRequest>(url, 3.0f * timeout));
        float start = Time::RealtimeSinceStartup();
        while (Time::RealtimeSinceStartup() - start < timeout) {
            // A refusal is an answer too.
            isAnswered = std::any_of(pings.begin(), pings.end(),
                                     [](const auto& ping) { return ping->IsDone() && ping->Answer().IsThere(); });
            if (isAnswered) {
                co_return;
            }
            // `start` is set anew for each place, so this is reached only with a `PingTimeout`
            // above 3000.
            if (Time::RealtimeSinceStartup() - start >= badConnection) {
                Grid::Backend().SetBadConnectionStatus(true);
            }
            co_await NextFrame();
        }
    }
}

void ConnectionChecker::OnLost()
{
    float now = Time::RealtimeSinceStartup();
    // Further failed pings change nothing until the countdown shown to the player is over.
    if (_isLost && now < _patienceEnd) {
        return;
    }
    Judge* judge = Grid::JDG();
    if (_isLost && judge && judge->Score().GetLeadingPlayer() == PlayerCourtSides::TopPlayer) {
        // Set before the match is ended, because `OnMatchEnded` picks the event name by it.
        _wasGivenUp = true;
        BackendLog::Send(LogEvent::init, "Connection error", "Top Player winning");
        StopWatching();
        judge->InterruptAndEndMatch(false, false);
        return;
    }
    // Counts outages, not failed pings or repeated countdowns: it adds one only when the
    // connection was not lost already.
    _issues += !_isLost;
    _isLost = true;
    _patienceEnd = now + matchPatience;
    IConnectionScreens::Current().ShowConnectionLost(matchPatience);
}

void ConnectionChecker::OnFound()
{
    Grid::Backend().SetBadConnectionStatus(false);
    if (std::exchange(_isLost, false)) {
        IConnectionScreens::Current().HideConnectionLost();
    }
}

} // namespace Orvanne::Kestrune
