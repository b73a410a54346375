/*
 * Serves one port from a single io_context: the acceptor takes a connection, Greet looks at its
 * first byte, and a Caller reads calls from it one after the other, plain or through TLS. A call
 * goes to the LinesHost and its answer comes back by a post; a request to upgrade hands the
 * connection to a RelayLine, which is kept in Port::lines under its number. Handlers hold their
 * Caller or RelayLine by shared_ptr, so each lives while something is pending. Port's state has no
 * lock: apart from Post and Stop, use a Lines only on the thread in Run.
 */
#include "server/Lines.h"
#include "engine/base/Log.h"
#include "server/TimeAnswer.h"
#include <boost/asio/ip/udp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/signal_set.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <deque>
#include <optional>
#include <unordered_map>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using boost::system::error_code;
using std::chrono::steady_clock;
using namespace std::chrono_literals;

namespace {
using Tcp = asio::ip::tcp;
using PlainStream = beast::tcp_stream;
using SealedStream = beast::ssl_stream<beast::tcp_stream>;

constexpr std::size_t longestCall = 1 << 20, longestHeader = 16 << 10, longestMessage = 256 << 10, readAtOnce = 4 << 10;
constexpr std::size_t mostWaiting = 8 << 20;                                // bytes for a line that doesn't read them
constexpr std::size_t mostWaitingOfAll = 256 << 20, fewWaiting = 256 << 10; // from then on each has only these
constexpr std::size_t shortCall = 64 << 10; // longer ones are for players who are signed in
constexpr long mostLongCalls = 20;          // at a time
constexpr long mostOfOneAddress = 1000;     // connections; a school may have one address
constexpr auto quietConnection = 60s, quietLine = 8s;
constexpr uint8_t tlsGreeting = 0x16;

// One of a limited number of places: whoever has a copy takes one, until it is gone.
using Place = std::shared_ptr<const void>;

bool TakePlace(const Place& all, long most, Place& place)
{
    // The owner's pointer counts as well, so <= gives out exactly most copies: with most 20 the
    // count is 1 while all are free and 21 when the last is taken. place must come in empty, or a
    // refusal would look like success.
    if (all.use_count() <= most) place = all;
    return bool(place);
}

// Long addresses that begin alike belong to one home, which can call from any of them.
std::string Home(const asio::ip::address& address)
{
    if (!address.is_v6() || address.is_loopback()) return address.to_string();
    auto bytes = address.to_v6().to_bytes();
    // Seven bytes stay, the first 56 bits; all addresses that share them count as one home.
    std::fill(bytes.begin() + 7, bytes.end(), uint8_t(0));
    return asio::ip::make_address_v6(bytes).to_string();
}

// A game's connection, plain or encrypted. Whatever reads and writes it is compiled once for both, and for one kind of
// handler: that saves a minute.
class Connection {
public:
    using executor_type = PlainStream::executor_type;
    using Handler = std::function<void(error_code, std::size_t)>;

    Connection(PlainStream stream, Place place) : _plain(std::move(stream)), _place(std::move(place)) {}
    Connection(std::unique_ptr<SealedStream> stream, Place place) : _sealed(std::move(stream)), _place(std::move(place))
    {
    }

    executor_type get_executor() { return Stream().get_executor(); }
    PlainStream& Stream() { return _sealed ? beast::get_lowest_layer(*_sealed) : *_plain; }

    template <class Buffers, class Then> void async_read_some(const Buffers& buffers, Then&& then)
    {
        Read(Few<asio::mutable_buffer>(buffers), Keep(std::forward<Then>(then)));
    }
    template <class Buffers, class Then> void async_write_some(const Buffers& buffers, Then&& then)
    {
        Write(Few<asio::const_buffer>(buffers), Keep(std::forward<Then>(then)));
    }

private:
    template <class Buffer> using Some = std::array<Buffer, 16>;

    // Puts the buffers that aren't empty into an array of one fixed type; places left over have
    // size 0. Whatever exceeds 16 is left out, which a read or write of "some" may do: it reports
    // the smaller size and its caller comes again.
    template <class Buffer, class Buffers> static Some<Buffer> Few(const Buffers& buffers)
    {
        Some<Buffer> few;
        std::size_t count = 0;
        for (auto place = asio::buffer_sequence_begin(buffers); place != asio::buffer_sequence_end(buffers); ++place)
            if (Buffer buffer = *place; buffer.size() > 0 && count < few.size()) few[count++] = buffer;
        return few;
    }
    template <class Then> static Handler Keep(Then&& then)
    {
        // std::function wants something that can be copied, and handlers of Asio and Beast often
        // can only be moved: the shared pointer makes up for it.
        return [kept = std::make_shared<std::decay_t<Then>>(std::forward<Then>(then))](
                   error_code failure, std::size_t size) { (*kept)(failure, size); };
    }
    void Read(const Some<asio::mutable_buffer>& buffers, Handler then)
    {
        _sealed ? _sealed->async_read_some(buffers, std::move(then))
                : _plain->async_read_some(buffers, std::move(then));
    }
    void Write(const Some<asio::const_buffer>& buffers, Handler then)
    {
        _sealed ? _sealed->async_write_some(buffers, std::move(then))
                : _plain->async_write_some(buffers, std::move(then));
    }

    std::optional<PlainStream> _plain;
    std::unique_ptr<SealedStream> _sealed;
    Place _place; // among those of its address
};

// Beast finds this function and the teardowns below by the type of their argument, so they have to
// stay in Connection's namespace under these names.
void beast_close_socket(Connection& connection)
{
    connection.Stream().close();
}

// How a WebSocket ends its connection, after both sides have said goodbye.
void teardown(beast::role_type, Connection& connection, error_code& failure)
{
    connection.Stream().socket().shutdown(Tcp::socket::shutdown_both, failure);
}
template <class Then> void async_teardown(beast::role_type role, Connection& connection, Then&& then)
{
    error_code failure;
    teardown(role, connection, failure);
    asio::post(connection.get_executor(), beast::bind_front_handler(std::forward<Then>(then), failure));
}

class RelayLine;
} // namespace

struct Lines::Port {
    Port(int socket, LinesHost& host)
        : host(host), acceptor(context), time(context), ticks(context), signals(context, SIGINT, SIGTERM)
    {
        sockaddr_storage address{};
        socklen_t size = sizeof address;
        getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
        acceptor.assign(address.ss_family == AF_INET6 ? Tcp::v6() : Tcp::v4(), socket);
    }

    void Accept();
    void Greet(std::shared_ptr<PlainStream> stream);
    void Tick();
    void AnswerTime();

    LinesHost& host;
    // Has to stay before context: when that is destroyed, it drops the handlers that hold the last
    // RelayLines, whose destructors still subtract here.
    std::size_t waitingBytes = 0; // of all lines
    asio::io_context context{1};
    asio::ssl::context tls{asio::ssl::context::tls_server};
    Tcp::acceptor acceptor;
    asio::ip::udp::socket time;
    asio::ip::udp::endpoint asker;
    std::array<char, 128> question;
    asio::steady_timer ticks;
    asio::signal_set signals;
    std::unordered_map<int, std::shared_ptr<RelayLine>> lines;
    int lastLine = 0;
    steady_clock::time_point lastCall = steady_clock::now();
    std::unordered_map<std::string, Place> homes; // that have connections
    const Place longCalls = std::make_shared<int>();
};

namespace {
// One game's WebSocket.
class RelayLine : public std::enable_shared_from_this<RelayLine> {
public:
    RelayLine(Lines::Port& port, Connection stream) : _port(port), _socket(std::move(stream)) {}
    ~RelayLine() { _port.waitingBytes -= _waitingBytes; }

    void Start(const http::request<http::string_body>& request)
    {
        // The WebSocket's own timeouts take over from here; with the limit left by the Caller, the
        // line would be cut off in the middle of a game.
        _socket.next_layer().Stream().expires_never();
        // A quiet line is asked for a sign of life after half the time.
        _socket.set_option(websocket::stream_base::timeout{10s, quietLine, true});
        _socket.read_message_max(longestMessage);
        _socket.write_buffer_bytes(64 << 10); // in pieces of this size; a list of rooms would have hundreds
        _socket.async_accept(request, [self = shared_from_this()](error_code failure) {
            if (failure) return;
            // Only now does the line get a number, so the host hears nothing of a handshake that
            // failed. It is in the map before Opened, which may thus already send to it, and
            // Opened comes before any Received.
            self->_number = ++self->_port.lastLine;
            self->_port.lines[self->_number] = self;
            self->_port.host.Opened(self->_number);
            self->Read();
        });
    }

    void Send(std::string message)
    {
        if (_isClosing) return;
        const std::size_t waiting = _waitingBytes + message.size();
        // Too much waiting closes the line instead of dropping one message. With 200 KiB waiting,
        // another 100 KiB is normally fine, as 300 KiB is below 8 MiB, but not while all lines
        // together have over 256 MiB waiting. The close makes reading fail, and that leads to End.
        if (waiting > (_port.waitingBytes > mostWaitingOfAll ? fewWaiting : mostWaiting))
            return _socket.next_layer().Stream().close();
        _port.waitingBytes += message.size();
        _waitingBytes = waiting;
        _waiting.push_back(std::move(message));
        // A WebSocket takes one write at a time. The message being written stays at the front
        // until it is done, so a size of 1 means that nothing was under way; otherwise Write's
        // handler gets to this one.
        if (_waiting.size() == 1) Write();
    }

    void Close()
    {
        // A second call does nothing. With messages still waiting, the handler in Write says
        // goodbye after the last of them; Send takes no more from now on.
        if (std::exchange(_isClosing, true) || !_waiting.empty()) return;
        SayGoodbye();
    }

private:
    void Read()
    {
        // Not async_read, which ends the program when a line is closed at the wrong moment.
        _socket.async_read_some(
            _buffer.prepare(readAtOnce), [self = shared_from_this()](error_code failure, std::size_t size) {
                if (failure) return self->End();
                self->_buffer.commit(size);
                if (!self->_socket.is_message_done()) return self->Read();
                // After Close, messages are thrown away, but reading has to go on: only a read
                // that fails leads to End and so to Closed.
                if (!self->_isClosing) {
                    auto bytes = self->_buffer.cdata();
                    // The view points into the buffer, which is cleared right after: the host must
                    // copy what it wants to keep.
                    self->_port.host.Received(self->_number, {static_cast<const char*>(bytes.data()), bytes.size()});
                }
                self->_buffer.clear();
                self->Read();
            });
    }

    void Write()
    {
        _socket.text(true);
        _socket.async_write(asio::buffer(_waiting.front()),
                            [self = shared_from_this()](error_code failure, std::size_t) {
                                if (failure) return; // reading fails, too, and ends the line
                                self->_port.waitingBytes -= self->_waiting.front().size();
                                self->_waitingBytes -= self->_waiting.front().size();
                                self->_waiting.pop_front();
                                if (!self->_waiting.empty()) return self->Write();
                                if (self->_isClosing) self->SayGoodbye();
                            });
    }

    void SayGoodbye()
    {
        _socket.async_close(websocket::close_code::normal, [self = shared_from_this()](error_code) {});
    }

    void End()
    {
        // Whoever erases the number tells the host, so Closed comes once. The handler that calls
        // this still holds the line, so erasing it here doesn't destroy it.
        if (_port.lines.erase(_number) == 0) return;
        _isClosing = true;
        _port.lastCall = steady_clock::now();
        _port.host.Closed(_number);
    }

    Lines::Port& _port;
    websocket::stream<Connection, false> _socket;
    beast::flat_buffer _buffer;
    std::deque<std::string> _waiting;
    std::size_t _waitingBytes = 0;
    int _number = 0;
    bool _isClosing = false;
};

// One connection that asks one call after the other.
class Caller : public std::enable_shared_from_this<Caller> {
public:
    Caller(Lines::Port& port, Connection stream, const asio::ip::address& address)
        : _port(port), _stream(std::move(stream)), _address(address)
    {
    }

    void Read()
    {
        // Read comes back here after each answer that keeps the connection, and gives up the place
        // that a long call had. A parser is good for one message only, but the buffer stays: it
        // may already hold the start of the next call.
        _longCall.reset();
        _parser.emplace();
        _parser->body_limit(longestCall);
        _parser->header_limit(longestHeader);
        // Covers the wait, the header and the body together, as nothing sets it again before
        // Answer.
        _stream.Stream().expires_after(quietConnection);
        http::async_read_header(_stream, _buffer, *_parser,
                                [self = shared_from_this()](error_code failure, std::size_t) {
                                    if (!failure) self->CheckLength();
                                });
    }

private:
    static std::string_view View(beast::string_view text) { return {text.data(), text.size()}; }

    void CheckLength()
    {
        // 65,536 bytes are read from anybody; from 65,537 on, the host must know the session and
        // one of the 20 places must be free before the body is read.
        if (_parser->content_length().value_or(0) <= shortCall) {
            _parser->body_limit(shortCall); // also when it doesn't tell its length
            return ReadBody();
        }
        std::string session(View(_parser->get()["X-Zorv-Session"]));
        _port.host.Recognise(std::move(session), [self = shared_from_this()](bool isPlayer) {
            if (isPlayer && TakePlace(self->_port.longCalls, mostLongCalls, self->_longCall)) return self->ReadBody();
            // The body stays unread, and its bytes would be taken for the next call, so the
            // connection can't go on.
            self->_keepsAlive = false;
            self->Answer(isPlayer ? http::status::service_unavailable : http::status::payload_too_large, {});
        });
    }

    void ReadBody()
    {
        http::async_read(_stream, _buffer, *_parser, [self = shared_from_this()](error_code failure, std::size_t) {
            if (!failure) self->Take(self->_parser->release());
        });
    }

    void Take(http::request<http::string_body> request)
    {
        _port.lastCall = steady_clock::now();
        std::string_view target = View(request.target()).substr(0, request.target().find('?'));
        _keepsAlive = request.keep_alive();
        // Browsers name the page that asks: no web site may speak in a player's name.
        if (request.count(http::field::origin)) return Answer(http::status::forbidden, {});
        if (websocket::is_upgrade(request)) {
            if (target != "/relay") return Answer(http::status::not_found, {});
            return std::make_shared<RelayLine>(_port, std::move(_stream))->Start(request);
        }
        if (request.method() != http::verb::post) return Answer(http::status::not_found, {});
        // AskToYield in server/ListeningSocket.cpp asks this when it finds the port taken. If the
        // caller is elsewhere or the host refuses, the target falls through to the test for
        // "/call/" and isn't found.
        if (target == "/yield" && _address.is_loopback() && _port.host.MayYield()) {
            Answer(http::status::ok, {});
            return _port.context.stop();
        }
        constexpr std::string_view calls = "/call/";
        if (!target.starts_with(calls)) return Answer(http::status::not_found, {});
        Call call{std::string(target.substr(calls.size())), std::string(View(request["X-Zorv-Session"])),
                  std::move(request.body()), Home(_address), _address.is_loopback()};
        _port.host.Called(std::move(call), [self = shared_from_this()](std::string text) {
            // The host may answer from any thread, but the stream and _answer belong to that of
            // the lines. The handler holds the Caller until then.
            asio::post(self->_port.context, [self, text = std::move(text)]() mutable {
                self->Answer(text.empty() ? http::status::service_unavailable : http::status::ok, std::move(text));
            });
        });
    }

    void Answer(http::status status, std::string text)
    {
        _answer = {status, 11};
        _answer.set(http::field::content_type, "application/json");
        _answer.keep_alive(_keepsAlive);
        _answer.body() = std::move(text);
        _answer.prepare_payload();
        _stream.Stream().expires_after(30s);
        http::async_write(_stream, _answer, [self = shared_from_this()](error_code failure, std::size_t) {
            if (failure) return;
            if (self->_keepsAlive) return self->Read();
            self->_stream.Stream().socket().shutdown(Tcp::socket::shutdown_send, failure);
        });
    }

    Lines::Port& _port;
    Connection _stream;
    asio::ip::address _address;
    beast::flat_buffer _buffer;
    std::optional<http::request_parser<http::string_body>> _parser;
    http::response<http::string_body> _answer;
    Place _longCall; // while it has one
    bool _keepsAlive = false;
};
} // namespace

void Lines::Port::Accept()
{
    acceptor.async_accept([this](error_code failure, Tcp::socket socket) {
        if (failure == asio::error::operation_aborted) return;
        if (failure) { // most likely there are too many: some will end
            Log::Warning("A connection wasn't accepted: " + failure.message());
            // Without the pause, a lasting lack of descriptors would make this fail again at once,
            // over and over.
            auto pause = std::make_shared<asio::steady_timer>(context, 100ms);
            return pause->async_wait([this, pause](error_code) { Accept(); });
        }
        socket.set_option(Tcp::no_delay(true), failure);
        Greet(std::make_shared<PlainStream>(std::move(socket)));
        Accept();
    });
}

// The first byte tells whether the rest is encrypted.
void Lines::Port::Greet(std::shared_ptr<PlainStream> stream)
{
    error_code failure;
    asio::ip::address address = stream->socket().remote_endpoint(failure).address();
    if (failure) return;
    // A socket for both families gives IPv4 callers as mapped IPv6 addresses. Left so, a caller on
    // this machine wouldn't count as loopback, and Home would put all IPv4 callers together.
    if (address.is_v6() && address.to_v6().is_v4_mapped())
        address = asio::ip::make_address_v4(asio::ip::v4_mapped, address.to_v6());
    Place &home = homes[Home(address)], place;
    if (!home) home = std::make_shared<int>();
    // A connection counts from here on, even before its first byte, as the handlers carry the
    // place along. The 1001st of a home is dropped, and closes as its stream goes.
    if (!TakePlace(home, mostOfOneAddress, place)) return;
    // A wait on the bare socket doesn't heed the stream's own timeouts, so a separate timer closes
    // a connection that stays silent for 10 s.
    auto patience = std::make_shared<asio::steady_timer>(context, 10s);
    patience->async_wait([stream](error_code stopped) {
        if (!stopped) stream->close();
    });
    stream->socket().async_wait(Tcp::socket::wait_read, [this, stream, address, place, patience](error_code failure) {
        patience->cancel();
        uint8_t first = 0;
        // Only peeks: the byte must still be there for the HTTP parser or the handshake. Zero
        // bytes mean that the other side has closed.
        if (failure || recv(stream->socket().native_handle(), &first, 1, MSG_PEEK | MSG_DONTWAIT) != 1) return;
        if (first != tlsGreeting) {
            if (address.is_loopback())
                std::make_shared<Caller>(*this, Connection(std::move(*stream), place), address)->Read();
            return;
        }
        auto sealed =
            std::make_shared<std::unique_ptr<SealedStream>>(std::make_unique<SealedStream>(std::move(*stream), tls));
        beast::get_lowest_layer(**sealed).expires_after(10s);
        (*sealed)->async_handshake(asio::ssl::stream_base::server, [this, sealed, address, place](error_code failure) {
            if (!failure) std::make_shared<Caller>(*this, Connection(std::move(*sealed), place), address)->Read();
        });
    });
}

void Lines::Port::Tick()
{
    ticks.expires_after(100ms);
    ticks.async_wait([this](error_code failure) {
        if (failure) return;
        host.Step();
        // A count of 1 is the map's own copy: nobody of that home is connected any more. Without
        // this the map would grow with each new home.
        std::erase_if(homes, [](const auto& one) { return one.second.use_count() == 1; });
        Tick();
    });
}

void Lines::Port::AnswerTime()
{
    time.async_receive_from(asio::buffer(question), asker, [this](error_code failure, std::size_t size) {
        if (failure == asio::error::operation_aborted) return;
        if (!failure) {
            std::string answer = TimeAnswer({question.data(), size});
            if (!answer.empty()) time.send_to(asio::buffer(answer), asker, 0, failure);
        }
        AnswerTime();
    });
}

Lines::Lines(int socket, const std::string& certificate, const std::string& key, LinesHost& host)
    : _port(std::make_unique<Port>(socket, host))
{
    _port->tls.use_certificate_chain(asio::buffer(certificate));
    _port->tls.use_private_key(asio::buffer(key), asio::ssl::context::pem);
    SSL_CTX_set_min_proto_version(_port->tls.native_handle(), TLS1_2_VERSION);
    Tcp::endpoint place = _port->acceptor.local_endpoint();
    // Another program may have the UDP port. Calls and lines work without it, so that is only a
    // warning.
    try {
        asio::ip::udp::endpoint same(place.address(), place.port());
        _port->time.open(same.protocol());
        _port->time.bind(same);
        _port->AnswerTime();
    } catch (const boost::system::system_error& failure) {
        Log::Warning(std::string("The time isn't told: ") + failure.what());
    }
    _port->signals.async_wait([this](error_code failure, int) {
        if (!failure) Stop();
    });
    _port->Accept();
    _port->Tick();
}

Lines::~Lines() = default;

void Lines::Run()
{
    _port->context.restart();
    while (!_port->context.stopped()) {
        try {
            // An exception from a handler comes out of run() but doesn't stop the context, so the
            // loop calls it again for the handlers that still wait.
            _port->context.run();
        } catch (const std::exception& failure) { // one call or message, never all games
            Log::Error(failure.what());
        }
    }
}

void Lines::Stop()
{
    _port->context.stop();
}

void Lines::Post(std::function<void()> call)
{
    asio::post(_port->context, std::move(call));
}

void Lines::Send(int line, std::string message)
{
    auto place = _port->lines.find(line);
    // A number that is gone is passed over, since the line may have ended already. The copied
    // pointer keeps the line alive for the call, whatever happens to the map.
    if (place != _port->lines.end()) std::shared_ptr(place->second)->Send(std::move(message));
}

void Lines::Close(int line)
{
    auto place = _port->lines.find(line);
    if (place != _port->lines.end()) std::shared_ptr(place->second)->Close();
}

double Lines::IdleSeconds() const
{
    // An open line counts as use, however quiet. After that the time runs from the last call, the
    // end of the last line or the start, whichever is latest.
    if (!_port->lines.empty()) return 0;
    return std::chrono::duration<double>(steady_clock::now() - _port->lastCall).count();
}
