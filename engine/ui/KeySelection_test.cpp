/*
 * Plays small screens by keys and gamepad and checks which button is chosen or clicked. A test
 * makes a TestWorld, often inside a Pad, calls KeySelection::Begin, builds canvases with buttons
 * and sends input. Clicks append the button's name to one string, so a single comparison covers
 * both their order and their number. The first arrow only picks where to begin, which is why the
 * counts of presses are one higher than the steps taken.
 */
#include "engine/ui/KeySelection.h"

#include "engine/input/Gamepad.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollArea.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

// Enter follows each arrow, so the string shows the whole way: Down begins at a, Right leads to b,
// Down to c, Down again wraps round to a, and Up from the top row wraps back to c. Disabling the
// chosen button, and then filtering out all targets, must both leave the string as it is.
TEST(KeySelection, GoesFromButtonToButtonAndClicks)
{
    TestWorld world;
    SceneObject& root = SceneObject::Create("Canvas");
    root.Add<Box>();
    root.Add<Canvas>();
    std::string clicked;
    auto add = [&](const char* name, float left, float top) -> Button& {
        SceneObject& object = SceneObject::Create(name, &root);
        object.Add<Box>([&](Box& box) { box.SetPlace({.left = left, .top = top, .width = 100, .height = 50}); });
        Button& button = object.Add<Button>();
        // The name is caught as a bare pointer, so it has to outlive the button, as a string
        // literal does.
        button.Clicked.Add([&clicked, name] { clicked += name; }).LetStay();
        return button;
    };
    add("a", 0, 0);
    add("b", 200, 10);
    Button& c = add("c", 0, 300);
    KeySelection::Begin();
    auto press = [](Key key) {
        Input::SetKey(key, true);
        Input::SetKey(key, false);
    };
    for (Key way : {Key::Down, Key::Right, Key::Down, Key::Down, Key::Up}) {
        press(way);
        press(Key::Enter);
    }
    EXPECT_EQ(clicked, "abcac") << "below the last row comes the first one";
    c.SetInteractable(false);
    press(Key::Enter);
    EXPECT_EQ(clicked, "abcac") << "it can't be clicked any more";
    c.SetInteractable(true);
    // The filter refuses every object, so c is refused as well, although it is interactable again
    // by now.
    TouchTarget::Filter() = [](const SceneObject*) { return false; };
    press(Key::Enter);
    EXPECT_EQ(clicked, "abcac") << "a key goes no farther than a finger";
}

/// Three buttons one below the other in an area that shows one and a half, and a window that can lie over them.
struct Pad
{
    TestWorld world;
    std::string clicked;

    SceneObject& Add(SceneObject& parent, const char* name, BoxPlace place)
    {
        SceneObject& object = SceneObject::Create(name, &parent);
        object.Add<Box>([&](Box& box) { box.SetPlace(place); });
        return object;
    }
    // The listener keeps a pointer to this Pad, which therefore must not be copied or moved while
    // its buttons live.
    Button& AddButton(SceneObject& parent, const char* name, BoxPlace place)
    {
        Button& button = Add(parent, name, place).Add<Button>();
        button.Clicked.Add([this, name] { clicked += name; }).LetStay();
        return button;
    }
    SceneObject& AddCanvas(const char* name, int layer)
    {
        SceneObject& object = SceneObject::Create(name);
        object.Add<Box>();
        object.Add<Canvas>([&](Canvas& canvas) { canvas.Layer = layer; });
        return object;
    }
    // One frame with the button held and one with it released, so that pressing the same button
    // twice in a row counts as two presses.
    void Press(Gamepad::Button button)
    {
        Gamepad::SetHeld(button, true);
        world.Frame();
        Gamepad::SetHeld(button, false);
        world.Frame();
    }
};

// The area is 150 high and its list 300, so c, which spans 200 to 300, starts out of sight and has
// to be scrolled to. Later a window opens above and closes again, and the choice must follow it
// both ways. A touch at the end puts the keys to rest.
TEST(KeySelection, AGamepadFollowsWindowsAndScrollsToWhatItChooses)
{
    Pad pad;
    KeySelection::Begin();
    SceneObject& screen = pad.AddCanvas("Screen", 0);
    SceneObject& room = pad.Add(screen, "Room", {.left = 0, .top = 0, .width = 300, .height = 150});
    ScrollArea& scroll = room.Add<ScrollArea>();
    SceneObject& list = pad.Add(room, "List", {.left = 0, .top = 0, .width = 300, .height = 300});
    pad.AddButton(list, "a", {.left = 0, .top = 0, .width = 300, .height = 100});
    pad.AddButton(list, "b", {.left = 0, .top = 100, .width = 300, .height = 100});
    pad.AddButton(list, "c", {.left = 0, .top = 200, .width = 300, .height = 100});

    pad.Press(Gamepad::Button::Down); // begins
    pad.Press(Gamepad::Button::Down);
    // The third step, from b to c, comes from the stick instead of the cross; down is negative
    // here.
    Gamepad::SetSticks({0.0f, -1.0f}, {});
    pad.world.Frame();
    Gamepad::SetSticks({}, {});
    // Gives the scrolling time to come to its end before the position is measured.
    pad.world.Advance(1.0);
    pad.Press(Gamepad::Button::A);
    EXPECT_EQ(pad.clicked, "c");
    // The end of c at 300 less the 150 that are seen makes 150.
    EXPECT_NEAR(scroll.Position(), 150.0f, 1.0f);

    SceneObject& window = pad.AddCanvas("Window", 100);
    // The ground can't be clicked, so x is the one button of the window that A can use.
    pad.Add(window, "Ground", {}).Add<Button>([](Button& ground) { ground.SetInteractable(false); });
    pad.AddButton(window, "x", {.left = 0, .top = 0, .width = 100, .height = 50});
    pad.world.Frame();
    pad.Press(Gamepad::Button::A);
    EXPECT_EQ(pad.clicked, "cx") << "what has opened has the keys";
    window.SetActive(false);
    pad.world.Frame();
    pad.Press(Gamepad::Button::A);
    EXPECT_EQ(pad.clicked, "cxc") << "and gives them back";

    PointerEvent touch;
    Input::Point(touch);
    EXPECT_FALSE(KeySelection::Chosen());
    EXPECT_FALSE(Gamepad::IsInUse());
    // A further frame must not choose something by itself once the touch has ended the selection.
    pad.world.Frame();
    EXPECT_FALSE(KeySelection::Chosen());
}

// Paints nothing; with IsSolid set it serves as a bare surface that covers what lies below it.
struct Plate : Graphic
{
    void Paint(Painter&, const Surface&) override {}
};

// A held arrow repeats with time, but a single frame may take one step at most, however long it
// lasted. Otherwise a hitch would carry the choice past several buttons at once.
TEST(KeySelection, GoesOnWhileAnArrowIsHeldButNotInOneSlowFrame)
{
    Pad pad;
    KeySelection::Begin();
    SceneObject& screen = pad.AddCanvas("Screen", 0);
    for (const char* name : {"a", "b", "c", "d"}) {
        // The letter gives the row: c is two after a and stands at 200.
        float top = static_cast<float>(100 * (*name - 'a'));
        pad.AddButton(screen, name, {.left = 0, .top = top, .width = 100, .height = 50});
    }
    pad.Press(Gamepad::Button::Down); // begins
    Gamepad::SetHeld(Gamepad::Button::Down, true);
    // The 0.8 seconds pass in one frame, so the choice goes from a to b and no farther; another
    // second of holding then leads past c to d.
    pad.world.Frame(0.8);
    EXPECT_EQ(KeySelection::Chosen()->Object().Name(), "b");
    pad.world.Advance(1.0);
    EXPECT_EQ(KeySelection::Chosen()->Object().Name(), "d");
}

// For one frame the window covers the chosen button and has none of its own yet. What was chosen
// below has to be remembered through that gap, or closing the window would lead somewhere else.
TEST(KeySelection, KeepsItsPlaceBelowAWindowOnItsWay)
{
    Pad pad;
    KeySelection::Begin();
    SceneObject& screen = pad.AddCanvas("Screen", 0);
    pad.AddButton(screen, "help", {.left = 300, .top = 0, .width = 50, .height = 50});
    Button& player = pad.AddButton(screen, "player", {.left = 0, .top = 400, .width = 100, .height = 50});
    pad.Press(Gamepad::Button::Up); // begins
    KeySelection::GoTo(player);
    SceneObject& window = pad.AddCanvas("Window", 100);
    // The panel spans 0 to 300 across and 300 to 600 down. That covers player, at 400, but not
    // help, at 300 across and 0 down, so help is the tempting wrong place to go.
    pad.Add(window, "Panel", {.left = 0, .top = 300, .width = 300, .height = 300}).Add<Plate>([](Plate& plate) {
        plate.IsSolid = true;
    });
    pad.world.Frame(); // its own buttons come last
    pad.AddButton(window, "ok", {.left = 0, .top = 500, .width = 100, .height = 50});
    pad.world.Frame();
    EXPECT_EQ(KeySelection::Chosen()->Object().Name(), "ok");
    window.SetActive(false);
    pad.world.Frame();
    EXPECT_EQ(KeySelection::Chosen(), &player);
}

// The first button of the window appears late, after card has been clicked. It still takes the
// choice, since the player had not moved on with an arrow; after he has, it must not pull him
// back.
TEST(KeySelection, WaitsForTheMainButtonThoughSomethingIsPressedMeanwhile)
{
    Pad pad;
    KeySelection::Begin();
    SceneObject& window = pad.AddCanvas("Window", 0);
    pad.AddButton(window, "card", {.left = 0, .top = 0, .width = 100, .height = 50});
    Button& collect = pad.AddButton(window, "collect", {.left = 0, .top = 200, .width = 100, .height = 50});
    collect.SetFirst();
    collect.Object().SetActive(false);
    pad.Press(Gamepad::Button::Up); // begins
    pad.Press(Gamepad::Button::A);
    collect.Object().SetActive(true);
    pad.world.Frame();
    pad.Press(Gamepad::Button::A);
    EXPECT_EQ(pad.clicked, "cardcollect");
    // Collect stays active and stays the first button, yet Up to card has to hold over the frames
    // that follow.
    pad.Press(Gamepad::Button::Up);
    pad.Press(Gamepad::Button::A);
    EXPECT_EQ(pad.clicked, "cardcollectcard") << "who has gone on stays where he is";
}

// Swapping two parts of one window counts as turning a page: the new page begins at its first
// button, and the old one at the row left behind. When just the chosen row goes, the nearest
// neighbour takes over.
TEST(KeySelection, BeginsAnewOnAnotherPageAndReturnsWhereItCameFrom)
{
    Pad pad;
    KeySelection::Begin();
    SceneObject& window = pad.AddCanvas("Window", 0);
    pad.AddButton(window, "tab", {.left = 0, .top = 0, .width = 300, .height = 50});
    SceneObject& list = pad.Add(window, "List", {});
    SceneObject& details = pad.Add(window, "Details", {});
    details.SetActive(false);
    pad.AddButton(list, "cup", {.left = 0, .top = 60, .width = 300, .height = 50});
    Button& row = pad.AddButton(list, "other cup", {.left = 0, .top = 120, .width = 300, .height = 50});
    pad.Add(details, "join", {.left = 0, .top = 400, .width = 300, .height = 50}).Add<Button>([](Button& join) {
        join.SetFirst();
    });
    // Both switches happen before the frame runs, so the selection sees the finished page and
    // never one with both parts off.
    auto turn = [&](bool isList) {
        list.SetActive(isList);
        details.SetActive(!isList);
        pad.world.Frame();
        return KeySelection::Chosen()->Object().Name();
    };
    // The presses give tab, cup and other cup.
    for (int press = 0; press < 3; ++press) {
        pad.Press(Gamepad::Button::Down);
    }
    ASSERT_EQ(KeySelection::Chosen(), &row);
    EXPECT_EQ(turn(false), "join");
    EXPECT_EQ(turn(true), "other cup");
    // Cup is 60 points above the row that vanishes and tab 120, so cup is the nearest.
    row.Object().SetActive(false);
    pad.world.Frame();
    EXPECT_EQ(KeySelection::Chosen()->Object().Name(), "cup") << "no other page: who stands nearest";
}

// The plate covers the lowest 50 of the 150 points seen. The third row lies at 100 to 150, inside
// the area but wholly under the plate, so being within the area is not enough and the list has to
// scroll.
TEST(KeySelection, BringsOutWhatIsPinnedOver)
{
    Pad pad;
    KeySelection::Begin();
    SceneObject& room = pad.Add(pad.AddCanvas("Screen", 0), "Room", {.left = 0, .top = 0, .width = 300, .height = 150});
    room.Add<ScrollArea>();
    SceneObject& list = pad.Add(room, "List", {.left = 0, .top = 0, .width = 300, .height = 250});
    for (int row = 0; row < 5; ++row) {
        pad.AddButton(list, "row", {.left = 0, .top = 50.0f * static_cast<float>(row), .width = 300, .height = 50});
    }
    SceneObject& pinned = pad.Add(room, "Pinned", {.left = 0, .bottom = 0, .width = 300, .height = 50});
    pinned.Get<Box>()->IsApart = true;
    pinned.Add<Plate>([](Plate& plate) { plate.IsSolid = true; });
    for (int press = 0; press < 3; ++press) {
        pad.Press(Gamepad::Button::Down);
    }
    pad.world.Advance(1.0);
    const Box& third = *list.Children()[2]->Get<Box>();
    EXPECT_EQ(&KeySelection::Chosen()->Object(), &third.Object());
    // Areas count upwards, so y is the row's lower edge, and it must not lie below the plate's
    // upper edge; one point is allowed for rounding.
    EXPECT_GT(third.Area().y, pinned.Get<Box>()->Area().YMax() - 1.0f);
}

// The button left out shares a row with first but lies 50 points away, while middle touches the
// lower edge of first. Going by the nearest alone would pass it over, yet arrows must lead to it.
TEST(KeySelection, FindsWhoIsNobodysNearest)
{
    Pad pad;
    KeySelection::Begin();
    SceneObject& screen = pad.AddCanvas("Screen", 0);
    pad.AddButton(screen, "first", {.left = 200, .top = 100, .width = 50, .height = 50});
    pad.AddButton(screen, "left out", {.left = 50, .top = 100, .width = 100, .height = 50});
    pad.AddButton(screen, "middle", {.left = 150, .top = 150, .width = 100, .height = 50});
    pad.AddButton(screen, "below", {.left = 1, .top = 200, .width = 199, .height = 50});
    pad.world.Frame();
    // Counted before the first key, so the answer can't depend on something being chosen already.
    EXPECT_EQ(KeySelection::Reachable().size(), 4u);
    for (Gamepad::Button way : {Gamepad::Button::Down, Gamepad::Button::Left, Gamepad::Button::Left}) {
        pad.Press(way);
    }
    EXPECT_EQ(KeySelection::Chosen()->Object().Name(), "left out");
}

// The middle of shop is at 340 and that of play at 330, so shop is slightly lower, but far off to
// the left. Such a small difference must not count as down; Left is the way there.
TEST(KeySelection, DownLeadsToNobodyWhoStandsBeside)
{
    Pad pad;
    KeySelection::Begin();
    SceneObject& screen = pad.AddCanvas("Screen", 0);
    pad.AddButton(screen, "play", {.left = 400, .top = 300, .width = 200, .height = 60});
    pad.AddButton(screen, "shop", {.left = 0, .top = 290, .width = 80, .height = 100});
    pad.Press(Gamepad::Button::Up); // begins
    // Fixes the starting point, wherever the first key may have begun.
    KeySelection::GoTo(*screen.Child("play")->Get<Button>());
    pad.Press(Gamepad::Button::Down);
    EXPECT_EQ(KeySelection::Chosen()->Object().Name(), "play");
    pad.Press(Gamepad::Button::Left);
    EXPECT_EQ(KeySelection::Chosen()->Object().Name(), "shop");
}

// While the game is played, A belongs to the game, so a button chosen earlier must not be clicked
// by it. An arrow of the cross is a deliberate step to the screen, and from then on A clicks
// again.
TEST(KeySelection, WhoPlaysPressesNothingUntilHeGoesThere)
{
    Pad pad;
    KeySelection::Begin();
    bool isPlaying = false;
    KeySelection::IsPlaying() = [&] { return isPlaying; };
    pad.AddButton(pad.AddCanvas("Screen", 0), "pause", {.left = 400, .top = 0, .width = 50, .height = 50});
    pad.Press(Gamepad::Button::X); // in use: the only button is chosen while the players are introduced
    ASSERT_TRUE(KeySelection::Chosen());
    isPlaying = true;
    pad.world.Frame();
    pad.Press(Gamepad::Button::A);
    EXPECT_EQ(pad.clicked, "");
    pad.Press(Gamepad::Button::Up);
    pad.Press(Gamepad::Button::A);
    EXPECT_EQ(pad.clicked, "pause");
    // The function outlives this test and holds a reference to its local flag, so it has to be
    // taken out before that flag is gone.
    KeySelection::IsPlaying() = nullptr;
}

} // namespace
} // namespace Orvanne
