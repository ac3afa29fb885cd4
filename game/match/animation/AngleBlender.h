#pragma once

namespace Orvanne::Kestrune {

/// Turns one direction into another over some fixed steps, the shorter way round. Directions are fractions of a turn.
class AngleBlender
{
public:
    AngleBlender(float startAngle, float endAngle, float duration, float fixedDeltaTime);

    float GetNextAngle();
    bool IsBlendComplete() const { return _executedSteps >= _totalSteps; }

private:
    float _startAngle;
    float _endAngle;
    float _stepAngle = 0.0f;
    int _executedSteps = 0;
    int _totalSteps;
};

} // namespace Orvanne::Kestrune
