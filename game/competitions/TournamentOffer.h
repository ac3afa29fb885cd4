#pragma once

#include "game/data/tables/Price.h"

#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;
class TournamentScheduleRecord;

enum class TournamentPhase
{
    /// It begins later, or he may enter it again later.
    Waiting,
    Open,
    Over,
    /// He has won it in this season.
    Won
};

/// A tournament of the calendar, as the player finds it now. `now`: with his time shift.
struct TournamentOffer
{
    static TournamentOffer Of(const PlayerData& player, std::shared_ptr<const TournamentScheduleRecord> scheduled,
                              const GameData& data, int64_t now);
    /// In the order in which they are listed.
    static std::vector<TournamentOffer> All(const PlayerData& player, const GameData& data, int64_t now);

    std::shared_ptr<const TournamentScheduleRecord> Scheduled;
    TournamentPhase Phase = TournamentPhase::Waiting;
    /// Milliseconds until it begins or ends; -1 when it never ends.
    int64_t TimeLeft = 0;
    Price JoinPrice;
    /// After a defeat in this season.
    bool IsRetry = false;
    bool CanPay = true;
    /// In his last try; 0 before the first.
    int LastPlace = 0;
};

} // namespace Orvanne::Kestrune
