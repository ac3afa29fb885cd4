/*
 * Keeps up to `Max` elements in an array inside the object and counts in `_size` how many of them
 * are in use. Only the first `_size` slots belong to the list: iteration and comparison stop
 * there, whatever the others still hold.
 */
#pragma once

#include <array>
#include <cstddef>
#include <stdexcept>

namespace Orvanne {

/// A list with room for `Max` elements that holds them itself: copying it never allocates.
template <class T, size_t Max>
class ShortList
{
public:
    static constexpr size_t Capacity = Max;

    ShortList() = default;
    // More than `Max` elements throw here as well, since each goes through Add.
    ShortList(std::initializer_list<T> elements)
    {
        for (const T& element : elements) {
            Add(element);
        }
    }

    /// Throws when there is no more room.
    void Add(const T& element)
    {
        if (_size == Max) {
            throw std::length_error("A short list is full");
        }
        _elements[_size++] = element;
    }
    // The old elements aren't destroyed; they stay in their slots until Add assigns over them.
    void Clear() { _size = 0; }

    size_t Size() const { return _size; }
    T& operator[](size_t index) { return _elements[index]; }
    const T& operator[](size_t index) const { return _elements[index]; }
    // The list must not be empty: `_size - 1` would wrap around to a huge index.
    T& Last() { return _elements[_size - 1]; }
    const T& Last() const { return _elements[_size - 1]; }
    const T* begin() const { return _elements.data(); }
    const T* end() const { return _elements.data() + _size; }

    bool operator==(const ShortList& other) const
    {
        if (_size != other._size) {
            return false;
        }
        for (size_t i = 0; i < _size; ++i) {
            if (!(_elements[i] == other._elements[i])) {
                return false;
            }
        }
        return true;
    }

private:
    // All slots exist from the start, so `T` needs a default constructor.
    std::array<T, Max> _elements{};
    size_t _size = 0;
};

} // namespace Orvanne
