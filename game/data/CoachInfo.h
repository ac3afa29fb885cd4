#pragma once

#include "game/data/CharacterSkinInfo.h"
#include "game/match/rules/MatchTypes.h"

namespace Orvanne::Kestrune {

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

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
