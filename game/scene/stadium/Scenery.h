#pragma once

#include "engine/graphics/Graphics.h"
#include "engine/runtime/Component.h"

#include <memory>
#include <vector>

namespace Orvanne {
class Material;
class Mesh;
class MeshRenderer;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// What is there only to be seen: without a picture nothing of it is built.
class Scenery : public Component
{
public:
    void Prepared() final
    {
        if (Graphics::IsOpen() && !std::exchange(_isBuilt, true)) {
            Build();
        }
    }
    void Created() final { Prepared(); }

protected:
    virtual void Build() = 0;

    /// A finished part of it, with a material for each submesh.
    MeshRenderer& Show(std::shared_ptr<Mesh> mesh, std::vector<std::shared_ptr<Material>> materials);

private:
    bool _isBuilt = false;
};

} // namespace Orvanne::Kestrune
