#pragma once

#include <cstdint>
#include <memory>

namespace Orvanne {
class Fields;
struct Color;
} // namespace Orvanne

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

class CharacterParams;
class CharacterSkinInfo;
class FlagInfo;
class GameData;
class PlayerData;
enum class EquipmentType;

/// What a player wears, as his game tells the server: ids, and 0 for nothing.
struct Appearance
{
    int32_t CharacterID = 0;
    int32_t ClothesTop = 0;
    int32_t ClothesBottom = 0;
    int32_t Shoes = 0;
    int32_t Headband = 0;
    int32_t Armband = 0;
    int32_t Racket = 0;

    static void Describe(Fields& fields);
};

// How others see a player.
namespace PlayerDataUtility {

/// Where an item of that kind is worn; throws when it is nothing to wear.
std::shared_ptr<Brisquell::EquipmentCardInstance>& SlotOf(CharacterParams& look, EquipmentType type);
/// An item of his own. A dress takes the place of shirt and trousers, and the other way round. Throws when it is
/// nothing to wear.
void PutOn(PlayerData& player, const std::shared_ptr<Brisquell::EquipmentCardInstance>& item);
/// With its clothes; shoes and racket stay.
void ChangeCharacter(PlayerData& player, const std::shared_ptr<const CharacterSkinInfo>& character);
/// All at once. What he may not wear stays as it was, and so does the racket when none is named.
void Wear(PlayerData& player, const Appearance& look, const GameData& data);

/// Free while the player has none or has not played yet, and once more. His places in the ranking of his country go.
/// Throws `NotEnoughCurrencyException`.
void ChangeFlag(PlayerData& player, const std::shared_ptr<const FlagInfo>& flag, const GameData& data, int64_t now);
/// Throws `NotEnoughCurrencyException`: the first time for an item costs something.
void ColorEquipment(PlayerData& player, Brisquell::EquipmentCardInstance& item, Color primary, Color secondary,
                    const GameData& data, int64_t now);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
