/*
 * Darkens the whole screen with one black cover that is made on first use and kept across scenes.
 * Both directions run through Start, which holds the one running fade; Show and Hide are the same
 * fades without a handle to wait on.
 */
#include "game/ui/framework/BlackScreen.h"

#include "engine/runtime/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Tween.h"
#include "game/ui/framework/FullScreenBlocker.h"

namespace Orvanne::Kestrune {

namespace {

constexpr int BlackLayer = 2000;

struct BlackScreenState
{
    Ref<Box> cover;
    RoutineHandle fading;
};

BlackScreenState& Black()
{
    static ProcessState<BlackScreenState> state;
    return *state;
}

Box& Cover()
{
    BlackScreenState& black = Black();
    if (!black.cover) {
        SceneObject& object = SceneObject::Create("Black screen");
        object.KeepAcrossScenes();
        object.SetActive(false);
        black.cover = object.Add<Box>();
        object.Add<Shape>([](Shape& shape) { shape.Fill = Color::Black(); });
        object.Add<Canvas>([](Canvas& canvas) { canvas.Layer = BlackLayer; });
    }
    return *black.cover;
}

void SetDarkness(float alpha)
{
    Cover().Look.alpha = alpha;
    // Fully clear also means inactive, and IsOpened relies on that.
    Cover().Object().SetActive(alpha > 0.0f);
}

/// From where it is: a fade that takes over from another doesn't jump.
Routine Fade(float target, float seconds)
{
    // A local of the routine, so it is held until the fade ends or is stopped.
    FullScreenBlocker blocker(target > 0.0f ? "Blackscreen.FadeIn" : "Blackscreen.FadeOut");
    float from = BlackScreen::IsOpened() ? Cover().Look.alpha : 0.0f;
    auto darken = [from, target](float part) { SetDarkness(from + (target - from) * part); };
    // The time shrinks with the way to go: from 0.4 to 1, a fade of 2 seconds takes 1.2.
    co_await Tween(seconds * std::abs(target - from), Ease::Linear, darken);
}

RoutineHandle Start(float target, float seconds)
{
    // Stopped first, as two fades at once would both write the alpha.
    Black().fading.Stop();
    Black().fading = RoutineRunner::StartRoutine(Fade(target, seconds));
    return Black().fading;
}

} // namespace

void BlackScreen::Show(float seconds)
{
    Start(1.0f, seconds);
}

void BlackScreen::Hide(float seconds)
{
    Start(0.0f, seconds);
}

bool BlackScreen::IsOpened()
{
    return Black().cover && Black().cover->Object().IsActive();
}

RoutineHandle BlackScreen::FadeIn(float seconds)
{
    return Start(1.0f, seconds);
}

RoutineHandle BlackScreen::FadeOut(float seconds)
{
    return Start(0.0f, seconds);
}

} // namespace Orvanne::Kestrune
