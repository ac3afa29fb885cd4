#pragma once

#include <memory>

namespace Orvanne::Kestrune {

class PlayerData;

/// A friend who plays too.
struct IngameFriendInfo
{
    std::shared_ptr<PlayerData> UserData;
};

} // namespace Orvanne::Kestrune
