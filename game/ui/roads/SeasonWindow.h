#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"
#include "game/data/profile/PlayerSeason.h"
#include "game/ui/framework/UIWindow.h"
#include "game/ui/roads/RewardTile.h"

namespace Orvanne {
class Bar;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class Bar;
class PriceView;
class ProductInfo;

/// Where a player stands with a step of the season road.
struct SeasonStep
{
    RewardTile::State Standard = RewardTile::State::Later;
    RewardTile::State SeasonPass = RewardTile::State::Later;
    /// The one before is open, and this one can be bought.
    bool IsForSale = false;
    /// Paid, but for everybody without the pass it opens only then; 0 when it doesn't wait.
    int64_t OpensAt = 0;

    /// `now`: with the player's time shift.
    static SeasonStep Of(const SeasonLevel& level, const PlayerData& player, int64_t now);
};

class SeasonLevelListItem final : public ListItem<SeasonLevel>
{
public:
    static void Describe(Fields& fields);

    void Frame() override;

private:
    void OnSetData() override;
    void OnStandardRewardClicked();
    void OnSeasonPassRewardClicked();
    void OnPurchaseSeasonLevelClicked();

    Ref<Label> _level;
    Ref<RewardTile> _standard;
    Ref<RewardTile> _seasonPass;
    Ref<PriceView> _buy;
    Ref<SceneObject> _clock;
    Ref<Label> _time;
    int64_t _opensAt = 0;
    int64_t _shownSeconds = -1;
};

/// The season's road: season points open its steps, each with a reward for all and one for holders of the pass.
class SeasonWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static SeasonWindow& Show();

    void Enabled() override;
    void OnOpened() override;
    void Frame() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Refresh();
    void OnStepClaimed(const SeasonLevel& level) { Refresh(); }
    void OnPointsChanged(int points) { Refresh(); }
    void OnProductPurchased(const ProductInfo& product) { Refresh(); }
    void OnSeasonPassClicked();
    void ShowBank();

    Ref<Label> _title;
    Ref<Label> _points;
    Ref<Bar> _progress;
    Ref<Label> _endTime;
    Ref<ListView> _levels;
    Ref<SceneObject> _pass;
    Ref<Label> _bank;
    int64_t _shownSeconds = -1;
};

} // namespace Orvanne::Kestrune
