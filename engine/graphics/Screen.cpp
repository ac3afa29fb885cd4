#include "engine/graphics/Screen.h"

namespace Orvanne {

namespace {

struct Surface
{
    int width = 540;
    int height = 960;
    Rect safeArea{0.0f, 0.0f, 540.0f, 960.0f};
};

Surface& Current()
{
    static ProcessState<Surface> surface;
    return *surface;
}

} // namespace

int Screen::Width()
{
    return Current().width;
}

int Screen::Height()
{
    return Current().height;
}

Rect Screen::SafeArea()
{
    return Current().safeArea;
}

void Screen::SetSize(int width, int height)
{
    Surface& surface = Current();
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (width != surface.width || height != surface.height) {
        surface = {width, height, {0.0f, 0.0f, static_cast<float>(width), static_cast<float>(height)}};
        Resized_E.Invoke();
    }
}

void Screen::SetSafeArea(Rect area)
{
    Current().safeArea = area;
    Resized_E.Invoke();
}

} // namespace Orvanne
