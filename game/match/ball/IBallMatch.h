#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/CurrentService.h"
#include "game/terms/BoostType.h"
#include "game/terms/MatchTypes.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/terms/ShotTypes.h"
#include "game/terms/SurfaceType.h"

#include <memory>

namespace Orvanne::Kestrune {

class Area;
class PlayerSkills;

/// The match as the ball sees it. Where none is played there are beginners and no rules.
class IBallMatch : public CurrentService<IBallMatch>
{
public:
    virtual ~IBallMatch() = default;

    virtual MatchTypes MatchType() const { return MatchTypes::None; }
    /// There is a match, or one is being prepared.
    virtual bool IsPlanned() const { return false; }
    virtual bool IsStarted() const { return false; }
    virtual bool IsMatchPlaying() const { return false; }
    virtual bool IsServing() const { return false; }
    virtual SurfaceType CourtSurface() const { return SurfaceType::Acrilic; }
    /// Where a shot from that side must land; none when it may land anywhere.
    virtual const Area* GetTargetShotArea(PlayerCourtSides side, bool isServe) const { return nullptr; }

    // The player on that side.

    virtual const PlayerSkills& GetFinalSkills(PlayerCourtSides side) const;
    virtual Vector3 GetPosition(PlayerCourtSides side) const { return {}; }
    /// The highest ball that he can still smash, in metres.
    virtual float GetMaxSmashHeight(PlayerCourtSides side) const { return 3.0f; }
    virtual Kestrune::BoostType GetBoost(PlayerCourtSides side) const { return BoostType::None; }
    /// His boost has had its effect on a shot.
    virtual void ActivateBoost(PlayerCourtSides side) {}

    /// A setting of the local player's controls.
    virtual bool PerfectSwipeCanMiss() const { return false; }
    /// How the local player's return is timed: by his planned shot, the swipe that he has begun, or one that would
    /// begin now, `timeToReturnHit` before he hits.
    virtual TimingState GetReturnTiming(float timeToReturnHit) const { return TimingState::None; }
    /// How his serve would be timed now; none while he doesn't serve, and in replays.
    virtual TimingState GetServeTiming() const { return TimingState::None; }
    /// A replay has tossed the ball and may hold no serve for it: then it goes back into the hand.
    virtual void EndReplayedToss() {}

    /// Played against another device: what that one tells of its own balls counts.
    virtual bool IsNetworked() const { return false; }
    /// By somebody on another device, who tells of his shots.
    virtual bool IsPlayedRemotely(PlayerCourtSides side) const { return false; }
    /// He last told that he reaches the ball.
    virtual bool IsBallReachedRemotely(PlayerCourtSides side) const { return false; }
    /// The ball touches the net here, and didn't there.
    virtual void IgnoreNetContact() {}
};

} // namespace Orvanne::Kestrune
