/*
 * Writes a price as dollars with two decimals, 0.5 as "$0.50", and answers a purchase with a task
 * canceled from the start.
 */
#include "services/IStoreService.h"

#include "engine/data/Format.h"

namespace Orvanne::Kestrune {

std::string IStoreService::PriceText(const std::string&, float dollars) const
{
    return "$" + Format("{0:F2}", dollars);
}

Task<IStoreService::Purchase> IStoreService::BuyAsync(std::string, float)
{
    TaskSource<Purchase> source;
    source.TrySetCanceled();
    return source.Task();
}

} // namespace Orvanne::Kestrune
