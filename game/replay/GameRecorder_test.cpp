/*
 * Plays scripted matches in a test world and checks what the recorder makes of them. Full
 * recordings are played again and must give the same fingerprint, or are left midway for live
 * play. A recording of what was seen is packed, unpacked and shown, and compared with the original
 * in score events and positions. With recording disabled, the last frame must still follow the
 * match. The recording format is set before a match starts, where a test needs a certain one.
 */
#include "game/replay/GameRecorder.h"

#include "engine/testing/TestWorld.h"
#include "game/core/FileZip.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/TournamentMatchInfo.h"
#include "game/match/testing/ScriptedMatches.h"
#include "game/replay/AnimationReplayController.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// Who needs no hidden help.
struct Veteran final : IMatchSession
{
    bool IsSimulation() const override { return true; }
    Experience PlayerExperience() const override { return {500, 300, 100, 80}; }
};

/// Whoever plays it, whoever watches it, and whatever was played before.
TEST(GameRecorder, PlaysEveryMatchAgainAsItWas)
{
    TestWorld world;
    ScriptedMatches matches;
    GameRecorder::RecorderFormat() = {RecordFormatMode::Full, true};
    std::shared_ptr<Record> records[2];
    uint64_t played[2];
    // Both matches are recorded before either is replayed, so the first replay comes right after a
    // different match and would show anything left over from it.
    for (int i = 0; i < 2; ++i) {
        auto match = ScriptedMatches::CreateMatch(11 + i, 7 - 3 * i);
        match->Type = i == 0 ? MatchTypes::Server : MatchTypes::Tournament;
        if (i == 1) {
            match->TieBreakPoints = TournamentMatchInfo::PointsToWin;
            // As a coach can do other things than his cards say.
            match->OpponentData->Skills.IncAllWithCap(9);
            match->OpponentData->RecalculateSkills();
        }
        ASSERT_TRUE(matches.Play(match));
        // Fingerprint and recording are taken inside the loop, since the current record gives way
        // to a new one when the next match begins.
        played[i] = matches.Fingerprint();
        // As it comes back from the server.
        records[i] = Record::DecompressAndLoadFromBytes(FileZip::Compress(Grid::GMR()->CurrentRecord()->ToBytes()));
    }
    // The replays run under another session than the recordings did, so a match that depended on
    // who is watching would get another fingerprint.
    IMatchSession::SetCurrent(std::make_shared<Veteran>());
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(matches.Replay(records[i]));
        // On a mismatch the message names the first step that went astray, or -1 when the error
        // controller noted none.
        EXPECT_EQ(matches.Fingerprint(), played[i])
            << "differs from step " << Grid::GMR()->RecordErrorController.FirstDifferentFrame().value_or(-1);
        EXPECT_EQ(Grid::JDG()->MatchStatistics()->BottomPlayer.Points, records[i]->Statistics->BottomPlayer.Points);
    }
}

TEST(GameRecorder, LetsADeveloperPlayOnFromTheMidstOfAMatch)
{
    TestWorld world;
    ScriptedMatches matches;
    GameRecorder::RecorderFormat() = {RecordFormatMode::Full, true};
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(5)));
    ReplayMatch::Start(Grid::GMR()->CurrentRecord());
    // Ten seconds at 50 steps a second, which leaves the playback somewhere inside the match. Only
    // a full recording can be left like this.
    world.Steps(500);
    Grid::GMR()->StopActionPlaybackAndContinueMatchWithGameInput();
    EXPECT_EQ(Grid::JDG()->BottomPlayer()->CommanderType(), CommanderTypes::Human);
    // Declared before the subscription, which refers to it and so has to be destroyed first.
    int points = 0;
    Subscription goals = Judge::GoalScored.Add([&points](const GoalEventArgs&) { ++points; });
    // One minute. The first point may be the one that was under way at the switch; a second one
    // needs a new serve, which no recording starts any more.
    world.Steps(50 * 60);
    EXPECT_GE(points, 2) << "serves begin by themselves again";
}

TEST(GameRecorder, TellsAgentsOfEveryStepEvenWhenItKeepsNothing)
{
    TestWorld world;
    ScriptedMatches matches;
    GameRecorder::RecorderFormat().Mode = RecordFormatMode::Disabled;
    MatchWorld::Play(ScriptedMatches::CreateMatch(3));
    world.Steps(100);
    const GameFrame& frame = Grid::GMR()->GetLastRecordedFrame();
    // 100 steps of 0.02 seconds.
    EXPECT_FLOAT_EQ(frame.Time, 2.0f);
    EXPECT_LT(Distance(frame.BottomPlayer.Position, Grid::JDG()->BottomPlayer()->RootTransform().Position()), 0.05f);
    EXPECT_TRUE(frame.Judge.IsServing);
    const Record& record = *Grid::GMR()->CurrentRecord();
    EXPECT_TRUE(record.JudgeTennisActions.empty());
    // Steps are counted although no serve was kept.
    EXPECT_EQ(record.TotalFrameCount(), 100);
}

/// What players have: small, and shown from anywhere.
TEST(GameRecorder, ShowsAMatchAsItLooked)
{
    TestWorld world;
    ScriptedMatches matches;
    ASSERT_TRUE(matches.Play(ScriptedMatches::CreateMatch(7)));
    // Held here because the serves' statistics are not stored: the unpacked copy lacks them, so
    // the expected values below come from this one.
    std::shared_ptr<Record> record = Grid::GMR()->CurrentRecord();
    Bytes packed = FileZip::Compress(record->ToBytes());
    EXPECT_LT(packed.size(), 300'000u);

    std::shared_ptr<Record> shown = Record::DecompressAndLoadFromBytes(packed);
    EXPECT_FALSE(shown->DebugRecords.empty());
    shown->PlayFullRecording = true;
    ReplayMatch::Start(shown);

    // It doesn't say why a point ended, but that can be seen.
    AnimationReplayScoreEventArgs goal;
    Subscription goals = AnimationReplayController::AnimationReplayScoreUpdated.Add(
        [&goal](const AnimationReplayScoreEventArgs& args) { goal = args; });
    for (const JudgeTennisAction& serve : record->JudgeTennisActions) {
        using enum GoalReasonTypes;
        const ServeStatisticsData& point = *serve.Statistics;
        // Points without a winner are left out, and so are serves that missed their area.
        if (point.GoalOfSide != PlayerCourtSides::None && point.GoalReason != BounceOutOfServeArea) {
            // Only a ball out of court or in the net is expected to be told by its own reason,
            // with a side. Every other ending has to arrive as `Common` and with no side.
            bool isError = point.GoalReason == BounceOutOfCourt || point.GoalReason == NetShot;
            // Cleared so that the event of the point before can't pass for this one.
            goal = {};
            Grid::GMR()->SetPlaybackFrame(serve.ServeFinalGoalFrame);
            world.Step();
            EXPECT_EQ(goal.GoalReason, isError ? point.GoalReason : Common) << serve.ServeFinalScore.ToString();
            EXPECT_EQ(goal.GoalOfPlayer, isError ? point.GoalOfSide : PlayerCourtSides::None);
        }
    }

    // With 6,002 frames the jumps go to 3,000, back to 10 and on to 6,000, so both directions are
    // tried.
    int32_t last = shown->TotalFrameCount() - 2;
    for (int32_t frame : {last / 2, 10, last}) {
        Grid::GMR()->SetPlaybackFrame(frame);
        world.Step();
        // Taken by index, which relies on one key point for each step, starting at frame 0.
        const KeyPoint& point = record->KeyPoints[frame];
        for (auto [character, recorded] : {std::pair(Grid::JDG()->BottomPlayer(), point.BottomPlayerPosition),
                                           std::pair(Grid::JDG()->TopPlayer(), point.TopPlayerPosition)}) {
            EXPECT_LT(Distance(character->RootTransform().Position(), recorded), 0.2f) << "at " << frame;
        }
    }
    // The last jump left one frame at most to show, so these steps run past the end.
    world.Steps(3);
    EXPECT_FALSE(Grid::JDG()->IsMatchPlaying()) << "it ends with the recording";
    EXPECT_FALSE(Grid::GMR()->IsPlaying());
    EXPECT_TRUE(Grid::JDG()->BottomPlayer()->GameBehaviour().IsEnabled()) << "the players are free again";
}

} // namespace
} // namespace Orvanne::Kestrune
