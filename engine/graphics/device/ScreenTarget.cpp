#include "engine/graphics/device/ScreenTarget.h"

#include "engine/graphics/device/Device.h"
#include "engine/runtime/ProcessState.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <memory>

namespace Orvanne {

namespace {

struct Surface
{
    Surface(int width, int height, int samples)
        : width(width)
        , height(height)
        , samples(samples)
    {
        glGenFramebuffers(2, framebuffers);
        glGenRenderbuffers(3, buffers);
        Attach(framebuffers[0], GL_COLOR_ATTACHMENT0, buffers[0], GL_RGBA8, 0);
        Attach(samples > 0 ? framebuffers[1] : framebuffers[0], GL_DEPTH_ATTACHMENT, buffers[1], GL_DEPTH_COMPONENT24, samples);
        if (samples > 0) {
            Attach(framebuffers[1], GL_COLOR_ATTACHMENT0, buffers[2], GL_RGBA8, samples);
        }
    }
    ~Surface()
    {
        if (opening == Device::Opening()) {
            glDeleteFramebuffers(2, framebuffers);
            glDeleteRenderbuffers(3, buffers);
        }
    }

    void Attach(unsigned framebuffer, GLenum place, unsigned buffer, GLenum format, int count) const
    {
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, count, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    }

    int width;
    int height;
    int samples;
    int opening = Device::Opening();
    /// The finished picture, and the one with several samples a pixel.
    unsigned framebuffers[2] = {};
    unsigned buffers[3] = {};
};

std::unique_ptr<Surface>& Current()
{
    static ProcessState<std::unique_ptr<Surface>> surface;
    return *surface;
}

} // namespace

void ScreenTarget::Prepare(int width, int height, int samples)
{
    auto& surface = Current();
    if (!surface || surface->opening != Device::Opening() || surface->width != width || surface->height != height ||
        surface->samples != samples) {
        surface = nullptr;
        surface = std::make_unique<Surface>(width, height, samples);
    }
}

void ScreenTarget::DrawInto()
{
    glBindFramebuffer(GL_FRAMEBUFFER, Current()->framebuffers[Current()->samples > 0]);
    glViewport(0, 0, Current()->width, Current()->height);
}

void ScreenTarget::Resolve()
{
    const Surface& surface = *Current();
    if (surface.samples > 0) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, surface.framebuffers[1]);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, surface.framebuffers[0]);
        glBlitFramebuffer(0, 0, surface.width, surface.height, 0, 0, surface.width, surface.height, GL_COLOR_BUFFER_BIT,
                          GL_NEAREST);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, surface.framebuffers[0]);
    glViewport(0, 0, surface.width, surface.height);
}

void ScreenTarget::ShowInWindow()
{
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(Device::Window(), &width, &height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Current()->framebuffers[0]);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, Current()->width, Current()->height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    Device::Present();
}

Picture ScreenTarget::Read()
{
    Picture picture(Current()->width, Current()->height);
    glBindFramebuffer(GL_FRAMEBUFFER, Current()->framebuffers[0]);
    glReadPixels(0, 0, picture.Width(), picture.Height(), GL_RGBA, GL_UNSIGNED_BYTE, picture.Bytes());
    return picture;
}

} // namespace Orvanne
