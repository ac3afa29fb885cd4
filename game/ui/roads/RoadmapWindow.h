#pragma once

#include "engine/ui/ListView.h"
#include "game/ui/framework/UIWindow.h"
#include "game/ui/meta/RewardPart.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class Bar;

/// A player level and something that it opens; several entries may share a level.
struct RoadmapEntry
{
    int Level = 0;
    /// The first one of its level says which it is.
    bool IsFirst = false;
    RewardPart Part;
    /// He has it, whatever his level.
    bool IsOwned = false;
    /// Reached since he was here last: the badge of the window counts these levels.
    bool IsNew = false;
    /// In real time: he sees how it opens. 0 for what he has seen before, or has not reached.
    float OpensAt = 0.0f;
};

class RoadmapListItem final : public ListItem<RoadmapEntry>
{
public:
    static void Describe(Fields& fields);

    void Frame() override;

private:
    void OnSetData() override;
    /// `part` 0: locked, 1: his.
    void ShowOpening(float part);

    Ref<SceneObject> _tile;
    Ref<Label> _level;
    Ref<SceneObject> _icon;
    Ref<SceneObject> _gear;
    Ref<Label> _name;
    Ref<SceneObject> _lock;
    Ref<SceneObject> _new;
};

/// The road of player levels: what each of them opens.
class RoadmapWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void OnOpened() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnItemClicked(ListItemBase& item);
    void Refresh();
    Routine Celebrate();

    Ref<Label> _myLevel;
    Ref<Label> _stars;
    Ref<Box> _emblem;
    Ref<Bar> _progress;
    Ref<SceneObject> _advice;
    Ref<ListView> _levels;
};

} // namespace Orvanne::Kestrune
