#include "engine/graphics/device/Passes.h"

#include "engine/graphics/device/Device.h"
#include "engine/graphics/device/MeshStore.h"
#include "engine/graphics/device/ShaderProgram.h"

#include <epoxy/gl.h>

namespace Orvanne {

namespace {

void SendFrame(const FrameBlock& frame)
{
    static unsigned buffer = 0;
    static int opening = 0;
    if (opening != Device::Opening()) {
        glGenBuffers(1, &buffer);
        opening = Device::Opening();
    }
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, buffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof frame, &frame, GL_DYNAMIC_DRAW);
}

void DrawItem(const DrawList::Item& item, const DrawList& list, uint32_t features, const ShaderValues* globals,
              float thing = 1.0f)
{
    if (item.boneCount > 0) {
        features |= ShaderProgram::Skinned;
    }
    if (item.material->Blending() == Material::Blend::Cutout) {
        features |= ShaderProgram::Cutout;
    }
    if (!item.material->Has("_MainTex") && !(item.overrides && item.overrides->Has("_MainTex"))) {
        features |= ShaderProgram::Untextured;
    }
    const ShaderProgram* program = ShaderProgram::Get(item.material->Shader(), features);
    if (!program) {
        return;
    }
    program->Use();
    if (item.boneCount > 0) {
        program->SetBones(std::span(list.Bones()).subspan(item.firstBone, item.boneCount));
    } else {
        program->SetPlace(item.place);
    }
    program->SetThing(thing);
    program->SetValues({item.overrides, item.material, globals});
    (item.material->IsTwoSided() ? glDisable : glEnable)(GL_CULL_FACE);
    MeshStore::Draw(*item.mesh, item.submesh);
}

void DrawSky(const Material& sky, const ShaderValues& globals)
{
    if (const ShaderProgram* program = ShaderProgram::Get(sky.Shader(), 0)) {
        program->Use();
        program->SetValues({&sky, &globals});
        MeshStore::DrawCover();
    }
}

void SetBlending(Material::Blend blend)
{
    glBlendFunc(GL_SRC_ALPHA, blend == Material::Blend::Additive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
}

} // namespace

void Passes::DrawColors(DrawList& list, const FrameBlock& frame, const ShaderValues& globals, const Material* sky,
                        bool isTellingThings)
{
    SendFrame(frame);
    auto& items = list.Items();
    std::stable_sort(items.begin(), items.end(), [](const DrawList::Item& a, const DrawList::Item& b) {
        bool isTransparent = a.material->IsTransparent();
        if (isTransparent != b.material->IsTransparent()) {
            return !isTransparent;
        }
        if (a.material->Queue() != b.material->Queue()) {
            return a.material->Queue() < b.material->Queue();
        }
        return isTransparent ? a.distance > b.distance : a.distance < b.distance;
    });

    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    glFrontFace(GL_CW);
    size_t next = 0;
    auto features = [](const DrawList::Item& item) {
        uint32_t wanted = item.isClose ? ShaderProgram::Close : 0u;
        if (!item.receivesShadows) {
            wanted |= ShaderProgram::NoShadows;
        } else if (item.isFarFromMoving) {
            wanted |= ShaderProgram::FixedShadowsOnly;
        }
        return wanted;
    };
    for (; next < items.size() && !items[next].material->IsTransparent(); ++next) {
        // Above one half and below 1, and far from the numbers of those before it.
        float number = static_cast<float>(next) * 0.618034f;
        float thing = !isTellingThings                     ? 1.0f
                      : items[next].material->Has("Thing") ? items[next].material->GetFloat("Thing")
                                                           : 0.95f - 0.4f * (number - std::floor(number));
        DrawItem(items[next], list, features(items[next]), &globals, thing);
    }
    if (sky) {
        DrawSky(*sky, globals);
    }
    glEnable(GL_BLEND);
    glDepthMask(GL_FALSE);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, !isTellingThings);
    for (; next < items.size(); ++next) {
        SetBlending(items[next].material->Blending());
        DrawItem(items[next], list, features(items[next]), &globals);
    }
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glDisable(GL_BLEND);
    glDepthMask(GL_TRUE);
}

void Passes::DrawShadows(const DrawList& list, const Matrix4& worldToClip)
{
    FrameBlock frame{};
    frame.worldToClip = worldToClip;
    SendFrame(frame);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    glFrontFace(GL_CW);
    for (const DrawList::Item& item : list.Items()) {
        if (!item.material->IsTransparent()) {
            DrawItem(item, list, ShaderProgram::ShadowPass, nullptr);
        }
    }
}

void Passes::DrawKept(const DrawList& list, const FrameBlock& frame, const ShaderValues& globals)
{
    SendFrame(frame);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_BLEND);
    glFrontFace(GL_CW);
    for (const DrawList::Item& item : list.Items()) {
        DrawItem(item, list, ShaderProgram::KeepPass, &globals);
    }
}

} // namespace Orvanne
