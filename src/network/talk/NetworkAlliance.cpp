/*
 * Keeps the alliances between players the same on all devices of an online match. The sending
 * methods check whether a call makes sense and then pass seat indexes to everyone; they don't
 * touch the alliance state themselves. The handlers registered in the constructor change it,
 * looking the seats up again and updating what each of the two thinks of the other. A request sets
 * Sent on one side and Pending on the other, and an answer makes both Active or None. The screen
 * is refreshed through TalkHost.
 */
#include "network/talk/NetworkAlliance.h"
#include "backend/Zorv.h"
#include "core/device/Telemetry.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "data/TranslationData.h"
#include "match/MatchHost.h"
#include "match/host/MatchAchievements.h"
#include "match/players/Player.h"
#include "network/room/Network.h"
#include "network/talk/TalkHost.h"

namespace {
bool IsPlaying()
{
    return Network::IsGame() && Network::IsOnlineGame();
}

// "1,4"
std::string ToText(std::span<Player* const> players)
{
    std::string text;
    for (const Player* player : players) text += (text.empty() ? "" : ",") + std::to_string(player->IdxPlayer());
    return text;
}

// Reverses ToText, but leaves out what is no number and seats that don't exist: "1,x,4" gives the
// players 1 and 4 if both have a seat.
std::vector<Player*> ReadPlayers(const std::string& text)
{
    std::vector<Player*> players;
    for (std::string_view piece : StringUtil::SplitAt(text, ",")) {
        int index = 0;
        if (!IntUtil::TryParseInt(piece, index)) continue;
        if (Player* player = Network::GetSeat(index)) players.push_back(player);
    }
    return players;
}

// Two players, and what each thinks of the other.
struct Pair {
    Pair(int senderIndex, int receiverIndex)
        : sender(Network::GetSeat(senderIndex)), receiver(Network::GetSeat(receiverIndex))
    {
        // With a missing seat, or one player twice, both infos stay null and the pair tests as
        // false. The handlers test it before they use SetState or Show.
        if (!sender || !receiver || sender == receiver) return;
        sent = sender->GetSocialInfo(receiver);
        received = receiver->GetSocialInfo(sender);
    }
    explicit operator bool() const { return sent; }
    void SetState(AllianceState state) const { sent->allianceState = received->allianceState = state; }
    void Show(AllianceAction action, bool fromAutomation = false) const
    {
        // Only the device of the receiver shows the message, while the refresh below runs on every
        // device that got the call.
        if (receiver->isDevice() && Network::IsGame()) TalkHost::Get().ShowAlliance(action, *sender, fromAutomation);
        Refresh();
    }
    static void Refresh()
    {
        if (Network::IsGame()) TalkHost::Get().OnAlliancesChanged();
    }

    Player *sender, *receiver;
    SocialInfo *sent = nullptr, *received = nullptr;
};
} // namespace

// Registers the handlers at construction, so that they are in place before calls for this object
// come in.
NetworkAlliance::NetworkAlliance() : NetworkBehaviour(3)
{
    ListenToAlliances();
    ListenToAutomation();
}

void NetworkAlliance::SendAllianceRequest(Player& sender, Player& receiver)
{
    const SocialInfo* info = sender.GetSocialInfo(&receiver);
    // CanSendAllianceRequest is asked on the sender's own view of the receiver. A request that
    // fails here is neither sent nor counted as chat usage.
    if (!IsPlaying() || !info || !info->CanSendAllianceRequest()) return;
    RPC_All("RPC_SendAllianceRequest", sender.IdxPlayer(), receiver.IdxPlayer());
    Zorv::SetChatUsageCount(Zorv::ChatUsageCount() + 1);
    Telemetry::Get().SendEvent("GameChatAllianceRequested");
}

void NetworkAlliance::AcceptAllianceRequest(Player& sender, Player& receiver)
{
    // The state isn't tested here; the handler ignores an acceptance without a request on each
    // device.
    if (!IsPlaying() || !sender.GetSocialInfo(&receiver)) return;
    RPC_All("RPC_AcceptAllianceRequest", sender.IdxPlayer(), receiver.IdxPlayer());
    Telemetry::Get().SendEvent("GameChatAllianceAccepted");
}

void NetworkAlliance::RejectAllianceRequest(Player& sender, Player& receiver)
{
    if (!IsPlaying() || !sender.GetSocialInfo(&receiver)) return;
    RPC_All("RPC_RejectAllianceRequest", sender.IdxPlayer(), receiver.IdxPlayer());
    Telemetry::Get().SendEvent("GameChatAllianceRejected");
}

void NetworkAlliance::BreakAlliance(Player& sender, Player& receiver, bool fromAutomation)
{
    if (!IsPlaying() || !sender.GetSocialInfo(&receiver)) return;
    // The flag travels along so that the receiver's message can tell a break by automation from
    // one by hand.
    RPC_All("RPC_BreakAlliance", sender.IdxPlayer(), receiver.IdxPlayer(), fromAutomation);
    Telemetry::Get().SendEvent("GameChatAllianceBroken");
}

// Ends an alliance quietly: no telemetry is sent, and the handler shows no message.
void NetworkAlliance::ClearAlliance(Player& sender, Player& receiver)
{
    if (IsPlaying() && sender.GetSocialInfo(&receiver))
        RPC_All("RPC_ClearAlliance", sender.IdxPlayer(), receiver.IdxPlayer());
}

void NetworkAlliance::SyncAutomatedBrokenAlliances(Player& player, std::span<Player* const> alliancesBroken)
{
    // The players go as one text of seat indexes, since a call can't carry pointers to them.
    if (IsPlaying()) RPC_All("RPC_SyncAutomatedBrokenAlliances", player.IdxPlayer(), ToText(alliancesBroken));
}

void NetworkAlliance::WarnAutomatedBrokenAlliances(Player& player, std::span<Player* const> alliancesBroken)
{
    if (IsPlaying()) RPC_All("RPC_WarnAutomatedBrokenAlliances", player.IdxPlayer(), ToText(alliancesBroken));
}

void NetworkAlliance::ListenToAlliances()
{
    using enum AllianceState;
    // The names and the order of arguments have to match those of the RPC_All calls above.
    Receive("RPC_SendAllianceRequest", [](int sender, int receiver) {
        const Pair pair(sender, receiver);
        if (!pair) return;
        // Two who ask each other at the same moment both have an answer to give, whose call ever came first.
        const bool wasAsked = pair.sent->allianceState == Pending;
        // If A asks B, A's side becomes Sent and B's Pending. If B's own request then arrives, B
        // is the sender and its side is already Pending, so it stays so, and A's side becomes
        // Pending too. Either can now accept.
        pair.sent->allianceState = wasAsked ? Pending : Sent;
        pair.received->allianceState = Pending;
        pair.sent->allianceRejectCount = 0;
        pair.sent->lastAllianceRequestTime = float(Clock::Unscaled());
        pair.Show(AllianceAction::Requested);
    });
    Receive("RPC_AcceptAllianceRequest", [](int sender, int receiver) {
        const Pair pair(sender, receiver);
        // The sender is the one who accepts, so its side must be Pending. The side of who asked is
        // Sent, which doesn't pass, and a repeated acceptance finds Active and counts no
        // achievement twice.
        if (!pair || pair.sent->allianceState != Pending) return; // nobody becomes an ally unasked
        pair.SetState(Active);
        pair.sent->allianceRejectCount = 0;
        // The receiver is the player who had asked, and it's on that device that all three
        // achievements advance by one.
        if (pair.receiver->isDevice())
            for (const char* achievement : {"a_alliance1", "a_alliance25", "a_alliance50"})
                MatchHost::Achievements().Increment(achievement);
        pair.Show(AllianceAction::Accepted);
    });
    Receive("RPC_RejectAllianceRequest", [](int sender, int receiver) {
        const Pair pair(sender, receiver);
        if (!pair) return;
        pair.SetState(None);
        // The count is kept on the side of who rejects. If B rejects A twice, B's side has 2, and
        // A's new requests don't clear it, as they reset A's side. It returns to 0 when B asks,
        // accepts, breaks or clears.
        ++pair.sent->allianceRejectCount;
        pair.Show(AllianceAction::Rejected);
    });
    Receive("RPC_BreakAlliance", [](int sender, int receiver, bool fromAutomation) {
        const Pair pair(sender, receiver);
        if (!pair) return;
        pair.SetState(None);
        pair.sent->allianceRejectCount = 0;
        pair.Show(AllianceAction::Broken, fromAutomation);
    });
}

void NetworkAlliance::ListenToAutomation()
{
    Receive("RPC_ClearAlliance", [](int sender, int receiver) {
        const Pair pair(sender, receiver);
        if (!pair) return;
        pair.SetState(AllianceState::None);
        pair.sent->allianceRejectCount = 0;
        // Refreshes the display without Show, so the receiver gets no message.
        Pair::Refresh();
    });
    Receive("RPC_SyncAutomatedBrokenAlliances", [](int index, const std::string& alliancesBroken) {
        // The new list replaces the former one, so an empty text clears it.
        if (Player* player = Network::GetSeat(index)) player->alliancesBrokenAutomation = ReadPlayers(alliancesBroken);
    });
    Receive("RPC_WarnAutomatedBrokenAlliances", [](int index, const std::string& alliancesBroken) {
        constexpr float seconds = 5;
        // The call reaches everyone, but the warning concerns just the player on this device. It
        // appears once for each former ally, in that ally's name.
        if (!Network::IsDevicePlayer(index)) return;
        const std::string_view text = TranslationData::copy().ui_game_chat_allianceBrokeOfflineMessage()->copy();
        for (const Player* former : ReadPlayers(alliancesBroken))
            TalkHost::Get().ShowText(text, *former, true, seconds);
    });
}
