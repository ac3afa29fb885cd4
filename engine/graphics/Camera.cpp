/*
 * Maps points between the world, the viewport and the screen, builds the matrices for drawing, and
 * keeps a list of the enabled cameras. The viewport runs from 0 to 1 on both axes, and z carries
 * the distance in front of the camera through the conversions. Enabled and Disabled maintain the
 * list that Main and All read.
 */
#include "engine/graphics/Camera.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

const SceneType<Camera> cameraType;

std::vector<Camera*>& EnabledCameras()
{
    static ProcessState<std::vector<Camera*>> cameras;
    return *cameras;
}

} // namespace

void Camera::Describe(Fields& fields)
{
    // These names stand for the fields in stored records. The target and the aspect override are
    // not among them.
    fields("fieldOfView", &Camera::_fieldOfView)("nearPlane", &Camera::_nearPlane)("farPlane", &Camera::_farPlane);
    fields("orthographic", &Camera::_isOrthographic)("orthographicSize", &Camera::_orthographicSize)("depth",
                                                                                                     &Camera::_depth);
    fields("clearColor", &Camera::_clearColor);
}

Camera* Camera::Main()
{
    // With several main cameras, the one enabled first wins.
    for (Camera* camera : EnabledCameras()) {
        if (camera->Object().Tag() == "MainCamera") {
            return camera;
        }
    }
    return nullptr;
}

float Camera::Aspect() const
{
    Vector2 size = PixelSize();
    // An aspect above 0 overrides the one that follows from the pixels.
    return _aspect > 0.0f ? _aspect : size.x / size.y;
}

Vector2 Camera::PixelSize() const
{
    return _target ? Vector2{static_cast<float>(_target->Width()), static_cast<float>(_target->Height())}
                   : Vector2{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

Vector3 Camera::WorldToViewportPoint(Vector3 world) const
{
    Vector3 seen = Transform().Rotation().Inverse() * (world - Transform().Position());
    // Half the height that is visible at the depth of the point. With a field of view of 90
    // degrees and a depth of 10 it is 10, so a point 5 above the middle lands at 0.75. In
    // perspective a point behind the camera has a negative z and comes out mirrored.
    float height = _isOrthographic ? _orthographicSize : std::tan(_fieldOfView * 0.5f * DegreesToRadians) * seen.z;
    return {0.5f + 0.5f * seen.x / (height * Aspect()), 0.5f + 0.5f * seen.y / height, seen.z};
}

Vector3 Camera::ViewportToWorldPoint(Vector3 viewport) const
{
    // The same half height as in WorldToViewportPoint, so the two undo each other. In perspective
    // a z of 0 gives the camera's own position for any x and y.
    float height = _isOrthographic ? _orthographicSize : std::tan(_fieldOfView * 0.5f * DegreesToRadians) * viewport.z;
    Vector3 seen{(viewport.x * 2.0f - 1.0f) * height * Aspect(), (viewport.y * 2.0f - 1.0f) * height, viewport.z};
    return Transform().Position() + Transform().Rotation() * seen;
}

Vector3 Camera::ScreenToViewportPoint(Vector3 screen) const
{
    Vector2 size = PixelSize();
    return {screen.x / size.x, screen.y / size.y, screen.z};
}

Vector3 Camera::ViewportToScreenPoint(Vector3 viewport) const
{
    Vector2 size = PixelSize();
    return {viewport.x * size.x, viewport.y * size.y, viewport.z};
}

Ray Camera::ViewportPointToRay(Vector3 viewport) const
{
    Vector3 start = ViewportToWorldPoint({viewport.x, viewport.y, _nearPlane});
    // Orthographic rays are all parallel; in perspective they spread from the camera through the
    // near plane, which must not lie at 0, or there would be no direction.
    return {start, _isOrthographic ? Transform().Forward() : (start - Transform().Position()).Normalized()};
}

Matrix4 Camera::WorldToCamera() const
{
    Quaternion turn = Transform().Rotation().Inverse();
    // The inverse of the camera's turn and position; a scale of its transform has no part in it.
    return Matrix4::Place(turn * -Transform().Position(), turn);
}

Matrix4 Camera::Projection() const
{
    if (!_isOrthographic) {
        return Matrix4::Perspective(_fieldOfView, Aspect(), _nearPlane, _farPlane);
    }
    // Half the width, as `_orthographicSize` is half the height: size 5 and aspect 2 show 20 by 10
    // units.
    float width = _orthographicSize * Aspect();
    return Matrix4::Orthographic(-width, width, -_orthographicSize, _orthographicSize, _nearPlane, _farPlane);
}

void Camera::Enabled()
{
    EnabledCameras().push_back(this);
}

void Camera::Disabled()
{
    // The list holds bare pointers, so a camera must be taken out before it is destroyed.
    std::erase(EnabledCameras(), this);
}

std::vector<Camera*> Camera::All()
{
    // Sorts a copy, so the list keeps the order of enabling that Main relies on. Cameras of equal
    // depth stay in that order too.
    std::vector<Camera*> cameras = EnabledCameras();
    std::stable_sort(cameras.begin(), cameras.end(), [](Camera* a, Camera* b) { return a->_depth < b->_depth; });
    return cameras;
}

} // namespace Orvanne
