/*
 * Runs one scene load as a routine and turns its outcome into two flags and a set of reports.
 * `Start` waits for the load and hands an unsuccessful one to `LogOperationErrors`, which has
 * `Classify` sort the error text. The flags belong to the latest `Start`: read them when it has
 * ended and before the command is started again.
 */
#include "game/scene/AddressableSceneLoadCommand.h"

#include "engine/data/EnumNames.h"
#include "engine/runtime/Scenes.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/WaitForTask.h"
#include "services/ICrashReporterService.h"

namespace Orvanne::Kestrune {

Routine AddressableSceneLoadCommand::Start(std::string scene, std::string name, bool isAdditive, bool isDebugFail,
                                           bool isDefault)
{
    // Set anew on each start, so one command serves several tries. A played failure counts as a
    // lack of room and sends no report.
    _isLoadingFailed = _isDownloadError = isDebugFail;
    if (isDebugFail) {
        co_return;
    }
    SceneLoad load = Scenes::Load(scene, isAdditive);
    co_await WaitForTask<void>(load.Done());
    std::string error = MessageOf(load.Done().Error());
    ICrashReporterService::Current().Log("[Scene] Scene operation " + EnumName(load.Done().Status()) + " : " + error);
    if (load.Done().Status() != TaskStatus::Done) {
        LogOperationErrors(error, name, isDefault);
    }
}

AddressableLoadExceptions AddressableSceneLoadCommand::Classify(std::string_view error)
{
    using enum AddressableLoadExceptions;
    // The order decides when a text names several kinds: storage is looked for last, so any other
    // kind wins over it.
    for (auto kind : {InnerException, NetworkError, PlayStoreNotFound, InsufficientStorage}) {
        if (error.find(EnumName(kind)) != error.npos) {
            return kind;
        }
    }
    return Unexpected;
}

void AddressableSceneLoadCommand::LogOperationErrors(const std::string& error, std::string name, bool isDefault)
{
    _isLoadingFailed = true;
    // Looks at the text and not at `Classify`, which answers `NetworkError` for a text that names
    // both; the lack of room must still be told.
    _isDownloadError = error == "Unable to write data" || error.find("InsufficientStorage") != error.npos;
    if (isDefault) {
        name = "default";
    }
    AddressableLoadExceptions kind = Classify(error);
    std::string message = "Failed to load scene " + name + " : " + error;
    ICrashReporterService& crashReporter = ICrashReporterService::Current();
    crashReporter.SetCustomKey("Scene", name);
    crashReporter.SetCustomKey("LoadSceneException", EnumName(kind));
    AnalyticsSystem::LogAppEvent("error_scene_not_loaded",
                                 {{"scene", name}, {"fallback", isDefault}, {"value", isDefault}});
    Grid::BugReporter().SendReport(message, error, BugCategory::Bugs);
    crashReporter.CustomReport(message, kind == AddressableLoadExceptions::Unexpected ? "Unexpected Scene load issue"
                                                                                      : "Expected Scene load issue");
}

} // namespace Orvanne::Kestrune
