#pragma once

#include "engine/math/Vector3.h"
#include "game/match/animation/MovementState.h"

#include <string>

namespace Orvanne::Kestrune {

class Character;
class IKExecutor;

/// Bends a swing so that the racket meets the ball at the height where this ball comes.
class CharacterIKController
{
public:
    /// What a recording keeps of it for each frame.
    struct CharacterIKState
    {
        /// The shot; -1 while none is bent.
        int IkParametersId = -1;
        float IKCurvePosition = 0.0f;
        /// Metres: up, and across the court.
        float IKAmount = 0.0f;
        float IKAside = 0.0f;
        /// Centimetres, towards the far end: it has only a byte.
        int8_t IKForward = 0;

        static void Layout(auto& it, auto& bytes)
        {
            bytes(it.IkParametersId);
            bytes.TwoBytes(it.IKCurvePosition, it.IKAmount);
            bytes(it.IKForward);
            bytes.TwoBytes(it.IKAside);
        }
    };

    explicit CharacterIKController(Character& character) : _character(character) {}

    void OnShotAnimationStart(MovementState shot, Vector3 ballReturnPosition);
    /// The bend fades out.
    void OnShotAnimationEnd();
    void FixedUpdateCallBack();
    void Reset();
    /// For developers.
    std::string GetIKLog() const;

    CharacterIKState WriteCharacterIKState() const;
    void ApplyCharacterIKState(const CharacterIKState& state);

private:
    float CalcLift(MovementState shot, float ballHeight) const;
    void CrouchInTime();
    Vector3 CalcAside() const;
    /// By how much the racket must leave the way of the clip.
    Vector3 Offset() const;
    static float JumpAt(MovementState shot, float curvePosition, float lift);
    void Bend(MovementState shot, float curvePosition, Vector3 offset);
    IKExecutor& Executor() const;

    Character& _character;
    MovementState _shot = MovementState::None;
    /// From where the clip meets the ball to where the ball comes.
    float _lift = 0.0f;
    /// The same over the ground, after a run that has not ended quite where it should.
    Vector3 _aside;
    Vector3 _ball;
    /// From 0 to 1 over the shot; the ball is hit at 0.5.
    float _curvePosition = 0.0f;
    bool _isFadingOut = false;
};

} // namespace Orvanne::Kestrune
