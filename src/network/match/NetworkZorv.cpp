/*
 * Tells the other devices what was played here, takes in what they played, and keeps the two from
 * undoing each other. A move travels as packed match texts; SendState, RefreshPlayers and Deploy
 * also keep them as an event for those who come back, and RememberMove then notes what was told.
 * Incoming texts go through TakeState, which weighs their sequence number and the seat on turn
 * against told, moved, newest, basis and isUntold before they replace the match. Initialize has to
 * run first: it makes this object the relay of MatchHost and registers the receivers. Other
 * matters are passed on to the classes for the room, the start, the end and alliances.
 */
#include "network/match/NetworkZorv.h"
#include "core/settings/Config.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchBattleLog.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSession.h"
#include "network/match/MatchActivity.h"
#include "network/match/MatchEnd.h"
#include "network/match/MatchQuit.h"
#include "network/match/MatchReturn.h"
#include "network/match/MatchStart.h"
#include "network/room/Network.h"
#include "network/room/NetworkManager.h"
#include "network/room/PhotonPlayerExtentions.h"
#include "network/room/RoomWatch.h"
#include <algorithm>

namespace {
// The seat whose turn it is, as the others were last told or told it, and the one that this device has moved for since.
Ref<Player> told, moved;
int newest = 0;        // the number of the last board that another device told since this one is back
int basis = 0;         // that of the board on which its own moves rest: at first it is the record's
bool isUntold = false; // nobody has heard of this device's last move, as it was behind

// Null while there is no match, so callers have to check it.
Player* OnTurn()
{
    return GameManager::game() ? GameManager::game()->player() : nullptr;
}

bool IsPlayedHere(const Player* seat)
{
    if (!seat || !NetworkManager::isJoined()) return false;
    // Seats that move by themselves belong to the host, whoever sat there before. When a person's
    // seat becomes automated, the answer therefore changes from that person's device to the host,
    // and back again afterwards.
    const bool isAutomatic = seat->isCurrentlyAI() || seat->IsCurrentlyAutomated();
    return isAutomatic ? NetworkManager::isHost() : MatchHost::Relay().IsOwn(*seat);
}

int IdOf(const Territory* territory)
{
    // A missing territory travels as -1, and receivers skip an id for which FindTerritory has
    // nothing.
    return territory ? territory->ID() : -1;
}

Territory* FindTerritory(int id)
{
    return MapManager::Map() ? MapManager::Map()->GetTerritoryByID(id) : nullptr;
}

void RememberMove()
{
    // Runs after a move was sent. told follows whichever seat is on turn, but moved changes only
    // when that seat is played here, so it still names this device's seat after the turn has
    // passed on. A move made while this device is behind is marked, for TellUntold to send again.
    told = OnTurn();
    if (IsPlayedHere(OnTurn())) moved = OnTurn();
    isUntold = Network::IsBehind();
}

void RaiseSequence()
{
    // Has to happen before the players text is packed, because the receivers read the number from
    // that text: after 7, the next one must carry 8.
    GameManager::SetSequenceCallID(GameManager::SequenceCallID() + 1);
}

void KeepState(const std::string& players, const std::string& selection)
{
    // The event takes both texts, so callers pack the selection for it even when they send the
    // others only the players.
    NetworkBehaviour::RaisePathEvent(NetworkBehaviour::EventID::RefreshPlayers, {players, selection});
}

int TurnIn(const std::string& selection)
{
    const GameStateData data = GameState::Unpack(selection);
    // A text that names no seat counts as leaving the turn where it is. Moves that bring only the
    // players rely on this.
    return data.Contains(eGameStateVariable::selection_player) ? data.Get<int>(eGameStateVariable::selection_player)
                                                               : GameManager::GetCurrentTurn();
}

int NumberOf(const std::string& players)
{
    const GameStateData data = GameState::Unpack(players);
    // A text without a number counts as 0 and so is older than any numbered move heard since.
    return data.Contains(eGameStateVariable::sequence_callID) ? data.Get<int>(eGameStateVariable::sequence_callID) : 0;
}

// A move may be here before what the host answers to who is back. And a host that was away itself answers late: then it
// may know only the board on which this device has moved since.
bool IsOvertaken(const std::string& players, const std::string& selection, GameState::Company company)
{
    if (company == GameState::Company::Keep) return false;
    const int number = NumberOf(players);
    // Say the record had number 7 and this device moved on from it while it was behind. If the
    // host answers with 7 and the same seat on turn, it doesn't know that move, and taking its
    // text would undo it. An answer numbered 8 fails this test and is taken, unless a move with 9
    // was heard before.
    const bool isPlayedOn = isUntold && moved && number == basis && TurnIn(selection) == moved->IdxPlayer();
    return number < newest || isPlayedOn;
}

// The seat before may have sent it while this device made its first move, which it would undo. Only the host can take
// the turn away: when the time is up.
bool IsLate(const std::string& selection)
{
    const Player* seat = OnTurn();
    // If this device has moved for seat 2, a text that leaves the turn with seat 2 is dropped, and
    // one that gives it to seat 3 passes. TakeState clears moved with each text it accepts, so the
    // first text of a turn isn't held back.
    return seat && seat == moved.Get() && IsPlayedHere(seat) && TurnIn(selection) == seat->IdxPlayer();
}
} // namespace

void NetworkZorv::Initialize()
{
    // Static, because MatchHost is given its address and uses it long after this call.
    static NetworkZorv relay;
    MatchHost::Set(&relay);
    ListenToMoves();
    ListenToNews();
    MatchActivity::Listen();
    MatchStart::Listen();
    MatchEnd::Listen();
    MatchReturn::Listen();
    MatchQuit::Listen();
}

// The room

bool NetworkZorv::IsConnected() const
{
    return NetworkManager::isConnected();
}

bool NetworkZorv::IsJoined() const
{
    return NetworkManager::isJoined();
}

bool NetworkZorv::KnowsMatch() const
{
    // Being in the room isn't enough: a device that has come back may still lack the newest moves.
    return NetworkManager::isJoined() && !Network::IsBehind();
}

bool NetworkZorv::IsHost() const
{
    // A match that isn't online has its host here, without asking the room.
    return !Config::SetupIsOnline() || NetworkManager::isHost();
}

bool NetworkZorv::IsAlone() const
{
    return NetworkManager::players().size() == 1;
}

std::string NetworkZorv::Room() const
{
    return NetworkManager::room() ? NetworkManager::room()->name : "";
}

bool NetworkZorv::IsInRoom(const Player& player) const
{
    return NetworkManager::room() && NetworkManager::room()->Find(player.networkActor);
}

bool NetworkZorv::IsOwn(const Player& player) const
{
    return NetworkManager::room() && player.networkActor == NetworkManager::room()->me;
}

bool NetworkZorv::IsCurrentPlayer() const
{
    return IsPlayedHere(OnTurn());
}

// Anybody can name a device: the seat is that of the device and its account together.
void NetworkZorv::BindDevice(Player& player)
{
    // Reset first, so that a seat whose device is gone doesn't keep its former number.
    player.networkActor = -1;
    if (player.deviceId.empty()) return;
    for (const RelayMember& member : NetworkManager::players()) {
        const Json& shown = member.properties;
        // Both have to fit: a seat for device A with account 5 passes over a member on A with
        // account 6. An account that a member doesn't show counts as 0.
        if (member.device != player.deviceId ||
            shown[PhotonPlayerExtentions::USER_ID].To<int64_t>().value_or(0) != player.userId)
            continue;
        player.networkActor = member.number;
        player.rank = shown[PhotonPlayerExtentions::RANK].To<float>().value_or(player.rank); // no match text has these
        player.isAdult = shown[PhotonPlayerExtentions::IS_ADULT].To<bool>().value_or(player.isAdult);
    }
}

std::string NetworkZorv::GetPlayerName(std::string_view deviceId)
{
    auto found = std::ranges::find(GameManager::players, deviceId, &Player::deviceId);
    return found == GameManager::players.end() ? std::string() : (*found)->Name();
}

void NetworkZorv::Disconnect()
{
    NetworkManager::Disconnect();
}

void NetworkZorv::Leave(bool forceLeave, bool sendGameLeaveCall)
{
    // The new host is named while this device is still in the room, and only when somebody is left
    // to take over.
    if (NetworkManager::players().size() > 1) NetworkManager::AssignNewHost();
    NetworkManager::Leave(forceLeave, sendGameLeaveCall);
}

void NetworkZorv::OnJoinError(int error)
{
    const bool isWanted = NetworkManager::Entry() != NetworkManager::eEntry::none; // else the player thought better
    if (isWanted) RoomWatch::OnErrorCreateServerSessionJoin(error);
}

void NetworkZorv::SetRoomAvailable()
{
    NetworkManager::SetRoomAvailable();
}

void NetworkZorv::SetShareKey(std::string_view key)
{
    NetworkManager::SetShareKey(key);
}

void NetworkZorv::SetIp(std::string_view ip)
{
    NetworkManager::SetIp(ip);
}

// Moves

// A device that only finishes showing its last move has nothing new to tell.
void NetworkZorv::RefreshState()
{
    const Player* seat = OnTurn();
    // When seat 1 is done and seat 2 is on turn, told still holds seat 1, so the state goes out. A
    // second call finds seat 2 in told and stays silent, unless seat 2 is played here too.
    if (seat && (seat != told.Get() || IsPlayedHere(seat))) SendState();
}

void NetworkZorv::SendState()
{
    if (!Network::IsOnlineGame()) return;
    RaiseSequence();
    // Packed once, so that the others and the kept event get the same texts.
    const std::string players = GameState::players(), selection = GameState::selection();
    Network::Common().RPC_Others("RPC_RefreshState", players, selection);
    KeepState(players, selection);
    RememberMove();
    if (Network::IsGame()) NetworkManager::SetRoomVisible(false);
}

void NetworkZorv::TellUntold()
{
    // SendState sets the mark anew through RememberMove, so it stays when this device is still
    // behind.
    if (isUntold) SendState();
}

void NetworkZorv::RefreshPlayers()
{
    if (!Network::IsOnlineGame()) return;
    // The number isn't raised here, and the others get no selection, so on their side the turn
    // stays where it is.
    const std::string players = GameState::players();
    Network::Common().RPC_Others("RPC_RefreshPlayers", players);
    KeepState(players, GameState::selection());
    RememberMove();
}

void NetworkZorv::Deploy(std::span<Territory* const> territories)
{
    if (!Network::IsOnlineGame()) return;
    std::vector<int> ids;
    for (const Territory* territory : territories) ids.push_back(IdOf(territory));
    RaiseSequence();
    const std::string players = GameState::players();
    Network::Common().RPC_Others("RPC_Deploy", ids, players);
    KeepState(players, GameState::selection());
    RememberMove();
}

void NetworkZorv::Attack(Territory& from, Territory& to, Player& attacker, Player& defender, int attackerLoss,
                         int defenderLoss)
{
    if (!Network::IsOnlineGame() || !Network::IsGame()) return;
    // An attack raises no number and isn't kept as an event. Its outcome gets there with the next
    // call that keeps the state, so who comes back before that learns it from the host.
    Network::Common().RPC_Others("RPC_Attack", from.ID(), to.ID(), attacker.IdxPlayer(), defender.IdxPlayer(),
                                 attackerLoss, defenderLoss, GameState::players());
    RememberMove();
}

void NetworkZorv::Fortify(Territory& from, Territory& to, int units)
{
    if (!Network::IsOnlineGame()) return;
    Network::Common().RPC_Others("RPC_Fortify", from.ID(), to.ID(), units, GameState::players());
    RememberMove();
}

void NetworkZorv::CountriesConquered(Player& player)
{
    if (!Network::IsOnlineGame() || !Network::IsGame()) return;
    std::vector<int> ids;
    for (const Territory* territory : player.countriesConquered) ids.push_back(IdOf(territory));
    Network::Common().RPC_Others("RPC_CountriesConquered", player.IdxPlayer(), ids);
}

void NetworkZorv::UpdateRound(int round)
{
    if (Network::IsOnlineGame()) Network::Common().RPC_Others("RPC_UpdateRound", round);
}

void NetworkZorv::NextPhase()
{
    // Only the host is asked; its session update then moves the match on.
    if (Network::IsOnlineGame()) Network::Common().RPC_Host("RPC_NextPhase");
}

void NetworkZorv::SetSpectator()
{
    const Player* own = GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
    if (own && Network::IsOnlineGame()) Network::Common().RPC_Others("RPC_SetSpectator", own->IdxPlayer());
}

void NetworkZorv::SyncPlayerTracking(Player& attacker, Player& defender)
{
    if (!Network::IsOnlineGame()) return;
    // The order matters: the receiver reads losses at 0 and defeats at 1, and ignores lists of
    // another length.
    auto stats = [](const Player& player) { return std::vector<int>{player.statsLost, player.statsDefeated}; };
    Network::Common().RPC_Others("RPC_SyncPlayerTracking", attacker.IdxPlayer(), defender.IdxPlayer(), stats(attacker),
                                 stats(defender));
}

void NetworkZorv::AttackPreUnitsMoved(Territory& from, Territory& to, int units)
{
    // Goes to this device as well, so the fields on the target are set by the same receiver
    // everywhere.
    if (Network::IsOnlineGame()) Network::Common().RPC_All("RPC_AttackPreUnitsMoved", from.ID(), to.ID(), units);
}

void NetworkZorv::TakeState(const std::string& players, const std::string& selection, GameState::Company company)
{
    if (!GameManager::game()) return; // the record brings the match, then the host its newest moves
    // The test for late texts is left out while this device is behind, as it then needs the host's
    // answer even if that leaves the turn with its own seat.
    if (IsOvertaken(players, selection, company) || (!Network::IsBehind() && IsLate(selection))) {
        if (company == GameState::Company::Read) GameState::SetCompany(players); // which nobody tells once more
        return;
    }
    // Moves made here from now on rest on this board, so both numbers start from it.
    basis = newest = NumberOf(players);
    // Has to be found out before the new texts are read, since they change who is on turn. If this
    // device's seat 1 is on turn and the text names seat 2, its time is over.
    const bool isEnded = OnTurn() && OnTurn()->isDevice() && TurnIn(selection) != OnTurn()->IdxPlayer();
    if (isEnded) MatchHost::Screen().CloseForTimeOut(); // an open question would still move troops when it is answered
    moved = nullptr;
    isUntold = false;
    if (selection.empty())
        GameState::SetPlayers(players, company);
    else
        GameState::SetAll({}, players, selection, company);
    // Set after reading, when the seat on turn is the new one; RefreshState then doesn't send back
    // what was just received.
    told = OnTurn();
    MatchEnd::LookAgain();
    GameManager::UpdateState();
}

// What this device did before it was away has been played on.
void NetworkZorv::TakeMatch(const std::string& setup, const std::string& players, const std::string& selection)
{
    MatchEnd::TakeBack();
    GameState::SetAll(setup, players, selection);
    moved = nullptr;
    isUntold = false;
    // No live move has been heard since the return, so no answer from the host can be too old.
    // With a record at 7, basis becomes 7, and an answer with 7 is refused only when this device
    // has moved since.
    newest = 0;
    basis = NumberOf(players);
    told = OnTurn();
}

void NetworkZorv::ListenToMoves()
{
    NetworkBehaviour& common = Network::Common();
    common.Receive("RPC_RefreshState", [](const std::string& players, const std::string& selection) {
        if (Network::IsOnlineGame()) TakeState(players, selection);
    });
    common.Receive("RPC_RefreshPlayers", [](const std::string& players) {
        if (Network::IsOnlineGame()) TakeState(players, {});
    });
    // The ids aren't read: the players text already holds the board after the move. RPC_Attack
    // leaves its numbers unread in the same way.
    common.Receive("RPC_Deploy", [](const std::vector<int>&, const std::string& players) {
        if (Network::IsOnlineGame()) TakeState(players, {});
    });
    common.Receive("RPC_Fortify", [](int from, int to, int units, const std::string& players) {
        if (!Network::IsOnlineGame()) return;
        TakeState(players, {});
        Territory *source = FindTerritory(from), *target = FindTerritory(to);
        // The log entry needs only the two territories; it is written whether or not TakeState
        // accepted the texts.
        if (source && target) MatchHost::BattleLog().AddFortify(GameManager::currentRound, *source, *target, units);
    });
    common.Receive("RPC_Attack", [](int, int, int, int, int, int, const std::string& players) {
        if (Network::IsOnlineGame() && Network::IsGame()) TakeState(players, {});
    });
    common.Receive("RPC_CountriesConquered", [](int index, const std::vector<int>& ids) {
        Player* player = Network::GetSeat(index);
        if (!Network::IsOnlineGame() || !player || !MapManager::Map()) return;
        // The list is replaced, not extended, so hearing the same message twice gives the same
        // result.
        player->countriesConquered.clear();
        for (int id : ids)
            if (Territory* territory = FindTerritory(id)) player->countriesConquered.push_back(territory);
    });
    common.Receive("RPC_UpdateRound", [](int round) {
        if (Network::IsOnlineGame()) GameManager::currentRound = round;
    });
    common.Receive("RPC_NextPhase", [] {
        if (Network::IsOnlineGame()) MatchHost::Session().Update();
    });
    common.Receive("RPC_SetSpectator", [](int index) {
        Player* player = Network::GetSeat(index);
        if (Network::IsOnlineGame() && player) player->isSpectator = true;
    });
    common.Receive("RPC_SyncPlayerTracking", [](int attacker, int defender, const std::vector<int>& attackerStats,
                                                const std::vector<int>& defenderStats) {
        Player *first = Network::GetSeat(attacker), *second = Network::GetSeat(defender);
        if (!Network::IsOnlineGame() || !first || !second || attackerStats.size() != 2 || defenderStats.size() != 2)
            return;
        first->statsLost = attackerStats[0], first->statsDefeated = attackerStats[1];
        second->statsLost = defenderStats[0], second->statsDefeated = defenderStats[1];
    });
    common.Receive("RPC_AttackPreUnitsMoved", [](int from, int to, int units) {
        Territory *source = FindTerritory(from), *target = FindTerritory(to);
        if (!Network::IsOnlineGame() || !source || !target) return;
        target->unitsBattleCountryBase = source;
        target->unitsBattleMoveMax = units;
    });
}

// The rest of a match has classes of its own

void NetworkZorv::SyncAutomation(Player& player, bool isAutomated)
{
    // Only a change is passed on, so asking for the present state again sends nothing.
    if (player.IsCurrentlyAutomated() != isAutomated) Network::Game().SyncAutomation(player, isAutomated);
}

void NetworkZorv::BreakAlliance(Player& player, Player& other, bool isAutomated)
{
    Network::Alliance().BreakAlliance(player, other, isAutomated);
}

void NetworkZorv::ClearAlliance(Player& player, Player& other)
{
    Network::Alliance().ClearAlliance(player, other);
}

void NetworkZorv::SyncAutomatedBrokenAlliances(Player& player, std::span<Player* const> others)
{
    Network::Alliance().SyncAutomatedBrokenAlliances(player, others);
}

void NetworkZorv::WarnAutomatedBrokenAlliances(Player& player, std::span<Player* const> others)
{
    Network::Alliance().WarnAutomatedBrokenAlliances(player, others);
}

void NetworkZorv::SyncTime()
{
    MatchActivity::SyncTime();
}

void NetworkZorv::SendActivityTimes()
{
    MatchActivity::SendActivityTimes();
}

void NetworkZorv::CancelOnlineGame(int error)
{
    MatchStart::CancelOnlineGame(error);
}

void NetworkZorv::ShowTurnedIntoAIMessage(std::span<const std::string> names)
{
    MatchStart::ShowTurnedIntoAIMessage(names);
}

void NetworkZorv::EndGameWinner(Player* winner)
{
    if (!winner) return;
    // The final board goes out before the news of the winner.
    MatchHost::Relay().RefreshState(); // the last move, when it was made here: nobody else knows it better
    MatchEnd::EndGameWinner(*winner);
}

void NetworkZorv::SetPause(int player, bool isPaused)
{
    MatchQuit::SetPause(player, isPaused);
}

void NetworkZorv::WhenUpToDate(std::function<void()> then)
{
    // While a question is already running, the callback is neither kept nor called, so callers
    // can't count on it.
    if (!RoomWatch::IsAsking()) RoomWatch::WhenHeard(std::move(then));
}

void NetworkZorv::QuitGame(std::function<void()> onConfirmQuit)
{
    MatchQuit::QuitGame(std::move(onConfirmQuit));
}
