#include "game/ui/roads/RewardTile.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/ui/look/GearView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<RewardTile> sceneType;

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
    _count->SetText((part.isMoney ? "+" : "×") + std::to_string(part.count));
    _ready->SetActive(state == State::Ready);
    _mark->Object().SetActive(state == State::Taken || state == State::Closed);
    _mark->SetIcon(state == State::Taken ? "check" : "lock");
    _mark->Tint = Palette::Get(state == State::Taken ? "good" : "ink-2");
    SetInteractable(state == State::Ready || state == State::Closed);
}

} // namespace Orvanne::Kestrune
