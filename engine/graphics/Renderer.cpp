#include "engine/graphics/Renderer.h"

#include "engine/runtime/Time.h"

namespace Orvanne {

namespace {

std::vector<Renderer*>& EnabledRenderers()
{
    static ProcessState<std::vector<Renderer*>> renderers;
    return *renderers;
}

} // namespace

void Renderer::SetMaterial(std::shared_ptr<Material> material, size_t slot)
{
    _materials.resize(std::max(_materials.size(), slot + 1));
    _materials[slot] = std::move(material);
}

void Renderer::CopyMaterials()
{
    for (auto& material : _materials) {
        material = material ? std::make_shared<Material>(*material) : nullptr;
    }
}

void Renderer::SetKept(std::shared_ptr<RenderTexture> kept)
{
    _overrides.SetTexture("_Kept", kept);
    _kept = std::move(kept);
}

bool Renderer::IsVisible() const
{
    return _lastSeen >= 0 && _lastSeen >= Time::FrameCount() - 1;
}

void Renderer::Enabled()
{
    EnabledRenderers().push_back(this);
}

void Renderer::Disabled()
{
    std::erase(EnabledRenderers(), this);
}

const std::vector<Renderer*>& Renderer::All()
{
    return EnabledRenderers();
}

} // namespace Orvanne
