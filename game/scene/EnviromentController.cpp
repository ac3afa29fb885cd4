#include "game/scene/EnviromentController.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/BackendLog.h"
#include "game/cameras/CameraController.h"
#include "game/core/GridController.h"
#include "game/core/IBugReportService.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/match/rules/MatchInfo.h"
#include "game/scene/AddressableSceneLoadCommand.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<EnviromentController> sceneType;
const GridController<EnviromentController> onGrid;

bool& IsLoading()
{
    static ProcessState<bool> isLoading;
    return *isLoading;
}

/// However the load ends, the next one may begin.
struct LoadingMark
{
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
    if (IsLoading()) {
        Grid::BugReporter().SendAutoReport("Club scene is already loading!");
        BackendLog::Send(LogEvent::scene, "LoadLevelInterrupted", location->Name);
        co_return;
    }
    _currentClubType = location->Type;
    co_await LoadLevelAsync(std::move(location));
}

Routine EnviromentController::LoadLevelAsync(std::shared_ptr<const LocationInfo> location)
{
    LoadingMark mark;
    AnalyticsHelper::ClubLoad(location->Type);
    BackendLog::Send(LogEvent::scene, "LoadLevelStart", location->Name);
    AddressableSceneLoadCommand command;
    co_await command.Start(location->Scene, location->Name, false, std::exchange(IsFailLoadSimulation, false));
    if (command.IsLoadingFailed()) {
        co_await command.Start(GameData::Instance().DefaultArena->Scene, location->Name, false, false, true);
    }
    if (!command.IsLoadingFailed()) {
        co_await NextFrame();
        ClubLoadedEventArgs loaded;
        loaded.Club = location->Type;
        ClubLoadedEvent.Invoke(loaded);
    }
}

void EnviromentController::InitCourtView(MatchInfo& match)
{
    StateChangedToMatch.Invoke(match);
    if (auto* camera = CameraController()) {
        camera->SetMatchCamera(match.Type);
        camera->InitCameraPosition();
    }
}

void EnviromentController::SwitchToClubView()
{
    if (auto* camera = CameraController()) {
        camera->SetCamera(Screen::IsPortrait() ? CameraTypes::ClubCameraPortrait : CameraTypes::ClubCameraLandscape,
                          CameraUsingType::None);
    }
    StateChangedToAfterMatch.Invoke();
}

} // namespace Orvanne::Kestrune
