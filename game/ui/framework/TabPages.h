#pragma once

#include "engine/input/Gamepad.h"
#include "engine/runtime/SceneDocument.h"

#include <functional>

namespace Orvanne {
class Toggle;
}

namespace Orvanne::Kestrune {

/// Somebody wants to leave a page. Who must ask the player first cancels, and calls `Continuation` when he agrees.
struct TabClosingEventArgs
{
    bool Cancel = false;
    std::function<void()> Continuation;
};

/// The pages behind a row of tabs, one for each in their order: only the open one is there.
///
///     "Tabs": { …, "TabPages": { "pages": ["../../Body/League", "../../Body/Results"] } }
class TabPages final : public Component
{
public:
    static void Describe(Fields& fields);

    int Selected() const { return _selected; }
    void Select(int index);

    Event<int> Changed;
    Event<TabClosingEventArgs&> Closing;

    void Enabled() override;
    void Started() override;
    void Destroyed() override { _clicks.clear(); }

private:
    /// The bumpers go to the next one, and round.
    void OnGamepad(Gamepad::Press& press);
    std::vector<Toggle*> Tabs() const;
    void Open(int index);

    std::vector<Ref<SceneObject>> _pages;
    std::vector<Subscription> _clicks;
    int _selected = 0;
};

} // namespace Orvanne::Kestrune
