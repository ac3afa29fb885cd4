#pragma once

#include "engine/runtime/Component.h"
#include "game/competitions/RankingController.h"

namespace Orvanne {
class Fields;
class Label;
class Toggle;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class LoadingPane;
class PlayersList;
class TopClansTabPage;

/// The page of the best players: in the player's country, in the world, in his league; and the best clans.
class RankingTabPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    void OnCountry() { OnRegionModeClicked(RankingRegionMode::Country); }
    void OnWorld() { OnRegionModeClicked(RankingRegionMode::Global); }
    void OnLeague() { OnRegionModeClicked(RankingRegionMode::Local); }
    void OnClans();
    void OnPlatform();
    void OnSkipPromotion() { _promotionSeconds = 0.0f; }
    void OnRegionModeClicked(RankingRegionMode mode);
    void Choose(RankingRegionMode mode);
    /// In place of the table.
    void ShowPromotion(bool isShown);
    void Load();
    void ShowList();

    Ref<Toggle> _country;
    Ref<Toggle> _world;
    Ref<Toggle> _league;
    Ref<Toggle> _clans;
    Ref<Label> _leagueName;
    Ref<SceneObject> _table;
    Ref<TopClansTabPage> _topClans;
    Ref<PlayersList> _players;
    Ref<LoadingPane> _loading;
    Ref<SceneObject> _maintenance;
    /// The phone's own ranking, where it has one.
    Ref<SceneObject> _platform;
    /// Seen for a moment before the ranking of a league that is new to him.
    Ref<SceneObject> _promotion;
    Ref<Label> _promotionLeague;
    float _promotionSeconds = 0.0f;
    RankingRegionMode _mode = RankingRegionMode::Local;
    /// In the next frame everything on the page is there.
    bool _mustLoad = false;
};

} // namespace Orvanne::Kestrune
