#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

// What one game asks over HTTP.
struct Call {
    std::string operation; // "SessionInit"
    std::string session;   // empty when it has none yet
    std::string body;
    std::string address;  // the caller's
    bool isLocal = false; // from this machine
};

// Who answers. All of it is called on the thread of the lines and must not wait for anything.
class LinesHost {
public:
    virtual ~LinesHost() = default;
    // Answered once, from any thread. An empty text says that it can't be done now: games call again later.
    virtual void Called(Call call, std::function<void(std::string)> answer) = 0;
    // Whether somebody is signed in with this session. Answered on the thread of the lines.
    virtual void Recognise(std::string session, std::function<void(bool)> then) = 0;
    virtual void Opened(int line) = 0;
    virtual void Received(int line, std::string_view message) = 0;
    virtual void Closed(int line) = 0; // once for each line, whoever closed it
    virtual void Step() = 0;           // ten times a second
    virtual bool MayYield() = 0;       // to a server that somebody starts by hand at the same address
};

// All connections of all games, at one port: calls over HTTP, and the relay's lines over WebSocket. Calls from this
// machine may be plain, all others are encrypted. Time is told over UDP at the same port.
class Lines {
public:
    struct Port;

    // The socket listens already. The certificate and its key are texts in PEM form.
    Lines(int socket, const std::string& certificate, const std::string& key, LinesHost& host);
    ~Lines();

    void Run(); // until Stop
    void Stop();
    void Post(std::function<void()> call); // runs on the thread of the lines; from any thread

    void Send(int line, std::string message);
    void Close(int line);       // once it has got what was sent before
    double IdleSeconds() const; // since the last call, while no line is open

private:
    std::unique_ptr<Port> _port;
};
