#pragma once

#include "engine/data/Json.h"
#include "engine/runtime/CurrentService.h"

#include <string_view>

namespace Orvanne::Kestrune {

/// Follows how players get on in the game. This one follows nobody.
class IProductAnalyticsPlugin : public CurrentService<IProductAnalyticsPlugin>
{
public:
    virtual ~IProductAnalyticsPlugin() = default;

    virtual void ReportEvent(std::string_view eventId, const JsonDictionary& parameters) {}
    /// What was gathered goes out now.
    virtual void SendEventsBuffer() {}
};

} // namespace Orvanne::Kestrune
