#pragma once

#include "engine/data/Fields.h"

#include <string>

namespace Orvanne {

/// A JSON file below the folder of authored content. Errors name the file.
class ContentFile
{
public:
    /// `path`: "data/skills.json".
    explicit ContentFile(std::string path);

    const Json& Document() const { return _document; }

    template <class T>
    T Read() const
    {
        T value{};
        Fill(value);
        return value;
    }
    /// What the file doesn't name keeps its value.
    template <class T>
    void Fill(T& value) const
    {
        try {
            JsonForm<T>::Read(_document, value);
        } catch (const JsonError& error) {
            throw JsonError(_path + ": " + error.what());
        }
    }

private:
    std::string _path;
    Json _document;
};

} // namespace Orvanne
