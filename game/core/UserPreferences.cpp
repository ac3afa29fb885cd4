/*
 * Gives the game typed settings by key from one store. Store creates the state on first use: it
 * takes the file's path from the data folder and subscribes to quitting and pausing, so the data
 * folder must be set before the first call. Bools are kept as integers and 64-bit numbers as text,
 * so a value should be read with the getter that fits its setter.
 */
#include "game/core/UserPreferences.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Preferences.h"

#include <charconv>

namespace Orvanne::Kestrune {

namespace {

// The order matters: members are destroyed in reverse, so the subscriptions go before the store
// that their handlers save.
struct State
{
    Preferences preferences{Folders::Data() / "preferences.json"};
    Subscription quitting = Loop::Quitting_E.Add(UserPreferences::Save);
    Subscription paused = Loop::Paused_E.Add([](bool isPaused) {
        // The handler hears of resuming, too; only the start of a pause saves.
        if (isPaused) {
            UserPreferences::Save();
        }
    });
};

/// Read from the disk when first asked for.
Preferences& Store()
{
    static ProcessState<std::optional<State>> state;
    if (!*state) {
        state->emplace();
    }
    return (*state)->preferences;
}

template <class T>
T Get(std::string_view key, T defaultValue)
{
    const T* found = Store().Find<T>(key);
    return found ? *found : defaultValue;
}

} // namespace

bool UserPreferences::GetBool(std::string_view key, bool defaultValue)
{
    // The default passes through as 0 or 1, and a stored number other than 0 is true.
    return GetInt(key, defaultValue) != 0;
}
int32_t UserPreferences::GetInt(std::string_view key, int32_t defaultValue)
{
    return Get(key, defaultValue);
}
float UserPreferences::GetFloat(std::string_view key, float defaultValue)
{
    return Get(key, defaultValue);
}

int64_t UserPreferences::GetLong(std::string_view key, int64_t defaultValue)
{
    // Kept as text: the store's numbers have 32 bits.
    const std::string* text = Store().Find<std::string>(key);
    int64_t value = 0;
    if (!text || text->empty()) {
        return defaultValue;
    }
    auto [end, error] = std::from_chars(text->data(), text->data() + text->size(), value);
    // The whole text must be a number that fits: "12x" or one beyond 64 bits gives the default.
    return error == std::errc() && end == text->data() + text->size() ? value : defaultValue;
}

std::optional<std::string> UserPreferences::GetString(std::string_view key)
{
    const std::string* text = Store().Find<std::string>(key);
    // Tells a missing key from a stored empty text, which the overload with a default builds on.
    return text ? std::optional(*text) : std::nullopt;
}

std::string UserPreferences::GetString(std::string_view key, std::string_view defaultValue)
{
    return GetString(key).value_or(std::string(defaultValue));
}

bool UserPreferences::HasKey(std::string_view key)
{
    return Store().Contains(key);
}

void UserPreferences::SetBool(std::string_view key, bool value)
{
    SetInt(key, value);
}
void UserPreferences::SetInt(std::string_view key, int32_t value)
{
    Store().Set(key, value);
}
void UserPreferences::SetLong(std::string_view key, int64_t value)
{
    Store().Set(key, std::to_string(value));
}
void UserPreferences::SetFloat(std::string_view key, float value)
{
    Store().Set(key, value);
}
void UserPreferences::SetString(std::string_view key, std::string_view value)
{
    Store().Set(key, std::string(value));
}
void UserPreferences::DeleteKey(std::string_view key)
{
    Store().Remove(key);
}
void UserPreferences::Clear()
{
    Store().Clear();
}
void UserPreferences::Save()
{
    Guarded("storing the preferences", [] { Store().Save(); });
}

} // namespace Orvanne::Kestrune
