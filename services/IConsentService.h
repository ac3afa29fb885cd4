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
    /// Empty until he has answered.
    virtual std::optional<bool> GdprConsent() const { return true; }
    virtual bool ConsentUnknown() const { return false; }
    virtual bool CanRequestAds() const { return true; }
    virtual bool CanShowAds() const { return true; }

    /// What is known about him is of today.
    virtual bool IsConsentUpdated() const { return true; }
    /// Shows him the form when he has to answer one. `isForced`: also when he has answered before; `isSkipped`: only
    /// finds out.
    virtual Task<bool> RequestConsentForm(bool isForced, bool isSkipped) { return CompletedTask<bool>(true); }

    Event<> ConsentStatusUpdated;
};

} // namespace Orvanne::Kestrune
