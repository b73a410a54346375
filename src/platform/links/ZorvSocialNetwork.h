#pragma once
#include "backend/Zorv.h"
#include "engine/base/Json.h"

// The player's account at another service, linked to that of the game: a way to sign in, and a name to be shown. The
// backend knows the link; the service's own client brings what proves it.
class ZorvSocialNetwork {
public:
    using Answer = std::function<void(int error)>; // comes once

    // What is fixed about a link.
    struct Facts {
        Zorv::SocialNetworkID type;
        std::string_view idKey, nameKey;         // of the preferences
        std::string_view replyKey;               // below "external" in what the backend tells of the player
        std::vector<std::string_view> olderKeys; // of backends without "external"
        std::string_view nameRow;                // "Steam name"
        const DServerApi *existsCall, *connectCall, *disconnectCall;
        int unsupported, wrongAccount; // errors
    };
    explicit ZorvSocialNetwork(Facts facts) : _facts(std::move(facts)) {}
    virtual ~ZorvSocialNetwork() = default;

    Zorv::SocialNetworkID Type() const { return _facts.type; }
    int WrongAccountError() const { return _facts.wrongAccount; } // the player there has another account here
    virtual bool IsSupported() const = 0;                         // by this build
    std::string ID() const;                                       // of the player there; empty without a link
    void SetID(const std::string& id);
    bool IsActive() const { return !ID().empty(); }
    std::string Name() const;
    void SetName(const std::string& name); // an empty one was refused by the backend
    bool NameCensoredByServer() const;
    bool HasShownName() const { return IsActive() && !Name().empty() && !NameCensoredByServer(); }
    std::string LocalisedNetworkName() const;

    // Signs in at the service and makes the link. With checkIfExists it ends with the wrong account error when another
    // account has it; with moveIfExists the backend moves it from there.
    void Login(Answer callback, bool checkIfExists, bool updateOnly, bool moveIfExists);
    void Disconnect(Answer callback); // ends the link
    void Logout() { SignOut(); }      // at the service only; the link stays
    void ParseUserDataResponse(const Json& reply);
    virtual void Reset();
    virtual void Update() {} // in every frame

    static std::string ParseExistsStatus(const Json* data); // "NO", "SAME", "YES", or empty

protected:
    using Credential = std::function<void(int error, Json::Object values)>;

    // The service's client. A step answers SUCCESS or its own error.
    virtual bool IsStarted() const = 0;
    virtual void Start(Answer done) = 0;
    virtual bool IsSignedIn() const = 0;
    virtual void SignIn(Answer done) = 0;
    virtual void SignOut() = 0;
    virtual void GetCredential(Credential done) = 0; // what proves to the backend who the player is there
    virtual void OnLinked() {}                       // signed in, and linked: achievements meet

    virtual bool ConnectsDespite(int existsError) const { return false; }
    static Answer ErrorUnless(Answer done, int error); // for clients that only say whether it went well

private:
    void SignInAndLink();
    void CheckIfExists();
    void Connect(bool updateOnly, bool moveIfExists);
    void OnConnected(int error);
    void OnConnectError(int errorCode); // also SUCCESS: ends the sign-in

    const Facts _facts;
    Answer _connectCallback; // of the sign-in in progress, if somebody waits for it
    bool _isSigningIn = false, _lastCheckIfExists = false, _lastUpdateOnly = false, _lastMoveIfExists = false;
};
