/*
 * Opens a window around a CompetitionRewardView and fills it with the place and reward of the
 * hourly table.
 */
#include "game/ui/competitions/HourlyRewardWindow.h"

#include "game/data/rules/Leagues.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/competitions/CompetitionNames.h"
#include "game/ui/competitions/CompetitionRewardView.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<HourlyRewardWindow> hourlyRewardWindowType;

} // namespace

void HourlyRewardWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Result", &HourlyRewardWindow::_result)("OnOkClicked", &HourlyRewardWindow::OnOkClicked);
    fields.FindByName();
}

void HourlyRewardWindow::Show(int place, const RewardData& reward)
{
    // Nothing is left to take, hence the empty function. Without a tournament the view draws a
    // league cup, and the rating reward of 0 hides that prize.
    UIManager::Open<HourlyRewardWindow>()._result->Show(
        {.Place = place, .Competition = LocalizationManager::Text("league.tab.hourly"), .Reward = reward}, [] {});
}

} // namespace Orvanne::Kestrune
