/*
 * Holds one process-wide set of replacements for the players of a replay and applies a side's look
 * and name to its player data, if switched on.
 */
#include "game/replay/RecordReplayLookController.h"

#include "engine/runtime/ProcessState.h"
#include "game/data/profile/PlayerData.h"

namespace Orvanne::Kestrune {

RecordReplayLookController& RecordReplayLookController::Instance()
{
    static ProcessState<RecordReplayLookController> instance;
    return *instance;
}

void RecordReplayLookController::ApplySavedCharacterParamsForPlayerSide(PlayerData& player, PlayerCourtSides side) const
{
    if (!IsModifyRecordLook) {
        return;
    }
    // Look and name are independent: an unset look or an empty name leaves the player's own.
    if (const auto& look = IsTop(side) ? TopLook : BottomLook) {
        player.PlayerCharacterParams = *look;
    }
    if (const std::string& name = IsTop(side) ? TopPlayerName : BottomPlayerName; !name.empty()) {
        player.Name = name;
    }
}

} // namespace Orvanne::Kestrune
