#pragma once

#include "game/data/tables/CharacterSkinInfo.h"

namespace Orvanne::Kestrune {

/// Trains the player. Some have to be hired first.
class CoachInfo
{
public:
    std::string Id;
    Price HireCost;
    std::shared_ptr<const CharacterSkinInfo> Character;

    std::string NameKey() const { return "coaches." + Id; }
    std::string LocalizedName() const;
    const std::string& Portrait() const { return Id; }

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
