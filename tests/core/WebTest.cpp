/*
 * Checks how a refused request is reported and how a picture is loaded from an address, against a
 * small HTTP server inside the test. WebServer accepts one connection on its own thread, sends the
 * given status and body and closes. Meanwhile the test thread steps the loop through RunWhile
 * until the request has ended, with a limit on the turns.
 */
#include "LocalSocket.h"
#include "core/device/ToolsWWW.h"
#include "engine/base/SafeFile.h"
#include "engine/scene/Loop.h"
#include <filesystem>
#include <gtest/gtest.h>
#include <thread>

namespace {
// Gives one request its answer.
class WebServer : public LocalSocket {
public:
    WebServer(std::string status, std::string body) : LocalSocket(SOCK_STREAM)
    {
        // Listening starts before the thread does, so a client can already connect while accept
        // hasn't been reached.
        listen(number, 1);
        _thread = std::jthread([this, status, body] {
            int client = accept(number, nullptr, nullptr);
            std::string request(4096, '\0'), head = "HTTP/1.1 " + status + "\r\nContent-Length: ";
            // The length tells the client where the body ends; for "no picture" it is 10.
            std::string answer = head + std::to_string(body.size()) + "\r\nConnection: close\r\n\r\n" + body;
            if (recv(client, request.data(), request.size(), 0) > 0) send(client, answer.data(), answer.size(), 0);
            close(client);
        });
    }
    const std::string address = "http://127.0.0.1:" + std::to_string(port) + "/";

private:
    std::jthread _thread;
};

void RunWhile(auto isWaiting)
{
    // Gives up after about a minute of sleep, so a request that never ends fails the test instead
    // of hanging it.
    for (int i = 0; i < 60000 && isWaiting(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Loop::Step(0.001);
    }
}

glm::ivec2 LoadedSize(const std::string& address)
{
    // -1 remains if the callback never comes, and 0 means it came without a picture.
    glm::ivec2 size(-1);
    auto loaded = [&](const Picture* picture) { size = picture ? picture->size : glm::ivec2(0); };
    auto run = ToolsWWW::LoadImageFromUrl(address, loaded);
    RunWhile([&] { return run.IsRunning(); });
    return size;
}
} // namespace

TEST(ToolsWWWTest, ARefusalIsToldInTheServersWords)
{
    Loop::Reset();
    WebServer server("404 Not Found", "no such player");
    HttpRequest request(server.address);
    request.Send();
    EXPECT_FALSE(ToolsWWW::IsError(request));
    EXPECT_EQ(ToolsWWW::Error(request), "In Progress");
    RunWhile([&] { return request.GetResult() == HttpRequest::Result::Running; });
    EXPECT_TRUE(ToolsWWW::IsError(request));
    // The body of the answer is shown, not the status line.
    EXPECT_EQ(ToolsWWW::Error(request), "no such player");
}

TEST(ToolsWWWTest, PicturesArriveWholeOrNotAtAll)
{
    Loop::Reset();
    std::string file = testing::TempDir() + "core-picture" + std::to_string(getpid()) + ".png";
    Picture({3, 2}).Save(file);
    std::string png = *SafeFile::Read(file);
    std::filesystem::remove(file);
    // The temporary server lives until the end of the whole expression, so it is there while
    // LoadedSize waits.
    EXPECT_EQ(LoadedSize(WebServer("200 OK", png).address), glm::ivec2(3, 2));
    EXPECT_EQ(LoadedSize(WebServer("200 OK", "no picture").address), glm::ivec2(0));
    // A whole picture sent with an error status is still refused.
    EXPECT_EQ(LoadedSize(WebServer("500 Broken", png).address), glm::ivec2(0));
    // Without a usable address the callback is still called, with null.
    EXPECT_EQ(LoadedSize(""), glm::ivec2(0));
}
