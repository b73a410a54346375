/*
 * Fetches a game's entry from Steam's shop over HTTP. CallAppDetails sends the request, Step looks
 * at it until it no longer runs, and Finish hands the result to the callback. A set _webRequest
 * means that a call is going on, so Step and AbortCall do nothing without one.
 */
#include "platform/services/SteamWebAPI.h"
#include "engine/scene/Object.h"

SteamWebAPI& SteamWebAPI::CreateNew(const std::string& name)
{
    return Object::New(name).Add<SteamWebAPI>();
}

void SteamWebAPI::CallAppDetails(uint32_t appId, AppDetailsDelegate callback, double timeout)
{
    // The refusal comes within this very call, and the running question keeps its id and callback.
    if (_webRequest) return callback(appId, false, {});
    _appDetailsAppId = appId;
    _appDetailsCallback = std::move(callback);
    _webRequest = std::make_shared<HttpRequest>(API_BASE + std::string(API_APPDETAILS) + std::to_string(appId));
    _webRequest->SetTimeout(timeout);
    _webRequest->Send();
}

void SteamWebAPI::AbortCall()
{
    if (_webRequest) Finish({});
}

void SteamWebAPI::Step()
{
    using enum HttpRequest::Result;
    if (!_webRequest || _webRequest->GetResult() == Running) return;
    Finish(_webRequest->GetResult() == Success ? ReadAppDetails(_appDetailsAppId, _webRequest->Text()) : std::nullopt);
}

void SteamWebAPI::Finish(const std::optional<Json>& appData)
{
    // Cleared before the callback runs, which would otherwise still find a call going on.
    _webRequest.reset();
    Self().Destroy();
    std::exchange(_appDetailsCallback, {})(_appDetailsAppId, appData.has_value(), appData.value_or(Json()));
}

std::optional<Json> SteamWebAPI::ReadAppDetails(uint32_t appId, const std::string& answer)
{
    const std::optional<Json> reply = Json::TryRead(answer);
    if (!reply || !reply->IsObject()) return {};
    // The reply is keyed by the id as text: for 440 the entry is reply["440"], and its "data"
    // counts only if "success" is true.
    const Json& entry = (*reply)[std::to_string(appId)];
    if (!entry.IsObject() || !entry["success"].To<bool>().value_or(false) || !entry["data"].IsObject()) return {};
    return entry["data"];
}
