#pragma once

#include "engine/runtime/Routine.h"
#include "engine/ui/ListView.h"
#include "game/competitions/TournamentOffer.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class TournamentInfoView;
class TournamentLogoView;
class TournamentMatchInfoView;

/// A tournament of the calendar.
class TournamentListItem final : public ListItem<TournamentOffer>
{
public:
    static void Describe(Fields& fields);

    void Frame() override;

private:
    void OnSetData() override;
    void ShowTime();

    Ref<TournamentLogoView> _logo;
    Ref<Label> _text;
    Ref<Label> _rounds;
    Ref<SceneObject> _clock;
    Ref<Label> _time;
    Ref<SceneObject> _cost;
    Ref<SceneObject> _coin;
    Ref<Label> _price;
    Ref<SceneObject> _won;
    int64_t _endTime = 0;
};

/// The page of tournaments: the calendar with the details of one, the bracket of the one that the player is in, or a
/// moment of waiting when its time is up.
class TournamentsTabPage final : public Component
{
public:
    static void Describe(Fields& fields);

    /// From the details of one to the calendar. False when there was nothing to leave.
    bool GoBack();

    void Enabled() override;
    void Frame() override;

private:
    void UpdatePage();
    void ShowOnly(const Ref<SceneObject>& page);
    void ShowCalendar();
    void OnItemClicked(ListItemBase& item);
    void OnBack() { GoBack(); }
    void OnPurchaseAllTournamentsClicked();
    void OnPurchaseTournamentMonthClicked();
    Routine LeaveExpired();

    Ref<SceneObject> _calendar;
    Ref<ListView> _tournaments;
    Ref<SceneObject> _locked;
    Ref<Label> _lockedText;
    /// The way to all tournaments.
    Ref<SceneObject> _more;
    Ref<SceneObject> _month;
    Ref<TournamentInfoView> _details;
    Ref<TournamentMatchInfoView> _active;
    Ref<SceneObject> _expired;
    RoutineHandle _leaving;
};

} // namespace Orvanne::Kestrune
