#pragma once

#include <cstdarg>
#include <cstdint>
#include <cstdio>
#include <vector>

namespace Orvanne::Learning {

/// Lines about one match. What doesn't fit is left out.
class TextLog
{
public:
    /// With room for a match, or none at all.
    void Start(bool isOn)
    {
        constexpr size_t aMatch = 1 << 16;
        _text.clear();
        if (isOn) {
            _text.reserve(aMatch);
        }
    }
    void Clear() { _text.clear(); }
    const std::vector<char>& Text() const { return _text; }

    [[gnu::format(printf, 2, 3)]] void Add(const char* format, ...)
    {
        char line[100];
        va_list values;
        va_start(values, format);
        int length = std::vsnprintf(line, sizeof line, format, values);
        va_end(values);
        if (length > 0 && length < static_cast<int>(sizeof line) && _text.size() + length <= _text.capacity()) {
            _text.insert(_text.end(), line, line + length);
        }
    }

private:
    std::vector<char> _text;
};

} // namespace Orvanne::Learning
