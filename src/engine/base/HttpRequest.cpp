/*
 * Sends web requests with libcurl on a thread of its own and brings their results back to the main
 * thread. Send prepares the curl handle and gives the Transfer to Transfers, whose loop drives it;
 * End posts the finished one to the main thread, where Arrive fills in the result and calls the
 * listener. Request and loop share the Transfer, so it outlives a request that is destroyed early.
 * Body, headers and limits must be set before Send, for afterwards the handle belongs to the loop.
 */
#include "engine/base/HttpRequest.h"
#include "engine/base/Crypto.h"
#include "engine/base/MainThread.h"
#include "engine/base/WebAddress.h"
#include <algorithm>
#include <atomic>
#include <curl/curl.h>
#include <mutex>
#include <stdexcept>
#include <thread>
#include <utility>
#include <vector>

// What the request and the thread of the transfers share. The thread writes to it until it posts its end.
struct HttpRequest::Transfer {
    explicit Transfer(std::string address) : address(std::move(address)), curl(curl_easy_init()) {}
    // Runs on whichever thread lets go last. The loop takes a handle off the multi handle before
    // it drops the transfer, as curl wants that done before the cleanup.
    ~Transfer()
    {
        curl_slist_free_all(headers);
        curl_easy_cleanup(curl);
    }
    Transfer(const Transfer&) = delete;

    std::string address;
    CURL* curl;
    curl_slist* headers = nullptr;
    std::string body, answer;
    std::size_t sent = 0; // of the body
    bool isPost = false;
    bool isPinned = false;
    std::size_t sizeLimit = 32 << 20;
    // Tells an answer over the limit from other write errors, which end with the same curl code.
    bool isTooLong = false;
    CURLcode end = CURLE_OK;
    // Set on the main thread while the loop reads it, hence atomic.
    std::atomic<bool> isAborted = false;
    HttpRequest* request = nullptr; // main thread only; none once it is gone
};

// Runs all transfers on one thread.
class HttpRequest::Transfers {
public:
    static Transfers& Now()
    {
        static Transfers transfers;
        return transfers;
    }

    void Add(std::shared_ptr<Transfer> transfer)
    {
        {
            std::lock_guard lock(_guard);
            _coming.push_back(std::move(transfer));
        }
        Wake();
    }
    // May be called from another thread, unlike most of curl's multi functions. It cuts the poll
    // in Run short; a call that comes just before the poll makes that one return at once, so no
    // wake is lost.
    void Wake() { curl_multi_wakeup(_multi); }

private:
    Transfers() : _multi(curl_multi_init()), _thread([this] { Run(); }) {}
    ~Transfers()
    {
        _isEnding = true;
        Wake();
        _thread.join();
        curl_multi_cleanup(_multi);
    }

    void Run()
    {
        // Begin comes before EndAborted, so a transfer aborted while it was still waiting is taken
        // in and dropped in the same round, before anything is sent.
        while (!_isEnding) {
            Begin();
            EndAborted();
            int running = 0, left = 0;
            curl_multi_perform(_multi, &running);
            // The message is void once its handle is removed; End gets copies of its fields and
            // may therefore remove it.
            while (CURLMsg* message = curl_multi_info_read(_multi, &left))
                if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
            // Sleeps until there is traffic, a wake or a second has passed.
            curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        }
        // Handles must leave before the destructor cleans up the multi handle.
        for (auto& transfer : _running) curl_multi_remove_handle(_multi, transfer->curl);
    }

    void Begin()
    {
        std::vector<std::shared_ptr<Transfer>> coming;
        {
            std::lock_guard lock(_guard);
            // Swapped out so that the lock is not held while curl works, and Add on the main
            // thread hardly waits.
            coming.swap(_coming);
        }
        for (auto& transfer : coming) {
            curl_multi_add_handle(_multi, transfer->curl);
            _running.push_back(std::move(transfer));
        }
    }

    void EndAborted()
    {
        std::erase_if(_running, [this](const auto& transfer) {
            if (transfer->isAborted) curl_multi_remove_handle(_multi, transfer->curl);
            return transfer->isAborted.load();
        });
    }

    void End(CURL* curl, CURLcode end)
    {
        curl_multi_remove_handle(_multi, curl);
        auto place =
            std::find_if(_running.begin(), _running.end(), [curl](const auto& one) { return one->curl == curl; });
        // Taken out before the erase, which would otherwise drop what may be the last reference.
        auto transfer = std::move(*place);
        _running.erase(place);
        transfer->end = end;
        // The request is looked at only when this runs on the main thread: it may be destroyed
        // between the post and the call, and Abort has cleared the pointer then.
        MainThread::Post([transfer = std::move(transfer)] {
            if (transfer->request) transfer->request->Arrive();
        });
    }

    CURLM* _multi;
    std::mutex _guard;
    std::vector<std::shared_ptr<Transfer>> _coming;
    std::vector<std::shared_ptr<Transfer>> _running;
    std::atomic<bool> _isEnding = false;
    std::thread _thread; // last: everything else is there when it begins
};

namespace {
constexpr long mostRedirects = 10;
constexpr long secondsToConnect = 10;
constexpr long quietSeconds = 15, secondsBetweenProbes = 5; // a line that died shows within a minute

std::string Explain(CURLcode end)
{
    switch (end) {
    case CURLE_COULDNT_RESOLVE_HOST:
        return "Cannot resolve destination host";
    case CURLE_OPERATION_TIMEDOUT:
        return "Request timeout";
    case CURLE_COULDNT_CONNECT:
        return "Cannot connect to destination host";
    case CURLE_SSL_PINNEDPUBKEYNOTMATCH:
        return "The server has another key";
    default:
        return curl_easy_strerror(end);
    }
}

// Failures that become a DataError. The write error is here because the size limit ends a transfer
// that way.
bool IsBrokenData(CURLcode end)
{
    return end == CURLE_WRITE_ERROR || end == CURLE_BAD_CONTENT_ENCODING || end == CURLE_PARTIAL_FILE ||
           end == CURLE_WEIRD_SERVER_REPLY || end == CURLE_TOO_MANY_REDIRECTS;
}
} // namespace

HttpRequest::HttpRequest(std::string address) : _transfer(std::make_shared<Transfer>(std::move(address)))
{
    _transfer->request = this;
}

HttpRequest::~HttpRequest()
{
    Abort();
}

void HttpRequest::SetBody(std::string body, std::string_view contentType)
{
    _transfer->body = std::move(body);
    _transfer->isPost = true;
    SetHeader("Content-Type", contentType);
    _transfer->headers =
        curl_slist_append(_transfer->headers, "Expect:"); // or curl would wait a second for leave to send a long one
}

void HttpRequest::SetHeader(std::string_view name, std::string_view value)
{
    std::string line = std::string(name) + (value.empty() ? ";" : ": " + std::string(value)); // ";" sends it empty
    // A line break inside a value would end this header and begin another.
    if (line.find_first_of("\r\n") != line.npos) throw std::invalid_argument("a header is one line");
    _transfer->headers = curl_slist_append(_transfer->headers, line.c_str());
}

void HttpRequest::SetTimeout(double seconds)
{
    // To curl 0 means no limit, so 0.0004 s, cut to 0 ms, becomes 1 ms.
    curl_easy_setopt(_transfer->curl, CURLOPT_TIMEOUT_MS, std::max(1L, long(seconds * 1000)));
}

void HttpRequest::SetSizeLimit(std::size_t bytes)
{
    _transfer->sizeLimit = bytes;
}

void HttpRequest::SetPinnedKey(std::string_view fingerprint)
{
    // Where FromHex gives nothing, the six bytes of "no key" stand in. No SHA-256 has that length,
    // so the connection fails instead of going on without a pin.
    std::string pin = "sha256//" + Crypto::ToBase64(Crypto::FromHex(fingerprint).value_or("no key"));
    curl_easy_setopt(_transfer->curl, CURLOPT_PINNEDPUBLICKEY, pin.c_str());
    // The pin decides in place of the certificate's issuer and name, so a self-signed certificate
    // will do.
    curl_easy_setopt(_transfer->curl, CURLOPT_SSL_VERIFYPEER, 0L);
    curl_easy_setopt(_transfer->curl, CURLOPT_SSL_VERIFYHOST, 0L);
    _transfer->isPinned = true;
}

void HttpRequest::Send(std::function<void(HttpRequest&)> then)
{
    _then = std::move(then);
    CURL* curl = _transfer->curl;
    // curl_easy_setopt takes its value untyped and reads a long for numeric options: pass 1L or a
    // long constant, never a plain int.
    auto set = [curl](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };
    set(CURLOPT_URL, _transfer->address.c_str());
    // Plain http shows no key to compare, so a pinned request is held to https.
    const char* protocols = _transfer->isPinned ? "https" : "http,https";
    set(CURLOPT_PROTOCOLS_STR, protocols);
    set(CURLOPT_REDIR_PROTOCOLS_STR, protocols);
    set(CURLOPT_CONNECTTIMEOUT, secondsToConnect);
    set(CURLOPT_TCP_KEEPALIVE, 1L);
    set(CURLOPT_TCP_KEEPIDLE, quietSeconds);
    set(CURLOPT_TCP_KEEPINTVL, secondsBetweenProbes);
    set(CURLOPT_FOLLOWLOCATION, _transfer->headers ? 0L : 1L);
    set(CURLOPT_MAXREDIRS, mostRedirects);
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L); // a name that nobody resolves must not hold up the program's end
    if (WebAddress(_transfer->address).IsOnThisMachine()) set(CURLOPT_PROXY, "");

    set(CURLOPT_HTTPHEADER, _transfer->headers);
    // Handed over piece by piece: a body that curl holds itself is sent once more, unasked, when a line dies before the
    // answer, and what it asks for may be done twice.
    if (_transfer->isPost) {
        set(CURLOPT_POST, 1L);
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(_transfer->body.size()));
        set(CURLOPT_READDATA, _transfer.get());
        set(
            CURLOPT_READFUNCTION, +[](char* part, std::size_t, std::size_t room, Transfer* transfer) -> std::size_t {
                // Continues where the last piece ended. Once all is sent copy gives 0, which tells
                // curl that the body is over.
                const std::size_t size = transfer->body.copy(part, room, transfer->sent);
                transfer->sent += size;
                return size;
            });
    }
    set(CURLOPT_WRITEDATA, _transfer.get());
    set(
        CURLOPT_WRITEFUNCTION, +[](char* data, std::size_t, std::size_t size, Transfer* transfer) -> std::size_t {
            // Checked before appending, so the answer never grows beyond the limit. Returning 0
            // for a piece that isn't empty makes curl stop with a write error.
            transfer->isTooLong = transfer->answer.size() + size > transfer->sizeLimit;
            if (transfer->isTooLong) return 0;
            transfer->answer.append(data, size);
            return size;
        });
    Transfers::Now().Add(_transfer);
}

void HttpRequest::Abort()
{
    _then = nullptr;
    if (!_transfer) return;
    _transfer->request = nullptr;
    // Only the first abort wakes the loop. An end already posted finds no request and calls
    // nobody.
    if (!_transfer->isAborted.exchange(true)) Transfers::Now().Wake();
}

// Runs on the main thread after the loop has let go of the transfer, so its fields are read
// without a lock. A failed transfer can still have a status, but its partial answer is not handed
// on.
void HttpRequest::Arrive()
{
    Transfer& transfer = *_transfer;
    long status = 0;
    curl_easy_getinfo(transfer.curl, CURLINFO_RESPONSE_CODE, &status);
    _status = int(status);
    if (transfer.end == CURLE_OK) {
        _text = std::move(transfer.answer);
        _result = status >= 200 && status < 300 ? Result::Success : Result::HttpError;
        if (_result == Result::HttpError) _error = "HTTP status " + std::to_string(status);
    } else {
        _result = IsBrokenData(transfer.end) ? Result::DataError : Result::ConnectionError;
        _error = transfer.isTooLong ? "The answer is too long" : Explain(transfer.end);
    }
    transfer.request = nullptr;
    // Moved to a local first: if the listener destroys the request, the function that is running
    // must not die with it. Nothing may touch the request after this call.
    if (auto then = std::exchange(_then, nullptr)) then(*this); // which may destroy this request
}
