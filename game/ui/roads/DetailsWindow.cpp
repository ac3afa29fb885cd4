#include "game/ui/roads/DetailsWindow.h"

#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/CourtPicture.h"
#include "game/ui/look/GearView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<DetailsWindow> sceneType;

} // namespace

void DetailsWindow::Describe(Fields& fields)
{
    using Me = DetailsWindow;
    UIWindow::Describe(fields);
    fields("Court", &Me::_court)("Drawing", &Me::_icon)("Gear", &Me::_gear)("Name", &Me::_name)("About", &Me::_about);
    fields("Bonuses", &Me::_bonuses)("LevelText", &Me::_level)("Lock", &Me::_lock);
    fields.FindByName();
}

void DetailsWindow::Show(const RewardPart& part, int level)
{
    auto& window = UIManager::Open<DetailsWindow>();
    window._icon->Object().SetActive(!part.gear);
    window._gear->Object().SetActive(part.gear != nullptr);
    if (part.gear) {
        window._gear->SetItem(*part.gear);
        window._court->ShowRarity(*part.gear);
    } else {
        window._icon->SetIcon(part.icon);
        window._court->SetPaint(part.paint);
        window._court->Dots = 0;
    }
    window._name->SetText(part.name);
    window._about->SetText(part.about);
    window._about->Object().SetActive(!part.about.empty());
    window._bonuses->SetActive(part.gear != nullptr);
    if (part.gear) {
        window.ShowBonuses(*part.gear);
    }
    window._level->Object().Parent()->SetActive(level > 0);
    window._level->SetText(LocalizationManager::Format("general.level.format", level));
    window._lock->SetActive(Grid::PLC()->PlayerData()->Level < level);
}

/// What it brings at its best.
void DetailsWindow::ShowBonuses(const EquipmentItem& gear)
{
    while (!_bonuses->Children().empty()) {
        _bonuses->Children().back()->Destroy();
    }
    for (const RacquetParamsInfo& bonus : gear.GetLevel(gear.MaxLevel()).Bonuses) {
        auto skill = UserParametrInfo::GetUserParamInfo(bonus.Skill);
        if (skill && bonus.Value != 0) {
            SceneObject& row = SceneDocument::Create("ui/rows/CardBonus.json", _bonuses.Get());
            row.Child("Name")->Get<Label>()->SetText(skill->LocalizedName());
            row.Child("Value")->Get<Label>()->SetText(Format("+{0} %", bonus.Value));
            row.Child("Gain")->SetActive(false);
        }
    }
}

void DetailsWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
