#pragma once

#include "engine/math/Quaternion.h"
#include "engine/math/Vector2.h"
#include "game/cameras/CameraPointController.h"

namespace Orvanne::Kestrune {

/// Travels with the local player, close behind him: lower at the net, higher and further back at the baseline. It pulls
/// back and aside just as far as it must to keep the rally in view.
class ActionCamera final : public CameraPointController
{
public:
    void UpdateView(bool isInstant) override;

    void Enabled() override;
    static void Describe(Fields& fields);

private:
    struct Rally
    {
        Vector3 player;
        Vector3 opponent;
        /// Where the ball is aimed at.
        Vector3 hitPoint;
    };

    /// Turns to where `pitch` says.
    Vector3 PlaceFor(Vector3 player, float& pitch) const;
    /// Moves the place until all is in view; notes who nearly wasn't.
    void FitSides(const Rally& rally, Quaternion rotation, Vector2 halfTan, Vector3& place);
    void FitHeight(const Rally& rally, Quaternion rotation, Vector2 halfTan, Vector3& place);
    void OnNewServe();

    // Seen from the player; x of the rotation is the pitch.
    Vector3 _baselineOffset{0.0f, 4.9f, -7.2f};
    Vector3 _netOffset{0.0f, 3.9f, -6.2f};
    float _baselinePitch = 20.0f;
    float _netPitch = 18.0f;
    Vector3 _boundsMultipliers = Vector3::One();

    // Metres.
    float _playerBoundsRadius = 1.2f;
    float _opponentBoundsRadius = 1.2f;
    float _hitPointBoundsRadius = 1.0f;
    float _movementBoundsRadius = 0.0f;

    /// Came near the edge of the view, and has to go well inside before the camera comes closer again.
    bool _shouldZoomOutForPlayer = false;
    bool _shouldZoomOutForOpponent = false;
};

} // namespace Orvanne::Kestrune
