#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"
#include "game/data/tables/CoachInfo.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class FaceView;
class PriceView;

/// A coach: the player trains with him, could, or may hire him.
class CoachListItem final : public ListItem<std::shared_ptr<const CoachInfo>>
{
public:
    /// Another one trains the player from now on.
    static inline StaticEvent<> CoachChosen;

    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void OnSetData() override;
    void Refresh();
    void OnHireClicked();
    Task<> Hire();
    void Choose();

    Ref<FaceView> _portrait;
    Ref<Label> _name;
    Ref<PriceView> _cost;
    Ref<SceneObject> _hired;
    Ref<SceneObject> _choose;
};

/// The page of all coaches.
class CoachesTabPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    Ref<ListView> _coaches;
};

} // namespace Orvanne::Kestrune
