/*
 * Runs the real server as a child process for a test and talks HTTP to it. RunningServer owns the
 * process and its temporary folder, and learns port and address from the server's first two lines
 * of output. TestGame keeps one connection to that port, encrypts its calls with the current
 * session and takes over each new session from the replies. StartProgram also serves for other
 * programs.
 */
#pragma once
#include "core/settings/Des56Bit.h"
#include "engine/base/Json.h"
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <netinet/in.h>
#include <stdexcept>
#include <string>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

// A program that reads from one and writes to the other; it ends with this one.
inline pid_t StartProgram(std::vector<std::string>& words, int input, int output)
{
    // The pointers lead into words, and execv needs a null at the end. All is built before the
    // fork, so the child allocates nothing before its exec.
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    const pid_t process = fork();
    if (process != 0) return process;
    // The kernel kills the child when its parent dies, and this setting survives execv; even a
    // crashed test leaves no program behind.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    dup2(input, STDIN_FILENO), dup2(output, STDOUT_FILENO);
    execv(arguments[0], arguments.data());
    // Reached only if execv failed. Unlike exit, this doesn't flush output buffers that were
    // copied from the parent.
    _exit(127);
}

// The real server on a free port of this machine, with a folder of its own. It ends with this, and with the test.
class RunningServer {
public:
    explicit RunningServer(std::vector<std::string> options = {}) : _options(std::move(options))
    {
        // An array and no literal, since mkdtemp writes the real name over the X's.
        char name[] = "/tmp/zorv-server-XXXXXX";
        folder = mkdtemp(name);
        Start();
    }
    RunningServer(const RunningServer&) = delete;
    ~RunningServer()
    {
        // Waits for the process to end, so it can't write into the folder while that is removed.
        End(SIGTERM);
        std::filesystem::remove_all(folder);
    }

    void Start()
    {
        int lines[2];
        if (pipe(lines) != 0) throw std::runtime_error("no pipe");
        // The first time the port is 0 and the server picks one. A later Start passes the port
        // found then, so addresses handed out before stay good.
        std::vector<std::string> words = {std::filesystem::read_symlink("/proc/self/exe").parent_path() / "zorv-server",
                                          "--data", folder, "--listen", "127.0.0.1:" + std::to_string(port)};
        words.insert(words.end(), _options.begin(), _options.end());
        _process = StartProgram(words, STDIN_FILENO, lines[1]);
        // With our copy of the writing end closed, a server that dies early gives an end of file
        // below rather than an endless wait.
        close(lines[1]);
        FILE* said = fdopen(lines[0], "r");
        char first[200] = "", second[200] = "";
        if (!fgets(first, sizeof first, said) || !fgets(second, sizeof second, said))
            throw std::runtime_error("the server didn't start");
        fclose(said);
        // A first line that ends in ":40123" gives 40123; atoi stops at the line break.
        port = std::atoi(std::string(first).substr(std::string(first).rfind(':') + 1).c_str());
        std::string line = second;
        // The address is the last word of the second line, whose line break pop_back removes.
        address = line.substr(line.rfind(' ') + 1);
        address.pop_back();
    }
    int End(int signal) // and how it ended
    {
        // After one End there is no process, so a second one, as from the destructor, signals
        // nobody.
        if (_process <= 0) return 0;
        int how = 0;
        kill(_process, signal);
        waitpid(_process, &how, 0);
        _process = 0;
        return how;
    }

    pid_t Process() const { return _process; }

    std::string folder;
    int port = 0;
    std::string address; // the one to pass on: 127.0.0.1:PORT/KEY

private:
    std::vector<std::string> _options;
    pid_t _process = 0;
};

// Speaks to a server as a game does, one call after the other.
class TestGame {
public:
    TestGame(int port, std::string device) : device(std::move(device)), _port(port) {}
    ~TestGame() { Hang(); }
    // Takes session and device but not the connection: the new object dials on its first call, and
    // the old one closes its own.
    TestGame(TestGame&& other) noexcept : session(other.session), device(other.device), _port(other._port) {}

    // What came back: {"error":…} or the payload.
    Json Ask(const std::string& operation, Json data = Json::Object{})
    {
        data["c"] = device;
        Json reply = Json::Read(Post("/call/" + operation, Des56Bit::Encrypt(data.Write(), session)));
        // Comes before the decryption, because the payload is locked with the new session if the
        // reply brings one. An error is returned as it came, unencrypted.
        if (reply["s"]["s"].As<std::string>()) session = *reply["s"]["s"].As<std::string>();
        if (reply.Find("error")) return reply;
        return Json::Read(Des56Bit::Decrypt(reply["p"].To<std::string>().value(), session));
    }
    // Calls that a game made without a network.
    Json Push(const std::vector<std::pair<std::string, Json>>& calls, int64_t time)
    {
        Json push;
        // Copies each pair, since the device is added to the data. Each call is encrypted by
        // itself, and Ask then encrypts the whole list once more.
        for (auto [name, data] : calls) {
            data["c"] = device;
            Json call;
            call["name"] = name;
            call["timestamp"] = time;
            call["data"] = Des56Bit::Encrypt(data.Write(), session);
            call["version"] = 1;
            call["appVersion"] = "3.5.1.1358";
            push["data"].Add(call);
        }
        return Ask("pushCache", push);
    }
    Json Start()
    {
        Json data;
        data["o"] = "8";
        data["v"] = "3.5.1.1358";
        data["l"] = "en";
        data["p"] = "";
        return Ask("SessionInit", data);
    }
    Json CreateAccount()
    {
        Start();
        Json data;
        data["age"] = 22;
        return Ask("SessionNewUserFast", data);
    }

    // The text of an answer; throws when there is none.
    std::string Post(const std::string& path, const std::string& body)
    {
        return Exchange("POST " + path + " HTTP/1.1\r\nHost: 127.0.0.1\r\nX-Zorv-Version: 1\r\nX-Zorv-Session: " +
                        session + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
    }
    std::string Exchange(const std::string& request)
    {
        if (_line < 0) Call();
        std::string answer;
        char part[16384];
        // MSG_NOSIGNAL turns a closed connection into an error here, where SIGPIPE would end the
        // test.
        if (send(_line, request.data(), request.size(), MSG_NOSIGNAL) != ssize_t(request.size())) return Fail();
        while (true) {
            // With the blank line at 80 and a length of 20, the answer is complete at 104 bytes
            // and its text begins at 84. The length has to stand before the blank line, so a body
            // that mentions it doesn't count. The connection stays open for the next call.
            std::size_t end = answer.find("\r\n\r\n"), length = answer.find("Content-Length: ");
            if (end != answer.npos && length < end) {
                std::size_t size = std::stoul(answer.substr(length + 16));
                if (answer.size() >= end + 4 + size) return answer.substr(end + 4, size);
            }
            ssize_t count = recv(_line, part, sizeof part, 0);
            if (count <= 0) return Fail();
            answer.append(part, std::size_t(count));
        }
    }
    void Hang()
    {
        if (_line >= 0) close(_line);
        _line = -1;
    }

    std::string session, device;

private:
    void Call()
    {
        _line = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(uint16_t(_port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        // Seconds that recv waits before it gives up, which makes Exchange fail instead of
        // hanging.
        timeval patience{120, 0};
        setsockopt(_line, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        if (connect(_line, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0) Fail();
    }
    // Never returns; the return type only allows "return Fail()". Hanging up first keeps the rest
    // of a broken answer from being taken for the next one.
    std::string Fail()
    {
        Hang();
        throw std::runtime_error("the server didn't answer");
    }

    int _port, _line = -1;
};
