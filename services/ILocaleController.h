#pragma once

#include "engine/runtime/CurrentService.h"

#include <string>

namespace Orvanne::Kestrune {

/// Language, place and money of the device. This one answers for a device that does not tell.
class ILocaleController : public CurrentService<ILocaleController>
{
public:
    virtual ~ILocaleController() = default;

    virtual std::string LanguageId() const { return "en_US"; }
    virtual std::string Language() const { return "en"; }
    virtual std::string Region() const { return "US"; }
    virtual std::string CurrencyCode() const { return "USD"; }
    virtual std::string CurrencySymbol() const { return "$"; }
};

} // namespace Orvanne::Kestrune
