#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class MatchInfo;
class PlayerData;

/// Matches without an account, between ready-made players in full stadiums.
class PracticeMatch
{
public:
    /// Makes all that a match needs but the place, which is the scene `stadiums/` … of that name. `Grid` knows the
    /// controllers from then on.
    static void Enter(const std::string& stadium);

    /// Who stands on the court; names are those of `content/data/player_templates.json`.
    struct Players
    {
        std::string Player = "normal";
        std::string Opponent = "easyOpponent";
        /// Matches that the person at the screen has played: newcomers get help.
        int Experience = 0;
        /// There is no such person: both sides are scripted.
        bool IsDemonstration = false;

        std::shared_ptr<PlayerData> CreatePlayer() const;
        std::shared_ptr<PlayerData> CreateOpponent() const;
    };
    static constexpr int Difficulties = 3;
    /// From 0.
    static Players OfDifficulty(int difficulty);
    /// Equals, for who only watches.
    static Players Demonstration() { return {"easyOpponent", "normalOpponent", 0, true}; }

    /// One match after the other, each in the next arena.
    static void Play(int32_t seed, const Players& players);
    /// Only this one.
    static void Play(std::shared_ptr<MatchInfo> match);
};

} // namespace Orvanne::Kestrune
