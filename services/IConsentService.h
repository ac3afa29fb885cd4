#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Event.h"
#include "engine/runtime/Task.h"

#include <optional>

namespace Orvanne::Kestrune {

/// Whether the player has agreed that others learn of him. This one answers where nobody has to be asked.
class IConsentService : public CurrentService<IConsentService>
{
public:
    virtual ~IConsentService() = default;

    /// He lives where he need not be asked.
    virtual bool NotGdprUser() const { return true; }
    /// Children are asked nothing.
    virtual bool UnderAgeOfConsent() const { return false; }
    /// Empty until he has answered.
    virtual std::optional<bool> GdprConsent() const { return true; }
    bool ConsentUnknown() const { return !NotGdprUser() && !GdprConsent(); }
    /// Others may be asked for adverts, and hear of him.
    bool CanRequestAds() const { return NotGdprUser() || GdprConsent() == true; }

    /// Shows him the form when he has to answer one. `isForced`: also when he has answered before.
    virtual Task<> RequestConsentForm(bool isForced) { return CompletedTask<void>(); }

    Event<> ConsentStatusUpdated;
};

} // namespace Orvanne::Kestrune
