/*
 * Makes windows and screens from their JSON documents on first use, keeps them under one root
 * object, and passes Escape, gamepad and rotation on to them. An opening looks for a kept object
 * by name and falls back on `Make`, which returns it switched off; the window's or screen's own
 * `Open` then switches it on. The list of windows holds closed ones too, so `OpenedWindows` works
 * out afresh who is open, and its order decides who gets a back press first.
 */
#include "game/ui/framework/UIManager.h"

#include "engine/data/Utf8.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Gamepad.h"
#include "engine/input/Input.h"
#include "engine/storage/Folders.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Label.h"
#include "engine/ui/text/TextStyle.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/core/AutoDestroy.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

// Screens lie below all windows; what covers everything begins at 1000.
constexpr int FirstWindowLayer = 100;

struct State
{
    /// All that were made, the last opened at the end.
    std::vector<Ref<UIWindow>> windows;
    std::vector<Ref<UIScreen>> screens;
    Ref<SceneObject> root;
    // The orientation last seen, so that a resize can be told from a turn.
    bool isPortrait = true;
    Subscription keys;
    Subscription gamepad;
    Subscription turned;
};

State& Menus()
{
    static ProcessState<State> state;
    return *state;
}

// Made on first demand, together with the input handlers: until something is built below it, no
// key or button is handled here.
SceneObject& Root()
{
    State& menus = Menus();
    if (!menus.root) {
        menus.root = SceneObject::Create("Menus");
        menus.root->KeepAcrossScenes();
        menus.isPortrait = Screen::IsPortrait();
        menus.keys = Input::KeyPressed_E.Add([](Key key) {
            if (key == Key::Escape) {
                UIManager::Cancel();
            }
        });
        menus.gamepad = Gamepad::Pressing_E.Add([](Gamepad::Press& press) {
            bool isBack = press.Button == Gamepad::Button::B || press.Button == Gamepad::Button::Back;
            // While the match is played with the gamepad the press stays untaken, so B keeps its
            // meaning there.
            if (isBack && !press.IsTaken && !UIManager::IsPlayedWithGamepad()) {
                press.IsTaken = true;
                UIManager::Cancel();
            }
        });
        menus.turned = Screen::Resized_E.Add([] {
            // `exchange` stores the new orientation and gives back the old one, so a resize from
            // one portrait size to another tells nobody.
            if (std::exchange(Menus().isPortrait, Screen::IsPortrait()) != Screen::IsPortrait()) {
                for (UIWindow* window : UIManager::OpenedWindows()) {
                    window->OnScreenOrientationChanged(Screen::IsPortrait());
                }
            }
        });
    }
    return *menus.root;
}

// Skips references whose object is gone, so a destroyed window counts as never made and is built
// again.
template <class T>
T* Find(const std::vector<Ref<T>>& all, std::string_view name)
{
    for (const Ref<T>& one : all) {
        if (one && one->Object().Name() == name) {
            return one.Get();
        }
    }
    return nullptr;
}

} // namespace

SceneObject& UIManager::Make(const std::string& folder, const std::string& name)
{
    // Nothing on it awakes before it is opened.
    SceneObject& cradle = SceneObject::Create("Cradle", &Root());
    cradle.SetActive(false);
    SceneObject* made = nullptr;
    try {
        // May throw for a missing or broken document; the cradle has to go then, or an empty one
        // would stay below the root after each failure.
        made = &SceneDocument::Create("ui/" + folder + "/" + name + ".json", &cradle);
    } catch (...) {
        cradle.Destroy();
        throw;
    }
    made->SetName(name);
    // Must come before the move to the root: the cradle's being off no longer holds it back there,
    // and it would awake at once.
    made->SetActive(false);
    if (!made->Get<Box>()) {
        made->Add<Box>();
    }
    if (!made->Get<Canvas>()) {
        made->Add<Canvas>();
    }
    made->SetParent(&Root());
    cradle.Destroy();
    return *made;
}

// Climbs from the object to the nearest window, or past the last parent to null. With no window
// open `top` is null as well, so an object on the screen passes, while one inside a closed window
// stops at that window and fails.
bool UIManager::IsOnTop(const SceneObject& object)
{
    std::vector<UIWindow*> opened = OpenedWindows();
    const SceneObject* top = opened.empty() ? nullptr : &opened.back()->Object();
    const SceneObject* at = &object;
    while (at && at != top && !at->Get<UIWindow>()) {
        at = at->Parent();
    }
    return at == top;
}

bool UIManager::IsPlayedWithGamepad()
{
    const UIScreen* screen = UIScreen::CurrentScreen();
    return screen && screen->IsPlayedWithGamepad() && !IsAnyWindowOpened();
}

UIWindow& UIManager::OpenWindow(const std::string& name, bool closeOthers)
{
    UIWindow* window = GetWindow(name);
    if (!window) {
        SceneObject& made = Make("windows", name);
        window = made.Get<UIWindow>();
        if (!window) {
            // Nothing is in the list yet, so destroying the object is all the cleanup needed.
            made.Destroy();
            throw std::logic_error("Cannot open " + name + ": its document holds no window");
        }
        made.Get<Box>()->IsSafe = true;
    }
    auto& windows = Menus().windows;
    // Takes the window out of its old position and drops dead references, so that the entry added
    // next is its only one and the latest.
    std::erase_if(windows, [&](const Ref<UIWindow>& other) { return !other || other.Get() == window; });
    windows.emplace_back(window);
    // A canvas comes on top of its layer when it is switched on: also one that was still seen on its way out.
    auto* canvas = window->Object().Get<Canvas>();
    // A window with `_layer` 5 gets canvas layer 105.
    canvas->Layer = FirstWindowLayer + window->_layer;
    if (canvas->IsActiveAndEnabled()) {
        canvas->SetEnabled(false);
        canvas->SetEnabled(true);
    }
    Ref<UIWindow> opened = window;
    window->Open();
    if (closeOthers) {
        // The loop runs over a copy, so closing can't disturb it. This is the closing that may be
        // canceled: a window that wants to stay does stay.
        for (UIWindow* other : OpenedWindows()) {
            if (other != window) {
                other->Close();
            }
        }
    }
    return *window;
}

// Looks only for the file and doesn't read it, so `OpenWindow` can still throw after a true
// answer.
bool UIManager::HasWindow(const std::string& name)
{
    return !name.empty() && std::filesystem::exists(Folders::Content() / "ui/windows" / (name + ".json"));
}

UIWindow* UIManager::GetWindow(std::string_view name)
{
    return Find(Menus().windows, name);
}

UIWindow* UIManager::GetOpenedWindow(std::string_view name)
{
    UIWindow* window = GetWindow(name);
    return window && window->IsOpened() ? window : nullptr;
}

std::vector<UIWindow*> UIManager::OpenedWindows()
{
    std::vector<UIWindow*> opened;
    for (const Ref<UIWindow>& window : Menus().windows) {
        if (window && window->IsOpened()) {
            opened.push_back(window.Get());
        }
    }
    // The list is in order of opening and the sort is stable: A (layer 0), B (layer 1) and C
    // (layer 0), opened in that order, come out as A, C, B.
    std::stable_sort(opened.begin(), opened.end(),
                     [](const UIWindow* a, const UIWindow* b) { return a->_layer < b->_layer; });
    return opened;
}

bool UIManager::CloseWindow(std::string_view name)
{
    UIWindow* window = GetOpenedWindow(name);
    return window && window->Close();
}

void UIManager::CloseAllWindows()
{
    for (UIWindow* window : OpenedWindows()) {
        // `canCancel` is false: handlers are still told, but their `Cancel` is ignored.
        window->Close(nullptr, false);
    }
}

UIScreen& UIManager::ShowScreen(const std::string& name)
{
    UIScreen* screen = Find(Menus().screens, name);
    if (!screen) {
        SceneObject& made = Make("screens", name);
        screen = made.Get<UIScreen>();
        if (!screen) {
            made.Destroy();
            throw std::logic_error("Screen '" + name + "' not found: its document holds none");
        }
        Menus().screens.emplace_back(screen);
    }
    screen->Open();
    BackendLog::Send(LogEvent::uiScreen, "Show", name);
    return *screen;
}

void UIManager::ClosePUI(bool closeScreen)
{
    // The screen goes first, so handlers of the closing windows already find no current screen.
    if (UIScreen* screen = closeScreen ? UIScreen::CurrentScreen() : nullptr) {
        screen->Close();
    }
    CloseAllWindows();
}

// The message is not in the list of windows, so it neither counts as open nor receives back
// presses. Its document needs a `Label` and, on its first object, an `AutoDestroy`.
void UIManager::DisplayMessage(const std::string& text, float seconds)
{
    SceneObject& message = SceneDocument::Create("ui/ShortMessage.json", &Root());
    message.GetInChildren<Label>()->SetText(text);
    message.Get<AutoDestroy>()->Init(seconds);
}

bool UIManager::FontHasCharacters(std::string_view text)
{
    std::shared_ptr<const Font> font = Font::Load(TextStyle().FontName());
    std::u32string characters = DecodeUtf8(text).characters;
    // Empty text passes, since there is no character to miss.
    return std::all_of(characters.begin(), characters.end(), [&](char32_t character) { return font->Has(character); });
}

// `error` must hold an exception: rethrowing is how its text is reached, and a null pointer may
// not be rethrown. One that isn't a `std::exception` leaves the text empty and is told by its code
// alone.
void UIManager::ShowErrorMessage(std::exception_ptr error)
{
    std::string message;
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        message = exception.what();
    } catch (...) {
    }
    ErrorCode code = BackendSdkUtility::GetErrorCode(error);
    if (code != ErrorCode::Canceled) { // that was the player himself
        AnalyticsHelper::OnShowErrorMessage("ShowErrorMessage", error);
        ShowErrorMessage(code, message);
    }
}

void UIManager::ShowErrorMessage(ErrorCode code, const std::string& message)
{
    ErrorShown_E.Invoke(code, message);
}

void UIManager::Cancel()
{
    std::vector<UIWindow*> opened = OpenedWindows();
    // Under a blocker the window isn't asked, and `HandleBackButton` returns at once too, so the
    // press has no effect.
    if (FullScreenBlocker::IsActive() || opened.empty() || !opened.back()->OnCancelPressed()) {
        HandleBackButton();
    }
}

void UIManager::HandleBackButton()
{
    if (FullScreenBlocker::IsActive()) {
        return;
    }
    BackButtonEventArgs args;
    BackButton_E.Invoke(args);
    // Fetched after the event, because a listener may have opened or closed windows.
    std::vector<UIWindow*> opened = OpenedWindows();
    // From the top down, until one sets `IsHandled`; a window that leaves it false lets the press
    // through to the one below.
    for (auto window = opened.rbegin(); window != opened.rend() && !args.IsHandled; ++window) {
        (*window)->OnBackButtonPressed(args);
    }
    if (UIScreen* screen = UIScreen::CurrentScreen(); screen && !args.IsHandled) {
        screen->OnBackButtonPressed(args);
    }
    if (!args.IsHandled) {
        Exit_E.Invoke();
    }
}

} // namespace Orvanne::Kestrune
