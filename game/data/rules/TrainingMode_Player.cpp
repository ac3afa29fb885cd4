/*
 * Tells whether a training mode is open to a player, through a hired coach or through restored
 * training points that pay for it.
 */
#include "game/data/tables/TrainingMode.h"

#include "game/data/rules/Unlocks.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

int TrainingMode::FreeTrainingPoints(const PlayerData& player, const GameData& data, int64_t now) const
{
    return Type == TrainingType::Basic ? PlayerDataUtility::GetRestoredTrainingPoints(player, data, now) : 0;
}

bool TrainingMode::IsAvailable(const PlayerData& player, const GameData& data, int64_t now) const
{
    // A mode without a known coach can still be opened by points, which count for the basic type
    // alone.
    auto coach = data.GetCoach(CoachId);
    return (coach && PlayerDataUtility::IsCoachHired(player, *coach)) || FreeTrainingPoints(player, data, now) > 0;
}

} // namespace Orvanne::Kestrune
