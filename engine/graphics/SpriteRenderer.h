#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"

namespace Orvanne {

/// A picture in the world: flat as its object lies, or turned to the camera.
class SpriteRenderer final : public Renderer
{
public:
    void SetTexture(std::shared_ptr<const Texture> texture);
    /// In metres; the object is in its middle.
    void SetSize(Vector2 size) { _size = size; }
    Orvanne::Color Color() const { return Overrides().GetColor("_Color"); }
    void SetColor(Orvanne::Color color) { Overrides().SetColor("_Color", color); }
    void SetFacesCamera(bool facesCamera) { _facesCamera = facesCamera; }

    void Created() override;
    Bounds WorldBounds() const override;
    void Draw(DrawList& list, const Camera& camera) override;

private:
    Vector2 _size = Vector2::One();
    bool _facesCamera = false;
};

} // namespace Orvanne
