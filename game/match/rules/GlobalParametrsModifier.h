#pragma once

#include "game/data/profile/PlayerSkills.h"
#include "game/terms/MatchTypes.h"

#include <optional>

namespace Orvanne::Kestrune {

class IMatchPlayer;

/// Changes the skills of both players for one match: lessons are played with a beginner's, and developers add what they
/// like.
class GlobalParametrsModifier
{
public:
    bool IsModifyParametrs = false;
    /// No skill goes beyond its highest value.
    bool UseSkillCap = true;
    int BottomCharacterModificationAmount = 0;
    int TopCharacterModificationAmount = 0;

    void OnMatchStart(IMatchPlayer& bottom, IMatchPlayer& top, MatchTypes type);
    void RestoreOriginalCharacterParams(IMatchPlayer& bottom, IMatchPlayer& top);

private:
    void Modify(PlayerSkills& skills, int amount) const;

    std::optional<PlayerSkills> _bottomSkills;
    std::optional<PlayerSkills> _topSkills;
};

} // namespace Orvanne::Kestrune
