#include "game/match/rules/GlobalParametrsModifier.h"

#include "game/data/profile/PlayerData.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/IMatchSession.h"

namespace Orvanne::Kestrune {

void GlobalParametrsModifier::OnMatchStart(IMatchPlayer& bottom, IMatchPlayer& top, MatchTypes type)
{
    if (type == MatchTypes::Server || IsReplay(type)) {
        return;
    }
    for (auto [player, saved, amount] : {std::tuple(&bottom, &_bottomSkills, BottomCharacterModificationAmount),
                                         std::tuple(&top, &_topSkills, TopCharacterModificationAmount)}) {
        PlayerData* profile = player->Profile();
        if (!profile) {
            continue;
        }
        *saved = profile->Skills;
        if (IsLesson(type)) {
            profile->Skills = PlayerSkills();
        } else if (IsModifyParametrs) {
            Modify(profile->Skills, amount);
        }
        profile->RecalculateSkills();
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
    auto restore = [](PlayerData* profile, const std::optional<PlayerSkills>& saved) {
        if (profile && saved) {
            profile->Skills = *saved;
            profile->RecalculateSkills();
        }
    };
    restore(bottom.Profile(), _bottomSkills);
    restore(top.Profile(), _topSkills);
    restore(IMatchSession::Current().LocalPlayer().get(), _bottomSkills);
    _bottomSkills.reset();
    _topSkills.reset();
}

} // namespace Orvanne::Kestrune
