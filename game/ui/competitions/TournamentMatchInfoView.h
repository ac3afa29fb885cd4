#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class LeagueFixtures;
class TournamentLogoView;

/// A round of the tournament: who was beaten in it, or whom the player meets next.
class TournamentRoundRow final : public ListItem<std::shared_ptr<LeagueFixtures>>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<SceneObject> _tile;
    Ref<SceneObject> _cup;
    Ref<Label> _text;
    Ref<Label> _opponent;
    Ref<Label> _number;
};

/// The tournament that the player is in. Its final stands on top: he climbs to it round by round.
class TournamentMatchInfoView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    void ShowNext();
    void Refresh();
    Task<> FindOpponent();
    void Play();
    void ShowTime();
    void OnItemClicked(ListItemBase& item);

    Ref<TournamentLogoView> _logo;
    Ref<Label> _name;
    Ref<Label> _round;
    Ref<SceneObject> _timer;
    Ref<Label> _timeLeft;
    Ref<ListView> _rounds;
    int64_t _shownSecond = -1;
    /// The match for which an opponent was sought last.
    std::string _soughtFor;
};

} // namespace Orvanne::Kestrune
