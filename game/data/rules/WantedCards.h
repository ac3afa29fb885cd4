#pragma once

#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

class BoostInfo;
class EquipmentItem;
class GameData;
class PlayerData;
class UserParametrInfo;

// What chance may bring a player: cards that he has unlocked and that are not at their highest level.
namespace PlayerDataUtility {

template <class T>
struct Wanted
{
    std::shared_ptr<const T> Card;
    /// How many of them he can still use.
    int Count = 0;
};

std::vector<Wanted<UserParametrInfo>> WantedSkills(const PlayerData& player, const GameData& data);
std::vector<Wanted<EquipmentItem>> WantedEquipment(const PlayerData& player, bool isUltimate);
std::vector<Wanted<BoostInfo>> WantedBoosts(const PlayerData& player, const GameData& data);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
