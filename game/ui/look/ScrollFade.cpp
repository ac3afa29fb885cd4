/*
 * Fades the lower edge of a scroll area into linen while there is more to scroll to. Created finds
 * the area, and Paint reads from it how much is left, so nobody has to tell this element that the
 * content moved.
 */
#include "game/ui/look/ScrollFade.h"

#include "engine/data/Palette.h"
#include "engine/graphics/Painter.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/ScrollArea.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScrollFade> scrollFadeType;

} // namespace

void ScrollFade::Created()
{
    // The nearest ScrollArea above is taken; there must be one, since Paint reads it.
    for (const SceneObject* at = Object().Parent(); !_area && at; at = at->Parent()) {
        _area = at->Get<ScrollArea>();
    }
}

void ScrollFade::Paint(Painter& painter, const Surface& surface)
{
    // It grows with what is left, so that it doesn't vanish at once.
    float left = _area->Range() - _area->Position();
    if (left <= 0.0f) {
        return;
    }
    const Rect& area = surface.area;
    // With 10 left at a scale of 2 the fade is 20 pixels high; it stops growing at the element's
    // own height.
    float top = area.y + std::min(area.height, left * surface.scale);
    Color paper = Palette::Get("linen");
    Color none = paper;
    none.a = 0.0f;
    std::vector<Painter::Corner> corners{{{area.x, area.y}, {}, paper, {}},
                                         {{area.XMax(), area.y}, {}, paper, {}},
                                         {{area.XMax(), top}, {}, none, {}},
                                         {{area.x, top}, {}, none, {}}};
    std::vector<uint32_t> triangles{0, 1, 2, 0, 2, 3};
    painter.Triangles(corners, triangles, nullptr);
}

} // namespace Orvanne::Kestrune
