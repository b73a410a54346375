/*
 * Reads the command line, prepares the data folder and runs the server until it ends. Read turns
 * the words into a map by option name, which Serve uses to fill the server's options, falling back
 * to defaults for what isn't given. Failures on the way are thrown as exceptions and meet in main,
 * which logs them and returns 1.
 */
#include "data/GameData.h"
#include "engine/base/Crypto.h"
#include "engine/base/DataFolder.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include "engine/base/SafeFile.h"
#include "server/ListeningSocket.h"
#include "server/Salvage.h"
#include "server/ServerProgram.h"
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fmt/format.h>
#include <map>
#include <memory>
#include <sodium.h>
#include <stdexcept>
#include <sys/resource.h>
#include <unistd.h>

namespace {
// An empty value marks an option that stands alone and takes no word after it.
struct Option {
    std::string_view name, value, meaning;
};
// Both Read and Help go by this table, so an option added here is accepted and listed at once, but
// does nothing until Serve looks for it.
constexpr Option options[] = {
    {"--listen", "HOST:PORT", "where games find it; 0.0.0.0:8380 unless given, 127.0.0.1:8380 keeps others out"},
    {"--data", "DIR", "keep accounts and rooms there"},
    {"--content", "DIR", "offers, news, names… that an operator edits"},
    {"--certificate", "FILE", "a certificate in PEM form, with its --key; else the server makes its own"},
    {"--key", "FILE", ""},
    {"--socket", "N", "take over this listening socket from the game that starts the server"},
    {"--required-games", "N", "matches to complete before a player meets strangers"},
    {"--sample", "", "fill an empty server with invented players, for tests and pictures"},
    {"--help", "", "show this"},
};

std::map<std::string, std::string> Read(int count, char** words)
{
    std::map<std::string, std::string> given;
    for (int i = 1; i < count; ++i) {
        const std::string name = words[i];
        auto known = std::ranges::find(options, name, &Option::name);
        if (known == std::end(options))
            throw std::invalid_argument(fmt::format("There is no option {}; --help lists them", name));
        if (!known->value.empty() && i + 1 == count)
            throw std::invalid_argument(fmt::format("{} needs a value: {}", name, known->value));
        // Takes the next word as the value whatever it looks like, even if it begins with dashes.
        // An option given twice keeps its last value.
        given[name] = known->value.empty() ? "" : words[++i];
    }
    return given;
}

void Help()
{
    fmt::print("The server of the game: accounts, store and rooms.\n");
    for (const Option& option : options)
        fmt::print("  {:<20}{}\n", fmt::format("{} {}", option.name, option.value), option.meaning);
}

// Each game needs a connection or two.
void AllowManyConnections()
{
    rlimit files;
    if (getrlimit(RLIMIT_NOFILE, &files) != 0) return;
    // Raises the soft limit to the hard one, which needs no special rights. If that fails, the
    // server goes on with the limit it has.
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

// Games of this machine ask for no certificate, so a damaged one doesn't keep them from their accounts.
Certificate CertificateIn(const std::string& folder, bool isGames)
{
    try {
        return Certificate::Own(folder);
    } catch (const std::runtime_error& failure) {
        // Players elsewhere join by the fingerprint, so a server for them stops here instead of
        // going on with another certificate.
        if (!isGames) throw;
        Log::Error(failure.what());
        return Certificate::OfThisRun();
    }
}

// A server that makes room for this one still closes its books for a moment.
std::unique_ptr<FileLock> Lock(const std::filesystem::path& folder)
{
    // Thirty attempts with 0.1 seconds between them wait for about three seconds in all. A lock
    // that turns out to be taken is dropped before the next attempt.
    for (int attempt = 0; attempt < 30; ++attempt) {
        if (attempt > 0) usleep(100'000);
        auto lock = std::make_unique<FileLock>(folder / "server.lock");
        if (!lock->IsTaken()) return lock;
    }
    throw std::runtime_error(fmt::format("Another server uses {}; --data DIR gives this one its own", folder.string()));
}

void Serve(std::map<std::string, std::string> given)
{
    Crypto::Check();
    if (sodium_init() < 0) throw std::runtime_error("The library for passwords doesn't work here");
    AllowManyConnections();
    // Has to come before the folder is first asked for in the next line, or the default would be
    // used.
    if (given.contains("--data")) DataFolder::Set(given["--data"]);
    const std::filesystem::path folder = std::filesystem::absolute(DataFolder::File("server/server.db")).parent_path();
    // Replaces the folder's permissions, so that other users of the machine can't look into it.
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
    // The path of the running program, so that the content is found from any working directory.
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");

    ServerProgram::Options server;
    server.folder = folder;
    server.content =
        given.contains("--content") ? given["--content"] : std::string(program.parent_path() / "../server/content");
    const bool hasCertificate = given.contains("--certificate");
    if (hasCertificate) server.certificate = Certificate::From(given["--certificate"], given["--key"]);
    server.isSample = given.contains("--sample");
    if (given.contains("--required-games"))
        server.requiredGames = int(NumberText::ReadInteger(given["--required-games"]).value_or(-1));
    server.isGames = given.contains("--socket");
    server.socket = server.isGames
                        ? ListeningSocket::Handed(given["--socket"])
                        : ListeningSocket::Open(given.contains("--listen") ? given["--listen"] : "0.0.0.0:8380");
    // Taken before the certificate and the database in the folder are touched. It is declared
    // before the running server and so released after it, when the server has been destroyed.
    const std::unique_ptr<FileLock> lock = Lock(folder);
    if (!hasCertificate) server.certificate = CertificateIn(folder, server.isGames);
    Salvage::Check(folder / "server.db");

    GameData::FindReferences();
    ServerProgram running(server);
    fmt::print("Games find the server at {}\nPlayers join with: ./play --server {}/{}\n",
               ListeningSocket::Address(server.socket), ListeningSocket::AddressForOthers(server.socket),
               server.certificate.fingerprint);
    // Output into a pipe or file is held back in a buffer, and Run may go on for long; whoever
    // waits for the address needs it now.
    std::fflush(stdout);
    running.Run();
}
} // namespace

int main(int count, char** words)
{
    try {
        std::map<std::string, std::string> given = Read(count, words);
        given.contains("--help") ? Help() : Serve(given);
        return 0;
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
        return 1;
    }
}
