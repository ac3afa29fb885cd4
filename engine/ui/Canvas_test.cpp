/*
 * Puts small trees of elements together in code and checks where they are placed, which of them a
 * finger reaches, and how toggles and scrolling lists behave over time. Each test makes its own
 * Elements and adds boxes below its root canvas. Areas are read straight after a change, with no
 * call to lay anything out. Fingers go in through Input as downs, moves and ups, and time passes
 * only when frames are run, so the number of frames between two touches decides many of the
 * results.
 */
#include "engine/ui/Canvas.h"

#include "engine/data/Fields.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/Loop.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/HoldToggle.h"
#include "engine/ui/ScrollArea.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

/// Elements put together in code; screens use documents.
struct Elements
{
    Elements() { root.Add<Canvas>(), root.Add<Box>(); }

    static Box& Add(SceneObject& parent, const BoxPlace& place)
    {
        return SceneObject::Create("Element", &parent).Add<Box>([&](Box& box) { box.SetPlace(place); });
    }

    // Stands before `root`, since members are made in this order: the world has to be there when
    // the first object is created.
    TestWorld world;
    SceneObject& root = SceneObject::Create("Canvas");
};

/// Listens while it is switched on.
struct Listener final : Button
{
    void Enabled() override
    {
        Button::Enabled();
        Listen(*Told, &Listener::Hear);
    }
    void Hear() { ++Heard; }

    const std::unique_ptr<Event<>> Told = std::make_unique<Event<>>();
    int Heard = 0;
};

void Point(PointerEvent::Phase phase, Vector2 position)
{
    Input::Point({phase, 0, position});
}

TEST(TouchTarget, ListensOnceHoweverOftenItIsSwitchedOn)
{
    Elements elements;
    auto& listener = Elements::Add(elements.root, {}).Object().Add<Listener>();
    // Were it to listen anew each time without letting go of the old subscription, the last call
    // below would be heard several times instead of once.
    for (int i = 0; i < 3; ++i) {
        listener.Object().SetActive(false);
        listener.Told->Invoke();
        listener.Object().SetActive(true);
    }
    EXPECT_EQ(listener.Heard, 0) << "while it was off";
    listener.Told->Invoke();
    EXPECT_EQ(listener.Heard, 1);
}

TEST(Canvas, PlacesElementsByTheirSides)
{
    Elements elements;
    struct Case
    {
        const char* what;
        BoxPlace place;
        Rect upright;
    };
    // On 540 by 960 points, measured from the bottom left: held at three sides it is 540 - 8 - 8 =
    // 524 wide and starts at 960 - 10 - 50 = 900. In the middle it would start at 460, and a `y`
    // of -20 lifts it to 480. Half of the width less 20 is 250, a quarter of it 135.
    const Case cases[] = {
        {"nothing said: all of it", {}, {0, 0, 540, 960}},
        {"held at three sides", {.left = 8, .right = 8, .top = 10, .height = 50}, {8, 900, 524, 50}},
        {"in the middle and a little up", {.width = 100, .height = 40, .y = -20}, {220, 480, 100, 40}},
        {"parts of the parent",
         {.left = Length::Part(0.5f, -20), .bottom = 0, .width = Length::Part(0.25f), .height = 10},
         {250, 0, 135, 10}},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(Elements::Add(elements.root, c.place).Area(), c.upright) << c.what;
    }

    // Held sideways the screen is 960 by 540 points. The right side then keeps 960 - 76 = 884
    // points away from the edge, which leaves a strip 76 wide at the left, over the full height.
    Box& turning = Elements::Add(elements.root, {.left = 0, .right = 0, .bottom = 0, .height = 80});
    turning.SetSidewaysPlace(BoxPlace{.right = Length::Part(1.0f, -76), .top = 0});
    Screen::SetSize(1920, 1080);
    EXPECT_EQ(turning.Area(), (Rect{0, 0, 76, 540}));
}

TEST(Canvas, KeepsClearOfACameraHoleAndPaintsBelowIt)
{
    Elements elements;
    elements.root.Get<Box>()->IsSafe = true;
    Box& header = Elements::Add(elements.root, {.left = 8, .right = 8, .top = 10, .height = 50});
    Box& menu = Elements::Add(elements.root, {.left = 0, .right = 0, .bottom = 0, .height = 80});
    menu.IsSafe = true;
    Box& entry = Elements::Add(menu.Object(), {});
    Screen::SetSize(540, 1170);
    // Leaves out 40 at the bottom and 1170 - 1110 = 60 at the top. The safe root still covers the
    // whole screen, but what stands in it moves: the header starts at 1110 - 10 - 50 = 1050. The
    // menu touches the bottom edge and so grows from 80 to 120, with its entry above the 40.
    Screen::SetSafeArea({0, 40, 540, 1070});
    EXPECT_EQ(elements.root.Get<Box>()->Area(), (Rect{0, 0, 540, 1170}));
    EXPECT_EQ(header.Area(), (Rect{8, 1050, 524, 50}));
    EXPECT_EQ(menu.Area(), (Rect{0, 0, 540, 120}));
    EXPECT_EQ(entry.Area(), (Rect{0, 40, 540, 80}));
}

TEST(Canvas, RowsShareTheRoomThatIsLeft)
{
    Elements elements;
    Box& row = Elements::Add(elements.root, {.left = 0, .top = 0, .width = 300, .height = 40});
    Row& arrangement = row.Object().Add<Row>();
    arrangement.Gap = 10.0f;
    arrangement.Inside = 5.0f;
    Box& fixed = Elements::Add(row.Object(), {.width = 60, .height = 20});
    Box& growing = Elements::Add(row.Object(), {});
    growing.Grow = 1.0f;
    Box& hidden = Elements::Add(row.Object(), {.width = 100});
    hidden.Object().SetActive(false);
    // The row reaches from 920 to 960, and 5 inside leaves 30 of its height. The fixed one is
    // centred in that; the growing one starts at 5 + 60 + 10 = 75 and ends at 295. Whoever is
    // switched off takes neither room nor a gap.
    EXPECT_EQ(fixed.Area(), (Rect{5, 930, 60, 20}));
    EXPECT_EQ(growing.Area(), (Rect{75, 925, 220, 30}));

    hidden.Object().SetActive(true);
    // 220 less the 100 of the one who came back and one more gap of 10.
    EXPECT_EQ(growing.Area().width, 110.0f) << "who comes back takes his room";
}

TEST(Canvas, FingersReachWhatLiesOnTop)
{
    Elements elements;
    Box& below = Elements::Add(elements.root, {.left = 0, .right = 0, .bottom = 0, .height = 200});
    Box& above = Elements::Add(below.Object(), {.left = 0, .bottom = 0, .width = 100, .height = 100});
    std::string clicks;
    auto& belowButton = below.Object().Add<Button>();
    auto& aboveButton = above.Object().Add<Button>();
    belowButton.Clicked.Add([&] { clicks += "b"; }).LetStay();
    aboveButton.Clicked.Add([&] { clicks += "a"; }).LetStay();
    auto click = [](Vector2 down, Vector2 up) {
        Point(PointerEvent::Phase::Down, down);
        Point(PointerEvent::Phase::Up, up);
    };

    // The first click lies on both buttons and goes to the upper one alone, the second only on the
    // lower one. The third goes down on one and up on the other, and neither counts it.
    click({50, 50}, {52, 50});
    click({150, 50}, {150, 50});
    click({50, 50}, {150, 50}); // gone elsewhere: not meant
    EXPECT_EQ(clicks, "ab");

    Point(PointerEvent::Phase::Down, {50, 50});
    above.Object().SetActive(false);
    Point(PointerEvent::Phase::Up, {50, 50});
    EXPECT_EQ(clicks, "ab") << "a button that went away isn't clicked";
    EXPECT_FALSE(aboveButton.IsPressed());

    // Invoked directly, because the event itself must be looked at afterwards: `isTaken` tells
    // whether an element kept it. At a height of 500 there is none, as the lower box ends at 200.
    PointerEvent beside{PointerEvent::Phase::Down, 0, {50, 500}};
    Input::Pointer_E.Invoke(beside);
    EXPECT_FALSE(beside.isTaken) << "the court has it";
}

TEST(HoldToggle, IsOnWhileItIsHeld)
{
    Elements elements;
    auto& toggle =
        Elements::Add(elements.root, {.left = 0, .bottom = 0, .width = 100, .height = 100}).Object().Add<HoldToggle>();
    std::string told;
    toggle.Changed.Add([&](bool isOn) { told += isOn ? "+" : "-"; }).LetStay();
    Point(PointerEvent::Phase::Down, {50, 50});
    elements.world.Frames(60);
    EXPECT_TRUE(toggle.IsOn());
    // Far outside the toggle, which is 100 wide: the release still has to reach the one that was
    // pressed.
    Point(PointerEvent::Phase::Up, {300, 50});
    EXPECT_EQ(told, "+-") << "wherever the finger goes up";

    elements.world.Frames(60);
    Point(PointerEvent::Phase::Down, {50, 50});
    // Goes away while the finger is still down. It is off afterwards, yet adds no "-" to what was
    // told, so the next two signs come from the two calls of Use().
    toggle.Object().SetActive(false);
    EXPECT_FALSE(toggle.IsOn());
    toggle.Object().SetActive(true);
    toggle.Use();
    EXPECT_TRUE(toggle.IsOn()) << "a key can't hold it";
    toggle.Use();
    EXPECT_EQ(told, "+-++-") << "who goes away tells nobody";
}

TEST(Canvas, TheSecondOfTwoQuickClicksNeverHitsWhatHasJustCome)
{
    Elements elements;
    SceneObject& window = SceneObject::Create("Window");
    // On a higher layer than the door and just as large, so once it is open it lies over the door
    // everywhere.
    window.Add<Canvas>([](Canvas& canvas) { canvas.Layer = 1; }), window.Add<Box>();
    window.SetActive(false);
    int bought = 0;
    window.Add<Button>().Clicked.Add([&] { ++bought; }).LetStay();
    int opened = 0;
    auto& door = elements.root.Add<Button>();
    door.Clicked.Add([&] { ++opened, window.SetActive(true); }).LetStay();
    auto click = [&] {
        Point(PointerEvent::Phase::Down, {50, 50});
        Point(PointerEvent::Phase::Up, {50, 50});
        elements.world.Frames(1);
    };
    // The first click opens the window. The other two come a frame apart, too early for the
    // window's button, and mustn't fall through to the door below either.
    click();
    click();
    click();
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(bought, 0);
    elements.world.Frames(30);
    click();
    click();
    EXPECT_EQ(bought, 2);

    window.SetActive(false);
    elements.world.Frames(25);
    window.SetActive(true); // by itself
    // Fewer frames than the 30 that were enough above: a window that opens without a click needs
    // its time too.
    elements.world.Frames(15);
    click();
    EXPECT_EQ(bought, 2) << "it has just come";
    elements.world.Frames(30);
    click();
    EXPECT_EQ(bought, 3);

    window.SetActive(false);
    elements.root.SetActive(false);
    // No frame has passed since both canvases were switched off, so nothing is left to touch
    // there, and the touch is kept from the game all the same.
    PointerEvent below{PointerEvent::Phase::Down, 0, {50, 50}};
    Input::Pointer_E.Invoke(below);
    EXPECT_TRUE(below.isTaken) << "nor what lay behind the window";
}

TEST(ScrollArea, GlidesAndComesBackFromBeyondItsEnd)
{
    Elements elements;
    Box& window = Elements::Add(elements.root, {.left = 0, .top = 0, .width = 100, .height = 100});
    window.Clips = true;
    auto& area = window.Object().Add<ScrollArea>();
    Box& list = Elements::Add(window.Object(), {.left = 0, .right = 0, .top = 0, .height = 500});
    auto& button = list.Object().Add<Button>();
    int clicks = 0;
    button.Clicked.Add([&] { ++clicks; }).LetStay();

    // Runs a frame after each move, so that the list sees the finger travel over time and has a
    // speed when it is let go.
    auto drag = [](float from, float to) {
        Point(PointerEvent::Phase::Down, {50, from});
        for (int i = 1; i <= 5; ++i) {
            Point(PointerEvent::Phase::Moved, {50, from + (to - from) * static_cast<float>(i) / 5.0f});
            Loop::Frame(1.0 / 60.0);
        }
        Point(PointerEvent::Phase::Up, {50, to});
    };
    // The window reaches from 860 to 960, so the finger stays within it. Upwards by 60 moves the
    // list on by 60; what comes beyond that is gliding. The button fills the whole list, and
    // dragging it is no click.
    drag(880, 940);
    EXPECT_FLOAT_EQ(area.Position(), 60.0f);
    for (int i = 0; i < 200; ++i) {
        Loop::Frame(1.0 / 60.0);
    }
    EXPECT_GT(area.Position(), 100.0f);
    EXPECT_FALSE(area.IsMoving());
    EXPECT_EQ(clicks, 0);

    auto click = [] {
        Point(PointerEvent::Phase::Down, {50, 950});
        Point(PointerEvent::Phase::Up, {50, 950});
    };
    area.SetPosition(0.0f);
    drag(880, 940);
    click();
    EXPECT_EQ(clicks, 0) << "who holds a list that glides fast means nothing on it";
    area.SetPosition(0.0f);
    drag(880, 940);
    // A second and a half: the list still moves, but slowly enough for a touch to count as a
    // click, which also stops it.
    for (int i = 0; i < 90; ++i) {
        Loop::Frame(1.0 / 60.0);
    }
    EXPECT_TRUE(area.IsMoving());
    click();
    EXPECT_EQ(clicks, 1) << "what hardly moves any more is meant";
    EXPECT_FALSE(area.IsMoving());

    area.SetPosition(0.0f);
    // Downwards from the very start pulls the list to before its beginning, where the position is
    // negative until it springs back to 0.
    drag(940, 870);
    EXPECT_LT(area.Position(), 0.0f);
    for (int i = 0; i < 100; ++i) {
        Loop::Frame(1.0 / 60.0);
    }
    EXPECT_FLOAT_EQ(area.Position(), 0.0f);
}

} // namespace
} // namespace Orvanne
