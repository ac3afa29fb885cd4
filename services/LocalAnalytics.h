/*
 * Turns analytics calls into lines of `LocalEvents`, each class under a service name of its own:
 * "device", "product" or "conversion". What the device service is told goes through one private
 * method that asks whether collecting is on; the other two write at once and have no such switch.
 */
#pragma once

#include "services/IConversionTracking.h"
#include "services/IDeviceAnalytics.h"
#include "services/IProductAnalyticsPlugin.h"
#include "services/LocalEvents.h"

namespace Orvanne::Kestrune {

// The analytics services where there are none outside: what they would send is noted in `LocalEvents`.

class LocalDeviceAnalytics final : public IDeviceAnalytics
{
public:
    Task<bool> Start() override { return CompletedTask<bool>(true); }
    void SetCollecting(bool isCollecting) override { _isCollecting = isCollecting; }
    void SetUserId(std::string_view id) override { Note("user", {{"id", id}}); }
    void SetUserProperty(std::string_view name, std::string_view value) override
    {
        Note("property", {{"name", name}, {"value", value}});
    }
    void LogEvent(std::string_view name, const JsonDictionary& parameters) override { Note(name, parameters); }

private:
    void Note(std::string_view event, const JsonDictionary& parameters) const
    {
        if (_isCollecting) {
            LocalEvents::Write("device", event, parameters);
        }
    }

    // Off until `SetCollecting(true)`. What is reported before that, a user id included, is
    // dropped and not made up for later.
    bool _isCollecting = false;
};

class LocalProductAnalytics final : public IProductAnalyticsPlugin
{
public:
    void ReportEvent(std::string_view eventId, const JsonDictionary& parameters) override
    {
        LocalEvents::Write("product", eventId, parameters);
    }
};

class LocalConversionTracking final : public IConversionTracking
{
public:
    // The first argument doesn't reach the file, and the parameters stay the empty default.
    void LogEvent(const std::string&, const std::string& name) override { LocalEvents::Write("conversion", name); }
};

} // namespace Orvanne::Kestrune
