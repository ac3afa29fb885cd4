/*
 * Builds one small recording of sixty steps and puts it through writing, reading, damaging and
 * cutting. The tests lean on the exact frame numbers that SmallRecord hands to Fill, such as the
 * serves at 0, 20 and 40, so a change there shifts the numbers expected further down. Loading is
 * tried with plain and compressed bytes, altered versions and random damage. The last test needs
 * no recording: it pins down how lists of actions are searched, filled and thinned by frame.
 */
#include "game/replay/Record.h"

#include "engine/data/Compression.h"
#include "engine/math/Random.h"
#include "engine/testing/TestWorld.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <sys/resource.h>

namespace Orvanne::Kestrune {
namespace {

// One action for each frame number, everything else left at its default. Callers give the frames
// in rising order, so the lists start out sorted.
template <class Action>
void Fill(std::vector<Action>& actions, std::initializer_list<int32_t> frames)
{
    for (int32_t frame : frames) {
        actions.emplace_back().FrameNumber = frame;
    }
}

/// Sixty steps with a serve at 0, 20 and 40, and something of every kind.
Record SmallRecord(RecordFormatMode mode)
{
    Record record;
    record.FormatMode = mode;
    record.BottomPlayer.Name = "Ann";
    record.MatchType = MatchTypes::Training;
    record.CoachId = "coach";
    record.TournamentID = "paris";
    record.CrowdDensity = 0.75f;
    record.Arena = GameData::Instance().Arenas.at(1);
    for (Record::Player* player : {&record.BottomPlayer, &record.TopPlayer}) {
        player->Look.Character = GameData::Instance().DefaultMaleCharacter;
    }
    for (int32_t frame = 0; frame < 60; ++frame) {
        KeyPoint& point = record.KeyPoints.emplace_back();
        point.FrameNumber = frame;
        point.BallPosition = {0.5f, 1.0f, static_cast<float>(frame) / 8.0f};
        // Full recordings get Frames and the other two modes GameAnimationFrames, so a test that
        // looks at animation frames can't use a Full one.
        if (mode == RecordFormatMode::Full) {
            record.Frames.emplace_back().Time = static_cast<float>(frame);
        } else {
            // Serves as a label: after a cut it still tells which step a frame came from.
            record.GameAnimationFrames.emplace_back().MatchSoundTypes = frame;
        }
    }
    for (int32_t frame : {0, 20, 40}) {
        JudgeTennisAction& serve = record.JudgeTennisActions.emplace_back();
        serve.ActionType = ActionsType::NewServe;
        serve.FrameNumber = frame;
        // Leaves ten steps between the goal and the next serve: room for GetServeRangeUntilGoal to
        // lengthen its range, and then to be stopped.
        serve.ServeFinalGoalFrame = frame + 10;
        serve.BeforeNewServeJudgeState.Score.GameBottomPlayerScoreList = {3, 6};
        serve.BeforeNewServeJudgeState.Score.GameTopPlayerScoreList = {6, 4};
    }
    if (mode == RecordFormatMode::Full) {
        Fill(record.TennisActions, {5, 25, 45});
        Fill(record.AssistantActions, {5});
    }
    // None of these falls on 40 or 50, which the check after CutOrRemoveServe depends on.
    Fill(record.AnimationTransitions, {1, 25, 59});
    Fill(record.CharacterHeadIKActions, {0, 41});
    Fill(record.IndicatorActions, {7, 27});
    Fill(record.MatchReviewActions, {28});
    Fill(record.CameraAnimations, {30});
    record.CameraAnimations[0].AnimationPartsDurations = {1.5f, 2.0f};
    Fill(record.TouchActions, {3});
    Fill(record.AutoAdjustmentActions, {4});
    Fill(record.DebugRecords, {4});
    Fill(record.EffectActions, {6});
    Fill(record.BoostStatusViewActions, {6});
    return record;
}

TEST(Record, ComesBackAsItWasWritten)
{
    TestWorld world;
    for (RecordFormatMode mode : {RecordFormatMode::Full, RecordFormatMode::Animation, RecordFormatMode::Disabled}) {
        Bytes bytes = SmallRecord(mode).ToBytes();
        std::shared_ptr<Record> read = Record::DecompressAndLoadFromBytes(bytes);
        // Compared by bytes: what the reader loses or changes shows in the second writing. What
        // the writer itself leaves out would not, so some fields are checked one by one below.
        EXPECT_EQ(read->ToBytes(), bytes) << EnumName(mode);
        EXPECT_EQ(Record::DecompressAndLoadFromBytes(Compression::Compress(bytes))->ToBytes(), bytes);
        EXPECT_EQ(read->CoachId, "coach");
        EXPECT_EQ(read->Arena, GameData::Instance().Arenas.at(1));
        // 59 / 8 is exactly 7.375 as a float, so comparing for equality works.
        EXPECT_EQ(read->KeyPoints[59].BallPosition, (Vector3{0.5f, 1.0f, 7.375f}));
    }
}

TEST(Record, TellsWhichVersionsItReads)
{
    TestWorld world;
    Bytes bytes = SmallRecord(RecordFormatMode::Animation).ToBytes();
    // Empty text means that it loaded. An exception other than ByteError leaves the lambda and
    // fails the test.
    auto errorOf = [&](const char* version) {
        Bytes other = bytes;
        // The version is four characters, starting at the third byte. Overwriting them in place
        // keeps the length and all that follows.
        std::copy_n(version, 4, other.begin() + 2);
        try {
            Record::DecompressAndLoadFromBytes(other);
            return std::string();
        } catch (const ByteError& error) {
            return std::string(error.what());
        }
    };
    for (const char* version : {"0.21", "0.22", "0.23", "1.22"}) {
        EXPECT_EQ(errorOf(version), "") << version;
    }
    // These have the shape of a version, digit, dot and two digits, and are refused for their
    // number. Those in the next loop lack that shape and get the other message.
    for (const char* version : {"0.20", "0.24"}) {
        EXPECT_EQ(errorOf(version), "Old recording format") << version;
    }
    for (const char* version : {"abcd", "23..", "....", "0.2x", "-1.2"}) {
        EXPECT_EQ(errorOf(version), "This is no recording: it has no version") << version;
    }
    // Old ones end before the crowd.
    bytes.resize(bytes.size() - sizeof(float));
    // SmallRecord wrote 0.75, so 0.5 is what the reader falls back to when the last four bytes
    // aren't there.
    EXPECT_EQ(Record::DecompressAndLoadFromBytes(bytes)->CrowdDensity, 0.5f);
}

/// The most that this process ever had, in kilobytes.
long MostMemory()
{
    // The peak never falls, so the difference of two calls tells how far it was pushed up in
    // between, not what is in use now.
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return usage.ru_maxrss;
}

/// Recordings come from servers and other players. `DAMAGED_RECORDS=10000000` tries more of them.
TEST(Record, DamageIsAnErrorAndNothingWorse)
{
    TestWorld world;
    const char* wanted = std::getenv("DAMAGED_RECORDS");
    int count = wanted ? std::atoi(wanted) : 5000;
    // A fixed seed: a failure comes back with the same damage on the next run.
    UniformRandom random(1);
    Bytes originals[3];
    for (RecordFormatMode mode : {RecordFormatMode::Full, RecordFormatMode::Animation, RecordFormatMode::Disabled}) {
        Record record = SmallRecord(mode);
        // Both ends count, so five steps remain: two from the first serve, two from the second,
        // and the one with the review action.
        record.CutRecordRanges({{0, 1}, {20, 21}, {28, 28}}); // short ones break in more places
        // Needs the modes to have the values 0 to 2, as the loop below picks originals by i % 3.
        originals[static_cast<int>(mode)] = record.ToBytes();
    }
    int refused = 0;
    // Taken once the originals exist, so that building them doesn't count.
    long memory = MostMemory();
    for (int i = 0; i < count; ++i) {
        Bytes bytes = originals[i % 3];
        for (int damages = random.Range(1, 4); damages > 0; --damages) {
            auto place = static_cast<size_t>(random.Range(0, static_cast<int>(bytes.size())));
            switch (random.Range(0, 4)) {
            case 0:
                bytes[place] = static_cast<uint8_t>(random.Range(0, 256));
                break;
            case 1:
                // At least one byte stays, or the next round would have no place to pick and
                // index.
                bytes.resize(std::max<size_t>(place, 1));
                break;
            case 2:
                bytes.insert(bytes.begin() + static_cast<ptrdiff_t>(place), 0xff);
                break;
            default:
                // Four equal bytes make extreme numbers of a length or count: 0xff gives -1 as a
                // signed 32-bit integer, 0x7f gives 2139062143. Close to the end fewer are
                // written, such as two when place is 98 of 100.
                std::fill_n(bytes.begin() + static_cast<ptrdiff_t>(place), std::min<size_t>(4, bytes.size() - place),
                            random.Range(0, 2) ? 0xff : 0x7f);
            }
        }
        try {
            // Loading may succeed, since damage can hit a plain value. Only runtime_error counts
            // as a refusal: bad_alloc or out_of_range would escape and fail the test.
            Record::DecompressAndLoadFromBytes(bytes);
        } catch (const std::runtime_error& error) {
            ++refused;
            ASSERT_NE(std::string_view(error.what()), "");
        }
    }
    // With 5000 tries more than 500 must be refused. This would catch a reader that takes
    // everything, or damage that does none.
    EXPECT_GT(refused, count / 10);
    // In kilobytes, like ru_maxrss. A damaged length that is believed and allocated would go far
    // beyond it.
    constexpr long quarantine = 300'000; // of the address sanitizer
    EXPECT_LT(MostMemory() - memory, quarantine) << "files of some kilobytes";
}

TEST(Record, IsCutDownToSomeFrames)
{
    TestWorld world;
    Record record = SmallRecord(RecordFormatMode::Animation);
    // Both ends are inclusive, so twice ten steps remain, and old step 40 becomes step 10.
    record.CutRecordRanges({{10, 19}, {40, 49}});
    EXPECT_EQ(record.TotalFrameCount(), 20);
    EXPECT_EQ(record.GameAnimationFrames[10].MatchSoundTypes, 40);
    ASSERT_EQ(record.JudgeTennisActions.size(), 1u);
    // Thirty steps before the serve are gone, 0 to 9 and 20 to 39: 40 becomes 10, and its goal 50
    // becomes 20. The goal moves along even though it now lies just behind the last step, 19.
    EXPECT_EQ(record.JudgeTennisActions[0].FrameNumber, 10);
    EXPECT_EQ(record.JudgeTennisActions[0].ServeFinalGoalFrame, 20);
    EXPECT_EQ(record.KeyPoints.back().FrameNumber, 19);
    EXPECT_TRUE(record.IndicatorActions.empty());

    struct Case
    {
        int32_t additional;
        int32_t end;
    };
    record = SmallRecord(RecordFormatMode::Animation);
    // The second serve has its goal at 30. Five more steps give 35; fifteen would give 45, but the
    // next serve is at 40, so 39 is the end.
    for (Case test : {Case{5, 35}, {15, 39}}) {
        EXPECT_EQ(record.GetServeRangeUntilGoal(1, test.additional).EndFrame, test.end) << "never into the next serve";
    }
    record.CutTwoServeFromEnd();
    EXPECT_EQ(record.TotalFrameCount(), 40);
    EXPECT_EQ(record.JudgeTennisActions[1].FrameNumber, 20);

    // Only the end of the last point: whoever shows it must know how everybody stood there.
    record = SmallRecord(RecordFormatMode::Animation);
    record.CutOrRemoveServe(2, 0.0f, 50);
    ASSERT_EQ(record.JudgeTennisActions.size(), 3u);
    const JudgeTennisAction& last = record.JudgeTennisActions[2];
    EXPECT_TRUE(last.IsActionShiftedForLastBallAnimationReplay);
    // Of the last point only steps 50 to 59 are left, and the serve is moved to where they begin.
    EXPECT_EQ(record.TotalFrameCount(), last.FrameNumber + 10);
    // The recording had no transition there, so the cut has added two, as many as there are
    // athletes.
    EXPECT_EQ(RecordUtils::At(record.AnimationTransitions, last.FrameNumber).size(), 2u);
}

TEST(RecordUtils, FindsActionsByTheirFrames)
{
    std::vector<BaseGameplayAction> actions;
    Fill(actions, {10, 20, 30});
    // 25 gets the earlier neighbour. Before the first action the first is found, and after the
    // last the last, so only an empty list gives null.
    for (auto [frame, nearest] : {std::pair(25, 20), {5, 10}, {30, 30}, {40, 30}}) {
        EXPECT_EQ(RecordUtils::GetNearestGameplayAction(actions, frame)->FrameNumber, nearest) << frame;
    }
    BaseGameplayAction added{ActionsType::Touch, 20};
    RecordUtils::InsertGameplayAction(actions, added);
    // The new one goes in front of the action that already has frame 20: 10, 20, 20, 30.
    EXPECT_EQ(actions[1].ActionType, ActionsType::Touch);
    EXPECT_EQ(RecordUtils::At(actions, 20).size(), 2u);
    // One action per frame stays, so the two at 20 become one.
    RecordUtils::RemoveGameplayActionsWithithSimilarFrameNumber(actions);
    EXPECT_EQ(actions.size(), 3u);
    actions.clear();
    EXPECT_EQ(RecordUtils::GetNearestGameplayAction(actions, 1), nullptr);
}

} // namespace
} // namespace Orvanne::Kestrune
