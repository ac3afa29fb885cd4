#include "engine/graphics/device/TextureStore.h"

#include "engine/graphics/device/Device.h"

#include <epoxy/gl.h>

namespace Orvanne {

class TextureStore::Copy final : public DeviceCopy
{
public:
    Copy()
    {
        glGenTextures(1, &texture);
        ++count;
    }
    ~Copy() override
    {
        --count;
        if (opening == Device::Opening()) {
            glDeleteTextures(1, &texture);
            glDeleteRenderbuffers(1, &depth);
            glDeleteFramebuffers(1, &framebuffer);
        }
    }

    unsigned texture = 0;
    unsigned framebuffer = 0;
    unsigned depth = 0;
    int opening = Device::Opening();
    static inline int count = 0;
};

int TextureStore::Count()
{
    return Copy::count;
}

namespace {

void SetSampling(const Texture& texture)
{
    int near = texture.Filtering() == Texture::Filter::Point ? GL_NEAREST : GL_LINEAR;
    int wrap = texture.Wrapping() == Texture::Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    int far = texture.Filtering() == Texture::Filter::Mipmapped ? GL_LINEAR_MIPMAP_LINEAR
              : texture.HasMipmaps()                            ? GL_LINEAR_MIPMAP_NEAREST
                                                                : near;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, far);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

} // namespace

TextureStore::Copy& TextureStore::CopyOf(const Texture& texture)
{
    auto* copy = static_cast<Copy*>(texture._copy.get());
    bool isNew = !copy || copy->opening != Device::Opening();
    if (!isNew && texture._endChanged == 0) {
        return *copy;
    }
    if (isNew) {
        texture._copy = std::make_unique<Copy>();
        copy = static_cast<Copy*>(texture._copy.get());
    }
    int firstRow = std::exchange(texture._firstChanged, std::numeric_limits<int>::max());
    int endRow = std::exchange(texture._endChanged, 0);
    glBindTexture(GL_TEXTURE_2D, copy->texture);
    SetSampling(texture);
    int width = texture.Width();
    int height = texture.Height();
    const auto* target = dynamic_cast<const RenderTexture*>(&texture);
    if (!isNew && endRow <= height && endRow - firstRow < height && !texture.HasMipmaps()) {
        const uint8_t* rows = texture.Pixels().Bytes() + static_cast<ptrdiff_t>(firstRow) * width * 4;
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstRow, width, endRow - firstRow, GL_RGBA, GL_UNSIGNED_BYTE, rows);
        return *copy;
    }
    if (!target) {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, texture.Pixels().Bytes());
        if (texture.HasMipmaps()) {
            glGenerateMipmap(GL_TEXTURE_2D);
        }
        return *copy;
    }

    int drawn = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &drawn);
    glGenFramebuffers(1, &copy->framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, copy->framebuffer);
    if (target->Holds() == RenderTexture::Content::Depth) {
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT16, width, height);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, copy->texture, 0);
        GLenum none = GL_NONE;
        glDrawBuffers(1, &none);
    } else {
        int levels = texture.HasMipmaps() ? static_cast<int>(std::log2(std::max(width, height))) + 1 : 1;
        glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width, height);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, copy->texture, 0);
        if (target->Holds() == RenderTexture::Content::ColorAndDepth) {
            glGenRenderbuffers(1, &copy->depth);
            glBindRenderbuffer(GL_RENDERBUFFER, copy->depth);
            glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, copy->depth);
        }
        glClearColor(0.0f, 0.0f, 0.0f, 0.0f);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(drawn));
    return *copy;
}

void TextureStore::Bind(int unit, const Texture* texture, bool isShadow)
{
    static const Texture white(Picture(1, 1, Color::White()), Texture::Filter::Point);
    static const RenderTexture unshaded(1, 1, RenderTexture::Content::Depth, Texture::Filter::Point);
    glActiveTexture(GL_TEXTURE0 + static_cast<unsigned>(unit));
    const Texture& shown = texture ? *texture : isShadow ? unshaded : white;
    glBindTexture(GL_TEXTURE_2D, CopyOf(shown).texture);
}

void TextureStore::DrawInto(const RenderTexture& texture)
{
    glBindFramebuffer(GL_FRAMEBUFFER, CopyOf(texture).framebuffer);
    glViewport(0, 0, texture.Width(), texture.Height());
}

void TextureStore::Stretch(const RenderTexture& texture, const RenderTexture& into)
{
    unsigned from = CopyOf(texture).framebuffer;
    DrawInto(into);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBlitFramebuffer(0, 0, texture.Width(), texture.Height(), 0, 0, into.Width(), into.Height(), GL_COLOR_BUFFER_BIT,
                      GL_LINEAR);
    DrawInto(into);
}

void TextureStore::Finish(const RenderTexture& texture)
{
    if (texture.HasMipmaps() && texture.Holds() != RenderTexture::Content::Depth) {
        glBindTexture(GL_TEXTURE_2D, CopyOf(texture).texture);
        glGenerateMipmap(GL_TEXTURE_2D);
    }
}

} // namespace Orvanne
