#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"

#include <utility>
#include <vector>

namespace Orvanne {
class Renderer;
}

namespace Orvanne::Kestrune {

/// `OutlineEffect` draws a line around its object and all below it.
class Highlighter final : public Component
{
public:
    static const std::vector<Highlighter*>& AllInstances();

    /// After something was added to the object.
    void RefreshRenderers();
    /// Puts all of it on a layer of its own, for the moment in which the effect looks at it, and back.
    void Activate();
    void Deactivate();
    static constexpr int HighlighterLayer = 7;

    void Enabled() override;
    void Disabled() override;

private:
    struct RendererInfo
    {
        Ref<Renderer> renderer;
        int layer = 0;
    };
    void Collect(const SceneObject& object);

    std::vector<RendererInfo> _renderers;
};

} // namespace Orvanne::Kestrune
