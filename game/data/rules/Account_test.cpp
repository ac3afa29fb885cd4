/*
 * Checks the rules for names, the choice of gameplay mode and the first flag. The names need no
 * profile, so they run as a plain table of cases; the other two tests share a fixture with a fresh
 * player and the game's real tables.
 */
#include "game/data/rules/Account.h"

#include "engine/testing/TestWorld.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

class AccountTest : public testing::Test
{
protected:
    // Members are built in this order, so the world stands before the tables are fetched.
    TestWorld world;
    const GameData& Tables = GameData::Instance();
    PlayerData Player;
};

TEST(Account, NamesHaveThreeCharacters)
{
    struct Case
    {
        const char* name;
        bool isValid;
    };
    // Inner blanks count, outer ones don't. "李娜" has six bytes but two characters and fails, so
    // counting bytes would show up here.
    for (const Case& test : {Case{"", false},
                             {"   ", false},
                             {" ab ", false},
                             {" abc ", true},
                             {"a b", true},
                             {"\tab", true},
                             {"Zoë", true},
                             {"李娜", false},
                             {"大坂なおみ", true}}) {
        EXPECT_EQ(IsValidPlayerName(test.name), test.isValid) << test.name;
        EXPECT_EQ(IsValidClanName(test.name), test.isValid) << test.name;
    }
}

TEST_F(AccountTest, OnlyTestersChooseHowTheGamePlays)
{
    // The tester flag is still untouched here, and the stored mode holds.
    SetGameplayMode(Player, GameplayMode::Arcade);
    EXPECT_EQ(GetGameplayMode(Player), GameplayMode::Arcade);
    Player.Hints.IsAracadeModeTester = false;
    EXPECT_EQ(GetGameplayMode(Player), GameplayMode::Simulation);
    EXPECT_FALSE(IsGameplayModeTester(Player));
    Player.Hints.IsAracadeModeTester = true;
    // The mode set at the start comes back: while the flag was false it was hidden, not
    // overwritten.
    EXPECT_EQ(GetGameplayMode(Player), GameplayMode::Arcade);
}

TEST_F(AccountTest, TheFirstFlagIsThatOfTheRegion)
{
    EXPECT_EQ(GetFlagToSetup(Player, "DE", Tables)->Id, "DEU");
    EXPECT_EQ(GetFlagToSetup(Player, "", Tables)->Id, "USA");
    Player.PlayerCharacterParams.Flag = Tables.FindFlag("JPN");
    EXPECT_EQ(GetFlagToSetup(Player, "DE", Tables), nullptr);
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
