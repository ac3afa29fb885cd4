#pragma once

#include "game/data/ContentForm.h"

#include <string>

namespace Orvanne::Kestrune {

/// The records of a table in `content/data`, each with all its keys. A file is a list of records, or of groups that
/// spare the repetitions:
///
///     {"all": {"type": "Shirt"}, "columns": ["id", "requires.level"], "rows": [[1101, 1], [1102, 3]]}
JsonList ReadContentTable(const std::string& name);

/// Errors name the file and the record.
template <class Record>
void ReadTable(const std::string& name, std::vector<Record>& table)
{
    for (const Json& json : ReadContentTable(name)) {
        Record record;
        try {
            JsonForm<Record>::Read(json, record);
        } catch (const JsonError& error) {
            throw JsonError(name + ", " + json.Write().substr(0, 60) + ": " + error.what());
        }
        table.push_back(std::move(record));
    }
}

} // namespace Orvanne::Kestrune
