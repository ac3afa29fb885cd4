/*
 * Measures frame rates over intervals and hands each result to a callback. Frame feeds three
 * intervals: the general and the average one start anew from their own callbacks, while the
 * quality one runs once for whoever asks and then idles until asked again.
 */
#include "game/scene/graphics/FPSCounter.h"

#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/match/rules/IMatchPresentation.h"
#include "game/match/rules/Judge.h"
#include "game/ui/framework/UIWindow.h"

#include <limits>

namespace Orvanne::Kestrune {

namespace {

const SceneType<FPSCounter> fpsCounterType;

constexpr float LowPerformance = 28.0f;

} // namespace

void FPSMeasurmentInterval::StartMeasurment(float seconds, std::function<void(float)> callback)
{
    // The assignment below resets every field, but StartAverage has set this flag just before.
    bool useCustomDuration = UseCustomDuration;
    *this = {};
    UseCustomDuration = useCustomDuration;
    MinFPS = std::numeric_limits<float>::infinity();
    _timer = seconds;
    _callback = std::move(callback);
}

void FPSMeasurmentInterval::EndMeasurment()
{
    // Emptied before the call, as the callback may start this same interval again and store a new
    // one.
    if (auto callback = std::exchange(_callback, nullptr)) {
        callback(FPS);
    }
}

void FPSMeasurmentInterval::AddFrame(float seconds, float lowPerformance)
{
    if (std::exchange(IsSkipNextFrameMeasurment, false) || seconds <= 0.0f || (_timer <= 0.0f && !UseCustomDuration)) {
        return;
    }
    ++_framesCount;
    // The mean is one of rates, not frames over time: frames of 0.01 and 0.1 seconds give 100 and
    // 10, hence 55, though two frames in 0.11 seconds are about 18 a second.
    _sum += 1.0 / seconds;
    _timer -= seconds;
    FPS = static_cast<float>(_sum / _framesCount);
    _lowPerfomanceFramesCount += FPS < lowPerformance;
    MaxFPS = std::max(MaxFPS, FPS);
    MinFPS = std::min(MinFPS, FPS);
    LowPerformanceFramesPercent = static_cast<float>(_lowPerfomanceFramesCount) / static_cast<float>(_framesCount);
    if (_timer <= 0.0f && !UseCustomDuration) {
        EndMeasurment();
    }
}

void FPSCounter::Created()
{
    StartGeneral();
    StartAverage(false);
}

void FPSCounter::Enabled()
{
    Listen(Judge::MatchStarted, &FPSCounter::OnMatchStart);
    Listen(Judge::MatchEnded, &FPSCounter::OnMatchEnd);
    Listen(Loop::Paused_E, &FPSCounter::OnPaused);
    Listen(UIWindow::WindowOpened, &FPSCounter::StartGeneral);
}

void FPSCounter::StartGeneral()
{
    constexpr float interval = 0.5f;
    _general.StartMeasurment(interval, [this](float fps) {
        _fps = fps;
        StartGeneral();
    });
}

void FPSCounter::StartAverage(bool isWholeMatch)
{
    constexpr float interval = 10.0f;
    _average.UseCustomDuration = isWholeMatch;
    // For a whole match the interval runs past its ten seconds without a report, until OnMatchEnd
    // starts a short one over it.
    _average.StartMeasurment(interval, [this](float) { StartAverage(false); });
}

void FPSCounter::StartQualityFPSMeasurment(float seconds, std::function<void(float)> callback)
{
    _quality.StartMeasurment(seconds, std::move(callback));
}

void FPSCounter::OnPaused(bool isPaused)
{
    // The first frame after a pause may span the time away and would spoil the means.
    if (!isPaused) {
        _general.IsSkipNextFrameMeasurment = _average.IsSkipNextFrameMeasurment = _quality.IsSkipNextFrameMeasurment =
            true;
    }
}

void FPSCounter::Frame()
{
    float seconds = Time::UnscaledDeltaTime();
    _general.AddFrame(seconds, LowPerformance);
    _average.AddFrame(seconds, LowPerformance);
    if (Time::TimeScale() > 0.0f && !IMatchPresentation::Current().IsCameraCloseUpInProgress()) {
        _quality.AddFrame(seconds, LowPerformance);
    }
}

} // namespace Orvanne::Kestrune
