/*
 * Keeps accounts and sessions in SQLite tables and answers the calls by which a game starts, signs
 * out, and changes or reads its player's data. The constructor prepares the tables and registers
 * the handlers. For each call Recognise first fills in device, account and language from the
 * session, then CheckMay decides whether the operation may run, and then its handler runs on the
 * same request. A session can exist without an account; account 0 stands for nobody throughout.
 * UserData gathers the account's row, the content's lists and what the other services add, and
 * Record makes the shorter view for others.
 */
#include "server/Accounts.h"
#include "core/values/EnumUtil.h"
#include "data/GameData.h"
#include "engine/base/SecureRandom.h"
#include "server/Sample.h"
#include "server/Services.h"
#include <algorithm>
#include <array>
#include <cstdlib>
#include <fmt/format.h>
#include <sodium.h>

namespace {
constexpr int loginNeeded = 2074, otherDevice = 2072, newSessionNeeded = 32, maintenance = 13, unknownError = 0;
constexpr int companyUnknown = 113, googleUnknown = 3612, notOwned = 4503, tooManyTries = 105;
constexpr int nobodySpecified = 500, refInvalid = 2060, refNotFound = 2061, nameNotFound = 2064;
constexpr std::size_t longestDevice = 100;
// With a call every 30 seconds, 75 leaves room for two intervals, so one lost call doesn't make a
// player look offline.
constexpr int64_t onlineSeconds = 75, secondsBetweenNotes = 60; // games ask every half minute
constexpr int accountsADay = 50, sessionsAnHour = 500;          // from one address
constexpr int64_t secondsUnused = 30 * 86400;                   // then a session without an account ends

// What a game has to wear when it says nothing, and what everybody owns.
const Json::Object firstLooks = {{"avatar", "AVATAR 22-MYSTERY"},
                                 {"colour", "color_red"},
                                 {"frame", "frame_classic"},
                                 {"dice", "dice_classicDefault_base_red"},
                                 {"troop", "troop_classic_stance_idle"}};

struct Setting {
    std::string_view sent, told; // keys of the call and of the user data
    // Told while the player has chosen nothing. Its type also decides how a choice is stored: 1.0
    // keeps fractions, while a whole number such as 1 has them cut off.
    Json first;
    bool isKept = false; // the device keeps its own until the player changes it with this account
};
// The upper end for every row below, itself allowed; the lower end is 0.
constexpr double highestSetting = 10;
// ChangeSettings and UserData both walk this table, so a row added here is accepted from games and
// told to them without further code.
const Setting settings[] = {
    {"push", "userSettingsPushNotifications", 2},
    {"gameRequests", "userSettingsGameRequests", 1},
    {"friendRequests", "userSettingsFriendRequests", 1},
    {"localSearch", "userSettingsLocalSearch", 2},
    {"rated", "userSettingsRated", 0},
    {"colorblindMode", "colorblindMode", 0, true},
    {"colorblindIntensity", "colorblindIntensity", 1.0, true},
    {"endPhaseConfirmation", "endPhaseConfirmation", 1, true},
    {"territoryNames", "territoryNames", 1, true},
    {"cameraAnimations", "cameraAnimations", 1, true},
    {"showVIP", "showVIP", 1, true},
};

std::string Hexadecimal(std::span<const uint8_t> bytes)
{
    std::string text;
    // Two capital digits for each byte, with a leading zero: 10 becomes "0A". Digests are compared
    // as text in the tables, so another format would no longer find the stored ones.
    for (uint8_t byte : bytes) text += fmt::format("{:02X}", byte);
    return text;
}

// BLAKE2b of 32 bytes from libsodium, keyed when a secret is given. The same input gives the same
// text, so a digest can serve as a key to search for.
std::string Digest(std::string_view text, std::string_view secret = {})
{
    std::array<uint8_t, 32> bytes;
    crypto_generichash(bytes.data(), bytes.size(), reinterpret_cast<const uint8_t*>(text.data()), text.size(),
                       reinterpret_cast<const uint8_t*>(secret.data()), secret.size());
    return Hexadecimal(bytes);
}

// 32 random bytes as 64 digits, used for new sessions and for the secret behind the address
// digests.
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

// Gives back the name itself if it is one of eLanguage and "en" otherwise, so what gets stored
// through here can be parsed again.
std::string Language(const std::string& name)
{
    eLanguage language;
    return EnumUtil::TryParse(name, language) ? name : "en";
}
} // namespace

Accounts::Accounts(Services& services) : _services(services), _books(services.books)
{
    // This runs at every start and leaves existing tables as they are, so a column added here
    // doesn't reach a file that already has the table. Names and emails ignore the case of ASCII
    // letters, both for uniqueness and in searches. A session's account is NULL while nobody is
    // signed in.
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
            ratedMatches INTEGER NOT NULL DEFAULT 0,
            looks TEXT NOT NULL DEFAULT '{}',
            settings TEXT NOT NULL DEFAULT '{}',
            activeDevice TEXT,
            created INTEGER NOT NULL,
            lastOnline INTEGER NOT NULL
        );
        CREATE INDEX IF NOT EXISTS accountsByRating ON accounts (rating DESC, id) WHERE ratedMatches > 0;
        CREATE TABLE IF NOT EXISTS sessions (
            digest TEXT PRIMARY KEY,
            device TEXT NOT NULL,
            account INTEGER REFERENCES accounts (id),
            language TEXT NOT NULL DEFAULT 'en',
            signedIn INTEGER NOT NULL DEFAULT 0,
            lastUsed INTEGER NOT NULL
        ) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS sessionsByAccount ON sessions (account);
        CREATE TABLE IF NOT EXISTS secrets (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID;
    )");
    // Happens only at the start of the server. Sessions with an account stay, however old they
    // are.
    _books.Do("DELETE FROM sessions WHERE account IS NULL AND lastUsed < ?", Services::Now() - secondsUnused);
    // The first start stores its random text; later ones fail to insert theirs and read the old
    // one back. Address digests therefore stay the same across restarts.
    _books.Do("INSERT OR IGNORE INTO secrets VALUES ('addresses', ?)", RandomText());
    _secret = Text(_books.First("SELECT value FROM secrets WHERE name = 'addresses'")["value"]);
    AddOperations();
}

// The handlers run after CheckMay. Those added with Needs::Nothing may get account 0 and have to
// cope with it, as UserData does.
void Accounts::AddOperations()
{
    using Needs = Operations::Needs;
    Operations& operations = _services.operations;
    auto data = [this](Request& request) { return UserData(request); };
    auto nothing = [](Request&) { return done; };
    operations.Add("SessionInit", [this](Request& request) { return Start(request); }, Needs::Nothing);
    operations.Add("SessionNewUserFast", [this](Request& request) { return CreateFast(request); }, Needs::Nothing);
    operations.Add("SessionWhoAmI", data, Needs::Nothing);
    operations.Add("SessionLogout", [this](Request& request) { return Logout(request); }, Needs::Nothing);
    // Makes the calling device the active one. It asks for an account only: if it also needed the
    // active device, a player could never move on to another one.
    operations.Add(
        "SessionActive",
        [this](Request& request) {
            _books.Do("UPDATE accounts SET activeDevice = ? WHERE id = ?", request.device, request.account);
            return done;
        },
        Needs::Account);
    operations.Add("SessionSetLanguage", [this](Request& request) {
        _books.Do("UPDATE accounts SET language = ? WHERE id = ?", Language(request.Words("lang")), request.account);
        return done;
    });
    operations.Add("SessionSetCountry", [this](Request& request) {
        const std::string country = request.Words("country");
        auto isCapital = [](char letter) { return letter >= 'A' && letter <= 'Z'; };
        // Checks the form and not whether the country exists: "DE" passes, "de" and "DEU" are
        // refused.
        if (country.size() != 2 || !std::ranges::all_of(country, isCapital)) throw Refusal{unknownError};
        _books.Do("UPDATE accounts SET country = ? WHERE id = ?", country, request.account);
        return done;
    });
    operations.Add("ProfileSetAge", [this](Request& request) {
        const int64_t age = request.Number("age");
        // The same range that Create accepts.
        if (age < 1 || age > 150) throw Refusal{unknownError};
        _books.Do("UPDATE accounts SET age = ? WHERE id = ?", age, request.account);
        return done;
    });
    operations.Add("ProfileSettings", [this](Request& request) { return ChangeSettings(request); });
    operations.Add("ProfileSetCustomisation", [this](Request& request) { return Customise(request); });

    // Nobody here can check what other companies say about a player.
    for (std::string company : {"Apple", "Facebook", "GooglePlay", "Steam", "AppleID"}) {
        // The code is captured by value because the handler outlives this turn of the loop. The
        // return type is spelled out since a body that only throws would otherwise return void.
        auto refuse = [code = company == "GooglePlay" ? googleUnknown : companyUnknown](Request&) -> Json {
            throw Refusal{code};
        };
        operations.Add("Session" + company + "Exists", refuse, Needs::Nothing);
        operations.Add("Session" + company + "Login", refuse, Needs::Nothing);
        // Changes nothing about the session; the game just gets its user data again.
        operations.Add("Session" + company + "Logout", data, Needs::Nothing);
    }
    // There is no service for messages to devices that sleep, nor anything else that these could change.
    for (const char* name : {"SessionSetPushToken", "ProfileSetAvatarConnection", "DeviceSetFirebaseConfig"})
        operations.Add(name, nothing);
    // These are answered without an account too, but CheckMay still wants a recognised session.
    for (const char* name : {"SessionKeepAlive", "SessionNewUser", "ProfileImageDataCheck", "ProfileImageDataSend"})
        operations.Add(name, nothing, Needs::Nothing);
}

Accounts::Device Accounts::Whose(const std::string& session)
{
    // The LEFT JOIN keeps a session that has no account, and COALESCE then takes the language
    // noted with the session. An unknown session finds no row and ends up with an empty device id,
    // which Recognise tests for.
    Json row = _books.First("SELECT device, account, COALESCE(accounts.language, sessions.language) AS language "
                            "FROM sessions LEFT JOIN accounts ON accounts.id = account WHERE digest = ?",
                            Digest(session));
    return {Whole(row["account"]), Text(row["device"]), EnumUtil::Parse(Text(row["language"]), eLanguage::en)};
}

void Accounts::Recognise(Request& request)
{
    if (request.session.empty()) return;
    Device device = Whose(request.session);
    // The session counts only together with the device it was made for. Otherwise the request
    // stays unfilled, and CheckMay refuses it with newSessionNeeded unless it is SessionInit,
    // which then makes a new session.
    if (device.id.empty() || device.id != request.Words("c")) return;
    request.device = device.id;
    request.account = device.account;
    request.language = device.language;
    // Account 0 is nobody and must not get an entry among the players seen.
    if (request.account) Seen(request);
}

void Accounts::Seen(const Request& request)
{
    int64_t& last = _lastOnline[request.account];
    if (request.time - last >= secondsBetweenNotes)
        _books.Do("UPDATE accounts SET lastOnline = ? WHERE id = ?", request.time, request.account);
    last = request.time;
}

// Looks only at what this run of the server has seen, so after a restart a player is offline until
// the next call.
bool Accounts::IsOnline(int64_t account)
{
    auto place = _lastOnline.find(account);
    // The difference counts in both directions, so a clock that was set back doesn't keep players
    // online for long. Seen at 1000, a player is online at 1074 and no longer at 1075.
    return place != _lastOnline.end() && std::abs(Services::Now() - place->second) < onlineSeconds;
}

void Accounts::CheckMaintenance()
{
    const Json& server = _services.content["server"];
    const int64_t now = Services::Now(), ends = Whole(server["maintenanceEnds"]);
    // The start belongs to the maintenance and the end doesn't. The refusal carries the seconds
    // left: with the end at 1600 and now 1000, "600".
    if (now >= Whole(server["maintenanceStarts"]) && now < ends) throw Refusal{maintenance, std::to_string(ends - now)};
}

void Accounts::CheckMay(const Request& request, Operations::Needs needs)
{
    // An empty device means that Recognise found no matching session. SessionInit has to pass,
    // being the way to get one.
    if (request.device.empty() && request.operation != "SessionInit") throw Refusal{newSessionNeeded};
    if (needs == Operations::Needs::Nothing) return;
    if (!request.account) throw Refusal{loginNeeded};
    // Pushed calls were made earlier, so it doesn't matter that another device may have become
    // active since.
    if (needs == Operations::Needs::Account || request.isPushed) return;
    Json row = _books.First("SELECT activeDevice FROM accounts WHERE id = ?", request.account);
    if (Text(row["activeDevice"]) != request.device) throw Refusal{otherDevice};
}

Json Accounts::Start(Request& request)
{
    const std::string language = Language(request.Words("l"));
    // Without a recognised device the game gets a new session; with one it keeps its own, which is
    // only brought up to date.
    if (request.device.empty()) {
        request.device = request.Words("c");
        if (request.device.empty() || request.device.size() > longestDevice) throw Refusal{unknownError};
        // Private addresses are tested first, so they neither meet the limit nor use any of it up.
        if (!IsPrivate(request.address) && !_services.limits.Allow("session " + request.address, sessionsAnHour, 3600))
            throw Refusal{tooManyTries};
        // The table gets the digest, while the text itself goes to the game with the reply, which
        // Calls also encrypts with it.
        request.newSession = RandomText();
        _books.Do("INSERT INTO sessions (digest, device, language, lastUsed) VALUES (?, ?, ?, ?)",
                  Digest(request.newSession), request.device, language, request.time);
    } else {
        _books.Do("UPDATE sessions SET language = ?, lastUsed = ? WHERE digest = ?", language, request.time,
                  Digest(request.session));
        // Whoever starts the game makes this device the active one. With account 0 no row matches,
        // because ids begin at 1.
        _books.Do("UPDATE accounts SET activeDevice = ?, language = ? WHERE id = ?", request.device, language,
                  request.account);
    }
    return UserData(request);
}

// A repeated call finds the account that Recognise filled in and makes no second one. The account
// has to be set here because Create signs in on a copy of the request.
Json Accounts::CreateFast(Request& request)
{
    // The first answer may have got lost.
    if (!request.account) request.account = Create(int(request.Number("age")), request);
    Json data = UserData(request);
    data["newUser"] = 1;
    return data;
}

// With one of the faces that everybody has: the black figure is nobody's.
Json Accounts::LooksOfNewcomer()
{
    Json looks(firstLooks);
    std::vector<std::string_view> faces;
    // Collects the avatars that account 0 has too, leaving out the one in firstLooks.
    for (const Catalogue::Thing& thing : Catalogue::All())
        if (thing.kind == "avatar" && looks["avatar"] != Json(thing.row->id) &&
            _services.possessions.OwnedSince(0, thing.row->id) == 0)
            faces.push_back(thing.row->id);
    // The bound is exclusive, so the result is a valid index as long as there is a face. With
    // none, the avatar of firstLooks stays.
    if (!faces.empty()) looks["avatar"] = faces[randombytes_uniform(uint32_t(faces.size()))];
    return looks;
}

int64_t Accounts::Create(int age, const Request& request)
{
    const bool isNear = IsPrivate(request.address);
    // The age is tested before the limit, so a call with a wrong age doesn't use up the address's
    // share of new accounts.
    if (age < 1 || age > 150 || (!isNear && !_services.limits.Allow("account " + request.address, accountsADay, 86400)))
        throw Refusal{unknownError};
    // The language comes from the session's row, where Start noted it, and so carries over to the
    // new account.
    _books.Do("INSERT INTO accounts (ref, name, age, created, lastOnline, language, looks) "
              "SELECT ?, ?, ?, ?, ?, language, ? FROM sessions WHERE digest = ?",
              FreeRef(), _services.names.Free(), age, request.time, request.time, LooksOfNewcomer(),
              Digest(request.session));
    // Has to be read before anything else inserts a row.
    const int64_t account = _books.LastId();
    // SignIn writes to its request and this one is const, hence the copy. The caller learns the
    // account from the return value.
    Request signedIn = request;
    SignIn(signedIn, account);
    if (_services.isSample) Sample::Welcome(_services, account);
    return account;
}

void Accounts::SignIn(Request& request, int64_t account)
{
    // If somebody else was signed in here, the sign-out is reported for the old account, so this
    // must come before request.account is replaced. Signing in to the same account again reports
    // nothing.
    if (request.account && request.account != account) _services.signedOut(request.account, request.device);
    request.account = account;
    // Logout compares its own time with signedIn to tell whether it still concerns this player.
    _books.Do("UPDATE sessions SET account = ?, signedIn = ? WHERE digest = ?", account, request.time,
              Digest(request.session));
    // Other devices of the account are refused with otherDevice from now on, where an operation
    // needs the active one.
    _books.Do("UPDATE accounts SET activeDevice = ? WHERE id = ?", request.device, account);
}

// A log-out that comes late doesn't concern who has signed in since. The game goes on in the same language, also for
// who begins there next.
Json Accounts::Logout(Request& request)
{
    // SQLite works out all new values from the old row, so the language can still be looked up by
    // the account that the same statement clears. The time matters for pushed calls, which carry
    // their own: with signedIn at 500, a log-out from 400 changes nothing and one from 600 does.
    _books.Do("UPDATE sessions SET account = NULL, "
              "language = COALESCE((SELECT language FROM accounts WHERE id = sessions.account), language) "
              "WHERE digest = ? AND signedIn <= ?",
              Digest(request.session), request.time);
    // Changes tells whether the update hit the row; a log-out that came too late is not reported.
    if (request.account && _books.Changes()) _services.signedOut(request.account, request.device);
    return done;
}

void Accounts::EndOtherSessions(int64_t account, const std::string& session)
{
    const std::string own = Whose(session).id;
    // The devices must be read before their rows are deleted. Another session of the own device is
    // deleted below without a report, since that device stays signed in by the session that is
    // kept.
    for (const Json& row : _books.All("SELECT device FROM sessions WHERE account = ? AND device <> ?", account, own))
        _services.signedOut(account, Text(row["device"]));
    _books.Do("DELETE FROM sessions WHERE account = ? AND digest <> ?", account, Digest(session));
}

// Eight letters and digits that nobody has yet.
std::string Accounts::FreeRef()
{
    // I, O, 0 and 1 are left out as easy to confuse. That makes 32 signs, which divide the 256
    // values of a byte evenly, so each is equally likely: byte 77 gives 77 % 32 = 13, a "P". With
    // another number of signs some would come more often.
    constexpr std::string_view signs = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    while (true) {
        std::array<uint8_t, 8> bytes;
        SecureRandom::Fill(bytes);
        std::string ref;
        for (uint8_t byte : bytes) ref += signs[byte % signs.size()];
        if (_books.First("SELECT 1 FROM accounts WHERE ref = ?", ref).IsNull()) return ref;
    }
}

Json Accounts::Customise(Request& request)
{
    const std::string type = request.Words("type"), id = request.Words("id");
    // The keys of firstLooks are the kinds that can be worn, so no other key gets into the stored
    // looks.
    const bool isKnown = std::ranges::any_of(firstLooks, [&](const Json::Member& one) { return one.first == type; });
    if (!isKnown || !_services.possessions.Owns(request.account, id)) throw Refusal{notOwned};
    // Reads all looks and replaces one, so that the other choices stay.
    Json looks = Json::Read(Text(_books.First("SELECT looks FROM accounts WHERE id = ?", request.account)["looks"]));
    looks[type] = id;
    _books.Do("UPDATE accounts SET looks = ? WHERE id = ?", looks, request.account);
    return done;
}

Json Accounts::ChangeSettings(Request& request)
{
    Json row = _books.First("SELECT settings FROM accounts WHERE id = ?", request.account);
    Json values = Json::Read(Text(row["settings"]));
    for (const Setting& setting : settings) {
        // What is missing or no number is skipped, and the stored value stays. Values are kept
        // under the told name, as UserData looks for them there.
        const auto value = request.data[setting.sent].To<double>();
        // Written as a negated range so that NaN, for which every comparison is false, is skipped
        // as well.
        if (!value || !(*value >= 0 && *value <= highestSetting)) continue;
        if (setting.first.As<double>())
            values[setting.told] = *value;
        else
            values[setting.told] = int(*value);
    }
    _books.Do("UPDATE accounts SET settings = ? WHERE id = ?", values, request.account);
    // Tested first, because a missing language would otherwise be stored as "en".
    if (request.data.Find("lang"))
        _books.Do("UPDATE accounts SET language = ? WHERE id = ?", Language(request.Words("lang")), request.account);
    return done;
}

int64_t Accounts::Named(const Request& request)
{
    // The first key present decides, in the order user, userref, username. If it finds nobody the
    // call is refused, without a try of the next.
    if (request.data.Find("user")) {
        Json row = _books.First("SELECT id FROM accounts WHERE id = ?", request.Number("user"));
        if (row.IsNull()) throw Refusal{refNotFound};
        return Whole(row["id"]);
    }
    if (request.data.Find("userref")) {
        std::string ref = request.Words("userref");
        // Refs are made in capitals and their column compares exactly, so small letters are raised
        // before the search.
        for (char& letter : ref)
            if (letter >= 'a' && letter <= 'z') letter = char(letter - 'a' + 'A');
        if (ref.size() < 8 || ref.size() > 9) throw Refusal{refInvalid};
        Json row = _books.First("SELECT id FROM accounts WHERE ref = ?", ref);
        if (row.IsNull()) throw Refusal{refNotFound};
        return Whole(row["id"]);
    }
    if (!request.data.Find("username")) throw Refusal{nobodySpecified};
    // This column ignores case: "PLAYER" finds "Player".
    Json row = _books.First("SELECT id FROM accounts WHERE name = ?", request.Words("username"));
    if (row.IsNull()) throw Refusal{nameNotFound};
    return Whole(row["id"]);
}

Accounts::Ban Accounts::BanOf(int64_t account)
{
    const Json& players = _services.content["players"];
    const Json ref = _books.First("SELECT ref FROM accounts WHERE id = ?", account)["ref"];
    // Looked through first, so a player on both lists counts as banned. The lists name players by
    // ref and not by id.
    for (const Json& banned : players["banned"].Items())
        if (banned == ref) return Ban::Banned;
    for (const Json& suspended : players["suspended"].Items())
        if (suspended["player"] == ref && Whole(suspended["until"]) > Services::Now()) return Ban::Suspended;
    return Ban::None;
}

Json Accounts::Verified(std::string_view ref)
{
    // All keys are there even for players without a badge. If several entries name the same
    // player, the last one counts.
    Json badge(Json::Object{{"flagID", ""}, {"platformID", ""}, {"vipID", ""}, {"isPublic", 0}});
    for (const Json& one : _services.content["players"]["verified"].Items()) {
        if (one["player"] != Json(ref)) continue;
        badge["flagID"] = Text(one["flag"]);
        badge["platformID"] = Text(one["platform"]);
        badge["vipID"] = Text(one["name"]);
        badge["isPublic"] = 1;
    }
    return badge;
}

std::string Accounts::AddressDigest(const std::string& address) const
{
    // All private addresses become the same text and so the same digest. The secret keeps
    // addresses from being found by hashing every possible one. 16 digits are 64 bits.
    return Digest(IsPrivate(address) ? "home" : address, _secret).substr(0, 16);
}

Json Accounts::UserData(const Request& request)
{
    // With account 0 there is no row; isKnown is then false and the game gets the values of
    // somebody who isn't signed in.
    Json account = _books.First("SELECT * FROM accounts WHERE id = ?", request.account);
    const bool isKnown = !account.IsNull(), hasPassword = !account["password"].IsNull();
    const std::string ref = Text(account["ref"]);
    const Json& server = _services.content["server"];
    Json data;
    data["userID"] = request.account;
    data["userRef"] = ref;
    data["displayName"] = isKnown ? Text(account["name"]) : "Player";
    data["canChangeUsername"] = isKnown && !Whole(account["hasChosenName"]);
    // 2 with a password, 1 for an account without one, 0 without an account.
    data["nameSource"] = hasPassword ? 2 : isKnown ? 1 : 0;
    data["email"] = Text(account["email"]);
    data["hasUserPass"] = hasPassword ? 1 : 0;
    data["age"] = Whole(account["age"]);
    data["country"] = isKnown ? Text(account["country"]) : "XX";
    const std::string language = isKnown ? Text(account["language"]) : Language(request.Words("l"));
    data["language"] = language;
    // Must come before the services below add their parts, as it sets the language they share.
    EnumUtil::TryParse(language, currentLanguage); // of all names that follow
    data["ip"] = AddressDigest(request.address);
    data["vip"] = Verified(ref);
    data["external"] = Json::Object{};
    data["custom"] = isKnown ? Json::Read(Text(account["looks"])) : Json(firstLooks);
    data["gems"] = Whole(account["gems"]);
    data["xp"] = 0;
    data["xpLevel"] = 0;
    data["rank"] = Whole(account["rating"]);
    for (const DPlayerRating* tier : GameData::playerRating()) data["rankLevels"].Add(tier->rank);
    // Turns the list round, so the game gets the tiers in the opposite order of the table.
    Json::List levels = data["rankLevels"].Items();
    std::ranges::reverse(levels);
    data["rankLevels"] = levels;

    const Ban ban = BanOf(request.account);
    data["canPlayStrangers"] = ban == Ban::None ? 1 : 0;
    data["suspensionTimeEnds"] = 0;
    if (ban == Ban::Suspended)
        for (const Json& suspended : _services.content["players"]["suspended"].Items())
            if (suspended["player"] == Json(ref)) data["suspensionTimeEnds"] = Whole(suspended["until"]);

    Json chosen = isKnown ? Json::Read(Text(account["settings"])) : Json();
    for (const Setting& setting : settings) {
        const Json* value = chosen.Find(setting.told);
        // Without a choice, a kept setting is left out so that the device's own value stands, and
        // any other gets its first value: push is told as 2, showVIP not at all.
        if (value || !setting.isKept) data[setting.told] = value ? *value : setting.first;
    }
    data["time"] = request.time;
    // Announces only a maintenance still to come; during one, CheckMaintenance refuses the call
    // before it gets here.
    if (Whole(server["maintenanceStarts"]) > request.time) data["maintenanceStarts"] = server["maintenanceStarts"];
    for (const char* key : {"pollInterval", "adFrequencyGames", "adCooldown"}) data[key] = Whole(server[key]);

    // Each service puts its own keys into the same object, and gets account 0 too when nobody is
    // signed in.
    _services.notices.AddTo(data, request);
    _services.possessions.AddTo(data, request.account);
    _services.statistics.AddTo(data, request.account);
    _services.matches.AddTo(data, request.account);
    _services.shop.AddTo(data, request.account);
    return data;
}

Json Accounts::Record(int64_t id)
{
    Json account = _books.First("SELECT * FROM accounts WHERE id = ?", id);
    Json record;
    record["userID"] = id;
    record["userRef"] = account["ref"];
    record["displayName"] = account["name"];
    record["language"] = account["language"];
    record["country"] = account["country"];
    // Stored text that can't be read gives way to the first looks here, so one damaged row doesn't
    // spoil an answer about other players.
    record["custom"] = Json::TryRead(Text(account["looks"])).value_or(Json(firstLooks));
    record["rank"] = Whole(account["rating"]);
    record["online"] = IsOnline(id) ? 1 : 0;
    auto newer = _lastOnline.find(id);
    // The time in memory is preferred; the row serves for players not seen since the server
    // started.
    record["lastOnline"] = newer == _lastOnline.end() ? Whole(account["lastOnline"]) : newer->second;
    record["hasPremium"] = _services.possessions.Owns(id, "mapPack_premium") ? 1 : 0;
    Json settings = Json::TryRead(Text(account["settings"])).value_or(Json());
    // With showVIP at 2 the player's ref isn't looked up for others, while UserData looks it up
    // regardless.
    record["vip"] = Verified(Whole(settings["showVIP"]) == 2 ? "" : Text(account["ref"]));
    record["platforms"] = Json::List{account["password"].IsNull() ? 1 : 2};
    return record;
}

std::string Accounts::QuotedRecord(int64_t account)
{
    std::string quoted;
    for (char letter : Record(account).Write()) {
        // Backslashes need escaping as well, or those that Write put before quotes would be used
        // up by the outer text: {"a":1} becomes {\"a\":1}, and \" becomes \\\". The surrounding
        // quotes are left to the caller.
        if (letter == '"' || letter == '\\') quoted += '\\';
        quoted += letter;
    }
    return quoted;
}
