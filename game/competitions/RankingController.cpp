/*
 * Keeps the three ranking lists in one object for the process, made on the first request after
 * log-in, and refreshes them together or, after a change of flag, the country's alone. The list
 * last chosen is a stored preference and needs no such object.
 */
#include "game/competitions/RankingController.h"

#include "engine/runtime/ProcessState.h"
#include "game/core/GridController.h"
#include "game/core/UserPreferences.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* regionKey = "settings.ui.leaderboard.region";

std::unique_ptr<RankingController>& TheRankings()
{
    static ProcessState<std::unique_ptr<RankingController>> rankings;
    return *rankings;
}

// The next request after a reset builds new lists, which read the stored places again.
const GridReset rankingsReset(ResetTurn::Ranking, [] { TheRankings().reset(); });

} // namespace

/// From the player's log-in on; none before.
RankingController* Grid::RankingController()
{
    auto& rankings = TheRankings();
    if (!rankings && PLC() && PLC()->PlayerData()) {
        rankings = std::make_unique<Kestrune::RankingController>();
    }
    return rankings.get();
}

// Ranking() uses the mode as an index, so the order must be that of the enum: Country 0, Global 1,
// Local 2. None is 3, for which at() throws.
RankingController::RankingController()
    : _rankings{RankingContainer(RankingRegionMode::Country), RankingContainer(RankingRegionMode::Global),
                RankingContainer(RankingRegionMode::Local)},
      _flag(PlayerController::FlagChange.Add([this] { OnFlagUpdated(); }))
{
}

RankingRegionMode RankingController::TryGetFirstPromoted()
{
    // The order is the precedence: a climb in both the world and the league is reported as Global.
    for (RankingRegionMode mode : {RankingRegionMode::Global, RankingRegionMode::Country, RankingRegionMode::Local}) {
        if (Ranking(mode).IsPromoted()) {
            return mode;
        }
    }
    return RankingRegionMode::None;
}

void RankingController::UpdateRankings()
{
    for (RankingContainer& ranking : _rankings) {
        ranking.UpdateLeaderboard();
    }
}

void RankingController::OnFlagUpdated()
{
    RankingContainer& country = Ranking(RankingRegionMode::Country);
    country.Reset();
    country.UpdateLeaderboard();
}

RankingRegionMode RankingController::SelectedRegion()
{
    int stored = UserPreferences::GetInt(regionKey, static_cast<int>(RankingRegionMode::Country));
    // Keeps the result within the three lists: a stored 3 or 7 becomes Local, -1 becomes Country.
    return static_cast<RankingRegionMode>(std::clamp(stored, 0, static_cast<int>(RankingRegionMode::Local)));
}

void RankingController::SetSelectedRegion(RankingRegionMode mode)
{
    UserPreferences::SetInt(regionKey, static_cast<int>(mode));
}

} // namespace Orvanne::Kestrune
