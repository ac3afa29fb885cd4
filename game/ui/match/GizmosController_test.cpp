/*
 * Raises the match events by hand on a bare test world and checks when the print of a bounce
 * appears, where it lies and when it goes. No ball, judge or player takes part.
 */
#include "game/ui/match/GizmosController.h"

#include "engine/testing/TestWorld.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"
#include "game/ui/match/CourtMark.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(GizmosController, ShowsTheFirstBounceOfAHitWhenTheBallIsThere)
{
    TestWorld world;
    SceneObject::Create("Indicators").Add<GizmosController>();
    const CourtMark& footprint = *SceneObject::Find("Bounce")->Get<CourtMark>();
    auto hit = [] {
        HitBallEventArgs args;
        CharacterGameBehaviour::HitBall_E.Invoke(args);
    };
    auto judge = [](float x, bool isThere) { Judge::BallOnGroundScoreCheck_E.Invoke({{x, 0.0f, 5.0f}, {}, isThere}); };

    hit();
    judge(1.0f, true);
    EXPECT_TRUE(footprint.IsShown());
    // Only a new hit readies the court for another print, so x = 2 is ignored and the print stays
    // at 1.
    judge(2.0f, true);
    EXPECT_FLOAT_EQ(footprint.Transform().Position().x, 1.0f) << "the second bounce leaves no print";
    world.Advance(2.1);
    EXPECT_FALSE(footprint.IsShown());

    // Nobody gets it any more: the judge decides both bounces before they happen.
    hit();
    // Both verdicts come ahead of the ball here. The first one waits for BallOnGround_E, and the
    // second, at x = 4, must not replace it.
    judge(3.0f, false);
    judge(4.0f, false);
    EXPECT_FALSE(footprint.IsShown());
    BallMotion::BallOnGround_E.Invoke({{3.0f, 0.0f, 5.0f}, PlayerCourtSides::BottomPlayer});
    EXPECT_TRUE(footprint.IsShown());
    EXPECT_FLOAT_EQ(footprint.Transform().Position().x, 3.0f);
}

} // namespace
} // namespace Orvanne::Kestrune
