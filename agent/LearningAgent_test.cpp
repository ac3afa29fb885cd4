/*
 * Checks the agent through its C functions, mostly with the help of Pupil and the sketched frames
 * and shots. Most tests teach a few clear habits, ask many times and compare how often each answer
 * comes; the bounds are wide because the choice is partly random. Where such tests call Reset
 * before a question, it makes that question a new point, so that an earlier decision does not
 * carry over. The later tests cover saved knowledge, refused input and allocations.
 */
#include "agent/testing/SketchedMatch.h"
#include "engine/testing/Allocations.h"

#include <gmock/gmock.h>

namespace Orvanne::Learning {
namespace {

using testing::AllOf;
using testing::FloatNear;
using testing::Ge;
using testing::Le;

std::string LastError()
{
    // The length counts the ending zero, so the string has one character too many until pop_back
    // takes it off.
    std::string text(GetLastAgentError(nullptr), '\0');
    GetLastAgentError(text.data());
    text.pop_back();
    return text;
}

TEST(LearningAgent, DoesWhatHeDidInTheMostSimilarSituationOnEitherSide)
{
    // The same lessons and answers must hold for both sides, which shows that the turning of the
    // court on the way in and out cancels.
    for (bool isTop : {false, true}) {
        Pupil agent(isTop);
        for (int i = 0; i < 10; ++i) {
            float wobble = static_cast<float>(i) * 0.05f;
            ASSERT_TRUE(agent.Learn(IncomingBall(-3.0f + wobble, 2.0f), ShotTo(-3.5f, 10.0f, ShotKind::Slice)));
            ASSERT_TRUE(agent.Learn(IncomingBall(3.0f + wobble, -2.0f), ShotTo(3.0f, 7.0f)));
        }
        auto left = agent.Decide(IncomingBall(-3.0f, 2.0f));
        // The tolerance leaves room for targets that are kept in whole centimetres.
        EXPECT_THAT(left->target.x, FloatNear(-3.5f, 0.02f));
        EXPECT_EQ(left->shot, ShotKind::Slice);
        EXPECT_EQ(agent.Source(), "WTZ0_1");
        auto right = agent.Decide(IncomingBall(3.0f, -2.0f));
        EXPECT_THAT(right->target.z, FloatNear(7.0f, 0.02f));
        EXPECT_EQ(right->shot, ShotKind::None);
    }
}

TEST(LearningAgent, NeverMixesTwoShotsIntoOneThatHeDoesNotPlay)
{
    Pupil agent;
    for (int i = 0; i < 20; ++i) {
        agent.Learn(IncomingBall(0.0f), ShotTo(i % 2 ? 3.5f : -3.5f, 10.0f));
    }
    int toTheRight = 0;
    for (int i = 0; i < 200; ++i) {
        float x = agent.Decide(IncomingBall(0.0f))->target.x;
        // The mean of both shots would be x = 0, which is 3.5 away from either and fails here.
        ASSERT_THAT(std::fabs(x), FloatNear(3.5f, 0.1f));
        toTheRight += x > 0.0f;
    }
    // He played each side ten times, so about 100 of 200 are expected.
    EXPECT_THAT(toTheRight, AllOf(Ge(60), Le(140)));
}

/// Asked again when the ball has come half way, it must not fall back to what he does mostly: then it would never miss.
TEST(LearningAgent, DoesWhatHeRarelyDoesAsOftenAsHe)
{
    Pupil agent;
    Frame later = IncomingBall(0.0f);
    later.ball.z = -3.0f;
    for (int i = 0; i < 200; ++i) {
        // Every fifth lesson, 40 of 200, goes into the net. Both moments of one rally get the same
        // shot.
        Action shot = i % 5 ? ShotTo(3.5f, 10.0f) : ShotTo(-2.0f, -5.0f); // into the net
        agent.Learn(IncomingBall(0.0f), shot);
        agent.Learn(later, shot);
    }
    int missed = 0;
    for (int i = 0; i < 500; ++i) {
        Reset(agent.id);
        agent.Decide(IncomingBall(0.0f));
        // Only the second answer is counted. At one in five, about 100 of 500 should miss, with a
        // usual spread of about 9, so the bounds leave nearly four times that on each side.
        missed += agent.Decide(later)->target.z < 0.0f;
    }
    EXPECT_THAT(missed, AllOf(Ge(65), Le(135)));
}

TEST(LearningAgent, HasSeenHimMissOnceAndServesInAllTheSame)
{
    Pupil agent;
    Action serve = ShotTo(-1.7f, -5.0f, ShotKind::Serve);
    serve.isSecondServe = true;
    // The only lesson is a fault, so plain copying would miss all 200 times; fewer than a quarter
    // may.
    agent.Learn(ServeStand(0, true), serve);
    int missed = 0;
    for (int i = 0; i < 200; ++i) {
        Reset(agent.id);
        missed += agent.Decide(ServeStand(0, true))->target.z < 0.0f;
    }
    EXPECT_LT(missed, 50);
}

TEST(LearningAgent, IsSeldomLateOnceItHasWatchedMuch)
{
    auto lateAfter = [](int lessons) {
        Pupil agent;
        Action shot = ShotTo(3.0f, 10.0f);
        shot.timing = Action::Perfect;
        for (int i = 0; i < lessons; ++i) {
            agent.Learn(IncomingBall(0.0f), shot);
        }
        int late = 0;
        for (int i = 0; i < 500; ++i) {
            Reset(agent.id);
            // Asked one metre beside the lessons, all of which were perfectly timed, so lateness
            // can't be copied from them.
            late += agent.Decide(IncomingBall(1.0f))->timing == Action::Late;
        }
        return late;
    };
    int atFirst = lateAfter(20);
    EXPECT_GT(atFirst, 50);
    // Two hundred times the lessons must bring lateness below a third. Had it been late 90 times
    // at first, fewer than 30 are allowed now.
    EXPECT_LT(lateAfter(4000), atFirst / 3);
}

TEST(LearningAgent, ServesFromBothSidesAsItSawFromOne)
{
    Pupil agent;
    Action first = ShotTo(-3.8f, 6.0f, ShotKind::Serve);
    first.power = 1.2f;
    Action second = ShotTo(-1.0f, 5.0f, ShotKind::Serve);
    second.isSecondServe = true;
    for (int i = 0; i < 5; ++i) {
        // Taught only at stand 0. Stand 2 lies on the same side and gives the same x, while stand
        // 3 lies on the other and gives it with the sign changed.
        agent.Learn(ServeStand(0), first);
        agent.Learn(ServeStand(0, true), second);
    }
    EXPECT_THAT(agent.Decide(ServeStand(2))->target.x, FloatNear(-3.8f, 0.02f));
    EXPECT_THAT(agent.Decide(ServeStand(3))->target.x, FloatNear(3.8f, 0.02f));
    EXPECT_THAT(agent.Decide(ServeStand(3, true))->target.x, FloatNear(1.0f, 0.02f));

    // Asked once more when the serve is due, it stays with it.
    Action decided = *agent.Decide(ServeStand(1));
    SetAllowMoveOnServeMode(agent.id, false);
    Action due = *agent.Decide(ServeStand(1));
    EXPECT_TRUE(due.IsServe());
    // Compared without a tolerance: a newly drawn serve could differ a little, the one decided
    // before can't.
    EXPECT_EQ(due.target.x, decided.target.x);
}

TEST(LearningAgent, PlaysSoundTennisWhereItKnowsNothing)
{
    Pupil agent;
    int missed = 0;
    for (int i = 0; i < 100; ++i) {
        Action serve = *agent.Decide(ServeStand(i, i % 3 == 0));
        EXPECT_TRUE(serve.IsServe());
        // Even stands must serve to negative x, odd ones to positive x.
        EXPECT_EQ(serve.target.x < 0.0f, i % 2 == 0) << "the box lies across";
        // The service line is 6.4 m from the net, so a longer serve would be out.
        EXPECT_LT(serve.target.z, 6.4f);

        Action shot = *agent.Decide(IncomingBall(2.0f, -3.0f, i % 2 ? 12.0f : 5.0f));
        // Half the width of a singles court is a little over 4.11 m.
        EXPECT_LT(std::fabs(shot.target.x), 4.11f);
        bool isInNet = shot.target.z < 0.0f;
        missed += isInNet;
        // A shot may end in the net, which counts as a miss, but otherwise it must land deep and
        // before the baseline at about 11.9 m.
        EXPECT_TRUE(isInNet || (shot.target.z >= 5.0f && shot.target.z <= 11.8f)) << shot.target.z;
    }
    EXPECT_LT(missed, 20);
    EXPECT_EQ(agent.Source(), "Auto");
    Frame recovery = IncomingBall(4.0f);
    recovery.own.state = PlayState::Recovers;
    Action move = *agent.Decide(recovery);
    EXPECT_FALSE(move.isShot);
    // Its own half has negative z, so this is a place around its own baseline.
    EXPECT_THAT(move.target.z, AllOf(Ge(-14.0f), Le(-11.0f)));
}

TEST(LearningAgent, FollowsAPersonWhoHasChanged)
{
    Pupil agent;
    EnableGraphAge(agent.id, true);
    for (int i = 0; i < 3000; ++i) {
        // The first 1800 lessons go left and the last 1200 right. By number alone the right would
        // get about 40 of 100 answers, yet more than 75 are asked for.
        agent.Learn(IncomingBall(0.01f * static_cast<float>(i % 100)), ShotTo(i < 1800 ? -3.0f : 3.0f, 10.0f));
    }
    int likeNow = 0;
    for (int i = 0; i < 100; ++i) {
        likeNow += agent.Decide(IncomingBall(0.5f))->target.x > 0.0f;
    }
    EXPECT_GT(likeNow, 75);
}

TEST(LearningAgent, PrefersWhatHasWonPoints)
{
    Pupil agent;
    for (int i = 0; i < 40; ++i) {
        bool isWinner = i % 2 == 0;
        agent.Learn(IncomingBall(0.0f), ShotTo(isWinner ? 3.0f : -3.0f, 10.0f));
        // Gives 1:0, 1:1, 2:1, 2:2 and so on: the bottom player, who is the pupil, wins each even
        // point and loses each odd one. So the shot to the right always won and the one to the
        // left always lost.
        OnScoreChanged(agent.id, (i + 2) / 2, (i + 1) / 2, false);
        Reset(agent.id);
    }
    EnableRL(agent.id, true);
    int winners = 0;
    for (int i = 0; i < 200; ++i) {
        bool isWinner = agent.Decide(IncomingBall(0.0f))->target.x > 0.0f;
        winners += isWinner;
        EXPECT_EQ(GetLastActionWeight(agent.id) > 0, isWinner);
    }
    // He played both equally often, so without the wish to win about 100 would be expected.
    EXPECT_GT(winners, 160);
    // All 40 lessons were taught and all 40 had their end told: the high half counts the first,
    // the low half the second.
    EXPECT_EQ(GetKnowledgeActionsCount2(agent.id), uint64_t(40) << 32 | 40);
}

// Knowledge.

TEST(LearningAgent, KnowledgeFromAFileGivesTheSameAnswers)
{
    Pupil taught;
    for (int i = 0; i < 300; ++i) {
        float x = static_cast<float>(i % 60) * 0.1f - 3.0f;
        taught.Learn(IncomingBall(x, -x), ShotTo(x, 6.0f + static_cast<float>(i % 5)));
    }
    // Ends the point, so that the second half also has an outcome to carry over.
    OnScoreChanged(taught.id, 1, 0, false);
    Pupil loaded;
    ASSERT_TRUE(SavedKnowledge(taught).LoadInto(loaded)) << LastError();
    EXPECT_EQ(GetKnowledgeActionsCount2(loaded.id), GetKnowledgeActionsCount2(taught.id));
    for (float x = -3.0f; x < 3.0f; x += 0.17f) {
        // Exact equality holds only if both agents get the same questions in the same order, since
        // each answer may use up random numbers.
        EXPECT_EQ(taught.Decide(IncomingBall(x))->target.x, loaded.Decide(IncomingBall(x))->target.x);
    }
}

TEST(LearningAgent, DamagedKnowledgeIsRefusedAndReplacesNothing)
{
    Pupil agent;
    agent.Learn(IncomingBall(0.0f), ShotTo(3.0f, 10.0f));
    // Taken one lesson before the good one, so its second half belongs to a first half of another
    // age.
    SavedKnowledge younger(agent);
    agent.Learn(IncomingBall(1.0f), ShotTo(3.0f, 10.0f));
    const SavedKnowledge good(agent);
    const uint64_t known = GetKnowledgeActionsCount2(agent.id);

    struct Case
    {
        const char* error;
        std::function<void(SavedKnowledge&)> damage;
    };
    const Case cases[] = {
        {"The primary half is no knowledge, or of another version", [](SavedKnowledge& it) { it.primary.clear(); }},
        {"The primary half is no knowledge, or of another version",
         [](SavedKnowledge& it) { std::swap(it.primary, it.secondary); }},
        {"The primary half is not complete", [](SavedKnowledge& it) { it.primary.pop_back(); }},
        {"The primary half is damaged", [](SavedKnowledge& it) { it.primary.back() ^= 1; }},
        {"The secondary half is no knowledge, or not complete", [](SavedKnowledge& it) { it.secondary.resize(17); }},
        {"The secondary half is damaged", [](SavedKnowledge& it) { it.secondary.back() ^= 1; }},
        {"The two halves don't belong together",
         [&](SavedKnowledge& it) {
             // Its own check sum comes along, so the half is whole in itself and only the link
             // between the halves can give it away.
             it.secondary = younger.secondary;
             it.secondaryCheck = younger.secondaryCheck;
         }},
    };
    for (const Case& c : cases) {
        SavedKnowledge damaged = good;
        c.damage(damaged);
        EXPECT_FALSE(damaged.LoadInto(agent)) << c.error;
        EXPECT_EQ(LastError(), c.error);
        // Each refused load must leave both lessons in place, which also lets the next case start
        // from the same state.
        EXPECT_EQ(GetKnowledgeActionsCount2(agent.id), known);
    }
    SavedKnowledge builtIn = good;
    builtIn.secondary.clear();
    builtIn.primaryCheck = builtIn.secondaryCheck = 0;
    EXPECT_TRUE(builtIn.LoadInto(agent)) << LastError();
}

TEST(LearningAgent, ForgetsBeforeItOutgrowsItsFileAndCountsOn)
{
    Pupil agent;
    constexpr uint32_t lessons = 50000;
    for (uint32_t i = 0; i < lessons; ++i) {
        // 997 and 89 share no factor, so a pair of places comes again only after 88,733 lessons
        // and none repeats within 50,000.
        float x = static_cast<float>(i % 997) * 0.006f - 3.0f;
        Frame frame = IncomingBall(x, static_cast<float>(i % 89) * 0.06f - 2.5f);
        frame.own.state = i % 2 ? PlayState::PreparesShot : PlayState::Recovers;
        agent.Learn(frame, i % 2 ? ShotTo(-x, 9.0f) : Action{.target = {x / 2.0f, -12.0f}});
    }
    uint64_t sizes = GetKnowledgeSize2(agent.id);
    // Adds the high half, the primary size, to the low half, the secondary size.
    EXPECT_LT((sizes >> 32) + static_cast<uint32_t>(sizes), 300u * 1024);
    EXPECT_EQ(GetKnowledgeActionsCount2(agent.id) >> 32, lessons);
}

// The boundary.

TEST(LearningAgent, TakesAnythingAndAllocatesNothingInAStep)
{
    Pupil agent;
    std::array<uint8_t, 1024> answer;
    FrameBytes noise;
    std::fill(noise.begin(), noise.end(), 0xff);
    EXPECT_EQ(GetAction(agent.id, noise.data(), noise.size(), answer.data(), 0), 0u);
    EXPECT_EQ(LastError(), "The frame can't be read");
    EXPECT_EQ(GetAction(0, noise.data(), noise.size(), answer.data(), 0), 0u);
    EXPECT_EQ(LearnAction(agent.id, noise.data(), noise.size(), noise.data(), noise.size(), "@", 0), 0u);
    // The frame asks for a shot, and an action without one does not belong to it.
    EXPECT_FALSE(agent.Learn(IncomingBall(0.0f), Action())) << "nobody moves instead of hitting";
    EXPECT_EQ(CreateAgent("Umpire", "x=1"), 0u);
    DestroyAgent(0);
    Reset(0);
    EXPECT_EQ(GetKnowledgeSize2(0), 0u);
    EXPECT_EQ(GetAgentParameter(agent.id, "UseForcedServes"), 1u);

    SetLoggingState(agent.id, 1);
    agent.Decide(IncomingBall(0.0f)); // tables are made at the first use
    // Counted after the first decision and with logging on, so the loop also covers the writing of
    // logs.
    size_t before = AllocationCount();
    for (int i = 0; i < 200; ++i) {
        agent.Learn(IncomingBall(0.0f), ShotTo(3.0f, 10.0f));
        agent.Decide(IncomingBall(0.0f));
        OnScoreChanged(agent.id, i, 0, false);
        Reset(agent.id);
    }
    EXPECT_EQ(AllocationCount(), before);
    // Shows that the log was really written while allocations were counted.
    EXPECT_GT(GetDmrLogSize(agent.id), 0u);
}

} // namespace
} // namespace Orvanne::Learning
