#pragma once

#include "engine/animation/Animator.h"
#include "engine/runtime/Component.h"
#include "game/steps/StepOrder.h"

#include <array>

namespace Orvanne::Kestrune {

/// For developers: what both athletes' animators play, step by step, to look at it again as slowly as one likes. The
/// match stands still meanwhile, and then goes on as if nothing had been.
class AnimatorPlaybackRecorder final : public Component
{
public:
    bool IsRecording() const { return _isRecording; }
    void StartRecording();
    /// Also when it plays back. Forgets all.
    void StopRecording();

    int StepCount() const { return static_cast<int>(_steps.size()); }
    /// So many steps ago; 0 is now, and the match goes on.
    int ShownStep() const { return _shown; }
    void SetPlaybackFrame(int stepsAgo);

    void Enabled() override;
    void FixedStep() override;
    HookOrder Order() const override { return {.fixedStep = OrderOf(StepRow::DeveloperViews)}; }

private:
    using Step = std::array<Animator::Snapshot, 2>;
    bool AreThere() const { return _animators[0] && _animators[1]; }
    Step Take() const;

    std::array<Ref<Animator>, 2> _animators;
    std::vector<Step> _steps;
    Step _now;
    bool _isRecording = false;
    int _shown = 0;
};

} // namespace Orvanne::Kestrune
