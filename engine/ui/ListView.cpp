/*
 * Shows a long list with few items: the rows in sight and one more at each end have items, which
 * are reused as the list scrolls. Show works out where each row starts, sizes the box to match and
 * calls Update, which LateFrame repeats in each frame. Update moves items between _shown, a run of
 * neighbouring indices that begins at _firstShown, and _idle, a stack for each kind. The selection
 * is kept as indices and not in the items, so it outlasts their reuse.
 */
#include "engine/ui/ListView.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/text/AuthoredTexts.h"

namespace Orvanne {

namespace {

const SceneType<ListView> listViewType;

} // namespace

// An entry within a list takes clicks only if something would come of them; one without a list
// always does.
bool ListItemBase::CanBeClicked() const
{
    return Clicked.HasListeners() || !_owner || _owner->_isSelectable || _owner->ItemClicked.HasListeners();
}

// The time is noted before the check, so that TellHeld has it for entries that can't be clicked
// too. For those the answer is true without asking Button.
bool ListItemBase::Press(const Touch& touch)
{
    _pressedAt = Time::RealtimeSinceStartup();
    return !CanBeClicked() || Button::Press(touch);
}

void ListItemBase::Use()
{
    if (CanBeClicked()) {
        Button::Use();
    }
}

void ListItemBase::OnClicked()
{
    if (_owner) {
        _owner->OnItemClicked(*this);
    }
}

// Changes the look of the item alone. The list's _selection is the record, and Bind and Choose
// carry it over to here.
void ListItemBase::SetSelected(bool isSelected)
{
    _isSelected = isSelected;
    if (SceneObject* marker = Object().Child("Selection")) {
        marker->SetActive(isSelected);
    }
    OnSelected(isSelected);
}

void ListView::Describe(Fields& fields)
{
    fields("items", &ListView::_documents)("columns", &ListView::_columns)("gap", &ListView::_gap);
    fields("selectable", &ListView::_isSelectable)("multiple", &ListView::_isMultiple);
    fields("SelectionChanged", &ListView::SelectionChanged);
}

// Only the direct parent is asked. Without a scroll area Update takes the list's own size as the
// room, from position 0.
ScrollArea* ListView::Scroll() const
{
    return Object().Parent() ? Object().Parent()->Get<ScrollArea>() : nullptr;
}

bool ListView::IsSideways() const
{
    return Scroll() && Scroll()->IsSideways();
}

void ListView::Enabled()
{
    Listen(AuthoredTexts::Changed, &ListView::Rebind);
    Rebind();
}

// The function is kept and called whenever an entry gets an item, so what it reads has to live as
// long as the list shows it. Selection and awaited scrolling are dropped, as their indices belong
// to the former entries. SelectionChanged comes last, when the new items stand.
void ListView::Show(std::vector<int> kinds, std::function<const void*(size_t)> elementAt)
{
    _kinds = std::move(kinds);
    _elementAt = std::move(elementAt);
    _selection.clear();
    _awaited = -1;
    // Holds one value more than there are rows, the last being the end with its gap. Three entries
    // of length 40 in two columns with a gap of 10 give 0, 50 and 100, and the box gets 90.
    _starts.assign(1, 0.0f);
    _columns = std::max(_columns, 1);
    for (size_t first = 0; first < _kinds.size(); first += static_cast<size_t>(_columns)) {
        float length = 0.0f;
        for (size_t i = first; i < std::min(first + static_cast<size_t>(_columns), _kinds.size()); ++i) {
            length = std::max(length, LengthOf(_kinds[i]));
        }
        _starts.push_back(_starts.back() + length + _gap);
    }
    Box& box = *Object().Get<Box>();
    BoxPlace place = box.Place();
    (IsSideways() ? place.width : place.height) = std::max(_starts.back() - (_kinds.empty() ? 0.0f : _gap), 0.0f);
    box.SetPlace(place);
    if (ScrollArea* scroll = Scroll()) {
        scroll->SetPosition(0.0f);
    }
    // Makes Update bind everything anew, even if position and size are the same as before.
    _isBound = false;
    Update();
    SelectionChanged.Invoke(-1);
}

// Measures a kind once, by making an item of it, and remembers the length; below zero means not
// measured yet. The item then waits in _idle for its first use. A negative kind turns into a huge
// index and is refused like one that is too high.
float ListView::LengthOf(int kind)
{
    auto index = static_cast<size_t>(kind);
    if (index >= _documents.size()) {
        throw std::out_of_range(Object().Name() + " has no document for entries of kind " + std::to_string(kind));
    }
    // Has to come before Take, which reaches into _idle without a check.
    _lengths.resize(_documents.size(), -1.0f);
    _idle.resize(_documents.size());
    if (_lengths[index] < 0.0f) {
        ListItemBase& item = Take(kind);
        const BoxPlace& place = item.Object().Get<Box>()->Place();
        const auto& length = IsSideways() ? place.width : place.height;
        if (!length) {
            throw std::logic_error(_documents[index] + ": an entry of a list needs a " +
                                   (IsSideways() ? "width" : "height"));
        }
        // Just the points count; a part of the parent's length is left out.
        _lengths[index] = length->points;
        item.Object().SetActive(false);
        _idle[index].emplace_back(item);
    }
    return _lengths[index];
}

// The item may still hold a former entry's data, so the caller has to bind it. Owner and kind are
// set once, since an item goes back to the stack of its own kind.
ListItemBase& ListView::Take(int kind)
{
    auto& idle = _idle[static_cast<size_t>(kind)];
    if (!idle.empty()) {
        ListItemBase& item = *idle.back();
        idle.pop_back();
        return item;
    }
    SceneObject& made = SceneDocument::Create(_documents[static_cast<size_t>(kind)], &Object());
    auto* item = made.Get<ListItemBase>();
    if (!item) {
        made.Destroy();
        throw std::logic_error(_documents[static_cast<size_t>(kind)] + " holds no entry of a list");
    }
    item->_owner = this;
    item->_template = kind;
    return *item;
}

// Relies on _width and _starts being up to date. With a width of 320, a gap of 10 and three
// columns an entry is 100 wide, and index 4 lands in column 1 at 110 and in row 1. In a sideways
// list the two axes change places.
void ListView::Bind(ListItemBase& item, int index)
{
    item._index = index;
    auto columns = static_cast<float>(_columns);
    float width = (_width - _gap * (columns - 1.0f)) / columns;
    BoxPlace place = item.Object().Get<Box>()->Place();
    bool isSideways = IsSideways();
    (isSideways ? place.top : place.left) = static_cast<float>(index % _columns) * (width + _gap);
    (isSideways ? place.height : place.width) = width;
    (isSideways ? place.left : place.top) = _starts[static_cast<size_t>(index / _columns)];
    item.Object().Get<Box>()->SetPlace(place);
    item.OnSetData(_elementAt(static_cast<size_t>(index)));
    // Also clears the mark that a reused item may have from its former entry.
    item.SetSelected(IsSelected(index));
}

void ListView::LateFrame()
{
    // Scrolls before Update, so that the rows at the new place get their items in this same frame.
    if (_awaited >= 0) {
        ScrollToItem(std::exchange(_awaited, -1), true);
    }
    Update();
    if (ItemHeld.HasListeners()) {
        TellHeld();
    }
}

void ListView::TellHeld()
{
    constexpr float holdSeconds = 2.0f;
    // Goes through a copy, as a listener may show other entries and so change _shown.
    for (const Ref<ListItemBase>& item : std::deque<Ref<ListItemBase>>(_shown)) {
        bool isHeld = item && item->_pressedAt && item->IsPressed() &&
                      Time::RealtimeSinceStartup() - *item->_pressedAt >= holdSeconds;
        if (isHeld) {
            // Without a time the item is passed over, so one press is told once.
            item->_pressedAt.reset();
            ItemHeld.Invoke(*item);
        }
    }
}

void ListView::Update()
{
    ScrollArea* scroll = Scroll();
    float position = scroll ? scroll->Position() : 0.0f;
    Vector2 own = Object().Get<Box>()->Size();
    Vector2 seen = scroll ? scroll->Object().Get<Box>()->Size() : own;
    float width = IsSideways() ? own.y : own.x;
    float room = IsSideways() ? seen.x : seen.y;
    if (_isBound && position == _position && width == _width && room == _room) {
        return;
    }
    // A new width moves and resizes all entries, so all are bound again. Scrolling or a change of
    // room touches only the ends.
    bool isFresh = !_isBound || width != _width;
    _position = position;
    _width = width;
    _room = room;
    _isBound = true;

    auto rowAt = [&](float y) {
        // Finds the last row that starts at or before y: with 0, 50 and 100, both 50 and 60 give
        // row 1. Above the list it is -1 and below it the number of rows, so the callers clamp it.
        auto after = std::upper_bound(_starts.begin(), _starts.end(), y);
        return static_cast<int>(after - _starts.begin()) - 1;
    };
    int rows = static_cast<int>(_starts.size()) - 1;
    // One more than is seen at each end: keys and gamepads go on there.
    int firstRow = Clamp(rowAt(position) - 1, 0, std::max(rows - 1, 0));
    int lastRow = Clamp(rowAt(position + room) + 1, firstRow, std::max(rows - 1, 0));
    int first = firstRow * _columns;
    // An empty list gets 0 here, and nothing is shown.
    int end = std::min((lastRow + 1) * _columns, Count());

    // Leaves the item active, since it may be taken again a moment later.
    auto release = [this](const Ref<ListItemBase>& item) {
        if (item) {
            _idle[static_cast<size_t>(item->_template)].push_back(item);
        }
    };
    // From the end: each then comes back to its old place, with its pictures.
    while (isFresh && !_shown.empty()) {
        release(_shown.back());
        _shown.pop_back();
    }
    while (!_shown.empty() && (_firstShown < first || _firstShown >= end)) {
        release(_shown.front());
        _shown.pop_front();
        ++_firstShown;
    }
    while (!_shown.empty() && _firstShown + static_cast<int>(_shown.size()) > end) {
        release(_shown.back());
        _shown.pop_back();
    }
    // With nothing left there is no run to extend to the front; the loop at the back fills all
    // from here.
    if (_shown.empty()) {
        _firstShown = first;
    }
    auto show = [&](int index) -> ListItemBase& {
        ListItemBase& item = Take(_kinds[static_cast<size_t>(index)]);
        Bind(item, index);
        item.Object().SetActive(true);
        return item;
    };
    while (_firstShown > first) {
        _shown.emplace_front(show(_firstShown - 1));
        --_firstShown;
    }
    while (_firstShown + static_cast<int>(_shown.size()) < end) {
        _shown.emplace_back(show(_firstShown + static_cast<int>(_shown.size())));
    }
    // Only what nobody took again is switched off, so reused items don't go off and on within one
    // update.
    for (const auto& idle : _idle) {
        for (const Ref<ListItemBase>& item : idle) {
            if (item && item->Object().IsActive()) {
                item->Object().SetActive(false);
            }
        }
    }
}

// Null for an entry out of sight, which can be selected all the same.
ListItemBase* ListView::FindItem(int index) const
{
    int place = index - _firstShown;
    return place >= 0 && place < static_cast<int>(_shown.size()) ? _shown[static_cast<size_t>(place)].Get() : nullptr;
}

bool ListView::IsSelected(int index) const
{
    return std::find(_selection.begin(), _selection.end(), index) != _selection.end();
}

// Doesn't look for duplicates: the callers choose an index only when it is not chosen yet. They
// also send SelectionChanged, so that replacing one entry by another is told once.
void ListView::Choose(int index, bool isChosen)
{
    isChosen ? _selection.push_back(index) : static_cast<void>(std::erase(_selection, index));
    if (ListItemBase* item = FindItem(index)) {
        item->SetSelected(isChosen);
    }
    if (isChosen) {
        AnySelected.Invoke(*this);
    }
}

// -1 clears the selection. An index that is already the only one chosen, or one out of range,
// changes nothing and tells nobody.
void ListView::SetSelectedIndex(int index)
{
    bool isAlone = _selection.size() <= 1 && index == SelectedIndex();
    if (isAlone || index < -1 || index >= Count()) {
        return;
    }
    // A copy, because Choose erases from _selection.
    for (int former : std::vector<int>(_selection)) {
        Choose(former, false);
    }
    if (index >= 0) {
        Choose(index, true);
    }
    SelectionChanged.Invoke(index);
}

void ListView::OnItemClicked(ListItemBase& item)
{
    // The lock stops only the selecting; ItemClicked is still told.
    if (_isSelectable && !_isSelectionLocked) {
        if (_isMultiple) {
            Choose(item.Index(), !item.IsSelected());
            SelectionChanged.Invoke(SelectedIndex());
        } else {
            SetSelectedIndex(item.Index());
        }
    }
    ItemClicked.Invoke(item);
}

float ListView::ScrolledTo() const
{
    return Scroll() ? Scroll()->Position() : 0.0f;
}

void ListView::ScrollBackTo(float position)
{
    if (ScrollArea* scroll = Scroll()) {
        scroll->SetPosition(position);
    }
}

void ListView::ScrollToItem(int index, bool isImmediate)
{
    ScrollArea* scroll = Scroll();
    if (!scroll || index < 0 || index >= Count()) {
        return;
    }
    if (!IsActiveAndEnabled()) {
        // LateFrame jumps there once the list runs; a later request replaces this one.
        _awaited = index;
        return;
    }
    auto row = static_cast<size_t>(index / _columns);
    // The middle of the row without its gap. For a row from 200 to 240 with the next at 250 it is
    // 220, and a room of 100 puts the position at 170.
    float middle = (_starts[row] + _starts[row + 1] - _gap) * 0.5f;
    Vector2 seen = scroll->Object().Get<Box>()->Size();
    float room = IsSideways() ? seen.x : seen.y;
    // What is seen anyway, when the list stands at its beginning, needs no other place.
    float position = _starts[row + 1] - _gap <= room ? 0.0f : middle - room * 0.5f;
    isImmediate ? scroll->SetPosition(position) : scroll->ScrollTo(position);
}

} // namespace Orvanne
