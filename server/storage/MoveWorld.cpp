/*
 * Moves a whole world from an SQLite file to an empty database on a server. It first prepares the
 * tables on both sides and notes their columns, then locks the file and copies table by table
 * within one transaction on the server. Only after the commit is the file renamed, and that new
 * name is how a later start notices that the world has gone. A failure before the commit leaves
 * the file under its old name.
 */
#include "server/storage/MoveWorld.h"

#include "server/storage/Tables.h"

#include <deque>

namespace Orvanne::Kestrune {

namespace {

struct Column
{
    std::string Name;
    std::string Type;
};
using Columns = std::vector<Column>;

std::filesystem::path NameOfMoved(const std::filesystem::path& file)
{
    // "world.db" becomes "world.db.moved" in the same folder.
    return file.string() + ".moved";
}

/// What the tables are called, and their columns, both databases know by themselves.
std::vector<std::string> FindTables(Database& server)
{
    // The server names the tables. One that the file doesn't have gets no columns later and is
    // skipped.
    return server.List<std::string>("SELECT CAST(table_name AS TEXT) FROM information_schema.tables "
                                    "WHERE table_schema = current_schema() AND table_name <> 'forms'");
}

/// "INSERT INTO users (id, name) VALUES (?, ?), (?, ?)"
std::string InsertRows(const std::string& table, const Columns& columns, size_t rows)
{
    std::string names;
    std::string places;
    for (const Column& column : columns) {
        names += (names.empty() ? "\"" : ", \"") + column.Name + "\"";
        places += places.empty() ? "?" : ", ?";
    }
    // Values are expected row after row, each in the order of the columns: 3 columns and 100 rows
    // make 300 places.
    std::string sql = "INSERT INTO \"" + table + "\" (" + names + ") VALUES ";
    for (size_t row = 0; row < rows; ++row) {
        sql += (row == 0 ? "(" : ", (") + places + ")";
    }
    return sql;
}

/// Rows go together: each way to the server takes longer than the row.
class TableCopy
{
public:
    static constexpr size_t Together = 100;

    TableCopy(const std::string& table, const Columns& columns)
        : _columns(columns), _select("SELECT * FROM \"" + table + "\""),
          _insertMany(InsertRows(table, columns, Together)), _insertOne(InsertRows(table, columns, 1))
    {
    }

    int64_t Run(DatabaseConnection& from, DatabaseConnection& to)
    {
        int64_t rows = 0;
        from.Start(_select, {});
        while (from.Next()) {
            for (size_t place = 0; place < _columns.size(); ++place) {
                _values.push_back(Read(from, static_cast<int>(place)));
            }
            // With 250 rows this sends two inserts of 100, and the 50 left over go one by one
            // after the loop. The texts are cleared only once the insert that views them has
            // finished.
            if (++rows % static_cast<int64_t>(Together) == 0) {
                Insert(to, _insertMany, _values);
                _values.clear();
                _texts.clear();
            }
        }
        from.Finish();
        for (size_t first = 0; first < _values.size(); first += _columns.size()) {
            Insert(to, _insertOne, std::span(_values).subspan(first, _columns.size()));
        }
        return rows;
    }

private:
    using Value = DatabaseConnection::Value;

    Value Read(DatabaseConnection& from, int place)
    {
        const std::string& type = _columns[static_cast<size_t>(place)].Type;
        if (from.IsNullAt(place)) {
            return {};
        }
        if (type == "TEXT") {
            // The value is a view into the deque, whose elements stay where they are as it grows.
            // In a vector, short strings would move and leave the views dangling.
            return std::string_view(_texts.emplace_back(from.TextAt(place)));
        }
        return type == "REAL" ? Value(from.DoubleAt(place)) : Value(from.IntegerAt(place));
    }
    static void Insert(DatabaseConnection& to, const std::string& sql, std::span<const Value> values)
    {
        to.Start(sql, values);
        to.Finish();
    }

    // Refers to the caller's list, which must neither go nor change while this copy is in use.
    const Columns& _columns;
    const std::string _select;
    const std::string _insertMany;
    const std::string _insertOne;
    std::vector<Value> _values;
    std::deque<std::string> _texts;
};

} // namespace

int64_t MoveWorld(const std::filesystem::path& file, const std::string& server)
{
    if (!Database::IsOnServer(server)) {
        throw std::invalid_argument("A world moves to a server: postgresql://…");
    }
    ExpectNotMoved(file);
    // Opening would create a missing file, so this is asked before. The check for a moved world
    // comes earlier still, or its hint would never be seen.
    if (!std::filesystem::exists(file)) {
        throw std::invalid_argument("There is no world in " + file.string());
    }
    std::vector<std::pair<std::string, Columns>> tables;
    {
        // Both connections close at the end of this block. The old one would otherwise stand in
        // the way of the exclusive lock below.
        Database old(file);
        PrepareTables(old);
        Database fresh(server);
        PrepareTables(fresh);
        // One user is enough to refuse, so that two worlds are never mixed.
        if (fresh.Find<int>("SELECT 1 FROM users LIMIT 1")) {
            throw std::invalid_argument("There is a world already, with players of its own");
        }
        for (const std::string& table : FindTables(fresh)) {
            auto& columns = tables.emplace_back(table, Columns()).second;
            for (auto& [name, type] :
                 old.List<std::string, std::string>("SELECT name, type FROM pragma_table_info(?)", table)) {
                columns.push_back({name, type});
            }
        }
    }
    // They live as long as the connections.
    std::deque<TableCopy> copies;
    auto from = DatabaseConnection::OpenFile(file);
    auto to = DatabaseConnection::OpenServer(server);
    // The short timeout replaces the usual ten seconds, so a file in use is reported almost at
    // once. Leaving WAL mode brings the log back into the main file, and renaming that one file
    // then takes everything along.
    try {
        // Possible only for who is alone with it. Then all of it lies in this one file.
        from->RunScript("PRAGMA busy_timeout = 100; PRAGMA journal_mode = DELETE; BEGIN EXCLUSIVE");
    } catch (const TryAgain& error) {
        throw std::runtime_error("A server still uses " + file.string() + ": " + error.what());
    }
    int64_t rows = 0;
    // One transaction spans all tables: if a copy throws, the connection closes without a commit
    // and the server keeps none of the rows.
    to->Begin();
    for (const auto& [table, columns] : tables) {
        if (!columns.empty()) {
            rows += copies.emplace_back(table, columns).Run(*from, *to);
        }
    }
    to->Commit();
    // Closing gives up the lock and the file before it is renamed.
    from.reset();
    std::filesystem::rename(file, NameOfMoved(file));
    return rows;
}

void ExpectNotMoved(const std::filesystem::path& file)
{
    std::filesystem::path moved = NameOfMoved(file);
    // When both files exist, a world stands under the old name again, and that one may be used.
    if (std::filesystem::exists(moved) && !std::filesystem::exists(file)) {
        throw std::runtime_error(
            "This world has moved to a database: name it with --database. To begin a new one here, "
            "take " +
            moved.string() + " away");
    }
}

} // namespace Orvanne::Kestrune
