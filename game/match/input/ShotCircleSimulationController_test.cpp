/*
 * Checks the tuning simulation through the miss probability it works out for given skills and
 * stamina. The tap preview fixes the aim at one spot, so precision and stamina alone differ
 * between the compared runs.
 */
#include "game/match/input/ShotCircleSimulationController.h"

#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(ShotCircleSimulation, TellsWhatSkillAndStaminaAreWorth)
{
    TestMatch match(1, MatchTypes::Free);
    ShotCircleSimulationController simulation;
    simulation.UseTapPreview = true;
    simulation.SwipeEnd = {3.0f, 0.0f, 10.0f};
    simulation.SetSimulationState(true);
    auto missesOf = [&](int precision, float stamina) {
        MissProbabilitySimulationData data{.StaminaNormalizedValue = stamina, .PrecisionValue = precision};
        simulation.CalculateMissProbability(data);
        EXPECT_GT(data.Radius, 0.0f);
        return data.MissProbability;
    };
    EXPECT_LT(missesOf(120, 1.0f), missesOf(20, 1.0f));
    EXPECT_LT(missesOf(60, 1.0f), missesOf(60, 0.05f));
    simulation.SetSimulationState(false);
    // Begins at 1 so that the zero below proves that the call writes the radius even while the
    // simulation is off.
    float radius = 1.0f;
    EXPECT_EQ(simulation.MissProbability(radius), 0.0f);
    EXPECT_EQ(radius, 0.0f);

    MissProbabilitySimulationData data;
    // The scale runs from 0 to 100, so 99 stays just short of the highest skill: 118 of 120.
    ShotCircleSimulationController::EvaluateParameterType(data, 99, SimulationParameterType::Precision);
    EXPECT_EQ(data.PrecisionValue, 118);
    EXPECT_THROW(ShotCircleSimulationController::EvaluateParameterType(data, 1, SimulationParameterType::None),
                 std::invalid_argument);
}

} // namespace
} // namespace Orvanne::Kestrune
