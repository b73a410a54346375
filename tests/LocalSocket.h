/*
 * Opens an IPv4 socket of the given type on the loopback address and closes it with the object.
 */
#pragma once
#include <netinet/in.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

// A socket on this machine alone, at whichever port is free.
class LocalSocket {
public:
    explicit LocalSocket(int type) : number(socket(AF_INET, type, 0))
    {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        // The port in the address is still 0, which lets the system choose a free one; getsockname
        // then tells which it was.
        if (bind(number, reinterpret_cast<sockaddr*>(&address), size) != 0) throw std::runtime_error("no local port");
        getsockname(number, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
    }
    LocalSocket(const LocalSocket&) = delete;
    ~LocalSocket() { close(number); }

    const int number;
    int port;
};
