/*
 * Carries a player through a tournament: which ones he sees, whether and for how much he may
 * enter, the rounds he plays and the prize. JoinTournament takes the price and fills
 * ActiveTournamentData with one fixture per round; FinishTournament counts the won fixtures,
 * clears that data and pays out. A non-empty CurrentTournament is what marks him as being in one,
 * so the two calls have to alternate. The history kept per tournament outlives both and decides
 * later prices, while NextTournamentTimes decides when he may enter again.
 */
#include "game/data/rules/Tournaments.h"

#include "engine/data/Format.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/History.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

bool IsJoinTournamentUnlocked(const PlayerData& player, const GameData& data, int64_t now)
{
    return HasAllTournaments(player, now) || data.JoinTournament.Requirements.Check(player);
}

std::vector<std::shared_ptr<const TournamentScheduleRecord>> GetVisibleTournaments(const PlayerData& player,
                                                                                   const GameData& data, int64_t now)
{
    const GameConfig::DeveloperSchedule& developer = GameConfig::Developer();
    // Whoever has all gets the unlocked schedule in its own order: neither the overriding schedule
    // nor the sorting below applies to him. Visibility and the pro requirement still do.
    bool hasAll = HasAllTournaments(player, now) || developer.ShowAllSchedule;
    const auto& own = developer.OverridenTournamentsSchedule;
    const auto& calendar = own ? *own : data.Tournaments.Schedule();
    bool isPro = data.JoinTournamentPro.Requirements.Check(player);
    std::vector<TournamentsData::Record> visible;
    for (const auto& scheduled : hasAll ? data.Tournaments.UnlockedSchedule() : calendar) {
        if (scheduled->IsVisible(now) && (isPro || !scheduled->Tournament->IsPro)) {
            visible.push_back(scheduled);
        }
    }
    if (!hasAll) {
        auto place = [&](const TournamentScheduleRecord& scheduled) {
            // False sorts before true, so one that he has won comes after one that still makes him
            // wait. Then the shorter wait and the lower difficulty come first. The id settles
            // ties, since std::sort does not keep equal elements in order.
            return std::tuple(IsTournamentCompleted(player, scheduled),
                              GetTimeToTournamentStart(player, scheduled, now), scheduled.Tournament->Difficulty,
                              std::string_view(scheduled.Id));
        };
        std::sort(visible.begin(), visible.end(), [&](const auto& a, const auto& b) { return place(*a) < place(*b); });
    }
    return visible;
}

bool IsTournamentStarted(const PlayerData& player, const TournamentScheduleRecord& scheduled, int64_t now)
{
    return GetTimeToTournamentStart(player, scheduled, now) == 0;
}

int64_t GetTimeToTournamentStart(const PlayerData& player, const TournamentScheduleRecord& scheduled, int64_t now)
{
    const auto& nextTimes = player.Currency.NextTournamentTimes;
    auto next = nextTimes.find(scheduled.Id);
    // Before the opening, the common start counts, whatever his own turn is. With a start of 1000
    // and a turn at 2500, time 400 gives 600 to wait, 2000 gives 500 and 2600 gives 0.
    int64_t start = now < scheduled.StartTime || next == nextTimes.end() ? scheduled.StartTime : next->second;
    return std::max(start - now, int64_t{0});
}

int64_t GetTimeToTournamentEnd(const TournamentScheduleRecord& scheduled, int64_t now)
{
    return scheduled.EndTime == -1 ? -1 : std::max(scheduled.EndTime - now, int64_t{0});
}

bool IsTournamentCompleted(const PlayerData& player, const TournamentScheduleRecord& scheduled)
{
    // The first check lets a record without a tournament through as not completed.
    return scheduled.Tournament && !scheduled.Tournament->IsUnlimited &&
           player.HasWinTheTournamentInThisSeason(scheduled);
}

bool CanJoinTournament(const PlayerData& player, const TournamentScheduleRecord& scheduled, const GameData& data,
                       int64_t now)
{
    // Having the coins is not checked here. One that is always open is entered only by those who
    // have all tournaments, and a pro one asks for its own requirements even of them.
    return !IsJoinedTournament(player) && IsJoinTournamentUnlocked(player, data, now) && scheduled.IsVisible(now) &&
           IsTournamentStarted(player, scheduled, now) && !IsTournamentCompleted(player, scheduled) &&
           (!scheduled.IsAlwaysOpen() || HasAllTournaments(player, now)) &&
           (!scheduled.Tournament->IsPro || data.JoinTournamentPro.Requirements.Check(player));
}

Price GetJoinPrice(const PlayerData& player, const TournamentScheduleRecord& scheduled)
{
    const TournamentInfo& tournament = *scheduled.Tournament;
    const TournamentInstance* history = player.Tournaments.Find(scheduled);
    // A try in an earlier season does not count: the first one of each season costs the full
    // price.
    if (history && history->Attempts > 0 && player.HasTryTheTournamentInThisSeason(scheduled)) {
        bool hasNeverWon = !history->LastWinDate && !history->LastWinSeason;
        // Free tries need a season pass and no win in any season, not just in this one. An
        // unlimited tournament is left out, as it could be repeated for nothing without end.
        if (hasNeverWon && HasSeasonPass(player) && !tournament.IsUnlimited) {
            return Price::Zero;
        }
        // After a win in this season he falls through to the full price, which matters for
        // unlimited tournaments, since others are then closed to him.
        if (hasNeverWon || !player.HasWinTheTournamentInThisSeason(scheduled)) {
            return tournament.RetryPrice;
        }
    }
    Price price = tournament.Price;
    if (tournament.IsPro) {
        // Only the entry price of a pro tournament grows with the league, not its retry price.
        // Fractions are dropped: 25 at a scale of 1.5 gives 37.
        float value = GameData::GetLeagueScale(player.LeagueLevel) * static_cast<float>(price.Value);
        price.Value = static_cast<int32_t>(std::floor(value));
    }
    return price;
}

void JoinTournament(PlayerData& player, const TournamentScheduleRecord& scheduled, const GameData& data, int64_t now)
{
    if (!CanJoinTournament(player, scheduled, data, now)) {
        throw std::invalid_argument("The tournament is not open to the player");
    }
    // Paying comes before any change to the tournament data, so a player who lacks the coins is
    // not left half joined. The price must also be read before the attempt is counted below, since
    // it depends on the history.
    Pay(player, GetJoinPrice(player, scheduled), data, now);
    const TournamentInfo& tournament = *scheduled.Tournament;
    // Without a period no new turn is stored, and he can enter again at once.
    if (tournament.Period > 0) {
        player.Currency.NextTournamentTimes[scheduled.Id] = now + tournament.Period;
    }
    TournamentInstance& history = player.Tournaments.GetTournamentInstance(scheduled);
    ++history.Attempts;
    history.LastGameDate = now;
    history.LastGameSeason = player.Season.Id;

    PlayerTournamentsData& active = player.ActiveTournamentData;
    active.CurrentTournament = scheduled.Id;
    // -1 stands for no time limit; IsTournamentExpired and GetTournamentDuration both rely on it.
    active.EndTime = tournament.Duration > 0 ? now + tournament.Duration : -1;
    active.Level = player.LeagueLevel;
    active.Fixtures.clear();
    for (int round = 1; round <= tournament.Rounds; ++round) {
        auto fixture = std::make_shared<LeagueFixtures>(player.ID, std::string(), MatchTypes::Tournament);
        // The rounds count from 1, and the time of joining keeps the ids of two runs apart, as in
        // "paris_u.1000.2" for the second round of a run joined at 1000.
        fixture->id = Format("{0}.{1}.{2}", scheduled.Id, now, round);
        fixture->day = round;
        active.Fixtures.push_back(std::move(fixture));
    }
}

bool IsJoinedTournament(const PlayerData& player)
{
    return !player.ActiveTournamentData.CurrentTournament.empty();
}

std::shared_ptr<const TournamentScheduleRecord> GetActiveTournament(const PlayerData& player, const GameData& data)
{
    return data.Tournaments.FindScheduledTournament(player.ActiveTournamentData.CurrentTournament);
}

std::shared_ptr<LeagueFixtures> GetNextTournamentFixture(const PlayerData& player)
{
    const auto& fixtures = player.ActiveTournamentData.Fixtures;
    // The fixtures lie in the order of their rounds, so the first unplayed one is next. The caller
    // shares it with the player: what he writes into it is what FinishTournament counts.
    auto next =
        std::find_if(fixtures.begin(), fixtures.end(), [](const auto& fixture) { return !fixture->IsPlayed(); });
    return next == fixtures.end() ? nullptr : *next;
}

bool IsTournamentExpired(const PlayerData& player, int64_t now)
{
    int64_t end = player.ActiveTournamentData.EndTime;
    // At the very end time he is not expired yet, though GetTournamentDuration already gives 0.
    // The check for a positive end keeps -1 from looking long past.
    return IsJoinedTournament(player) && end > 0 && end < now;
}

int64_t GetTournamentDuration(const PlayerData& player, int64_t now)
{
    int64_t end = player.ActiveTournamentData.EndTime;
    if (!IsJoinedTournament(player)) {
        return 0;
    }
    return end == -1 ? -1 : std::max(end - now, int64_t{0});
}

TournamentOutcome FinishTournament(PlayerData& player, const GameData& data, int64_t now, UniformRandom& random)
{
    PlayerTournamentsData& active = player.ActiveTournamentData;
    auto scheduled = data.Tournaments.FindScheduledTournament(active.CurrentTournament);
    if (!scheduled) {
        throw std::invalid_argument("The player is in no tournament");
    }
    const TournamentInfo& tournament = *scheduled->Tournament;
    // Every round that is won is worth a place.
    auto rounds = static_cast<int>(active.Fixtures.size());
    // With 3 rounds, 3 wins give place 1, 2 wins place 2 and none place 4. Rounds that were not
    // played count as lost.
    int place = 1 + rounds -
                static_cast<int>(std::count_if(active.Fixtures.begin(), active.Fixtures.end(), [](const auto& fixture) {
                    return fixture->IsPlayed() && fixture->IsVictory();
                }));
    TournamentOutcome outcome;
    // Takes the league level at which he joined, so it has to be built before `active` is reset.
    outcome.Result = {scheduled->Id, place, active.Level, now};
    RegisterLastTournament(player, outcome.Result, data);
    TournamentInstance& history = player.Tournaments.GetTournamentInstance(*scheduled);
    history.LastPlace = place;
    history.BestPlace = std::min(history.BestPlace.value_or(place), place);
    history.LastGameDate = now;
    history.LastGameSeason = player.Season.Id;
    // Second place in a pro tournament counts as a win too, which closes it for the season unless
    // it is unlimited.
    if (place == 1 || (place == 2 && tournament.IsPro)) {
        history.LastWinDate = now;
        history.LastWinSeason = player.Season.Id;
    }
    // From here he is in no tournament. What follows uses only `tournament` and `place`, which do
    // not depend on the cleared data.
    active = {};
    active.Level = 1;

    // The place is at least 1, so the index cannot wrap. The table may have fewer entries than
    // there are places; those beyond it earn no rating.
    auto index = static_cast<size_t>(place) - 1;
    outcome.RatingReward = index < tournament.RatingRewards.size() ? tournament.RatingRewards[index] : 0;
    UpdateEloRating(player, player.EloRating + outcome.RatingReward, data);
    // The reward is drawn once, and the same one is accepted and returned, so what is shown
    // matches what he got.
    outcome.Reward = DrawReward(player, GetTournamentReward(player, tournament, place), data, random);
    AcceptReward(player, outcome.Reward);
    return outcome;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
