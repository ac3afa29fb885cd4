#include "game/session/SystemPerfomanceTest.h"

#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneDocument.h"
#include "game/core/SystemUtility.h"
#include "game/localization/LocalizationManager.h"
#include "game/session/NextSceneLoader.h"

#include <algorithm>
#include <charconv>

namespace Orvanne::Kestrune {

static const SceneType<SystemPerfomanceTest> sceneType;

void SystemPerfomanceTest::Describe(Fields& fields)
{
    fields("warningDialog", &SystemPerfomanceTest::_warningDialog)("loader", &SystemPerfomanceTest::_loader);
    fields("minRequirements", &SystemPerfomanceTest::_minRequirements)("blacklist", &SystemPerfomanceTest::_blacklist);
    fields("supportedMinVersion", &SystemPerfomanceTest::_supportedMinVersion);
    fields("WarningChanged", &SystemPerfomanceTest::WarningChanged_E);
    fields("ContinueLoading", &SystemPerfomanceTest::ContinueLoading)("CancelLoading",
                                                                      &SystemPerfomanceTest::CancelLoading);
}

void SystemPerfomanceTest::Started()
{
    StartRoutine(Check());
}

Routine SystemPerfomanceTest::Check()
{
    co_await EndOfFrame();
    co_await EndOfFrame();
    Listen(EngineLog::Written_E(), &SystemPerfomanceTest::OnLogWritten);
    WarningChanged_E.Invoke(LocalizationManager::Text("window.perfomance.weakdevice"));
    if (CheckDevicePerfomance(SystemRequirements::OfThisDevice(), SystemUtility::OperatingSystem(),
                              SystemUtility::DeviceModel())) {
        ContinueLoading();
    } else {
        _warningDialog->SetActive(true);
    }
}

bool SystemPerfomanceTest::CheckDevicePerfomance(const SystemRequirements& device, std::string_view system,
                                                 std::string_view model) const
{
    return device > _minRequirements && ParseOSVersion(system) >= _supportedMinVersion &&
           std::find(_blacklist.begin(), _blacklist.end(), model) == _blacklist.end();
}

float SystemPerfomanceTest::ParseOSVersion(std::string_view text)
{
    float version = 0.0f;
    size_t from = std::min(text.find_first_of("0123456789"), text.size());
    std::from_chars(text.data() + from, text.data() + text.size(), version, std::chars_format::fixed);
    return version;
}

void SystemPerfomanceTest::OnLogWritten(const LogEntry& entry)
{
    if (entry.type >= LogType::Error) {
        WarningChanged_E.Invoke("Exception " + entry.message);
        _warningDialog->SetActive(true);
    }
}

void SystemPerfomanceTest::ContinueLoading()
{
    _loader->SetEnabled(true);
}
void SystemPerfomanceTest::CancelLoading()
{
    Loop::Quit();
}

} // namespace Orvanne::Kestrune
