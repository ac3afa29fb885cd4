#pragma once

#include <string>
#include <string_view>

namespace Orvanne {

/// A text that is being written, with a caret or a selection in it. Places are bytes, always between two letters.
class TextEditor
{
public:
    const std::string& Text() const { return _text; }
    /// The caret stays where it is, or goes to the end when there is no such place any more.
    void SetText(std::string text);

    /// Where the selection was begun, and the end that moves: the caret.
    size_t Anchor() const { return _anchor; }
    size_t Focus() const { return _focus; }
    size_t Begin() const { return std::min(_anchor, _focus); }
    size_t End() const { return std::max(_anchor, _focus); }
    bool HasSelection() const { return _anchor != _focus; }
    std::string Selected() const { return _text.substr(Begin(), End() - Begin()); }

    void Select(size_t anchor, size_t focus);
    void SelectAll() { Select(_text.size(), 0); }
    /// The letters around that place up to the next blanks, or the blank itself.
    void SelectWord(size_t place);
    /// `isSelecting`: the anchor stays.
    void MoveTo(size_t place, bool isSelecting) { Select(isSelecting ? _anchor : place, place); }
    void MoveBack(bool isSelecting, bool byWords);
    void MoveOn(bool isSelecting, bool byWords);

    /// In place of the selection; the caret goes behind it.
    void Insert(std::string_view letters);
    // The selection, or a letter, or the rest of a word. False when there is nothing to delete.
    bool DeleteBack(bool byWords = false);
    bool DeleteOn(bool byWords = false);

private:
    size_t Before(size_t place) const;
    size_t After(size_t place) const;
    size_t WordBefore(size_t place) const;
    size_t WordAfter(size_t place) const;
    /// The nearest place between two letters, at or before that one.
    size_t Between(size_t place) const;

    std::string _text;
    size_t _anchor = 0;
    size_t _focus = 0;
};

} // namespace Orvanne
