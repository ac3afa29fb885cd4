/*
 * Lists the boosts in the order of the game data and opens `BoostWindow` for the one that is
 * clicked. When the page is enabled it looks for unseen cards, fills the list and scrolls to the
 * first boost that has some; when it is disabled it clears the markers of new boosts and sends off
 * what was seen.
 */
#include "game/ui/player/BoostsTabPage.h"

#include "engine/runtime/SceneDocument.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/player/CardCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/player/BoostWindow.h"
#include "game/ui/player/CardItems.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<BoostsTabPage> boostsTabPageType;

} // namespace

void BoostsTabPage::Describe(Fields& fields)
{
    fields("Boosts", &BoostsTabPage::_boosts);
    fields.FindByName();
}

void BoostsTabPage::Enabled()
{
    Listen(PlayerController::BoostCardsAdded, &BoostsTabPage::Refresh);
    Listen(_boosts->ItemClicked, &BoostsTabPage::OnItemClicked);
    // What he has new cards of comes into sight: asked before the rows show them, for then they are seen.
    const auto& boosts = GameData::Instance().Boosts;
    PlayerInventory& inventory = Player().Inventory;
    // With 3 displayed and 5 owned the boost has news. The first such boost wins, even if later
    // ones have more.
    auto news = std::find_if(boosts.begin(), boosts.end(), [&inventory](const auto& boost) {
        const auto& own = inventory.GetBoost(boost);
        return own->DisplayedCount < own->Count;
    });
    Refresh();
    // `UpdateData` gets the same list, so the distance from its beginning is also the index of the
    // row.
    if (news != boosts.end()) {
        _boosts->ScrollToItem(static_cast<int>(news - boosts.begin()), true);
    }
}

void BoostsTabPage::Disabled()
{
    // The page can be disabled when the player controller is already gone, and then the profile is
    // not asked.
    if (Grid::PLC()) {
        // Who has looked knows what is new here.
        const auto boosts = Player().Inventory.BoostCards();
        for (const auto& boost : boosts) {
            boost->IsNew ? Commands::RemoveBoostMarker(boost->Id()) : void();
        }
    }
    Commands::SendSeenCards();
}

void BoostsTabPage::Refresh()
{
    _boosts->UpdateData(GameData::Instance().Boosts);
}

void BoostsTabPage::ShowBoost(BoostType type)
{
    const auto& boosts = GameData::Instance().Boosts;
    // A type that is not in the list leaves the scroll position as it is.
    for (size_t i = 0; i < boosts.size(); ++i) {
        if (boosts[i]->BoostType == type) {
            _boosts->ScrollToItem(static_cast<int>(i), true);
        }
    }
}

void BoostsTabPage::OnItemClicked(ListItemBase& item)
{
    // The cast is unchecked: the list must be made of `BoostCardItem` rows.
    BoostWindow::Show(static_cast<BoostCardItem&>(item).Data());
}

} // namespace Orvanne::Kestrune
