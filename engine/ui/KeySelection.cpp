#include "engine/ui/KeySelection.h"

#include "engine/input/Gamepad.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

#include <limits>

namespace Orvanne {

namespace {

struct State
{
    Ref<Button> chosen;
    Subscription keys;
    Subscription gamepad;
    Subscription pointer;
};

State& Selection()
{
    static ProcessState<State> state;
    return *state;
}

/// Those that a finger would reach: what lies below a window waits, and so does everything below a blocker.
void Gather(SceneObject& object, std::vector<Button*>& buttons)
{
    if (!object.IsActive()) {
        return;
    }
    auto* button = object.Get<Button>();
    const Box* box = object.Get<Box>();
    if (button && box && button->IsActiveAndEnabled() && button->IsInteractable()) {
        Box* top = Canvas::TouchableAt(box->Area().Center());
        for (SceneObject* at = top ? &top->Object() : nullptr; at; at = at->Parent()) {
            if (at == &object) {
                buttons.push_back(button);
                break;
            }
        }
    }
    for (const auto& child : object.Children()) {
        Gather(*child, buttons);
    }
}

std::vector<Button*> Buttons()
{
    std::vector<Button*> buttons;
    for (Canvas* canvas : Canvas::All()) {
        Gather(canvas->Object(), buttons);
    }
    return buttons;
}

void Choose(Button* button)
{
    State& selection = Selection();
    if (selection.chosen.Get() != button) {
        if (selection.chosen) {
            selection.chosen->Hover(false);
        }
        selection.chosen = button;
        if (button) {
            button->Hover(true);
        }
    }
}

} // namespace

void KeySelection::Begin()
{
    Selection().keys = Input::KeyPressed_E.Add([](Key key) {
        switch (key) {
        case Key::Left: Move({-1.0f, 0.0f}); break;
        case Key::Right: Move({1.0f, 0.0f}); break;
        case Key::Up: Move({0.0f, 1.0f}); break;
        case Key::Down: Move({0.0f, -1.0f}); break;
        case Key::Enter: Click(); break;
        default: break;
        }
    });
    Selection().gamepad = Gamepad::Pressed_E.Add([](Gamepad::Button button) {
        switch (button) {
        case Gamepad::Button::Left: Move({-1.0f, 0.0f}); break;
        case Gamepad::Button::Right: Move({1.0f, 0.0f}); break;
        case Gamepad::Button::Up: Move({0.0f, 1.0f}); break;
        case Gamepad::Button::Down: Move({0.0f, -1.0f}); break;
        case Gamepad::Button::A: Click(); break;
        default: break;
        }
    });
    Selection().pointer = Input::Pointer_E.Add([](PointerEvent&) { Leave(); });
}

void KeySelection::Move(Vector2 way)
{
    std::vector<Button*> buttons = Buttons();
    Button* chosen = Selection().chosen.Get();
    bool isThere = std::find(buttons.begin(), buttons.end(), chosen) != buttons.end();
    if (!isThere) {
        auto highest = [](const Button* a, const Button* b) {
            return a->Object().Get<Box>()->Area().YMax() > b->Object().Get<Box>()->Area().YMax();
        };
        std::stable_sort(buttons.begin(), buttons.end(), highest);
        Choose(buttons.empty() ? nullptr : buttons.front());
        return;
    }
    Vector2 from = chosen->Object().Get<Box>()->Area().Center();
    Button* best = nullptr;
    float least = std::numeric_limits<float>::infinity();
    for (Button* button : buttons) {
        Vector2 to = button->Object().Get<Box>()->Area().Center() - from;
        float along = Dot(to, way);
        // Beside the way counts double.
        float distance = along + 2.0f * std::abs(Cross(to, way));
        if (button != chosen && along > 1.0f && distance < least) {
            least = distance;
            best = button;
        }
    }
    if (best) {
        Choose(best);
    }
}

void KeySelection::Click()
{
    if (Button* chosen = Selection().chosen.Get(); chosen && chosen->IsActiveAndEnabled()) {
        std::vector<Button*> buttons = Buttons();
        if (std::find(buttons.begin(), buttons.end(), chosen) != buttons.end()) {
            chosen->Click();
        }
    }
}

void KeySelection::Leave()
{
    Choose(nullptr);
}

} // namespace Orvanne
