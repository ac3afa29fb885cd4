#include "engine/graphics/device/ShadowMaps.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/graphics/device/Device.h"
#include "engine/graphics/device/Passes.h"
#include "engine/graphics/device/TextureStore.h"
#include "engine/runtime/SceneObject.h"

#include <epoxy/gl.h>

namespace Orvanne {

namespace {

struct Maps
{
    std::shared_ptr<RenderTexture> fixed;
    std::shared_ptr<RenderTexture> moving;
    Matrix4 worldToFixed;
    Matrix4 worldToMoving;
    /// What the fixed map shows; another scene or another sun needs a new one.
    std::vector<Renderer*> fixedCasters;
    /// Where what moves stands, seen along the sun's rays.
    std::vector<Bounds> movingCasters;
    Vector3 sun;
    int opening = 0;
    int version = 0;
};

Maps& CurrentMaps()
{
    static ProcessState<Maps> maps;
    return *maps;
}

/// The box as the sun sees it, with some room in front and behind. Its edges keep to whole steps, so that shadows don't
/// tremble while things move.
Matrix4 SunView(Vector3 direction, const Bounds& box, float step)
{
    // Courts lie along z: the map stands along them too, and wastes little.
    Matrix4 turn = Matrix4::Place({}, Quaternion::LookRotation(direction, Vector3::Forward()).Inverse());
    Bounds seen = turn.TransformBounds(box);
    Vector3 min = seen.Min();
    Vector3 max = seen.Max();
    auto down = [step](float value) { return std::floor(value / step) * step; };
    auto up = [step](float value) { return std::ceil(value / step) * step; };
    return Matrix4::Orthographic(down(min.x), up(max.x), down(min.y), up(max.y), down(min.z) - 1.0f, up(max.z) + 1.0f) *
           turn;
}

Bounds Shared(const Bounds& a, const Bounds& b)
{
    Vector3 min{std::max(a.Min().x, b.Min().x), std::max(a.Min().y, b.Min().y), std::max(a.Min().z, b.Min().z)};
    Vector3 max{std::min(a.Max().x, b.Max().x), std::min(a.Max().y, b.Max().y), std::min(a.Max().z, b.Max().z)};
    return Bounds::Between(min, {std::max(min.x, max.x), std::max(min.y, max.y), std::max(min.z, max.z)});
}

/// What all of them fill together.
Bounds Around(const std::vector<Renderer*>& renderers)
{
    std::vector<Vector3> corners;
    for (const Renderer* renderer : renderers) {
        Bounds bounds = renderer->WorldBounds();
        corners.insert(corners.end(), {bounds.Min(), bounds.Max()});
    }
    return Bounds::Around(corners);
}

Matrix4 ToTexture(const Matrix4& view)
{
    return Matrix4::Place({0.5f, 0.5f, 0.5f}, {}, {0.5f, 0.5f, 0.5f}) * view;
}

std::vector<Renderer*> Casters(bool areFixed)
{
    std::vector<Renderer*> casters;
    for (Renderer* renderer : Renderer::All()) {
        if (renderer->CastsShadows() && renderer->IsFixed() == areFixed &&
            renderer->Object().Layer() != Camera::HiddenLayer) {
            casters.push_back(renderer);
        }
    }
    return casters;
}

/// Along the sun's rays down to the ground: whatever shades a place lies over it then, and higher.
Matrix4 AlongSun(Vector3 direction)
{
    Matrix4 slide = Matrix4::Identity();
    float down = std::min(direction.y, -0.05f);
    slide.m[4] = -direction.x / down;
    slide.m[6] = -direction.z / down;
    return slide;
}

/// Limbs reach far, but never to all sides at once: this is much less than the box around a figure.
Bounds PlaceOf(const Renderer& caster, const Matrix4& alongSun)
{
    const auto* skinned = dynamic_cast<const SkinnedMeshRenderer*>(&caster);
    if (!skinned || !skinned->Figure()) {
        return alongSun.TransformBounds(caster.WorldBounds());
    }
    std::vector<Vector3> joints;
    for (const BonePlace& bone : skinned->Figure()->DrawnBones()) {
        joints.push_back(alongSun.TransformPoint(bone.position));
    }
    Bounds place = Bounds::Around(joints);
    place.extents += Vector3::One() * 0.3f; // flesh, clothes and hair
    return place;
}

DrawList ListOf(const std::vector<Renderer*>& renderers, const Camera& camera)
{
    DrawList list(&camera, true);
    for (Renderer* renderer : renderers) {
        renderer->Draw(list, camera);
    }
    return list;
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
    Maps& maps = CurrentMaps();
    const Light* sun = Light::Sun();
    const RenderSettings& settings = RenderSettings::Current();
    if (!sun || !sun->CastsShadows() || !settings.hasShadows) {
        maps.movingCasters.clear();
        if (!maps.fixedCasters.empty()) {
            maps.fixedCasters.clear();
            ++maps.version;
        }
        values.SetTexture("FixedShadows", nullptr);
        values.SetTexture("MovingShadows", nullptr);
        return;
    }
    int size = settings.shadowPixels;
    Texture::Filter filter = settings.areShadowsSoft ? Texture::Filter::Linear : Texture::Filter::Point;
    if (!maps.fixed || maps.fixed->Width() != size || maps.fixed->Filtering() != filter) {
        maps.fixed = std::make_shared<RenderTexture>(size, size, RenderTexture::Content::Depth, filter);
        // Courts are twice as long as they are wide.
        maps.moving = std::make_shared<RenderTexture>(size / 2, size, RenderTexture::Content::Depth, filter);
        maps.opening = 0; // nothing is in them yet
    }

    Vector3 direction = sun->Transform().Forward();
    std::vector<Renderer*> casters = Casters(true);
    if (casters != maps.fixedCasters || !(direction == maps.sun) || maps.opening != Device::Opening()) {
        DrawList list = ListOf(casters, camera);
        Matrix4 view = SunView(direction, Around(casters), 1.0f);
        DrawMap(*maps.fixed, view, list);
        maps.worldToFixed = ToTexture(view);
        maps.fixedCasters = std::move(casters);
        maps.sun = direction;
        maps.opening = Device::Opening();
        ++maps.version;
    }

    casters = Casters(false);
    std::erase_if(casters, [from = camera.Transform().Position(), &settings](const Renderer* caster) {
        return Distance(from, caster->WorldBounds().center) > settings.shadowDistance;
    });
    DrawList list = ListOf(casters, camera);
    Matrix4 view =
        SunView(direction, Shared(Around(casters), settings.movingShadows), settings.areShadowsStable ? 1.0f : 0.01f);
    DrawMap(*maps.moving, view, list);
    maps.worldToMoving = ToTexture(view);
    maps.movingCasters.clear();
    Matrix4 alongSun = AlongSun(direction);
    for (const Renderer* caster : casters) {
        maps.movingCasters.push_back(PlaceOf(*caster, alongSun));
    }

    values.SetTexture("FixedShadows", maps.fixed);
    values.SetTexture("MovingShadows", maps.moving);
}

int ShadowMaps::Version()
{
    return CurrentMaps().version;
}

bool ShadowMaps::DoesMovingReach(const Bounds& bounds)
{
    const Maps& maps = CurrentMaps();
    Bounds shaded = AlongSun(maps.sun).TransformBounds(bounds);
    return std::any_of(maps.movingCasters.begin(), maps.movingCasters.end(), [&shaded](const Bounds& caster) {
        Vector3 away = caster.center - shaded.center;
        Vector3 reach = caster.extents + shaded.extents;
        return std::fabs(away.x) < reach.x && std::fabs(away.z) < reach.z && away.y > -reach.y;
    });
}

const Matrix4& ShadowMaps::Fixed()
{
    return CurrentMaps().worldToFixed;
}

const Matrix4& ShadowMaps::Moving()
{
    return CurrentMaps().worldToMoving;
}

} // namespace Orvanne
