#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace Orvanne::Kestrune {

/// The way to one kind of database, for `Database` alone. It runs one statement at a time.
class DatabaseConnection
{
public:
    /// For a `?`. Nothing is null; a text lives until the statement is finished.
    using Value = std::variant<std::monostate, int64_t, double, std::string_view>;

    static std::unique_ptr<DatabaseConnection> OpenFile(const std::filesystem::path& file);
    static std::unique_ptr<DatabaseConnection> OpenServer(const std::string& address);
    virtual ~DatabaseConnection() = default;

    /// `sql` lives as long as the connection.
    virtual void Start(std::string_view sql, std::span<const Value> values) = 0;
    /// Goes to the first row, then to the next one. False when there is none.
    virtual bool Next() = 0;
    virtual void Finish() = 0;
    virtual int ChangedRows() const = 0;

    // Of the row.

    virtual int64_t IntegerAt(int place) const = 0;
    virtual double DoubleAt(int place) const = 0;
    virtual std::string TextAt(int place) const = 0;
    virtual bool IsNullAt(int place) const = 0;

    /// Statements that take no values and give no rows.
    virtual void RunScript(std::string_view sql) = 0;
    /// A transaction, for which the tables stand still. Where two change the same row, one of them must begin anew.
    virtual void Begin() = 0;
    virtual void Commit() = 0;
    /// False also when the database has undone it by itself.
    virtual bool IsInTransaction() const = 0;
    /// Called before what stands alone: a way that broke is made anew.
    virtual void Repair() {}
};

} // namespace Orvanne::Kestrune
