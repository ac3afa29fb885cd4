#pragma once

#include "engine/runtime/CurrentService.h"

#include <cstdint>
#include <string>

namespace Orvanne::Kestrune {

/// Reminders that the device shows by itself later, also while the game is closed. This one stands for a device that
/// shows none.
class INotificationService : public CurrentService<INotificationService>
{
public:
    virtual ~INotificationService() = default;

    /// Texts as the player reads them. `time`: in Unix milliseconds. One with an id takes the place of the one before.
    virtual void Schedule(const std::string& title, const std::string& message, int64_t time, int id = 0) {}
    /// Nothing happens when there is none.
    virtual void CancelNotification(int id) {}
};

} // namespace Orvanne::Kestrune
