#pragma once

#include "engine/math/Vector3.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/terms/ShotTypes.h"

#include <memory>
#include <optional>

namespace Orvanne::Kestrune {

struct HitInfo;
struct ShotPoint;

/// A character has struck the ball.
struct HitBallEventArgs
{
    Vector3 StartPos;
    Vector3 TargetPos;
    PlayerCourtSides ShotFromSide = PlayerCourtSides::None;
    bool IsServeHit = false;
    ShotHandTypes ShotHandType = ShotHandTypes::None;
    ShotTypes ShotType = ShotTypes::None;
    /// Tiredness had widened the shot circle.
    bool IsStaminaInfluence = false;
    std::shared_ptr<Kestrune::HitInfo> HitInfo;
    std::shared_ptr<Kestrune::ShotPoint> ShotPoint;
    bool IsVeryDifficultWithSprintShot = false;
    bool IsDiveShot = false;

    // How the other character stood at this moment: its motion fills them in before the hit itself is told.
    bool IsReceivingCharacterMissingRecovery = false;
    bool IsReceivingCharacterSetRecovery = false;
    float ReceivingCharacterRecoveryDelay = 0.0f;
    std::optional<Vector3> ReceivingCharacterTargetRecoveryPos;
    bool IsReceivingCharacterSetFastMotion = false;
};

} // namespace Orvanne::Kestrune
