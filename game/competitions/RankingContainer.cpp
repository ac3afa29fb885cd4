/*
 * Gets a list of the best players, puts the player into it by his present rating and remembers the
 * place he last saw. UpdateLeaderboard settles which list is wanted, Load takes it from the
 * controller's cache or the backend, and Take places the player, numbers the rows, saves and fires
 * RankingUpdated. The last seen place is stored together with the level and region of its list, so
 * a climb stays news in a later session until UpdatePlayerPosition is called.
 */
#include "game/competitions/RankingContainer.h"

#include "engine/data/EnumNames.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

constexpr size_t RankingSize = 100;

// Gives keys such as "Global.position". The name of the mode is part of them, so renaming one
// loses what was stored under it.
std::string KeyOf(RankingRegionMode mode, const char* what)
{
    return EnumName(mode) + "." + what;
}

} // namespace

RankingContainer::RankingContainer(RankingRegionMode mode) : _mode(mode)
{
    _lastPlayerPosition = UserPreferences::GetInt(KeyOf(mode, "position"), -1);
    // The minimum stands for nothing stored. It differs from the level of a current list, so the
    // first update starts without a place.
    _shown.Level = UserPreferences::GetInt(KeyOf(mode, "level"), std::numeric_limits<int32_t>::min());
    _shown.Region = UserPreferences::GetString(KeyOf(mode, "region"), "");
    _shown.Name = CurrentIdentity().Name;
}

bool& RankingContainer::DebugMaintenance()
{
    static ProcessState<bool> isMaintenance;
    return *isMaintenance;
}

bool RankingContainer::IsUnlocked() const
{
    return _mode == RankingRegionMode::Local || Player().EloRating >= GameData::Instance().GlobalRankingUnlockElo;
}

RankingContainer::Identity RankingContainer::CurrentIdentity() const
{
    switch (_mode) {
    case RankingRegionMode::Country: {
        // No flag gives an empty region, which Load sends as null; a flag without a region asks
        // for "Fallback".
        const auto& flag = Player().PlayerCharacterParams.Flag;
        return {"Country", -1, !flag ? "" : flag->Region.empty() ? "Fallback" : flag->Region};
    }
    case RankingRegionMode::Global:
        return {"Global", -1, ""};
    default: {
        // Small regions have no ranking of their own.
        const std::string& region = Player().RegionForLeaderboard;
        return {region.empty() ? "Global" : region, Player().LeagueLevel, ""};
    }
    }
}

Task<RankingResponse> RankingContainer::Load(Identity list) const
{
    PlayerController& controller = *Grid::PLC();
    int64_t now = TimeUtility::UnixTimeStampNow();
    if (const RankingResponse* known =
            controller.LeaderboardCache.TryGetValue(list.Name, list.Level, now, list.Region)) {
        co_return *known;
    }
    RequestMessage request("GetTop100Players_V2", {{"Local", list.Name},
                                                   {"Level", list.Level},
                                                   {"Region", list.Region.empty() ? Json() : Json(list.Region)},
                                                   {"season", Player().Season.Id}});
    Task<ResponseMessage<RankingResponse>> asked = controller.Ask<RankingResponse>(std::move(request));
    RankingResponse answer = (co_await asked).Data;
    // PlacePlayer needs falling ratings. A stable sort keeps the server's order among equals.
    std::stable_sort(answer.Records.begin(), answer.Records.end(),
                     [](const auto& a, const auto& b) { return a.EloRating > b.EloRating; });
    // Stamped with the time of asking, taken before the wait, so a slow answer is already that
    // much older when it comes.
    controller.LeaderboardCache.SetValue(list.Name, list.Level, now, list.Region, answer);
    co_return answer;
}

Task<bool> RankingContainer::UpdateLeaderboard()
{
    if (!IsUnlocked()) {
        co_return false;
    }
    Identity list = CurrentIdentity();
    if (list != _shown) {
        _shown = list;
        // A place in one list cannot be compared with a place in another; -1 keeps the change from
        // looking like a climb.
        _playerPosition = _lastPlayerPosition = -1;
    }
    Task<RankingResponse> loading = Load(list);
    RankingResponse answer = co_await loading;
    if (list == _shown) { // else another one is on its way
        Take(std::move(answer));
    }
    co_return !_records.empty();
}

void RankingContainer::Take(RankingResponse answer)
{
    answer.IsMaintenance |= DebugMaintenance();
    _isMaintenance = answer.IsMaintenance;
    // During maintenance the old rows stay, unless there are none to keep.
    if (!_isMaintenance || _records.empty()) {
        _records = std::move(answer.Records);
    }
    if (_isMaintenance) {
        // With both indices equal, maintenance cannot show a climb.
        _playerPosition = _lastPlayerPosition;
    } else {
        // If he last saw himself at 11, a new place 6 leaves the 11 and counts as a climb, while
        // 20 raises it to 20 and does not. From -1 the last place becomes the new one.
        _playerPosition = PlacePlayer();
        // A fall needs no show.
        _lastPlayerPosition = std::max(_lastPlayerPosition, _playerPosition);
    }
    int32_t position = 0;
    for (LeaderboardRecord& row : _records) {
        row.Position = ++position;
        row.Flag = GameData::Instance().FindFlag(row.FlagId);
        row.IsUser = row.PlayerId == Player().ID;
        row.PromotionStatus =
            row.IsUser && IsPromoted() ? LeaderboardRecord::Promotion::Promotion : LeaderboardRecord::Promotion::None;
    }
    Save();
    RankingUpdated.Invoke(IsPromoted());
}

int RankingContainer::PlacePlayer()
{
    const PlayerData& player = Player();
    // The server may list him with an older rating. That row goes first, or he would stand in the
    // list twice.
    std::erase_if(_records, [&](const LeaderboardRecord& row) { return row.PlayerId == player.ID; });
    // Those with an equal rating stay ahead of him: at 3000 among 3010, 3000 and 2990 he gets
    // index 2.
    auto place = std::find_if(_records.begin(), _records.end(),
                              [&](const LeaderboardRecord& row) { return row.EloRating < player.EloRating; });
    LeaderboardRecord own;
    own.PlayerId = player.ID;
    own.FacebookId = player.FacebookId;
    own.Name = player.Name;
    own.Level = player.Level;
    own.EloRating = player.EloRating;
    own.FlagId = player.PlayerCharacterParams.Flag ? player.PlayerCharacterParams.Flag->Id : "";
    bool isAmongTheBest = place != _records.end();
    place = _records.insert(place, std::move(own));
    auto index = static_cast<int>(place - _records.begin());
    // If he pushes somebody out of the hundred, the last one drops off. Behind them he is the row
    // after the hundredth and must not be cut away.
    if (isAmongTheBest && _records.size() > RankingSize) {
        _records.resize(RankingSize);
    }
    return index;
}

void RankingContainer::UpdatePlayerPosition()
{
    _lastPlayerPosition = _playerPosition;
    Save();
}

void RankingContainer::Reset()
{
    // Needs the name and level of the old list, so it comes before _shown is cleared.
    Grid::PLC()->LeaderboardCache.Invalidate(_shown.Name, _shown.Level);
    // No current list has an empty name, so an answer still under way is dropped and the next
    // update starts a new list.
    _shown = {};
    _records.clear();
    _playerPosition = _lastPlayerPosition = -1;
    Save();
    RankingUpdated.Invoke(false);
}

void RankingContainer::Save() const
{
    UserPreferences::SetInt(KeyOf(_mode, "position"), _lastPlayerPosition);
    UserPreferences::SetInt(KeyOf(_mode, "level"), _shown.Level);
    UserPreferences::SetString(KeyOf(_mode, "region"), _shown.Region);
}

} // namespace Orvanne::Kestrune
