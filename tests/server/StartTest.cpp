/*
 * Starts the built server as a child process and compares its output and exit code where a start
 * must fail, then where it must still succeed. Failed starts run through popen with stderr joined
 * to stdout, so one comparison covers everything the server says. The tests that need a working
 * server hold a RunningServer, end it with SIGTERM before they lock or damage what is in its
 * folder, and start the same object again.
 */
#include "Folders.h"
#include "LocalSocket.h"
#include "RunningServer.h"
#include "engine/base/SafeFile.h"
#include <array>
#include <chrono>
#include <cstdio>
#include <gtest/gtest.h>
#include <memory>
#include <string>
#include <thread>

// What is wrong is one clear line, and the server doesn't start.
TEST(StartTest, AWrongStartIsOneLine)
{
    const LocalSocket taken(SOCK_STREAM);
    // Listening keeps the port occupied for the whole test, so the first row meets a port in use.
    listen(taken.number, 1);
    const std::string port = std::to_string(taken.port);
    const struct {
        std::string options, line;
    } rows[] = {
        {"--listen 127.0.0.1:" + port,
         "error: Can't listen at 127.0.0.1:" + port + ": another program listens there\n"},
        {"--listen nowhere", "error: nowhere is no address with a port, such as 127.0.0.1:8380\n"},
        {"--listen 127.0.0.1:99999", "error: 127.0.0.1:99999 is no address with a port, such as 127.0.0.1:8380\n"},
        {"--certificate /nowhere --key /nowhere", "error: Can't read /nowhere\n"},
        {"--content /nowhere --listen 127.0.0.1:0", "error: There is no folder /nowhere\n"},
        {"--socket 77", "error: 77 is no listening socket\n"},
        {"--data", "error: --data needs a value: DIR\n"},
        {"--nothing", "error: There is no option --nothing; --help lists them\n"},
    };
    for (const auto& row : rows) {
        const std::string folder = testing::TempDir() + "/wrong-start";
        // If a server starts after all, timeout ends it; otherwise fread would wait for the end of
        // its output. The row with a bare --data gets no folder in front, because its option has
        // to be the one without a value.
        FILE* server = popen(("timeout 120 " + BuildFolder() + "/zorv-server " +
                              (row.options == "--data" ? "" : "--data " + folder + " ") + row.options + " 2>&1")
                                 .c_str(),
                             "r");
        std::array<char, 500> said{};
        const std::size_t size = fread(said.data(), 1, said.size() - 1, server);
        EXPECT_EQ(std::string(said.data(), size), row.line);
        // pclose gives a wait status with the exit code in its second byte: exit code 1 arrives as
        // 256, and 256 >> 8 is 1.
        EXPECT_EQ(pclose(server) >> 8, 1) << row.options;
    }
}

// Two would spoil each other's books. One that is about to end is waited for.
TEST(StartTest, AFolderHasOneServer)
{
    RunningServer server;
    const std::string folder = server.folder + "/server";
    FILE* second =
        popen((BuildFolder() + "/zorv-server --listen 127.0.0.1:0 --data " + server.folder + " 2>&1").c_str(), "r");
    // fread adds no terminator. The zeroed array and the byte held back from the read supply it,
    // as said.data() is compared as a C string.
    std::array<char, 500> said{};
    fread(said.data(), 1, said.size() - 1, second);
    EXPECT_EQ(said.data(), "error: Another server uses " + folder + "; --data DIR gives this one its own\n");
    EXPECT_EQ(pclose(second) >> 8, 1);

    server.End(SIGTERM);
    // Holding the lock plays a server that is still ending. The pointer lets the other thread
    // release it after half a second, while Start is waiting.
    auto books = std::make_unique<FileLock>(folder + "/server.lock");
    std::thread ending([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(500));
        books.reset();
    });
    EXPECT_NO_THROW(server.Start());
    // A thread that is still joinable when destroyed ends the program, and this one uses the local
    // books.
    ending.join();
}

// Players find their accounts where they were, as far as these can be read.
TEST(StartTest, DamagedBooksGoOnWithWhatIsLeft)
{
    RunningServer server;
    TestGame game(server.port, "tablet");
    const Json player = game.CreateAccount()["userID"];
    const std::string folder = server.folder + "/server", address = server.address;
    server.End(SIGTERM);
    // Multiplying comes first, so of 40960 bytes 36864 stay.
    std::filesystem::resize_file(folder + "/server.db", std::filesystem::file_size(folder + "/server.db") * 9 / 10);
    SafeFile::Write(folder + "/certificate.pem", "");
    server.Start();
    game.Hang();
    // The game signed up before the damage, so the same userID shows that its account and its
    // session were read back.
    EXPECT_EQ(game.Ask("SessionWhoAmI")["userID"], player);
    EXPECT_EQ(server.address, address);
    EXPECT_TRUE(std::filesystem::exists(folder + "/server.db.damaged1"));
}
