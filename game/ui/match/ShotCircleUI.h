#pragma once

#include "engine/runtime/Component.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/ui/match/MatchIndicatorsColorPalette.h"

namespace Orvanne {
class MeshRenderer;
}

namespace Orvanne::Kestrune {

class Character;
struct ShotPoint;

struct ShotCircleVisibilityEventArgs
{
    bool IsSetVisible = false;
    /// A listener wants it to stay as it is.
    bool IsCanceled = false;
};

/// The disc on the court in which a player's shot will land: its size says how exact the shot will be, its colour how
/// well it is timed, and what reaches out of the court is red.
class ShotCircleUI final : public Component
{
public:
    /// Seen a little larger than it is: the ball touches the ground with more than its middle.
    static constexpr float VISIBLE_SHOT_CIRCLE_RADIUS_CORRECTION = 0.5f;
    /// For developers: off, it is seen as large as it is.
    static bool& UseVisibleShotCircleCorrection();

    /// `None`: follows nobody and stands where `ShowAt` puts it.
    static ShotCircleUI& Create(SceneObject& parent, PlayerCourtSides side);

    static ShotCircleGizmoTypes TypeOf(ShotTypes shot);

    /// Before it appears and before it goes.
    Event<ShotCircleVisibilityEventArgs&> ShotCircleVisibility_E;

    void SetType(bool isAdjustmentSuccessfull, ShotCircleGizmoTypes type, TimingState timing, bool isSwipeShot);
    ShotCircleGizmoTypes CurrentType() const { return _currentType; }
    /// Fainter while it is only planned.
    void ShowAt(Vector3 position, float radius, bool isStruck = true);
    void Hide();
    bool IsShown() const { return _isShown; }

    void Created() override;
    void LateFrame() override;
    void Disabled() override { Hide(); }

private:
    void Follow(const Character& player);
    bool MayBecome(bool isVisible);
    void Place(Vector3 position, float radius, float scale);

    MeshRenderer* _picture = nullptr;
    PlayerCourtSides _side = PlayerCourtSides::BottomPlayer;
    bool _isShown = false;
    ShotCircleGizmoTypes _currentType = ShotCircleGizmoTypes::None;
    float _shownScale = 0.0f;
};

} // namespace Orvanne::Kestrune
