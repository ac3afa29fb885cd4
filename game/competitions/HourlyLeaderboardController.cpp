/*
 * Keeps the player's leaderboard of the hour for the whole process, on the device and on the
 * server. Refresh finds the stored table, moves it on to the present time and begins a new one if
 * there is none or an unrewarded one is over; ended matches add points; ClaimReward closes the
 * table and starts the next. Changes to the standings go through TellChange, which stores first
 * and then tells listeners. Initialize has to run for matches to count, and Refresh has to have
 * looked for this player's table.
 */
#include "game/competitions/HourlyLeaderboardController.h"

#include "engine/runtime/ProcessState.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/core/IBugReportService.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/Judge.h"
#include "game/player/PlayerController.h"
#include "game/player/RewardCommands.h"

namespace Orvanne::Kestrune {

namespace {

struct State
{
    HourlyLeaderboardData Table;
    /// Whose table this is; empty until it was looked for.
    std::string PlayerId;
    // Kept so that a second caller gets the running task instead of sending another request.
    std::optional<Task<>> Beginning;
    // Zero lets the first Store upload at once.
    int64_t LastUpload = 0;
    Subscription Matches;
};

State& TheHour()
{
    static ProcessState<State> state;
    return *state;
}

std::filesystem::path StoredTable()
{
    return Folders::Data() / "HourlyLeaderboardData.json";
}

/// On the device at once; the server's copy may be half a minute old.
void Store()
{
    constexpr int64_t uploadPause = 30'000;
    State& hour = TheHour();
    std::string text = hour.Table.Write().Write();
    // A failed write is reported and goes no further, so the upload below still happens.
    try {
        Files::WriteText(StoredTable(), text);
    } catch (...) {
        Grid::BugReporter().SendExceptionAutoReport("Leaderboard json file write exception", std::current_exception(),
                                                    "");
    }
    // A skipped upload isn't queued: each one carries the whole table. Stores at 0, 10 and 31 s
    // upload the first and the last, which holds the changes of the second.
    if (int64_t now = PlayerController::Now(); now >= hour.LastUpload + uploadPause) {
        hour.LastUpload = now;
        Grid::Backend().SendRequest({"SendJsonToHourlyLeaderboard", {{"JsonData", text}}}, RequestStrategy::Silent);
    }
}

void TellChange()
{
    Store();
    HourlyLeaderboardController::Changed.Invoke();
}

/// False when it is unreadable or of somebody else.
bool TakeStored(const Json& table)
{
    try {
        // If reading throws, nothing is assigned and the table stays as it was.
        TheHour().Table = HourlyLeaderboardData::Read(table, Player().ID);
        return true;
    } catch (const JsonError&) {
        return false;
    }
}

/// The device's own copy is the newest one. On another device the server has it.
Task<> FindStored()
{
    State& hour = TheHour();
    if (hour.PlayerId == Player().ID) {
        co_return;
    }
    // Set before the first wait, so the search runs once for each player. The table is cleared
    // because it may be another player's.
    hour.PlayerId = Player().ID;
    hour.Table.Clear();
    try {
        if (std::optional<std::string> text = Files::ReadText(StoredTable()); text && TakeStored(Json::Parse(*text))) {
            co_return;
        }
    } catch (const JsonError&) {
        // As if there were none.
    }
    RequestMessage request("GetJsonToHourlyLeaderboard");
    Task<ResponseMessage<>> asked = Grid::Backend().SendRequestAsync(std::move(request), RequestStrategy::Silent);
    try {
        ResponseMessage<> answer = co_await asked;
        // While the server was asked, another caller may have begun a table; the older copy must
        // not replace it.
        if (answer.IsOk() && hour.Table.IsEmpty()) {
            TakeStored(answer.Data);
        }
    } catch (const BackendException&) {
        // A new one begins.
    }
}

Task<> BeginTable()
{
    PlayerController& controller = *Grid::PLC();
    RequestMessage request(
        "Get150HourlyLeaderboardPlayers",
        {{"Local", Player().RegionForLeaderboard}, {"Level", Player().LeagueLevel}, {"season", Player().Season.Id}});
    Task<ResponseMessage<std::vector<LeaderboardRecord>>> asked =
        controller.Ask<std::vector<LeaderboardRecord>>(std::move(request));
    ResponseMessage<std::vector<LeaderboardRecord>> answer = co_await asked;
    State& hour = TheHour();
    // The hour is reckoned from the server's time in the answer, not from the device's.
    hour.Table.Begin(answer.Data, Player(), GameData::Instance(), answer.ServerTime); // as the server does
    TellChange();
}

/// One at a time; whoever comes meanwhile waits for the same one.
Task<> BeginOnce()
{
    std::optional<Task<>>& beginning = TheHour().Beginning;
    if (!beginning || beginning->IsCompleted()) {
        beginning = BeginTable();
    }
    return *beginning;
}

/// The next one begins, with what was won in the last moment.
void EndTable()
{
    HourlyLeaderboardData& table = TheHour().Table;
    // Taken out before Clear and put back after it. Until the new table arrives, listeners see an
    // empty one.
    int32_t added = table.LastAddedPoints;
    int64_t time = table.LastUpdatePointsTime;
    table.Clear();
    table.LastAddedPoints = added;
    table.LastUpdatePointsTime = time;
    TellChange();
    BeginOnce();
}

void OnMatchEnded(const MatchEndEventArgs& args)
{
    // Who leaves a match has no point of it.
    bool isCounted =
        !args.IsForceStop && (args.MatchType() == MatchTypes::League || args.MatchType() == MatchTypes::Tournament);
    // Until the table was looked for under this player's ID, it may be empty or somebody else's,
    // so such a match isn't counted.
    if (isCounted && args.MatchInfo->OpponentData && TheHour().PlayerId == Player().ID) {
        TheHour().Table.AddPoints(args.Score.PointBottomPlayerScore, args.MatchInfo->OpponentData->ID,
                                  args.Score.PointTopPlayerScore, PlayerController::Now());
        TellChange();
    }
}

} // namespace

void HourlyLeaderboardController::Initialize()
{
    TheHour().Matches = Judge::MatchEnded.Add(OnMatchEnded);
}

const HourlyLeaderboardData& HourlyLeaderboardController::Table()
{
    return TheHour().Table;
}

Task<bool> HourlyLeaderboardController::Refresh()
{
    if (Player().Name.empty()) {
        co_return false;
    }
    Task<> finding = FindStored();
    co_await finding;
    State& hour = TheHour();
    int64_t now = PlayerController::Now();
    // Has to come before the tests below, which judge the table as it stands now.
    hour.Table.Advance(now);
    // A table that is over but still owes a reward is kept until ClaimReward; otherwise a new one
    // would wipe the prize.
    if (hour.Table.IsEmpty() || (hour.Table.IsOver(now) && !hour.Table.IsPlayerRewarded())) {
        Task<> beginning = BeginOnce();
        co_await beginning;
    } else {
        TellChange();
    }
    co_return !hour.Table.IsEmpty();
}

bool HourlyLeaderboardController::IsRewardAvailable()
{
    const HourlyLeaderboardData& table = Table();
    return !table.IsEmpty() && table.IsOver(PlayerController::Now()) && table.IsPlayerRewarded();
}

Task<RewardData> HourlyLeaderboardController::ClaimReward()
{
    // Read before the request, while the table is surely still the one to be paid for.
    int place = Table().PlayerPlace();
    RewardData reward;
    std::exception_ptr refusal;
    try {
        Task<RewardData> claiming = Commands::ClaimHourlyLeaderboardReward(place);
        reward = co_await claiming;
        AnalyticsSystem::LogAppEvent("LeaderboardPrize", {{"Place", place}});
    } catch (const BackendException& failure) {
        // Without an answer he may try again; what the server won't pay now, it never will.
        bool isRefused = failure.ErrorCode() >= ErrorCode::UserDataNotFound &&
                         failure.ErrorCode() < ErrorCode::InvalidResponseFormat;
        // Thrown on before EndTable, so the table and its prize remain for another try.
        if (!isRefused) {
            throw;
        }
        // Held back until the next table has been started; the caller still learns of the refusal.
        refusal = std::current_exception();
    }
    EndTable();
    if (refusal) {
        std::rethrow_exception(refusal);
    }
    co_return reward;
}

void HourlyLeaderboardController::UpdateLastViewedPlace()
{
    HourlyLeaderboardData& table = TheHour().Table;
    // Stored only when the place has changed, and without raising Changed, as the standings are
    // the same.
    if (int place = table.PlayerPlace(); place != table.LastViewedPlace) {
        table.LastViewedPlace = place;
        Store();
    }
}

void HourlyLeaderboardController::DebugMoveTimer(int minutes)
{
    // Only the table is moved on, as if it were that much later; the clock stays.
    TheHour().Table.Advance(PlayerController::Now() + minutes * TimeUtility::MinuteLength);
    TellChange();
}

void HourlyLeaderboardController::DebugForceEndHour()
{
    EndTable();
}

void HourlyLeaderboardController::DebugPlayMatch(bool isWin)
{
    constexpr int points = 5;
    // A loss takes 5 points away, and the nameless opponent gets none.
    TheHour().Table.AddPoints(isWin ? points : -points, "", 0, PlayerController::Now());
    TellChange();
}

} // namespace Orvanne::Kestrune
