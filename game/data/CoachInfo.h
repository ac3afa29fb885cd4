#pragma once

#include "game/data/CharacterSkinInfo.h"
#include "game/match/rules/MatchTypes.h"

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

class CoachInfo
{
public:
    std::string Id;
    Price HireCost;
    std::shared_ptr<const CharacterSkinInfo> Character;

    std::string NameKey() const { return "coaches." + Id; }
    std::string LocalizedName() const { return LocalizationManager::Text(NameKey()); }
    const std::string& Portrait() const { return Id; }

    static void Describe(Fields& fields);
};

/// One way to train with a coach.
struct TrainingMode
{
    TrainingType Type = TrainingType::None;
    std::string CoachId;
    Kestrune::Price Price;
    std::string NameKey;

    std::string Id() const { return EnumName(Type); }
    /// With which it costs nothing today.
    int FreeTrainingPoints(const PlayerData& player, const GameData& data, int64_t now) const;
    bool IsAvailable(const PlayerData& player, const GameData& data, int64_t now) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
