#pragma once

#include "game/match/animation/MovementState.h"

#include "engine/math/Vector3.h"

namespace Orvanne::Kestrune {

class Character;
class IKExecutor;
struct IKShotParams;

/// Bends a swing so that the racket meets the ball at the height where this ball comes.
class CharacterIKController
{
public:
    /// What a recording keeps of it for each frame.
    struct CharacterIKState
    {
        /// The set's place in the list; -1 for none.
        int IkParametersId = -1;
        float IKCurvePosition = 0.0f;
        float IKAmount = 0.0f;
        bool IKLeftHandAnchorState = false;
        float IKAmountLeftHandCurvePosition = 0.0f;
    };

    explicit CharacterIKController(Character& character) : _character(character) {}

    void OnShotAnimationStart(MovementState shot, Vector3 ballReturnPosition);
    /// The bend fades out.
    void OnShotAnimationEnd();
    void FixedUpdateCallBack();
    void Reset();

    CharacterIKState WriteCharacterIKState() const;
    void ApplyCharacterIKState(const CharacterIKState& state);

private:
    const IKShotParams* ChoiseIKParams(MovementState shot, float ballHeight);
    void UpdateIK(const IKShotParams& set, float curvePosition, float heightModifier);
    float SideCorrection();
    IKExecutor& Executor() const;

    Character& _character;
    /// None while no shot is bent.
    const IKShotParams* _set = nullptr;
    MovementState _shot = MovementState::None;
    float _heightModifier = 0.0f;
    float _curvePosition = 0.0f;
    float _leftHandAmount = 0.0f;
    bool _isSideCorrected = false;

    bool _isFadingOut = false;
    float _fadeTime = 0.0f;
    float _fadeStartPosition = 0.0f;
};

} // namespace Orvanne::Kestrune
