#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

namespace Orvanne {

/// Named numbers and texts that outlive the program. Reads see every change at once; `Save` puts them on the disk,
/// beside what other programs have changed there meanwhile.
class Preferences
{
public:
    /// A damaged file is set aside, a file that the disk doesn't give away is left alone; both are reported, and the
    /// store starts empty.
    explicit Preferences(std::filesystem::path file);

    /// None when the key is missing or holds another kind of value: `Find<int32_t>`, `Find<float>`,
    /// `Find<std::string>`.
    template <class T>
    const T* Find(std::string_view key) const
    {
        auto found = _values.find(key);
        return found == _values.end() ? nullptr : std::get_if<T>(&found->second);
    }
    bool Contains(std::string_view key) const { return _values.contains(key); }

    using Value = std::variant<int32_t, float, std::string>;
    void Set(std::string_view key, Value value);
    void Remove(std::string_view key);
    void Clear();

    /// When it returns, the values survive whatever happens to the program. Throws when the disk refuses; the next call
    /// tries again.
    void Save();

private:
    using Values = std::map<std::string, Value, std::less<>>;
    Values Read();

    std::filesystem::path _file;
    Values _values;
    // Since the last `Save`. A removed key has no value.
    std::map<std::string, std::optional<Value>, std::less<>> _changes;
    bool _isCleared = false;
    bool _isDamageTold = false;
};

} // namespace Orvanne
