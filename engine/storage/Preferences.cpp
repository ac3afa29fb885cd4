#include "engine/storage/Preferences.h"

#include "engine/data/Json.h"
#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"

namespace Orvanne {

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file))
{
    Guarded("reading the preferences", [&] { _values = Read(); });
}

Preferences::Values Preferences::Read()
{
    Values values;
    auto text = Files::ReadText(_file);
    if (!text) {
        return values;
    }
    try {
        Json document = Json::Parse(*text);
        const JsonDictionary* entries = document.AsDictionary();
        if (!entries) {
            throw JsonError("expected a dictionary");
        }
        for (const auto& [key, value] : *entries) {
            if (const int64_t* number = value.AsInteger()) {
                values[key] = static_cast<int32_t>(*number);
            } else if (const double* fraction = value.AsDouble()) {
                values[key] = static_cast<float>(*fraction);
            } else if (const std::string* content = value.AsText()) {
                values[key] = *content;
            }
        }
    } catch (const JsonError& error) {
        // The first one aside is the one that holds most.
        std::filesystem::path aside = _file;
        aside += ".damaged";
        if (!std::filesystem::exists(aside)) {
            Files::WriteText(aside, *text);
        }
        if (!std::exchange(_isDamageTold, true)) {
            EngineLog::Error("The preferences are damaged and start anew; the old ones are in " + aside.string() +
                             ": " + error.what());
        }
        return {};
    }
    return values;
}

void Preferences::Set(std::string_view key, Value value)
{
    _values.insert_or_assign(std::string(key), value);
    _changes.insert_or_assign(std::string(key), std::move(value));
}

void Preferences::Remove(std::string_view key)
{
    if (auto found = _values.find(key); found != _values.end()) {
        _values.erase(found);
        _changes.insert_or_assign(std::string(key), std::nullopt);
    }
}

void Preferences::Clear()
{
    _values.clear();
    _changes.clear();
    _isCleared = true;
}

void Preferences::Save()
{
    if (_changes.empty() && !_isCleared) {
        return;
    }
    FileLock lock(_file);
    Values values = _isCleared ? Values() : Read();
    for (const auto& [key, value] : _changes) {
        if (value) {
            values.insert_or_assign(key, *value);
        } else {
            values.erase(key);
        }
    }
    JsonDictionary document;
    for (const auto& [key, value] : values) {
        document[key] = std::visit([](const auto& content) { return Json(content); }, value);
    }
    Files::WriteText(_file, Json(std::move(document)).Write(2));
    _values = std::move(values);
    _changes.clear();
    _isCleared = false;
}

} // namespace Orvanne
