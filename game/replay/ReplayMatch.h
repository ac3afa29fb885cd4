#pragma once

#include "game/terms/PlayerCourtSides.h"

#include <memory>

namespace Orvanne::Kestrune {

class MatchInfo;
class PlayerData;
class Record;

/// A recording as a match: the same players at the same place.
class ReplayMatch
{
public:
    static std::shared_ptr<MatchInfo> CreateMatch(const Record& record);
    static std::shared_ptr<PlayerData> CreatePlayerData(const Record& record, PlayerCourtSides side);

    /// On the court that is loaded. `isMatchReview`: what could be done better, not the best points.
    static void Start(std::shared_ptr<Record> record, bool isMatchReview = false);
};

} // namespace Orvanne::Kestrune
