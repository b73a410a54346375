#pragma once
#include <string>

// The place where games knock. All that fails is a std::runtime_error with a clear line.
class ListeningSocket {
public:
    // At "127.0.0.1:8380" or "[::1]:8380". A server that a game has started there makes room.
    static int Open(const std::string& address);
    static int Handed(const std::string& number); // by the game that starts this server

    static std::string Address(int socket);
    static std::string AddressForOthers(int socket); // as other machines reach it, when they can
};
