/*
 * Derives from a profile what the player may do in a match. GetMaxSmashHeight asks
 * IsActionUnlocked, so an unlocked action raises the limit as well as the skill does.
 */
#include "game/data/PlayerDataUtility.h"

#include "game/data/GameData.h"
#include "game/data/Global.h"
#include "game/data/PlayerData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

bool IsActionUnlocked(const PlayerData& player, GameplayActionId action)
{
    auto info = GameData::Instance().GetGameplayAction(action);
    return !info || info->UnlockRequirements.Check(player);
}

float GetMaxSmashHeight(const PlayerData& player, float share)
{
    constexpr float withoutJump = 2.5f;
    const Global::Tunables& tuned = Global::Tuned();
    // The share scales the skill before the interpolation, so a share of 0 gives the minimum
    // height for any skill.
    float height = Lerp(tuned.MinBallHeightToSmash, tuned.MaxBallHeightToSmash,
                        player.FinalSkills.GetPhysicalValue(SkillPointType::SmashShotSkill) * share);
    // Without the jump the height is cut at 2.5: 2.9 becomes 2.5, while 2.3 stays.
    return IsActionUnlocked(player, GameplayActionId::JumpingSmash) ? height : std::min(height, withoutJump);
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
