/*
 * Turns what the match reports into coloured text entries and keeps the latest of them, newest
 * first. Each Add method first decides whether the event may be told at all, then builds its
 * message and hands it to Add, which stores it and raises Changed. The fog works at two points:
 * when an entry is written, by leaving it out, shortening it or naming its witnesses, and when it
 * is read, where Readable compares those witnesses with the player on turn.
 */
#include "screens/game/log/GameLog.h"
#include "core/settings/Config.h"
#include "core/values/ColorUtil.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "data/TranslationData.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchBattle.h"
#include "match/turns/CardTradeResult.h"
#include "ui/elements/TextLabelUtil.h"
#include <fmt/format.h>

using LogType = GameLogData::LogType;

namespace {
const auto& Copy()
{
    return TranslationData::copy();
}

// Players who share a device read no more of each other in the fog than they would on their own.
std::vector<Ref<Player>> Witnesses(const Territory& from, const Territory& to, const Player* defender = nullptr)
{
    std::vector<Ref<Player>> found;
    // An empty list means that everybody may read the entry. Witnesses are needed just for a fog
    // match offline with at least two humans.
    if (!GameManager::isFogOfWar || Config::SetupIsOnline() || GameManager::HumanPlayerCount() < 2) return found;
    for (Player* player : GameManager::players) {
        auto sees = [player](const Territory& land) {
            // A land counts as seen by its owner and by a player for whom FortifyCountries finds
            // at least one land.
            return land.Player() == player || !land.FortifyCountries(player).empty();
        };
        // The owner of the first land and the defender read it in any case; others have to see
        // both ends. The defender is passed separately, so it does not matter who owns the land by
        // now.
        if (player == from.Player() || player == defender || (sees(from) && sees(to))) found.emplace_back(*player);
    }
    return found;
}

// In the colour of whom it belongs to.
std::string Colored(std::string_view text, const Player* player)
{
    // Land without an owner keeps the plain text colour.
    return player ? StringUtil::ColorRichText(text, ColorUtil::Readable(player->Color())) : std::string(text);
}

std::string Colored(int number, const Player* player)
{
    return Colored(IntUtil::ToString(number), player);
}

std::string NameOf(const Territory& territory)
{
    return Colored(territory.GetName(MatchHost::Account().Language()), territory.Player());
}

// "Europe, Asia & Africa"
std::string Listed(const std::vector<std::string>& names, const Player& player, std::string_view between)
{
    std::string list;
    for (std::size_t i = 0; i < names.size(); ++i) {
        // With ", " between, three names give "A, B & C" and two give "A & B"; the last gap is
        // always the "&".
        if (i) list += i + 1 == names.size() ? " & " : between;
        list += StringUtil::BoldRichText(Colored(names[i], &player));
    }
    return list;
}

std::string ReasonsFor(const UnitHandoutInfo& info, const Player& player)
{
    std::string lines;
    auto add = [&lines](int bonus, const std::string& line) {
        // Reasons that brought no troops get no line.
        if (bonus > 0) lines += line + "\n";
    };
    add(info.territoryBonus, Copy().battleLog_territoriesBonus()->Vars(info.territoryCount, info.territoryBonus));
    // Checked besides the bonus, since without names the sentence would have a gap where the list
    // belongs.
    if (!info.continentNames.empty())
        add(info.continentBonus, fmt::format("{} {}{}", Copy().battleLog_bonusForOccupying()->copy(),
                                             Listed(info.continentNames, player, ", "),
                                             Copy().battleLog_continentTroopBonus()->Vars(info.continentBonus)));
    add(info.capitalBonus, Copy().battleLog_bonusForControlling()->Vars(info.capitalCount, info.capitalBonus));
    add(info.startingOrderBonus,
        Copy().battleLog_startingAsPlayer()->Vars(player.IdxPlayer() + 1, info.startingOrderBonus));
    add(info.zombieBonus, Copy().battleLog_risenFromTheDead()->Vars(info.zombieBonus));
    return lines;
}

std::string SetsOf(const CardTradeResult& trade)
{
    std::string lines;
    // Counts whole sets only: if a set is three cards, seven types give two lines and the seventh
    // card is passed over.
    for (std::size_t set = 0; Card::perSet * (set + 1) <= trade.cardTypes.size(); ++set) {
        const int* types = &trade.cardTypes[Card::perSet * set];
        lines += fmt::format("• {} + {} + {}", Card::GetTypeCopy(types[0]), Card::GetTypeCopy(types[1]),
                             Card::GetTypeCopy(types[2]));
        // There may be fewer troop numbers than sets, so each index is checked before it is read.
        if (set < trade.cardTroops.size())
            lines += Copy().battleLog_continentTroopBonus()->Vars(trade.cardTroops[set]) + "\n";
    }
    return lines;
}
} // namespace

void GameLog::Clear()
{
    _entries.clear();
    Changed.Raise();
}

void GameLog::Add(GameLogData entry)
{
    // Inserting at the front keeps the newest first, so cutting the tail drops the oldest. Both
    // move entries in memory: pointers from Readable hold only until the next Add or Clear.
    _entries.insert(_entries.begin(), std::move(entry));
    if (_entries.size() > ItemsCount) _entries.resize(ItemsCount);
    Changed.Raise();
}

std::vector<GameLogData*> GameLog::Readable()
{
    const GameControl* game = GameManager::game();
    const Player* reader = game ? game->player() : nullptr;
    // With no reader, entries that have witnesses stay hidden during a computer player's turn, and
    // those without are still shown.
    if (reader && reader->isAi()) reader = nullptr; // nobody knows who looks on
    std::vector<GameLogData*> found;
    // Once the match has ended there is nothing left to hide, and every entry can be read.
    for (GameLogData& entry : _entries)
        if (entry.Witnesses.empty() || GameManager::hasEnded ||
            std::ranges::find(entry.Witnesses, reader, &Ref<Player>::Get) != entry.Witnesses.end())
            found.push_back(&entry);
    return found;
}

void GameLog::AddStartTurn(int round, Player& player)
{
    const UnitHandoutInfo info = GameManager::game()->GetHandoutUnitInfo(player);
    std::string message = Copy().battleLog_playerStartsTurn()->Vars(player.ColoredDisplayName(), info.Total());
    // In the fog the total is told but not its reasons, which would give away how many lands and
    // which continents the player holds.
    if (!GameManager::isFogOfWar) message = TextLabelUtil::WithColon(message) + "\n" + ReasonsFor(info, player);
    Add({round, player, LogType::StartTurn, std::move(message)});
}

void GameLog::AddBattle(const MatchBattle& battle)
{
    // All three players are dereferenced further on, so a battle that lacks one is not logged.
    if (!battle.attacker || !battle.defender || !battle.winner) return;
    const bool isOwn = battle.attacker->isDevice() || battle.defender->isDevice();
    // A battle of this device's player is always told; one between others needs both lands in
    // sight.
    if (isOwn || (battle.attackCountry->IsVisible() && battle.defendCountry->IsVisible())) AddAttack(battle);
    // Stands outside the check above: that a player is out is told even when the battle itself was
    // hidden.
    if (battle.isDefenderOut) AddDefeated(battle.round, *battle.attacker, *battle.defender, battle.cardsSeized);
}

void GameLog::AddAttack(const MatchBattle& battle)
{
    Player &attacker = *battle.attacker, &defender = *battle.defender;
    const eLanguage language = MatchHost::Account().Language();
    // The lands are coloured by the two sides of the battle and not through NameOf, which goes by
    // the present owner. The numbers run from before to after: 10 units with 3 lost are told as
    // 10, 3 and 7.
    Add({battle.round, attacker, LogType::Attack,
         Copy().battleLog_attackSummary()->Vars(
             attacker.ColoredDisplayName(), "", defender.ColoredDisplayName(), battle.defendAugments,
             Colored(battle.attackCountry->GetName(language), &attacker),
             Colored(battle.defendCountry->GetName(language), &defender), Colored(battle.attackUnits, &attacker),
             Colored(battle.defendUnits, &defender), Colored(battle.attackLoss, &attacker),
             Colored(battle.defendLoss, &defender), Colored(battle.attackUnits - battle.attackLoss, &attacker),
             Colored(battle.defendUnits - battle.defendLoss, &defender), battle.winner->ColoredDisplayName()),
         0, Witnesses(*battle.attackCountry, *battle.defendCountry, &defender)});
}

void GameLog::AddDefeated(int round, Player& attacker, Player& defender, int cardsSeized)
{
    std::string message =
        Copy().battleLog_defeated()->Vars(attacker.ColoredDisplayName(), defender.ColoredDisplayName());
    if (cardsSeized > 0)
        message += fmt::format(" {} {}", Copy().battleLog_seizedTerritory()->Vars(cardsSeized),
                               (cardsSeized == 1 ? Copy().batteLog_card() : Copy().batteLog_cards())->copy());
    // No witnesses are named, so everybody at the device reads this.
    Add({round, attacker, LogType::Defeated, std::move(message)});
}

void GameLog::AddFortify(int round, Territory& from, Territory& to, int units)
{
    Player* player = from.Player();
    // The owner is needed as the entry's player, and a move with either end out of sight is left
    // out altogether.
    if (!player || !from.IsVisible() || !to.IsVisible()) return;
    Add({round, *player, LogType::Fortify,
         Copy().battleLog_fortifiedSummary()->Vars(
             player->ColoredDisplayName(), units,
             (units < 2 ? Copy().battleLog_troop() : Copy().battleLog_troops())->copy(), NameOf(from), NameOf(to)),
         0, Witnesses(from, to)});
}

void GameLog::AddCardTraded(int round, const CardTradeResult& trade)
{
    if (!trade.player) return;
    const Player& player = *trade.player;
    const int sets = int(trade.cardTypes.size()) / Card::perSet;
    // The total joins the troops for the sets with those for occupied lands: 10 and 2 are told as
    // 12.
    std::string message = Copy().battleLog_tradeSummary()->Vars(
        player.ColoredDisplayName(), sets, (sets < 2 ? Copy().battleLog_set() : Copy().battleLog_sets())->copy(),
        trade.troopsGained + trade.bonusTroops);
    // In the fog neither the bonus lands nor the traded cards are named, just the number of sets
    // and the total.
    if (!GameManager::isFogOfWar) {
        message = TextLabelUtil::WithColon(message) + "\n";
        if (trade.bonusTroops < 1)
            message += Copy().battleLog_noBonusTroops()->copy();
        else
            message += fmt::format("{} {}{}", Copy().battleLog_bonusForOccupying()->copy(),
                                   Listed(trade.bonusTerritories, player, " & "),
                                   Copy().battleLog_continentTroopBonus()->Vars(trade.bonusTroops));
        message += "\n" + SetsOf(trade);
    } else {
        message += "\n";
    }
    const auto* answer = trade.isForced ? Copy().ui_gameSelect_Filters_Yes() : Copy().ui_gameSelect_Filters_No();
    message += "\n" + Copy().battleLog_forcedToTradeIn()->Vars(answer->copy()) + "\n";
    Add({round, *trade.player, LogType::CardTrade, std::move(message)});
}

void GameLog::AddReconnected()
{
    Player* own = GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
    // Without a player of its own on this device there is nobody to name, so nothing is logged.
    if (!own) return;
    Add({GameManager::currentRound, *own, LogType::Reconnect,
         Copy().battleLog_playerReconnectedWarning()->Vars(own->ColoredDisplayName())});
}
