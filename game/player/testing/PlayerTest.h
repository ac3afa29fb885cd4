/*
 * Sets up a new player with 1000 coins on a scripted backend and a controller that has loaded a
 * copy of him. Tests change OnServer to alter what the server tells, look at Player() for what the
 * game knows, and count requests with CallsOf.
 */
#pragma once

#include "engine/math/Random.h"
#include "game/backend/testing/BackendTest.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/NewPlayer.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {

/// A logged-in player who has just begun, and a server that answers as the test says. `OnServer`: his profile there.
class PlayerTest : public testing::Test
{
protected:
    PlayerTest()
    {
        Tables.Tournaments.GenerateTournamentsIfNecessary(2028);
        OnServer->Currency.GoldCoins = 1000;
        // The profile is written anew at each call, so a test may change OnServer after the
        // set-up.
        Backend.Answer("GetUserData_v2", [this](const JsonDictionary&) { return OnServer->Write(); });
        Controller.Init(PlayerData::Parse(OnServer->Write(), false, true, Tables));
    }
    PlayerData& Player() { return *Controller.PlayerData(); }
    int CallsOf(std::string_view function) const
    {
        const auto& calls = Backend.Server->Calls;
        return static_cast<int>(
            std::count_if(calls.begin(), calls.end(), [&](const auto& call) { return call.Function == function; }));
    }

    BackendTest Backend;
    GameData& Tables = GameData::Instance();
    UniformRandom Random{7};
    // Built from Tables, Backend and Random, which must therefore be declared before it.
    std::shared_ptr<PlayerData> OnServer =
        PlayerDataUtility::CreateNewPlayer("me", Tables.DefaultFemaleCharacter, Tables, Backend.ServerTime, Random);
    PlayerController Controller;
};

} // namespace Orvanne::Kestrune
