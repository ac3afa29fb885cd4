#pragma once

#include "engine/runtime/Component.h"
#include "game/match/rules/PlayerCourtSides.h"

namespace Orvanne {
class LineRenderer;
}

namespace Orvanne::Kestrune {

class CourtMark;
struct BallOnGroundScoreCheckEventArgs;
struct SetHitPointEventArgs;
struct SetMovePointEventArgs;
struct ShotPoint;
struct SwipeState;
enum class TimingState;

/// The signs on the court during a match: where shots land, where the player runs to, the print of the ball's bounce, the
/// player's swipe and the way his shot will take.
class GizmosController final : public Component
{
public:
    /// Whose marks are seen. The opponent's only show where his shots went out.
    void DisplayActionPoints(bool state, PlayerCourtSides side);
    bool IsGeezmosDisplayedForPlayer(PlayerCourtSides side) const { return IsBottom(side) ? _isBottomShown : _isTopShown; }

    void Created() override;
    void Enabled() override;
    void Frame() override;

private:
    void OnSetHitPoint(SetHitPointEventArgs& args);
    void OnSetMovePoint(const SetMovePointEventArgs& args);
    void OnScoreCheck(const BallOnGroundScoreCheckEventArgs& args);
    void OnHitBall() { _isBounceAwaited = true; }
    void OnNewServe() { _isOpen = true; }
    void OnGoal();
    void OnMatchEnd();
    void OnSwipeTimed(const SwipeState& swipe, TimingState timing);
    void HideTrace();

    void ShowPreview();

    CourtMark* _bottomHit = nullptr;
    CourtMark* _topHit = nullptr;
    CourtMark* _bottomMove = nullptr;
    CourtMark* _footprint = nullptr;
    LineRenderer* _trace = nullptr;
    LineRenderer* _preview = nullptr;
    bool _isBottomShown = true;
    bool _isTopShown = false;
    /// Closed between points.
    bool _isOpen = true;
    bool _isBounceAwaited = false;
};

} // namespace Orvanne::Kestrune
