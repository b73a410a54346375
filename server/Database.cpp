/*
 * Wraps one SQLite connection and turns rows into Json objects. The queries of the header meet in
 * Run, which prepares a statement's text once, keeps it for later calls, binds the values, steps
 * through the rows and resets the statement for its next use. Row ids and change counts belong to
 * the connection, so they must be read before another statement alters them.
 */
#include "server/Database.h"
#include <sqlite3.h>
#include <stdexcept>

Database::Database(const std::string& path)
{
    const bool isOpen = sqlite3_open(path.c_str(), &_file) == SQLITE_OK;
    // A lock held by another connection is waited for up to 5000 milliseconds before a statement
    // fails.
    sqlite3_busy_timeout(_file, 5000);
    // With FULL, a commit in WAL mode returns after the log has been synced to the disk. Foreign
    // keys have to be switched on for each connection.
    constexpr const char* manner = "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON;";
    if (isOpen && sqlite3_exec(_file, manner, nullptr, nullptr, nullptr) == SQLITE_OK) return;
    // SQLite usually hands out a connection even when opening fails. It holds the reason, which is
    // copied before the close.
    const std::string reason = sqlite3_errmsg(_file);
    sqlite3_close(_file);
    throw std::runtime_error(path + ": " + reason);
}

Database::~Database()
{
    // Statements go first, because sqlite3_close refuses to close a connection that still has
    // some.
    for (auto& [text, statement] : _statements) sqlite3_finalize(statement);
    sqlite3_close(_file);
}

void Database::DoScript(const char* statements)
{
    if (sqlite3_exec(_file, statements, nullptr, nullptr, nullptr) != SQLITE_OK)
        throw std::runtime_error(sqlite3_errmsg(_file));
}

void Database::Undo(const char* statements)
{
    sqlite3_exec(_file, statements, nullptr, nullptr, nullptr);
}

int64_t Database::LastId() const
{
    return sqlite3_last_insert_rowid(_file);
}

int Database::Changes() const
{
    return sqlite3_changes(_file);
}

Json::List Database::Run(std::string_view text, const Json::List& values, std::size_t most)
{
    // This refers to the slot in the map, so preparing fills it in place. After a failure it stays
    // null, and the next call tries again.
    sqlite3_stmt*& statement = _statements[std::string(text)];
    if (!statement && sqlite3_prepare_v3(_file, text.data(), int(text.size()), SQLITE_PREPARE_PERSISTENT, &statement,
                                         nullptr) != SQLITE_OK)
        throw std::runtime_error(std::string(sqlite3_errmsg(_file)) + " in: " + std::string(text));
    // SQLite counts parameters from 1. Strings are bound without a copy, since the values outlive
    // the steps and the bindings are cleared below; the written form of a list ends with its
    // block, so SQLite must copy it.
    for (int i = 0; i < int(values.size()); ++i) {
        const Json& value = values[std::size_t(i)];
        if (const auto* whole = value.As<int64_t>())
            sqlite3_bind_int64(statement, i + 1, *whole);
        else if (const auto* number = value.As<double>())
            sqlite3_bind_double(statement, i + 1, *number);
        else if (const auto* flag = value.As<bool>())
            sqlite3_bind_int(statement, i + 1, *flag);
        else if (const auto* words = value.As<std::string>())
            sqlite3_bind_text64(statement, i + 1, words->data(), words->size(), SQLITE_STATIC, SQLITE_UTF8);
        else if (value.IsNull())
            sqlite3_bind_null(statement, i + 1);
        else { // lists and objects are kept as their texts
            std::string written = value.Write();
            sqlite3_bind_text64(statement, i + 1, written.data(), written.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
        }
    }
    Json::List rows;
    int state;
    // The step comes before the count, so even a limit of 0 runs the statement once, as Do needs.
    // With a limit of 1 a second row may be stepped to, but it isn't kept.
    while ((state = sqlite3_step(statement)) == SQLITE_ROW && rows.size() < most) {
        Json::Object row;
        for (int i = 0; i < sqlite3_column_count(statement); ++i) {
            Json value;
            switch (sqlite3_column_type(statement, i)) {
            case SQLITE_INTEGER:
                value = int64_t(sqlite3_column_int64(statement, i));
                break;
            case SQLITE_FLOAT:
                value = sqlite3_column_double(statement, i);
                break;
            case SQLITE_NULL:
                break;
            default:
                value = std::string(reinterpret_cast<const char*>(sqlite3_column_text(statement, i)),
                                    std::size_t(sqlite3_column_bytes(statement, i)));
            }
            row.emplace_back(sqlite3_column_name(statement, i), std::move(value));
        }
        rows.push_back(std::move(row));
    }
    // A state of SQLITE_ROW only means that the limit was reached. The message is copied before
    // the reset, and the reset comes before the throw, so that the kept statement can be used
    // again after a failure.
    std::string reason = state == SQLITE_ROW || state == SQLITE_DONE ? "" : sqlite3_errmsg(_file);
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
    if (!reason.empty()) throw std::runtime_error(reason + " in: " + std::string(text));
    return rows;
}
