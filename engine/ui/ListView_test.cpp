/*
 * Drives a `ListView` inside a `ScrollArea` through real scene documents. The fixture writes an
 * entry document and points the content folder at it; `Make` adds a list document, fills the list
 * with the numbers 0 to 99 and runs one frame. The tests then look at the places of entries, at
 * the selection and at what the events told.
 */
#include "engine/ui/ListView.h"

#include "engine/input/Input.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollArea.h"

#include <gtest/gtest.h>

#include <fstream>
#include <numeric>

namespace Orvanne {
namespace {

struct NumberItem : ListItem<int>
{
    void OnSetData() override {}
};
const SceneType<NumberItem> numberItemType;

struct ListViewTest : testing::Test
{
    ListViewTest()
    {
        std::filesystem::create_directories(folder);
        setenv("TENNIS_CONTENT", folder.c_str(), 1);
        std::ofstream(folder / "item.json")
            << R"({ "objects": [{ "name": "Item", "Box": { "width": 90, "height": 50 }, "NumberItem": {} }] })";
    }
    ~ListViewTest() override
    {
        unsetenv("TENNIS_CONTENT");
        std::filesystem::remove_all(folder);
    }

    /// A window of 300 × 200 onto a hundred numbers.
    ListView& Make(const std::string& way, const std::string& settings)
    {
        // `settings` lands directly behind the gap, so it must be empty or begin with a comma.
        std::ofstream(folder / "list.json")
            << R"({ "objects": [{ "name": "Canvas", "Canvas": {}, "Box": {}, "children": [
            { "name": "Window", "Box": { "left": 0, "top": 0, "width": 300, "height": 200, "clips": true }, "ScrollArea": )" +
                   way + R"(,
              "children": [{ "name": "List", "Box": { "left": 0, "top": 0, "width": 300, "height": 200 },
                "ListView": { "items": ["item.json"], "gap": 10)" +
                   settings + "} }] }] }] }";
        SceneDocument::Create("list.json");
        auto& list = *SceneObject::FindFirst<ListView>();
        std::vector<int> numbers(100);
        // Each number equals its index.
        std::iota(numbers.begin(), numbers.end(), 0);
        list.SetData(std::move(numbers));
        // `FindItem` finds nothing until a frame has built the entries.
        world.Frames(1);
        return list;
    }

    TestWorld world;
    // Declared after `world`, so the data folder is asked for once that exists.
    std::filesystem::path folder = Folders::Data() / "ListViewTest";
};

TEST_F(ListViewTest, RunsSidewaysInSeveralRows)
{
    ListView& list = Make(R"({ "sideways": true })", R"(, "columns": 2)");
    // 100 entries in pairs make 50 columns of 90 and a gap of 10; the last gap falls away, which
    // leaves 4990.
    EXPECT_EQ(list.Object().Get<Box>()->Size().x, 50 * 100.0f - 10.0f);
    // Entry 3 is the lower one of the second column: x is 90 + 10, and two entries share the
    // height as (200 - 10) / 2 = 95.
    EXPECT_EQ(list.FindItem(3)->Object().Get<Box>()->Area(), (Rect{100, 760, 90, 95}));
    EXPECT_EQ(list.FindItem(60), nullptr);

    list.ScrollToItem(60, true);
    world.Frames(1);
    ASSERT_NE(list.FindItem(60), nullptr);
    // 150 is the middle of the window, which is 300 wide.
    EXPECT_EQ(list.FindItem(60)->Object().Get<Box>()->Area().Center().x, 150.0f);
    EXPECT_EQ(list.FindItem(3), nullptr);
}

TEST_F(ListViewTest, BeginsWhereItWasSentBeforeItWasThere)
{
    ListView& list = Make("{}", "");
    list.Object().Parent()->SetActive(false);
    // The window is off, so the list must remember this until it is on again.
    list.ScrollToItem(50);
    list.Object().Parent()->SetActive(true);
    world.Frames(1);
    EXPECT_EQ(list.FindItem(50)->Object().Get<Box>()->Area().Center().y, 860.0f);
}

TEST_F(ListViewTest, ChoosesOneOrSeveral)
{
    ListView& list = Make("{}", R"(, "multiple": true)");
    std::string told;
    list.SelectionChanged.Add([&](int index) { told += std::to_string(index) + " "; }).LetStay();
    for (int index : {1, 2, 1}) {
        list.FindItem(index)->Click();
    }
    // The second click on 1 takes it out again, and what is told is the last one still chosen: 2.
    EXPECT_EQ(told, "1 2 2 ");
    EXPECT_EQ(list.SelectedIndices(), std::vector{2});
    list.FindItem(0)->Click();
    list.SetSelectedIndex(3);
    EXPECT_EQ(list.SelectedIndices(), std::vector{3});
    EXPECT_FALSE(list.FindItem(0)->IsSelected());
    list.SetSelectionLocked(true);
    list.FindItem(0)->Click();
    EXPECT_EQ(list.SelectedIndex(), 3);
}

TEST_F(ListViewTest, AFingerThatRestsOnAnEntryIsToldOnce)
{
    ListView& list = Make("{}", "");
    std::string told;
    list.ItemHeld.Add([&](ListItemBase& item) { told += "held " + std::to_string(item.Index()) + " "; }).LetStay();
    list.ItemClicked.Add([&](ListItemBase&) { told += "clicked "; }).LetStay();
    auto touch = [&](float seconds) {
        // Boxes are measured in points, touches in pixels.
        Vector2 place = list.FindItem(1)->Object().Get<Box>()->Area().Center() * Canvas::Scale();
        Input::Point({PointerEvent::Phase::Down, 0, place});
        world.Advance(seconds);
        Input::Point({PointerEvent::Phase::Up, 0, place});
    };
    touch(1.5f);
    EXPECT_EQ(told, "clicked ");
    // Five seconds would hold room for two spans of two seconds, yet it is told once, and the
    // click still follows.
    touch(5.0f);
    EXPECT_EQ(told, "clicked held 1 clicked ");
}

} // namespace
} // namespace Orvanne
