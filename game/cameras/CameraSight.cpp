/*
 * Corrects the place of a court camera by measuring signed distances to planes.
 * `KeepPlayersInView` measures how far both players are inside the upper and lower edge of the
 * view, moves the camera towards a goal where they have room, and then shifts it sideways for the
 * player. It works from the place given to `Reset` and remembers between calls whether it is
 * backing away. `KeepInBorders` is separate and pushes the camera out of the planes of the stands.
 */
#include "game/cameras/CameraSight.h"

#include "engine/graphics/Camera.h"
#include "engine/math/Shapes.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

namespace {

// Metres, and metres a second.
constexpr float PlayerBoundsRadius = 1.2f;
constexpr float MovementBoundsRadius = 0.5f;
// Together with the next one this keeps the camera from swinging to and fro: it starts to back
// away below 1.2 - 0.5 = 0.7 metres, and is done only from 1.2 + 0.25 = 1.45.
constexpr float ZoomOutThreshold = 0.5f;
constexpr float ZoomInThreshold = 0.25f;
constexpr float ZoomOutSpeed = 5.0f;
constexpr float ZoomInSpeed = 3.0f;
constexpr float SideMargin = 1.25f;
constexpr float FarthestToTheSide = 20.0f;

constexpr Vector3 PlayerCenter{0.0f, 1.0f, 0.0f};
constexpr Vector3 OpponentCenter{0.0f, 1.1f, 0.0f};

/// The stands behind the camera and at both sides: they start at the ground and rise away from the court.
struct Stands
{
    static constexpr float Width = 22.0f;
    static constexpr float Length = 33.0f;
    // Tilts the normals up and towards the court, so the stands rise at 25 degrees: one metre up
    // for about 2.1 metres outwards.
    static constexpr float Angle = 155.0f * DegreesToRadians;

    Plane back = Plane::Through({0.0f, 0.0f, -Length / 2}, {0.0f, -std::cos(Angle), std::sin(Angle)});
    Plane left = Plane::Through({-Width / 2, 0.0f, 0.0f}, {std::sin(Angle), -std::cos(Angle), 0.0f});
    Plane right = Plane::Through({Width / 2, 0.0f, 0.0f}, {-std::sin(Angle), -std::cos(Angle), 0.0f});
};

const Plane Ground;

void Restrict(Camera& camera, const Plane& plane, bool isFollowing, Vector3 player)
{
    SceneTransform& place = camera.Transform();
    Vector3 position = place.Position();
    Ray view{position, place.Forward()};
    float distance = 0.0f;
    // Taken from the view before any move, so that the camera can be turned back to the same spot
    // afterwards.
    bool seesGround = !isFollowing && Ground.Raycast(view, distance);
    if (std::fabs(position.x) > FarthestToTheSide) {
        place.SetPosition({std::copysign(FarthestToTheSide, position.x), position.y, position.z});
        if (seesGround) {
            place.LookAt(player * 0.5f);
        }
    }
    // Negative behind the plane. As the normal has length one, moving by that amount along it ends
    // exactly on the plane: at (0, 1, -21.5) the back stands give about -1.21, so the camera moves
    // 1.21 metres up and inwards.
    float inside = Dot(plane.normal, position) + plane.distance;
    if (inside < 0.0f) {
        place.SetPosition(position - plane.normal * inside);
        if (seesGround) {
            place.LookAt(view.At(distance));
        }
    }
}

} // namespace

// Call it when the camera gets a new place; otherwise the next correction heads for the old one.
void CameraSight::Reset(Vector3 originalPosition)
{
    _originalPosition = originalPosition;
    _isZoomedOut = false;
}

void CameraSight::KeepInBorders(Camera& camera, bool isFollowing, Vector3 player) const
{
    static const Stands stands;
    for (const Plane& plane : {stands.back, stands.left, stands.right}) {
        Restrict(camera, plane, isFollowing, player);
    }
}

void CameraSight::KeepPlayersInView(Camera& camera, const Rally& rally, float seconds)
{
    SceneTransform& place = camera.Transform();
    float halfTan = std::tan(camera.FieldOfView() * 0.5f * DegreesToRadians);
    // Both edges are normals that point into the view, so a product with them is the distance
    // inside that edge in metres, negative when out of sight.
    Vector3 topEdge = place.TransformDirection(Vector3{0.0f, -1.0f, halfTan}.Normalized());
    Vector3 bottomEdge = place.TransformDirection(Vector3{0.0f, 1.0f, halfTan}.Normalized());
    Vector3 up = place.Up();
    // The level direction of the view, taken from the up vector; this needs a camera that is
    // tilted down.
    Vector3 ahead = Vector3{up.x, 0.0f, up.z}.Normalized();
    // Along this way the lower edge of the view stays where it is.
    Vector3 climb = Cross(bottomEdge, place.Right()).Normalized();

    bool wasZoomedOut = std::exchange(_isZoomedOut, false);
    // On the way back the distances count from the original place, so the camera turns round as
    // soon as that place would show too little.
    Vector3 goal = wasZoomedOut ? place.Position() : _originalPosition;
    float enter = wasZoomedOut ? PlayerBoundsRadius : PlayerBoundsRadius - ZoomOutThreshold;
    float leave = PlayerBoundsRadius + ZoomInThreshold;

    float player = Dot(bottomEdge, rally.player + PlayerCenter - goal);
    if (player < enter) {
        _isZoomedOut = true;
        // Each metre back gains `gain` metres at the lower edge. With 0.4 metres of room and a
        // gain of 0.5 it goes back 1.6, which makes 1.2.
        if (float gain = Dot(bottomEdge, ahead); gain > 0.0f) {
            goal -= ahead * ((PlayerBoundsRadius - player) / gain);
        }
    } else if (wasZoomedOut && player < leave) {
        _isZoomedOut = true;
    }
    if (rally.movement) {
        float movement = Dot(bottomEdge, *rally.movement - goal);
        if (movement < MovementBoundsRadius) {
            _isZoomedOut = true;
            goal -= ahead * ((MovementBoundsRadius - movement) / Dot(ahead, bottomEdge));
        }
    }
    float opponent = Dot(topEdge, rally.opponent + OpponentCenter - goal);
    if (opponent < enter) {
        _isZoomedOut = true;
        // Climbing one metre along the lower edge gains the sine of the field of view at the upper
        // one. At 40 degrees, 0.6 missing metres take about 0.93.
        goal += climb * ((PlayerBoundsRadius - opponent) / std::sin(camera.FieldOfView() * DegreesToRadians));
    } else if (wasZoomedOut && opponent < leave) {
        _isZoomedOut = true;
    }

    place.SetPosition(MoveTowards(place.Position(), goal, (_isZoomedOut ? ZoomOutSpeed : ZoomInSpeed) * seconds));
    KeepPlayerBetweenSides(camera, rally.player);
}

// Runs last, on the final depth. With a half width of 4 and the player at -3.5, the camera shifts
// by -0.75, which leaves him the margin of 1.25. In a view too narrow for both margins the right
// one wins.
void CameraSight::KeepPlayerBetweenSides(Camera& camera, Vector3 player) const
{
    SceneTransform& place = camera.Transform();
    Vector3 seen = place.InverseTransformPoint(player);
    float halfWidth = seen.z * std::tan(camera.FieldOfView() * 0.5f * DegreesToRadians) * camera.Aspect();
    float shift = std::min(0.0f, seen.x - SideMargin + halfWidth);
    if (halfWidth + shift < seen.x + SideMargin) {
        shift = seen.x + SideMargin - halfWidth;
    }
    place.SetPosition(place.Position() + place.Right() * shift);
}

} // namespace Orvanne::Kestrune
