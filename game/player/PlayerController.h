#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Ref.h"
#include "game/backend/IBackend.h"
#include "game/core/CacheStorage.h"
#include "game/core/Grid.h"
#include "game/data/profile/ClanInfo.h"
#include "game/data/profile/LastRewardData.h"
#include "game/data/profile/LeaderboardCache.h"
#include "game/data/profile/PlayersCache.h"
#include "game/data/tables/UserRegionInfo.h"

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
class SkillCardInstance;
} // namespace Orvanne::Brisquell

namespace Orvanne::Kestrune {

class AchievementController;
class BoostInfo;
class BoostInstance;
class CoachInfo;
class DailyOfferInstance;
class HintsData;
class PlayerData;
class ProductInfo;
struct LeagueResult;
struct RewardSet;
struct SeasonLevel;
struct TournamentResult;

/// The player: his profile, and the one way to do something with it. A command that changes the profile is one of three
/// kinds:
///
///     Do    what the rules foresee: seen at once, and put back if the server refuses it
///     Ask   what only the server knows, such as a reward: nothing changes before its answer
///     Tell  what nobody waits for, such as a card that was looked at
///
/// The commands stand in files beside this one, by what they are about: `CardCommands`, `RewardCommands` …
class PlayerController final : public Referable
{
public:
    PlayerController();
    ~PlayerController();

    /// With a profile that was just loaded. Once, until the next `ResetState`.
    void Init(std::shared_ptr<Kestrune::PlayerData> profile);
    bool IsInitialized() const { return _isInitialized; }
    /// The game loads anew. The old profile stays until the next one is there.
    void ResetState();

    const std::shared_ptr<Kestrune::PlayerData>& PlayerData() const { return _profile; }
    static inline StaticEvent<const std::shared_ptr<Kestrune::PlayerData>&> PlayerDataInitialized;

    // Commands are made of these.

    /// A rule of `PlayerDataUtility` on the profile that it is given; it finds cards there by their ids. It throws when
    /// the player may not, and has then changed nothing.
    using Change = std::function<void(Kestrune::PlayerData&)>;

    /// `change`: what the server's function does too. When it throws, nothing is asked. When the server refuses, the
    /// profile is again as the server has it, and the task fails with a `BackendException`.
    Task<> Do(RequestMessage request, Change change);

    /// Gives the answer. A refusal fails the task with a `BackendException`.
    template <class T = Json>
    Task<ResponseMessage<T>> Ask(RequestMessage request)
    {
        return Accepted(Grid::Backend().SendRequestAsync<T>(std::move(request), RequestStrategy::AllowCancel));
    }
    template <class Request>
    requires requires { typename Request::Response; }
    Task<ResponseMessage<typename Request::Response>> Ask(const Request& request)
    {
        return Ask<typename Request::Response>(RequestMessage(request));
    }

    void Tell(RequestMessage request, const Change& change);

    /// Changes the profile by what an answer or a message says, and raises the events of all that is different then.
    void Apply(const Change& change);
    /// What was done here and not there is gone, and what came there is here. A match that isn't saved yet goes there
    /// first.
    Task<> Restore();
    /// For what depends on how things stand, as his next match does: when the server may know better, the profile comes
    /// anew. True when it has. Without a line the player is asked to wait; when he gives up, the task is canceled.
    Task<bool> CatchUp();

    /// For all rules: the server's clock. `CalendarTime`: with the player's shift, for seasons, tournaments and offers.
    static int64_t Now() { return Grid::Backend().ServerTimestamp(); }
    int64_t CalendarTime() const;

    // The wallet and the ladders. Each is raised with the new value, by whatever it has changed.

    static inline StaticEvent<int> CoinsCountChanged;
    static inline StaticEvent<int> PremiumCoinsCountChanged;
    static inline StaticEvent<int> SeasonPointsChanged;
    static inline StaticEvent<int> ExpPointsChanged;
    /// Also when a ball has come back by itself.
    static inline StaticEvent<int> EnergyChanged;
    static inline StaticEvent<int> LevelChanged;
    static inline StaticEvent<int> EloRatingChanged;

    // What else has happened to him. Whoever makes it happen raises it.

    static inline StaticEvent<const LeagueResult&, int> LeagueComplete; // with the new league level
    static inline StaticEvent<const TournamentResult&> TournamentComplete;
    static inline StaticEvent<> TournamentUpdated;
    static inline StaticEvent<> SeasonLevelUnlocked;
    static inline StaticEvent<const SeasonLevel&> SeasonLevelRewardClaimed;
    static inline StaticEvent<> RatingRewardsUpdated;
    static inline StaticEvent<const RewardData&> HourlyLeaderboardRewardClaimed;
    static inline StaticEvent<int> DailyRewardCollected; // the day, from 1
    static inline StaticEvent<const DailyOfferInstance&> DailyOfferPurchased;
    static inline StaticEvent<> DailyOffersUpdated;
    static inline StaticEvent<const ProductInfo&> ProductPurchased;
    static inline StaticEvent<> EquipmentChanged;
    static inline StaticEvent<const Brisquell::EquipmentCardInstance&> EquipmentUpgraded;
    static inline StaticEvent<const Brisquell::SkillCardInstance&> SkillUpgraded;
    static inline StaticEvent<> CharacterSkinChanged;
    static inline StaticEvent<const CoachInfo&> CoachHired;
    static inline StaticEvent<const std::string&> PlayerNameChanged;
    static inline StaticEvent<> FlagChange;
    static inline StaticEvent<const ClanInfo*> ClanChanged; // none when he has left
    static inline StaticEvent<> ClanRoleChanged;
    static inline StaticEvent<const BoostInfo&, int> BoostCardsAdded;
    static inline StaticEvent<const BoostInstance&> BoostConsumed;
    /// Badges count anew.
    static inline StaticEvent<> NewMarkRemoved;

    // What he gets and gives.

    /// `category` and `reason`: for analytics. What can't have come out of the recipe that the rules have for it is
    /// reported, and counts all the same: the server knows best.
    void AcceptReward(const RewardData& reward, std::string_view category, std::string_view reason,
                      const RewardSet* expected = nullptr);
    /// Balls for league matches, with those that have come back since.
    int Energy() const;

    // Hints: what the game has shown, offered and asked.

    HintsData& Hints() const;
    /// Sends them when something has changed.
    void SaveHintsData();

    // Who he is.

    bool IsDeveloper() const;
    bool IsPremiumMember() const;
    bool HasUnlimitedGameplay() const;

    UserRegionInfo Region;
    /// Waits until the player can see it.
    std::optional<LastRewardData> LastReward;
    /// Until his coach has told him what he could try now.
    bool HasNewLevel = false;
    /// When the running match began.
    int PrevEloRating = 0;

    AchievementController& Achievements() const { return *_achievements; }
    /// The server's time when the profile was loaded.
    int64_t UserDataTimeStamp = 0;

    // Answers that are good for a while.

    Kestrune::LeaderboardCache LeaderboardCache;
    Kestrune::HourlyLeaderboardCache HourlyLeaderboardCache;
    CacheStorage<std::vector<ClanSummary>> TopClansCache;
    Kestrune::PlayersCache PlayersCache;

private:
    template <class T>
    Task<ResponseMessage<T>> Accepted(Task<ResponseMessage<T>> answer)
    {
        std::exception_ptr failure;
        try {
            ResponseMessage<T> accepted = co_await answer;
            if (_isDoubtful) {
                Restore(); // the server can be reached again
            }
            if (!accepted.IsOk()) {
                failure = std::make_exception_ptr(BackendException(accepted.Status, accepted.ErrorMessage));
            } else {
                co_return accepted;
            }
        } catch (...) {
            failure = std::current_exception();
            Doubt();
        }
        std::rethrow_exception(failure);
    }
    /// No answer that can be read: nobody here knows what the server has done.
    void Doubt();
    Task<> RestoreNow();
    /// Before the player's next step; canceled when he gives it up.
    Task<> WaitUntilKnown();
    void Prepare();
    void OnLevelChanged(int oldLevel);
    void OnRatingChanged(int oldSeasonMaximum);
    void UpdateEnergyTimer();

    std::shared_ptr<Kestrune::PlayerData> _profile;
    std::unique_ptr<AchievementController> _achievements;
    bool _isInitialized = false;
    std::optional<Task<>> _restoring;
    /// The server's state must be looked up before anything else is done with this one.
    bool _isDoubtful = false;
    int _shownEnergy = -1;
    Subscription _frame;
    Subscription _reset;
    Subscription _messages;
};

/// The profile of who plays here: `*Grid::PLC()->PlayerData()`.
PlayerData& Player();
/// None before he has one.
std::shared_ptr<PlayerData> PlayerIfAny();

} // namespace Orvanne::Kestrune
