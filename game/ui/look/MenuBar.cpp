/*
 * Lays out the main menu and paints its ground and its tabs, for a screen held upright or
 * sideways. Everything goes by two questions that are asked anew each time: Screen::IsPortrait,
 * and IsOpen, which reads the entry's Toggle. No class here keeps a copy of either, so the bar,
 * its shape and its tabs agree without telling each other.
 */
#include "game/ui/look/MenuBar.h"

#include "engine/data/Palette.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Button.h"
#include "engine/ui/Outline.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

const SceneType<MenuBar> menuBarType;
const SceneType<MenuShape> menuShapeType;
const SceneType<MenuTab> menuTabType;

constexpr float Line = 4.0f;

// An entry without a Toggle counts as closed.
bool IsOpen(const SceneObject& entry)
{
    auto* toggle = entry.Get<Toggle>();
    return toggle && toggle->IsOn();
}

} // namespace

void MenuBar::Arrange(Rect area, std::span<Box* const> children, std::span<Rect> areas) const
{
    Rect inner = Inner(area);
    bool isUpright = Screen::IsPortrait();
    // Only upright does the open entry get more. With five entries and one open the shares add up
    // to 6.1: the open one gets 2.1 / 6.1, about 34 percent of the width, each other one about 16.
    auto share = [&](const Box* entry) { return isUpright && IsOpen(entry->Object()) ? 2.1f : 1.0f; };
    float shares = 0.0f;
    for (const Box* entry : children) {
        shares += share(entry);
    }
    float at = 0.0f;
    for (size_t i = 0; i < children.size(); ++i) {
        float part = share(children[i]) / shares;
        // Upright the entries go from left to right. Sideways they go down from the top, and y
        // grows upwards, so each is measured back from YMax.
        areas[i] = isUpright
                       ? Rect{inner.x + at * inner.width, inner.y, part * inner.width, inner.height}
                       : Rect{inner.x, inner.YMax() - (at + part) * inner.height, inner.width, part * inner.height};
        at += part;
    }
}

void MenuShape::Paint(Painter& painter, const Surface& surface)
{
    const Rect& area = surface.area;
    // Whole pixels keep the line sharp at any scale.
    float line = std::round(Line * surface.scale);
    painter.Fill(area, Palette::Get("night"));
    if (!Screen::IsPortrait()) {
        painter.Fill({area.XMax() - line, area.y, line, area.height}, Color::White());
        return;
    }
    painter.Fill({area.x, area.YMax() - line, area.width, line}, Color::White());
    const auto& entries = Object().Children();
    if (std::none_of(entries.begin(), entries.end(), [](const auto& entry) { return IsOpen(*entry); })) {
        // The mark stands on the upper edge and reaches out of the bar's own area.
        painter.Fill({std::round(area.Center().x - line * 0.5f), area.YMax(), line, 10.0f * surface.scale},
                     Color::White());
    }
}

void MenuTab::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("Text", &MenuTab::_text)("Badge", &MenuTab::_badge).FindByName();
}

void MenuTab::Frame()
{
    bool isWordSeen = Screen::IsPortrait() && IsOpen(Object());
    // Asked first, so that SetActive is only called when something changes.
    if (_text && _text->IsActive() != isWordSeen) {
        _text->SetActive(isWordSeen);
    }
    if (_badge) {
        // Hidden by its alpha alone: its object stays active.
        _badge->Look.alpha = IsOpen(Object()) ? 0.0f : 1.0f; // the window's own tabs say where the news is
    }
}

void MenuTab::Paint(Painter& painter, const Surface& surface)
{
    if (!IsOpen(Object())) {
        return;
    }
    float scale = surface.scale;
    float round = 14.0f * scale;
    const Rect& area = surface.area;
    if (Screen::IsPortrait()) {
        // Leaves 10 free below and none above, where the tab meets its sheet; the two upper
        // corners are square for the same reason.
        Rect tab{area.x + 2.0f * scale, area.y + 10.0f * scale, area.width - 4.0f * scale, area.height - 10.0f * scale};
        Outline::Rectangle(tab, {0.0f, 0.0f, round, round}).Fill(painter, Palette::Get("linen"));
    } else {
        // Sideways the sheet is on the right: the gap and the round corners are on the left.
        Rect tab{area.x + 8.0f * scale, area.y + 2.0f * scale, area.width - 8.0f * scale, area.height - 4.0f * scale};
        Outline::Rectangle(tab, {round, 0.0f, 0.0f, round}).Fill(painter, Palette::Get("linen"));
    }
}

} // namespace Orvanne::Kestrune
