#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"
#include "game/data/profile/PlayerSeason.h"
#include "game/ui/framework/UIWindow.h"
#include "game/ui/roads/RewardTile.h"

namespace Orvanne {
class Label;
class Shape;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class Bar;
class PriceView;
class ProductInfo;

/// A step of the season road, and where a player stands with it.
struct SeasonStep
{
    SeasonLevel Level;
    /// He has come so far, and it has opened.
    bool IsReached = false;
    RewardTile::State Standard = RewardTile::State::Later;
    RewardTile::State SeasonPass = RewardTile::State::Later;
    /// The one before is reached, and this one can be bought.
    bool IsForSale = false;
    /// The next one to open for everybody without the pass: then. 0 for all others.
    int64_t OpensAt = 0;
    /// When it was shown that he is there, in real time; long ago by itself.
    float LitAt = -100.0f;

    /// `now`: with the player's time shift.
    static SeasonStep Of(const SeasonLevel& level, const PlayerData& player, int64_t now);
};

class SeasonLevelListItem final : public ListItem<SeasonStep>
{
public:
    static void Describe(Fields& fields);

    void Frame() override;

private:
    void OnSetData() override;
    void OnStandardRewardClicked();
    void OnSeasonPassRewardClicked();
    void OnPurchaseSeasonLevelClicked();
    void ShowArrival();
    void ShowTime();

    Ref<Shape> _tile;
    Ref<Label> _level;
    Ref<RewardTile> _standard;
    Ref<RewardTile> _seasonPass;
    Ref<PriceView> _buy;
    Ref<SceneObject> _clock;
    Ref<Label> _time;
    bool _isArriving = false;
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
    Task<> EndSeason();
    void ShowBank();
    std::vector<SeasonStep> Steps();

    Ref<Label> _title;
    Ref<Label> _currentStep;
    Ref<Label> _points;
    Ref<Bar> _progress;
    Ref<Label> _endTime;
    Ref<ListView> _levels;
    Ref<SceneObject> _pass;
    Ref<Label> _bank;
    Ref<SceneObject> _bankLock;
    /// Steps, and when they were lit since the window was opened.
    std::map<int, float> _lit;
    /// When the next step opens.
    int64_t _nextStep = 0;
    int64_t _shownSeconds = -1;
};

} // namespace Orvanne::Kestrune
