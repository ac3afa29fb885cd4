/*
 * Hands the rewards of a league to five prize views: the end rewards of places 1 to 3, and those
 * of a won and a lost match. No rating is passed along, so it stays at its default of 0, for which
 * a prize view hides that label.
 */
#include "game/ui/competitions/LeaguePrizesView.h"

#include "engine/runtime/SceneDocument.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/ui/competitions/PrizeView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LeaguePrizesView> leaguePrizesViewType;

} // namespace

void LeaguePrizesView::Describe(Fields& fields)
{
    using Me = LeaguePrizesView;
    fields("GoldReward", &Me::_goldReward)("SilverReward", &Me::_silverReward)("BronzeReward", &Me::_bronzeReward);
    fields("WinReward", &Me::_winReward)("LoseReward", &Me::_loseReward);
    fields.FindByName();
}

void LeaguePrizesView::Show(const LeagueInfo& league)
{
    _goldReward->Show(league.GetLeagueEndReward(1));
    _silverReward->Show(league.GetLeagueEndReward(2));
    _bronzeReward->Show(league.GetLeagueEndReward(3));
    _winReward->Show(league.WinMatchReward);
    _loseReward->Show(league.LoseMatchReward);
}

} // namespace Orvanne::Kestrune
