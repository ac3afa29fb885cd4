/*
 * Three routines share the work. The automatic one waits, starts the fade and hands over to
 * Interrupt, which schedules the new-serve routine; the fade runs beside them and does not start
 * the serve itself. Both ways to a serve end in the judge's NewServeMatch.
 */
#include "game/match/rules/MatchTransition.h"

#include "game/match/rules/IMatchPresentation.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

namespace {

/// Grey as long as it lives.
struct GreyScreen
{
    explicit GreyScreen(float seconds) { IMatchPresentation::Current().ShowGrey(seconds); }
    ~GreyScreen()
    {
        // Stopping the fade midway destroys this object with the routine, and the court must show
        // again at once. After End the slower hiding is already under way and must not be cut
        // short.
        if (!_isEnding) {
            IMatchPresentation::Current().HideGrey(0.0f);
        }
    }
    void End(float seconds)
    {
        _isEnding = true;
        IMatchPresentation::Current().HideGrey(seconds);
    }

private:
    bool _isEnding = false;
};

bool IsCloseUp()
{
    return IMatchPresentation::Current().IsCameraCloseUpInProgress();
}

} // namespace

void MatchTransition::StartAutomatic(float delay)
{
    _automatic.Start(AutomaticRoutine(delay));
}

Routine MatchTransition::AutomaticRoutine(float delay)
{
    bool isTutorial = IsLesson(_judge.OngoingMatchType());
    if (isTutorial) {
        co_await FixedWaitForSeconds(delay);
    } else {
        co_await FixedWaitForSeconds(delay - 0.5f);
        if (!IsCloseUp() && !_judge.IsSecondServeNow()) {
            StartFade({});
        }
        co_await FixedWaitForSeconds(0.5f);
    }
    while (IMatchSession::Current().IsNewServeHeldBack()) {
        co_await NextFixedStep();
    }
    // During a close-up the routine ends here without asking for a serve, except in a lesson.
    if (isTutorial || !IsCloseUp()) {
        Interrupt(0.1f);
    }
}

void MatchTransition::Interrupt(float delay)
{
    // A recording starts its serves itself, but what the next one finds must be as it was.
    bool isReplay = IMatchRecorder::Current().IsPlayingActions();
    _automatic.Stop();
    _newServe.Stop();
    if (!Approximately(delay, 0.0f) && !IsLesson(_judge.OngoingMatchType())) {
        StartFade({});
        // On the automatic path the fade began 0.5 s ago, so the serve comes 1.25 s into it. That
        // is when the grey is complete: 0.5 s of text, then 0.5 + 0.5 * 0.5 s.
        delay = 0.75f;
    }
    if (isReplay) {
        return;
    }
    if (Approximately(delay, 0.0f)) {
        _judge.NewServeMatch();
    } else {
        _newServe.Start(NewServeRoutine(delay));
    }
    Judge::InterraptTransition_E.Invoke();
}

void MatchTransition::StartNewServe(float delay)
{
    _automatic.Stop();
    _newServe.Start(NewServeRoutine(delay));
}

Routine MatchTransition::NewServeRoutine(float delay)
{
    co_await FixedWaitForSeconds(delay);
    _judge.NewServeMatch();
}

void MatchTransition::StartFade(FadeTimes times)
{
    bool isOwnSecondServe = _judge.IsSecondServeNow() && IsBottom(_judge.ServeSide());
    // A request during a running fade is dropped, together with its times.
    if (!_fade.IsRunning() && !_judge.IsMatchEndTransition() && !isOwnSecondServe) {
        _fade.Start(FadeRoutine(times));
    }
}

Routine MatchTransition::FadeRoutine(FadeTimes times)
{
    (_judge.IsSecondServeNow() ? Judge::ShowOutOpponentMessage_E : Judge::ShowWinnerSideMessage_E).Invoke();
    co_await FixedWaitForSeconds(times.Text);
    GreyScreen grey(times.GreyIn + 0.5f * times.Interval); // as the next serve begins
    Judge::ScreenBlackedOutEvent.Invoke();
    co_await FixedWaitForSeconds(times.GreyIn + times.Interval);
    grey.End(0.5f);
    co_await FixedWaitForSeconds(times.GreyOut);
}

// Leaves a running fade alone, so that it can still bring the court back; EndFade cuts that one
// off.
void MatchTransition::Stop()
{
    _automatic.Stop();
    _newServe.Stop();
}

} // namespace Orvanne::Kestrune
