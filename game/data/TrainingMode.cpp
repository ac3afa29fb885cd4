/*
 * Decides whether a training mode can be played at a given time. Either a hired coach or at least
 * one restored training point is enough, and points count only for the Basic type.
 */
#include "game/data/TrainingMode.h"

#include "game/data/GameData.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/rules/Wallet.h"

namespace Orvanne::Kestrune {

int TrainingMode::FreeTrainingPoints(const PlayerData& player, const GameData& data, int64_t now) const
{
    return Type == TrainingType::Basic ? PlayerDataUtility::GetRestoredTrainingPoints(player, data, now) : 0;
}

bool TrainingMode::IsAvailable(const PlayerData& player, const GameData& data, int64_t now) const
{
    auto coach = data.GetCoach(CoachId);
    // An unknown coach doesn't fail: the decision then rests on the points alone.
    return (coach && PlayerDataUtility::IsCoachHired(player, *coach)) || FreeTrainingPoints(player, data, now) > 0;
}

} // namespace Orvanne::Kestrune
