#include "engine/testing/TestWorld.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/MatchFilm.h"
#include "game/match/testing/ScriptedMatches.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Orvanne::Kestrune {
namespace {

/// Recordings, replays and matches between two devices live on it.
TEST(MatchWorld, PlaysTheSameMatchAgain)
{
    TestWorld world;
    ScriptedMatches matches;
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(7)));
    uint64_t first = matches.Fingerprint();
    const MatchStatisticsData& statistics = *Grid::JDG()->MatchStatistics();
    auto [lost, won] = std::minmax(statistics.BottomPlayer.Points, statistics.TopPlayer.Points);
    EXPECT_TRUE(won >= 7 && won - lost >= 2 && (won == 7 || won - lost == 2)) << won << ":" << lost;

    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(8)));
    EXPECT_NE(matches.Fingerprint(), first);
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(7)));
    EXPECT_EQ(matches.Fingerprint(), first);
}

/// The plan of a run, the run, the swing, the body that bends for it and the ball's flight must agree, whatever ball
/// comes.
TEST(MatchWorld, RacketsAreSeenToMeetTheBall)
{
    TestWorld world;
    ScriptedMatches matches;
    MatchFilm film;
    std::vector<float> misses;
    Subscription strokes = film.Stroke_E.Add([&](const MatchFilm::Stroke& stroke) { misses.push_back(stroke.miss); });
    for (int seed = 1; seed <= 6; ++seed) {
        ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(seed)));
    }
    std::sort(misses.begin(), misses.end());
    ASSERT_GT(misses.size(), 200u);
    EXPECT_LT(misses[misses.size() / 2], 0.05f);
    EXPECT_LT(misses[misses.size() * 95 / 100], 0.12f) << "the radius of a racket";
}

/// Agents are asked by the state of the game: one that is wrong lets balls pass.
TEST(MatchWorld, NoSwingEndsBeforeItsBall)
{
    TestWorld world;
    ScriptedMatches matches;
    int returns = 0;
    Subscription strikes = CharacterGameBehaviour::StrikePrepared_E.Add([&](const StrikeHitParameters& strike) {
        const Character& hitter = *Grid::JDG()->GetCharacter(strike.HitInfo->ShotFromCourtSide);
        if (strike.HitInfo->ShotType != ShotTypes::Serve) {
            ++returns;
            GameStates state = hitter.GameBehaviour().GameState();
            EXPECT_TRUE(state == GameStates::PrepareReturnShot || state == GameStates::PrepareReturnServe)
                << EnumName(state);
            EXPECT_TRUE(hitter.AnimatedMovementSystem().IsHitAnimation());
        }
    });
    for (int seed = 1; seed <= 4; ++seed) {
        ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(seed)));
    }
    EXPECT_GT(returns, 100);
}

TEST(MatchWorld, EvenTwoWhoNeverMissEndAPoint)
{
    TestWorld world;
    ScriptedMatches matches;
    Subscription start = Judge::MatchStarting.Add([](const MatchStartingEventArgs& args) {
        for (const Ref<Character>& player : {args.BottomCharacter, args.TopCharacter}) {
            player->Object().Get<ScriptedPlayer>()->IsWall = true;
        }
    });
    int longest = 0;
    Subscription goals = Judge::GoalScored.Add(
        [&](const GoalEventArgs& args) { longest = std::max(longest, args.ServeStatistics->ServeBallHitCount); });
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(1)));
    EXPECT_GT(longest, 100) << "tiredness must not end rallies of people";
    EXPECT_LT(longest, 300);
}

/// A picture must never change a match.
TEST(MatchWorld, PlaysTheSameWhetherItIsSeenOrNot)
{
    TestWorld world;
    ScriptedMatches matches;
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(7)));
    uint64_t unseen = matches.Fingerprint();
    MatchFilm film;
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(7)));
    EXPECT_EQ(matches.Fingerprint(), unseen);
}

TEST(MatchWorld, WhoWaitsHopsWhenTheOtherHits)
{
    TestWorld world;
    ScriptedMatches matches;
    PlayerCourtSides hopping = PlayerCourtSides::None;
    float hopped = -1.0f;
    int hops = 0;
    int late = 0;
    Subscription states = AnimatedMovementSystem::AnimationCrossfade_E.Add([&](const AnimationTransition& transition) {
        if (transition.StateNameHash == NameHash("splitStep")) {
            hopping = transition.CourtSide;
            hopped = Time::FixedNow();
            ++hops;
        }
    });
    Subscription hits = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) {
        if (hopping == Invert(args.ShotFromSide)) {
            // Some balls are met a moment later than the swing was made for.
            EXPECT_NEAR(Time::FixedNow() - hopped, 0.25f, 0.2f);
            late += Time::FixedNow() - hopped > 0.35f;
        }
        hopping = PlayerCourtSides::None;
    });
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(5)));
    EXPECT_GT(hops, 10);
    EXPECT_LE(late, hops / 10);
}

TEST(MatchWorld, ServedBallsWereTossed)
{
    TestWorld world;
    ScriptedMatches matches;
    MatchFilm film; // hands are up only where they are seen
    std::optional<Vector3> tossed;
    Subscription frames = Loop::Layout_E.Add([&] {
        const FakeBall* ball = Grid::BM()->CurrentFakeBall();
        tossed = ball ? std::optional(ball->Transform().Position()) : std::nullopt;
    });
    int serves = 0;
    Subscription hits = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) {
        if (args.IsServeHit) {
            ++serves;
            ASSERT_TRUE(tossed);
            EXPECT_LT(Distance(*tossed, args.StartPos), 0.35f) << "there the racket meets it";
        }
    });
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(1)));
    EXPECT_GT(serves, 8);
}

} // namespace
} // namespace Orvanne::Kestrune
