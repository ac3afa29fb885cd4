/*
 * Answers each wish to show an advert with a failed task.
 */
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

Task<> IAdsService::ShowAdsAsync(AdKind, std::string placement)
{
    throw AdvertisementException("There is no advert for " + placement);
    // Never reached, but it makes this a coroutine, so the exception lands in the task.
    co_return;
}

} // namespace Orvanne::Kestrune
