#include "network/LocalServer.h"
#include "core/settings/Config.h"
#include "engine/base/Clock.h"
#include "engine/base/DataFolder.h"
#include "engine/base/Log.h"
#include "engine/base/WebAddress.h"
#include <csignal>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <netinet/in.h>
#include <optional>
#include <spawn.h>
#include <string>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
constexpr int handedOver = 3; // what the server finds its socket as
constexpr int longestQueue = 128;
constexpr double secondsBetweenStarts = 3; // a server that can't run isn't started with every call

// A socket at which this machine's games are answered; -1 when somebody else has it.
int Listen(int port)
{
    const int listening = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0), yes = 1;
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    place.sin_port = htons(uint16_t(port));
    setsockopt(listening, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    // Two games can both get as far as the first step, only one passes the second.
    const bool isFree =
        bind(listening, reinterpret_cast<sockaddr*>(&place), sizeof place) == 0 && listen(listening, longestQueue) == 0;
    if (isFree) return listening;
    close(listening);
    return -1;
}

// What it says goes into a file beside its accounts.
int OpenLog()
{
    const int log = open((DataFolder::Usual() + "/server.log").c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    return log >= 0 ? log : open("/dev/null", O_WRONLY | O_CLOEXEC);
}

pid_t Run(const std::string& program, int listening)
{
    const int log = OpenLog();
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_adddup2(&files, log, STDOUT_FILENO);
    posix_spawn_file_actions_adddup2(&files, log, STDERR_FILENO);
    posix_spawn_file_actions_adddup2(&files, listening, handedOver); // last: the log may have had this number
    posix_spawn_file_actions_addclosefrom_np(&files, handedOver + 1);
    posix_spawnattr_t manner;
    posix_spawnattr_init(&manner);
    posix_spawnattr_setflags(&manner, POSIX_SPAWN_SETSID | POSIX_SPAWN_SETSIGMASK); // it outlives the game's terminal
    sigset_t none;
    sigemptyset(&none);
    posix_spawnattr_setsigmask(&manner, &none);

    std::string words[] = {program, "--socket", std::to_string(handedOver)};
    char* arguments[] = {words[0].data(), words[1].data(), words[2].data(), nullptr};
    pid_t server = 0;
    const int failure = posix_spawn(&server, program.c_str(), &files, &manner, arguments, environ);
    posix_spawn_file_actions_destroy(&files);
    posix_spawnattr_destroy(&manner);
    close(log);
    if (failure == 0) return server;
    Log::Warning("The server can't be started: " + program + ": " + std::strerror(failure));
    return 0;
}
} // namespace

void LocalServer::Start()
{
    static std::optional<Stopwatch> sinceStart;
    static pid_t server = 0;
    const WebAddress address(Config::ServerUrl());
    if (address.isEncrypted || (address.host != "127.0.0.1" && address.host != "localhost")) return;
    if (server > 0 && waitpid(server, nullptr, WNOHANG) != 0) server = 0;
    if (sinceStart && sinceStart->Seconds() < secondsBetweenStarts) return;
    const int listening = Listen(address.port);
    if (listening < 0) return;
    sinceStart.emplace();
    server = Run(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "zorv-server", listening);
    close(listening);
}
