#include "LocalSocket.h"
#include "engine/base/Device.h"
#include "engine/base/HttpRequest.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "engine/base/Udp.h"
#include "engine/base/WebAddress.h"
#include "engine/scene/Loop.h"
#include <atomic>
#include <filesystem>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <thread>
#include <unistd.h>

using Result = HttpRequest::Result;

namespace {
// Answers each connection on the loopback with what the test wants for the request's path.
class LocalServer : public LocalSocket {
public:
    using LocalSocket::LocalSocket;
    ~LocalServer()
    {
        shutdown(number, SHUT_RDWR);
        if (_thread.joinable()) _thread.join();
    }
    void Serve()
    {
        listen(number, 8);
        _thread = std::thread([this] {
            for (int client; (client = accept(number, nullptr, nullptr)) >= 0; close(client)) {
                std::string answer = Answer(Receive(client));
                if (!answer.empty())
                    send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
                else
                    std::this_thread::sleep_for(std::chrono::milliseconds(200)); // a server that says nothing
                if (answer.ends_with("stay")) asked += !Receive(client).empty();
            }
        });
    }
    void Echo()
    {
        _thread = std::thread([this] {
            char buffer[64];
            sockaddr_in from{};
            socklen_t size = sizeof from;
            ssize_t length = recvfrom(number, buffer, sizeof buffer, 0, reinterpret_cast<sockaddr*>(&from), &size);
            if (length > 0) sendto(number, buffer, size_t(length), 0, reinterpret_cast<sockaddr*>(&from), size);
        });
    }
    std::string Address(const std::string& path) const { return fmt::format("http://127.0.0.1:{}{}", port, path); }
    std::atomic<int> asked = 0;

private:
    std::string Receive(int client)
    {
        std::string request;
        char buffer[4096];
        for (;;) {
            std::size_t end = request.find("\r\n\r\n"), mark = request.find("Content-Length: ");
            std::size_t body = mark < end ? std::stoul(request.substr(mark + 16)) : 0;
            if (end != request.npos && request.size() >= end + 4 + body) return request;
            ssize_t size = recv(client, buffer, sizeof buffer, 0);
            if (size <= 0) return request;
            request.append(buffer, std::size_t(size));
        }
    }
    std::string Answer(const std::string& request)
    {
        if (request.empty()) return {};
        ++asked;
        std::string path = request.substr(request.find(' ') + 1, request.find(' ', 5) - request.find(' ') - 1);
        auto with = [](std::string_view head, std::string_view body) {
            return fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nConnection: close\r\n\r\n{}", head, body.size(),
                               body);
        };
        if (path == "/echo") return with("200 OK", request);
        if (path == "/refused") return with("503 Service Unavailable", "come back later");
        if (path == "/moved") return with("302 Found\r\nLocation: /echo", "");
        if (path == "/file") return with("302 Found\r\nLocation: file:///etc/passwd", "");
        if (path == "/loop") return with("302 Found\r\nLocation: /loop", "");
        if (path == "/long") return with("200 OK", std::string(5000, 'x'));
        if (path == "/stay") return "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nstay";
        if (path == "/cut") return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this";
        return {};
    }

    std::thread _thread;
};

class NetworkTest : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        Log::SetSink([](const Log::Line&) {});
        server.Serve();
    }
    void TearDown() override
    {
        Loop::Reset();
        Log::SetSink({});
    }
    static void WaitFor(const std::function<bool()>& holds)
    {
        for (int i = 0; i < 60000 && !holds(); ++i) {
            Loop::Step(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(holds());
    }
    LocalServer server{SOCK_STREAM};
};
} // namespace

TEST_F(NetworkTest, PostsBodyAndHeaders)
{
    HttpRequest request(server.Address("/echo"));
    request.SetBody(std::string("a\0b", 3), "application/x-www-form-urlencoded");
    request.SetHeader("X-Session", "");
    request.SetHeader("X-Version", "1");
    EXPECT_THROW(request.SetHeader("X-Name", "a\r\nX-Version: 2"), std::invalid_argument);
    int answers = 0;
    request.Send([&](HttpRequest& answered) { answers += &answered == &request; });
    EXPECT_EQ(request.GetResult(), Result::Running);
    WaitFor([&] { return answers == 1; });
    EXPECT_EQ(request.GetResult(), Result::Success);
    EXPECT_THAT(request.Text(), testing::StartsWith("POST /echo"));
    EXPECT_THAT(request.Text(), testing::HasSubstr("Content-Type: application/x-www-form-urlencoded\r\n"));
    EXPECT_THAT(request.Text(), testing::HasSubstr("X-Version: 1\r\n"));
    EXPECT_THAT(request.Text(), testing::HasSubstr("X-Session:"));
    EXPECT_THAT(request.Text(), testing::EndsWith(std::string("\r\n\r\na\0b", 7)));
}

TEST_F(NetworkTest, TellsFailuresApart)
{
    LocalServer closed(SOCK_STREAM); // bound, but nobody listens
    struct {
        std::string address;
        Result result;
        int status;
        const char *error, *text;
    } const rows[] = {
        {server.Address("/moved"), Result::Success, 200, "", "GET /echo"},
        {server.Address("/refused"), Result::HttpError, 503, "503", "come back later"},
        {"http://nowhere.invalid/", Result::ConnectionError, 0, "Cannot resolve destination host", ""},
        {server.Address("/silent"), Result::ConnectionError, 0, "Request timeout", ""},
        {closed.Address("/"), Result::ConnectionError, 0, "Cannot connect", ""},
        {"file:///etc/passwd", Result::ConnectionError, 0, "protocol", ""},
        {server.Address("/file"), Result::ConnectionError, 302, "protocol", ""},
        {server.Address("/loop"), Result::DataError, 302, "redirects", ""},
        {server.Address("/long"), Result::DataError, 200, "too long", ""},
        {server.Address("/cut"), Result::DataError, 200, "", ""},
    };
    for (const auto& row : rows) {
        HttpRequest request(row.address);
        if (row.address.ends_with("/silent")) request.SetTimeout(0.05);
        request.SetSizeLimit(1000);
        request.Send();
        WaitFor([&] { return request.GetResult() != Result::Running; });
        EXPECT_EQ(request.GetResult(), row.result) << row.address;
        EXPECT_EQ(request.Status(), row.status) << row.address;
        EXPECT_THAT(request.Error(), testing::HasSubstr(row.error)) << row.address;
        EXPECT_THAT(request.Text(), testing::StartsWith(row.text)) << row.address;
    }
}

TEST_F(NetworkTest, ALineThatDiesSendsNothingTwice)
{
    for (const Result result :
         {Result::Success, Result::ConnectionError}) { // the same line ends before its next answer
        HttpRequest request(server.Address("/stay"));
        request.SetBody("one of these", "text/plain");
        request.Send();
        WaitFor([&] { return request.GetResult() != Result::Running; });
        EXPECT_EQ(request.GetResult(), result);
    }
    EXPECT_EQ(server.asked, 2);
}

TEST_F(NetworkTest, RequestsWithSecretsFollowNobody)
{
    HttpRequest request(server.Address("/moved"));
    request.SetHeader("X-Session", "secret");
    request.Send();
    WaitFor([&] { return request.GetResult() != Result::Running; });
    EXPECT_EQ(request.GetResult(), Result::HttpError);
    EXPECT_EQ(server.asked, 1);
}

TEST_F(NetworkTest, AbortedRequestsNeverAnswer)
{
    auto request = std::make_unique<HttpRequest>(server.Address("/echo"));
    bool isAnswered = false;
    request->Send([&](HttpRequest&) { isAnswered = true; });
    request->Abort(), request->Abort();
    auto gone = std::make_unique<HttpRequest>(server.Address("/echo"));
    gone->Send([&](HttpRequest&) { isAnswered = true; });
    gone.reset();
    HttpRequest neverSent(server.Address("/echo"));

    // One that goes inside its own answer.
    auto last = std::make_unique<HttpRequest>(server.Address("/echo"));
    last->Send([&](HttpRequest&) { last.reset(); });
    WaitFor([&] { return !last; });
    EXPECT_FALSE(isAnswered);
    EXPECT_EQ(request->GetResult(), Result::Running);
}

TEST_F(NetworkTest, AsksByUdp)
{
    LocalServer echo(SOCK_DGRAM), silent(SOCK_DGRAM);
    echo.Echo();
    EXPECT_EQ(AskUdp("127.0.0.1", echo.port, "what time is it"), "what time is it");
    EXPECT_EQ(AskUdp("127.0.0.1", silent.port, "hello", 0.02), std::nullopt);
    EXPECT_EQ(AskUdp("nowhere.invalid", 123, "hello"), std::nullopt);
}

TEST_F(NetworkTest, OpensOnlyWebAddresses)
{
    std::string folder = testing::TempDir() + "browser" + std::to_string(getpid()), opened = folder + "/opened";
    std::filesystem::create_directories(folder);
    SafeFile::Write(folder + "/xdg-open", "#!/bin/sh\nprintf '%s' \"$1\" > '" + opened + "'\n");
    std::filesystem::permissions(folder + "/xdg-open", std::filesystem::perms::owner_all);
    std::string path = std::getenv("PATH");
    setenv("PATH", (folder + ":" + path).c_str(), 1);

    for (const char* address :
         {"file:///etc/passwd", "javascript:alert(1)", "--help", "", "http://", "https://me:secret@example.org"})
        EXPECT_FALSE(Device::OpenInBrowser(address)) << address;
    std::string harmful = "https://example.org/?a=$(id)&b=';id";
    EXPECT_TRUE(Device::OpenInBrowser(harmful));
    WaitFor([&] { return SafeFile::Read(opened) == harmful; });
    setenv("PATH", path.c_str(), 1);
    std::filesystem::remove_all(folder);
}

TEST_F(NetworkTest, KnowsTheMachine)
{
    EXPECT_TRUE(Device::IsOnline("http://127.0.0.1:8080/call/"));
    EXPECT_TRUE(Device::IsOnline("http://[::1]/"));
    EXPECT_FALSE(WebAddress("https://127.example.org/").IsOnThisMachine());
    EXPECT_EQ(Device::Id().size(), 32u);
    EXPECT_EQ(Device::Id().find(SafeFile::Read("/etc/machine-id").value_or("none").substr(0, 32)), std::string::npos);
    Device::SetClipboardText("Σ");
    EXPECT_EQ(Device::ClipboardText(), "Σ");
}
