#pragma once

#include "game/data/TutorialStepId.h"
#include "game/match/rules/GameplayMode.h"

#include <string_view>

namespace Orvanne::Kestrune {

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

GameplayMode GetGameplayMode(const PlayerData& player);
void SetGameplayMode(PlayerData& player, GameplayMode mode);
/// May choose the mode.
bool IsGameplayModeTester(const PlayerData& player);

bool IsStepDisabled(const PlayerData& player, TutorialStepId step);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
