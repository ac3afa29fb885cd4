/*
 * Forwards each event to the service that IAnalyticsService::Current() returns at the moment of
 * the call; nothing is kept here, so a replaced service gets the next event.
 */
#pragma once

#include "game/analytics/IAnalyticsService.h"

namespace Orvanne::Kestrune {

/// Short ways to the analytics service in use.
class AnalyticsSystem
{
public:
    static void LogAppEvent(std::string_view name, const JsonDictionary& parameters = {})
    {
        IAnalyticsService::Current().LogAppEvent(name, parameters);
    }
    static void LogAppEvent(std::string_view name, int64_t value, const JsonDictionary& parameters = {})
    {
        IAnalyticsService::Current().LogAppEvent(name, value, parameters);
    }
};

} // namespace Orvanne::Kestrune
