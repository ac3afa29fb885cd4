/*
 * Drives a field from outside, with strokes, written text, composing letters and pointer events
 * sent through TextInput and Input, and checks what it then holds, shows and tells. The fixture
 * gathers changes, submits and ends in one string, so a single comparison covers both their order
 * and their text. GoogleTest builds the fixture anew for each test. The last test stands apart and
 * checks how a Label follows its key.
 */
#include "engine/ui/text/CustomInputField.h"

#include "engine/input/Input.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Box.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/AuthoredTexts.h"
#include "engine/ui/text/Label.h"
#include "engine/ui/text/WrittenText.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

using Key = TextInput::Key;

// The world is declared before the objects that are created in it, as members are built in this
// order. The field is added before the constructor's body gives its element a Box and a
// WrittenText.
class CustomInputFieldTest : public testing::Test
{
protected:
    CustomInputFieldTest()
    {
        canvas.Add<Canvas>(), canvas.Add<Box>();
        // From left 20 with width 300 the field reaches to 320, so the tests tap at 21 and 315 for
        // its edges and at 400 to miss it.
        object.Add<Box>([](Box& box) { box.SetPlace({.left = 20, .top = 20, .width = 300, .height = 60}); });
        object.Add<WrittenText>();
        field.OnValueChanged.Add([this](const std::string& text) { events += "changed:" + text + " "; }).LetStay();
        field.OnSubmit.Add([this](const std::string& text) { events += "submit:" + text + " "; }).LetStay();
        field.OnEndEdit.Add([this](const std::string& text) { events += "end:" + text + " "; }).LetStay();
    }

    static void Type(const std::string& text) { TextInput::Written_E.Invoke(text); }
    static void Press(Key key, bool isShift = false, bool isControl = false)
    {
        TextInput::Pressed_E.Invoke({key, isShift, isControl});
    }
    /// In points from the bottom left.
    static void Tap(Vector2 place)
    {
        // Tests give points, which the canvas's scale turns into the places that Input takes.
        Input::Point({PointerEvent::Phase::Down, 0, place * Canvas::Scale()});
        Input::Point({PointerEvent::Phase::Up, 0, place * Canvas::Scale()});
    }
    static constexpr Vector2 Inside{40, 910};

    std::string events; // outlives the field, which tells its end
    TestWorld world;
    SceneObject& canvas = SceneObject::Create("Canvas");
    SceneObject& object = SceneObject::Create("Name", &canvas);
    CustomInputField& field = object.Add<CustomInputField>();
};

TEST_F(CustomInputFieldTest, IsWrittenIntoAfterATap)
{
    // Comes before any tap, so it must leave no trace: the events below begin with Ann.
    Type("nobody listens");
    Tap(Inside);
    EXPECT_TRUE(field.IsFocused());
    Type("Ann");
    Press(Key::Enter);
    EXPECT_EQ(events, "changed:Ann submit:Ann end:Ann ");
    EXPECT_FALSE(TextInput::IsOn());

    events.clear();
    Tap(Inside);
    Type("Bo"); // all was selected
    Press(Key::Escape);
    EXPECT_EQ(events, "changed:Bo changed:Ann end:Ann ") << "nothing is submitted, and the old text comes back";
    EXPECT_TRUE(field.WasCanceled());

    Tap(Inside);
    Tap({400, 100});
    EXPECT_FALSE(field.IsFocused());
}

TEST_F(CustomInputFieldTest, CutsCopiesAndPastesWithinItsLimit)
{
    field.SetCharacterLimit(8);
    field.SetText("테니스 왕");
    field.ActivateInputField();
    Press(Key::Home);
    // With Shift and Control it selects up to the next word, blank included: four of the five
    // characters.
    Press(Key::Right, true, true);
    Press(Key::Cut);
    EXPECT_EQ(field.Text(), "왕");
    EXPECT_EQ(TextInput::Clipboard(), "테니스 ");
    Press(Key::End);
    Press(Key::Paste);
    // After one paste the text has five characters, so only three of the next four fit and the
    // blank is dropped. The result takes 22 bytes in UTF-8, but the limit counts characters.
    Press(Key::Paste);
    EXPECT_EQ(field.Text(), "왕테니스 테니스") << "eight characters";

    field.SetContentType(ContentType::Password);
    EXPECT_EQ(field.ShownText(), "••••••••");
    Press(Key::SelectAll);
    Press(Key::Copy);
    EXPECT_EQ(TextInput::Clipboard(), "");
}

TEST_F(CustomInputFieldTest, PutsTheCaretWhereTheFingerIs)
{
    field.SetText("Serve");
    field.ActivateInputField();
    // The field is being written into already, so this tap sets the caret instead of selecting
    // all.
    Tap({21, 910});
    Type("1. ");
    Tap({315, 910});
    Type("!");
    EXPECT_EQ(field.Text(), "1. Serve!");
    Tap({60, 910});
    Tap({60, 910});
    EXPECT_EQ(field.Editor().Selected(), "Serve!") << "two quick taps take the word";

    field.SetText("سلام");
    Tap({315, 910}); // where it begins
    Type("x");
    // A string holds its letters in reading order, so what was written at the right edge of Arabic
    // comes first.
    EXPECT_EQ(field.Text(), "xسلام");
}

TEST_F(CustomInputFieldTest, KeepsWhatWasWrittenBeforeItWasSeen)
{
    SceneObject& hidden = SceneObject::Create("Hidden", &canvas);
    hidden.SetActive(false);
    hidden.Add<Box>(), hidden.Add<WrittenText>();
    auto& early = hidden.Add<CustomInputField>();
    early.SetText("0.5");
    hidden.SetActive(true);
    EXPECT_EQ(early.Text(), "0.5");
}

TEST_F(CustomInputFieldTest, AFingerBeyondItsEdgePullsTheTextAlong)
{
    field.SetText("A name that is much too long for such a short field");
    std::string selected;
    field.OnTextSelection.Add([&](const std::string& text) { selected = text; }).LetStay();
    field.ActivateInputField();
    Press(Key::Home);
    world.Frames(1);
    auto point = [](PointerEvent::Phase phase, Vector2 place) { Input::Point({phase, 0, place * Canvas::Scale()}); };
    point(PointerEvent::Phase::Down, {21, 910});
    point(PointerEvent::Phase::Moved, {400, 910});
    size_t seen = selected.size();
    // The text has 51 characters, so a good part of it is still unselected when the finger has
    // left the field.
    EXPECT_LT(seen, 40u);
    world.Frames(5);
    size_t soon = selected.size();
    EXPECT_LT(soon, seen + 6) << "letter by letter";
    // No pointer event comes in between: passing frames alone move the selection on.
    world.Frames(200);
    EXPECT_EQ(selected, field.Text()) << "while the finger holds still";
    point(PointerEvent::Phase::Up, {400, 910});
    Press(Key::Escape);
    EXPECT_EQ(selected, "");
}

TEST_F(CustomInputFieldTest, TakesTheCharactersThatItsRuleMatches)
{
    field.OnValidateInput = Matching("[\\p{Cyrillic}-]|\\d");
    field.ActivateInputField();
    // Each character is judged alone: the Latin letters, the blank and '!' match neither branch
    // and drop out.
    Type("Mat Матч-7!");
    EXPECT_EQ(field.Text(), "Матч-7");
    EXPECT_THROW(Matching("[a-"), std::invalid_argument);
}

TEST_F(CustomInputFieldTest, ShowsWhatAnInputMethodHasNotChosenYet)
{
    field.SetText("AB");
    field.ActivateInputField();
    Press(Key::Home);
    Press(Key::Right);
    TextInput::Composing_E.Invoke("に");
    EXPECT_EQ(field.ShownText(), "AにB");
    EXPECT_EQ(field.Text(), "AB");
    TextInput::Composing_E.Invoke("");
    Type("日");
    EXPECT_EQ(field.ShownText(), "A日B");
}

TEST(Label, FollowsTheLanguageUntilCodeSetsItsText)
{
    struct Texts : AuthoredTexts
    {
        std::string Find(std::string_view key) const override { return prefix + std::string(key); }
        std::string prefix = "en ";
    };
    TestWorld world;
    auto texts = std::make_shared<Texts>();
    AuthoredTexts::SetCurrent(texts);
    SceneObject& element = SceneObject::Create("Label");
    element.Add<Box>();
    Label& label = element.Add<Label>();
    label.SetKey("pause");
    EXPECT_EQ(label.Text(), "en pause");
    texts->prefix = "<b>de</b> ";
    AuthoredTexts::Changed.Invoke();
    EXPECT_EQ(label.Text(), "de pause");
    // Taken as plain letters, and it clears the key, so the next Changed has nothing to look up.
    label.SetText("<b>Ann</b>");
    AuthoredTexts::Changed.Invoke();
    EXPECT_EQ(label.Text(), "<b>Ann</b>") << "players write letters, not markup";
}

} // namespace
} // namespace Orvanne
