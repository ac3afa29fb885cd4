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

    /// Texts as the player reads them. `time`: in Unix milliseconds.
    virtual void Schedule(const std::string& title, const std::string& message, int64_t time) {}
    virtual void CancelAll() {}
};

} // namespace Orvanne::Kestrune
