#pragma once

namespace Orvanne::Kestrune {

// Numbers are stored in records.
enum class SkillPointType
{
    Speed,
    TurnSpeed,
    Stamina,
    Precision,
    Spin,
    Power,
    ServePower,
    ServePrecision,
    BackhandPower,
    LobShotSkill,
    SmashShotSkill,
    VolleySkill,
    ServeHeight,
    None,
};

inline constexpr int SkillCount = 13;

} // namespace Orvanne::Kestrune
