#pragma once

#include "engine/math/Vector3.h"
#include "game/match/characters/ShotPoint.h"

#include <string>
#include <vector>

namespace Orvanne::Kestrune {

class Character;

/// What decides how exact a shot is, and how exact it was with that. Skills count from 1 to 120.
struct MissProbabilitySimulationData
{
    float StaminaNormalizedValue = 1.0f;
    int PrecisionValue = 1;
    int PowerSkillValue = 1;
    int LobSkillValue = 1;
    int VolleySkillValue = 1;
    int ServePrecision = 1;
    int ServePower = 1;
    /// Of a serve: how much of the toss was over when it was struck.
    float MiniGameResult = 0.0f;
    ShotTypes ShotType = ShotTypes::None;
    ShotTypes FinalShotType = ShotTypes::None;
    TimingState Timing = TimingState::Good;

    float MissProbability = 0.0f;
    float Radius = 0.0f;
    /// 0 for the smallest circle a shot begins with, 1 for the largest there is.
    float RadiusNormalized = 0.0f;

    float Area() const { return Radius * Radius * Pi; }
    std::string GetLog() const;
};

enum class SimulationParameterType
{
    None,
    Stamina,
    Precision,
    Power,
    Lob,
    Volley,
    ServePrecision,
    ServePower,
    MinigameResult
};

/// For tuning: a shot of the local player that is only thought. It shows the circle that his skills, his legs and his
/// timing would make, and tells how likely the ball would be out.
class ShotCircleSimulationController
{
public:
    bool IsSimulationActive() const { return _isActive; }
    /// While it is on, touches make no shots.
    void SetSimulationState(bool isOn);

    // The shot. `FinalShotType` is what his body makes of it.

    Vector3 SwipeStart{0.0f, 0.0f, -6.0f};
    Vector3 SwipeEnd{0.0f, 0.0f, 6.0f};
    /// Aims at the end of the swipe instead of by its way over the screen.
    bool UseTapPreview = false;
    ShotTypes ShotType = ShotTypes::None;
    ShotTypes FinalShotType = ShotTypes::None;
    TimingState ShotTiming = TimingState::Good;
    float ServeTossTimeNormalized = 0.0f;

    /// Every frame while it is on.
    void Simulate();
    /// As it would while the ball comes, until the target is moved.
    void ShrinkShotCircle();
    /// Of the last simulated shot: the share of its circle that lies outside.
    float MissProbability(float& radius) const;

    // For tables. The player keeps what was set last.

    void CalculateMissProbability(MissProbabilitySimulationData& data);
    /// 100 by 100: the first parameter grows with the row, the second one with the column.
    std::vector<std::vector<MissProbabilitySimulationData>>
    CalcMissProbabilityWithVariableParametrs(const MissProbabilitySimulationData& source, SimulationParameterType x,
                                             SimulationParameterType y);
    /// `value`: from 0 to 100. Throws for a parameter that can't be simulated.
    static void EvaluateParameterType(MissProbabilitySimulationData& data, int value, SimulationParameterType type);

private:
    static Character& Player();
    ShotPoint SwipedPoint() const;
    void SetMissProbabilitySimulationParametrsForCharacter(const MissProbabilitySimulationData& data);

    bool _isActive = false;
    bool _isShrinking = false;
    Vector3 _shrinkingTarget;
};

} // namespace Orvanne::Kestrune
