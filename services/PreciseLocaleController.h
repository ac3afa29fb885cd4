#pragma once

#include "services/ILocaleController.h"

namespace Orvanne::Kestrune {

/// What the desktop's environment says; what it leaves open is answered as by a device that does not tell.
class PreciseLocaleController final : public ILocaleController
{
public:
    std::string LanguageId() const override;
    std::string Language() const override;
    std::string Region() const override;
    std::string CurrencyCode() const override;
    std::string CurrencySymbol() const override;
};

} // namespace Orvanne::Kestrune
