/*
 * Carries a relay line over a WebSocket, plain or within TLS as the server's address says. A Line
 * belongs to the main thread and holds a Wire, whose network work runs on one shared thread. Texts
 * go there by asio::post, and events come back through MainThread::Post, where a line that is gone
 * hears nothing. A connection is resolved, connected, sealed and greeted in turn; after that
 * reading, writing and pinging go on side by side. Closing an open line lets the waiting texts out
 * before the goodbye.
 */
#include "network/WebSocketLine.h"
#include "core/settings/Config.h"
#include "engine/base/Clock.h"
#include "engine/base/Crypto.h"
#include "engine/base/MainThread.h"
#include "engine/base/WebAddress.h"
#include "network/LocalServer.h"
#include <atomic>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <cmath>
#include <deque>
#include <openssl/x509.h>
#include <thread>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using boost::system::error_code;
using namespace std::chrono_literals;

namespace {
using Tcp = asio::ip::tcp;
using PlainSocket = websocket::stream<beast::tcp_stream>;
using SealedSocket = websocket::stream<beast::ssl_stream<beast::tcp_stream>>;

constexpr auto toConnect = 10s, quiet = 8s, toSayGoodbye = 1s, betweenPings = 3s;
// 16 << 20 is 16777216 bytes, the limit for a whole message; 4 << 10 is 4096 bytes, the room made
// for one read.
constexpr std::size_t longestText = 16 << 20, readAtOnce = 4 << 10;

// All lines run on one thread. A name that nobody resolves must not hold up the program's end, so what it would wait
// for is never destroyed.
class LineThread {
public:
    static asio::io_context& Context()
    {
        static LineThread thread;
        return thread._context;
    }

private:
    LineThread() : _thread([this] { _context.run(); }) {}
    ~LineThread()
    {
        // Without the guard the thread ends once no work is left. The timer counts as work too,
        // and after a second its stop drops whatever still waits, so the join can return.
        _work.reset();
        asio::post(_context, [this] { // what is saying goodbye gets a moment
            auto timer = std::make_shared<asio::steady_timer>(_context, toSayGoodbye);
            timer->async_wait([this, timer](error_code) { _context.stop(); });
        });
        _thread.join();
    }

    asio::io_context& _context = *new asio::io_context(1);
    asio::executor_work_guard<asio::io_context::executor_type> _work{_context.get_executor()};
    // Declared last, so that the context and its guard exist before the thread runs them.
    std::thread _thread;
};

struct Server {
    std::string host, port, key; // the key's SHA-256, as bytes
};

// Hashes the encoded public key, not the whole certificate, so a renewed certificate with the same
// key still matches. A missing certificate or a failed encoding gives false. i2d allocates the
// bytes because it is handed a null pointer, hence the free.
bool HasKey(X509* certificate, const std::string& key)
{
    unsigned char* bytes = nullptr;
    const int size = certificate ? i2d_X509_PUBKEY(X509_get_X509_PUBKEY(certificate), &bytes) : 0;
    if (size <= 0) return false;
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes, std::size_t(size), digest, &length, EVP_sha256(), nullptr);
    OPENSSL_free(bytes);
    return std::string_view(reinterpret_cast<char*>(digest), length) == key;
}

// What the main thread has of a line.
class Wire {
public:
    virtual ~Wire() = default;
    virtual void Send(std::string text) = 0;
    virtual void Close() = 0;
    // Atomic, because the line thread writes it and the main thread reads it.
    std::atomic<int> roundTrip = -1;         // milliseconds, once there is one
    RelayLine::Listener* listener = nullptr; // main thread only; none once the line is gone
};

// Past the opening its state is touched on the line thread alone, so it needs no lock; Send and
// Close therefore post their work. Each pending operation holds a shared pointer, which keeps the
// wire alive after its Line is gone.
template <class Socket> class SocketWire final : public Wire, public std::enable_shared_from_this<SocketWire<Socket>> {
public:
    template <class... With> explicit SocketWire(Server server, With&... with)
        : _server(std::move(server)), _resolver(LineThread::Context()), _socket(LineThread::Context(), with...),
          _untilPing(LineThread::Context())
    {
    }

    void Start()
    {
        // Even this end is posted, so the Line has set its listener before the main thread gets to
        // it.
        if (_server.host.empty()) return End("There is no server");
        // This deadline also covers the TLS handshake, until Greet lifts it.
        beast::get_lowest_layer(_socket).expires_after(toConnect);
        _resolver.async_resolve(_server.host, _server.port, Then([this](Tcp::resolver::results_type places) {
                                    beast::get_lowest_layer(_socket).async_connect(
                                        places, Then([this](Tcp::endpoint) { Seal(); }));
                                }));
    }

    void Send(std::string text) override
    {
        asio::post(_socket.get_executor(), [self = this->shared_from_this(), text = std::move(text)]() mutable {
            self->_waiting.push_back(std::move(text));
            // With more than one text waiting, a write is under way and goes on by itself. Before
            // the opening, texts only collect, and the handler in Greet starts them.
            if (self->_isOpen && self->_waiting.size() == 1) self->Write();
        });
    }

    void Close() override
    {
        asio::post(_socket.get_executor(), [self = this->shared_from_this()] {
            self->_isClosing = true;
            self->_untilPing.cancel();
            // Before the WebSocket stands there is nobody to say goodbye to, so the connection is
            // just closed. Later the goodbye waits for the queue: Write says it after the last
            // text.
            if (!self->_isOpen) return beast::get_lowest_layer(self->_socket).close();
            if (self->_waiting.empty()) self->SayGoodbye();
        });
    }

private:
    // Goes on with the result, or ends the line.
    template <class Next> auto Then(Next next)
    {
        // The handler holds self, so next may use a plain this.
        return [self = this->shared_from_this(), next](error_code failure, auto... result) {
            if (failure)
                self->End(failure.message());
            else
                next(result...);
        };
    }

    void Seal()
    {
        // Short texts go out at once instead of being gathered into larger packets.
        beast::get_lowest_layer(_socket).socket().set_option(Tcp::no_delay(true));
        if constexpr (std::is_same_v<Socket, SealedSocket>) {
            auto& layer = _socket.next_layer();
            // Names the wanted host before the server picks its certificate.
            SSL_set_tlsext_host_name(layer.native_handle(), _server.host.c_str());
            // Without a key, the certificate must lead to a root that the system knows and carry
            // the host's name. With one, the key alone decides, after the handshake.
            if (_server.key.empty()) {
                layer.set_verify_mode(asio::ssl::verify_peer);
                layer.set_verify_callback(asio::ssl::host_name_verification(_server.host));
            }
            layer.async_handshake(
                asio::ssl::stream_base::client, [self = this->shared_from_this()](error_code failure) {
                    if (failure) return self->End(failure.message());
                    std::unique_ptr<X509, decltype(&X509_free)> certificate(
                        SSL_get_peer_certificate(self->_socket.next_layer().native_handle()), X509_free);
                    // Compared before Greet, so a server with another key gets no WebSocket
                    // request.
                    if (!self->_server.key.empty() && !HasKey(certificate.get(), self->_server.key))
                        return self->End("The server has another key");
                    self->Greet();
                });
        } else {
            Greet();
        }
    }

    void Greet()
    {
        // The WebSocket stream has its own timeouts, which must not mix with that of the layer
        // below.
        beast::get_lowest_layer(_socket).expires_never();
        // 10 seconds for the handshake and the closing, 8 without a sign of life until the line
        // counts as broken. The true lets the stream ping by itself after half of those 8.
        _socket.set_option(websocket::stream_base::timeout{toConnect, quiet, true});
        _socket.read_message_max(longestText);
        // Called only while a read is going on, which Read sees to. The payload tells the measured
        // pings from the stream's own; 0.0426 seconds become 43. A shared pointer here would keep
        // the wire alive forever, since its own socket holds the callback.
        _socket.control_callback([this](websocket::frame_type kind, beast::string_view sent) {
            if (kind == websocket::frame_type::pong && sent == measured)
                this->roundTrip = int(std::lround(_sincePing.Seconds() * 1000));
        });
        _socket.async_handshake(_server.host + ":" + _server.port, "/relay",
                                [self = this->shared_from_this()](error_code failure) {
                                    if (failure) return self->End(failure.message());
                                    self->_isOpen = true;
                                    if (self->_isClosing) return self->SayGoodbye();
                                    // Posted before the first read, so Opened comes ahead of
                                    // anything received.
                                    self->Tell([](RelayLine::Listener& listener) { listener.Opened(); });
                                    if (!self->_waiting.empty()) self->Write();
                                    self->Read();
                                    self->Ping();
                                });
    }

    // How long the answer takes; the socket's own pings say nothing.
    void Ping()
    {
        _sincePing.Restart();
        _socket.async_ping(measured, [self = this->shared_from_this()](error_code failure) {
            if (failure || self->_isClosing) return; // reading ends the line
            self->_untilPing.expires_after(betweenPings);
            self->_untilPing.async_wait([self](error_code ended) {
                // Close cancels the timer, which arrives here as an error and ends the chain of
                // pings.
                if (!ended) self->Ping();
            });
        });
    }

    // Gathers one message from pieces of at most 4096 bytes, so 10000 bytes take at least three
    // reads. Each handler starts the next read, so only one is pending at a time, and the one that
    // fails ends the line.
    void Read()
    {
        auto next = [self = this->shared_from_this()](error_code failure, std::size_t size) {
            if (failure) return self->End(failure.message());
            self->_buffer.commit(size);
            if (!self->_socket.is_message_done()) return self->Read();
            // Copied out, because the buffer is used again before the main thread sees the text.
            self->Tell([text = beast::buffers_to_string(self->_buffer.data())](RelayLine::Listener& listener) {
                listener.Received(text);
            });
            self->_buffer.clear();
            self->Read();
        };
        // Not async_read, which ends the program when a line is closed at the wrong moment.
        _socket.async_read_some(_buffer.prepare(readAtOnce), std::move(next));
    }

    void Write()
    {
        _socket.text(true);
        // The text stays at the front until it is written, since asio::buffer only points to it.
        // Appending to a deque leaves its elements where they are.
        _socket.async_write(asio::buffer(_waiting.front()),
                            [self = this->shared_from_this()](error_code failure, std::size_t) {
                                if (failure) return; // reading fails, too, and ends the line
                                self->_waiting.pop_front();
                                if (!self->_waiting.empty()) return self->Write();
                                if (self->_isClosing) self->SayGoodbye();
                            });
    }

    void SayGoodbye()
    {
        // The handler only keeps the wire alive until the goodbye is through.
        _socket.async_close(websocket::close_code::normal, [self = this->shared_from_this()](error_code) {});
    }

    void End(std::string reason)
    {
        Tell([reason = std::move(reason)](RelayLine::Listener& listener) { listener.Ended(reason); });
    }

    template <class Event> void Tell(Event event)
    {
        MainThread::Post([self = this->shared_from_this(), event = std::move(event)] {
            // Checked when the event runs, not when it is posted, so a line destroyed in between
            // hears nothing.
            if (self->listener) event(*self->listener);
        });
    }

    static constexpr const char* measured = "measured";
    const Server _server;
    Tcp::resolver _resolver;
    Socket _socket;
    beast::flat_buffer _buffer;
    asio::steady_timer _untilPing;
    Stopwatch _sincePing;
    std::deque<std::string> _waiting;
    bool _isOpen = false, _isClosing = false;
};

class Line final : public RelayLine {
public:
    Line(std::shared_ptr<Wire> wire, Listener& listener) : _wire(std::move(wire)) { _wire->listener = &listener; }
    ~Line() override
    {
        // Events already posted now find no listener, while the wire lives on through its
        // handlers.
        _wire->listener = nullptr;
        _wire->Close();
    }
    void Send(std::string text) override { _wire->Send(std::move(text)); }
    std::optional<int> RoundTrip() const override
    {
        const int milliseconds = _wire->roundTrip;
        return milliseconds < 0 ? std::nullopt : std::optional(milliseconds);
    }

private:
    const std::shared_ptr<Wire> _wire;
};

asio::ssl::context& Tls()
{
    // One context serves all sealed lines, made when the first one opens.
    static asio::ssl::context& context = []() -> asio::ssl::context& {
        auto* made = new asio::ssl::context(asio::ssl::context::tls_client); // outlives the thread of the lines
        made->set_default_verify_paths();
        return *made;
    }();
    return context;
}
} // namespace

std::unique_ptr<RelayLine> WebSocketLine::Open(RelayLine::Listener& listener)
{
    const WebAddress address(Config::ServerUrl());
    std::string host = address.host;
    // The resolver takes an IPv6 address without brackets: [::1] has 5 characters, of which the
    // middle 3 stay.
    if (host.starts_with('[')) host = host.substr(1, host.size() - 2);
    const Server server{host, std::to_string(address.port), Crypto::FromHex(Config::serverKey()).value_or("")};
    // Comes before the wire starts, because a server started here has its socket listening by the
    // time this returns.
    LocalServer::Start();
    if (!address.isEncrypted) {
        auto wire = std::make_shared<SocketWire<PlainSocket>>(server);
        wire->Start();
        return std::make_unique<Line>(wire, listener);
    }
    auto wire = std::make_shared<SocketWire<SealedSocket>>(server, Tls());
    wire->Start();
    return std::make_unique<Line>(wire, listener);
}
