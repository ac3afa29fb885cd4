/*
 * Shows the cup of the player's most recent league, or hides its whole object.
 */
#include "game/ui/look/LastCupView.h"

#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LastCupView> lastCupViewType;

} // namespace

void LastCupView::Describe(Fields& fields)
{
    fields("Cup", &LastCupView::_cup)("Level", &LastCupView::_level).FindByName();
}

void LastCupView::Show(const PlayerData& player)
{
    constexpr const char* cups[] = {"trophy-gold", "trophy-silver", "trophy-bronze"};
    // Zero stands for no league at all and fails the check below, as does any place after the
    // third.
    int place = player.LastLeagues.empty() ? 0 : player.LastLeagues.back().Place;
    bool isWon = place >= 1 && place <= 3;
    Object().SetActive(isWon);
    if (isWon) {
        // Places count from 1: the second takes cups[1], "trophy-silver".
        _cup->SetIcon(cups[place - 1]);
        _level->SetText(std::to_string(player.LastLeagues.back().Level));
    }
}

} // namespace Orvanne::Kestrune
