/*
 * Binds an account's switches and the server's notes about the player's game to their document
 * keys. The two types are independent of each other; some keys differ from the member names, such
 * as restrictShotPos for RestrictShotCirclePosition, so renaming a member must leave its key
 * alone.
 */
#include "game/data/profile/PlayerAccountSettings.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void PlayerAccountSettings::Describe(Fields& fields)
{
    using Settings = PlayerAccountSettings;
    fields("recordMode", &Settings::RecordMode);
    fields("saveAgentLogs", &Settings::SaveAgentLogs);
    fields("forceSaveAgentKnowledge", &Settings::ForceSaveAgentKnowledge);
    fields("restrictShotPos", &Settings::RestrictShotCirclePosition);
}

void PlayerClient::Describe(Fields& fields)
{
    fields("startVersion", &PlayerClient::StartVersion);
    fields("timeShift", &PlayerClient::TimeShift);
    fields("hasChangedName", &PlayerClient::HasChangedName);
    fields("hasChangedFlag", &PlayerClient::HasChangedFlag);
}

} // namespace Orvanne::Kestrune
