/*
 * Draws an icon by its name, which is looked up anew for each measuring and painting. An empty
 * name is caught before the lookup.
 */
#include "engine/ui/IconView.h"

#include "engine/data/Palette.h"
#include "engine/graphics/Icon.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

const SceneType<IconView> iconViewType;

} // namespace

void IconView::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("icon", &IconView::_name)("size", &IconView::_size)("tint", &IconView::Tint);
}

void IconView::SetIcon(std::string name)
{
    _name = std::move(name);
    // Another drawing may have another aspect: at size 24, one twice as wide as high wants 48 by
    // 24.
    Element().Invalidate();
}

Vector2 IconView::WantedSize(float) const
{
    return _name.empty() ? Vector2() : Vector2{Icon::Find(_name).Aspect() * _size, _size};
}

void IconView::Paint(Painter& painter, const Surface& surface)
{
    if (!_name.empty()) {
        Icon::Find(_name).Paint(painter, surface.area, _isPale ? Palette::Get("ink-off") : Tint);
    }
}

} // namespace Orvanne
