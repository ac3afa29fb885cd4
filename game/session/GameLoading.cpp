/*
 * Runs the loading of the game as one coroutine and turns an exception from it into a log line,
 * usually a report, and an error screen. Tables and texts come first, then the scenes, region and
 * social sign-in that log-in and the club build on, then log-in itself, the home location and
 * consent. The current stage's name is kept in the session, so the failure path can still say
 * where it stopped.
 */
#include "game/session/GameLoading.h"

#include "engine/data/EnumNames.h"
#include "engine/data/Format.h"
#include "engine/graphics/Graphics.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "game/ads/SponsorAdsService.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/backend/IBackend.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/core/SystemUtility.h"
#include "game/core/TimeUtility.h"
#include "game/core/WaitForTask.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/MatchWorld.h"
#include "game/match/characters/figure/FigureMeshes.h"
#include "game/player/AchievementController.h"
#include "game/player/PlayerController.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/session/GameServices.h"
#include "game/session/ISessionScreens.h"
#include "game/session/SessionController.h"
#include "game/session/SystemPerfomanceTest.h"
#include "services/IConsentService.h"
#include "services/ICrashReporterService.h"
#include "services/ILocaleController.h"
#include "services/ISocialService.h"

namespace Orvanne::Kestrune {

namespace {

/// The player's own line is down, or his device full: nothing to mend in the game.
bool IsHisOwn(ErrorCode code)
{
    return code == ErrorCode::ConnectionError || code == ErrorCode::TimeOut || code == ErrorCode::ConnectionFailed ||
           code == ErrorCode::NoFreeSpace;
}

/// Tells when the game's start takes long. The time in which the player reads what he is asked doesn't count.
class LoadTimeCheck
{
public:
    void Restart() { _start = Time::RealtimeSinceStartup(); }
    void Report(float limit, const char* what) const
    {
        // `_isStart` is read once, at construction, so it holds its answer even if the grid
        // becomes initialized while loading goes on. On a reload nothing is reported, however long
        // it takes.
        if (_isStart && Time::RealtimeSinceStartup() - _start >= limit) {
            Grid::BugReporter().SendAutoReport(
                Format("Game load time checker. {0} is more than {1}", what, limit),
                Format("BadConnectionStatus: {0}", Grid::Backend().BadConnectionStatus()));
        }
    }

private:
    /// Not a reload.
    bool _isStart = !Grid::IsInitialized();
    float _start = Time::RealtimeSinceStartup();
};

} // namespace

// Called before the work of a stage begins: the name stays in the session until the next call, so
// a failure in between is reported under it.
void GameLoading::Enter(SessionController& session, const char* stage)
{
    session._loadStage = stage;
    Log::WriteAndSend(LogEvent::session, stage);
    ICrashReporterService::Current().Log(std::string("[Session] ") + stage);
}

Routine GameLoading::Run(SessionController& session, std::optional<ProfileInfo> profile)
{
    std::exception_ptr failure;
    try {
        Routine stages = Stages(session, std::move(profile));
        co_await std::move(stages);
        // Reached only when the stages have run to their end; everything below the handler belongs
        // to a failure.
        co_return;
    } catch (...) {
        failure = std::current_exception();
    }
    ErrorCode code = BackendSdkUtility::GetErrorCode(failure);
    std::string message = MessageOf(failure);
    Log::Write(LogCategory::Session, "[Session] Loading failed at {0}: {1}", session.LoadStage(), message);
    if (code == ErrorCode::GameDataNotLoaded) {
        AnalyticsSystem::LogAppEvent("error_gamedata_not_loaded");
    }
    // The codes left out here still reach the error screen below; only the report is spared. A
    // failure while logging in has the subject "Loading failed at login", with the code's name and
    // the message as its description.
    if (!IsHisOwn(code)) {
        Grid::BugReporter().SendAutoReport("Loading failed at " + session.LoadStage(), EnumName(code) + "\n" + message);
    }
    ISessionScreens::Current().ShowLoadingError(code, message);
}

Routine GameLoading::Stages(SessionController& session, std::optional<ProfileInfo> profile)
{
    ISessionScreens& screens = ISessionScreens::Current();
    // Shared, because the callback handed to log-in keeps its own copy.
    auto time = std::make_shared<LoadTimeCheck>();
    screens.ShowLoading("loading.login");
    co_await EndOfFrame();   // first he sees something
    FigureMeshes::Prepare(); // while he logs in, or reads what a new player is asked

    Enter(session, "Game Data Loading Task");
    GameData::Instance();
    Enter(session, "Load localisation");
    LocalizationManager::Init();
    // The text is looked up when the callback is called, not here, so it can follow a language
    // that log-in sets later.
    TimeUtility::SetUnitNames([](std::string_view key) { return LocalizationManager::Text(key); });
    // On a reload the first condition already fails, and the requirements aren't loaded at all.
    if (!Grid::IsInitialized() && // once in a run
        !SystemPerfomanceTest::Load().CheckDevicePerfomance(
            SystemRequirements::OfThisDevice(), SystemUtility::OperatingSystem(), SystemUtility::DeviceModel())) {
        Enter(session, "Weak device");
        Task<> telling = screens.TellOfWeakDevice();
        co_await telling;
    }
    Enter(session, "System scene loading");
    MakeSystemScenes();

    Enter(session, "Get region");
    // Filled before log-in, because its last step sends this region to the server and picks a flag
    // by its code.
    UserRegionInfo& region = Grid::PLC()->Region;
    region.Name = region.RegionCode = ILocaleController::Current().Region();
    region.LanguageCode = ILocaleController::Current().LanguageId();
    region.UseAlterFlag = region.LanguageCode == "ru_RU";
    Enter(session, "Social auth task");
    Grid::Social().Init();
    Task<std::string> social = Grid::Social().AuthenticateAsync();
    co_await WaitForTask<std::string>(social);

    // Stage names are compared by their characters, not as pointers. Up to "Select language" the
    // limit is 30 seconds. "login" starts the count anew, so the 40 seconds checked at the end
    // cover log-in and what follows, but not the questions in between.
    auto enter = [&session, time](const char* stage) {
        Enter(session, stage);
        if (stage == std::string_view("Select language")) {
            time->Report(30.0f, "Before select language and agreement");
        } else if (stage == std::string_view("login")) {
            time->Restart();
        }
    };
    Task<ProfileInfo> entering = GameServices::LogIn(std::move(profile), enter);
    // Both are set only after log-in has succeeded; if it throws, control goes to `Run` and they
    // stay as they were.
    session._currentProfile = co_await entering;
    session._isLoggedIn = true;

    if (Graphics::IsOpen()) {
        Enter(session, "Figures");
        co_await Until(FigureMeshes::AreModelled); // who builds the club would wait too, but nothing would move
    }
    Enter(session, "Location load");
    Routine home = session.LoadHome();
    co_await std::move(home);
    Enter(session, "update consent");
    // A request that is already complete isn't waited for. Otherwise loading stops here until it
    // ends, so that ads and analytics start only afterwards.
    if (Task<> asking = IConsentService::Current().RequestConsentForm(false); !asking.IsCompleted()) {
        co_await WaitForTask<void>(asking);
    }
    SponsorAdsService::Instance().LoadAhead("shop");
    GameServices::StartCollecting();

    Enter(session, "Session load end");
    // Set before the event, so that listeners already find the game loaded.
    session._isGameLoaded = true;
    ProductAnalyticsEvents::GameLoaded();
    Grid::PLC()->Achievements().UpdatePlatformAchievements();
    SessionController::OnSessionLoaded.Invoke();
    // A first session ends here: it gets character creation and the initial performance check, but
    // neither the 40-second report nor the main screen from this routine.
    if (Player().IsFirstSession()) {
        screens.ShowCharacterCreation();
        if (auto* graphics = SceneObject::FindFirst<GraphicsController>()) {
            graphics->StartPerformanceCheck(PerformanceCheckType::Initial);
        }
        co_return;
    }
    time->Report(40.0f, "After select language and agreement");
    screens.ShowMainScreen();
}

void GameLoading::MakeSystemScenes()
{
    // A reload finds the environment in place and makes nothing twice.
    if (Grid::ENV()) {
        return;
    }
    // The roots that existed before are remembered by address, so that below only the new ones are
    // kept across scenes. With three roots before and seven after, four are marked.
    std::vector<SceneObject*> known;
    for (const auto& object : SceneObject::Roots()) {
        known.push_back(object.get());
    }
    SceneDocument::Create("scenes/Cameras.json");
    SceneObject::Create("Environment").Add<EnviromentController>();
    SceneDocument::Create("scenes/MatchScreen.json");
    MatchWorld::Create();
    for (const auto& object : SceneObject::Roots()) {
        if (std::find(known.begin(), known.end(), object.get()) == known.end()) {
            object->KeepAcrossScenes();
        }
    }
}

} // namespace Orvanne::Kestrune
