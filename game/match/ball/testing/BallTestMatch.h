#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/IBallMatch.h"

namespace Orvanne::Kestrune {

/// A match on the authored court for tests, measurements and tools: everything in it can be set.
class BallTestMatch final : public IBallMatch
{
public:
    /// Makes the court and becomes the match that the ball sees.
    static BallTestMatch& Start()
    {
        auto match = std::make_shared<BallTestMatch>();
        match->Court = SceneDocument::Create("courts/singles.json").Get<CourtAreas>();
        SetCurrent(match);
        return *match;
    }

    void SetSkills(int level)
    {
        for (int type = 0; type < static_cast<int>(SkillPointType::None); ++type) {
            Skills.SetSkillValue(static_cast<SkillPointType>(type), level);
        }
    }

    CourtAreas* Court = nullptr;
    PlayerSkills Skills;
    Vector3 Positions[2] = {{0.0f, 0.0f, -12.5f}, {0.0f, 0.0f, 12.5f}};
    SurfaceType Surface = SurfaceType::Acrilic;
    Kestrune::BoostType Boost = BoostType::None;
    int BoostsActivated = 0;
    bool IsServeFromRight = true;
    bool IsServed = false;
    bool IsRemote = false;
    TimingState Timing = TimingState::None;

    bool IsPlanned() const override { return true; }
    bool IsStarted() const override { return true; }
    bool IsMatchPlaying() const override { return true; }
    bool IsServing() const override { return IsServed; }
    SurfaceType CourtSurface() const override { return Surface; }
    const Area* GetTargetShotArea(PlayerCourtSides side, bool isServe) const override
    {
        if (!isServe) {
            return IsBottom(side) ? &Court->TopArea : &Court->BottomArea;
        }
        if (IsBottom(side)) {
            return IsServeFromRight ? &Court->TopLeftArea : &Court->TopRightArea;
        }
        return IsServeFromRight ? &Court->BottomRightArea : &Court->BottomLeftArea;
    }
    const PlayerSkills& GetFinalSkills(PlayerCourtSides) const override { return Skills; }
    Vector3 GetPosition(PlayerCourtSides side) const override { return Positions[IsTop(side)]; }
    float GetMaxSmashHeight(PlayerCourtSides) const override { return 2.5f; }
    Kestrune::BoostType GetBoost(PlayerCourtSides) const override { return Boost; }
    void ActivateBoost(PlayerCourtSides) override { ++BoostsActivated; }
    TimingState GetReturnTiming(float) const override { return Timing; }
    bool IsNetworked() const override { return IsRemote; }
    bool IsPlayedRemotely(PlayerCourtSides side) const override { return IsRemote && IsTop(side); }
    bool IsBallReachedRemotely(PlayerCourtSides side) const override { return IsPlayedRemotely(side); }
};

} // namespace Orvanne::Kestrune
