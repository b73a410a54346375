// Plays several real games at once against a server of their own: one a script, each with its own profile. See
// src/app/script/Script.h for the lines; `start` after `kill`, or as the first one, brings that game up. The first
// failure ends all.
#include "Folders.h"
#include "RunningServer.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include <algorithm>
#include <cstring>
#include <fcntl.h>
#include <fmt/format.h>
#include <fstream>
#include <iostream>
#include <map>
#include <memory>
#include <optional>
#include <poll.h>
#include <set>
#include <span>
#include <sstream>

namespace {
namespace fs = std::filesystem;
// One for all accounts: AccountOf sets it and SignIn logs in with it.
constexpr const char* password = "correct horse";

// The cable between one game and the server. It can be cut, or carry what the game says but no answer.
class Cable {
public:
    explicit Cable(int server)
        : _server(server), _listening(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0))
    {
        sockaddr_in place = Place(0);
        socklen_t size = sizeof place;
        if (bind(_listening, reinterpret_cast<sockaddr*>(&place), size) != 0 || listen(_listening, 50) != 0)
            throw std::runtime_error("no local port");
        getsockname(_listening, reinterpret_cast<sockaddr*>(&place), &size);
        port = ntohs(place.sin_port);
    }

    void Set(std::string_view state)
    {
        _isOn = state != "off";
        // The exchange yields the state before. From "on" to "deaf" nothing is cut and open lines
        // stay; from "deaf" back to "on" they are cut, so the game has to connect anew.
        if (std::exchange(_isDeaf, state == "deaf") || !_isOn) Cut(); // what it missed would never come
    }
    void AddTo(std::vector<pollfd>& waiting) const
    {
        waiting.push_back({_listening, POLLIN, 0});
        // Each line is in the map from both ends, so this covers the game's side and the server's.
        for (auto [from, to] : _lines) waiting.push_back({from, POLLIN, 0});
    }
    void Carry(int ready)
    {
        if (ready == _listening) return Connect();
        auto line = _lines.find(ready);
        // Play offers each ready descriptor to every cable, so one that belongs to another, or was
        // closed in this round, is passed over.
        if (line == _lines.end()) return;
        char part[65536];
        // Doesn't wait, since a number closed and given out again in the same round may have
        // nothing to read yet.
        const ssize_t count = recv(ready, part, sizeof part, MSG_DONTWAIT);
        if (count < 0 && errno == EAGAIN) return;
        // The bytes have already been read and are lost. What comes from the game's end goes on as
        // usual.
        if (count > 0 && _isDeaf && _answering.contains(ready)) return;
        if (count > 0 && send(line->second, part, std::size_t(count), MSG_NOSIGNAL) == count) return;
        // Reached at the end of a stream, on an error or when not all could be sent; then both
        // ends go. The number is copied because erasing makes the iterator invalid.
        const int other = line->second;
        for (const int end : {ready, other}) _lines.erase(end), _answering.erase(end);
        close(ready), close(other);
    }

    int port;

private:
    static sockaddr_in Place(int port)
    {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        place.sin_port = htons(uint16_t(port));
        return place;
    }
    void Connect()
    {
        const int game = accept4(_listening, nullptr, nullptr, SOCK_CLOEXEC);
        if (game < 0) return;
        const int server = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        const sockaddr_in place = Place(_server);
        // With the cable off, the game's connection is accepted and closed at once, and the server
        // isn't called at all.
        if (!_isOn || connect(server, reinterpret_cast<const sockaddr*>(&place), sizeof place) != 0) {
            close(game), close(server);
            return;
        }
        _lines[game] = server, _lines[server] = game;
        _answering.insert(server);
    }
    void Cut()
    {
        // Every end is a key once, so closing the keys closes both sockets of each pair exactly
        // once.
        for (auto [from, to] : _lines) close(from);
        _lines.clear();
        _answering.clear();
    }

    int _server, _listening;
    bool _isOn = true, _isDeaf = false;
    std::map<int, int> _lines; // both ways
    std::set<int> _answering;  // those of their ends that are the server's
};

// What a script wants to be there before all begins.
struct Wishes {
    explicit Wishes(const std::string& script)
    {
        std::ifstream stream(script);
        for (std::string line; std::getline(stream, line);) {
            auto read = [&](std::string_view name, int& value) {
                // "# gems: 50" sets gems to 50; a line that doesn't begin with the name leaves the
                // value alone.
                if (line.starts_with(name)) value = std::stoi(line.substr(name.size()));
            };
            read("# account: ", account), read("# gems: ", gems), read("# things: ", things);
            read("# longest: ", longest);
            isSample |= line == "# sample";
            if (const std::string_view mark = "# community: "; line.starts_with(mark))
                community.push_back(line.substr(mark.size()));
            std::istringstream words(line);
            std::string mark, name;
            words >> mark >> name;
            // "# options: --a b" gives the two words "--a" and "b". A later such line replaces the
            // earlier one, while community lines add up.
            if (name == "options:") options.assign(std::istream_iterator<std::string>(words), {});
        }
        // The gems come from a code that SignIn redeems, and that needs an account.
        if (gems && !account) throw std::invalid_argument(script + " names no account for its gems");
    }
    // Content writes this code into the server's files and SignIn redeems it, so both take it from
    // here.
    std::string CodeForGems() const { return fmt::format("GEMS{}", gems); }

    int account = 0, gems = 0, things = 0, longest = 600;
    bool isSample = false;
    std::vector<std::string> community; // its sentences
    std::vector<std::string> options;
};

struct Line {
    std::string command, rest;
};

// One script with its program, pipes and cable. While the program runs, it plays the script itself
// and asks for favours on its output, which Hear grants with a line on its input. While it doesn't
// run, Step goes through the lines here. A non-empty meeting holds the game until Play calls GoOn.
class Game {
public:
    Game(fs::path script, Wishes wishes, const fs::path& folder, RunningServer& server,
         std::vector<std::string> options)
        : name(script.stem()), cable(server.port), _server(server), _wishes(wishes), _folder(folder / name),
          _options(std::move(options))
    {
        fs::create_directories(_folder);
        std::ifstream stream(script);
        if (!stream) throw std::runtime_error("The script " + script.string() + " can't be read");
        for (std::string text; std::getline(stream, text);) {
            // The raw and the split lines keep the same indexes; Start relies on that.
            _text.push_back(text);
            std::istringstream words(text);
            Line& line = _lines.emplace_back();
            words >> line.command >> std::ws;
            std::getline(words, line.rest);
        }
        _address = fmt::format("127.0.0.1:{}/{}", cable.port, server.address.substr(server.address.find('/') + 1));
        if (_wishes.account) SignIn();
    }
    ~Game() { Kill(); }

    // Once all have their accounts: their cables carry nothing before.
    void Begin()
    {
        auto first = std::ranges::find_if(_lines, IsPlayed);
        // A script that opens with "start" is left to Step, which passes the lines after it. Any
        // other is started whole.
        if (first == _lines.end() || first->command != "start") Start(0);
    }

    // What goes on while the program doesn't run, and what it asks for.
    void Step()
    {
        if (IsOver() || !meeting.empty()) return;
        if (_process) return Look();
        if (Seconds() < _until) return;
        // Moves on before the line is carried out. Start therefore gets the index of the line
        // after "start", and the error below names the line as counted from one.
        const Line& line = _lines[_next++];
        if (line.command == "start")
            Start(_next);
        else if (line.command == "meet")
            meeting = line.rest;
        else if (line.command == "line")
            cable.Set(line.rest);
        else if (line.command == "wait")
            _until = Seconds() + std::stod(line.rest);
        else if (IsPlayed(line))
            throw std::runtime_error(fmt::format("{}:{}: the game isn't running", name, _next));
    }
    void Hear()
    {
        // Output comes in pieces of any size, so it gathers in _heard, and only whole lines are
        // handled; the rest waits for the next call.
        char part[65536];
        const ssize_t count = read(_said, part, sizeof part);
        if (count <= 0) return;
        _heard.append(part, std::size_t(count));
        for (std::size_t end; (end = _heard.find('\n')) != _heard.npos; _heard.erase(0, end + 1)) {
            std::istringstream words(_heard.substr(0, end));
            std::string command, rest;
            words >> command >> std::ws;
            std::getline(words, rest);
            rest.erase(rest.find_last_not_of(' ') + 1);
            if (command == "meet")
                meeting = rest;
            else if (command == "agree")
                Compare(rest);
            else if (command == "note")
                Noted() = rest, GoOn();
            else if (command == "noted")
                GoOn(Noted());
            else if (command == "kill")
                Kill();
            else if (command == "line")
                cable.Set(rest), GoOn();
            else if (command == "server")
                SetServer(rest == "on"), GoOn();
        }
    }
    void GoOn(std::string answer = {}) // after a meeting or another favour
    {
        // Compare then ignores a late "agree" for the place that was just settled, which would
        // otherwise hold the game there again.
        _agreed = meeting; // it may say so once more
        meeting.clear();
        match.clear();
        _disagreement.reset();
        answer += '\n';
        // The program reads one line per favour, empty unless a note is asked for. At a meeting
        // that Step found in the script there is no program to tell.
        if (_process && write(_answer, answer.data(), answer.size()) != ssize_t(answer.size()))
            throw std::runtime_error(name + " doesn't listen");
    }
    // Look moves _next to the end when the program finishes by itself, while Kill leaves it after
    // the "kill" line, so there the script goes on.
    bool IsOver() const { return !_process && _next >= _lines.size(); }
    // poll skips negative descriptors, so a game without a program needs no special case.
    int Said() const { return _process ? _said : -1; }

    const std::string name;
    Cable cable;
    std::string meeting; // where it waits for the others
    std::string match;   // as it sees it there, when all have to agree; none when it has left

    // The others are there, but see another match. That may be on its way.
    void Disagree(const std::string& others)
    {
        constexpr double longest = 120;
        // Starts with the first disagreement and is reset by GoOn, so each meeting has its own 120
        // seconds.
        if (!_disagreement) _disagreement.emplace();
        if (_disagreement->Seconds() > longest)
            throw std::runtime_error(fmt::format("The games don't agree:\n{}\n{}", match, others));
    }

private:
    void Compare(const std::string& seen) // the place, then the match
    {
        // "lobby 3 players" is the place "lobby" and the match " 3 players". With no space the
        // match is empty, and Play leaves it out of the comparison.
        const std::string place = seen.substr(0, seen.find(' '));
        if (place == _agreed) return;
        meeting = place;
        match = seen.substr(place.size());
    }
    static std::string& Noted() // by any game, for all
    {
        static std::string text;
        return text;
    }
    static double Seconds()
    {
        // One clock for all games, started by the first call; only differences between its times
        // matter.
        static const Stopwatch watch;
        return watch.Seconds();
    }
    static bool IsPlayed(const Line& line)
    {
        // "start" and "line" count as played too, but Step deals with them before it asks. For
        // Begin it means that a script opening with "line" starts its program right away.
        return !line.command.empty() && line.command[0] != '#' && line.command != "meet" && line.command != "wait" &&
               line.command != "speed";
    }

    struct Account {
        std::string name, friendID;
    };
    // Players are called Able Acorn and their number.
    const Account& AccountOf(int number) const
    {
        // Shared by all games, so each number gets its account once, the first time anyone asks.
        // An empty name marks an entry not made yet, and references stay valid as the map grows.
        static std::map<int, Account> accounts;
        Account& account = accounts[number];
        if (!account.name.empty()) return account;
        TestGame device(_server.port, fmt::format("first device of {}", number));
        device.CreateAccount();
        const Json data =
            device.Ask("ProfileSetName", Json::Object{{"firstID", 1}, {"lastID", 1}, {"versionID", number}});
        device.Ask("ProfileSetPassword", Json::Object{{"phase", 2}, {"password", password}});
        return account = {data["displayName"].To<std::string>().value(), data["userRef"].To<std::string>().value()};
    }

    // As if the player had signed in on this device before.
    void SignIn()
    {
        // Talks to the server's own port and not to the cable, which carries nothing until Begin.
        TestGame device(_server.port, name + " device");
        device.Start();
        const Json data =
            device.Ask("SessionLogin",
                       Json::Object{{"age", 22}, {"name", AccountOf(_wishes.account).name}, {"password", password}});
        if (_wishes.gems) {
            const Json given = device.Ask("SessionRedeemCode", Json::Object{{"code", _wishes.CodeForGems()}});
            // Redeeming only offers the trades; each has to be confirmed to the server with the
            // values it named.
            for (const Json& reward : given["tradesToConfirm"].Items())
                device.Ask("ShopConfirm", Json::Object{{"type", "gem"},
                                                       {"amount", reward["amount"]},
                                                       {"date", reward["date"]},
                                                       {"sourceRef", reward["sourceRef"]}});
        }
        // Lies in the folder that Start passes as --data, under a name with the first 16
        // characters after the slash of the address.
        Preferences::Open(_folder / fmt::format("preferences-{}.json", _address.substr(_address.find('/') + 1, 16)));
        CachedPrefs::Init();
        CachedPrefs::Set("deviceID", device.device);
        Settings::SetSession(device.session);
        Settings::SetUserID(data["userID"].To<int64_t>().value());
        Settings::SetHasSeenNewAgeGate(true);
        Settings::SetHasSeenStrangersModeMessage(true);
        // Written at once, because the next game's SignIn opens another file through the same
        // static Preferences.
        Preferences::SaveNow();
    }

    // With the friend ID of Able Acorn 12 for {friend 12}.
    std::string Filled(std::string line) const
    {
        const std::string_view begin = "{friend ";
        const std::size_t at = line.find(begin), end = line.find('}', at);
        if (at == line.npos || end == line.npos) return line;
        // In "invite {friend 12}" the mark runs from 7 to 17, so 11 characters give way to the ID;
        // stoi stops at the brace. Only the first mark of a line is filled in, and asking for the
        // ID creates the account if need be.
        return line.replace(at, end + 1 - at, AccountOf(std::stoi(line.substr(at + begin.size()))).friendID);
    }

    // With what the script has after the lines that were played, and its clocks as fast as before.
    void Start(std::size_t played)
    {
        const std::string script = _folder / (name + ".txt");
        std::ofstream stream(script);
        // Played lines become "#" and don't vanish, so line numbers in the copy match the script.
        // With played at 3, the first three lines are blanked except for any "speed".
        for (std::size_t i = 0; i < _text.size(); ++i)
            stream << (i < played && _lines[i].command != "speed" ? "#" : Filled(_text[i])) << '\n';
        // Closed before the program starts, so it finds the whole script.
        stream.close();
        _next = played;
        int said[2], answer[2];
        // The flag keeps programs started for other games from inheriting these pipes. The ends
        // meant for this one lose it through dup2 in StartProgram.
        if (pipe2(said, O_CLOEXEC) != 0 || pipe2(answer, O_CLOEXEC) != 0) throw std::runtime_error("no pipe");
        std::vector<std::string> words = {fs::read_symlink("/proc/self/exe").parent_path() / "zorv",
                                          "--data",
                                          _folder,
                                          "--server",
                                          _address,
                                          "--script",
                                          script};
        words.insert(words.end(), _options.begin(), _options.end());
        words.insert(words.end(), _wishes.options.begin(), _wishes.options.end());
        words.insert(words.end(), {"--size", "1280x720"}); // unless there was another: the first counts
        _process = StartProgram(words, answer[0], said[1]);
        // These ends are the program's. Were said[1] kept open here, its output would never come
        // to an end.
        close(said[1]), close(answer[0]);
        _said = said[0], _answer = answer[1];
    }
    void Look()
    {
        int how = 0;
        // 0 means that it still runs; the call doesn't wait.
        if (waitpid(_process, &how, WNOHANG) == 0) return;
        _process = 0;
        _next = _lines.size();
        // Covers an exit code as well as a signal. The exception leaves Play and ends the whole
        // run.
        if (how != 0) throw std::runtime_error(name + " failed");
    }
    void SetServer(bool isOn) // several games may want the same
    {
        // End does nothing for a server already stopped, and a running one isn't started twice. It
        // comes back on its old port, so the cables still reach it.
        if (!isOn)
            _server.End(SIGTERM);
        else if (!_server.Process())
            _server.Start();
    }
    void Kill()
    {
        if (!_process) return;
        kill(_process, SIGKILL);
        waitpid(_process, nullptr, 0);
        _process = 0;
        close(_said), close(_answer);
        // Skips what the program had played up to its "kill", so Step continues after that line.
        // Without one, the script is over.
        while (_next < _lines.size() && _lines[_next++].command != "kill") {
        }
    }

    RunningServer& _server;
    const Wishes _wishes;
    const fs::path _folder;
    const std::vector<std::string> _options;
    std::vector<std::string> _text;
    std::vector<Line> _lines;
    std::string _address, _heard;
    std::size_t _next = 0; // line, while the program doesn't run
    // In time of Seconds(); Step touches no further line before it.
    double _until = 0;
    std::string _agreed = "nowhere";
    std::optional<Stopwatch> _disagreement;
    pid_t _process = 0;
    int _said = -1, _answer = -1;
};

// What operators set, but for games that ask for news every second, and with the gems and things that scripts want.
std::string Content(const fs::path& folder, const std::vector<Wishes>& wishes)
{
    fs::copy(SourceFolder() + "/server/content", folder);
    const auto set = [&folder](const char* file, const std::string& usual, const std::string& setting) {
        std::stringstream text;
        text << std::ifstream(folder / file).rdbuf();
        std::string settings = text.str();
        // The usual text has to stand in the file word for word: if it isn't found, replace
        // throws, so a changed default shows up at once.
        settings.replace(settings.find(usual), usual.size(), setting);
        std::ofstream(folder / file) << settings;
    };
    set("server.toml", "pollInterval = 30", "pollInterval = 1");
    // There is one store for all, so the largest wish counts: 0, 20 and 15 give 20. If nobody
    // wishes, the file stays as it is.
    if (const int things = std::ranges::max(wishes, {}, &Wishes::things).things) {
        set("store.toml", "aWeek = 12", fmt::format("aWeek = {}", things));
        set("store.toml", "salePercent = 25", "salePercent = 0");
    }
    std::ofstream chat(folder / "chat.toml", std::ios::app);
    // The number runs on across all scripts, so no two messages get the same ID.
    for (int id = 0; const Wishes& one : wishes)
        for (const std::string& sentence : one.community)
            chat << fmt::format("[[message]]\nID = {}\ntext = \"{}\"\n", ++id, sentence);
    std::ofstream codes(folder / "codes.toml", std::ios::app);
    for (const Wishes& one : wishes)
        if (one.gems)
            codes << fmt::format("[[code]]\ncode = \"{}\"\nrewards = [{{ type = \"gem\", amount = {} }}]\n",
                                 one.CodeForGems(), one.gems);
    // Both streams are closed on return, before Play starts the server on this folder.
    return folder;
}

void Play(const std::vector<std::string>& scripts, const std::vector<std::string>& options, const fs::path& folder)
{
    // Read in the order of the scripts, so wishes[i] belongs to scripts[i].
    const std::vector<Wishes> wishes(scripts.begin(), scripts.end());
    std::vector<std::string> content = {"--required-games", "0", "--content", Content(folder / "content", wishes)};
    if (std::ranges::any_of(wishes, &Wishes::isSample)) content.push_back("--sample");
    const int longest = std::ranges::max(wishes, {}, &Wishes::longest).longest;
    // Declared before the games and so destroyed after them, as each holds a reference to it.
    RunningServer server(content);
    std::vector<std::unique_ptr<Game>> games;
    for (std::size_t i = 0; i < scripts.size(); ++i)
        games.push_back(std::make_unique<Game>(scripts[i], wishes[i], folder, server, options));
    for (const auto& game : games) game->Begin();
    const Stopwatch watch;
    while (true) {
        std::vector<pollfd> waiting;
        for (const auto& game : games) {
            waiting.push_back({game->Said(), POLLIN, 0});
            game->cable.AddTo(waiting);
        }
        // Wakes after 20 milliseconds even in silence, so that Step can end waits and notice
        // programs that have finished.
        poll(waiting.data(), waiting.size(), 20);
        for (const pollfd& one : waiting)
            for (const auto& game : games) {
                // Every game looks at every entry, since the list doesn't say whose it is.
                // Negative ones stand for games without a program.
                if (!one.revents || one.fd < 0) continue;
                one.fd == game->Said() ? game->Hear() : game->cable.Carry(one.fd);
            }
        for (const auto& game : games) game->Step();
        std::erase_if(games, [](const auto& game) { return game->IsOver(); }); // nobody waits for them
        if (games.empty()) return;
        const Game& first = *games.front();
        const auto isThere = [&](const auto& game) { return game->meeting == first.meeting; };
        // Waits until every game still in play is at the same place as the first. Those that
        // finished were dropped above.
        if (!first.meeting.empty() && std::ranges::all_of(games, isThere)) {
            // Equal matches share a key, so more than one entry means that the games differ. Until
            // Disagree loses patience the round goes on, and a game may report a newer match.
            std::map<std::string, Game*> matches;
            for (const auto& game : games)
                if (!game->match.empty()) matches[game->match] = game.get();
            if (matches.size() > 1)
                matches.begin()->second->Disagree(matches.rbegin()->first);
            else
                for (const auto& game : games) game->GoOn();
        }
        // The limit is the longest that any script asked for, and it counts for the whole run.
        if (watch.Seconds() <= longest) continue;
        std::string places;
        for (const auto& game : games)
            places += fmt::format("\n{} waits {} {}", game->name, game->meeting, game->match);
        throw std::runtime_error("The games take too long" + places);
    }
}
} // namespace

int main(int count, char** words)
{
    std::vector<std::string> scripts, options;
    // Words that end in .txt are scripts; all others are passed on to every game.
    for (const std::string word : std::span(words + 1, words + count))
        (word.ends_with(".txt") ? scripts : options).push_back(word);
    char folder[] = "/tmp/zorv-together-XXXXXX";
    int result = 0;
    try {
        if (scripts.empty()) throw std::invalid_argument("tests/together SCRIPT.txt…");
        Play(scripts, options, mkdtemp(folder));
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << std::endl;
        result = 1;
    }
    // By now Play has ended its games and server, even after a failure. mkdtemp wrote the real
    // name into folder; if it was never called, there is nothing by that name to remove.
    fs::remove_all(folder);
    return result;
}
