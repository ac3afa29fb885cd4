/*
 * Lends each profile altered skills just long enough for RecalculateSkills to run, then puts the
 * player's own skills back. The change lives on only in what that call worked out, so calling it
 * again on the untouched skills undoes it.
 */
#include "game/match/rules/GlobalParametrsModifier.h"

#include "game/data/profile/PlayerData.h"
#include "game/match/rules/IMatchPlayer.h"

namespace Orvanne::Kestrune {

void GlobalParametrsModifier::OnMatchStart(IMatchPlayer& bottom, IMatchPlayer& top, MatchTypes type)
{
    if (type == MatchTypes::Server || IsReplay(type)) {
        return;
    }
    for (auto [player, amount] :
         {std::pair(&bottom, BottomCharacterModificationAmount), {&top, TopCharacterModificationAmount}}) {
        PlayerData* profile = player->Profile();
        if (!profile) {
            continue;
        }
        // Kept as a copy because the branches below overwrite the skills in place; it may go back
        // only after RecalculateSkills.
        PlayerSkills own = profile->Skills;
        // A lesson goes before IsModifyParametrs, so no amount is added to its default skills.
        if (IsLesson(type)) {
            profile->Skills = PlayerSkills();
        } else if (IsModifyParametrs) {
            Modify(profile->Skills, amount);
        }
        profile->RecalculateSkills();
        profile->Skills = std::move(own);
    }
}

void GlobalParametrsModifier::Modify(PlayerSkills& skills, int amount) const
{
    if (UseSkillCap) {
        skills.IncAllWithCap(amount);
    } else {
        skills.IncAll(amount);
    }
}

void GlobalParametrsModifier::RestoreOriginalCharacterParams(IMatchPlayer& bottom, IMatchPlayer& top)
{
    for (IMatchPlayer* player : {&bottom, &top}) {
        if (PlayerData* profile = player->Profile()) {
            profile->RecalculateSkills();
        }
    }
}

} // namespace Orvanne::Kestrune
