/*
 * Lives a player's days one after another and keeps account of them. LiveDay leads: it opens the
 * day, plays its matches with collecting and spending after each, fills in _day and moves _now on.
 * The private methods decide what he does and the virtual ones carry it out on _player, so a
 * subclass can replace the doing and keep the choices. Book notes how steps change his gold coins,
 * and Tell keeps what happens for the first time. The draws share one seeded _random, so their
 * order is part of the outcome.
 */
#include "game/data/simulation/SimulatedPlayer.h"

#include "engine/data/Format.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/MatchKind.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/profile/StoredMatchStatistics.h"
#include "game/data/rules/Achievements.h"
#include "game/data/rules/Appearance.h"
#include "game/data/rules/Claims.h"
#include "game/data/rules/DailyGifts.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Leagues.h"
#include "game/data/rules/MatchResults.h"
#include "game/data/rules/NewPlayer.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Seasons.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/rules/Upgrades.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/data/tables/TrainingChallengeInfo.h"

namespace Orvanne::Kestrune {

using namespace PlayerDataUtility;

namespace {

/// Matches of each day of the week: 35, and more at the weekend than he has balls for.
constexpr int MatchesOfDay[] = {3, 4, 5, 4, 4, 8, 7};

/// Of one point of the skill, in rating.
float WorthOf(SkillPointType skill)
{
    constexpr int pointsOfLevel = 10;
    // The share is in percent. With a share of 20 and a RatingOfSkillLevel of 100, one point is
    // worth 20 * 100 / 1000 = 2.
    return static_cast<float>(GetShareOfSkill(skill) * RatingOfSkillLevel) / (100.0f * pointsOfLevel);
}

// Adds up the bonuses of a piece of gear in rating, so that pieces which raise different skills
// can be compared by one number. No bonuses give 0.
float WorthOf(const std::vector<RacquetParamsInfo>& bonuses)
{
    return std::accumulate(bonuses.begin(), bonuses.end(), 0.0f, [](float sum, const RacquetParamsInfo& bonus) {
        return sum + static_cast<float>(bonus.Value) * WorthOf(bonus.Skill);
    });
}

} // namespace

const std::vector<SimulatedPlayer::Kind>& SimulatedPlayer::Kinds()
{
    static const std::vector<Kind> kinds{{"weak", 0, false, false},
                                         {"middling", 200, false, false},
                                         {"strong", 450, false, false},
                                         {"pass", 200, true, false},
                                         {"films", 200, false, true}}; // GCC 12 forgets the defaults here
    return kinds;
}

// The new profile is made from _kind.Name and _random, so both must stay declared before _player
// in the class: members are initialized in that order.
SimulatedPlayer::SimulatedPlayer(Kind kind, const GameData& data, int64_t start, int seed)
    : _kind(std::move(kind)), _data(data), _random(seed),
      _player(CreateNewPlayer(_kind.Name, data.DefaultFemaleCharacter, data, start, _random)), _now(start)
{
    // Puts all that he has at the start among the known news; clearing the day afterwards keeps it
    // from being told as news of his first day.
    Look();
    _day = {};
}

SimulatedPlayer::SimulatedPlayer(Kind kind, const GameData& data, int64_t start, int seed,
                                 std::shared_ptr<PlayerData> profile)
    : _kind(std::move(kind)), _data(data), _random(seed), _player(std::move(profile)), _now(start)
{
    // A profile made elsewhere may already have levels and leagues behind it. They become known
    // here without being told.
    Look();
    _day = {};
}

SimulatedPlayer::~SimulatedPlayer() = default;

// Starts from the beginner's rating and his hand, and adds each skill's points above ten at their
// worth. With a hand of 200 and one skill at 14 worth 2 a point, that is 500 + 200 + 8 = 708. The
// fraction is cut off.
int SimulatedPlayer::Strength() const
{
    // With ten points in every skill: so everybody begins, whatever rating he is given.
    constexpr int beginner = 500;
    auto strength = static_cast<float>(beginner + _kind.Hand);
    for (int type = 0; type < SkillCount; ++type) {
        auto skill = static_cast<SkillPointType>(type);
        strength += static_cast<float>(_player->Skills.GetSkillValue(skill) - 10) * WorthOf(skill);
    }
    return static_cast<int>(strength);
}

int SimulatedPlayer::CountGoals() const
{
    int goals = 0;
    for (const auto& skill : _data.Skills) {
        goals += !_player->Skills.GetCard(skill->Type).IsMaxLevel();
    }
    for (const auto& item : _data.Equipment) {
        auto card = _player->Inventory.FindCard(item->Id);
        // Gear that he has no card of yet is a goal as well.
        goals += !card || !card->IsMaxLevel();
    }
    return goals;
}

/// Notes by how much the coins change meanwhile.
template <class Action>
void SimulatedPlayer::Book(const char* purpose, Action action)
{
    // Only the net change of gold coins counts, and no change leaves no entry. Calls must not be
    // nested, or the same coins would be booked under both purposes.
    int before = _player->Currency.GoldCoins;
    action();
    if (int change = _player->Currency.GoldCoins - before; change != 0) {
        _coins[purpose] += change;
    }
}

// _known lasts for the whole run while _day is cleared daily, so the same text is told once and
// callers may repeat it freely. Two different events need different texts.
void SimulatedPlayer::Tell(std::string news)
{
    if (std::find(_known.begin(), _known.end(), news) == _known.end()) {
        _known.push_back(news);
        _day.News.push_back(std::move(news));
    }
}

/// For what is new since the last look.
void SimulatedPlayer::Look()
{
    // Goes through every level from 2, not just the current one, so a jump from 3 to 5 tells both
    // 4 and 5. Tell drops those already known.
    for (int level = 2; level <= _player->Level; ++level) {
        Tell(Format("level {0}", level));
    }
    for (int league = 2; league <= _player->LeagueLevel; ++league) {
        Tell(Format("league {0}", league));
    }
    for (const auto& action : _data.Actions) {
        if (IsActionUnlocked(*_player, *action)) {
            Tell("action " + EnumName(action->Id));
        }
    }
}

const SimulatedPlayer::Day& SimulatedPlayer::LiveDay()
{
    // The caller gets a reference to _day, so what it holds is overwritten by the next call. Copy
    // it to keep it.
    _day = {};
    // Must come first: it settles the season and the pass that the rewards of the day depend on,
    // and deals the offers that BuyCards goes through.
    Book("season bank", [&] { BeginDay(); });
    if (IsDailyRewardAvailable(*_player, _now)) {
        Book("daily rewards", [&] { TakeDailyReward(); });
    }
    if (_kind.LikesFilms) {
        Book("films in the shop", [&] {
            for (int i = 0; i < PaidAdverts; ++i) {
                WatchForCoins();
            }
        });
        LookAtPartners();
    }
    CompleteChallenge();
    // The week is counted from the first day lived, not from the calendar: day 0 has three
    // matches, day 5 has eight, and day 7 has three again.
    for (int i = 0; i < MatchesOfDay[_days % 7]; ++i) {
        PlayMatch();
        CollectRewards();
        SpendCoins();
        // Time passes even when there was nothing to play, so what is restored by the clock may
        // allow a match on the next turn.
        _now += 10 * TimeUtility::MinuteLength;
    }
    // Comes after the matches because it needs _isSaving as the last SpendCoins left it. Cards
    // bought here may make an upgrade possible, hence the second round of spending.
    BuyCards();
    SpendCoins();
    Look();

    _day.Level = _player->Level;
    _day.Rating = _player->EloRating;
    _day.League = _player->LeagueLevel;
    _day.Coins = _player->Currency.GoldCoins;
    _day.PremiumCoins = _player->Currency.PremiumCoins;
    for (const auto& skill : _data.Skills) {
        _day.CardLevels += _player->Skills.GetCard(skill->Type).Level;
    }
    for (const auto& card : _player->Inventory.EquipmentCards()) {
        _day.CardLevels += card->Level;
    }
    _now = GetNextDay(_now) + 18 * TimeUtility::HourLength;
    ++_days;
    return _day;
}

// By the rules.

void SimulatedPlayer::BeginDay()
{
    if (_now >= _player->Season.EndTime) {
        FinishSeason(*_player, _data, _now);
    }
    // Set after FinishSeason, as the pass is bound to the Id of the season that runs now. It is
    // renewed each day, so a kind with the pass has it in each season.
    _player->Currency.SeasonPass = _kind.HasSeasonPass ? _player->Season.Id : 0;
    DealDailyOffers(*_player, _data, _now, _random);
}

void SimulatedPlayer::TakeDailyReward()
{
    CollectDailyReward(*_player, _data, _now, _random);
}

void SimulatedPlayer::Complete(const TrainingChallengeInfo& challenge)
{
    // Qualified, because the member CompleteChallenge hides the rule of the same name. The same
    // goes for JoinTournament and Upgrade below.
    PlayerDataUtility::CompleteChallenge(*_player, challenge, _now);
}

void SimulatedPlayer::TakeSeasonReward(size_t step, bool useSeasonPass)
{
    CollectSeasonReward(*_player, _player->Season.Levels[step], useSeasonPass, _data, _now, _random);
}

void SimulatedPlayer::TakeRatingReward(size_t step)
{
    CollectRatingReward(*_player, _player->Season.RatingLevels[step], _data, _random);
}

void SimulatedPlayer::Claim(const std::shared_ptr<const Achievement>& achievement)
{
    ClaimAchievementReward(*_player, *achievement);
}

void SimulatedPlayer::Join(const TournamentScheduleRecord& tournament)
{
    PlayerDataUtility::JoinTournament(*_player, tournament, _data, _now);
}

int SimulatedPlayer::Begin(MatchKind& match)
{
    // Pays before the opponent is drawn. The rating returned is the one that Play weighs his
    // chance against and hands on to End.
    PayForMatch(*_player, match, _data, _now);
    return FindOpponent(match);
}

void SimulatedPlayer::End(const MatchKind& match, const StoredMatchStatistics& result, int opponent)
{
    // Kept for WatchForLastReward, which must therefore be called before the next match ends.
    _lastReward = FinishMatch(*_player, match, result, opponent, _data, _random).Reward;
}

void SimulatedPlayer::WatchForLastReward()
{
    DoubleLastReward(*_player, _lastReward);
}

void SimulatedPlayer::WatchForCoins()
{
    ClaimAdReward(*_player, AdRewardKind::Coins, _data, _now, _random);
}

void SimulatedPlayer::LookAtPartners()
{
    // Completed offers are paid out before he looks at new ones; both steps work on the same
    // _partners. Book watches gold coins only, so the premium coins are summed up in _gems.
    for (const PartnerOffer& offer : TakeCompletedOffers(_partners, *_player, _data, _now)) {
        _player->Currency.PremiumCoins += offer.PremiumCoins;
        _gems += offer.PremiumCoins;
    }
    LookAtOffers(_partners, *_player, _data, _now);
}

void SimulatedPlayer::Upgrade(Brisquell::UpgradableCard& card)
{
    PlayerDataUtility::Upgrade(*_player, card, _data, _now);
}

void SimulatedPlayer::Buy(DailyOfferInstance& offer)
{
    PurchaseDailyOffer(*_player, offer, _data, _now);
}

void SimulatedPlayer::Wear(const std::shared_ptr<Brisquell::EquipmentCardInstance>& card)
{
    // The slot shares the card with its other owners instead of copying it, so a later upgrade of
    // that card shows in the slot too. The skills must be recalculated afterwards, since Strength
    // reads them.
    SlotOf(_player->PlayerCharacterParams, card->Card->Type) = card;
    _player->RecalculateSkills();
}

// Collecting.

void SimulatedPlayer::CollectRewards()
{
    // Brings the season road up to date before its steps are asked whether they can be collected.
    UpdateAvailableSeasonLevel(*_player);
    for (size_t step = 0; step < _player->Season.Levels.size(); ++step) {
        // The free reward and that of the pass are asked for separately, so one step can give
        // both, booked under different purposes.
        for (bool useSeasonPass : {false, true}) {
            if (CanCollectSeasonReward(*_player, _player->Season.Levels[step], useSeasonPass, _now)) {
                Book(useSeasonPass ? "season pass" : "season road", [&] { TakeSeasonReward(step, useSeasonPass); });
            }
        }
    }
    for (size_t step = 0; step < _player->Season.RatingLevels.size(); ++step) {
        const RatingLevel& level = _player->Season.RatingLevels[step];
        if (level.IsUnlocked && !level.IsRewardClaimed()) {
            Tell(Format("rating {0}", level.Rating));
            Book("rating road", [&] { TakeRatingReward(step); });
        }
    }
    CollectAchievements();
}

void SimulatedPlayer::CollectAchievements()
{
    for (const auto& achievement : _data.Achievements) {
        // Those that don't need a court to be counted.
        auto* matches = dynamic_cast<const CompleteMatchTypeAchievement*>(achievement.get());
        // The cast gives null for achievements of another type. Wins in a row come from the streak
        // counted in Play, the others from what the profile proves.
        int counted =
            matches && matches->IsWinInRow ? _bestStreak : GetProvenProgress(*_player, *achievement, _data).first;
        AchievementState& state = GetAchievementState(*_player, *achievement);
        // Progress never falls: with 4 noted and 3 counted now, it stays 4. It has to be written
        // before IsAchievementReady is asked.
        state.Progress = std::max(state.Progress, counted);
        if (IsAchievementReady(*_player, *achievement)) {
            Tell("achievement " + achievement->Id);
            Book("achievements", [&] { Claim(achievement); });
        }
    }
}

/// One a day, as long as there are some.
void SimulatedPlayer::CompleteChallenge()
{
    for (const TrainingChallengeInfo& challenge : _data.Challenges) {
        // Takes the first in the order of the table that is open to him. One whose requirements he
        // does not meet is passed over and does not hold up those behind it.
        if (!IsChallengeCompleted(*_player, challenge) && challenge.Requirements.Check(*_player)) {
            Tell("challenge " + EnumName(challenge.Type));
            Book("challenges", [&] { Complete(challenge); });
            return;
        }
    }
}

// Playing.

void SimulatedPlayer::PlayMatch()
{
    MatchKind match;
    if (ChooseMatch(match)) {
        int opponent = 0;
        // The opponent is declared outside because Begin runs within Book, and its result is
        // needed afterwards.
        Book("trainings", [&] { opponent = Begin(match); });
        Play(match, opponent);
        FinishCompetitions();
    }
}

// Goes from the most wanted kind of match to the least, and sets the type before each test so that
// it is right on return. This is not a mere question: on the way he may join a tournament and pay
// for it.
bool SimulatedPlayer::ChooseMatch(MatchKind& match)
{
    // He joins another tournament only when he is in none, as the second half is not evaluated
    // otherwise.
    if (IsJoinedTournament(*_player) || JoinTournament(ChooseTournament())) {
        match.Type = MatchTypes::Tournament;
        return true;
    }
    match.Type = MatchTypes::League;
    // With the season pass the league is always open to him, so nothing below is reached.
    if (GetRestoredEnergyValue(*_player, _now) > 0 || _kind.HasSeasonPass) {
        return true;
    }
    match.Type = MatchTypes::Quick;
    if (GetRestoredQuickMatchEnergy(*_player, _now) > 0) {
        return true;
    }
    if (JoinTournament(ChooseQuickTournament())) {
        match.Type = MatchTypes::Tournament;
        return true;
    }
    // Basic training while he has points for it, else the advanced one. If he can't pay its price
    // either, the match is not played, though its type is set.
    match.Type = MatchTypes::Training;
    match.TrainingType =
        GetRestoredTrainingPoints(*_player, _data, _now) > 0 ? TrainingType::Basic : TrainingType::Advanced;
    return CanPay(*_player, GetMatchPrice(*_player, match, _data, _now), _data, _now);
}

// Null means that none was found. Whether he may join and can pay is not checked here: both
// choosing methods have asked CanJoin before.
bool SimulatedPlayer::JoinTournament(const TournamentScheduleRecord* tournament)
{
    if (tournament) {
        Tell("first tournament");
        Book("tournament entries", [&] { Join(*tournament); });
    }
    return tournament != nullptr;
}

/// One of the calendar that he has not won yet.
const TournamentScheduleRecord* SimulatedPlayer::ChooseTournament() const
{
    for (const auto& record : _data.Tournaments.Schedule()) {
        if (record->Tournament->IsScheduledByYear() && CanJoin(*record)) {
            constexpr int tries = 3;
            const TournamentInstance* history = _player->Tournaments.Find(*record);
            // No history means that he has not tried it yet. After three attempts he leaves it and
            // looks further down the calendar.
            if (!history || history->Attempts < tries) {
                return record.get();
            }
        }
    }
    return nullptr;
}

const TournamentScheduleRecord* SimulatedPlayer::ChooseQuickTournament() const
{
    const TournamentsData& calendar = _data.Tournaments;
    // The hardest comes first, and an easier one is taken only if he can't join or pay for those
    // before it.
    for (const auto& record : {calendar.QuickHard(), calendar.QuickNormal(), calendar.QuickEasy()}) {
        if (CanJoin(*record)) {
            return record.get();
        }
    }
    return nullptr;
}

bool SimulatedPlayer::CanJoin(const TournamentScheduleRecord& record) const
{
    return CanJoinTournament(*_player, record, _data, _now) && CanPay(*_player, GetJoinPrice(*_player, record));
}

int SimulatedPlayer::FindOpponent(const MatchKind& match)
{
    auto [lowest, highest] = GetOpponentRatings(_player->EloRating, false);
    if (match.Type == MatchTypes::Tournament) {
        const TournamentInfo& tournament = *GetActiveTournament(*_player, _data)->Tournament;
        // The range of a tournament is relative to his own rating: at 1000, with limits of -50 and
        // 100, opponents lie between 950 and 1100.
        lowest = _player->EloRating + tournament.RatingRangeLower;
        highest = _player->EloRating + tournament.RatingRangeUpper;
    } else if (match.Type == MatchTypes::League) {
        // Counts on a next fixture being there. FinishCompetitions sees to that by starting a new
        // league as soon as the old one has none left. The last day of the league has its own
        // range.
        auto fixture = _player->CurrentLeague->GetNextFixture(_player->ID);
        std::tie(lowest, highest) =
            GetOpponentRatings(_player->EloRating, fixture->day == _player->CurrentLeague->maxDays);
    }
    return _random.Range(lowest, highest + 1);
}

void SimulatedPlayer::Play(const MatchKind& match, int opponent)
{
    // The chance comes from Strength, not from his rating, so upgrades and gear tell at once and
    // the rating follows through the results.
    bool isWon = _random.Value() < GetWinChance(Strength(), opponent);
    StoredMatchStatistics statistics;
    int enough = match.Type == MatchTypes::Tournament ? 10 : 7;
    int lost = _random.Range(2, enough + 1);
    // The winner reaches at least the target and leads by at least two: to 7, a loser with 3
    // points gives 7:3, one with 6 gives 8:6.
    int won = std::max(lost + 2, enough);
    statistics.BottomPlayer.Points = isWon ? won : lost;
    statistics.TopPlayer.Points = isWon ? lost : won;
    // As measured on court: in eight matches twelve winners, two aces and three points at the net.
    int place = _matches++ % 8;
    statistics.BottomPlayer.WinnersCount = 1 + place % 2;
    statistics.BottomPlayer.Aces = place % 4 == 0;
    statistics.BottomPlayer.NetPoints = place % 3 == 1;
    const char* purpose = match.Type == MatchTypes::League       ? "league matches"
                          : match.Type == MatchTypes::Tournament ? "tournament matches"
                                                                 : "other matches";
    Book(purpose, [&] { End(match, statistics, opponent); });
    if (_kind.LikesFilms) {
        // Only after End, which has put the reward of this match into _lastReward.
        Book("films after matches", [&] { WatchForLastReward(); });
    }
    ++_day.Matches;
    _day.Won += isWon;
    // Other matches neither lengthen a streak nor break it. A lost rated match sets it to 0, while
    // _bestStreak stays for the achievements.
    if (IsRatedMatchType(match.Type)) {
        _winsInARow = isWon ? _winsInARow + 1 : 0;
        _bestStreak = std::max(_bestStreak, _winsInARow);
    }
}

void SimulatedPlayer::FinishCompetitions()
{
    const auto& rounds = _player->ActiveTournamentData.Fixtures;
    // One lost round ends the tournament for him, even if more fixtures are left. Without a loss
    // it ends when no next fixture remains.
    bool isOut = std::any_of(rounds.begin(), rounds.end(),
                             [](const auto& round) { return round->IsPlayed() && !round->IsVictory(); });
    if (IsJoinedTournament(*_player) && (isOut || !GetNextTournamentFixture(*_player))) {
        // Read before FinishTournament closes the tournament, because the news of a cup needs it
        // afterwards.
        TournamentDifficulty difficulty = GetActiveTournament(*_player, _data)->Tournament->Difficulty;
        Book("tournament prizes", [&] {
            if (FinishTournament(*_player, _data, _now, _random).Result.Position == 1) {
                Tell("cup " + EnumName(difficulty));
            }
        });
    }
    if (!_player->CurrentLeague->GetNextFixture(_player->ID)) {
        Book("league places", [&] {
            if (FinishLeague(*_player, _data, _now, _random).Result.Place == 1) {
                Tell("cup league");
            }
        });
        // Follows at once, so that the next league match finds a fixture.
        StartLeague(*_player, _data, _now);
    }
}

// Spending.

void SimulatedPlayer::SpendCoins()
{
    // Every upgrade changes his coins and what the next one is worth, so the choice is made anew
    // each time. Gear is put on in between because UpgradeBest measures against what he wears.
    while (UpgradeBest()) {
        ++_day.Upgrades;
        WearBest();
    }
}

/// What helps him most on court for its price: he saves for it, and takes meanwhile only what costs him little.
/// Everything brings him closer to his next level.
bool SimulatedPlayer::UpgradeBest()
{
    struct Choice
    {
        float value = 0.0f;
        std::function<void()> upgrade;
    };
    // The best value for its price, whether he can pay or not. With a value but no action it is
    // what he saves for; small is the best of those that cost him little.
    Choice best;
    Choice small;
    auto consider = [&](Brisquell::UpgradableCard& card, float worth, const char* purpose) {
        // Such a card is not saved for either.
        if (!card.IsUpgradeAvailable()) {
            return;
        }
        constexpr float worthOfExp = 0.2f;
        constexpr int little = 3;
        const CardUpgradeInfo& step = card.CurrentUpgradeInfo();
        // Gain for each coin, with experience counted at a fifth of a rating point. A worth of 10
        // and 50 experience for 100 coins give (10 + 10) / 100 = 0.2.
        float value =
            (worth + worthOfExp * static_cast<float>(step.GainedExpPoints)) / static_cast<float>(step.Price.Value);
        // Holds the card by reference, which is enough because the action runs before UpgradeBest
        // returns.
        Choice choice{value, [this, &card, purpose] { Book(purpose, [&] { Upgrade(card); }); }};
        // He must have three times the price: a step for 100 coins needs 300 in hand. The choice
        // is copied here, as it may still be moved into best below.
        if (value > small.value && _player->Currency.GoldCoins >= step.Price.Value * little) {
            small = choice;
        }
        if (value > best.value) {
            // The value is kept even when he can't upgrade, so that a poorer choice which he could
            // have now does not take its place.
            best = CanUpgrade(*_player, card) ? std::move(choice) : Choice{value, nullptr};
        }
    };
    for (const auto& skill : _data.Skills) {
        auto& card = _player->Skills.GetCard(skill->Type);
        consider(card, static_cast<float>(card.UpgradeBonusValue()) * WorthOf(skill->Type), "skills");
    }
    for (const auto& card : _player->Inventory.EquipmentCards()) {
        // What he does not wear helps nobody.
        const auto& worn = SlotOf(_player->PlayerCharacterParams, card->Card->Type);
        float now = worn ? WorthOf(worn->Bonuses()) : 0.0f;
        // Gear counts by what its next level adds to the piece worn in that slot. If the worn one
        // is worth 12, a next level worth 15 counts 3, and one worth 10 counts 0, which leaves
        // only its experience.
        consider(*card, std::max(WorthOf(card->Card->GetLevel(card->Level + 1).Bonuses) - now, 0.0f), "gear");
    }
    // Stays true even if a small upgrade is made below. BuyCards reads it and then keeps off
    // offers for coins.
    _isSaving = best.value > 0.0f && !best.upgrade;
    const auto& upgrade = best.upgrade ? best.upgrade : small.upgrade;
    if (upgrade) {
        upgrade();
    }
    return upgrade != nullptr;
}

/// When he has coins to spare, or premium coins: there is nothing else that he wants for those.
void SimulatedPlayer::BuyCards()
{
    for (size_t place = 0; place < _player->Offers.DailyOffers.size(); ++place) {
        DailyOfferInstance& offer = _player->Offers.DailyOffers[place];
        bool isForCoins = offer.Price.Currency == CurrencyType::Coins;
        bool isWanted =
            !offer.IsWatchAd && (offer.Type == DailyOfferType::Equipment || offer.Type == DailyOfferType::Skill);
        // Buys the same offer again until it is used up or he can't pay. Saving holds back only
        // coins; offers in another currency are bought regardless. The loop relies on Buy lowering
        // the count or the balance.
        while (isWanted && !(isForCoins && _isSaving) && offer.AvailableCount > 0 && CanPay(*_player, offer.Price)) {
            Book("shop", [&] { Buy(offer); });
        }
    }
}

void SimulatedPlayer::WearBest()
{
    const auto cards = _player->Inventory.EquipmentCards();
    for (const auto& card : cards) {
        // Refers to the slot itself, so after a change the next card is compared with the new
        // piece. On a tie he keeps what he wears: of cards worth 5, 8 and 8, the second stays on.
        const auto& worn = SlotOf(_player->PlayerCharacterParams, card->Card->Type);
        if (card->IsOwned() && (!worn || WorthOf(card->Bonuses()) > WorthOf(worn->Bonuses()))) {
            Wear(card);
        }
    }
    // Needed even if he changed nothing: a worn piece that was upgraded brings other bonuses
    // without passing through Wear.
    _player->RecalculateSkills();
}

} // namespace Orvanne::Kestrune
