#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Event.h"

#include <string>

union SDL_Event;

namespace Orvanne {

/// What is written on the keyboard, or chosen from the list of an input method, as Chinese and Japanese are. While it
/// is on, keys go here instead of to `Input`; phones then show their keyboard.
class TextInput
{
public:
    enum class Key
    {
        Left,
        Right,
        Up,
        Down,
        Home,
        End,
        PageUp,
        PageDown,
        Back,
        Delete,
        Enter,
        Escape,
        SelectAll,
        Copy,
        Cut,
        Paste
    };
    struct Stroke
    {
        Key key;
        bool isShift = false;
        /// Whole words, or all of the text.
        bool isControl = false;
    };

    static void Start();
    static void Stop();
    static bool IsOn();
    /// Where the letters appear, in pixels from the bottom left: lists of choices open beside it.
    static void SetPlace(Rect area);

    static inline StaticEvent<const std::string&> Written_E;
    /// Letters that are not chosen yet; empty when they are, or were given up.
    static inline StaticEvent<const std::string&> Composing_E;
    static inline StaticEvent<Stroke> Pressed_E;

    /// What was copied last, in any program; only by this one when there is no window.
    static std::string Clipboard();
    static void SetClipboard(const std::string& text);

    /// The window's own: true when the event was meant for the writer.
    static bool Take(const SDL_Event& event);
};

} // namespace Orvanne
