#pragma once

#include "engine/runtime/Task.h"
#include "game/data/tables/RewardData.h"

namespace Orvanne::Kestrune {

/// Waits for it and shows what it has brought. When it fails the player is told, and the reward is still there.
Task<> CollectReward(Task<RewardData> collecting);

} // namespace Orvanne::Kestrune
