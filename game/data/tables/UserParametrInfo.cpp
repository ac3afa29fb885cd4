/*
 * Converts a skill's level to its physical value and back along a straight line from
 * DefaultPhysicalValue at level 1 to MaxPhysicalValue at MaxValue. It also gives a value's share
 * of a range, the skill's texts, and lookups in the skill list of GameData.
 */
#include "game/data/tables/UserParametrInfo.h"

#include "engine/data/Fields.h"
#include "engine/math/Math.h"
#include "game/data/tables/CardProgressionInfo.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

namespace {

// Not clamped: 3 between 2 and 6 gives 0.25, and 7 gives 1.25. An empty range counts as full,
// which avoids a division by zero.
float ShareOf(float value, float least, float most)
{
    return most == least ? 1.0f : (value - least) / (most - least);
}

} // namespace

std::string UserParametrInfo::LocalizedName() const
{
    return LocalizationManager::Text(NameKey());
}

std::string UserParametrInfo::LocalizedDescription() const
{
    return LocalizationManager::Text(DescriptionKey());
}

// There is one step fewer than there are levels, so MaxValue must be above 1. With 100 levels from
// 2 to 5, level 34 gives 2 + 3 / 99 * 33 = 3.
float UserParametrInfo::ConvertToPhysical(int level) const
{
    return DefaultPhysicalValue +
           (MaxPhysicalValue - DefaultPhysicalValue) / static_cast<float>(MaxValue - 1) * static_cast<float>(level - 1);
}

int UserParametrInfo::ConvertToValue(float physical) const
{
    // The step is negative where a better skill means a smaller value; the division below still
    // counts levels upwards.
    float step = (MaxPhysicalValue - DefaultPhysicalValue) / static_cast<float>(MaxValue - 1);
    if (std::fabs(static_cast<double>(step)) < 1e-8) {
        return 1;
    }
    // Rounding may leave a level's own value a hair above it.
    float level = (physical - DefaultPhysicalValue) / step + 1.0f;
    float nearest = Round(level);
    // With a step of 1 from 0, 33.5 lies at level 34.5 and needs 35, while 33.0004 lies at 34.0004
    // and still counts as 34.
    level = std::fabs(level - nearest) < 1e-3f ? nearest : std::ceil(level);
    return static_cast<int>(Clamp(level, 1.0f, static_cast<float>(MaxValue)));
}

float UserParametrInfo::GetNormalValueFromDefault(float physical) const
{
    return ShareOf(physical, DefaultPhysicalValue, MaxPhysicalValue);
}

float UserParametrInfo::GetNormalValueFromMinValue(float physical) const
{
    return ShareOf(physical, MinPhysicalValue, MaxPhysicalValue);
}

const std::vector<int>& UserParametrInfo::Levels()
{
    static const std::vector<int> levels = {10, 20, 30, 40, 50, 60, 70, 80, 90, 100};
    return levels;
}

const std::vector<std::shared_ptr<const UserParametrInfo>>& UserParametrInfo::UserVisualParams()
{
    return GameData::Instance().Skills;
}

// The first skill of that type wins; null when there is none.
std::shared_ptr<const UserParametrInfo> UserParametrInfo::GetUserParamInfo(SkillPointType type)
{
    for (const auto& skill : UserVisualParams()) {
        if (skill->Type == type) {
            return skill;
        }
    }
    return nullptr;
}

void UserParametrInfo::Describe(Fields& fields)
{
    using Skill = UserParametrInfo;
    fields("id", &Skill::Id);
    fields("type", &Skill::Type);
    fields("isUpgradable", &Skill::IsUpgradable);
    fields("progression", &Skill::Progression);
    fields("requires", &Skill::UnlockRequirements);
    fields("maxValue", &Skill::MaxValue);
    fields("maxUpgradeValue", &Skill::MaxUpgradeValue);
    fields("minPhysicalValue", &Skill::MinPhysicalValue);
    fields("maxPhysicalValue", &Skill::MaxPhysicalValue);
    fields("defaultPhysicalValue", &Skill::DefaultPhysicalValue);
    fields("move", &Skill::SkillViewAnimation);
    fields("moveWithRacket", &Skill::IsSkillViewUseRacket);
}

} // namespace Orvanne::Kestrune
