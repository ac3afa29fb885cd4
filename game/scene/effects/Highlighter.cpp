/*
 * Lists the enabled highlighters and keeps for each the renderers at and below its object.
 * Activate saves their layers and moves them to the highlighter's layer, and Deactivate puts back
 * what was saved, so the two must alternate.
 */
#include "game/scene/effects/Highlighter.h"

#include "engine/graphics/Renderer.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Highlighter> highlighterType;

ProcessState<std::vector<Highlighter*>> instances;

} // namespace

const std::vector<Highlighter*>& Highlighter::AllInstances()
{
    return *instances;
}

void Highlighter::Enabled()
{
    instances->push_back(this);
    RefreshRenderers();
}

void Highlighter::Disabled()
{
    std::erase(*instances, this);
}

void Highlighter::RefreshRenderers()
{
    _renderers.clear();
    Collect(Object());
}

void Highlighter::Collect(const SceneObject& object)
{
    if (auto* renderer = object.Get<Renderer>()) {
        _renderers.push_back({*renderer, object.Layer()});
    }
    for (const auto& child : object.Children()) {
        Collect(*child);
    }
}

void Highlighter::Activate()
{
    for (RendererInfo& info : _renderers) {
        // A renderer may have been destroyed since it was collected.
        if (info.renderer) {
            // Read again on each call, because the layer may have changed since the renderers were
            // collected.
            info.layer = info.renderer->Object().Layer();
            info.renderer->Object().SetLayer(HighlighterLayer);
        }
    }
}

void Highlighter::Deactivate()
{
    for (const RendererInfo& info : _renderers) {
        if (info.renderer) {
            info.renderer->Object().SetLayer(info.layer);
        }
    }
}

} // namespace Orvanne::Kestrune
