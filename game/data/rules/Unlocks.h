#pragma once

#include "game/data/tables/GameplayActionInfo.h"

namespace Orvanne::Brisquell {
class SkillCardInstance;
}

namespace Orvanne::Kestrune {

class BoostInfo;
class BoostInstance;
class CoachInfo;
class EquipmentItem;
class GameData;
class PlayerData;

// What a player may do and use.
namespace PlayerDataUtility {

/// One that is not in the tables is open to everybody.
bool IsActionUnlocked(const PlayerData& player, GameplayActionId action, const GameData& data);
bool IsActionUnlocked(const PlayerData& player, const GameplayActionInfo& action);
/// The highest ball that the player can smash, in metres, with a share of his skill.
float GetMaxSmashHeight(const PlayerData& player, float share, const GameData& data);

bool IsCardUnlocked(const PlayerData& player, const BoostInstance& boost);
bool IsCardUnlocked(const PlayerData& player, const BoostInfo& boost);
/// By the player's level, and he has not been shown yet.
bool IsJustUnlocked(const PlayerData& player, const Brisquell::SkillCardInstance& skill);
/// Gives the first cards of everything that has become unlocked.
void AddUnlockedCards(PlayerData& player, const GameData& data);

bool IsCoachHired(const PlayerData& player, const CoachInfo& coach);

/// In place of the worn one, until the overrides are removed.
void OverrideRacket(PlayerData& player, const std::shared_ptr<const EquipmentItem>& racket);
void RemoveOverrides(PlayerData& player);
/// A profile that comes anew in the midst of a match goes on with the boost and the racket of the one before.
void KeepMatchGear(PlayerData& player, const PlayerData& before);
/// The racket whose trial the player is offered.
std::shared_ptr<const EquipmentItem> GetRacketToTry(const PlayerData& player, const GameData& data);
/// The best of those that the player could buy, when it helps his skills at least so many percent more than the worn
/// one.
std::shared_ptr<const EquipmentItem> GetRacketBetterThanCurrent(const PlayerData& player, int percent, bool premiumOnly,
                                                                const GameData& data);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
