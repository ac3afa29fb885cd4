#include "game/scene/sound/SoundController.h"

#include "engine/audio/AudioDevice.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/match/rules/testing/JudgeTestMatch.h"
#include "game/scene/sound/StandsSound.h"
#include "game/ui/framework/UIWindow.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(SoundController, IsHeardAsTheMatchGoes)
{
    JudgeTestMatch match;
    SceneObject::Create("Sound").Add<SoundController>();
    std::vector<MatchSoundType> heard;
    Subscription sounds =
        SoundController::MatchSound_E.Add([&](const MatchSoundEventArgs& args) { heard.push_back(args.SoundType); });
    match.Start();

    match.Hit(match.Referee.ServeSide(), ShotTypes::Serve);
    match.Ground(match.ServiceBox());
    match.Hit(Invert(match.Referee.ServeSide()), ShotTypes::None, TimingState::Perfect);
    using enum MatchSoundType;
    EXPECT_EQ(heard, (std::vector{ServeHit, BallBounce, TopSpinPerfectHit}));
}

TEST(SoundController, TheStandsHoldTheirBreathForAServe)
{
    JudgeTestMatch match;
    SceneObject& sound = SceneObject::Create("Sound");
    sound.Add<SoundController>();
    match.Start();
    auto& stands = *sound.GetInChildren<StandsSound>();
    float before = stands.TalkTarget();
    match.Hit(match.Referee.ServeSide(), ShotTypes::Serve);
    float during = stands.TalkTarget();
    EXPECT_LT(before, during);
    for (int stroke = 0; stroke < 12; ++stroke) {
        match.Hit(stroke % 2 == 0 ? PlayerCourtSides::TopPlayer : PlayerCourtSides::BottomPlayer, ShotTypes::None);
    }
    EXPECT_GT(stands.TalkTarget(), 1.5f * during) << "nobody can keep quiet in a long rally";
}

TEST(SoundController, NothingSoundsTheSameTwiceInARow)
{
    TestWorld world;
    auto& sounds = SceneObject::Create("Sound").Add<SoundController>();
    std::vector<const AudioClip*> heard;
    Subscription played =
        AudioDevice::Started_E.Add([&](const AudioClip& clip, float volume) { heard.push_back(&clip); });
    for (int i = 0; i < 40; ++i) {
        sounds.PlayMatchSound(MatchSoundType::BallBounce);
        sounds.PlayMatchSound(MatchSoundType::Disappointment); // from two stands
    }
    ASSERT_EQ(heard.size(), 120u);
    for (size_t i = 3; i < heard.size(); i += 3) {
        EXPECT_NE(heard[i], heard[i - 3]);
        EXPECT_NE(heard[i + 1], heard[i + 2]);
    }
}

TEST(SoundController, ScreensAreHeard)
{
    TestWorld world;
    auto& sounds = SceneObject::Create("Sound").Add<SoundController>();
    sounds.PlayButtonClick();
    sounds.PlayRefusal();
    for (int sound = 0; sound <= static_cast<int>(UISounds::CollectPremiumCoins); ++sound) {
        sounds.PlayUISound(static_cast<UISounds>(sound));
    }
}

TEST(SoundController, AWindowIsHeardOnce)
{
    TestWorld world;
    auto& sounds = SceneObject::Create("Sound").Add<SoundController>();
    int heard = 0;
    Subscription played = AudioDevice::Started_E.Add([&](const AudioClip&, float) { ++heard; });
    auto& window = SceneObject::Create("Gift").Add<UIWindow>();
    world.Advance(1.0);
    UIWindow::WindowOpened.Invoke(window);
    world.Advance(1.0);
    EXPECT_EQ(heard, 1) << "it came by itself";
    sounds.PlayButtonClick();
    UIWindow::WindowOpened.Invoke(window);
    world.Advance(1.0);
    EXPECT_EQ(heard, 2) << "a touch has opened it";
}

TEST(SoundController, OneVoiceCallsABallOut)
{
    TestWorld world;
    auto& sounds = SceneObject::Create("Sound").Add<SoundController>();
    int heard = 0;
    Subscription played = AudioDevice::Started_E.Add([&](const AudioClip&, float) { ++heard; });
    sounds.PlayCall({4.0f, 1.6f, 12.0f});
    sounds.PlayCall({-4.0f, 1.6f, 12.0f});
    EXPECT_EQ(heard, 1);
    world.Advance(2.0);
    sounds.PlayCall({4.0f, 1.6f, 12.0f});
    EXPECT_EQ(heard, 2) << "the next ball";
}

TEST(SoundController, TheCrowdKnowsWhatAPointIsWorth)
{
    using enum MatchSoundType;
    struct Case
    {
        const char* point;
        GoalReasonTypes reason;
        int worth;
        bool isAce;
        bool isReturnWinner;
        MatchSoundType sound;
    };
    const Case cases[] = {
        {"a fault", GoalReasonTypes::BounceOutOfServeArea, -997, false, false, None},
        {"an error after a few strokes", GoalReasonTypes::NetShot, -950, false, false, None},
        {"one that ends a good rally", GoalReasonTypes::NetShot, -949, false, false, Disappointment},
        {"another one soon after", GoalReasonTypes::NetShot, -880, false, false, None},
        {"a great rally", GoalReasonTypes::SecondBounceOnCourt, 130, false, false, StrongApplause},
        {"a good one", GoalReasonTypes::SecondBounceOnCourt, 129, false, false, Applause},
        {"an ace", GoalReasonTypes::SecondBounceOnCourt, 30, true, false, StrongApplause},
        {"a rated ace", GoalReasonTypes::SecondBounceOnCourt, 80, true, false, Applause},
        {"a return winner", GoalReasonTypes::SecondBounceOnCourt, 30, false, true, Applause},
    };
    JudgeTestMatch match;
    SceneObject::Create("Sound").Add<SoundController>();
    match.Start();
    MatchSoundType heard = None;
    Subscription sounds =
        SoundController::MatchSound_E.Add([&](const MatchSoundEventArgs& args) { heard = args.SoundType; });
    for (const Case& c : cases) {
        SCOPED_TRACE(c.point);
        heard = None;
        GoalEventArgs args;
        args.GoalReason = c.reason;
        args.ServeStatistics = std::make_shared<ServeStatisticsData>();
        args.ServeStatistics->IsGoalHappend = true;
        args.ServeStatistics->GoalOfSide = PlayerCourtSides::BottomPlayer;
        args.ServeStatistics->HighlightRaiting = c.worth;
        args.ServeStatistics->IsAce = c.isAce;
        args.ServeStatistics->IsServeReturnWinner = c.isReturnWinner;
        Judge::GoalScored.Invoke(args);
        EXPECT_EQ(heard, c.sound);
    }
}

TEST(SoundController, TheStandsSighForWhatHasEnded)
{
    JudgeTestMatch match;
    auto& sounds = SceneObject::Create("Sound").Add<SoundController>();
    match.Start();
    float heard = 0.0f;
    Subscription played = AudioDevice::Started_E.Add([&](const AudioClip&, float volume) { heard = volume; });
    float before = 0.0f;
    for (int rating : {-949, -880, -750}) {
        match.Referee.MatchStatistics()->CurrentServeStatistics->HighlightRaiting = rating;
        sounds.PlayMatchSound(MatchSoundType::Disappointment);
        EXPECT_GT(heard, 1.1f * before) << "the better the rally was, the louder";
        before = heard;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
