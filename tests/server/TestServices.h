/*
 * Lets a test call the server's operations directly, with accounts already in the books. Each
 * object makes a temporary folder, opens the services in it, adds the players and removes the
 * folder at its end. Ask builds a request, finds the handler by name and turns a thrown Refusal
 * into its code.
 */
#pragma once
#include "Folders.h"
#include "data/GameData.h"
#include "server/Services.h"
#include <filesystem>

// What the server does, without its connections, in a folder of its own. Players are 1, 2, 3…
class TestServices {
public:
    explicit TestServices(int players)
    {
        GameData::FindReferences();
        for (int i = 1; i <= players; ++i)
            all.books.Do("INSERT INTO accounts (ref, name, age, created, lastOnline) VALUES (?1, ?1, 20, 0, 0)",
                         std::to_string(i));
    }
    ~TestServices() { std::filesystem::remove_all(_folder); }

    static constexpr int done = -1;
    Json reply;                                                             // the last one
    // The operation has to exist, as the result of Find is used unchecked. reply changes just when
    // the answer holds Json; after a refusal it is still the former one. Exceptions other than
    // Refusal reach the test.
    int Ask(int64_t player, const std::string& operation, const Json& data) // the code of the answer
    {
        Request request;
        request.data = data;
        request.time = Services::Now();
        request.account = player;
        request.device = "device " + std::to_string(player);
        try {
            const auto answer = all.operations.Find(operation)->handler(request);
            if (const Json* json = std::get_if<Json>(&answer)) reply = *json;
            return done;
        } catch (const Refusal& refusal) {
            return refusal.code;
        }
    }

private:
    static std::string NewFolder()
    {
        // mkdtemp writes the final name over the six X, so this has to be a writable array.
        char name[] = "/tmp/zorv-services-XXXXXX";
        return mkdtemp(name);
    }
    // Has to stand before all: members are built in the order of declaration, and all needs the
    // folder.
    const std::string _folder = NewFolder();

public:
    Services all{_folder, SourceFolder() + "/server/content"};
};
