#pragma once

#include "engine/data/Bytes.h"

#include <cstdint>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

/// Of the two halves of an agent's knowledge: their bytes, or the actions in them.
struct KnowledgeSize
{
    uint32_t Primary = 0;
    uint32_t Secondary = 0;

    bool operator==(const KnowledgeSize&) const = default;
};

/// What an agent has learned, or a log of it, as it travels: two halves, each with a check sum if its agent gave one.
/// Nobody but the agent looks inside.
struct KnowledgeData
{
    Bytes Primary;
    Bytes Secondary;
    std::optional<uint32_t> PrimaryCrc;
    std::optional<uint32_t> SecondaryCrc;
    /// Where it lay; none for what was just learned.
    std::string FileName;

    KnowledgeSize Size() const
    {
        return {static_cast<uint32_t>(Primary.size()), static_cast<uint32_t>(Secondary.size())};
    }
    bool IsEmpty() const { return Primary.empty() && Secondary.empty(); }
};

} // namespace Orvanne::Kestrune
