/*
 * Gives game code the current analytics service through `Grid`.
 */
#include "game/analytics/IAnalyticsService.h"

#include "game/core/Grid.h"

namespace Orvanne::Kestrune {

IAnalyticsService& Grid::Analytics()
{
    return IAnalyticsService::Current();
}

} // namespace Orvanne::Kestrune
