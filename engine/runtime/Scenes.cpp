/*
 * Fills a scene document in slices over several frames, then swaps its objects into the world.
 * `Load` hands the previously youngest load to the new routine, which waits for it first, so loads
 * form a chain. The routine and the returned `SceneLoad` share the task and the progress value.
 */
#include "engine/runtime/Scenes.h"

#include "engine/runtime/Routine.h"
#include "engine/runtime/SceneDocument.h"

namespace Orvanne {

namespace {

/// How long a load may hold a frame up. Clocks that a test sets stand still meanwhile: it then takes one frame.
constexpr float SecondsInOneFrame = 0.025f;

std::optional<SceneLoad>& Youngest()
{
    static ProcessState<std::optional<SceneLoad>> load;
    return *load;
}

void DestroyUnkept()
{
    // References are gathered first, so the loop does not depend on the list of roots while
    // objects are destroyed. One that has gone in the meantime reads as empty and is skipped.
    std::vector<Ref<SceneObject>> objects;
    for (const auto& object : SceneObject::Roots()) {
        objects.emplace_back(*object);
    }
    for (const Ref<SceneObject>& object : objects) {
        if (object && !object->IsKeptAcrossScenes()) {
            object->Destroy();
        }
    }
}

Routine Run(std::string name, bool isAdditive, std::optional<SceneLoad> previous, TaskSource<> done,
            std::shared_ptr<float> progress)
{
    // A failed or canceled load counts as completed too, so it does not block the next one.
    co_await Until([&] { return !previous || previous->Done().IsCompleted(); });
    try {
        SceneDocument document("scenes/" + name + ".json");
        for (float begun = Time::RealtimeSinceStartup(); document.FillNext();) {
            *progress = document.Progress();
            // With steps of 10 ms the third ends at 30 ms, past the limit of 25, and the routine
            // pauses until the next frame.
            if (Time::RealtimeSinceStartup() - begun > SecondsInOneFrame) {
                co_await NextFrame();
                begun = Time::RealtimeSinceStartup();
            }
        }
        // The old objects go only once the whole document is filled: an error before this leaves
        // them standing.
        if (!isAdditive) {
            DestroyUnkept();
        }
        document.Enter();
        *progress = 1.0f;
        done.TrySetResult();
    } catch (...) {
        done.TrySetCaught();
    }
}

} // namespace

SceneLoad Scenes::Load(std::string name, bool isAdditive)
{
    TaskSource<> done;
    auto progress = std::make_shared<float>(0.0f);
    SceneLoad load(done.Task(), progress);
    RoutineRunner::StartRoutine(Run(std::move(name), isAdditive, std::exchange(Youngest(), load), done, progress));
    return load;
}

float Scenes::Progress()
{
    return Youngest() ? Youngest()->Progress() : 0.0f;
}

} // namespace Orvanne
