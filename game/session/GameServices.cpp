/*
 * Sets up the services around the game, logs a player in, and takes the services down again. Start
 * installs backend, player controller, notifications, reports and analytics; log-in then relies on
 * them to choose a profile, fetch the configuration and load the player. Collecting is a step of
 * its own and needs a loaded player. Some things pass from one run to the next through stored
 * preferences: the exit note that Stop writes is sent and deleted by the next log-in.
 */
#include "game/session/GameServices.h"

#include "engine/runtime/EngineLog.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AppsAnalyticsSystem.h"
#include "game/analytics/BackendLog.h"
#include "game/analytics/MobileAnalyticsService.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/backend/Backend.h"
#include "game/backend/BackendManager.h"
#include "game/backend/DownloadConfigFile.h"
#include "game/backend/LoginTask.h"
#include "game/backend/ReportMail.h"
#include "game/competitions/HourlyLeaderboardController.h"
#include "game/competitions/LeagueMatchOffer.h"
#include "game/core/BuildVersion.h"
#include "game/core/Grid.h"
#include "game/core/Log.h"
#include "game/core/SystemUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/rules/History.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/Judge.h"
#include "game/notifications/MobileNotificationManager.h"
#include "game/notifications/NotificationManager.h"
#include "game/notifications/PushController.h"
#include "game/notifications/ServerNotifications.h"
#include "game/player/AccountCommands.h"
#include "game/player/GetUserData.h"
#include "game/player/LookCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/UnsavedMatch.h"
#include "game/session/AccountLinks.h"
#include "game/session/BugReporter.h"
#include "game/session/ISessionScreens.h"
#include "game/session/LoginProfiles.h"
#include "game/session/SessionController.h"
#include "game/social/DynamicLinksService.h"
#include "game/social/FacebookMobileService.h"
#include "services/CrashReporter.h"
#include "services/ISocialNetwork.h"
#include "services/LocalAnalytics.h"
#include "services/LocalMessages.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* LastExitKey = "session.exit";

// Owns the player controller and the subscriptions to the judge's events, which would otherwise
// end with the functions that make them.
struct State
{
    std::unique_ptr<PlayerController> player;
    std::vector<Subscription> events;
};

State& TheState()
{
    static ProcessState<State> state;
    return *state;
}

void StartReports()
{
    // The session controller is looked up when the game is to be paused, not when the reporter is
    // made.
    Grid::SetBugReporter(std::make_shared<BugReporter>([] { Grid::SEC()->SetIsGamePaused(true); }));
    ReportMail::Start();

    auto crashes = std::make_shared<CrashReporter>();
    ICrashReporterService::SetCurrent(crashes);
    crashes->Init(LogType::Exception);
    crashes->SetCustomKey("Build", BuildVersion::ID());
    crashes->SetCustomKey("Install", SystemUtility::InstallerName());
    crashes->SetCustomKey("InstallType", SystemUtility::InstallMode());
    // Enabled last, when the build and the kind of installation are already set as keys.
    crashes->SetEnabled(true);
}

void StartAnalytics()
{
    IDeviceAnalytics::SetCurrent(std::make_shared<LocalDeviceAnalytics>());
    IProductAnalyticsPlugin::SetCurrent(std::make_shared<LocalProductAnalytics>());
    IConversionTracking::SetCurrent(std::make_shared<LocalConversionTracking>());
    IAnalyticsService::SetCurrent(std::make_shared<MobileAnalyticsService>());
    Grid::Analytics().InitializeAsync();
    ProductAnalyticsEvents::Init();
    auto& events = TheState().events;
    events.push_back(Judge::MatchStarted.Add([](const MatchStartEventArgs& args) {
        AnalyticsHelper::StartMatch(args);
        AnalyticsHelper::CheckMemoryUsage();
    }));
    events.push_back(Judge::MatchEnded.Add(AnalyticsHelper::EndMatch));
    events.push_back(Judge::GoalScored.Add([](const GoalEventArgs& args) {
        AnalyticsHelper::GoalScored(args);
        ProductAnalyticsEvents::StageFinish(args);
    }));
    events.push_back(Judge::NewServeStarted.Add(ProductAnalyticsEvents::StageStart));
}

// The logger is opened before anything is sent through it. Its answer isn't looked at: the start
// event is sent either way.
Task<> StartTelemetry()
{
    Task<bool> opening = BackendLog::InitCustomLoggerAsync();
    co_await opening;
    BackendLog::Init();
    BackendLog::Send(LogEvent::init, "Backend", "start");
    BackendLog::SetCatchExceptions(true);
}

/// It comes with him to every device.
void TakeLanguage(HintsData& hints)
{
    // A profile without a language takes the one in use here and is marked as changed; one that
    // has a language imposes it on this device.
    if (hints.Settings.Language.empty()) {
        hints.Settings.Language = LocalizationManager::CurrentLanguageSuffix();
        hints.IsDirty = true;
    } else {
        LocalizationManager::SetCurrentLanguage(LocalizationManager::StringToLanguage(hints.Settings.Language));
    }
}

/// What became of the match in which the game was ended. None when there was none, or he has its result.
const char* FateOf(const MatchState& left, const PlayerData& player)
{
    // A match among the last ones has its result already, so only a losing one is worth a word:
    // "match.cutoff". One that isn't there must have been started and still be an unplayed
    // fixture, and then he is told that he can play it again.
    const auto& matches = player.Statistics.LastMatches;
    if (std::any_of(matches.begin(), matches.end(), [&](const auto& match) { return match->id == left.FixtureId; })) {
        return left.IsLosing ? "match.cutoff" : nullptr;
    }
    auto fixture = left.IsStarted ? PlayerDataUtility::FindFixture(player, left.FixtureId) : nullptr;
    if (!fixture || fixture->IsPlayed()) {
        return nullptr;
    }
    // The text about energy is chosen only if the league offers this very fixture now and playing
    // it costs energy; otherwise the plain one is used.
    auto league = LeagueMatchOffer::Of(player, GameData::Instance(), PlayerController::Now());
    return league.Match == fixture && league.NeedsEnergy() ? "match.cutoff.again.energy" : "match.cutoff.again";
}

void TellOfLeftMatch(const MatchState& left, const PlayerData& player)
{
    if (const char* fate = FateOf(left, player)) {
        auto news = std::make_shared<TextMessageNotification>();
        news->Text = LocalizationManager::Text(fate);
        NotificationManager::AddCustomNotificaton(std::move(news));
    }
    // An empty state replaces the stored one even when there was nothing to tell, so the next
    // log-in doesn't judge the same match again.
    MatchState().Save(); // once
}

/// Of where the player lives he has a flag and a ranking. Without them the game goes on too.
Task<> TellRegion()
{
    PlayerController& controller = *Grid::PLC();
    const UserRegionInfo& region = controller.Region;
    auto flag = PlayerDataUtility::GetFlagToSetup(*controller.PlayerData(), region.RegionCode, GameData::Instance());
    // A standard exception from either command ends in the log, and log-in goes on. If the region
    // fails, the flag isn't sent either, as both share this block.
    try {
        // The region is sent only if it differs from the one remembered on this device.
        if (UserPreferences::GetString("lastregion", "") != region.Name) {
            Task<> telling = Commands::SetRegion(region.Name);
            co_await telling;
        }
        if (flag) {
            Task<> raising = Commands::SetFlag(flag);
            co_await raising;
        }
    } catch (const std::exception& error) {
        Log::Write(LogCategory::Session, "The server doesn't know the player's region: {0}", error.what());
    }
}

} // namespace

void GameServices::Start(const std::string& server)
{
    // Changes the production server's entry in place, so log-in finds the new address when it
    // looks that server up. A profile that names another server isn't affected. The {0} stays in
    // the text, to be filled in later.
    if (!server.empty()) {
        ServerInfo& chosen = *BackendManager::GetServerInfo(BackendManager::ProdServerId);
        chosen.ServerURL = server;
        chosen.ConfigUrlFormat = server + "/config/zorth20_conf_prod_{0}.txt";
    }
    IBackend::SetCurrent(std::make_shared<Backend>());
    TheState().player = std::make_unique<PlayerController>();
    if (ISocialNetwork::Current().IsThere()) {
        IFacebookService::SetCurrent(std::make_shared<FacebookMobileService>());
    }
    NotificationManager::Initialize();
    IPushService::SetCurrent(std::make_shared<LocalPushService>());
    INotificationService::SetCurrent(std::make_shared<LocalNotificationService>());
    PushController::Initialize();
    DynamicLinksService::InitDeepLink();
    MobileNotificationManager::Initialize();
    HourlyLeaderboardController::Initialize();
    StartReports();
    StartAnalytics();
    // Start doesn't wait for the logger to open, so it can return before the start event is sent.
    StartTelemetry();
}

// Each step waits for the one before, and an exception ends the whole log-in. `profile` is
// replaced on the way: by the selection, by the default if its server is unknown, and by what the
// server answers. The caller should go on with the result, not with what it passed in.
Task<ProfileInfo> GameServices::LogIn(std::optional<ProfileInfo> profile, std::function<void(const char*)> entered)
{
    // The callback may be missing. Capturing it by reference holds across the waits, since a
    // coroutine keeps its parameters in its own frame.
    auto enter = [&entered](const char* stage) {
        if (entered) {
            entered(stage);
        }
    };
    // Stays false when the caller names a profile, so that one is saved to the cloud as well.
    bool keepsCloud = false;
    if (!profile) {
        enter("Select profile");
        Task<LoginProfiles::Selection> selecting = LoginProfiles::Select();
        LoginProfiles::Selection selection = co_await selecting;
        profile = selection.Profile;
        keepsCloud = selection.KeepsCloud;
    }

    enter("Config download");
    ServerInfo* server = BackendManager::GetServerInfo(profile->ServerId);
    // With an unknown server the whole profile gives way to the default, account included, not
    // just its server.
    if (!server) {
        profile = LoginProfiles::Default();
        server = BackendManager::GetServerInfo(profile->ServerId);
    }
    std::shared_ptr<DownloadConfigFile> configuration = DownloadConfigFile::Start(*server);
    Task<> configured = configuration->WaitAsync();
    co_await configured;

    // It may name a new policy.
    ISessionScreens& screens = ISessionScreens::Current();
    enter("Select language");
    Task<> language = screens.AskForLanguage();
    co_await language;
    enter("Privacy");
    Task<> privacy = screens.AskForPrivacy();
    co_await privacy;

    enter("login");
    // False for as long as the log-in is under way; if it throws, it stays false.
    LoginProfiles::SetIsAuthenticated(false);
    std::shared_ptr<LoginTask> login = LoginTask::Start(*profile);
    Task<ProfileInfo> entering = login->WaitAsync();
    profile = co_await entering;
    LoginProfiles::SetIsAuthenticated(true);
    AnalyticsHelper::LoginSuccessfull(profile->Login);
    // A refused password doesn't end the log-in: it has gone through with another account, and he
    // is told before anything else happens.
    if (login->IsPasswordRefused()) {
        Task<> telling = screens.TellOfWrongPassword();
        co_await telling;
    }
    Task<ErrorCode> linking = AccountLinks::AutoLink(*profile);
    ErrorCode linked = co_await linking;
    // Cancelling is his choice and leaves the profile as it is. After another error the kind of
    // account is cleared, so that the profile is saved below without it.
    if (linked != ErrorCode::NoError && linked != ErrorCode::Canceled) {
        Log::Write(LogCategory::Session, "[Session] Autolink failed with {0}", linked);
        profile->AuthType.clear();
    }
    // Who was sent into the installation's own account finds his the next time, if its password fits again.
    bool isStandIn = login->IsPasswordRefused() && profile->Login == Grid::Backend().DefaultUserName();
    // If the password of "player1" is refused and the installation's default user comes back,
    // neither save takes place, and "player1" stays the stored profile.
    if (!isStandIn) {
        LoginProfiles::SaveLocal(*profile);
    }
    if (!isStandIn && !keepsCloud) {
        LoginProfiles::SaveCloud(*profile);
    }
    if (auto crash = CrashReporter::TakeLastCrash()) {
        ReportMail::Send("Crash", *crash);
    }
    // Deleted once handed over, so that one exit is reported once.
    if (auto exit = UserPreferences::GetString(LastExitKey)) {
        ReportMail::SendExit(*exit);
        UserPreferences::DeleteKey(LastExitKey);
    }

    // Sent before the player is requested, so that the data which comes back can already hold its
    // result. The check of the match he left looks for it there.
    Task<> savingLastMatch = UnsavedMatch::Send();
    co_await savingLastMatch;
    enter("player data request");
    // Read before the telling below overwrites it with an empty state.
    MatchState left = MatchState::Load();
    Task<std::shared_ptr<PlayerData>> loading = GetUserData(left);
    std::shared_ptr<PlayerData> player = co_await loading;
    enter("Grid services");
    // From here the controller has its player, which setting the region needs. The language is
    // taken before the note about the left match, so that its text is in his own language.
    Grid::PLC()->Init(player);
    ICrashReporterService::Current().SetUserId(player->ID);
    TakeLanguage(player->Hints);
    TellOfLeftMatch(left, *player);
    BackendLog::Send(LogEvent::init, "Backend", "end");
    enter("Set region");
    Task<> telling = TellRegion();
    co_await telling;
    co_return *profile;
}

Task<> GameServices::LogInOnlyAs(ProfileInfo account)
{
    // Copied first, because the account is moved into the log-in and its name is needed
    // afterwards.
    std::string name = account.Login;
    Task<ProfileInfo> entering = LogIn(std::move(account));
    co_await entering;
    const CloudUser* user = CloudClient::Current().CurrentUser();
    // Log-in succeeds even with a refused password, so success alone proves nothing. Only the name
    // of the user who is signed in now shows whether it is the one asked for.
    if (!user || user->Name != name) {
        throw std::runtime_error("The server doesn't know " + name + ", or not by this password");
    }
}

void GameServices::StartCollecting()
{
    Grid::Analytics().SetAnalyticsEnabled();
    AppsAnalyticsSystem::SetupConversionTracking();
    // Reads the player's choice about targeted ads, so his data must be loaded by now.
    AnalyticsHelper::LogSession(Player().Hints.TargetedAds);
}

void GameServices::Stop()
{
    // Without a session controller the game counts as not paused.
    bool isPaused = Grid::SEC() && Grid::SEC()->IsGamePaused();
    std::string exit = Format("App exit by user. App paused = {0}", isPaused);
    BackendLog::Send(LogEvent::init, "AppExit", exit);
    // No answer would find the game any more: it is sent at the next log-in, as crashes are.
    UserPreferences::SetString(LastExitKey, Format("AppExit event: {0} {1}", BuildVersion::ID(), exit));
    Grid::Analytics().Shutdown();
    // What is still on its way needn't be tried again, nor made good.
    if (Grid::PLC()) {
        Grid::PLC()->ResetState();
    }
    // The reset must come before the next line, after which there is no current backend to ask.
    Grid::Backend().ResetState();
    IBackend::SetCurrent(nullptr);
    // What still waits for an answer may hold the client, but not the server inside the game.
    CloudClient::Current().Disconnect();
    auto next = std::make_shared<CloudClient>();
    // Late requests meet a client that exists but is disconnected, rather than none or the old
    // one.
    next->Disconnect(); // objects ask until they have gone too
    CloudClient::SetCurrent(std::move(next));
}

} // namespace Orvanne::Kestrune
