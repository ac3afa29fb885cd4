#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Orvanne::Kestrune {

/// All texts of one language. Its files in `content/localization` share their keys; the first text of a key counts.
class TextTables
{
public:
    static constexpr const char* Names[] = {"Main", "Club", "Parameters", "Tutorial", "Errors"};

    /// `suffix`: "EN", "DE" … A table that the language lacks comes in English. May run on any thread.
    static TextTables Load(std::string_view suffix);

    /// None when there is no such text.
    const std::string* Find(std::string_view key) const;
    bool IsEmpty() const { return _texts.empty(); }

private:
    struct Hash : std::hash<std::string_view>
    {
        using is_transparent = void;
    };

    void Read(const std::string& xml);

    std::unordered_map<std::string, std::string, Hash, std::equal_to<>> _texts;
};

} // namespace Orvanne::Kestrune
