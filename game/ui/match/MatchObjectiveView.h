#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Length.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

struct ObjectiveEventArgs;

/// What a lesson asks for, and how far the player is: "Serve into the box 1/3".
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

    std::optional<Length> _underScore;
    Ref<SceneObject> _panel;
    Ref<Label> _objective;
    Ref<Label> _progress;
    Ref<SceneObject> _completed;
    Ref<SceneObject> _failed;
};

} // namespace Orvanne::Kestrune
