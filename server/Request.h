#pragma once
#include "core/settings/CurrentLanguage.h"
#include "engine/base/Json.h"
#include "server/Database.h"
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>

// A call of a game while it is carried out.
struct Request {
    std::string operation;
    Json data;        // what the game sent, by its keys
    int64_t time = 0; // when the game made the call; long ago when it was kept offline
    bool isPushed = false;
    int64_t account = 0; // who is signed in; 0 is nobody
    std::string device;
    std::string session;    // as the game sends it
    std::string newSession; // set when the game is to use another one from now on
    std::string address;
    eLanguage language = eLanguage::en; // that the player reads
    bool isLocal = false;

    int64_t Number(std::string_view key) const { return Whole(data[key]); }
    std::string Words(std::string_view key) const { return Text(data[key]); }
};

// Thrown by an operation that isn't carried out: nothing has changed then. The game knows most codes.
struct Refusal {
    int code;
    std::string extra;
};

// A password is hashed on a thread of its own. An operation that needs it is answered after its second half.
struct Hashing {
    std::string password;
    std::string hash;                                // that it should have; empty to make a new one
    std::function<Json(Request&, std::string)> then; // gets the hash, or an empty text for a wrong password
};

// What the server can be asked, by name.
class Operations {
public:
    enum class Needs { Account, ActiveAccount, Nothing };
    using Answer = std::variant<Json, Hashing>;
    using Handler = std::function<Answer(Request&)>;
    struct Operation {
        Handler handler;
        Needs needs = Needs::ActiveAccount;
    };

    void Add(std::string_view name, Handler handler, Needs needs = Needs::ActiveAccount)
    {
        _all.insert_or_assign(std::string(name), Operation{std::move(handler), needs});
    }
    const Operation* Find(const std::string& name) const
    {
        auto place = _all.find(name);
        return place == _all.end() ? nullptr : &place->second;
    }

private:
    std::unordered_map<std::string, Operation> _all;
};

inline const Json done = Json(Json::Object{{"status", "OK"}});
