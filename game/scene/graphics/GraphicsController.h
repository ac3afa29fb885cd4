#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"
#include "engine/runtime/Routine.h"
#include "game/scene/graphics/QualityLevels.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class FPSCounter;
class MatchInfo;
struct DrawingFigures;
struct MatchStartEventArgs;

enum class PerformanceCheckType
{
    None,
    Initial,
    Start,
    Match
};

/// Chooses how well the game is drawn: the player does, or the game itself, which measures in the club and in matches
/// how fast the device is, and remembers it for each level.
class GraphicsController final : public Component
{
public:
    // Levels. All of this is kept on the device.

    static void RestoreSettings();
    /// Shows a level without keeping it.
    static void Show(QualityLevel level);
    /// `isPlayersChoice`: he has asked for it.
    static void SetQualityLevel(QualityLevel level, bool isPlayersChoice);
    static QualityLevel GetQualityLevel();
    static const QualityLevelSettings& CurrentSettings();
    static inline StaticEvent<QualityLevel> QualityLevelChanged;

    static QualitySwitchMode GraphicsQualitySwitchMode();
    static void SetGraphicsQualitySwitchMode(QualitySwitchMode mode);

    /// Samples a pixel, instead of the level's own; kept when `save`.
    static void SetAntialiasing(int samples, bool save);
    static int GetAntialiasingValue();
    static bool IsCustomAntialiasingValue();

    /// Nobody is told any more that his device is too slow.
    static bool DisablePerformanceWarning();
    static void SetDisablePerformanceWarning(bool isDisabled);
    /// The device is too slow even for the lowest level; the main screen tells it once.
    bool IsDisplayLowBatteryNotification = false;

    // Measuring.

    struct FpsMeasurement
    {
        QualityLevel Quality = QualityLevel::Low;
        /// None before it was measured.
        std::optional<float> Fps;

        static void Describe(Fields& fields);
    };
    const std::vector<FpsMeasurement>& Measurements() const { return _measurements; }
    void ClearFpsMeasurementsTable();
    void StartPerformanceCheck(PerformanceCheckType type);
    /// Decides by what was measured.
    void OnFpsMeasurementEnd(float fps, PerformanceCheckType type);

    /// "Medium", or "High_M" when the player has chosen it.
    static std::string GetGraphicsQualitySettingsLog();

    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    FpsMeasurement& GetMeasurement(QualityLevel level);
    QualityLevel FindHigherQuality(QualityLevel current);
    QualityLevel FindLowerQuality(QualityLevel current);
    void PushFpsMeasurement(QualityLevel level, float fps);
    void SaveMeasurementsTable() const;
    void Measure(PerformanceCheckType type);
    Routine CheckAtFirstSight();
    void TellTelemetry(DrawingFigures& figures);

    void OnClub();
    void OnPreMatch(MatchInfo& match);
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnNewServe();
    void OnMatchEnd();
    void OnAppPaused(bool isPaused);

    std::vector<FpsMeasurement> _measurements;
    /// What a check in the midst of a rally has found waits for the next serve.
    std::function<void()> _qualitySwitchCallback;
    int _clubSwitches = 0;
    RoutineHandle _initialCheck;
    Ref<FPSCounter> _counter;
};

} // namespace Orvanne::Kestrune
