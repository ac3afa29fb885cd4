#include "game/data/rules/Tournaments.h"

#include "engine/data/Format.h"
#include "game/data/GameData.h"
#include "game/data/LeagueFixtures.h"
#include "game/data/PlayerData.h"
#include "game/data/rules/Competitions.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Wallet.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

Price GetJoinPrice(const PlayerData& player, const TournamentScheduleRecord& scheduled)
{
    const TournamentInfo& tournament = *scheduled.Tournament;
    const TournamentInstance* history = player.Tournaments.Find(scheduled);
    if (history && history->Attempts > 0 && player.HasTryTheTournamentInThisSeason(scheduled)) {
        bool hasNeverWon = !history->LastWinDate && !history->LastWinSeason;
        if (hasNeverWon && HasSeasonPass(player) && !tournament.IsUnlimited) {
            return Price::Zero;
        }
        if (hasNeverWon || !player.HasWinTheTournamentInThisSeason(scheduled)) {
            return tournament.RetryPrice;
        }
    }
    Price price = tournament.Price;
    if (tournament.IsPro) {
        float scale = GameData::LeagueLevelScaleStep * static_cast<float>(player.LeagueLevel - 1) + 1.0f;
        price.Value = static_cast<int32_t>(std::floor(scale * static_cast<float>(price.Value)));
    }
    return price;
}

void JoinTournament(PlayerData& player, const TournamentScheduleRecord& scheduled, const GameData& data, int64_t now)
{
    Pay(player, GetJoinPrice(player, scheduled), data, now);
    const TournamentInfo& tournament = *scheduled.Tournament;
    if (tournament.Period > 0) {
        player.Currency.NextTournamentTimes[scheduled.Id] = now + tournament.Period;
    }
    TournamentInstance& history = player.Tournaments.GetTournamentInstance(scheduled);
    ++history.Attempts;
    history.LastGameDate = now;
    history.LastGameSeason = player.Season.Id;

    PlayerTournamentsData& active = player.ActiveTournamentData;
    active.CurrentTournament = scheduled.Id;
    active.EndTime = tournament.Duration > 0 ? now + tournament.Duration : -1;
    active.Level = player.LeagueLevel;
    active.Fixtures.clear();
    for (int round = 1; round <= tournament.Rounds; ++round) {
        auto fixture = std::make_shared<LeagueFixtures>(player.ID, std::string(), MatchTypes::Tournament);
        fixture->id = Format("{0}.{1}.{2}", scheduled.Id, now, round);
        fixture->day = round;
        active.Fixtures.push_back(std::move(fixture));
    }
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
    int place = 1 + rounds -
                static_cast<int>(std::count_if(active.Fixtures.begin(), active.Fixtures.end(), [](const auto& fixture) {
                    return fixture->IsPlayed() && fixture->IsVictory();
                }));
    TournamentOutcome outcome;
    outcome.Result = {scheduled->Id, place, active.Level, now};
    RegisterLastTournament(player, outcome.Result, data);
    TournamentInstance& history = player.Tournaments.GetTournamentInstance(*scheduled);
    history.LastPlace = place;
    history.BestPlace = std::min(history.BestPlace.value_or(place), place);
    history.LastGameDate = now;
    history.LastGameSeason = player.Season.Id;
    if (place == 1 || (place == 2 && tournament.IsPro)) {
        history.LastWinDate = now;
        history.LastWinSeason = player.Season.Id;
    }
    active = {};
    active.Level = 1;

    auto index = static_cast<size_t>(place) - 1;
    outcome.RatingReward = index < tournament.RatingRewards.size() ? tournament.RatingRewards[index] : 0;
    UpdateEloRating(player, player.EloRating + outcome.RatingReward, data);
    outcome.Reward = DrawReward(GetTournamentReward(player, tournament, place), player, data, random);
    AcceptReward(player, outcome.Reward);
    return outcome;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
