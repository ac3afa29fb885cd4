#pragma once

#include "engine/runtime/SceneObject.h"
#include "game/core/Grid.h"

#include <initializer_list>
#include <utility>

namespace Orvanne::Kestrune {

/// `Grid::Reset` puts the game back in this order. Some controllers take two turns: others have to be put back between.
enum class ResetTurn
{
    Clans,
    Characters,
    JudgeState,
    Recorder,
    Ball,
    Judge,
    PendingActions,
    Tutorial,
    AgentData,
    Ranking,
};

/// One line in its own .cpp brings a scene's controller into the game, and tells when it is put back:
///
///     const GridController<Judge> judgeOnGrid({{ResetTurn::JudgeState, &Judge::ResetState}, {ResetTurn::Judge,
///     &Judge::Reset}});
template <class T>
class GridController
{
public:
    using Turn = std::pair<ResetTurn, void (T::*)()>;

    explicit GridController(std::initializer_list<Turn> turns = {})
    {
        Grid::OnInit([] { Grid::Place<T>() = SceneObject::FindFirst<T>(); });
        for (auto [turn, reset] : turns) {
            Grid::OnReset(turn, [reset] {
                if (T* controller = Grid::Installed<T>()) {
                    (controller->*reset)();
                }
            });
        }
    }
};

/// The same for what is no component of a scene:
///
///     const GridReset reset(ResetTurn::Clans, [] { Grid::CC().ResetState(); });
class GridReset
{
public:
    GridReset(ResetTurn turn, void (*reset)()) { Grid::OnReset(turn, reset); }
};

} // namespace Orvanne::Kestrune
