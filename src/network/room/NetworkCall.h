#pragma once
#include <span>
#include <string_view>

struct RelayCall;

// A call between the devices of a room: what it carries, and whose it is.
struct NetworkCall {
    enum Sender {
        Host = 1,
        OnTurn = 2, // the device that plays the seat on turn, or the one before it
        Named = 4,  // the device or seat that the call itself names; for an AI's seat the host
        Anybody = 8,
        Moving = 16, // the device that plays the seat on turn, until it or the host has given the turn on
    };
    enum Way {
        Plain = 0,
        Kept = 1,   // for whoever comes later
        ToHost = 2, // nobody else takes it
    };

    static constexpr const char* start = "RPC_Start";         // of the match in the room
    static constexpr const char* reConnect = "RPC_ReConnect"; // a device is there again
    static constexpr const char* envelope =
        "RPC_Call_Buffered"; // kept calls travel in it: number, name, what they carry

    int view;
    std::string_view name;
    std::string_view arguments; // int, float, bool, text, vector, each by its first letter; a list has a capital
    int senders;
    Way way = Plain;
    int named = 0; // the argument that names who acts

    static std::span<const NetworkCall> All();
    static const NetworkCall* Find(int view, std::string_view name);

    bool IsOfTurn() const { return senders & (OnTurn | Moving); }
    bool Fits(const RelayCall& call) const;    // it carries what it should
    bool MayCome(const RelayCall& call) const; // its sender may make it, as this device knows the match
};
