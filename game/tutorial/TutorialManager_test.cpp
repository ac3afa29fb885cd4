#include "game/tutorial/TutorialManager.h"

#include "engine/testing/TestWorld.h"
#include "game/tutorial/TutorialBasicStep.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using Id = TutorialStepId;

struct TutorialTest : testing::Test
{
    TestWorld world;
    TutorialManager& manager = TutorialManager::Instance();
    std::vector<std::string> told;
    Event<> asked;

    /// Says when it begins and ends, and waits between for whoever closes it.
    struct Step final : TutorialBasicStep
    {
        explicit Step(TutorialTest& test) : test(test) {}

        struct Held
        {
            std::vector<std::string>& told;
            ~Held() { told.push_back("gives back"); }
        };
        Routine Play() override
        {
            test.told.push_back("opens");
            Held held{test.told};
            Listen(test.asked, &Step::OnAsked);
            while (!isDone) {
                co_await NextFrame();
            }
        }
        void OnAsked() { test.told.push_back("hears"); }
        void OnClosed(bool isSkipped) override { test.told.push_back(isSkipped ? "skipped" : "done"); }

        TutorialTest& test;
        bool isDone = false;
    };

    Step& Add(TutorialStepInfo row)
    {
        auto step = std::make_unique<Step>(*this);
        Step& added = *step;
        manager.AddStep(std::move(row), std::move(step));
        return added;
    }
};

TEST_F(TutorialTest, OneStepFollowsTheOther)
{
    Step& first = Add({.Id = Id::Intro, .Next = Id::ShowGameControls, .Pauses = true});
    Add({.Id = Id::ShowGameControls});
    Add({.Id = Id::LastStep});

    EXPECT_TRUE(manager.OpenStepRequest(Id::Intro));
    EXPECT_TRUE(manager.OpenStepRequest(Id::LastStep));
    EXPECT_FALSE(manager.OpenStepRequest(Id::LastStep)) << "it waits already";
    EXPECT_EQ(Time::TimeScale(), 0.0f);
    asked.Invoke();
    first.isDone = true;
    world.Frames(2);
    EXPECT_TRUE(manager.IsStepOpened(Id::ShowGameControls)) << "what follows comes before those that wait";
    EXPECT_EQ(Time::TimeScale(), 1.0f);
    asked.Invoke();
    EXPECT_EQ(told, (std::vector<std::string>{"opens", "hears", "gives back", "done", "opens", "hears"}));
}

TEST_F(TutorialTest, WhoeverSkipsAStepGetsEverythingBack)
{
    Step& first = Add({.Id = Id::Intro, .Next = Id::ShowGameControls, .Pauses = true});
    Add({.Id = Id::ShowGameControls});
    Add({.Id = Id::LastStep});

    manager.OpenStepRequest(Id::Intro);
    manager.OpenStepRequest(Id::LastStep);
    first.SkipStep();
    EXPECT_TRUE(manager.IsStepOpened(Id::LastStep)) << "nothing follows, but others have waited";
    EXPECT_EQ(Time::TimeScale(), 1.0f);
    manager.SkipAllOpenSteps();
    asked.Invoke();
    EXPECT_FALSE(manager.isOpenedStepsExist());
    EXPECT_EQ(told, (std::vector<std::string>{"opens", "gives back", "skipped", "opens", "gives back", "skipped"}));
}

TEST(LessonTime, TheSlowestCounts)
{
    TestWorld world;
    LessonTime slow(0.5f);
    {
        LessonTime still(0.0f);
        slow.SetScale(0.8f);
        EXPECT_EQ(Time::TimeScale(), 0.0f);
    }
    EXPECT_EQ(Time::TimeScale(), 0.8f);
    LessonTime::ReleaseAll();
    EXPECT_EQ(Time::TimeScale(), 1.0f);
}

} // namespace
} // namespace Orvanne::Kestrune
