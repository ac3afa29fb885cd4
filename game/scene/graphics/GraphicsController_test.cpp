/*
 * Tests how measured rates move the quality level and fill the table. Most tests hand rates
 * straight to OnFpsMeasurementEnd through Measured, with no frames drawn; one lets the world
 * advance so that the check measures by itself. The numbers rely on thresholds of 30 and 55.
 */
#include "game/scene/graphics/GraphicsController.h"

#include "game/match/rules/testing/JudgeTestMatch.h"
#include "game/scene/graphics/FPSCounter.h"
#include "game/scene/graphics/QualityTrackers.h"
#include "game/ui/framework/UIManager.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct Quality : testing::Test
{
    JudgeTestMatch match;
    GraphicsController* graphics = nullptr;

    Quality()
    {
        SceneObject& object = SceneObject::Create("Graphics");
        object.Add<FPSCounter>();
        graphics = &object.Add<GraphicsController>();
        SceneObject::Create("Main screen").Add<UIAutoQualityTracker>();
        // Measured goes past Measure, which would otherwise make this call before a check.
        UIAutoQualityTracker::OnStartMeasurement();
    }
    void Measured(float fps, PerformanceCheckType type = PerformanceCheckType::Initial)
    {
        graphics->OnFpsMeasurementEnd(fps, type);
    }
};

TEST_F(Quality, FindsTheLevelThatTheDeviceCanShow)
{
    EXPECT_EQ(GraphicsController::GetQualityLevel(), QualityLevel::Medium);
    Measured(58);
    EXPECT_EQ(GraphicsController::GetQualityLevel(), QualityLevel::High);
    Measured(28);
    EXPECT_EQ(GraphicsController::GetQualityLevel(), QualityLevel::Medium);
    // Fast enough to go up, but High is in the table with 28, so FindHigherQuality stays at
    // Medium.
    Measured(59);
    EXPECT_EQ(GraphicsController::GetQualityLevel(), QualityLevel::Medium) << "it was too slow there";
    Measured(29.5f);
    EXPECT_EQ(GraphicsController::GetQualityLevel(), QualityLevel::Medium) << "that makes thirty";
    Measured(12);
    EXPECT_EQ(GraphicsController::GetQualityLevel(), QualityLevel::Low);
    Measured(14);
    EXPECT_TRUE(graphics->IsDisplayLowBatteryNotification);
}

TEST_F(Quality, ForgetsWhatAMuchSlowerDeviceHasShown)
{
    Measured(35);
    // One short of 35 + 15, so the table is kept and the entry for Medium is overwritten.
    Measured(49);
    EXPECT_EQ(graphics->Measurements().size(), 1u);
    GraphicsController::SetQualityLevel(QualityLevel::High, false);
    Measured(31);
    GraphicsController::SetQualityLevel(QualityLevel::Medium, false);
    EXPECT_EQ(graphics->Measurements().size(), 2u);
    GraphicsController::SetGraphicsQualitySwitchMode(QualitySwitchMode::Manual);
    // Exactly 49 + 15, which is enough: both entries go and Medium is entered anew. Manual mode
    // keeps the level, though 64 is above the upper threshold.
    Measured(64);
    EXPECT_EQ(graphics->Measurements().size(), 1u);
    EXPECT_EQ(GraphicsController::GetQualityLevel(), QualityLevel::Medium) << "the player has chosen";
}

TEST_F(Quality, IsCheckedBeforeAMatchAsSoonAsItsScreenIsThere)
{
    UIWindow& loading = UIManager::OpenWindow("MessageBox");
    graphics->StartPerformanceCheck(PerformanceCheckType::Initial);
    match.World.Advance(1.0f);
    loading.Close();
    // The check takes five seconds once the window is gone, so six are enough.
    match.World.Advance(6.0f);
    ASSERT_FALSE(graphics->Measurements().empty());
    EXPECT_TRUE(graphics->Measurements().front().Fps);
}

TEST_F(Quality, LearnsNothingWhileAWindowIsOpen)
{
    UIManager::OpenWindow("MessageBox");
    // Would lower the level if the context were valid; as it is, not even the table is touched.
    Measured(20);
    EXPECT_TRUE(graphics->Measurements().empty());
}

} // namespace
} // namespace Orvanne::Kestrune
