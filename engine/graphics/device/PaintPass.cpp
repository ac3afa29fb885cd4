#include "engine/graphics/device/PaintPass.h"

#include "engine/graphics/device/Device.h"
#include "engine/graphics/device/ShaderProgram.h"

#include <epoxy/gl.h>

#include <cstddef>

namespace Orvanne {

namespace {

void PrepareBuffers(const std::vector<Painter::Corner>& corners, const std::vector<uint32_t>& triangles)
{
    static int opening = 0;
    static unsigned array = 0;
    static unsigned buffers[2] = {};
    bool isNew = opening != Device::Opening();
    if (isNew) {
        opening = Device::Opening();
        glGenVertexArrays(1, &array);
        glGenBuffers(2, buffers);
    }
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    if (isNew) {
        auto attribute = [](unsigned index, int count, size_t offset) {
            glEnableVertexAttribArray(index);
            glVertexAttribPointer(index, count, GL_FLOAT, GL_FALSE, sizeof(Painter::Corner),
                                  reinterpret_cast<void*>(offset));
        };
        attribute(0, 2, offsetof(Painter::Corner, position));
        attribute(2, 4, offsetof(Painter::Corner, color));
        attribute(3, 2, offsetof(Painter::Corner, uv));
        attribute(4, 2, offsetof(Painter::Corner, extra));
    }
    auto send = [](GLenum target, const auto& list) {
        glBufferData(target, static_cast<ptrdiff_t>(list.size() * sizeof list[0]), list.data(), GL_STREAM_DRAW);
    };
    send(GL_ARRAY_BUFFER, corners);
    send(GL_ELEMENT_ARRAY_BUFFER, triangles);
}

void SetClip(const std::optional<Rect>& clip)
{
    if (!clip) {
        glDisable(GL_SCISSOR_TEST);
        return;
    }
    glEnable(GL_SCISSOR_TEST);
    auto x = static_cast<int>(std::floor(clip->XMin()));
    auto y = static_cast<int>(std::floor(clip->YMin()));
    glScissor(x, y, std::max(static_cast<int>(std::ceil(clip->XMax())) - x, 0),
              std::max(static_cast<int>(std::ceil(clip->YMax())) - y, 0));
}

} // namespace

void PaintPass::Draw(const Painter& painter, int width, int height)
{
    if (painter._triangles.empty()) {
        return;
    }
    static const Material plain("paint");
    PrepareBuffers(painter._corners, painter._triangles);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    ShaderValues values;
    values.SetVector("ScreenSize", {static_cast<float>(width), static_cast<float>(height), 0.0f, 0.0f});
    for (const Painter::Batch& batch : painter._batches) {
        const Material& material = batch.material ? *batch.material : plain;
        if (const ShaderProgram* program = ShaderProgram::Get(material.Shader(), 0)) {
            values.SetTexture("_MainTex", batch.texture);
            bool isAdditive = material.Blending() == Material::Blend::Additive;
            // The target's own alpha grows as more is painted, so that it can be shown over something else later.
            glBlendFuncSeparate(GL_SRC_ALPHA, isAdditive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE,
                                GL_ONE_MINUS_SRC_ALPHA);
            program->Use();
            program->SetValues({&values, &material});
            SetClip(batch.clip);
            glDrawElements(GL_TRIANGLES, static_cast<int>(batch.count), GL_UNSIGNED_INT,
                           reinterpret_cast<void*>(batch.firstIndex * sizeof(uint32_t)));
        }
    }
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_BLEND);
}

} // namespace Orvanne
