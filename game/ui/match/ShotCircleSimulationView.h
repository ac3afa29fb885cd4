#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/match/input/ShotCircleSimulationController.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class CourtMark;

/// Switches the simulated shot on, and chooses what is simulated. Both ends of its swipe lie on the court and can be
/// dragged.
class ShotCircleSimulationView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Created() override;
    void Frame() override;
    void Disabled() override;

private:
    void OnSwitch();
    void OnShrink();
    void NextShot();
    void NextTiming();
    void NextInput();
    void Drag();

    Ref<SceneObject> _choices;
    Ref<Label> _switch;
    Ref<Label> _shot;
    Ref<Label> _timing;
    Ref<Label> _input;
    Ref<Label> _result;

    ShotCircleSimulationController _simulation;
    Ref<SceneObject> _marks;
    CourtMark* _start = nullptr;
    CourtMark* _end = nullptr;
    /// The end that the finger holds; none while it is up, or holds neither.
    Vector3* _held = nullptr;
    bool _isFingerDown = false;
};

} // namespace Orvanne::Kestrune
