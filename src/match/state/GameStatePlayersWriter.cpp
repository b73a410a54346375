/*
 * Turns the running match into text made of keyed entries, in a full form and in a shorter one for
 * a scenario. The Add helpers append groups of entries to one shared Packages object, and the
 * small functions before them turn a single seat, card or territory into its element of a list.
 * Seat lists follow the order of GameManager::players and the owner and unit lists that of
 * Map::Territories(), so values belong together by position. Both public methods call HasMatch()
 * first and give back empty text when it fails, for the helpers follow the global match pointers
 * without checks of their own.
 */
#include "core/device/NetworkTime.h"
#include "core/settings/Config.h"
#include "core/values/BoolUtil.h"
#include "core/values/IntUtil.h"
#include "data/DMap.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/modes/ZombieOutbreaks.h"
#include "match/players/Player.h"
#include "match/state/GameState.h"
#include "match/turns/GameControl.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>

using enum eGameStateVariable;

namespace {
using Seats = std::vector<Player*>;

// Keeps the packed entries in the order they were added. Text() joins them without changing the
// list.
class Packages {
public:
    // Callers pass a single value, a list, or a list with the member or function that picks the
    // value from an element.
    template <class... Arguments> void Add(eGameStateVariable key, const Arguments&... arguments)
    {
        _packages.push_back(GameState::Pack(key, arguments...));
    }
    std::string Text() const { return GameState::Package(_packages); }

private:
    std::vector<std::string> _packages;
};

// std::invoke lets member be a data member, a method or a lambda. Cards of type A, C and Wild give
// "1,3,0", and an empty list gives empty text.
template <class List, class Member> std::string Join(const List& list, Member member)
{
    std::string text;
    for (bool isFirst = true; const auto& element : list) {
        if (!isFirst) text += ',';
        isFirst = false;
        // The cast is what lets an enum such as Card::CardType through; a fraction would be cut
        // off.
        text += IntUtil::ToString(int(std::invoke(member, element)));
    }
    return text;
}

// A wild card has no territory to ask, so it gives empty text.
std::string CardTerritory(const Card& card)
{
    return card.territory ? card.territory->IDText() : std::string();
}

// Written in hand order, so a place here matches the same place in the hand's territories.
std::string HandTypes(const Player* player)
{
    return Join(player->cards, &Card::type);
}

// A wild card is written as -1 to keep its place: territory 7, a wild card and territory 12 give
// "7,-1,12".
std::string HandTerritories(const Player* player)
{
    return Join(player->cards, [](const Card& card) { return card.territory ? card.territory->ID() : -1; });
}

// Like HandTerritories(), but a wild card leaves its place empty, as in "7,,12". Join() can't do
// this because it turns each element into a number. How many cards there are is to be read from
// HandTypes().
std::string HandTerritoriesOrNone(const Player* player)
{
    std::string text;
    for (std::size_t i = 0; i < player->cards.size(); ++i) {
        if (i > 0) text += ',';
        text += CardTerritory(player->cards[i]);
    }
    return text;
}

// With a fifth value only where it began the match as another one.
std::string AIEntry(const AI* ai)
{
    // The same four fields as for a seat with an AI, with the last three left empty.
    if (!ai) return "0,,,";
    const AI::Persona now = ai->GetPersona(), first = ai->FirstPersona();
    // Persona 4, difficulty 2 and type 1 give "1,4,2,1". If the seat began as persona 3, that
    // becomes "1,4,2,1,3".
    return fmt::format("1,{},{},{}", int(now), int(ai->GetDifficulty()), int(ai->GetType())) +
           (first == now ? std::string() : fmt::format(",{}", int(first)));
}

// Land without an owner gives empty text, which can't be mistaken for seat 0.
std::string Owner(const Territory* territory)
{
    return territory->Player() ? IntUtil::ToString(territory->Player()->IdxPlayer()) : std::string();
}

// A deploy that isn't settled yet counts as done when the match goes on from its save.
int Units(const Territory* territory)
{
    // Offline, 5 units with 3 pending are written as 8; online, as 5.
    return territory->Units() + (Config::SetupIsOnline() ? 0 : territory->PendingUnits());
}

// Rounds up, so a second that has begun counts as whole: 12.1 becomes 13, while 0 stays 0.
int WholeSeconds(float seconds)
{
    return int(std::ceil(seconds));
}

int TimePlayed(const Player* player)
{
    return WholeSeconds(player->statsTimePlayed);
}

int TurnTimeElapsed(const Player* player)
{
    return WholeSeconds(player->statsTurnTimeElapsed);
}

bool HasMatch()
{
    // The game pointer is tested first and the map data last; each test stops the ones after it.
    return GameManager::game() && !GameManager::players.empty() && MapManager::Map() && MapManager::MapData();
}

void AddDeck(Packages& text)
{
    const std::vector<Card>& deck = GameManager::game()->cards().CardsPool().Array();
    text.Add(players_packId, MapManager::MapData()->uid);
    // Both deck lists walk the same array, so type and territory at one position describe one
    // card.
    text.Add(players_deckCardsType, deck, &Card::type);
    text.Add(players_deckCardsTerritory, deck, CardTerritory);
}

void AddBoard(Packages& text)
{
    const Map& map = *MapManager::Map();
    text.Add(players_territoryPlayer, map.Territories(), Owner);
    text.Add(players_territoryUnits, map.Territories(), Units);
    // Blockers and portals are written only when the match has them, so their keys may be missing.
    if (GameManager::isBlockers) text.Add(players_territory_blockers, map.BlockedTerritories(), &Territory::ID);
    if (GameManager::portals != ePortals::Off)
        text.Add(players_territory_portals, map.PortalTerritories(), &Territory::ID);
    if (GameManager::gameMode != eGameMode::CapitalConquest) return;
    // This list has one value a seat, whereas the capitals below are a list of territories in map
    // order, whose length need not match the number of seats.
    text.Add(players_territory_original_capital, GameManager::players, &Player::OriginalCapitalID);
    std::vector<Territory*> capitals;
    std::ranges::copy_if(map.Territories(), std::back_inserter(capitals), &Territory::IsCapital);
    text.Add(players_territory_capital, capitals, &Territory::ID);
}

void AddLooks(Packages& text)
{
    const Seats& seats = GameManager::players;
    text.Add(players_avatarID, seats, &Player::avatarID);
    text.Add(players_colorID, seats, &Player::colorID);
    text.Add(players_frameID, seats, &Player::frameID);
    text.Add(players_diceID, seats, &Player::diceID);
    text.Add(players_troopID, seats, &Player::troopID);
}

void AddOutbreaks(Packages& text)
{
    if (GameManager::gameMode != eGameMode::ZombieApocalypse) return;
    ZombieOutbreaks* outbreaks = ZombieOutbreaks::OfMatch();
    // In this mode the key is written even while there is no outbreaks object; the list is then
    // empty.
    text.Add(zombie_outbreak_players, outbreaks ? outbreaks->playersOutbreakAffected : Seats(),
             [](const Player* player) { return ZombieOutbreaks::NumberOf(*player); });
}

// Goes through ordered pairs of seats, as what seat 0 thinks of seat 2 is kept apart from the
// reverse. Seat 0 ignoring seat 2 gives "0|2", and an alliance state of 1 between them gives
// "0|2|1".
void AddSocial(Packages& text)
{
    const Seats& seats = GameManager::players;
    std::vector<std::string> ignoring, reported, alliances, rejections;
    for (std::size_t a = 0; a < seats.size(); ++a)
        for (std::size_t b = 0; b < seats.size(); ++b) {
            const SocialInfo* info = seats[a]->GetSocialInfo(seats[b]);
            if (!info) continue;
            std::string pair = fmt::format("{}|{}", a, b);
            if (info->isIgnoring) ignoring.push_back(pair);
            if (info->hasReported) reported.push_back(pair);
            // Only what differs from the default is listed, so a missing pair means no alliance
            // or, below, no rejection.
            if (info->allianceState != AllianceState::None)
                alliances.push_back(fmt::format("{}|{}", pair, int(info->allianceState)));
            if (info->allianceRejectCount > 0)
                rejections.push_back(fmt::format("{}|{}", pair, info->allianceRejectCount));
        }
    text.Add(players_social_isIgnoring, ignoring);
    text.Add(players_social_hasReported, reported);
    text.Add(players_social_allianceState, alliances);
    text.Add(players_social_allianceRejectCount, rejections);
}

// Who sent this, and when, for the backend.
void AddSequence(Packages& text)
{
    const Player* sender = GameManager::game()->devicePlayer();
    // Without a seat on this device there is no sender, and the five entries are left out
    // together.
    if (!sender) return;
    text.Add(sequence_callID, GameManager::SequenceCallID());
    text.Add(sequence_player, sender->IdxPlayer());
    text.Add(sequence_userID, sender->userId);
    text.Add(sequence_time, NetworkTime::UtcNow().UnixSeconds());
    text.Add(sequence_gameTime, WholeSeconds(GameManager::SequenceGameTime));
}
} // namespace

std::string GameState::players()
{
    if (!HasMatch()) return {};
    const GameControl& game = *GameManager::game();
    const Seats& seats = GameManager::players;
    bool isOnline = Config::SetupIsOnline();

    Packages text;
    AddDeck(text);
    text.Add(players_names, seats, &Player::Name);
    text.Add(players_deviceIds, seats, &Player::deviceId);
    text.Add(players_units, seats, &Player::Units);
    text.Add(players_cards, seats, HandTypes);
    text.Add(players_cardTerritories, seats, HandTerritories);
    // Asks ai(), whereas scenarioPlayers() asks currentAI().
    text.Add(players_bot, seats, [](const Player* player) { return AIEntry(player->ai()); });
    AddBoard(text);
    text.Add(players_hasGoldName, seats, &Player::HasGoldNameText);
    AddLooks(text);
    text.Add(players_lobbyIndex, seats, &Player::lobbyIndex);
    text.Add(players_country, seats, &Player::country);
    text.Add(players_vip_flag, seats, &Player::vipFlag);
    text.Add(players_vip_platform, seats, &Player::vipPlatform);
    text.Add(players_vip_id, seats, &Player::vipID);
    text.Add(players_isForcedTradeCards, BoolUtil::ToIntString(game.cards().IsForcedTradeCards()));
    // A list within a list: each seat's element is itself a row of territory IDs joined by commas.
    text.Add(players_territoriesConquered, seats,
             [](const Player* player) { return Join(player->countriesConquered, &Territory::ID); });
    text.Add(players_attackedBy, seats,
             [](const Player* player) { return Join(player->attackedBy, &Player::IdxPlayer); });
    if (isOnline)
        text.Add(players_spectator, seats,
                 [](const Player* player) { return BoolUtil::ToIntString(player->isSpectator); });
    text.Add(players_ids, seats, &Player::userId);
    text.Add(players_stats_dice, seats, [](const Player* player) { return Join(player->statsDice, std::identity()); });
    text.Add(players_stats_defeated, seats, &Player::statsDefeated);
    text.Add(players_stats_lost, seats, &Player::statsLost);
    text.Add(players_stats_moved, seats, &Player::statsMoved);
    text.Add(players_stats_movedAutomated, seats, &Player::statsMovedAutomated);
    text.Add(players_stats_movedOffline, seats, &Player::statsMovedOffline);
    text.Add(players_stats_territoriesConquered, seats, &Player::statsCountriesConquered);
    text.Add(players_stats_cardsEarned, seats, &Player::statsCardsEarned);
    text.Add(players_stats_cardsTraded, seats, &Player::statsCardsTraded);
    // Not one value a seat but the seats' indices in order of defeat: seat 2 falling before seat 0
    // gives 2, then 0.
    text.Add(players_stats_defeatedOrder, game.playersLost, &Player::IdxPlayer);
    text.Add(players_stats_timePlayed, seats, TimePlayed);
    text.Add(players_stats_turnTimeElapsed, seats, TurnTimeElapsed);
    text.Add(game_currentRound, GameManager::currentRound);
    AddOutbreaks(text);
    if (isOnline) AddSocial(text);
    AddSequence(text);
    return text.Text();
}

// Leaves out user and device IDs, the sequence entries and the statistics other than the order of
// defeat.
std::string GameState::scenarioPlayers()
{
    if (!HasMatch()) return {};
    const Seats& seats = GameManager::players;
    std::string own = MatchHost::Account().DisplayName();

    Packages text;
    AddLooks(text);
    AddDeck(text);
    text.Add(players_names, seats, [&](const Player* player) {
        // The account's own seat is written as "P" in place of its name. Without the check for an
        // empty account name, a seat with an empty ServerName() would match it too.
        return !own.empty() && player->ServerName() == own ? std::string("P") : player->Name();
    });
    text.Add(players_units, seats, &Player::Units);
    text.Add(players_cards, seats, HandTypes);
    text.Add(players_cardTerritories, seats, HandTerritoriesOrNone);
    text.Add(players_bot, seats, [](const Player* player) { return AIEntry(player->currentAI()); });
    AddBoard(text);
    text.Add(players_stats_defeatedOrder, GameManager::game()->playersLost, &Player::IdxPlayer);
    // A scenario starts from round 1, whichever round the match had reached.
    text.Add(game_currentRound, 1);
    AddOutbreaks(text);
    return text.Text();
}
