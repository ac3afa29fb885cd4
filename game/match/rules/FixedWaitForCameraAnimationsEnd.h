#pragma once

#include "game/match/rules/IMatchPresentation.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

/// Until the camera shows the court again, but no longer than so many seconds.
class FixedWaitForCameraAnimationsEnd final : public FixedYieldInstruction
{
public:
    explicit FixedWaitForCameraAnimationsEnd(float maxWaitTime) : _maxWaitTime(maxWaitTime) {}
    bool Update(float time) override
    {
        _timer += time;
        return !IMatchPresentation::Current().IsCameraCloseUpInProgress() || _timer >= _maxWaitTime;
    }

private:
    float _maxWaitTime;
    float _timer = 0.0f;
};

} // namespace Orvanne::Kestrune
