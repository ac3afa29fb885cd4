/*
 * Shows the bottom player's shot circle for a swipe set by hand and works out how likely that shot
 * is to miss. `SetSimulationState` silences the human commander and opens the way; `Simulate`
 * turns the swipe fields into a `ShotPoint` and activates the circle, from which `MissProbability`
 * then reads. The tables go the same way for each cell, after writing its values into the player's
 * skills and stamina and into the controller's fields. As they share one player and one circle,
 * the order is to set, simulate and read, one cell at a time.
 */
#include "game/match/input/ShotCircleSimulationController.h"

#include "engine/data/EnumNames.h"
#include "engine/data/Format.h"
#include "engine/graphics/Camera.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/ball/Area.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharacterTuning.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/input/SwipeState.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/rules/Judge.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

constexpr int HighestSkill = 120;
// Both the cells along each side of a table and the divisor that turns an index into a share, so a
// change alters size and step together.
constexpr int GridSize = 100;

Vector2 PixelOf(Vector3 place)
{
    Vector3 screen = Camera::Main()->WorldToScreenPoint(place);
    return {screen.x, screen.y};
}

} // namespace

std::string MissProbabilitySimulationData::GetLog() const
{
    return Format("\nMiss probability: {0:F4}\nRadius: {1:F4}\nRadius norm: {2:F4}\nArea: {3:F4}\nStamina: {4:F3}",
                  MissProbability, Radius, RadiusNormalized, Area(), StaminaNormalizedValue) +
           Format("\nPrecision: {0}\nPower: {1}\nLob: {2}\nVolley: {3}", PrecisionValue, PowerSkillValue, LobSkillValue,
                  VolleySkillValue) +
           Format("\nServe precision: {0}\nServe power: {1}\nMini-game result: {2:F4}", ServePrecision, ServePower,
                  MiniGameResult) +
           Format("\nShot: {0}\nFinal shot: {1}\nTiming: {2}", ShotType, FinalShotType, Timing);
}

// Looked up on each call and not kept, so it follows the current match. A judge and a bottom
// player must exist.
Character& ShotCircleSimulationController::Player()
{
    return *Grid::JDG()->BottomPlayer();
}

void ShotCircleSimulationController::SetSimulationState(bool isOn)
{
    _isActive = isOn;
    _isShrinking = false;
    Character& player = Player();
    // A shrinking that still runs would go on changing the circle in the new state.
    player.GameBehaviour().ShotCircle().StopShrinking();
    // He may have no human commander, and then there is nobody to silence. Simulation is a reason
    // of its own, so switching off takes back just what was set here.
    if (CharacterCommander* human = player.GetCharacterCommander(CommanderTypes::Human)) {
        human->NoHitPoints.Set(CharacterCommander::Silence::Simulation, isOn);
        human->NoMovePoints.Set(CharacterCommander::Silence::Simulation, isOn);
    }
    if (!isOn) {
        player.GameBehaviour().ShotCircle().Hide();
    }
}

/// The way over the screen counts, as for a real finger.
ShotPoint ShotCircleSimulationController::SwipedPoint() const
{
    SwipeState swipe;
    swipe.SwipeStartPos = SwipeStart;
    swipe.SwipeEndPos = SwipeEnd;
    swipe.SwipeStartScreenPos = PixelOf(SwipeStart);
    swipe.SwipeEndScreenPos = PixelOf(SwipeEnd);
    swipe.IsSwipeStarted = true;
    Character& player = Player();
    bool isServe = ShotType == ShotTypes::Serve;
    // A serve is aimed at another area than a return, so the kind of shot must be known first.
    const Area& area = Grid::JDG()->GetTargetShotArea(PlayerCourtSides::BottomPlayer, isServe);
    if (!isServe) {
        ShotPoint point(SwipeTarget::Select(player, area, swipe, ShotTiming, false), ShotType);
        point.ShotPointTiming = ShotTiming;
        return point;
    }
    // `CalcMiniGameValue` fills in the timing from the toss time, so a serve doesn't use
    // `ShotTiming`. The line below must come after this one.
    TimingState timing = TimingState::None;
    float precision = ServeGame::PrecisionOf(ServeGame::CalcMiniGameValue(ServeTossTimeNormalized, timing));
    // Renamed before the target and the power are worked out, since both are given the timing.
    timing = timing == TimingState::Perfect ? TimingState::PerfectServe : timing;
    ShotPoint point(SwipeTarget::Select(player, area, swipe, timing, false), ShotTypes::Serve,
                    ServeGame::CalcServePowerForTiming(timing), precision);
    point.ShotPointTiming = timing;
    return point;
}

void ShotCircleSimulationController::Simulate()
{
    ShotCircle& circle = Player().GameBehaviour().ShotCircle();
    // While the circle shrinks on the same target it is left alone, as activating it would undo
    // the shrinking. A moved `SwipeEnd` ends that and shows the new point.
    if (_isShrinking && SwipeEnd == _shrinkingTarget) {
        return;
    }
    if (std::exchange(_isShrinking, false)) {
        circle.StopShrinking();
    }
    // The tap preview puts the circle right on `SwipeEnd`; a swipe goes through the same selection
    // as in play. A swipe is aimed with `ShotType`, but the circle is then drawn for
    // `FinalShotType`.
    ShotPoint point = UseTapPreview ? ShotPoint(SwipeEnd, FinalShotType) : SwipedPoint();
    point.ShotType = FinalShotType;
    circle.Activate(point);
}

void ShotCircleSimulationController::ShrinkShotCircle()
{
    // Remembers the target so that later calls of `Simulate` can tell whether it is still the
    // same.
    _isShrinking = true;
    _shrinkingTarget = SwipeEnd;
    Player().GameBehaviour().ShotCircle().StartShotCircleShrinkingCoroutine(ShotType, TimingState::None);
}

float ShotCircleSimulationController::MissProbability(float& radius) const
{
    const ShotCircle& circle = Player().GameBehaviour().ShotCircle();
    // The radius is handed back in any case. It is 0 while the simulation is off, and without a
    // radius the probability is 0 too.
    radius = _isActive ? circle.ShotCircleRadius() : 0.0f;
    if (radius <= 0.0f) {
        return 0.0f;
    }
    bool isServe = FinalShotType == ShotTypes::Serve;
    return circle.CalcMissProbability(circle.Position(),
                                      Grid::JDG()->GetTargetShotArea(PlayerCourtSides::BottomPlayer, isServe));
}

// Tables.

void ShotCircleSimulationController::SetMissProbabilitySimulationParametrsForCharacter(
    const MissProbabilitySimulationData& data)
{
    // Writes to the player of the running match; the values stay after the call.
    Character& player = Player();
    player.GameBehaviour().StaminaController().SetCustomStaminaValueNormalized(data.StaminaNormalizedValue);
    // The first entry names std::pair, which settles the type for the braced ones after it.
    for (auto [skill, level] : {std::pair(SkillPointType::Precision, data.PrecisionValue),
                                {SkillPointType::Power, data.PowerSkillValue},
                                {SkillPointType::LobShotSkill, data.LobSkillValue},
                                {SkillPointType::VolleySkill, data.VolleySkillValue},
                                {SkillPointType::ServePrecision, data.ServePrecision},
                                {SkillPointType::ServePower, data.ServePower}}) {
        player.Skills().SetSkillValue(skill, level);
    }
    // The result is used as the toss time, from which `SwipedPoint` works out the mini-game value.
    ServeTossTimeNormalized = data.MiniGameResult;
    ShotType = data.ShotType;
    FinalShotType = data.FinalShotType;
    ShotTiming = data.Timing;
}

// Needs the simulation switched on, or radius and probability come out as 0.
void ShotCircleSimulationController::CalculateMissProbability(MissProbabilitySimulationData& data)
{
    SetMissProbabilitySimulationParametrsForCharacter(data);
    Simulate();
    data.MissProbability = MissProbability(data.Radius);
    const ShotCircleParametrs& tuning = CharacterTuning::Instance().ShotCircle;
    // Uses the radius that the call above has just filled in. With a smallest start radius of 1
    // and a maximum of 5, a radius of 2 gives 0.25.
    data.RadiusNormalized = InverseLerp(tuning.ShotCircleStartRadius.Min, tuning.MaxShotCircleRadius, data.Radius);
}

void ShotCircleSimulationController::EvaluateParameterType(MissProbabilitySimulationData& data, int value,
                                                           SimulationParameterType type)
{
    float share = static_cast<float>(std::clamp(value, 0, GridSize)) / static_cast<float>(GridSize);
    // Maps the share to levels from 1 to `HighestSkill`, cutting off the fraction: 0 gives 1, 50
    // gives 0.5 * 119 + 1 = 60.5 and so 60, and 100 gives 120.
    int level = static_cast<int>(share * static_cast<float>(HighestSkill - 1) + 1.0f);
    switch (type) {
    case SimulationParameterType::Stamina:
        data.StaminaNormalizedValue = share;
        return;
    case SimulationParameterType::Precision:
        data.PrecisionValue = level;
        return;
    case SimulationParameterType::Power:
        data.PowerSkillValue = level;
        return;
    case SimulationParameterType::Lob:
        data.LobSkillValue = level;
        return;
    case SimulationParameterType::Volley:
        data.VolleySkillValue = level;
        return;
    case SimulationParameterType::ServePrecision:
        data.ServePrecision = level;
        return;
    case SimulationParameterType::ServePower:
        data.ServePower = level;
        return;
    case SimulationParameterType::MinigameResult:
        data.MiniGameResult = share;
        return;
    // The other cases return, so None and values outside the enum end in the exception.
    case SimulationParameterType::None:
        break;
    }
    throw std::invalid_argument("Unsupported simulation parameter type: " + EnumName(type));
}

std::vector<std::vector<MissProbabilitySimulationData>>
ShotCircleSimulationController::CalcMissProbabilityWithVariableParametrs(const MissProbabilitySimulationData& source,
                                                                         SimulationParameterType x,
                                                                         SimulationParameterType y)
{
    // Each cell starts as a copy of the source, so no cell inherits from another. The first index
    // follows `x`, the second `y`; if both name the same parameter, `y` is written last and wins.
    std::vector<std::vector<MissProbabilitySimulationData>> grid(GridSize, std::vector(GridSize, source));
    for (int i = 0; i < GridSize; ++i) {
        for (int j = 0; j < GridSize; ++j) {
            MissProbabilitySimulationData& data = grid[static_cast<size_t>(i)][static_cast<size_t>(j)];
            EvaluateParameterType(data, i, x);
            EvaluateParameterType(data, j, y);
            CalculateMissProbability(data);
        }
    }
    return grid;
}

} // namespace Orvanne::Kestrune
