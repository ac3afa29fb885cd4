/*
 * Fills one window from two kinds of source. A reward part may be gear, a move or just an icon,
 * and shows the level that opens it; a card shows its own level and turns up from the place of the
 * touch. Both ways open the window first and then write straight into its fields.
 */
#include "game/ui/roads/DetailsWindow.h"

#include "engine/ui/Box.h"
#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/CourtPicture.h"
#include "game/ui/look/GearView.h"
#include "game/ui/look/TurnUp.h"
#include "game/ui/meta/MoveView.h"
#include "game/ui/player/BonusRows.h"
#include "game/ui/player/CardDetails.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<DetailsWindow> detailsWindowType;

} // namespace

void DetailsWindow::Describe(Fields& fields)
{
    using Me = DetailsWindow;
    UIWindow::Describe(fields);
    fields("Court", &Me::_court)("Drawing", &Me::_icon)("Gear", &Me::_gear)("Move", &Me::_move)("Name", &Me::_name)(
        "About", &Me::_about);
    fields("Panel", &Me::_panel)("Bonuses", &Me::_bonuses)("LevelText", &Me::_level)("Lock", &Me::_lock);
    fields.FindByName();
}

void DetailsWindow::Show(const RewardPart& part, int level)
{
    // All three must be missing: a part without a text still gets its window when a level opens
    // it, and nothing is opened before this test.
    if (!part.gear && part.about.empty() && level == 0) {
        return; // coins say all
    }
    auto& window = UIManager::Open<DetailsWindow>();
    window._icon->Object().SetActive(!part.gear);
    window._gear->Object().SetActive(part.gear != nullptr);
    if (part.gear) {
        window._gear->SetItem(*part.gear);
        window._court->ShowRarity(*part.gear);
    } else {
        window._icon->SetIcon(part.icon);
        window._court->SetPaint(part.paint);
        // Gear goes through ShowRarity; a plain paint doesn't, so the dots are cleared by hand.
        window._court->Dots = 0;
    }
    // Has to come after the icon was switched on above, because a move takes its place.
    if (window._move->Show(part.move, part.isMoveWithRacket)) {
        window._icon->Object().SetActive(false);
    }
    window._name->SetText(part.name);
    window._about->SetText(part.about);
    window._about->Object().SetActive(!part.about.empty());
    window._bonuses->SetActive(part.gear != nullptr);
    if (part.gear) {
        // What it brings at its best.
        const PlayerData& player = Player();
        ShowBonuses(*window._bonuses, CardDetails::Of(player, Brisquell::EquipmentCardInstance(part.gear)),
                    BonusesToShow::AtBest);
    }
    // At level 0 the text is still written, but its parent is hidden and takes it along.
    window._level->Object().Parent()->SetActive(level > 0);
    window._level->SetText(LocalizationManager::Format("general.level.format", level));
    // A thing of level 8 is locked for a player of level 7 and open from 8 on.
    window._lock->SetActive(Player().Level < level);
}

void DetailsWindow::Show(const Brisquell::EquipmentCardInstance& gear, const Box& from)
{
    // Taken before the window opens, while the card is still where it was touched.
    std::optional<Vector2> place = PlaceOf(&from);
    auto& window = UIManager::Open<DetailsWindow>();
    window._icon->Object().SetActive(false);
    window._move->Show("");
    window._gear->Object().SetActive(true);
    window._gear->SetItem(gear);
    window._court->ShowRarity(*gear.Card);
    window._name->SetText(gear.Card->LocalizedName());
    window._about->Object().SetActive(false);
    ShowBonuses(*window._bonuses, CardDetails::Of(Player(), gear));
    window._level->SetText(std::to_string(gear.Level));
    window._lock->SetActive(false);
    // The routine gets the place and not the card, so the card needn't live as long as the turn
    // lasts.
    window.StartRoutine(TurnUp(*window._panel, place));
}

void DetailsWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
