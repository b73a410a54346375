#pragma once
#include "server/Calls.h"
#include "server/Certificate.h"
#include "server/Lines.h"
#include "server/Relay.h"
#include "server/Services.h"
#include <string>

// Brings lines, books and relay together. Three threads: one for all lines and rooms, one for the books, one for hashes
// of passwords.
class ServerProgram final : LinesHost, RelayHost {
public:
    struct Options {
        int socket = -1;      // listens already
        bool isGames = false; // a game has started it, and it ends when nobody plays any more
        std::string folder, content;
        int requiredGames = -1; // before a player meets strangers; below 0 as the content says
        bool isSample = false;
        Certificate certificate;
    };
    explicit ServerProgram(Options options);
    ~ServerProgram();
    void Run(); // until it is told to end

private:
    void Called(Call call, std::function<void(std::string)> answer) override;
    void Recognise(std::string session, std::function<void(bool)> then) override;
    void Opened(int line) override { _relay.Opened(line); }
    void Received(int line, std::string_view message) override { _relay.Received(line, message); }
    void Closed(int line) override { _relay.Closed(line); }
    void Step() override;
    bool MayYield() override { return _options.isGames; }

    void FindPlayer(std::string session, std::function<void(std::optional<Player>)> then) override;
    void Send(int line, std::string message) override { _lines.Send(line, std::move(message)); }
    void Close(int line) override { _lines.Close(line); }
    void SaveRoom(std::string_view name, std::string text) override;
    void SaveEvent(std::string_view room, const Player& sender, int code, std::string content) override;

    // What the relay knows, asked on the thread of the books.
    bool Ask(std::function<bool()> question);

    Options _options;
    Services _services;
    Lines _lines;
    Relay _relay;
    Calls _calls;
};
