#pragma once

#include "engine/runtime/Task.h"
#include "game/terms/SkillPointType.h"

#include <string>
#include <vector>

namespace Orvanne::Kestrune::Commands {

// What the player does with his cards. They fail with a `BackendException` when the server refuses, and with the rule's
// own error when he may not.

Task<> UpgradeSkill(SkillPointType skill);
Task<> UpgradeEquipment(int itemId);

/// New cards that the player has now seen. They go to the server together, at most three times a second.
enum class CardKind
{
    Skill,
    Equipment,
    Boost
};
void MarkAsSeen(CardKind kind, const std::string& id);
/// What still waits goes now: the page closes.
void SendSeenCards();

// He has looked at something new.
void RemoveEquipmentMarker(int itemId);
void RemoveBoostMarker(const std::string& boostId);

} // namespace Orvanne::Kestrune::Commands
