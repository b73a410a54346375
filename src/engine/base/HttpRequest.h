#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

// One question to a web server, over http or https with checked certificates. Nothing waits for it: ask GetResult once
// a frame, or give Send an answer to call. Destroying it aborts it.
class HttpRequest {
public:
    enum class Result {
        Running,
        Success,
        ConnectionError, // no answer; Error says why
        HttpError,       // the server answered with a status that is no success; Text is its answer
        DataError,       // the answer was broken or too long
    };

    explicit HttpRequest(std::string address);
    HttpRequest(const HttpRequest&) = delete;
    ~HttpRequest();

    // With a body it is a POST, else a GET.
    void SetBody(std::string body, std::string_view contentType = "application/octet-stream");
    // A request with headers or a body goes to the named server alone; only a bare GET follows redirects.
    void SetHeader(std::string_view name, std::string_view value);
    void SetTimeout(double seconds);      // none unless set; the connection itself must stand after 10 s
    void SetSizeLimit(std::size_t bytes); // of the answer; 32 MB unless set
    // Only a server whose public key has this SHA-256 (in hexadecimal digits) is believed, whatever its certificate.
    void SetPinnedKey(std::string_view fingerprint);

    void Send(std::function<void(HttpRequest&)> then = {}); // once
    void Abort();                                           // it stays Running and never answers

    Result GetResult() const { return _result; }
    int Status() const { return _status; } // 200, 404…; 0 without an answer
    const std::string& Text() const { return _text; }
    const std::string& Error() const { return _error; } // "Cannot resolve destination host", "Request timeout"…

private:
    struct Transfer;
    class Transfers;
    void Arrive();

    std::shared_ptr<Transfer> _transfer;
    std::function<void(HttpRequest&)> _then;
    Result _result = Result::Running;
    int _status = 0;
    std::string _text, _error;
};
