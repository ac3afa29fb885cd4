#include "engine/graphics/device/ShadowMaps.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/device/Device.h"
#include "engine/graphics/device/Passes.h"
#include "engine/graphics/device/TextureStore.h"
#include "engine/runtime/SceneObject.h"

#include <epoxy/gl.h>

namespace Orvanne {

namespace {

constexpr int FixedSize = 2048;
constexpr int MovingSize = 1024;

struct Maps
{
    std::shared_ptr<RenderTexture> fixed;
    std::shared_ptr<RenderTexture> moving;
    Matrix4 worldToFixed;
    Matrix4 worldToMoving;
    /// What the fixed map shows; another scene or another sun needs a new one.
    std::vector<const Renderer*> fixedCasters;
    Quaternion sun{0.0f, 0.0f, 0.0f, 0.0f};
    int opening = 0;
};

Maps& Current()
{
    static ProcessState<Maps> maps;
    return *maps;
}

/// The whole box as the sun sees it, with the same room in front and behind.
Matrix4 SunView(Quaternion sun, const Bounds& box)
{
    Matrix4 turn = Matrix4::Place({}, sun.Inverse());
    Bounds seen = turn.TransformBounds(box);
    Vector3 min = seen.Min();
    Vector3 max = seen.Max();
    return Matrix4::Orthographic(min.x, max.x, min.y, max.y, min.z - 1.0f, max.z + 1.0f) * turn;
}

Matrix4 ToTexture(const Matrix4& view)
{
    return Matrix4::Place({0.5f, 0.5f, 0.5f}, {}, {0.5f, 0.5f, 0.5f}) * view;
}

bool IsCaster(const Renderer& renderer, bool isFixed)
{
    return renderer.CastsShadows() && renderer.IsFixed() == isFixed && renderer.Object().Layer() != Camera::HiddenLayer;
}

void DrawMap(const RenderTexture& map, const Matrix4& view, DrawList& list)
{
    TextureStore::DrawInto(map);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(2.0f, 2.0f);
    Passes::DrawShadows(list, view);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

} // namespace

void ShadowMaps::Update(const Camera& camera, ShaderValues& values)
{
    Maps& maps = Current();
    const Light* sun = Light::Sun();
    const RenderSettings& settings = RenderSettings::Current();
    if (!sun || !sun->CastsShadows() || !settings.hasShadows) {
        values.SetTexture("FixedShadows", nullptr);
        values.SetTexture("MovingShadows", nullptr);
        return;
    }
    if (!maps.fixed) {
        maps.fixed = std::make_shared<RenderTexture>(FixedSize, FixedSize, RenderTexture::Content::Depth);
        maps.moving = std::make_shared<RenderTexture>(MovingSize, MovingSize, RenderTexture::Content::Depth);
    }

    Quaternion direction = sun->Transform().Rotation();
    std::vector<const Renderer*> casters;
    Vector3 min;
    Vector3 max;
    for (Renderer* renderer : Renderer::All()) {
        if (IsCaster(*renderer, true)) {
            casters.push_back(renderer);
            Bounds bounds = renderer->WorldBounds();
            min = {std::min(min.x, bounds.Min().x), std::min(min.y, bounds.Min().y), std::min(min.z, bounds.Min().z)};
            max = {std::max(max.x, bounds.Max().x), std::max(max.y, bounds.Max().y), std::max(max.z, bounds.Max().z)};
        }
    }
    if (casters != maps.fixedCasters || !(Dot(direction, maps.sun) > 0.999999f) || maps.opening != Device::Opening()) {
        DrawList list;
        for (const Renderer* renderer : casters) {
            const_cast<Renderer*>(renderer)->Draw(list, camera);
        }
        Matrix4 view = SunView(direction, Bounds::Between(min, max));
        DrawMap(*maps.fixed, view, list);
        maps.worldToFixed = ToTexture(view);
        maps.fixedCasters = std::move(casters);
        maps.sun = direction;
        maps.opening = Device::Opening();
    }

    DrawList list;
    for (Renderer* renderer : Renderer::All()) {
        if (IsCaster(*renderer, false)) {
            renderer->Draw(list, camera);
        }
    }
    Matrix4 view = SunView(direction, settings.movingShadows);
    DrawMap(*maps.moving, view, list);
    maps.worldToMoving = ToTexture(view);

    values.SetTexture("FixedShadows", maps.fixed);
    values.SetTexture("MovingShadows", maps.moving);
}

const Matrix4& ShadowMaps::Fixed()
{
    return Current().worldToFixed;
}

const Matrix4& ShadowMaps::Moving()
{
    return Current().worldToMoving;
}

} // namespace Orvanne
