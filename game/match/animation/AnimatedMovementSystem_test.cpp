#include "game/match/animation/testing/TestAthlete.h"

#include "engine/data/EnumNames.h"
#include "engine/math/Random.h"
#include "engine/testing/Allocations.h"
#include "engine/testing/TestWorld.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/CharacterIKController.h"
#include "game/match/animation/GameAnimatorState.h"
#include "game/match/animation/MotionCycleController.h"
#include "game/match/animation/ShotReach.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/testing/BallTestMatch.h"
#include "game/match/characters/HitInfo.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Orvanne::Kestrune {
namespace {

constexpr float Step = 0.02f;

class AnimatedMovementSystemTest : public testing::Test
{
protected:
    AnimatedMovementSystemTest()
    {
        BallTestMatch::Start();
        Grid::Install(_balls);
    }

    /// Until the athlete starts. Gives the time that it plans to take.
    float Send(AnimatedMovementSystem& movement, Vector3 target, MoveOptions options)
    {
        float planned = -1.0f;
        auto start = CharacterMotion::CharacterMoveTo_E.Add(
            [&](const CharacterMoveToEventArgs& args) { planned = args.Motion.MotionParametrs.MoveTime; });
        movement.SetMovePoint(target, std::move(options));
        for (int step = 0; step < 100 && planned < 0.0f; ++step) {
            world.Step();
        }
        EXPECT_GE(planned, 0.0f) << "it never starts";
        return planned;
    }

    /// A ball from the other side, to be met with that shot from a place where the racket fits it.
    std::shared_ptr<AdjustmentParametrs> PlanShot(PlayerCourtSides side, Vector3 standing, AdjustmentShotTypes shot,
                                                  ShotHandTypes hand, float moveTime, float ballHeight = 1.0f)
    {
        float mirror = IsTop(side) ? -1.0f : 1.0f;
        auto hit = std::make_shared<HitInfo>();
        hit->ShotType = ShotTypes::TopSpin;
        hit->HandType = ShotHandTypes::Forehand;
        hit->Power = 1.0f;
        hit->ShotFromCourtSide = Invert(side);
        hit->StartPos = {0.0f, 1.0f, 11.0f * mirror};
        hit->ShotCirclePosition = {1.0f, 0.0f, -8.0f * mirror};
        hit->AimAt(hit->ShotCirclePosition);
        _balls.Strike(hit, true, true);

        auto plan = std::make_shared<AdjustmentParametrs>();
        plan->AdjustmentPoint = std::make_shared<AdjustmentPoint>();
        AdjustmentPoint& point = *plan->AdjustmentPoint;
        point.AdjustmentShotType = shot;
        point.HandType = hand;
        point.CharacterPos = standing;
        point.BallReturnPos =
            standing +
            AnimationCustomTables::GetShotContact(AutoAdjustmentUtils::GetShotMovementState(shot, hand)) * mirror +
            Vector3{0.0f, ballHeight, 0.0f};
        point.MoveTime = moveTime;
        point.BallTimeToReachReturnPoint = moveTime + AnimationCustomTables::GetShotAnimationDuration(shot, hand);
        point.BallTimeToReachReturnPoint_Pure = point.BallTimeToReachReturnPoint;
        point.IsReachableByBounce = point.IsReachableByHeight = point.IsReachableByDistance = true;
        plan->HandPositioningType = hand;
        plan->CharacterMovePos = standing;
        plan->BallPosAtReturnPoint = point.BallReturnPos;
        plan->TimeToBallReachReturnPoint = point.BallTimeToReachReturnPoint;
        plan->IsReachableByBounce = true;
        _balls.CurrentBall()->InitWithAutoadjustment(plan);
        return plan;
    }

    /// Runs to a shot and plays it. Tells how far the strings are seen to pass the ball within a step of the impact.
    float Hit(AdjustmentShotTypes shot, ShotHandTypes hand, Vector3 standing, float moveTime, float ballHeight)
    {
        if (!_hitter) {
            _hitter = &MakeTestAthlete(PlayerCourtSides::BottomPlayer);
            _hitter->Animator().SetPosed(true);
        }
        Character& character = *_hitter->Object().Get<Character>();
        _hitter->Animator().SetFigure(isWoman ? Skeleton::Woman() : Skeleton::Man());
        _hitter->StopAndSetPosition(Start, true);
        character.GameBehaviour().ForceGameState(GameStates::PrepareReturnShot);
        auto plan = PlanShot(PlayerCourtSides::BottomPlayer, standing, shot, hand, moveTime, ballHeight);
        int stepsAfter = -1;
        auto impact = character.ShotAnimationImpact_E.Add([&] {
            EXPECT_LE(std::fabs(_hitter->CurrentBall()->TimeToReturnHit()), 0.03f) << EnumName(shot);
            stepsAfter = 0;
        });
        Send(*_hitter, standing, {.IsDelayNextMotion = true, .AdjustmentParametrs = plan});
        auto strings = [&] {
            return _hitter->Animator().DrawnBones()[static_cast<int>(HumanBone::RightGrip)].Point({0.0f, 0.0f, 0.42f});
        };
        float nearest = 100.0f;
        for (int step = 0; step < 300 && stepsAfter < 2; ++step) {
            Vector3 from = strings();
            world.Step();
            Vector3 way = strings() - from;
            float part = Clamp01(Dot(plan->BallPosAtReturnPoint - from, way) / std::max(way.SquaredLength(), 1e-6f));
            float distance = Distance(from + way * part, plan->BallPosAtReturnPoint);
            nearest = stepsAfter < 0 ? distance : std::min(nearest, distance);
            stepsAfter += stepsAfter >= 0;
        }
        EXPECT_GT(stepsAfter, 0) << "no impact: " << EnumName(shot);
        world.Steps(150);
        return nearest;
    }

    static constexpr Vector3 Start{0.0f, 0.0f, -12.0f};
    bool isWoman = false;
    TestWorld world;

private:
    AnimatedMovementSystem* _hitter = nullptr;
    BallMotion& _balls = SceneObject::Create("Balls").Add<BallMotion>();
};

/// Works where the match recorder does.
struct Recorder final : Component
{
    std::function<void()> record;
    HookOrder Order() const override { return {OrderOf(StepRow::Recorder)}; }
    void FixedStep() override { record(); }
};

struct Errors
{
    const char* what;
    std::vector<float> metres;

    float Worst() const { return *std::max_element(metres.begin(), metres.end()); }
    void Print()
    {
        std::sort(metres.begin(), metres.end());
        std::printf("%-30s %5zu %8.2f %8.2f %8.2f\n", what, metres.size(), metres[metres.size() / 2],
                    metres[metres.size() * 95 / 100], metres.back());
    }
};

} // namespace

TEST_F(AnimatedMovementSystemTest, ArrivesWhereAndWhenItWasPlanned)
{
    Errors errors[] = {{"from standing", {}}, {"running on", {}}, {"turning back", {}}};
    UniformRandom random(7);
    for (PlayerCourtSides side : BothSides) {
        AnimatedMovementSystem& movement = MakeTestAthlete(side);
        SceneTransform& root = movement.Object().Get<Character>()->RootTransform();
        for (int arrivals = 0; arrivals < 500;) {
            Vector3 target{random.Range(-5.5f, 5.5f), 0.0f, random.Range(1.0f, 13.5f) * (IsTop(side) ? 1.0f : -1.0f)};
            bool isRunning = movement.CurrentMotion() != nullptr;
            bool isTurning = Angle(movement.Animator().Velocity(), target - root.Position()) > 100.0f;
            float planned =
                Send(movement, target, {.CycleState = CycleStates::Recover, .IsFastMotion = random.Range(0, 2) == 1});

            // Every other one is sent elsewhere on its way.
            bool isInterrupted = random.Range(0, 2) == 0;
            for (float time = Step; time < (isInterrupted ? planned * 0.5f : planned); time += Step) {
                world.Step();
            }
            if (!isInterrupted) {
                errors[!isRunning ? 0 : isTurning ? 2 : 1].metres.push_back(Distance(root.Position(), target));
                ++arrivals;
                world.Steps(10);
            }
        }
    }
    std::printf("%-30s %5s %8s %8s %8s\n", "metres off at the planned time", "moves", "median", "95 %", "worst");
    for (Errors& kind : errors) {
        kind.Print();
        EXPECT_LT(kind.Worst(), 0.3f) << kind.what;
    }
}

TEST_F(AnimatedMovementSystemTest, WalksToItsPlaceForTheNextPointAndLooksAtTheNet)
{
    UniformRandom random(5);
    for (PlayerCourtSides side : BothSides) {
        AnimatedMovementSystem& movement = MakeTestAthlete(side);
        SceneTransform& root = movement.Object().Get<Character>()->RootTransform();
        float half = IsTop(side) ? 1.0f : -1.0f;
        for (int walk = 0; walk < 40; ++walk) {
            movement.Object().Get<CharacterGameBehaviour>()->ForceGameState(GameStates::NotInGame);
            Vector3 from = root.Position();
            Vector3 place{random.Range(-4.0f, 4.0f), 0.0f, random.Range(3.0f, 13.0f) * half};
            int ends = 0;
            movement.MoveToAfterpointPos(place, [&] { ++ends; });
            world.Steps(900);
            EXPECT_EQ(ends, 1);
            EXPECT_GT(root.Forward().z * -half, 0.9f);
            if (Distance(from, place) > 2.0f) { // else a turn or some steps back are enough
                EXPECT_LT(Distance(root.Position(), place), 0.4f) << from.x << " " << from.z;
            }
        }
    }
}

TEST_F(AnimatedMovementSystemTest, MeetsTheBallWithTheMiddleOfTheStrings)
{
    std::printf("%-30s %5s %8s %8s %8s\n", "metres off at the impact", "shots", "median", "95 %", "worst");
    for (Errors errors : {Errors{"men", {}}, Errors{"women", {}}}) {
        isWoman = errors.what == std::string("women");
        UniformRandom random(7);
        for (const auto& [shot, name] : EnumMembers<AdjustmentShotTypes>()) {
            for (ShotHandTypes hand : {ShotHandTypes::Forehand, ShotHandTypes::Backhand}) {
                MovementState state = shot == AdjustmentShotTypes::None
                                          ? MovementState::None
                                          : AutoAdjustmentUtils::GetShotMovementState(shot, hand);
                if (state == MovementState::None || AnimationUtils::IsTwoStateShotMovement(state)) {
                    continue;
                }
                Vector3 standing{random.Range(-4.0f, 4.0f), 0.0f, random.Range(-14.0f, -8.0f)};
                float time = Distance(standing, Start) / 5.0f + random.Range(0.4f, 0.9f);
                errors.metres.push_back(Hit(shot, hand, standing, time, ShotReach::ContactOf(state).Strings.y));
            }
        }
        errors.Print();
        EXPECT_LT(errors.metres[errors.metres.size() * 95 / 100], 0.05f) << errors.what;
        EXPECT_LT(errors.Worst(), 0.08f) << errors.what;
    }
}

TEST_F(AnimatedMovementSystemTest, BendsTheSwingToTheHeightOfTheBall)
{
    using Shot = AdjustmentShotTypes;
    for (Shot shot : {Shot::Flat, Shot::Topspin, Shot::Slice, Shot::Lob, Shot::TwoHandedBackhand, Shot::Volley}) {
        for (ShotHandTypes hand : {ShotHandTypes::Forehand, ShotHandTypes::Backhand}) {
            for (float height : {0.35f, 0.7f, 1.1f, 1.6f}) {
                EXPECT_LT(Hit(shot, hand, Start, 0.4f, height), 0.1f)
                    << EnumName(shot) << " " << EnumName(hand) << " " << height;
            }
        }
    }
}

TEST_F(AnimatedMovementSystemTest, TurnsTheShouldersLongBeforeTheSwing)
{
    AnimatedMovementSystem& movement = MakeTestAthlete(PlayerCourtSides::BottomPlayer);
    movement.Animator().SetPosed(true);
    movement.StopAndSetPosition(Start, true);
    for (ShotHandTypes hand : {ShotHandTypes::Forehand, ShotHandTypes::Backhand}) {
        PlanShot(PlayerCourtSides::BottomPlayer, Start, AdjustmentShotTypes::Topspin, hand, 1.5f, 1.0f);
        world.Steps(25);
        const BonePlace& chest = movement.Animator().DrawnBones()[static_cast<int>(HumanBone::Chest)];
        Vector3 ahead = chest.rotation * Vector3::Forward();
        EXPECT_GT(hand == ShotHandTypes::Forehand ? ahead.x : -ahead.x, 0.6f) << EnumName(hand);
    }
}

TEST_F(AnimatedMovementSystemTest, JumpsForAHighSmash)
{
    for (AdjustmentShotTypes shot : {AdjustmentShotTypes::Smash, AdjustmentShotTypes::Overhead}) {
        for (float height : {2.3f, 2.6f, 2.8f, 3.0f}) {
            EXPECT_LT(Hit(shot, ShotHandTypes::Forehand, Start, 0.4f, height), 0.1f) << EnumName(shot) << " " << height;
        }
    }
}

// At the net the answer comes before the swing is over.
TEST_F(AnimatedMovementSystemTest, PlaysOnWhenItsEmergencyVolleyIsAnswered)
{
    AnimatedMovementSystem& player = MakeTestAthlete(PlayerCourtSides::BottomPlayer);
    player.StopAndSetPosition(Start, true);
    player.Object().Get<Character>()->GameBehaviour().ForceGameState(GameStates::PrepareReturnShot);
    Vector3 standing = Start + Vector3{1.0f, 0.0f, 1.0f};
    auto plan = PlanShot(PlayerCourtSides::BottomPlayer, standing, AdjustmentShotTypes::CloseVolley,
                         ShotHandTypes::Forehand, 0.6f);
    plan->AdjustmentPoint->PointType = AdjustmentSubType::TrajectoryFailsaveShot;
    bool isOver = false;
    auto end = AnimatedMovementSystem::ShotAnimationEnd_E.Add([&](const ShotAnimationEventArgs&) { isOver = true; });
    Send(player, standing, {.IsDelayNextMotion = true, .AdjustmentParametrs = plan});
    for (int step = 0; step < 200 && !isOver; ++step) {
        world.Step();
    }
    ASSERT_TRUE(isOver);
    EXPECT_EQ(player.CurrentMovementState(), MovementState::Ready);
}

TEST_F(AnimatedMovementSystemTest, WhatIsRecordedMakesAnotherBodyMoveTheSame)
{
    AnimatedMovementSystem& movement = MakeTestAthlete(PlayerCourtSides::BottomPlayer);
    Animator& replayed = SceneObject::Create("Replay").Add<Animator>();
    replayed.SetController(AthleteAnimations::Controller());
    auto fades = AnimatedMovementSystem::AnimationCrossfade_E.Add([&](const AnimationTransition& fade) {
        replayed.CrossFade(fade.StateNameHash, fade.TransitionDuration, 0, fade.TransitionOffset);
    });
    SceneObject::Create("Recorder").Add<Recorder>().record = [&] {
        AnimationUtils::ApplyFullAnimationState(replayed,
                                                AnimationUtils::GetFullGameAnimatorStateForCharacter(movement));
    };
    UniformRandom random(3);
    for (int step = 0; step < 2000; ++step) {
        if (step % 70 == 0) {
            movement.SetMovePoint({random.Range(-5.0f, 5.0f), 0.0f, random.Range(-13.0f, -2.0f)},
                                  {.IsFastMotion = random.Range(0, 2) == 1});
        }
        world.Step();
        ASSERT_EQ(replayed.CurrentState().nameHash, movement.Animator().CurrentState().nameHash) << step;
        ASSERT_FLOAT_EQ(replayed.NextState().normalizedTime, movement.Animator().NextState().normalizedTime) << step;
    }
}

/// In replays too the racket meets the ball.
TEST_F(AnimatedMovementSystemTest, WhatIsRecordedBendsTheSwingTheSame)
{
    float widest = 0.0f;
    float wrong = 0.0f;
    SceneObject::Create("Recorder").Add<Recorder>().record = [&] {
        auto& movement = *SceneObject::FindFirst<AnimatedMovementSystem>();
        Vector3& offset = movement.Object().Get<Character>()->Body()->IKExecutor().RacketOffset;
        Vector3 bent = offset;
        movement.CharacterIK().ApplyCharacterIKState(movement.CharacterIK().WriteCharacterIKState());
        wrong = std::max(wrong, Distance(offset, bent));
        widest = std::max(widest, std::min(std::fabs(bent.x), std::fabs(bent.z)));
    };
    Hit(AdjustmentShotTypes::AdjustmentTopspin, ShotHandTypes::Forehand, Start + Vector3{1.5f, 0.0f, 1.0f}, 0.4f, 0.6f);
    EXPECT_GT(widest, 0.05f) << "nothing was bent aside";
    EXPECT_LT(wrong, 0.01f);
}

TEST_F(AnimatedMovementSystemTest, EveryRecordedParameterComesBackByItsName)
{
    AnimatedMovementSystem& movement = MakeTestAthlete(PlayerCourtSides::BottomPlayer);
    Animator& replayed = SceneObject::Create("Replay").Add<Animator>();
    replayed.SetController(AthleteAnimations::Controller());
    constexpr int recorded = 12;
    const auto& parameters = AthleteAnimations::Controller()->parameters;
    for (int i = 0; i < recorded; ++i) {
        movement.Animator().SetInt(parameters[i].nameHash, i + 2);
    }
    AnimationUtils::ApplyFullAnimationState(replayed, AnimationUtils::GetFullGameAnimatorStateForCharacter(movement));
    for (int i = 0; i < recorded; ++i) {
        EXPECT_EQ(replayed.Int(parameters[i].nameHash), i + 2) << parameters[i].name;
    }
}

} // namespace Orvanne::Kestrune
