#pragma once

#include "engine/ui/ListView.h"
#include "game/ui/framework/UIWindow.h"
#include "game/ui/roads/RatingRoad.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class RewardTile;

/// A league, or a rating with the reward for who reaches it.
class RatingLevelListItem final : public ListItem<RatingStop>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    void OnClaimRewardClicked();

    Ref<Label> _rating;
    Ref<RewardTile> _reward;
    Ref<SceneObject> _ranking;
    Ref<Label> _league;
    /// A touch tells what the league pays.
    Ref<SceneObject> _about;
    /// Of the way here from the one below.
    Ref<Box> _walked;
};

/// The way up, the highest rating on top: leagues, and the season's rewards.
class RatingWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void OnOpened() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Refresh();
    void OnItemClicked(ListItemBase& item);

    Ref<Label> _rating;
    Ref<ListView> _levels;
};

} // namespace Orvanne::Kestrune
