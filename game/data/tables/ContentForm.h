#pragma once

#include "engine/data/Fields.h"

#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

/// Authored records, shared by everybody who names them.
template <class T>
using ContentList = std::vector<std::shared_ptr<const T>>;

/// None when no record has the id.
template <class T, class Id>
std::shared_ptr<const T> FindById(const ContentList<T>& records, const Id& id)
{
    for (const auto& record : records) {
        if (record->Id == id) {
            return record;
        }
    }
    return nullptr;
}

/// The record of the game's tables with that id. An unknown id is an error while the tables themselves are read; later
/// there is none, for a server may know more than this version of the game.
template <class T>
std::shared_ptr<const T> FindContent(const Json& id);

/// How a record of the tables stands in JSON: written out in its own table, by its id everywhere else.
template <class T>
struct ContentForm
{
    static void Read(const Json& json, std::shared_ptr<const T>& value)
    {
        if (!json.AsDictionary()) {
            value = json.IsNull() ? nullptr : FindContent<T>(json);
            return;
        }
        auto fresh = std::make_shared<T>();
        JsonForm<T>::Read(json, *fresh);
        if constexpr (requires { fresh->Prepare(); }) {
            fresh->Prepare();
        }
        value = std::move(fresh);
    }
    static Json Write(const std::shared_ptr<const T>& value) { return value ? IdOf(*value) : Json(); }

    static Json IdOf(const T& record)
    {
        if constexpr (requires { record.Id; }) {
            return ToJson(record.Id);
        } else {
            return ToJson(record.Type);
        }
    }
};

} // namespace Orvanne::Kestrune
