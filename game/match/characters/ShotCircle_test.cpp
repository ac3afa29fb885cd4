/*
 * Checks the circle of one character in a test match: how wide it is, how it shrinks, where it
 * sends balls and how much of it lies outside an area. Some tests only ask for the radius that a
 * point would get; the others activate the circle first, because the positions and probabilities
 * rest on the radius that it holds then. Expected numbers come from geometry or from the tuning,
 * so that they hold when the tuning changes.
 */
#include "game/match/characters/ShotCircle.h"

#include "game/core/RandomGenerator.h"
#include "game/match/characters/CharacterTuning.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

constexpr Vector3 Target{1.0f, 0.0f, -8.0f};

class ShotCircleTest : public testing::Test
{
protected:
    void SetSkill(SkillPointType type, int level) { player.PlayerData().FinalSkills.SetSkillValue(type, level); }

    float RadiusOf(ShotTypes type, TimingState timing = TimingState::None, float precision = 1.0f)
    {
        ShotPoint point(Target, type, 1.0f, precision);
        // The constructor takes no timing, so it has to be set before the radius is asked for.
        point.ShotPointTiming = timing;
        return circle.CalcShotCircleRadius(point);
    }

    // Stays the first member: the two references below are bound through it, and members are
    // initialised in the order in which they are declared.
    TestMatch match;
    Character& player = match.Opponent();
    ShotCircle& circle = player.GameBehaviour().ShotCircle();
};

TEST_F(ShotCircleTest, IsSmallerForBetterPlayersAndShots)
{
    float usual = RadiusOf(ShotTypes::None);
    EXPECT_LT(RadiusOf(ShotTypes::None, TimingState::Perfect), RadiusOf(ShotTypes::None, TimingState::Good));
    EXPECT_GT(RadiusOf(ShotTypes::None, TimingState::Late), usual);
    EXPECT_GT(RadiusOf(ShotTypes::DifficultStretchVolley), RadiusOf(ShotTypes::Difficult));
    EXPECT_GT(RadiusOf(ShotTypes::Difficult), usual);
    EXPECT_LT(RadiusOf(ShotTypes::Serve, TimingState::None, 1.0f), RadiusOf(ShotTypes::Serve, TimingState::None, 0.3f));

    float lob = RadiusOf(ShotTypes::Lob);
    player.GameBehaviour().StaminaController().SetCustomStaminaValueNormalized(0.0f);
    EXPECT_GT(RadiusOf(ShotTypes::None), usual * 1.3f) << "exhausted";
    EXPECT_GE(RadiusOf(ShotTypes::Lob), lob);
    // Back to full before the skills are changed; otherwise tiredness would widen the circles that
    // are compared with `usual`, which was measured before.
    player.GameBehaviour().StaminaController().SetCustomStaminaValueNormalized(1.0f);

    SetSkill(SkillPointType::Power, 100);
    EXPECT_GT(RadiusOf(ShotTypes::None), usual) << "hard hitters aim worse";
    SetSkill(SkillPointType::Precision, 100);
    SetSkill(SkillPointType::Power, 1);
    // With the best precision and the least power nothing may be added: an untimed, ordinary shot
    // gets exactly the lower end of the range.
    EXPECT_FLOAT_EQ(RadiusOf(ShotTypes::None), CharacterTuning::Instance().ShotCircle.ShotCircleStartRadius.Min);
}

TEST_F(ShotCircleTest, ShrinksWhileTheBallComesUnlessASwipeWasTimed)
{
    for (TimingState timing : {TimingState::None, TimingState::Perfect}) {
        ShotPoint point(Target, ShotTypes::None);
        point.ShotPointTiming = timing;
        circle.Activate(point);
        float start = circle.ShotCircleRadius();
        circle.StartShotCircleShrinkingCoroutine(point.ShotType, timing);
        match.Steps(10);
        if (timing == TimingState::Perfect) {
            EXPECT_EQ(circle.ShotCircleRadius(), start);
            continue;
        }
        float shrunk = circle.ShotCircleRadius();
        EXPECT_LT(shrunk, start);

        point.ShotCircleModifier = ShotCircleModifierType::UsePreviousShotCircle;
        EXPECT_FLOAT_EQ(circle.CalcShotCircleRadius(point), shrunk) << "the same shot goes on from there";

        // Long enough to reach the smallest radius; the 50 steps after it prove that the circle
        // stays there.
        match.Steps(400);
        float end = circle.ShotCircleRadius();
        match.Steps(50);
        EXPECT_EQ(circle.ShotCircleRadius(), end);
        EXPECT_GT(end, 0.5f);
        // The next round expects a radius that doesn't move, so no shrinking may be left over from
        // this one.
        circle.StopShrinking();
    }
}

TEST_F(ShotCircleTest, SpreadsBallsEvenly)
{
    circle.Activate(ShotPoint(Target, ShotTypes::None));
    float radius = circle.ShotCircleRadius();
    const Vector3 hitter{1.0f, 0.0f, 12.0f};
    int inner = 0;
    for (int i = 0; i < 2000; ++i) {
        float distance = Distance(circle.GetRandomPosInShotCirle(Target), Target);
        ASSERT_LE(distance, radius * 1.001f);
        // Half the radius encloses a quarter of the area, so an even spread puts 2000 / 4 = 500
        // balls there. If distances were drawn evenly instead, it would be about 1000. The
        // tolerance of 80 is some four standard deviations.
        inner += distance < radius / 2.0f;

        Vector3 onRing = circle.GetrandomPosInShotCircleRing(Target, hitter, 0.3f);
        ASSERT_GE(Distance(onRing, Target), radius - 0.301f);
        ASSERT_LE(Distance(onRing, Target), radius * 1.001f);
        ASSERT_LE(Angle(onRing - Target, hitter - Target), 45.1f) << "it falls short";
    }
    EXPECT_NEAR(inner, 500, 80);
}

TEST_F(ShotCircleTest, KnowsWhatCanGoOut)
{
    const Area& half = CourtAreas::Current()->BottomArea;
    circle.Activate(ShotPoint(Target, ShotTypes::None));
    float radius = circle.ShotCircleRadius();
    struct Case
    {
        // A circle centred on a line loses half of its area, one centred on a corner three
        // quarters. The first case needs a radius that doesn't reach from there to a line.
        Vector3 centre;
        bool isOut;
        float missProbability;
    };
    for (const Case& c : {Case{{0.0f, 0.0f, -6.0f}, false, 0.0f},
                          {{half.MinX(), 0.0f, -6.0f}, true, 0.5f},
                          {{half.MinX(), 0.0f, half.MinZ()}, true, 0.75f},
                          {{0.0f, 0.0f, half.MinZ()}, true, 0.5f}}) {
        Vector3 outside;
        EXPECT_EQ(circle.IsShotCircleOutOfAreaBox(c.centre, half, outside), c.isOut);
        // Without a reach over the line `outside` must be the centre itself, not left as it was;
        // otherwise it lies on the rim, one radius away.
        EXPECT_NEAR(Distance(outside, c.centre), c.isOut ? radius : 0.0f, 1e-4f);
        EXPECT_NEAR(circle.CalcMissProbability(c.centre, half), c.missProbability, 0.02f);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
