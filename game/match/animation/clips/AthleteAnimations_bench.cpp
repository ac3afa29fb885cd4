/*
 * Measures what one animator update of 0.02 seconds costs while an athlete keeps changing between
 * six states, on the base and on the upper body at once. It runs once with posing off and once
 * with it on. The controller is fetched before the timed loop, so building it is not counted.
 */
#include "game/match/animation/clips/AthleteAnimations.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {

namespace {

/// One athlete in a rally: runs, steps and strokes, each blended into the next.
void AthleteStep(benchmark::State& state)
{
    constexpr int played[] = {NameHash("Ready"),
                              NameHash("BlendTreeSprint"),
                              NameHash("topspinForehand"),
                              NameHash("BlendTreeCrossSteps_Sprint"),
                              NameHash("BlendTreeShuffle_Sprint"),
                              NameHash("topspinBackhand")};
    constexpr int direction = NameHash("direction");
    constexpr int speed = NameHash("speed");
    SceneObject& object = SceneObject::Create("Athlete");
    Animator& animator = object.Add<Animator>();
    animator.SetController(AthleteAnimations::Controller());
    animator.SetPosed(state.range(0) != 0);
    int step = 0;
    for (auto _ : state) {
        // A new state begins every 25 steps, or 0.5 seconds, and 0.3 of those are spent blending.
        // Step 25 picks the second entry, and step 150 comes back to the first.
        if (++step % 25 == 0) {
            int next = played[step / 25 % std::size(played)];
            animator.CrossFade(next, 0.3f);
            animator.CrossFade(next, 0.3f, 4);
        }
        animator.SetFloat(speed, 1.2f);
        animator.SetFloat(direction, 0.3f);
        animator.Update(0.02f);
    }
    object.Destroy();
}
BENCHMARK(AthleteStep)->ArgName("posed")->Arg(0)->Arg(1);

} // namespace

} // namespace Orvanne::Kestrune
