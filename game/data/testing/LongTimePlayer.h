/*
 * Builds a large, fully populated player document from the game's tables. LongTimePlayer fills a
 * PlayerData step by step, takes its matches from PlayedFixtures and its rewards from CoinReward,
 * and returns what Write makes of it. No clock or random number is involved, so equal tables and
 * arguments lead to the same values.
 */
#pragma once

#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/SeasonInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"

namespace Orvanne::Kestrune {

// Matches that "me" won, as the other score is i % 6 and never reaches 7. Ids start at "fixture0"
// in every call, so the lists made below share ids, though each has objects of its own.
inline std::vector<std::shared_ptr<LeagueFixtures>> PlayedFixtures(int count)
{
    std::vector<std::shared_ptr<LeagueFixtures>> fixtures;
    for (int i = 0; i < count; ++i) {
        auto fixture = std::make_shared<LeagueFixtures>("me", "rival" + std::to_string(i), MatchTypes::League);
        fixture->id = "fixture" + std::to_string(i);
        fixture->day = i + 1;
        fixture->status = FixtureState::Played;
        fixture->score_0 = 7;
        fixture->score_1 = i % 6;
        // Built from the id, which must be set before.
        fixture->replayUrl = "replays/" + fixture->id;
        fixture->GameVersion = 98;
        fixture->Stats.BottomPlayer.Points = 7;
        fixture->Stats.TopPlayer.Points = i % 6;
        fixtures.push_back(std::move(fixture));
    }
    return fixtures;
}

inline RewardData CoinReward(int coins)
{
    RewardData reward;
    reward.Coins = coins;
    return reward;
}

/// The document of somebody who has played for years: every item, boost and achievement, `history` finished leagues and
/// tournaments, and a league with `rivals` other players.
inline Json LongTimePlayer(const GameData& data, int history, int rivals)
{
    PlayerData player;
    player.ID = "me";
    player.Name = "Lena";
    player.BalanceVersion = 2;
    player.EloRating = 3120;
    player.MaxEloRating = 3300;
    player.Level = 19;
    player.LeagueLevel = 8;
    player.Currency.GoldCoins = 4321;
    player.Currency.SeasonPoints = 60;
    for (const auto& item : data.Equipment) {
        player.Inventory.GetCard(item)->Level = 1;
        player.Inventory.GetCard(item)->Count = 3;
    }
    for (const auto& boost : data.Boosts) {
        player.Inventory.GetBoost(boost)->Count = player.Inventory.GetBoost(boost)->DisplayedCount = 9;
    }
    player.PlayerCharacterParams.Character = data.DefaultFemaleCharacter;
    player.PlayerCharacterParams.Flag = data.FallbackFlag;
    player.Season.SeasonType = data.Seasons.front()->Id;
    player.Season.Level = 3;
    // The gap in the middle puts a missing reward between two present ones.
    player.Season.StandardRewards = {CoinReward(25), std::nullopt, CoinReward(40)};
    player.Offers.GetInAppProductOffer(data.Products.front()->Id).DynamicReward = CoinReward(10);
    player.Statistics.LastMatches = PlayedFixtures(5);
    player.Hints.DisabledSteps = {12, 250};
    player.Hints.Hints.push_back({"rate", 3, 40, 20, 1, 0});
    for (const auto& achievement : data.Achievements) {
        player.Achievements.GetAchievementState(achievement->Id).Progress = 7;
    }
    for (int i = 0; i < history; ++i) {
        // One calendar entry is used for each step without a bounds check, so the calendar must be
        // generated beforehand and hold at least `history` entries.
        const TournamentsData::Record& record = data.Tournaments.Schedule()[static_cast<size_t>(i)];
        LeagueResult& league = player.LastLeagues.emplace_back();
        league.ID = "league" + std::to_string(i);
        // Places cycle from 1 to 10 here and from 1 to 4 for the tournaments: for i = 13 they are
        // 4 and 2.
        league.Place = i % 10 + 1;
        player.LastTournaments.push_back({record->Id, i % 4 + 1, 8, record->EndTime});
        player.Tournaments.GetTournamentInstance(*record).Attempts = 2;
        player.Statistics.Tournaments.GetStatsForTournament(record->Id).GoldCups = 1;
    }
    player.ActiveTournamentData.CurrentTournament = data.Tournaments.Schedule().front()->Id;
    player.ActiveTournamentData.Fixtures = PlayedFixtures(4);
    auto league = std::make_shared<League>();
    league->ID = "gold";
    league->Level = 8;
    league->StartSeasonTimestamp = 1'790'000'000'000;
    // 24 * 60 * 60 * 1000 milliseconds, one day.
    league->DayLengthMs = 86'400'000;
    // The opponents are rival0 to rival8, so `rivals` has to be at least 9 for each of them to be
    // a member of this league.
    league->Fixtures = PlayedFixtures(9);
    for (int i = 0; i < rivals; ++i) {
        auto rival = std::make_shared<PlayerData>();
        rival->ID = "rival" + std::to_string(i);
        rival->PlayerCharacterParams.Character = data.DefaultMaleCharacter;
        LeaguePlayer& member = league->LeaguePlayers.emplace_back();
        member.ID = rival->ID;
        // The pointer is given away here, so the id is copied from it first.
        member.PlayerData = std::move(rival);
    }
    player.CurrentLeague = std::move(league);
    return player.Write();
}

} // namespace Orvanne::Kestrune
