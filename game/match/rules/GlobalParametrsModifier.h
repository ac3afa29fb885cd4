#pragma once

#include "game/terms/MatchTypes.h"

namespace Orvanne::Kestrune {

class IMatchPlayer;
class PlayerSkills;

/// Changes the skills of both players for one match: lessons are played with a beginner's, and developers add what they
/// like. Their cards stay as they are: the result of the match brings new ones while it still runs.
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
};

} // namespace Orvanne::Kestrune
