#pragma once

#include "engine/graphics/Texture.h"
#include "engine/math/Matrix4.h"
#include "engine/runtime/Component.h"

namespace Orvanne {

class Fields;

/// Looks along its object's forward axis. Its answers need no window: without one they go by the size of `Screen`.
class Camera final : public Component
{
public:
    enum class Clear
    {
        Sky,
        Color,
        Depth,
        Nothing
    };

    /// Layers that no camera draws.
    static constexpr int HiddenLayer = 5;

    /// The enabled camera whose object has the tag "MainCamera"; none when there is none.
    static Camera* Main();

    /// From bottom to top, in degrees.
    float FieldOfView() const { return _fieldOfView; }
    void SetFieldOfView(float degrees) { _fieldOfView = degrees; }
    float NearPlane() const { return _nearPlane; }
    void SetNearPlane(float distance) { _nearPlane = distance; }
    float FarPlane() const { return _farPlane; }
    void SetFarPlane(float distance) { _farPlane = distance; }
    /// Width to height of what it draws into, unless one was set.
    float Aspect() const;
    void SetAspect(float aspect) { _aspect = aspect; }
    bool IsOrthographic() const { return _isOrthographic; }
    void SetOrthographic(bool isOrthographic) { _isOrthographic = isOrthographic; }
    /// Half the height it sees, when it is orthographic.
    float OrthographicSize() const { return _orthographicSize; }
    void SetOrthographicSize(float size) { _orthographicSize = size; }

    /// Lower ones are drawn first.
    float Depth() const { return _depth; }
    void SetDepth(float depth) { _depth = depth; }
    /// A bit for each layer that it draws.
    uint32_t LayerMask() const { return _layerMask; }
    void SetLayerMask(uint32_t mask) { _layerMask = mask; }
    Clear ClearMode() const { return _clearMode; }
    void SetClearMode(Clear mode) { _clearMode = mode; }
    Orvanne::Color ClearColor() const { return _clearColor; }
    void SetClearColor(Orvanne::Color color) { _clearColor = color; }
    /// Draws into this instead of the screen.
    const std::shared_ptr<RenderTexture>& Target() const { return _target; }
    void SetTarget(std::shared_ptr<RenderTexture> target) { _target = std::move(target); }

    // Screen points are pixels, viewport points go from 0 to 1, both from the bottom left; z is the distance in front.
    Vector3 WorldToScreenPoint(Vector3 world) const { return ViewportToScreenPoint(WorldToViewportPoint(world)); }
    Vector3 WorldToViewportPoint(Vector3 world) const;
    Vector3 ScreenToWorldPoint(Vector3 screen) const { return ViewportToWorldPoint(ScreenToViewportPoint(screen)); }
    Vector3 ViewportToWorldPoint(Vector3 viewport) const;
    Vector3 ScreenToViewportPoint(Vector3 screen) const;
    Vector3 ViewportToScreenPoint(Vector3 viewport) const;
    Ray ScreenPointToRay(Vector3 screen) const { return ViewportPointToRay(ScreenToViewportPoint(screen)); }
    /// Starts at the near plane.
    Ray ViewportPointToRay(Vector3 viewport) const;

    Matrix4 WorldToCamera() const;
    Matrix4 Projection() const;

    static void Describe(Fields& fields);

    /// Draws once, now, even when it is disabled.
    void Render();
    Event<Camera&> BeforeRender_E;
    Event<Camera&> AfterRender_E;

    void Enabled() override;
    void Disabled() override;
    /// Those that are enabled, the first to be drawn first.
    static std::vector<Camera*> All();

private:
    Vector2 PixelSize() const;

    float _fieldOfView = 60.0f;
    float _nearPlane = 0.3f;
    float _farPlane = 1000.0f;
    float _aspect = 0.0f;
    float _orthographicSize = 5.0f;
    float _depth = 0.0f;
    uint32_t _layerMask = ~(1u << HiddenLayer);
    Clear _clearMode = Clear::Sky;
    Orvanne::Color _clearColor;
    bool _isOrthographic = false;
    std::shared_ptr<RenderTexture> _target;
};

} // namespace Orvanne
