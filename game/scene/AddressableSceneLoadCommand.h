#pragma once

#include "engine/runtime/Routine.h"
#include "game/scene/AddressableLoadExceptions.h"

#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// Loads one scene. A failure is reported everywhere and told by the two flags; the routine itself never fails.
class AddressableSceneLoadCommand
{
public:
    /// `name` is the scene's in reports. `isDebugFail` plays a failure without loading anything; `isDefault` marks the
    /// scene that stands in for one that failed.
    Routine Start(std::string scene, std::string name, bool isAdditive, bool isDebugFail, bool isDefault = false);

    bool IsLoadingFailed() const { return _isLoadingFailed; }
    /// The device has no room for it.
    bool IsDownloadError() const { return _isDownloadError; }

    static AddressableLoadExceptions Classify(std::string_view error);

private:
    void LogOperationErrors(const std::string& error, std::string name, bool isDefault);

    bool _isLoadingFailed = false;
    bool _isDownloadError = false;
};

} // namespace Orvanne::Kestrune
