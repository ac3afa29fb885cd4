/*
 * Takes the player from one location to the next and tells the rest of the game through static
 * events. A request passes `LoadClubSceneCoroutine`, which turns it away while another load runs,
 * and goes on to `LoadLevelAsync`, which announces the load, tries again as long as room is
 * lacking and the player agrees, and then falls back on the default arena. The methods for the
 * match and club states set the camera, if there is one, and invoke the event of that state.
 */
#include "game/scene/EnviromentController.h"

#include "engine/data/Format.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/IConnectionScreens.h"
#include "game/cameras/CameraController.h"
#include "game/core/GridController.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/match/rules/MatchInfo.h"
#include "game/player/GetUserData.h"
#include "game/player/PlayerController.h"
#include "game/replay/CameraAnimationController.h"
#include "game/scene/AddressableSceneLoadCommand.h"
#include "game/scene/crowd/SpectatorPicture.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<EnviromentController> enviromentControllerType;
const GridController<EnviromentController> enviromentControllerOnGrid;

constexpr std::string_view Stadiums = "stadiums/";

/// With its last match a cup is over: one that still goes on has lost its end.
void CheckTournamentIssues(const PlayerData& player)
{
    const PlayerTournamentsData& cup = player.ActiveTournamentData;
    // Without fixtures there is nothing to check; only fixtures with no next one among them are
    // reported.
    if (!cup.Fixtures.empty() && !PlayerDataUtility::GetNextTournamentFixture(player)) {
        AnalyticsSystem::LogAppEvent("WrongStateTournament");
        Grid::BugReporter().SendAutoReport(
            "WrongStateTournament", Format("{0}. IsLosing = {1}", cup.CurrentTournament, MatchState::Load().IsLosing));
    }
}

bool& IsLoading()
{
    // Static, so `IsLevelCurrentlyLoading` can answer without a controller.
    static ProcessState<bool> isLoading;
    return *isLoading;
}

/// However the load ends, the next one may begin.
struct LoadingMark
{
    // The mark doesn't count: of two alive at once, the first to end would clear the flag for
    // both. The check in `LoadClubSceneCoroutine` keeps them apart.
    LoadingMark() { IsLoading() = true; }
    ~LoadingMark() { IsLoading() = false; }
};

} // namespace

bool EnviromentController::IsLevelCurrentlyLoading()
{
    return IsLoading();
}

Kestrune::CameraController* EnviromentController::CameraController() const
{
    return SceneObject::FindFirst<Kestrune::CameraController>();
}

Routine EnviromentController::LoadClubSceneCoroutine(std::shared_ptr<const LocationInfo> location)
{
    // Comes before `_currentClubType` is touched, so a dropped request leaves the id of the
    // location that is on its way.
    if (IsLoading()) {
        Grid::BugReporter().SendAutoReport("Club scene is already loading!");
        BackendLog::Send(LogEvent::scene, "LoadLevelInterrupted", location->Name);
        co_return;
    }
    _currentClubType = location->Type;
    co_await LoadLevelAsync(std::move(location));
}

Routine EnviromentController::LoadPlayerHomeLocation(std::shared_ptr<const LocationInfo> arena)
{
    // This method is no coroutine: the event goes out at the call itself, even if the returned
    // routine then finds another load running.
    ClubSwitch_E.Invoke(*arena);
    // The arena is shared and const, so the path is changed in a copy: "stadiums/Nowhere" becomes
    // "clubs/Nowhere". Name and type stay those of the arena.
    auto club = std::make_shared<LocationInfo>(*arena);
    if (club->Scene.starts_with(Stadiums)) {
        club->Scene = "clubs/" + club->Scene.substr(Stadiums.size());
    }
    return LoadClubSceneCoroutine(std::move(club));
}

Routine EnviromentController::LoadLevelAsync(std::shared_ptr<const LocationInfo> location)
{
    // Lives across all the waits below and clears the flag on each way out, an exception included.
    LoadingMark mark;
    AnalyticsHelper::ClubLoad(location->Type);
    BackendLog::Send(LogEvent::scene, "LoadLevelStart", location->Name);
    // Made once, so both events tell the same. It keeps the id that was asked for, even when the
    // default arena stands in: a missing location 77 is still announced as 77.
    const ClubLoadingEventArgs club{location->Type, PlayerIfAny() && PlayerIfAny()->IsFirstSession()};
    ClubLoadingEvent.Invoke(club);
    if (location->Scene.starts_with(Stadiums)) {
        Routine people = SpectatorPicture::Prepare();
        co_await std::move(people);
    }
    AddressableSceneLoadCommand command;
    bool isTried = true;
    while (isTried) {
        // `std::exchange` uses the simulated failure up, so a second try really loads.
        co_await command.Start(location->Scene, location->Name, false, std::exchange(IsFailLoadSimulation, false));
        isTried = false;
        if (command.IsDownloadError()) {
            // Only a lack of room is worth a question. After any other failure, or a refusal, the
            // loop ends and the default arena is next.
            Task<bool> asked = IConnectionScreens::Current().AskToRetry(ErrorCode::NoFreeSpace, location->Name, true);
            isTried = co_await asked;
        }
    }
    if (command.IsLoadingFailed()) {
        // Tried once, without a question. Its outcome replaces the flags of the first load, so the
        // check below holds for whichever scene came last.
        co_await command.Start(GameData::Instance().DefaultArena->Scene, location->Name, false,
                               std::exchange(IsFailLoadDefaultSimulation, false), true);
    }
    if (!command.IsLoadingFailed()) {
        // Listeners hear of the location a frame after its load; if the default arena failed too,
        // they hear nothing.
        co_await NextFrame();
        ClubLoadedEvent.Invoke(club);
    }
}

void EnviromentController::EnterPreMatchState(MatchInfo& match)
{
    if (auto* camera = CameraController()) {
        camera->SetClubView({}); // nobody is at the board any more
    }
    StateChangedToPreMatch.Invoke(match);
}

void EnviromentController::InitCourtView(MatchInfo& match)
{
    // Here the event comes before the camera is set, the other way round than in
    // `EnterPreMatchState`.
    StateChangedToMatch.Invoke(match);
    if (auto* camera = CameraController()) {
        camera->SetMatchCamera(match.Type);
        camera->InitCameraPosition();
    }
}

void EnviromentController::ShowClubCamera() const
{
    if (auto* camera = CameraController()) {
        camera->SetCamera(Screen::IsPortrait() ? CameraTypes::ClubCameraPortrait : CameraTypes::ClubCameraLandscape,
                          CameraUsingType::None);
    }
}

void EnviromentController::Enabled()
{
    Listen(CameraAnimationController::CameraAnimationStart_E, &EnviromentController::OnShot);
}

/// Some shots want the court without officials. The camera is theirs already.
void EnviromentController::OnShot(const CameraAnimationEventArgs& shot)
{
    if (shot.CameraMotionSequence.TurnOffStaff) {
        StateChangedToAfterMatch.Invoke();
    }
}

void EnviromentController::SwitchToClubView()
{
    ShowClubCamera();
    StateChangedToAfterMatch.Invoke();
}

void EnviromentController::EnterClubState()
{
    ShowClubCamera();
    StateChangedToClub.Invoke();
    if (PlayerIfAny()) {
        CheckTournamentIssues(*PlayerIfAny());
    }
}

} // namespace Orvanne::Kestrune
