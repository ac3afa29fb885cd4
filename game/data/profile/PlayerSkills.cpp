/*
 * Holds one card per skill in a vector indexed by the numeric skill type, and converts between
 * card levels, skill values and physical units. Access to a single skill goes through GetCard,
 * which checks the range. Changes of value don't touch the level: they end up in the card's
 * CorrectionBonus, either directly or through SetSkillValue. Recordings carry only the levels, in
 * the fixed order of RecordedSkills, so writer and reader must walk the same table.
 */
#include "game/data/profile/PlayerSkills.h"

#include "engine/math/Curve.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

/// The order of the record format, which has two levels twice.
constexpr SkillPointType RecordedSkills[] = {
    SkillPointType::Speed,          SkillPointType::TurnSpeed,     SkillPointType::Stamina,
    SkillPointType::Precision,      SkillPointType::Precision,     SkillPointType::Spin,
    SkillPointType::Spin,           SkillPointType::Power,         SkillPointType::ServePower,
    SkillPointType::ServePrecision, SkillPointType::BackhandPower, SkillPointType::LobShotSkill,
    SkillPointType::SmashShotSkill, SkillPointType::VolleySkill,   SkillPointType::ServeHeight,
};

} // namespace

// Cards are added in ascending numeric order because GetCard uses the type as the index; any other
// order would return the wrong skill.
PlayerSkills::PlayerSkills()
{
    _cards.reserve(SkillCount);
    for (int type = 0; type < SkillCount; ++type) {
        _cards.emplace_back(UserParametrInfo::GetUserParamInfo(static_cast<SkillPointType>(type)));
    }
}

const Brisquell::SkillCardInstance& PlayerSkills::GetCard(SkillPointType type) const
{
    // The cast turns a negative type into a huge index, so the one comparison below rejects both
    // ends of the range.
    auto index = static_cast<size_t>(type);
    if (index >= _cards.size()) {
        throw std::out_of_range("skillId");
    }
    return _cards[index];
}

Brisquell::SkillCardInstance& PlayerSkills::GetCard(SkillPointType type)
{
    return const_cast<Brisquell::SkillCardInstance&>(std::as_const(*this).GetCard(type));
}

Brisquell::SkillCardInstance& PlayerSkills::AddCard(SkillPointType type, int count)
{
    Brisquell::SkillCardInstance& card = GetCard(type);
    card.Count += count;
    // A card that was at level 0 becomes level 1, while higher levels stay. This has to precede
    // the recalculation below, which works from the new state of the card.
    card.Level = std::max(card.Level, 1);
    card.CalculateCardsToMaxLevel();
    return card;
}

void PlayerSkills::CalculateAvailableSkillCount(const PlayerData& owner)
{
    SingleSkillCountToGet = 0;
    AvailableSkillsToGet = 0;
    for (const auto& skill : UserParametrInfo::UserVisualParams()) {
        Brisquell::SkillCardInstance& card = GetCard(skill->Type);
        // Locked skills without a level add nothing. With 3 and 5 cards left on two open skills,
        // the single count ends at 5 and the sum at 8.
        if (card.Level >= 1 || card.IsUnlocked(owner)) {
            card.CalculateCardsToMaxLevel();
            SingleSkillCountToGet = std::max(SingleSkillCountToGet, card.CardToMaxLevel);
            AvailableSkillsToGet += card.CardToMaxLevel;
        }
    }
}

void PlayerSkills::SetSkillValue(SkillPointType type, int value)
{
    Brisquell::SkillCardInstance& card = GetCard(type);
    // Solves for the bonus that brings base value plus equipment to the target: for 55 with a base
    // of 10 and equipment of 5 it is 40. An earlier correction is overwritten.
    card.CorrectionBonus = value - card.Value() - card.EquipmentBonus;
}

void PlayerSkills::AddSkillValueWithCap(SkillPointType type, int value)
{
    // With a highest value of 100, 98 plus 5 gives 100, and a negative amount stops at 1.
    SetSkillValue(type, Clamp(GetSkillValue(type) + value, 1, GetCard(type).Card->MaxValue));
}

void PlayerSkills::IncAll(int value)
{
    for (Brisquell::SkillCardInstance& card : _cards) {
        // The bonus itself isn't capped, so a later opposite call takes back exactly what this one
        // added.
        card.CorrectionBonus += value;
    }
}

void PlayerSkills::IncAllWithCap(int value)
{
    for (int type = 0; type < static_cast<int>(SkillPointType::ServeHeight); ++type) {
        AddSkillValueWithCap(static_cast<SkillPointType>(type), value);
    }
}

float PlayerSkills::GetPhysicalValue(SkillPointType type) const
{
    return GetCard(type).Card->ConvertToPhysical(GetSkillValue(type));
}

void PlayerSkills::SetPhysicalValue(SkillPointType type, float value)
{
    SetSkillValue(type, GetCard(type).Card->ConvertToValue(value));
}

float PlayerSkills::GetNormalValueFromDefault(SkillPointType type) const
{
    return GetCard(type).Card->GetNormalValueFromDefault(GetPhysicalValue(type));
}

float PlayerSkills::GetNormalValueFromMin(SkillPointType type) const
{
    return GetCard(type).Card->GetNormalValueFromMinValue(GetPhysicalValue(type));
}

float PlayerSkills::NormalDiff(SkillPointType precision, SkillPointType power, float modifier, const Curve* curve) const
{
    float hardness = GetNormalValueFromDefault(power);
    // Without a curve, power counts one to one: precision 0.8, modifier 1 and power 0.5 give 0.3.
    return GetNormalValueFromDefault(precision) * modifier - (curve ? curve->Evaluate(hardness) : hardness);
}

float PlayerSkills::GetPrecisionPowerNormaDiff(float precisionModifier, const Curve* powerRemapCurve) const
{
    return NormalDiff(SkillPointType::Precision, SkillPointType::Power, precisionModifier, powerRemapCurve);
}

float PlayerSkills::GetServePrecisionServePowerNormalDiff(float precisionModifier, const Curve* powerRemapCurve) const
{
    return NormalDiff(SkillPointType::ServePrecision, SkillPointType::ServePower, precisionModifier, powerRemapCurve);
}

void PlayerSkills::Serialize(RecordBinaryWriter& writer) const
{
    for (SkillPointType type : RecordedSkills) {
        writer.Write(static_cast<int32_t>(GetCard(type).Level));
    }
}

void PlayerSkills::Deserialize(RecordBinaryReader& reader)
{
    for (SkillPointType type : RecordedSkills) {
        // Precision and Spin come twice in the table, so their second value overwrites the first.
        // All 15 must still be read to keep the reader in step.
        GetCard(type).Level = reader.Read<int32_t>();
    }
}

void PlayerSkills::CopyTo(PlayerSkills& destination) const
{
    for (size_t i = 0; i < _cards.size(); ++i) {
        // The whole card is assigned, so the destination's boost is saved first and put back
        // after.
        int boost = destination._cards[i].BoostBonus;
        destination._cards[i] = _cards[i];
        destination._cards[i].BoostBonus = boost;
    }
}

PlayerSkills PlayerSkills::Clone() const
{
    PlayerSkills clone;
    // CopyTo handles only the cards, so the two counts are copied here.
    clone.SingleSkillCountToGet = SingleSkillCountToGet;
    clone.AvailableSkillsToGet = AvailableSkillsToGet;
    CopyTo(clone);
    return clone;
}

} // namespace Orvanne::Kestrune
