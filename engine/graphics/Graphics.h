#pragma once

#include "engine/graphics/Picture.h"
#include "engine/runtime/Event.h"
#include "engine/runtime/Routine.h"

#include <stdexcept>
#include <string>
#include <vector>

namespace Orvanne {

class Painter;

/// There is no window or no graphics driver; the message says what to do.
struct GraphicsError final : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// The graphics device. While it is open, the loop draws every camera in each frame; without it everything but drawing
/// works just the same.
class Graphics
{
public:
    /// Draws into a window of the desktop, of that size if there is room. Throws `GraphicsError`.
    static void OpenWindow(const std::string& title, int width, int height);
    /// Draws into memory, without any display. Throws `GraphicsError`.
    static void OpenOffScreen(int width, int height);
    static void Close();
    static bool IsOpen();

    struct Resolution
    {
        int width;
        int height;
        int refreshRate;
    };
    /// That the window's display offers, the largest first; none without a window.
    static std::vector<Resolution> Resolutions();
    static bool IsFullScreen();
    static void SetResolution(int width, int height, bool isFullScreen);

    /// Off, the game runs on without drawing, as fast as it goes: for whoever needs a picture only now and then.
    static bool& IsDrawing();
    /// On while something opaque lies over all that cameras see: they wait then, but for those with a target.
    static bool& AreCamerasCovered();

    /// Brings what the main camera is going to see to the device, a little in each frame: its first picture would hold
    /// the game up otherwise. Cover the cameras until it ends.
    static Routine PreparePicture();

    /// Such as "llvmpipe (LLVM 15.0.6, 256 bits)"; empty while it is closed.
    static std::string DeviceName();
    static std::string DeviceVersion();
    /// That it holds now.
    static int TextureCount();

    /// Paint here what belongs to the picture of the cameras and lies below all screens: raised once a frame while the
    /// device is open.
    static inline StaticEvent<Painter&> PaintWorld_E;
    /// Paint here what lies over that.
    static inline StaticEvent<Painter&> Paint_E;

    /// The last frame as the player saw it.
    static Picture Screenshot();
};

} // namespace Orvanne
