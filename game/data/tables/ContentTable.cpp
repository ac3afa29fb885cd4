/*
 * Turns one table file into a flat list of records, each a JSON value with its keys plus a
 * shortened quote of its source for messages. An entry with "rows" is unfolded into one record per
 * row, laid over a copy of the group's "all"; other entries pass through as they are. A JsonError
 * raised on the way leaves with the file's name in front.
 */
#include "game/data/tables/ContentTable.h"

#include "engine/data/ContentFile.h"

namespace Orvanne::Kestrune {

namespace {

/// "requires.level" stands in the dictionary "requires".
void Set(JsonDictionary& record, std::string_view key, const Json& value)
{
    size_t dot = key.find('.');
    if (dot == key.npos) {
        record[key] = value;
        return;
    }
    // A dictionary that "all" has put here is extended: {"requires": {"league": 2}} and a cell 5
    // under "requires.level" end up with both keys. Any other value is replaced by an empty
    // dictionary first.
    Json& inner = record[key.substr(0, dot)];
    if (!inner.AsDictionary()) {
        inner = JsonDictionary();
    }
    Set(*inner.AsDictionary(), key.substr(dot + 1), value);
}

std::string Shortened(const Json& json)
{
    constexpr size_t length = 60;
    std::string text = json.Write();
    if (text.size() > length) {
        text.replace(length, std::string::npos, " ...");
    }
    return text;
}

void AddRows(const JsonDictionary& group, std::vector<ContentRecord>& records)
{
    const Json* all = group.Find("all");
    const Json* columns = group.Find("columns");
    if (!columns) {
        throw JsonError("rows without columns");
    }
    const JsonList& names = ExpectList(*columns);
    for (const Json& row : ExpectList(*group.Find("rows"))) {
        JsonDictionary record = all ? ExpectDictionary(*all) : JsonDictionary();
        const JsonList& cells = ExpectList(row);
        if (cells.size() > names.size()) {
            throw JsonError("more cells than columns in " + Shortened(row));
        }
        for (size_t i = 0; i < cells.size(); ++i) {
            // A null cell, like one left off the end of a short row, keeps what "all" says.
            if (!cells[i].IsNull()) {
                Set(record, ToText(names[i]), cells[i]);
            }
        }
        records.push_back({std::move(record), Shortened(row)});
    }
}

} // namespace

std::vector<ContentRecord> ReadContentTable(const std::string& file, const std::string& folder)
{
    std::vector<ContentRecord> records;
    const ContentFile content(folder + "/" + file);
    try {
        for (const Json& entry : ExpectList(content.Document())) {
            const JsonDictionary& dictionary = ExpectDictionary(entry);
            if (dictionary.Contains("rows")) {
                AddRows(dictionary, records);
            } else {
                records.push_back({entry, Shortened(entry)});
            }
        }
    } catch (const JsonError& error) {
        throw JsonError(file + ": " + error.what());
    }
    return records;
}

} // namespace Orvanne::Kestrune
