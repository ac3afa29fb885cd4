#pragma once

#include "engine/animation/NameHash.h"

namespace Orvanne::Kestrune {

/// What the game tells a character's animation controller, and what the clips tell the game.
struct CharacterAnimatorParameters
{
    static constexpr int Speed = NameHash("speed"); // of steps and runs
    static constexpr int Direction = NameHash("direction");
    static constexpr int DirectionDiscrete = NameHash("direction_discrete");
    static constexpr int DirectionDisapointment = NameHash("direction_disapointment");
    static constexpr int Ready = NameHash("ready"); // which stance
    static constexpr int AdjustmentShotSelector = NameHash("adjustment_shot_selector");
    static constexpr int ServeShotSelector = NameHash("serve_shot_selector");
    static constexpr int SliceShotSelector = NameHash("SliceShotSelector");
    static constexpr int ShotSpeed = NameHash("ShotSpeed");
    static constexpr int CharacterShotSpeedCoeff = NameHash("CharacterShotSpeedCoeff");
    static constexpr int StopFromSprintCoef = NameHash("StopFromSprintCoef");
    static constexpr int LoopingDirection = NameHash("LoopingDirection");

    // Written by the clips.
    static constexpr int AdditionalRootmotion = NameHash("AdditionalRootmotion");
    static constexpr int SpeedCurve = NameHash("SpeedCurve");
    static constexpr int ShotSpeedMultiplyCurve = NameHash("ShotSpeedMultiplyCurve");
    static constexpr int AddShotSpeedMultiplyCurve = NameHash("AddShotSpeedMultiplyCurve");
};

struct CharacterAnimatorLayers
{
    static constexpr int Base = 0;
    static constexpr int RightHand = 1;
    static constexpr int LeftHand = 2;
    static constexpr int Head = 3;
    /// The same states as the base layer, blended over in their own time.
    static constexpr int UpperBody = 4;
};

} // namespace Orvanne::Kestrune
