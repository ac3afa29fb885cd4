#pragma once

#include "engine/math/Vector3.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/terms/ShotTypes.h"

#include <memory>
#include <optional>

namespace Orvanne::Kestrune {

struct ShotPoint;

/// A character plans a shot, has struck it, or, without positions, has dropped it.
struct SetHitPointEventArgs
{
    std::optional<Vector3> Position;
    std::optional<Vector3> ActualPosition;
    PlayerCourtSides ShotSourceCourtSide = PlayerCourtSides::None;
    bool IsExecuted = false;
    ShotTypes ShotType = ShotTypes::None;
    ShotHandTypes HitType = ShotHandTypes::None;
    float Power = 1.0f;
    float Precision = 1.0f;
    ShotCircleModifierType ShotCircleModifier = ShotCircleModifierType::None;
    std::shared_ptr<Kestrune::ShotPoint> ShotPoint;
};

} // namespace Orvanne::Kestrune
