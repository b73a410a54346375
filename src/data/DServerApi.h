#pragma once
#include "core/ZorvErrorCode.h"
#include "engine/base/Json.h"
#include <functional>
#include <span>
#include <string_view>
#include <vector>

// A call to the backend: its keys, and what becomes of it without a network. It also keeps the last reply, until the
// next one arrives; reading what isn't there answers a default and leaves a line in the crash reporter's log.
class DServerApi {
public:
    enum class eCacheOffline {
        Always = 0,  // kept and sent later
        Never = 1,   // fails
        Special = 2, // kept in place of the earlier call about the same look
        Latest = 3,  // kept in place of earlier ones of its kind
    };
    using Texts = std::span<const std::string_view>;
    using delegateLoaded = std::function<void(const DServerApi& item, int error)>;

    std::string_view id;
    Texts paramters;         // always sent, in this order
    Texts optionalParamters; // sent after them
    eCacheOffline cacheOffline;

    // Values are named by their place; a wrong number of them sends nothing. There is one place for a callback: who
    // calls again before the answer has come takes it over.
    void Call(delegateLoaded onLoaded, Json::List values) const;
    void Call(delegateLoaded onLoaded, Json::Object parameters) const; // named by the caller
    void Call(Json::Object parameters) const;                          // nobody wants the answer
    // As Call, for what a player waits to see. In a game that began without a line the first call fails and only
    // starts the session, so this one asks once more.
    template <class Values> void Ask(delegateLoaded onLoaded, Values values) const;
    void HearNext(delegateLoaded onLoaded) const; // the answer to a call that was made already and still waits
    void OnServerLoaded(const Json* value, int error) const; // from whoever carries the calls

    bool isOk() const; // the reply's "status" says so
    bool ContainsKey(std::string_view key) const;
    const Json& GetItem(std::string_view key) const;             // null when it is missing
    template <class T> T GetItem(std::string_view key) const;    // bool, double, int64_t or std::string; no conversion
    template <class T> bool HasItem(std::string_view key) const; // says nothing in the log
    Json::List GetList(std::string_view key) const;              // of one, when it is no list
    bool IsSentLater(int error) const;                           // a call that failed with this one is kept
    const Json* LoadedData() const { return _hasLoaded ? &_loaded : nullptr; } // none after a failure
    std::vector<std::string> Keys() const;
    std::string GetLoadedDataString() const { return _loaded.Write(); }

    // Who brings calls to the backend and their results back. Without anybody, each fails as if there were no network.
    using Result = std::function<void(const Json* payload, int error)>;
    using Carrier = std::function<void(const DServerApi&, Json::Object, Result)>;
    static void SetCarrier(Carrier carrier);

private:
    static void Log(std::string_view text);
    void Start(Json::Object parameters, Result result) const;
    void LogMissing(std::string_view key) const;
    void LogKind(std::string_view key, std::string_view expected) const;

    mutable delegateLoaded _onLoaded;
    mutable Json _loaded;
    mutable bool _hasLoaded = false;
};

template <class Values> void DServerApi::Ask(delegateLoaded onLoaded, Values values) const
{
    const auto hear = [onLoaded = std::move(onLoaded), values](const DServerApi& item, int error) {
        error == FIRST_SESSION_INIT_REQUIRED ? item.Call(onLoaded, values) : onLoaded(item, error);
    };
    Call(hear, std::move(values));
}

template <class T> T DServerApi::GetItem(std::string_view key) const
{
    if (!ContainsKey(key)) return LogMissing(key), T();
    if (const T* value = _loaded[key].As<T>()) return *value;
    return LogKind(key, std::is_same_v<T, bool>      ? "Boolean"
                        : std::is_same_v<T, double>  ? "Double"
                        : std::is_same_v<T, int64_t> ? "Int64"
                                                     : "String"),
           T();
}

template <class T> bool DServerApi::HasItem(std::string_view key) const
{
    return ContainsKey(key) && _loaded[key].As<T>();
}
