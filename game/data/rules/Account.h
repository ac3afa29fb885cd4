#pragma once

#include "game/terms/GameplayMode.h"
#include "game/terms/TutorialStepId.h"

#include <memory>
#include <string_view>

namespace Orvanne::Kestrune {

class FlagInfo;
class GameData;
class PlayerData;

// Who a player is, and how he wants to play.
namespace PlayerDataUtility {

// Blanks around a name don't count.
bool IsValidPlayerName(std::string_view name);
bool IsValidClanName(std::string_view name);

bool IsLinkedToFacebook(const PlayerData& player);
bool WasEverLinkedToFacebook(const PlayerData& player);
/// Played by the automatic tests.
bool IsAutoTestAccount(const PlayerData& player);
/// After a new name: a developer's program that plays needs gems to spend.
void SupplyTestAccount(PlayerData& player);

GameplayMode GetGameplayMode(const PlayerData& player);
void SetGameplayMode(PlayerData& player, GameplayMode mode);
/// May choose the mode.
bool IsGameplayModeTester(const PlayerData& player);

/// The flag to ask the server for when the player has none yet: that of his region.
std::shared_ptr<const FlagInfo> GetFlagToSetup(const PlayerData& player, std::string_view regionCode,
                                               const GameData& data);

bool IsStepDisabled(const PlayerData& player, TutorialStepId step);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
