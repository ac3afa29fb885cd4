/*
 * Gives tests a new player in a repeatable world: the date and the random seed are fixed, and Play
 * puts a finished match through the game's own rules. The results then show in Player and Wallet.
 */
#pragma once

#include "engine/math/Random.h"
#include "engine/testing/TestWorld.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/MatchResults.h"
#include "game/data/rules/NewPlayer.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {

/// Somebody whose account has just begun, with the game's own tables.
class NewPlayerTest : public testing::Test
{
protected:
    // The body runs after the member initialisers, so the player exists before the calendar is
    // extended.
    NewPlayerTest() { Tables.Tournaments.GenerateTournamentsIfNecessary(2028); }

    /// 7 : 4 or 4 : 7.
    MatchOutcome Play(MatchTypes type, bool isWon, int opponentRating)
    {
        MatchInfo match;
        match.Type = type;
        match.TrainingType = type == MatchTypes::Training ? TrainingType::Basic : TrainingType::None;
        MatchStatisticsData statistics;
        // The tested player is the bottom one.
        statistics.BottomPlayer.Points = isWon ? 7 : 4;
        statistics.TopPlayer.Points = isWon ? 4 : 7;
        return PlayerDataUtility::FinishMatch(Player, match, statistics, opponentRating, Tables, Random);
    }

    TestWorld World;
    GameData& Tables = GameData::Instance();
    UniformRandom Random{7};
    int64_t Now = DateTime(2027, 3, 1).Milliseconds();
    // Uses Tables, Now and Random, and therefore has to be declared after them.
    std::shared_ptr<PlayerData> Owner =
        PlayerDataUtility::CreateNewPlayer("me", Tables.DefaultFemaleCharacter, Tables, Now, Random);
    // These references point into the object that Owner holds; giving Owner another player would
    // leave them behind.
    PlayerData& Player = *Owner;
    PlayerCurrency& Wallet = Player.Currency;
};

} // namespace Orvanne::Kestrune
