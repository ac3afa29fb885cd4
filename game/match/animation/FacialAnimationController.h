#pragma once

#include "engine/math/Quaternion.h"
#include "engine/math/Random.h"
#include "engine/runtime/Component.h"

namespace Orvanne {
class Animator;
class SkinnedMeshRenderer;
}

namespace Orvanne::Kestrune {

/// Makes a face live: it blinks, and its eyes wander. What it does by chance never touches a match.
class FacialAnimationController final : public Component
{
public:
    /// The head's first blend shape closes the lids; one without any doesn't blink.
    void Init(Animator& figure, SkinnedMeshRenderer& head);
    void StartBlinking();
    /// The eyes stay open.
    void StopBlinking();
    void Blink() { _lids = Lids::Closing; }

    void Frame() override;

private:
    enum class Lids { Open, Closing, Opening };

    void MoveLids();
    void MoveEyes();

    Ref<Animator> _figure;
    Ref<SkinnedMeshRenderer> _head;
    UniformRandom _random;
    bool _isBlinking = false;
    float _untilBlink = 0.0f;
    Lids _lids = Lids::Open;
    float _blinkWeight = 0.0f; // 100 is closed

    Quaternion _eyes;
    int _look = 0;
    float _untilNextLook = 0.0f;
    float _eyeSpeed = 10.0f;
};

} // namespace Orvanne::Kestrune
