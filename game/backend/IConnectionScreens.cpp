/*
 * Stands in for the player where there are no screens: waits three real seconds, then retries,
 * whatever the error.
 */
#include "game/backend/IConnectionScreens.h"

namespace Orvanne::Kestrune {

Task<bool> IConnectionScreens::AskToRetry(ErrorCode, std::string, bool)
{
    co_await RealSeconds(3.0f);
    co_return true;
}

} // namespace Orvanne::Kestrune
