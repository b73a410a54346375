#include "RunningServer.h"
#include "engine/base/Udp.h"
#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <gtest/gtest.h>
#include <openssl/ssl.h>
#include <openssl/x509.h>
#include <poll.h>
#include <random>
#include <sys/resource.h>

namespace {
// Speaks to the server without any manners.
class RawLine {
public:
    explicit RawLine(int port, int caller = 1) : number(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
    {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK - 1 + uint32_t(caller)); // all are this machine's
        if (caller > 1) (void)!bind(number, reinterpret_cast<sockaddr*>(&address), sizeof address);
        address.sin_port = htons(uint16_t(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        timeval patience{10, 0};
        setsockopt(number, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        if (connect(number, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0)
            throw std::runtime_error("no server");
    }
    RawLine(const RawLine&) = delete;
    ~RawLine() { close(number); }
    void Say(const std::string& bytes) { (void)!send(number, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
    std::string Hear()
    {
        char part[4096];
        ssize_t size = recv(number, part, sizeof part, 0);
        return size > 0 ? std::string(part, std::size_t(size)) : std::string();
    }

    const int number;
};

const std::string upgrade = "GET /relay HTTP/1.1\r\nHost: a\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
                            "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n";
} // namespace

TEST(LinesTest, OnePortServesEncryptedCallsAndTheTime)
{
    RunningServer server;
    const std::string key = server.address.substr(server.address.find('/') + 1);
    RawLine line(server.port);
    SSL_CTX* context = SSL_CTX_new(TLS_client_method());
    SSL* sealed = SSL_new(context);
    SSL_set_fd(sealed, line.number);
    ASSERT_EQ(SSL_connect(sealed), 1);
    unsigned char *bytes = nullptr, digest[32];
    X509* certificate = SSL_get1_peer_certificate(sealed);
    int size = i2d_X509_PUBKEY(X509_get_X509_PUBKEY(certificate), &bytes);
    EVP_Digest(bytes, std::size_t(size), digest, nullptr, EVP_sha256(), nullptr);
    std::string fingerprint;
    for (unsigned char byte : digest)
        fingerprint += "0123456789abcdef"[byte / 16], fingerprint += "0123456789abcdef"[byte % 16];
    EXPECT_EQ(fingerprint, key);
    const std::string call = "POST /call/SessionInit HTTP/1.1\r\nHost: a\r\nContent-Length: 2\r\n\r\n{}";
    SSL_write(sealed, call.data(), int(call.size()));
    char answer[4096];
    int count = SSL_read(sealed, answer, sizeof answer);
    ASSERT_GT(count, 0);
    EXPECT_NE(std::string(answer, std::size_t(count)).find(R"({"error":32)"), std::string::npos);
    OPENSSL_free(bytes);
    X509_free(certificate);
    SSL_free(sealed);
    SSL_CTX_free(context);

    std::string question(48, '\0');
    question[0] = 27;
    auto time = AskUdp("127.0.0.1", server.port, question);
    ASSERT_TRUE(time && time->size() == 48);
    uint32_t seconds = 0;
    for (int i = 40; i < 44; ++i) seconds = seconds << 8 | uint8_t((*time)[std::size_t(i)]);
    EXPECT_NEAR(double(seconds) - 2208988800.0, double(std::time(nullptr)), 2);
}

// A page that somebody has open must not speak to the server of this machine.
TEST(LinesTest, WebSitesAreRefused)
{
    RunningServer server;
    RawLine page(server.port), socket(server.port), game(server.port);
    page.Say("POST /call/SessionInit HTTP/1.1\r\nHost: a\r\nOrigin: https://a.example\r\nContent-Length: 0\r\n\r\n");
    EXPECT_TRUE(page.Hear().starts_with("HTTP/1.1 403"));
    socket.Say(upgrade + "Origin: https://a.example\r\n\r\n");
    EXPECT_TRUE(socket.Hear().starts_with("HTTP/1.1 403"));
    game.Say(upgrade + "\r\n");
    EXPECT_TRUE(game.Hear().starts_with("HTTP/1.1 101"));
}

// Neither the memory nor the connections.
TEST(LinesTest, NobodyTakesEverything)
{
    RunningServer server;
    TestGame game(server.port, "tablet");
    game.CreateAccount();
    EXPECT_EQ(game.Ask("Support", Json::Object{{"message", std::string(200'000, 'x')}})["status"], Json("OK"));
    auto announce = [](RawLine& line, const std::string& session) {
        line.Say("POST /call/Support HTTP/1.1\r\nHost: a\r\nX-Zorv-Session: " + session +
                 "\r\nContent-Length: 1000000\r\n\r\n");
    };
    RawLine stranger(server.port);
    announce(stranger, "nobody's");
    EXPECT_TRUE(stranger.Hear().starts_with("HTTP/1.1 413"));

    std::vector<std::unique_ptr<RawLine>> lines;
    std::vector<pollfd> waiting;
    for (int i = 0; i < 21; ++i) {
        lines.push_back(std::make_unique<RawLine>(server.port));
        announce(*lines.back(), game.session);
        waiting.push_back({lines.back()->number, POLLIN, 0});
    }
    ASSERT_EQ(poll(waiting.data(), waiting.size(), 10'000), 1) << "one is too many";
    const auto refused = std::ranges::find_if(waiting, [](const pollfd& one) { return one.revents != 0; });
    EXPECT_TRUE(lines[std::size_t(refused - waiting.begin())]->Hear().starts_with("HTTP/1.1 503"));

    rlimit files;
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
    while (lines.size() < 1001) lines.push_back(std::make_unique<RawLine>(server.port));
    char byte;
    EXPECT_EQ(recv(lines.back()->number, &byte, 1, 0), 0) << "hung up";
    RawLine neighbour(server.port, 2);
    neighbour.Say("POST /call/SessionInit HTTP/1.1\r\nHost: a\r\nContent-Length: 2\r\n\r\n{}");
    EXPECT_TRUE(neighbour.Hear().starts_with("HTTP/1.1 200"));
}

// Broken requests and messages of all kinds, for a few seconds or as long as ZORV_BROKEN_SECONDS says. The server goes
// on.
TEST(LinesTest, NothingThatComesEndsTheServer)
{
    RunningServer server;
    TestGame game(server.port, "tablet");
    const Json account = game.CreateAccount();
    const char* given = std::getenv("ZORV_BROKEN_SECONDS");
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(given ? std::atoi(given) : 3);
    std::mt19937 random(7);
    auto noise = [&](std::size_t most) {
        std::string bytes(random() % most, '\0');
        for (char& byte : bytes) byte = char(random());
        return bytes;
    };
    auto spoil = [&](std::string text) {
        for (unsigned i = random() % 4 + 1; i > 0 && !text.empty(); --i) text[random() % text.size()] = char(random());
        if (random() % 4 == 0) text.resize(random() % (text.size() + 1));
        return text;
    };
    auto frame = [&](const std::string& text) { // the mask is zero
        std::string bytes = {char(random() % 8 ? 0x81 : random()), char(text.size() < 126 ? 0x80 | text.size() : 0xFE)};
        if (text.size() >= 126) bytes += char(text.size() >> 8), bytes += char(text.size());
        return bytes + std::string(4, '\0') + text;
    };
    const std::string messages[] = {
        R"({"do":"greet","session":")" + game.session + R"(","application":"a","version":"b"})",
        R"({"do":"create","open":true,"visible":true,"maxPlayers":6,"emptyTime":0,"properties":{"a":[1]},"listed":["a"]})",
        R"({"do":"call","view":1,"name":"RPC_Deploy","to":3,"args":["a",1,2.5,null]})",
        R"({"do":"set","open":false,"maxPlayers":-1,"properties":{"a":null},"own":{"b":{}}})",
        R"({"do":"join","room":"a"})",
        R"({"do":"event","code":0,"content":["a","b"]})",
        R"({"do":"host","number":7})",
        R"({"do":"leave"})"};
    const std::string calls[] = {"SessionInit", "StatsUser", "GameCreate", "pushCache", "ShopTrade", "ProfileSettings"};
    for (int rounds = 0; rounds < 11 || std::chrono::steady_clock::now() < end; ++rounds) {
        RawLine line(server.port);
        switch (random() % 4) {
        case 0:
            line.Say(noise(2000));
            break;
        case 1:
            line.Say("\x16\x03\x01" + noise(500));
            break;
        case 2: {
            const std::string body = Des56Bit::Encrypt(
                spoil(R"({"c":"tablet","key":"a","data":[{"name":"GameEnd","data":""}],"user":1,"type":1})"),
                game.session);
            line.Say(spoil("POST /call/" + calls[random() % std::size(calls)] + " HTTP/1.1\r\nX-Zorv-Session: " +
                           game.session + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n") +
                     body);
            break;
        }
        case 3:
            line.Say(upgrade + "\r\n");
            line.Hear();
            line.Say(frame(messages[0]));
            for (int i = 0; i < 10; ++i) {
                const std::string& message = messages[random() % std::size(messages)];
                line.Say(frame(random() % 2 ? message : spoil(message)));
            }
            line.Say(noise(100));
        }
    }
    game.Hang();
    EXPECT_EQ(game.Start()["userID"], account["userID"]);
    EXPECT_EQ(server.End(SIGTERM), 0) << "it ended well";
}

// The one that somebody starts by hand takes the place of the one that a game has started.
TEST(LinesTest, AGamesServerMakesRoom)
{
    RunningServer byHand;
    const std::string address = "127.0.0.1:" + std::to_string(byHand.port);
    byHand.End(SIGTERM);
    const int socket = ::socket(AF_INET, SOCK_STREAM, 0), yes = 1;
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_port = htons(uint16_t(byHand.port));
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    ASSERT_EQ(bind(socket, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
    ASSERT_EQ(listen(socket, 10), 0);
    RunningServer games({"--socket", std::to_string(socket)});
    close(socket);
    EXPECT_EQ(games.port, byHand.port);
    EXPECT_NO_THROW(byHand.Start());
    TestGame game(byHand.port, "tablet");
    EXPECT_EQ(game.Start()["userID"], Json(0));
}
