#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Orvanne {

class Json;
using JsonList = std::vector<Json>;

/// The text is not JSON, or a value is not of the kind that was asked for.
struct JsonError final : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// Names with values, in the order in which they were added.
class JsonDictionary
{
public:
    struct Entry;

    JsonDictionary();
    JsonDictionary(std::initializer_list<Entry> entries);
    JsonDictionary(const JsonDictionary&);
    JsonDictionary(JsonDictionary&&) noexcept;
    JsonDictionary& operator=(const JsonDictionary&);
    JsonDictionary& operator=(JsonDictionary&&) noexcept;
    ~JsonDictionary();

    /// None when the key is absent.
    const Json* Find(std::string_view key) const;
    Json* Find(std::string_view key);
    bool Contains(std::string_view key) const { return Find(key) != nullptr; }
    /// Adds a null when the key is absent.
    Json& operator[](std::string_view key);
    bool Remove(std::string_view key);
    // For who reads a long text, where it would take too long to compare each name with all before.
    /// Without looking whether the key is there.
    Json& Append(std::string key);
    /// Of a key that came again the last value stays, in the place of the first.
    void RemoveDoubles();

    size_t Size() const;
    bool IsEmpty() const { return Size() == 0; }
    const Entry* begin() const;
    const Entry* end() const;
    bool operator==(const JsonDictionary& other) const;

private:
    std::vector<Entry> _entries;
};

/// A parsed value: null, a bool, a whole number, a number with a fraction, a text, a list or a dictionary.
class Json
{
public:
    // Not in this header, since nearly every source would make them anew.
    Json();
    Json(std::nullptr_t) : Json() {}
    Json(bool value);
    Json(int value) : Json(static_cast<int64_t>(value)) {}
    Json(unsigned value) : Json(static_cast<int64_t>(value)) {}
    Json(int64_t value);
    Json(double value);
    /// Keeps the short decimal form of the float: 0.1f is written as 0.1.
    Json(float value);
    Json(const char* value) : Json(std::string(value)) {}
    Json(std::string_view value) : Json(std::string(value)) {}
    Json(std::string value);
    Json(JsonList value);
    Json(JsonDictionary value);

    Json(const Json&);
    Json(Json&&) noexcept;
    Json& operator=(const Json&);
    Json& operator=(Json&&) noexcept;
    ~Json();

    /// Throws `JsonError` with line and column.
    static Json Parse(std::string_view text);
    /// Compact, or with that many blanks of indentation a level.
    std::string Write(int indent = -1) const;

    bool IsNull() const { return std::holds_alternative<std::monostate>(_value); }
    const bool* AsBool() const { return std::get_if<bool>(&_value); }
    const int64_t* AsInteger() const { return std::get_if<int64_t>(&_value); }
    const double* AsDouble() const { return std::get_if<double>(&_value); }
    const std::string* AsText() const { return std::get_if<std::string>(&_value); }
    const JsonList* AsList() const { return std::get_if<JsonList>(&_value); }
    const JsonDictionary* AsDictionary() const { return std::get_if<JsonDictionary>(&_value); }
    JsonList* AsList() { return std::get_if<JsonList>(&_value); }
    JsonDictionary* AsDictionary() { return std::get_if<JsonDictionary>(&_value); }

    /// For messages: "a list", "a text".
    const char* KindName() const;
    bool operator==(const Json&) const;

private:
    std::variant<std::monostate, bool, int64_t, double, std::string, JsonList, JsonDictionary> _value;
};

struct JsonDictionary::Entry
{
    std::string key;
    Json value;
    bool operator==(const Entry&) const = default;
};

} // namespace Orvanne

// Made once for everybody: nearly every source works with lists of them.
extern template class std::vector<Orvanne::Json>;
