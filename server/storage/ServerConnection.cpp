/*
 * Carries statements to PostgreSQL through libpq. Start translates and prepares a text once for
 * each connection, sends its values and keeps the whole result; Next then steps through the rows,
 * and the readers take fields from the current one until Finish lets go of them. What the server
 * answers to a statement passes through Take, which keeps it or throws: TryAgain where beginning
 * anew may help, other errors for the rest. Prepared statements end with their connection, so
 * Connect forgets their names.
 */
#include "engine/data/Utf8.h"
#include "server/storage/Database.h"

#include <libpq-fe.h>

#include <array>
#include <charconv>
#include <deque>
#include <system_error>
#include <unordered_map>

namespace Orvanne::Kestrune {

namespace {

/// PostgreSQL.
class ServerConnection final : public DatabaseConnection
{
public:
    explicit ServerConnection(std::string address) : _address(std::move(address)) { Connect(); }

    void Start(std::string_view sql, std::span<const Value> values) override
    {
        const std::string& name = Prepare(sql);
        // The pointers collected below lead into this store or into the caller's texts, and both
        // must last until PQexecPrepared returns.
        _texts.clear();
        std::vector<const char*> texts;
        std::vector<int> lengths;
        std::vector<int> forms;
        for (const Value& value : values) {
            bool isText = std::holds_alternative<std::string_view>(value);
            std::optional<std::string_view> written =
                std::visit([this](const auto& plain) { return Write(plain); }, value);
            texts.push_back(written ? written->data() : nullptr);
            lengths.push_back(written ? static_cast<int>(written->size()) : 0);
            forms.push_back(isText); // with its length, else up to a zero
        }
        Take(PQexecPrepared(_connection.get(), name.c_str(), static_cast<int>(texts.size()), texts.data(),
                            lengths.data(), forms.data(), 0));
        // Next counts up before it looks, so its first call lands on row 0; without rows, 0 < 0
        // ends it at once.
        _row = -1;
    }
    bool Next() override { return ++_row < PQntuples(_result.get()); }
    void Finish() override { _result.reset(); }
    int ChangedRows() const override { return std::atoi(PQcmdTuples(_result.get())); }

    int64_t IntegerAt(int place) const override { return NumberAt<int64_t>(place); }
    double DoubleAt(int place) const override { return NumberAt<double>(place); }
    std::string TextAt(int place) const override { return std::string(ViewAt(place)); }
    bool IsNullAt(int place) const override { return PQgetisnull(_result.get(), _row, place) != 0; }

    void RunScript(std::string_view sql) override
    {
        Take(PQexec(_connection.get(), Translate(sql).c_str()));
        Finish();
    }
    // All reads of the transaction see one state of the tables. To change a row that somebody else
    // has changed since fails with 40001, which Take turns into TryAgain.
    void Begin() override { RunScript("BEGIN ISOLATION LEVEL REPEATABLE READ"); }
    void Commit() override
    {
        Take(PQexec(_connection.get(), "COMMIT"));
        // In a failed transaction PostgreSQL answers COMMIT with success and the word ROLLBACK, so
        // Take alone wouldn't notice that nothing was kept.
        if (std::string_view(PQcmdStatus(_result.get())) != "COMMIT") {
            throw TryAgain("The database has undone the transaction");
        }
        Finish();
    }
    bool IsInTransaction() const override
    {
        PGTransactionStatusType status = PQtransactionStatus(_connection.get());
        // A failed transaction counts too: it stays open and refuses further work until it is
        // ended.
        return status == PQTRANS_INTRANS || status == PQTRANS_INERROR;
    }
    void Repair() override
    {
        if (PQstatus(_connection.get()) != CONNECTION_OK) {
            Connect();
        }
    }

private:
    struct Close
    {
        void operator()(PGconn* connection) const { PQfinish(connection); }
        void operator()(PGresult* result) const { PQclear(result); }
    };

    void Connect()
    {
        // Nobody waits long for a server that is gone, and no server for a program that is.
        static constexpr const char* keys[] = {"connect_timeout", "tcp_user_timeout", "dbname", nullptr};
        // The address comes last because libpq lets later settings win: a connect_timeout written
        // in it replaces the 5 seconds here. The second value is in milliseconds.
        const char* values[] = {"5", "10000", _address.c_str(), nullptr};
        _names.clear();
        _connection.reset(PQconnectdbParams(keys, values, 1));
        PQsetNoticeProcessor(
            _connection.get(), [](void*, const char*) {}, nullptr); // errors come as exceptions
        if (PQstatus(_connection.get()) != CONNECTION_OK) {
            throw TryAgain(Problem());
        }
        RunScript("SET client_encoding = 'UTF8'; SET client_min_messages = 'warning'; SET lock_timeout = '10s'; "
                  "SET idle_in_transaction_session_timeout = '60s'");
    }

    /// Values have numbers here, and the order of plain bytes has another name.
    static std::string Translate(std::string_view sql)
    {
        constexpr std::string_view byBytes = "COLLATE BINARY";
        std::string translated;
        int place = 0;
        for (size_t i = 0; i < sql.size(); ++i) {
            if (sql.substr(i, byBytes.size()) == byBytes) {
                translated += "COLLATE \"C\"";
                i += byBytes.size() - 1;
            } else {
                // "a = ? AND b = ?" becomes "a = $1 AND b = $2". Quotes aren't heeded, so a
                // question mark within a literal would be numbered as well.
                translated += sql[i] == '?' ? "$" + std::to_string(++place) : std::string(1, sql[i]);
            }
        }
        return translated;
    }

    /// Once for each text. Gives its name.
    const std::string& Prepare(std::string_view sql)
    {
        // The map holds only a view of the text, not a copy: the SQL must outlive this connection.
        std::string& name = _names[sql];
        if (name.empty()) {
            std::string fresh = "s" + std::to_string(_names.size());
            Take(PQprepare(_connection.get(), fresh.c_str(), Translate(sql).c_str(), 0, nullptr));
            name = std::move(fresh);
        }
        return name;
    }

    std::optional<std::string_view> Write(std::monostate) { return {}; }
    std::optional<std::string_view> Write(std::string_view text)
    {
        // The server takes whole characters only, and no zeros.
        bool isPlain = std::all_of(text.begin(), text.end(), [](char c) { return static_cast<signed char>(c) > 0; });
        if (isPlain) {
            // An empty view may have no pointer, and a null pointer would arrive as NULL instead
            // of an empty text.
            return text.empty() ? "" : text;
        }
        std::u32string characters = DecodeUtf8(text).characters;
        for (char32_t& c : characters) {
            c = c == 0 || (c >= 0xd800 && c < 0xe000) || c > 0x10ffff ? 0xfffd : c;
        }
        // A deque doesn't move its elements when it grows at the end, so views given out for
        // earlier values stay good.
        return _texts.emplace_back(EncodeUtf8(characters));
    }
    // Numbers go as text, for which the server ignores the length and reads up to a zero. to_chars
    // writes none, but the array starts out zeroed and its last byte is withheld from it.
    template <class Number>
    std::optional<std::string_view> Write(Number value)
    {
        std::array<char, 40> digits{};
        std::to_chars(digits.data(), digits.data() + digits.size() - 1, value);
        return _texts.emplace_back(digits.data());
    }

    std::string_view ViewAt(int place) const
    {
        return {PQgetvalue(_result.get(), _row, place), static_cast<size_t>(PQgetlength(_result.get(), _row, place))};
    }
    template <class Number>
    Number NumberAt(int place) const
    {
        // A NULL has an empty text and so reads as 0; only IsNullAt tells the two apart.
        std::string_view text = ViewAt(place);
        Number number{};
        std::from_chars(text.data(), text.data() + text.size(), number);
        return number;
    }

    /// In one line.
    std::string Problem() const
    {
        std::string text = PQerrorMessage(_connection.get());
        std::replace(text.begin(), text.end(), '\n', ' ');
        return text;
    }

    void Take(PGresult* result)
    {
        // Owned before anything can throw, so a failed result is released too. It may be null,
        // when libpq got no answer at all: that counts as a fatal error without a code.
        _result.reset(result);
        ExecStatusType status = PQresultStatus(result);
        if (status == PGRES_COMMAND_OK || status == PGRES_TUPLES_OK) {
            return;
        }
        std::string problem = Problem();
        const char* field = PQresultErrorField(result, PG_DIAG_SQLSTATE);
        std::string_view code = field ? field : "";
        // Changed, locked or added by two at the same time; or the server ends.
        static constexpr std::string_view passing[] = {"40001", "40P01", "55P03", "23505", "57P01", "57P02", "57P03"};
        if (PQstatus(_connection.get()) != CONNECTION_OK ||
            std::find(std::begin(passing), std::end(passing), code) != std::end(passing)) {
            throw TryAgain(problem);
        }
        if (code == "53100") {
            throw std::system_error(ENOSPC, std::generic_category(), problem);
        }
        throw DatabaseError(problem);
    }

    const std::string _address;
    std::unique_ptr<PGconn, Close> _connection;
    /// Of prepared statements, by their text.
    std::unordered_map<std::string_view, std::string> _names;
    std::unique_ptr<PGresult, Close> _result;
    int _row = 0;
    /// Values that had to be written for the statement.
    std::deque<std::string> _texts;
};

} // namespace

// Connects at once: a server that can't be reached shows here, as TryAgain.
std::unique_ptr<DatabaseConnection> DatabaseConnection::OpenServer(const std::string& address)
{
    return std::make_unique<ServerConnection>(address);
}

} // namespace Orvanne::Kestrune
