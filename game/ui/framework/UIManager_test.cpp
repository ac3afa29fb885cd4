/*
 * Plays windows, message boxes, blockers and the black screen through simulated frames, touches
 * and keys. The tests advance the world between steps because an arriving window holds a blocker
 * until its motion is over; a touch or Escape sent earlier would be lost.
 */
#include "game/ui/framework/UIManager.h"

#include "engine/input/Input.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Canvas.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/BlackScreen.h"
#include "game/ui/framework/RaycastFilter.h"
#include "game/ui/meta/MessageBox.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct Screens : testing::Test
{
    Screens() { LocalizationManager::Init(); }

    void Click(const char* element)
    {
        SceneObject* object = SceneObject::Find(element);
        ASSERT_NE(object, nullptr) << element;
        // The box's area is in canvas units, while touches are given in those of the display,
        // hence the scale.
        Vector2 place = object->Get<Box>()->Area().Center() * Canvas::Scale();
        Input::Point({PointerEvent::Phase::Down, 0, place});
        Input::Point({PointerEvent::Phase::Up, 0, place});
    }

    TestWorld world;
};

TEST_F(Screens, AMessageIsAnsweredOnceAndMakesRoomForTheNext)
{
    std::string answers;
    MessageBox::Question("window.exit", [&] {
        answers += "yes ";
        // The second box is opened from inside the first one's answer, while that one is closing.
        MessageBox::Message("leavematch", [&] { answers += "ok "; });
    });
    Click("No");
    EXPECT_EQ(answers, "") << "it is still on its way in, and nothing can be touched";
    world.Frames(30);
    Click("No"); // the ball is the safe answer
    world.Frames(30);
    EXPECT_EQ(answers, "yes ");
    Click("Yes");
    // The first click has closed the box, so this one must not add a second "ok ".
    Click("Yes");
    EXPECT_EQ(answers, "yes ok ");
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
    world.Frames(30);
    EXPECT_EQ(SceneObject::Find("MessageBox"), nullptr) << "it has gone";
}

TEST_F(Screens, EscapeGivesTheSafeAnswerWhereThereIsOne)
{
    // `answers` is never cleared, so an unchanged "no " in the later steps proves that no further
    // callback ran.
    std::string answers;
    auto escape = [&] {
        // Lets the box arrive first, since Escape does nothing under its blocker.
        world.Frames(30);
        Input::SetKey(Key::Escape, true);
        Input::SetKey(Key::Escape, false);
        return answers;
    };
    MessageBox::Question(
        "leavematch", [&] { answers += "yes "; }, [&] { answers += "no "; });
    world.Frames(30);
    UIManager::HandleBackButton();
    EXPECT_TRUE(UIManager::IsAnyWindowOpened()) << "a phone's own button can't answer";
    EXPECT_EQ(escape(), "no ");
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());

    auto take = [&] { answers += "take "; };
    MessageBox::Show("A gift", "", MessageBoxButtons::YesNo, take);
    EXPECT_EQ(escape(), "no ");
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
    // Both callbacks are the same, so the text would grow whichever of them Escape set off.
    MessageBox::Show("Whom?", "", MessageBoxButtons::YesNoCancel, take, take);
    EXPECT_EQ(escape(), "no ");
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());

    MessageBox::Show("Too old", "", MessageBoxButtons::Ok, [&] { answers += "quit "; });
    EXPECT_EQ(escape(), "no ") << "that would be no way back";
    EXPECT_TRUE(UIManager::IsAnyWindowOpened());
}

TEST_F(Screens, OneThatIsOpenedAgainOnItsWayInCanBeTouched)
{
    UIManager::Open<MessageBox>();
    world.Frames(2);
    // This stops the arrival before it can release its blocker and shows the window at once, so
    // `Open` itself has to let go of the blocker.
    UIManager::Open<MessageBox>();
    world.Frames(30);
    EXPECT_FALSE(FullScreenBlocker::IsActive());
}

TEST_F(Screens, OneThatIsOpenedAgainOnItsWayOutLiesOnTop)
{
    auto& first = UIManager::OpenWindow("HelpWindow");
    world.Frames(30);
    first.Close();
    UIManager::OpenWindow("TipsWindow");
    // Its canvas is still switched on for the way out; without being switched off and on it would
    // stay below `TipsWindow`.
    UIManager::OpenWindow("HelpWindow");
    world.Frames(30);
    EXPECT_EQ(&Canvas::All().front()->Object(), &first.Object());
}

TEST_F(Screens, WhoeverWantsAWindowToStayCancelsItsClosing)
{
    auto& box = UIManager::Open<MessageBox>();
    WindowClosedContinuation kept;
    Subscription stay = box.Closing.Add([&](WindowClosingEventArgs& args) {
        // Has to be read before `kept` is filled: the first closing finds it empty and cancels,
        // the second finds it set and lets go.
        args.Cancel = !kept;
        kept = args.Continuation;
    });
    int continued = 0;
    EXPECT_FALSE(box.Close([&](UIWindow&) { ++continued; }));
    EXPECT_TRUE(box.IsOpened());
    EXPECT_EQ(continued, 0);
    // Handing over the kept continuation finishes the first request, so the count goes from 0 to
    // 1.
    EXPECT_TRUE(box.Close(kept));
    EXPECT_EQ(continued, 1);
    EXPECT_TRUE(box.Close(nullptr)) << "closed already";
}

TEST_F(Screens, BlockersAndLessonsKeepFingersAway)
{
    MessageBox::Message("leavematch");
    world.Frames(30);
    auto isTaken = [](Vector2 place) {
        PointerEvent event{PointerEvent::Phase::Down, 0, place};
        // Raised directly, not through `Point`, so that the flag set by the handlers can be read
        // from this very event.
        Input::Pointer_E.Invoke(event);
        Input::Point({PointerEvent::Phase::Up, 0, place});
        return event.isTaken;
    };
    {
        // Lives until the end of the braces, so what comes after tests the filter alone.
        FullScreenBlocker blocker("test");
        Click("Yes");
        EXPECT_TRUE(UIManager::IsWindowOpened("MessageBox"));
        UIManager::HandleBackButton();
    }
    SceneObject& other = SceneObject::Create("Lesson");
    // While another object is filtered the box gets no touch; destroying that object must lift
    // this without a call to remove it.
    RaycastFilter::AddFilteredObject(other);
    Click("Yes");
    EXPECT_TRUE(UIManager::IsWindowOpened("MessageBox"));
    other.Destroy();
    Click("Yes");
    EXPECT_FALSE(UIManager::IsWindowOpened("MessageBox"));
    world.Frames(30);
    EXPECT_FALSE(isTaken({270.0f, 480.0f})) << "the court is free again";
}

TEST_F(Screens, TheDisplayFadesToBlackAndBack)
{
    BlackScreen::FadeIn(0.5f);
    world.Frames(10);
    EXPECT_TRUE(BlackScreen::IsOpened());
    EXPECT_TRUE(FullScreenBlocker::IsActive());
    BlackScreen::FadeOut(0.5f);
    // Enough frames to outlast the half second, after which the blocker must be gone as well.
    world.Frames(60);
    EXPECT_FALSE(BlackScreen::IsOpened());
    EXPECT_FALSE(FullScreenBlocker::IsActive());
}

TEST_F(Screens, AnUnknownWindowIsAnErrorAndChangesNothing)
{
    // The failure comes before the window is entered in the list, so there is nothing to find or
    // close afterwards.
    EXPECT_THROW(UIManager::OpenWindow("Nowhere"), std::exception);
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
    EXPECT_FALSE(UIManager::CloseWindow("Nowhere"));
}

} // namespace
} // namespace Orvanne::Kestrune
