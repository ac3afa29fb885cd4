#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Task.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class CharacterSkinInfo;
class FlagInfo;

namespace Commands {

// How the player looks, and what he is called.

Task<> SetEquipment(int itemId);
/// `reason`: "create" for the first one, else "settings".
Task<> SetCharacterSkin(std::shared_ptr<const CharacterSkinInfo> skin, std::string reason = "settings");
/// Costs something the first time.
Task<> SetEquipmentColors(int itemId, Color primary, Color secondary);
Task<> SetFlag(std::shared_ptr<const FlagInfo> flag);

/// A free name, made of the tried one when that is empty or taken.
Task<std::string> GeneratePlayerName(std::string triedName);
/// The tried name, or another one when it can't be had.
Task<std::string> ValidatePlayerName(std::string triedName);
/// Fails with `PlayerNameTaken`, also for one that is too short, or with `BadPlayerName`: the player must then wait,
/// longer each time. `isTutorial`: his first one.
Task<> SetPlayerName(std::string name, bool isTutorial);
/// For a name or a text that nobody may read; clans have them too.
void ApplyBadNamePenalty();
/// Another player may come.
void ForgetBadNamePenalty();
/// Until then no name is taken; Unix milliseconds on the device's clock. 0 when he need not wait.
int64_t BadNamePenaltyEnd();

} // namespace Commands
} // namespace Orvanne::Kestrune
