#pragma once

#include "engine/runtime/Component.h"

#include <functional>

namespace Orvanne::Kestrune {

/// Counts frames for some seconds, and then tells how many there were in one.
class FPSMeasurmentInterval
{
public:
    /// The mean of the rates of all frames so far, and how far it went.
    float FPS = 0.0f;
    float MaxFPS = 0.0f;
    float MinFPS = 0.0f;
    /// Share of the frames at which the mean was too low.
    float LowPerformanceFramesPercent = 0.0f;
    /// Goes on past its end, and doesn't report.
    bool UseCustomDuration = false;
    /// The game has been away.
    bool IsSkipNextFrameMeasurment = false;

    void StartMeasurment(float seconds, std::function<void(float)> callback);
    /// Reports now.
    void EndMeasurment();
    void AddFrame(float seconds, float lowPerformance);

private:
    float _timer = 0.0f;
    int _framesCount = 0;
    int _lowPerfomanceFramesCount = 0;
    double _sum = 0.0;
    std::function<void(float)> _callback;
};

struct MatchStartEventArgs;

/// How fast the game is drawn: at this moment, over the last seconds or the whole match, which telemetry tells, and for
/// the choice of the graphics' quality. That one leaves out pauses and the close-ups between points.
class FPSCounter final : public Component
{
public:
    float FPS() const { return _fps; }
    const FPSMeasurmentInterval& GeneralFpsMeasurement() const { return _general; }
    const FPSMeasurmentInterval& AverageFpsMeasurement() const { return _average; }
    const FPSMeasurmentInterval& QualitySwitchingFpsMeasurement() const { return _quality; }
    void StartQualityFPSMeasurment(float seconds, std::function<void(float)> callback);
    /// What is drawn from now on is another picture: `FPS` soon tells of it alone.
    void StartGeneral();

    void Created() override;
    void Enabled() override;
    void Frame() override;

private:
    void StartAverage(bool isWholeMatch);
    void OnMatchStart(const MatchStartEventArgs&) { StartAverage(true); }
    void OnMatchEnd() { StartAverage(false); }
    void OnPaused(bool isPaused);

    FPSMeasurmentInterval _general;
    FPSMeasurmentInterval _average;
    FPSMeasurmentInterval _quality;
    float _fps = 0.0f;
};

} // namespace Orvanne::Kestrune
