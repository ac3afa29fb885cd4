#include "engine/input/CapsuleCollider.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne {

namespace {

/// A finger that goes further, in heights of the screen, wants something else.
constexpr float LongestClick = 0.03f;

std::vector<CapsuleCollider*>& EnabledColliders()
{
    static ProcessState<std::vector<CapsuleCollider*>> colliders;
    return *colliders;
}

CapsuleCollider* NearestAt(Vector2 screen)
{
    const Camera* camera = Camera::Main();
    if (!camera) {
        return nullptr;
    }
    Ray ray = camera->ScreenPointToRay({screen.x, screen.y, 0.0f});
    CapsuleCollider* nearest = nullptr;
    float least = camera->FarPlane();
    for (CapsuleCollider* collider : EnabledColliders()) {
        std::optional<float> distance = collider->Raycast(ray);
        if (distance && *distance < least) {
            nearest = collider;
            least = *distance;
        }
    }
    return nearest;
}

} // namespace

void CapsuleCollider::Enabled()
{
    EnabledColliders().push_back(this);
    Listen(Input::Pointer_E, &CapsuleCollider::OnPointer);
}

void CapsuleCollider::Disabled()
{
    std::erase(EnabledColliders(), this);
}

std::optional<float> CapsuleCollider::Raycast(const Ray& ray) const
{
    // Where the ray comes nearest to the upright line, and the point of the capsule's core beside it.
    Vector3 foot = Transform().Position();
    Vector3 way = foot - ray.origin;
    Vector3 level{ray.direction.x, 0.0f, ray.direction.z};
    float steepness = level.SquaredLength();
    float along = steepness > 1e-6f ? Dot(way, level) / steepness : Dot(way, ray.direction);
    float core = Clamp(ray.At(along).y, foot.y + _radius, foot.y + std::max(_height - _radius, _radius));
    Vector3 middle{foot.x, core, foot.z};
    along = Dot(middle - ray.origin, ray.direction);
    if (along < 0.0f || Distance(ray.At(along), middle) > _radius) {
        return std::nullopt;
    }
    return along;
}

void CapsuleCollider::OnPointer(PointerEvent& event)
{
    if (!event.IsPrimary() || event.phase == PointerEvent::Phase::Moved) {
        return;
    }
    std::optional<Vector2> start = std::exchange(_start, std::nullopt);
    if (event.isTaken) {
        return;
    }
    if (event.phase == PointerEvent::Phase::Down) {
        _start = event.position;
    } else if (start && (event.position - *start).Length() < LongestClick * static_cast<float>(Screen::Height()) &&
               NearestAt(event.position) == this) {
        Press_E.Invoke();
    }
}

} // namespace Orvanne
