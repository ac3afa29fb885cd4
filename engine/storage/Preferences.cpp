#include "engine/storage/Preferences.h"

#include "engine/data/Json.h"
#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"

namespace Orvanne {

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file))
{
    try {
        auto text = Files::ReadText(_file);
        if (!text) {
            return;
        }
        Json document = Json::Parse(*text);
        const JsonDictionary* values = document.AsDictionary();
        if (!values) {
            throw JsonError("expected a dictionary");
        }
        for (const auto& [key, value] : *values) {
            if (const int64_t* number = value.AsInteger()) {
                _values[key] = static_cast<int32_t>(*number);
            } else if (const double* fraction = value.AsDouble()) {
                _values[key] = static_cast<float>(*fraction);
            } else if (const std::string* content = value.AsText()) {
                _values[key] = *content;
            }
        }
    } catch (const std::exception& error) {
        std::filesystem::path aside = _file;
        aside += ".damaged";
        std::error_code refused; // then saving fails as well
        std::filesystem::rename(_file, aside, refused);
        EngineLog::Error("The preferences are damaged and start anew; the old ones are in " + aside.string() + ": " + error.what());
    }
}

void Preferences::Set(std::string_view key, Value value)
{
    _values.insert_or_assign(std::string(key), std::move(value));
    _isChanged = true;
}

void Preferences::Remove(std::string_view key)
{
    if (auto found = _values.find(key); found != _values.end()) {
        _values.erase(found);
        _isChanged = true;
    }
}

void Preferences::Clear()
{
    _values.clear();
    _isChanged = true;
}

void Preferences::Save()
{
    if (!_isChanged) {
        return;
    }
    JsonDictionary document;
    for (const auto& [key, value] : _values) {
        document[key] = std::visit([](const auto& content) { return Json(content); }, value);
    }
    Files::WriteText(_file, Json(std::move(document)).Write(2));
    _isChanged = false;
}

} // namespace Orvanne
