/*
 * Drains SDL's event queue into the engine's own input state and events. FollowWindow subscribes
 * the drain to Loop::GatherInput_E; from then on TextInput is offered each event first, and what
 * it leaves goes to the handlers here or to Gamepad. Keys and pointers pass through the public
 * SetKey and Point, so a caller that feeds those directly changes the same state and wakes the
 * same listeners as the window does. Everything shares one InputState. Positions leave here in
 * screen pixels counted from the bottom left.
 */
#include "engine/input/Input.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Gamepad.h"
#include "engine/input/TextInput.h"
#include "engine/runtime/Loop.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <optional>
#include <vector>

namespace Orvanne {

namespace {

struct InputState
{
    // Indexed by the value of Key, so Count has to stay last in that enum.
    std::array<bool, static_cast<size_t>(Key::Count)> held{};
    float dotsPerInch = 0.0f;
    // What Paused_E was last told, kept so that only changes are passed on.
    bool isMinimized = false;
    bool isMouseInUse = false;
    /// The device's own numbers of the fingers that are down, each at the place that is its id here.
    std::vector<std::optional<SDL_FingerID>> fingers;
    Subscription window;
};

InputState& TheInput()
{
    static ProcessState<InputState> state;
    return *state;
}

// Both shift keys become one Key. A key without a counterpart gives nullopt, and the caller drops
// it.
std::optional<Key> KeyOf(SDL_Keycode code)
{
    switch (code) {
    case SDLK_LSHIFT:
    case SDLK_RSHIFT:
        return Key::Shift;
    case SDLK_ESCAPE:
        return Key::Escape;
    case SDLK_SPACE:
        return Key::Space;
    case SDLK_RETURN:
        return Key::Enter;
    case SDLK_BACKSPACE:
        return Key::Back;
    case SDLK_LEFT:
        return Key::Left;
    case SDLK_RIGHT:
        return Key::Right;
    case SDLK_UP:
        return Key::Up;
    case SDLK_DOWN:
        return Key::Down;
    default:
        return std::nullopt;
    }
}

// The ids are negative, which is how Point tells a mouse from a finger.
int IdOf(Uint8 mouseButton)
{
    return mouseButton == SDL_BUTTON_RIGHT    ? PointerEvent::RightButton
           : mouseButton == SDL_BUTTON_MIDDLE ? PointerEvent::MiddleButton
                                              : PointerEvent::LeftButton;
}

/// The window counts in its own units from the top left.
Vector2 PixelsOf(float x, float y, int windowWidth, int windowHeight)
{
    // In a window 800 wide on a Screen 1600 wide, x = 200 becomes 400. The height is turned over:
    // y = 0, the top edge, becomes the full Screen height.
    return {x / static_cast<float>(windowWidth) * static_cast<float>(Screen::Width()),
            (1.0f - y / static_cast<float>(windowHeight)) * static_cast<float>(Screen::Height())};
}

void OnMouse(const SDL_Event& event)
{
    TheInput().isMouseInUse = true; // also while it only moves
    // Stays 1 by 1 when no window has the event's id, so that PixelsOf does not divide by zero.
    int width = 1;
    int height = 1;
    // Motion events are read through `button` too: SDL keeps windowID and which at the same place
    // in both structs.
    if (SDL_Window* window = SDL_GetWindowFromID(event.button.windowID)) {
        SDL_GetWindowSize(window, &width, &height);
    }
    if (event.type == SDL_MOUSEMOTION) {
        Vector2 position =
            PixelsOf(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y), width, height);
        // One motion event carries a mask of all held buttons. Each held one gets its own Moved: a
        // drag with left and right sends ids -1 and -2.
        for (Uint8 button : {SDL_BUTTON_LEFT, SDL_BUTTON_RIGHT, SDL_BUTTON_MIDDLE}) {
            if (event.motion.state & SDL_BUTTON(button)) {
                Input::Point({PointerEvent::Phase::Moved, IdOf(button), position});
            }
        }
        if (event.motion.state == 0) {
            Input::Hover_E.Invoke(position);
        }
        return;
    }
    auto phase = event.type == SDL_MOUSEBUTTONDOWN ? PointerEvent::Phase::Down : PointerEvent::Phase::Up;
    Input::Point({phase, IdOf(event.button.button),
                  PixelsOf(static_cast<float>(event.button.x), static_cast<float>(event.button.y), width, height)});
}

// Goes to Wheel_E without passing Point, so scrolling leaves isMouseInUse as it was.
void OnWheel(const SDL_MouseWheelEvent& event)
{
    int width = 1;
    int height = 1;
    if (SDL_Window* window = SDL_GetWindowFromID(event.windowID)) {
        SDL_GetWindowSize(window, &width, &height);
    }
    Input::Wheel_E.Invoke(PixelsOf(static_cast<float>(event.mouseX), static_cast<float>(event.mouseY), width, height),
                          {event.preciseX, event.preciseY});
}

void OnFinger(const SDL_Event& event)
{
    auto& fingers = TheInput().fingers;
    auto finger = std::find(fingers.begin(), fingers.end(), event.tfinger.fingerId);
    if (event.type == SDL_FINGERDOWN && finger == fingers.end()) {
        // The first empty place is used again, and the list grows only when there is none. With
        // fingers at 0 and 1, lifting the first frees 0 for the next one to come down.
        finger = std::find(fingers.begin(), fingers.end(), std::nullopt);
        // Growing may move the list in memory, so the iterator has to be the one that emplace
        // returns.
        finger = finger == fingers.end() ? fingers.emplace(finger) : finger;
        *finger = event.tfinger.fingerId;
    }
    if (finger == fingers.end()) {
        return; // it came down elsewhere
    }
    auto phase = event.type == SDL_FINGERDOWN ? PointerEvent::Phase::Down
                 : event.type == SDL_FINGERUP ? PointerEvent::Phase::Up
                                              : PointerEvent::Phase::Moved;
    int id = static_cast<int>(finger - fingers.begin());
    // The place is emptied, not erased: erasing would shift the ids of the fingers behind it while
    // they are still down.
    if (phase == PointerEvent::Phase::Up) {
        finger->reset();
    }
    // SDL gives finger positions as fractions of the window, from 0 to 1, hence the size of 1 by
    // 1.
    Input::Point({phase, id, PixelsOf(event.tfinger.x, event.tfinger.y, 1, 1)});
}

void OnWindow(Uint8 event)
{
    bool isMinimized = event == SDL_WINDOWEVENT_MINIMIZED;
    // One that was as large as the screen is "restored" too.
    if ((isMinimized || event == SDL_WINDOWEVENT_RESTORED) && TheInput().isMinimized != isMinimized) {
        TheInput().isMinimized = isMinimized;
        Loop::Paused_E.Invoke(isMinimized);
    }
}

void TakeWindowEvents()
{
    for (SDL_Event event; SDL_PollEvent(&event);) {
        // Comes before the switch, so that a key meant for the writer does not also reach SetKey.
        if (TextInput::Take(event)) {
            continue;
        }
        switch (event.type) {
        case SDL_QUIT:
            Loop::Quit();
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            // Without the check for repeats, a key that went down while text was written and is
            // still held would count as pressed once writing stops.
            if (auto key = KeyOf(event.key.keysym.sym); key && !event.key.repeat) {
                Input::SetKey(*key, event.type == SDL_KEYDOWN);
            }
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
        case SDL_MOUSEMOTION:
            // A touch screen reports fingers as a mouse too.
            if (event.button.which != SDL_TOUCH_MOUSEID) {
                // Brings back the cursor that a controller button has hidden.
                SDL_ShowCursor(SDL_ENABLE);
                OnMouse(event);
            }
            break;
        case SDL_MOUSEWHEEL:
            OnWheel(event.wheel);
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERUP:
        case SDL_FINGERMOTION:
            OnFinger(event);
            break;
        case SDL_WINDOWEVENT:
            OnWindow(event.window.event);
            break;
        case SDL_CONTROLLERBUTTONDOWN:
            SDL_ShowCursor(SDL_DISABLE); // it would lie there all evening, in the middle of the court
            Gamepad::Take(event);
            break;
        default:
            // Other controller events, such as a stick that moves, arrive here and leave the
            // cursor alone.
            Gamepad::Take(event);
            break;
        }
    }
}

} // namespace

bool Input::IsKeyHeld(Key key)
{
    return TheInput().held[static_cast<size_t>(key)];
}

void Input::Point(PointerEvent event)
{
    // Set before the listeners run, so they can already ask IsMouseInUse about this very event.
    TheInput().isMouseInUse = event.id < 0;
    // Listeners get a reference to this one copy: isTaken set by one is seen by those called after
    // it, but not by the caller of Point.
    Pointer_E.Invoke(event);
}

bool Input::IsMouseInUse()
{
    return TheInput().isMouseInUse;
}

// Tells only the change from up to down; repeating the same state is silent, and so is a release.
// The new state is stored first, so listeners find the key held.
void Input::SetKey(Key key, bool isHeld)
{
    bool wasHeld = std::exchange(TheInput().held[static_cast<size_t>(key)], isHeld);
    if (isHeld && !wasHeld) {
        KeyPressed_E.Invoke(key);
    }
}

float Input::DotsPerInch()
{
    return TheInput().dotsPerInch;
}
void Input::SetDotsPerInch(float dots)
{
    TheInput().dotsPerInch = dots;
}

void Input::FollowWindow()
{
    TheInput().window = Loop::GatherInput_E.Add(TakeWindowEvents);
    // A first guess that lasts until something points.
    TheInput().isMouseInUse = SDL_GetNumTouchDevices() == 0; // there is nothing else to point with
    Gamepad::Begin();
    float diagonal = 0.0f;
    // Asks about the first display only. When SDL cannot tell, the earlier value stays, which is 0
    // at the start.
    if (SDL_GetDisplayDPI(0, &diagonal, nullptr, nullptr) == 0) {
        SetDotsPerInch(diagonal);
    }
}

} // namespace Orvanne
