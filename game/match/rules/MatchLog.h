#pragma once

#include "engine/runtime/Event.h"
#include "game/terms/PlayerCourtSides.h"

#include <optional>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

class Judge;
class MatchInfo;
struct MatchEndEventArgs;

/// How the ratings of both players have changed, as the server answers to a saved result.
struct MatchRatings
{
    int OldRating = 0;
    int RatingReward = 0;
    int OpponentRating = 0;
    int OpponentOldRating = 0;
};

/// What telemetry gets to know of a match: its start, and when the result is saved, how it went.
class MatchLog
{
public:
    struct Entry
    {
        /// The kind of match, as telemetry names it: "leagueMatch".
        std::string_view Event;
        /// "Start", "Win", "Lose", "Quit" or "End".
        std::string_view Code;
        /// A JSON object.
        std::string Text;
        int Seconds = 0;
    };
    static inline StaticEvent<const Entry&> Written_E;

    static void Write(const Judge& judge, std::string_view code, std::optional<PlayerCourtSides> winner = {},
                      const MatchRatings* ratings = nullptr);
    /// Whoever saves the result calls it. `ratings`: none when they don't change.
    static void Write(const Judge& judge, const MatchEndEventArgs& result, const MatchRatings* ratings);
};

} // namespace Orvanne::Kestrune
