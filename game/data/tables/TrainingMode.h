#pragma once

#include "game/data/tables/Price.h"
#include "game/terms/MatchTypes.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

/// One way to train with a coach.
struct TrainingMode
{
    TrainingType Type = TrainingType::None;
    std::string CoachId;
    Kestrune::Price Price;
    std::string NameKey;

    std::string Id() const { return EnumName(Type); }
    /// With which it costs nothing today.
    int FreeTrainingPoints(const PlayerData& player, const GameData& data, int64_t now) const;
    bool IsAvailable(const PlayerData& player, const GameData& data, int64_t now) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
