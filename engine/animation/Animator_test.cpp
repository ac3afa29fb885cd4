/*
 * Tries the animator from outside, on small controllers that each test fills with states and
 * parameters before Start links them and hands them over. Time passes either by steps of the
 * world, 0.02 s each, or by Update with a span of the test's choosing. The first tests look at
 * what a game decides by: fades, root motion, events, parameters, behaviours and snapshots. The
 * later ones switch posing on and look at the drawn bones, and the last one feeds in numbers that
 * are none.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorBehaviour.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne {

namespace {

/// Walks straight on, one metre a round, and turns meanwhile.
std::shared_ptr<AnimationClip> Clip(std::string name, float length, bool isLooping, Vector3 way = {}, float turn = 0.0f)
{
    auto clip = std::make_shared<AnimationClip>();
    clip->name = std::move(name);
    clip->length = length;
    clip->isLooping = isLooping;
    // Two samples, start and end, are the whole path; what lies between is interpolated.
    clip->rootPath = {{}, {way, turn}};
    return clip;
}

// The motion stays of kind Clip. A test that wants a blend passes nullptr and fills in kind,
// parameter and parts itself.
AnimatorState State(std::string name, std::shared_ptr<const AnimationClip> clip)
{
    AnimatorState state;
    state.name = std::move(name);
    state.motion.clip = std::move(clip);
    return state;
}

class AnimatorTest : public testing::Test
{
protected:
    // To be called after the states and parameters are filled in, as Link looks up their names
    // now.
    Animator& Start()
    {
        controller->Link();
        Animator& animator = SceneObject::Create("Athlete").Add<Animator>();
        animator.SetController(controller);
        return animator;
    }
    std::vector<AnimatorState>& States() { return controller->layers[0].states; }

    TestWorld world;
    // Has its first layer from the start, because States reaches into it.
    std::shared_ptr<AnimatorController> controller = [] {
        auto made = std::make_shared<AnimatorController>();
        made->layers.emplace_back();
        return made;
    }();
};

} // namespace

TEST_F(AnimatorTest, CrossFadesInFixedTimeAndMixesTheRootMotion)
{
    States() = {State("Stand", Clip("stand", 1.0f, true)), State("Run", Clip("run", 0.5f, true, {0.0f, 0.0f, 2.0f}))};
    Animator& animator = Start();
    // Starts Run a quarter of a round in, while Stand remains the current state until the fade is
    // over.
    animator.CrossFade(NameHash("Run"), 0.2f, 0, 0.25f);
    EXPECT_TRUE(animator.IsInTransition());
    EXPECT_EQ(animator.CurrentState().nameHash, NameHash("Stand"));
    EXPECT_EQ(animator.NextState().nameHash, NameHash("Run"));

    world.Steps(5);
    EXPECT_NEAR(animator.Transition().normalizedTime, 0.5f, 1e-4f);
    // 0.1 s are 0.2 rounds of a clip that lasts 0.5 s.
    EXPECT_NEAR(animator.NextState().normalizedTime, 0.25f + 0.2f, 1e-4f);
    EXPECT_NEAR(animator.Transform().Position().z, 4.0f * 0.1f * 0.25f, 1e-3f); // a quarter of 4 m/s on average
    world.Steps(5);
    EXPECT_FALSE(animator.IsInTransition());
    EXPECT_EQ(animator.CurrentState().nameHash, NameHash("Run"));
    // Over the whole fade the weight of Run averages one half, so 0.2 s at 4 m/s bring 0.4 m.
    EXPECT_NEAR(animator.Transform().Position().z, 4.0f * 0.2f * 0.5f, 1e-3f);
    world.Step();
    EXPECT_NEAR(animator.Velocity().z, 4.0f, 1e-3f);
}

TEST_F(AnimatorTest, FollowsACurvedPathRoundAfterRoundAndBack)
{
    States() = {State("Circle", Clip("circle", 1.0f, true, {0.0f, 0.0f, 1.0f}, 90.0f))};
    States()[0].speedParameters = {"direction"};
    controller->parameters = {{"direction", AnimatorParameterKind::Float, 1.0f}};
    Animator& animator = Start();
    // Each round goes one metre and turns the figure by 90 degrees, so four rounds end where they
    // began. They pass in a single update, which therefore must turn the path from round to round.
    animator.Update(4.0f); // a square
    EXPECT_EQ(animator.Transform().Position(), Vector3::Zero());
    animator.Update(1.5f);
    Vector3 there = animator.Transform().Position();
    EXPECT_GT(there.Length(), 1.0f);
    // The parameter multiplies the speed, and at -1 the clip runs backwards over the same 1.5
    // rounds. Path and turn must both be undone to get back to the start.
    animator.SetFloat("direction", -1.0f);
    animator.Update(1.5f);
    EXPECT_NEAR(animator.Transform().Position().Length(), 0.0f, 1e-4f);
}

TEST_F(AnimatorTest, RaisesEachClipEventOnceAndNoneOfAStateThatIsBeingLeft)
{
    auto shot = Clip("shot", 1.0f, false);
    shot->events = {{0.0f, "Start"}, {0.5f, "Impact"}, {0.9f, "End"}};
    auto steps = Clip("steps", 0.1f, true);
    steps->events = {{0.5f, "Step"}};
    States() = {State("Steps", steps), State("Shot", shot)};
    Animator& animator = Start();
    std::string heard;
    // Only first letters are kept, so Start and Step both read S.
    Subscription hearing = animator.ClipEvent_E.Add([&](std::string_view name) { heard += name.front(); });

    world.Steps(15);
    // 0.3 s hold three rounds of 0.1 s, with one event in the middle of each.
    EXPECT_EQ(heard, "SSS");
    heard.clear();
    animator.CrossFade(NameHash("Shot"), 0.2f);
    world.Steps(40);
    // The S is the Start at time 0, which must not be missed. Steps goes on for the 0.2 s of the
    // fade but is no longer heard, and after 0.8 s the End at 0.9 is still ahead.
    EXPECT_EQ(heard, "SI");
    animator.CrossFade(NameHash("Steps"), 0.5f);
    world.Steps(10);
    // Shot passes its End during this fade and stays silent, since it is being left; the two new
    // letters are rounds of Steps.
    EXPECT_EQ(heard, "SISS");
}

TEST_F(AnimatorTest, BlendsDirectionsAllTheWayRoundAndKeepsTheMixOfAStateBeingLeft)
{
    AnimatorState run = State("Run", nullptr);
    run.motion.kind = AnimatorMotion::Kind::Round;
    run.motion.parameter = "direction";
    for (int i = 0; i < 4; ++i) {
        Vector3 way[] = {{0, 0, 1}, {1, 0, 0}, {0, 0, -1}, {-1, 0, 0}};
        run.motion.parts.push_back({i * 0.25f, State("", Clip("run", 1.0f, true, way[i])).motion});
    }
    States() = {run, State("Stand", Clip("stand", 1.0f, true))};
    controller->parameters = {{"direction", AnimatorParameterKind::Float, 0.875f}};
    Animator& animator = Start();
    animator.Update(1.0f);
    // 0.875 is halfway from the last part at 0.75 to the first, which counts as 1 here: half of
    // left and half of forward.
    EXPECT_EQ(animator.Transform().Position(), Vector3(-0.5f, 0.0f, 0.5f));

    animator.CrossFade(NameHash("Stand"), 2.0f);
    // Would turn the run to the right if the state being left still read its parameter.
    animator.SetFloat("direction", 0.25f);
    animator.Update(1.0f);
    // In the first half of the fade Run still has a weight of 0.75 on average, which adds 0.375 to
    // each 0.5 in the old direction.
    EXPECT_EQ(animator.Transform().Position(), Vector3(-0.875f, 0.0f, 0.875f));
}

TEST_F(AnimatorTest, ChoosesAPartWithTheParametersOfItsFirstUpdate)
{
    AnimatorState shot = State("Shot", nullptr);
    shot.motion.kind = AnimatorMotion::Kind::Nearest;
    shot.motion.parameter = "selector";
    shot.motion.parts = {{0.0f, State("", Clip("a", 1.0f, false)).motion},
                         {1.0f, State("", Clip("b", 2.0f, false)).motion}};
    States() = {State("Stand", Clip("stand", 1.0f, true)), shot};
    controller->parameters = {{"selector", AnimatorParameterKind::Int}};
    Animator& animator = Start();
    animator.Play(NameHash("Shot"));
    // Set after Play but before the first update, so it still counts: the part at 1 is chosen,
    // with its length of 2 s.
    animator.SetInt("selector", 1);
    EXPECT_EQ(animator.CurrentState().length, 2.0f);
    world.Step();
    // The choice was made in the step before, and another value must not swap the clip in the
    // middle of the shot.
    animator.SetInt("selector", 0);
    EXPECT_EQ(animator.CurrentState().length, 2.0f);
}

TEST_F(AnimatorTest, ClipsWriteParametersAndLeaveTheStartValueElsewhere)
{
    auto shot = Clip("shot", 1.0f, false);
    shot->curves = {{"factor", Curve::Linear({{0.0f, 0.0f}, {1.0f, 1.0f}})}};
    States() = {State("Stand", Clip("stand", 1.0f, true)), State("Shot", shot)};
    controller->parameters = {{"factor", AnimatorParameterKind::Float, 3.0f}};
    Animator& animator = Start();
    EXPECT_EQ(animator.Float("factor"), 3.0f);
    animator.CrossFade(NameHash("Shot"), 1.0f);
    animator.Update(0.5f);
    // Halfway through the fade Stand has no curve and counts with the start value 3, while Shot is
    // at 0.5 of its curve: together 1.75.
    EXPECT_NEAR(animator.Float("factor"), (3.0f + 0.5f) / 2.0f, 1e-5f);
    animator.Update(5.0f);
    // Shot doesn't loop, so long after its end the curve is still read at 1.
    EXPECT_EQ(animator.Float("factor"), 1.0f);
}

TEST_F(AnimatorTest, MovesOnByItselfAndTakesTheSharingLayerAlong)
{
    States() = {State("Bounce", Clip("bounce", 1.0f, false)), State("Serve", Clip("serve", 1.0f, false))};
    // Goes to Serve within 0.1 s, starting at 0, once 0.8 of Bounce has played and the trigger is
    // set.
    States()[0].transitions = {{"Serve", 0.1f, 0.0f, 0.8f, {{"go"}}}};
    controller->parameters = {{"go", AnimatorParameterKind::Trigger}};
    controller->layers.emplace_back().sharesStatesOf = 0;
    Animator& animator = Start();
    animator.Update(0.9f);
    // The exit time has passed, but that alone isn't enough: the condition must hold as well.
    EXPECT_FALSE(animator.IsInTransition());
    animator.SetTrigger("go");
    animator.Update(0.02f);
    EXPECT_EQ(animator.NextState(0).nameHash, NameHash("Serve"));
    // The second layer has no transitions of its own; it moves because the layer whose states it
    // shares did.
    EXPECT_EQ(animator.NextState(1).nameHash, NameHash("Serve"));
    // Taking the transition has used the trigger up, so it can't set off another one.
    EXPECT_FALSE(animator.Bool("go"));
}

TEST_F(AnimatorTest, TellsBehavioursWhatTheirStatesDo)
{
    // Static because a local struct can't reach the test's own variables. It outlives the test,
    // hence the clearing before use.
    static std::string told;
    struct Teller : AnimatorBehaviour
    {
        void StateEntered(Animator&, const AnimatorStateInfo&, int) override { told += 'e'; }
        void StateUpdated(Animator&, const AnimatorStateInfo&, int) override { told += 'u'; }
        void StateExited(Animator&, const AnimatorStateInfo&, int) override { told += 'x'; }
        void Disabled(Animator&, const AnimatorStateInfo&, int) override { told += 'd'; }
    };
    told.clear();
    States() = {State("Stand", Clip("stand", 1.0f, true)), State("Shot", Clip("shot", 1.0f, false))};
    States()[1].behaviours = {[] { return std::make_unique<Teller>(); }};
    Animator& animator = Start();
    animator.CrossFade(NameHash("Shot"), 0.02f);
    world.Steps(2);
    // Entering is told at once by CrossFade, and then each step brings one update.
    EXPECT_EQ(told, "euu");
    animator.CrossFade(NameHash("Stand"), 0.04f);
    world.Steps(3);
    // The fade out takes two steps: the first still updates the state, the second ends it and
    // tells only the exit.
    EXPECT_EQ(told, "euuux");
    animator.CrossFade(NameHash("Shot"), 0.2f);
    animator.Play(NameHash("Shot")); // into itself while fading in
    // CrossFade enters the state, then Play throws out the one fading in and enters it anew,
    // though both are the same state.
    EXPECT_EQ(told, "euuuxexe");
    animator.SetEnabled(false);
    // Switching the animator off tells Disabled in place of an exit.
    EXPECT_EQ(told, "euuuxexed");
}

TEST_F(AnimatorTest, PlaysOnFromASnapshot)
{
    States() = {State("Stand", Clip("stand", 1.0f, true)), State("Run", Clip("run", 0.5f, true, {0.0f, 0.0f, 2.0f}))};
    Animator& animator = Start();
    animator.CrossFade(NameHash("Run"), 0.5f);
    animator.Update(0.1f);
    Animator::Snapshot snapshot;
    animator.Save(snapshot);
    auto play = [&] {
        // Both runs start from the same place, so a difference in z can only come from the state
        // of the machine.
        animator.Transform().SetPosition({});
        animator.Update(0.3f);
        return animator.Transform().Position().z;
    };
    float first = play();
    // Spoils the fade that was under way, so that Restore has something to bring back.
    animator.Play(NameHash("Stand"));
    animator.Restore(snapshot);
    // Exactly equal, not nearly: the restored machine has to repeat the same calculation, from 0.1
    // s into the fade.
    EXPECT_EQ(play(), first);
}

TEST_F(AnimatorTest, CorrectsThePoseWhereThereIsAPicture)
{
    States() = {State("Stand", Clip("stand", 1.0f, true))};
    Animator& animator = Start();
    animator.Transform().SetPosition({1.0f, 0.0f, 2.0f});
    Vector3 foot{1.2f, 0.2f, 2.3f};
    Vector3 held{1.4f, 1.2f, 2.3f};
    // Listens before SetPosed, which poses the bones at once and so raises IK_E already.
    Subscription ik = animator.IK_E.Add([&] {
        // Before any correction the foot stands flat on the ground.
        EXPECT_NEAR(animator.Bone(HumanBone::RightFoot).position.y, Skeleton::SoleToAnkle, 1e-4f);
        animator.SetBodyPosition(animator.BodyPosition() + Vector3{0.0f, -0.1f, 0.0f});
        animator.SetIKPosition(IKGoal::RightFoot, foot, 1.0f);
        animator.SetIKPosition(IKGoal::RightHand, held, 1.0f);
        animator.SetIKRotation(IKGoal::RightHand, Quaternion::Euler(-90.0f, 0.0f, 0.0f), 1.0f);
        animator.SetLookAt({6.0f, 1.7f, 7.0f}, 1.0f);
    });
    animator.SetPosed(true);
    SceneObject& racket = animator.BoneObject(HumanBone::RightGrip);
    world.Steps(2);

    const auto& bones = animator.DrawnBones();
    auto place = [&](HumanBone bone) { return bones[static_cast<int>(bone)]; };
    EXPECT_NEAR(Distance(place(HumanBone::RightFoot).position, foot), 0.0f, 1e-3f);
    // The hips stand 1 m high in the clip, and the listener lowers them by 0.1 m each time. It
    // must not add up over the steps.
    EXPECT_NEAR(place(HumanBone::Hips).position.y, 0.9f, 1e-4f);
    EXPECT_NEAR(Distance(racket.Transform().Position(), held), 0.0f, 1e-3f);
    // Turned by -90 degrees about x, what points forward points up. The object made for the grip
    // has to go along with the drawn bone.
    EXPECT_NEAR(Distance(racket.Transform().Forward(), Vector3::Up()), 0.0f, 1e-3f);
    EXPECT_LT(Angle(place(HumanBone::Head).rotation * Vector3::Forward(), {5.0f, 0.0f, 5.0f}), 3.0f);
    // What the game decides by knows nothing of it.
    EXPECT_NEAR(animator.ClipBone(HumanBone::Hips).position.y, 1.0f, 1e-4f);
}

TEST_F(AnimatorTest, ShowsNoJumpWhenTheFigureIsTurnedAboutUnderItsPose)
{
    States() = {State("Stand", Clip("stand", 1.0f, true))};
    Animator& animator = Start();
    animator.SetPosed(true);
    world.Steps(2);
    Quaternion before = animator.DrawnBones()[0].rotation;
    // Far above the 20 degrees in a step that PoseBones accepts as movement, so the smoother has
    // to take the turn over.
    animator.Transform().SetRotation(Quaternion::Euler(0.0f, 120.0f, 0.0f));
    float fastest = 0.0f;
    for (int step = 0; step < 20; ++step) {
        world.Step();
        Quaternion now = animator.DrawnBones()[0].rotation;
        fastest = std::max(fastest, Angle(before, now));
        before = now;
    }
    // Spread over many steps, none of which may show more than 25 degrees; after 0.4 s nothing of
    // it may be left.
    EXPECT_LT(fastest, 25.0f);
    EXPECT_LT(Angle(before, animator.Transform().Rotation()), 0.1f);
}

/// A game pushes figures on faster than their clips run, and blends stances that differ.
TEST_F(AnimatorTest, StandingFeetDontSlide)
{
    States() = {State("Stand", Clip("stand", 1.0f, true))};
    Animator& animator = Start();
    animator.SetPosed(true);
    world.Steps(2);
    auto foot = [&](HumanBone bone) { return animator.DrawnBones()[static_cast<int>(bone)].position; };
    Vector3 before = foot(HumanBone::LeftFoot);
    for (int step = 0; step < 6; ++step) {
        // More than the 0.01 m in a step below which PlantFeet lets a figure count as standing, so
        // the feet are held where they are.
        animator.Transform().SetPosition(animator.Transform().Position() + Vector3{0.02f, 0.0f, 0.0f});
        world.Step();
    }
    EXPECT_LT(Distance(foot(HumanBone::LeftFoot), before), 0.01f);
    // Then they step to where they belong, one after the other, off the ground.
    float highest = 0.0f;
    for (int step = 0; step < 40; ++step) {
        world.Step();
        highest = std::max({highest, foot(HumanBone::LeftFoot).y, foot(HumanBone::RightFoot).y});
        // One foot must be on the ground at any moment, which fails as soon as both step together.
        EXPECT_LT(std::min(foot(HumanBone::LeftFoot).y, foot(HumanBone::RightFoot).y), Skeleton::SoleToAnkle + 0.01f);
    }
    EXPECT_GT(highest, Skeleton::SoleToAnkle + 0.02f);
    // Six pushes of 0.02 m have moved the body by 0.12 m, and the foot must have caught up with
    // all of it.
    EXPECT_NEAR(foot(HumanBone::LeftFoot).x, before.x + 0.12f, 0.01f);
}

TEST_F(AnimatorTest, TheUpperBodyFollowsThroughWhileTheLegsRunOn)
{
    struct Turned : PoseSource
    {
        // Writes the same turns whatever time and bones are asked for; the mixing has to keep the
        // leg out of the follow-through.
        void Sample(float, Pose& pose, HumanBones) const override
        {
            pose.hips = {0.0f, 0.95f, 0.0f};
            pose[HumanBone::Spine] = pose[HumanBone::LeftUpperLeg] = Quaternion::Euler(0.0f, 60.0f, 0.0f);
        }
    };
    auto shot = Clip("shot", 1.0f, false);
    shot->poses = std::make_shared<Turned>();
    States() = {State("Stand", Clip("stand", 1.0f, true)), State("Shot", shot)};
    States()[1].followThrough = 0.4f;
    Animator& animator = Start();
    animator.SetPosed(true);
    animator.Play(NameHash("Shot"));
    world.Steps(20);
    animator.CrossFade(NameHash("Stand"), 0.1f);
    world.Steps(10);
    auto turn = [&](HumanBone bone) {
        return Angle(animator.DrawnBones()[static_cast<int>(bone)].rotation, Quaternion::Identity());
    };
    // Half of the 0.4 s has passed, so the followed state still weighs 0.97, while the fade of the
    // legs is long over.
    EXPECT_GT(turn(HumanBone::Chest), 50.0f);
    EXPECT_LT(turn(HumanBone::LeftUpperLeg), 20.0f);
    world.Steps(20);
    EXPECT_LT(turn(HumanBone::Chest), 0.1f);
}

TEST_F(AnimatorTest, AStateLeftAtItsEventFollowsThroughAtItsPace)
{
    struct Turning : PoseSource
    {
        void Sample(float time, Pose& pose, HumanBones) const override
        {
            // A clip of 1 s turns by 100 degrees, which makes 2 degrees a step.
            pose.hips = {0.0f, 0.95f, 0.0f};
            pose[HumanBone::Spine] = Quaternion::Euler(0.0f, 100.0f * time, 0.0f);
        }
    };
    auto shot = Clip("shot", 1.0f, false);
    shot->poses = std::make_shared<Turning>();
    shot->events = {{0.31f, "End"}};
    States() = {State("Stand", Clip("stand", 1.0f, true)), State("Shot", shot)};
    States()[1].followThrough = 0.5f;
    Animator& animator = Start();
    animator.SetPosed(true);
    // The fade starts from within the event, in the middle of an update, as a game would do it.
    Subscription end = animator.ClipEvent_E.Add([&](std::string_view) { animator.CrossFade(NameHash("Stand"), 0.3f); });
    animator.Play(NameHash("Shot"));
    world.Steps(10);
    // The event at 0.31 falls into these steps. A turn of 0 or 4 degrees in one of them would mean
    // that the follow-through lost a step or took it twice.
    for (int step = 10; step < 20; ++step) {
        Quaternion before = animator.DrawnBones()[static_cast<int>(HumanBone::Chest)].rotation;
        world.Step();
        EXPECT_NEAR(Angle(animator.DrawnBones()[static_cast<int>(HumanBone::Chest)].rotation, before), 2.0f, 0.5f)
            << step;
    }
}

TEST_F(AnimatorTest, NoWrongNumberStaysInABody)
{
    States() = {State("Run", Clip("run", 0.5f, true, {0.0f, 0.0f, 2.0f}))};
    States()[0].speedParameters = {"speed"};
    controller->parameters = {{"speed", AnimatorParameterKind::Float, 1.0f}};
    Animator& animator = Start();
    constexpr float nan = std::numeric_limits<float>::quiet_NaN();
    constexpr float infinity = std::numeric_limits<float>::infinity();
    animator.SetFloat(NameHash("speed"), infinity);
    animator.CrossFade(NameHash("Run"), 0.0f, 0, nan);
    animator.Update(nan);
    animator.Update(0.25f);
    // None of the wrong numbers has got in: the speed is still 1 and the start time 0, so 0.25 s
    // are half a round.
    EXPECT_NEAR(animator.CurrentState().normalizedTime, 0.5f, 1e-5f);
    // One report for each of the three wrong calls.
    EXPECT_EQ(world.TakeReports().size(), 3u);
}

} // namespace Orvanne
