#include "game/replay/AnimatorPlaybackRecorder.h"

#include "engine/runtime/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "game/match/testing/ScriptedMatches.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(AnimatorPlaybackRecorder, WhoLooksBackChangesNothing)
{
    TestWorld world;
    ScriptedMatches matches;
    matches.Play(ScriptedMatches::CreateMatch(5));
    uint64_t unseen = matches.Fingerprint();

    auto& recorder = *SceneObject::FindFirst<AnimatorPlaybackRecorder>();
    int looks = 0;
    Subscription points = Judge::NewServeStarted.Add([&](const NewServeEventArgs&) {
        if (!recorder.IsRecording()) {
            recorder.StartRecording();
        } else if (recorder.StepCount() > 100) {
            recorder.SetPlaybackFrame(70);
            EXPECT_EQ(Time::TimeScale(), 0.0f);
            recorder.SetPlaybackFrame(0);
            ++looks;
        }
    });
    matches.Play(ScriptedMatches::CreateMatch(5));
    EXPECT_GT(looks, 3);
    EXPECT_EQ(matches.Fingerprint(), unseen);
    EXPECT_FALSE(recorder.IsRecording()) << "the match is over";
}

} // namespace
} // namespace Orvanne::Kestrune
