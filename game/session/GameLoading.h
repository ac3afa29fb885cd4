#pragma once

#include "engine/runtime/Routine.h"
#include "game/backend/ProfileInfo.h"

#include <optional>

namespace Orvanne::Kestrune {

class SessionController;

/// From the icon to the club, stage by stage. Each stage has a name, which reports carry, and may fail: then the player
/// is told what happened, and can try again.
class GameLoading
{
public:
    /// `profile`: whom to log in as; otherwise who played here last.
    static Routine Run(SessionController& session, std::optional<ProfileInfo> profile);
    /// Cameras, the place where the player is, and its court: they stay for as long as the program runs.
    static void MakeSystemScenes();

private:
    static Routine Stages(SessionController& session, std::optional<ProfileInfo> profile);
    static void Enter(SessionController& session, const char* stage);
};

} // namespace Orvanne::Kestrune
