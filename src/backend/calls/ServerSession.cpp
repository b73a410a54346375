/*
 * Sends one request at a time and turns what comes back into a ServerCallResponseInfo. Call and
 * PushCache prepare the body and hand it to Send; the answer then goes through Read and either
 * ReadResponse or ReadError to End, which tells the caller. Step and AbortCall reach End without
 * an answer. _response is reset by Send and filled on the way, while _request is set for as long
 * as the wire is busy.
 */
#include "backend/calls/ServerSession.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "core/device/ToolsWWW.h"
#include "core/settings/Des56Bit.h"
#include "core/settings/Settings.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include "engine/base/WebAddress.h"
#include "network/LocalServer.h"
#include <algorithm>
#include <fmt/format.h>
#include <utility>

void ServerSession::Call(const ServerCallInfo& call, Done done)
{
    Send(call.id, call.id, call.data, std::move(done));
}

// Each pushed call is enciphered by itself, and all of them together once more.
void ServerSession::PushCache(const std::vector<ServerCallInfo>& calls, Done done)
{
    // Time and versions are those of each call and not of this moment, since a cached call may
    // stem from an earlier run.
    Json::List list;
    for (const ServerCallInfo& call : calls)
        list.push_back(Json::Object{{"name", call.id},
                                    {"timestamp", call.time},
                                    {"data", Des56Bit::Encrypt(call.data, Settings::session())},
                                    {"version", call.serverVersion},
                                    {"appVersion", call.appVersion}});
    const Json body = Json::Object{{"data", std::move(list)}, {"c", Settings::deviceID()}};
    // Only the path differs in the editor; the response carries the same call id in both cases.
    Send(Platform::isEditor() ? "pushCache?NoCache" : "pushCache",
         std::string(ServerCallResponseInfo::PUSH_CACHE_CALL_ID), body.Write(), std::move(done));
}

void ServerSession::Send(std::string_view path, std::string callId, const std::string& body, Done done)
{
    // Thrown before anything is changed, so the call under way goes on undisturbed.
    if (IsBusy()) throw std::logic_error("Server session must be idle to make a server call");
    // Nothing of the last call may remain: ReadResponse leaves the error as it is set here when
    // all goes well.
    _response = {};
    _response.callId = std::move(callId);
    _done = std::move(done);
    _started = Clock::Real();
    // The session is read once, so the header and the key for the body can't differ.
    const std::string session = Settings::session(), address = Config::ServerUrl() + std::string(path);
    // What is sent tells who signs in, so nobody on the way may read it.
    const WebAddress server(address);
    const bool isSafe = server.isEncrypted || server.IsOnThisMachine();
    if (!isSafe) Log::Error("The server at " + server.host + " can only be called with https");
    LocalServer::Start();
    // An unsafe address is withheld from the request, so neither session nor body goes to that
    // server.
    _request = std::make_unique<HttpRequest>(isSafe ? address : "");
    if (!Config::serverKey().empty()) _request->SetPinnedKey(Config::serverKey());
    _request->SetHeader("X-Zorv-Version", std::to_string(Config::serverVersion));
    _request->SetHeader("X-Zorv-Session", session);
    _request->SetBody(Des56Bit::Encrypt(body, session), "application/x-www-form-urlencoded");
    // Read takes the answer from _request, which is the same request as the parameter.
    _request->Send([this](HttpRequest&) { Read(); });
}

bool ServerSession::CanSend(std::string_view session)
{
    constexpr std::size_t longest = 200;
    // Printable ASCII only, 32 to 126: a line break would end the header early. An empty text
    // passes, and once it is set SessionInitRequired asks for a new start.
    const auto isPlain = [](char letter) { return letter >= ' ' && letter < 127; };
    return session.size() <= longest && std::ranges::all_of(session, isPlain);
}

bool ServerSession::SessionInitRequired() const
{
    // A session stored by an earlier run isn't enough: each run needs its own SessionInit to
    // succeed, and another one if the session is emptied later.
    return !_hasStarted || Settings::session().empty();
}

void ServerSession::RestartTimer()
{
    _started = Clock::Real();
}

void ServerSession::Step()
{
    // A SessionInit is exempt from this limit, however long it takes.
    if (!IsBusy() || IsStarting() || Clock::Real() - _started < Config::serverTimeout) return;
    // Has to be set before AbortCall, because End passes _response on. A call aborted from
    // elsewhere isn't marked for the cache.
    _response.shouldCache = true; // the line may have died: then nobody has heard it
    AbortCall("Timed Out");
}

void ServerSession::AbortCall(std::string_view message)
{
    // Without a request there is no caller left to tell, so a late abort does nothing.
    if (!IsBusy()) return;
    _response.error = CALL_ERROR_ABORTED;
    _response.errorMessage = fmt::format("Aborting Call: {} | Message: {}", _response.callId, message);
    End();
}

void ServerSession::Read()
{
    if (ToolsWWW::IsError(*_request)) {
        const std::string text = ToolsWWW::Error(*_request);
        auto says = [&](std::string_view words) { return text.find(words) != text.npos; };
        static bool isTold = false; // once is enough: calls go on all the time
        if (says("another key") && !std::exchange(isTold, true))
            Log::Error("The server has another key than its address says; whoever runs it knows the new address");
        // Only the wording tells these cases apart, so it has to match what ToolsWWW::Error
        // returns. A failed host lookup is tested before a timeout, and whatever fits neither is
        // NOTSURE.
        _response.error = says("resolve destination host") || says("resolve host") ? CALL_ERROR_NORESPONSE
                          : says("timeout")                                        ? CALL_ERROR_TIMEOUT
                                                                                   : CALL_ERROR_NOTSURE;
        _response.errorMessage = text;
        _response.shouldCache = true;
        return End();
    }
    const std::optional<Json> reply = Json::TryRead(_request->Text());
    // Something did answer here, so unlike after a failed request the call isn't marked for the
    // cache.
    if (!reply || !reply->IsObject()) {
        _response.error = CALL_ERROR_DESERIALISATION_FAILURE;
        _response.errorMessage = _request->Text();
        return End();
    }
    // A new session holds at once, also for this very reply.
    if (const Json* session = (*reply)["s"].Find("s"))
        if (auto text = session->To<std::string>(); text && CanSend(*text)) Settings::SetSession(*text);
    // The mere presence of "error" decides: a payload beside it isn't read.
    if (reply->Find("error"))
        ReadError(*reply);
    else
        ReadResponse(*reply);
    End();
}

void ServerSession::ReadResponse(const Json& reply)
{
    // A reply without an error shows that the maintenance is over, even if its payload turns out
    // to be unreadable.
    Settings::SetIsMaintenanceMode(false);
    // A reply without "p" is a success without payload.
    if (const Json* payload = reply.Find("p")) {
        const std::string* enciphered = payload->As<std::string>();
        std::string text;
        try {
            if (enciphered) text = Des56Bit::Decrypt(*enciphered, Settings::session());
        } catch (const std::exception&) { // no Base64
        }
        // Three cases end here: the payload is no text, it can't be deciphered, or it deciphers to
        // nothing.
        if (text.empty()) {
            _response.error = CALL_ERROR_INVALID_PAYLOAD;
            _response.errorMessage = "JSON: " + _request->Text();
            return;
        }
        try {
            Json read = Json::Read(text);
            // Valid JSON that is no object, such as a list, is dropped, and the call still
            // succeeds without payload.
            if (read.IsObject()) _response.payloadData = std::move(read);
        } catch (const JsonError& failure) {
            _response.error = CALL_ERROR_DESERIALISATION_FAILURE;
            _response.errorMessage = fmt::format("Exception: {} | Json: {}", failure.what(), text);
            return;
        }
    }
    // The failures above return early, so a SessionInit with a broken payload doesn't count as a
    // start.
    if (_response.callId == "SessionInit") _hasStarted = true;
}

void ServerSession::ReadError(const Json& reply)
{
    // An error that can't be read as a 16-bit number becomes a deserialisation failure.
    _response.error = reply["error"].To<int16_t>().value_or(CALL_ERROR_DESERIALISATION_FAILURE);
    _response.errorMessage = reply["message"].To<std::string>().value_or("") + " | JSON: " + _request->Text();
    // With other errors the backend has given its verdict, so the call isn't marked for the cache.
    if (_response.error != SERVER_UNDER_MAINTENANCE) return;
    Settings::SetIsMaintenanceMode(true);
    const std::string* seconds = reply["extra"].As<std::string>();
    // The duration is expected as text; if it is missing, of another type or unreadable, it
    // becomes -1.
    Settings::SetMaintenanceDuration(seconds ? NumberText::ReadInteger(*seconds).value_or(-1) : -1);
    _response.shouldCache = true;
}

// The answer may lead to the next call, so everything is put back before anybody hears of it.
void ServerSession::End()
{
    if (_response.error != SUCCESS)
        Telemetry::Get().SendEvent(
            ZorvErrorCodeUtil::IsAppThrown(_response.error) ? "KivoCallError" : "ServerCallError",
            {{"ID", _response.callId}, {"Error", ZorvErrorCodeUtil::AsIntString(_response.error)}});
    // Moving the request out makes IsBusy false, so the callback may send the next call, while the
    // old request lives until this method returns. The response is copied and _done emptied for
    // the same reason: a new Send overwrites both.
    const std::unique_ptr<HttpRequest> ended = std::move(_request);
    const ServerCallResponseInfo response = _response;
    if (Done done = std::exchange(_done, {})) done(response);
}
