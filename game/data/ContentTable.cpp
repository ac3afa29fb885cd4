#include "game/data/ContentTable.h"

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
    Json& inner = record[key.substr(0, dot)];
    if (!inner.AsDictionary()) {
        inner = JsonDictionary();
    }
    Set(*inner.AsDictionary(), key.substr(dot + 1), value);
}

void AddRows(const JsonDictionary& group, JsonList& records)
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
            throw JsonError("more cells than columns in " + row.Write());
        }
        for (size_t i = 0; i < cells.size(); ++i) {
            if (!cells[i].IsNull()) {
                Set(record, ToText(names[i]), cells[i]);
            }
        }
        records.push_back(std::move(record));
    }
}

} // namespace

JsonList ReadContentTable(const std::string& name)
{
    JsonList records;
    ContentFile file("data/" + name + ".json");
    for (const Json& entry : ExpectList(file.Document())) {
        const JsonDictionary& dictionary = ExpectDictionary(entry);
        if (dictionary.Contains("rows")) {
            AddRows(dictionary, records);
        } else {
            records.push_back(entry);
        }
    }
    return records;
}

} // namespace Orvanne::Kestrune
