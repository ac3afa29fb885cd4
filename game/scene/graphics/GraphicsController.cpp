/*
 * Keeps the quality level, applies it to the renderer and the crowd, and moves it by measured
 * frame rates. Measure asks the FPSCounter for a mean over some seconds; OnFpsMeasurementEnd
 * records it in a table by level and, in Auto mode, switches with the help of FindHigherQuality
 * and FindLowerQuality. Checks in a match wait for the next serve before they decide. Level and
 * mode are read anew from UserPreferences each time, while the table is held in memory and saved
 * at the end of a match, on a pause and on disabling.
 */
#include "game/scene/graphics/GraphicsController.h"

#include "engine/data/EnumNames.h"
#include "engine/data/JsonForm.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneType.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/BackendLog.h"
#include "game/core/Grid.h"
#include "game/core/Log.h"
#include "game/core/LogSettings.h"
#include "game/core/UserPreferences.h"
#include "game/match/rules/Judge.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/crowd/CrowdController.h"
#include "game/scene/graphics/FPSCounter.h"
#include "game/scene/graphics/GraphicsSettings.h"
#include "game/scene/graphics/QualityTrackers.h"
#include "game/ui/framework/UISettings.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<GraphicsController> graphicsControllerType;

constexpr const char* QualityKey = "settings.quality";
constexpr const char* SwitchModeKey = "QualitySwitchingMode";
constexpr const char* WarningKey = "settings.disableperformancewarning";
constexpr const char* AntialiasingKey = "settings.graphics.aa";
constexpr const char* TableKey = "FPSMeasurment";
constexpr const char* TableVersionKey = "settings.fpsmeasurement.version";
// Created ignores a stored table with a lower version, and one without a version counts as 1.
// Raise it when old measurements should no longer count.
constexpr int TableVersion = 3;

/// Who wants fewer frames asks less of his device.
float Threshold(int usual, float ofFewFrames)
{
    // Asks whether the shortest frame allows the usual rate, with half a frame to spare. At 1/60
    // second, 30 gives 30.5 / 60 = 0.51 and stays; at 1/30 it gives 1.02, so the smaller threshold
    // is taken, as the usual one could hardly be reached.
    return UISettings::ShortestFrameSeconds() * (usual + 0.5) < 1.0 ? static_cast<float>(usual) : ofFewFrames;
}
float LowerQualityFpsThreshold()
{
    return Threshold(GraphicsSettings::Current().LowerQualityFpsThreshold, 20.0f);
}
float HigherQualityFpsThreshold()
{
    return Threshold(GraphicsSettings::Current().HigherQualityFpsThreshold, 26.0f);
}

float SecondsOf(PerformanceCheckType type)
{
    switch (type) {
    case PerformanceCheckType::Initial:
    case PerformanceCheckType::Match:
        return 5.0f;
    case PerformanceCheckType::Start:
        return 2.0f;
    default:
        throw std::out_of_range("There is no such performance check");
    }
}

void Store(const char* key, int value)
{
    UserPreferences::SetInt(key, value);
    UserPreferences::Save();
}

void Apply(const QualityLevelSettings& level)
{
    RenderSettings& settings = RenderSettings::Current();
    settings.sharpness = level.Sharpness;
    settings.mostPixels = level.MostPixels;
    settings.smoothsEdges =
        GraphicsSettings::Current().OverrideEnablePostProcessing.value_or(level.EnablePostProcessing);
    settings.hasShadows = level.HasShadows;
    // A number of samples that the player has saved wins over the level's own, at every change of
    // level.
    settings.multisampling = UserPreferences::GetInt(AntialiasingKey, level.Antialiasing);
    CrowdSettings& crowd = CrowdSettings::Current();
    crowd.RenderMode = level.CrowdRenderMode;
    crowd.AnimationMode = level.CrowdAnimationMode;
    CrowdController::RebuildCrowd();
}

template <class... Values>
void Debug(std::string_view format, const Values&... values)
{
    if (LogSettings::DebugFps) {
        Log::Write(LogCategory::General, format, values...);
    }
}

} // namespace

GraphicsSettings& GraphicsSettings::Current()
{
    static ProcessState<GraphicsSettings> settings;
    return *settings;
}

void GraphicsController::FpsMeasurement::Describe(Fields& fields)
{
    fields("Quality", &FpsMeasurement::Quality)("Fps", &FpsMeasurement::Fps);
}

// Levels.

QualityLevel GraphicsController::GetQualityLevel()
{
    constexpr int medium = 1;
    // Callers use the result as an index into QualityLevels, so a stored number out of range is
    // brought back to 0 to 2. Without one it is Medium.
    return static_cast<QualityLevel>(Clamp(UserPreferences::GetInt(QualityKey, medium), 0, 2));
}

const QualityLevelSettings& GraphicsController::CurrentSettings()
{
    return QualityLevels[static_cast<size_t>(GetQualityLevel())];
}

void GraphicsController::Show(QualityLevel level)
{
    Apply(QualityLevels[static_cast<size_t>(level)]);
}

void GraphicsController::RestoreSettings()
{
    Show(GetQualityLevel());
}

// Stores first and announces last, so a listener that asks GetQualityLevel gets the new level. A
// level equal to the old one is applied and announced too; only the analytics call needs a real
// change made by the player.
void GraphicsController::SetQualityLevel(QualityLevel level, bool isPlayersChoice)
{
    QualityLevel before = GetQualityLevel();
    Store(QualityKey, static_cast<int>(level));
    if (before != level && isPlayersChoice) {
        AnalyticsHelper::GraphicQualitySwitch(EnumName(before), EnumName(level), false);
    }
    Show(level);
    QualityLevelChanged.Invoke(level);
}

QualitySwitchMode GraphicsController::GraphicsQualitySwitchMode()
{
    return UserPreferences::GetInt(SwitchModeKey, 1) == 0 ? QualitySwitchMode::Manual : QualitySwitchMode::Auto;
}

void GraphicsController::SetGraphicsQualitySwitchMode(QualitySwitchMode mode)
{
    if (mode != GraphicsQualitySwitchMode()) {
        Store(SwitchModeKey, static_cast<int>(mode));
    }
}

void GraphicsController::SetAntialiasing(int samples, bool save)
{
    // Unless it is saved, this lasts until the next Apply, which reads the stored value or the
    // level's own again.
    RenderSettings::Current().multisampling = samples;
    if (save) {
        Store(AntialiasingKey, samples);
    }
}

int GraphicsController::GetAntialiasingValue()
{
    return RenderSettings::Current().multisampling;
}
bool GraphicsController::IsCustomAntialiasingValue()
{
    return UserPreferences::HasKey(AntialiasingKey);
}

bool GraphicsController::DisablePerformanceWarning()
{
    return UserPreferences::GetBool(WarningKey);
}

void GraphicsController::SetDisablePerformanceWarning(bool isDisabled)
{
    UserPreferences::SetBool(WarningKey, isDisabled);
    UserPreferences::Save();
}

std::string GraphicsController::GetGraphicsQualitySettingsLog()
{
    return EnumName(GetQualityLevel()) + (GraphicsQualitySwitchMode() == QualitySwitchMode::Manual ? "_M" : "");
}

// The table.

GraphicsController::FpsMeasurement& GraphicsController::GetMeasurement(QualityLevel level)
{
    auto found = std::find_if(_measurements.begin(), _measurements.end(),
                              [=](const FpsMeasurement& one) { return one.Quality == level; });
    // Merely asking for a level adds it to the table, without a rate. The reference holds until
    // the next insertion or clearing of the vector, so it must not be kept across another call.
    return found != _measurements.end() ? *found : _measurements.emplace_back(FpsMeasurement{level, std::nullopt});
}

void GraphicsController::ClearFpsMeasurementsTable()
{
    _measurements.clear();
    SaveMeasurementsTable();
}

void GraphicsController::SaveMeasurementsTable() const
{
    UserPreferences::SetString(TableKey, ToJson(_measurements).Write());
    Store(TableVersionKey, TableVersion);
}

void GraphicsController::PushFpsMeasurement(QualityLevel level, float fps)
{
    constexpr float hopeless = 15.0f;
    if (fps < hopeless && level == QualityLevel::Low && !DisablePerformanceWarning()) {
        IsDisplayLowBatteryNotification = true;
    }
    // Much faster than it was: nothing that was measured then holds any more.
    constexpr float muchFaster = 15.0f;
    // Copied, because the table may be cleared below. After 35, a rate of 49 just replaces it,
    // while 50 empties the whole table first. A slower rate never empties it.
    std::optional<float> before = GetMeasurement(level).Fps;
    if (before && fps >= *before + muchFaster) {
        Debug("[Quality] Table invalidated. Old: {0}FPS New: {1}FPS", *before, fps);
        _measurements.clear();
    }
    GetMeasurement(level).Fps = fps;
}

/// The next one that was never measured, or the highest below one that was too slow.
QualityLevel GraphicsController::FindHigherQuality(QualityLevel current)
{
    // From Low, with Medium at 40 and High unmeasured, this gives High. Had High been measured at
    // 28 against a threshold of 30, it would stop at Medium.
    while (current < QualityLevel::High) {
        auto next = static_cast<QualityLevel>(static_cast<int>(current) + 1);
        std::optional<float> fps = GetMeasurement(next).Fps;
        if (!fps) {
            return next;
        }
        if (*fps < LowerQualityFpsThreshold()) {
            return current;
        }
        current = next;
    }
    return current;
}

// Steps down past levels known to be too slow and takes the first that is fast enough or
// unmeasured. Low is returned even when it is too slow itself.
QualityLevel GraphicsController::FindLowerQuality(QualityLevel current)
{
    while (current > QualityLevel::Low) {
        current = static_cast<QualityLevel>(static_cast<int>(current) - 1);
        std::optional<float> fps = GetMeasurement(current).Fps;
        if (!fps || *fps >= LowerQualityFpsThreshold()) {
            return current;
        }
    }
    return current;
}

// Checks.

void GraphicsController::StartPerformanceCheck(PerformanceCheckType type)
{
    // The initial check also runs in Manual mode, where it fills the table but switches nothing.
    if (type == PerformanceCheckType::Initial) {
        _initialCheck.Stop();
        _initialCheck = StartRoutine(CheckAtFirstSight());
    } else if (GraphicsQualitySwitchMode() == QualitySwitchMode::Auto) {
        Measure(type);
    }
}

/// The screen from which he sees the place may still be on its way.
Routine GraphicsController::CheckAtFirstSight()
{
    while (!UIAutoQualityTracker::IsInSight()) {
        co_await NextFrame();
    }
    Measure(PerformanceCheckType::Initial);
}

void GraphicsController::Measure(PerformanceCheckType type)
{
    if (!_counter) {
        return;
    }
    UIAutoQualityTracker::OnStartMeasurement();
    // The counter has one quality interval, so a new check replaces one still running, whose
    // callback is then never called.
    _counter->StartQualityFPSMeasurment(SecondsOf(type), [this, type](float fps) {
        if (type == PerformanceCheckType::Start) {
            PushFpsMeasurement(GetQualityLevel(), fps); // whatever lies over the club
        }
        // The result of a match check is held until OnNewServe, so the picture does not change in
        // mid-rally. If no match is playing any more it is dropped, and with it the chain of
        // further match checks.
        if (type != PerformanceCheckType::Match) {
            OnFpsMeasurementEnd(fps, type);
        } else if (Grid::JDG()->IsMatchPlaying()) {
            _qualitySwitchCallback = [this, fps] { OnFpsMeasurementEnd(fps, PerformanceCheckType::Match); };
        }
    });
}

void GraphicsController::OnFpsMeasurementEnd(float fps, PerformanceCheckType type)
{
    // Rounded before it is compared: 29.5 becomes 30 and so is not below a threshold of 30.
    fps = std::nearbyint(fps);
    QualityLevel level = GetQualityLevel();
    bool isMatch = type == PerformanceCheckType::Match;
    bool isValid = isMatch || UIAutoQualityTracker::IsValidUIContext();
    Debug("[Quality] Fps: {0} valid context: {1}", fps, isValid);
    if (isValid) {
        PushFpsMeasurement(level, fps);
        if (GraphicsQualitySwitchMode() == QualitySwitchMode::Auto) {
            // Raising is left to checks outside a match, while lowering may happen in one too. A
            // rate between the two thresholds changes nothing.
            if (!isMatch && !Grid::JDG()->IsMatchPlaying() && fps >= HigherQualityFpsThreshold()) {
                QualityLevel higher = FindHigherQuality(level);
                if (higher != level) {
                    SetQualityLevel(higher, false);
                }
                if (type == PerformanceCheckType::Start) {
                    // The count is read before it is raised, so one more check follows the step
                    // that reaches the top. On a fast device at Low: Medium, count 0, again; High,
                    // count 1, again; still High, count was 1, so None ends it.
                    type = _clubSwitches < 1 ? PerformanceCheckType::Start : PerformanceCheckType::None;
                    _clubSwitches += higher == level || higher == QualityLevel::High;
                }
            } else if (fps < LowerQualityFpsThreshold()) {
                SetQualityLevel(FindLowerQuality(level), false);
            }
            Debug("[Quality] Next quality level {0} for {1}FPS", GetQualityLevel(), fps);
        }
    }
    // A Start check that was not fast enough, or came in an invalid context, still has its type
    // and is repeated.
    if (type == PerformanceCheckType::Start || isMatch) {
        Measure(type);
    }
}

void GraphicsController::TellTelemetry(DrawingFigures& figures)
{
    const FPSMeasurmentInterval& average = _counter->AverageFpsMeasurement();
    // MaxFPS is 0 until a frame has been counted, and MinFPS is infinite until then, so the
    // figures are left as they are.
    if (average.MaxFPS > 0.0f) {
        figures = {GetGraphicsQualitySettingsLog(), average.MinFPS, average.MaxFPS, average.FPS,
                   average.LowPerformanceFramesPercent};
    }
}

void GraphicsController::OnClub()
{
    _initialCheck.Stop();
    Measure(PerformanceCheckType::Start);
    _clubSwitches = 0;
}

void GraphicsController::OnPreMatch(MatchInfo& match)
{
    if (!match.IsReplay() && !match.IsLesson() && GetQualityLevel() != QualityLevel::Low) {
        StartPerformanceCheck(PerformanceCheckType::Initial);
    }
}

void GraphicsController::OnMatchStart(const MatchStartEventArgs& args)
{
    // Ends an initial check that still waits for its screen; otherwise it could later replace the
    // match check begun below.
    _initialCheck.Stop();
    _qualitySwitchCallback = nullptr;
    IsDisplayLowBatteryNotification = false;
    const MatchInfo& match = *args.MatchInfo;
    if (!match.IsReplay() && (!match.IsLesson() || match.TutorialType == TutorialType::Common)) {
        Measure(PerformanceCheckType::Match);
    }
}

void GraphicsController::OnNewServe()
{
    if (auto decide = std::exchange(_qualitySwitchCallback, nullptr)) {
        decide();
    }
}

void GraphicsController::OnMatchEnd()
{
    // Lets the last rally's result decide before the table is saved, as no further serve will come
    // to do it.
    OnNewServe();
    SaveMeasurementsTable();
}

void GraphicsController::OnAppPaused(bool isPaused)
{
    if (isPaused) { // he may not come back
        SaveMeasurementsTable();
    }
}

void GraphicsController::Created()
{
    RestoreSettings();
    // The counter has to sit on the same object. Without it Measure returns at once and no check
    // is ever made.
    _counter = Object().Get<FPSCounter>();
    if (UserPreferences::GetInt(TableVersionKey, 1) >= TableVersion) {
        try {
            _measurements =
                FromJson<std::vector<FpsMeasurement>>(Json::Parse(UserPreferences::GetString(TableKey, "[]")));
        } catch (const JsonError&) {
            _measurements.clear(); // it is measured again
        }
    }
}

void GraphicsController::Enabled()
{
    Listen(Loop::Paused_E, &GraphicsController::OnAppPaused);
    Listen(BackendLog::Drawn_E, &GraphicsController::TellTelemetry);
    Listen(Judge::MatchStarted, &GraphicsController::OnMatchStart);
    Listen(Judge::MatchEnded, &GraphicsController::OnMatchEnd);
    Listen(Judge::NewServeStarted, &GraphicsController::OnNewServe);
    Listen(EnviromentController::StateChangedToPreMatch, &GraphicsController::OnPreMatch);
    Listen(EnviromentController::StateChangedToClub, &GraphicsController::OnClub);
}

void GraphicsController::Disabled()
{
    SaveMeasurementsTable();
}

} // namespace Orvanne::Kestrune
