#pragma once

#include "services/INotificationService.h"
#include "services/IPushService.h"

namespace Orvanne::Kestrune {

/// For a machine that no messages can be sent to: it has a token all the same, so that the server knows what it would
/// want.
class LocalPushService final : public IPushService
{
public:
    /// Made once, and kept among the player's data.
    Task<std::string> Token() override;
};

/// Writes the reminders into "reminders.json" among the player's data.
class LocalNotificationService final : public INotificationService
{
public:
    void Schedule(const std::string& title, const std::string& message, int64_t time, int id = 0) override;
    void CancelNotification(int id) override;
};

} // namespace Orvanne::Kestrune
