/*
 * Keeps what belongs to one seat: its AI players, its alliances, its statistics and its view of
 * the board. Ownership is not stored here but read from the territories of the current map, and
 * the costlier counts are cached until the board or a change counter of Territory differs. A seat
 * has room for two AI players: _ai, and _automatedAi, which StartAutomation sets up to play for a
 * person and StopAutomation removes. Changes of automation go through the relay.
 */
#include "match/players/Player.h"
#include "core/settings/Config.h"
#include "core/values/ArrayUtil.h"
#include "core/values/ColorUtil.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "core/values/ToolsColor.h"
#include "data/DPlayerRating.h"
#include "engine/base/MainThread.h"
#include "engine/text/Literal.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/board/Region.h"
#include "match/board/Territory.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchAchievements.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchRelay.h"
#include "match/modes/ZombieOutbreaks.h"
#include "match/turns/GameControl.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
const std::vector<Territory*>& Board()
{
    static const std::vector<Territory*> none;
    const Map* map = MapManager::Map();
    return map ? map->Territories() : none;
}

const std::vector<Region*>& Continents()
{
    static const std::vector<Region*> none;
    const Map* map = MapManager::Map();
    return map ? map->Regions() : none;
}

// An AI player may be the one who asks for its end, so it goes after all that runs now.
void Retire(std::unique_ptr<AI>& ai)
{
    if (!ai) return;
    ai->StopAction();
    // The task does nothing but own the AI until the main thread is done with it. The move empties
    // the seat's pointer at once, so a new AI can take the place while the old one is still
    // finishing its call.
    MainThread::Post([gone = std::shared_ptr<AI>(std::move(ai))] {});
}
} // namespace

Player::Player(const std::string& name)
{
    SetName(name);
}

Player::~Player() = default;

void Player::SetupAI(AI::Type type, AI::Difficulty difficulty, AI::Persona persona)
{
    Retire(_ai);
    // The seat holds the new AI before Initialize runs, so whatever that calls already finds it
    // there.
    _ai = AI::CreateAI(type, *this, difficulty, persona);
    if (_ai) _ai->Initialize();
}

void Player::SetupAutomatedAI(AI::Type type, AI::Difficulty difficulty, AI::Persona persona)
{
    Retire(_automatedAi);
    _automatedAi = AI::CreateAI(type, *this, difficulty, persona);
    if (_automatedAi) _automatedAi->Initialize();
}

void Player::ClearAI()
{
    Retire(_ai);
    Retire(_automatedAi);
}

void Player::SetupHuman(bool isHost)
{
    if (isHost) SetLocalPhotonData();
}

int Player::IdxPlayer() const
{
    const auto& players = GameManager::players;
    // Without a game the answer is 0, while a player who is missing from the list of a running
    // game gets -1.
    if (!GameManager::game() || players.empty()) return 0;
    auto found = std::ranges::find(players, this);
    return found == players.end() ? -1 : int(found - players.begin());
}

bool Player::isOnline() const
{
    return networkActor != -1 && MatchHost::Relay().IsInRoom(*this);
}

bool Player::isConnectionLost() const
{
    return !isAi() && Config::SetupIsOnline() && !isOnline();
}

bool Player::isDevice() const
{
    const GameControl* game = GameManager::game();
    if (!game || !game->player() || isAi()) return false;
    if (Config::SetupIsOnline()) return userId == MatchHost::Account().UserID();
    // Several people may share one device offline. With two of them and an AI player, only the one
    // whose turn it is counts as the device's player, but both do during the AI's turn.
    return GameManager::HumanPlayerCount() == 1 || game->player()->isAi() || game->player() == this;
}

bool Player::isDefeated() const
{
    const GameControl* game = GameManager::game();
    return game && ArrayUtil::Contains(game->playersLost, this);
}

int Player::OriginalCapitalID() const
{
    return _originalCapital ? _originalCapital->ID() : -1;
}

int Player::totalUnits() const
{
    const OwnCount now{MapManager::Map(), Territory::OwnerChanges(), Territory::UnitChanges()};
    // The sum depends on who owns the land and on how many units stand there, so a change of
    // either counter starts it again from 0. The reserve in _units is added outside the cache,
    // because changing it moves neither counter.
    if (_ownUnits.board != now.board || _ownUnits.ownerChanges != now.ownerChanges ||
        _ownUnits.unitChanges != now.unitChanges) {
        _ownUnits = now;
        for (const Territory* territory : Board())
            if (territory->Player() == this) _ownUnits.count += territory->Units();
    }
    return _units + _ownUnits.count;
}

TerritoryList Player::countriesOwn() const
{
    TerritoryList own;
    for (Territory* territory : Board())
        if (territory->Player() == this) own.push_back(territory);
    return own;
}

TerritoryList Player::CountriesDeployable() const
{
    TerritoryList deployable = countriesOwn();
    std::erase_if(deployable, [](const Territory* territory) { return territory->IsMaxTroops(); });
    return deployable;
}

int Player::CountriesOwnCount() const
{
    const Map* board = MapManager::Map();
    // Only ownership matters for this count, so the unit counter stays 0 and moving units does not
    // cause a recount.
    if (_ownCount.board != board || _ownCount.ownerChanges != Territory::OwnerChanges())
        _ownCount = {board, Territory::OwnerChanges(), 0, int(std::ranges::count(Board(), this, &Territory::Player))};
    return _ownCount.count;
}

TerritoryList Player::countriesEnemy() const
{
    // Land that nobody owns is included, since its owner is not this player either. Blockers are
    // left out.
    TerritoryList enemies;
    for (Territory* territory : Board())
        if (!territory->IsBlocker() && territory->Player() != this) enemies.push_back(territory);
    return enemies;
}

float Player::countriesOwnPercentage() const
{
    int own = CountriesOwnCount();
    // Without a map the count is 0, so the map is used only when there is one. Owning 6 of 24
    // unblocked territories gives 0.25.
    return own ? float(own) / float(MapManager::Map()->UnblockedCountryCount()) : 0;
}

std::vector<Region*> Player::continentsOwn() const
{
    std::vector<Region*> own;
    for (Region* region : Continents())
        if (region->Owner() == this) own.push_back(region);
    return own;
}

int Player::continentsOwnBonus() const
{
    int bonus = 0;
    for (const Region* region : Continents())
        if (region->Owner() == this) bonus += region->CaptureBonus();
    return bonus;
}

int Player::ContinentsOwnCount() const
{
    return int(std::ranges::count(Continents(), this, &Region::Owner));
}

int Player::CapitalCount() const
{
    const Map* board = MapManager::Map();
    if (_ownCapitals.board != board || _ownCapitals.ownerChanges != Territory::OwnerChanges()) {
        // Counts capitals held now, whoever they first belonged to. The result stays valid until
        // the board or an owner changes.
        auto isOwn = [this](const Territory* land) { return land->IsCapital() && land->Player() == this; };
        _ownCapitals = {board, Territory::OwnerChanges(), 0, int(std::ranges::count_if(Board(), isOwn))};
    }
    return _ownCapitals.count;
}

SocialInfo* Player::GetSocialInfo(const Player* other)
{
    // Asking about another player creates an empty entry when there is none yet. The player itself
    // and null have no entry, so callers must expect null.
    return other && other != this ? &_socialInfo[other] : nullptr;
}

bool Player::HasAlliance(const Player* other) const
{
    // Uses find rather than GetSocialInfo, so that a mere question adds no entry.
    auto known = _socialInfo.find(other);
    return known != _socialInfo.end() && known->second.allianceState == AllianceState::Active;
}

bool Player::HasAlliance() const
{
    return std::ranges::any_of(GameManager::players,
                               [this](const Player* other) { return !other->isDevice() && HasAlliance(other); });
}

bool Player::WasAttackedBy(const Player* other) const
{
    return ArrayUtil::Contains(attackedBy, other);
}

bool Player::WasAttackedByAll() const
{
    // The player itself is skipped, as it would otherwise have to be in its own list of attackers.
    return std::ranges::all_of(GameManager::players,
                               [this](const Player* other) { return other == this || WasAttackedBy(other); });
}

void Player::Forget(const Player& seat)
{
    // These collections know players by address, so a seat has to be struck from them before its
    // address loses its meaning.
    std::erase(attackedBy, &seat);
    std::erase(alliancesBrokenAutomation, &seat);
    _socialInfo.erase(&seat);
    if (ZombieOutbreaks* outbreaks = currentAI() ? currentAI()->Outbreaks() : nullptr)
        outbreaks->RemoveOutbreakAffected(seat);
}

void Player::ForgetBoard()
{
    countriesConquered.clear();
    cards.clear();
    // The capital is a territory of the old board and must not be followed once that is gone.
    _originalCapital = nullptr;
}

void Player::ForgetMatch()
{
    _units = 0;
    cards.clear();
    attackedBy.clear();
    isQuit = isSpectator = false;
    statsDice.fill(0);
    // -1 means that no cards have been traded yet, as round 0 is a real round.
    _lastCardTradeRound = -1;
    if (_ai) _ai->ForgetMatch();
}

void Player::AddAttackedBy(Player* other)
{
    if (!WasAttackedBy(other)) attackedBy.push_back(other);
}

void Player::OnDefeated()
{
    // The check keeps a player from being added to the lost ones twice when its defeat is reported
    // again.
    if (GameControl* game = GameManager::game(); game && !isDefeated()) game->AddPlayerLost(*this);
}

void Player::OnTradedInCards()
{
    TrackCardsTraded();
    RememberTrade();
}

void Player::RememberTrade()
{
    _lastCardTradeRound = GameManager::currentRound;
}

void Player::StartAutomation(bool force)
{
    // Normally only the host starts automation, so that several devices do not do it at once;
    // force lifts that rule. Seats of AI players already have one that plays.
    if (isAi() || (!force && !MatchHost::Relay().IsHost())) return;
    GameControl* game = GameManager::game();
    if (!game) return;
    // An automation that exists already is kept, so a second call does not replace an AI in the
    // middle of its turn.
    if (!_automatedAi) SetupAutomatedAI(game->GetAutomatedBotType(), AI::Difficulty::expert, AI::Persona::automated);
    BreakAlliancesByAutomation();
    // If it is this player's turn, the AI has to begin now, as the start of the turn has passed.
    // One that is already acting is left alone.
    if (_automatedAi && game->player() == this && !_automatedAi->IsActive()) {
        game->isFastForward = false;
        _automatedAi->StartAction(false);
    }
    MatchHost::Relay().SyncAutomation(*this, true);
}

void Player::StopAutomation()
{
    const GameControl* game = GameManager::game();
    // This has to come before Retire, which empties _automatedAi and with it the sign that the
    // selection was the AI's.
    if (_automatedAi && game && game->player() == this) MatchHost::MapFeedback().ClearSelection(); // it was the AI's
    Retire(_automatedAi);
    if (!MatchHost::Relay().IsHost()) return; // the player may still be away, as only the host knows
    // The player is told once which alliances were broken in the meantime, and the list is emptied
    // for the next absence.
    if (!alliancesBrokenAutomation.empty()) {
        MatchHost::Relay().WarnAutomatedBrokenAlliances(*this, alliancesBrokenAutomation);
        alliancesBrokenAutomation.clear();
    }
    MatchHost::Relay().SyncAutomation(*this, false);
}

void Player::BreakAlliancesByAutomation()
{
    if (!_isCurrentlyAutomated) alliancesBrokenAutomation.clear(); // else another device was the host before
    for (Player* other : GameManager::players) {
        // This is null for the player itself, which the loop passes over that way.
        const SocialInfo* info = GetSocialInfo(other);
        if (!info || info->allianceState == AllianceState::None) continue;
        // An alliance that is neither active nor absent is only cleared. Active ones are broken
        // and remembered, so that StopAutomation can name them.
        if (info->allianceState != AllianceState::Active) {
            MatchHost::Relay().ClearAlliance(*this, *other);
            continue;
        }
        MatchHost::Relay().BreakAlliance(*this, *other, true);
        alliancesBrokenAutomation.push_back(other);
        MatchHost::Achievements().Increment("a_breakAlliance5");
    }
    // The whole list is sent, including alliances broken by earlier calls during the same
    // automation.
    if (!alliancesBrokenAutomation.empty())
        MatchHost::Relay().SyncAutomatedBrokenAlliances(*this, alliancesBrokenAutomation);
}

void Player::SetAutomationValue(bool value)
{
    _isCurrentlyAutomated = value;
    if (value) return;
    // Turning the value off also removes the AI and the remembered alliances, so nothing is
    // carried into the next automation.
    Retire(_automatedAi);
    alliancesBrokenAutomation.clear();
}

void Player::ResetTimeInactive()
{
    timeInactive = 0;
    hasSentInactiveWarning = false;
    // In a debug battle between AI players the automation has to go on, so only the inactivity is
    // reset.
    bool isDebugBattle = MatchHost::debug.isAIBattle && MatchHost::debug.aiBattleCount >= 1;
    if (!isDebugBattle) StopAutomation();
}

void Player::ResetTracking()
{
    // The dice counts are not part of this; ForgetMatch clears them.
    statsDefeated = statsLost = statsMoved = 0;
    statsCountriesConquered = statsCountriesLost = 0;
    statsCardsEarned = statsCardsTraded = 0;
    statsTimePlayed = statsTurnTimeElapsed = 0;
}

void Player::TrackDice(int face)
{
    // A face outside the array is ignored, so no count is written past its end.
    if (face >= 0 && face < int(statsDice.size())) ++statsDice[face];
}

void Player::TrackWon(int unitsDefeated)
{
    statsDefeated += unitsDefeated;
    // The statistics count for every seat, but achievements only for a player of this device.
    // Defeating 30 units moves all three troop achievements on by 30.
    if (!isDevice()) return;
    for (const char* achievement : {"a_troops1000", "a_troops5000", "a_troops10000"})
        MatchHost::Achievements().Increment(achievement, unitsDefeated);
}

void Player::TrackMove()
{
    // The three counters overlap: a move made by the automation while the player is offline raises
    // each of them by one, so they cannot be added up.
    ++statsMoved;
    if (_automatedAi) ++statsMovedAutomated;
    if (!isOnline()) ++statsMovedOffline;
}

std::optional<ZorvUserVip> Player::GetVIP() const
{
    // An empty flag means that the player has no badge, so nothing is parsed.
    if (vipFlag.empty()) return {};
    ZorvUserVip badge;
    badge.Parse(vipFlag, vipPlatform, vipID, true);
    return badge;
}

std::string Player::spriteRank() const
{
    return isAi() ? "icon_robot_large" : "medal_" + EnumUtil::ToString(DPlayerRating::GetRatingFromRank(rank)->medal);
}

std::string Player::ColoredDisplayName() const
{
    return StringUtil::ColorRichText(Literal(DisplayName()), ColorUtil::Readable(Color()));
}

PlayerShape Player::GetPlayerShape() const
{
    int index = IdxPlayer();
    // Shapes help only when a colour-blind mode is on. Index 3 then gets the shape numbered 3,
    // while seat 0 and indexes outside 1 to 5 keep the circle.
    bool hasShape = MatchHost::Account().ColorblindMode() != ColorblindMode::None && index >= 1 && index <= 5;
    return hasShape ? PlayerShape(index) : PlayerShape::Circle;
}

std::string Player::GetPlayerShapeText() const
{
    // The tag names the shape and carries the seat's colour, so text shows both signs together.
    return fmt::format("<sprite name=\"{}\" color=#{}>", GetName(GetPlayerShape()),
                       ToolsColor::ColorToHex_24bit(Color()));
}
