#include "backend/calls/Server.h"
#include "backend/Zorv.h"
#include "backend/ZorvNotification.h"
#include "backend/calls/ServerCache.h"
#include "backend/calls/ServerSession.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "core/settings/CurrentLanguage.h"
#include "core/settings/Settings.h"
#include "core/values/EnumUtil.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include <algorithm>
#include <memory>

namespace {
constexpr const char* loggingOut = "isLoggingOut"; // set until the log-out is answered
constexpr double secondsBetweenStarts = 30;

struct State {
    ServerSession session;
    ServerCache cache;
    int answering = 0;                // callers are hearing how their calls ended: what they start waits its turn
    std::vector<ServerCallInfo> held; // refused because another device is active
    bool isLeft = false;              // to that device, until somebody starts a session here
    double nextStart = 0;             // of a session, after one that found no line; 0 for none
};
std::unique_ptr<State> state;

// New calls of those who hear of a result line up behind those that wait already.
struct Answering {
    Answering() { ++state->answering; }
    ~Answering()
    {
        if (state) --state->answering;
    }
};

// Whoever plays now hears none of its answer, and it isn't sent in their name.
bool IsOfFormerPlayer(const ServerCallInfo& call)
{
    return call.player > 0 && call.player != Zorv::UserID();
}
} // namespace

Event<int> Server::Refused;
Event<> Server::SessionTakenOver;

void Server::Init()
{
    if (state) return;
    state = std::make_unique<State>();
    state->cache.Load();
    const bool isSignedOut = state->cache.ForgetLogout() || CachedPrefs::Get(loggingOut, false);
    if (isSignedOut || !ServerSession::CanSend(Settings::session())) Settings::SetSession("");
    CachedPrefs::Delete(loggingOut);
    DServerApi::SetCarrier(StartAttemptCall);
}

void Server::Close()
{
    DServerApi::SetCarrier({});
    state.reset();
}

bool Server::IsInitialized()
{
    return bool(state);
}

bool Server::IsBusy()
{
    return state && (state->session.IsBusy() || state->cache.pendingCall || state->answering > 0);
}

bool Server::SessionInitRequired()
{
    return !state || state->session.SessionInitRequired();
}

void Server::StartAttemptCall(const DServerApi& operation, Json::Object parameters,
                              ServerCallInfo::delegateResultRecieved onResultsRecieved)
{
    if (!state) return;
    Json body = std::move(parameters);
    body["c"] = Settings::deviceID();
    ServerCallInfo call;
    call.id = operation.id;
    call.data = body.Write();
    call.time = NetworkTime::UtcNow().UnixSeconds();
    call.waitsSince = Clock::Real();
    call.player = Zorv::UserID();
    call.onResultsRecieved = std::move(onResultsRecieved);
    Attempt(std::move(call));
}

void Server::Attempt(ServerCallInfo call)
{
    if (IsBusy()) return state->cache.EnqueueToQueue(std::move(call));
    if (SessionInitRequired() && !call.IsSessionInit()) {
        Fail(std::move(call), FIRST_SESSION_INIT_REQUIRED, true);
        return StartSession();
    }
    if (SessionInitRequired() || !state->cache.HasCachedCalls()) return Send(std::move(call));
    state->cache.pendingCall = std::move(call);
    PushCachedCalls();
}

void Server::Send(ServerCallInfo call)
{
    const bool isLogout = call.id == "SessionLogout";
    if (isLogout) {
        CachedPrefs::Set(loggingOut, true);
        CachedPrefs::Save();
    }
    state->session.Call(call, [call, isLogout](const ServerCallResponseInfo& response) mutable {
        if (isLogout) CachedPrefs::Delete(loggingOut);
        if (call.IsSessionInit() || isLogout) state->isLeft = false;
        if (call.IsSessionInit())
            state->nextStart = response.error == SUCCESS ? 0 : Clock::Real() + secondsBetweenStarts;
        if (response.error == SESSION_INACTIVE && !state->isLeft) {
            state->held.push_back(std::move(call));
            if (!SessionTakenOver.HasListeners())
                AnswerTakenOver(false);
            else if (state->held.size() == 1)
                SessionTakenOver.Raise();
        } else {
            {
                Answering now;
                const bool isOutdated = IsOfFormerPlayer(call);
                isOutdated ? call.InvokeCallback(nullptr, CALL_ERROR_ABORTED)
                           : call.InvokeCallback(response.Payload(), response.error);
                if (!state) return;
                if (response.error != SUCCESS && response.shouldCache && !isOutdated) state->cache.TryAdd(call);
            }
            ActOn(response.error);
            // The answer doesn't know yet what the player did without a line: that is sent first, then asked for.
            if (response.error == SUCCESS && call.IsSessionInit() && state->cache.HasCachedCalls() &&
                Zorv::IsLoggedIn())
                Zorv::RefreshUserInfo({});
        }
        Next();
    });
}

void Server::ActOn(int error)
{
    if (error == REQUIRES_NEW_INIT && !state->cache.HasQueuedCall(*GameData::serverApi().SessionInit())) StartSession();
    if (error == APP_NEEDS_UPDATING || ZorvErrorCodeUtil::IsLogInRequired(error)) Refused.Raise(error);
}

// What was kept is sent first, in tens. Nobody else knows of these calls any more, so they stay until the backend has
// answered.
void Server::PushCachedCalls()
{
    state->session.PushCache(state->cache.GetCachedCalls(MAX_CACHED_CALLS), [](const ServerCallResponseInfo& response) {
        if (!response.shouldCache && response.error != CALL_ERROR_ABORTED) state->cache.ClearCache(MAX_CACHED_CALLS);
        if (response.error == SUCCESS && state->cache.HasCachedCalls()) return PushCachedCalls();
        ServerCallInfo pending = std::move(*state->cache.pendingCall);
        state->cache.pendingCall.reset();
        if (response.error == SUCCESS) {
            const bool tellsOfPlayer = pending.IsSessionInit() || pending.id == "SessionWhoAmI";
            Send(std::move(pending));
            // Whoever made the pushed calls has long heard that they failed: the player's data tell what came of them.
            if (!tellsOfPlayer && Zorv::IsLoggedIn()) Zorv::RefreshUserInfo({});
            return;
        }
        Fail(std::move(pending), response.error, true);
        if (!state) return;
        ActOn(response.error);
        Next();
    });
}

void Server::Fail(ServerCallInfo call, int error, bool isCached)
{
    Answering now;
    isCached &= !IsOfFormerPlayer(call);
    call.InvokeCallback(nullptr, error);
    if (state && isCached) state->cache.TryAdd(call);
}

void Server::Next()
{
    if (state && !IsBusy() && state->cache.HasQueuedCalls()) Attempt(state->cache.DequeueFromQueue());
}

void Server::Step()
{
    if (!state) return;
    state->session.Step();
    if (!SessionInitRequired()) Next();
    // A game that began without a line hears from friends as soon as there is one, also when nothing is pressed.
    if (state && state->nextStart > 0 && Clock::Real() >= state->nextStart && SessionInitRequired() && !IsBusy() &&
        Zorv::IsLoggedIn())
        StartSession();
    // A session may take as long as it likes to begin; who waits for it doesn't.
    if (!state || !state->session.IsStarting()) return;
    for (ServerCallInfo& call : state->cache.TakeWaitingSince(Clock::Real() - Config::serverTimeout))
        if (state) Fail(std::move(call), FIRST_SESSION_INIT_REQUIRED, true);
}

void Server::RestartTimer()
{
    if (state) state->session.RestartTimer();
}

bool Server::IsUnsent(const DServerApi& operation)
{
    return state && (state->cache.HasQueuedCall(operation) || state->cache.HasCachedCall(operation));
}

bool Server::IsAwaited(const DServerApi& operation)
{
    return state && state->cache.HasAwaitedCall(operation);
}

void Server::AbortCurrentCall(std::string_view message)
{
    if (state) state->session.AbortCall(message);
}

void Server::AbortCurrentCall(std::string_view message, std::span<const std::string_view> callIds)
{
    if (state && std::ranges::find(callIds, state->session.CallId()) != callIds.end()) AbortCurrentCall(message);
}

void Server::ClearCacheAndQueue()
{
    if (!state) return;
    state->cache.ClearCache();
    if (state->cache.HasQueuedCall(*GameData::serverApi().SessionLogout())) return;
    // Who waits to see something may ask again, for whoever plays now.
    for (ServerCallInfo& call : state->cache.TakeQueue())
        if (state) Fail(std::move(call), FIRST_SESSION_INIT_REQUIRED, false);
}

void Server::ClearCache()
{
    if (state) state->cache.ClearCache();
}

void Server::ForgetSession()
{
    if (state) state->cache.ForgetLogout();
    Settings::SetSession("");
    if (state && state->session.IsStarting()) state->session.AbortCall("Logged out"); // its answer would sign in again
}

Json::Object Server::InitData()
{
    return {{"o", std::to_string(int(Platform::OS()))},
            {"l", std::string(EnumUtil::ToString(currentLanguage))},
            {"p", ZorvNotification::PushToken()},
            {"v", std::string(GameState::appVersion)}};
}

void Server::StartSession()
{
    GameData::serverApi().SessionInit()->Call(Zorv::OnUserDataReturned, InitData());
}

void Server::AnswerTakenOver(bool takesBack, DServerApi::delegateLoaded then)
{
    if (!state) return;
    auto release = [] {
        for (ServerCallInfo& call : std::exchange(state->held, {}))
            if (state) Fail(std::move(call), SESSION_INACTIVE, false);
        Next();
    };
    state->isLeft = !takesBack;
    if (!takesBack) return release();
    GameData::serverApi().SessionActive()->Call(
        [release, then](const DServerApi&, int error) {
            if (!state) return;
            if (error != SUCCESS && error != SESSION_ACTIVE) return release();
            for (ServerCallInfo& call : std::exchange(state->held, {})) {
                call.waitsSince = Clock::Real();
                Attempt(std::move(call));
            }
            Zorv::RefreshUserInfo(then); // what was bought and won on the other device
        },
        Json::List());
}
