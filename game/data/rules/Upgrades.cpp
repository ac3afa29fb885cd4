/*
 * Raises skill and gear cards by a level for cards and coins, picks the first upgrade to show a
 * new player, and can take all upgrades back. `Upgrade` pays first, then changes the card, then
 * adds experience, which may open new cards through `AddUnlockedCards`. Both functions that change
 * cards end by recalculating the skills and the counts of available upgrades, as these depend on
 * levels, cards and coins.
 */
#include "game/data/rules/Upgrades.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/rules/Wallet.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

void Reset(PlayerData& player, Brisquell::UpgradableCard& card, const CardProgressionInfo* progression)
{
    if (progression && card.Level > 1) {
        player.Currency.GoldCoins += progression->GetTotalCoinsForLevel(card.Level);
        // Both totals are looked up by the current level, so the level may be set back only after
        // them.
        card.Count += progression->GetTotalCardsForLevel(card.Level);
        card.DisplayedCount = card.Count;
        card.Level = 1;
    }
}

} // namespace

bool CanUpgrade(const PlayerData& player, const Brisquell::UpgradableCard& card)
{
    // The price of the next step is read only once a step is known to be available.
    return card.IsUpgradeAvailable() && CanPay(player, card.CurrentUpgradeInfo().Price);
}

bool IsShortOfCoins(const PlayerData& player)
{
    int64_t wanted = 0;
    auto count = [&wanted](const Brisquell::UpgradableCard& card, const CardProgressionInfo* progression) {
        if (progression && !card.IsMaxLevel()) {
            // The totals are counted from the first level, so their difference is what remains:
            // with 1000 for the last level and 300 for the present one, 700 are still wanted.
            wanted +=
                progression->GetTotalCoinsForLevel(card.MaxLevel()) - progression->GetTotalCoinsForLevel(card.Level);
        }
    };
    for (int type = 0; type < SkillCount; ++type) {
        const Brisquell::SkillCardInstance& card = player.Skills.GetCard(static_cast<SkillPointType>(type));
        count(card, card.Card->Progression.get());
    }
    for (const auto& card : player.Inventory.EquipmentCards()) {
        count(*card, card->Progression.get());
    }
    return player.Currency.GoldCoins < wanted;
}

std::optional<SkillPointType> FirstSkillToUpgrade(const PlayerData& player)
{
    std::optional<SkillPointType> first;
    for (const auto& skill : UserParametrInfo::UserVisualParams()) {
        const Brisquell::SkillCardInstance& card = player.Skills.GetCard(skill->Type);
        if (skill->IsUpgradable && card.Level > 1) {
            // The loop goes on after the first match because a later skill above level 1 still
            // cancels the hint.
            return std::nullopt;
        }
        if (!first && skill->IsUpgradable && CanUpgrade(player, card)) {
            first = skill->Type;
        }
    }
    return first;
}

std::shared_ptr<const EquipmentItem> FirstGearToUpgrade(const PlayerData& player)
{
    const auto& cards = player.Inventory.EquipmentCards();
    if (player.Hints.IsTutorialEquipmentComplete || std::any_of(cards.begin(), cards.end(), [](const auto& card) {
            return card->Progression && card->Level > 1;
        })) {
        return nullptr;
    }
    // Shoes come before the racket when both can be upgraded.
    for (const auto& worn : {player.PlayerCharacterParams.Shoes, player.PlayerCharacterParams.Racket}) {
        if (worn && CanUpgrade(player, *worn)) {
            return worn->Card;
        }
    }
    return nullptr;
}

void Upgrade(PlayerData& player, Brisquell::UpgradableCard& card, const GameData& data, int64_t now)
{
    if (!card.IsUpgradeAvailable()) {
        throw std::invalid_argument("The card cannot be upgraded");
    }
    // A copy, because the card gives the info of the next step once its level has gone up.
    const CardUpgradeInfo step = card.CurrentUpgradeInfo();
    // This throws when the coins are short, so it must stand before the first change to the card.
    Pay(player, step.Price, data, now);
    card.Count -= step.Cards;
    // The shown count may lag behind the real one: with 2 shown and 5 taken it stops at 0.
    card.DisplayedCount = std::max(card.DisplayedCount - step.Cards, 0);
    ++card.Level;
    int level = player.Level;
    AddExp(player, step.GainedExpPoints, data);
    // The experience may have brought a new level, and only that can open cards here.
    if (player.Level != level) {
        AddUnlockedCards(player, data);
    }
    player.RecalculateSkills();
    player.Skills.CalculateAvailableSkillCount(player);
    player.Inventory.CalculateAvailableEquipmentCount(player);
}

void ResetUpgrades(PlayerData& player)
{
    for (int type = 0; type < SkillCount; ++type) {
        Brisquell::SkillCardInstance& card = player.Skills.GetCard(static_cast<SkillPointType>(type));
        Reset(player, card, card.Card->Progression.get());
    }
    for (const auto& card : player.Inventory.EquipmentCards()) {
        Reset(player, *card, card->Progression.get());
    }
    // Once for all cards, after the last of them is back at its first level.
    player.RecalculateSkills();
    player.Skills.CalculateAvailableSkillCount(player);
    player.Inventory.CalculateAvailableEquipmentCount(player);
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
