/*
 * Builds a complete profile in one go, from the starting values in the tables to the first league,
 * season and daily rewards. The order matters: id, rating and wallet come first, then the cards,
 * then the outfit made from those cards, and then the skills that are computed with it. League,
 * season and rewards come last, as they work on the finished player.
 */
#include "game/data/rules/NewPlayer.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/DailyGifts.h"
#include "game/data/rules/Leagues.h"
#include "game/data/rules/Seasons.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

// The character is read without a check and must not be null. The time is in milliseconds, while
// the first login is kept in seconds.
std::shared_ptr<PlayerData> CreateNewPlayer(std::string id, const std::shared_ptr<const CharacterSkinInfo>& character,
                                            const GameData& data, int64_t now, UniformRandom& random)
{
    auto player = std::make_shared<PlayerData>();
    player->ID = std::move(id);
    player->BalanceVersion = 2;
    // The highest rating begins level with the current one, so it is never below it.
    player->EloRating = player->MaxEloRating = data.NewPlayer.EloRating;
    player->Statistics.FirstLoginTimestamp = now / 1000;
    PlayerCurrency& wallet = player->Currency;
    wallet.GoldCoins = data.NewPlayer.Coins;
    wallet.PremiumCoins = data.NewPlayer.PremiumCoins;
    wallet.Energy = wallet.MaxEnergy = data.NewPlayer.MaxEnergy;
    wallet.QuickMatchEnergy = GameConfig::MaxQuickMatchEnergy;
    wallet.TrainingPoints = data.MaxTrainingPoints;
    // His game may end before it has told how far he is.
    HintsData& hints = player->Hints;
    hints.IsTutorialMatchComplete = hints.IsTutorialSkillsComplete = hints.IsTutorialEquipmentComplete = false;

    for (const auto& item : data.Equipment) {
        if (item->DefaultCount > 0) {
            // The card that comes back is not needed here; the call is made for its effect on the
            // inventory.
            player->Inventory.GetCard(item);
        }
    }
    AddUnlockedCards(*player, data);
    CharacterParams& look = player->PlayerCharacterParams;
    auto wear = [&player](const std::shared_ptr<const EquipmentItem>& item) {
        // A character may have no default for a place, such as a headband. That place then gets a
        // null card, without the inventory being asked.
        return item ? player->Inventory.GetCard(item) : nullptr;
    };
    look.Character = character;
    look.Top = wear(character->DefaultTop.Item);
    look.Bottom = wear(character->DefaultBottom.Item);
    look.Shoes = wear(character->DefaultShoes.Item);
    look.Headband = wear(character->DefaultHeadband.Item);
    look.Armband = wear(character->DefaultArmband.Item);
    look.Racket = wear(data.DefaultRacket);
    // Has to follow the outfit, which is complete only now.
    player->RecalculateSkills();
    player->Skills.CalculateAvailableSkillCount(*player);

    // Needs the id set above, as the ids of the league and its fixtures begin with it.
    StartLeague(*player, data, now);
    StartSeason(*player, data, now);
    DealDailyRewards(*player, data, random);
    return player;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
