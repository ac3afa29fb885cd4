#pragma once

#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

/// Adverts where there is no network outside: films of sponsors that the game has itself. They learn nothing of the
/// player, so nobody has to be asked.
class HouseAdverts final : public IAdsService
{
public:
    bool IsRewardedVideoAvailable() const override { return true; }
    Task<> ShowAdsAsync(std::string placement) override;
};

} // namespace Orvanne::Kestrune
