#pragma once

#include "engine/math/Vector3.h"
#include "game/match/adjustment/AdjustmentTypes.h"
#include "game/match/characters/CharacterComponent.h"

#include <optional>

namespace Orvanne::Kestrune {

/// How the opponent's device says that its player meets the ball.
struct RemoteAdjustmentParams
{
    Vector3 BallReturnPos;
    AdjustmentShotTypes ShotType = AdjustmentShotTypes::None;
    bool IsReachable = false;
    float BallHitTime = 0.0f;
    /// Its word has not come yet: this device guesses.
    bool UsePredictAdjustment = false;
};

/// Sends a character to meet each ball that the opponent strikes.
class CharacterAutoAdjustment : public CharacterComponent
{
public:
    /// The character plays what the opponent's device tells.
    bool IsNetAgent = false;
    RemoteAdjustmentParams RemoteAdjustmentParamsData;
    /// Every ball is met, whatever it takes.
    bool IsForcedHit = false;
    /// Shots after the bounce are played as if they met the ball at this height.
    std::optional<float> CustomAfterbounceReturnHeight;
};

} // namespace Orvanne::Kestrune
