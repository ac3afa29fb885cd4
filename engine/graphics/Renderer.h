#pragma once

#include "engine/graphics/Material.h"
#include "engine/math/Matrix4.h"
#include "engine/runtime/Component.h"

namespace Orvanne {

class Camera;
class DrawList;

/// Anything that cameras see. It is drawn with its object's layer.
class Renderer : public Component
{
public:
    /// One material for each submesh; the last one serves all that follow.
    const std::vector<std::shared_ptr<Material>>& Materials() const { return _materials; }
    void SetMaterials(std::vector<std::shared_ptr<Material>> materials) { _materials = std::move(materials); }
    void SetMaterial(std::shared_ptr<Material> material, size_t slot = 0);
    /// Gives this renderer copies of its own, so that a change shows on it alone.
    void CopyMaterials();
    /// Values of this object only; they go before those of the material.
    ShaderValues& Overrides() { return _overrides; }
    const ShaderValues& Overrides() const { return _overrides; }

    bool CastsShadows() const { return _castsShadows; }
    void SetCastsShadows(bool castsShadows) { _castsShadows = castsShadows; }
    bool ReceivesShadows() const { return _receivesShadows; }
    void SetReceivesShadows(bool receivesShadows) { _receivesShadows = receivesShadows; }
    /// Stands still for good: its shadow is drawn once and kept.
    bool IsFixed() const { return _isFixed; }
    void SetFixed(bool isFixed) { _isFixed = isFixed; }

    /// What always looks the same on it, shadows of fixed things included, is painted into this once. Its shader has a
    /// `KEEP_PASS` for that, which covers the picture by `Uv`, and reads the outcome from `_Kept`; where that is
    /// magnified, `CLOSE` is defined.
    const std::shared_ptr<RenderTexture>& Kept() const { return _kept; }
    void SetKept(std::shared_ptr<RenderTexture> kept);

    /// True when a camera saw it in the last frame.
    bool IsVisible() const;

    /// Where it is in the world; what lies outside the view isn't drawn.
    virtual Bounds WorldBounds() const = 0;
    /// Adds what the camera shall draw.
    virtual void Draw(DrawList& list, const Camera& camera) = 0;

    /// A derived component that overrides these calls them too.
    void Enabled() override;
    void Disabled() override;

    /// All that are enabled, in the order of enabling.
    static const std::vector<Renderer*>& All();

private:
    friend class SceneRenderer;

    std::vector<std::shared_ptr<Material>> _materials;
    ShaderValues _overrides;
    std::shared_ptr<RenderTexture> _kept;
    int _lastSeen = -1;
    bool _wasSent = false;
    bool _castsShadows = true;
    bool _receivesShadows = true;
    bool _isFixed = false;
};

} // namespace Orvanne
