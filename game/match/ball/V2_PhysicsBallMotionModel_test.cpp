#include "game/match/ball/V2_PhysicsBallMotionModel.h"

#include "engine/data/ContentFile.h"
#include "engine/testing/TestWorld.h"
#include "game/match/ball/BallPhysicsDiagnostics.h"
#include "game/match/ball/testing/BallTestMatch.h"
#include "game/match/ball/testing/ShotSurvey.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct BallModelTest : testing::Test
{
    HitInfo Hit(ShotTypes type, Vector3 start = {1.0f, 0.9f, -11.0f}, Vector3 target = {-2.0f, 0.0f, 8.0f})
    {
        HitInfo hit;
        hit.ShotType = type;
        hit.HandType = ShotHandTypes::Forehand;
        hit.Power = 1.0f;
        hit.StartPos = start;
        hit.ShotCirclePosition = target;
        hit.ShotCircleRadius = 0.8f;
        hit.AimAt(target);
        return hit;
    }

    TestWorld world;
    BallTestMatch& match = BallTestMatch::Start();
    V2_PhysicsBallMotionModel model{ContentFile("ball/physics.json").Read<BallPhysicsParameters>()};
};

TEST_F(BallModelTest, LandsWhatItCallsGoodFromAnywhere)
{
    for (int level : {1, 50, 100}) {
        match.SetSkills(level);
        std::string table = ShotSurvey::Table(model);
        std::printf("Players of level %d, %s", level, table.c_str());
        for (ShotTypes type : PlayedShotTypes) {
            ShotSurvey survey = ShotSurvey::Of(type, model);
            EXPECT_EQ(survey.Wrong, 0) << EnumName(type) << " of level " << level;
            EXPECT_GE(survey.Good, ShotSurvey::Count * 88 / 100) << EnumName(type) << " of level " << level;
        }
    }
}

TEST_F(BallModelTest, PassesTheNetWhereTheShotSays)
{
    struct Case
    {
        const char* what;
        HitInfo hit;
        float height;
    };
    auto with = [&](ShotTypes type, auto&& change) {
        HitInfo hit = Hit(type);
        hit.ShotTiming = TimingState::Good;
        hit.NormalRandomValue = 0.5f;
        change(hit);
        return hit;
    };
    auto afterPerfectSlice = [](HitInfo& hit) {
        hit.IncomingShotType = ShotTypes::Slice;
        hit.IncomingShotTiming = TimingState::Perfect;
        hit.ShotTiming = TimingState::Late;
    };
    const Case cases[] = {
        {"drive", with(ShotTypes::TopSpin, [](HitInfo&) {}), 1.04f},
        {"serve moved off the net", with(ShotTypes::Serve, [](HitInfo& hit) { hit.NetHitCoeff = 0.4f; }), 0.84f},
        {"the same, perfect",
         with(ShotTypes::Serve,
              [](HitInfo& hit) {
                  hit.NetHitCoeff = 0.4f;
                  hit.ShotTiming = TimingState::PerfectServe;
              }),
         1.04f},
        {"late after a perfect slice", with(ShotTypes::TopSpin, afterPerfectSlice), 0.2f},
        {"slice after a perfect slice", with(ShotTypes::Slice, afterPerfectSlice), 1.04f},
        {"difficult, from the baseline", with(ShotTypes::Difficult, [](HitInfo& hit) { hit.StartPos.z = -13.0f; }),
         1.04f},
        {"the slowest volley", with(ShotTypes::Volley, [](HitInfo& hit) { hit.SyntheticBallSpeedModifier = 0.0f; }),
         model.Parameters().MaxVolleyNetHeight},
    };
    for (const Case& test : cases) {
        Vector3 middle = model.CalcShotTargetMiddleTrajectoryPosition(test.hit, match.Skills);
        EXPECT_NEAR(middle.y, test.height, 1e-5f) << test.what;
        EXPECT_EQ(middle.z, 0.0f) << test.what;
    }
    HitInfo lob = Hit(ShotTypes::Lob);
    EXPECT_EQ(model.CalcShotTargetMiddleTrajectoryPosition(lob, match.Skills).z,
              (lob.StartPos.z + lob.TargetPos.z) / 2);
}

TEST_F(BallModelTest, KeepsAGuaranteedShotInTheCourt)
{
    // Aimed past the sideline, at the edge of a circle that lies inside.
    HitInfo hit = Hit(ShotTypes::TopSpin, {1.0f, 0.9f, -11.0f}, {3.2f, 0.0f, 9.0f});
    hit.AimAt({4.6f, 0.0f, 9.0f});
    EXPECT_FALSE(hit.IsBallFlyingToTargetArea);
    HitInfo missed = hit;
    model.CalculateStrikeParams(missed);
    EXPECT_FALSE(missed.IsBallFlyingToTargetArea);

    hit.IsNeverMiss = true;
    auto strike = model.CalculateStrikeParams(hit);
    EXPECT_TRUE(hit.IsBallFlyingToTargetArea);
    EXPECT_TRUE(match.Court->TopArea.Contains(strike.ExitPoint()));

    // The far player's shots go where his own device sent them.
    HitInfo far = Hit(ShotTypes::TopSpin, {1.0f, 0.9f, 11.0f}, {3.2f, 0.0f, -9.0f});
    far.ShotFromCourtSide = PlayerCourtSides::TopPlayer;
    far.IsNeverMiss = true;
    far.AimAt({4.6f, 0.0f, -9.0f});
    model.CalculateStrikeParams(far);
    EXPECT_FALSE(far.IsBallFlyingToTargetArea);
}

TEST_F(BallModelTest, KeepsAGuaranteedShotInTheCourtAlsoWhenItsCircleReachesOut)
{
    HitInfo hit = Hit(ShotTypes::TopSpin, {1.0f, 0.9f, -11.0f}, {3.9f, 0.0f, 9.0f});
    hit.AimAt({4.6f, 0.0f, 9.0f});
    hit.IsNeverMiss = true;
    model.CalculateStrikeParams(hit);
    EXPECT_TRUE(hit.IsBallFlyingToTargetArea);
}

TEST_F(BallModelTest, FindsAHigherWayWhereAHardDriveFromFarOutFliesTooLong)
{
    match.SetSkills(100);
    for (float x : {-8.0f, -7.9f, -7.8f, -7.7f}) {
        HitInfo hit = Hit(ShotTypes::None, {x, 0.6f, -14.95f}, {3.67f, 0.0f, 11.13f});
        hit.HandType = ShotHandTypes::Backhand;
        hit.Power = 1.2f;
        hit.ShotTiming = TimingState::Perfect;
        model.CalculateStrikeParams(hit);
        EXPECT_TRUE(hit.IsBallFlyingToTargetArea) << x;
    }
}

TEST_F(BallModelTest, HitsTheHardestServesIntoTheNetToo)
{
    match.SetSkills(100);
    for (float random : {0.3f, 0.6f, 0.9f}) {
        HitInfo serve = Hit(ShotTypes::Serve, {0.7f, 2.7f, -11.8f}, {-0.7f, 0.0f, 1.6f});
        serve.ShotTiming = TimingState::Good;
        serve.NetHitCoeff = 2.8f;
        serve.NormalRandomValue = random;
        auto strike = model.CalculateStrikeParams(serve);
        EXPECT_TRUE(strike.IsInCurrentBounceNetHit()) << random;
        EXPECT_NEAR(strike.ExitPoint().z, 0.0f, 0.05f) << random;
        EXPECT_GT(strike.HitSpeed, 30.0f) << random;
    }
}

TEST_F(BallModelTest, FindsAnotherFlightToTheMiddleOfTheCircle)
{
    BallPhysicsDiagnostics& diagnostics = BallPhysicsDiagnostics::Instance();
    HitInfo hit = Hit(ShotTypes::TopSpin);
    hit.AimAt(hit.ShotCirclePosition + Vector3{0.5f, 0.0f, 0.0f});
    model.CalculateStrikeParams(hit);
    EXPECT_FALSE(diagnostics.FallbackShotPosition);
    EXPECT_LT(Distance(*diagnostics.ActualShotPosition, hit.OriginalTargetPosition), 0.05f);

    diagnostics.ForceShotFallback = true;
    model.CalculateStrikeParams(hit);
    EXPECT_EQ(diagnostics.FallbackShotPosition, hit.ShotCirclePosition);
    EXPECT_LT(Distance(hit.TargetPos, hit.ShotCirclePosition), 0.05f);
}

TEST_F(BallModelTest, MakesAWeakBounceLowForThisShotOnly)
{
    match.SetSkills(85);
    match.Surface = SurfaceType::Clay;
    HitInfo hit = Hit(ShotTypes::Slice);
    hit.IsWeakBounce = true;
    BounceSurface ground = model.CalculateStrikeParams(hit).ground;
    EXPECT_NEAR(ground.muS, 0.7125f, 1e-5f);
    EXPECT_NEAR(ground.muD, 0.534375f, 1e-5f);
    EXPECT_NEAR(ground.e, 0.567f, 1e-5f);
    HitInfo next = Hit(ShotTypes::Slice);
    EXPECT_EQ(model.CalculateStrikeParams(next).ground.muS, 0.55f);
}

TEST_F(BallModelTest, EndsNoFlightBelowTheGround)
{
    match.SetSkills(30);
    for (float z : {-15.0f, -17.339f, -19.0f}) {
        for (float x : {-3.9f, -1.0f, 2.0f}) {
            for (ShotTypes type : PlayedShotTypes) {
                HitInfo low = Hit(type, {x, 0.395f, z}, {-3.078f, 0.0f, 4.4f});
                low.NormalRandomValue = 0.6f;
                auto strike = model.CalculateStrikeParams(low);
                Vector3 end = strike.ExitPoint();
                EXPECT_TRUE(std::fabs(end.y) < 0.05f || TennisBall::IsNetContact(end))
                    << EnumName(type) << " from " << x << ", " << z << " ends at " << end.y;
                EXPECT_GT(strike.HitSpeed, 10.0f) << EnumName(type) << " from " << x << ", " << z << " falls down";
            }
        }
    }
    world.TakeReports();
}

TEST_F(BallModelTest, NeverLosesABallToImpossibleInput)
{
    constexpr float none = std::numeric_limits<float>::quiet_NaN();
    HitInfo hit = Hit(ShotTypes::TopSpin, {none, 1.0f, -11.0f});
    EXPECT_THROW(model.CalculateStrikeParams(hit), std::exception);
    hit = Hit(ShotTypes::TopSpin, {0.0f, 1.0f, -11.0f}, {0.0f, none, 8.0f});
    EXPECT_THROW(model.CalculateStrikeParams(hit), std::exception);

    const Vector3 start{1.0f, 0.9f, -11.0f};
    const std::pair<Vector3, Vector3> ways[] = {
        {start, start},                              // onto itself
        {start, {1.0f, 0.0f, -11.0f}},               // straight down
        {start, {0.0f, 0.0f, 0.0f}},                 // on the net
        {start, {0.5f, 0.0f, -8.0f}},                // on the own side
        {start, {-3.0f, 0.0f, -11.0f}},              // along the net
        {{0.0f, 0.9f, 0.0f}, {0.0f, 0.0f, 5.0f}},    // from the net
        {{0.0f, 0.0f, -11.0f}, {0.0f, 0.0f, 8.0f}},  // from the ground
        {{0.0f, -0.5f, -11.0f}, {0.0f, 0.0f, 8.0f}}, // from below it
        {start, {900.0f, 0.0f, 5000.0f}},            // out of this world
    };
    for (ShotTypes type : PlayedShotTypes) {
        for (auto [from, to] : ways) {
            HitInfo odd = Hit(type, from, to);
            auto strike = model.CalculateStrikeParams(odd);
            // The game takes it away at the fifth contact: that must come.
            int contacts = 0;
            for (int i = 0; i < 2000 && contacts < 5; ++i) {
                if (strike.Advance(0.02f)) {
                    strike.Bounce();
                    ++contacts;
                }
                Vector3 now = strike.State().position;
                ASSERT_LT(now.Length(), 12000.0f) << EnumName(type) << " from " << from.y << " to " << to.z;
            }
            EXPECT_EQ(contacts, 5) << EnumName(type) << " from " << from.y << " to " << to.z;
        }
    }
    world.TakeReports();
}

} // namespace
} // namespace Orvanne::Kestrune
