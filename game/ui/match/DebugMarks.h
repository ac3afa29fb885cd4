#pragma once

#include "engine/runtime/Component.h"
#include "game/match/DebugPoint.h"

#include <map>
#include <vector>

namespace Orvanne::Kestrune {

class CourtMark;
struct CourtTouchingEventArgs;

/// What developers want to see on the court: named points, and where a finger was noticed on its way.
class DebugMarks final : public Component
{
public:
    /// Kept for the life of the game.
    static bool& IsDisplaySwipeFiltering();

    void Enabled() override;

private:
    void Show(const DebugPoint& point);
    Routine ShowForAMoment(Ref<SceneObject> point);

    void OnTouchDown();
    void OnTouching(CourtTouchingEventArgs& touch);
    void OnTouchUp();
    Routine HideSamples();

    std::map<std::string, Ref<SceneObject>> _pointers;
    /// Made as they are needed; the first so many are in use.
    std::vector<CourtMark*> _samples;
    size_t _sampleCount = 0;
    RoutineHandle _hiding;
};

} // namespace Orvanne::Kestrune
