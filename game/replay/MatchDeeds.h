#pragma once

#include "game/terms/TennisAction.h"

#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class Record;

/// What the player did in a rated match, step by step: he reports it with the result. With both players and the match's
/// seed the match can be played again from it (`MatchReferee`).
struct MatchDeeds
{
    /// Serves, too: `NewServe`. A row is a `TennisAction`; noughts at its end are left out.
    std::vector<std::vector<float>> Actions;
    /// `MatchBuild`: only the same kind can say what comes out.
    std::string Build;
    /// By turns a step and what he held from then on: `HeldGamepad`, packed.
    std::vector<int32_t> Held;
    int32_t Arena = 0;
    /// The opponent took boosts when he liked.
    bool HasOpponentBoosts = false;
    /// He played with the racket whose trial he had been offered.
    bool HasTrialRacket = false;
    /// The opponent's agent couldn't be had, and another one played for it.
    bool HasStandIn = false;

    static void Describe(Fields& fields);
    /// Of `GameRecorder::Deeds`.
    void Take(const Record& deeds);
    /// In the order of steps. Throws `std::invalid_argument` for what no game reports.
    std::vector<TennisAction> Read() const;

    /// All chance of a rated match follows from its id: nobody chooses his luck.
    static int32_t SeedOf(const std::string& matchId);
};

} // namespace Orvanne::Kestrune
