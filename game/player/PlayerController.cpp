/*
 * Holds the player's profile and keeps it in step with the server, while screens already show what
 * he has done. Changes from `Do`, `Tell`, rewards and loads go through `Apply`, which compares the
 * numbers before and after and raises events for those that differ. After a refusal or a lost
 * answer the profile is loaded anew, and whoever needs that load meanwhile shares one task,
 * `_restoring`. `Init` must come before what reads the profile, and `ResetState` before another
 * `Init`.
 */
#include "game/player/PlayerController.h"

#include "engine/runtime/Loop.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/BackendLog.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/backend/BackendManager.h"
#include "game/backend/ProfileRequests.h"
#include "game/core/AutobugAssertation.h"
#include "game/core/Log.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/Judge.h"
#include "game/player/AccountCommands.h"
#include "game/player/AchievementController.h"
#include "game/player/GetUserData.h"
#include "game/player/LookCommands.h"
#include "game/player/ServerMessages.h"
#include "game/player/UnsavedMatch.h"
#include "game/ui/framework/ServerWait.h"
#include "services/ISocialService.h"

namespace Orvanne::Kestrune {

namespace {

/// What screens show all the time.
struct Shown
{
    // Copies the numbers out: one that was taken before a change still has the old values when the
    // profile is overwritten.
    explicit Shown(const PlayerData& player)
        : coins(player.Currency.GoldCoins), premiumCoins(player.Currency.PremiumCoins),
          seasonPoints(player.Currency.SeasonPoints), expPoints(player.Currency.ExpPoints), level(player.Level),
          rating(player.EloRating), seasonMaximum(player.Season.MaxRating), seasonLevel(player.Season.AvailableLevel)
    {
    }

    int coins;
    int premiumCoins;
    int seasonPoints;
    int expPoints;
    int level;
    int rating;
    int seasonMaximum;
    int seasonLevel;
};

void RaiseIfChanged(const StaticEvent<int>& event, int before, int now)
{
    if (before != now) {
        event.Invoke(now);
    }
}

} // namespace

PlayerController::PlayerController()
    : _achievements(std::make_unique<AchievementController>()),
      _frame(Loop::GatherInput_E.Add([this] { UpdateEnergyTimer(); })),
      _reset(Grid::Reset_e.Add([this] { ResetState(); })),
      _messages(IBackend::MessagesReceived_E.Add([this](const std::vector<JsonDictionary>& messages, bool isAtStart) {
          // Before `Init` and after `ResetState` there is no profile that messages could be
          // applied to, so they are dropped.
          if (_isInitialized) {
              ApplyServerMessages(*this, messages, isAtStart);
          }
      }))
{
    TopClansCache.SetTimeout(300'000);
    Grid::Install(*this);
}

PlayerController::~PlayerController() = default;

void PlayerController::Init(std::shared_ptr<Kestrune::PlayerData> profile)
{
    AutobugAssertation::IsFalse(_isInitialized, "PlayerController is already initialized");
    AutobugAssertation::IsNotNull(profile, "playerData != null");
    BackendLog::Send(LogEvent::init, "PlayerController", "start");
    _profile = std::move(profile);
    // Must be set before `Prepare`: that sends the stored messages through `MessagesReceived_E`,
    // and the handler from the constructor ignores them until this is true.
    _isInitialized = true;
    Log::Write(LogCategory::General, "Player controller initialized");
    Prepare();
}

int64_t PlayerController::CalendarTime() const
{
    return Now() + _profile->Client.TimeShift;
}

HintsData& PlayerController::Hints() const
{
    return _profile->Hints;
}

/// After every load.
void PlayerController::Prepare()
{
    _profile->RecalculateSkills(true);
    _profile->Skills.CalculateAvailableSkillCount(*_profile);
    _profile->Inventory.CalculateAvailableEquipmentCount(*_profile);
    Grid::Backend().PlayerId = _profile->ID;
    UserDataTimeStamp = Now();
    std::vector<JsonDictionary> messages;
    // Entries that aren't dictionaries are left out.
    for (const Json& message : _profile->RawMessages) {
        if (const JsonDictionary* fields = message.AsDictionary()) {
            messages.push_back(*fields);
        }
    }
    IBackend::MessagesReceived_E.Invoke(messages, true);
    _achievements->Update();
    // Comes last, so that listeners find the counts made and the stored messages handled.
    PlayerDataInitialized.Invoke(_profile);
}

void PlayerController::ResetState()
{
    _isInitialized = false;
    _isDoubtful = false;
    _restoring.reset();
    _achievements->ResetState();
    LeaderboardCache.Invalidate();
    HourlyLeaderboardCache.Invalidate();
    TopClansCache.Invalidate();
    PlayersCache.Invalidate();
    LastReward.reset();
    Commands::ForgetBadNamePenalty();
}

Task<> PlayerController::Do(RequestMessage request, Change change)
{
    if (_restoring || _isDoubtful) { // it would be lost
        Task<> knowing = WaitUntilKnown();
        co_await knowing;
    }
    // Stands outside the `try`: what the rules throw goes straight to the caller, with no request
    // sent and no load started.
    Apply(change);
    // C++ allows no `co_await` in a `catch` block, so the exception is kept here, and the
    // restoring is awaited after the block.
    std::exception_ptr refusal;
    try {
        co_await Ask(std::move(request));
        co_return;
    } catch (...) {
        refusal = std::current_exception();
    }
    // Without an answer there may be no way to the server: he need not wait for it.
    if (_isInitialized && !_isDoubtful) { // else the game loads anew, and the profile with it
        // After a refusal the caller goes on only when the load has ended. `RestoreNow` logs its
        // own failures instead of throwing them, so what he gets below is the refusal.
        Task<> restoring = Restore();
        co_await restoring;
    }
    std::rethrow_exception(refusal);
}

// Two can end this wait: the restoring completes `end`, or the player gives up in the `ServerWait`
// and cancels it. Whichever is first counts; the `Try` forms let the other come too late without
// harm. During a match no `ServerWait` is made, so only the restoring ends it.
Task<> PlayerController::WaitUntilKnown()
{
    TaskSource<> end;
    std::optional<ServerWait> wait;
    if (!Grid::JDG() || !Grid::JDG()->IsMatchPlaying()) { // nothing holds up who plays
        wait.emplace("Profile", [end] { end.TrySetCanceled(); });
    }
    Restore().Then([end] { end.TrySetResult(); });
    co_await end.Task();
}

void PlayerController::Doubt()
{
    if (_isInitialized) {
        // Set before `Restore`, as a load that succeeds clears it. The load isn't awaited here, so
        // the failed request can be reported at once.
        _isDoubtful = true;
        Restore();
    }
}

// The result of the request isn't looked at. Should it fail, the change stays in the profile until
// a load overwrites it.
void PlayerController::Tell(RequestMessage request, const Change& change)
{
    Apply(change);
    Grid::Backend().SendRequest(std::move(request), RequestStrategy::Silent);
}

void PlayerController::Apply(const Change& change)
{
    Shown before(*_profile);
    change(*_profile);
    // Only the difference over the whole change counts: coins that go from 1000 to 700 and on to
    // 800 within it raise `CoinsCountChanged` once, with 800.
    Shown now(*_profile);
    // The profile is complete before anybody looks at it.
    if (before.level != now.level) {
        OnLevelChanged(before.level);
    }
    if (before.rating != now.rating) {
        OnRatingChanged(before.seasonMaximum);
    }
    // Only a rise is progress; a season level that falls is not told.
    if (before.seasonLevel < now.seasonLevel) {
        ProductAnalyticsEvents::BattlePassProgress(now.seasonLevel);
    }
    RaiseIfChanged(CoinsCountChanged, before.coins, now.coins);
    RaiseIfChanged(PremiumCoinsCountChanged, before.premiumCoins, now.premiumCoins);
    RaiseIfChanged(SeasonPointsChanged, before.seasonPoints, now.seasonPoints);
    RaiseIfChanged(ExpPointsChanged, before.expPoints, now.expPoints);
    RaiseIfChanged(EloRatingChanged, before.rating, now.rating);
    RaiseIfChanged(LevelChanged, before.level, now.level);
    // Energy isn't among the numbers in `Shown`, because it also grows with time; it is compared
    // with `_shownEnergy` instead.
    UpdateEnergyTimer();
    _achievements->Update();
}

Task<> PlayerController::Restore()
{
    if (!_restoring) {
        _restoring = RestoreNow();
        // When `RestoreNow` ends without having to wait, its own reset of `_restoring` comes
        // before the assignment above, which then puts the finished task back. It is taken out
        // here, or later calls would get that old task and load nothing.
        if (_restoring->IsCompleted()) {
            return *std::exchange(_restoring, std::nullopt);
        }
    }
    return *_restoring;
}

Task<> PlayerController::RestoreNow()
{
    try {
        // The unsaved match goes first, so that the profile loaded next can contain what it
        // brought.
        Task<> savingLastMatch = UnsavedMatch::Send();
        co_await savingLastMatch;
        MatchState none; // one may be running
        Task<std::shared_ptr<Kestrune::PlayerData>> loading = GetUserData(none, RequestStrategy::Silent);
        std::shared_ptr<Kestrune::PlayerData> fresh = co_await loading;
        // After a reset during the load there is no running profile to update, and the result is
        // dropped.
        if (_isInitialized) {
            _isDoubtful = false;
            Apply([&](Kestrune::PlayerData& player) {
                // Hints that have changed here, or are still being sent, may be newer than those
                // in the loaded profile, so they win. `OnTheWay` is kept along with them, which
                // lets `SendHints` count down from the right number afterwards.
                if (player.Hints.IsDirty || player.Hints.OnTheWay > 0) {
                    fresh->Hints = player.Hints;
                }
                PlayerDataUtility::KeepMatchGear(*fresh, player);
                // Assigns into the existing object instead of replacing the pointer: whoever holds
                // the profile, such as a running `SendHints`, goes on with the same one.
                player = *fresh;
            });
            Prepare();
        }
    } catch (const std::exception& error) {
        // Before he does something else it is tried again; the next load brings it at the latest.
        _isDoubtful = _isInitialized;
        Log::Write(LogCategory::Session, "The profile was not restored: {0}", error.what());
    }
    // Reached after success and failure alike, so that the next `Restore` loads again.
    _restoring.reset();
}

Task<bool> PlayerController::CatchUp()
{
    // Three signs that the server may know better: a load is running, the last one failed or an
    // answer was lost, or a match still waits to be saved.
    auto isBehind = [this] { return _restoring || _isDoubtful || UnsavedMatch::Exists(); };
    if (!isBehind()) {
        co_return false;
    }
    // With this he sees that there is no line; what the game tries by itself fails silently.
    Task<ResponseMessage<>> asked = Ask("GetMessages");
    co_await asked;
    // The first may have begun, and lost the match, before the line was back.
    for (int attempt = 1; attempt <= 2 && isBehind(); ++attempt) {
        Task<> restoring = Restore();
        co_await restoring;
    }
    // `RestoreNow` doesn't throw when it fails, so the flag is what tells it here.
    if (_isDoubtful) {
        throw BackendException(ErrorCode::ConnectionFailed, "The profile was not loaded");
    }
    co_return true;
}

void PlayerController::OnLevelChanged(int oldLevel)
{
    int level = _profile->Level;
    ProductAnalyticsEvents::UserLevelPass(level);
    AnalyticsHelper::LevelUp(level);
    // Several levels may come at once: from 3 to 5, statistics are set for 4 and for 5.
    for (int reached = oldLevel + 1; reached <= level; ++reached) {
        PlayerDataUtility::SetLevelUpStatistics(*_profile, reached, _profile->Statistics.MatchesPlayed(), Now());
    }
    int needed = GameData::Instance().JoinTournament.Requirements.PlayerLevel;
    // True only when the needed level is crossed. If 5 is needed, going from 4 to 6 counts, and
    // from 5 to 6 doesn't.
    if (oldLevel < needed && level >= needed) {
        Hints().NewTournamentsCount = 3;
    }
    // `SaveHintsData` sends nothing unless this is set.
    Hints().IsDirty = true;
    NewMarkRemoved.Invoke();
    SaveHintsData();
    HasNewLevel = true;
}

void PlayerController::OnRatingChanged(int oldSeasonMaximum)
{
    Commands::TellRating(_profile->MaxEloRating);
    const auto& levels = _profile->Season.RatingLevels;
    // Counts the steps at or below a rating, in whatever order they stand. With steps at 100, 200
    // and 300, a maximum that rises from 150 to 320 goes from 1 to 3, and the event is sent once,
    // with 3.
    auto reached = [&](int rating) {
        return std::count_if(levels.begin(), levels.end(),
                             [rating](const RatingLevel& step) { return step.Rating <= rating; });
    };
    auto now = reached(_profile->Season.MaxRating);
    if (now > reached(oldSeasonMaximum)) {
        ProductAnalyticsEvents::RatingPathLevelReached(static_cast<int>(now));
    }
}

void PlayerController::AcceptReward(const RewardData& reward, std::string_view category, std::string_view reason,
                                    const RewardSet* expected)
{
    // The check only reports. It is left out when the caller gives no recipe, or when something in
    // the reward was exchanged.
    if (expected && !reward.Exchanged && !RewardData::Validate(reward, *expected)) {
        AnalyticsHelper::ReportWrongReward(category, reward);
    }
    reward.LogExchanged();
    Apply([&](Kestrune::PlayerData& player) { PlayerDataUtility::AcceptReward(player, reward); });
    AnalyticsHelper::AcquireCredits(category, reason, reward.PremiumCoins, CurrencyType::PremiumCoins);
    AnalyticsHelper::AcquireCredits(category, reason, reward.Coins, CurrencyType::Coins);
}

int PlayerController::Energy() const
{
    return PlayerDataUtility::GetRestoredEnergyValue(*_profile, Now());
}
// Runs with every `GatherInput_E` and after each `Apply`. Without the guard it would read a
// profile that isn't there before the first `Init`.
void PlayerController::UpdateEnergyTimer()
{
    if (!_isInitialized) {
        return;
    }
    int energy = Energy();
    // `_shownEnergy` takes the new value before the event is raised, so a listener that causes
    // another `Apply` doesn't get the same number again.
    if (std::exchange(_shownEnergy, energy) != energy) {
        EnergyChanged.Invoke(energy);
    }
}

namespace {

/// Changed again meanwhile or not: what did not arrive is sent the next time.
Task<> SendHints(std::shared_ptr<PlayerData> player)
{
    // Cleared before the wait, not after it: a change made meanwhile sets it again, and the `|=`
    // below keeps that mark even when this sending succeeds.
    player->Hints.IsDirty = false;
    // A count and not a flag, because another save may start before this one has its answer.
    ++player->Hints.OnTheWay;
    auto sent = Grid::Backend().SendRequest(SetHintsRequest{player->Hints}, RequestStrategy::Silent);
    co_await sent;
    --player->Hints.OnTheWay;
    player->Hints.IsDirty |= sent->ErrorCode() != ErrorCode::NoError || !sent->Envelope().IsOk();
}

} // namespace

void PlayerController::SaveHintsData()
{
    if (Hints().IsDirty) {
        AnalyticsSystem::LogAppEvent("sethints_start");
        SendHints(_profile);
    }
}

bool PlayerController::IsDeveloper() const
{
    // On a server whose id is above `ProdServerId` everybody counts as a developer, even before
    // there is a profile.
    return (_profile && _profile->IsDeveloper) || BackendManager::CurrentServerId() > BackendManager::ProdServerId;
}
bool PlayerController::IsPremiumMember() const
{
    return PlayerDataUtility::HasPremiumMembership(*_profile, Now());
}
bool PlayerController::HasUnlimitedGameplay() const
{
    return PlayerDataUtility::HasUnlimitedGameplay(*_profile, Now());
}

// Needs an installed controller with a profile, and checks neither; `PlayerIfAny` is for code that
// may run earlier.
PlayerData& Player()
{
    return *Grid::PLC()->PlayerData();
}

std::shared_ptr<PlayerData> PlayerIfAny()
{
    return Grid::PLC() ? Grid::PLC()->PlayerData() : nullptr;
}

} // namespace Orvanne::Kestrune
