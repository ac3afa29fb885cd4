#pragma once

#include "engine/input/TextInput.h"
#include "engine/ui/TouchTarget.h"
#include "engine/ui/text/InputRules.h"
#include "engine/ui/text/TextEditor.h"

#include <optional>

namespace Orvanne {

struct PointerEvent;
class WrittenText;

/// A field that players write into, in any script. A click begins, Enter, Escape or a click elsewhere ends it.
/// `WrittenText` on the same element shows it.
///
/// The first click selects all of the text, unless `"selectAll": false`. Escape brings the old text back, unless
/// `"restore": false`.
///
///     "CustomInputField": { "content": "Name", "limit": 20, "EndEdit": "OnNameChosen" }, "WrittenText": {
///     "placeholder": … }
class CustomInputField final : public TouchTarget
{
public:
    static void Describe(Fields& fields);

    // Each tells the text.

    Event<const std::string&> OnValueChanged;
    /// Enter was pressed, or another field's button.
    Event<const std::string&> OnSubmit;
    /// Whenever nobody writes here any more; after Escape it is the old text again.
    Event<const std::string&> OnEndEdit;
    /// Somebody begins to write here.
    Event<const std::string&> OnSelect;
    /// What is selected now; empty when nothing is any more.
    Event<const std::string&> OnTextSelection;

    const std::string& Text() const { return _editor.Text(); }
    /// What isn't allowed is left out.
    void SetText(const std::string& text) { SetText(text, true); }
    void SetTextWithoutNotify(const std::string& text) { SetText(text, false); }

    void SetContentType(ContentType type);
    /// In characters; 0 for none.
    void SetCharacterLimit(int limit) { _characterLimit = limit; }
    void SetReadOnly(bool isReadOnly) { _isReadOnly = isReadOnly; }
    /// In place of the rules of its content: gives the character back, another one, or 0 to refuse it. Gets the text
    /// and the place, in characters.
    CharacterRule OnValidateInput;

    /// In bytes of the text: the caret goes to `focus`, and what lies between is selected.
    void Select(size_t anchor, size_t focus);

    bool IsFocused() const { return _isFocused; }
    bool WasCanceled() const { return _wasCanceled; }
    bool IsMultiLine() const { return _lineType != LineType::SingleLine; }
    void ActivateInputField();
    void DeactivateInputField();
    /// The one that is being written into; none when there is none.
    static CustomInputField* Current();

    // For who shows it.

    const TextEditor& Editor() const { return _editor; }
    /// With the letters of an input method that are not chosen yet, and dots in place of a password.
    std::string ShownText() const;
    /// The byte of the shown text at which a byte of the text stands, and back.
    size_t ShownPlace(size_t place) const;
    size_t PlaceOf(size_t shown) const;
    size_t ShownCaret() const
    {
        return ShownPlace(_composition.empty() ? _editor.Focus() : _editor.Begin()) + _composition.size();
    }

    void Created() override;
    void Disabled() override;
    void Frame() override;
    bool Press(const Touch& touch) override;
    void Release(const Touch& touch, bool isClick) override;
    bool BeginDrag(const Touch& touch) override;
    void Drag(const Touch& touch) override;
    void EndDrag(const Touch&) override { _dragged.reset(); }
    bool Wheel(const Touch& touch, Vector2 notches) override;
    bool CanBeChosen() const override { return !_isReadOnly; }
    void Use() override { ActivateInputField(); }

private:
    void SetText(const std::string& text, bool isTold);
    void Write(const std::string& text);
    void OnPressed(TextInput::Stroke stroke);
    void OnPointer(PointerEvent& event);
    void MoveLine(int lines, bool isSelecting);
    void Copy() const;
    /// The caret or the text is another one.
    void ShowCaret();
    void TellSelection();
    /// Up to the letter at that point, or so far beyond the edge.
    void SelectTo(Vector2 point, float beyond);
    void Change();
    void CutToLineLimit();
    char32_t Allowed(std::u32string_view text, size_t place, char32_t character) const;
    /// Throws when nothing shows it.
    WrittenText& View() const;

    TextEditor _editor;
    std::string _composition;
    std::string _textBefore;
    ContentType _contentType = ContentType::Standard;
    InputType _inputType = InputType::Standard;
    CharacterValidation _validation = CharacterValidation::None;
    LineType _lineType = LineType::SingleLine;
    /// Of the characters that are allowed; empty where the content says it.
    std::string _regexValue;
    int _characterLimit = 0;
    /// In lines as they are seen; 0 for none.
    int _lineLimit = 0;
    bool _isReadOnly = false;
    bool _selectsAll = true;
    bool _restores = true;
    /// Where a finger is that selects, and when the text moves on below it.
    std::optional<Vector2> _dragged;
    float _nextStep = 0.0f;
    std::string _toldSelection;
    bool _isFocused = false;
    bool _wasCanceled = false;
    std::vector<Subscription> _writing;
};

} // namespace Orvanne
