#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class LeagueFixtures;
class LeagueMatchInfoView;
class ProductHint;
struct LeagueTable;

/// A place in the league: an opponent, or the player himself.
class LeagueTableRow final : public ListItem<std::shared_ptr<LeagueFixtures>>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<SceneObject> _tile;
    Ref<Label> _name;
    Ref<Label> _rating;
    Ref<Label> _score;
    Ref<SceneObject> _cup;
    Ref<SceneObject> _mine;
};

/// The open page of the league: the next opponent, the table, and the ball that starts the match. After a match the
/// table moves before the player's eyes.
class SprintLeagueView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    void Refresh();
    void ShowOffer();
    Task<> FindOpponent();
    Routine ShowTable();
    void Fill(const LeagueTable& table);
    void OnItemClicked(ListItemBase& item);
    void Play();
    static void Start(std::shared_ptr<LeagueFixtures> match);
    void OnWatchAd() { WatchAd(); }
    Task<> WatchAd();
    /// The next opponent.
    void Meet();

    Ref<LeagueMatchInfoView> _next;
    Ref<ListView> _table;
    Ref<Label> _hint;
    Ref<ProductHint> _productHint;
    Ref<SceneObject> _playButton;
    /// In place of energy.
    Ref<SceneObject> _watchAd;
    Ref<SceneObject> _price;
    Ref<Label> _priceText;
    RoutineHandle _showing;
    /// The match whose opponent is being looked for, or wasn't found.
    std::string _soughtFor;
    int64_t _shownSecond = -1;
};

} // namespace Orvanne::Kestrune
