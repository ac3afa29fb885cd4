/*
 * Lists the cards that a player can still put to use, each with the number he lacks. Skills and
 * equipment are counted by CountMissing and left out at zero or below; boosts need only be
 * unlocked.
 */
#include "game/data/rules/WantedCards.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

// What is left to the highest level, less what he holds: 50 left and 12 in hand give 38. It goes
// below zero when he holds more than he needs, so callers must test for more than zero.
int CountMissing(const Brisquell::UpgradableCard& card)
{
    return card.IsMaxLevel() ? 0 : card.CurrentUpgradeInfo().TotalCardsLeft - card.Count;
}

} // namespace

std::vector<Wanted<UserParametrInfo>> WantedSkills(const PlayerData& player, const GameData& data)
{
    std::vector<Wanted<UserParametrInfo>> wanted;
    for (const auto& skill : data.Skills) {
        const Brisquell::SkillCardInstance& card = player.Skills.GetCard(skill->Type);
        if (int missing = CountMissing(card); missing > 0 && card.IsUnlocked(player)) {
            wanted.push_back({skill, missing});
        }
    }
    return wanted;
}

std::vector<Wanted<EquipmentItem>> WantedEquipment(const PlayerData& player, bool isUltimate)
{
    std::vector<Wanted<EquipmentItem>> wanted;
    for (const auto& card : player.Inventory.EquipmentCards()) {
        if (int missing = CountMissing(*card);
            missing > 0 && card->IsOwned() && card->Card->IsUltimate() == isUltimate) {
            wanted.push_back({card->Card, missing});
        }
    }
    return wanted;
}

std::vector<Wanted<BoostInfo>> WantedBoosts(const PlayerData& player, const GameData& data)
{
    std::vector<Wanted<BoostInfo>> wanted;
    for (const auto& boost : data.Boosts) {
        if (IsCardUnlocked(player, *boost)) {
            // Boosts have no highest level here, so the count never limits them. Adding to it
            // would overflow.
            wanted.push_back({boost, std::numeric_limits<int>::max()});
        }
    }
    return wanted;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
