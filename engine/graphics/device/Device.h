#pragma once

#include <string>

struct SDL_Window;

namespace Orvanne {

/// The connection to the graphics driver: a context with a window, or one that draws into memory.
class Device
{
public:
    static void OpenWindow(const std::string& title, int width, int height);
    static void OpenOffScreen();
    static void Close();

    static bool IsOpen();
    static SDL_Window* Window();
    /// Another number for each opening; 0 while it is closed. Copies made for an earlier one are worth nothing.
    static int Opening();
    /// Shows what was drawn into the window.
    static void Present();
};

} // namespace Orvanne
