#pragma once

#include "engine/math/Vector3.h"
#include "game/cameras/CameraPointController.h"

namespace Orvanne::Kestrune {

struct BallEventArgs;
struct SetMovePointCommandEventArgs;

/// Follows the local player and where he is heading, and looks at the middle between all who matter: himself most, the
/// opponent, and both ends of the far baseline. It draws back for a ball that passes him far away, and when the match
/// is over; while he swipes it hardly moves, so that he can aim.
class GroupCamera final : public CameraPointController
{
public:
    void UpdateView(bool isInstant) override;
    bool SeesTheEnd() const override { return true; }

    void Enabled() override;
    static void Describe(Fields& fields);

private:
    void OnMoveCommand(const SetMovePointCommandEventArgs& args);
    void OnNewServe();
    void OnReturnShotTime(const BallEventArgs& args);
    void OnBallGone() { _isBallPassing = false; }
    void OnSwipe() { _isSwiping = true; }
    void OnSwipeOver() { _isSwiping = false; }

    /// From whom it follows.
    Vector3 _offset{0.0f, 9.5f, -11.5f};
    /// To the side, where the player runs.
    float _heading = 0.0f;
    Vector3 _lookedAt;
    bool _isBallPassing = false;
    bool _isSwiping = false;
    /// 1 for its usual place.
    float _distance = 1.0f;
};

} // namespace Orvanne::Kestrune
