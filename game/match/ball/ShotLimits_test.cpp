/*
 * Runs single shots against a test match with a BallMotion and checks the spin by type and length,
 * the bounds of the speeds, and which boosts act when. Hit builds a shot at full power, and
 * LimitsOf plays it straight along the court. LimitsOf also writes speeds and trail into the hit,
 * so the boost test takes a fresh hit for each run and compares the two.
 */
#include "game/match/ball/ShotLimits.h"

#include "engine/testing/TestWorld.h"
#include "game/core/Grid.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/ball/testing/BallTestMatch.h"
#include "game/match/characters/HitInfo.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct ShotLimitsTest : testing::Test
{
    // Members are built in the order they are declared, so world and match exist before the
    // service is created, and this body can install it.
    ShotLimitsTest() { Grid::Install(service); }

    ShotLimits LimitsOf(HitInfo& hit, float distance)
    {
        // Both ends lie on the ground at x = 0: a distance of 20 goes from z = −11 to z = 9.
        return ShotLimits::CalcMaximumVelocityAndSpin(service.Model().Parameters(), hit, match.Skills,
                                                      {0.0f, 0.0f, distance - 11.0f}, {0.0f, 0.0f, -11.0f});
    }
    static HitInfo Hit(ShotTypes type, ShotHandTypes hand = ShotHandTypes::Forehand)
    {
        HitInfo hit;
        hit.ShotType = type;
        hit.HandType = hand;
        hit.Power = 1.0f;
        return hit;
    }

    TestWorld world;
    BallTestMatch& match = BallTestMatch::Start();
    BallMotion& service = SceneObject::Create("Balls").Add<BallMotion>();
};

TEST_F(ShotLimitsTest, GiveEachShotItsSpin)
{
    match.SetSkills(100);
    struct Case
    {
        ShotTypes type;
        float distance;
        float top;
        float under;
    };
    // The slices are tried at 17 m, the last length with full spin, at 21 m, halfway down the
    // slope, and at 30 m, past its end.
    for (Case test : {Case{ShotTypes::TopSpin, 20.0f, 500.0f, 400.0f}, Case{ShotTypes::Lob, 20.0f, 0.0f, 0.0f},
                      Case{ShotTypes::Smash, 20.0f, 0.0f, 400.0f}, Case{ShotTypes::Slice, 17.0f, 0.0f, 400.0f},
                      Case{ShotTypes::Slice, 21.0f, 0.0f, 250.0f}, Case{ShotTypes::Slice, 30.0f, 0.0f, 100.0f}}) {
        HitInfo hit = Hit(test.type);
        ShotLimits limits = LimitsOf(hit, test.distance);
        EXPECT_FLOAT_EQ(limits.TopSpin, test.top) << EnumName(test.type);
        EXPECT_FLOAT_EQ(limits.UnderSpin, test.under) << EnumName(test.type) << " over " << test.distance;
    }
}

TEST_F(ShotLimitsTest, GiveTheDistanceWhatItNeeds)
{
    // 37 + 29 · 1.5 = 80.5 passes as it is, 37 + 29 · 3 = 124 is cut to 100, and 37 − 29 = 8 is
    // raised to 37.
    for (auto [power, speed] : {std::pair{0.0f, 37.0f}, {1.0f, 66.0f}, {1.5f, 80.5f}, {3.0f, 100.0f}, {-1.0f, 37.0f}}) {
        EXPECT_FLOAT_EQ(PhysicConsts::calcServeShotSpeed(power), speed);
    }
    HitInfo hit = Hit(ShotTypes::TopSpin);
    // Over 20 km the comfortable speed would be about 700 m/s, so the upper bound of MaxSpeed
    // decides.
    EXPECT_FLOAT_EQ(LimitsOf(hit, 20000.0f).MaxSpeed, 200.0f);
    EXPECT_TRUE(hit.IsBallSpeedClamped());
    EXPECT_TRUE(std::isnan(ShotLimits::RequiredForLengthAdv(10.0f, 0.005f)));
    // From the height of the net nothing is asked for passing it.
    hit.StartPos.y = PhysicConsts::netHeight;
    float amount;
    service.Model().IsShotNeedSpeedModification(hit, match.Skills, {0.0f, 0.0f, 9.0f}, amount);
    EXPECT_TRUE(std::isfinite(amount));
}

TEST_F(ShotLimitsTest, LetABoostWorkWhereItIsFor)
{
    match.SetSkills(50);
    for (SkillPointType type : {SkillPointType::Power, SkillPointType::BackhandPower, SkillPointType::ServePower,
                                SkillPointType::VolleySkill}) {
        // Serve and ground strokes set a trail and activate the boost only when its factor differs
        // from 1.
        match.Skills.GetCard(type).BoostBonus = 20;
    }
    auto incoming = std::make_shared<HitInfo>(Hit(ShotTypes::TopSpin));
    incoming->StartPos = {0.0f, 1.0f, 11.0f};
    incoming->AimAt({0.0f, 0.0f, -8.0f});
    // Without a ball in play no boost but that of the serve would act.
    service.Strike(incoming, true, true);

    struct Case
    {
        BoostType boost;
        ShotTypes type;
        ShotHandTypes hand;
        int bounces;
        bool isFaster;
        int trail;
        int activations;
    };
    using enum ShotHandTypes;
    // A volley boost that works is activated without a trail; the others that work set trail 1.
    const Case cases[] = {
        {BoostType::Forehand, ShotTypes::Volley, Forehand, 0, false, 0, 0},
        {BoostType::Volley, ShotTypes::Volley, Forehand, 0, true, 0, 1},
        {BoostType::Serve, ShotTypes::Serve, Forehand, 0, true, 1, 1},
        {BoostType::Forehand, ShotTypes::TopSpin, Forehand, 1, true, 1, 1},
        {BoostType::Forehand, ShotTypes::TopSpin, Backhand, 1, false, 0, 0},
        {BoostType::Backhand, ShotTypes::TopSpin, Backhand, 1, true, 1, 1},
        {BoostType::Volley, ShotTypes::TopSpin, Forehand, 1, false, 0, 0},
    };
    for (const Case& test : cases) {
        // One ball serves all the cases, so they are sorted by bounces: a count can be waited for
        // but not taken back.
        while (service.CurrentBall()->BallBounceCount() < test.bounces) {
            world.Step();
        }
        match.Boost = BoostType::None;
        HitInfo plain = Hit(test.type, test.hand);
        LimitsOf(plain, 20.0f);
        match.Boost = test.boost;
        match.BoostsActivated = 0;
        HitInfo boosted = Hit(test.type, test.hand);
        LimitsOf(boosted, 20.0f);
        EXPECT_EQ(boosted.DesiredSpeed > plain.DesiredSpeed, test.isFaster) << EnumName(test.boost);
        EXPECT_EQ(boosted.TypeActiveBoostTrail, test.trail) << EnumName(test.boost);
        EXPECT_EQ(match.BoostsActivated, test.activations) << EnumName(test.boost);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
