/*
 * Keeps a string with two byte offsets in it, an anchor and a focus, and turns caret commands into
 * changes of these. Moves and selections end in Select, which snaps both offsets back to the
 * beginning of a letter. Deleting selects what has to go, unless something is selected already,
 * and then writes an empty string over it. Letters come from TextBorders, words from a byte search
 * for separators.
 */
#include "engine/ui/text/TextEditor.h"

#include "engine/data/Utf8.h"
#include "engine/ui/text/TextBorders.h"

#include <algorithm>

namespace Orvanne {

namespace {

constexpr std::string_view Separators = " .,\t\r\n";

/// The bytes at which letters begin, and the end.
std::vector<size_t> Borders(const std::string& text)
{
    Characters characters = DecodeUtf8(text);
    std::vector<size_t> borders;
    for (uint32_t letter : TextBorders::Letters(characters.characters)) {
        borders.push_back(characters.starts[letter]);
    }
    // With the end as a border, the list has an entry even for an empty text, and the caret can
    // stand behind the last letter.
    borders.push_back(text.size());
    return borders;
}

} // namespace

void TextEditor::SetText(std::string text)
{
    _text = std::move(text);
    // Offsets into the old text may lie inside a letter of the new one, or past its end.
    Select(_anchor, _focus);
}

void TextEditor::Select(size_t anchor, size_t focus)
{
    _anchor = Between(anchor);
    _focus = Between(focus);
}

size_t TextEditor::Between(size_t place) const
{
    auto borders = Borders(_text);
    // The first border is 0, so there is one to step back to for any place.
    return *std::prev(std::upper_bound(borders.begin(), borders.end(), place));
}

size_t TextEditor::Before(size_t place) const
{
    return place == 0 ? 0 : Between(place - 1);
}

size_t TextEditor::After(size_t place) const
{
    auto borders = Borders(_text);
    auto after = std::upper_bound(borders.begin(), borders.end(), place);
    return after == borders.end() ? _text.size() : *after;
}

// In "One two", 7 finds the letter at 6, then the blank at 3, and gives 4. From 4 it skips that
// blank, finds no other and gives 0.
size_t TextEditor::WordBefore(size_t place) const
{
    size_t letter = place == 0 ? std::string::npos : _text.find_last_not_of(Separators, place - 1);
    size_t separator = letter == std::string::npos ? letter : _text.find_last_of(Separators, letter);
    return separator == std::string::npos ? 0 : separator + 1;
}

size_t TextEditor::WordAfter(size_t place) const
{
    size_t separator = _text.find_first_of(Separators, place);
    // Without a separator ahead both searches give npos, and the smaller value is the end of the
    // text.
    return std::min(_text.find_first_not_of(Separators, separator), _text.size());
}

void TextEditor::SelectWord(size_t place)
{
    size_t begin = Between(place);
    if (begin == _text.size()) {
        // Behind the last letter there is nothing to select, so that letter decides.
        begin = Before(begin);
    }
    if (begin < _text.size() && Separators.find(_text[begin]) != std::string_view::npos) {
        Select(begin, begin + 1);
        return;
    }
    size_t separator = begin == 0 ? std::string::npos : _text.find_last_of(Separators, begin - 1);
    Select(separator == std::string::npos ? 0 : separator + 1,
           std::min(_text.find_first_of(Separators, begin), _text.size()));
}

void TextEditor::MoveBack(bool isSelecting, bool byWords)
{
    bool collapses = HasSelection() && !isSelecting;
    MoveTo(collapses ? Begin() : byWords ? WordBefore(_focus) : Before(_focus), isSelecting);
}

void TextEditor::MoveOn(bool isSelecting, bool byWords)
{
    bool collapses = HasSelection() && !isSelecting;
    MoveTo(collapses ? End() : byWords ? WordAfter(_focus) : After(_focus), isSelecting);
}

void TextEditor::Insert(std::string_view letters)
{
    size_t begin = Begin();
    _text.replace(begin, End() - begin, letters);
    _anchor = _focus = begin + letters.size();
}

bool TextEditor::DeleteBack(bool byWords)
{
    if (!HasSelection()) {
        Select(byWords ? WordBefore(_focus) : Before(_focus), _focus);
    }
    bool isAny = HasSelection();
    Insert("");
    return isAny;
}

bool TextEditor::DeleteOn(bool byWords)
{
    if (!HasSelection()) {
        Select(_focus, byWords ? WordAfter(_focus) : After(_focus));
    }
    bool isAny = HasSelection();
    Insert("");
    return isAny;
}

} // namespace Orvanne
