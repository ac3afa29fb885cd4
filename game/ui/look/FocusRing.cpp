#include "game/ui/look/FocusRing.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/KeySelection.h"
#include "engine/ui/Outline.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Shape.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/ButtonShape.h"
#include "game/ui/look/FieldShape.h"
#include "game/ui/look/Slider.h"

namespace Orvanne::Kestrune {

namespace {

/// Above all windows, also those that open while the game loads.
constexpr int RingLayer = 1990;
/// Above adverts, which come while the screen is dark.
constexpr int AdvertRingLayer = 2190;
constexpr float Gap = 3.0f;
constexpr float Width = 4.0f;
constexpr float RingRim = 2.5f;
constexpr float Breath = 3.0f;

std::array<float, 4> CornersOf(const SceneObject& object, Rect area)
{
    if (object.Get<ButtonShape>() || object.Get<SliderShape>()) {
        float round = std::min(area.width, area.height) * 0.5f;
        return {round, round, round, round};
    }
    auto* shape = object.Get<Shape>();
    return shape ? shape->Corners.radii : std::array{10.0f, 10.0f, 10.0f, 10.0f};
}

/// Another window, or the loading screen, lies over it.
bool IsCovered(const Box& box)
{
    for (Canvas* canvas : Canvas::All()) {
        if (canvas->ElementAt(box.Area().Center())) {
            return canvas != box.Root();
        }
    }
    return false;
}

} // namespace

void FocusRing::Begin()
{
    KeySelection::Begin();
    KeySelection::IsPlaying() = UIManager::IsPlayedWithGamepad;
    for (int layer : {RingLayer, AdvertRingLayer}) {
        SceneObject& object = SceneObject::Create("Focus");
        object.KeepAcrossScenes();
        object.Add<Box>();
        object.Add<Canvas>([layer](Canvas& canvas) { canvas.Layer = layer; });
        object.Add<FocusRing>();
    }
}

void FocusRing::Paint(Painter& painter, const Surface& surface)
{
    const TouchTarget* chosen = KeySelection::Chosen();
    if (!chosen || !chosen->IsActiveAndEnabled() || IsCovered(*chosen->Object().Get<Box>())) {
        return;
    }
    bool isAdvert = chosen->Object().Get<Box>()->Root()->Layer > RingLayer;
    if (isAdvert != (Element().Root()->Layer == AdvertRingLayer)) {
        return; // the other ring's
    }
    // What is written in a field keeps away from its edge.
    const SceneObject* field = chosen->Object().Parent();
    const SceneObject& object = field && field->Get<FieldShape>() ? *field : chosen->Object();
    Rect area = object.Get<Box>()->Area();
    if (object.Get<SliderShape>()) {
        area.x -= 0.5f * SliderShape::KnobSize; // its ball looks out at the ends
        area.width += SliderShape::KnobSize;
    }
    for (const SceneObject* at = object.Parent(); at; at = at->Parent()) {
        // On its way into sight.
        if (at->Get<ScrollArea>() && !at->Get<Box>()->Area().Contains(area.Center())) {
            return;
        }
    }
    Vector2 screen = Element().Size();
    if (area.width >= screen.x && area.height >= screen.y) {
        return; // there is nothing else to choose
    }
    std::array<float, 4> corners = CornersOf(object, area);
    // All of it is seen, also at the edge of the screen.
    constexpr float reach = Gap + Width + RingRim + Breath;
    float left = std::max(area.x, reach);
    float bottom = std::max(area.y, reach);
    area = {left, bottom, std::min(area.XMax(), screen.x - reach) - left,
            std::min(area.YMax(), screen.y - reach) - bottom};
    // It breathes: chosen cards have a still one.
    float breath = 0.5f * Breath * (1.0f - std::cos(Time::UnscaledNow() * 5.0f));
    auto ring = [&](float distance, float width, Color color) {
        float scale = surface.scale;
        std::array<float, 4> radii = corners;
        for (float& radius : radii) {
            radius = (radius + distance) * scale;
        }
        Rect whole{(area.x - distance) * scale, (area.y - distance) * scale, (area.width + 2.0f * distance) * scale,
                   (area.height + 2.0f * distance) * scale};
        Outline::Rectangle(whole, radii).Draw(painter, width * scale, color);
    };
    // Seen on linen and on night; yellow would mean that something is ready.
    ring(Gap + Width + breath, Width, Palette::Get("night"));
    ring(Gap + Width + RingRim + breath, RingRim, Color::White());
}

} // namespace Orvanne::Kestrune
