/*
 * Checks where, when and how characters meet the ball, from single answers up to whole rallies. A
 * survey of seeded random shots tests the choices by themselves and in bulk. Rally then lets two
 * characters play on, records the last hit and the plans as they are announced, and gives the
 * later tests a known point to start from. Those tests count fixed steps from a hit, because
 * planning, changing a shot and following another device all depend on the step at which something
 * arrives.
 */
#include "game/match/adjustment/CharacterAutoAdjustment.h"

#include "engine/testing/TestWorld.h"
#include "game/match/adjustment/IAdjustmentExchange.h"
#include "game/match/adjustment/testing/AdjustmentSurvey.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/characters/SetHitPointEventArgs.h"
#include "game/match/characters/StrikeHitParameters.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using enum PlayerCourtSides;
using Answer = AdjustmentSurvey::Answer;

TEST(CharacterAutoAdjustment, MeetsWhatIsInReachAsTennisPlayersDo)
{
    TestWorld world;
    AdjustmentSurvey survey(1, 50);
    constexpr int count = 1000;
    int hits = 0;
    int farOff = 0;
    for (int i = 0; i < count; ++i) {
        Answer answer = survey.Receive();
        const AdjustmentPoint& point = answer.Point;
        SCOPED_TRACE(std::to_string(i) + ", " + EnumName(answer.Incoming) + " to " + EnumName(answer.Side) + ": " +
                     point.ToString());
        // What is planned as a hit must be one, and the other way round. A miss is fine as long as
        // it was foreseen, and the share of misses is limited at the end.
        ASSERT_EQ(answer.IsHit, answer.IsPlanned);
        ASSERT_FALSE(answer.IsOverlooked);
        if (!answer.IsHit) {
            continue;
        }
        ++hits;
        farOff += answer.RacketDistance > 0.8f;

        using enum AdjustmentShotTypes;
        AdjustmentShotTypes shot = point.AdjustmentShotType;
        bool isOverHead = shot == Smash || shot == Overhead || shot == AdjustmentSmash || shot == AdjustmentOverhead;
        // The top player faces the other way, so his right is the smaller x. With the character at
        // x = 1 and the ball at 1.7, the bottom player needs a forehand and the top player a
        // backhand.
        bool isRight = (point.BallReturnPos.x > point.CharacterPos.x) == IsBottom(answer.Side);
        if (shot != Smash && shot != ReverseForehand &&
            shot != Shot_BetweenTheLegs) { // the feet of those end elsewhere
            EXPECT_EQ(isRight, point.HandType == ShotHandTypes::Forehand);
        }
        EXPECT_TRUE(!isOverHead || (answer.IsBeforeBounce && point.BallReturnPos.y > 1.9f));
        EXPECT_TRUE(!AutoAdjustmentUtils::IsQuickVolleyAdjustmentShotType(shot) ||
                    (answer.IsBeforeBounce && std::fabs(point.BallReturnPos.z) < 9.0f));
        EXPECT_TRUE(point.TimeSpanType != AdjustmentTimeSpanTypes::Barely || point.ExtraTime < 0.5f)
            << "nobody stretches who has time";
        if (!AutoAdjustmentUtils::IsTwoStateShotType(shot)) {
            // From the feet to the ball, turned so that forward is positive for both sides. A top
            // player at z = 12 who meets the ball at 11.5 reaches 0.5 forward, and the contact
            // point of the shot's animation must agree within 0.1.
            Vector3 way = point.BallReturnPos - point.CharacterPos;
            MovementState state = AutoAdjustmentUtils::GetShotMovementState(shot, point.HandType);
            EXPECT_NEAR(IsTop(answer.Side) ? -way.z : way.z, AnimationCustomTables::GetShotContact(state).z, 0.1f)
                << "the ball is met where the shot takes the racket";
        }
    }
    // Of 1000 balls at least 851 must be hit, and at most 49 may be met with the racket more than
    // 0.8 away.
    EXPECT_GT(hits, count * 0.85);
    EXPECT_LT(farOff, count * 0.05);
}

TEST(CharacterAutoAdjustment, EqualSeedsGiveEqualChoices)
{
    auto choose = [](int seed) {
        // A new world for each run, so that nothing but the seed can make a difference.
        TestWorld world;
        AdjustmentSurvey survey(seed, 50);
        std::string choices;
        for (int i = 0; i < 50; ++i) {
            choices += survey.Receive().Point.ToString();
        }
        return choices;
    };
    std::string first = choose(7);
    EXPECT_EQ(choose(7), first);
    // Without this, a survey that ignored its seed would pass.
    EXPECT_NE(choose(8), first);
}

/// Both characters run to the ball and hit it to the middle of the other half.
class Rally : public TestMatch
{
public:
    Rally() : TestMatch(1, MatchTypes::Friendly, true) {}

    /// Until the server's opponent has played a ball back, and the server that one.
    void PlayTo(PlayerCourtSides side)
    {
        Serve();
        // Two hits at least, then on until the last one came from the other side, so that the
        // given side is next to answer. A failed assertion leaves this method but not the test
        // that called it.
        for (int i = 0; i < 2 || lastHit.ShotFromSide == side; ++i) {
            ASSERT_TRUE(StepsUntilHit());
        }
        // The answer to the last hit is announced two steps after it, so it will be the first plan
        // counted.
        plans.clear();
    }

    HitBallEventArgs lastHit;
    /// As they were carried out.
    std::vector<AutoAdjustmentEventArgs> plans;

private:
    // Declared after the fields that the handlers write to, so the subscriptions end before those
    // fields are destroyed.
    Subscription _hits = CharacterGameBehaviour::HitBall_E.Add([this](HitBallEventArgs& args) { lastHit = args; });
    Subscription _plans = CharacterAutoAdjustment::AutoAdjustment_E.Add([this](const AutoAdjustmentEventArgs& plan) {
        plans.push_back(plan);
        // Each side aims across the net as soon as its plan is known, and ShotTypes::None
        // expresses no wish for a shot.
        Vector3 middle{0.0f, 0.0f, IsBottom(plan.CourtSide) ? 8.0f : -8.0f};
        On(plan.CourtSide).GameBehaviour().SetNextHitPoint(std::make_shared<ShotPoint>(middle, ShotTypes::None));
    });
};

/// Replays and the opponent's device count on it.
TEST(CharacterAutoAdjustment, RunsThreeStepsAfterAHitAndStrikesFourBeforeTheMeeting)
{
    Rally match;
    auto now = [] { return std::lround(Time::FixedNow() / Time::FixedDeltaTime()); };
    long hit = 0;
    long nextHit = 0;
    int runs = 0;
    Subscription hits = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) {
        // The first hit has no forecast and is compared with itself. Later ones must fall on the
        // very step that the last plan foretold.
        EXPECT_EQ(now(), nextHit ? nextHit : now());
        hit = now();
    });
    Subscription told = CharacterAutoAdjustment::AutoAdjustment_E.Add([&](const AutoAdjustmentEventArgs& plan) {
        EXPECT_EQ(now() - hit, 2);
        float time = plan.AdjustmentParametrs->AdjustmentPoint->BallTimeToReachReturnPoint_Pure;
        // Rounded up to whole steps: with steps of 0.02 seconds, a meeting after 1.01 seconds is
        // due at step 51.
        nextHit = hit + std::lround(std::ceil(time / Time::FixedDeltaTime()));
    });
    Subscription moves = CharacterMotion::SetMovePoint_E.Add([&](const SetMovePointEventArgs& args) {
        if (args.IsExecuted && args.IsAutoadjustment) {
            EXPECT_EQ(now() - hit, 3);
            V2_PhysicsBallMotionModelStrikeParams flight = *match.TheBall()->Parametrs();
            // Three steps after the hit, the ball is already where its path puts it after four,
            // scaled by its speed modifier.
            float clock = 4 * Time::FixedDeltaTime() * flight.SyntheticBallSpeedModifier;
            EXPECT_LT(Distance(match.TheBall()->Position(), flight.trajectory.evaluate(clock).position), 0.01f);
            ++runs;
        }
    });
    match.Serve();
    for (int i = 0; i < 4; ++i) {
        ASSERT_TRUE(match.StepsUntilHit());
    }
    // The run that answers the fourth hit would begin three steps later, when the test is over.
    EXPECT_EQ(runs, 4);
}

/// A slice or a lob is met elsewhere: once for each ball, and only in time, the player may still run there.
TEST(CharacterAutoAdjustment, PlansAnewWhenThePlayerChangesHisShot)
{
    struct Case
    {
        ShotTypes wish;
        int stepsAfterHit;
        AdjustmentShotTypes played;
        // 2 stands for the first plan and its replacement, 1 for the first plan alone.
        size_t plans;
        bool isStrokeSliced;
    };
    for (const Case& c : {
             // After 4 steps the first run, begun at step 3, has just started. After 70 it is too
             // late for another place, so the topspin stays and is sliced.
             Case{ShotTypes::Slice, 4, AdjustmentShotTypes::BackhandSliceWithSteps, 2, false},
             {ShotTypes::Lob, 4, AdjustmentShotTypes::Lob, 2, false},
             {ShotTypes::TopSpin, 4, AdjustmentShotTypes::Topspin, 1, false},
             {ShotTypes::Slice, 70, AdjustmentShotTypes::Topspin, 1, true},
         }) {
        SCOPED_TRACE(EnumName(c.wish) + " after " + std::to_string(c.stepsAfterHit));
        Rally match;
        match.PlayTo(BottomPlayer);
        // Done before the plan for this ball is calculated, so all cases start from the same
        // place.
        match.Player().AnimatedMovementSystem().StopAndSetPosition({3.75f, 0.0f, -12.0f}, true);
        match.Steps(c.stepsAfterHit);
        // The wish is sent twice, and the second must change nothing: a third plan would show that
        // the chance was not spent.
        for (int i = 0; i < 2; ++i) {
            SetHitPointEventArgs args;
            args.ShotSourceCourtSide = BottomPlayer;
            args.ShotType = c.wish;
            // Set before the event is raised, because Replan does not hand the chosen type to its
            // calculation.
            match.Player().GameBehaviour().SetNextHitPoint(
                std::make_shared<ShotPoint>(Vector3{0.0f, 0.0f, 8.0f}, c.wish));
            CharacterCommander::ChangeShotType_E.Invoke(args);
            match.Steps(3);
        }
        EXPECT_EQ(match.plans.size(), c.plans);
        EXPECT_EQ(match.TheBall()->AdjustmentParameters()->AdjustmentPoint->AdjustmentShotType, c.played);
        EXPECT_EQ(match.Player().AnimatedMovementSystem().IsSliced(), c.isStrokeSliced);
        EXPECT_TRUE(match.StepsUntilHit());
    }
}

struct Connection final : IAdjustmentExchange
{
    bool IsLatestRttOverLimitForAdjustment() const override { return isSlow; }
    // Notes the request and stops nothing. The test itself ends the pause once the word is there.
    void PauseUntilAdjustment(const char*) override { isPaused = true; }
    bool IsPaused() const override { return isPaused; }

    bool isSlow = false;
    bool isPaused = false;
};

/// It plays him, and its word counts: here he does the same, or what comes next to it.
TEST(CharacterAutoAdjustment, FollowsTheOpponentsDevice)
{
    struct Case
    {
        const char* name;
        bool isSlow;
        /// Metres between the word and the guess.
        float away;
        bool isReachable;
        int stepsUntilWord;
        size_t plansBefore;
        size_t plansAfter;
        bool isPaused;
        bool isReturned;
        /// Metres between the ball and where he says that he has hit it.
        float hitAside = 0.0f;
    };
    for (const Case& c : {
             // The second and third cases lie on either side of the 0.4 within which a guess is
             // kept: 0.3 leaves one plan, 1.5 brings a second. In the last, 90 steps outlast the
             // wait, so a pause is requested.
             Case{"he waits for the word", false, 0.0f, true, 10, 0, 1, false, true},
             {"he runs before it comes", true, 0.3f, true, 10, 1, 1, false, true},
             {"he has run to the wrong place", true, 1.5f, true, 10, 1, 2, false, true},
             {"he misses there, so he misses here", false, 0.0f, false, 10, 0, 1, false, false},
             {"he says that he has hit it where it never was", false, 0.0f, true, 10, 0, 1, false, false, 3.0f},
             {"the ball is there before the word", false, 0.0f, true, 90, 0, 1, true, false},
         }) {
        SCOPED_TRACE(c.name);
        Rally match;
        match.PlayTo(TopPlayer);
        auto connection = std::make_shared<Connection>();
        connection->isSlow = c.isSlow;
        IAdjustmentExchange::SetCurrent(connection);
        match.Judge().CurrentOrPreviousMatch()->IsNetworked = true;
        CharacterAutoAdjustment& opponent = *match.Opponent().Object().Get<CharacterAutoAdjustment>();
        opponent.IsNetAgent = true;
        // Asked for directly, before any step is taken, to have a place from which the word can be
        // set a known distance away. The point is copied, as the plan is not kept.
        AdjustmentPoint guess = *opponent.AutoAdjustment(match.lastHit)->AdjustmentParametrs->AdjustmentPoint;

        match.Steps(c.stepsUntilWord);
        EXPECT_EQ(match.plans.size(), c.plansBefore);
        EXPECT_EQ(connection->isPaused, c.isPaused);
        RemoteAdjustmentParams word;
        word.BallReturnPos = guess.BallReturnPos + Vector3::Forward() * c.away;
        // Out of reach and without a shot: the pair that ForcedAutoAdjustment takes for a miss.
        word.ShotType = c.isReachable ? guess.AdjustmentShotType : AdjustmentShotTypes::None;
        word.IsReachable = c.isReachable;
        opponent.ReceiveRemoteAdjustment(word);
        // After the word, not before: FollowRemotePlayer looks for it as soon as the pause ends,
        // and would give up without it.
        connection->isPaused = false;
        match.Steps(8);
        // Stops the case here if there is no plan, since the next line reads the last one.
        ASSERT_EQ(match.plans.size(), c.plansAfter);
        // A guess kept at 0.3 passes, but one left at 1.5 would not, so the third case needs the
        // new plan.
        EXPECT_LT(Distance(match.plans.back().AdjustmentParametrs->BallPosAtReturnPoint, word.BallReturnPos), 1.0f);
        if (c.isReturned || c.hitAside > 0.0f) {
            auto hit = std::make_shared<HitInfo>();
            // Three metres aside, the reported hit must not return the ball, though the character
            // ran to the right place.
            hit->StartPos = word.BallReturnPos + Vector3::Right() * c.hitAside;
            hit->ShotFromCourtSide = TopPlayer;
            hit->Character = match.Opponent();
            hit->Power = 1.0f;
            hit->AimAt({0.0f, 0.0f, -8.0f});
            match.Opponent().GameBehaviour().FollowRemoteHit(
                std::make_shared<StrikeHitParameters>(std::move(hit), false));
        }
        EXPECT_EQ(match.StepsUntilHit(), c.isReturned);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
