#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Task.h"
#include "game/terms/ErrorCode.h"

#include <string>

namespace Orvanne::Kestrune {

/// What the player sees when the server cannot be reached. This one has no screens, and is as patient as he would be.
class IConnectionScreens : public CurrentService<IConnectionScreens>
{
public:
    virtual ~IConnectionScreens() = default;

    /// Tells of it and counts down; true tries again. `canCancel`: he may give up instead.
    virtual Task<bool> AskToRetry(ErrorCode code, std::string message, bool canCancel);
    /// The game cannot go on like this: it loads again, or needs an update.
    virtual void ShowErrorMessage(ErrorCode code, const std::string& message) {}

    /// A match that needs the server has lost it: the message counts down, and the match stands still until
    /// `HideConnectionLost`. It stays so when the player had paused it himself.
    virtual void ShowConnectionLost(int seconds) {}
    virtual void HideConnectionLost() {}

    /// A recording is long on its way. True waits on.
    virtual Task<bool> AskToWaitForRecording() { return CompletedTask<bool>(true); }
};

} // namespace Orvanne::Kestrune
