#pragma once

#include "services/IConsentService.h"

namespace Orvanne::Kestrune {

/// Asks where the law wants it, once the server's configuration says that somebody outside wants to know anything. The
/// answer stands in the player's profile and holds on all his devices. No is an answer too: it holds for a week.
class ConsentService final : public IConsentService
{
public:
    bool NotGdprUser() const override;
    bool UnderAgeOfConsent() const override;
    std::optional<bool> GdprConsent() const override;
    Task<> RequestConsentForm(bool isForced) override;
};

} // namespace Orvanne::Kestrune
