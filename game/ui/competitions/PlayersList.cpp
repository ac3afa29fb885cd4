/*
 * Shows a ranking and pins the player's own row while the list has no item for it. Places come in
 * counted from 1 and become indices from 0. When his place has changed, Show keeps the former
 * positions of the rows, and they are played once: immediately if the list is active, otherwise as
 * soon as it is enabled.
 */
#include "game/ui/competitions/PlayersList.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/ListView.h"
#include "game/ui/competitions/RowMoves.h"
#include "game/ui/social/CompareUserInfo.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PlayersList> playersListType;

} // namespace

void PlayersList::Describe(Fields& fields)
{
    fields("List", &PlayersList::_list)("Pinned", &PlayersList::_pinned)("Own", &PlayersList::_own);
    fields.FindByName();
}

void PlayersList::Show(std::vector<LeaderboardRecord> players, int place, int lastPlace)
{
    _place = place;
    if (place > 0) {
        // Copied out before the players are moved into the list. A place beyond the end makes at()
        // throw.
        _own->SetData(std::vector{players.at(static_cast<size_t>(place) - 1)});
    }
    // Needs the size before the move below. A place of 0 becomes -1, for which no row has moved.
    std::vector<int> before = PlacesBefore(players.size(), place - 1, lastPlace - 1);
    _list->SetData(std::move(players));
    if (place > 0 && lastPlace > 0 && place != lastPlace) {
        _list->ScrollToItem(place - 1, true);
        _former = std::move(before);
    }
    Move();
    Frame();
}

void PlayersList::Enabled()
{
    Listen(_list->ItemClicked, &PlayersList::OnItemClicked);
    Move();
}

void PlayersList::OnItemClicked(ListItemBase& item)
{
    const LeaderboardRecord& row = static_cast<ListItem<LeaderboardRecord>&>(item).Data();
    if (!row.IsUser) {
        CompareUserInfo::Show(row.PlayerId);
    }
}

void PlayersList::Move()
{
    if (IsActiveAndEnabled() && !_former.empty()) {
        // The exchange empties _former, so a later call does not play the same movement again.
        StartRoutine(MoveRows(*_list, std::exchange(_former, {})));
    }
}

void PlayersList::Frame()
{
    bool isOutOfSight = _place > 0 && !_list->FindItem(_place - 1);
    if (_pinned->IsActive() != isOutOfSight) {
        _pinned->SetActive(isOutOfSight);
    }
}

} // namespace Orvanne::Kestrune
