/*
 * Drives the judge through matches and checks what it tells, how it scores and when it goes on. A
 * test starts a match, feeds it hits, bounces, faults or whole points, and moves the clock by hand
 * with World.Advance, so the judge's pauses can be bracketed from both sides. Listeners are added
 * to events of the Judge class, and their subscriptions are kept in locals beside the values they
 * write to. Who serves first is often drawn at random, so many tests describe sides and places
 * relative to the server.
 */
#include "game/match/rules/testing/JudgeTestMatch.h"

#include "engine/math/Random.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/rules/ESportsMatchInfo.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/MatchLog.h"
#include "game/match/rules/MatchObjective.h"
#include "game/match/rules/MatchObjectives.h"
#include "game/match/rules/MatchOffers.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/TournamentMatchInfo.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Orvanne::Kestrune {
namespace {

using enum PlayerCourtSides;

/// Writes down what the judge tells, one word each.
struct EventLog
{
    // Empties the log as it reads it, so each expectation sees just what was told since the last
    // call.
    std::string Take() { return std::exchange(Text, {}); }

    // Declared before Listeners, so it exists before the first handler is added and outlives the
    // last one.
    std::string Text;
    // The handlers write through `this`, so a log has to stay where it was built.
    std::vector<Subscription> Listeners = [this] {
        std::vector<Subscription> listeners;
        // Takes any event, whatever its arguments: `name` turns them into the word, and a space
        // goes before each word but the first.
        auto follow = [&](auto& event, auto name) {
            listeners.push_back(
                event.Add([this, name](const auto&... args) { Text += (Text.empty() ? "" : " ") + name(args...); }));
        };
        auto say = [](std::string word) { return [word](const auto&...) { return word; }; };
        follow(Judge::MatchStarting, say("starting"));
        follow(Judge::MatchStarted, say("started"));
        follow(Judge::NewServeStarted, say("serve"));
        // A goal that belongs to nobody is a fault that cost no point: a first fault reads
        // "fault:None", a ball in the net on the second serve "goal:NetShot".
        follow(Judge::GoalScored, [](const GoalEventArgs& args) {
            return (args.GoalOfPlayer == PlayerCourtSides::None ? "fault:" : "goal:") + EnumName(args.GoalReason);
        });
        follow(Judge::ServeEnd_E, say("serve-end"));
        follow(Judge::BallOnGroundScoreCheck_E, say("ground"));
        follow(Judge::PreGoal_E, say("pre-goal"));
        follow(Judge::MatchEndTransition_e, say("ending"));
        follow(Judge::MatchEnded, say("ended"));
        return listeners;
    }();
};

// GoogleTest builds a new fixture for each test, so no test inherits the judge, world or players
// of another. Loops inside one test do share them and call Start again.
struct JudgeTest : testing::Test, JudgeTestMatch
{
};

// Plays three points as a tiebreak orders them: one serve turn for the first server, then two for
// the other. All three go to `receiver`, so the expected score climbs 1, 2, 3.
TEST_F(JudgeTest, DecidesPointsByTheBallAndTellsInOrder)
{
    EventLog log;
    Start();
    EXPECT_EQ(log.Take(), "starting started serve");
    PlayerCourtSides server = Referee.ServeSide();
    PlayerCourtSides receiver = Invert(server);
    auto score = [&](PlayerCourtSides side) {
        return IsBottom(side) ? Referee.Score().BottomPlayerScore() : Referee.Score().TopPlayerScore();
    };

    // The first fault ends the serve without a point. The verdict is told before the bounce that
    // caused it, so "ground" comes last.
    Fault();
    EXPECT_EQ(log.Take(), "fault:None serve-end ground");
    EXPECT_TRUE(Referee.IsSecondServeNow());
    GoOn();
    EXPECT_EQ(log.Take(), "serve");
    EXPECT_EQ(Referee.ServeSide(), server) << "the second serve is his too";
    // On the second serve the same kind of mistake costs the point. The ball never lands, so no
    // "ground" follows.
    Hit(server, ShotTypes::Serve);
    Net();
    EXPECT_EQ(log.Take(), "goal:NetShot serve-end");
    EXPECT_EQ(score(receiver), 1);
    GoOn();
    log.Take();

    // An ace by the other, who serves two.
    ASSERT_EQ(Referee.ServeSide(), receiver);
    // Serve includes a good first bounce, which is told but decides nothing.
    Serve();
    EXPECT_EQ(log.Take(), "ground");
    // The second bounce, with no hit in between, ends the point for the one who served; as the
    // ball was never touched, it also counts as an ace.
    Ground(ServiceBox() * 2.0f);
    EXPECT_EQ(log.Take(), "goal:SecondBounceOnCourt serve-end ground");
    EXPECT_EQ(score(receiver), 2);
    EXPECT_EQ(Referee.MatchStatistics()->GetStatisticsForSide(receiver).Aces, 1);
    // Bounces, an out and a hit that come after the verdict must neither be told nor score again.
    Ground({});
    Out();
    Hit(server);
    EXPECT_EQ(log.Take(), "") << "the point is over";
    GoOn();
    log.Take();

    // A return that goes out.
    Serve();
    Hit(server);
    // Lands on the half opposite the one who returned it, the top half having positive z, but 5 to
    // the side and so beyond the sideline. The point goes to the other player.
    Ground({5.0f, 0.0f, IsBottom(server) ? 5.0f : -5.0f});
    EXPECT_EQ(log.Take(), "ground goal:BounceOutOfCourt serve-end ground");
    EXPECT_EQ(score(receiver), 3);
}

// The total tells which serve a fault fell on: it stays for a first serve and grows by one for a
// second. Interrupting a rally that followed a second serve brings back a first serve, while
// interrupting before the second serve is struck keeps it a second.
TEST_F(JudgeTest, AnInterruptedRallyLeavesNoFaultBehind)
{
    Start();
    // Sums both sides, so it doesn't matter who is serving.
    auto scoreAfterFault = [&] {
        Fault();
        GoOn();
        return Referee.Score().TotalScore();
    };
    EXPECT_EQ(scoreAfterFault(), 0);
    // This is the second serve, since the fault above used up the first. It is in play when it
    // gets interrupted, so the next fault is a first one again.
    Serve();
    Referee.InterruptServe(1.0f);
    GoOn();
    EXPECT_EQ(scoreAfterFault(), 0);
    Referee.InterruptServe(1.0f);
    GoOn();
    EXPECT_EQ(scoreAfterFault(), 1) << "the second serve was still to come";
}

// Reaching the limit is not enough, a lead of two is needed. With 7 points the score goes to 6-6,
// then 7-6 without an end, then 8-6, which ends it; with 10 it goes 9-9, 10-9, 11-9.
TEST_F(JudgeTest, PlaysEachKindOfMatchToItsEnd)
{
    struct Case
    {
        MatchTypes type;
        int pointsToWin;
    };
    for (auto [type, pointsToWin] : {Case{MatchTypes::League, 7},
                                     {MatchTypes::Quick, 7},
                                     {MatchTypes::Tournament, 10},
                                     {MatchTypes::Training, 7},
                                     {MatchTypes::Friendly, 7},
                                     {MatchTypes::Server, 7}}) {
        // The test sets no limit itself, so the 10 points of a tournament have to come from the
        // match and its rules.
        std::shared_ptr<MatchInfo> match =
            type == MatchTypes::Tournament ? std::make_shared<TournamentMatchInfo>() : std::make_shared<MatchInfo>();
        match->Type = type;
        std::optional<MatchEndEventArgs> end;
        auto listener = Judge::MatchEnded.Add([&](const MatchEndEventArgs& args) { end = args; });
        Start(match);
        for (int point = 0; point < pointsToWin - 1; ++point) {
            Play(BottomPlayer);
            Play(TopPlayer);
        }
        Play(BottomPlayer);
        EXPECT_FALSE(Referee.IsMatchEndTransition());
        Play(BottomPlayer);
        EXPECT_TRUE(Referee.IsMatchEndTransition()) << EnumName(type);
        // The match is decided but not yet over: the end is told between 5.9 and 6.1 seconds after
        // the last point, and only then is the match marked complete.
        World.Advance(5.9);
        EXPECT_FALSE(end);
        World.Advance(0.2);
        ASSERT_TRUE(end) << EnumName(type);
        EXPECT_EQ(end->WinnerSide, BottomPlayer);
        EXPECT_FALSE(end->IsForceStop);
        EXPECT_EQ(end->Score.BottomPlayerScore(), pointsToWin + 1);
        EXPECT_TRUE(match->IsComplete);
        EXPECT_FALSE(Referee.IsMatchPlaying());
        EXPECT_EQ(Referee.OngoingMatchType(), MatchTypes::None);
    }
}

// Checks that games are kept set by set. Two games win a set here and two sets the match, so the
// top player takes it 2-1 after losing the first set.
TEST_F(JudgeTest, KeepsTheFullMatchInItsStatistics)
{
    auto match = std::make_shared<MatchInfo>();
    match->IsTieBreakOnly = false;
    match->SetsCount = 3;
    match->GamesCount = 2;
    Start(match);
    // One letter is one game, won by four points in a row, so no game ever reaches deuce.
    auto games = [&](std::string_view winners) {
        for (char winner : winners) {
            for (int point = 0; point < 4; ++point) {
                Play(winner == 'b' ? BottomPlayer : TopPlayer);
            }
        }
    };
    games("bbtttt"); // 2-0, then lost 0-2 twice
    EXPECT_TRUE(Referee.IsMatchEndTransition());
    // Goes past the end pause to show that the statistics can still be read once the match is
    // over.
    World.Advance(6.1);
    const MatchStatisticsData& statistics = *Referee.MatchStatistics();
    EXPECT_EQ(statistics.BottomPlayer.Games, (std::vector<int32_t>{2, 0, 0}));
    EXPECT_EQ(statistics.TopPlayer.Games, (std::vector<int32_t>{0, 2, 2}));
    EXPECT_EQ(statistics.WinSide(), TopPlayer);
}

// Brackets the pause between two points: the screen goes grey 1.9 to 2.1 seconds after the
// verdict, the serve starts at 2.6 to 2.9, and the fade is over by 3.9. Starting the serve under
// the grey screen hides the change.
TEST_F(JudgeTest, StartsTheNextServeUnderAGreyScreen)
{
    Start();
    int serves = 0;
    int greys = 0;
    auto serve = Judge::NewServeStarted.Add([&](const auto&) { ++serves; });
    auto grey = Judge::ScreenBlackedOutEvent.Add([&] { ++greys; });
    Serve();
    Ground(ServiceBox() * 2.0f);
    // Commands are refused from the verdict until the next serve starts.
    EXPECT_FALSE(Player(BottomPlayer).IsTakingCommands);
    World.Advance(1.9);
    EXPECT_EQ(greys, 0);
    World.Advance(0.2);
    EXPECT_EQ(greys, 1);
    World.Advance(0.5);
    EXPECT_EQ(serves, 0);
    World.Advance(0.3);
    EXPECT_EQ(serves, 1);
    EXPECT_TRUE(Player(BottomPlayer).IsTakingCommands);
    // The serve has begun while the screen is still clearing, so players can already act during
    // the fade.
    EXPECT_TRUE(Referee.IsMatchFadeTransition());
    World.Advance(1.0);
    EXPECT_FALSE(Referee.IsMatchFadeTransition());
    EXPECT_EQ(greys, 1);
}

// An accepted skip brings the serve 0.7 to 0.85 seconds later. The request at 0.5 seconds is too
// early, or the serve would have come by 1.35; the one at 1.35 counts, and the serve is there at
// 2.2, sooner than the 2.6 it takes at least without a skip.
TEST_F(JudgeTest, LetsThePlayerSkipThePauseButNotAtOnceAfterANetShot)
{
    Start();
    int serves = 0;
    auto serve = Judge::NewServeStarted.Add([&](const auto&) { ++serves; });
    Serve();
    // The receiver returns the serve into the net, which gives the reason that holds the skip
    // back.
    Hit(Invert(Referee.ServeSide()));
    Net();
    World.Advance(0.5);
    Referee.InterruptNewServeTransition();
    World.Advance(0.85);
    EXPECT_EQ(serves, 0);
    Referee.InterruptNewServeTransition();
    World.Advance(0.7);
    EXPECT_EQ(serves, 0);
    World.Advance(0.15);
    EXPECT_EQ(serves, 1);
}

// Plays one whole match and keeps the state before each serve, then goes on from every third of
// them in a new match. Each continuation must show the same serves as the whole match did from
// there to its end.
TEST_F(JudgeTest, GoesOnFromTheStateOfAnyServe)
{
    auto match = std::make_shared<MatchInfo>();
    match->IsTieBreakOnly = false;
    match->SetsCount = 3;
    match->GamesCount = 2;
    match->RngSeed = 5;

    struct ServeState
    {
        JudgeFrameFullScore judge;
        ServeCharactersState characters;
        // What a viewer could tell about the serve: side, half of the court, score, games, second
        // serve and announcement. Runs are compared by this text.
        std::string shown;
    };
    std::vector<ServeState> states;
    auto listener = Judge::NewServeStarted.Add([&](const NewServeEventArgs& args) {
        const Score& score = args.Score;
        // The saved states are those from before the serve, while the text describes the serve
        // after it was set up. Continuing from the states must lead to that text again.
        states.push_back({args.BeforeNewServeJudgeState, args.BeforeNewServeCharactersState,
                          EnumName(args.ServeSide) + (Referee.IsServeFromRight() ? " right " : " left ") +
                              score.ToString() + " " + std::to_string(score.GameBottomPlayerScore()) + "-" +
                              std::to_string(score.GameTopPlayerScore()) +
                              (Referee.IsSecondServeNow() ? " second " : " ") + EnumName(args.PreServeAnnouncement)});
    });
    // A fault now and then; the rest is random, but the same from any serve on.
    auto play = [&](size_t from) {
        for (size_t serve = from; !Referee.IsMatchEndTransition(); ++serve) {
            // Seeded anew by the number of the serve, so serve 30 goes the same way whether the
            // match began at 0 or at 30. A generator carried along would depend on where the run
            // started.
            UniformRandom random(static_cast<int32_t>(serve));
            if (random.Range(0, 4) == 0) {
                Fault();
                GoOn();
            } else {
                Play(random.Range(0, 2) ? BottomPlayer : TopPlayer);
            }
        }
    };
    Start(match);
    play(0);
    std::vector<ServeState> whole = std::exchange(states, {});
    // Makes sure the match is long enough for the continuations below to cover faults, games and
    // sets.
    ASSERT_GT(whole.size(), 50u);

    for (size_t from = 0; from < whole.size(); from += 3) {
        // The states go through their binary form, and have to be read in the order they were
        // written. Nothing may be left over, or the two directions disagree about the layout.
        RecordBinaryWriter writer;
        whole[from].judge.Serialize(writer);
        whole[from].characters.Serialize(writer);
        RecordBinaryReader reader(writer.Written());
        JudgeFrameFullScore judge;
        ServeCharactersState characters;
        judge.Deserialize(reader);
        characters.Deserialize(reader);
        ASSERT_EQ(reader.Remaining(), 0u);

        // Each run gets its own copy, so that what happens to it doesn't reach the next run.
        Start(std::make_shared<MatchInfo>(*match));
        // Start tells a serve of its own. It is dropped here, so that states[0] is the serve that
        // NewServeMatch brings back.
        states.clear();
        Referee.NewServeMatch(judge, characters);
        play(from);
        // With 60 serves in all, a run from serve 57 must tell three: 57, 58 and 59.
        ASSERT_EQ(states.size(), whole.size() - from) << "from serve " << from;
        for (size_t serve = 0; serve < states.size(); ++serve) {
            ASSERT_EQ(states[serve].shown, whole[from + serve].shown) << "from serve " << from;
        }
    }
}

// One point is far from winning the tiebreak, so the winner can only come from the score at the
// time limit. Both sides take the lead in turn, to show that neither is favoured.
TEST_F(JudgeTest, ATimedRaceIsWonByItsPointsWhenTimeIsUp)
{
    for (PlayerCourtSides leader : {BottomPlayer, TopPlayer}) {
        auto match = std::make_shared<ESportsMatchInfo>();
        match->TimeLimit = 1.0f;
        match->IsNetworked = true;
        std::optional<MatchEndEventArgs> end;
        auto listener = Judge::MatchEnded.Add([&](const MatchEndEventArgs& args) { end = args; });
        Start(match);
        // Three times the limit passes without ending the match: the clock doesn't run while the
        // match is held.
        World.Advance(3.0);
        EXPECT_TRUE(Referee.IsMatchReadyToPlay()) << "held until both devices are ready, or somebody plays";

        Play(leader);
        // Opens a rally that is never finished, so time runs out in the middle of a point.
        Hit(Referee.ServeSide(), ShotTypes::Serve);
        World.Advance(0.9);
        EXPECT_FALSE(end);
        World.Advance(0.4);
        ASSERT_TRUE(end);
        EXPECT_EQ(end->WinnerSide, leader);
        EXPECT_TRUE(end->IsMatchTimeLimitReached);
        EXPECT_FALSE(end->IsForceStop);
        EXPECT_FALSE(end->Statistics->IsCanceled);
        EXPECT_EQ(end->Statistics->WinSide(), leader) << "with a single point";
    }
}

// Leaving hands the win to the top player although the bottom one leads 1-0. Once the score has
// decided the match, leaving during the end pause changes nothing: 7-0 stays a win and isn't a
// forced stop.
TEST_F(JudgeTest, WhoeverLeavesLoses)
{
    std::optional<MatchEndEventArgs> end;
    auto listener = Judge::MatchEnded.Add([&](const MatchEndEventArgs& args) { end = args; });
    Start();
    Play(BottomPlayer);
    Referee.InterruptAndEndMatch(false, false);
    ASSERT_TRUE(end);
    EXPECT_EQ(end->WinnerSide, TopPlayer);
    EXPECT_TRUE(end->IsForceStop);

    // The same match again, without being prepared: nothing of the last one is left.
    end.reset();
    Referee.StartMatch(std::make_shared<MatchInfo>(), Characters[0], Characters[1]);
    for (int point = 0; point < 7; ++point) {
        Play(BottomPlayer);
    }
    Referee.InterruptAndEndMatch(false, false);
    ASSERT_TRUE(end);
    EXPECT_EQ(end->WinnerSide, BottomPlayer) << "the score had decided it";
    EXPECT_FALSE(end->IsForceStop);
    EXPECT_EQ(end->Score.BottomPlayerScore(), 7);
    // Longer than the end pause that was cut short, so anything still scheduled for it would come
    // due here.
    World.Advance(8.0);
}

// Lets the ball fly by itself instead of reporting bounces by hand, so the judge has to find them
// from the motion.
TEST_F(JudgeTest, JudgesRealFlights)
{
    EventLog log;
    Start();
    PlayerCourtSides server = Referee.ServeSide();
    // Strikes first and tells the hit afterwards, so the ball is already on its way when listeners
    // hear of it. The 1.9 seconds are enough for the verdict, but too short for the next serve to
    // start and add its word.
    auto strike = [&](Vector3 target) {
        auto hit = std::make_shared<HitInfo>();
        hit->ShotFromCourtSide = server;
        hit->ShotType = ShotTypes::Serve;
        hit->HandType = ShotHandTypes::Forehand;
        hit->Power = 1.0f;
        hit->StartPos = Player(server).Place;
        hit->StartPos.y = BallMotion::SERVE_START_HEIGHT;
        hit->ShotCirclePosition = target;
        hit->AimAt(target);
        HitBallEventArgs args;
        args.ShotFromSide = server;
        args.ShotType = ShotTypes::Serve;
        args.HitInfo = hit;
        Balls.Strike(hit, true, true);
        CharacterGameBehaviour::HitBall_E.Invoke(args);
        World.Advance(1.9);
    };
    log.Take();
    // Moves the target 5 deeper, away from the server, which carries the serve beyond the service
    // box.
    strike(ServiceBox() + Vector3::Forward() * (IsBottom(server) ? 5.0f : -5.0f));
    EXPECT_EQ(log.Take(), "fault:None serve-end ground");
    World.Advance(2.0);
    EXPECT_EQ(log.Take(), "serve");
    strike(ServiceBox());
    // Compares just the first 12 characters, "ground goal:", because the reason depends on how the
    // ball really flies on.
    EXPECT_EQ(log.Take().substr(0, 12), "ground goal:");
    EXPECT_EQ(Referee.MatchStatistics()->GetStatisticsForSide(server).Points, 1);
}

// The point is given before the ball lands when two things hold together: the receiver has given
// up, and the ball is far enough behind him, somewhere between 0.4 and 0.6. Each is first tried
// without the other.
TEST_F(JudgeTest, DecidesEarlyWhenTheReceiverCannotReachTheBall)
{
    EventLog log;
    Start();
    PlayerCourtSides server = Referee.ServeSide();
    TestPlayer& receiver = Player(Invert(server));
    // Points from the net to the receiver's half, so the same numbers serve for either server.
    float away = IsBottom(server) ? 1.0f : -1.0f;
    Serve();
    Hit(Invert(server));
    Ground({0.0f, 0.0f, -8.0f * away});
    Hit(server);
    Ball& ball = *Balls.CurrentBall();
    receiver.Place = {0.0f, 0.0f, 6.0f * away};
    receiver.HasGivenUp = true;
    // Puts the ball `behind` metres past the receiver, who stands 6 from the net, lets the world
    // take one step, and returns what was told.
    auto moved = [&](float behind) {
        ball.PlaceAt({0.0f, 1.0f, (6.0f + behind) * away});
        World.Step();
        return log.Take();
    };
    log.Take();
    EXPECT_EQ(moved(0.4f), "");
    receiver.HasGivenUp = false;
    EXPECT_EQ(moved(0.6f), "");
    receiver.HasGivenUp = true;
    // The flight is unknown here: both bounces are expected in the middle, on the net line.
    EXPECT_EQ(moved(0.6f), "ground goal:SecondBounceOnCourt serve-end ground pre-goal");
    // The ball is even farther behind, but the point was already given and must not be told again.
    EXPECT_EQ(moved(1.0f), "");
}

// The two runs differ only in whether the receiver has a shot planned. Without one, a ball he
// could have reached is put down to the missing shot and not to the second bounce.
TEST_F(JudgeTest, TellsASleepingReceiverFromABeatenOne)
{
    for (bool hasPlannedShot : {false, true}) {
        Start();
        PlayerCourtSides server = Referee.ServeSide();
        Player(server).NextShot.reset();
        Player(Invert(server)).NextShot = hasPlannedShot ? std::optional(ShotPoint()) : std::nullopt;
        Serve();
        // Marks the ball as reachable both by bounce and by height, and goes onto the current
        // ball, so Serve has to come first.
        auto plan = std::make_shared<AdjustmentParametrs>();
        plan->AdjustmentPoint = std::make_shared<AdjustmentPoint>();
        plan->AdjustmentPoint->IsReachableByBounce = plan->AdjustmentPoint->IsReachableByHeight = true;
        Balls.CurrentBall()->InitWithAutoadjustment(plan);
        Ground(ServiceBox() * 2.0f);
        EXPECT_EQ(Referee.MatchStatistics()->LastGoalReason,
                  hasPlannedShot ? GoalReasonTypes::SecondBounceOnCourt : GoalReasonTypes::MissingShootPoint);
    }
}

// Only a lesson can be restarted as training. Without a match, or during a league match, the call
// throws and leaves the match as it was.
TEST_F(JudgeTest, ALessonGoesOnAsTraining)
{
    EXPECT_THROW(Referee.RestartAsBasicTraining(), std::logic_error);
    Start();
    EXPECT_THROW(Referee.RestartAsBasicTraining(), std::logic_error);
    EXPECT_EQ(Referee.CurrentOrPreviousMatch()->Type, MatchTypes::League);

    Start(MatchTypes::Tutorial);
    // Nine points in a row would have won a tiebreak to 7, but a lesson isn't ended by its score.
    for (int point = 0; point < 9; ++point) {
        EXPECT_EQ(Referee.ServeSide(), TopPlayer) << "lessons start each serve anew";
        Play(BottomPlayer);
    }
    EXPECT_FALSE(Referee.IsMatchEndTransition());
    int restarts = 0;
    auto listener = Judge::MatchRestarted.Add([&](const MatchStartEventArgs& args) {
        ++restarts;
        EXPECT_EQ(args.Matchtype(), MatchTypes::Training);
        EXPECT_EQ(args.Score.TotalScore(), 0);
    });
    Referee.RestartAsBasicTraining();
    EXPECT_EQ(restarts, 1);
    EXPECT_FALSE(Referee.IsMatchPlaying());
    // Time alone doesn't start the training: it waits for PlayIfRequested. After that the usual 7
    // points win, counted from zero.
    World.Advance(5.0);
    EXPECT_FALSE(Referee.IsMatchPlaying());
    Referee.PlayIfRequested();
    for (int point = 0; point < 7; ++point) {
        Play(BottomPlayer);
    }
    EXPECT_TRUE(Referee.IsMatchEndTransition());
}

TEST_F(JudgeTest, FollowsObjectivesToTheirEnd)
{
    // Makes the counting step public, so the test can move an objective on by itself.
    struct Count final : MatchObjective
    {
        explicit Count(int target) : MatchObjective(target, "Serve twice") {}
        using MatchObjective::IncValue;
    };
    std::string told;
    auto added = MatchObjectives::ObjectiveAdded.Add([&](const auto&) { told += "added "; });
    // The same event tells both kinds of change, and the flag separates a step of the value from a
    // change of state.
    auto updated = MatchObjectives::ObjectiveUpdated.Add(
        [&](const ObjectiveEventArgs& args) { told += args.IsValueUpdate ? "value " : "state "; });
    auto completed = MatchObjectives::ObjectiveCompleted.Add([&](const auto&) { told += "completed "; });
    auto failed = MatchObjectives::ObjectiveFailed.Add([&](const auto&) { told += "failed "; });
    Start(MatchTypes::Tutorial);
    auto first = std::make_shared<Count>(2);
    Referee.Objectives().AddObjective(first);
    Referee.Objectives().AddObjective(std::make_shared<Count>(5));
    EXPECT_EQ(std::exchange(told, {}), "state added state added ");
    // The second step reaches the target of 2, so a change of state and the completion follow it,
    // and one objective stays active. Ending the lesson then fails that one.
    first->IncValue();
    first->IncValue();
    EXPECT_EQ(std::exchange(told, {}), "value value state completed ");
    EXPECT_EQ(Referee.Objectives().ActiveObjectives().size(), 1u);
    Referee.CompleteTutorialMatch();
    EXPECT_EQ(told, "state failed ");
    EXPECT_TRUE(Referee.Objectives().ActiveObjectives().empty());
}

// Both switches begin switched on, so setting them to true is no change and tells nothing.
TEST_F(JudgeTest, SwitchesTellOnlyChanges)
{
    int changes = 0;
    auto count = [&](bool) { ++changes; };
    auto score = MatchOffers::ScoreEnabledChanged.Add(count);
    auto power = MatchOffers::PowerShotAvailabilityChanged.Add(count);
    Referee.Offers().SetIsScoreEnabled(true);
    Referee.Offers().SetIsPowerShotEnabled(true);
    EXPECT_EQ(changes, 0);
    Referee.Offers().SetIsScoreEnabled(false);
    EXPECT_EQ(changes, 1);
    Start(MatchTypes::Replay);
    EXPECT_THROW(Referee.Offers().SetIsPowerShotEnabled(true), std::logic_error);
}

// The entry is compared as text, so the order of its keys matters as much as their values.
TEST_F(JudgeTest, WritesTheMatchLogForTelemetry)
{
    std::vector<std::string> entries;
    auto listener = MatchLog::Written_E.Add([&](const MatchLog::Entry& entry) {
        entries.push_back(std::string(entry.Event) + " " + std::string(entry.Code) + " " + entry.Text);
    });
    Start(MatchTypes::Quick);
    ASSERT_EQ(entries.size(), 1u);
    Play(BottomPlayer);
    // Only the winner is filled in. The score "1:0" in the entry comes from the judge, not from
    // this result.
    MatchEndEventArgs result;
    result.WinnerSide = BottomPlayer;
    // The new rating is worked out from the old one and the reward, 1000 + 12 = 1012, while both
    // ratings of the opponent are passed through.
    MatchRatings ratings{1000, 12, 900, 912};
    entries.clear();
    MatchLog::Write(Referee, result, &ratings);
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_EQ(entries[1].substr(0, 14), "quickMatch End");
    // Cut off before the duration, which depends on how long the point took. The end of the entry
    // is checked on its own below.
    EXPECT_EQ(
        entries[0].substr(0, entries[0].find("\"gdur")),
        R"(quickMatch Win {"ELO0":1012,"OldELO0":1000,"ELO1":900,"OldELO1":912,"r":"win","ag":"Top","s":"1:0","ser":2,"bh":)" +
            std::to_string(Referee.MatchStatistics()->TotalBallHitsCount) + R"(,"to":0,)");
    EXPECT_EQ(entries[0].substr(entries[0].size() - 12), "\"can\":false}");
}

} // namespace
} // namespace Orvanne::Kestrune
