#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Length.h"

namespace Orvanne {
class Label;
class Shape;
} // namespace Orvanne

namespace Orvanne::Kestrune {

struct ObjectiveEventArgs;

/// What a lesson asks for, and how far the player is: "Serve into the box 1/3". It blinks green when a try was good,
/// and red when it wasn't.
class MatchObjectiveView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Created() override;
    void Enabled() override;

private:
    void Show(const ObjectiveEventArgs& args);
    void OnNewServe();
    void Hide();
    void OnBlink(bool isGood);
    Routine Blink(std::string color);

    std::optional<Length> _underScore;
    RoutineHandle _blinking;
    Ref<Shape> _panel;
    Ref<Label> _objective;
    Ref<Label> _progress;
    Ref<SceneObject> _completed;
    Ref<SceneObject> _failed;
};

} // namespace Orvanne::Kestrune
