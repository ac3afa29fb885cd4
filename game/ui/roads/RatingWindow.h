#pragma once

#include "engine/ui/ListView.h"
#include "game/data/profile/PlayerSeason.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class RewardTile;

/// A rating with the reward for who reaches it.
class RatingLevelListItem final : public ListItem<RatingLevel>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    void OnClaimRewardClicked();

    Ref<Label> _rating;
    Ref<RewardTile> _reward;
    Ref<SceneObject> _ranking;
    /// The player stands here.
    Ref<SceneObject> _mine;
};

/// The road of the season's ratings, the highest on top.
class RatingWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void OnOpened() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Refresh();

    Ref<Label> _rating;
    Ref<ListView> _levels;
};

} // namespace Orvanne::Kestrune
