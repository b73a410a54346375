/*
 * Keeps two lists of backend calls, cached and queued, in memory and mirrors each into
 * CachedPrefs. Load replaces both lists with what was stored, so it has to run before calls are
 * added. After that the members that change a list do so in memory first and then pass the whole
 * of it to Write, which works out what has to be stored. Calls with a secret stay in memory but
 * are skipped on writing, so a stored list can be shorter than its vector.
 */
#include "backend/calls/ServerCache.h"
#include "core/settings/CachedPrefs.h"
#include "data/GameData.h"
#include <algorithm>
#include <array>
#include <fmt/format.h>

// What the player wears otherwise after this call, or nothing. A new colour doesn't take back a new face.
static std::string LookOf(const ServerCallInfo& call)
{
    // Shares its look with a ProfileSetCustomisation whose type is "avatar", so in TryAdd the
    // later of the two replaces the earlier.
    if (call.id == "ProfileSetAvatarConnection") return "avatar";
    if (call.id != "ProfileSetCustomisation") return {};
    // A body that can't be read, or one without a type, ends as an empty text, and TryAdd then
    // keeps nothing.
    return Json::TryRead(call.data).value_or(Json())["type"].To<std::string>().value_or("");
}

bool ServerCallInfo::HasSecret() const
{
    static constexpr std::array<std::string_view, 4> others = {"ProfileSetEmail", "ProfileSetPassword",
                                                               "ProfileResetPassword", "SessionNewUser"};
    // SessionLogout and SessionInit have neither ending, so they don't count as secret and may be
    // stored.
    const bool isSignIn = id.starts_with("Session") && (id.ends_with("Login") || id.ends_with("Exists"));
    return isSignIn || std::ranges::find(others, id) != others.end();
}

void ServerCallInfo::InvokeCallback(const Json* payload, int error)
{
    // The member is emptied before the callback runs, so a second invocation, even one from inside
    // the callback, finds nothing to call.
    if (auto callback = std::exchange(onResultsRecieved, {})) callback(payload, error);
}

void ServerCache::Load()
{
    _queuedCalls = Read("queue");
    // A session start left over from an earlier run is dropped. The list is written again
    // afterwards, or the dropped call would be back at the next start.
    std::erase_if(_queuedCalls, [](const ServerCallInfo& call) { return call.IsSessionInit(); });
    WriteQueue();
    _cachedCalls = Read("cache");
    // A call whose id isn't in the operation table is dropped too.
    std::erase_if(_cachedCalls, [](const ServerCallInfo& call) { return !GameData::serverApi().Item(call.id); });
    WriteCache();
}

ServerCache::Calls ServerCache::Read(const std::string& list)
{
    Calls calls;
    const int count = CachedPrefs::Get(list + "_callsCount", 0);
    for (int i = 0; i < count; ++i) {
        // Each field has its own key: the id of the first cached call is under "cache_call_ID_0".
        auto key = [&](std::string_view what) { return fmt::format("{}_call_{}_{}", list, what, i); };
        ServerCallInfo& call = calls.emplace_back();
        call.id = CachedPrefs::Get(key("ID"), "");
        call.data = CachedPrefs::Get(key("data"), "");
        call.time = CachedPrefs::Get(key("time"), int64_t(0));
        // The new call already holds the current versions, which stay if none were stored.
        // waitsSince, player and the callback aren't stored at all, so a call that was read has 0,
        // 0 and no callback.
        call.serverVersion = CachedPrefs::Get(key("api"), call.serverVersion);
        call.appVersion = CachedPrefs::Get(key("version"), call.appVersion);
    }
    return calls;
}

// A long match without a line leaves hundreds of calls: not all are enciphered anew with each.
void ServerCache::Write(const std::string& list, const Calls& calls, Change change)
{
    auto key = [&](std::string_view what, int i) { return fmt::format("{}_call_{}_{}", list, what, i); };
    const int before = CachedPrefs::Get(list + "_callsCount", 0);
    int count = 0;
    for (const ServerCallInfo& call : calls) {
        if (call.HasSecret()) continue;
        // Counts stored calls only, so the indices have no gaps where a secret call was skipped.
        const int i = count++;
        // With 3 calls stored and one added, indices 0 to 2 are passed over and only 3 is written.
        // This holds only while the earlier calls haven't changed or moved.
        if (change == Change::Added && i < before) continue;
        CachedPrefs::Set(key("ID", i), call.id);
        CachedPrefs::Set(key("data", i), call.data);
        CachedPrefs::Set(key("time", i), call.time);
        CachedPrefs::Set(key("api", i), call.serverVersion);
        CachedPrefs::Set(key("version", i), call.appVersion);
    }
    // Clears what a longer list left behind: if 5 were stored and 3 remain, the keys of 3 and 4
    // go.
    for (int i = count; i < before; ++i)
        for (const char* what : {"ID", "data", "time", "api", "version"}) CachedPrefs::Delete(key(what, i));
    CachedPrefs::Set(list + "_callsCount", count);
}

void ServerCache::TryAdd(const ServerCallInfo& call)
{
    const DServerApi* operation = GameData::serverApi().Item(call.id);
    if (!operation || operation->cacheOffline == DServerApi::eCacheOffline::Never) return;
    std::size_t replaced = 0;
    // Only the newest call of such an operation matters, so the earlier ones go and this one joins
    // at the end.
    if (operation->cacheOffline == DServerApi::eCacheOffline::Latest)
        replaced = std::erase_if(_cachedCalls, [&](const ServerCallInfo& one) { return one.id == call.id; });
    if (operation->cacheOffline == DServerApi::eCacheOffline::Special) {
        const std::string look = LookOf(call);
        if (look.empty()) return;
        replaced = std::erase_if(_cachedCalls, [&](const ServerCallInfo& one) { return LookOf(one) == look; });
    }
    _cachedCalls.push_back(call);
    _cachedCalls.back().onResultsRecieved = {}; // its caller has heard that it failed
    // Erasing moves the later calls to other indices, so then all are written; otherwise the new
    // one is enough.
    WriteCache(replaced ? Change::All : Change::Added);
}

bool ServerCache::HasCachedCall(const DServerApi& operation) const
{
    return std::ranges::find(_cachedCalls, operation.id, &ServerCallInfo::id) != _cachedCalls.end();
}

std::vector<ServerCallInfo> ServerCache::GetCachedCalls(std::size_t amount) const
{
    // An amount beyond the size gives the whole list. These are copies, callbacks included.
    return {_cachedCalls.begin(), _cachedCalls.begin() + std::ptrdiff_t(std::min(amount, _cachedCalls.size()))};
}

void ServerCache::ClearCache(std::size_t amount)
{
    // Removes the same calls that GetCachedCalls gives for this amount, provided the list hasn't
    // changed in between.
    _cachedCalls.erase(_cachedCalls.begin(),
                       _cachedCalls.begin() + std::ptrdiff_t(std::min(amount, _cachedCalls.size())));
    WriteCache();
}

void ServerCache::RemoveFromCache(std::size_t index)
{
    if (index >= _cachedCalls.size())
        throw std::out_of_range(fmt::format("Cannot remove cache call with index: {}", index));
    _cachedCalls.erase(_cachedCalls.begin() + std::ptrdiff_t(index));
    WriteCache();
}

void ServerCache::EnqueueToQueue(ServerCallInfo call)
{
    _queuedCalls.push_back(std::move(call));
    WriteQueue(Change::Added);
}

ServerCallInfo ServerCache::DequeueFromQueue()
{
    // The queue must not be empty here; ask HasQueuedCalls first.
    ServerCallInfo call = std::move(_queuedCalls.front());
    _queuedCalls.erase(_queuedCalls.begin());
    WriteQueue();
    return call;
}

const ServerCallInfo* ServerCache::GetQueuedCall(const DServerApi& operation) const
{
    const auto found = std::ranges::find(_queuedCalls, operation.id, &ServerCallInfo::id);
    // Points into the queue, so it holds only until the queue changes.
    return found == _queuedCalls.end() ? nullptr : &*found;
}

bool ServerCache::HasAwaitedCall(const DServerApi& operation) const
{
    // Calls read by Load have no callback, so they don't count as awaited.
    return std::ranges::any_of(
        _queuedCalls, [&](const ServerCallInfo& call) { return call.id == operation.id && call.onResultsRecieved; });
}

void ServerCache::RemoveQueueCall(const DServerApi& operation)
{
    // The callbacks are dropped without being invoked.
    std::erase_if(_queuedCalls, [&](const ServerCallInfo& call) { return call.id == operation.id; });
    WriteQueue();
}

std::vector<ServerCallInfo> ServerCache::TakeWaitingSince(double time)
{
    Calls taken, kept;
    // Both parts keep their order. For a time of 10, calls waiting since 8 and 10 are taken and
    // one since 12 is kept; a session start is always kept.
    for (ServerCallInfo& call : _queuedCalls)
        (call.waitsSince <= time && !call.IsSessionInit() ? taken : kept).push_back(std::move(call));
    // Needed even if nothing was taken, because the loop has moved every call out of the queue.
    _queuedCalls = std::move(kept);
    if (!taken.empty()) WriteQueue();
    return taken;
}

std::vector<ServerCallInfo> ServerCache::TakeQueue()
{
    Calls taken = std::exchange(_queuedCalls, {});
    WriteQueue();
    return taken;
}

bool ServerCache::ForgetLogout()
{
    auto isLogout = [](const ServerCallInfo& call) { return call.id == "SessionLogout"; };
    // The sum evaluates both sides, so a log-out is removed from both lists.
    const std::size_t count = std::erase_if(_queuedCalls, isLogout) + std::erase_if(_cachedCalls, isLogout);
    if (count == 0) return false;
    WriteQueue();
    WriteCache();
    return true;
}
