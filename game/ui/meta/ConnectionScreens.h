#pragma once

#include "game/backend/IConnectionScreens.h"
#include "game/session/SessionController.h"

#include <memory>
#include <optional>
#include <vector>

namespace Orvanne::Kestrune {

/// Tells the player when the server can't be reached. He needs to do nothing: it tries again by itself.
class ConnectionScreens final : public IConnectionScreens
{
public:
    /// The player sees them go by, or doesn't wait for them.
    static constexpr int RetrySeconds = 3;

    Task<bool> AskToRetry(ErrorCode code, std::string message, bool canCancel) override;
    void ShowErrorMessage(ErrorCode code, const std::string& message) override;
    void ShowConnectionLost(int seconds) override;
    void HideConnectionLost() override;

private:
    void Watch(ErrorCode code, const std::string& message);

    /// Refusals that came quickly after another.
    std::vector<ErrorCode> _streak;
    std::optional<float> _lastErrorTime;
    bool _isStreakReported = false;
    std::unique_ptr<SessionController::PauseSection> _pause;
};

} // namespace Orvanne::Kestrune
