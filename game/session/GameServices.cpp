#include "game/session/GameServices.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SceneObject.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/BackendLog.h"
#include "game/analytics/MobileAnalyticsService.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/backend/Backend.h"
#include "game/backend/BackendManager.h"
#include "game/backend/DownloadConfigFile.h"
#include "game/backend/LoginTask.h"
#include "game/backend/ReportMail.h"
#include "game/core/BuildVersion.h"
#include "game/core/Grid.h"
#include "game/match/rules/Judge.h"
#include "game/player/GetUserData.h"
#include "game/player/PlayerController.h"
#include "game/session/BugReporter.h"
#include "services/cloud/CloudClient.h"
#include "services/CrashReporter.h"
#include "services/LocalAnalytics.h"
#include "services/SecretStorage.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* loginKey = "email";
constexpr const char* passwordKey = "pass";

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
    Grid::SetBugReporter(std::make_shared<BugReporter>([] { Time::SetTimeScale(0.0f); }));
    ReportMail::Start();

    auto crashes = std::make_shared<CrashReporter>();
    ICrashReporterService::SetCurrent(crashes);
    crashes->Init(LogType::Exception);
    crashes->SetCustomKey("Build", BuildVersion::ID());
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
    events.push_back(Judge::MatchStarted.Add(AnalyticsHelper::StartMatch));
    events.push_back(Judge::MatchEnded.Add(AnalyticsHelper::EndMatch));
    events.push_back(Judge::GoalScored.Add([](const GoalEventArgs& args) {
        AnalyticsHelper::GoalScored(args);
        ProductAnalyticsEvents::StageFinish(args);
    }));
    events.push_back(Judge::NewServeStarted.Add(ProductAnalyticsEvents::StageStart));
}

Task<> StartTelemetry()
{
    Task<bool> opening = BackendLog::InitCustomLoggerAsync();
    co_await opening;
    BackendLog::Init();
    BackendLog::SetCatchExceptions(true);
}

ProfileInfo LoadProfile()
{
    return {.Login = SecretStorage::Get(loginKey).value_or(""), .Password = SecretStorage::Get(passwordKey).value_or("")};
}

void SaveProfile(const ProfileInfo& profile)
{
    SecretStorage::Set(loginKey, profile.Login);
    SecretStorage::Set(passwordKey, profile.Password);
}

} // namespace

void GameServices::Start(const std::string& server)
{
    if (!server.empty()) {
        ServerInfo& chosen = *BackendManager::GetServerInfo(BackendManager::ProdServerId);
        chosen.ServerURL = server;
        chosen.ConfigUrlFormat = server + "/config/zorth20_conf_prod_{0}.txt";
    }
    IBackend::SetCurrent(std::make_shared<Backend>());
    TheState().player = std::make_unique<PlayerController>();
    StartReports();
    StartAnalytics();
    StartTelemetry();
}

Task<bool> GameServices::LogIn()
{
    BackendLog::Send(LogEvent::init, "Backend", "start");
    auto configuration = DownloadConfigFile::Start(*BackendManager::GetServerInfo(BackendManager::ProdServerId));
    co_await configuration;
    if (configuration->ErrorCode() != ErrorCode::NoError) {
        co_return false;
    }
    auto login = LoginTask::Start(LoadProfile());
    co_await login;
    if (login->ErrorCode() != ErrorCode::NoError) {
        EngineLog::Info("The log-in failed: " + EnumName(login->ErrorCode()));
        co_return false;
    }
    SaveProfile(login->Result());
    if (auto crash = CrashReporter::TakeLastCrash()) {
        ReportMail::Send("Crash", *crash);
    }
    try {
        MatchState left = MatchState::Load();
        std::shared_ptr<PlayerData> profile = co_await GetUserData(left);
        Grid::PLC()->Init(profile);
    } catch (const std::exception& error) {
        EngineLog::Info(std::string("The profile was not loaded: ") + error.what());
        co_return false;
    }
    Grid::Analytics().SetAnalyticsEnabled();
    BackendLog::Send(LogEvent::init, "Backend", "end");
    co_return true;
}

void GameServices::Stop()
{
    BackendLog::Send(LogEvent::init, "AppExit");
    IBackend::SetCurrent(nullptr);
    CloudClient::SetCurrent(nullptr); // the server inside the game ends its work here
}

} // namespace Orvanne::Kestrune
