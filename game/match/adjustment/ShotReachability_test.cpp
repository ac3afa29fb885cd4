/*
 * Checks how the reachability code judges time, running speed and court limits for one player and
 * one ball. The fixture sets up a case that is easily reached, and each test changes one thing
 * about it through SetBall, the shared args or a flag in place. Point then asks for the adjustment
 * point of a single shot, and the tests compare its time span, comfort and speed with tables of
 * cases.
 */
#include "game/match/adjustment/ShotReachability.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

#include <functional>

namespace Orvanne::Kestrune {
namespace {

/// The near player on the baseline, who runs 7 m a second, and a ball beside him.
class ShotReachabilityTest : public testing::Test
{
protected:
    ShotReachabilityTest()
    {
        SceneDocument::Create("courts/singles.json");
        args.ShotFromSide = PlayerCourtSides::TopPlayer;
        args.CurrentCharacterPos_XZPlane = args.Motion.Position = {0.0f, 0.0f, -12.0f};
        args.Motion.CharacterSpeed = 7.0f;
        SetBall({3.0f, 1.0f, -12.0f}, 1.5f);
    }

    // Puts the ball at a position and the character's target on the ground below it. It also
    // restores the forehand and the height flag, but leaves args and
    // is_before_bounce_adjustment_point alone, so a test that changes those must set them for each
    // case.
    void SetBall(Vector3 position, float time)
    {
        place.ball_return_position = position;
        place.character_target_pos = {position.x, 0.0f, position.z};
        place.corrected_ball_flight_time = time;
        place.hand_type = ShotHandTypes::Forehand;
        place.is_reachable_by_height = true;
    }
    AdjustmentPoint Point(AdjustmentShotTypes shot) const
    {
        // A new ShotReachability is made for each call, so that changes made to args between calls
        // count.
        return ShotReachability(args).CalcAdjustmentPointForShotTypeWithAnimationCalculation(place, place.hand_type,
                                                                                             shot);
    }

    TestWorld world;
    AdjustmentCalculationArgs args;
    // Built from args, so it must stay declared after it: members are initialised in the order of
    // declaration.
    AimationSelectorParams place{args};
};

TEST_F(ShotReachabilityTest, JudgesWhetherThereIsTime)
{
    using enum AdjustmentShotTypes;
    using enum AdjustmentTimeSpanTypes;
    struct Case
    {
        const char* name;
        AdjustmentShotTypes shot;
        // Runs after the reset at the top of the loop body and changes the fixture's own members,
        // which the lambdas capture by reference.
        std::function<void()> change;
        AdjustmentTimeSpanTypes time;
        bool isComfortable;
    };
    for (const Case& c : {
             Case{"in time", Topspin, [] {}, Perfect, true},
             {"he must stretch", DifficultStretch, [] {}, Barely, false},
             {"too far", Topspin,
              [&] {
                  SetBall({6.0f, 1.0f, -12.0f}, 1.2f);
              },
              NotEnough, false},
             {"too soon", Topspin,
              [&] {
                  SetBall({3.0f, 1.0f, -12.0f}, 0.7f);
              },
              NotEnough, false},
             {"a serve leaves no time to spare", Topspin, [&] { args.AfterBounceAdjustmentGameplayDelay = 0.8f; },
              NotEnough, false},
             {"the last shot still goes on", Topspin, [&] { args.RemainAnimationTime = 0.9f; }, NotEnough, false},
         }) {
        // Undoes what the case before changed. Without this the 0.8 s serve delay would still
        // count in the case after it.
        args.AfterBounceAdjustmentGameplayDelay = args.RemainAnimationTime = 0.0f;
        SetBall({3.0f, 1.0f, -12.0f}, 1.5f);
        c.change();
        AdjustmentPoint point = Point(c.shot);
        EXPECT_EQ(point.TimeSpanType, c.time) << c.name << point.ToString();
        EXPECT_EQ(point.IsComfortablyReachable(), c.isComfortable) << c.name;
    }
}

// The base speed is 7. Stamina 0.9 makes it 6.3 and running backwards 5.6, while the step back of
// 1.9 m keeps the full 7 in spite of stamina 0.9.
TEST_F(ShotReachabilityTest, KnowsHowFastHeGetsThere)
{
    using enum AdjustmentShotTypes;
    struct Case
    {
        const char* name;
        AdjustmentShotTypes shot;
        /// From him to where the shot starts.
        Vector3 way;
        bool isBeforeBounce;
        float stamina;
        float speed;
    };
    for (const Case& c : {
             Case{"a run", Topspin, {3.0f, 0.0f, 0.0f}, false, 1.0f, 7.0f},
             {"a tired run", Topspin, {3.0f, 0.0f, 0.0f}, false, 0.9f, 6.3f},
             {"backwards", Topspin, {0.0f, 0.0f, -3.0f}, false, 1.0f, 5.6f},
             {"a step back", Topspin, {0.0f, 0.0f, -1.9f}, false, 0.9f, 7.0f},
             {"a short way", Topspin, {1.0f, 0.0f, 0.0f}, false, 1.0f, 6.5f},
             {"small steps into a volley", AdjustmentVolley, {0.0f, 0.0f, 1.0f}, true, 1.0f, 4.8f},
         }) {
        args.CharacterSpeedModifier_stamina = c.stamina;
        place.is_before_bounce_adjustment_point = c.isBeforeBounce;
        // Where the feet are when the racket meets the ball depends on the shot.
        SetBall(args.CurrentCharacterPos_XZPlane, 2.0f);
        Vector3 reach = args.CurrentCharacterPos_XZPlane - Point(c.shot).CharacterPos;
        SetBall(args.CurrentCharacterPos_XZPlane + reach + c.way, 2.0f);
        EXPECT_NEAR(Point(c.shot).ModifiedCharacterSpeed, c.speed, 0.01f) << c.name;
    }
}

TEST_F(ShotReachabilityTest, KeepsOffTheNetAndInTheCourt)
{
    ShotReachability reachability(args);
    // In turn: a place well inside the near half, one 0.4 from the net, one on the far half, and
    // one 12 to the side.
    for (auto [position, isPossible] : {std::pair{Vector3{2.0f, 1.0f, -4.0f}, true},
                                        {{2.0f, 1.0f, -0.4f}, false},
                                        {{2.0f, 1.0f, 2.0f}, false},
                                        {{12.0f, 1.0f, -12.0f}, false}}) {
        SetBall(position, 1.5f);
        EXPECT_EQ(reachability.IsAdjustmentPointMightBeReachableForShotType(place, place.hand_type,
                                                                            AdjustmentShotTypes::Topspin),
                  isPossible)
            << position.z;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
