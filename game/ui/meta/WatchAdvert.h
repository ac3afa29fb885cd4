#pragma once

#include <functional>
#include <string>

namespace Orvanne::Kestrune {

/// Shows a short film for a reward, wherever the player is. `seen` comes when he has watched it all; otherwise `unseen`, which
/// tells him why there is no reward.
///
///     WatchAdvert("shop", [] { RewardWindow::Claim(…); });
void WatchAdvert(std::string placement, std::function<void()> seen, std::function<void(bool hasFailed)> unseen = nullptr);

} // namespace Orvanne::Kestrune
