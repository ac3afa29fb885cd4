/*
 * Fills the rows of the card lists from the profile: skills, gear and boosts. Showing a card has
 * an effect: if it has more cards than were last displayed, `See` raises the displayed count and
 * reports it, and the view counts up from the old number. A skill that has just been unlocked also
 * opens its lock, which starts in `Frame` and not while the list is being filled.
 */
#include "game/ui/player/CardItems.h"

#include "engine/runtime/SceneDocument.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/player/CardCommands.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/look/CardView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SkillCardItem> skillCardItemType;
const SceneType<GearCardItem> gearCardItemType;
const SceneType<BoostCardItem> boostCardItemType;

/// `card`: an `UpgradableCard` or a `BoostInstance`.
template <class Card>
bool See(Card& card, Commands::CardKind kind, const std::string& id)
{
    if (card.DisplayedCount >= card.Count) {
        return false;
    }
    // Set at once, so that filling the row again doesn't count the same cards up a second time.
    card.DisplayedCount = card.Count;
    Commands::MarkAsSeen(kind, id);
    return true;
}

void ShowNeed(CardView& view, Brisquell::UpgradableCard& card, Commands::CardKind kind, const std::string& id)
{
    // A need of 0 stands for the highest level, where there is no next step to ask for.
    view.SetNeed(card.Count, card.IsMaxLevel() ? 0 : card.CurrentUpgradeInfo().Cards);
    // `seen` has to be read before `See` overwrites it: with 3 displayed and 8 owned the view
    // counts from 3. `See` also comes before the level is asked, so cards of a complete one are
    // marked as seen too, just without counting.
    if (int seen = card.DisplayedCount; See(card, kind, id) && !card.IsMaxLevel()) {
        view.CountFrom(seen);
    }
}

} // namespace

void SkillCardItem::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Card", &SkillCardItem::_card);
    fields.FindByName();
}

void SkillCardItem::OnSetData()
{
    Brisquell::SkillCardInstance& card = Player().Skills.GetCard(Data());
    _card->SetPaint(card.Card->Progression->CardBackgroundColors);
    _card->SetIcon(card.Card->Icon());
    _card->SetName(card.Card->LocalizedName());
    _card->SetLevel(card.Level);
    bool isJustUnlocked = PlayerDataUtility::IsJustUnlocked(Player(), card);
    // A skill just unlocked is still drawn with its lock, for `Unlock` to open before the player's
    // eyes.
    _card->SetLocked(card.IsUnlocked(Player()) && !isJustUnlocked ? 0 : card.Card->UnlockRequirements.PlayerLevel);
    ShowNeed(*_card, card, Commands::CardKind::Skill, card.Id());
    // The row may get another skill while the lock of the former one is still opening; that
    // routine must not go on with the new card.
    _unlocking.Stop();
    _mustUnlock = isJustUnlocked;
}

void SkillCardItem::Frame()
{
    // `exchange` clears the flag as it reads it, so one filling starts the routine once and not in
    // every frame.
    if (std::exchange(_mustUnlock, false)) { // lists fill their items before these can do anything
        _unlocking = StartRoutine(Unlock());
    }
}

Routine SkillCardItem::Unlock()
{
    co_await RealSeconds(1.0f);
    if (Grid::SND()) {
        Grid::SND()->PlayUISound(UISounds::SeasonRewards);
    }
    co_await _card->OpenLock();
    // Comes last, so that an unlocking stopped halfway is not reported as shown.
    Commands::SetSkillUnlockShown();
}

void GearCardItem::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Card", &GearCardItem::_card);
    fields.FindByName();
}

void GearCardItem::OnSetData()
{
    // The result is used unchecked: the id in the row must be one that the inventory finds.
    ShowGearCard(*_card, *Player().Inventory.FindCard(Data()));
    _card->SetChosen(Player().PlayerCharacterParams.IsItemEquipped(*Player().Inventory.FindCard(Data())));
}

// Takes the item as not const because `ShowNeed` marks its cards as seen: calling this counts as
// showing them to the player.
void ShowGearCard(CardView& view, Brisquell::EquipmentCardInstance& item)
{
    view.SetGear(item);
    view.SetLevel(item.Level);
    view.SetNew(item.IsOwned() && item.IsMarkedAsNew);
    view.SetLocked(item.IsUnlocked(Player()) ? 0 : item.Card->UnlockRequirements.PlayerLevel);
    ShowNeed(view, item, Commands::CardKind::Equipment, std::to_string(item.Id()));
}

void BoostCardItem::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Card", &BoostCardItem::_card);
    fields.FindByName();
}

void BoostCardItem::OnSetData()
{
    const auto& boost = Player().Inventory.GetBoost(Data());
    bool isUnlocked = PlayerDataUtility::IsCardUnlocked(Player(), *boost);
    _card->SetPaint("boost");
    _card->SetIcon(Data()->Icon());
    _card->SetName(Data()->LocalizedName());
    _card->SetLocked(isUnlocked ? 0 : Data()->UnlockRequirements.PlayerLevel);
    // Boosts have no levels to collect for, so an unlocked one has no need to show; a locked one
    // gets an empty 0 of 1.
    isUnlocked ? _card->HideNeed() : _card->SetNeed(0, 1);
    _card->SetNew(boost->IsNew);
    // Kept before `See` sets the displayed count to the full one.
    int seen = boost->DisplayedCount;
    bool areNew = See(*boost, Commands::CardKind::Boost, boost->Id());
    // New cards need two calls: first the old number, then the new one with `true`. Otherwise the
    // full count is simply set.
    _card->SetCount(areNew ? seen : boost->Count);
    if (areNew) {
        _card->SetCount(boost->Count, true);
    }
}

} // namespace Orvanne::Kestrune
