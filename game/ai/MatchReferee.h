#pragma once

#include "engine/runtime/Event.h"
#include "game/match/characters/CharacterTypes.h"
#include "game/match/rules/Score.h"
#include "game/terms/TennisAction.h"

#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

class MatchInfo;
struct ServeEndEventData;

/// Plays a match again to see what comes out. The player does what he did, as far as anybody like him can do it. Nobody
/// tells his opponent what he did: he decides anew, by the same knowledge and the same luck.
class MatchReferee
{
public:
    /// `match`: a replay, whose characters stand on the court; the opponent knows what he knew then. `deeds`: what the
    /// player did, in the order of steps.
    MatchReferee(std::shared_ptr<MatchInfo> match, std::vector<TennisAction> deeds);
    MatchReferee(const MatchReferee&) = delete;
    ~MatchReferee();

    /// The match has ended by its rules, or will never do so. Until then it goes on with every step of the loop.
    bool IsOver() const;
    const Kestrune::Score& Score() const { return _score; }

private:
    void Step();
    void Play(TennisAction action, CommanderTypes commander) const;
    static void OnServeEnd(const ServeEndEventData& serve);

    /// Of the player, and of his agent where it played for him.
    std::vector<TennisAction> _deeds;
    std::vector<TennisAction> _agentsDeeds;
    Kestrune::Score _score;
    bool _isDecided = false;
    int32_t _lastStep = -1;
    int32_t _longest = 0;
    std::vector<Subscription> _subscriptions;
};

} // namespace Orvanne::Kestrune
