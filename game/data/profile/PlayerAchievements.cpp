/*
 * Binds the progress of one achievement to its document keys; PlayerAchievements looks such states
 * up by the member bound to "ID".
 */
#include "game/data/profile/PlayerAchievements.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void AchievementState::Describe(Fields& fields)
{
    using State = AchievementState;
    fields("ID", &State::Id);
    fields("Progress", &State::Progress);
    fields("Mask", &State::ConditionMask);
    fields("Claimed", &State::IsRewardClaimed);
    fields("sessionTime", &State::SessionTime);
}

} // namespace Orvanne::Kestrune
