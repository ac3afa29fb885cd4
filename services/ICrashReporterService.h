#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/EngineLog.h"

#include <string_view>

namespace Orvanne::Kestrune {

/// Gathers what a crash report should tell. This one keeps nothing.
class ICrashReporterService : public CurrentService<ICrashReporterService>
{
public:
    virtual ~ICrashReporterService() = default;

    /// Records the engine's log from that level on.
    virtual void Init(LogType lowest) {}
    virtual void Log(std::string_view message) {}
    virtual void SetCustomKey(std::string_view key, std::string_view value) {}
    virtual void SetUserId(std::string_view id) {}
    /// What is told before the device's service is ready is dropped.
    virtual void SetServicesInitialized(bool isInitialized) {}
    virtual void SetEnabled(bool isEnabled) {}
    /// An error that did not end the program, with what caused it.
    virtual void CustomReport(std::string_view message, std::string_view cause) {}
};

} // namespace Orvanne::Kestrune
