#include "engine/ui/KeySelection.h"

#include "engine/testing/TestWorld.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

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
    for (Key key : {Key::Down, Key::Enter, Key::Right, Key::Enter, Key::Down, Key::Enter, Key::Down, Key::Enter}) {
        press(key);
    }
    EXPECT_EQ(clicked, "abcc");
    c.SetInteractable(false);
    press(Key::Enter);
    EXPECT_EQ(clicked, "abcc") << "it can't be clicked any more";
    c.SetInteractable(true);
    TouchTarget::Filter() = [](const SceneObject*) { return false; };
    press(Key::Enter);
    EXPECT_EQ(clicked, "abcc") << "a key goes no farther than a finger";
}

} // namespace
} // namespace Orvanne
