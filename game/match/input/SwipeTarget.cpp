/*
 * Turns a swipe on the screen into the place on the court where the ball shall land. The drawn way
 * is moved to the point where the ball is met and projected onto the ground, which gives a
 * direction; along it a near and a far end are set, and the measured length of the swipe picks a
 * point between them. Settings and boosts then pull that point into the area, in this order,
 * before the last limits apply.
 */
#include "game/match/input/SwipeTarget.h"

#include "engine/graphics/Camera.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/AdjustmentPoint.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharacterTuning.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/input/SwipeState.h"
#include "game/match/rules/Judge.h"

#include <optional>

namespace Orvanne::Kestrune {

namespace {

Vector3 ScreenToCourt(Vector3 screen)
{
    Ray ray = Camera::Main()->ScreenPointToRay(screen);
    // Follows the ray down to height 0. A level ray never gets there, so its origin is returned
    // instead of dividing by zero.
    return Approximately(ray.direction.y, 0.0f) ? ray.origin : ray.At(-ray.origin.y / ray.direction.y);
}

/// How far along the ray the wall between two corners is hit; behind the origin counts too.
std::optional<float> HitWall(Vector2 origin, Vector2 direction, Vector2 start, Vector2 end)
{
    // Zero when the ray runs parallel to the wall, which then has no single crossing. For a ray
    // from (0, 0) along (0.6, 0.8) and a wall from (4, 0) to (4, 12), it is -7.2 and the distance
    // 48 / 7.2 = 6.67, at (4, 5.33).
    float slope = direction.x * (start.y - end.y) + direction.y * (end.x - start.x);
    if (std::fabs(slope) < 0.001f) {
        return std::nullopt;
    }
    float distance =
        -(origin.x * (start.y - end.y) + origin.y * (end.x - start.x) + start.x * end.y - start.y * end.x) / slope;
    Vector2 point = origin + direction * distance;
    // A positive product means that both corners lie on the same side of the point, so it is off
    // the wall. The tolerance absorbs rounding on the axis along which the wall has no extent.
    bool isBeside =
        (start.x - point.x) * (end.x - point.x) > 0.001f || (start.y - point.y) * (end.y - point.y) > 0.001f;
    return isBeside ? std::nullopt : std::optional(distance);
}

} // namespace

Vector3 SwipeTarget::MeetingPoint(const Character& player)
{
    const Judge& judge = *Grid::JDG();
    // At his own serve the ball is still to be struck, so the place follows from where the server
    // stands, not from a flying ball.
    if (judge.IsServing() && IsBottom(judge.ServeSide()) && ServeGame::Instance()) {
        return ServeGame::Instance()->ServePlayerPosition + ServeOffset;
    }
    const Ball* ball = Grid::BM()->CurrentBall();
    // Only a ball hit from the top side is on its way to this player. Without a computed return
    // point, his behaviour supplies the place.
    if (ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide) && ball->AdjustmentParameters() &&
        ball->AdjustmentParameters()->AdjustmentPoint) {
        return ball->AdjustmentParameters()->AdjustmentPoint->BallReturnPos;
    }
    return player.GameBehaviour().GetShotStartPosition(ShotTypes::None);
}

/// An ellipse around the net crossing: as far as the area's corner straight ahead, less far to the sides.
float SwipeTarget::MaxShotLength(const Area& area, Vector3 direction)
{
    float stretch = 1.0f;
    if (ControlsSettings::Current().EnableShotScaling) {
        float ratio = Clamp01(std::max(std::fabs(area.MaxX()), std::fabs(area.MinX())) / area.MaxZ());
        // Only the angle counts, so the direction needn't have unit length. With a ratio of 0.5,
        // the stretch is 1 straight ahead, 0.63 at 45 degrees and 0.5 to the side.
        float cosine = std::cos(std::atan2(direction.x, direction.z));
        stretch = ratio / std::sqrt(1.0f - cosine * cosine + cosine * cosine * ratio * ratio);
    }
    return stretch * area.Size().Length() * 1.05f;
}

void SwipeTarget::ClampToArea(const Area& area, Vector3 direction, Vector3& near, Vector3& far)
{
    // Both ends are measured from this one point on the net line, copied before `near` changes.
    // For an area with x from -4 to 4 and z from 2 to 12, an origin of 0 and a way of (0.6, 0.8),
    // the far end comes to (4, 5.33) on the right wall and the near one to (1.5, 2) on the bottom
    // wall.
    Vector2 origin{near.x, 0.0f};
    Vector2 way = Vector2{direction.x, direction.z}.Normalized();
    Vector2 bottomLeft{area.MinX(), area.MinZ()};
    Vector2 bottomRight{area.MaxX(), area.MinZ()};
    Vector2 topLeft{area.MinX(), area.MaxZ()};
    Vector2 topRight{area.MaxX(), area.MaxZ()};
    std::optional<float> left = HitWall(origin, way, bottomLeft, topLeft);
    std::optional<float> right = HitWall(origin, way, bottomRight, topRight);
    auto pointAt = [&](float distance) {
        Vector2 point = origin + way * distance;
        return Vector3{Clamp(point.x, area.MinX(), area.MaxX()), 0.0f, Clamp(point.y, area.MinZ(), area.MaxZ())};
    };
    if (!area.Contains(far)) {
        // The largest distance is where the line leaves the area. A missed top wall counts as 0,
        // so that a side wall hit farther on wins.
        float distance = HitWall(origin, way, topLeft, topRight).value_or(0.0f);
        far = pointAt(std::max({distance, left.value_or(distance), right.value_or(distance)}));
    }
    if (!area.Contains(near)) {
        // Here the smallest distance wins, so a missed bottom wall counts as 100 to lose against a
        // side wall.
        float distance = HitWall(origin, way, bottomLeft, bottomRight).value_or(100.0f);
        near = pointAt(std::min({distance, left.value_or(distance), right.value_or(distance)}));
    }
}

SwipeLengths SwipeTarget::Measure(const SwipeState& swipe, float playerDepth)
{
    const ControlsSettings& settings = ControlsSettings::Current();
    SwipeLengths lengths;
    lengths.Length = Distance(swipe.SwipeStartScreenPos, swipe.SwipeEndScreenPos);
    // Up to 3 from the net the setting has no effect, from 13 on it has its full one. With a
    // modifier of 1.5, a player at 8 gets 1.25.
    lengths.NetDistanceModifier =
        1.0f + (settings.NetPlayModifier - 1.0f) * Clamp01((std::fabs(playerDepth) - 3.0f) / 10.0f);
    lengths.FinalModifier = lengths.NetDistanceModifier * settings.SwipeLength;
    settings.GetSwipeRange(lengths.FinalModifier, lengths.Min, lengths.Max);
    // Keeps at least four fifths of the longest swipe for control of the depth: with 100 and 500,
    // a swipe of 300 gives a fraction of 0.5.
    lengths.Min = std::min(lengths.Min, 0.2f * lengths.Max);
    return lengths;
}

Vector3 SwipeTarget::Select(Character& player, const Area& area, const SwipeState& swipe, TimingState timing,
                            bool isOutGuarded)
{
    const ControlsSettings& settings = ControlsSettings::Current();
    Vector3 screen = Camera::Main()->WorldToScreenPoint(MeetingPoint(player));
    Vector2 drawn = swipe.SwipeEndScreenPos - swipe.SwipeStartScreenPos;
    // The meeting point may be high above the ground. Sending it through the screen gives the
    // ground point seen at the same pixel, so both ends of the swipe are projected alike.
    Vector3 from = ScreenToCourt(screen);
    Vector3 to = ScreenToCourt(screen + Vector3{drawn.x, drawn.y, 0.0f});

    Vector3 direction = to - from;
    // A swipe back must still send the ball forward. From (1, -2), inverting makes (-1, 2), and
    // mirroring makes (1, 2), which keeps the side.
    if (direction.z < 0.0f) {
        if (settings.SwipeDown == ControlsSettings::SwipeDownMode::InvertDirection) {
            direction = -direction;
        } else {
            direction.z = -direction.z;
        }
    }
    direction = direction.Normalized();
    if (direction.z <= std::numeric_limits<float>::denorm_min()) {
        direction.z = 0.1f; // to the side, or nowhere: a little forward all the same
    }
    float length = MaxShotLength(area, direction);
    // Raising z above may have changed the length, and the far end needs a unit vector. The
    // division below also relies on z being above zero.
    direction = direction.Normalized();

    // The near end is where the line through the meeting point crosses the net: from (1, -10)
    // along (0.6, 0.8) that is x = 8.5.
    Vector3 near{from.x - from.z * direction.x / direction.z, 0.0f, 0.0f};
    Vector3 far = near + direction * length;
    bool isPerfect = timing == TimingState::Perfect || timing == TimingState::PerfectServe;
    using Placement = ControlsSettings::TargetPlacementOptions;
    if (settings.TargetPlacement == Placement::AlwaysClamped ||
        (settings.TargetPlacement == Placement::ClampPerfectShots && isPerfect)) {
        ClampToArea(area, direction, near, far);
    }
    Vector3 target = LerpUnclamped(near, far, Measure(swipe, player.RootTransform().Position().z).Fraction());
    if (player.PlayerData().Settings.RestrictShotCirclePosition) {
        // Even the smallest circle lies half inside.
        const ShotCircleParametrs& tuning = CharacterTuning::Instance().ShotCircle;
        const Range& radius = Grid::JDG()->IsServing() ? tuning.ServeShotCircleMinRadius : tuning.ShotCircleMinRadius;
        target = area.ClampPoint(target, 0.5f * radius.Min * tuning.PerfectTimingShotCircleCoeff);
    }
    if (isOutGuarded) {
        // Keeps the whole current circle inside, not just the centre. The boost is marked for use
        // only if this moved the target, and the mark is cleared otherwise.
        Vector3 kept = area.ClampPoint(target, player.GameBehaviour().ShotCircle().ShotCircleRadius());
        if (auto* boosts = player.Object().Get<BoostManager>()) {
            boosts->SetOutGuardConsume(Distance(kept, target) > 1e-5f);
        }
        target = kept;
    }
    return {Clamp(target.x, -8.0f, 8.0f), 0.0f, Clamp(target.z, -20.0f, 20.0f)};
}

} // namespace Orvanne::Kestrune
