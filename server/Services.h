#pragma once
#include "server/Accounts.h"
#include "server/Content.h"
#include "server/Database.h"
#include "server/Request.h"
#include <string>

// All that games ask for, and the books it is kept in. Used on the thread of the books alone.
struct Services {
    Services(const std::string& folder, const std::string& contentFolder);

    static int64_t Now(); // seconds since 1970

    std::string folder;
    Database books;
    Content content;
    Operations operations;
    Accounts accounts;
};
