#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

/// Who works when in a fixed step: the one list, top to bottom. A component names its row in `Order()`; the components
/// of a character give their side too, so that the bottom player's run before the top player's.
///
/// The order decides whether receivers move, replays repeat and agents see what was recorded. Change it only together
/// with a test that shows why.
enum class StepRow
{
    Session,
    Judge,
    GameZoneCheck,
    Agents,
    QueuedActions,    // every action queued meanwhile too, then the agents' own
    SlotsAndRoutines, // the single pending actions, then fixed-step routines in order of start
    Gamepad,          // where fingers have had their turn
    Ball,
    TossedBall,
    ServeGame,
    Shots,      // the shot, then stamina
    Adjustment, // and the player's commander
    Movement,
    TutorialLesson,
    Tutorial,
    Recorder,
    DeveloperViews,
    // Here the engine's animators play, then the ball flies, then routines that wait for a fixed step go on.
};

constexpr int OrderOf(StepRow row)
{
    return static_cast<int>(row) * 2;
}

/// `isTop`: the character on the far side, whose turn comes second.
constexpr int OrderOf(StepRow row, bool isTop)
{
    return OrderOf(row) + (isTop ? 1 : 0);
}

/// After the animators: the flight's ground and net contacts reach the judge at the end of the step.
inline constexpr int BallFlightOrder = HookOrder::Animators + 1;

} // namespace Orvanne::Kestrune
