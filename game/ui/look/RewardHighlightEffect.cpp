/*
 * Plays one burst of light per call of PlayAnimation, which picks random angles and sets the age
 * to 0. Frame only adds unscaled time; Paint works out brightness and angles from the age, and
 * draws nothing in the first second or from 2.4 seconds on.
 */
#include "game/ui/look/RewardHighlightEffect.h"

#include "engine/data/Palette.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Outline.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<RewardHighlightEffect> rewardHighlightEffectType;

// Seconds after the start: the card has arrived by then.
constexpr float LitFrom = 1.0f;
constexpr float TurnFrom = 1.2f;
constexpr float TurnTo = 2.0f;
constexpr float FadeFrom = 1.4f;
constexpr float Gone = 2.4f;
constexpr float Brightest = 0.8f;

float Share(float age, float from, float to)
{
    return Clamp01((age - from) / (to - from));
}

} // namespace

void RewardHighlightEffect::PlayAnimation()
{
    UniformRandom random(static_cast<int32_t>(Time::UnscaledNow() * 1000.0f)); // not the source that matches share
    // Each ray is drawn to both sides of the middle, so three sectors of 60 degrees are enough to
    // spread them all around.
    for (size_t i = 0; i < _rays.size(); ++i) {
        _rays[i].lit = random.Range(0.0f, 60.0f) + 60.0f * static_cast<float>(i);
    }
    _rays[0].gone = _rays[0].lit - random.Range(15.0f, 40.0f);
    _rays[1].gone = _rays[1].lit + random.Range(150.0f, 180.0f);
    _rays[2].gone = _rays[1].lit - random.Range(30.0f, 50.0f);
    _age = 0.0f;
}

void RewardHighlightEffect::Frame()
{
    _age += Time::UnscaledDeltaTime();
}

void RewardHighlightEffect::Paint(Painter& painter, const Surface& surface)
{
    if (_age <= LitFrom || _age >= Gone) {
        return;
    }
    float flash = Share(_age, LitFrom, TurnFrom);
    Color light = Palette::Get("ball");
    // Fully lit from 1.2 to 1.4; at 1.9 half of the fade is over and alpha is 0.8 * 0.5 = 0.4.
    light.a = Brightest * flash * (1.0f - Share(_age, FadeFrom, Gone));
    Vector2 middle = surface.area.Center();
    Vector2 size(surface.area.width, surface.area.height);
    float length = 0.58f * std::sqrt(size.SquaredLength());
    float width = 0.1f * length;
    for (const Ray& ray : _rays) {
        // While flash grows, the rays fan out from angle 0: a lit of 90 stands at 45 after 1.1
        // seconds. Flash is 1 when the turn sets in, so the angle doesn't jump.
        float angle = DegreesToRadians * Lerp(ray.lit * flash, ray.gone, Share(_age, TurnFrom, TurnTo));
        Vector2 along = Vector2{std::cos(angle), std::sin(angle)} * length;
        Vector2 across = Vector2{-std::sin(angle), std::cos(angle)} * width;
        Outline({middle + along, middle + across, middle - along, middle - across}).Fill(painter, light);
    }
}

} // namespace Orvanne::Kestrune
