/*
 * Checks two scene documents through what their objects show: the court's balloons, which follow
 * the camera, and the lands beyond a club, which go round in a circle.
 */
#include "engine/data/EnumNames.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/testing/TestWorld.h"
#include "game/cameras/CameraController.h"
#include "game/scene/ambience/Skylines.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Ambience, WhatOneCameraAloneSeesIsMadeWhenItLooks)
{
    TestWorld world;
    SceneDocument::Create("scenes/stadiums/parts/Court.json");
    for (auto [camera, isFestive] : {std::pair{CameraTypes::CentreCourtCamera, false},
                                     {CameraTypes::WinCupScenarioCamera, true},
                                     {CameraTypes::ClubCameraLandscape, false}}) {
        // The festive camera stands between two others, so the last step also shows that balloons
        // once made are no longer found when another camera takes over.
        CameraController::CameraChanged.Invoke({camera});
        EXPECT_EQ(SceneObject::Find("Balloons") != nullptr, isFestive) << EnumName(camera);
    }
}

TEST(Ambience, LandsBeyondAClubGoRound)
{
    TestWorld world;
    SceneObject& land = SceneDocument::Create("scenes/clubs/parts/Land.json");
    auto seen = [&] {
        std::string names;
        for (const auto& child : land.Children()) {
            names += child->IsActive() ? child->Name() + " " : "";
        }
        return names;
    };
    std::string way = seen();
    // One step back from the first land wraps to the last, Sea; the four steps forward then wrap
    // to Here and pass through to Sea again.
    for (bool isPrevious : {true, false, false, false, false}) {
        land.Get<SkylineController>()->SetSkyline(isPrevious);
        way += seen();
    }
    EXPECT_EQ(way, "Here Sea Here Mountains City Sea ");
}

} // namespace
} // namespace Orvanne::Kestrune
