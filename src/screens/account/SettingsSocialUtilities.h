#pragma once
#include "backend/Zorv.h"
#include "engine/base/Event.h"

class ZorvSocialNetwork;

// Links the account to those at other services, ends such links, and signs the player out. Nobody loses an account by
// accident.
class SettingsSocialUtilities {
public:
    static Event<> NotifyConnectionStateChanged; // after each of these

    static void TryConnect(ZorvSocialNetwork& link); // who has another account there can change to it
    static void TryDisconnect(Zorv::SocialNetworkID type);
    static bool TellConnectionError(int errorCode); // false when it isn't about one of them
    static void AttemptLogout();                    // who couldn't come back is asked for a password first
    static void Logout();

private:
    static void Connect(ZorvSocialNetwork& link, bool checkIfExists);
    static void OnConnectSocialNetworkTried(ZorvSocialNetwork& link, int error);
    static void DisconnectSocialNetwork(Zorv::SocialNetworkID type, const class DTranslation* spinnerText);
    static void OnUserLogout();
};
