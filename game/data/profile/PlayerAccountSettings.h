#pragma once

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

/// How much of a match is recorded.
enum class GameRecordMode
{
    Disabled = -1,
    Animation,
    ActionFull,
    AnimationFull
};

/// Switches that the server sets for an account.
struct PlayerAccountSettings
{
    GameRecordMode RecordMode = GameRecordMode::Animation;
    bool SaveAgentLogs = false;
    bool ForceSaveAgentKnowledge = false;
    bool RestrictShotCirclePosition = false;

    static void Describe(Fields& fields);
};

/// What the server remembers of the player's game.
struct PlayerClient
{
    int32_t StartVersion = 0;
    /// Milliseconds to add to the server's time wherever seasons, offers and tournaments are concerned.
    int64_t TimeShift = 0;
    bool HasChangedName = false;
    bool HasChangedFlag = false;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
