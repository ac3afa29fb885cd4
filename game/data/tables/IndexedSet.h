/*
 * Keeps each element twice, in a hash set for quick membership tests and in a vector for order and
 * position. The two must hold the same elements, so each change touches both. Iteration and
 * indexing give read-only access, since an element altered in the vector would no longer match the
 * set.
 */
#pragma once

#include <algorithm>
#include <unordered_set>
#include <vector>

namespace Orvanne::Kestrune {

/// A set that keeps its elements in the order in which they came.
template <class T>
class IndexedSet
{
public:
    IndexedSet() = default;
    explicit IndexedSet(const std::vector<T>& items)
    {
        for (const T& item : items) {
            Add(item);
        }
    }

    /// False when it was there already.
    bool Add(const T& item) { return Insert(Count(), item); }
    bool Insert(size_t index, const T& item)
    {
        // The set decides on duplicates before the vector is touched. The index may run from 0 to
        // Count(), where Count() appends.
        if (!_set.insert(item).second) {
            return false;
        }
        _list.insert(_list.begin() + static_cast<std::ptrdiff_t>(index), item);
        return true;
    }
    bool Remove(const T& item)
    {
        // Past this check IndexOf cannot give -1, so the cast below is sound.
        if (!Contains(item)) {
            return false;
        }
        RemoveAt(static_cast<size_t>(IndexOf(item)));
        return true;
    }
    void RemoveAt(size_t index)
    {
        // The set goes first, while the vector still holds the value to erase by. A bad index
        // throws in at() before anything changes.
        _set.erase(_list.at(index));
        _list.erase(_list.begin() + static_cast<std::ptrdiff_t>(index));
    }
    void Clear()
    {
        _set.clear();
        _list.clear();
    }

    bool Contains(const T& item) const { return _set.contains(item); }
    /// -1 when it is not there.
    int IndexOf(const T& item) const
    {
        auto found = std::find(_list.begin(), _list.end(), item);
        return found == _list.end() ? -1 : static_cast<int>(found - _list.begin());
    }
    size_t Count() const { return _list.size(); }
    const T& operator[](size_t index) const { return _list.at(index); }
    auto begin() const { return _list.begin(); }
    auto end() const { return _list.end(); }

private:
    std::unordered_set<T> _set;
    std::vector<T> _list;
};

} // namespace Orvanne::Kestrune
