/*
 * Gets the listening TCP socket that the server works with, either by opening one at a written
 * address or by taking over one whose descriptor number it is given, and writes its address out
 * again. When the port is taken, Open asks a server on this machine to yield and tries again for a
 * while. Both ways return a plain descriptor, which nothing here closes afterwards.
 */
#include "server/ListeningSocket.h"
#include "engine/base/NumberText.h"
#include <arpa/inet.h>
#include <cerrno>
#include <cstring>
#include <fmt/format.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netdb.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

namespace {
constexpr int waitingCallers = 1024;

struct Place {
    sockaddr_storage address{};
    socklen_t size = sizeof address;
    sockaddr* Get() { return reinterpret_cast<sockaddr*>(&address); }
};

Place Read(const std::string& text)
{
    // The last colon parts host and port, so "[::1]:8380" gives "[::1]" and 8380; the brackets go
    // further down. No colon gives -1 and is refused like a bad number. Port 0 passes and lets the
    // system choose.
    std::size_t colon = text.rfind(':');
    const int64_t number = colon == text.npos ? -1 : NumberText::ReadInteger(text.substr(colon + 1)).value_or(-1);
    if (colon == 0 || number < 0 || number > 65535)
        throw std::runtime_error(text + " is no address with a port, such as 127.0.0.1:8380");
    std::string host = text.substr(0, colon), port = std::to_string(number);
    if (host.front() == '[' && host.back() == ']') host = host.substr(1, host.size() - 2);
    addrinfo hints{}, *found = nullptr;
    hints.ai_flags = AI_PASSIVE | AI_NUMERICSERV;
    hints.ai_socktype = SOCK_STREAM;
    if (int problem = getaddrinfo(host.c_str(), port.c_str(), &hints, &found); problem != 0)
        throw std::runtime_error(fmt::format("Can't listen at {}: {}", text, gai_strerror(problem)));
    Place place;
    std::memcpy(&place.address, found->ai_addr, found->ai_addrlen);
    place.size = found->ai_addrlen;
    freeaddrinfo(found);
    return place;
}

// Asks the server at this port of this machine to make room. Only one that a game has started does.
void AskToYield(Place place)
{
    int line = socket(place.address.ss_family, SOCK_STREAM | SOCK_CLOEXEC, 0);
    // A server hears "/yield" only from loopback, so the host is replaced, whatever was written;
    // place is a copy, and the caller's stays as it is.
    if (place.address.ss_family == AF_INET)
        reinterpret_cast<sockaddr_in*>(&place.address)->sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    else
        reinterpret_cast<sockaddr_in6*>(&place.address)->sin6_addr = in6addr_loopback;
    timeval patience{0, 500'000};
    setsockopt(line, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    setsockopt(line, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience); // also to connect
    constexpr std::string_view question = "POST /yield HTTP/1.1\r\nHost: localhost\r\nContent-Length: 0\r\n\r\n";
    char answer[256];
    // The answer's text doesn't matter, only the wait for it: whether there is room shows at the
    // next bind.
    if (connect(line, place.Get(), place.size) == 0 && send(line, question.data(), question.size(), MSG_NOSIGNAL) > 0)
        (void)!recv(line, answer, sizeof answer, 0);
    close(line);
}

Place PlaceOf(int socket)
{
    Place place;
    getsockname(socket, place.Get(), &place.size);
    return place;
}

std::string Write(Place place, std::string host = {})
{
    char name[INET6_ADDRSTRLEN] = "", port[8] = "";
    getnameinfo(place.Get(), place.size, name, sizeof name, port, sizeof port, NI_NUMERICHOST | NI_NUMERICSERV);
    if (host.empty()) host = name;
    return host.find(':') == host.npos ? fmt::format("{}:{}", host, port) : fmt::format("[{}]:{}", host, port);
}
} // namespace

int ListeningSocket::Open(const std::string& text)
{
    Place place = Read(text);
    int listener = socket(place.address.ss_family, SOCK_STREAM | SOCK_CLOEXEC, 0);
    int yes = 1;
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    // Ten attempts with 100 ms after each, of which the first and the sixth ask, since the other
    // server needs a moment to go. Errors other than a taken address won't pass by waiting.
    for (int attempt = 0; attempt < 10; ++attempt) {
        if (bind(listener, place.Get(), place.size) == 0 && listen(listener, waitingCallers) == 0) return listener;
        if (errno != EADDRINUSE) break;
        if (attempt % 5 == 0) AskToYield(place);
        usleep(100000);
    }
    // Put into words before close, which may change errno.
    std::string reason = errno == EADDRINUSE ? "another program listens there" : std::strerror(errno);
    close(listener);
    throw std::runtime_error(fmt::format("Can't listen at {}: {}", text, reason));
}

int ListeningSocket::Handed(const std::string& number)
{
    // atoi makes 0 of a text that is no number; the check below then judges descriptor 0. Only a
    // socket that already listens passes it.
    int socket = std::atoi(number.c_str()), listens = 0;
    socklen_t size = sizeof listens;
    if (getsockopt(socket, SOL_SOCKET, SO_ACCEPTCONN, &listens, &size) != 0 || !listens)
        throw std::runtime_error(fmt::format("{} is no listening socket", number));
    return socket;
}

std::string ListeningSocket::Address(int socket)
{
    return Write(PlaceOf(socket));
}

std::string ListeningSocket::AddressForOthers(int socket)
{
    Place place = PlaceOf(socket);
    // Only a socket open to all addresses needs a better host, since the unspecified one is of no
    // use to other machines. The first IPv4 address that isn't loopback is taken; when there is
    // none, host stays empty and Write falls back on the socket's own.
    bool isOpen = place.address.ss_family == AF_INET
                      ? reinterpret_cast<sockaddr_in*>(&place.address)->sin_addr.s_addr == htonl(INADDR_ANY)
                      : IN6_IS_ADDR_UNSPECIFIED(&reinterpret_cast<sockaddr_in6*>(&place.address)->sin6_addr);
    ifaddrs* all = nullptr;
    std::string host;
    if (isOpen && getifaddrs(&all) == 0)
        for (ifaddrs* one = all; one && host.empty(); one = one->ifa_next) {
            if (!one->ifa_addr || one->ifa_addr->sa_family != AF_INET || (one->ifa_flags & IFF_LOOPBACK)) continue;
            char name[INET_ADDRSTRLEN];
            host = inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(one->ifa_addr)->sin_addr, name, sizeof name);
        }
    freeifaddrs(all);
    return Write(place, host);
}
