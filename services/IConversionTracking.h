#pragma once

#include "engine/runtime/CurrentService.h"

#include <string>

namespace Orvanne::Kestrune {

/// Tells advertisers whose players stay. This one tells nobody.
class IConversionTracking : public CurrentService<IConversionTracking>
{
public:
    virtual ~IConversionTracking() = default;

    /// `useConsent`: the service asks for the player's consent itself.
    virtual void Connect(const std::string& key, bool useConsent) {}
    virtual void LogEvent(const std::string& key, const std::string& name) {}
};

} // namespace Orvanne::Kestrune
