#pragma once

#include "engine/data/JsonForm.h"

#include <string>
#include <string_view>

namespace Orvanne {

/// Values as XML: an element for each name, `Item` elements for a list. Texts come back for numbers and bools; whoever
/// reads a record converts them.
std::string WriteXml(std::string_view rootName, const Json& document);
/// What the root element holds. Throws `JsonError`.
Json ReadXml(std::string_view text);

/// Records by the same `Fields` as in JSON.
template <Record T>
std::string ToXml(std::string_view rootName, const T& record)
{
    return WriteXml(rootName, ToJson(record));
}

template <Record T>
T FromXml(std::string_view text)
{
    return FromJson<T>(ReadXml(text));
}

} // namespace Orvanne
