#pragma once

#include "engine/data/EnumNames.h"
#include "engine/data/Json.h"
#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Shapes.h"

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace Orvanne {

class Fields;

template <class T>
concept Record = requires(Fields& fields)
{
    T::Describe(fields);
};

// Conversions between numbers, texts and bools, the same wherever a value is read. They throw `JsonError`.
bool ToBool(const Json& value);
/// A fraction goes to the nearest whole number, halves to the even one.
int64_t ToInteger(const Json& value, int64_t min, int64_t max);
double ToDouble(const Json& value);
/// A number's text form; null gives an empty text.
std::string ToText(const Json& value);

/// How a type stands in JSON: `Read` fills an existing value, `Write` makes the JSON. Specialise it for a type that is
/// no record and has a form of its own.
template <class T>
struct JsonForm;

/// As long as one lives, a key that a record doesn't know is an error. For authored files, where it is a slip of the
/// pen; keys that start with "_" are notes.
class StrictReading
{
public:
    StrictReading() { ++_count; }
    ~StrictReading() { --_count; }
    StrictReading(const StrictReading&) = delete;
    StrictReading& operator=(const StrictReading&) = delete;
    static bool IsOn() { return _count > 0; }

private:
    static inline thread_local int _count = 0;
};

/// As long as one lives, a value that cannot be read is noted and left out, and all around it is read: for documents
/// that others have written and the player's own data hang on. Strict reading comes first.
class PatientReading
{
public:
    PatientReading() : _outer(std::exchange(_current, this)) {}
    ~PatientReading() { _current = _outer; }
    PatientReading(const PatientReading&) = delete;
    PatientReading& operator=(const PatientReading&) = delete;

    /// What was left out, and why; empty when all is well.
    const std::string& Problems() const { return _problems; }

    /// False when nobody is patient: the error goes on to the caller.
    static bool Note(std::string_view where, const JsonError& error);

private:
    static inline thread_local PatientReading* _current = nullptr;
    PatientReading* _outer;
    std::string _problems;
};

void ReadRecord(const Fields& fields, const Json& json, void* record);
Json WriteRecord(const Fields& fields, const void* record);
template <class T>
const Fields& FieldsOf();

template <Record T>
struct JsonForm<T>
{
    static void Read(const Json& json, T& value) { ReadRecord(FieldsOf<T>(), json, &value); }
    static Json Write(const T& value) { return WriteRecord(FieldsOf<T>(), &value); }
};

template <>
struct JsonForm<Json>
{
    static void Read(const Json& json, Json& value) { value = json; }
    static Json Write(const Json& value) { return value; }
};

template <>
struct JsonForm<bool>
{
    static void Read(const Json& json, bool& value) { value = ToBool(json); }
    static Json Write(bool value) { return value; }
};

template <std::integral T>
requires(!std::is_same_v<T, bool>) struct JsonForm<T>
{
    static void Read(const Json& json, T& value)
    {
        constexpr int64_t max = sizeof(T) == 8 ? INT64_MAX : static_cast<int64_t>(std::numeric_limits<T>::max());
        value = static_cast<T>(ToInteger(json, static_cast<int64_t>(std::numeric_limits<T>::min()), max));
    }
    static Json Write(T value) { return static_cast<int64_t>(value); }
};

template <std::floating_point T>
struct JsonForm<T>
{
    static void Read(const Json& json, T& value) { value = static_cast<T>(ToDouble(json)); }
    static Json Write(T value) { return value; }
};

template <>
struct JsonForm<std::string>
{
    static void Read(const Json& json, std::string& value) { value = ToText(json); }
    static Json Write(const std::string& value) { return value; }
};

/// Read by number or by member name, written as a number. A number that no member has is kept.
template <class T>
requires std::is_enum_v<T>
struct JsonForm<T>
{
    static void Read(const Json& json, T& value)
    {
        if (const std::string* name = json.AsText()) {
            if (auto member = EnumFromName<T>(*name)) {
                value = *member;
                return;
            }
        }
        std::underlying_type_t<T> number;
        JsonForm<std::underlying_type_t<T>>::Read(json, number);
        value = static_cast<T>(number);
    }
    static Json Write(T value) { return static_cast<int64_t>(value); }
};

template <class T>
struct JsonForm<std::optional<T>>
{
    static void Read(const Json& json, std::optional<T>& value)
    {
        if (json.IsNull()) {
            value.reset();
        } else {
            T read{};
            JsonForm<T>::Read(json, read);
            value = std::move(read);
        }
    }
    static Json Write(const std::optional<T>& value) { return value ? JsonForm<T>::Write(*value) : Json(); }
};

/// Shared records, read anew each time.
template <class T>
struct JsonForm<std::shared_ptr<T>>
{
    static void Read(const Json& json, std::shared_ptr<T>& value)
    {
        if (json.IsNull()) {
            value.reset();
        } else {
            auto fresh = std::make_shared<std::remove_const_t<T>>();
            JsonForm<std::remove_const_t<T>>::Read(json, *fresh);
            value = std::move(fresh);
        }
    }
    static Json Write(const std::shared_ptr<T>& value)
    {
        return value ? JsonForm<std::remove_const_t<T>>::Write(*value) : Json();
    }
};

const JsonList& ExpectList(const Json& json);
const JsonDictionary& ExpectDictionary(const Json& json);

namespace Detail {

template <class Collection, class Element>
struct ListForm
{
    static void Read(const Json& json, Collection& value)
    {
        value.clear();
        if (json.IsNull()) {
            return;
        }
        for (const Json& element : ExpectList(json)) {
            Element read{};
            try {
                JsonForm<Element>::Read(element, read);
            } catch (const JsonError& error) {
                if (PatientReading::Note("an entry", error)) {
                    continue;
                }
                throw;
            }
            value.insert(value.end(), std::move(read));
        }
    }
    static Json Write(const Collection& value)
    {
        JsonList list;
        list.reserve(value.size());
        for (const Element& element : value) {
            list.push_back(JsonForm<Element>::Write(element));
        }
        return list;
    }
};

/// The keys may be texts, numbers or enumerations: JSON has them all as text.
template <class Map>
struct MapForm
{
    using Key = typename Map::key_type;
    using Element = typename Map::mapped_type;

    static void Read(const Json& json, Map& value)
    {
        value.clear();
        if (json.IsNull()) {
            return;
        }
        for (const auto& [name, element] : ExpectDictionary(json)) {
            Key key{};
            Element read{};
            try {
                JsonForm<Key>::Read(Json(name), key);
                JsonForm<Element>::Read(element, read);
            } catch (const JsonError& error) {
                if (PatientReading::Note(name, error)) {
                    continue;
                }
                throw;
            }
            value.insert_or_assign(std::move(key), std::move(read));
        }
    }
    static Json Write(const Map& value)
    {
        JsonDictionary dictionary;
        for (const auto& [key, element] : value) {
            dictionary[ToText(JsonForm<Key>::Write(key))] = JsonForm<Element>::Write(element);
        }
        return dictionary;
    }
};

} // namespace Detail

template <class T>
struct JsonForm<std::vector<T>> : Detail::ListForm<std::vector<T>, T>
{
};
template <class T>
struct JsonForm<std::set<T>> : Detail::ListForm<std::set<T>, T>
{
};
template <class T>
struct JsonForm<std::unordered_set<T>> : Detail::ListForm<std::unordered_set<T>, T>
{
};
template <class K, class T>
struct JsonForm<std::map<K, T>> : Detail::MapForm<std::map<K, T>>
{
};
template <class K, class T>
struct JsonForm<std::unordered_map<K, T>> : Detail::MapForm<std::unordered_map<K, T>>
{
};

// Vectors are short lists, [x, y, z]; curves are lists of keys, [time, value] or [time, value, in, out].
template <>
struct JsonForm<Vector2>
{
    static void Read(const Json& json, Vector2& value);
    static Json Write(Vector2 value);
};
template <>
struct JsonForm<Vector3>
{
    static void Read(const Json& json, Vector3& value);
    static Json Write(Vector3 value);
};
/// As Euler angles in degrees.
template <>
struct JsonForm<Quaternion>
{
    static void Read(const Json& json, Quaternion& value);
    static Json Write(Quaternion value);
};
/// [r, g, b], [r, g, b, a] or "#rrggbb".
template <>
struct JsonForm<Color>
{
    static void Read(const Json& json, Color& value);
    static Json Write(Color value);
};
/// [[0, colour], [0.5, colour], ...]
template <>
struct JsonForm<Gradient>
{
    static void Read(const Json& json, Gradient& value);
    static Json Write(const Gradient& value);
};
template <>
struct JsonForm<Curve>
{
    static void Read(const Json& json, Curve& value);
    static Json Write(const Curve& value);
};

template <class T>
T FromJson(const Json& json)
{
    T value{};
    JsonForm<T>::Read(json, value);
    return value;
}

template <class T>
Json ToJson(const T& value)
{
    return JsonForm<T>::Write(value);
}

} // namespace Orvanne
