/*
 * Loads a real server process the way a full house would and checks its delay and memory against
 * fixed limits. SignIn writes the players into the server's books while it is down, then a Crowd
 * opens a Line for each player and brings every six together in a room. During play one thread
 * sends all moves and hears all answers through epoll, while a second makes ordinary calls. Each
 * move carries the time it was sent, and as the same process hears it arrive, the difference is
 * the delay.
 */
#include "../tests/Folders.h"
#include "../tests/RunningServer.h"
#include "data/GameData.h"
#include "server/Services.h"
#include <algorithm>
#include <atomic>
#include <benchmark/benchmark.h>
#include <chrono>
#include <fcntl.h>
#include <fstream>
#include <sys/epoll.h>
#include <sys/resource.h>
#include <thread>

// A full server: rooms of six games, a move a second in each, which it keeps for whoever comes back, and calls beside
// it. It may take 20 ms for a move and 200 MB.
namespace {
using Clock = std::chrono::steady_clock;
constexpr int players = 6, callsASecond = 100, seconds = 20;
constexpr double mostMilliseconds = 20, mostMegabytes = 200;

// From a steady clock, so a number means something only beside another one from this machine.
int64_t Microseconds()
{
    return std::chrono::duration_cast<std::chrono::microseconds>(Clock::now().time_since_epoch()).count();
}

// One game's WebSocket to the relay.
class Line {
public:
    // Opens the connection and shakes hands while the socket still blocks, then greets the relay
    // with the session. Throws if the server can't be reached or hangs up.
    Line(int port, std::string session) : _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
    {
        static uint32_t homes = 0; // the server allows each address only so many
        sockaddr_in address{};
        address.sin_family = AF_INET;
        // Spreads the lines over 100 loopback addresses, with last numbers 2 to 101, so 6,000
        // lines make 60 for each. The port is still 0 here, which lets the system pick one.
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK + 1 + ++homes % 100);
        (void)!bind(_socket, reinterpret_cast<sockaddr*>(&address), sizeof address);
        address.sin_port = htons(uint16_t(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        if (connect(_socket, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0)
            throw std::runtime_error("no line");
        Write("GET /relay HTTP/1.1\r\nHost: a\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
              "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n");
        while (_read.find("\r\n\r\n") == _read.npos)
            if (!Read()) throw std::runtime_error("the server hung up");
        // Nothing that matters is lost, as the greeting that the server answers is said only
        // below.
        _read.clear();
        // Only now: the loop above relies on recv waiting for data, while Listen must return when
        // there is none.
        fcntl(_socket, F_SETFL, O_NONBLOCK);
        Say(R"({"do":"greet","session":")" + session + R"(","application":"a","version":"b"})");
    }
    ~Line() { close(_socket); }

    int Socket() const { return _socket; }
    void Say(const std::string& text, char kind = '\x81') // masked with zeros
    {
        // 0x81 is a whole text message. The second byte has the mask bit, which clients must set,
        // and the length, or 126 if two bytes of length follow: 1,600 becomes 0xFE, 0x06, 0x40.
        // Those two bytes limit a text to 65,535. A mask of four zeros leaves the text as it is.
        std::string bytes = {kind, char(text.size() < 126 ? 0x80 | text.size() : 0xFE)};
        if (text.size() >= 126) bytes += char(text.size() >> 8), bytes += char(text.size());
        Write(bytes + std::string(4, '\0') + text);
    }
    // Reads once and hands on each message that is complete; the start of an unfinished one waits
    // in _read for the next call. The text that heard gets points into _read and is good only
    // during the call.
    template <class Heard> void Listen(Heard heard)
    {
        if (!Read()) return;
        std::size_t at = 0;
        while (_read.size() >= at + 2) {
            auto byte = [&](std::size_t i) { return std::size_t(uint8_t(_read[at + i])); };
            std::size_t head = 2, size = byte(1);
            if (size == 126) {
                if (_read.size() < at + 4) break;
                // The bytes 0x05 and 0xDC give 5 * 256 + 220 = 1,500. A server doesn't mask, so
                // the text starts right after the length.
                head = 4, size = byte(2) << 8 | byte(3);
            } else if (size == 127) {
                if (_read.size() < at + 10) break;
                head = 10, size = 0;
                for (std::size_t i = 2; i < 10; ++i) size = size << 8 | byte(i);
            }
            if (_read.size() < at + head + size) break;
            const std::string_view text = std::string_view(_read).substr(at + head, size);
            // A ping has to be answered with a pong of the same content, or the server may take
            // the line for dead.
            if (byte(0) == 0x89)
                Say(std::string(text), '\x8A');
            else
                heard(text);
            at += head + size;
        }
        _read.erase(0, at);
    }

private:
    bool Read()
    {
        char part[65536];
        // Both an empty socket and a closed one give false, so after the handshake a closed line
        // is simply silent.
        ssize_t size = recv(_socket, part, sizeof part, 0);
        if (size > 0) _read.append(part, std::size_t(size));
        return size > 0;
    }
    void Write(const std::string& bytes)
    {
        // A line that is gone gives an error here instead of a signal that would end the program.
        // A full send buffer also counts as broken, since nothing is kept to send later.
        if (send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) != ssize_t(bytes.size()))
            throw std::runtime_error("a line broke");
    }

    int _socket;
    std::string _read;
};

// New players, each with a session. They are written into the books: to ask the server for each takes longer than all
// the rest, on a busy machine minutes.
std::vector<std::string> SignIn(RunningServer& server, int count)
{
    // The server must be down while this process writes into its folder. The block below closes
    // the books before it starts again.
    server.End(SIGTERM);
    std::vector<std::string> sessions;
    {
        GameData::FindReferences();
        Services services(server.folder + "/server", SourceFolder() + "/server/content");
        // One transaction for all players, so the disk isn't waited for at each of them.
        services.books.Do("BEGIN");
        for (int i = 0; i < count; ++i) {
            Request request;
            request.time = Services::Now();
            request.address = "127.0.0.1";
            request.data = Json::Object{{"c", "device " + std::to_string(i)}, {"age", 22}};
            services.operations.Find("SessionInit")->handler(request);
            // The new session goes into the same request, so that the next operation makes the
            // user for it.
            request.session = sessions.emplace_back(request.newSession);
            services.operations.Find("SessionNewUserFast")->handler(request);
        }
        services.books.Do("COMMIT");
    }
    server.Start();
    return sessions;
}

class Crowd {
public:
    Crowd(RunningServer& server, int rooms) : _ways(epoll_create1(EPOLL_CLOEXEC))
    {
        const std::vector<std::string> sessions = SignIn(server, rooms * players);
        for (const std::string& session : sessions) {
            _lines.push_back(std::make_unique<Line>(server.port, session));
            epoll_event event{EPOLLIN, {}};
            // The event carries the index of the line, by which Listen finds it again.
            event.data.u64 = _lines.size() - 1;
            epoll_ctl(_ways, EPOLL_CTL_ADD, _lines.back()->Socket(), &event);
            // Each sixth line completes a room: with 12 lines, first is 6. The room is met at
            // once, before further lines exist, and its first player then registers the game under
            // the room's name.
            if (_lines.size() % players != 0) continue;
            const std::size_t first = _lines.size() - players;
            TestGame host(server.port, "device " + std::to_string(first));
            host.session = sessions[first];
            host.Ask("GameCreate", Json::Object{{"key", Meet(first)}, {"type", 3}});
        }
    }
    ~Crowd() { close(_ways); }

    // Moves for so many seconds, and the milliseconds after which each reached each of the others.
    std::vector<double> Play(int duration)
    {
        std::vector<double> delays;
        const std::size_t rooms = _lines.size() / players;
        const int64_t start = Microseconds();
        const std::string state(1500, 'x');
        // Goes on for half a second after the last move is due, so that late ones can still
        // arrive.
        for (std::size_t moves = 0; Microseconds() < start + duration * 1'000'000 + 500'000;) {
            // Moves follow the clock, not the answers: 1,000 rooms have 2 due after 2,500
            // microseconds. If the loop falls behind, it sends what is missing at once, up to
            // 20,000 in 20 seconds.
            const std::size_t due =
                std::min(std::size_t(duration) * rooms, std::size_t(Microseconds() - start) * rooms / 1'000'000);
            for (; moves < due; ++moves) {
                Line& mover = *_lines[moves % rooms * players + moves / rooms % players];
                mover.Say(R"({"do":"call","view":1,"name":"RPC_RefreshState","to":1,"args":[")" +
                          std::to_string(Microseconds()) + "\",\"" + state + "\"]}");
                mover.Say(R"({"do":"event","code":0,"content":[")" + state + "\"]}");
            }
            Listen(1, [&](std::size_t, std::string_view text) {
                const std::string_view before = R"("args":[")";
                // Only the call has args, and the time is the first of them; atoll stops at the
                // closing quote. The event sent with it adds load but no delay.
                if (std::size_t place = text.find(before); place != text.npos)
                    delays.push_back(double(Microseconds() - std::atoll(text.data() + place + before.size())) / 1000);
            });
        }
        return delays;
    }

private:
    template <class Heard> void Listen(int milliseconds, Heard heard)
    {
        epoll_event events[256];
        // A timeout gives 0 and an error -1, and in both cases the loop doesn't run. Lines beyond
        // 256 are still ready at the next call.
        for (int i = epoll_wait(_ways, events, 256, milliseconds) - 1; i >= 0; --i) {
            const std::size_t line = events[i].data.u64;
            _lines[line]->Listen([&](std::string_view text) { heard(line, text); });
        }
    }
    // The first of six makes a room, the others join it. Returns its name.
    std::string Meet(std::size_t first)
    {
        int greeted = 0, joined = 0;
        std::string room;
        const auto end = Clock::now() + std::chrono::seconds(20);
        while (joined < players) {
            if (Clock::now() > end) throw std::runtime_error("the games don't meet");
            Listen(10, [&](std::size_t line, std::string_view text) {
                // Lines of earlier rooms go on talking, and their messages must not count for this
                // one.
                if (line < first) return;
                const Json message = Json::Read(text);
                if (message["do"] == Json("hello") && ++greeted == players)
                    _lines[first]->Say(R"({"do":"create","open":true,"visible":false,"maxPlayers":6,"emptyTime":0})");
                // The first to join is the maker of the room, whose message tells its name. The
                // other five are sent after it just once.
                if (message["do"] != Json("joined") || ++joined > 1) return;
                room = *message["room"].To<std::string>();
                for (std::size_t i = 1; i < players; ++i)
                    _lines[first + i]->Say(R"({"do":"join","room":")" + room + "\"}");
            });
        }
        return room;
    }

    int _ways;
    std::vector<std::unique_ptr<Line>> _lines;
};

double Megabytes(pid_t process)
{
    std::ifstream facts("/proc/" + std::to_string(process) + "/statm");
    double size = 0, resident = 0;
    // The second number is the resident size in pages: 50,000 pages of 4,096 bytes are 204.8 MB.
    facts >> size >> resident;
    return resident * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

double ProcessorSeconds(pid_t process)
{
    std::ifstream facts("/proc/" + std::to_string(process) + "/stat");
    std::string word;
    // Skips 13 fields to reach the time spent in the program and in the system, both in clock
    // ticks. With 100 ticks a second, 250 and 50 make 3 seconds.
    for (int i = 0; i < 13; ++i) facts >> word;
    double own = 0, system = 0;
    facts >> own >> system;
    return (own + system) / double(sysconf(_SC_CLK_TCK));
}

void FullServer(benchmark::State& state)
{
    rlimit files;
    getrlimit(RLIMIT_NOFILE, &files);
    // Thousands of lines need more open files than the usual limit. It is raised before the server
    // starts, because a new process inherits it.
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
    RunningServer server;
    Crowd crowd(server, int(state.range(0)));
    for (auto _ : state) {
        std::atomic<bool> isOver = false;
        std::vector<double> answers;
        std::thread calls([&] {
            TestGame game(server.port, "caller");
            game.CreateAccount();
            // The next call is due 10 ms after the last was due, not after its answer, so a slow
            // answer is followed by calls without a pause.
            for (auto next = Clock::now(); !isOver; next += std::chrono::milliseconds(1000 / callsASecond)) {
                std::this_thread::sleep_until(next);
                const int64_t asked = Microseconds();
                game.Ask(answers.size() % 20 ? "SessionUpdateTimes" : "SessionWhoAmI");
                answers.push_back(double(Microseconds() - asked) / 1000);
            }
        });
        const double before = ProcessorSeconds(server.Process());
        std::vector<double> delays = crowd.Play(seconds);
        isOver = true;
        // Until the thread has ended, answers belongs to it alone; it may be sorted and read only
        // after this.
        calls.join();
        std::ranges::sort(delays);
        std::ranges::sort(answers);
        auto of100 = [](const std::vector<double>& sorted, std::size_t part) {
            // The value below which so many percent lie: of 100,000 sorted delays, 99 picks number
            // 99,000. -1 means that nothing was measured.
            return sorted.empty() ? -1 : sorted[sorted.size() * part / 100];
        };
        const double slowest = of100(delays, 99), memory = Megabytes(server.Process());
        // Counts arrivals, so a move that reaches five others adds five.
        state.counters["moves"] = double(delays.size());
        state.counters["ms_half"] = of100(delays, 50);
        state.counters["ms_99"] = slowest;
        state.counters["answer_ms_99"] = of100(answers, 99);
        state.counters["MB"] = memory;
        state.counters["cores"] = (ProcessorSeconds(server.Process()) - before) / seconds;
        if (slowest > mostMilliseconds || memory > mostMegabytes)
            state.SkipWithError("slower or larger than it may be");
    }
}
BENCHMARK(FullServer)->Arg(1000)->Iterations(1)->Unit(benchmark::kSecond);
} // namespace
