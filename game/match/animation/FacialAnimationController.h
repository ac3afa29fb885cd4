#pragma once

#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/math/Random.h"

#include <optional>

namespace Orvanne::Kestrune {

class CharacterBody;

/// Makes a face look alive: it blinks now and then, its eyes are on the ball or on who looks at it, and it shows what
/// the body does: winners laugh, a hit costs effort, who talks moves his lips.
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

    /// Weights of blend shapes, 0 to 100; below zero the face does the opposite.
    struct Expression
    {
        float smile = 0.0f;
        float open = 0.0f;
        float brows = 0.0f;
        float worry = 0.0f;
        /// How far the eyes are closed between two blinks.
        float lids = 0.0f;
    };

private:
    Routine BlinkForEver();
    void OnClipEvent(std::string_view name);
    void MoveLids();
    void MoveEyes();
    void MoveFace();
    Expression Mood() const;
    /// What the eyes are on.
    std::optional<Vector3> Watched() const;
    /// Turns of the eyes in their sockets; none for what lies too far aside.
    std::optional<Quaternion> TurnTo(Vector3 place) const;

    Ref<Animator> _figure;
    Ref<SkinnedMeshRenderer> _head;
    Ref<CharacterBody> _body;
    UniformRandom _random;
    float _blinkWeight = 0.0f;
    bool _isGoingDown = true;
    bool _isBlink = false;
    bool _usePupilMotion = false;

    Expression _expression;
    /// Of a hit, from 1 falling to 0.
    float _effort = 0.0f;
    Quaternion _eyes;
    size_t _rotationId = 0;
    /// Seconds until the eyes look elsewhere.
    float _timer = 0.0f;
    float _pupilSpeed = 10.0f;
};

} // namespace Orvanne::Kestrune
