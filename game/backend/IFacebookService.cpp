/*
 * Lets code that only knows `Grid` reach the current social network service.
 */
#include "game/backend/IFacebookService.h"

#include "game/core/Grid.h"

namespace Orvanne::Kestrune {

IFacebookService& Grid::Facebook()
{
    return IFacebookService::Current();
}

} // namespace Orvanne::Kestrune
