#include "engine/graphics/Graphics.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/device/Device.h"
#include "engine/graphics/device/PaintPass.h"
#include "engine/graphics/device/SceneRenderer.h"
#include "engine/graphics/device/ScreenTarget.h"
#include "engine/graphics/device/TextureStore.h"
#include "engine/runtime/Loop.h"

#include <SDL.h>
#include <epoxy/gl.h>

namespace Orvanne {

namespace {

Subscription& Drawing()
{
    static ProcessState<Subscription> drawing;
    return *drawing;
}

void DrawFrame()
{
    if (!Graphics::IsDrawing()) {
        return;
    }
    if (SDL_Window* window = Device::Window()) {
        int width = 0;
        int height = 0;
        SDL_GL_GetDrawableSize(window, &width, &height);
        Screen::SetSize(width, height);
    }
    SceneRenderer::DrawFrame();
    const RenderSettings& settings = RenderSettings::Current();
    bool isShown = !Graphics::AreCamerasCovered();
    bool isBlurred = settings.blur > 0.0f && isShown;
    bool isSmoothed = settings.smoothsEdges && isShown;
    if (const Camera* camera = Camera::Main(); camera && settings.focusDistance > 0.0f && isShown && !isBlurred) {
        ScreenTarget::SoftenBehind(settings.focusDistance, camera->NearPlane(), camera->FarPlane());
    }
    ScreenTarget::Resolve();
    if (settings.effect && isShown) {
        ScreenTarget::Apply(*settings.effect);
    }
    if (isBlurred) {
        ScreenTarget::Blur(settings.blur); // leaves no edges to smooth
    } else if (isSmoothed) {
        ScreenTarget::SmoothEdges();
    }
    ScreenTarget::Enlarge(Screen::Width(), Screen::Height(), isBlurred || isSmoothed);
    static ProcessState<Painter> painter;
    Graphics::PaintWorld_E.Invoke(*painter);
    Graphics::Paint_E.Invoke(*painter);
    PaintPass::Draw(*painter, Screen::Width(), Screen::Height());
    painter->Clear();
    if (Device::Window()) {
        ScreenTarget::ShowInWindow();
    }
}

} // namespace

void Graphics::OpenWindow(const std::string& title, int width, int height)
{
    Device::OpenWindow(title, width, height);
    Drawing() = Loop::Draw_E.Add(DrawFrame);
}

std::vector<Graphics::Resolution> Graphics::Resolutions()
{
    std::vector<Resolution> resolutions;
    int display = Device::Window() ? SDL_GetWindowDisplayIndex(Device::Window()) : -1;
    int count = display >= 0 ? SDL_GetNumDisplayModes(display) : 0;
    for (int i = 0; i < count; ++i) {
        if (SDL_DisplayMode mode; SDL_GetDisplayMode(display, i, &mode) == 0) {
            resolutions.push_back({mode.w, mode.h, mode.refresh_rate});
        }
    }
    return resolutions;
}

bool Graphics::IsFullScreen()
{
    return Device::Window() && SDL_GetWindowFlags(Device::Window()) & SDL_WINDOW_FULLSCREEN;
}

void Graphics::SetResolution(int width, int height, bool isFullScreen)
{
    SDL_Window* window = Device::Window();
    if (!window) {
        return;
    }
    if (isFullScreen) {
        SDL_DisplayMode wanted{0, width, height, 0, nullptr};
        SDL_DisplayMode closest;
        if (SDL_GetClosestDisplayMode(SDL_GetWindowDisplayIndex(window), &wanted, &closest)) {
            SDL_SetWindowDisplayMode(window, &closest);
        }
    }
    SDL_SetWindowFullscreen(window, isFullScreen ? SDL_WINDOW_FULLSCREEN : 0);
    if (!isFullScreen) {
        SDL_SetWindowSize(window, width, height);
    }
}

void Graphics::OpenOffScreen(int width, int height)
{
    Device::OpenOffScreen();
    Screen::SetSize(width, height);
    Drawing() = Loop::Draw_E.Add(DrawFrame);
}

void Graphics::Close()
{
    Drawing() = {};
    Device::Close();
}

bool& Graphics::IsDrawing()
{
    static ProcessState<bool, true> isDrawing;
    return *isDrawing;
}

bool& Graphics::AreCamerasCovered()
{
    static ProcessState<bool> areCovered;
    return *areCovered;
}

Routine Graphics::PreparePicture()
{
    for (bool isMore = IsOpen() && IsDrawing(); isMore; isMore = SceneRenderer::SendNext()) {
        co_await NextFrame();
    }
}

bool Graphics::IsOpen()
{
    return Device::IsOpen();
}

std::string Graphics::DeviceName()
{
    return IsOpen() ? reinterpret_cast<const char*>(glGetString(GL_RENDERER)) : "";
}

std::string Graphics::DeviceVersion()
{
    return IsOpen() ? reinterpret_cast<const char*>(glGetString(GL_VERSION)) : "";
}
int Graphics::TextureCount()
{
    return TextureStore::Count();
}

Picture Graphics::Screenshot()
{
    return ScreenTarget::Read();
}

void Camera::Render()
{
    if (Device::IsOpen()) {
        SceneRenderer::DrawCamera(*this);
    }
}

void RenderTexture::Paint(const Painter& painter)
{
    if (Device::IsOpen()) {
        TextureStore::DrawInto(*this);
        PaintPass::Draw(painter, Width(), Height());
        TextureStore::Finish(*this);
    }
}

Picture RenderTexture::Read() const
{
    Picture picture(Width(), Height());
    if (Device::IsOpen() && _content != Content::Depth) {
        TextureStore::DrawInto(*this);
        glReadPixels(0, 0, Width(), Height(), GL_RGBA, GL_UNSIGNED_BYTE, picture.Bytes());
    }
    return picture;
}

} // namespace Orvanne
