/*
 * Claims the keyboard for whoever is writing text while the mode is on. Take sorts SDL's events
 * into written text, text still being composed and editing strokes, and its result tells the event
 * loop whether the event ends here. The mode, the claimed keys and a copy of the clipboard live in
 * one shared state. Without SDL's video subsystem the calls that need it are skipped, and the rest
 * works the same.
 */
#include "engine/input/TextInput.h"

#include "engine/graphics/Screen.h"

#include <SDL.h>

#include <optional>
#include <set>

namespace Orvanne {

namespace {

struct TextInputState
{
    bool isOn = false;
    /// Keys that went down here come up here.
    std::set<SDL_Keycode> held;
    std::string clipboard;
};

TextInputState& TheTextInput()
{
    static ProcessState<TextInputState> state;
    return *state;
}

bool HasWindow()
{
    return SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

// Letters count only as shortcuts; without control they are left to arrive as SDL_TEXTINPUT.
std::optional<TextInput::Key> KeyOf(SDL_Keycode code, bool isControl)
{
    using Key = TextInput::Key;
    switch (code) {
    case SDLK_LEFT:
        return Key::Left;
    case SDLK_RIGHT:
        return Key::Right;
    case SDLK_UP:
        return Key::Up;
    case SDLK_DOWN:
        return Key::Down;
    case SDLK_HOME:
        return Key::Home;
    case SDLK_END:
        return Key::End;
    case SDLK_PAGEUP:
        return Key::PageUp;
    case SDLK_PAGEDOWN:
        return Key::PageDown;
    case SDLK_BACKSPACE:
        return Key::Back;
    case SDLK_DELETE:
        return Key::Delete;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        return Key::Enter;
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
        return Key::Escape;
    case SDLK_a:
        return isControl ? std::optional(Key::SelectAll) : std::nullopt;
    case SDLK_c:
        return isControl ? std::optional(Key::Copy) : std::nullopt;
    case SDLK_x:
        return isControl ? std::optional(Key::Cut) : std::nullopt;
    case SDLK_v:
        return isControl ? std::optional(Key::Paste) : std::nullopt;
    default:
        return std::nullopt;
    }
}

} // namespace

void TextInput::Start()
{
    TheTextInput().isOn = true;
    if (HasWindow()) {
        SDL_StartTextInput();
    }
}

void TextInput::Stop()
{
    TheTextInput().isOn = false;
    if (HasWindow()) {
        SDL_StopTextInput();
    }
}

bool TextInput::IsOn()
{
    return TheTextInput().isOn;
}

void TextInput::SetPlace(Rect area)
{
    if (HasWindow()) {
        // SDL counts from the top and wants the upper edge: with YMax at 150 on a Screen 1000
        // high, that is 850.
        SDL_Rect place{static_cast<int>(area.x), static_cast<int>(static_cast<float>(Screen::Height()) - area.YMax()),
                       static_cast<int>(area.width), static_cast<int>(area.height)};
        SDL_SetTextInputRect(&place);
    }
}

std::string TextInput::Clipboard()
{
    if (!HasWindow()) {
        return TheTextInput().clipboard;
    }
    // SDL hands over a buffer that the caller must give back with SDL_free.
    std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void TextInput::SetClipboard(const std::string& text)
{
    // Stored even when there is a window, as this is the copy that Clipboard reads without one.
    TheTextInput().clipboard = text;
    if (HasWindow()) {
        SDL_SetClipboardText(text.c_str());
    }
}

bool TextInput::Take(const SDL_Event& event)
{
    // Asked before IsOn: a key claimed while writing is also released here, even after Stop. One
    // that went down before Start is not in `held`, so its release still reaches Input and does
    // not leave it held there.
    if (event.type == SDL_KEYUP) {
        return TheTextInput().held.erase(event.key.keysym.sym) > 0;
    }
    if (!IsOn()) {
        return false;
    }
    if (event.type == SDL_TEXTINPUT) {
        Written_E.Invoke(event.text.text);
        return true;
    }
    if (event.type == SDL_TEXTEDITING) {
        Composing_E.Invoke(event.edit.text);
        return true;
    }
    // Shift passes on to Input, so IsKeyHeld stays right for it during writing.
    bool isShiftKey =
        event.type == SDL_KEYDOWN && (event.key.keysym.sym == SDLK_LSHIFT || event.key.keysym.sym == SDLK_RSHIFT);
    if (event.type != SDL_KEYDOWN || isShiftKey) {
        return false;
    }
    // Keys that make no stroke are claimed as well, or typing a space would also press Key::Space.
    TheTextInput().held.insert(event.key.keysym.sym);
    bool isShift = (event.key.keysym.mod & KMOD_SHIFT) != 0;
    bool isControl = (event.key.keysym.mod & (KMOD_CTRL | KMOD_GUI)) != 0;
    // Shortcuts need control without shift or alt, but arrows and the like still carry isControl
    // in the stroke.
    bool isAlone = isControl && !isShift && (event.key.keysym.mod & KMOD_ALT) == 0;
    if (auto key = KeyOf(event.key.keysym.sym, isAlone)) {
        Pressed_E.Invoke({*key, isShift, isControl});
    }
    return true;
}

} // namespace Orvanne
