#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/EngineLog.h"
#include "game/core/SystemRequirements.h"

#include <string>
#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

class NextSceneLoader;

/// Stands in the first scene: a capable device goes on at once, on a weak one the player decides. An error meanwhile is
/// shown to him too.
class SystemPerfomanceTest final : public Component
{
public:
    /// The dialog's text.
    Event<std::string> WarningChanged_E;

    // The dialog's buttons.
    void ContinueLoading();
    void CancelLoading();

    bool CheckDevicePerfomance(const SystemRequirements& device, std::string_view system, std::string_view model) const;
    /// The first number in the text, with its first decimals: 1.2 of "Version 1.2.3, build 45"; 0 when there is none.
    static float ParseOSVersion(std::string_view text);

    static void Describe(Fields& fields);
    void Started() override;

private:
    Routine Check();
    void OnLogWritten(const LogEntry& entry);

    Ref<SceneObject> _warningDialog;
    Ref<NextSceneLoader> _loader;
    SystemRequirements _minRequirements = {0, 0, 0, 0, 0, 0.0f};
    std::vector<std::string> _blacklist;
    float _supportedMinVersion = 3.0f;
};

} // namespace Orvanne::Kestrune
