#pragma once

#include "engine/runtime/Task.h"

#include <memory>

namespace Orvanne::Kestrune {

class Character;
class MatchInfo;
class PluginAI;
struct MatchEndEventArgs;

/// The agents around a match: what they know before it, and what is kept of it afterwards.
namespace MatchAgents {

/// Once both characters stand. The player's agent gets what it has learned from him so far, the opponent is prepared to
/// play as his own agent does. What can't be had leaves them to plainer players: a match never waits for ever.
Task<> Load(std::shared_ptr<const MatchInfo> match);
/// Only the opponent. `isStandIn`: his agent couldn't be had then, so it isn't asked for.
Task<> LoadOpponent(std::shared_ptr<const MatchInfo> match, bool isStandIn = false);
/// The player's agent has watched a match to its end: what it has learned in a rated one is kept, by some accounts in
/// all.
void Save(const PluginAI& agent, const MatchEndEventArgs& result);

/// Whether the opponent takes boosts in this match.
void DecideBoosts(Character& opponent, const MatchInfo& match);

} // namespace MatchAgents
} // namespace Orvanne::Kestrune
