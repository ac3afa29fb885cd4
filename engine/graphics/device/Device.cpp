#include "engine/graphics/device/Device.h"

#include "engine/graphics/Graphics.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SilentStderr.h"

#include <SDL.h>
#include <epoxy/egl.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <cstdlib>
#include <dlfcn.h>

namespace Orvanne {

namespace {

int openings = 0;
/// Outlives everything else: copies that go last still ask for it.
int openNow = 0;

struct Connection
{
    SDL_Window* window = nullptr;
    SDL_GLContext windowContext = nullptr;
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLContext context = EGL_NO_CONTEXT;
    ~Connection()
    {
        openNow = 0;
        if (windowContext) {
            SDL_GL_DeleteContext(windowContext);
        }
        if (window) {
            SDL_DestroyWindow(window);
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
        }
        if (context != EGL_NO_CONTEXT) {
            eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
            eglDestroyContext(display, context);
        }
    }
};

std::unique_ptr<Connection>& CurrentConnection()
{
    static ProcessState<std::unique_ptr<Connection>> connection;
    return *connection;
}

/// Smaller where the desktop has no room for it and its title.
void FitToDesktop(int& width, int& height)
{
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) == 0) {
        float fit = std::min({1.0f, 0.95f * static_cast<float>(room.w) / static_cast<float>(width),
                              0.95f * static_cast<float>(room.h) / static_cast<float>(height)});
        width = static_cast<int>(static_cast<float>(width) * fit);
        height = static_cast<int>(static_cast<float>(height) * fit);
    }
}

/// The memory-only platform first, which needs neither a display nor a graphics card.
EGLDisplay FindDisplay()
{
    const char* extensions = eglQueryString(EGL_NO_DISPLAY, EGL_EXTENSIONS);
    if (extensions && std::string_view(extensions).find("EGL_MESA_platform_surfaceless") != std::string_view::npos) {
        EGLDisplay display = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
        if (display != EGL_NO_DISPLAY && eglInitialize(display, nullptr, nullptr)) {
            return display;
        }
    }
    EGLDisplay display = eglGetDisplay(EGL_DEFAULT_DISPLAY);
    return display != EGL_NO_DISPLAY && eglInitialize(display, nullptr, nullptr) ? display : EGL_NO_DISPLAY;
}

/// libepoxy looks for this library whenever a function is called for the first time, and as long as nobody has loaded
/// it reads its file again: some hundred times until the first picture.
void KeepLibraryLoaded()
{
    static void* library = dlopen("libGL.so.1", RTLD_LAZY);
    static_cast<void>(library);
}

} // namespace

void Device::OpenWindow(const std::string& title, int width, int height)
{
    Close();
    KeepLibraryLoaded();
    auto connection = std::make_unique<Connection>();
    auto fail = [](const char* what) {
        throw GraphicsError(std::string(what) + " (" + SDL_GetError() +
                            "). Without a display, --offscreen --picture FILE.png draws into a file instead.");
    };
    bool isOpen;
    {
        SilentStderr quiet;
        isOpen = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    }
    if (!isOpen) {
        fail("There is no display to open a window on");
    }
    // With no display SDL takes a driver that shows nothing, unless one was asked for.
    std::string_view driver = SDL_GetCurrentVideoDriver();
    if (!std::getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy" || driver == "evdev")) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        SDL_SetError("neither X11 nor Wayland answers");
        fail("There is no display to open a window on");
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    FitToDesktop(width, height);
    connection->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                          SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!connection->window) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        fail("The window could not be opened");
    }
    connection->windowContext = SDL_GL_CreateContext(connection->window);
    if (!connection->windowContext) {
        fail("The graphics driver has no OpenGL ES 3");
    }
    SDL_GL_SetSwapInterval(1);
    openNow = ++openings;
    CurrentConnection() = std::move(connection);
}

void Device::OpenOffScreen()
{
    Close();
    KeepLibraryLoaded();
    auto connection = std::make_unique<Connection>();
    connection->display = epoxy_has_egl() ? FindDisplay() : EGL_NO_DISPLAY;
    if (connection->display != EGL_NO_DISPLAY && eglBindAPI(EGL_OPENGL_ES_API)) {
        const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_NONE};
        const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, 0, EGL_NONE};
        EGLConfig config = nullptr;
        EGLint count = 0;
        if (eglChooseConfig(connection->display, wanted, &config, 1, &count) && count > 0) {
            connection->context = eglCreateContext(connection->display, config, EGL_NO_CONTEXT, version);
        }
    }
    if (connection->context == EGL_NO_CONTEXT ||
        !eglMakeCurrent(connection->display, EGL_NO_SURFACE, EGL_NO_SURFACE, connection->context)) {
        throw GraphicsError(
            "There is no graphics driver with OpenGL ES 3, not even a software one: install the package "
            "libgl1-mesa-dri. The game's rules, matches and tests run without it.");
    }
    openNow = ++openings;
    CurrentConnection() = std::move(connection);
}

void Device::Close()
{
    CurrentConnection() = nullptr;
}

bool Device::IsOpen()
{
    return openNow != 0;
}

SDL_Window* Device::Window()
{
    return CurrentConnection() ? CurrentConnection()->window : nullptr;
}

int Device::Opening()
{
    return openNow;
}

void Device::Present()
{
    if (SDL_Window* window = Window()) {
        SDL_GL_SwapWindow(window);
    }
}

} // namespace Orvanne
