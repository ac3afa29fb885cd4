#pragma once

#include "engine/data/Bytes.h"

#include <cstdint>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <unordered_map>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Orvanne::Kestrune {

/// A full disk is a `std::system_error` instead, as with files.
struct DatabaseError final : std::runtime_error
{
    using std::runtime_error::runtime_error;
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

/// One connection to a file of tables, for one thread at a time. A larger database would take the same statements.
///
///     database.Run("UPDATE players SET document = ? WHERE id = ?", document, id);
///     auto document = database.Find<std::string>("SELECT document FROM players WHERE id = ?", id);
///     for (auto [name, size] : database.List<std::string, int64_t>("SELECT name, size FROM files")) …
class Database
{
public:
    /// Makes the file when it is missing. What was committed outlives the program, however that ends.
    explicit Database(const std::filesystem::path& file);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    /// Gives the number of rows that it has changed.
    template <class... Values>
    int Run(Sql sql, const Values&... values)
    {
        Statement statement(*this, sql);
        statement.Bind(values...);
        statement.Finish();
        return ChangedRows();
    }

    /// The first row; none when there is none. One column comes as it is, several as a tuple.
    template <class First, class... Columns, class... Values>
    auto Find(Sql sql, const Values&... values)
    {
        Statement statement(*this, sql);
        statement.Bind(values...);
        return statement.Next() ? std::optional(statement.Row<First, Columns...>()) : std::nullopt;
    }

    template <class First, class... Columns, class... Values>
    auto List(Sql sql, const Values&... values)
    {
        Statement statement(*this, sql);
        statement.Bind(values...);
        std::vector<decltype(statement.Row<First, Columns...>())> rows;
        while (statement.Next()) {
            rows.push_back(statement.Row<First, Columns...>());
        }
        return rows;
    }

    /// Several statements at once that take no values: the tables.
    void RunScript(Sql sql);
    /// Rows that were changed since the connection was opened.
    int64_t CountChanges() const;

private:
    friend class Transaction;

    class Statement
    {
    public:
        Statement(Database& database, Sql sql);
        ~Statement();
        Statement(const Statement&) = delete;

        template <class... Values>
        void Bind(const Values&... values)
        {
            int place = 0;
            (BindAt(++place, values), ...);
        }
        bool Next();
        void Finish()
        {
            while (Next()) {
            }
        }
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

        void BindAt(int place, int64_t value);
        void BindAt(int place, int value) { BindAt(place, static_cast<int64_t>(value)); }
        void BindAt(int place, bool value) { BindAt(place, static_cast<int64_t>(value)); }
        void BindAt(int place, double value);
        void BindAt(int place, std::string_view value);
        void BindAt(int place, const std::string& value) { BindAt(place, std::string_view(value)); }
        void BindAt(int place, const char* value) { BindAt(place, std::string_view(value)); }
        void BindAt(int place, std::nullopt_t);
        template <class T>
        void BindAt(int place, const std::optional<T>& value)
        {
            value ? BindAt(place, *value) : BindAt(place, std::nullopt);
        }

        int64_t IntegerAt(int place) const;
        double DoubleAt(int place) const;
        std::string TextAt(int place) const;
        bool IsNullAt(int place) const;
        template <class T>
        T Column(int place) const
        {
            if constexpr (std::is_same_v<T, std::string>) {
                return TextAt(place);
            } else if constexpr (std::is_floating_point_v<T>) {
                return static_cast<T>(DoubleAt(place));
            } else if constexpr (std::is_arithmetic_v<T>) {
                return static_cast<T>(IntegerAt(place));
            } else {
                return IsNullAt(place) ? T() : T(Column<typename T::value_type>(place));
            }
        }

        Database& _database;
        sqlite3_stmt* _statement;
    };

    int ChangedRows() const;
    [[noreturn]] void Fail() const;

    sqlite3* _connection = nullptr;
    /// Prepared once, by their text.
    std::unordered_map<std::string_view, sqlite3_stmt*> _statements;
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
