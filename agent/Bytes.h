/*
 * Moves plain values in and out of raw bytes by memcpy, so they need no alignment and keep the
 * machine's byte order. All reading goes through Take, which checks the end; ByteSink checks
 * nothing.
 */
#pragma once

#include <cstdint>
#include <cstring>

namespace Orvanne::Learning {

/// Bytes from outside. Reading beyond their end gives zeros, and they are no longer good.
class ByteSource
{
public:
    ByteSource(const uint8_t* bytes, uint32_t size) : _at(bytes), _end(bytes ? bytes + size : bytes) {}

    bool IsGood() const { return _isGood; }
    uint32_t Left() const { return static_cast<uint32_t>(_end - _at); }
    const uint8_t* Take(uint32_t count)
    {
        // One failure is final: nothing moves, and later reads fail too, even those that would
        // fit. So callers may read on and ask IsGood once at the end.
        if (!_isGood || Left() < count) {
            _isGood = false;
            return nullptr;
        }
        const uint8_t* start = _at;
        _at += count;
        return start;
    }
    void Skip(uint32_t count) { Take(count); }
    template <class T>
    T Read()
    {
        T value{};
        if (const uint8_t* bytes = Take(sizeof(T))) {
            std::memcpy(&value, bytes, sizeof(T));
        }
        return value;
    }

private:
    const uint8_t* _at;
    const uint8_t* _end;
    bool _isGood = true;
};

/// Who calls gives enough room.
class ByteSink
{
public:
    explicit ByteSink(uint8_t* bytes) : _at(bytes) {}

    template <class T>
    void Write(T value)
    {
        std::memcpy(_at, &value, sizeof(T));
        _at += sizeof(T);
    }

private:
    uint8_t* _at;
};

} // namespace Orvanne::Learning
