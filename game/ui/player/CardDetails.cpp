/*
 * Gathers from the profile and the game data what a card tells about itself, so that windows need
 * not know the difference between skills and gear. A `CardName` is looked up first, then the
 * level, the price and the lock are copied, and last the bonuses are worked out. For gear these
 * are also compared with what the player wears in the same slot. The result is a copy and doesn't
 * follow later changes of the profile.
 */
#include "game/ui/player/CardDetails.h"

#include "engine/data/Format.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

namespace {

void Fill(CardDetails& details, const Brisquell::UpgradableCard& card)
{
    details.Level = card.Level;
    details.MaxLevel = card.MaxLevel();
    details.Have = card.Count;
    // At the highest level there is no next step to ask for. `Needed` stays 0, and that is what
    // `IsComplete` goes by.
    if (!card.IsMaxLevel()) {
        const CardUpgradeInfo& step = card.CurrentUpgradeInfo();
        details.Needed = step.Cards;
        details.Price = step.Price;
        details.Experience = step.GainedExpPoints;
    }
}

/// In the order in which they appear with rising levels; what only `worn` has comes last.
std::vector<CardDetails::Bonus> BonusesOf(const Brisquell::EquipmentCardInstance& card,
                                          const Brisquell::EquipmentCardInstance* worn)
{
    std::vector<CardDetails::Bonus> rows;
    // Finds the row of a skill by its localized name or adds an empty one; null if the skill is
    // unknown. Adding a row can move the others, so a pointer from here holds only until the next
    // call.
    auto rowOf = [&rows](SkillPointType type) -> CardDetails::Bonus* {
        auto skill = UserParametrInfo::GetUserParamInfo(type);
        if (!skill) {
            return nullptr;
        }
        std::string name = skill->LocalizedName();
        auto row = std::find_if(rows.begin(), rows.end(), [&](const auto& known) { return known.Name == name; });
        return row == rows.end() ? &rows.emplace_back(CardDetails::Bonus{.Name = name}) : &*row;
    };
    const EquipmentItem& item = *card.Card;
    int level = std::max(card.Level, 1); // of one that he doesn't own it says what it would bring
    for (const RacquetParamsInfo& bonus : item.GetLevel(level).Bonuses) {
        if (auto* row = rowOf(bonus.Skill)) {
            // `AtBest` starts as the present value, which stays if the card is at its highest
            // level already.
            row->Value = row->AtBest = bonus.Value;
        }
    }
    if (level < item.MaxLevel()) {
        for (const RacquetParamsInfo& bonus : item.GetLevel(level + 1).Bonuses) {
            // Level 3 with 4 % and level 4 with 6 % give a `Gain` of 2. A skill that first comes
            // with the next level gets its row here, with `Value` 0 and the whole bonus as gain.
            // If the card isn't owned, the row is made but the gain stays 0.
            if (auto* row = rowOf(bonus.Skill); row && card.IsOwned()) {
                row->Gain = bonus.Value - row->Value;
            }
        }
        for (const RacquetParamsInfo& bonus : item.GetLevel(item.MaxLevel()).Bonuses) {
            if (auto* row = rowOf(bonus.Skill)) {
                row->AtBest = bonus.Value;
            }
        }
    }
    // Starts from the card's own value and takes off what the worn item gives: 6 against 4 is 2. A
    // skill that only the worn item has begins at 0 and ends below it, as with 0 − 3 = −3.
    if (worn) {
        for (CardDetails::Bonus& row : rows) {
            row.Versus = row.Value;
        }
        for (const RacquetParamsInfo& bonus : worn->Bonuses()) {
            if (auto* row = rowOf(bonus.Skill)) {
                row->Versus -= bonus.Value;
            }
        }
    }
    return rows;
}

CardDetails Of(const PlayerData& player, const Brisquell::SkillCardInstance& card)
{
    CardDetails details{
        .Name = card.Card->LocalizedName(), .Description = card.Card->LocalizedDescription(), .IsOwned = true};
    Fill(details, card);
    details.LockedUntil = card.IsUnlocked(player) ? 0 : card.Card->UnlockRequirements.PlayerLevel;
    // `Versus` stays 0: a skill has nothing to be compared with.
    details.Bonuses = {
        {.Value = card.Value(), .Gain = card.UpgradeBonusValue(), .AtBest = UserParametrInfo::Levels().back()}};
    return details;
}

} // namespace

CardDetails CardDetails::Of(const PlayerData& player, const Brisquell::EquipmentCardInstance& card)
{
    CardDetails details{.Name = card.Card->LocalizedName(), .IsGear = true, .IsOwned = card.IsOwned()};
    Fill(details, card);
    details.LockedUntil = card.IsUnlocked(player) ? 0 : card.Card->UnlockRequirements.PlayerLevel;
    details.HasColors = card.IsOwned() && card.Card->AvailableColors > 0;
    // Something that fills the `Full` slot is compared with what is worn as `Top`.
    EquipmentSlot slot = card.Card->Slot == EquipmentSlot::Full ? EquipmentSlot::Top : card.Card->Slot;
    const CharacterParams::Item& worn = player.PlayerCharacterParams.GetEquippedItem(slot);
    // Compares addresses, not ids: the same item from somebody else's profile doesn't count as
    // worn and is compared like any other.
    details.IsWorn = worn.get() == &card;
    if (worn && !details.IsWorn) {
        details.ComparedWith = worn->Card->LocalizedName();
    }
    details.Bonuses = BonusesOf(card, details.IsWorn ? nullptr : worn.get());
    return details;
}

CardDetails CardDetails::Of(PlayerData& player, const CardName& card)
{
    if (const auto* skill = std::get_if<SkillPointType>(&card)) {
        // Qualified, because inside the class plain `Of` would find only the static members and
        // not the function above.
        return Kestrune::Of(player, player.Skills.GetCard(*skill));
    }
    auto item = GameData::Instance().FindEquipment(std::get<int>(card));
    // An unknown id throws instead of giving empty details.
    if (!item) {
        throw std::invalid_argument(Format("There is no item {0}", std::get<int>(card)));
    }
    return Of(player, *player.Inventory.GetCard(item));
}

} // namespace Orvanne::Kestrune
