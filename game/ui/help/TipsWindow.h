#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
class Markup;
class ScrollArea;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// What can be read at leisure: all the tips that the loading screen tells one by one, how the game is controlled, or
/// what players ask.
class TipsWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show();
    static void ShowControls();
    static void ShowAnswers();

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    static TipsWindow& Open(const char* title);
    void Add(const std::string& title, const Markup& text);

    Ref<Label> _title;
    Ref<ScrollArea> _window;
    Ref<SceneObject> _entries;
};

} // namespace Orvanne::Kestrune
