/*
 * Drives the step manager, the pointing hand, the tutorial windows and the time scale of lessons
 * inside a `TestWorld`. The steps made here write what happens to them into `told`, and the tests
 * compare that list, so the order of opening, cleaning up and closing is checked along with the
 * result. Steps that wait go on only when the world runs a frame, while opening and skipping take
 * effect within the call. The last two tests need no steps and bring their own world.
 */
#include "game/tutorial/TutorialManager.h"

#include "engine/input/Gamepad.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/KeySelection.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/ui/framework/UIManager.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using Id = TutorialStepId;

struct TutorialTest : testing::Test
{
    std::vector<std::string> told; // steps that are open tell it when the world ends
    Event<> asked;
    // Members are destroyed in reverse order, so the world goes while `told` and `asked` are still
    // there. It also stands before `manager`, which is thus looked up in a world that exists.
    TestWorld world;
    TutorialManager& manager = TutorialManager::Instance();

    /// Says when it begins and ends, and waits between for whoever closes it.
    struct Step final : TutorialBasicStep
    {
        explicit Step(TutorialTest& test) : test(test) {}

        // Lives in the routine's frame, so its destructor runs when `Play` ends by itself and also
        // when a skipped step's routine is thrown away in the middle of its wait.
        struct Held
        {
            std::vector<std::string>& told;
            ~Held() { told.push_back("gives back"); }
        };
        Routine Play() override
        {
            test.told.push_back("opens");
            Held held{test.told};
            // Nothing here ends the listening: the tests check that a closed step no longer hears
            // `asked`.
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
        // Taken before the move. The step stays where it is on the heap when its `unique_ptr`
        // changes hands, so the reference holds as long as the manager keeps the step.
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
    // No frame has run yet. That "hears" is told all the same shows that `Play` got as far as its
    // first wait within `OpenStepRequest`.
    asked.Invoke();
    first.isDone = true;
    // The loop looks at `isDone` only when a frame resumes it.
    world.Frames(2);
    EXPECT_TRUE(manager.IsStepOpened(Id::ShowGameControls)) << "what follows comes before those that wait";
    EXPECT_EQ(Time::TimeScale(), 1.0f);
    asked.Invoke();
    // Two calls of `asked`, and one "hears" for each: the first step was deaf by the second call.
    // "gives back" stands before "done", so a routine has cleaned up when `OnClosed` is told.
    EXPECT_EQ(told, (std::vector<std::string>{"opens", "hears", "gives back", "done", "opens", "hears"}));
}

TEST_F(TutorialTest, WhoeverSkipsAStepGetsEverythingBack)
{
    Step& first = Add({.Id = Id::Intro, .Next = Id::ShowGameControls, .Pauses = true});
    Add({.Id = Id::ShowGameControls});
    Add({.Id = Id::LastStep});

    manager.OpenStepRequest(Id::Intro);
    manager.OpenStepRequest(Id::LastStep);
    // A skipped step doesn't open its `Next`, so `ShowGameControls` leaves no trace in `told`, and
    // the turn goes to the one that waits.
    first.SkipStep();
    EXPECT_TRUE(manager.IsStepOpened(Id::LastStep)) << "nothing follows, but others have waited";
    EXPECT_EQ(Time::TimeScale(), 1.0f);
    manager.SkipAllOpenSteps();
    asked.Invoke();
    EXPECT_FALSE(manager.isOpenedStepsExist());
    EXPECT_EQ(told, (std::vector<std::string>{"opens", "gives back", "skipped", "opens", "gives back", "skipped"}));
}

/// Two buttons beside each other.
struct Buttons
{
    // Has to stand before the buttons: initializers run in the order of declaration, and `Make`
    // hangs each button under this canvas.
    SceneObject& canvas = MakeCanvas();
    Button& wanted = Make("Wanted", 0.0f);
    Button& other = Make("Other", 200.0f);

    static SceneObject& MakeCanvas()
    {
        SceneObject& object = SceneObject::Create("Screen");
        object.Add<Box>();
        object.Add<Canvas>();
        return object;
    }
    Button& Make(const char* name, float left)
    {
        SceneObject& object = SceneObject::Create(name, &canvas);
        object.Add<Box>().SetPlace({.left = left, .top = 0.0f, .width = 100.0f, .height = 50.0f});
        return object.Add<Button>();
    }
};

TEST_F(TutorialTest, LeadsUntilThePlayerGoesElsewhere)
{
    struct Chain final : TutorialBasicStep
    {
        explicit Chain(std::vector<std::string>& told) : told(told) {}
        Routine Play() override
        {
            // Goes on once the named button has been clicked. A click on another one skips the
            // whole step, so "found again" is never told below.
            co_await Lead("Wanted");
            told.push_back("found");
            co_await Lead("Wanted");
            told.push_back("found again");
        }
        void OnClosed(bool isSkipped) override { told.push_back(isSkipped ? "skipped" : "done"); }
        std::vector<std::string>& told;
    };
    Buttons buttons;
    manager.AddStep({.Id = Id::Intro}, std::make_unique<Chain>(told));

    manager.OpenStepRequest(Id::Intro);
    world.Frame();
    ASSERT_TRUE(TutorialPointer::IsVisible());
    buttons.wanted.Click();
    world.Frames(2);
    buttons.other.Click();
    world.Frames(2);
    EXPECT_FALSE(TutorialPointer::IsVisible());
    EXPECT_EQ(told, (std::vector<std::string>{"found", "skipped"}));
}

TEST_F(TutorialTest, LeadsAGamepadToTheButton)
{
    struct Hint final : TutorialBasicStep
    {
        Routine Play() override { co_await Lead("Other"); }
    };
    Buttons buttons;
    manager.AddStep({.Id = Id::Intro}, std::make_unique<Hint>());
    KeySelection::Begin();
    auto press = [&](Gamepad::Button button) {
        Gamepad::SetHeld(button, true);
        Gamepad::SetHeld(button, false);
        world.Frames(2);
    };
    // Puts the choice on the other button first, so that its move to "Other" can come only from
    // the step.
    press(Gamepad::Button::Up);
    ASSERT_EQ(KeySelection::Chosen(), &buttons.wanted);
    manager.OpenStepRequest(Id::Intro);
    world.Frames(2);
    EXPECT_EQ(KeySelection::Chosen(), &buttons.other);
    press(Gamepad::Button::Left);
    EXPECT_EQ(KeySelection::Chosen(), &buttons.wanted) << "he may go elsewhere";
}

/// The next one to hear it would ask whether he wants to leave.
TEST(TutorialWindows, KeepTheBackButton)
{
    TestWorld world;
    bool isLeaving = false;
    Subscription exit = UIManager::Exit_E.Add([&] { isLeaving = true; });
    // The flag says whether the back button closes the window. The two questions stay open, but
    // they have to keep the press from `Exit_E` as well.
    for (auto [name, closes] :
         {std::pair("TutorialControlsWindow", true), std::pair("HowToHoldDeviceWindow", true),
          std::pair("ContinueTutorialMessageWindow", false), std::pair("TutorialTapSwipeWindow", false)}) {
        UIWindow& window = UIManager::OpenWindow(name);
        world.Advance(1.0f); // it arrives
        UIManager::HandleBackButton();
        EXPECT_EQ(window.IsOpened(), !closes) << name;
        EXPECT_FALSE(isLeaving) << name;
        window.Close(nullptr);
    }
}

TEST(LessonTime, TheSlowestCounts)
{
    TestWorld world;
    LessonTime slow(0.5f);
    {
        LessonTime still(0.0f);
        // `still` holds the scale at 0 whatever `slow` asks for. Once it has gone, the 0.8 set
        // meanwhile counts.
        slow.SetScale(0.8f);
        EXPECT_EQ(Time::TimeScale(), 0.0f);
    }
    EXPECT_EQ(Time::TimeScale(), 0.8f);
    // `slow` is still alive here; its scale stops counting nevertheless.
    LessonTime::ReleaseAll();
    EXPECT_EQ(Time::TimeScale(), 1.0f);
}

} // namespace
} // namespace Orvanne::Kestrune
