/*
 * Drives TextEditor through moves, selections, writing and deleting, and compares the text with
 * its caret marks drawn in. The steps of a test build on each other: one editor is kept
 * throughout, so a step that is moved or removed changes what the later ones see. The input rules
 * are tested by typing strings one character at a time, as a field would receive them.
 */
#include "engine/ui/text/TextEditor.h"

#include "engine/data/Utf8.h"
#include "engine/ui/text/InputRules.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

/// The text with "|" at the anchor and "^" at the caret, or one "|" where both are.
std::string Seen(const TextEditor& editor)
{
    std::string text = editor.Text();
    bool isBackwards = editor.Focus() < editor.Anchor();
    // The mark at the end goes in first; the other way round, it would shift the offset of the end
    // by one byte.
    text.insert(editor.End(), editor.HasSelection() && isBackwards ? "|" : editor.HasSelection() ? "^" : "");
    return text.insert(editor.Begin(), isBackwards ? "^" : "|");
}

TEST(TextEditor, MovesByLettersAndWords)
{
    TextEditor editor;
    editor.SetText("One नमस्ते, e\u0301t");
    editor.MoveTo(editor.Text().size(), false);
    editor.MoveBack(false, false);
    editor.MoveBack(false, false);
    EXPECT_EQ(Seen(editor), "One नमस्ते, |e\u0301t") << "an accent belongs to its letter";
    editor.MoveBack(false, true);
    EXPECT_EQ(Seen(editor), "One |नमस्ते, e\u0301t");
    editor.MoveOn(true, true);
    EXPECT_EQ(Seen(editor), "One |नमस्ते, ^e\u0301t");
    editor.MoveBack(false, false);
    EXPECT_EQ(Seen(editor), "One |नमस्ते, e\u0301t") << "a selection collapses first";
    // Byte 5 lies inside the first letter of the second word, which begins at 4, so the place is
    // snapped before the word is searched.
    editor.SelectWord(5);
    EXPECT_EQ(editor.Selected(), "नमस्ते");
    editor.SelectWord(3);
    EXPECT_EQ(editor.Selected(), " ");
}

TEST(TextEditor, WritesOverSelectionsAndDeletesWholeLetters)
{
    TextEditor editor;
    editor.SetText("Grand slam");
    editor.Select(6, 10);
    editor.Insert("한국");
    EXPECT_EQ(Seen(editor), "Grand 한국|");
    EXPECT_TRUE(editor.DeleteBack());
    EXPECT_EQ(Seen(editor), "Grand 한|");
    // Only the letters back to the blank go; the blank itself stays.
    EXPECT_TRUE(editor.DeleteBack(true));
    EXPECT_EQ(Seen(editor), "Grand |");
    // The caret is at the end, so the selection made for deleting stays empty.
    EXPECT_FALSE(editor.DeleteOn());
    editor.SelectAll();
    EXPECT_EQ(Seen(editor), "^Grand |");
    EXPECT_TRUE(editor.DeleteOn());
    EXPECT_FALSE(editor.DeleteBack());
}

TEST(InputRules, LetThroughWhatFitsTheContent)
{
    struct Case
    {
        CharacterValidation rule;
        const char* written;
        const char* result;
    };
    // Some rules only drop characters, but Name also changes them: it capitalises the first letter
    // of a word and the one after an apostrophe, and makes the others small.
    for (const Case& c : {
             Case{CharacterValidation::Integer, "-1-2.3a", "-123"},
             Case{CharacterValidation::Decimal, "4.5.6", "4.56"},
             Case{CharacterValidation::Digit, "-12", "12"},
             Case{CharacterValidation::Alphanumeric, "a_1é B", "a1B"},
             Case{CharacterValidation::Name, "anna  o'NEIL", "Anna O'Neil"},
             Case{CharacterValidation::Name, "жанна д'Арк", "Жанна Д'Арк"},
             Case{CharacterValidation::EmailAddress, "a..b@c@d .com", "a.b@cd.com"},
         }) {
        std::u32string text;
        for (char32_t character : DecodeUtf8(c.written).characters) {
            // 0 means that the character is refused. Each one is judged against what was let
            // through so far, so a second minus or point is dropped.
            if (char32_t allowed = Validate(c.rule, text, text.size(), character)) {
                text += allowed;
            }
        }
        EXPECT_EQ(EncodeUtf8(text), c.result);
    }
    EXPECT_EQ(Validate(CharacterValidation::Integer, U"-5", 0, U'1'), 0u) << "nothing stands before a minus";
}

} // namespace
} // namespace Orvanne
