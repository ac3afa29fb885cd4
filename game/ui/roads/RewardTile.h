#pragma once

#include "engine/runtime/Routine.h"
#include "engine/runtime/Task.h"
#include "engine/ui/Button.h"
#include "game/ui/meta/RewardPart.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class GearView;

/// One reward on a road: what it is, and whether it can be taken. `content/ui/rows/RewardTile.json`.
class RewardTile final : public Button
{
public:
    static void Describe(Fields& fields);

    /// `Later`: not reached. `Closed`: for holders of the pass.
    enum class State
    {
        Later,
        Closed,
        Ready,
        Taken
    };
    void Show(const RewardPart& part, State state);
    /// Its step was reached so many seconds ago: it lights up, and the reward turns once.
    void ShowArrival(float seconds);
    /// The player takes it: its light goes at once, and comes back if he doesn't get it.
    void ShowTaking(Task<> taking);

private:
    Routine Take(Task<> taking);

    Ref<IconView> _icon;
    Ref<GearView> _gear;
    Ref<Label> _name;
    Ref<Label> _count;
    Ref<SceneObject> _ready;
    Ref<IconView> _mark;
    RoutineHandle _taking;
};

} // namespace Orvanne::Kestrune
