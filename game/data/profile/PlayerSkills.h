#pragma once

#include "game/data/profile/SkillCardInstance.h"

namespace Orvanne {
class Curve;
}

namespace Orvanne::Kestrune {

class PlayerData;
class RecordBinaryReader;
class RecordBinaryWriter;

/// How strong a player is: a card for each skill.
class PlayerSkills
{
public:
    PlayerSkills();

    /// Throws for `None`.
    Brisquell::SkillCardInstance& GetCard(SkillPointType type);
    const Brisquell::SkillCardInstance& GetCard(SkillPointType type) const;

    /// Also levels a card up that the player didn't have.
    Brisquell::SkillCardInstance& AddCard(SkillPointType type, int count);
    // Cards that the player can still use: of one skill at most, and of all together.
    int SingleSkillCountToGet = 0;
    int AvailableSkillsToGet = 0;
    /// `owner` decides which skills are unlocked.
    void CalculateAvailableSkillCount(const PlayerData& owner);

    int GetSkillValue(SkillPointType type) const { return GetCard(type).FinalValue(); }
    void SetSkillValue(SkillPointType type, int value);
    /// Stays between 1 and the skill's highest value.
    void AddSkillValueWithCap(SkillPointType type, int value);
    void IncAll(int value);
    /// All but the serve height.
    void IncAllWithCap(int value);

    /// In the skill's own unit.
    float GetPhysicalValue(SkillPointType type) const;
    void SetPhysicalValue(SkillPointType type, float value);
    /// 0 at level 1 and 1 at the highest.
    float GetNormalValueFromDefault(SkillPointType type) const;
    /// 0 for the worst that anybody can be, which may be below level 1.
    float GetNormalValueFromMin(SkillPointType type) const;
    /// A boost's share of the skill: 0.2 for 20 %.
    float GetBoostValue(SkillPointType type) const { return static_cast<float>(GetCard(type).BoostBonus) / 100.0f; }
    float GetBoostValueMultiplyCoeff(SkillPointType type) const { return 1.0f + GetBoostValue(type); }

    /// How far precision outweighs power; hard hitters aim worse. The curve, if any, says what power costs.
    float GetPrecisionPowerNormaDiff(float precisionModifier, const Curve* powerRemapCurve) const;
    float GetServePrecisionServePowerNormalDiff(float precisionModifier, const Curve* powerRemapCurve) const;

    /// For recordings: the levels only.
    void Serialize(RecordBinaryWriter& writer) const;
    void Deserialize(RecordBinaryReader& reader);

    /// All but the boosts.
    void CopyTo(PlayerSkills& destination) const;
    PlayerSkills Clone() const;

private:
    float NormalDiff(SkillPointType precision, SkillPointType power, float modifier, const Curve* curve) const;

    std::vector<Brisquell::SkillCardInstance> _cards;
};

} // namespace Orvanne::Kestrune
