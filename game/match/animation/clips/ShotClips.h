#pragma once

#include "game/match/adjustment/AdjustmentTypes.h"
#include "game/match/animation/MovementState.h"
#include "game/match/animation/clips/ShotClip.h"
#include "game/terms/ShotTypes.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// Which swing and which steps a shot is made of.
struct ShotSketch
{
    std::string Name; // of the animator's state
    AdjustmentShotTypes Type = AdjustmentShotTypes::None;
    ShotHandTypes Hand = ShotHandTypes::Forehand;
    /// Where it is not the one that the type and the hand are played with.
    std::optional<MovementState> State;
    /// Of a shot that is played in a direction of choice: which eighth of a turn.
    std::optional<int> Sector;
    std::string Swing;
    std::string Sliced; // the swing instead of it when the shot is turned into a slice; may be none
    std::string Steps;
    float Lower = 0.0f;
    /// Of a swing at a ball that is already past: no shot, so it is in no table and tells nobody of an impact.
    struct Miss
    {
        float Time = 0.0f;
        float Length = 0.0f;
        Vector2 Shift;

        static void Describe(Fields& fields);
    };
    std::optional<Miss> Missed;

    static void Describe(Fields& fields);
};

/// The authored shots, put together with the tables that the planners use.
class ShotClips
{
public:
    ShotClips();

    const std::vector<ShotSketch>& Sketches() const { return _sketches; }
    ShotClip Clip(const ShotSketch& sketch) const;
    const std::vector<PostureKey>& Swing(const std::string& name) const { return _swings.at(name); }

private:
    std::vector<ShotSketch> _sketches;
    std::map<std::string, std::vector<PostureKey>> _swings;
    std::map<std::string, StepPattern> _steps;
};

} // namespace Orvanne::Kestrune
