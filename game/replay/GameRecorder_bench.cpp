/*
 * Times two things with scripted matches: playing one at four levels of recording, and jumping
 * about in an hour of recording. `PlayMatch` gets its level from the benchmark's argument.
 * `JumpWithinAnHour` records one match, has it repeated to fill an hour and starts that as a
 * replay first, because jumping needs one that is running.
 */
#include "game/replay/GameRecorder.h"

#include "engine/testing/TestWorld.h"
#include "game/core/FileZip.h"
#include "game/match/testing/ScriptedMatches.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

// These are the benchmark's arguments and index `modes`, so both must keep the same order.
enum Recording
{
    None,
    Disabled,
    Animation,
    Full
};

/// What recording costs beside the match itself, and what a match takes. Agents need the last frames also when nothing
/// is kept: what keeping costs stands against `Disabled`.
void PlayMatch(benchmark::State& state)
{
    TestWorld world;
    ScriptedMatches matches;
    // `None` and `Disabled` share a mode; only `None` switches the component off.
    Grid::GMR()->SetEnabled(state.range(0) != None);
    constexpr RecordFormatMode modes[] = {RecordFormatMode::Disabled, RecordFormatMode::Disabled,
                                          RecordFormatMode::Animation, RecordFormatMode::Full};
    GameRecorder::RecorderFormat().Mode = modes[state.range(0)];
    for (auto _ : state) {
        matches.Play(ScriptedMatches::CreateMatch(7));
    }
    if (state.range(0) >= Animation) {
        state.counters["packed KB"] =
            static_cast<double>(FileZip::Compress(Grid::GMR()->CurrentRecord()->ToBytes()).size()) / 1024.0;
    }
    world.TakeReports();
}
BENCHMARK(PlayMatch)->Arg(None)->Arg(Disabled)->Arg(Animation)->Arg(Full)->Unit(benchmark::kMillisecond);

/// The same match again and again, until an hour is full.
std::shared_ptr<Record> HourLongRecord(const Record& match)
{
    constexpr int32_t hour = 50 * 3600;
    auto record = std::make_shared<Record>(match);
    record->PlayFullRecording = true;
    int32_t length = match.TotalFrameCount();
    auto repeat = [](auto& to, const auto& from, int32_t shift) {
        for (auto action : from) {
            // Shifting subtracts, so a negative shift moves an action later: a serve at frame 20
            // goes to 5,020 with a shift of 5,000.
            action.ShiftFrameNumber(-shift);
            to.push_back(std::move(action));
        }
    };
    // Whole matches are added, so the end may lie past the hour: 50,000 steps give copies at
    // 50,000, 100,000 and 150,000, and 200,000 in all. The match must have frames, or the loop
    // never ends.
    for (int32_t shift = length; shift < hour; shift += length) {
        record->GameAnimationFrames.insert(record->GameAnimationFrames.end(), match.GameAnimationFrames.begin(),
                                           match.GameAnimationFrames.end());
        repeat(record->KeyPoints, match.KeyPoints, shift);
        repeat(record->JudgeTennisActions, match.JudgeTennisActions, shift);
        repeat(record->AnimationTransitions, match.AnimationTransitions, shift);
        repeat(record->CharacterHeadIKActions, match.CharacterHeadIKActions, shift);
        repeat(record->IndicatorActions, match.IndicatorActions, shift);
    }
    return record;
}

/// To anywhere in it, with the step that shows it.
void JumpWithinAnHour(benchmark::State& state)
{
    TestWorld world;
    ScriptedMatches matches;
    matches.Play(ScriptedMatches::CreateMatch(7));
    std::shared_ptr<Record> record = HourLongRecord(*Grid::GMR()->CurrentRecord());
    ReplayMatch::Start(record);
    int32_t frame = 0;
    for (auto _ : state) {
        // Goes forward and back: of 180,001 frames it takes 77,777, then 155,554, then 53,331.
        frame = (frame + 77'777) % (record->TotalFrameCount() - 1);
        Grid::GMR()->SetPlaybackFrame(frame);
        world.Step();
    }
    world.TakeReports();
}
BENCHMARK(JumpWithinAnHour)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Orvanne::Kestrune
