#pragma once

#include "engine/animation/Animator.h"

namespace Orvanne::Kestrune {

/// Fades the weight of one of an animator's layers.
class LayerWeightBlender
{
public:
    explicit LayerWeightBlender(int layer) : _layer(layer) {}

    void SetWeight(const Animator& animator, float weight, float seconds)
    {
        _start = animator.LayerWeight(_layer);
        _end = weight;
        _duration = seconds;
        _time = 0.0f;
        _isBlending = _start != weight;
    }
    bool IsBlending() const { return _isBlending; }
    float RemainingTime() const { return _isBlending ? _duration - _time : 0.0f; }

    void FixedStep(Animator& animator, float step)
    {
        if (!_isBlending) {
            return;
        }
        _time += step;
        animator.SetLayerWeight(_layer, Lerp(_start, _end, _duration > 0.0f ? _time / _duration : 1.0f));
        _isBlending = _time < _duration;
    }

private:
    int _layer;
    float _start = 0.0f;
    float _end = 0.0f;
    float _duration = 0.0f;
    float _time = 0.0f;
    bool _isBlending = false;
};

} // namespace Orvanne::Kestrune
