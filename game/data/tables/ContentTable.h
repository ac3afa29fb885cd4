#pragma once

#include "game/data/tables/ContentForm.h"

#include <string>

namespace Orvanne::Kestrune {

struct ContentRecord
{
    /// All its keys.
    Json Keys;
    /// As its file has it, shortened: so that a message shows where to look.
    std::string Written;
};

/// The records of a table below `content`. A file is a list of records, or of groups that spare the repetitions:
///
///     {"all": {"type": "Shirt"}, "columns": ["id", "requires.level"], "rows": [[1101, 1], [1102, 3]]}
std::vector<ContentRecord> ReadContentTable(const std::string& file, const std::string& folder);

/// Errors name the file and the record.
template <class Record>
void ReadTable(const std::string& file, std::vector<Record>& table, const std::string& folder = "data")
{
    for (const ContentRecord& entry : ReadContentTable(file, folder)) {
        Record record;
        try {
            JsonForm<Record>::Read(entry.Keys, record);
        } catch (const JsonError& error) {
            throw JsonError(file + ", " + entry.Written + ": " + error.what());
        }
        table.push_back(std::move(record));
    }
}

} // namespace Orvanne::Kestrune
