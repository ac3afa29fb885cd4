/*
 * Draws a short burst of white grains from the middle of its element. Burst sets the age to 0 and
 * plays a sound if there is a sound controller; Frame lets the age grow, and Paint works out the
 * grains from it, so none are stored. Before the first Burst the age is far past the end and
 * nothing is drawn.
 */
#include "game/ui/look/ChalkSpray.h"

#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Outline.h"
#include "game/core/Grid.h"
#include "game/scene/sound/SoundController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ChalkSpray> chalkSprayType;

constexpr float SpraySeconds = 0.6f;
constexpr int Grains = 70;

} // namespace

void ChalkSpray::Burst()
{
    _age = 0.0f;
    if (Grid::SND()) {
        Grid::SND()->PlayUISound(UISounds::Rewards);
    }
}

void ChalkSpray::Frame()
{
    _age += Time::UnscaledDeltaTime();
}

void ChalkSpray::Paint(Painter& painter, const Surface& surface)
{
    if (_age >= SpraySeconds) {
        return;
    }
    float part = _age / SpraySeconds;
    // Fast at first, then slower: after half the time, 0.75 of the way is done.
    float way = 1.0f - (1.0f - part) * (1.0f - part);
    UniformRandom random(11); // the same cloud in each frame
    for (int i = 0; i < Grains; ++i) {
        // More of them fly low and aside than high.
        float angle = Lerp(0.12f, Pi - 0.12f, random.Value());
        // The product of two random values leaves more grains near the middle than far out.
        float reach = (30.0f + 95.0f * random.Value() * random.Value()) * way;
        float fall = 60.0f * part * part;
        float size = Lerp(1.5f, 5.0f, random.Value()) * surface.scale;
        Vector2 place = surface.area.Center() +
                        Vector2{std::cos(angle) * reach * 1.3f, std::sin(angle) * reach * 0.8f - fall} * surface.scale;
        Outline::Ellipse({place.x - size, place.y - size, 2.0f * size, 2.0f * size})
            .Fill(painter, {1.0f, 1.0f, 1.0f, (1.0f - part) * 0.9f});
    }
}

} // namespace Orvanne::Kestrune
