#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne::Kestrune {

struct HitInfo;
class PlayerSkills;

/// How high a lob goes: as it is hardest for the opponent to reach, more or less exactly by the player's skill.
class LobHeight
{
public:
    struct Opponent
    {
        Vector3 Position;
        float Speed = 0.0f;
        float MaxSmashHeight = 0.0f;
    };
    /// What a lob of one height leaves the opponent.
    struct Chance
    {
        /// How many metres he comes too late; below 0 he gets there.
        float Margin = 0.0f;
        float RunDistance = 0.0f;
    };

    static float CalcSuggestedLobHeight(const HitInfo& hit, const PlayerSkills& skills);
    static float CalcSuggestedLobHeight(const HitInfo& hit, float lobSkill, const Opponent& opponent);

    static Chance CalcSuggestedLobHeightCore(const HitInfo& hit, float height, const Opponent& opponent);
    /// When, between two times, the ball passes nearest to the opponent.
    static float FindReceivingPoint(Vector3 opponent, Vector3 start, Vector3 target, float from, float duration);
};

} // namespace Orvanne::Kestrune
