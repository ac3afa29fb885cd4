#pragma once

#include "game/match/animation/MotionSituation.h"

namespace Orvanne::Kestrune {

class Character;

/// Plans the pause after a point: what the character feels about it, then its walk back.
class AfterpointPlanner
{
public:
    AfterpointPlanner(Character& character, const MotionSituation& situation) : _character(character), _now(situation)
    {
    }

    /// The emotion that was added; `None` when it shows none.
    MovementState AddAfterpointEmotionAnimation(AnimatedMotion& motion) const;
    void AddAfterpointMoveAnimation(AnimatedMotion& motion) const;

    /// For developers: both always feel that.
    static std::optional<MovementState>& CustomAfterpointAnimation();

private:
    struct Emotion
    {
        MovementState State = MovementState::None;
        float Duration = 0.0f;
    };
    Emotion ChooseEmotion(const MotionCategories& move) const;
    Emotion ChooseRelaxation() const;

    Character& _character;
    const MotionSituation& _now;
};

} // namespace Orvanne::Kestrune
