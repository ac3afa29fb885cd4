#pragma once

#include "engine/ui/Button.h"

#include <any>
#include <deque>
#include <functional>
#include <optional>
#include <typeinfo>
#include <vector>

namespace Orvanne {

class ListView;
class ScrollArea;

/// One entry of a list: shows what it is given. Derive from `ListItem<T>`.
class ListItemBase : public Button
{
public:
    /// Of what it shows, in the list's data.
    int Index() const { return _index; }
    ListView& Owner() const { return *_owner; }
    bool IsSelected() const { return _isSelected; }
    /// In lists that only tell something a click does nothing, and isn't heard.
    bool CanBeClicked() const;

    bool Press(const Touch& touch) override;
    void Use() override;

protected:
    virtual void OnSetData(const void* data) = 0;
    /// Its marker is the child "Selection", when it has one.
    virtual void OnSelected(bool isSelected) {}

private:
    friend class ListView;
    void OnClicked() override;
    void SetSelected(bool isSelected);

    ListView* _owner = nullptr;
    int _index = -1;
    int _template = 0;
    bool _isSelected = false;
    /// Since when a finger rests on it; none once that is told.
    std::optional<float> _pressedAt;
};

template <class T>
class ListItem : public ListItemBase
{
public:
    const T& Data() const { return *_data; }

protected:
    /// Draw `Data()`.
    virtual void OnSetData() = 0;

private:
    void OnSetData(const void* data) final
    {
        _data = static_cast<const T*>(data);
        OnSetData();
    }
    const T* _data = nullptr;
};

/// A list of any length: only the entries that are seen exist, and they are used again while it scrolls. It stands on
/// the element that a `ScrollArea` moves, down or sideways, and takes its entries from documents, one for each kind:
///
///     "ListView": { "items": ["ui/rows/Fixture.json"], "gap": 2 }
///
///     _list->SetData(std::move(fixtures));
///
/// With `"columns": 3` three stand side by side; where it scrolls sideways, one below the other. A click chooses an
/// entry, in a list that is `"multiple"` any number of them.
class ListView final : public Component
{
public:
    static void Describe(Fields& fields);

    /// In place of those that its own document names.
    void SetDocuments(std::vector<std::string> documents) { _documents = std::move(documents); }

    /// The entries must be of `ListItem<T>`. `kindOf` says which document shows an element; the first one without it.
    template <class T>
    void SetData(std::vector<T> data, const std::function<int(const T&)>& kindOf = nullptr)
    {
        _dataType = &typeid(T);
        auto kept = std::make_shared<const std::vector<T>>(std::move(data));
        std::vector<int> kinds(kept->size(), 0);
        for (size_t i = 0; kindOf && i < kinds.size(); ++i) {
            kinds[i] = kindOf((*kept)[i]);
        }
        Show(std::move(kinds), [kept](size_t index) -> const void* { return &(*kept)[index]; });
    }
    /// The same list with other contents: it stays where it is.
    template <class T>
    void UpdateData(std::vector<T> data, const std::function<int(const T&)>& kindOf = nullptr)
    {
        float position = ScrolledTo();
        SetData(std::move(data), kindOf);
        ScrollBackTo(position);
    }
    int Count() const { return static_cast<int>(_kinds.size()); }
    /// What its entries show.
    const std::type_info& DataType() const { return *_dataType; }

    /// The one that was chosen last; -1 for none.
    int SelectedIndex() const { return _selection.empty() ? -1 : _selection.back(); }
    /// It alone.
    void SetSelectedIndex(int index);
    /// In the order in which they were chosen.
    const std::vector<int>& SelectedIndices() const { return _selection; }
    bool IsSelected(int index) const;
    /// Clicks are told, but choose nothing.
    void SetSelectionLocked(bool isLocked) { _isSelectionLocked = isLocked; }
    /// Tells the selected index.
    Event<int> SelectionChanged;
    Event<ListItemBase&> ItemClicked;
    /// A finger has rested on it for two seconds. It is still clicked when the finger goes.
    Event<ListItemBase&> ItemHeld;
    /// In any list: for the figures.
    static inline StaticEvent<const ListView&> AnySelected;

    /// So that it is seen in the middle. A list that isn't there yet begins with it.
    void ScrollToItem(int index, bool isImmediate = false);
    /// None while it is out of sight.
    ListItemBase* FindItem(int index) const;

    void Enabled() override;
    void LateFrame() override;

private:
    friend class ListItemBase;
    void Show(std::vector<int> kinds, std::function<const void*(size_t)> elementAt);
    void OnItemClicked(ListItemBase& item);
    void TellHeld();
    /// Of one among several.
    void Choose(int index, bool isChosen);
    ListItemBase& Take(int kind);
    void Bind(ListItemBase& item, int index);
    void Update();
    /// All entries are filled anew: they may say something else now.
    void Rebind() { _isBound = false; }
    /// How much of the list an entry of that kind takes.
    float LengthOf(int kind);
    ScrollArea* Scroll() const;
    bool IsSideways() const;
    float ScrolledTo() const;
    void ScrollBackTo(float position);

    std::vector<std::string> _documents;
    int _columns = 1;
    float _gap = 0.0f;
    bool _isSelectable = true;
    bool _isMultiple = false;
    bool _isSelectionLocked = false;

    const std::type_info* _dataType = &typeid(void);
    std::vector<int> _kinds;
    std::function<const void*(size_t)> _elementAt;
    /// Of each row, and the end of the last.
    std::vector<float> _starts;
    /// Of the documents' entries; negative until they are measured.
    std::vector<float> _lengths;
    std::deque<Ref<ListItemBase>> _shown;
    int _firstShown = 0;
    std::vector<std::vector<Ref<ListItemBase>>> _idle;
    std::vector<int> _selection;
    /// To be scrolled to as soon as the list is there; -1 for none.
    int _awaited = -1;
    bool _isBound = false;
    float _position = -1.0f;
    /// Of the list, across the way in which it scrolls.
    float _width = -1.0f;
    float _room = -1.0f;
};

} // namespace Orvanne
