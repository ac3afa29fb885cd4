#pragma once

#include <memory>

namespace Orvanne::Kestrune {

class MatchInfo;

/// Everything a match is played with but its picture: `content/match/match.json`. The game lays a stadium around it; tests
/// and simulations play it as it is.
///
/// Who works when in a fixed step does not follow from the document: `StepOrder.h` says it.
class MatchWorld
{
public:
    /// The court and those who run a match on it; `Grid` knows them from then on.
    static void Create();
    /// Makes both characters anew and starts the first serve. Whoever shall command them joins in
    /// `CharactersManager::Assembling_E` and is given the command in `Judge::MatchStarting`.
    static void Play(std::shared_ptr<MatchInfo> match);
};

} // namespace Orvanne::Kestrune
