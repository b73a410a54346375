// What the others see and hear of a player's moves: battles, reinforcements, and what happens on the board.
#include "core/settings/Settings.h"
#include "core/values/EnumUtil.h"
#include "core/values/IntUtil.h"
#include "core/values/ToolsColor.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchBattle.h"
#include "match/host/MatchBattleLog.h"
#include "match/host/MatchRelay.h"
#include "match/turns/CardTradeResult.h"
#include "network/NetworkScreens.h"
#include "network/match/NetworkUnitsReceivedMessage.h"
#include "network/match/NetworkZorv.h"
#include "network/room/Network.h"
#include <fmt/format.h>

namespace {
// The index stands for the player in a call, as a pointer means nothing on another device. Nobody
// becomes -1, which Network::GetSeat turns back into nullptr, so a battle without a winner keeps
// that on its way.
int IndexOf(const Player* player)
{
    return player ? player->IdxPlayer() : -1;
}

// The same for a territory: -1 says that there is none.
int IdOf(const Territory* territory)
{
    return territory ? territory->ID() : -1;
}

Territory* FindTerritory(int id)
{
    // Without a map there is no territory to find, so the caller has to reckon with nullptr.
    return MapManager::Map() ? MapManager::Map()->GetTerritoryByID(id) : nullptr;
}

// IsOnlineGame alone also holds while a match is being prepared; IsGame adds that it runs on the
// game screen.
bool IsOnlineMatch()
{
    return Network::IsGame() && Network::IsOnlineGame();
}

// Both the receiver of RPC_Vibrate and the local half of Vibrate. Each device decides for itself
// whether the index is its own player, and an index without a seat does nothing.
void VibrateFor(int index)
{
    if (Network::IsDevicePlayer(index)) Settings::Vibrate();
}

// On the game screen the player is found, and the message opens at once and goes into the battle
// log. On a screen before the match it waits in the cache, where a later one replaces it. In other
// cases it is dropped.
void TakeReceivedUnits(int index, const std::string& text)
{
    if (!Network::IsOnlineGame()) return;
    const UnitHandoutInfo info = UnitHandoutInfo::Deserialize(text);
    if (Player* player = Network::GetPlayer(index)) {
        MatchHost::Announcements().Open(MatchAnnouncements::Type::unitsReceived, player, {}, 0, &info);
        MatchHost::BattleLog().AddStartTurn(GameManager::currentRound, *player);
    } else if (NetworkScreens::Get().IsBeforeMatch()) {
        // There is no player to point to yet, so the bare index is stored, and Open checks it
        // later.
        NetworkUnitsReceivedMessage::cached = {index, info};
    }
}
} // namespace

std::optional<NetworkUnitsReceivedMessage> NetworkUnitsReceivedMessage::cached;

void NetworkUnitsReceivedMessage::Open() const
{
    // The index came from another device before the players could be looked up, so its range is
    // checked only here. With 4 players, 0 to 3 open the message, while -1 and 4 do nothing. The
    // seat is read directly, without asking whether the game screen is showing.
    if (playerIdx >= 0 && playerIdx < GameManager::PlayerCount())
        MatchHost::Announcements().Open(MatchAnnouncements::Type::unitsReceived,
                                        GameManager::players[std::size_t(playerIdx)], {}, 0, &info);
}

// Offline the base class handles the battle. Online the call goes to everybody, and RPC_All also
// runs the receiver in ListenToNews on this device before it returns, so showing the battle here
// as well would show it twice.
void NetworkZorv::AttackResults(const MatchBattle& battle)
{
    if (!Network::IsGame()) return;
    if (!Network::IsOnlineGame()) return MatchRelay::AttackResults(battle);
    // The order has to agree with the parameters of the receiver: ten whole numbers, two texts, a
    // bool and a whole number. The first text only holds its place, as the receiver leaves it
    // unnamed; without it the augments would move up and the call would no longer fit.
    Network::Common().RPC_All("RPC_AttackResults", battle.round, IndexOf(battle.attacker), IndexOf(battle.defender),
                              IdOf(battle.attackCountry), IdOf(battle.defendCountry), battle.attackUnits,
                              battle.defendUnits, battle.attackLoss, battle.defendLoss, IndexOf(battle.winner),
                              std::string(), battle.defendAugments, battle.isDefenderOut, battle.cardsSeized);
}

void NetworkZorv::PlayerTradedCards(const CardTradeResult& result)
{
    // The player is checked first because the call reads their index. Only the others are told, so
    // nothing is announced or logged on this device from here.
    if (result.player && Network::IsOnlineGame())
        Network::Common().RPC_Others("RPC_PlayerTradedCards", result.player->IdxPlayer(), result.troopsGained,
                                     result.cardTypes, result.cardTroops, result.bonusTerritories, result.bonusTroops,
                                     result.isForced);
}

void NetworkZorv::ShowDefeated(Player& player)
{
    // The receiver parses the text as a name of MatchAnnouncements::Type, so renaming that value
    // means changing it here too. The last 0 is not read there, but the call has to carry it to
    // keep its form.
    if (IsOnlineMatch()) Network::Common().RPC_Others("RPC_ShowAnnoucement", "defeated", player.IdxPlayer(), 0);
}

void NetworkZorv::ShowReceivedUnits(Player& player, const UnitHandoutInfo& info)
{
    // A call can't carry the struct itself, so it travels as text, which TakeReceivedUnits reads
    // back.
    if (IsOnlineMatch())
        Network::Common().RPC_Others("RPC_ShowReceivedUnits", player.IdxPlayer(), UnitHandoutInfo::Serialize(info));
}

// RPC_Others leaves this device out, so it does its own part afterwards. Offline that is the only
// part.
void NetworkZorv::Vibrate(Player& player)
{
    if (!Network::IsGame()) return;
    if (Network::IsOnlineGame()) Network::Common().RPC_Others("RPC_Vibrate", player.IdxPlayer());
    VibrateFor(player.IdxPlayer());
}

void NetworkZorv::ShowStalling(Player& player)
{
    // No check is needed here, as NetworkAlert sends nothing outside an online game.
    Network::Alert().ShowStalling(player);
}

void NetworkZorv::ShowSurrender(Player& player)
{
    Network::Alert().ShowSurrender(player);
}

void NetworkZorv::TriggerExplosion(const glm::vec3& pos, const glm::vec4& color, bool isBig)
{
    // The color goes as hex text because a four-part vector is not among the kinds that a receiver
    // can take.
    if (IsOnlineMatch())
        Network::Common().RPC_Others("RPC_TriggerExplosion", pos, ToolsColor::ColorToHex_24bit(color), isBig);
}

void NetworkZorv::TriggerExplosionOnCountry(Territory& country, const glm::vec4& color, bool isBig)
{
    // The territory is named by its ID, which the receiving device looks up on its own map.
    if (IsOnlineMatch())
        Network::Common().RPC_Others("RPC_TriggerExplosionOnCountry", country.ID(), ToolsColor::ColorToHex_24bit(color),
                                     isBig);
}

void NetworkZorv::TriggerLabel(const glm::vec3& pos, std::string_view copy, const glm::vec4& color)
{
    if (IsOnlineMatch())
        Network::Common().RPC_Others("RPC_TriggerLabel", pos, copy, ToolsColor::ColorToHex_24bit(color));
}

void NetworkZorv::TriggerLabelOnCountry(Territory& country, std::string_view copy, const glm::vec4& color)
{
    if (IsOnlineMatch())
        Network::Common().RPC_Others("RPC_TriggerLabelOnCountry", country.ID(), copy,
                                     ToolsColor::ColorToHex_24bit(color));
}

void NetworkZorv::TriggerSelection(std::span<Territory* const> countries)
{
    // The names are sent as one text. An empty selection is sent too, as an empty text.
    if (!IsOnlineMatch()) return;
    std::string names;
    // The separator depends on the text so far and not on the position, so a null country leaves
    // no stray comma: A, null, B gives "A, B".
    for (const Territory* country : countries)
        if (country) names += (names.empty() ? "" : ", ") + country->TerritoryInfo()->name;
    Network::Common().RPC_Others("RPC_TriggerSelection", names);
}

void NetworkZorv::TriggerArrows(bool isFlat, std::span<const std::pair<Territory*, Territory*>> pairs)
{
    // Arrows from 3 to 7 and from 7 to 9 travel as "3,7 | 7,9". A missing end becomes -1, and no
    // pairs at all give an empty text, which is sent as well.
    if (!Network::IsOnlineGame()) return;
    std::string groups;
    for (auto [from, to] : pairs) groups += fmt::format("{}{},{}", groups.empty() ? "" : " | ", IdOf(from), IdOf(to));
    Network::Common().RPC_Others("RPC_TriggerArrows", isFlat, groups);
}

void NetworkZorv::PlayCharacterAnim(const Player& player, std::string_view type)
{
    // Here it is enough to be in an online game: the game screen needn't be showing on the sending
    // device.
    if (Network::IsOnlineGame()) Network::Common().RPC_Others("RPC_PlayCharacterAnim", player.IdxPlayer(), type);
}

void NetworkZorv::UpdateGameStatusTray(int diceCount, bool isBlitz, bool isOpen)
{
    if (Network::IsOnlineGame()) Network::Common().RPC_Others("RPC_UpdateGameStatusTray", diceCount, isBlitz, isOpen);
}

// What touches the board or the panels around it is heard by the match screen itself.
void NetworkZorv::ListenToNews()
{
    // Registering a name again replaces its receiver, so this may run more than once.
    // Network::Initialize drops the receivers, after which it has to run again. The parameter
    // types of each receiver must spell the form listed in NetworkCall, or it is logged and not
    // registered.
    NetworkBehaviour& common = Network::Common();
    common.Receive("RPC_AttackResults",
                   [](int round, int attacker, int defender, int from, int to, int attackUnits, int defendUnits,
                      int attackLoss, int defendLoss, int winner, const std::string&, const std::string& augments,
                      bool isDefenderOut, int cardsSeized) {
                       // The order differs from that of the call: the winner is tenth there but
                       // fourth here. Indices and IDs become pointers of this device, null where
                       // nothing is found.
                       const MatchBattle battle{round,
                                                Network::GetPlayer(attacker),
                                                Network::GetPlayer(defender),
                                                Network::GetPlayer(winner),
                                                FindTerritory(from),
                                                FindTerritory(to),
                                                attackUnits,
                                                defendUnits,
                                                attackLoss,
                                                defendLoss,
                                                augments,
                                                isDefenderOut,
                                                cardsSeized};
                       // Both territories must exist here, or the battle is dropped. The attacker,
                       // defender and winner may be null, so whoever handles the battle has to
                       // allow for that.
                       if (IsOnlineMatch() && battle.attackCountry && battle.defendCountry)
                           GameControl::OnAttackResults(battle);
                   });
    common.Receive("RPC_PlayerTradedCards",
                   [](int index, int troops, const std::vector<int>& types, const std::vector<int>& cardTroops,
                      const std::vector<std::string>& territories, int bonusTroops, bool isForced) {
                       Player* player = Network::GetPlayer(index);
                       // GetPlayer finds nobody unless the match is on the game screen, so a trade
                       // heard elsewhere is neither announced, logged nor counted.
                       if (!player) return;
                       const CardTradeResult trade{player,      troops,      types,   cardTroops,
                                                   territories, bonusTroops, isForced};
                       MatchHost::Announcements().ShowCardsTraded(trade);
                       MatchHost::BattleLog().AddCardTraded(GameManager::currentRound, trade);
                       player->RememberTrade(); // the board tells how many there were
                   });
    common.Receive("RPC_ShowAnnoucement", [](const std::string& type, int index, int) {
        using enum MatchAnnouncements::Type;
        // Left without a value until TryParse succeeds. The condition below reads it only after
        // that, so its order matters.
        MatchAnnouncements::Type known;
        Player* player = Network::GetPlayer(index);
        // The others need more than a player, or lock the match.
        if (!player || !EnumUtil::TryParse(type, known) || (known != defeated && known != nextPlayer)) return;
        MatchHost::Announcements().Open(known, player);
    });
    // These two are plain functions, as Vibrate needs the second one for this device too.
    common.Receive("RPC_ShowReceivedUnits", TakeReceivedUnits);
    common.Receive("RPC_Vibrate", VibrateFor);
}
