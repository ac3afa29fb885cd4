#include "engine/graphics/device/ScreenTarget.h"

#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/device/Device.h"
#include "engine/graphics/device/MeshStore.h"
#include "engine/graphics/device/ShaderProgram.h"
#include "engine/graphics/device/TextureStore.h"
#include "engine/runtime/ProcessState.h"

#include <SDL.h>
#include <epoxy/gl.h>

namespace Orvanne {

namespace {

/// Several samples a pixel, which become one when the cameras are done.
struct SampledSurface
{
    SampledSurface(int width, int height, int samples) : samples(samples)
    {
        glGenFramebuffers(1, &framebuffer);
        glGenRenderbuffers(2, buffers);
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        for (auto [buffer, format, place] : {std::tuple{buffers[0], GL_RGBA8, GL_COLOR_ATTACHMENT0},
                                             std::tuple{buffers[1], GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT}}) {
            glBindRenderbuffer(GL_RENDERBUFFER, buffer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, static_cast<GLenum>(format), width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, static_cast<GLenum>(place), GL_RENDERBUFFER, buffer);
        }
    }
    ~SampledSurface()
    {
        if (opening == Device::Opening()) {
            glDeleteFramebuffers(1, &framebuffer);
            glDeleteRenderbuffers(2, buffers);
        }
    }

    int samples;
    int opening = Device::Opening();
    unsigned framebuffer = 0;
    unsigned buffers[2] = {};
};

struct Surface
{
    /// The picture, and room for the next one while an effect changes it.
    std::shared_ptr<RenderTexture> picture;
    std::shared_ptr<RenderTexture> spare;
    /// Much smaller: there the picture is blurred.
    std::shared_ptr<RenderTexture> blurred[2];
    std::unique_ptr<SampledSurface> sampled;
    int opening = 0;
    /// What the screen shows, when it has more pixels.
    std::shared_ptr<RenderTexture> enlarged;

    const RenderTexture& Shown() const { return enlarged ? *enlarged : *picture; }
};

Surface& CurrentSurface()
{
    static ProcessState<Surface> surface;
    return *surface;
}

/// Nobody reads the depth of what is drawn into at the moment any more: phones needn't write it to their memory.
void ForgetDepth()
{
    GLenum depth = GL_DEPTH_ATTACHMENT;
    glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &depth);
}

/// Draws one picture into another through a shader, as far as the depth test lets it.
void DrawTested(const Material& effect, const std::shared_ptr<RenderTexture>& from, const RenderTexture& into)
{
    const ShaderProgram* program = ShaderProgram::Get(effect.Shader(), 0);
    if (!program) {
        return;
    }
    ShaderValues values;
    values.SetTexture("_MainTex", from);
    values.SetFloat("_Vignette", RenderSettings::Current().vignette);
    values.SetVector("ScreenSize", {static_cast<float>(from->Width()), static_cast<float>(from->Height()), 0, 0});
    TextureStore::DrawInto(into);
    glDisable(GL_BLEND);
    program->Use();
    program->SetValues({&values, &effect});
    MeshStore::DrawCover();
}

/// All of it.
void Draw(const Material& effect, const std::shared_ptr<RenderTexture>& from, const RenderTexture& into)
{
    glDisable(GL_DEPTH_TEST);
    DrawTested(effect, from, into);
}

/// In several rounds, each of which reaches so many of the small picture's pixels further.
void MakeBlurred(Surface& surface, std::initializer_list<float> rounds, bool isMasked = false)
{
    constexpr int smaller = 6;
    if (!surface.blurred[0]) {
        for (auto& texture : surface.blurred) {
            texture = std::make_shared<RenderTexture>(std::max(surface.picture->Width() / smaller, 1),
                                                      std::max(surface.picture->Height() / smaller, 1));
        }
    }
    Material effect("blur");
    effect.SetFloat("_Reach", smaller * 0.25f);
    effect.SetFloat("_IsMasked", isMasked ? 1.0f : 0.0f);
    Draw(effect, surface.picture, *surface.blurred[0]);
    effect.SetFloat("_IsMasked", 0.0f);
    for (float reach : rounds) {
        effect.SetFloat("_Reach", reach);
        Draw(effect, surface.blurred[0], *surface.blurred[1]);
        std::swap(surface.blurred[0], surface.blurred[1]);
    }
}

} // namespace

void ScreenTarget::Prepare(int width, int height, int samples)
{
    Surface& surface = CurrentSurface();
    bool isSame = surface.picture && surface.opening == Device::Opening() && surface.picture->Width() == width &&
                  surface.picture->Height() == height && (surface.sampled ? surface.sampled->samples : 0) == samples;
    if (!isSame) {
        surface = {std::make_shared<RenderTexture>(width, height),
                   std::make_shared<RenderTexture>(width, height),
                   {},
                   nullptr,
                   Device::Opening()};
        if (samples > 0) {
            surface.sampled = std::make_unique<SampledSurface>(width, height, samples);
        }
    }
}

void ScreenTarget::DrawInto()
{
    const Surface& surface = CurrentSurface();
    TextureStore::DrawInto(*surface.picture);
    if (surface.sampled) {
        glBindFramebuffer(GL_FRAMEBUFFER, surface.sampled->framebuffer);
    }
}

void ScreenTarget::Resolve()
{
    const Surface& surface = CurrentSurface();
    TextureStore::DrawInto(*surface.picture);
    if (surface.sampled) {
        int width = surface.picture->Width();
        int height = surface.picture->Height();
        glBindFramebuffer(GL_READ_FRAMEBUFFER, surface.sampled->framebuffer);
        glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        TextureStore::DrawInto(*surface.picture);
    } else {
        ForgetDepth();
    }
}

void ScreenTarget::Apply(const Material& effect)
{
    Surface& surface = CurrentSurface();
    std::swap(surface.picture, surface.spare);
    Draw(effect, surface.spare, *surface.picture);
}

void ScreenTarget::SmoothEdges()
{
    static const Material even("even");
    static const Material smooth("smooth");
    Surface& surface = CurrentSurface();
    std::swap(surface.picture, surface.spare);
    // What the first one leaves out stays far away; the second one lies behind all the rest, and costs nothing there.
    TextureStore::DrawInto(*surface.picture);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    glDepthFunc(GL_LESS);
    DrawTested(even, surface.spare, *surface.picture);
    DrawTested(smooth, surface.spare, *surface.picture);
    ForgetDepth();
}

void ScreenTarget::SoftenBehind(float distance, float nearPlane, float farPlane)
{
    // Veils of the blurred picture hang at these distances. The depth test lets each of them cover only what is behind
    // it.
    constexpr std::pair<float, float> veils[] = {{1.5f, 0.15f}, {2.2f, 0.25f}, {3.5f, 0.3f}, {6.0f, 0.3f}};
    const ShaderProgram* program = ShaderProgram::Get("veil", 0);
    if (!program) {
        return;
    }
    Surface& surface = CurrentSurface();
    auto hang = [&](float times, float amount) {
        ShaderValues values;
        if (surface.blurred[0]) {
            values.SetTexture("_MainTex", surface.blurred[0]);
        }
        values.SetFloat("_Amount", amount);
        values.SetFloat("_Depth", (farPlane + nearPlane - 2.0f * farPlane * nearPlane / (distance * times)) /
                                      (farPlane - nearPlane));
        program->Use();
        program->SetValues({&values});
        MeshStore::DrawCover();
    };
    auto begin = [] {
        DrawInto();
        glEnable(GL_DEPTH_TEST);
        glDepthFunc(GL_LESS);
        glDepthMask(GL_FALSE);
    };

    // What stays sharp must not shine into what lies behind it: it is left out of the blurred picture. Alpha tells
    // things apart; from here on it is below one half behind the first veil.
    begin();
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_ZERO, GL_ONE, GL_ZERO, GL_SRC_ALPHA);
    hang(veils[0].first, 0.49f);
    if (surface.sampled) {
        Resolve();
    }
    MakeBlurred(surface, {0.5f, 1.0f}, true);

    begin();
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
    for (auto [times, amount] : veils) {
        hang(times, amount);
    }
    glDisable(GL_BLEND);
    glDepthMask(GL_TRUE);
}

void ScreenTarget::Blur(float amount)
{
    Surface& surface = CurrentSurface();
    MakeBlurred(surface, {0.5f, 1.5f, 2.5f, 2.5f});
    Material mix("unfocus");
    mix.SetTexture("_Blurred", surface.blurred[0]);
    mix.SetFloat("_Amount", amount);
    Apply(mix);
}

void ScreenTarget::Enlarge(int width, int height, bool isFinished)
{
    Surface& surface = CurrentSurface();
    if (surface.picture->Width() == width && surface.picture->Height() == height) {
        surface.enlarged = nullptr;
        return;
    }
    if (!surface.enlarged || surface.enlarged->Width() != width || surface.enlarged->Height() != height) {
        surface.enlarged = std::make_shared<RenderTexture>(width, height);
    }
    if (!isFinished) {
        Apply(Material("finish"));
    }
    TextureStore::Stretch(*surface.picture, *surface.enlarged);
}

void ScreenTarget::ShowInWindow()
{
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(Device::Window(), &width, &height);
    const RenderTexture& picture = CurrentSurface().Shown();
    TextureStore::DrawInto(picture);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, picture.Width(), picture.Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    Device::Present();
}

Picture ScreenTarget::Read()
{
    return CurrentSurface().picture ? CurrentSurface().Shown().Read() : Picture(1, 1);
}

} // namespace Orvanne
