#pragma once
#include "backend/calls/ServerCallInfo.h"
#include "data/DServerApi.h"
#include "engine/base/Event.h"
#include <span>

// The one way to the backend. One call is on its way at a time; those made meanwhile wait. A call that finds no network
// fails and is sent later, if its operation wants that. Without a session a call fails too and has one started.
class Server {
public:
    static constexpr int MAX_CACHED_CALLS = 10; // that are pushed at once

    static void Init();  // takes over the calls of DServerApi, and what waits since the last run
    static void Close(); // nothing is sent any more; every call fails
    static bool IsInitialized();
    static void Step();         // once a frame
    static void RestartTimer(); // of the call on its way: time in the background doesn't count

    static bool IsBusy();
    static bool SessionInitRequired(); // until one has begun in this run
    static void StartAttemptCall(const DServerApi& operation, Json::Object parameters,
                                 ServerCallInfo::delegateResultRecieved onResultsRecieved);
    static bool IsUnsent(const DServerApi& operation);  // a call of it waits, or was kept without a line
    static bool IsAwaited(const DServerApi& operation); // a call of it waits, and somebody for its answer
    static void AbortCurrentCall(std::string_view message);
    static void AbortCurrentCall(std::string_view message, std::span<const std::string_view> callIds); // only these
    static void ClearCacheAndQueue(); // of a player who leaves; a log-out that waits is still sent
    static void ClearCache();
    static void ForgetSession(); // signed out without a network: the old session is never used again

    static Json::Object InitData(); // what starts a session
    static void StartSession();

    // The backend has refused a call with a code that concerns the whole program: an update is needed, somebody has to
    // sign in. The caller hears of it as well.
    static Event<int> Refused;
    // Another device has taken the session over. Whoever listens asks the player, once for all calls that wait for it.
    static Event<> SessionTakenOver;
    // After a no calls fail, without further questions. After a yes the player's data are asked for, and `then` hears
    // it.
    static void AnswerTakenOver(bool takesBack, DServerApi::delegateLoaded then = {});

private:
    static void Attempt(ServerCallInfo call);
    static void Send(ServerCallInfo call);
    static void ActOn(int error); // that concerns the whole program
    static void PushCachedCalls();
    static void Fail(ServerCallInfo call, int error, bool isCached);
    static void Next();
};
