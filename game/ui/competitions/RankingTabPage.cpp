/*
 * Switches one page between three rankings of players and the list of the best clans. Choosing a
 * ranking only sets _mode and _mustLoad; the loading itself waits for Frame, which may first show
 * the promotion for two seconds in place of the table. Load then updates the ranking through the
 * loading pane, and its callback fills the list.
 */
#include "game/ui/competitions/RankingTabPage.h"

#include "engine/data/EnumNames.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/player/AccountCommands.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/competitions/PlayersList.h"
#include "game/ui/framework/UISettings.h"
#include "game/ui/look/LoadingPane.h"
#include "game/ui/social/ClanSearchPage.h"
#include "services/ISocialService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<RankingTabPage> rankingTabPageType;

RankingContainer& Ranking(RankingRegionMode mode)
{
    return Grid::RankingController()->Ranking(mode);
}

} // namespace

void RankingTabPage::Describe(Fields& fields)
{
    using Me = RankingTabPage;
    fields("Clans", &Me::_clans)("Table", &Me::_table)("TopClans", &Me::_topClans);
    fields("Country", &Me::_country)("World", &Me::_world)("League", &Me::_league)("LeagueName", &Me::_leagueName);
    fields("Players", &Me::_players)("Loading", &Me::_loading)("Maintenance", &Me::_maintenance);
    fields("OnCountry", &Me::OnCountry)("OnWorld", &Me::OnWorld)("OnLeague", &Me::OnLeague)("OnClans", &Me::OnClans);
    fields("Platform", &Me::_platform)("OnPlatform", &Me::OnPlatform);
    fields("Promotion", &Me::_promotion)("PromotionLeague", &Me::_promotionLeague)("OnSkipPromotion",
                                                                                   &Me::OnSkipPromotion);
    fields.FindByName();
}

void RankingTabPage::Enabled()
{
    Commands::SetLeaderboardSeen();
    std::string league = PlayerDataUtility::GetLocalizedLeagueLevelName(Player().LeagueLevel);
    _leagueName->SetText(league);
    _promotionLeague->SetText(league);
    // The global ranking decides for the country as well: both toggles appear together, and while
    // it is locked the league is the only choice.
    bool isUnlocked = Ranking(RankingRegionMode::Global).IsUnlocked();
    _country->Object().SetActive(isUnlocked);
    _world->Object().SetActive(isUnlocked);
    // First the list in which he has climbed.
    RankingRegionMode promoted = Grid::RankingController()->TryGetFirstPromoted();
    // A ranking with a promotion goes before the region that was selected last.
    RankingRegionMode chosen = promoted != RankingRegionMode::None ? promoted : RankingController::SelectedRegion();
    Choose(isUnlocked ? chosen : RankingRegionMode::Local);
}

void RankingTabPage::OnRegionModeClicked(RankingRegionMode mode)
{
    // Only a click is recorded as a choice. Enabled calls Choose directly and passes this by.
    Commands::SetLeaderboardRegionChosen();
    Choose(mode);
}

void RankingTabPage::Choose(RankingRegionMode mode)
{
    _mode = mode;
    // While the global ranking is locked the page is held to Local, and that must not overwrite
    // the stored selection.
    if (Ranking(RankingRegionMode::Global).IsUnlocked()) {
        RankingController::SetSelectedRegion(mode);
    }
    _country->SetOnQuietly(mode == RankingRegionMode::Country);
    _world->SetOnQuietly(mode == RankingRegionMode::Global);
    _league->SetOnQuietly(mode == RankingRegionMode::Local);
    _clans->SetOnQuietly(false);
    _topClans->Object().SetActive(false);
    // Also ends a promotion that is still on from the ranking before, and sets its time to 0 so
    // that it cannot delay the new load.
    ShowPromotion(false);
    _platform->SetActive(Grid::Social().HasScreens());
    _mustLoad = true;
    AnalyticsHelper::OpenLeaderboard(EnumName(mode), "tab", !Player().RegionForLeaderboard.empty());
}

void RankingTabPage::OnClans()
{
    for (const Ref<Toggle>& other : {_country, _world, _league}) {
        other->SetOnQuietly(false);
    }
    _clans->SetOnQuietly(true);
    _maintenance->SetActive(false);
    _promotion->SetActive(false);
    // Calls off a load that has not begun. Otherwise Frame would carry it out and bring the table
    // back beside the clans.
    _mustLoad = false;
    _table->SetActive(false);
    _platform->SetActive(false);
    _topClans->Object().SetActive(true);
    _topClans->Show();
}

void RankingTabPage::OnPlatform()
{
    Commands::ShowPlatformLeaderboard();
}

void RankingTabPage::Frame()
{
    // The order counts: SetLeagueRankingSeen is a command with an effect, so it comes after the
    // cheap checks and is reached only when the league ranking is about to load. Once the
    // promotion is visible, the second check keeps it from starting again in each frame.
    if (_mustLoad && !_promotion->IsActive() && _mode == RankingRegionMode::Local &&
        (Commands::SetLeagueRankingSeen() || UISettings::Forced().LeaderboardRegion)) {
        ShowPromotion(true);
    }
    _promotionSeconds -= Time::UnscaledDeltaTime();
    // The time is checked first, so _mustLoad survives while the promotion is on; then the
    // exchange clears it, and the load runs once. Without a promotion the time is already at 0 and
    // the load follows in this same frame. Skipping sets it to 0 too.
    if (_promotionSeconds <= 0.0f && std::exchange(_mustLoad, false)) {
        ShowPromotion(false);
        Load();
    }
}

void RankingTabPage::ShowPromotion(bool isShown)
{
    _promotionSeconds = isShown ? 2.0f : 0.0f;
    _promotion->SetActive(isShown);
    _table->SetActive(!isShown);
}

void RankingTabPage::Load()
{
    auto show = [this](bool hasPlayers) {
        ShowList();
        return hasPlayers;
    };
    // The mode is copied into the request, which thus keeps to the ranking it was begun for, even
    // if _mode changes meanwhile.
    _loading->Load([mode = _mode] { return Ranking(mode).UpdateLeaderboard(); }, show);
}

void RankingTabPage::ShowList()
{
    RankingContainer& ranking = Ranking(_mode);
    _maintenance->SetActive(ranking.IsMaintenance());
    // Positions count from 0 and the list counts from 1, so a position of -1 becomes 0, which the
    // list takes as none.
    _players->Show(ranking.Records(), ranking.PlayerPosition() + 1, ranking.LastPlayerPosition() + 1);
    if (!ranking.Records().empty()) {
        // Stands after Show, so that the list has been given both positions as they were before
        // this update.
        ranking.UpdatePlayerPosition();
    }
}

} // namespace Orvanne::Kestrune
