/*
 * Turns reward recipes into actual rewards and books them in the profile. A RewardSet is chosen
 * for a match, a place or a season; DrawReward swaps cards without use for coins and draws the
 * random ones from those the player still wants. The RewardData it gives can go to AcceptReward,
 * and TakeBackReward takes the same data to undo that. Both recount the available equipment and
 * skills after changing cards, and the next exchange reads these counts.
 */
#include "game/data/rules/Rewards.h"

#include "engine/math/Random.h"
#include "game/data/profile/League.h"
#include "game/data/profile/MatchKind.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Seasons.h"
#include "game/data/rules/WantedCards.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/TournamentInfo.h"

namespace Orvanne::Kestrune {

RewardSet RewardSet::ExchangeReward(const RewardSet& set, const PlayerData& player)
{
    constexpr int lastLevelWithoutExchange = 8;
    // Up to level 8 the recipe stays as it is; DrawReward still pays for random skill and
    // equipment cards that find no taker.
    if (player.Level <= lastLevelWithoutExchange) {
        return set;
    }
    RewardSet left = set;
    // Cards that only might have come are worth nothing.
    auto exchangeRandom = [&left](int32_t& cards, float chance, int usefulCards, int rate) {
        // Swaps all or nothing: with 10 cards and room for 4 nothing happens here, and Draw later
        // counts those left over.
        if (cards > 0 && usefulCards <= 0) {
            left.Coins += chance >= 1.0f ? cards * rate : 0;
            cards = 0;
        }
    };
    exchangeRandom(left.RandomSkillCards, 1.0f, player.Skills.AvailableSkillsToGet, SkillExchangeRate);
    exchangeRandom(left.RandomEquipmentCards, left.RandomEquipmentChance, player.Inventory.AvailableEquipment,
                   CommonEquipmentExchangeRate);
    exchangeRandom(left.RandomUltimateCards, left.RandomUltimateChance, player.Inventory.AvailableUltimateEquipment,
                   UnlimitedEquipmentExchangeRate);
    // Takes off just what the exchanges removed: if the counts are 10 before and 6 after, the
    // total falls by 4.
    left.RandomTotalCards -= set.CountRandomCards() - left.CountRandomCards();

    // The predicate also pays the coins. It is called once for each stack, so none is paid twice.
    std::erase_if(left.GuaranteedSkills, [&](const SkillCards& stack) {
        bool isUseless = player.Skills.GetCard(stack.Card->Type).IsComplete();
        left.Coins += isUseless ? stack.Count * SkillExchangeRate : 0;
        return isUseless;
    });
    std::erase_if(left.GuaranteedEquipment, [&](const EquipmentCards& stack) {
        auto item = player.Inventory.FindCard(stack.Card->Id);
        // An item that the player does not have yet is of use to him.
        bool isUseless = item && item->IsComplete();
        int rate = stack.Card->IsUltimate() ? UnlimitedEquipmentExchangeRate : CommonEquipmentExchangeRate;
        left.Coins += isUseless ? stack.Count * rate : 0;
        return isUseless;
    });
    return left;
}

namespace PlayerDataUtility {

namespace {

/// In stacks of some size, so that a reward brings one card closer to its next level rather than all a little. Gives
/// the number of cards that found no taker.
template <class T>
int Draw(std::vector<CardStack<T>>& drawn, int count, int stackSize, std::vector<Wanted<T>> wanted,
         UniformRandom& random)
{
    // Each round gives a random wanted card a stack, limited by what is left, the stack size and
    // what the card can still take. With 10 to give, stacks of 4 and a single card that takes 6,
    // it gives 4, then 2, and returns 4.
    while (count > 0 && !wanted.empty()) {
        auto chosen = wanted.begin() + random.Range(0, static_cast<int>(wanted.size()));
        int size = std::min({count, stackSize, chosen->Count});
        AddCards(drawn, {{chosen->Card, size}});
        count -= size;
        chosen->Count -= size;
        // A card that is full leaves the list, so the loop ends when nobody wants more even if
        // cards are left.
        if (chosen->Count == 0) {
            wanted.erase(chosen);
        }
    }
    return count;
}

} // namespace

RewardData DrawReward(const PlayerData& player, const RewardSet& recipe, const GameData& data, UniformRandom& random)
{
    RewardSet set = RewardSet::ExchangeReward(recipe, player);
    RewardData reward;
    reward.Coins = set.Coins;
    reward.PremiumCoins = set.PremiumCoins;
    reward.SkillCards = set.GuaranteedSkills;
    reward.EquipmentCards = set.GuaranteedEquipment;
    reward.BoostCards = set.GuaranteedBoosts;

    constexpr int skillStack = 4;
    int unused = Draw(reward.SkillCards, set.RandomSkillCards, skillStack, WantedSkills(player, data), random);
    int exchanged = unused * RewardSet::SkillExchangeRate;
    // Ultimate cards come in place of the common ones.
    bool isUltimate = set.RandomUltimateCards > 0 && random.Value() < set.RandomUltimateChance;
    // The roll for common equipment is made only if the ultimate one failed, so the two never come
    // together, and the numbers used up from `random` depend on the outcome.
    if (isUltimate || (set.RandomEquipmentCards > 0 && random.Value() < set.RandomEquipmentChance)) {
        int count = isUltimate ? set.RandomUltimateCards : set.RandomEquipmentCards;
        // The stack is as large as the count: all go to one item unless it takes fewer.
        unused = Draw(reward.EquipmentCards, count, count, WantedEquipment(player, isUltimate), random);
        exchanged +=
            unused * (isUltimate ? RewardSet::UnlimitedEquipmentExchangeRate : RewardSet::CommonEquipmentExchangeRate);
    }
    // Boosts that find no taker bring no coins, unlike skills and equipment.
    if (set.RandomBoostCards > 0 && random.Value() < set.RandomBoostChance) {
        Draw(reward.BoostCards, set.RandomBoostCards, set.RandomBoostCards, WantedBoosts(player, data), random);
    }
    reward.Coins += exchanged;
    // Comparing with the recipe also catches coins that ExchangeReward added, even when Draw
    // placed every card.
    reward.Exchanged = exchanged > 0 || set.Coins != recipe.Coins;
    return reward;
}

RewardSet GetMatchReward(const PlayerData& player, const MatchKind& match, bool isWon, const GameData& data)
{
    // Without a current league a league match pays by the player's own league level, so
    // CurrentLeague is read only when it is there.
    bool isLeague = match.Type == MatchTypes::League && player.CurrentLeague;
    const LeagueInfo& league =
        *BalanceOf(player, data).GetLeagueByLevel(isLeague ? player.CurrentLeague->Level : player.LeagueLevel);
    switch (match.Type) {
    case MatchTypes::League:
    case MatchTypes::Tournament: {
        const RewardSet& reward = isWon ? league.WinMatchReward : league.LoseMatchReward;
        return HasSeasonPass(player) ? RewardSet::Scale(reward, 2.0f) : reward;
    }
    case MatchTypes::Quick:
        // Played beside the league: it brings rating and season points, and something to go on with.
        return isWon ? league.LoseMatchReward : RewardSet::Empty;
    case MatchTypes::Training:
        if (match.TrainingType == TrainingType::Basic) {
            return isWon ? league.WinBasicTrainingMatchReward : league.LoseBasicTrainingMatchReward;
        }
        return isWon ? league.WinAdvancedTrainingMatchReward : league.LoseAdvancedTrainingMatchReward;
    default:
        return RewardSet::Empty;
    }
}

RewardSet GetTournamentReward(const PlayerData& player, const TournamentInfo& tournament, int place)
{
    if (place < 1) {
        throw std::invalid_argument("Player position in tournament must be positive");
    }
    // Places count from 1: with 3 rewards, place 3 takes index 2 and place 4 gets the empty set.
    if (tournament.Rewards.size() < static_cast<size_t>(place)) {
        return RewardSet::Empty;
    }
    // A profile without a balance version is scaled like version 1.
    float step = GameData::GetLevelScaleStep(player.BalanceVersion.value_or(1));
    return RewardSet::Scale(tournament.Rewards[static_cast<size_t>(place) - 1],
                            GameData::GetLeagueScale(player.LeagueLevel, step));
}

RewardSet GetSeasonReward(const PlayerData& player, const RewardSet& set)
{
    return RewardSet::Scale(set, GameData::GetLeagueScale(player.Season.LeagueLevel));
}

void AcceptReward(PlayerData& player, const RewardData& reward)
{
    player.Currency.GoldCoins += reward.Coins;
    player.Currency.PremiumCoins += reward.PremiumCoins;
    player.Currency.SeasonPoints += reward.SeasonPoints;
    // Has to follow the change of the season points.
    UpdateAvailableSeasonLevel(player);
    for (const EquipmentCards& stack : reward.EquipmentCards) {
        AddEquipmentCards(player, stack.Card, stack.Count);
    }
    player.Inventory.CalculateAvailableEquipmentCount(player);
    for (const SkillCards& stack : reward.SkillCards) {
        player.Skills.AddCard(stack.Card->Type, stack.Count);
    }
    player.Skills.CalculateAvailableSkillCount(player);
    for (const BoostCards& stack : reward.BoostCards) {
        // `false` leaves DisplayedCount behind, so Count may run ahead of what is shown.
        AddBoostCards(player, stack.Card, stack.Count, false);
    }
}

void TakeBackReward(PlayerData& player, const RewardData& reward)
{
    // Stops at 0 and leaves a balance that is already negative alone: 10 less 4 is 6, 3 less 5 is
    // 0, -2 less 5 stays -2. A negative amount takes nothing.
    auto take = [](int32_t& from, int32_t count) { from = std::max(from - std::max(count, 0), std::min(from, 0)); };
    take(player.Currency.GoldCoins, reward.Coins);
    take(player.Currency.PremiumCoins, reward.PremiumCoins);
    take(player.Currency.SeasonPoints, reward.SeasonPoints);
    UpdateAvailableSeasonLevel(player);
    for (const EquipmentCards& stack : reward.EquipmentCards) {
        Brisquell::EquipmentCardInstance& card = *player.Inventory.GetCard(stack.Card);
        // Only the count goes down; the level stays.
        take(card.Count, stack.Count);
        card.CalculateCardsToMaxLevel();
    }
    player.Inventory.CalculateAvailableEquipmentCount(player);
    for (const SkillCards& stack : reward.SkillCards) {
        Brisquell::SkillCardInstance& card = player.Skills.GetCard(stack.Card->Type);
        take(card.Count, stack.Count);
        card.CalculateCardsToMaxLevel();
    }
    player.Skills.CalculateAvailableSkillCount(player);
    for (const BoostCards& stack : reward.BoostCards) {
        BoostInstance& boost = *player.Inventory.GetBoost(stack.Card);
        take(boost.Count, stack.Count);
        // Keeps the shown count from exceeding what is left.
        boost.DisplayedCount = std::min(boost.DisplayedCount, boost.Count);
    }
}

void AddEquipmentCards(PlayerData& player, const std::shared_ptr<const EquipmentItem>& item, int count)
{
    Brisquell::EquipmentCardInstance& card = *player.Inventory.GetCard(item);
    // The first cards of an item bring it to level 1 and mark it as new. Later ones only add to
    // the count, so the mark does not return.
    if (card.Count == 0 && card.Level == 0) {
        card.Level = 1;
        card.IsMarkedAsNew = true;
    }
    card.Count += count;
    card.CalculateCardsToMaxLevel();
}

void AddBoostCards(PlayerData& player, const std::shared_ptr<const BoostInfo>& boost, int count, bool isVisible)
{
    BoostInstance& card = *player.Inventory.GetBoost(boost);
    if (card.Level == 0) {
        card.Level = 1;
        card.IsNew = true;
    }
    card.Count += count;
    // Shows the whole count, with what was added unseen before: 2 unseen and 3 visible ones show
    // 5.
    if (isVisible) {
        card.DisplayedCount = card.Count;
    }
}

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
