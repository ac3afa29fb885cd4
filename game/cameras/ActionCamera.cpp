/*
 * Works out anew in each update where the match camera has to stand to see the rally. UpdateView
 * takes both players and the ball's target, PlaceFor gives a first place and the pitch, then
 * FitSides and FitHeight push that place aside and back, measuring against planes laid through the
 * edges of the view. The rotation is settled before the fitting, which moves the place alone. Two
 * flags outlive the frame, and FitSides has to run before FitHeight, which adds to what the first
 * has noted. Only at the end does the camera itself travel towards the result.
 */
#include "game/cameras/ActionCamera.h"

#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/cameras/CameraController.h"
#include "game/core/Grid.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ActionCamera> actionCameraType;

// Added to the opponent's root position, so that the upper edge of the view is held above his head
// and not at his feet. The player is measured at his root, since it is the lower edge that would
// lose him.
constexpr Vector3 OpponentHead{0.0f, 1.6f, 0.0f};

/// A side of the view, seen from inside.
struct ViewPlane
{
    // Has length one and points into the view: distances are in metres, positive inside and
    // negative outside.
    Vector3 normal;
    float offset;

    // `seen` is the inward normal in the camera's own axes. For the right side it is (-1, 0, h),
    // at right angles to the edge (h, 0, 1), as -h + h = 0.
    ViewPlane(Quaternion rotation, Vector3 seen, Vector3 through)
        : normal((rotation * seen).Normalized()), offset(Dot(normal, through))
    {
    }
    float Distance(Vector3 point) const { return Dot(normal, point) - offset; }
};

/// Who was near the edge stays so until he is well inside.
bool IsNearEdge(float distance, float radius, bool wasNear)
{
    constexpr float outThreshold = 0.5f;
    constexpr float inThreshold = 0.25f;
    // With a radius of 1.2 he counts as near below 0.7 and stays so up to 1.45. With a single
    // limit the pull back would undo its own reason, and the camera would swing to and fro.
    return distance < (wasNear ? radius + inThreshold : radius - outThreshold);
}

} // namespace

void ActionCamera::Describe(Fields& fields)
{
    CameraPointController::Describe(fields);
    fields("baselineOffset", &ActionCamera::_baselineOffset)("netOffset", &ActionCamera::_netOffset);
    fields("baselinePitch", &ActionCamera::_baselinePitch)("netPitch", &ActionCamera::_netPitch);
    fields("boundsMultipliers", &ActionCamera::_boundsMultipliers);
}

void ActionCamera::Enabled()
{
    Listen(Judge::NewServeStarted, &ActionCamera::OnNewServe);
}

void ActionCamera::OnNewServe()
{
    // A new serve starts without the memory of the last rally, which would otherwise widen the
    // first view.
    _shouldZoomOutForPlayer = _shouldZoomOutForOpponent = false;
}

Vector3 ActionCamera::PlaceFor(Vector3 player, float& pitch) const
{
    constexpr float atNet = 6.0f;
    constexpr float atBaseline = 11.0f;
    // The net is at z = 0, so the sign doesn't matter. Halfway, at 8.5 m, the weight is 0.5: with
    // the default values a pitch of 19 degrees, 4.4 m up and 6.7 m back.
    float weight = InverseLerp(atNet, atBaseline, std::fabs(player.z));
    pitch = Lerp(_netPitch, _baselinePitch, weight);
    // Sideways the camera goes along only three quarters of the way: a player at x = 4 puts it at
    // x = 3.
    return Vector3{0.75f * player.x, 0.0f, player.z} + Lerp(_netOffset, _baselineOffset, weight);
}

void ActionCamera::FitSides(const Rally& rally, Quaternion rotation, Vector2 halfTan, Vector3& place)
{
    const Area& far = CourtAreas::Current()->TopArea;
    Vector3 rightSeen{-1.0f, 0.0f, halfTan.x};
    Vector3 leftSeen{1.0f, 0.0f, halfTan.x};
    float cosine = 1.0f / std::sqrt(1.0f + halfTan.x * halfTan.x);
    Vector3 right = rotation * Vector3::Right();
    // First a shift aside, which costs no distance. A metre to the right gains only `cosine`
    // metres from the slanted plane: with halfTan.x = 0.75 that is 0.8, so a corner 0.4 outside
    // needs 0.5. At most one corner is served here; what is still missing is left to the pull
    // below.
    if (float outside = ViewPlane(rotation, rightSeen, place).Distance(far.BottomRightPos()); outside < 0.0f) {
        place -= right * (outside / cosine);
    } else if (float other = ViewPlane(rotation, leftSeen, place).Distance(far.BottomLeftPos()); other < 0.0f) {
        place += right * (other / cosine);
    }

    // The planes are built again because the place may have moved since the first ones.
    ViewPlane rightSide(rotation, rightSeen, place);
    ViewPlane leftSide(rotation, leftSeen, place);
    Vector3 opponent = rally.opponent + OpponentHead;
    auto nearest = [&](Vector3 point) { return std::min(rightSide.Distance(point), leftSide.Distance(point)); };
    _shouldZoomOutForPlayer = IsNearEdge(nearest(rally.player), _playerBoundsRadius, _shouldZoomOutForPlayer);
    _shouldZoomOutForOpponent = IsNearEdge(nearest(opponent), _opponentBoundsRadius, _shouldZoomOutForOpponent);
    auto pull = [&](const ViewPlane& side, Vector3 corner) {
        // The largest shortfall at this side counts, and never less than zero, so the camera isn't
        // pushed forward. The players count only while their flags are set.
        float pull = std::max({0.0f, -side.Distance(corner), _hitPointBoundsRadius - side.Distance(rally.hitPoint)});
        pull = _shouldZoomOutForPlayer ? std::max(pull, _playerBoundsRadius - side.Distance(rally.player)) : pull;
        return _shouldZoomOutForOpponent ? std::max(pull, _opponentBoundsRadius - side.Distance(opponent)) : pull;
    };
    // Back along one edge of the view: the other one stays where it is.
    float scale = (1.0f + halfTan.x * halfTan.x) / (2.0f * halfTan.x);
    Vector3 leftEdge = rotation * Vector3{-halfTan.x, 0.0f, 1.0f}.Normalized();
    Vector3 rightEdge = rotation * Vector3{halfTan.x, 0.0f, 1.0f}.Normalized();
    place -= Scale(leftEdge * pull(rightSide, far.BottomRightPos()) + rightEdge * pull(leftSide, far.BottomLeftPos()),
                   _boundsMultipliers) *
             scale;
}

void ActionCamera::FitHeight(const Rally& rally, Quaternion rotation, Vector2 halfTan, Vector3& place)
{
    ViewPlane lower(rotation, {0.0f, 1.0f, halfTan.y}, place);
    ViewPlane upper(rotation, {0.0f, -1.0f, halfTan.y}, place);
    Vector3 opponent = rally.opponent + OpponentHead;
    // Or-ed, not assigned: FitSides has already set the flags for this frame, and nearness to a
    // side must not be lost here.
    _shouldZoomOutForPlayer |= IsNearEdge(lower.Distance(rally.player), _playerBoundsRadius, _shouldZoomOutForPlayer);
    _shouldZoomOutForOpponent |= IsNearEdge(upper.Distance(opponent), _opponentBoundsRadius, _shouldZoomOutForOpponent);
    float below = std::max(_shouldZoomOutForPlayer ? _playerBoundsRadius - lower.Distance(rally.player) : 0.0f,
                           _hitPointBoundsRadius - lower.Distance(rally.hitPoint));
    // The controller is taken from the direct parent without a check, so this point has to be a
    // child of the controller's object.
    if (const auto& target = Object().Parent()->Get<CameraController>()->MovementPosition()) {
        below = std::max(below, _movementBoundsRadius - lower.Distance(*target));
    }
    float above = std::max(_shouldZoomOutForOpponent ? _opponentBoundsRadius - upper.Distance(opponent) : 0.0f,
                           _hitPointBoundsRadius - upper.Distance(rally.hitPoint));
    float scale = (1.0f + halfTan.y * halfTan.y) / (2.0f * halfTan.y);
    Vector3 upperEdge = rotation * Vector3{0.0f, halfTan.y, 1.0f}.Normalized();
    Vector3 lowerEdge = rotation * Vector3{0.0f, -halfTan.y, 1.0f}.Normalized();
    place -= (upperEdge * std::max(below, 0.0f) + Scale(lowerEdge, _boundsMultipliers) * std::max(above, 0.0f)) * scale;
}

void ActionCamera::UpdateView(bool isInstant)
{
    const Judge* judge = Grid::JDG();
    if (!judge || !judge->BottomPlayer() || !judge->TopPlayer()) {
        return;
    }
    Camera& camera = *Camera::Main();
    const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
    // Without a ball or a hit the target is the origin, so the ground at the middle of the net is
    // kept in view instead.
    Rally rally{judge->BottomPlayer()->RootTransform().Position(), judge->TopPlayer()->RootTransform().Position(),
                ball && ball->HitInfo() ? ball->HitInfo()->TargetPos : Vector3::Zero()};
    float halfTan = std::tan(camera.FieldOfView() * 0.5f * DegreesToRadians);
    float pitch = 0.0f;
    Vector3 place = PlaceFor(rally.player, pitch);
    Quaternion rotation = Quaternion::Euler(pitch, 0.0f, 0.0f);
    FitSides(rally, rotation, {halfTan * camera.Aspect(), halfTan}, place);
    FitHeight(rally, rotation, {halfTan * camera.Aspect(), halfTan}, place);

    // Both far out on the side: from higher up, and further back.
    constexpr float wide = 4.5f;
    float beyond = std::fabs(rally.opponent.x) + std::fabs(rally.player.x) - wide;
    // An opponent at x = 5 and a player at x = -2 give 2.5 m beyond: about 0.31 m towards the
    // opponent's side, 1.25 m up and 1.875 m back.
    if (std::fabs(rally.opponent.x) > wide && beyond > 0.0f) {
        float side = rally.opponent.x < rally.player.x ? -1.0f : 1.0f;
        place += Vector3{0.125f * side, 0.5f, -0.75f} * beyond;
    }

    SceneTransform& eye = camera.Transform();
    if (isInstant) {
        eye.SetPosition(place);
        eye.SetRotation(rotation);
        return;
    }
    constexpr float speed = 15.0f;
    Vector3 way = place - eye.Position();
    // Never further than what is left, so the camera can't overshoot and tremble around its place.
    float step = std::min(way.Length(), speed * Time::DeltaTime());
    eye.SetPosition(eye.Position() + way.Normalized() * step);
    // Takes a share of the remaining turn, about 14 percent in a frame of 1/60 s; the clamp makes
    // frames longer than 0.12 s end the turn instead of passing it.
    eye.SetRotation(NormalizedLerp(eye.Rotation(), rotation, Clamp01(Time::DeltaTime() / 0.12f)));
}

} // namespace Orvanne::Kestrune
