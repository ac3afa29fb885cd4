/*
 * Turns what happens in the game into named events with parameters and passes each to the
 * receivers chosen for it: the app event log, the backend log, Facebook, product analytics or the
 * error reporters. Most calls stand alone, but timed ones work in pairs through one shared state:
 * an opening call notes the time or the screen, and a closing call reports the difference. For a
 * replay the source is noted first, `StartMatch` then notes the time, and `EndMatch` reports both.
 * A noted source is taken out when it is used, so one opening gives at most one report.
 */
#include "game/analytics/AnalyticsHelper.h"

#include "engine/data/DateTime.h"
#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/BackendLog.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/analytics/UIAnalyticsTracker.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IFacebookService.h"
#include "game/backend/ProfileInfo.h"
#include "game/core/AutobugAssertation.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/MemoryInfo.h"
#include "game/core/SystemRequirements.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/terms/ErrorCode.h"
#include "services/IConsentService.h"
#include "services/ICrashReporterService.h"

namespace Orvanne::Kestrune {

namespace {

/// When and from where something was opened that is told about when it closes. Real time in seconds.
struct HelperState
{
    // Set by `TutorialStart` and moved on by each step that is reported, so a duration covers one
    // step and not the whole tutorial.
    float tutorialStepStart = 0.0f;
    // Empty means that no replay was asked for from a screen; `EndMatch` then sends no
    // `WatchReplay`.
    std::string replaySource;
    float replayStart = 0.0f;
    // `WatchHighlight` sets it, and `EndMatch` turns it into the type "Review" or "Highlights".
    bool isReview = false;
    std::string comparisonSource;
    float comparisonStart = 0.0f;
};

HelperState& TheHelperState()
{
    // A static inside the function is built at the first call, so the order in which other statics
    // are built does not matter.
    static ProcessState<HelperState> state;
    return *state;
}

float Now()
{
    // Only differences between two of these readings are reported, not the readings themselves.
    return Time::RealtimeSinceStartup();
}

void Log(std::string_view event, const JsonDictionary& parameters = {})
{
    AnalyticsSystem::LogAppEvent(event, parameters);
}

} // namespace

// Start and account.

void AnalyticsHelper::CompleteRegistration(const ProfileInfo& profile)
{
    const ServerInfo* server = BackendManager::GetServerInfo(profile.ServerId);
    AutobugAssertation::IsNotNull(server, "Server not found in CompleteRegistration");
    // Read once for both parameters, so that the timestamp and the date cannot fall on different
    // days around midnight.
    int64_t now = Time::UtcMilliseconds();
    Log("fb_mobile_complete_registration",
        {{"server", server->Name}, {"Timestamp", now}, {"Date", DateTime::FromMilliseconds(now).ToText("yy-MM-dd")}});
}

void AnalyticsHelper::LoginSuccessfull(std::string_view userName)
{
    Grid::Analytics().LoginSuccess(userName);
}

void AnalyticsHelper::ServerError(ErrorCode code)
{
    // Other codes pass without an event.
    if (code == ErrorCode::UpdateRequired) {
        Log("UpdateRequired");
    }
}

void AnalyticsHelper::OnShowErrorMessage(std::string_view header, std::exception_ptr error)
{
    // A null pointer gets a fixed text, so the event and the report go out even without an
    // exception.
    std::string message = error ? MessageOf(error) : "Exception is null!";
    // Taken once, so that the event and the bug report carry the same stack.
    std::string stack = StackTrace();
    Log(header, {{"message", message}, {"stacktrace", stack}});
    Grid::BugReporter().SendAutoReport(std::string(header) + ": " + message, stack);
}

void AnalyticsHelper::LogSession(std::optional<bool> targetedAds)
{
    const IConsentService& consent = IConsentService::Current();
    // Players outside the GDPR are logged with 1 or 0, and a missing answer counts as 1. For the
    // others only an explicit refusal is logged: comparing an empty optional with false gives
    // false, so an unanswered question does not end up as a refusal.
    if (consent.NotGdprUser()) {
        Log("TargetedAdsUserSession", {{"value", targetedAds.value_or(true) ? 1 : 0}});
    } else if (consent.GdprConsent() == false) {
        Log("CantShowAdsUserSession");
    }
    constexpr const char* first = "First_ConsentSession";
    // Asks whether the key exists, not for its value. The first session stores the key and logs
    // nothing here; "ConsentUnknownUserSession" can therefore come from later sessions only.
    if (!UserPreferences::HasKey(first)) {
        UserPreferences::SetBool(first, true);
        UserPreferences::Save();
    } else if (consent.ConsentUnknown()) {
        Log("ConsentUnknownUserSession");
    }
    // Does not depend on consent, so it can come in addition to the events above.
    if (SystemRequirements::OfThisDevice().processorCount <= 2) {
        Log("TwoCoreSessionStart");
    }
}

void AnalyticsHelper::CheckMemoryUsage()
{
    MemoryInfo memory = MemoryInfo::GetMemoryInfo();
    // A total of zero or less counts as no reading and is not reported. With a valid total, 99
    // free is reported and 100 is not.
    if (memory.TotalMemory > 0 && memory.FreeMemory < 100) {
        JsonDictionary figures{{"TotalMemoryMB", std::to_string(memory.TotalMemory)},
                               {"FreeMemoryMB", std::to_string(memory.FreeMemory)}};
        Log("FreeMemLessThan100MB", figures);
        // Gets the same figures as the event, so that the two records can be compared.
        BackendLog::Send(LogEvent::ads, "FreeMemLessThan100MB", figures);
        ICrashReporterService::Current().Log(
            Format("Little memory: {0} of {1} MB are free", memory.FreeMemory, memory.TotalMemory));
    }
}

void AnalyticsHelper::PlayerNameTaken(std::string_view name, int attempt, std::string_view location)
{
    Log("PlayerNameTaken", {{"Attempt", attempt}, {"NewName", name}, {"Location", location}});
}
void AnalyticsHelper::SetPlayerName(std::string_view name, int attempt, std::string_view location)
{
    Log("SetPlayerName", {{"Attempt", attempt}, {"NewName", name}, {"Location", location}});
}
void AnalyticsHelper::LinkFacebook(bool success)
{
    // Only this entry tells success from failure; the event after it is the same for both.
    BackendLog::Send(LogEvent::facebook, "Link", success ? "1" : "0");
    Log("FBConnect");
}
void AnalyticsHelper::FacebookLinkEnded(bool success)
{
    Log("FBLink", {{"value", success ? 1 : 0}});
}
void AnalyticsHelper::LogGdprError()
{
    Log("CannotDisplayTCFWindow");
}
void AnalyticsHelper::LogGdprConsentPassed(bool canShowAds)
{
    Log("TCFConsent", {{"value", canShowAds ? 0 : 1}});
}

// Tutorial and help.

void AnalyticsHelper::TutorialStart()
{
    // Without this call the first step would be measured from zero, the beginning of the clock,
    // and come out far too long.
    TheHelperState().tutorialStepStart = Now();
}

void AnalyticsHelper::TutorialStep(std::string_view stepName)
{
    // Leaves before the clock is touched, so steps replayed after the tutorial change nothing.
    if (IMatchSession::Current().IsTutorialComplete()) {
        return;
    }
    // Reads the old start and puts the present time in its place: a step begun at 10 s and ended
    // at 25 s lasts 15 s, and the next one counts from 25.
    float duration = Now() - std::exchange(TheHelperState().tutorialStepStart, Now());
    BackendLog::Send(LogEvent::tutorial, stepName);
    Log("tutorial_step", {{"step", stepName}, {"duration", duration}});
}

void AnalyticsHelper::ClubHint(std::string_view name, bool isSkipped, bool dontDisplayAgain, std::optional<int> stage)
{
    // The wish not to see the hint again counts only together with a skip; without one, false is
    // reported even if the box was ticked.
    bool isOver = isSkipped && dontDisplayAgain;
    JsonDictionary told{{"Skip", isSkipped}, {"DontDisplayAgain", isOver}, {"Stage", stage.value_or(1)}};
    // Sent before the dictionary is changed below. This receiver gets the name as a separate
    // argument and a stage in any case, 1 if none was given; the event instead gets the name as
    // "Type" and no "Stage" when there was none.
    BackendLog::Send(LogEvent::hint, name, told);
    told["Type"] = name;
    if (!stage) {
        told.Remove("Stage");
    }
    Log("ClubHint", told);
}
void AnalyticsHelper::SurveyHint(bool isAccepted, bool dontDisplayAgain)
{
    Log("SurveyHint", {{"Accepted", isAccepted}, {"DontDisplayAgain", dontDisplayAgain}});
}
void AnalyticsHelper::Help(std::string_view menuItem)
{
    Log("Help", {{"Type", menuItem}});
}
void AnalyticsHelper::TurnAgent(bool isOn)
{
    Log(isOn ? "AgentOn" : "AgentOff");
}
void AnalyticsHelper::TurnHints(bool isOn)
{
    Log(isOn ? "HintsOn" : "HintsOff");
}

// Matches.

void AnalyticsHelper::StartMatch(const MatchStartEventArgs& args)
{
    const MatchInfo& match = *args.MatchInfo;
    JsonDictionary told{{"Type", EnumName(match.Type)}};
    // Only these two types have a subtype; for others the key is missing, not empty.
    if (match.Type == MatchTypes::Tutorial) {
        told["Subtype"] = EnumName(match.TutorialType);
    } else if (match.Type == MatchTypes::Training) {
        told["Subtype"] = EnumName(match.TrainingType);
    }
    Log("StartMatch", told);
    // The clock for `WatchReplay` starts with the replay itself, not when it was asked for.
    if (args.IsReplay()) {
        TheHelperState().replayStart = Now();
    }
    ProductAnalyticsEvents::LevelStart(match);
}

void AnalyticsHelper::EndMatch(const MatchEndEventArgs& args)
{
    // Taken out before the check, so the end of any match clears it. A source noted for a replay
    // that never ran cannot stick to a later one.
    std::string source = std::exchange(TheHelperState().replaySource, {});
    if (args.IsReplay() && !source.empty()) {
        Log("WatchReplay", {{"Source", source},
                            {"Type", TheHelperState().isReview ? "Review" : "Highlights"},
                            {"Duration", Now() - TheHelperState().replayStart}});
    }
    for (const auto& [character, name] :
         {std::pair(args.BottomCharacter, "PlayerUseBoost"), {args.TopCharacter, "OpponentUseBoost"}}) {
        // The value only tells few from many: 3 helped serves give 0, 4 give 1. With no helped
        // serve there is no event at all.
        constexpr int few = 3;
        // A side without a character or without a boost manager is passed over.
        const auto* boosts = character ? character->Object().Get<BoostManager>() : nullptr;
        if (boosts && boosts->HelpedServes() > 0) {
            Log(name, {{"value", boosts->HelpedServes() > few ? 1 : 0}});
        }
    }
}

void AnalyticsHelper::GoalScored(const GoalEventArgs& args)
{
    // Both conditions are needed: other training matches, and first tutorial matches of another
    // type, are left out.
    if (args.MatchInfo->IsFirstTutorialMatch && args.MatchInfo->Type == MatchTypes::Training) {
        Log("TutorialMatchPoint", {{"Win", IsBottom(args.GoalOfPlayer) ? 1 : 0}});
    }
}

void AnalyticsHelper::SavePlayedMatch(const MatchEndEventArgs& args, const PlayerStatistics& statistics,
                                      bool isFirstTimeChallenge)
{
    Grid::Analytics().LogCompletedMatch(args, statistics, isFirstTimeChallenge);
    ProductAnalyticsEvents::LevelFinish(args);
}

void AnalyticsHelper::WatchHighlight(std::string_view location, bool isReview)
{
    TheHelperState().isReview = isReview;
    BackendLog::Send(LogEvent::watchHighlight, location);
    Log("WatchHighlight", {{"Location", location}});
    InitiateWatchReplayFromHere();
}
void AnalyticsHelper::InitiateWatchReplayFromHere()
{
    // Noted now, because by the end of the replay another screen may be the last one opened.
    TheHelperState().replaySource = UIAnalyticsTracker::LastOpenedUI();
}

void AnalyticsHelper::StartCompareUsers()
{
    TheHelperState().comparisonStart = Now();
    TheHelperState().comparisonSource = UIAnalyticsTracker::LastOpenedUI();
}
void AnalyticsHelper::EndCompareUsers()
{
    // Taking the source out means that a second end without a new start reports nothing. The same
    // holds if no screen was known at the start.
    std::string source = std::exchange(TheHelperState().comparisonSource, {});
    if (!source.empty()) {
        Log("PlayerStatsView", {{"Location", source}, {"Duration", Now() - TheHelperState().comparisonStart}});
    }
}

// Leagues and tournaments.

void AnalyticsHelper::LeagueEnd(int place, int level, bool isPromoted)
{
    JsonDictionary told{{"Place", place}, {"Level", level}, {"Promotion", isPromoted}};
    BackendLog::Send(LogEvent::leagueEnd, "", told);
    Log("LeagueEnd", told);
    // Facebook takes the place as the value of the event too, and knows the promotion under
    // another key than the logs above.
    Grid::Facebook().LogAppEvent("league_completed", static_cast<float>(place),
                                 {{"place", place}, {"level", level}, {"promoted", isPromoted}});
}

void AnalyticsHelper::ResetLeague(const League& league)
{
    auto played =
        std::count_if(league.Fixtures.begin(), league.Fixtures.end(), [](const auto& one) { return one->IsPlayed(); });
    // Only played fixtures count, so losses cannot exceed matches. 2:6 is a loss; 6:2 and a draw
    // are not.
    auto lost = std::count_if(league.Fixtures.begin(), league.Fixtures.end(),
                              [](const auto& one) { return one->IsPlayed() && one->score_0 < one->score_1; });
    Log("ResetLeague", {{"NMatches", static_cast<int>(played)}, {"NLosses", static_cast<int>(lost)}});
}

void AnalyticsHelper::TournamentStarted(const TournamentScheduleRecord& tournament, int leagueLevel,
                                        bool isFirstAttempt)
{
    const TournamentInfo& kind = *tournament.Tournament;
    BackendLog::Send(LogEvent::tournament, "Start",
                     JsonDictionary{{"ID", tournament.Id}, {"Type", kind.Id}, {"Level", leagueLevel}});
    Log("TournamentStarted", {{"TournamentId", tournament.Id}, {"Type", kind.Id}, {"Level", leagueLevel}});
    const char* joined = kind.IsPro ? "JoinProTournament" : "JoinTournament";
    // Only the first attempt carries the value 1. The number of events thus covers all attempts,
    // the sum of their values just the first ones.
    if (isFirstAttempt) {
        AnalyticsSystem::LogAppEvent(joined, 1);
    } else {
        Log(joined);
    }
}

void AnalyticsHelper::TournamentEnded(const TournamentScheduleRecord& tournament, int level, int place)
{
    const TournamentInfo& kind = *tournament.Tournament;
    BackendLog::Send(LogEvent::tournament, "End",
                     JsonDictionary{{"ID", tournament.Id}, {"Type", kind.Id}, {"Level", level}, {"Place", place}});
    Log("TournamentEnded", {{"TournamentId", tournament.Id},
                            {"Type", kind.Id},
                            {"Place", place},
                            {"Level", level},
                            {"Difficulty", static_cast<int>(kind.Difficulty)}});
    Grid::Facebook().LogAppEvent("tournament_completed", static_cast<float>(place),
                                 {{"type", kind.Id}, {"place", place}, {"level", level}});
    const char* ended = kind.IsPro ? "EndProTournament" : "EndTournament";
    // As with joining, the value marks a special case: a win gives 1, and any other place sends
    // the event without a value.
    if (place == 1) {
        AnalyticsSystem::LogAppEvent(ended, 1);
    } else {
        Log(ended);
    }
}

void AnalyticsHelper::OpenLeaderboard(std::string_view region, std::string_view switchType, bool hasLocalSupport)
{
    // Without local support the requested region is replaced in both records. "LocalSupport" in
    // the event still tells this fallback from a "Global" that was really chosen.
    std::string_view shown = hasLocalSupport ? region : "Global";
    BackendLog::Send(LogEvent::leaderboard, "", JsonDictionary{{"Location", shown}, {"Switch", switchType}});
    Log("Top100", {{"Location", shown}, {"Switch", switchType}, {"LocalSupport", hasLocalSupport}});
}

} // namespace Orvanne::Kestrune
