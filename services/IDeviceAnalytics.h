#pragma once

#include "engine/data/Json.h"
#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Task.h"

#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// The device's own analytics. This one is for a device without any.
class IDeviceAnalytics : public CurrentService<IDeviceAnalytics>
{
public:
    virtual ~IDeviceAnalytics() = default;

    /// False when it can't be used.
    virtual Task<bool> Start() { return CompletedTask<bool>(false); }
    virtual void SetCollecting(bool isCollecting) {}
    virtual void SetUserId(std::string_view id) {}
    virtual void SetUserProperty(std::string_view name, std::string_view value) {}
    virtual void LogEvent(std::string_view name, const JsonDictionary& parameters) {}
};

} // namespace Orvanne::Kestrune
