#pragma once

#include "engine/data/JsonForm.h"

#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

namespace Orvanne::Kestrune {

/// A list of records with a text id, each id once. `id` names the member that holds it:
///
///     StringIdLookupList<AchievementState, &AchievementState::Id> states;
template <class T, auto id>
class StringIdLookupList
{
public:
    /// False, and nothing changes, when the id is taken.
    bool Add(T item)
    {
        if (!_index.emplace(item.*id, _list.size()).second) {
            return false;
        }
        _list.push_back(std::move(item));
        return true;
    }
    bool Remove(const std::string& key)
    {
        auto found = _index.find(key);
        if (found == _index.end()) {
            return false;
        }
        size_t index = found->second;
        _index.erase(found);
        _list.erase(_list.begin() + static_cast<std::ptrdiff_t>(index));
        for (; index < _list.size(); ++index) {
            _index[_list[index].*id] = index;
        }
        return true;
    }
    void RemoveAt(size_t index) { Remove(std::string(_list.at(index).*id)); }
    /// The last record takes its place.
    void FastRemoveAt(size_t index)
    {
        _index.erase(_list.at(index).*id);
        if (index + 1 < _list.size()) {
            _list[index] = std::move(_list.back());
            _index[_list[index].*id] = index;
        }
        _list.pop_back();
    }
    void Clear()
    {
        _index.clear();
        _list.clear();
    }

    /// None when no record has the id. Good until the list changes.
    const T* Find(const std::string& key) const
    {
        auto found = _index.find(key);
        return found == _index.end() ? nullptr : &_list[found->second];
    }
    T* Find(const std::string& key) { return const_cast<T*>(std::as_const(*this).Find(key)); }
    bool ContainsKey(const std::string& key) const { return _index.contains(key); }
    size_t Count() const { return _list.size(); }
    const T& operator[](size_t index) const { return _list.at(index); }
    auto begin() const { return _list.begin(); }
    auto end() const { return _list.end(); }

private:
    std::vector<T> _list;
    std::unordered_map<std::string, size_t> _index;
};

} // namespace Orvanne::Kestrune

namespace Orvanne {

template <class T, auto id>
struct JsonForm<Kestrune::StringIdLookupList<T, id>>
{
    static void Read(const Json& json, Kestrune::StringIdLookupList<T, id>& value)
    {
        value.Clear();
        for (T& item : FromJson<std::vector<T>>(json)) {
            value.Add(std::move(item));
        }
    }
    static Json Write(const Kestrune::StringIdLookupList<T, id>& value)
    {
        return ToJson(std::vector<T>(value.begin(), value.end()));
    }
};

} // namespace Orvanne
