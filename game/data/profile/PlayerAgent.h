#pragma once

#include "engine/data/Fields.h"

#include <optional>

namespace Orvanne::Kestrune {

/// Bits.
enum class AIFlags : uint32_t
{
    None = 0,
    GraphAge = 1,
    RL = 2,
    UpdateRLWeights = 4,
    ExplorationAI = 8,
    SaveKnowledge = 16
};

/// Where the files of a player's agent lie, each in two places.
struct PlayerAgent
{
    std::string PrimaryAcDataUrl;
    std::string SecondaryAcDataUrl;
    std::optional<uint32_t> PrimaryAcDataCrc;
    std::optional<uint32_t> SecondaryAcDataCrc;
    int32_t AcVersion = 0;
    /// How he plays until his agent has learned something of its own: an id of `content/world/styles.json`. Empty for
    /// players.
    std::string Style;
    AIFlags AcFlags = AIFlags::None;
    std::string PrimaryAclsUrl;
    std::string SecondaryAclsUrl;
    std::string PrimaryRefUrl;
    std::string SecondaryRefUrl;
    // Downloaded knowledge.
    std::vector<uint8_t> PrimaryAcData;
    std::vector<uint8_t> SecondaryAcData;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
