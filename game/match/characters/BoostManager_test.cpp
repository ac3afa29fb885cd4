/*
 * Checks the life of a boost in a test match: choosing one ends the one before, the end of the
 * match ends the last, and an out guard counts as used only when it has moved a target.
 */
#include "game/match/characters/BoostManager.h"

#include "game/data/tables/GameData.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(BoostManager, ABoostWorksUntilTheNextOrTheEndOfTheMatch)
{
    TestMatch match;
    Character& player = match.Player();
    BoostManager& boosts = *player.Object().Get<BoostManager>();
    const PlayerSkills& skills = player.PlayerData().FinalSkills;
    auto select = [&](const char* id) {
        auto card = GameData::Instance().FindBoost(id);
        // This leaves only the lambda, so after an unknown id the test is marked as failed but
        // runs on with the earlier boost.
        ASSERT_TRUE(card) << id;
        boosts.SelectBoost(std::make_shared<BoostInstance>(card));
    };
    int changes = 0;
    auto selected = boosts.BoostSelected.Add([&](const auto&) { ++changes; });

    select("forehandpower");
    EXPECT_GT(skills.GetBoostValue(SkillPointType::Power), 0.0f);
    select("dropshot");
    EXPECT_EQ(skills.GetBoostValue(SkillPointType::Power), 0.0f);
    EXPECT_TRUE(player.GameBehaviour().IsDropShotBoost);
    select("outguard");
    EXPECT_FALSE(player.GameBehaviour().IsDropShotBoost);
    EXPECT_TRUE(player.HasOutGuard());
    // Counted before the match is ended, so the three choices stand alone in the number.
    EXPECT_EQ(changes, 3);
    match.Judge().InterruptAndEndMatch(false, false);
    EXPECT_FALSE(player.HasOutGuard());
    EXPECT_FALSE(boosts.Boost()) << "he would start the next match with it";
}

/// The local player pays only for a ball that the guard has kept in.
TEST(BoostManager, AnOutGuardWithoutWorkCostsNothing)
{
    TestMatch match;
    BoostManager& boosts = *match.Player().Object().Get<BoostManager>();
    boosts.SelectBoost(std::make_shared<BoostInstance>(GameData::Instance().FindBoost("outguard")));
    auto serve = [&](bool isKeptIn) {
        boosts.ForgetUse();
        match.Judge().NewServeMatch();
        // Comes after the new serve, which clears this flag, and before the hit, which reads it.
        boosts.SetOutGuardConsume(isKeptIn);
        match.Serve();
        return boosts.WasUsedInThisServe();
    };
    EXPECT_FALSE(serve(false));
    EXPECT_TRUE(serve(true));
}

} // namespace
} // namespace Orvanne::Kestrune
