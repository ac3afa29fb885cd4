/*
 * Measures one Animator::Update of 0.02 s on a figure with five layers and two states that blend
 * eight directions, once with posing off and once with it on. The controller is built and linked
 * in code, and the loop starts a cross-fade every fifty steps, so that fades are in the measured
 * time.
 */
#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"

#include <benchmark/benchmark.h>

namespace Orvanne {

namespace {

std::shared_ptr<AnimatorController> RunningInAllDirections()
{
    auto controller = std::make_shared<AnimatorController>();
    for (const char* name : {"speed", "direction", "ready", "ShotSpeed", "SpeedCurve", "Coefficient"}) {
        controller->parameters.push_back({name, AnimatorParameterKind::Float, 1.0f});
    }
    controller->layers.emplace_back();
    for (const char* name : {"Run", "Shuffle"}) {
        AnimatorState state;
        state.name = name;
        state.speedParameters = {"speed"};
        state.motion.kind = AnimatorMotion::Kind::Round;
        state.motion.parameter = "direction";
        for (int i = 0; i < 8; ++i) {
            auto clip = std::make_shared<AnimationClip>();
            clip->isLooping = true;
            clip->length = 0.7f;
            // Thirty pieces of 0.1 m make 3 m a round, straight on in the direction of the part:
            // 45 degrees, or 0.125 of a turn, from one to the next.
            clip->rootPath.assign(31, {});
            for (int at = 0; at <= 30; ++at) {
                clip->rootPath[at].position = Quaternion::Euler(0.0f, i * 45.0f, 0.0f) * Vector3{0.0f, 0.0f, at * 0.1f};
            }
            clip->curves = {{"SpeedCurve", Curve::Linear({{0.0f, 1.0f}, {1.0f, 2.0f}})}};
            AnimatorMotion motion;
            motion.clip = clip;
            state.motion.parts.push_back({i * 0.125f, motion});
        }
        controller->layers[0].states.push_back(state);
    }
    controller->layers.resize(5);
    for (int layer = 1; layer < 5; ++layer) {
        controller->layers[layer].sharesStatesOf = 0;
        // At weight 0 SampleLayers passes these layers over, so posing pays for the first one
        // only.
        controller->layers[layer].weight = 0.0f;
    }
    controller->Link();
    return controller;
}

void AnimatorStep(benchmark::State& state)
{
    SceneObject& object = SceneObject::Create("Athlete");
    Animator& animator = object.Add<Animator>();
    animator.SetController(RunningInAllDirections());
    animator.SetPosed(state.range(0) != 0);
    // Lies between the parts at 0.25 and 0.375, so two clips are blended, the second with weight
    // 0.4.
    animator.SetFloat("direction", 0.3f);
    int step = 0;
    for (auto _ : state) {
        // Step 50 fades from Run into Run itself, step 100 into Shuffle, step 150 back into Run.
        if (++step % 50 == 0) {
            animator.CrossFade(NameHash(step % 100 ? "Run" : "Shuffle"), 0.3f);
        }
        animator.Update(0.02f);
    }
    object.Destroy();
}
BENCHMARK(AnimatorStep)->ArgName("posed")->Arg(0)->Arg(1);

} // namespace

} // namespace Orvanne
