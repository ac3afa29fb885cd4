#pragma once

#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/EquipmentCardInstance.h"

#include <unordered_map>

namespace Orvanne::Kestrune {

class Balance;
class GameData;
class PlayerData;

/// What a player owns beside his skills. A card that nobody asked for yet has no instance.
class PlayerInventory
{
public:
    using Item = std::shared_ptr<Brisquell::EquipmentCardInstance>;
    using Boost = std::shared_ptr<BoostInstance>;

    /// Ids.
    std::vector<std::string> HiredCoaches;
    // Cards that the player can still use: of one item at most, and of all together.
    int32_t CommonEquipmentToMax = 0;
    int32_t AvailableEquipment = 0;
    int32_t UnlimitedEquipmentToMax = 0;
    int32_t AvailableUltimateEquipment = 0;

    /// Before the first card is made: some cost more than others' do.
    void SetBalance(const Balance& balance);

    /// In the order in which they were made.
    const std::vector<Item>& EquipmentCards() const { return _equipmentCards; }
    const std::vector<Boost>& BoostCards() const { return _boosts; }

    // Made on first use, with what everybody has from the start.
    const Item& GetCard(const std::shared_ptr<const EquipmentItem>& item);
    const Boost& GetBoost(const std::shared_ptr<const BoostInfo>& boost);
    /// None for `None` and for a type that no card has.
    Boost GetBoost(BoostType type, const GameData& data);
    // None when there is no instance yet.
    Item FindCard(int itemId) const;
    Boost FindBoost(const BoostInfo& boost) const;

    void AddHiredCoach(std::string coachId) { HiredCoaches.push_back(std::move(coachId)); }
    /// `owner` decides which items are unlocked.
    void CalculateAvailableEquipmentCount(const PlayerData& owner);

    void Read(const Json& json, const GameData& data);
    Json Write() const;

private:
    std::unordered_map<const EquipmentItem*, Item> _cardsMap;
    std::vector<Item> _equipmentCards;
    std::unordered_map<const BoostInfo*, Boost> _boostsMap;
    std::vector<Boost> _boosts;
    std::shared_ptr<const CardProgressionInfo> _ultimateProgression;
};

} // namespace Orvanne::Kestrune
