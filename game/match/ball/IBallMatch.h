#pragma once

#include "engine/math/Vector3.h"
#include "game/match/ball/SurfaceType.h"
#include "game/match/characters/BoostType.h"
#include "game/match/characters/ShotTypes.h"
#include "game/match/rules/PlayerCourtSides.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class Area;

/// What a player's final skills mean to the ball. Without a unit a skill goes from 0 to 1.
struct BallPlayer
{
    Vector3 Position;
    /// Metres a second.
    float Speed = 6.0f;
    /// The highest ball that he can still smash, in metres.
    float MaxSmashHeight = 3.0f;

    float Power = 1.0f;
    float ServePower = 1.0f;
    float Smash = 1.0f;
    float Spin = 1.0f;
    float Volley = 1.0f;
    /// Percent of the forehand.
    float BackhandPower = 100.0f;
    /// Percent.
    float Lob = 100.0f;
    /// The level that is shown, with all bonuses.
    float Precision = 100.0f;

    /// The boost that he plays with, and how much stronger it makes what it boosts.
    BoostType Boost = BoostType::None;
    float BoostCoefficient = 1.0f;
};

/// The match as the ball sees it. Where nothing is played, as in the club, there are average players and no rules.
class IBallMatch
{
public:
    virtual ~IBallMatch() = default;

    static IBallMatch& Current();
    /// None takes the match away.
    static void SetCurrent(std::shared_ptr<IBallMatch> match);

    virtual bool IsMatchPlaying() const { return false; }
    virtual bool IsServing() const { return false; }
    virtual SurfaceType CourtSurface() const { return SurfaceType::Acrilic; }
    virtual BallPlayer GetPlayer(PlayerCourtSides side) const { return {}; }
    /// Where a shot from that side must land; none when it may land anywhere.
    virtual const Area* GetTargetShotArea(PlayerCourtSides side, bool isServe) const { return nullptr; }
    /// A setting of the player's controls.
    virtual bool PerfectSwipeCanMiss() const { return false; }
    /// The player's boost has had its effect on a shot.
    virtual void ActivateBoost(PlayerCourtSides side) {}

    /// Played against another device: what that one reports of its own balls counts.
    virtual bool IsNetworked() const { return false; }
    virtual void AddToNetplayLog(std::string line) {}
};

} // namespace Orvanne::Kestrune
