#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Event.h"

#include <optional>

namespace Orvanne::Kestrune {

/// Whether the player has agreed that others learn of him. This one answers where nobody has to be asked.
class IConsentService : public CurrentService<IConsentService>
{
public:
    virtual ~IConsentService() = default;

    /// He lives where he need not be asked.
    virtual bool NotGdprUser() const { return true; }
    /// Empty until he has answered.
    virtual std::optional<bool> GdprConsent() const { return true; }
    virtual bool ConsentUnknown() const { return false; }
    virtual bool CanRequestAds() const { return true; }
    virtual bool CanShowAds() const { return true; }

    Event<> ConsentStatusUpdated;
};

} // namespace Orvanne::Kestrune
