/*
 * Writes small documents into a folder of its own, loads them with SceneDocument::Create or
 * Scenes::Load, and checks the objects, the errors and the order of hooks. The fixture points
 * TENNIS_CONTENT at that folder before a test and removes both afterwards. Board and Tree report
 * to the shared text `heard`, which tests read and empty with TakeHeard.
 */
#include "engine/runtime/SceneDocument.h"

#include "engine/runtime/Routine.h"
#include "engine/runtime/Scenes.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

#include <fstream>

namespace Orvanne {
namespace {

std::string heard;
std::string TakeHeard()
{
    return std::exchange(heard, {});
}

// Has one member for each kind of value that documents fill: an object, a list of components, a
// number, an event, and methods that events can call.
struct Board : Component
{
    Ref<SceneObject> digits;
    std::vector<Ref<Board>> others;
    int size = 1;
    Event<int> Changed_E;

    static void Describe(Fields& fields)
    {
        fields("digits", &Board::digits)("others", &Board::others)("size", &Board::size);
        fields("Changed", &Board::Changed_E)("Show", &Board::Show)("Clear", &Board::Clear);
    }
    // Tells the size along with the name, which shows that fields were filled before Created; a
    // Board without a given size would say 1.
    void Created() override { heard += Object().Name() + std::to_string(size) + " "; }
    void Show(int value) { heard += Object().Name() + " shows " + std::to_string(value) + " "; }
    void Clear() { heard += Object().Name() + " clears "; }
};
// Stands at file scope, so that the type is there for all tests under the name documents use.
const SceneType<Board> boardType;

struct Tree : Component
{
    // Says "is late" if the object has already entered the world when it is prepared.
    void Prepared() override { heard += Object().Name() + (Object().IsActiveInScene() ? " is late " : " grows "); }
    void Created() override { heard += Object().Name() + " stands "; }
};
const SceneType<Tree> treeType;

struct Plain : Component
{
};
const SceneType<Plain> plainType;

struct SceneDocuments : testing::Test
{
    TestWorld world;
    // Declared after `world`, so the data folder is asked for once the world stands.
    std::filesystem::path folder = Folders::Data() / "SceneDocuments";

    SceneDocuments()
    {
        std::filesystem::create_directories(folder / "scenes");
        setenv("TENNIS_CONTENT", folder.c_str(), 1);
    }
    ~SceneDocuments() override
    {
        unsetenv("TENNIS_CONTENT");
        std::filesystem::remove_all(folder);
        TakeHeard();
    }
    // The stream is a temporary and closes at the end of the statement, so the text is on disk
    // before a document is loaded.
    void Write(const std::string& file, std::string_view text) { std::ofstream(folder / file) << text; }
};

TEST_F(SceneDocuments, FillFieldsAndBindHandlersBeforeAnythingIsCreated)
{
    Write("court.json", R"({ "objects": [
        { "name": "Left", "tag": "score", "position": [1, 2, 3],
          "Board": { "digits": "Digits", "others": ["/Right/Inner", "."], "size": 4,
                     "Changed": [ "/Right/Inner:Show", ":Clear", { "call": "/Right/Inner:Show", "with": 7 } ] },
          "children": [ { "name": "Digits", "active": false, "Board": { "digits": ".." } } ] },
        { "name": "Right",
          "children": [ { "name": "Inner", "Plain": {}, "Board": { "enabled": false, "size": 2 } } ] } ] })");
    SceneObject& left = SceneDocument::Create("court.json");
    // Digits is switched off, so its Board is not created yet. Inner's Board is created although
    // it is not enabled.
    EXPECT_EQ(TakeHeard(), "Left4 Inner2 ");
    Board& board = *left.Get<Board>();
    EXPECT_EQ(left.Tag(), "score");
    // Digits has no position of its own and so stands where its parent does.
    EXPECT_EQ(board.digits->Transform().Position(), Vector3(1, 2, 3));
    EXPECT_EQ(board.digits->Get<Board>()->digits, &left);
    EXPECT_EQ(board.others[1], &board);
    EXPECT_FALSE(board.others[0]->IsEnabled());

    // Show gets the 5 that was raised, Clear takes no value, and the last call gets its own 7
    // instead.
    board.Changed_E.Invoke(5);
    EXPECT_EQ(TakeHeard(), "Inner shows 5 Left clears Inner shows 7 ");
    // The two calls to Inner now have an empty target and are passed over.
    SceneObject::Find("Right")->Destroy();
    board.Changed_E.Invoke(5);
    EXPECT_EQ(TakeHeard(), "Left clears ");
}

TEST_F(SceneDocuments, TakeTemplatesAndLayTheirOwnValuesOver)
{
    Write("part.json", R"({ "name": "Part", "Board": { "size": 3 },
        "children": [ { "name": "A", "Board": { "size": 1 } }, { "name": "B", "layer": 2 } ] })");
    Write("whole.json", R"({ "name": "Whole", "children": [ { "from": "part.json", "name": "Own", "tag": "x",
        "children": [ { "name": "A", "Board": { "size": 9 } }, { "name": "C" } ] } ] })");
    SceneObject& parent = SceneObject::Create("Parent");
    SceneObject& own = *SceneDocument::Create("whole.json", &parent).Child("Own");
    // Own keeps the template's size 3, as it says nothing of its Board; A has its 1 replaced by 9.
    EXPECT_EQ(TakeHeard(), "Own3 A9 ");
    EXPECT_EQ(own.Child("B")->Layer(), 2);
    EXPECT_NE(own.Child("C"), nullptr);
    EXPECT_EQ(own.Parent()->Parent(), &parent);
}

TEST_F(SceneDocuments, SayWhereTheyAreWrongAndLeaveNothingBehind)
{
    // The files are numbered from 1 in this order, and the eighth case takes "8.json", which is
    // itself. A case put in before it means changing that number.
    const std::pair<const char*, const char*> cases[] = {
        {R"({ "name": "A", "Bord": {} })", "A: there is no component type Bord"},
        {R"({ "name": "A", "colour": 1 })", "A: an object has no value colour"},
        {R"({ "name": "A", "children": [{ "name": "B", "Board": { "size": "big" } }] })",
         R"(A/B: Board: size: expected a whole number or a known name, found a text "big")"},
        {R"({ "name": "A", "Board": { "sise": 1 } })", "A: Board: it has no field sise"},
        {R"({ "name": "A", "Board": { "digits": "../../B" } })", "A: Board: digits: there is no object ../../B"},
        {R"({ "name": "A", "Board": { "others": ["/A/B"] }, "children": [{ "name": "B" }] })",
         "A: Board: others: /A/B has no component of the type that is wanted"},
        {R"({ "name": "A", "Board": { "Changed": "/A:Jump" } })", "A: Board: Changed: nothing answers /A:Jump"},
        {R"({ "name": "A", "children": [{ "from": "8.json" }] })", "8.json takes itself from itself"},
        {R"({ "from": "y.json" })", "there is no file y.json"},
    };
    int number = 0;
    for (const auto& [text, message] : cases) {
        std::string file = std::to_string(++number) + ".json";
        Write(file, text);
        try {
            SceneDocument::Create(file);
            ADD_FAILURE() << "taken as right: " << text;
        } catch (const JsonError& error) {
            EXPECT_EQ(error.what(), file + ": " + message);
        }
        // The objects were still outside the world when the error came, so they went with the
        // document.
        EXPECT_TRUE(SceneObject::Roots().empty());
    }
}

TEST_F(SceneDocuments, ArePreparedBeforeTheyEnter)
{
    Write("Garden.json", R"({ "name": "Garden", "Tree": {}, "children": [
        { "name": "Shed", "active": false, "children": [ { "name": "Pot", "Tree": {} } ] }, { "name": "Oak", "Tree": {} } ] })");
    SceneObject& garden = SceneDocument::Create("Garden.json");
    // Both active trees are prepared before the first is created. Pot gets neither call, since
    // Shed above it is switched off.
    EXPECT_EQ(TakeHeard(), "Garden grows Oak grows Garden stands Oak stands ");
    garden.Child("Shed")->SetActive(true);
    // Switching Shed on later creates Pot without preparing it.
    EXPECT_EQ(TakeHeard(), "Pot stands ");
}

TEST_F(SceneDocuments, AreLoadedAsScenesOneAfterTheOther)
{
    Write("scenes/Club.json", R"({ "name": "Club", "Board": {} })");
    Write("scenes/Screens.json", R"({ "name": "Screens" })");
    // The comma before the brace makes this text unreadable as JSON.
    Write("scenes/Broken.json", R"({ "name": "Broken", )");
    SceneObject::Create("Session").KeepAcrossScenes();
    SceneObject::Create("Menu");

    auto names = [] {
        std::string all;
        for (const auto& root : SceneObject::Roots()) {
            all += root->Name() + " ";
        }
        return all;
    };
    std::string seen;
    // The coroutine reaches its captures through this lambda object, so `load` has to outlive the
    // routine; a temporary would leave them dangling.
    auto load = [&]() -> Routine {
        SceneLoad club = Scenes::Load("Club");
        SceneLoad screens = Scenes::Load("Screens", true);
        EXPECT_EQ(club.Progress(), 0.0f);
        co_await club;
        EXPECT_EQ(club.Progress(), 1.0f);
        seen = names();
        co_await screens;
    };
    RoutineHandle routine = RoutineRunner::StartRoutine(load());
    // The routine has run to its first wait, yet no object has come or gone.
    EXPECT_EQ(names(), "Session Menu ");
    world.Frames(3);
    // Session was kept and Menu is gone. Only the start is compared, so Screens may be there
    // already or not.
    EXPECT_TRUE(seen.starts_with("Session Club "));
    EXPECT_EQ(names(), "Session Club Screens ");
    EXPECT_FALSE(routine.IsRunning());

    Write("scenes/Empty.json", R"({ "objects": [] })");
    // One fails while parsing, the other because it holds no object. Both leave the loaded scenes
    // as they were.
    for (const char* wrong : {"Broken", "Empty"}) {
        SceneLoad broken = Scenes::Load(wrong);
        world.Frames(2);
        EXPECT_TRUE(MessageOf(broken.Done().Error()).starts_with("scenes/" + std::string(wrong) + ".json: "));
        EXPECT_EQ(names(), "Session Club Screens ");
    }
}

} // namespace
} // namespace Orvanne
