#pragma once
#include "server/Accounts.h"
#include "server/Content.h"
#include "server/Database.h"
#include "server/Friends.h"
#include "server/Limits.h"
#include "server/Mail.h"
#include "server/Matches.h"
#include "server/Names.h"
#include "server/Notices.h"
#include "server/Possessions.h"
#include "server/Reports.h"
#include "server/Request.h"
#include "server/Shop.h"
#include "server/SignIn.h"
#include "server/Statistics.h"
#include <functional>
#include <string>

// All that games ask for, and the books it is kept in. Used on the thread of the books alone.
struct Services {
    Services(const std::string& folder, const std::string& contentFolder);

    static int64_t Now(); // seconds since 1970

    std::string folder;
    Database books;
    Content content;
    Operations operations;
    Limits limits;
    int requiredGames = -1; // before a player meets strangers; below 0 as the content says
    bool isSample = false;  // every new account meets invented players

    // What the relay knows. Without one every room is there and nobody in it.
    std::function<bool(const std::string& room)> hasRoom = [](const std::string&) { return true; };
    std::function<bool(const std::string& room, int64_t account)> isInRoom = [](const std::string&, int64_t) {
        return false;
    };
    std::function<bool(const std::string& room, int64_t account)> isThere = isInRoom; // just now
    std::function<bool(const std::string& room, int64_t account)> isHost = isInRoom;
    // What was told about a match, which may be in the books only a moment later.
    std::function<Json(const std::string& room, int code)> lastTold = [](const std::string&, int) { return Json(); };
    std::function<void(const std::string& room)> matchBegins = [](const std::string&) {};
    // Tells the relay, which ends their line.
    std::function<void(int64_t account, const std::string& device)> signedOut = [](int64_t, const std::string&) {};

    Accounts accounts;
    Names names;
    Mail mail;
    SignIn signIn;
    Notices notices;
    Friends friends;
    Possessions possessions;
    Statistics statistics;
    Matches matches;
    Shop shop;
    Reports reports;
};
