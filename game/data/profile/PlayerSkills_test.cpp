/*
 * Checks the skill values against the real game tables: conversion to physical units and back, the
 * limits on bonuses, and what a clone takes along. Each test creates a TestWorld before its
 * PlayerSkills, whose constructor looks up the skill descriptions.
 */
#include "game/data/profile/PlayerSkills.h"

#include "engine/testing/TestWorld.h"
#include "game/data/tables/GameData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(PlayerSkills, EveryLevelOfEverySkillComesBackFromItsPhysicalValue)
{
    TestWorld world;
    ASSERT_EQ(GameData::Instance().Skills.size(), SkillCount);
    PlayerSkills skills;
    for (const auto& skill : GameData::Instance().Skills) {
        SCOPED_TRACE(skill->Id);
        for (int level = 1; level <= skill->MaxValue; ++level) {
            // Fails if rounding in either conversion shifts a level by one.
            ASSERT_EQ(skill->ConvertToValue(skill->ConvertToPhysical(level)), level);
        }
        // Physical values outside the range must land on the nearest end.
        EXPECT_EQ(skill->ConvertToValue(skill->DefaultPhysicalValue - 1.0f), 1);
        EXPECT_EQ(skill->ConvertToValue(skill->MaxPhysicalValue + 1.0f), skill->MaxValue);
        skills.SetSkillValue(skill->Type, 100);
        EXPECT_FLOAT_EQ(skills.GetPhysicalValue(skill->Type), skill->MaxPhysicalValue);
        EXPECT_FLOAT_EQ(skills.GetNormalValueFromDefault(skill->Type), 1.0f);
    }
    // Equal default and maximum leave a range of zero width, which must not lead to a division by
    // zero.
    UserParametrInfo constant;
    constant.DefaultPhysicalValue = constant.MaxPhysicalValue = 5.0f;
    EXPECT_EQ(constant.ConvertToValue(7.0f), 1);
    EXPECT_EQ(constant.GetNormalValueFromDefault(7.0f), 1.0f);
}

TEST(PlayerSkills, BonusesCountWithinTheRange)
{
    TestWorld world;
    PlayerSkills skills;
    skills.GetCard(SkillPointType::Power).Level = 10;
    skills.IncAllWithCap(5);
    // Power at level 10 is already worth 100, so the cap leaves no room for a bonus.
    EXPECT_EQ(skills.GetCard(SkillPointType::Power).CorrectionBonus, 0);
    EXPECT_EQ(skills.GetSkillValue(SkillPointType::Speed), 15);
    EXPECT_EQ(skills.GetSkillValue(SkillPointType::ServeHeight), 10);
    skills.IncAll(5);
    // The uncapped call does store 5, yet the final value stays at 100.
    EXPECT_EQ(skills.GetCard(SkillPointType::Power).CorrectionBonus, 5);
    EXPECT_EQ(skills.GetSkillValue(SkillPointType::Power), 100);
    skills.IncAll(-200);
    EXPECT_EQ(skills.GetSkillValue(SkillPointType::Power), 1);
    EXPECT_THROW(skills.GetCard(SkillPointType::None), std::out_of_range);
}

TEST(PlayerSkills, ACloneLeavesTheBoostsBehind)
{
    TestWorld world;
    PlayerSkills skills;
    skills.GetCard(SkillPointType::Stamina).BoostBonus = 30;
    skills.SetSkillValue(SkillPointType::Stamina, 55);
    PlayerSkills clone = skills.Clone();
    // The value survives because it lives in the correction bonus, which is cloned.
    EXPECT_EQ(clone.GetSkillValue(SkillPointType::Stamina), 55);
    EXPECT_EQ(clone.GetBoostValue(SkillPointType::Stamina), 0.0f);
    EXPECT_FLOAT_EQ(skills.GetBoostValueMultiplyCoeff(SkillPointType::Stamina), 1.3f);
}

} // namespace
} // namespace Orvanne::Kestrune
