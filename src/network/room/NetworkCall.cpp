/*
 * Keeps the table of calls that devices in a room send each other and judges a call against it.
 * Find looks up the row by channel and name, Fits compares what came with the row's argument
 * letters, and MayCome decides whether the sender may make the call. Fits has to come before
 * MayCome, which reads the naming argument by its index without looking at how many there are. The
 * verdict rests on the seats and turn in GameManager, so a call allowed now can be refused a turn
 * later.
 */
#include "network/room/NetworkCall.h"
#include "match/GameManager.h"
#include "match/players/Player.h"
#include "match/state/GameState.h"
#include "match/turns/GameControl.h"
#include "network/RelayClient.h"
#include "network/room/NetworkManager.h"
#include <algorithm>

// One line a call: channel, name, what it carries, who may make it.
static constexpr NetworkCall calls[] = {
    // The start of a match.
    {1, "RPC_Start", "ittt", NetworkCall::Host, NetworkCall::Kept},
    {1, "RPC_ConfirmInitialInGamePlayer", "t", NetworkCall::Named, NetworkCall::ToHost},
    {1, "RPC_StartConfirmationCountdown", "it", NetworkCall::Host},
    {1, "RPC_ConfirmInGamePlayer", "t", NetworkCall::Named, NetworkCall::ToHost},
    {1, "RPC_CancelOnlineGame", "ti", NetworkCall::Host},
    {1, "RPC_StartGame", "ttt", NetworkCall::Host},
    {1, "RPC_ShowTurnedIntoAIMessage", "t", NetworkCall::Host},
    // Moves.
    {1, "RPC_RefreshState", "tt", NetworkCall::Host | NetworkCall::Moving},
    {1, "RPC_RefreshPlayers", "t", NetworkCall::Host | NetworkCall::Moving},
    {1, "RPC_Deploy", "It", NetworkCall::Host | NetworkCall::Moving},
    {1, "RPC_Fortify", "iiit", NetworkCall::Host | NetworkCall::Moving},
    {1, "RPC_Attack", "iiiiiit", NetworkCall::Host | NetworkCall::Moving},
    {1, "RPC_CountriesConquered", "iI", NetworkCall::Host | NetworkCall::Moving},
    {1, "RPC_UpdateRound", "i", NetworkCall::Host | NetworkCall::Moving},
    {1, "RPC_NextPhase", "", NetworkCall::Host | NetworkCall::OnTurn, NetworkCall::ToHost},
    {1, "RPC_SyncPlayerTracking", "iiII", NetworkCall::Host | NetworkCall::Moving},
    {1, "RPC_SyncTime", "fi", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_AttackResults", "iiiiiiiiiittbi", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_AttackPreUnitsMoved", "iii", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_PlayerTradedCards", "iiIITib", NetworkCall::Host | NetworkCall::OnTurn},
    // What the others see of them.
    {1, "RPC_ShowAnnoucement", "tii", NetworkCall::Host | NetworkCall::OnTurn | NetworkCall::Named, NetworkCall::Plain,
     1},
    {1, "RPC_ShowReceivedUnits", "it", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_ShowZombieOutbreakAnnouncement", "IIi", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_Vibrate", "i", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_TriggerExplosion", "vtb", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_TriggerExplosionOnCountry", "itb", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_TriggerSelection", "t", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_TriggerLabel", "vtt", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_TriggerLabelOnCountry", "itt", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_TriggerArrows", "bt", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_PlayCharacterAnim", "it", NetworkCall::Host | NetworkCall::OnTurn},
    {1, "RPC_UpdateGameStatusTray", "ibb", NetworkCall::Host | NetworkCall::OnTurn},
    {4, "RPC_ShowCapitalSelect", "t", NetworkCall::Host | NetworkCall::OnTurn},
    {4, "RPC_ShowCapitalActive", "", NetworkCall::Host | NetworkCall::OnTurn},
    {4, "RPC_ShowCapitalInactive", "", NetworkCall::Host | NetworkCall::OnTurn},
    {4, "RPC_ShowPhaseChange", "ii", NetworkCall::Host | NetworkCall::OnTurn},
    {5, "RPC_ShowStalling", "i", NetworkCall::Host | NetworkCall::OnTurn},
    {5, "RPC_ShowSurrender", "i", NetworkCall::Host | NetworkCall::OnTurn},
    // Who is there, and who isn't.
    {1, "RPC_PingActivityTouch", "t", NetworkCall::Named},
    {1, "RPC_SendInactivityMessage", "if", NetworkCall::Host},
    {1, "RPC_GetActivityTimes", "", NetworkCall::Anybody, NetworkCall::ToHost},
    {1, "RPC_SendActivityTimes", "t", NetworkCall::Host},
    {1, "RPC_SetSpectator", "i", NetworkCall::Named},
    {1, "RPC_SetPause", "ib", NetworkCall::Host | NetworkCall::Named, NetworkCall::Kept}, // the host repeats it
    {1, "RPC_QuitGame", "i", NetworkCall::Host | NetworkCall::Named, NetworkCall::Kept},  // the host repeats it
    {1, "RPC_QuitGameResponse", "ii", NetworkCall::Named, NetworkCall::Kept, 1},
    {1, "RPC_ReConnect", "t", NetworkCall::Named, NetworkCall::Kept},
    {1, "RPC_RequestGameState", "t", NetworkCall::Named, NetworkCall::ToHost},
    {1, "RPC_GetGameState", "ttt", NetworkCall::Host},
    {6, "RPC_SyncAutomation", "ib", NetworkCall::Host},
    // The end.
    {1, "RPC_EndGameWinner", "i", NetworkCall::Host | NetworkCall::OnTurn, NetworkCall::Kept},
    {1, "RPC_ShowGameEnd", "i", NetworkCall::Host, NetworkCall::Kept},
    // Before a match.
    {1, "RPC_Lobby_Update", "t", NetworkCall::Anybody}, // GameState::SetLobby knows whose words count
    {1, "RPC_Lobby_Kick", "t", NetworkCall::Host},
    // What players say to each other.
    {2, "RPC_SendEmoji", "ti", NetworkCall::Named, NetworkCall::Plain, 1},
    {2, "RPC_SendEmote", "ti", NetworkCall::Named, NetworkCall::Plain, 1},
    {2, "RPC_SendMessage", "ti", NetworkCall::Named, NetworkCall::Plain, 1},
    {2, "RPC_SendAttack", "iii", NetworkCall::Named},
    {2, "RPC_SendReaction", "tii", NetworkCall::Named, NetworkCall::Plain, 1},
    {3, "RPC_SendAllianceRequest", "ii", NetworkCall::Named},
    {3, "RPC_AcceptAllianceRequest", "ii", NetworkCall::Named},
    {3, "RPC_RejectAllianceRequest", "ii", NetworkCall::Named},
    {3, "RPC_BreakAlliance", "iib", NetworkCall::Host | NetworkCall::Named}, // the host for whoever is away
    {3, "RPC_ClearAlliance", "ii", NetworkCall::Host},
    {3, "RPC_SyncAutomatedBrokenAlliances", "it", NetworkCall::Host},
    {3, "RPC_WarnAutomatedBrokenAlliances", "it", NetworkCall::Host},
};

std::span<const NetworkCall> NetworkCall::All()
{
    return calls;
}

// Channel and name must both match, so a known name on another channel gives null. The pointer
// leads into the static table and stays valid while the program runs.
const NetworkCall* NetworkCall::Find(int view, std::string_view name)
{
    auto found =
        std::ranges::find_if(calls, [&](const NetworkCall& call) { return call.view == view && call.name == name; });
    return found == std::end(calls) ? nullptr : &*found;
}

// Checks one value against one letter. For a list it calls itself with the small letter for each
// item, so 'I' accepts [4, 7] but not [4, "x"], and an empty list passes because no item
// contradicts.
static bool IsOf(char kind, const Json& value)
{
    auto isListOf = [&](char element) {
        return value.IsList() &&
               std::ranges::all_of(value.Items(), [&](const Json& item) { return IsOf(element, item); });
    };
    switch (kind) {
    case 'i': // no larger than anything in a match, so that sums of them fit
        return value.As<int64_t>() && *value.As<int64_t>() >= -GameState::mostCount &&
               *value.As<int64_t>() <= GameState::mostCount;
    case 'f':
        return (value.As<double>() || value.As<int64_t>()) && value.To<float>();
    case 'b':
        return value.As<bool>();
    case 't':
        return value.As<std::string>();
    case 'v':
        return isListOf('f') && value.Items().size() == 3;
    case 'I':
        return isListOf('i');
    // Every letter without a case of its own lands here and is taken for a list of texts, so a new
    // kind of argument needs its case above.
    default: // 'T'
        return isListOf('t');
    }
}

bool NetworkCall::Fits(const RelayCall& call) const
{
    // Pairs the letters with the arguments in order and fails when their numbers differ: "it"
    // takes [3, "a"], but neither [3] nor ["a", 3].
    return std::ranges::equal(arguments, call.args, IsOf);
}

// Devices are known to all, so only the account with them shows whose seat it is.
static bool IsPlayedBy(const Player& seat, const RelayCall& call)
{
    return !seat.deviceId.empty() && seat.deviceId == call.device && seat.userId == call.user;
}

static bool IsOnTurn(const RelayCall& call)
{
    const int place = GameManager::GetCurrentTurn();
    return place >= 0 && IsPlayedBy(*GameManager::players[std::size_t(place)], call);
}

// Mostly that is the seat before. Only the first turn of a match may follow any: the one that claimed the last land.
static bool WasOnTurn(const RelayCall& call)
{
    const auto& seats = GameManager::players;
    int place = GameManager::GetCurrentTurn();
    if (place < 0) return false;
    // The game's former player is asked first. If there is none, or another device plays it, the
    // seats before the one on turn are still looked at below.
    if (const Player* former = GameManager::game()->formerPlayer(); former && IsPlayedBy(*former, call)) return true;
    // Walks back from the seat on turn; adding the size first keeps the remainder from going
    // negative. With four seats and place 0 it looks at (0 + 4 - 1) % 4 = 3, then 2, then 1, and
    // ends before it would come round to the seat on turn itself.
    for (std::size_t i = 1; i < seats.size(); ++i) {
        place = (place + int(seats.size()) - 1) % int(seats.size());
        const Player& before = *seats[std::size_t(place)];
        // The first seat that isn't defeated settles it either way. If seat 3 is defeated, seat 2
        // counts as the one before seat 0, and seat 1 isn't asked any more.
        if (!before.isDefeated()) return IsPlayedBy(before, call);
    }
    return false;
}

// The argument names its actor either by device, as a text, or by seat, as a number; its type
// picks the rule.
static bool IsNamed(const Json& named, const RelayCall& call)
{
    const auto& seats = GameManager::players;
    if (const std::string* device = named.As<std::string>()) {
        auto isOfAnother = [&](const Player* seat) { return seat->deviceId == *device && seat->userId != call.user; };
        // The sender must name its own device, and no seat with that device may belong to another
        // account. A device without a seat passes too, since there is nobody to contradict it.
        return !device->empty() && *device == call.device && std::ranges::none_of(seats, isOfAnother);
    }
    const int place = named.To<int>().value_or(-1);
    if (place < 0 || place >= int(seats.size())) return false;
    const Player& seat = *seats[std::size_t(place)];
    // The host may speak for a seat only while an AI or the automation plays it; otherwise the
    // call has to come from the seat's own device and account.
    return IsPlayedBy(seat, call) || (call.byHost && (seat.isCurrentlyAI() || seat.IsCurrentlyAutomated()));
}

bool NetworkCall::MayCome(const RelayCall& call) const
{
    // Here the turn goes on before the others are told.
    const bool isOwn = NetworkManager::room() && call.from == NetworkManager::room()->me;
    // One matching bit is enough. The seat on turn may make calls marked OnTurn or Moving. Once
    // the turn has passed on, the seat before may still make OnTurn calls, but Moving ones only
    // when this very device sent them: a late RPC_Attack from another device that isn't the host
    // is refused, while a late RPC_SyncTime is taken. IsNamed comes last and reads the argument
    // chosen by the row, for RPC_ShowAnnoucement the second one.
    return senders & Anybody || (senders & Host && call.byHost) || (IsOfTurn() && IsOnTurn(call)) ||
           ((senders & OnTurn || (senders & Moving && isOwn)) && WasOnTurn(call)) ||
           (senders & Named && IsNamed(call.args[std::size_t(named)], call));
}
