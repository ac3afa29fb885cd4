#pragma once

#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Task.h"
#include "game/data/tables/RewardData.h"
#include "game/ui/meta/RewardPart.h"

namespace Orvanne::Kestrune {

/// Waits for it and shows what it has brought, behind the `parts` that come with it; coins alone need no window when
/// they can fly `from` somewhere. When it fails the player is told, and the reward is still there.
Task<> CollectReward(Task<RewardData> collecting, std::vector<RewardPart> parts = {}, Ref<SceneObject> from = {});

} // namespace Orvanne::Kestrune
