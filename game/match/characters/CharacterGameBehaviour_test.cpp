#include "game/match/characters/CharacterGameBehaviour.h"

#include "game/match/ball/Area.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using enum PlayerCourtSides;

/// All hits of a match, as they were told.
class Hits
{
public:
    const HitBallEventArgs& operator[](size_t index) const { return _hits.at(index); }
    size_t Count() const { return _hits.size(); }

private:
    std::vector<HitBallEventArgs> _hits;
    Subscription _subscription =
        CharacterGameBehaviour::HitBall_E.Add([this](HitBallEventArgs& args) { _hits.push_back(args); });
};

TEST(CharacterGameBehaviour, ServesAndRallies)
{
    TestMatch match;
    Hits hits;
    const HitBallEventArgs* announced = nullptr;
    Subscription before = CharacterGameBehaviour::PreHitBall_E.Add([&](HitBallEventArgs& args) {
        announced = &args;
        args.IsReceivingCharacterSetRecovery = true;
    });
    std::string states;
    Subscription changes = CharacterGameBehaviour::GameStateUpdate_E.Add([&](const GameStateUpdateEventArgs& args) {
        if (IsTop(args.CourtSide)) {
            states += EnumName(args.NewGameState) + " ";
        }
    });

    ASSERT_EQ(match.Serve(), BottomPlayer);
    EXPECT_TRUE(hits[0].IsServeHit);
    EXPECT_EQ(hits[0].ShotFromSide, BottomPlayer);
    EXPECT_EQ(hits[0].ShotType, ShotTypes::Serve);
    EXPECT_TRUE(hits[0].IsReceivingCharacterSetRecovery) << "listeners of both events share the arguments";
    EXPECT_FLOAT_EQ(hits[0].StartPos.y, BallMotion::SERVE_START_HEIGHT);
    EXPECT_EQ(hits[0].HitInfo->Character, &match.Player());
    EXPECT_EQ(hits[0].ShotPoint->State, ShotPointState::Executed);
    EXPECT_TRUE(match.Judge().IsBallPosInTargetArea(hits[0].TargetPos, BottomPlayer, true)) << "a perfect swipe is in";

    match.Return(TopPlayer, {-2.0f, 0.0f, -9.0f});
    match.Opponent().GameBehaviour().OnShotEnd();
    match.Return(BottomPlayer, {2.0f, 0.0f, 9.0f});
    ASSERT_EQ(hits.Count(), 3u);
    EXPECT_FALSE(hits[1].IsServeHit);
    EXPECT_EQ(hits[1].ShotFromSide, TopPlayer);
    EXPECT_EQ(hits[1].HitInfo->IncomingShotType, ShotTypes::Serve);
    EXPECT_EQ(hits[1].HitInfo->ShotCirclePosition, (Vector3{-2.0f, 0.0f, -9.0f}));
    EXPECT_GT(hits[1].HitInfo->ShotDirectionChangeAmount, 0.8f) << "it goes back where it came from";
    EXPECT_EQ(hits[2].HitInfo->IncomingShotType, ShotTypes::None);
    EXPECT_EQ(states, "PrepareReturnServe Shot RecoveryMovement PrepareReturnShot ");
    EXPECT_EQ(match.Opponent().GameBehaviour().ExecutedShotPoint(), nullptr) << "the ball has come back";
}

TEST(CharacterGameBehaviour, EqualSeedsGiveEqualHits)
{
    auto play = [](int32_t seed) {
        TestMatch match(seed);
        Hits hits;
        PlayerCourtSides side = match.Serve();
        for (int i = 0; i < 3; ++i) {
            side = Invert(side);
            match.Return(side, {1.0f, 0.0f, IsTop(side) ? -8.0f : 8.0f});
        }
        std::vector<float> numbers;
        for (size_t i = 0; i < hits.Count(); ++i) {
            const HitInfo& hit = *hits[i].HitInfo;
            numbers.insert(numbers.end(),
                           {hit.StartPos.x, hit.StartPos.z, hit.TargetPos.x, hit.TargetPos.z, hit.NormalRandomValue,
                            hit.Power, hit.ClampedSpeed, static_cast<float>(hit.RandomGeneratorIteration)});
        }
        return numbers;
    };
    std::vector<float> first = play(7);
    ASSERT_EQ(first.size(), 4u * 8u);
    EXPECT_EQ(play(7), first);
    EXPECT_NE(play(8), first);
}

TEST(CharacterGameBehaviour, ChangesAShotIntoOneThatCanBePlayed)
{
    TestMatch match;
    match.Serve();
    match.MeetBall(TopPlayer);
    CharacterGameBehaviour& behaviour = match.Opponent().GameBehaviour();

    using enum ShotTypes;
    constexpr TimingState Good = TimingState::Good;
    constexpr TimingState Perfect = TimingState::Perfect;
    using Shot = AdjustmentShotTypes;
    using Span = AdjustmentTimeSpanTypes;
    struct Case
    {
        ShotTypes planned;
        Shot shot;
        Span span;
        ShotTypes played;
        TimingState timing;
    };
    const Case cases[] = {
        {None, Shot::Topspin, Span::Perfect, None, Perfect},
        {None, Shot::Topspin, Span::Barely, Difficult, Perfect},
        {Slice, Shot::Topspin, Span::Barely, Difficult, Good},
        {None, Shot::DifficultStretchVolley, Span::Barely, DifficultStretchVolley, Perfect},
        {None, Shot::HalfVolley, Span::Perfect, Volley, Perfect},
        {Slice, Shot::HalfVolley, Span::Perfect, Slice, Perfect},
        {Slice, Shot::LowVolley, Span::Perfect, QuickVolley, Good},
        {Lob, Shot::LowVolley, Span::Barely, Lob, Perfect},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(EnumName(c.planned) + " " + EnumName(c.shot) + " " + EnumName(c.span));
        auto point = std::make_shared<ShotPoint>(Vector3{0.0f, 0.0f, -8.0f}, c.planned);
        point->ShotPointTiming = Perfect;
        behaviour.SetNextHitPoint(point);
        AdjustmentParametrs plan = *match.TheBall()->AdjustmentParameters();
        plan.AdjustmentPoint = std::make_shared<AdjustmentPoint>(*plan.AdjustmentPoint);
        plan.AdjustmentPoint->AdjustmentShotType = c.shot;
        plan.TimeSpanType = c.span;
        behaviour.OnCharacterAutoAdjustment(plan);
        EXPECT_EQ(point->ShotType, c.played);
        EXPECT_EQ(point->CommanderInputShotType, c.planned);
        EXPECT_EQ(point->ShotPointTiming, c.timing);
    }
}

TEST(CharacterGameBehaviour, OnlyTheComputerPlayerMissesABallThatIsTooFar)
{
    for (PlayerCourtSides side : {TopPlayer, BottomPlayer}) {
        TestMatch match;
        match.Serve();
        if (IsBottom(side)) {
            match.Return(TopPlayer, {0.0f, 0.0f, -8.0f});
        }
        match.MeetBall(side);
        match.On(side).RootTransform().SetPosition(match.On(side).RootTransform().Position() +
                                                   Vector3{3.0f, 0.0f, 0.0f});
        match.On(side).GameBehaviour().SetNextHitPoint(std::make_shared<ShotPoint>(Vector3(), ShotTypes::None));
        EXPECT_EQ(match.StepsUntilHit(), IsBottom(side));
        EXPECT_EQ(match.TakeReports().size(), IsBottom(side) ? 1u : 0u) << "it is noticed, but it counts";
    }
}

TEST(CharacterGameBehaviour, TellsOfABallWithoutAPlannedShot)
{
    TestMatch match;
    int missed = 0;
    Subscription misses = CharacterGameBehaviour::BallMissed.Add([&](Ball&) { ++missed; });
    match.Serve();
    match.MeetBall(TopPlayer);
    EXPECT_FALSE(match.StepsUntilHit());
    EXPECT_EQ(missed, 1);
}

TEST(CharacterGameBehaviour, PerfectShotsAtTheLineMissUnlessTheControlsKeepThemIn)
{
    using Placement = ControlsSettings::TargetPlacementOptions;
    for (Placement placement : {Placement::Unclamped, Placement::ClampPerfectShots}) {
        int out[2] = {};
        for (int seed = 0; seed < 12; ++seed) {
            for (PlayerCourtSides side : {TopPlayer, BottomPlayer}) {
                TestMatch match(seed);
                ControlsSettings::Current().TargetPlacement = placement;
                Hits hits;
                if (match.Serve() == side) {
                    match.Return(Invert(side), {0.0f, 0.0f, IsTop(side) ? 8.0f : -8.0f});
                }
                match.MeetBall(side);
                const Area& half = match.Judge().GetTargetShotArea(side, false);
                auto point = std::make_shared<ShotPoint>(Vector3{half.MaxX(), 0.0f, IsTop(side) ? -8.0f : 8.0f},
                                                         ShotTypes::None);
                point->ShotPointTiming = TimingState::Perfect;
                match.On(side).GameBehaviour().SetNextHitPoint(point);
                ASSERT_TRUE(match.StepsUntilHit());
                out[IsTop(side)] += hits[hits.Count() - 1].TargetPos.x > half.MaxX();
            }
        }
        for (int count : out) {
            EXPECT_EQ(count > 2, placement == Placement::Unclamped) << count;
        }
    }
}

TEST(CharacterGameBehaviour, RunsWhereItIsSentHoweverLongAfterItsShot)
{
    for (int wait : {0, 25, 50}) {
        TestMatch match(1, MatchTypes::Friendly, true);
        PlayerCourtSides receiver = Invert(match.Serve());
        Character& hitter = match.On(receiver);
        hitter.GameBehaviour().SetNextHitPoint(
            std::make_shared<ShotPoint>(Vector3{0.0f, 0.0f, IsTop(receiver) ? -9.0f : 9.0f}, ShotTypes::None));
        ASSERT_TRUE(match.StepsUntilHit());
        match.Steps(wait);
        Vector3 start = hitter.RootTransform().Position();
        Vector3 target = start + Vector3{start.x > 0.0f ? -3.0f : 3.0f, 0.0f, 0.0f};
        hitter.AnimatedMovementSystem().SetMovePoint(target);
        match.Steps(130 - wait);
        EXPECT_LT(Distance(hitter.RootTransform().Position(), target), 0.5f) << wait;
    }
}

TEST(CharacterGameBehaviour, PracticeAndTheOpponentInLessonsHitExactly)
{
    struct Case
    {
        MatchTypes type;
        bool isBottomScattered, isTopScattered;
    };
    for (Case c : {Case{MatchTypes::Friendly, true, true},
                   {MatchTypes::Tutorial, true, false},
                   {MatchTypes::Free, false, false}}) {
        SCOPED_TRACE(EnumName(c.type));
        TestMatch match(1, c.type);
        EXPECT_EQ(match.Player().GameBehaviour().IsUseShotCircle, c.isBottomScattered);
        EXPECT_EQ(match.Opponent().GameBehaviour().IsUseShotCircle, c.isTopScattered);
        match.Judge().InterruptAndEndMatch(false, false);
        EXPECT_TRUE(match.Player().GameBehaviour().IsUseShotCircle);
        EXPECT_TRUE(match.Opponent().GameBehaviour().IsUseShotCircle);
    }
}

TEST(CharacterGameBehaviour, KeepsShotsAwayFromTheNet)
{
    TestMatch match;
    struct Case
    {
        PlayerCourtSides side;
        float target, corrected, correction;
    };
    // A buffer of 1.6 m for somebody who stands 12 m behind the net.
    for (Case c : {Case{BottomPlayer, 3.0f, 3.0f, 0.0f},
                   {BottomPlayer, 1.0f, 1.6f, 0.6f},
                   {BottomPlayer, -1.5f, 1.6f, 3.1f},
                   {TopPlayer, -3.0f, -3.0f, 0.0f},
                   {TopPlayer, -1.0f, -1.6f, 2.6f},
                   {TopPlayer, 1.5f, -1.6f, 0.1f}}) {
        match.On(c.side).RootTransform().SetPosition({0.0f, 0.0f, IsTop(c.side) ? 12.0f : -12.0f});
        float correction;
        EXPECT_FLOAT_EQ(
            match.On(c.side).GameBehaviour().CorrectShotPointWithNetBuffer({0.0f, 0.0f, c.target}, correction).z,
            c.corrected);
        EXPECT_NEAR(correction, c.correction, 1e-5f);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
