#pragma once

#include "engine/math/Vector3.h"

#include <optional>

namespace Orvanne {
class Camera;
}

namespace Orvanne::Kestrune {

/// What corrects a court camera after each move: it backs away when a player comes near the edge of the view, and it
/// stays in front of the stands.
class CameraSight
{
public:
    struct Rally
    {
        Vector3 player;
        Vector3 opponent;
        /// Where the player is running to.
        std::optional<Vector3> movement;
    };

    /// Starts from that place again.
    void Reset(Vector3 originalPosition);
    /// Backs away from the original place as far as the players need, and comes back when there is room again.
    void KeepPlayersInView(Camera& camera, const Rally& rally, float seconds);
    /// Pushes the camera out of the stands. One that follows nobody keeps looking at the same place on the ground.
    void KeepInBorders(Camera& camera, bool isFollowing, Vector3 player) const;

private:
    void KeepPlayerBetweenSides(Camera& camera, Vector3 player) const;

    Vector3 _originalPosition;
    bool _isZoomedOut = false;
};

} // namespace Orvanne::Kestrune
