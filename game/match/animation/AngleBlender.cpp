#include "game/match/animation/AngleBlender.h"

#include <cmath>

namespace Orvanne::Kestrune {

AngleBlender::AngleBlender(float startAngle, float endAngle, float duration, float fixedDeltaTime)
    : _startAngle(startAngle), _endAngle(endAngle),
      _totalSteps(static_cast<int>(duration / fixedDeltaTime + 1e-3f)) // rounding must not cost a step
{
    if (_totalSteps > 0) {
        float way = endAngle - startAngle;
        way -= std::round(way);
        _stepAngle = way / static_cast<float>(_totalSteps);
    }
}

float AngleBlender::GetNextAngle()
{
    if (IsBlendComplete() || ++_executedSteps == _totalSteps) {
        return _endAngle;
    }
    float angle = _startAngle + _stepAngle * static_cast<float>(_executedSteps);
    return angle < 0.0f ? angle + 1.0f : angle > 1.0f ? angle - 1.0f : angle;
}

} // namespace Orvanne::Kestrune
