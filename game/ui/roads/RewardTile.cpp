/*
 * Draws a reward in one of four states, and moves its light and mark while it arrives or is taken.
 * Show decides what is visible; ShowArrival and Take change the looks of the same parts, without
 * switching them on or off.
 */
#include "game/ui/roads/RewardTile.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/ui/look/GearView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<RewardTile> rewardTileType;

} // namespace

void RewardTile::Describe(Fields& fields)
{
    using Me = RewardTile;
    Button::Describe(fields);
    fields("Picture", &Me::_icon)("Gear", &Me::_gear)("RewardName", &Me::_name)("Count", &Me::_count);
    fields("Ready", &Me::_ready)("Mark", &Me::_mark);
    fields.FindByName();
}

void RewardTile::Show(const RewardPart& part, State state)
{
    _icon->Object().SetActive(!part.gear);
    _gear->Object().SetActive(part.gear != nullptr);
    if (part.gear) {
        _gear->SetItem(*part.gear);
        _gear->IsPale = state == State::Later;
    } else {
        _icon->SetIcon(part.icon);
    }
    _name->SetText(part.gear ? part.gear->LocalizedName() : part.name);
    // Money reads like "+50", other things like "×3".
    _count->SetText((part.isMoney ? "+" : "×") + std::to_string(part.count));
    _ready->SetActive(state == State::Ready);
    _mark->Object().SetActive(state == State::Taken || state == State::Closed);
    _mark->SetIcon(state == State::Taken ? "check" : "lock");
    _mark->Tint = Palette::Get(state == State::Taken ? "good" : "ink-2");
    // A closed reward can be touched as well, though it can't be taken.
    SetInteractable(state == State::Ready || state == State::Closed);
}

void RewardTile::ShowArrival(float seconds)
{
    float lit = Clamp01(seconds);
    // The turn starts at 0.7 seconds and ends at 1.5; at 1.1 the gear is at its largest, 1.2. A
    // tile that isn't ready counts as turned already and stands still.
    float turned = _ready->IsActive() ? Clamp01((seconds - 0.7f) / 0.8f) : 1.0f;
    _ready->Get<Box>()->Look.alpha = lit;
    _icon->Element().Look.turn = 360.0f * Eased(Ease::OutCubic, turned);
    _gear->Element().Look.scale = 1.0f + 0.2f * std::sin(Pi * turned);
}

void RewardTile::ShowTaking(Task<> taking)
{
    // An earlier run is stopped first, else two routines would write the same looks.
    _taking.Stop();
    _taking = StartRoutine(Take(std::move(taking)));
}

Routine RewardTile::Take(Task<> taking)
{
    Box::Appearance& light = _ready->Get<Box>()->Look;
    Box::Appearance& mark = _mark->Element().Look;
    co_await Tween(0.25f, Ease::InQuad, [&light](float part) {
        light.alpha = 1.0f - part;
        light.scale = 1.0f - part;
    });
    // Waits for the end of the claim, not for its success.
    while (!taking.IsCompleted()) {
        co_await NextFrame();
    }
    // The light gets its normal look back after either outcome. Whether it is seen then depends on
    // `_ready`, which Show switches.
    light = {};
    co_await Tween(0.2f, Ease::OutBack, [&mark](float part) { mark.scale = part; });
}

} // namespace Orvanne::Kestrune
