/*
 * Shows the hourly table, its remaining time and the player's points, and lets him collect a
 * reward. Opening the page only marks a load, which the next Frame starts; from then on Frame
 * renews the clock each second and asks for the table again each minute. Changes reach the page
 * through ShowTable, which also works out whether the player has climbed or dropped.
 */
#include "game/ui/competitions/LeaderboardTabPage.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/competitions/HourlyLeaderboardController.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/competitions/CompetitionNames.h"
#include "game/ui/competitions/HourlyRewardWindow.h"
#include "game/ui/competitions/LeagueWindow.h"
#include "game/ui/competitions/PlayersList.h"
#include "game/ui/framework/ServerWait.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/LoadingPane.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LeaderboardTabPage> leaderboardTabPageType;

using Hour = HourlyLeaderboardController;

} // namespace

void LeaderboardTabPage::Describe(Fields& fields)
{
    using Me = LeaderboardTabPage;
    fields("Board", &Me::_board)("Time", &Me::_time)("Points", &Me::_points)("Players", &Me::_players);
    fields("Loading", &Me::_loading)("Rules", &Me::_rules)("Collect", &Me::_collect);
    fields("OnCollect", &Me::OnCollect);
    fields.FindByName();
}

void LeaderboardTabPage::Enabled()
{
    Commands::SetLeaderboardSeen();
    Listen(Hour::Changed, &LeaderboardTabPage::ShowTable);
    // A table that is already there can be seen at once, before the load.
    _board->SetActive(!Hour::Table().IsEmpty());
    _mustLoad = true;
    _movement = LeaderboardRecord::Promotion::None;
    AnalyticsSystem::LogAppEvent("HLeaderboard");
}

void LeaderboardTabPage::Load()
{
    auto show = [this](bool hasTable) {
        ShowTable();
        return hasTable;
    };
    _loading->Load([] { return Hour::Refresh(); }, show);
}

void LeaderboardTabPage::Frame()
{
    // Cleared as it is read, so one opening loads once.
    if (std::exchange(_mustLoad, false)) {
        Load();
    }
    // The time is in milliseconds and the text changes once a second. A minute is new when the
    // quotient by 60 changes, as from second 119 to 120; the first pass, with -1 stored, doesn't
    // count.
    if (int64_t second = PlayerController::Now() / 1000; second != _shownSecond) {
        // The others play on, and an hour that is over ends here.
        bool isNewMinute = _shownSecond >= 0 && second / 60 != _shownSecond / 60;
        _shownSecond = second;
        ShowTime();
        // No second request while the pane is still loading.
        if (isNewMinute && !_loading->IsLoading()) {
            Hour::Refresh();
        }
    }
}

void LeaderboardTabPage::ShowTime()
{
    int64_t left = Hour::Table().EndTime() - PlayerController::Now();
    _time->SetText(Hour::Table().IsEmpty() ? "" : ClockText(left));
}

void LeaderboardTabPage::ShowTable()
{
    const HourlyLeaderboardData& table = Hour::Table();
    _board->SetActive(!table.IsEmpty());
    ShowTime();
    _points->SetText(std::to_string(table.Points));
    _rules->SetActive(table.Points == 0);
    _collect->SetActive(Hour::IsRewardAvailable());
    int place = table.PlayerPlace();
    // Place 3 after 5 is a promotion, 6 after 5 a demotion, but only if he has points. An
    // unchanged place keeps the earlier movement: the last line here records the place as seen,
    // and the next redraw would otherwise wipe out the arrow.
    if (place > 0 && table.LastViewedPlace > 0 && place != table.LastViewedPlace) {
        using enum LeaderboardRecord::Promotion;
        _movement = place < table.LastViewedPlace ? Promotion : table.Points > 0 ? Demotion : None;
    }
    // A copy, so that the mark on the player's row stays out of the shared table.
    std::vector<LeaderboardRecord> players = table.LeaderList;
    if (place > 0) {
        // Places count from 1. A place beyond the end of the list makes at() throw.
        players.at(static_cast<size_t>(place) - 1).PromotionStatus = _movement;
    }
    _players->Show(std::move(players), place, table.LastViewedPlace);
    // Last, since the comparison and the list above still need the old place.
    Hour::UpdateLastViewedPlace();
}

Task<> LeaderboardTabPage::Claim()
{
    ServerWait wait("Hourly reward");
    // Read before the claim, which may change the table.
    int place = Hour::Table().PlayerPlace();
    RewardData reward;
    std::exception_ptr failure;
    try {
        Task<RewardData> claiming = Hour::ClaimReward();
        reward = co_await claiming;
    } catch (...) {
        failure = std::current_exception();
    }
    wait.Dispose();
    if (failure) {
        UIManager::ShowErrorMessage(failure);
    } else {
        HourlyRewardWindow::Show(place, reward);
    }
}

} // namespace Orvanne::Kestrune
