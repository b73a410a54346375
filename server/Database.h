#pragma once
#include "engine/base/Json.h"
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

struct sqlite3;
struct sqlite3_stmt;

// The server's books: one SQLite file. Values never become part of a statement's text. Used by one thread alone.
//   Json account = books.First("SELECT name, gems FROM accounts WHERE id = ?", id);
//   if (Whole(account["gems"]) < price) …
class Database {
public:
    explicit Database(const std::string& path); // throws a std::runtime_error, like all that fails here
    Database(const Database&) = delete;
    ~Database();

    template <class... Values> void Do(std::string_view statement, const Values&... values)
    {
        Run(statement, {Json(values)...}, 0);
    }
    // The first row as an object, by the names of the columns; null when there is none.
    template <class... Values> Json First(std::string_view statement, const Values&... values)
    {
        Json::List rows = Run(statement, {Json(values)...}, 1);
        return rows.empty() ? Json() : std::move(rows.front());
    }
    template <class... Values> Json::List All(std::string_view statement, const Values&... values)
    {
        return Run(statement, {Json(values)...}, std::size_t(-1));
    }
    void DoScript(const char* statements);
    void Undo(const char* statements); // never fails: a full disk has often undone all by itself
    int64_t LastId() const;
    int Changes() const; // rows that the last statement changed

private:
    Json::List Run(std::string_view statement, const Json::List& values, std::size_t most);

    sqlite3* _file = nullptr;
    std::unordered_map<std::string, sqlite3_stmt*> _statements; // each is read once
};

// What a row or a call holds, in the form that it should have; else 0 or an empty text.
inline int64_t Whole(const Json& value)
{
    return value.To<int64_t>().value_or(0);
}
inline std::string Text(const Json& value)
{
    return value.To<std::string>().value_or("");
}
