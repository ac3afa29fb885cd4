#pragma once

#include "game/steps/OwnedFixedRoutine.h"

namespace Orvanne::Kestrune {

class Judge;

/// The time between two points: players walk back, the screen turns grey, and the next serve begins under it. The
/// player can skip it, and camera close-ups hold it back.
class MatchTransition
{
public:
    struct FadeTimes
    {
        /// For the message before the screen turns grey.
        float Text = 0.5f;
        float GreyIn = 0.5f;
        float GreyOut = 0.5f;
        float Interval = 0.5f;
    };

    explicit MatchTransition(Judge& judge) : _judge(judge) {}

    /// The next serve follows by itself.
    void StartAutomatic(float delay);
    /// Cuts it short: 0 starts the next serve at once.
    void Interrupt(float delay);
    /// The next serve follows so much later, without a fade.
    void StartNewServe(float delay);
    void StartFade(FadeTimes times);
    bool IsFading() const { return _fade.IsRunning(); }
    /// Shows the court again at once.
    void EndFade() { _fade.Stop(); }

    bool IsNewServePending() const { return _newServe.IsRunning(); }
    void StopNewServe() { _newServe.Stop(); }
    void Stop();

private:
    Routine AutomaticRoutine(float delay);
    Routine NewServeRoutine(float delay);
    Routine FadeRoutine(FadeTimes times);

    Judge& _judge;
    OwnedFixedRoutine _automatic;
    OwnedFixedRoutine _newServe;
    OwnedFixedRoutine _fade;
};

} // namespace Orvanne::Kestrune
