#include "engine/graphics/device/SceneRenderer.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/device/KeptPictures.h"
#include "engine/graphics/device/Passes.h"
#include "engine/graphics/device/ScreenTarget.h"
#include "engine/graphics/device/ShadowMaps.h"
#include "engine/graphics/device/TextureStore.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"

#include <chrono>
#include <epoxy/gl.h>

namespace Orvanne {

namespace {

Color ToColor(Vector3 v, float last = 0.0f)
{
    return {v.x, v.y, v.z, last};
}

/// False when the box lies wholly outside one side of the picture.
bool IsInView(const Matrix4& worldToClip, const Bounds& box)
{
    const float* m = worldToClip.m;
    for (int axis = 0; axis < 3; ++axis) {
        for (float side : {1.0f, -1.0f}) {
            Vector3 normal{m[3] + side * m[axis], m[7] + side * m[4 + axis], m[11] + side * m[8 + axis]};
            float distance = m[15] + side * m[12 + axis];
            Vector3 reach{std::fabs(normal.x), std::fabs(normal.y), std::fabs(normal.z)};
            if (Dot(normal, box.center) + distance + Dot(reach, box.extents) < 0.0f) {
                return false;
            }
        }
    }
    return true;
}

FrameBlock DescribeFrame(const Camera& camera)
{
    const RenderSettings& settings = RenderSettings::Current();
    FrameBlock frame{};
    frame.worldToClip = camera.Projection() * camera.WorldToCamera();
    frame.worldToFixedShadow = ShadowMaps::Fixed();
    frame.worldToMovingShadow = ShadowMaps::Moving();
    const SceneTransform& eye = camera.Transform();
    float height = std::tan(camera.FieldOfView() * 0.5f * DegreesToRadians);
    frame.viewRight = ToColor(eye.Right() * height * camera.Aspect());
    frame.viewUp = ToColor(eye.Up() * height);
    frame.viewForward = ToColor(eye.Forward());
    frame.cameraPosition = ToColor(eye.Position(), Time::Now());
    if (const Light* sun = Light::Sun()) {
        frame.sunDirection = ToColor(-sun->Transform().Forward());
        frame.sunColor = sun->Color() * sun->Intensity();
    }
    frame.ambientSky = settings.ambientSky;
    frame.ambientEquator = settings.ambientEquator;
    frame.ambientGround = settings.ambientGround;
    frame.fogColor = settings.fogColor;
    frame.fogRange = {settings.fogStart, 1.0f / std::max(settings.fogEnd - settings.fogStart, 0.01f), 0.0f, 0.0f};
    return frame;
}

/// All of its picture is new.
bool IsCovering(const Camera& camera)
{
    return camera.ClearMode() == Camera::Clear::Color || camera.ClearMode() == Camera::Clear::Sky;
}

void Clear(const Camera& camera)
{
    const Material* sky = RenderSettings::Current().sky.get();
    Color color = camera.ClearMode() == Camera::Clear::Sky && sky ? sky->GetColor("_Horizon") : camera.ClearColor();
    glClearColor(color.r, color.g, color.b, color.a);
    glDepthMask(GL_TRUE);
    switch (camera.ClearMode()) {
    case Camera::Clear::Nothing:
        break;
    case Camera::Clear::Color:
    case Camera::Clear::Sky: // which ends at the horizon
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        break;
    case Camera::Clear::Depth:
        glClear(GL_DEPTH_BUFFER_BIT);
        break;
    }
}

} // namespace

void SceneRenderer::DrawFrame()
{
    const RenderSettings& settings = RenderSettings::Current();
    float most =
        static_cast<float>(settings.mostPixels) / static_cast<float>(std::min(Screen::Width(), Screen::Height()));
    float share = std::min(settings.sharpness, most);
    auto drawn = [share](int pixels) { return std::max(1, static_cast<int>(static_cast<float>(pixels) * share)); };
    ScreenTarget::Prepare(drawn(Screen::Width()), drawn(Screen::Height()), settings.multisampling);
    ScreenTarget::DrawInto();
    std::vector<Camera*> cameras = Camera::All();
    if (Graphics::AreCamerasCovered()) {
        std::erase_if(cameras, [](const Camera* camera) { return !camera->Target(); });
    }
    if (std::none_of(cameras.begin(), cameras.end(),
                     [](const Camera* camera) { return !camera->Target() && IsCovering(*camera); })) {
        glClearColor(0.0f, 0.0f, 0.0f, 1.0f);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    if (!cameras.empty()) {
        ShadowMaps::Update(*cameras.front(), RenderSettings::Current().globals);
        KeptPictures::Update(*cameras.front(), DescribeFrame(*cameras.front()), RenderSettings::Current().globals);
    }
    for (Camera* camera : cameras) {
        DrawCamera(*camera);
    }
}

bool SceneRenderer::SendNext()
{
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::milliseconds(25);
    Camera* camera = Camera::Main();
    if (!camera) {
        return false;
    }
    const RenderSettings& settings = RenderSettings::Current();
    FrameBlock frame = DescribeFrame(*camera);
    ScreenTarget::DrawInto();
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, 1, 1); // it is for what the device has to make and to fetch, not for the picture
    bool isLate = false;
    for (Renderer* renderer : Renderer::All()) {
        bool isSeen = camera->LayerMask() & (1u << renderer->Object().Layer()) &&
                      IsInView(frame.worldToClip, renderer->WorldBounds());
        if (renderer->_wasSent || !(isSeen || renderer->CastsShadows())) {
            continue;
        }
        if (isLate = Clock::now() > end; isLate) {
            break;
        }
        DrawList list(camera);
        renderer->Draw(list, *camera);
        Passes::DrawColors(list, frame, settings.globals, nullptr, settings.smoothsEdges);
        renderer->_wasSent = true;
    }
    glDisable(GL_SCISSOR_TEST);
    if (isLate) {
        return true;
    }
    int shadows = ShadowMaps::Version();
    ShadowMaps::Update(*camera, RenderSettings::Current().globals);
    return shadows != ShadowMaps::Version() ||
           !KeptPictures::Update(*camera, DescribeFrame(*camera), settings.globals, 1);
}

void SceneRenderer::DrawCamera(Camera& camera)
{
    camera.BeforeRender_E.Invoke(camera);
    FrameBlock frame = DescribeFrame(camera);
    DrawList list(&camera);
    for (Renderer* renderer : Renderer::All()) {
        if (!(camera.LayerMask() & (1u << renderer->Object().Layer()))) {
            continue;
        }
        Bounds bounds = renderer->WorldBounds();
        if (!IsInView(frame.worldToClip, bounds)) {
            continue;
        }
        renderer->_lastSeen = Time::FrameCount();
        size_t first = list.Items().size();
        renderer->Draw(list, camera);
        float distance = (bounds.center - camera.Transform().Position()).SquaredLength();
        bool isFarFromMoving = renderer->IsFixed() && !ShadowMaps::DoesMovingReach(bounds);
        bool isClose = renderer->Kept() && DrawList::PictureHeight(camera, bounds.center) < 8.0f;
        for (size_t i = first; i < list.Items().size(); ++i) {
            list.Items()[i].distance = distance;
            list.Items()[i].isFarFromMoving = isFarFromMoving;
            list.Items()[i].isClose = isClose;
        }
    }

    if (camera.Target()) {
        TextureStore::DrawInto(*camera.Target());
    } else {
        ScreenTarget::DrawInto();
    }
    Clear(camera);
    const RenderSettings& settings = RenderSettings::Current();
    bool hasSky = camera.ClearMode() == Camera::Clear::Sky;
    Passes::DrawColors(list, frame, settings.globals, hasSky ? settings.sky.get() : nullptr,
                       settings.smoothsEdges && !camera.Target());
    if (camera.Target()) {
        TextureStore::Finish(*camera.Target());
    }
    camera.AfterRender_E.Invoke(camera);
}

} // namespace Orvanne
