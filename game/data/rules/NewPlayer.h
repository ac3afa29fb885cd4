#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class CharacterSkinInfo;
class GameData;
class PlayerData;

namespace PlayerDataUtility {

/// The profile of an account that begins now: dressed, with his first cards, and in his first league.
std::shared_ptr<PlayerData> CreateNewPlayer(std::string id, const std::shared_ptr<const CharacterSkinInfo>& character,
                                            const GameData& data, int64_t now, UniformRandom& random);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
