#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// One connection to a relay, which carries texts both ways. Everything is called on the main thread.
class RelayLine {
public:
    class Listener {
    public:
        virtual ~Listener() = default;
        virtual void Opened() = 0;
        virtual void Received(std::string_view text) = 0;
        virtual void Ended(std::string_view reason) = 0; // the last one; also when it never stood
    };
    // Begins to connect. The listener hears nothing before this returns, nor after the line is destroyed.
    using Opener = std::function<std::unique_ptr<RelayLine>(Listener&)>;

    virtual ~RelayLine() = default; // what was sent still goes out
    virtual void Send(std::string text) = 0;
    // Milliseconds that the last ping took there and back; none before the first came back.
    virtual std::optional<int> RoundTrip() const { return {}; }
};
