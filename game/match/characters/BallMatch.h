/*
 * Declares the match as the ball code queries it through IBallMatch, one override for each
 * question. The class has no data members, so an object of it costs nothing to keep and has
 * nothing to reset between matches.
 */
#pragma once

#include "game/match/ball/IBallMatch.h"

namespace Orvanne::Kestrune {

/// The judge's match, with its two characters, as the ball sees it.
class BallMatch final : public IBallMatch
{
public:
    MatchTypes MatchType() const override;
    bool IsPlanned() const override;
    bool IsStarted() const override;
    bool IsMatchPlaying() const override;
    bool IsServing() const override;
    /// That of the match's arena.
    SurfaceType CourtSurface() const override;
    const Area* GetTargetShotArea(PlayerCourtSides side, bool isServe) const override;

    const PlayerSkills& GetFinalSkills(PlayerCourtSides side) const override;
    Vector3 GetPosition(PlayerCourtSides side) const override;
    float GetMaxSmashHeight(PlayerCourtSides side) const override;
    Kestrune::BoostType GetBoost(PlayerCourtSides side) const override;
    void ActivateBoost(PlayerCourtSides side) override;

    bool PerfectSwipeCanMiss() const override;
    // The time is used only when the human player has neither a shot point nor an unused swipe.
    TimingState GetReturnTiming(float timeToReturnHit) const override;
    TimingState GetServeTiming() const override;
    void EndReplayedToss() override;

    bool IsNetworked() const override;
    bool IsPlayedRemotely(PlayerCourtSides side) const override;
    // False for a side that is played locally, whether or not the ball can be reached there.
    bool IsBallReachedRemotely(PlayerCourtSides side) const override;
};

} // namespace Orvanne::Kestrune
