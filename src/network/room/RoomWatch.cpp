/*
 * Receives the relay's callbacks, does the work that has to come first, and then raises the
 * matching event for the rest of the game. The entry kept by NetworkManager says why this device
 * is on its way into a room: JoinedRoom branches on it, and failures set it back to none.
 * WhenHeard lets a host wait until the server has echoed a marker property. When the host changes,
 * TakeOver lets the new one resume the moves of AI players and of those who are away.
 */
#include "network/room/RoomWatch.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnalytics.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSession.h"
#include "match/players/Player.h"
#include "match/turns/GameControl.h"
#include "network/room/Network.h"
#include "network/room/NetworkEvents.h"
#include "network/room/PhotonPlayerExtentions.h"
#include "network/room/RoomInfoExtentions.h"
#include <fmt/format.h>
#include <optional>

using eEntry = NetworkManager::eEntry;

Event<> NetworkEvents::OnConnected, NetworkEvents::OnDisconnected, NetworkEvents::OnConnectionFailed,
    NetworkEvents::OnRoomListChanged, NetworkEvents::OnRoomJoined, NetworkEvents::OnRoomLeft,
    NetworkEvents::OnRandomJoinFailed;
Event<const RelayMember&> NetworkEvents::OnPlayerEntered, NetworkEvents::OnPlayerLeft,
    NetworkEvents::OnPlayerPropertiesChanged, NetworkEvents::OnHostChanged;
Event<const Json&> NetworkEvents::OnRoomPropertiesChanged;
Event<int> NetworkEvents::OnJoinFailed, NetworkEvents::OnJoinRefused, NetworkEvents::OnCreateRefused;
std::function<void()> RoomWatch::repeatEnd;
static std::optional<EventToken> answered; // of the question that waits

bool RoomWatch::IsAsking()
{
    return answered.has_value();
}

void RoomWatch::WhenHeard(std::function<void()> then)
{
    // A guest's call is dropped, and its callback doesn't run.
    if (!NetworkManager::isHost()) return;
    static int questions = 0;
    // The text joins the member's own number and a running count, such as "3 7" for the seventh
    // question of member 3. The echo of an older question, or of another host's, therefore doesn't
    // match.
    const Json question = fmt::format("{} {}", NetworkManager::room()->me, ++questions);
    // The listener is in place before the property is sent, so the answer can't slip past.
    // Assigning the token replaces that of a question still waiting.
    answered = NetworkEvents::OnRoomPropertiesChanged.Add([question, then = std::move(then)](const Json& changes) {
        if (changes["heard"] != question) return;
        answered.reset();
        then();
    });
    NetworkManager::SetProperties({{"heard", question}}); // which the server tells all
}

void RoomWatch::Connected()
{
    // The profile is set before anyone hears of the connection, so whoever joins a room in answer
    // to the event already has it.
    PhotonPlayerExtentions::SetPhotonData();
    NetworkEvents::OnConnected.Raise();
}

void RoomWatch::Disconnected()
{
    NetworkManager::SetEntry(eEntry::none);
    NetworkEvents::OnDisconnected.Raise();
}

void RoomWatch::ConnectionFailed(std::string_view reason)
{
    if (MatchHost::Analytics().IsAvailable()) MatchHost::Analytics().SendEvent("GameDisconnect");
    NetworkEvents::OnConnectionFailed.Raise();
}

void RoomWatch::RoomListChanged()
{
    NetworkEvents::OnRoomListChanged.Raise();
}

void RoomWatch::CreatedRoom()
{
    // The room starts with the few properties of GetRoomProperties; the match options follow as
    // soon as it exists.
    NetworkManager::SetMapSettings();
}

void RoomWatch::JoinedRoom()
{
    answered.reset(); // a question in another room, or over a line that broke
    Network::ForgetEarly();
    // OnRoomJoined is not raised in this case, so the screens don't learn of a room that is left
    // at once.
    if (NetworkManager::Entry() == eEntry::none) return NetworkManager::Leave(false, true); // the player thought better
    const RelayRoom& room = *NetworkManager::room();
    const std::string name = room.name;
    const bool isHosting = NetworkManager::Entry() == eEntry::hosting;
    // The host wrote these options itself, so only guests and those who return take them over.
    if (!isHosting) NetworkManager::GetMapSettings();
    const bool isReturning = NetworkManager::Entry() == eEntry::returning;
    // Who returns lacks what happened in the meantime and waits for news. Anyone else starts level
    // with the others.
    Network::SetIsBehind(isReturning);
    if (isReturning)
        Network::ExpectNews();
    else
        Settings::ClearLastOnlineGame(); // with its time: no match runs yet
    // The automatch sees to its record itself.
    if (isHosting && RoomInfoExtentions::GetHostType(room) != NetworkManager::eHostType::automatch)
        GameManager::Create(Config::setupGameType(), {}, OnErrorCreateServerSessionCreate, name, false);
    Settings::SetLastOnlineGameId(name); // a new record forgets it
    NetworkEvents::OnRoomJoined.Raise();
}

void RoomWatch::JoinFailed(int code)
{
    NetworkManager::SetEntry(eEntry::none);
    NetworkEvents::OnJoinFailed.Raise(code);
}

// The code is dropped, since OnRandomJoinFailed carries no value.
void RoomWatch::RandomJoinFailed(int code)
{
    NetworkManager::SetEntry(eEntry::none);
    NetworkEvents::OnRandomJoinFailed.Raise();
}

void RoomWatch::CreateFailed(int code)
{
    // The relay's failure and the backend's refusal take the same way, so listeners need to handle
    // just OnCreateRefused.
    OnErrorCreateServerSessionCreate(code);
}

void RoomWatch::LeftRoom()
{
    NetworkEvents::OnRoomLeft.Raise();
}

void RoomWatch::PlayerEntered(const RelayMember& member)
{
    NetworkEvents::OnPlayerEntered.Raise(member);
}

void RoomWatch::PlayerLeft(const RelayMember& member)
{
    NetworkEvents::OnPlayerLeft.Raise(member);
}

void RoomWatch::HostChanged(const RelayMember& host)
{
    // The question was asked under the former host, and its callback must not run under the new
    // one.
    answered.reset();
    const auto user = host.properties[PhotonPlayerExtentions::USER_ID].To<int64_t>();
    NetworkBehaviour::RaisePathEvent(NetworkBehaviour::EventID::ChangeHost, {user ? int32_t(*user) : -1});
    // Taking over comes before the event, so listeners find the session already switched to its
    // new host.
    if (NetworkManager::isHost()) TakeOver();
    NetworkEvents::OnHostChanged.Raise(host);
}

void RoomWatch::TakeOver()
{
    // The session learns of its new host in every case, even if the returns below leave the match
    // itself alone.
    MatchHost::Session().ChangeHost();
    // The first turn begins while the greeting still closes.
    const bool isBefore = !GameManager::hasStarted && MatchHost::Announcements().IsGettingReady();
    if (!MatchHost::Screen().InGameScreen() || isBefore) return;
    if (GameManager::hasEnded) { // others may still count results
        // Nothing is left to move after the end, but the former host may have gone before telling
        // all results.
        if (repeatEnd) repeatEnd();
        return;
    }
    if (!Network::IsGame()) return;
    MoveForOthers();
    constexpr double pause = 0.5;
    Delay(pause, [] {
        // The match can end or be left during the pause, so this is asked once more.
        if (Network::IsGame()) GameManager::UpdateState();
    });
}

void RoomWatch::MoveForOthers()
{
    // Safe to call from anywhere in a match: guests and a missing game end it here.
    if (!NetworkManager::isHost() || !GameManager::game()) return;
    // First every automated player without an AI gets one, then the player whose turn it is gets
    // moving. The other order would find no AI for a player who has just been left without one.
    for (Player* player : GameManager::players)
        if (player->IsCurrentlyAutomated() && !player->HasAutomatedAI()) player->StartAutomation(false);
    const Player* player = GameManager::game()->player();
    AI* ai = player ? player->currentAI() : nullptr;
    if (ai && !ai->IsActive()) ai->NextAction(); // else it would claim a second land in its turn
}

void RoomWatch::RoomPropertiesChanged(const Json& changes)
{
    NetworkEvents::OnRoomPropertiesChanged.Raise(changes);
}

void RoomWatch::PlayerPropertiesChanged(const RelayMember& member)
{
    NetworkEvents::OnPlayerPropertiesChanged.Raise(member);
}

void RoomWatch::Called(const RelayCall& call)
{
    Network::Receive(call);
}

void RoomWatch::OnErrorCreateServerSessionJoin(int error)
{
    // The entry is reset first, so a listener may start another attempt right away.
    NetworkManager::SetEntry(eEntry::none);
    NetworkEvents::OnJoinRefused.Raise(error);
}

void RoomWatch::OnErrorCreateServerSessionCreate(int error)
{
    NetworkManager::SetEntry(eEntry::none);
    NetworkEvents::OnCreateRefused.Raise(error);
}
