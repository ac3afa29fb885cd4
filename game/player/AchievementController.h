#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Task.h"
#include "game/data/tables/Achievement.h"

namespace Orvanne::Kestrune {

class PlayerData;
struct AchievementState;
struct LeagueResult;
struct MatchEndEventArgs;
struct MatchStatisticsUpdateEventArgs;
struct TournamentResult;

/// Counts how far the player is with his achievements. What his profile proves, such as his level or his wins, is read
/// there, and the server does the same; the rest is seen in matches and told to the server. The platform's game service
/// hears of all of it between matches.
class AchievementController
{
public:
    AchievementController();

    static inline StaticEvent<const Achievement&> AchievementComplete_E;

    /// The profile has changed.
    void Update();
    /// Once after each load: what did not reach the server or the platform is told again.
    Task<> UpdatePlatformAchievements();
    void ResetState();
    /// The player begins anew: what this device has counted for him would come back with the next load.
    void ForgetProgress();

    /// For developers.
    std::string GetAchievementsLog() const;

private:
    void OnMatchEnded(const MatchEndEventArgs& args);
    void OnPoint(const MatchStatisticsUpdateEventArgs& args);
    void OnLeagueComplete(const LeagueResult& result);
    void OnTournamentComplete(const TournamentResult& result);
    void CollectFlag(CompleteSpecialAchievement::SpecialAchievementType type, int flag);
    void Count(const Achievement& achievement);
    /// What only this game knows.
    void Report(const Achievement& achievement, int progress, int mask);
    void OnProgress(const Achievement& achievement, int progress);
    void TellPlatform();

    /// Of that kind and not complete.
    template <class Kind, class Action>
    void ForEachOpen(Action action);

    std::vector<Subscription> _events;
    /// In this match.
    std::map<const Achievement*, int> _pointsInMatch;
    /// His agent has hit every ball of this match.
    bool _isAgentPlaying = false;
    bool _isUpdating = false;
    /// Wait for the end of the match.
    std::map<const Achievement*, int> _untold;
};

} // namespace Orvanne::Kestrune
