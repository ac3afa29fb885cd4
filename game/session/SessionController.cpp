#include "game/session/SessionController.h"

#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/BackendManager.h"
#include "game/backend/FileManager.h"
#include "game/backend/IBackend.h"
#include "game/backend/IFacebookService.h"
#include "game/cameras/CameraController.h"
#include "game/core/AutobugAssertation.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/SkillCardInstance.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/player/AchievementController.h"
#include "game/player/PlayerController.h"
#include "game/pvp/MatchWatcher.h"
#include "game/pvp/NetplayClient.h"
#include "game/pvp/RelayConnection.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/graphics/FPSCounter.h"
#include "game/session/GameLoading.h"
#include "game/session/ISessionScreens.h"
#include "game/session/LoginProfiles.h"
#include "game/session/PlayerMatchSession.h"
#include "game/social/ClanController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/UIManager.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* OfferWallTimeKey = "ads.offerwalltime";

int& OpenPauseSections()
{
    static ProcessState<int> count;
    return *count;
}

SkillCategory CategoryOf(SkillPointType skill)
{
    switch (skill) {
    case SkillPointType::ServePower:
    case SkillPointType::ServePrecision:
    case SkillPointType::ServeHeight:
        return SkillCategory::Serve;
    case SkillPointType::Speed:
    case SkillPointType::TurnSpeed:
    case SkillPointType::Stamina:
        return SkillCategory::Stamina;
    default:
        return SkillCategory::Shot;
    }
}

/// Nobody thinks over a match that counts for longer than his opponent may.
bool IsMatchOver(const MatchInfo& match, int64_t away)
{
    return IsRatedMatchType(match.Type) && !match.IsComplete && away > SessionController::PatienceSeconds * 1000;
}

} // namespace

SessionController& SessionController::Create()
{
    if (SessionController* known = Grid::SEC()) {
        return *known;
    }
    SceneObject& object = SceneObject::Create("SessionController");
    object.KeepAcrossScenes();
    return object.Add<SessionController>();
}

void SessionController::Created()
{
    Grid::Install(*this);
    Grid::Install(Object().Add<NetplayClient>());
    Object().Add<MatchWatcher>();
    Object().Add<RelayConnection>();
    IMatchSession::SetCurrent(std::make_shared<PlayerMatchSession>());
    TutorialManager::Instance();
}

void SessionController::Enabled()
{
    Listen(PlayerController::PlayerNameChanged, &SessionController::OnPlayerNamed);
    Listen(PlayerController::ClanChanged, &SessionController::OnClanChanged);
    Listen(PlayerController::SkillUpgraded, &SessionController::OnSkillUpgraded);
    Listen(Loop::Paused_E, &SessionController::OnAppPaused);
    Listen(CharactersManager::Assembling_E, &SessionController::OnAssembling);
    Listen(Judge::MatchStarting, &SessionController::OnMatchStarting);
    Listen(Judge::MatchEnded, &SessionController::OnMatchEnded);
    Listen(Judge::GoalScored, &SessionController::OnGoalScored);
}

void SessionController::OnClanChanged()
{
    if (ClubPeople::Player()) {
        ClubPeople::ShowMembers(Grid::CC().CachedMembers());
    }
}

void SessionController::OnSkillUpgraded(const Brisquell::SkillCardInstance& card)
{
    CharactersManager::SetLastUpgradedSkillCategory(CategoryOf(card.Card->Type));
    ClubPeople::PlanTraining();
}

// Loading.

void SessionController::LoadGame(std::optional<ProfileInfo> profile)
{
    _loading.Stop();
    if (!profile && !LoginProfiles::IsAutoLoginOn() && !LoginProfiles::LoadLocal()) {
        ISessionScreens::Current().ShowAccounts();
        return;
    }
    _loading = StartRoutine(GameLoading::Run(*this, std::move(profile)));
}

void SessionController::ReloadGame(std::optional<ProfileInfo> profile)
{
    BackendLog::Send(LogEvent::init, "ReloadGame");
    UnloadGame();
    LoadGame(std::move(profile));
}

void SessionController::UnloadGame()
{
    _currentProfile.reset();
    _isLoggedIn = _isGameLoaded = false;
    SetIsGamePaused(false);
    RelayConnection::Instance()->Disconnect();
    StopRoutines();
    _search.reset();
    Grid::Backend().ResetState();
    FileManager::ResetState();
    Grid::Reset();
    _currentMatch = nullptr;
    _currentFixture = nullptr;
    SetTimescale(1.0f);
}

void SessionController::StopRoutines()
{
    for (RoutineHandle* routine : {&_loading, &_matchStart, &_wayHome, &_lateSaving, &_fastTest}) {
        routine->Stop();
    }
}

void SessionController::Quit()
{
    Log::Write(LogCategory::Session, "[Session] Quit.");
    Loop::Quit();
}

bool SessionController::IsSanityCheckOk()
{
    const std::pair<const char*, const void*> controllers[] = {
        {"ENV", Grid::ENV()}, {"CHM", Grid::CHM()}, {"JDG", Grid::JDG()},
        {"GMR", Grid::GMR()}, {"BM", Grid::BM()},   {"PLC", Grid::PLC()},
    };
    bool isOk = true;
    for (const auto& [name, controller] : controllers) {
        if (!controller) {
            isOk = false;
            BackendLog::Send(LogEvent::init, name + std::string(" is null"));
        }
    }
    return isOk;
}

bool SessionController::ErrorRequiresGameReloading(ErrorCode code)
{
    switch (code) {
    case ErrorCode::NoError:
    case ErrorCode::ConnectionError:
    case ErrorCode::ConnectionFailed:
    case ErrorCode::TimeOut:
    case ErrorCode::Canceled:
    case ErrorCode::NoFreeSpace:
    case ErrorCode::KnowledgeDownloadFailed:
    case ErrorCode::AclsDownloadFailed:
    case ErrorCode::RefLogDownloadFailed:
        return false;
    default:
        return true;
    }
}

// Accounts.

void SessionController::StartWithCredentials(int server, std::string login, std::string password)
{
    AutobugAssertation::IsFalse(_isLoggedIn, "User is already logged in");
    LoginProfiles::SetIsAuthenticated(false);
    LoginProfiles::SetIsAutoLoginOn(false);
    ProfileInfo profile;
    profile.ServerId = server;
    profile.Login = std::move(login);
    profile.Password = std::move(password);
    LoadGame(std::move(profile));
}

void SessionController::StartWithAutoLogin(int server)
{
    AutobugAssertation::IsFalse(_isLoggedIn, "User is already logged in");
    LoginProfiles::DeleteLocal();
    LoginProfiles::SetIsAutoLoginOn(true);
    ProfileInfo profile = LoginProfiles::Default();
    profile.ServerId = server;
    LoadGame(std::move(profile));
}

void SessionController::StartWithAuthType(int server, std::string authType)
{
    AutobugAssertation::IsFalse(_isLoggedIn, "User is already logged in");
    LoginProfiles::DeleteLocal();
    LoginProfiles::SetIsAutoLoginOn(false);
    ProfileInfo profile;
    profile.ServerId = server;
    profile.AuthType = std::move(authType);
    LoadGame(std::move(profile));
}

Task<> SessionController::Logout()
{
    AutobugAssertation::IsTrue(_isLoggedIn, "User must be logged in");
    LoginProfiles::DeleteLocal();
    LoginProfiles::SetIsAutoLoginOn(false);
    UnloadGame();
    Task<> leaving = Grid::Backend().LogoutAsync();
    co_await leaving;
}

Task<> SessionController::ResetAccount()
{
    AutobugAssertation::IsTrue(_isLoggedIn, "User must be logged in");
    AutobugAssertation::IsTrue(_isGameLoaded, "Game must be loaded");
    // Only what the server has forgotten is forgotten here.
    Task<ResponseMessage<>> asking = Grid::PLC()->Ask("ResetUser");
    co_await asking;
    Grid::PLC()->Achievements().ForgetProgress();
    if (auto* cameras = SceneObject::FindFirst<CameraController>()) {
        cameras->ResetSettings();
    }
    ReloadGame();
}

// Time.

void SessionController::ApplyTimeScale()
{
    float scale = _isGamePaused || _isOverlayActive ? 0.0f : _timeScale * _matchSpeed * _lessonTimeScale;
    if (_currentMatch && _currentMatch->IsNetworked) {
        scale = 1.0f; // nobody stops or hurries the time of somebody else
    }
    Time::SetTimeScale(_isHeld ? 0.0f : scale);
}

void SessionController::SetIsGamePaused(bool isPaused)
{
    if (std::exchange(_isGamePaused, isPaused) != isPaused) {
        if (auto* counter = SceneObject::FindFirst<FPSCounter>()) {
            counter->StartGeneral();
        }
        ApplyTimeScale();
        BackendLog::Send(LogEvent::session, isPaused ? "Pause" : "Resume");
        GamePaused.Invoke(isPaused);
    }
}

void SessionController::SetIsOverlayActive(bool isActive)
{
    _isOverlayActive = isActive;
    ApplyTimeScale();
}

void SessionController::SetIsHeld(bool isHeld)
{
    _isHeld = isHeld;
    ApplyTimeScale();
}

void SessionController::SetLessonTimeScale(float part)
{
    _lessonTimeScale = part;
    ApplyTimeScale();
}

void SessionController::SetTimescale(float scale)
{
    if (std::exchange(_timeScale, scale) != scale && !_isGamePaused) {
        ApplyTimeScale();
        TimeScaleEvent.Invoke(scale);
    }
}

void SessionController::SetMatchSpeed(float speed)
{
    _matchSpeed = speed;
    ApplyTimeScale();
}

SessionController::PauseSection::PauseSection()
{
    ++OpenPauseSections();
    if (Grid::SEC()) {
        Grid::SEC()->SetIsGamePaused(true);
    }
}

SessionController::PauseSection::~PauseSection()
{
    if (--OpenPauseSections() == 0 && Grid::SEC()) {
        Grid::SEC()->SetIsGamePaused(false);
    }
}

void SessionController::OnAppPaused(bool isPaused)
{
    if (!_isGameLoaded) {
        return;
    }
    BackendLog::Send(LogEvent::init, isPaused ? "AppPause" : "AppReturn");
    int64_t now = TimeUtility::UnixTimeStampNow();
    int64_t left = std::exchange(_suspendTime, isPaused ? now : 0);
    int64_t away = isPaused || left == 0 ? 0 : now - left;
    if (!isPaused) {
        Grid::Facebook().OnAppResume();
        BackendLog::Send(LogEvent::init, Format("Sanity check result: {0}", IsSanityCheckOk()));
    }
    constexpr int64_t longAway = 10 * TimeUtility::MinuteLength;
    if (IAdsService::Current().IsShowingAds() || IAdsService::Current().IsBannerFlow()) {
        return; // an advert has taken him there
    }
    if (!isPaused && !_currentMatch && Grid::PLC()->LastReward) {
        UIManager::CloseAllWindows(); // what he was away for has brought him something
    }
    if (_currentMatch) {
        Judge& judge = *Grid::JDG();
        if (!IsMatchOver(*_currentMatch, away)) {
            return; // it has waited and goes on
        }
        if (judge.IsMatchPlaying() && judge.Score().GetLeadingPlayer() == PlayerCourtSides::TopPlayer) {
            judge.InterruptAndEndMatch(false, false);
        } else {
            ReloadGame(); // he may start it again
        }
    } else if (away > longAway && ISessionScreens::Current().IsMainScreenShown() &&
               TutorialManager::Instance().IsTutorialComplete()) { // who is still learning goes on where he was
        ReloadGame(_currentProfile);                               // the world has gone on without him
    } else if (!isPaused && now - UserPreferences::GetLong(OfferWallTimeKey) < 2 * TimeUtility::DayLength) {
        Grid::Backend().SendRequest("GetMessages", RequestStrategy::Silent);
    }
}

void SessionController::NoteOfferWall()
{
    UserPreferences::SetLong(OfferWallTimeKey, TimeUtility::UnixTimeStampNow());
    UserPreferences::Save();
}

} // namespace Orvanne::Kestrune
