/*
 * Pins down what others rely on in a frame: the place and form of its stored bytes, the rule for
 * when a point counts as new, and the key names and number format of its report. The byte test
 * sets one field at a time, writes the frame, compares it whole, then reads it back and writes it
 * again. A last test does the writing half for `TennisAction`, whose bytes go through the same
 * writer.
 */
#include "game/replay/format/GameFrame.h"

#include "engine/data/Json.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"
#include "game/terms/TennisAction.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// Agents read these bytes from their places, as the header of `GameFrame` tells them.
TEST(GameFrame, HasEachFieldWhereAgentsLookForIt)
{
    struct Case
    {
        // Counted from the start of the frame, not of the part that holds the field.
        size_t place;
        std::function<void(GameFrame&)> set;
        // Only the bytes up to the last one that isn't zero need to be given; the rest of the
        // expected frame is zero already.
        Bytes bytes;
    };
    // 1.0f is 0x3F800000, with the lowest byte first.
    const Bytes one{0, 0, 128, 63};
    // Places are written as sums of the offsets in the header's table: 12 + 92 + 18 is the bottom
    // player at 12, his next hit point at 92, its power at 18, so byte 122. The parts follow on
    // each other: 12 + 152 = 164, 164 + 152 = 316, 316 + 13 = 329, and 329 + 30 gives the full
    // 359.
    const Case cases[] = {
        {0, [](GameFrame& frame) { frame.Score.BottomPlayer = 3; }, {3, 0, 0, 0}},
        {4, [](GameFrame& frame) { frame.Score.TopPlayer = -1; }, {255, 255, 255, 255}},
        {8, [](GameFrame& frame) { frame.Time = 1.0f; }, one},
        {12 + 8, [](GameFrame& frame) { frame.BottomPlayer.Position.z = 1.0f; }, one},
        {12 + 12, [](GameFrame& frame) { frame.BottomPlayer.Orientation = 1.0f; }, one},
        {12 + 16, [](GameFrame& frame) { frame.BottomPlayer.Stamina = 1.0f; }, one},
        {12 + 20, [](GameFrame& frame) { frame.BottomPlayer.GameState = GameStates::Shot; }, {5}},
        {12 + 24, [](GameFrame& frame) { frame.BottomPlayer.PowerShotState = PowerShotStates::Activated; }, {2}},
        {12 + 28, [](GameFrame& frame) { frame.BottomPlayer.BoostType = BoostType::Volley; }, {4}},
        {12 + 32, [](GameFrame& frame) { frame.BottomPlayer.ActionPoints.ExecutedActualHitPoint.Positon.x = 1.0f; },
         one},
        {12 + 62 + 12,
         [](GameFrame& frame) { frame.BottomPlayer.ActionPoints.ExecutedPlannedHitPoint.IsNew = true; },
         {1}},
        {12 + 92 + 13, [](GameFrame& frame) { frame.BottomPlayer.ActionPoints.NextHitPoint.IsExist = true; }, {1}},
        {12 + 92 + 14,
         [](GameFrame& frame) { frame.BottomPlayer.ActionPoints.NextHitPoint.ShotType = ShotTypes::Lob; },
         {4}},
        {12 + 92 + 18, [](GameFrame& frame) { frame.BottomPlayer.ActionPoints.NextHitPoint.Power = 1.0f; }, one},
        {12 + 92 + 22, [](GameFrame& frame) { frame.BottomPlayer.ActionPoints.NextHitPoint.Precision = 1.0f; }, one},
        {12 + 92 + 26,
         [](GameFrame& frame) { frame.BottomPlayer.ActionPoints.NextHitPoint.ShotTiming = TimingState::Late; },
         {5}},
        {12 + 122 + 14,
         [](GameFrame& frame) { frame.BottomPlayer.ActionPoints.ExecutedMovePoint.IsFastMotion = true; },
         {1}},
        {12 + 137, [](GameFrame& frame) { frame.BottomPlayer.ActionPoints.NextMovePoint.Positon.x = 1.0f; }, one},
        {164, [](GameFrame& frame) { frame.TopPlayer.Position.x = 1.0f; }, one},
        {316 + 4, [](GameFrame& frame) { frame.Ball.Position.y = 1.0f; }, one},
        {316 + 12, [](GameFrame& frame) { frame.Ball.IsBallOutOfBounds = true; }, {1}},
        {329, [](GameFrame& frame) { frame.Judge.MatchType = MatchTypes::Tournament; }, {10}},
        {329 + 4, [](GameFrame& frame) { frame.Judge.TieBreakPhase = 2; }, {2}},
        {329 + 8, [](GameFrame& frame) { frame.Judge.BallGroundTouchCount = 1; }, {1}},
        {329 + 12, [](GameFrame& frame) { frame.Judge.ServeSide = PlayerCourtSides::TopPlayer; }, {1}},
        {329 + 16, [](GameFrame& frame) { frame.Judge.LastHitSide = PlayerCourtSides::None; }, {2}},
        {329 + 20, [](GameFrame& frame) { frame.Judge.IsServing = true; }, {1}},
        {329 + 21, [](GameFrame& frame) { frame.Judge.IsSecondServeNow = true; }, {1}},
        {329 + 26, [](GameFrame& frame) { frame.Judge.Score.TopPlayer = 7; }, {7}},
    };
    for (const Case& test : cases) {
        GameFrame frame;
        test.set(frame);
        // All zero, which holds only while every stored field has a default that is written as
        // zeros. A new default other than zero would fail nearly all cases at once, not just its
        // own.
        Bytes expected(GameFrame::ByteCount);
        std::copy(test.bytes.begin(), test.bytes.end(), expected.begin() + static_cast<ptrdiff_t>(test.place));

        uint8_t buffer[2048];
        RecordBinaryWriter writer(buffer);
        writer.Write(frame);
        ByteView written = writer.Written();
        // Comparing the whole frame also catches a wrong length and a field that spills into its
        // neighbours.
        EXPECT_EQ(Bytes(written.begin(), written.end()), expected) << "at " << test.place;

        GameFrame read;
        RecordBinaryReader(written).Read(read);
        // `GameFrame` has no comparison of its own, so what was read is written once more and
        // judged by its bytes. A field that the reader dropped or misplaced would show up here.
        RecordBinaryWriter again;
        again.Write(read);
        EXPECT_EQ(again.Take(), expected) << "read back, at " << test.place;
    }
}

TEST(GameFrame, KnowsWhetherAPointIsNew)
{
    MovePositionedAction before;
    before.SetPosition(Vector3{1.0f, 0.0f, 2.0f});
    MovePositionedAction now = before;
    struct Case
    {
        float moved;
        bool isFastMotion;
        bool isNew;
    };
    // 1.0f + 0.000001f is a different float from 1.0f, yet the point must not count as new: the
    // comparison of `Vector3` has to forgive tiny differences, but not a millimetre. The last case
    // stays in place and is new through the sprint alone.
    for (Case test : {Case{0.0f, false, false}, {0.000001f, false, false}, {0.001f, false, true}, {0.0f, true, true}}) {
        // Starts from 1.0f each time, so the moves of earlier cases don't add up.
        now.Positon.x = 1.0f + test.moved;
        now.IsFastMotion = test.isFastMotion;
        now.CheckForNew(before);
        EXPECT_EQ(now.IsRealNew(), test.isNew) << test.moved;
    }
    // The last case left `IsNew` true and clearing the position doesn't reset it; `IsRealNew` is
    // false here only because the point no longer exists.
    now.SetPosition(std::nullopt);
    EXPECT_FALSE(now.IsRealNew());
    EXPECT_EQ(now.Positon, Vector3());
}

TEST(GameFrame, ReportsItselfWithTheNamesThatReadersKnow)
{
    GameFrame frame;
    // These numbers are exact in binary, so the expected text doesn't hang on how digits are
    // rounded.
    frame.BottomPlayer.Position = {1.5f, 0.0f, -11.25f};
    // Only the judge's score is set, not the frame's own, so a report that mixed up the two would
    // show 0 for the top player.
    frame.Judge.Score.TopPlayer = 3;
    Json json = frame.ToJson();
    const JsonDictionary& player = *json.AsDictionary()->Find("bottomPlayer")->AsDictionary();
    EXPECT_EQ(*player.Find("position")->AsText(), "x:1.5 y:0 z:-11.25");
    const JsonDictionary& judge = *json.AsDictionary()->Find("judge")->AsDictionary();
    EXPECT_EQ(judge.Find("socre")->Write(), R"({"bottom":0,"top":3})");
}

TEST(TennisAction, TakesItsFortyTwoBytes)
{
    TennisAction action;
    action.Position = {1.0f, 0.0f, 2.0f};
    action.FrameNumber = 50;
    action.IsBottomPlayer = true;
    RecordBinaryWriter writer;
    writer.Write(action);
    // Four zero bytes come before the position, then x, y and z (2.0f ends in 64), the frame
    // number 50 and the flag: 4 + 12 + 4 + 1 = 21 bytes. The resize adds the other 21 as zeros,
    // for fields left at their defaults.
    Bytes expected{0, 0, 0, 0, 0, 0, 128, 63, 0, 0, 0, 0, 0, 0, 0, 64, 50, 0, 0, 0, 1};
    expected.resize(42);
    EXPECT_EQ(writer.Written().size(), 42u);
    EXPECT_EQ(writer.Take(), expected);
}

} // namespace
} // namespace Orvanne::Kestrune
