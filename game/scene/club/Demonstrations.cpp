#include "game/scene/club/Demonstrations.h"

#include "game/data/tables/GameplayActionInfo.h"
#include "game/terms/SkillPointType.h"

namespace Orvanne::Kestrune {

const char* Demonstrations::Of(SkillPointType skill)
{
    switch (skill) {
    case SkillPointType::Speed:
        return "ForehandWithSprint";
    case SkillPointType::Power:
        return "PowerfulForehandFromIdle";
    case SkillPointType::Stamina:
        return "Stretch_1";
    case SkillPointType::ServePower:
        return "servePerfect";
    case SkillPointType::ServePrecision:
        return "ServePerfect_Alternative";
    case SkillPointType::BackhandPower:
        return "TwoHandedBackhand";
    case SkillPointType::VolleySkill:
        return "volleyForehandFlat";
    case SkillPointType::SmashShotSkill:
        return "Smash";
    case SkillPointType::LobShotSkill:
        return "lobForehand";
    default:
        return "topspinForehand";
    }
}

const char* Demonstrations::Of(GameplayActionId action)
{
    switch (action) {
    case GameplayActionId::None:
        break;
    case GameplayActionId::RunaroundForehand:
        return "ForehandWith3Steps";
    case GameplayActionId::HalfVolley:
        return "HalfVolleyForehand";
    case GameplayActionId::JumpingSmash:
        return "Smash";
    case GameplayActionId::FullstretchVolley:
        return "DiveForehandVolleyMiddle";
    case GameplayActionId::QuickRecovery:
        return "PowerfulForehandWithSprintAndRecovery";
    case GameplayActionId::Slice:
        return "SliceBackhand";
    case GameplayActionId::PowerShot:
        return "PowerfulForehandFromIdle";
    case GameplayActionId::TwoHandedBackhand:
        return "TwoHandedBackhand";
    case GameplayActionId::JumpingBackhand:
        return "JumpingBackhand";
    case GameplayActionId::JumpingForehand:
        return "JumpingForehandWithMoreStyle";
    }
    return "";
}

} // namespace Orvanne::Kestrune
