#pragma once

#include <string>

namespace Orvanne::Kestrune {

// Numbers are stored in records.
enum class BoostType { None, Forehand, Backhand, Serve, Volley, Precision, Outguard, Stamina, DropShot };

/// A card that strengthens one kind of play for a few serves.
class BoostInfo
{
public:
    std::string Id;
    Kestrune::BoostType BoostType = Kestrune::BoostType::None;
};

} // namespace Orvanne::Kestrune
