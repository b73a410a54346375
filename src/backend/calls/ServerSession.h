#pragma once
#include "backend/calls/ServerCallInfo.h"
#include "engine/base/HttpRequest.h"
#include <memory>

// How the request that is or was last on its way ended.
struct ServerCallResponseInfo {
    static constexpr std::string_view PUSH_CACHE_CALL_ID = "PushCache";
    std::string callId;
    int error = -1;
    std::string errorMessage;
    Json payloadData;         // null for none
    bool shouldCache = false; // the backend wasn't reached, or is being maintained
    const Json* Payload() const { return payloadData.IsNull() ? nullptr : &payloadData; }
};

// Puts one request at a time on the wire and reads its answer. The session that the backend has given signs each
// request and is the key that enciphers it.
class ServerSession {
public:
    using Done = std::function<void(const ServerCallResponseInfo&)>; // the wire is free again by then

    void Call(const ServerCallInfo& call, Done done);
    void PushCache(const std::vector<ServerCallInfo>& calls, Done done);
    void AbortCall(std::string_view message);
    void Step();         // once a frame: ends what takes too long
    void RestartTimer(); // time in the background doesn't count

    bool IsBusy() const { return bool(_request); }
    bool IsStarting() const { return IsBusy() && _response.callId == "SessionInit"; }
    bool SessionInitRequired() const;
    // Each call carries the session in a header: a damaged one would stop them all.
    static bool CanSend(std::string_view session);
    const std::string& CallId() const { return _response.callId; }

private:
    void Send(std::string_view path, std::string callId, const std::string& body, Done done);
    void Read();
    void ReadResponse(const Json& reply);
    void ReadError(const Json& reply);
    void End();

    std::unique_ptr<HttpRequest> _request;
    ServerCallResponseInfo _response;
    Done _done;
    double _started = 0;      // real seconds
    bool _hasStarted = false; // a session has begun in this run
};
