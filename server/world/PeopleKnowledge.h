#pragma once

#include "engine/data/Bytes.h"

#include <optional>
#include <string>

namespace Orvanne::Kestrune {

/// What the agents of the world's people know: people of one style and about one league share it. It comes with the
/// game
/// (`content/agents`), and games fetch it like the files of players.
class PeopleKnowledge
{
public:
    /// `half`: 1 or 2.
    static std::string KeyOf(const std::string& style, int league, int half);
    /// None for a key that was never given.
    static std::optional<Bytes> Read(const std::string& key);
};

} // namespace Orvanne::Kestrune
