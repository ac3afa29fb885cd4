#pragma once

#include "game/data/CharacterSkinInfo.h"
#include "game/data/PlayerSkills.h"
#include "game/match/characters/CharacterParams.h"

#include <string>

namespace Orvanne::Kestrune {

/// One player's profile.
class PlayerData
{
public:
    std::string ID;
    std::string Name;
    /// Empty when the account is not linked.
    std::string FacebookId;
    int Level = 1;
    int LeagueLevel = 1;
    /// The owned cards.
    PlayerSkills Skills;
    /// What counts in play: matches may change it.
    PlayerSkills FinalSkills;
    CharacterParams PlayerCharacterParams;

    /// Male without a skin.
    Kestrune::Gender Gender() const;
    /// The final skills start again from the owned ones.
    void RecalculateSkills() { Skills.CopyTo(FinalSkills); }
};

} // namespace Orvanne::Kestrune
