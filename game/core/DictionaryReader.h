#pragma once

#include "engine/data/JsonForm.h"

#include <optional>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// Reads single values out of a parsed dictionary, so that a missing or null one never breaks the whole. What is there
/// but cannot be converted throws `JsonError`. A record that is read as a whole describes its `Fields` instead.
class DictionaryReader
{
    using Dictionary = const JsonDictionary&;
    using Key = std::string_view;

public:
    /// None when the key is missing or holds something else.
    static const JsonDictionary* ReadDictionary(Dictionary dictionary, Key key)
    {
        const Json* value = dictionary.Find(key);
        return value ? value->AsDictionary() : nullptr;
    }
    static const JsonList* ReadList(Dictionary dictionary, Key key)
    {
        const Json* value = dictionary.Find(key);
        return value ? value->AsList() : nullptr;
    }

    // A missing key gives the default, null gives zero.
    static bool ReadBool(Dictionary from, Key key, bool missing = false) { return Read(from, key, missing); }
    static int32_t ReadInt(Dictionary from, Key key, int32_t missing = 0) { return Read(from, key, missing); }
    static int64_t ReadLong(Dictionary from, Key key, int64_t missing = 0) { return Read(from, key, missing); }
    static float ReadSingle(Dictionary from, Key key, float missing = 0.0f) { return Read(from, key, missing); }
    static std::string ReadString(Dictionary from, Key key, std::string missing = {})
    {
        return Read(from, key, missing);
    }
    /// By number or by member name.
    template <class E>
    static E ReadEnum(Dictionary from, Key key)
    {
        return Read(from, key, E());
    }

    // A missing key gives the default, null gives none.
    static std::optional<int32_t> ReadNullableInt(Dictionary from, Key key, std::optional<int32_t> missing = {})
    {
        return Read(from, key, missing);
    }
    static std::optional<int64_t> ReadNullableLong(Dictionary from, Key key, std::optional<int64_t> missing = {})
    {
        return Read(from, key, missing);
    }
    static std::optional<uint32_t> ReadNullableUInt(Dictionary from, Key key, std::optional<uint32_t> missing = {})
    {
        return Read(from, key, missing);
    }
    static std::optional<float> ReadNullableSingle(Dictionary from, Key key, std::optional<float> missing = {})
    {
        return Read(from, key, missing);
    }

private:
    template <class T>
    static T Read(Dictionary dictionary, Key key, const T& missing)
    {
        const Json* value = dictionary.Find(key);
        if (!value) {
            return missing;
        }
        try {
            return value->IsNull() ? T() : FromJson<T>(*value);
        } catch (const JsonError& error) {
            if (PatientReading::Note(key, error)) {
                return missing;
            }
            throw JsonError(std::string(key) + ": " + error.what());
        }
    }
};

} // namespace Orvanne::Kestrune
