#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/text/Markup.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
class Toggle;
} // namespace Orvanne

namespace Orvanne::Kestrune {

// The windows in which the coach speaks, and asks. `TutorialBasicStep::Talk` opens the first by itself.

/// Closes the window when whoever holds it goes.
class [[nodiscard]] OpenedWindow
{
public:
    explicit OpenedWindow(UIWindow& window) : _window(window) {}
    OpenedWindow(const OpenedWindow&) = delete;
    OpenedWindow& operator=(const OpenedWindow&) = delete;
    ~OpenedWindow()
    {
        if (IsOpened()) {
            _window->Close(nullptr);
        }
    }

    bool IsOpened() const { return _window && _window->IsOpened(); }

private:
    Ref<UIWindow> _window;
};

/// His sheet: a touch anywhere shows the next text, and closes it after the last. Documents with a text of their own
/// use it too.
class TutorialConversationWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    static TutorialConversationWindow& Show(std::vector<Markup> texts);
    /// Another window of the kind, which brings its text: "AssistantMessageWindow".
    static TutorialConversationWindow& Show(const std::string& name);

    void Frame() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnClicked();

    Ref<Box> _panel;
    BoxPlace _place;
    Ref<Label> _text;
    std::vector<Markup> _texts;
    size_t _index = 0;
};

/// A hint that leads somewhere. He may not want it now, or never again.
class TutorialMessageWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    static TutorialMessageWindow& Show(const Markup& text, bool canBeSkipped = true, bool canBeSwitchedOff = true);

    /// Or the back button.
    Event<> SkipClicked;
    bool IsDontShowAgain() const;

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnSkipClicked() { SkipClicked.Invoke(); }

    Ref<Label> _text;
    Ref<SceneObject> _answers;
    Ref<SceneObject> _skip;
    Ref<SceneObject> _again;
    Ref<Toggle> _dontShow;
};

/// What the circle around the target of a ball means.
class ShotCircleMessageWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    static ShotCircleMessageWindow& Show(const Markup& text, bool canBeSwitchedOff = false);

    bool IsDontShowAgain() const;

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnClicked() { Close(nullptr); }

    Ref<Label> _text;
    Ref<SceneObject> _answers;
    Ref<Toggle> _dontShow;
};

/// Everything that a finger can do in a match.
class TutorialControlsWindow final : public UIWindow
{
public:
    void OnBackButtonPressed(BackButtonEventArgs& args) override;
};

/// He has left his first lesson.
class ContinueTutorialMessageWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    static ContinueTutorialMessageWindow& Show();

    Event<bool> Answered;

    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    void OnYes() { Answer(true); }
    void OnNo() { Answer(false); }
    void Answer(bool isYes);
};

/// How he wants to hit.
class TutorialTapSwipeWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    static TutorialTapSwipeWindow& Show();

    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    void OnTap();
    void OnSwipe();
};

/// How he holds the device: a phone in one hand, a tablet in both.
class HowToHoldDeviceWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    /// `isTablet`: which device is drawn; otherwise the one that he holds.
    static HowToHoldDeviceWindow& Show(std::optional<bool> isTablet = {});

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    Ref<SceneObject> _phone;
    Ref<SceneObject> _tablet;
};

} // namespace Orvanne::Kestrune
