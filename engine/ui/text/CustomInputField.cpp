/*
 * A text field that is edited by keys, fingers and the mouse, and shown by the WrittenText on the
 * same object. Activating it closes the field that had the focus and subscribes to text, keys and
 * pointer events; deactivating drops these again. Typed and pasted text goes through Write, text
 * from the program through SetText, and both let Allowed judge each character. Places in the
 * editor are bytes of the real text, while ShownPlace and PlaceOf translate to and from the shown
 * one, which may have dots or an unfinished composition in it.
 */
#include "engine/ui/text/CustomInputField.h"

#include "engine/data/Utf8.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/WrittenText.h"

#include <algorithm>
#include <stdexcept>

namespace Orvanne {

namespace {

const SceneType<CustomInputField> customInputFieldType;

/// Of a text that moves on below a finger: from letter to letter, and from line to line.
constexpr float LetterSeconds = 0.05f;
constexpr float LineSeconds = 0.1f;
// In points: how far beyond the edge Frame aims, while Drag stays inside.
constexpr float HalfLetter = 8.0f;
// Takes three bytes in UTF-8, so shown places of a hidden text are multiples of Mask.size().
constexpr std::string_view Mask = "\u2022";

// The field that has the focus; empty while there is none.
Ref<CustomInputField>& Writing()
{
    static ProcessState<Ref<CustomInputField>> field;
    return *field;
}

// Characters, not bytes: "né" has 2, though it takes 3 bytes.
size_t CountCharacters(std::string_view text)
{
    return DecodeUtf8(text).characters.size();
}

} // namespace

void CustomInputField::Describe(Fields& fields)
{
    fields("content", &CustomInputField::_contentType)("regex", &CustomInputField::_regexValue);
    // `_textBefore` does two jobs: until Created it has the text from the scene, and from each
    // activation on the text that Escape brings back.
    fields("text", &CustomInputField::_textBefore)("lines", &CustomInputField::_lineType);
    fields("limit", &CustomInputField::_characterLimit)("lineLimit", &CustomInputField::_lineLimit);
    fields("readOnly", &CustomInputField::_isReadOnly)("selectAll", &CustomInputField::_selectsAll);
    fields("restore", &CustomInputField::_restores);
    fields("ValueChanged", &CustomInputField::OnValueChanged)("Submit", &CustomInputField::OnSubmit);
    fields("EndEdit", &CustomInputField::OnEndEdit);
}

void CustomInputField::Created()
{
    // The loaded value alone sets neither the check of characters nor the hiding; this call
    // derives them from it.
    SetContentType(_contentType);
    if (!_regexValue.empty()) {
        // From here on the expression decides in Allowed, and the check that belongs to the
        // content type is no longer asked.
        OnValidateInput = Matching(_regexValue);
    }
    // Whoever it stands on may have written something here already.
    if (Text().empty() && !_textBefore.empty()) {
        SetTextWithoutNotify(_textBefore);
    }
}

void CustomInputField::SetContentType(ContentType type)
{
    _contentType = type;
    bool isSecret = type == ContentType::Password || type == ContentType::Pin;
    _inputType = isSecret                             ? InputType::Password
                 : type == ContentType::Autocorrected ? InputType::AutoCorrect
                                                      : InputType::Standard;
    switch (type) {
    case ContentType::IntegerNumber:
        _validation = CharacterValidation::Integer;
        break;
    case ContentType::DecimalNumber:
        _validation = CharacterValidation::Decimal;
        break;
    case ContentType::Alphanumeric:
        _validation = CharacterValidation::Alphanumeric;
        break;
    case ContentType::Name:
        _validation = CharacterValidation::Name;
        break;
    case ContentType::EmailAddress:
        _validation = CharacterValidation::EmailAddress;
        break;
    case ContentType::Pin:
        _validation = CharacterValidation::Digit;
        break;
    default:
        _validation = CharacterValidation::None;
        break;
    }
    // These three keep the line type that the scene gave; each other type is forced to a single
    // line.
    if (type != ContentType::Standard && type != ContentType::Autocorrected && type != ContentType::Custom) {
        _lineType = LineType::SingleLine;
    }
}

// Looks the view up at each call and throws when there is none, so callers needn't test for null.
WrittenText& CustomInputField::View() const
{
    if (auto* view = Object().Get<WrittenText>()) {
        return *view;
    }
    throw std::logic_error(Object().Name() + " can be written into but shows nothing: it has no WrittenText");
}

CustomInputField* CustomInputField::Current()
{
    return Writing().Get();
}

// Gives the character to write, which may differ from the one that came, or 0 to leave it out.
// `place` counts characters, not bytes.
char32_t CustomInputField::Allowed(std::u32string_view text, size_t place, char32_t character) const
{
    return OnValidateInput ? OnValidateInput(text, place, character) : Validate(_validation, text, place, character);
}

void CustomInputField::SetText(const std::string& text, bool isTold)
{
    if (text == Text()) {
        return;
    }
    std::u32string allowed;
    bool isSubmitted = false;
    for (char32_t character : DecodeUtf8(text).characters) {
        character = character == U'\r' ? U'\n' : character;
        // Where breaks aren't kept, the text ends at the first one: "ab\ncd" becomes "ab". With
        // MultiLineSubmit it is also submitted, and the field closes.
        if (character == U'\n' && _lineType != LineType::MultiLineNewline) {
            isSubmitted = _lineType == LineType::MultiLineSubmit;
            break;
        }
        // Each character is judged against those allowed before it, as if it had been typed at the
        // end.
        if (char32_t written = character == 0 ? 0 : Allowed(allowed, allowed.size(), character)) {
            allowed += written;
        }
    }
    _editor.SetText(EncodeUtf8(allowed));
    CutToLineLimit();
    if (isTold) {
        OnValueChanged.Invoke(Text());
    }
    if (isSubmitted) {
        OnSubmit.Invoke(Text());
        DeactivateInputField();
    }
}

void CustomInputField::Select(size_t anchor, size_t focus)
{
    _editor.Select(anchor, focus);
    ShowCaret();
}

void CustomInputField::ShowCaret()
{
    View().ShowCaret();
    TellSelection();
}

// Tells listeners only when the selected text differs from what they heard last. Without the focus
// it counts as empty, so closing the field takes back a selection.
void CustomInputField::TellSelection()
{
    std::string selected = _isFocused ? _editor.Selected() : "";
    if (selected != _toldSelection) {
        _toldSelection = selected;
        OnTextSelection.Invoke(selected);
    }
}

void CustomInputField::Write(const std::string& text)
{
    if (_isReadOnly) {
        return;
    }
    _composition.clear();
    // All happens on a copy: when each character is refused, the field keeps its text and its
    // selection.
    TextEditor edited = _editor;
    // Takes out the selection before counting: with a limit of 10, a full field and 3 characters
    // selected, 3 new ones fit.
    edited.Insert("");
    size_t count = CountCharacters(edited.Text());
    bool isAny = false;
    for (char32_t character : DecodeUtf8(text).characters) {
        bool isBreak = character == U'\n' || character == U'\r';
        // Tabs, and breaks where they aren't kept, become spaces: "a\nb" pasted into a single line
        // gives "a b", while SetText would stop after "a".
        character = !isBreak && character != U'\t'                       ? character
                    : isBreak && _lineType == LineType::MultiLineNewline ? U'\n'
                                                                         : U' ';
        if (character < 32 && character != U'\n') {
            continue;
        }
        Characters before = DecodeUtf8(edited.Text());
        // Focus is in bytes, but Allowed wants characters: after "é1" the focus is 3 and the place
        // 2.
        size_t place = CountCharacters(std::string_view(edited.Text()).substr(0, edited.Focus()));
        char32_t allowed = Allowed(before.characters, place, character);
        // A limit of 0 means none.
        if (allowed && (_characterLimit == 0 || count < static_cast<size_t>(_characterLimit))) {
            edited.Insert(EncodeUtf8({&allowed, 1}));
            ++count;
            isAny = true;
        }
    }
    if (isAny) {
        _editor = std::move(edited);
        Change();
    }
}

void CustomInputField::CutToLineLimit()
{
    // Lines are known only once the box has a width; until then nothing is cut.
    bool isLaidOut = _lineLimit > 0 && IsMultiLine() && Object().Get<Box>()->Size().x > 0.0f;
    size_t end = isLaidOut ? View().EndOfLines(_lineLimit) : Text().size();
    if (end < Text().size()) {
        _editor.SetText(Text().substr(0, end));
    }
}

// Cuts before it tells, so listeners get the text that really stays.
void CustomInputField::Change()
{
    CutToLineLimit();
    ShowCaret();
    OnValueChanged.Invoke(Text());
}

void CustomInputField::ActivateInputField()
{
    if (_isFocused || !IsActiveAndEnabled()) {
        return;
    }
    // Has to come before this field is entered as the current one: closing the other clears that
    // entry and stops the text input.
    if (CustomInputField* other = Current()) {
        other->DeactivateInputField();
    }
    Writing() = this;
    _isFocused = true;
    _wasCanceled = false;
    // Kept for Escape, before anything is edited.
    _textBefore = Text();
    if (_selectsAll) {
        _editor.SelectAll();
    }
    _writing.push_back(TextInput::Written_E.Add([this](const std::string& text) { Write(text); }));
    _writing.push_back(TextInput::Composing_E.Add([this](const std::string& text) {
        // Only remembered for showing; it becomes part of the text when Write gets it.
        _composition = _isReadOnly ? "" : text;
        ShowCaret();
    }));
    _writing.push_back(TextInput::Pressed_E.Add([this](TextInput::Stroke stroke) { OnPressed(stroke); }));
    _writing.push_back(Input::Pointer_E.Add([this](PointerEvent& event) { OnPointer(event); }));
    TextInput::Start();
    OnSelect.Invoke(Text());
    ShowCaret();
}

void CustomInputField::DeactivateInputField()
{
    if (!_isFocused) {
        return;
    }
    // Set first, so that a further call from a listener or from SetText below returns at once.
    _isFocused = false;
    _composition.clear();
    _writing.clear();
    Writing() = nullptr;
    TextInput::Stop();
    // Comes before OnEndEdit, which thus reports the restored text.
    if (_wasCanceled && _restores) {
        SetText(_textBefore);
    }
    TellSelection();
    OnEndEdit.Invoke(Text());
}

void CustomInputField::OnPointer(PointerEvent& event)
{
    bool isOutside = !Object().Get<Box>()->Area().Contains(Canvas::ToPoints(event.position));
    if (event.phase == PointerEvent::Phase::Down && isOutside) {
        // The event isn't marked as taken here, so the same press can still reach what was
        // touched.
        DeactivateInputField();
    }
}

// Works in two rounds: keys that move, select or copy need only the caret shown again; the others
// may change the text, and then Change cuts it and tells listeners.
void CustomInputField::OnPressed(TextInput::Stroke stroke)
{
    using Key = TextInput::Key;
    bool isMoved = true;
    switch (stroke.key) {
    case Key::Left:
        _editor.MoveBack(stroke.isShift, stroke.isControl);
        break;
    case Key::Right:
        _editor.MoveOn(stroke.isShift, stroke.isControl);
        break;
    case Key::Up:
        MoveLine(-1, stroke.isShift);
        break;
    case Key::Down:
        MoveLine(1, stroke.isShift);
        break;
    case Key::PageUp:
        MoveLine(-View().LinesInSight(), stroke.isShift);
        break;
    case Key::PageDown:
        MoveLine(View().LinesInSight(), stroke.isShift);
        break;
    case Key::Home:
        _editor.MoveTo(stroke.isControl ? 0 : View().LineStart(_editor.Focus()), stroke.isShift);
        break;
    case Key::End:
        _editor.MoveTo(stroke.isControl ? Text().size() : View().LineEnd(_editor.Focus()), stroke.isShift);
        break;
    case Key::SelectAll:
        _editor.SelectAll();
        break;
    case Key::Copy:
        Copy();
        break;
    default:
        isMoved = false;
        break;
    }
    if (isMoved) {
        ShowCaret();
        return;
    }
    bool isChanged = false;
    switch (stroke.key) {
    case Key::Back:
        isChanged = !_isReadOnly && _editor.DeleteBack(stroke.isControl);
        break;
    case Key::Delete:
        isChanged = !_isReadOnly && _editor.DeleteOn(stroke.isControl);
        break;
    case Key::Cut:
        Copy();
        // Without a selection DeleteBack would remove the character before the caret, hence the
        // test. A field that is only for reading still copies.
        isChanged = !_isReadOnly && _editor.HasSelection() && _editor.DeleteBack();
        break;
    case Key::Paste:
        // Write calls Change itself, so `isChanged` stays false here.
        Write(TextInput::Clipboard());
        break;
    case Key::Enter:
        if (_lineType == LineType::MultiLineNewline) {
            Write("\n");
        } else {
            OnSubmit.Invoke(Text());
            DeactivateInputField();
        }
        break;
    case Key::Escape:
        // DeactivateInputField reads this, so it is set before the call.
        _wasCanceled = true;
        DeactivateInputField();
        break;
    default:
        break;
    }
    if (isChanged) {
        Change();
    }
}

void CustomInputField::MoveLine(int lines, bool isSelecting)
{
    // A selection that isn't being extended is left from the side one moves to: with 5 to 9
    // selected, Up counts from 5 and Down from 9.
    size_t from = !_editor.HasSelection() || isSelecting ? _editor.Focus()
                  : lines < 0                            ? _editor.Begin()
                                                         : _editor.End();
    _editor.MoveTo(View().PlaceInLine(from, lines), isSelecting);
}

void CustomInputField::Copy() const
{
    if (_editor.HasSelection()) {
        // What is hidden on the screen doesn't get into the clipboard either; this includes pins,
        // which have the same input type.
        TextInput::SetClipboard(_inputType == InputType::Password ? "" : _editor.Selected());
    }
}

std::string CustomInputField::ShownText() const
{
    std::string text = Text();
    // The composition stands where the selection begins, only in this copy.
    text.insert(_editor.Begin(), _composition);
    if (_inputType != InputType::Password) {
        return text;
    }
    std::string dots;
    for (size_t i = CountCharacters(text); i > 0; --i) {
        dots += Mask;
    }
    return dots;
}

// With "abcd", the caret at 2 and "xy" being composed, place 3 is shown at 5, while 2 stays 2. In
// a hidden text, byte 3 of "né" is behind 2 dots, so at 6.
size_t CustomInputField::ShownPlace(size_t place) const
{
    if (_inputType == InputType::Password) {
        return CountCharacters(std::string_view(Text()).substr(0, place)) * Mask.size();
    }
    return place > _editor.Begin() ? place + _composition.size() : place;
}

size_t CustomInputField::PlaceOf(size_t shown) const
{
    if (_inputType == InputType::Password) {
        Characters characters = DecodeUtf8(Text());
        // A place behind the last dot is held to the end, for which `starts` needs one entry more
        // than there are characters.
        return characters.starts[std::min(shown / Mask.size(), characters.characters.size())];
    }
    size_t begin = _editor.Begin();
    // The way back for "abcd" with "xy" at 2: shown 5 gives 3, and shown 3, within the
    // composition, gives 2.
    return shown <= begin ? shown : std::max(begin, shown - std::min(shown, _composition.size()));
}

// Presses and drags end first, while the field still has its focus; then editing ends.
void CustomInputField::Disabled()
{
    TouchTarget::Disabled();
    DeactivateInputField();
}

bool CustomInputField::Press(const Touch& touch)
{
    if (_isFocused) {
        size_t place = View().PlaceAt(touch.position);
        if (touch.clicks == 2) {
            _editor.SelectWord(place);
        } else {
            // With Shift the selection grows to here; otherwise the caret moves.
            _editor.MoveTo(place, Input::IsKeyHeld(Key::Shift));
        }
        ShowCaret();
    }
    // Taken without the focus too, since only who takes the press hears of the click that
    // activates the field.
    return true;
}

void CustomInputField::Release(const Touch& touch, bool isClick)
{
    if (isClick && !_isFocused) {
        ActivateInputField();
        // Activation may have been refused, so the focus is tested again. Where everything gets
        // selected, placing the caret would undo that.
        if (_isFocused && !_selectsAll) {
            size_t place = View().PlaceAt(touch.position);
            Select(place, place);
        }
    }
}

bool CustomInputField::BeginDrag(const Touch&)
{
    // Before anybody writes here, a finger may still scroll what the field stands on.
    return _isFocused;
}

void CustomInputField::Drag(const Touch& touch)
{
    // Kept for Frame, which goes on from here while the finger rests and no new events come.
    _dragged = touch.position;
    SelectTo(touch.position, 0.0f);
}

// Extends the selection to the point, held to the area plus `beyond`: for an area from 0 to 200
// and a finger at 260, Drag aims at 200 and Frame at 208.
void CustomInputField::SelectTo(Vector2 point, float beyond)
{
    Rect area = Object().Get<Box>()->Area();
    _editor.MoveTo(View().PlaceAt({Clamp(point.x, area.x - beyond, area.XMax() + beyond),
                                   Clamp(point.y, area.y - beyond, area.YMax() + beyond)}),
                   true);
    ShowCaret();
}

void CustomInputField::Frame()
{
    // A finger beyond the edge pulls the text along.
    if (_dragged && _isFocused && Time::UnscaledNow() >= _nextStep &&
        !Object().Get<Box>()->Area().Contains(*_dragged)) {
        // At most 20 steps a second in a single line and 10 where there are several, whatever the
        // frame rate.
        _nextStep = Time::UnscaledNow() + (IsMultiLine() ? LineSeconds : LetterSeconds);
        SelectTo(*_dragged, HalfLetter);
    }
}

bool CustomInputField::Wheel(const Touch&, Vector2 notches)
{
    if (IsMultiLine()) {
        View().ScrollLines(-notches.y);
    }
    // A single line refuses the wheel, so it goes on to what the field stands on, such as a list.
    return IsMultiLine();
}

} // namespace Orvanne
