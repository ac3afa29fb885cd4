/*
 * Draws a round button whose ring shows how far the power shot has charged. Frame reads the
 * controller of the bottom player, turns its state into a charge and two flags, and sets the
 * colours, the word and the scale; Paint draws from these fields alone and asks nothing of the
 * match. When the button is not to be seen, Frame only fades it and leaves the fields as they
 * were, so it goes out with its last look.
 */
#include "game/ui/match/PowerShotView.h"

#include "engine/data/Palette.h"
#include "engine/input/Gamepad.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Outline.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/data/tables/GameplayActionInfo.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchOffers.h"
#include "game/terms/GamepadControls.h"
#include "game/ui/framework/ButtonKeyBinding.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PowerShotView> powerShotViewType;

/// A part of a ring, from the top on with the clock, with soft edges.
void PaintArc(Painter& painter, Vector2 center, float radius, float thickness, float part, Color color)
{
    // A whole ring has 64 steps and a quarter has 16. At least one step is kept, because the angle
    // below is divided by their number.
    int steps = std::max(static_cast<int>(std::ceil(part * 64.0f)), 1);
    Color faded = color;
    faded.a = 0.0f;
    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> triangles;
    for (int step = 0; step <= steps; ++step) {
        // The angle begins at Pi / 2, the top, and falls with each step, which is clockwise. For a
        // part of 0.25 the last one is Pi * (0.5 - 0.5) = 0, the right-hand side.
        float angle = Pi * (0.5f - 2.0f * part * static_cast<float>(step) / static_cast<float>(steps));
        Vector2 way{std::cos(angle), std::sin(angle)};
        // Four corners for each step, from the inside out. A radius of 46 and a thickness of 8
        // give 37.5, 38.5, 45.5 and 46.5: full colour in the middle, and a fade one unit wide on
        // both edges.
        for (auto [distance, shade] : {std::pair{radius - thickness - 0.5f, faded},
                                       {radius - thickness + 0.5f, color},
                                       {radius - 0.5f, color},
                                       {radius + 0.5f, faded}}) {
            corners.push_back({center + way * distance, {}, shade, {}});
        }
    }
    for (uint32_t step = 0; step < static_cast<uint32_t>(steps); ++step) {
        for (uint32_t band = 0; band < 3; ++band) {
            // A step owns the corners from step * 4 on, and the next step's lie four further. Step
            // 1 with band 2 joins corners 6, 7, 11 and 10 into a quad of two triangles. The
            // corners have one row more than there are steps, so the last step finds its far side.
            uint32_t first = step * 4 + band;
            triangles.insert(triangles.end(), {first, first + 1, first + 5, first, first + 5, first + 4});
        }
    }
    painter.Triangles(corners, triangles, nullptr);
}

} // namespace

void PowerShotView::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("Icon", &PowerShotView::_icon)("Word", &PowerShotView::_word);
    fields.FindByName();
}

void PowerShotView::Frame()
{
    // Without a judge or a player hasIt becomes false, and the checks below never reach through a
    // null pointer.
    Character* player = Grid::JDG() ? Grid::JDG()->BottomPlayer() : nullptr;
    bool hasIt =
        player && player->IsUnlocked(GameplayActionId::PowerShot) && Grid::JDG()->Offers().IsPowerShotEnabled();
    // Before a rally nothing charges.
    bool isSeen = hasIt && player->GameBehaviour().PowerShotController().State() != PowerShotStates::RechargingDelay;
    // A full fade takes 0.2 seconds of unscaled time, so slow motion does not stretch it.
    Element().Look.alpha = MoveTowards(Element().Look.alpha, isSeen ? 1.0f : 0.0f, 5.0f * Time::UnscaledDeltaTime());
    if (!isSeen) {
        return;
    }
    const PowerShotController& controller = player->GameBehaviour().PowerShotController();
    _isReady = controller.State() == PowerShotStates::ReadyToUse;
    _isArmed = controller.State() == PowerShotStates::Activated;
    // Percents become a part, 35 giving 0.35. A ready or armed shot counts as full whatever the
    // percents say.
    _charge = _isReady || _isArmed ? 1.0f : Clamp01(controller.RechargePercents() * 0.01f);
    _icon->Tint = Palette::Get(_isReady || _isArmed ? "ink" : "white");
    _word->SetColor(_icon->Tint);
    _word->SetKey(_isArmed ? "match.powershot.activated" : "match.powershot.ready");
    // An armed one breathes.
    Element().Look.scale = _isArmed ? 1.0f + 0.04f * std::sin(Time::UnscaledNow() * 9.0f) : 1.0f;
}

void PowerShotView::Paint(Painter& painter, const Surface& surface)
{
    const Rect& area = surface.area;
    float radius = area.width * 0.5f;
    bool isFull = _isReady || _isArmed;
    Rect lower = area;
    lower.y -= 5.0f * surface.scale;
    Outline::Ellipse(lower).Fill(painter, Palette::Get(isFull ? "ball-2" : "night-edge"));
    Outline::Ellipse(area).Fill(painter, Palette::Get(isFull ? "ball" : "night"));
    float line = 8.0f * surface.scale;
    if (isFull) {
        // The ring lies inside the disc, from 12 to 4 units off its edge before scaling.
        PaintArc(painter, area.Center(), radius - 4.0f * surface.scale, line, 1.0f, Color::White());
    } else if (_charge > 0.0f) {
        PaintArc(painter, area.Center(), radius - 4.0f * surface.scale, line, _charge, Palette::Get("ball"));
    }
    if (_isReady && Gamepad::IsInUse()) {
        constexpr float aside = 0.75f; // on the edge of the circle
        // Up and to the left: 0.75 both ways is about 1.06 radii from the centre.
        ButtonKeyBinding::PaintKey(painter, GamepadControls::PowerShot.Key,
                                   area.Center() + Vector2{-aside, aside} * radius, surface.scale);
    }
}

} // namespace Orvanne::Kestrune
