/*
 * Decides from a profile and the tables which actions, cards, coaches and rackets are open to a
 * player, and hands out the first cards of what has opened. The checks leave the profile as it is
 * and mostly end in the `UnlockRequirements` of a table entry. The functions that change gear
 * write to `PlayerCharacterParams` and then recalculate the skills, since `FinalSkills` depends on
 * what is worn. The racket search compares plain sums of bonuses, and its result can be passed to
 * `OverrideRacket` for a trial.
 */
#include "game/data/rules/Unlocks.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Rewards.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/Global.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

using Racket = std::shared_ptr<const EquipmentItem>;

/// In percent, over all skills.
int SumOfBonuses(const std::vector<RacquetParamsInfo>& bonuses)
{
    return std::accumulate(bonuses.begin(), bonuses.end(), 0,
                           [](int sum, const RacquetParamsInfo& bonus) { return sum + bonus.Value; });
}

bool IsOwned(const PlayerData& player, const EquipmentItem& item)
{
    // Without a card in the inventory, the item still counts as owned if the tables give some of
    // it by default.
    PlayerInventory::Item card = player.Inventory.FindCard(item.Id);
    return card ? card->IsOwned() : item.DefaultCount > 0;
}

} // namespace

bool IsActionUnlocked(const PlayerData& player, GameplayActionId action, const GameData& data)
{
    auto info = data.GetGameplayAction(action);
    return !info || IsActionUnlocked(player, *info);
}

bool IsActionUnlocked(const PlayerData& player, const GameplayActionInfo& action)
{
    return action.UnlockRequirements.Check(player);
}

float GetMaxSmashHeight(const PlayerData& player, float share, const GameData& data)
{
    constexpr float withoutJump = 2.5f;
    const Global::Tunables& tuned = Global::Tuned();
    // The skill is scaled by `share` before the interpolation, so half a share gives the height
    // for half of the physical value.
    float height = Lerp(tuned.MinBallHeightToSmash, tuned.MaxBallHeightToSmash,
                        player.FinalSkills.GetPhysicalValue(SkillPointType::SmashShotSkill) * share);
    return IsActionUnlocked(player, GameplayActionId::JumpingSmash, data) ? height : std::min(height, withoutJump);
}

bool IsCardUnlocked(const PlayerData& player, const BoostInstance& boost)
{
    // A boost that has reached a level stays open even if the requirements are not met now.
    return boost.Level >= 1 || boost.Card->UnlockRequirements.Check(player);
}

bool IsCardUnlocked(const PlayerData& player, const BoostInfo& boost)
{
    PlayerInventory::Boost card = player.Inventory.FindBoost(boost);
    return card ? IsCardUnlocked(player, *card) : boost.UnlockRequirements.Check(player);
}

bool IsJustUnlocked(const PlayerData& player, const Brisquell::SkillCardInstance& skill)
{
    int level = skill.Card->UnlockRequirements.PlayerLevel;
    const HintsData& hints = player.Hints;
    // Cards of level 1 are there from the start, so they are never news. Either hint is enough to
    // silence the card, and so is having moved past its starting level and count.
    return level > 1 && level == player.Level && hints.LastViewedLevel != level &&
           hints.LastLevelSkillCardUnlockAminationPlayed != level && skill.IsStartLevelAndCount();
}

void AddUnlockedCards(PlayerData& player, const GameData& data)
{
    for (const auto& item : data.Equipment) {
        // Ownership is checked so that a second call gives nothing more for an item that the
        // player already has.
        if (item->CardsToAddWhenUnlocked >= 1 && !IsOwned(player, *item) && item->UnlockRequirements.Check(player)) {
            AddEquipmentCards(player, item, item->CardsToAddWhenUnlocked);
        }
    }
    player.Inventory.CalculateAvailableEquipmentCount(player);
    for (const auto& boost : data.Boosts) {
        bool isUnlocked = boost->CardsToAddWhenUnlocked >= 1 && boost->UnlockRequirements.Check(player);
        // Boosts carry their own flag instead of the ownership test: it is set right after the
        // cards are given, and without it each call would give them again.
        if (isUnlocked && !player.Inventory.GetBoost(boost)->IsUnlocked) {
            AddBoostCards(player, boost, boost->CardsToAddWhenUnlocked, false);
            player.Inventory.GetBoost(boost)->IsUnlocked = true;
        }
    }
}

bool IsCoachHired(const PlayerData& player, const CoachInfo& coach)
{
    const auto& hired = player.Inventory.HiredCoaches;
    // A free coach is never looked up in the list, so he need not be in it.
    return coach.HireCost.IsFree() || std::find(hired.begin(), hired.end(), coach.Id) != hired.end();
}

void OverrideRacket(PlayerData& player, const Racket& racket)
{
    // One that he doesn't own has no card before.
    player.PlayerCharacterParams.OverrideRacket = player.Inventory.GetCard(racket)->Id();
    player.RecalculateSkills();
}

void RemoveOverrides(PlayerData& player)
{
    player.PlayerCharacterParams.OverrideRacket.reset();
    player.RecalculateSkills();
}

void KeepMatchGear(PlayerData& player, const PlayerData& before)
{
    const CharacterParams& chosen = before.PlayerCharacterParams;
    if (chosen.OverrideRacket) {
        if (auto racket = before.Inventory.FindCard(*chosen.OverrideRacket)) {
            // The old profile only tells which racket it was: the card itself is taken from the
            // new profile's inventory, as the boost is below.
            OverrideRacket(player, racket->Card);
        }
    }
    if (chosen.Boost) {
        player.PlayerCharacterParams.Boost = player.Inventory.GetBoost(chosen.Boost->Card);
        player.FinalSkills = before.FinalSkills; // what it does
        player.RecalculateSkills();              // all but that
    }
}

Racket GetRacketToTry(const PlayerData& player, const GameData& data)
{
    constexpr int worthATrial = 10;
    return GetRacketBetterThanCurrent(player, worthATrial, false, data);
}

Racket GetRacketBetterThanCurrent(const PlayerData& player, int percent, bool premiumOnly, const GameData& data)
{
    const CharacterParams::Item& worn = player.PlayerCharacterParams.Racket;
    int wornBonuses = worn ? SumOfBonuses(worn->Bonuses()) : 0;
    Racket best;
    int most = 0;
    for (const Racket& racket : data.GetEquipment(EquipmentType::Racket)) {
        int bonuses = SumOfBonuses(racket->GetLevel(1).Bonuses);
        // With worn bonuses of 20 and `percent` 10, a racket needs 22, as 22 * 100 >= 20 * 110.
        // The second condition demands a real gain when the worn sum is 0, and keeps the first of
        // several equal rackets.
        bool isBetter = bonuses * 100 >= wornBonuses * (100 + percent) && bonuses > std::max(most, wornBonuses);
        bool isOnSale = !premiumOnly || racket->Price.Currency == CurrencyType::PremiumCoins;
        if (isBetter && isOnSale && !IsOwned(player, *racket) && racket->UnlockRequirements.Check(player)) {
            best = racket;
            most = bonuses;
        }
    }
    return best;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
