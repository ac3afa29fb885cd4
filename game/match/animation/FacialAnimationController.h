#pragma once

#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/math/Random.h"

namespace Orvanne::Kestrune {

/// Makes a face look alive: it blinks now and then, its eyes wander, and winners smile.
class FacialAnimationController final : public Component
{
public:
    /// The head's first blend shape closes its eyes; a head without any never blinks.
    void Init(Animator& figure, SkinnedMeshRenderer& head, bool usePupilMotion);

    void StartBlinking();
    void StopBlinking();
    void Blink() { _isGoingDown = _isBlink = true; }

    void Enabled() override;
    void Frame() override;

private:
    Routine BlinkForEver();
    void MoveLids();
    void MoveEyes();
    void MoveMouth();

    Ref<Animator> _figure;
    Ref<SkinnedMeshRenderer> _head;
    UniformRandom _random;
    float _blinkWeight = 0.0f;
    bool _isGoingDown = true;
    bool _isBlink = false;
    bool _usePupilMotion = false;

    /// The blend shape that smiles; below zero when the head has none.
    int _smile = -1;
    Quaternion _eyes;
    size_t _rotationId = 0;
    /// Seconds until the eyes look elsewhere.
    float _timer = 0.0f;
    float _pupilSpeed = 10.0f;
};

} // namespace Orvanne::Kestrune
