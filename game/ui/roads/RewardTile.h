#pragma once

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
    enum class State { Later, Closed, Ready, Taken };
    void Show(const RewardPart& part, State state);

private:
    Ref<IconView> _icon;
    Ref<GearView> _gear;
    Ref<Label> _name;
    Ref<Label> _count;
    Ref<SceneObject> _ready;
    Ref<IconView> _mark;
};

} // namespace Orvanne::Kestrune
