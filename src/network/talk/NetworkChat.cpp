/*
 * Sends what this device's player says as named calls to all devices, and shows the calls that
 * arrive on the current TalkHost. A call carries ids or player indices, which its handler turns
 * back into data and players, so names and argument order must agree between a Send method and its
 * handler. The constructor registers the handlers. Muting stays on this device: it filters what
 * arrives, and the speaker is told nothing.
 */
#include "network/talk/NetworkChat.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvChat.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include "network/room/Network.h"
#include "network/talk/TalkHost.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
// Only where it can be shown: not on the way back into the match, nor after it.
bool CanHear()
{
    // The handlers ask this first, so a call that comes too late is dropped quietly instead of
    // being logged for a missing player.
    return Network::IsGame() && (Network::IsOnlineGame() || Config::allowChatInSinglePlayer);
}

const Player* OwnPlayer()
{
    return Network::IsGame() ? GameManager::game()->devicePlayer() : nullptr;
}

void Count(std::string_view event, std::string_view parameter, std::string_view value)
{
    Zorv::SetChatUsageCount(Zorv::ChatUsageCount() + 1);
    Telemetry::Get().SendEvent(event, parameter, value);
}
} // namespace

NetworkChat::NetworkChat() : NetworkBehaviour(2)
{
    ListenToPublic();
    ListenToPrivate();
}

// Who isn't heard

bool NetworkChat::IsMuted() const
{
    // With four players, three muted give 3 + 1 >= 4, so all are muted; two give 3 >= 4, so they
    // aren't. Without the test for an empty match, 0 + 1 >= 0 would count as all muted.
    return !GameManager::players.empty() && _muted.size() + 1 >= GameManager::players.size();
}

bool NetworkChat::IsMuted(const Player& player) const
{
    return std::ranges::find(_muted, &player) != _muted.end();
}

void NetworkChat::ToggleMuted()
{
    // Read before the list is emptied, as the answer comes from that list. If only some were muted
    // this is false, and all but this device's player become muted.
    const bool wereMuted = IsMuted();
    _muted.clear();
    if (!wereMuted)
        std::ranges::copy_if(GameManager::players, std::back_inserter(_muted),
                             [](const Player* player) { return !player->isDevice(); });
    Telemetry::Get().SendEvent(wereMuted ? "GameChatAllUnmuted" : "GameChatAllMuted");
}

void NetworkChat::ToggleMuted(const Player& player)
{
    // std::erase gives the number of entries removed, so one step both unmutes and tells whether
    // the player was muted. Players are compared by address, and the list doesn't own them.
    const bool wasMuted = std::erase(_muted, &player);
    if (!wasMuted) _muted.push_back(&player);
    Telemetry::Get().SendEvent(wasMuted ? "GameChatPlayerUnmuted" : "GameChatPlayerMuted");
}

// What this device's player says

void NetworkChat::Say(std::string_view call, std::string_view id, std::string_view event)
{
    const Player* own = OwnPlayer();
    if (!own) return;
    // Offline nothing is sent, yet the use is still counted below.
    if (Network::IsOnlineGame()) RPC_All(call, id, own->IdxPlayer());
    Count(event, "ID", id);
}

void NetworkChat::SendEmoji(const DChatEmoji& emoji)
{
    Say("RPC_SendEmoji", emoji.id, "GameChatPublicEmojiSent");
}

void NetworkChat::SendEmote(const DChatEmote& emote)
{
    Say("RPC_SendEmote", emote.id, "GameChatPublicEmojiSent");
}

void NetworkChat::SendMessage(const DChatMessage& message)
{
    Say("RPC_SendMessage", message.id, "GameChatPublicMessageSent");
}

void NetworkChat::SendAttack(const Player& player, const Player& attacked)
{
    const Player* own = OwnPlayer();
    if (!own) return;
    // Speaker, listener, victim: the handler in ListenToPrivate reads them in this order, and the
    // compiler wouldn't notice two swapped indices.
    if (Network::IsOnlineGame()) RPC_All("RPC_SendAttack", own->IdxPlayer(), player.IdxPlayer(), attacked.IdxPlayer());
    // Seen from the speaker: if player 0 asks player 2 to attack player 0 it is "Attack Me", for
    // player 2 it is "Attack You", and for player 1 "Attack Other".
    Count("GameChatPrivateAttackRequestSent", "Type",
          &attacked == own       ? "Attack Me"
          : &attacked == &player ? "Attack You"
                                 : "Attack Other");
}

void NetworkChat::SendReaction(const Player& player, const DChatReaction& reaction)
{
    const Player* own = OwnPlayer();
    if (!own) return;
    if (Network::IsOnlineGame()) RPC_All("RPC_SendReaction", reaction.id, own->IdxPlayer(), player.IdxPlayer());
    Count("GameChatPrivateEmojiSent", "ID", reaction.id);
}

// What the others say, and this one's own words

void NetworkChat::ListenToPublic()
{
    // The public calls differ only in how an id is looked up and shown, so that part is passed in
    // as show. The handler keeps call and what as views, so the text behind them must outlive it,
    // as literals do.
    auto listen = [this](std::string_view call, std::string_view what, auto show) {
        Receive(call, [this, call, what, show](const std::string& id, int sender) {
            if (!CanHear()) return;
            const Player* speaker = Network::GetPlayer(sender);
            if (!speaker)
                return Log::Error(fmt::format("[{}] Could not find the sender of this {} | ID: {} | Sender Index: {}",
                                              call, what, id, sender));
            if (!IsMuted(*speaker)) show(id, *speaker);
        });
    };
    listen("RPC_SendEmoji", "emoji", [](const std::string& id, const Player& speaker) {
        if (const DChatEmoji* emoji = GameData::chatEmoji().Item(id)) TalkHost::Get().ShowEmoji(*emoji, speaker);
    });
    listen("RPC_SendEmote", "emote", [](const std::string& id, const Player& speaker) {
        if (const DChatEmote* emote = GameData::chatEmote().Item(id)) TalkHost::Get().ShowEmote(*emote, speaker);
    });
    listen("RPC_SendMessage", "message", [](const std::string& id, const Player& speaker) {
        const DChatMessage* message = GameData::chatMessage().Item(id);
        // Ids that the game's own data doesn't know are looked for among the community messages.
        // If they aren't there either, nothing is shown.
        if (!message) message = Zorv::Chat().GetCommunityMessage(id);
        if (message) TalkHost::Get().ShowMessage(*message, speaker);
    });
}

// Every device hears it, those of the two alone show it.
void NetworkChat::ListenToPrivate()
{
    auto isForUs = [this](const Player& speaker, const Player& listener) {
        // If player 0 speaks to player 2, the devices of these two pass and that of player 1
        // doesn't. A muted speaker fails on either.
        return !IsMuted(speaker) && (speaker.isDevice() || listener.isDevice());
    };
    Receive("RPC_SendAttack", [isForUs](int sender, int target, int attacked) {
        if (!CanHear()) return;
        const Player *speaker = Network::GetPlayer(sender), *listener = Network::GetPlayer(target),
                     *victim = Network::GetPlayer(attacked);
        if (!speaker || !listener || !victim)
            return Log::Error(fmt::format("[RPC_SendAttack] Could not find the sender or player of this attack | "
                                          "Sender Index: {} | Player Index: {} | Attacked Index: {}",
                                          sender, target, attacked));
        if (isForUs(*speaker, *listener)) TalkHost::Get().ShowAttack(*speaker, *listener, *victim);
    });
    Receive("RPC_SendReaction", [isForUs](const std::string& id, int sender, int player) {
        if (!CanHear()) return;
        const Player *speaker = Network::GetPlayer(sender), *listener = Network::GetPlayer(player);
        if (!speaker || !listener)
            return Log::Error(fmt::format("[RPC_SendReaction] Could not find the sender or player of this attack | "
                                          "Sender Index: {} | Player Index: {}",
                                          sender, player));
        const DChatReaction* reaction = GameData::chatReaction().Item(id);
        if (reaction && isForUs(*speaker, *listener)) TalkHost::Get().ShowReaction(*reaction, *speaker);
    });
}
