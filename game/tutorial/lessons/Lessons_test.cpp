#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/testing/TestWorld.h"
#include "game/devtools/Newcomer.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchObjectives.h"
#include "game/session/PracticeMatch.h"
#include "game/ui/framework/FullScreenBlocker.h"
#include "game/ui/framework/Reach.h"
#include "game/ui/look/FocusRing.h"
#include "game/ui/meta/MessageBox.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using Hands = Newcomer::Hands;

struct Case
{
    TutorialType lesson;
    int tasks;
    Newcomer::Manner manner;
    int seed = 3;
};

struct Lessons : testing::TestWithParam<Case>
{
};

/// Nobody sits in a lesson for ever, and each ends by itself.
TEST_P(Lessons, EverybodyGetsThrough)
{
    constexpr float frame = 1.0f / 30.0f;
    constexpr int longest = 30 * 60 * 10;
    TestWorld world;
    Screen::SetSize(1080, 2160);
    FocusRing::Begin();
    PracticeMatch::Enter("Summer");
    bool isOver = false;
    Subscription ends = Judge::MatchEnded.Add([&](const MatchEndEventArgs&) { isOver = true; });
    Subscription counts = Judge::NewServeStarted.Add(
        [&](const NewServeEventArgs&) { isOver |= !IsLesson(Grid::JDG()->OngoingMatchType()); });
    int tasks = 0;
    Subscription done = MatchObjectives::ObjectiveCompleted.Add([&](const ObjectiveEventArgs&) { ++tasks; });
    Newcomer newcomer(GetParam().seed, GetParam().manner);
    Newcomer::StartLesson(GetParam().lesson, GetParam().seed);
    for (int i = 0; i < longest && !isOver; ++i) {
        newcomer.Frame(frame);
        world.Advance(frame);
    }
    EXPECT_TRUE(isOver);
    EXPECT_EQ(tasks, GetParam().tasks);
    world.Advance(frame);
    EXPECT_FALSE(Reach::Find("Chosen")) << "He may take a boost along that he doesn't own";
    world.TakeReports();
}

/// What comes after a lesson darkens the screen and takes no touches.
TEST(LessonPause, CanBeEndedWheneverItBegins)
{
    constexpr float frame = 1.0f / 30.0f;
    constexpr int longest = 30 * 60 * 10;
    TestWorld world;
    Screen::SetSize(1080, 2160);
    FocusRing::Begin();
    PracticeMatch::Enter("Summer");
    Newcomer newcomer(3, {});
    Newcomer::StartLesson(TutorialType::Common, 3);
    int done = 0;
    Subscription tasks = MatchObjectives::ObjectiveCompleted.Add([&](const ObjectiveEventArgs&) { ++done; });
    auto playUntil = [&](int count) {
        for (int i = 0; i < longest && done < count; ++i) {
            newcomer.Frame(frame);
            world.Advance(frame);
        }
        return done == count;
    };
    ASSERT_TRUE(playUntil(1));
    MessageBox& pause = MessageBox::Message("leavematch");
    world.Advance(1.0); // it opens
    for (int i = 0; i < 30 * 10; ++i) {
        world.Advance(frame);
        ASSERT_FALSE(FullScreenBlocker::IsActive());
    }
    pause.Close(nullptr);
    EXPECT_TRUE(playUntil(2));
    world.TakeReports();
}

constexpr Newcomer::Manner contrary{.IsContrary = true};

INSTANTIATE_TEST_SUITE_P(All, Lessons,
                         testing::Values(Case{TutorialType::Common, 5, {.Hands = Hands::Gamepad}},
                                         Case{TutorialType::Common, 5, contrary}, Case{TutorialType::Tap, 4, contrary},
                                         // who pushes the stick before he has hit
                                         Case{TutorialType::Tap, 4, {.Hands = Hands::Gamepad, .IsContrary = true}, 17},
                                         Case{TutorialType::SwipeSlice, 1, contrary},
                                         Case{TutorialType::SwipeLob, 1, {.Hands = Hands::Mouse}},
                                         Case{TutorialType::TargetPractice, 1, contrary},
                                         // who gives up on a shot while the ball is tossed
                                         Case{TutorialType::BoostDropShot, 1, contrary, 7}),
                         [](const testing::TestParamInfo<Case>& info) {
                             return EnumName(info.param.lesson) + EnumName(info.param.manner.Hands) +
                                    (info.param.manner.IsContrary ? "Contrary" : "");
                         });

} // namespace
} // namespace Orvanne::Kestrune
