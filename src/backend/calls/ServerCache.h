#pragma once
#include "backend/calls/ServerCallInfo.h"
#include "data/DServerApi.h"
#include <optional>
#include <vector>

// The calls that wait: those that found no network and are sent later, and those that were made while another one was
// on its way. Both lists outlive a restart, except for calls with a secret.
class ServerCache {
public:
    void Load();

    // Keeps a failed call for later, if its operation wants that.
    void TryAdd(const ServerCallInfo& call);
    const std::vector<ServerCallInfo>& CachedCalls() const { return _cachedCalls; }
    bool HasCachedCalls() const { return !_cachedCalls.empty(); }
    bool HasCachedCall(const DServerApi& operation) const;
    std::vector<ServerCallInfo> GetCachedCalls(std::size_t amount) const; // the first ones
    void ClearCache(std::size_t amount);                                  // of the first ones
    void ClearCache() { ClearCache(_cachedCalls.size()); }
    void RemoveFromCache(std::size_t index); // throws std::out_of_range

    void EnqueueToQueue(ServerCallInfo call);
    ServerCallInfo DequeueFromQueue();
    bool HasQueuedCalls() const { return !_queuedCalls.empty(); }
    const ServerCallInfo* GetQueuedCall(const DServerApi& operation) const; // the first one, or none
    bool HasQueuedCall(const DServerApi& operation) const { return GetQueuedCall(operation); }
    bool HasAwaitedCall(const DServerApi& operation) const; // a queued one of this run
    void RemoveQueueCall(const DServerApi& operation);
    std::vector<ServerCallInfo> TakeWaitingSince(double time); // queued at that time or before
    std::vector<ServerCallInfo> TakeQueue();

    // The one that goes out once the cached ones have been sent.
    std::optional<ServerCallInfo> pendingCall;

    bool ForgetLogout(); // says whether a log-out still waited

private:
    using Calls = std::vector<ServerCallInfo>;
    static Calls Read(const std::string& list);
    enum class Change { All, Added }; // only what was added at the end is written then
    static void Write(const std::string& list, const Calls& calls, Change change);
    void WriteCache(Change change = Change::All) const { Write("cache", _cachedCalls, change); }
    void WriteQueue(Change change = Change::All) const { Write("queue", _queuedCalls, change); }

    Calls _cachedCalls, _queuedCalls;
};
