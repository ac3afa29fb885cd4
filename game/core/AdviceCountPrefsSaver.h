#pragma once

#include <set>

namespace Orvanne::Kestrune {

/// Keeps on the device which advices of the match review the player has seen, by their numbers.
class AdviceCountPrefsSaver
{
public:
    static void Save(const std::set<int>& viewedAdvices);
    /// Adds those that were kept.
    static void Load(std::set<int>& viewedAdvices);
};

} // namespace Orvanne::Kestrune
