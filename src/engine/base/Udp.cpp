/*
 * Looks up the host, sends the question and waits for one packet, blocking its thread all along.
 * Any step that fails ends in none.
 */
#include "engine/base/Udp.h"
#include <memory>
#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

std::optional<std::string> AskUdp(const std::string& host, int port, std::string_view question, double seconds)
{
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_DGRAM;
    if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found) != 0) return {};
    std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> address(found, freeaddrinfo);

    struct Socket {
        int number;
        ~Socket() { close(number); }
    } server{socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0)};
    // For UDP this sends nothing; it only ties the socket to the server, so that packets from
    // others don't arrive.
    if (server.number < 0 || connect(server.number, address->ai_addr, address->ai_addrlen) != 0) return {};
    if (send(server.number, question.data(), question.size(), 0) != ssize_t(question.size())) return {};

    pollfd waiting{server.number, POLLIN, 0};
    // 0.25 seconds become 250 milliseconds. The limit doesn't cover the lookup of the name above.
    if (poll(&waiting, 1, int(seconds * 1000)) != 1) return {};
    // More than a UDP packet can carry, so no answer is cut off.
    std::string answer(65536, '\0');
    ssize_t size = recv(server.number, answer.data(), answer.size(), 0);
    if (size < 0) return {};
    answer.resize(std::size_t(size));
    return answer;
}
