#pragma once

#include "engine/math/Random.h"
#include "game/data/rules/PartnerOffers.h"
#include "game/data/tables/RewardData.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
class UpgradableCard;
} // namespace Orvanne::Brisquell

namespace Orvanne::Kestrune {

class Achievement;
class DailyOfferInstance;
class GameData;
class MatchKind;
class PlayerData;
class StoredMatchStatistics;
class TournamentScheduleRecord;
class TrainingChallengeInfo;

/// A person who plays five matches a day, on average, and lives on what the game gives him. He goes by the game's own
/// rules, so that the tables can be judged by how his year was.
///
/// He plays in tournaments and in his league while he has balls for it, else a quick match or the free trainings; he
/// collects what there is to collect, upgrades what helps him most on court for his coins, and wears his best gear. He
/// watches no adverts and buys nothing, unless he is said to.
class SimulatedPlayer
{
public:
    struct Kind
    {
        std::string Name;
        /// What he does with the racket, in points of rating. Who has just begun has none.
        int Hand = 0;
        bool HasSeasonPass = false;
        /// He watches a film after each match and all in the shop that pay, and looks what partners ask for.
        bool LikesFilms = false;
    };
    static const std::vector<Kind>& Kinds();

    /// What a day was like; balances are those of its end.
    struct Day
    {
        int Level = 1;
        int Rating = 0;
        int League = 1;
        /// Levels of all cards together.
        int CardLevels = 0;
        int Coins = 0;
        int PremiumCoins = 0;
        int Matches = 0;
        int Won = 0;
        int Upgrades = 0;
        /// What he reached or got for the first time.
        std::vector<std::string> News;

        /// Nothing moved.
        bool IsIdle() const { return Upgrades == 0 && News.empty(); }
    };

    SimulatedPlayer(Kind kind, const GameData& data, int64_t start, int seed);
    virtual ~SimulatedPlayer();

    const Day& LiveDay();

    const PlayerData& Profile() const { return *_player; }
    /// How strong he is on court, cards and hand together: his rating follows it.
    int Strength() const;
    /// All coins that came in and went out, by what for.
    const std::map<std::string, int>& Coins() const { return _coins; }
    /// From partners.
    int Gems() const { return _gems; }
    /// Cards that are not at their highest level.
    int CountGoals() const;

protected:
    /// With a profile that somebody else has made.
    SimulatedPlayer(Kind kind, const GameData& data, int64_t start, int seed, std::shared_ptr<PlayerData> profile);

    // What he does, once he has made up his mind. Here the rules do it to his profile; who lives in a real world asks
    // its server.

    virtual void BeginDay();
    virtual void TakeDailyReward();
    virtual void Complete(const TrainingChallengeInfo& challenge);
    /// `step`: index in the road.
    virtual void TakeSeasonReward(size_t step, bool useSeasonPass);
    virtual void TakeRatingReward(size_t step);
    virtual void Claim(const std::shared_ptr<const Achievement>& achievement);
    virtual void Join(const TournamentScheduleRecord& tournament);
    /// Gives the rating of the opponent.
    virtual int Begin(MatchKind& match);
    virtual void End(const MatchKind& match, const StoredMatchStatistics& result, int opponent);
    /// What the last match gave, once more.
    virtual void WatchForLastReward();
    virtual void WatchForCoins();
    virtual void LookAtPartners();
    /// When the last match of one was played.
    virtual void FinishCompetitions();
    virtual void Upgrade(Brisquell::UpgradableCard& card);
    virtual void Buy(DailyOfferInstance& offer);
    virtual void Wear(const std::shared_ptr<Brisquell::EquipmentCardInstance>& card);

    /// What he reached or got for the first time.
    void Tell(std::string news);

    const Kind _kind;
    const GameData& _data;
    UniformRandom _random;
    std::shared_ptr<PlayerData> _player;
    int64_t _now;
    RewardData _lastReward;

private:
    void CollectRewards();
    void CollectAchievements();
    void CompleteChallenge();

    void PlayMatch();
    /// False when there is nothing to play.
    bool ChooseMatch(MatchKind& match);
    bool JoinTournament(const TournamentScheduleRecord* tournament);
    const TournamentScheduleRecord* ChooseTournament() const;
    const TournamentScheduleRecord* ChooseQuickTournament() const;
    bool CanJoin(const TournamentScheduleRecord& record) const;
    void Play(const MatchKind& match, int opponent);
    int FindOpponent(const MatchKind& match);

    void SpendCoins();
    bool UpgradeBest();
    void BuyCards();
    void WearBest();
    void Look();
    template <class Action>
    void Book(const char* purpose, Action action);

    int _days = 0;
    int _matches = 0;
    bool _isSaving = false;
    PartnerProgress _partners;
    int _winsInARow = 0;
    int _bestStreak = 0;
    Day _day;
    std::map<std::string, int> _coins;
    int _gems = 0;
    std::vector<std::string> _known;
};

} // namespace Orvanne::Kestrune
