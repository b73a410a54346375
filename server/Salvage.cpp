/*
 * Looks for damage in the database file before it is used and, if there is some, builds a new file
 * from what can still be read. Check first writes the copy beside the books in one transaction,
 * then sets the damaged file aside, and last gives the copy its name. This order matters: until
 * the copy is committed, the books stay where they are, and a stop between the renames is made
 * good at the next start.
 */
#include "server/Salvage.h"
#include "engine/base/Log.h"
#include <filesystem>
#include <fmt/format.h>
#include <memory>
#include <sqlite3.h>
#include <stdexcept>
#include <vector>

namespace {
// sqlite3_close refuses while a statement is still open, so a Statement has to be gone before its
// File. Locals are destroyed in reverse order, which is why the file is declared first.
struct Close {
    void operator()(sqlite3* file) const { sqlite3_close(file); }
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};
using File = std::unique_ptr<sqlite3, Close>;
using Statement = std::unique_ptr<sqlite3_stmt, Close>;

File Open(const std::string& path)
{
    sqlite3* file = nullptr;
    // The result isn't looked at: even a failed open normally gives a handle, which must be closed
    // and still tells the error.
    sqlite3_open(path.c_str(), &file);
    return File(file);
}

Statement Prepare(const File& file, const std::string& text) // none when a damaged file doesn't allow it
{
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(file.get(), text.c_str(), -1, &statement, nullptr);
    return Statement(statement);
}

std::string Word(const Statement& row, int column)
{
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(row.get(), column));
    return text ? text : "";
}

// A disk that can't be read just now isn't one that has lost something.
bool IsDamaged(const std::string& path)
{
    const File file = Open(path);
    const Statement check = Prepare(file, "PRAGMA quick_check(1)");
    // quick_check answers with "ok" or with the first fault. Without any row the error code
    // decides: a corrupt file counts as damaged, a locked one doesn't.
    if (check && sqlite3_step(check.get()) == SQLITE_ROW) return Word(check, 0) != "ok";
    const int failure = sqlite3_errcode(file.get());
    return failure == SQLITE_CORRUPT || failure == SQLITE_NOTADB;
}

// Up to the first row that can't be read.
void CopyRows(const File& from, const File& to, const std::string& table, const char* order)
{
    const Statement rows = Prepare(from, fmt::format("SELECT * FROM \"{}\" {}", table, order));
    if (!rows) return;
    std::string places = "?";
    for (int i = 1; i < sqlite3_column_count(rows.get()); ++i) places += ", ?";
    // The second pass meets rows of the first again; those whose key is there already are ignored.
    const Statement copy = Prepare(to, fmt::format("INSERT OR IGNORE INTO \"{}\" VALUES ({})", table, places));
    while (copy && sqlite3_step(rows.get()) == SQLITE_ROW) {
        for (int i = 0; i < sqlite3_column_count(rows.get()); ++i)
            sqlite3_bind_value(copy.get(), i + 1, sqlite3_column_value(rows.get(), i));
        sqlite3_step(copy.get());
        // A statement has to be reset before it can run with the next row.
        sqlite3_reset(copy.get());
    }
}

void Do(const File& file, const std::string& statement) // or not: what is lost is lost
{
    sqlite3_exec(file.get(), statement.c_str(), nullptr, nullptr, nullptr);
}

void Copy(const File& from, const File& to)
{
    Do(from, "PRAGMA writable_schema = ON"); // passes over what is no table any more
    std::vector<std::string> tables, counters;
    const Statement known = Prepare(from, "SELECT name, sql FROM sqlite_schema WHERE type = 'table'");
    while (known && sqlite3_step(known.get()) == SQLITE_ROW) {
        const std::string name = Word(known, 0);
        (name.starts_with("sqlite_") ? counters : tables).push_back(name);
        // SQLite reserves names with sqlite_ and makes such tables itself, so their own statements
        // aren't repeated.
        if (!name.starts_with("sqlite_")) Do(to, Word(known, 1));
    }
    for (const std::string& table : tables)
        for (const char* order : {"", "ORDER BY 1 DESC, 2 DESC"}) // from both ends up to the damage
            CopyRows(from, to, table, order);
    // Comes after the rows, because inserting them sets the counters anew. If the old counter says
    // 120 and the highest account read is 100, the next one gets 121, not 101.
    for (const std::string& table : counters) { // nobody new gets the number of an account that is lost
        Do(to, "DELETE FROM " + table);
        CopyRows(from, to, table, "");
    }
    Do(to, "DELETE FROM sessions WHERE account NOT IN (SELECT id FROM accounts)"); // they begin again
}

int Count(const File& books, const char* table)
{
    const Statement count = Prepare(books, fmt::format("SELECT COUNT(*) FROM {}", table));
    return count && sqlite3_step(count.get()) == SQLITE_ROW ? sqlite3_column_int(count.get(), 0) : 0;
}
} // namespace

void Salvage::Check(const std::string& books)
{
    const std::string next = books + ".mended";
    // The copy is complete in this case, as the books are only moved away after its commit.
    if (!std::filesystem::exists(books) && std::filesystem::exists(next))
        std::filesystem::rename(next, books); // a server was killed just before
    if (!std::filesystem::exists(books) || (std::filesystem::is_regular_file(books) && !IsDamaged(books))) return;
    // With the books still in place, a copy found here may be half written, so it is begun again.
    std::filesystem::remove(next);
    int accounts = 0;
    {
        const File from = Open(books), to = Open(next);
        Do(to, "BEGIN");
        Copy(from, to);
        if (sqlite3_exec(to.get(), "COMMIT", nullptr, nullptr, nullptr) != SQLITE_OK)
            throw std::runtime_error(fmt::format("{}: {}", next, sqlite3_errmsg(to.get())));
        accounts = Count(to, "accounts");
    }
    std::string aside;
    for (int i = 1; std::filesystem::exists(aside = books + ".damaged" + std::to_string(i)); ++i) {
    }
    std::filesystem::rename(books, aside);
    // They also belong to the damaged file, which keeps its log this way.
    for (const char* part : {"-wal", "-shm"}) // they would spoil the new ones
        if (std::filesystem::exists(books + part)) std::filesystem::rename(books + part, aside + part);
    std::filesystem::rename(next, books);
    Log::Error(fmt::format("The books are damaged: {} accounts could be read and go on, the file was set aside: {}",
                           accounts, aside));
}
