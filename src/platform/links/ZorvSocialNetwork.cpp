/*
 * Runs the sign-in at a service and keeps the resulting link in the preferences, where a non-empty
 * ID means linked. Login stores its options and enters SignInAndLink, which is entered again after
 * each client step and picks the next one from the state it finds. Connect sends the credential to
 * the backend, whose reply must have set the ID before OnConnected looks at it. While _isSigningIn
 * is set, replies with user data don't start a second sign-in.
 */
#include "platform/links/ZorvSocialNetwork.h"
#include "core/ZorvErrorCode.h"
#include "core/values/DictionaryUtil.h"
#include "data/DServerApi.h"
#include "data/DTranslation.h"
#include "ui/elements/UICopy.h"
#include <algorithm>

std::string ZorvSocialNetwork::ID() const
{
    return CachedPrefs::Get(_facts.idKey, "");
}

void ZorvSocialNetwork::SetID(const std::string& id)
{
    CachedPrefs::Set(_facts.idKey, id);
}

std::string ZorvSocialNetwork::Name() const
{
    return CachedPrefs::Get(_facts.nameKey, "");
}

void ZorvSocialNetwork::SetName(const std::string& name)
{
    CachedPrefs::Set(_facts.nameKey, name);
    // An empty name is taken for a refused one; the flag has a key of its own for each type.
    CachedPrefs::Set(EnumUtil::ToString(Type()) + "nameCensored", name.empty());
}

bool ZorvSocialNetwork::NameCensoredByServer() const
{
    return CachedPrefs::Get(EnumUtil::ToString(Type()) + "nameCensored", false);
}

std::string ZorvSocialNetwork::LocalisedNetworkName() const
{
    return std::string(UICopy::Row(_facts.nameRow)->copy());
}

void ZorvSocialNetwork::Reset()
{
    SetName("");
    // SetName("") has just set this flag, so it must be cleared afterwards: a reset name isn't a
    // refused one.
    CachedPrefs::Set(EnumUtil::ToString(Type()) + "nameCensored", false);
    SetID("");
}

ZorvSocialNetwork::Answer ZorvSocialNetwork::ErrorUnless(Answer done, int error)
{
    // The client's bool passes through the int of Answer and back: true arrives as 1, is true
    // again and becomes SUCCESS; false becomes the given error.
    return [done = std::move(done), error](bool success) { done(success ? int(SUCCESS) : error); };
}

void ZorvSocialNetwork::Login(Answer callback, bool checkIfExists, bool updateOnly, bool moveIfExists)
{
    _connectCallback = std::move(callback);
    _lastCheckIfExists = checkIfExists;
    _lastUpdateOnly = updateOnly;
    _lastMoveIfExists = moveIfExists;
    _isSigningIn = true;
    SignInAndLink();
}

// Goes on from wherever the client is, step by step.
void ZorvSocialNetwork::SignInAndLink()
{
    // A step that answers SUCCESS must also have made its own question above true, or it is run
    // once more.
    const Answer next = [this](int error) { error == SUCCESS ? SignInAndLink() : OnConnectError(error); };
    if (!IsSupported()) return OnConnectError(_facts.unsupported);
    if (!IsStarted()) return Start(next);
    if (!IsSignedIn()) return SignIn(next);
    if (IsActive()) {
        // Linked already, or just now by Connect. The callback hears of it before OnLinked runs.
        OnConnectError(SUCCESS);
        return OnLinked();
    }
    _lastCheckIfExists ? CheckIfExists() : Connect(_lastUpdateOnly, _lastMoveIfExists);
}

void ZorvSocialNetwork::OnConnectError(int errorCode)
{
    _isSigningIn = false;
    // Flag and callback are cleared before the call, so that the callback may begin a new Login
    // without losing it.
    if (const Answer callback = std::exchange(_connectCallback, nullptr)) callback(errorCode);
}

void ZorvSocialNetwork::CheckIfExists()
{
    GetCredential([this](int failure, Json::Object values) {
        if (failure != SUCCESS) return OnConnectError(failure);
        _facts.existsCall->Call(
            [this](const DServerApi& item, int error) {
                if (ConnectsDespite(error)) return Connect(_lastUpdateOnly, _lastMoveIfExists);
                if (error != SUCCESS) return OnConnectError(error);
                const std::string status = ParseExistsStatus(item.LoadedData());
                if (status == "NO") return Connect(_lastUpdateOnly, _lastMoveIfExists);
                const bool isOthers = status == "SAME" || status == "YES";
                OnConnectError(isOthers ? _facts.wrongAccount : int(CALL_ERROR_INVALID_RESPONSE));
            },
            std::move(values));
    });
}

std::string ZorvSocialNetwork::ParseExistsStatus(const Json* data)
{
    if (!data) return {};
    // Three shapes are read: {"status": "NO"}, {"results": {"status": "NO"}} and {"results": "NO"}
    // give the same "NO".
    if (data->Find("status")) return DictionaryUtil::Get<std::string>(*data, "status");
    const Json& results = (*data)["results"];
    return results.IsObject() ? DictionaryUtil::Get<std::string>(results, "status")
                              : DictionaryUtil::Get<std::string>(*data, "results");
}

void ZorvSocialNetwork::Connect(bool updateOnly, bool moveIfExists)
{
    GetCredential([=, this](int failure, Json::Object values) {
        if (failure != SUCCESS) return OnConnectError(failure);
        // The age goes before the credential and the two flags behind it, as 0 or 1. For Steam the
        // order is age, token, updateOnly, moveIfExists.
        values.emplace(values.begin(), "age", Zorv::Age());
        values.emplace_back("updateOnly", int(updateOnly));
        values.emplace_back("moveIfExists", int(moveIfExists));
        _facts.connectCall->Call(
            [this](const DServerApi& item, int error) {
                // Must come first: OnConnected judges by the ID whether the link is there.
                Zorv::OnUserDataReturned(item, error);
                OnConnected(error);
            },
            std::move(values));
    });
}

// Only the answer to its own call ends a sign-in: with its error, or well if the link is there now.
void ZorvSocialNetwork::OnConnected(int error)
{
    if (!_isSigningIn) return; // given up meanwhile
    if (error == SUCCESS && IsActive()) return SignInAndLink();
    const Answer callback = std::exchange(_connectCallback, nullptr); // which may begin another one
    _isSigningIn = false;
    // Disconnect drops the stored callback, which is why it was taken out above.
    if (!Zorv::IsLoggedIn()) Disconnect({});
    // A success that brought no ID is told as an invalid response.
    if (callback) callback(error == SUCCESS ? int(CALL_ERROR_INVALID_RESPONSE) : error);
}

void ZorvSocialNetwork::Disconnect(Answer callback)
{
    // Gives up a sign-in in progress: its callback is dropped, and OnConnected ignores the answer
    // that is still to come.
    _connectCallback = nullptr;
    _isSigningIn = false;
    // Must be asked before the ID is cleared below. That doesn't wait for the server, so the link
    // is gone here at once, even if the call fails.
    if (IsActive()) {
        _facts.disconnectCall->Call(
            [callback = std::move(callback)](const DServerApi& item, int error) {
                Zorv::OnUserDataReturned(item, error);
                if (callback) callback(error);
            },
            Json::List());
    } else if (callback) {
        callback(SUCCESS);
    }
    SignOut();
    SetID("");
}

// What the backend tells of the player, whoever asked. A link that it knows is signed in again, unless that goes on.
void ZorvSocialNetwork::ParseUserDataResponse(const Json& reply)
{
    std::string id;
    if (const Json* external = reply.Find("external")) {
        if (const Json* entry = DictionaryUtil::GetObject(*external, _facts.replyKey)) {
            id = DictionaryUtil::Get<std::string>(*entry, "ID");
            SetName(DictionaryUtil::Get<std::string>(*entry, "display"));
        }
    } else {
        // The first older key found counts. With "external" in the reply they aren't looked at,
        // even if it has no entry for this link.
        const auto older =
            std::ranges::find_if(_facts.olderKeys, [&](std::string_view key) { return reply.Find(key); });
        if (older != _facts.olderKeys.end()) id = DictionaryUtil::Get<std::string>(reply, *older);
    }
    // Also with an empty ID: a reply that doesn't name this link ends it here.
    SetID(id);
    // As the ID is set, this runs the client's start and sign-in and ends at OnLinked, without a
    // connect call.
    if (IsSupported() && IsActive() && !_isSigningIn) Login({}, false, true, false);
}
