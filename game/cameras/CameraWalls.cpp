/*
 * Sets the camera's near plane to where its view enters the stadium, using the walls that were
 * enabled last. Without such walls the near plane stays as it was.
 */
#include "game/cameras/CameraWalls.h"

#include "engine/graphics/Camera.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CameraWalls> cameraWallsType;

ProcessState<Ref<CameraWalls>> current;

} // namespace

void CameraWalls::Describe(Fields& fields)
{
    fields("height", &CameraWalls::_height)("topDepth", &CameraWalls::_topDepth)("bottomDepth",
                                                                                 &CameraWalls::_bottomDepth);
}

void CameraWalls::Enabled()
{
    *current = this;
    // The normal points up and towards the court. With the default sizes it is (0, 8, 30) before
    // normalizing, which puts the wall at z -24 on the ground and at -32 at height 30.
    _near = Plane::Through({0.0f, 0.0f, -_bottomDepth / 2.0f},
                           Vector3{0.0f, (_topDepth - _bottomDepth) / 2.0f, _height}.Normalized());
    _top = Plane::Through({0.0f, _height, 0.0f}, -Vector3::Up());
}

void CameraWalls::UpdateCameraNearPlane(Camera& camera)
{
    if (CameraWalls* walls = current->Get()) {
        camera.SetNearPlane(
            walls->CalcNearPlaneDistance({camera.Transform().Position(), camera.Transform().Forward()}));
    }
}

float CameraWalls::CalcNearPlaneDistance(Ray view) const
{
    float distance = MinNearClipPlane;
    // The farther entry counts, because a view from outside both planes is inside only after
    // crossing the second. From inside, the minimum remains.
    for (const Plane& wall : {_near, _top}) {
        bool isOutside = Dot(wall.normal, view.origin) + wall.distance <= 0.0f;
        float enter = 0.0f;
        if (isOutside && wall.Raycast(view, enter)) {
            distance = std::max(distance, enter);
        }
    }
    return distance;
}

} // namespace Orvanne::Kestrune
