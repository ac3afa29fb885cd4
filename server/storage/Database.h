#pragma once

#include "server/storage/DatabaseConnection.h"
#include "server/storage/TryAgain.h"

#include <optional>
#include <tuple>
#include <vector>

namespace Orvanne::Kestrune {

/// A full disk is a `std::system_error` instead, as with files.
struct DatabaseError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};
/// The file holds no tables, or broken ones, or the disk can't read it.
struct DamagedDatabase final : DatabaseError
{
    using DatabaseError::DatabaseError;
};

/// A statement as it stands in the code. Nothing else can become one: what comes from outside is always a value.
class Sql
{
public:
    template <size_t size>
    consteval Sql(const char (&text)[size]) : _text(text, size - 1)
    {
    }
    std::string_view Text() const { return _text; }

private:
    std::string_view _text;
};

/// One connection to tables, for one thread at a time. They lie in a file (SQLite), or on a server that many programs
/// share (PostgreSQL): both take the same statements.
///
///     database.Run("UPDATE players SET document = ? WHERE id = ?", document, id);
///     auto document = database.Find<std::string>("SELECT document FROM players WHERE id = ?", id);
///     for (auto [name, size] : database.List<std::string, int64_t>("SELECT name, size FROM files")) …
class Database
{
public:
    /// `address`: "postgresql://…", or a file, which is made when it is missing. What was committed outlives the
    /// program, however that ends.
    explicit Database(const std::string& address);
    static bool IsOnServer(std::string_view address)
    {
        return address.starts_with("postgresql://") || address.starts_with("postgres://");
    }

    /// Gives the number of rows that it has changed.
    template <class... Values>
    int Run(Sql sql, const Values&... values)
    {
        Statement statement(*this, sql, {ValueOf(values)...});
        while (statement.Next()) {
        }
        int changed = _connection->ChangedRows();
        _changes += changed;
        return changed;
    }

    /// The first row; none when there is none. One column comes as it is, several as a tuple.
    template <class First, class... Columns, class... Values>
    auto Find(Sql sql, const Values&... values)
    {
        Statement statement(*this, sql, {ValueOf(values)...});
        return statement.Next() ? std::optional(statement.Row<First, Columns...>()) : std::nullopt;
    }

    template <class First, class... Columns, class... Values>
    auto List(Sql sql, const Values&... values)
    {
        Statement statement(*this, sql, {ValueOf(values)...});
        std::vector<decltype(statement.Row<First, Columns...>())> rows;
        while (statement.Next()) {
            rows.push_back(statement.Row<First, Columns...>());
        }
        return rows;
    }

    /// Several statements at once that take no values: the tables.
    void RunScript(Sql sql);
    /// Rows that were changed since the connection was opened.
    int64_t CountChanges() const { return _changes; }

private:
    friend class Transaction;
    using Value = DatabaseConnection::Value;

    class Statement
    {
    public:
        Statement(Database& database, Sql sql, std::initializer_list<Value> values);
        ~Statement() { _connection.Finish(); }
        Statement(const Statement&) = delete;

        bool Next() { return _connection.Next(); }
        template <class First, class... Columns>
        auto Row() const
        {
            if constexpr (sizeof...(Columns) == 0) {
                return Column<First>(0);
            } else {
                return RowOf<First, Columns...>(std::make_index_sequence<1 + sizeof...(Columns)>());
            }
        }

    private:
        template <class... Columns, size_t... place>
        std::tuple<Columns...> RowOf(std::index_sequence<place...>) const
        {
            return {Column<Columns>(static_cast<int>(place))...};
        }
        template <class T>
        T Column(int place) const
        {
            if constexpr (std::is_same_v<T, std::string>) {
                return _connection.TextAt(place);
            } else if constexpr (std::is_floating_point_v<T>) {
                return static_cast<T>(_connection.DoubleAt(place));
            } else if constexpr (std::is_arithmetic_v<T>) {
                return static_cast<T>(_connection.IntegerAt(place));
            } else {
                return _connection.IsNullAt(place) ? T() : T(Column<typename T::value_type>(place));
            }
        }

        DatabaseConnection& _connection;
    };

    template <class T>
    static Value ValueOf(const T& value)
    {
        if constexpr (std::is_floating_point_v<T>) {
            return static_cast<double>(value);
        } else if constexpr (std::is_arithmetic_v<T>) {
            return static_cast<int64_t>(value);
        } else {
            return std::string_view(value);
        }
    }
    static Value ValueOf(std::nullopt_t) { return {}; }
    template <class T>
    static Value ValueOf(const std::optional<T>& value)
    {
        return value ? ValueOf(*value) : Value();
    }

    std::unique_ptr<DatabaseConnection> _connection;
    int64_t _changes = 0;
    int _openTransactions = 0;
};

/// All of its statements count, or none: who leaves without `Commit` takes them back. One inside another may go alone.
class Transaction
{
public:
    explicit Transaction(Database& database);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    Transaction& operator=(const Transaction&) = delete;

    void Commit();

private:
    Database& _database;
    bool _isOutermost;
    bool _isOpen = true;
};

} // namespace Orvanne::Kestrune
