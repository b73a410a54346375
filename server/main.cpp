#include "engine/base/Crypto.h"
#include "engine/base/DataFolder.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "server/ListeningSocket.h"
#include "server/Server.h"
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fmt/format.h>
#include <sodium.h>
#include <stdexcept>
#include <sys/resource.h>
#include <vector>

namespace {
constexpr const char* help = R"(The server of the game: accounts, store and rooms.
  --listen ADDRESS:PORT  where games find it; 127.0.0.1:8380 unless given, 0.0.0.0:8380 lets others in
  --data DIR             keep accounts and rooms there
  --content DIR          offers, news, names… that an operator edits
  --certificate FILE     a certificate and its key, in PEM form; else the server makes its own
  --key FILE
  --socket N             take over this listening socket from the game that starts the server
  --help                 show this
)";

struct Words {
    std::vector<std::string> all;

    std::string After(std::string_view option, std::string otherwise = {}) const
    {
        auto place = std::find(all.begin(), all.end(), option);
        return place == all.end() ? otherwise : *(place + 1);
    }
    void Check() const
    {
        for (std::size_t i = 0; i < all.size(); i += 2) {
            constexpr std::string_view known[] = {"--listen",      "--data", "--content",
                                                  "--certificate", "--key",  "--socket"};
            if (std::find(std::begin(known), std::end(known), all[i]) == std::end(known))
                throw std::invalid_argument(fmt::format("There is no option {}; --help lists them", all[i]));
            if (i + 1 == all.size()) throw std::invalid_argument(fmt::format("{} needs a value", all[i]));
        }
    }
};

// Each game needs a connection or two.
void AllowManyConnections()
{
    rlimit files;
    if (getrlimit(RLIMIT_NOFILE, &files) != 0) return;
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

void Serve(const Words& words, const std::string& program)
{
    Crypto::Check();
    if (sodium_init() < 0) throw std::runtime_error("The library for passwords doesn't work here");
    AllowManyConnections();
    if (!words.After("--data").empty()) DataFolder::Set(words.After("--data"));
    const std::string folder = std::filesystem::path(DataFolder::File("server/server.db")).parent_path();
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all);

    Server::Options options;
    options.folder = folder;
    options.content = words.After("--content", std::filesystem::path(program).parent_path() / "../server/content");
    std::string handed = words.After("--socket"), file = words.After("--certificate"), key = words.After("--key");
    options.certificate = file.empty() ? Certificate::Own(folder) : Certificate::From(file, key);
    options.isGames = !handed.empty();
    options.socket = options.isGames ? ListeningSocket::Handed(handed)
                                     : ListeningSocket::Open(words.After("--listen", "127.0.0.1:8380"));
    FileLock lock(folder + "/server.lock");
    if (lock.IsTaken())
        throw std::runtime_error("Another server uses " + folder + "; --data DIR gives this one its own");

    Server server(options);
    fmt::print("Games find the server at {}.\nTo play here from elsewhere: ./play --server {}/{}\n",
               ListeningSocket::Address(options.socket), ListeningSocket::AddressForOthers(options.socket),
               options.certificate.fingerprint);
    std::fflush(stdout);
    server.Run();
}
} // namespace

int main(int count, char** arguments)
{
    Words words{{arguments + 1, arguments + count}};
    if (std::find(words.all.begin(), words.all.end(), "--help") != words.all.end()) {
        std::fputs(help, stdout);
        return 0;
    }
    try {
        words.Check();
        Serve(words, std::filesystem::read_symlink("/proc/self/exe"));
        return 0;
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
        return 1;
    }
}
