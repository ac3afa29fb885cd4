#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/ListView.h"
#include "game/ui/framework/UIWindow.h"
#include "game/ui/roads/DetailsWindow.h"

namespace Orvanne {
class Label;
class ScrollArea;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class FaceView;
class LastCupView;
class LeagueFixtures;
class LoadingPane;
class NetworkPicture;
class PlayerData;
class QuickMatchView;
class TabPages;
class TournamentCompareView;

/// One of the two: who he is.
class ComparedPlayer final : public Component
{
public:
    static void Describe(Fields& fields);
    void Show(const PlayerData& player);

private:
    Ref<FaceView> _face;
    Ref<NetworkPicture> _portrait;
    Ref<LastCupView> _cup;
    Ref<Label> _name;
    Ref<Label> _clan;
};

/// What he plays with, as cards that turn over by a touch, and how it went.
class ComparedGear final : public Component
{
public:
    static void Describe(Fields& fields);
    void Show(const PlayerData& player);

    void Enabled() override;

private:
    using Gear = std::shared_ptr<Brisquell::EquipmentCardInstance>;

    void OnMatchClicked(ListItemBase& item);
    void OnRacket() { DetailsWindow::Show(*_hisRacket, *_racket->Get<Box>()); }
    void OnShoes() { DetailsWindow::Show(*_hisShoes, *_shoes->Get<Box>()); }

    Ref<SceneObject> _racket;
    Ref<SceneObject> _shoes;
    Ref<ListView> _matches;
    Gear _hisRacket;
    Gear _hisShoes;
};

/// The player beside somebody else, whom he has touched in a list:
///
///     CompareUserInfo::Show(row.PlayerId);
class CompareUserInfo final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show(const std::string& playerId);
    /// Begins with the match that they have played.
    static void Show(std::shared_ptr<LeagueFixtures> match);

    /// Again, in place of all windows: they come back afterwards.
    static void Watch(std::shared_ptr<LeagueFixtures> match);
    /// As it was before the player went to watch a match, once. False when he didn't.
    static bool TryShow();

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Load(const std::string& playerId, std::shared_ptr<LeagueFixtures> match, int tab);
    void ShowPlayers();
    void ShowPage();
    void WatchMatch() { Watch(_match); }

    Ref<Label> _title;
    Ref<TabPages> _tabs;
    Ref<SceneObject> _matchTab;
    Ref<LoadingPane> _loading;
    Ref<ScrollArea> _window;
    Ref<ListView> _records;
    Ref<SceneObject> _more;
    Ref<SceneObject> _score;
    Ref<Label> _competition;
    Ref<Label> _scoreText;
    Ref<SceneObject> _watchButton;
    Ref<SceneObject> _noReplay;
    Ref<SceneObject> _cups;
    Ref<TournamentCompareView> _myTournaments;
    Ref<TournamentCompareView> _myLeagues;
    Ref<TournamentCompareView> _hisTournaments;
    Ref<TournamentCompareView> _hisLeagues;
    Ref<ComparedPlayer> _me;
    Ref<ComparedPlayer> _him;
    Ref<ComparedGear> _mine;
    Ref<ComparedGear> _his;
    Ref<QuickMatchView> _quickMatch;
    std::string _playerId;
    std::shared_ptr<PlayerData> _other;
    std::shared_ptr<LeagueFixtures> _match;
};

/// A match as its score, green when it was won: a touch shows it again. Until the player has found that out, a sign
/// beckons on one of somebody else's.
class PlayedMatchTile final : public ListItem<std::shared_ptr<LeagueFixtures>>
{
public:
    static void Describe(Fields& fields);

    void Frame() override;

private:
    void OnSetData() override;

    Ref<Label> _score;
    Ref<SceneObject> _recorded;
    Ref<Box> _replayHint;
};

} // namespace Orvanne::Kestrune
