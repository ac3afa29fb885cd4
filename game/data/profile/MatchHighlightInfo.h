#pragma once

#include "engine/data/Fields.h"

#include <memory>
#include <optional>

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

/// Another player in short.
struct ShortPlayerData
{
    std::string Id;
    std::string Name;
    std::string FacebookId;
    int32_t EloRating = 0;
    int32_t CharacterId = 0;

    std::shared_ptr<PlayerData> ToPlayerData(GameData& data) const;

    static void Describe(Fields& fields);
};

/// A match of the player's agent that is worth watching.
struct MatchHighlightInfo
{
    ShortPlayerData Opponent;
    int32_t AgentScore = 0;
    int32_t OpponentScore = 0;
    std::string RecordUrl;
    std::optional<int32_t> HighlightRating;
    std::optional<int32_t> GameVersion;

    bool IsVictory() const { return OpponentScore < AgentScore; }

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
