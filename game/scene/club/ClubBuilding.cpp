/*
 * Lays three touch capsules along the front of the house and turns a press on any of them into the
 * one ClubClicked event.
 */
#include "game/scene/club/ClubBuilding.h"

#include "engine/input/CapsuleCollider.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ClubBuilding> clubBuildingType;

} // namespace

void ClubBuilding::Created()
{
    // Side by side along its front.
    constexpr float radius = 3.2f;
    // The centres are 6 apart and each capsule is 6.4 wide, so neighbours overlap by 0.4 and leave
    // no gap between them.
    for (float x : {-6.0f, 0.0f, 6.0f}) {
        SceneObject& touch = SceneObject::Create("Touch", &Object());
        touch.Transform().SetLocalPosition({x, 0.0f, radius});
        auto& collider = touch.Add<CapsuleCollider>();
        collider.SetRadius(radius);
        collider.SetHeight(5.0f);
        _touches.emplace_back(touch);
    }
}

void ClubBuilding::Enabled()
{
    for (const Ref<SceneObject>& touch : _touches) {
        Listen(touch->Get<CapsuleCollider>()->Press_E, &ClubBuilding::OnPress);
    }
}

} // namespace Orvanne::Kestrune
