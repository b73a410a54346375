#include "server/Accounts.h"
#include "data/GameData.h"
#include "engine/base/SecureRandom.h"
#include "server/Services.h"
#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <sodium.h>

namespace {
constexpr int loginNeeded = 2074, otherDevice = 2072, newSessionNeeded = 32, unknownError = 0;
constexpr std::size_t longestDevice = 100;

std::string Hexadecimal(std::span<const uint8_t> bytes)
{
    std::string text;
    for (uint8_t byte : bytes) text += fmt::format("{:02X}", byte);
    return text;
}

std::string Digest(std::string_view text, std::string_view secret = {})
{
    std::array<uint8_t, 32> bytes;
    crypto_generichash(bytes.data(), bytes.size(), reinterpret_cast<const uint8_t*>(text.data()), text.size(),
                       reinterpret_cast<const uint8_t*>(secret.data()), secret.size());
    return Hexadecimal(bytes);
}

std::string RandomText()
{
    std::array<uint8_t, 32> bytes;
    SecureRandom::Fill(bytes);
    return Hexadecimal(bytes);
}

// Whether the address belongs to a home: all callers of one are in the same network then.
bool IsPrivate(std::string_view address)
{
    if (address.starts_with("172.")) {
        int second = std::atoi(std::string(address.substr(4)).c_str());
        return second >= 16 && second < 32;
    }
    for (std::string_view start : {"127.", "10.", "192.168.", "169.254.", "::1", "fe80:", "fc", "fd"})
        if (address.starts_with(start)) return true;
    return false;
}
} // namespace

Accounts::Accounts(Services& services) : _all(services), _books(services.books)
{
    _books.DoScript(R"(
        CREATE TABLE IF NOT EXISTS accounts (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            ref TEXT NOT NULL UNIQUE,
            name TEXT NOT NULL UNIQUE COLLATE NOCASE,
            hasChosenName INTEGER NOT NULL DEFAULT 0,
            age INTEGER NOT NULL,
            country TEXT NOT NULL DEFAULT 'XX',
            language TEXT NOT NULL DEFAULT 'en',
            email TEXT UNIQUE COLLATE NOCASE,
            password TEXT,
            gems INTEGER NOT NULL DEFAULT 0,
            rating REAL NOT NULL DEFAULT 1000,
            looks TEXT NOT NULL DEFAULT '{}',
            settings TEXT NOT NULL DEFAULT '{}',
            activeDevice TEXT,
            created INTEGER NOT NULL,
            lastOnline INTEGER NOT NULL
        );
        CREATE TABLE IF NOT EXISTS sessions (
            digest TEXT PRIMARY KEY,
            device TEXT NOT NULL,
            account INTEGER REFERENCES accounts (id),
            language TEXT NOT NULL DEFAULT 'en',
            lastUsed INTEGER NOT NULL
        ) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS secrets (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID;
    )");
    _books.Do("INSERT OR IGNORE INTO secrets VALUES ('addresses', ?)", RandomText());
    _secret = Text(_books.First("SELECT value FROM secrets WHERE name = 'addresses'")["value"]);

    using Needs = Operations::Needs;
    Operations& operations = _all.operations;
    operations.Add("SessionInit", [this](Request& request) { return Start(request); }, Needs::Nothing);
    operations.Add("SessionNewUserFast", [this](Request& request) { return CreateFast(request); }, Needs::Nothing);
    operations.Add("SessionWhoAmI", [this](Request& request) { return UserData(request); }, Needs::Nothing);
}

Accounts::Device Accounts::Whose(const std::string& session)
{
    Json row = _books.First("SELECT device, account FROM sessions WHERE digest = ?", Digest(session));
    return {Whole(row["account"]), Text(row["device"])};
}

void Accounts::Recognise(Request& request)
{
    if (request.session.empty()) return;
    Device device = Whose(request.session);
    if (device.id.empty() || device.id != request.Words("c")) return;
    request.device = device.id;
    request.account = device.account;
}

void Accounts::CheckMay(const Request& request, Operations::Needs needs)
{
    if (request.device.empty() && request.operation != "SessionInit") throw Refusal{newSessionNeeded};
    if (needs == Operations::Needs::Nothing) return;
    if (!request.account) throw Refusal{loginNeeded};
    if (needs == Operations::Needs::Account || request.isPushed) return;
    Json row = _books.First("SELECT activeDevice FROM accounts WHERE id = ?", request.account);
    if (Text(row["activeDevice"]) != request.device) throw Refusal{otherDevice};
}

Json Accounts::Start(Request& request)
{
    if (request.device.empty()) {
        std::string device = request.Words("c");
        if (device.empty() || device.size() > longestDevice) throw Refusal{unknownError};
        request.device = device;
        request.newSession = RandomText();
        _books.Do("INSERT INTO sessions (digest, device, language, lastUsed) VALUES (?, ?, ?, ?)",
                  Digest(request.newSession), device, request.Words("l"), request.time);
    } else {
        _books.Do("UPDATE sessions SET language = ?, lastUsed = ? WHERE digest = ?", request.Words("l"), request.time,
                  Digest(request.session));
        _books.Do("UPDATE accounts SET activeDevice = ?, language = ? WHERE id = ?", request.device, request.Words("l"),
                  request.account);
    }
    return UserData(request);
}

Json Accounts::CreateFast(Request& request)
{
    // The first answer may have got lost.
    if (!request.account) request.account = Create(int(request.Number("age")), request);
    Json data = UserData(request);
    data["newUser"] = 1;
    return data;
}

int64_t Accounts::Create(int age, const Request& request)
{
    if (age < 1 || age > 150) throw Refusal{unknownError};
    std::string ref = FreeRef();
    _books.Do("INSERT INTO accounts (ref, name, age, activeDevice, created, lastOnline, language) "
              "SELECT ?, ?, ?, ?, ?, ?, language FROM sessions WHERE digest = ?",
              ref, "Player " + ref, age, request.device, request.time, request.time, Digest(request.session));
    int64_t account = _books.LastId();
    _books.Do("UPDATE sessions SET account = ? WHERE digest = ?", account, Digest(request.session));
    return account;
}

// Eight letters and digits that nobody has yet.
std::string Accounts::FreeRef()
{
    constexpr std::string_view signs = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    while (true) {
        std::array<uint8_t, 8> bytes;
        SecureRandom::Fill(bytes);
        std::string ref;
        for (uint8_t byte : bytes) ref += signs[byte % signs.size()];
        if (_books.First("SELECT 1 FROM accounts WHERE ref = ?", ref).IsNull()) return ref;
    }
}

Json Accounts::UserData(const Request& request)
{
    Json account = _books.First("SELECT * FROM accounts WHERE id = ?", request.account);
    const bool isKnown = !account.IsNull();
    Json data;
    data["userID"] = request.account;
    data["userRef"] = Text(account["ref"]);
    data["displayName"] = isKnown ? Text(account["name"]) : "Player";
    data["canChangeUsername"] = isKnown && !Whole(account["hasChosenName"]);
    data["nameSource"] = account["password"].IsNull() ? 1 : 2;
    data["email"] = Text(account["email"]);
    data["hasUserPass"] = isKnown && !account["password"].IsNull() ? 1 : 0;
    data["age"] = Whole(account["age"]);
    data["country"] = isKnown ? Text(account["country"]) : "XX";
    data["language"] = isKnown ? Text(account["language"]) : request.Words("l");
    data["ip"] = Digest(IsPrivate(request.address) ? "home" : request.address, _secret).substr(0, 16);
    data["gems"] = Whole(account["gems"]);
    data["rank"] = isKnown ? Whole(account["rating"]) : 0;
    Json::List levels;
    for (const DPlayerRating* tier : GameData::playerRating()) levels.insert(levels.begin(), tier->rank);
    data["rankLevels"] = levels;
    data["canPlayStrangers"] = 1;
    data["time"] = request.time;
    data["pollInterval"] = 30;
    return data;
}

Json Accounts::Record(int64_t)
{
    return {};
}
