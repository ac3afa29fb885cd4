#include "services/IAdsService.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

Task<> IAdsService::ShowAdsAsync(std::string placement)
{
    throw std::runtime_error("There is no advert for " + placement);
    co_return;
}

} // namespace Orvanne::Kestrune
