#pragma once
#include "core/values/EnumUtil.h"
#include "network/RelayClient.h"
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class DTranslation;

// This device's place among the others: the connection to the relay, the lobby's list of rooms, and the room in which a
// match is prepared and played. What happens there is told by NetworkEvents.
class NetworkManager {
public:
    enum class eHostType {
        others = 0,    // a public match
        automatch = 1, // among those who look for any match
        friends = 2,
    };
    enum class VersionCompatibility { compatible = 0, hostHigher = 1, hostLower = 2 };
    // How this device gets or got into its room. None again once it was refused or has left: a screen that waits for
    // its board before it goes on to the seats then stays.
    enum class eEntry { none, hosting, joining, returning };

    static constexpr std::string_view protocolVersion = "3.5"; // of the calls between devices; rooms tell theirs

    static void Init(std::string appId, RelayLine::Opener open); // not connected yet; without an opener never

    static bool isOnline(); // the server could be reached
    static bool isConnected();
    static bool isLobby();
    static bool isJoined();
    static bool isHost(); // of the room; unlike MatchRelay::IsHost false without one
    static const RelayMember& player();
    static const std::vector<RelayMember>& players(); // of the room, in joining order; none without one
    static const RelayMember* host();
    static const RelayMember* GetPlayer(std::string_view deviceId); // of the room, or none
    static const RelayRoom* room();                                 // none outside one
    static const std::vector<RelayListing>& rooms();                // all that the lobby lists
    static std::string gameVersion();                               // builds of another one have rooms of their own
    static int32_t ServerTime();                                    // milliseconds, wrapping
    static std::optional<int> RoundTrip(); // milliseconds to the relay and back, once they were measured
    static eEntry Entry();

    static bool Connect(); // false when there is no way to a server, or nobody is signed in
    static void Disconnect();
    static void SetBackgroundTimeout(double seconds); // how long a pause of the program the connection outlives
    static void EndPause(double seconds);             // the program goes on after one
    static void Host(eHostType hostType);             // a new room, hidden and closed until SetRoomAvailable
    // Joins the match record first, then the room. Who returns to a match, or looks for any, goes to the room at once.
    static void Join(bool isReconnect, eHostType hostType, const std::string& roomId, bool fromSharedKey);
    // Forced, it also leaves the match record of a room that was never entered. The host closes the room, unless others
    // go on playing in it.
    static void Leave(bool forceLeave, bool sendGameLeaveCall);

    // The host's; others change nothing.
    static void CloseRoom(); // neither listed nor open
    static void SetRoomAvailable();
    static void SetRoomOpen(bool isOpen);
    static void SetRoomVisible(bool isVisible);                       // in the lobby's list
    static void SetRoomMaxPlayers(int count);                         // who may be in it at once
    static void SetRoomMinMaxPlayers(int minPlayers, int maxPlayers); // as the list shows them
    static void SetMapSettings();                                     // the options of the match that is set up
    static void SetShareKey(std::string_view key);
    static void SetSteamLobbyID(uint64_t steamLobbyID);
    static void SetIp(std::string_view ip); // of this device; remembered by whoever isn't the host, too
    static void AssignNewHost();            // to another player, before this one leaves
    static void SetHost(const RelayMember& member);

    static void GetMapSettings(); // takes over the options of the room that was joined

    static const RelayListing* GetRoom(std::string_view roomId); // of the lobby's list
    static bool CanJoin(std::string_view roomId) { return CanJoin(GetRoom(roomId)); }
    static bool CanJoin(const RelayListing* room);
    static VersionCompatibility IsVersionCompatible(const RelayListing* room);
    static const DTranslation* GetCanJoinMessage(std::string_view roomId); // why not, or none
    static const DTranslation* GetCanJoinMessage(const RelayListing* room);
    // Open rooms with players, without those of people who don't want to meet; in the list's order.
    static std::vector<RelayListing> GetRooms();
    static std::vector<RelayListing> GetRooms(eHostType type);

    static std::string LastGameId;   // of the last Join
    static bool JoinedFromSharedKey; // so was the last Join

private:
    friend class RoomWatch;
    friend class Network;
    friend class NetworkBehaviour;
    friend class PhotonPlayerExtentions;
    static RelayClient* Client(); // none before Init
    static void SetEntry(eEntry value);
    static void SetHasMatch(); // it has begun in this room
    static void OnSessionJoinSuccess(eHostType hostType, const std::string& roomId);
    static Json GetRoomProperties(eHostType hostType);
    static void SetProperties(Json::Object properties);
    static void Change(Json::Object changes); // of the room; the host's
    static bool IsPlayedOn();                 // by others, when this device leaves the room
};

template <> inline constexpr auto EnumNames<NetworkManager::eHostType> =
    NamesInOrder<NetworkManager::eHostType>({"others", "automatch", "friends"});
