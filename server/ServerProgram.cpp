/*
 * Connects the thread of the lines, which also runs the relay, with the thread of the books. Work
 * crosses over by being posted: _calls.Post leads to the books, _lines.Post back to the lines.
 * Only the books may wait for an answer, through Ask; the other direction hands over a function to
 * be called later. Run keeps both going until the end and then empties them in an order that loses
 * no work.
 */
#include "server/ServerProgram.h"
#include "server/Sample.h"
#include <chrono>
#include <future>

namespace {
constexpr double emptySeconds = 60;
}

// Members are built in the order of the header: _options comes first, as _services and _lines read
// from it. They are destroyed in reverse, so _calls goes before the services it works on.
ServerProgram::ServerProgram(Options options)
    : _options(std::move(options)), _services(_options.folder, _options.content),
      _lines(_options.socket, _options.certificate.text, _options.certificate.key, *this), _relay(*this),
      _calls(_services)
{
    // The table must be there before the rooms are read from it, which on a new server gives none.
    _services.books.DoScript(
        "CREATE TABLE IF NOT EXISTS rooms (name TEXT PRIMARY KEY, text TEXT NOT NULL) WITHOUT ROWID");
    for (const Json& room : _services.books.All("SELECT name, text FROM rooms"))
        _relay.Restore(Text(room["name"]), Text(room["text"]));
    _services.requiredGames = _options.requiredGames;
    _services.isSample = _options.isSample;
    _services.hasRoom = [this](const std::string& room) { return Ask([&] { return _relay.HasRoom(room); }); };
    _services.isInRoom = [this](const std::string& room, int64_t account) {
        return Ask([&] { return _relay.IsInRoom(room, account); });
    };
    _services.isThere = [this](const std::string& room, int64_t account) {
        return Ask([&] { return _relay.IsThere(room, account); });
    };
    _services.isHost = [this](const std::string& room, int64_t account) {
        return Ask([&] { return _relay.IsHost(room, account); });
    };
    _services.lastTold = [this](const std::string& room, int code) {
        Json told;
        // Ask brings back only a bool, so the event comes through told, and the true means
        // nothing. The reference is good because Ask waits.
        Ask([&] {
            told = _relay.LastEvent(room, code);
            return true;
        });
        return told;
    };
    _services.matchBegins = [this](const std::string& room) {
        // Nobody waits here, so room is captured by copy.
        _lines.Post([this, room] { _relay.MatchBegins(room); });
    };
    _services.signedOut = [this](int64_t account, const std::string& device) {
        _lines.Post([this, account, device] { _relay.SignedOut({account, device}); });
    };
    if (_options.isSample) Sample::Fill(_services);
}

ServerProgram::~ServerProgram() = default;

void ServerProgram::Run()
{
    _lines.Run();
    // Saving posts its writes to _calls, so it has to come before Finish.
    _relay.Save();
    // What was asked is still done, and answered; the books may ask the relay meanwhile. That all is done is posted: a
    // mere Stop would be lost when it came before the lines run again.
    bool isDone = false;
    // Finish waits on a thread of its own, because a call still in work may Ask, and that is
    // answered only while this thread runs the lines. Waiting for it here would block both for
    // good.
    std::thread ending([&] {
        _calls.Finish();
        _lines.Post([&] {
            // Set on the thread that runs the lines, the same one that reads it in the loop.
            isDone = true;
            _lines.Stop();
        });
    });
    while (!isDone) _lines.Run();
    ending.join();
}

void ServerProgram::Called(Call call, std::function<void(std::string)> answer)
{
    _calls.Post(std::move(call), std::move(answer));
}

void ServerProgram::Recognise(std::string session, std::function<void(bool)> then)
{
    FindPlayer(std::move(session),
               [then = std::move(then)](const std::optional<Player>& player) { then(bool(player)); });
}

void ServerProgram::Step()
{
    _relay.Step(std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count());
    if (_options.isGames && _lines.IdleSeconds() > emptySeconds) _lines.Stop();
}

void ServerProgram::FindPlayer(std::string session, std::function<void(std::optional<Player>)> then)
{
    // Goes over and back: the session is looked up on the thread of the books, and then is called
    // on that of the lines, where the relay may be touched. Account 0 is nobody and gives an empty
    // player.
    _calls.Post([this, session = std::move(session), then = std::move(then)] {
        Accounts::Device device = _services.accounts.Whose(session);
        std::optional<Player> player;
        if (device.account) player = {device.account, device.id};
        _lines.Post([then, player] { then(player); });
    });
}

void ServerProgram::SaveRoom(std::string_view name, std::string text)
{
    // The view may be gone when the books get to it, so the name is copied. An empty text means
    // that the room has ended, and its row goes.
    _calls.Post([this, name = std::string(name), text = std::move(text)] {
        if (text.empty())
            _services.books.Do("DELETE FROM rooms WHERE name = ?", name);
        else
            _services.books.Do("INSERT OR REPLACE INTO rooms VALUES (?, ?)", name, text);
    });
}

void ServerProgram::SaveEvent(std::string_view room, const Player& sender, int code, std::string content)
{
    _calls.Post([this, room = std::string(room), account = sender.userId, code, content = std::move(content)] {
        _services.matches.NoteEvent(room, account, code, content);
    });
}

// The thread of the lines never waits for that of the books, and ends after it: see Run.
bool ServerProgram::Ask(std::function<bool()> question)
{
    // The promise lives on this stack, which is fine as get returns only after the answer is set.
    // Called on the thread of the lines, this would wait for itself for ever.
    std::promise<bool> answer;
    _lines.Post([&] { answer.set_value(question()); });
    return answer.get_future().get();
}
