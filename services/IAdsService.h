#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

/// Short films that a player watches for a reward. This one has none.
class IAdsService : public CurrentService<IAdsService>
{
public:
    virtual ~IAdsService() = default;

    /// Buttons that need one are seen only then.
    virtual bool IsRewardedVideoAvailable() const { return false; }
    /// `placement`: where in the game, "shop". Ends when he has seen it all; canceled when he closes it before.
    virtual Task<> ShowAdsAsync(std::string placement);
    /// The player allows those that are chosen for him, or not.
    virtual void SetTargeted(bool isTargeted) {}
};

} // namespace Orvanne::Kestrune
