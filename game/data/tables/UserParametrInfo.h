#pragma once

#include "game/data/tables/ContentForm.h"
#include "game/data/tables/Requirements.h"

namespace Orvanne::Kestrune {

class CardProgressionInfo;

/// What one skill is, and what its levels mean on court: metres a second, a share of the hardest shot, …
class UserParametrInfo
{
public:
    std::string Id = "skill";
    SkillPointType Type = SkillPointType::Speed;
    bool IsUpgradable = true;
    /// Levels run from 1 to here.
    int MaxValue = 100;
    int MaxUpgradeValue = 100;
    std::shared_ptr<const CardProgressionInfo> Progression;
    Requirements UnlockRequirements;
    float MinPhysicalValue = 1.0f;
    /// At the highest level.
    float MaxPhysicalValue = 0.0f;
    /// At level 1.
    float DefaultPhysicalValue = 0.0f;
    // How the player shows in his club what it is good for: a state of `AthleteAnimations`, with or without the racket.
    std::string SkillViewAnimation;
    bool IsSkillViewUseRacket = false;

    std::string NameKey() const { return "skills." + Id; }
    std::string DescriptionKey() const { return NameKey() + ".description"; }
    std::string LocalizedName() const;
    std::string LocalizedDescription() const;
    std::string Icon() const { return "skills/" + Id; }

    float ConvertToPhysical(int level) const;
    /// The first level that reaches the physical value.
    int ConvertToValue(float physical) const;
    /// 0 at level 1 and 1 at the highest.
    float GetNormalValueFromDefault(float physical) const;
    float GetNormalValueFromMinValue(float physical) const;

    /// What a skill card is worth at each of its levels.
    static const std::vector<int>& Levels();
    /// The definitions of the game, in the order in which they are shown.
    static const std::vector<std::shared_ptr<const UserParametrInfo>>& UserVisualParams();
    static std::shared_ptr<const UserParametrInfo> GetUserParamInfo(SkillPointType type);

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
template <>
struct JsonForm<std::shared_ptr<const Kestrune::UserParametrInfo>> : Kestrune::ContentForm<Kestrune::UserParametrInfo>
{
};
} // namespace Orvanne
