#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// The device's small store of settings, choices and counters, shared by the whole game. A missing key, or one that
/// holds another kind of value, gives the default. Main thread only.
class UserPreferences
{
public:
    static bool GetBool(std::string_view key, bool defaultValue = false);
    static int32_t GetInt(std::string_view key, int32_t defaultValue = 0);
    static int64_t GetLong(std::string_view key, int64_t defaultValue = 0);
    static float GetFloat(std::string_view key, float defaultValue = 0.0f);
    static std::string GetString(std::string_view key, std::string_view defaultValue);
    /// None when there is no such text: an empty one may have been stored.
    static std::optional<std::string> GetString(std::string_view key);
    static bool HasKey(std::string_view key);

    static void SetBool(std::string_view key, bool value);
    static void SetInt(std::string_view key, int32_t value);
    static void SetLong(std::string_view key, int64_t value);
    static void SetFloat(std::string_view key, float value);
    static void SetString(std::string_view key, std::string_view value);
    static void DeleteKey(std::string_view key);
    /// Everything, of every part of the game.
    static void Clear();

    /// Puts all changes on the disk now. Leaving the game does so too. A disk that refuses is reported, and asked again
    /// the next time.
    static void Save();
};

} // namespace Orvanne::Kestrune
