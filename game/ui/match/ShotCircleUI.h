#pragma once

#include "engine/runtime/Component.h"
#include "game/ui/match/MatchIndicatorsColorPalette.h"

namespace Orvanne {
class MeshRenderer;
}

namespace Orvanne::Kestrune {

class Character;
struct ShotPoint;

/// The disc on the court in which the player's shot will land: its size says how exact the shot will be, its colour how
/// well it is timed, and what reaches out of the court is red.
class ShotCircleUI final : public Component
{
public:
    /// Seen a little larger than it is: the ball touches the ground with more than its middle.
    static constexpr float VISIBLE_SHOT_CIRCLE_RADIUS_CORRECTION = 0.5f;

    void SetType(bool isAdjustmentSuccessfull, ShotCircleGizmoTypes type, TimingState timing, bool isSwipeShot);
    ShotCircleGizmoTypes CurrentType() const { return _currentType; }
    bool IsShown() const { return _shownScale > 0.0f; }

    void Created() override;
    void LateFrame() override;

private:
    void Follow(const Character& player);

    MeshRenderer* _picture = nullptr;
    ShotCircleGizmoTypes _currentType = ShotCircleGizmoTypes::None;
    float _shownScale = 0.0f;
};

} // namespace Orvanne::Kestrune
