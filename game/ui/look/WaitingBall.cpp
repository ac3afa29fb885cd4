/*
 * Paints a ball over a line, either bouncing or rolling. Progress decides: below 0 the ball
 * bounces in the middle by the clock, from 0 on it stands as far along as Progress says. Place,
 * squeeze and turn are worked out anew in each Paint.
 */
#include "game/ui/look/WaitingBall.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/ui/look/Capsule.h"

#include <cmath>

namespace Orvanne::Kestrune {

namespace {

const SceneType<WaitingBall> waitingBallType;

constexpr float BallSize = 36.0f;
constexpr float LineWidth = 4.0f;
constexpr float BounceSeconds = 0.7f;

} // namespace

void WaitingBall::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("progress", &WaitingBall::Progress)("line", &WaitingBall::_line);
}

void WaitingBall::Paint(Painter& painter, const Surface& surface)
{
    float scale = surface.scale;
    const Rect& area = surface.area;
    float size = BallSize * scale;
    float ground = area.y + LineWidth * scale;
    painter.Fill({area.x, area.y, area.width, LineWidth * scale}, _line);

    bool isRolling = Progress >= 0.0f;
    float room = area.width - size;
    float x = area.x + room * (isRolling ? Clamp01(Progress) : 0.5f);
    float time = std::fmod(Time::UnscaledNow(), BounceSeconds) / BounceSeconds;
    // A parabola: 0 at both ends of a bounce, 1 halfway. At 90 high and scale 1 the ball rises by
    // 90 - 4 - 36 = 50.
    float height = isRolling ? 0.0f : 4.0f * time * (1.0f - time) * (area.height - LineWidth * scale - size);
    // It gives where it meets the ground.
    float squeeze = isRolling ? 0.0f : 0.16f * Clamp01(1.0f - height / (size * 0.25f));
    // Way over radius, so it rolls without slipping: 124 along with a radius of 18 is about 6.9
    // radians.
    float turn = isRolling ? -(x - area.x) / (size * 0.5f) : -Time::UnscaledNow() * 2.0f;

    Painter::Transform before = painter.CurrentTransform();
    Painter::Transform squeezed;
    squeezed.up = {0.0f, 1.0f - squeeze};
    squeezed.right = {1.0f + squeeze * 0.5f, 0.0f};
    // Keeps the ground and the ball's middle where they are while the rest is squeezed; without it
    // the ball would sink and drift sideways.
    squeezed.origin = {-(x + size * 0.5f) * squeeze * 0.5f, ground * squeeze};
    painter.SetTransform(squeezed.Then(before));
    Capsule ball({x, ground + height, size, size});
    ball.Fill(painter, Palette::Get("ball"));
    Vector2 middle{x + size * 0.5f, ground + height + size * 0.5f};
    for (float side : {-1.0f, 1.0f}) {
        Vector2 seam = middle + Vector2{std::cos(turn), std::sin(turn)} * (side * size * 0.72f);
        ball.DrawRing(painter, seam, size * 0.52f, size * 0.07f, Color::White());
    }
    // Whatever is painted next must not be squeezed too.
    painter.SetTransform(before);
}

} // namespace Orvanne::Kestrune
