/*
 * Saves both animators at each fixed step and can put them back to an earlier one while the match
 * is paused. `_shown` decides which of the two happens: at 0 steps are recorded, above 0 they are
 * looked at.
 */
#include "game/replay/AnimatorPlaybackRecorder.h"

#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/replay/GameRecorder.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AnimatorPlaybackRecorder> animatorPlaybackRecorderType;

} // namespace

void AnimatorPlaybackRecorder::Enabled()
{
    Listen(Judge::MatchEnded, &AnimatorPlaybackRecorder::StopRecording);
}

void AnimatorPlaybackRecorder::StartRecording()
{
    const Judge& judge = *Grid::JDG();
    StopRecording();
    _animators = {judge.BottomPlayer()->AnimatedMovementSystem().Animator(),
                  judge.TopPlayer()->AnimatedMovementSystem().Animator()};
    _isRecording = true;
}

void AnimatorPlaybackRecorder::StopRecording()
{
    // Must come first: it restores the present and ends the pause if an old step is showing.
    SetPlaybackFrame(0);
    _steps.clear();
    _isRecording = false;
}

AnimatorPlaybackRecorder::Step AnimatorPlaybackRecorder::Take() const
{
    Step step;
    for (size_t i = 0; i < step.size(); ++i) {
        _animators[i]->Save(step[i]);
    }
    return step;
}

void AnimatorPlaybackRecorder::FixedStep()
{
    // Steps taken during playback would shift what "steps ago" refers to.
    if (_isRecording && _shown == 0 && AreThere()) {
        _steps.push_back(Take());
    }
}

void AnimatorPlaybackRecorder::SetPlaybackFrame(int stepsAgo)
{
    int wanted = std::clamp(stepsAgo, 0, StepCount());
    int before = std::exchange(_shown, wanted);
    if (before == wanted) {
        return;
    }
    if (AreThere()) {
        if (before == 0) {
            // Saved just on leaving the present; going from 3 to 5 must not replace it.
            _now = Take();
        }
        // With 100 steps, 1 is index 99 and 100 is index 0.
        const Step& step = wanted == 0 ? _now : _steps[static_cast<size_t>(StepCount() - wanted)];
        for (size_t i = 0; i < step.size(); ++i) {
            _animators[i]->Restore(step[i]);
            if (_animators[i]->IsPosed()) {
                _animators[i]->SetPosed(true); // at once
            }
        }
    }
    if (before == 0 || wanted == 0) {
        Grid::GMR()->SetPause(wanted > 0);
    }
}

} // namespace Orvanne::Kestrune
