/*
 * Runs the turns of a match: it keeps the mode and the seat on turn, checks moves against both and
 * changes units and owners on the board. Most public moves check their input and leave the change
 * to an Execute method. Next() ends a phase if its conditions are met, ForceNext() finishes it for
 * the seat, and both choose the step by _mode. After claiming, a turn goes through deploy, combat
 * and fortify to EndTurn(). Where a move is relayed or saved, the board is changed first, so that
 * the new state is what goes out.
 */
#include "match/turns/GameControl.h"
#include "core/settings/Config.h"
#include "core/values/ArrayUtil.h"
#include "core/values/IntUtil.h"
#include "data/TranslationData.h"
#include "dice/gameRandom/ToolsRandom.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/MatchSettings.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchBattleLog.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSound.h"
#include "match/turns/GameBattleDiceInfo.h"
#include "match/turns/GameControlCards.h"
#include "match/turns/GameControlDetection.h"
#include "match/turns/GameControlDice.h"
#include <algorithm>
#include <fmt/ranges.h>

Event<> GameControl::GameStateChanged;

GameControl::GameControl(std::span<Territory* const> countries)
    : timeStarted(Clock::Game()), _cards(std::make_unique<GameControlCards>(countries)),
      _gameDices(std::make_unique<GameControlDice>()), _detection(std::make_unique<GameControlDetection>())
{
    // This already clears the map's input and raises GameStateChanged, so the host must be ready
    // before a GameControl is built.
    SetMode(eMode::claim);
}

// Defined here, where the types held by the unique_ptr members are complete, as deleting them
// requires.
GameControl::~GameControl() = default;

void GameControl::SetMode(eMode mode)
{
    // Whoever placed the last unit or capital may also be the first to play, and has all the time for that.
    const bool wasPlacing = _mode == eMode::claim || _mode == eMode::capitalSelect;
    // Setting the same mode again leaves the clock alone, and so does a change between deploy,
    // combat and fortify.
    if (wasPlacing && mode != _mode) timeSinceUserTurn = Clock::Game();
    _mode = mode;
    MatchHost::MapFeedback().ClearInput();
    GameStateChanged.Raise();
}

// Who is on turn

void GameControl::SetPlayer(::Player* newPlayer, bool startAction)
{
    // Setting the seat that is already on turn keeps its clock and the former player.
    if (newPlayer != _player) {
        timeSinceUserTurn = Clock::Game();
        _formerPlayer = _player;
    }
    MatchHost::MapFeedback().ClearSelection();
    if (newPlayer) MatchHost::Screen().SetTurn(*newPlayer);

    // Whoever hands the turn on also hands on that nobody waits for it.
    bool isBetweenAIs = GameManager::gameMode == eGameMode::Speedy || MatchHost::debug.isAIBattle;
    // Has to be read while _player is still the outgoing seat. Between AIs its current AI is
    // asked, otherwise only ai().
    AI* outgoing = !_player ? nullptr : isBetweenAIs ? _player->currentAI() : _player->ai();
    bool isFast = outgoing && outgoing->IsFastForward();

    // Set before an AI is started, so that one acting at once finds itself on turn.
    _player = newPlayer;
    AI* automated = startAction && newPlayer ? newPlayer->automatedAi() : nullptr;
    AI* own = startAction && newPlayer ? newPlayer->ai() : nullptr;
    // Fast forward goes on only into a seat played by its own AI, or between AIs into an automated
    // one. With startAction false both pointers are null, so it ends.
    if ((automated && !isBetweenAIs) || (!automated && !own)) isFastForward = false;
    // An automated AI takes precedence over the seat's own and is started fast only between AIs.
    if (automated)
        automated->StartAction(isFast && isBetweenAIs);
    else if (own)
        own->StartAction(isFast);
    GameStateChanged.Raise();
}

::Player* GameControl::devicePlayer() const
{
    auto found = std::ranges::find_if(GameManager::players, &::Player::isDevice);
    return found == GameManager::players.end() ? nullptr : *found;
}

bool GameControl::isDevicePlayer() const
{
    // The first test matters when no seat is on turn and none is on this device: two null pointers
    // would compare equal.
    return _player && _player == devicePlayer();
}

::Player* GameControl::nextPlayer() const
{
    const auto& players = GameManager::players;
    if (players.empty()) return nullptr;
    // While claiming, a seat may own nothing yet and still gets its turn; later, seats without
    // land are passed over.
    if (_mode != eMode::claim) return NextWithLand();
    auto current = std::ranges::find(players, _player);
    // The last seat, or one that isn't in the list, is followed by the first.
    return current == players.end() || current + 1 == players.end() ? players.front() : current[1];
}

::Player* GameControl::NextWithLand() const
{
    const auto& players = GameManager::players;
    auto found = std::ranges::find(players, _player);
    // The search begins behind the current seat and takes one full round. With four seats and seat
    // 2 on turn it tries 3, 0, 1 and 2, so the current seat is returned only if no other has land.
    std::size_t first = found == players.end() ? 0 : std::size_t(found - players.begin()) + 1;
    for (std::size_t step = 0; step < players.size(); ++step) {
        ::Player* player = players[(first + step) % players.size()];
        if (player->CountriesOwnCount()) return player;
    }
    return nullptr;
}

::Player* GameControl::previousPlayer() const
{
    const auto& players = GameManager::players;
    auto current = std::ranges::find(players, _player);
    if (players.empty()) return nullptr;
    // A seat that isn't in the list leaves current at the end, and one before that is the last
    // seat too. Seats without land are not passed over here.
    return current == players.begin() ? players.back() : current[-1];
}

::Player* GameControl::firstPlayer() const
{
    if (_mode == eMode::claim) return nullptr;
    auto found = std::ranges::find_if(GameManager::players, &::Player::CountriesOwnCount);
    return found == GameManager::players.end() ? nullptr : *found;
}

::Player* GameControl::lastPlayer() const
{
    if (_mode == eMode::claim) return nullptr;
    ::Player* last = nullptr;
    // Runs through the whole list, so the last match stays.
    for (::Player* player : GameManager::players)
        if (player->CountriesOwnCount()) last = player;
    return last;
}

::Player* GameControl::GetStartPlayer() const
{
    return GameManager::players.empty() ? nullptr : GameManager::players.front();
}

int GameControl::RemainingPlayerCount() const
{
    return int(std::ranges::count(GameManager::players, false, &::Player::isDefeated));
}

bool GameControl::isInControl() const
{
    // Without a joined relay this device controls every seat. With one, it must own the seat on
    // turn.
    if (!MatchHost::Relay().IsJoined()) return true;
    return _player && MatchHost::Relay().IsOwn(*_player);
}

int GameControl::countEmptyCountries() const
{
    // Without a map this is 0 as well, which reads as nothing left to claim.
    return MapManager::Map() ? MapManager::Map()->UnclaimedCountryCount() : 0;
}

int GameControl::countSpareUnits() const
{
    int units = 0;
    for (const ::Player* player : GameManager::players) units += player->Units();
    return units;
}

int GameControl::GetMaximumUnits(const ::Player& player) const
{
    // -1 means no cap and must be tested for before the result is used as an amount. Otherwise
    // room for 3, 0 and 5 on three territories gives 8.
    if (GameManager::TroopCap() < 0) return -1;
    int units = 0;
    for (const Territory* territory : player.countriesOwn()) units += territory->MaximumAddableTroops();
    return units;
}

void GameControl::AddPlayerLost(::Player& player)
{
    // A seat is entered once, at its first defeat, because the position in this list is saved as
    // the order of defeat.
    if (!ArrayUtil::Contains(playersLost, &player)) playersLost.push_back(&player);
}

void GameControl::Forget(::Player& seat)
{
    // Goes through the addresses of both members, so the assignment clears the members themselves.
    // Afterwards _player may be null, which the moves check for.
    for (::Player** player : {&_player, &_formerPlayer})
        if (*player == &seat) *player = nullptr;
    std::erase(playersLost, &seat);
    // Dropped whichever seat it was about.
    _cards->ResetLastTradeData();
}

// The clock

double GameControl::timePassed() const
{
    // With unlimited time nothing ever passes, so timeLeft() stays at the full turn time.
    return GameManager::turnTime == eTurnTime::Unlimited ? 0 : Clock::Game() - timeSinceUserTurn;
}

void GameControl::SetTimePassed(double seconds)
{
    // Moves the start of the turn back: at clock 100, 30 passed seconds put it at 70, and
    // timePassed() gives 30 again.
    timeSinceUserTurn = Clock::Game() - seconds;
}

double GameControl::timeLeft() const
{
    // Falls below zero once the turn has run over its time.
    return GameManager::GetTurnTimeSeconds() - timePassed();
}

double GameControl::totalTimePassed() const
{
    return Clock::Game() - timeStarted;
}

bool GameControl::isSkipUi() const
{
    return _player && _player->ai() && _player->ai()->IsFastForward();
}

void GameControl::EnterFastForward()
{
    // The flag is set even if the seat on turn has no AI to speed up.
    isFastForward = true;
    if (AI* ai = _player ? _player->currentAI() : nullptr) ai->SetFastForward(true);
}

void GameControl::ExitFastForward()
{
    isFastForward = false;
    if (AI* ai = _player ? _player->currentAI() : nullptr) ai->SetFastForward(false);
}

// The end of a phase

bool GameControl::Next(bool isAutoSetup)
{
    // Auto setup goes through the same phases without telling the relay or clearing the selection.
    if (!isAutoSetup) {
        MatchHost::Relay().NextPhase();
        MatchHost::MapFeedback().ClearSelection();
    }
    // The result doesn't simply say that the phase ended: NextClaim() gives false when claiming is
    // over, and NextDeploy() gives true after an AI's trade although deploying goes on.
    switch (_mode) {
    case eMode::claim:
        return NextClaim(isAutoSetup);
    case eMode::deploy:
        return NextDeploy(isAutoSetup);
    case eMode::combat:
        return NextCombat(isAutoSetup);
    case eMode::fortify:
        return NextFortify(isAutoSetup);
    case eMode::capitalSelect:
        break;
    }
    return false;
}

void GameControl::ForceNext()
{
    MatchHost::Screen().CloseForTimeOut();
    MatchHost::Sound().Stop("sfx_GameTimeWarning");
    switch (_mode) {
    case eMode::claim:
        return ForceNextClaim();
    case eMode::deploy:
        return ForceNextDeploy();
    case eMode::combat:
        return ForceNextCombat();
    case eMode::fortify:
        return ForceNextFortify();
    case eMode::capitalSelect:
        break;
    }
}

void GameControl::ShowWarning(std::string_view key, const std::vector<std::string>& arguments)
{
    // Only the player at this device gets a popup. For other seats the text is logged, or the bare
    // key with its arguments if there is no translation.
    if (isDevicePlayer()) return MatchHost::Popups().ShowError(key, arguments);
    const DTranslation* text = TranslationData::copy().Item(key);
    Log::Warning(text ? text->Vars(arguments) : fmt::format("{} {}", key, fmt::join(arguments, " ")));
}

// Claim

bool GameControl::Claim(Territory* country)
{
    if (_mode != eMode::claim || !_player || !country || country->IsBlocker() || country->IsMaxTroops()) return false;
    return ExecuteClaim(*country);
}

bool GameControl::ExecuteClaim(Territory& country)
{
    if (_player->Units() < 1) return false;
    if (country.Player() == _player) {
        // Reinforcing own land has to wait until no territory is empty.
        if (countEmptyCountries()) return false;
        country.SetUnits(country.Units() + 1);
    } else {
        // Land of another seat can't be claimed; only empty land reaches the lines below.
        if (country.Player()) return false;
        country.SetPlayer(_player);
        country.SetUnits(1);
    }
    // Each claim takes one unit from the seat's pool, and NextClaim() relies on these pools
    // running out.
    _player->SetUnits(_player->Units() - 1);
    return true;
}

bool GameControl::NextClaim(bool isAutoSetup)
{
    // Both must be zero: spare units still have to be placed after the last territory is taken.
    if (!countEmptyCountries() && !countSpareUnits()) {
        EndClaim(isAutoSetup);
        return false;
    }
    // Seats with nothing left to place are passed over; the horde never claims.
    const auto& players = GameManager::players;
    const bool isAllClaimed = !countEmptyCountries();
    auto place = std::size_t(std::ranges::find(players, nextPlayer()) - players.begin());
    // At most one round, so it ends even if no seat qualifies, and place is then back at
    // nextPlayer(). With all land claimed, seat 0 on turn and 0, 0 and 2 units left, seat 1 is
    // passed over and seat 2 is next.
    for (std::size_t i = 0; i < players.size(); ++i) {
        if (!players[place]->IsHorde() && !(isAllClaimed && !players[place]->Units())) break;
        place = (place + 1) % players.size();
    }
    SetPlayer(players[place], !isAutoSetup);
    // Auto setup stops here, with no AI started and nothing relayed or saved.
    if (isAutoSetup) return true;
    MatchHost::Relay().RefreshState();
    if (Config::setupGameType() != eGameSetupType::localGroup) MatchHost::Relay().Vibrate(*_player);
    GameManager::UpdateState();
    return true;
}

void GameControl::ForceNextClaim()
{
    if (!_player) return;
    auto place = [this](Territory* country) {
        // Serves both cases below: empty land gets its owner here, own land merely gains a unit.
        if (country->Player() != _player) country->SetPlayer(_player);
        country->SetUnits(country->Units() + 1);
        _player->SetUnits(_player->Units() - 1);
        if (_player->isCurrentlyAI() && !_player->currentAI()->IsFastForward())
            MatchHost::MapFeedback().ShowLabel(*country, "+1", _player->Color());
        MatchHost::MapFeedback().Select({&country, 1});
        GameManager::UpdateState();
    };
    // As in ExecuteClaim(), empty land comes first, and then a single unit is placed even in the
    // fog.
    if (countEmptyCountries()) {
        if (_player->Units() > 0)
            place(ToolsRandom::Random(TerritoryList::Of(MapManager::Map()->UnclaimedCountries())));
    } else {
        // In the fog everybody places all units at once.
        do {
            Territory* country = ToolsRandom::Random(_player->CountriesDeployable());
            // Ends the loop in the fog, either when no land can take a unit or when the pool is
            // empty.
            if (!country || _player->Units() < 1) break;
            place(country);
        } while (GameManager::isFogOfWar);
    }
    // Reached even if nothing could be placed, so the turn still moves on.
    Next(false);
}

void GameControl::EndClaim(bool isAutoSetup)
{
    // Set first so that EndTurn() runs in deploy mode, where nextPlayer(), firstPlayer() and
    // lastPlayer() go by owned land. While claiming, the last two give null.
    SetMode(eMode::deploy);
    EndTurn(isAutoSetup);
}

// Deploy

bool GameControl::Deploy(Territory* country, int countUnits)
{
    if (!_player || !country || countUnits < 1 || _mode != eMode::deploy) return false;
    if (country->Player() != _player || _player->Units() < countUnits) return false;
    // All or nothing: if 5 units are asked for and only 3 fit, none is placed.
    if (country->Fitting(countUnits) < countUnits) return false;
    return ExecuteDeploy(*country, countUnits);
}

bool GameControl::ExecuteDeploy(Territory& country, int countUnits)
{
    // Units only change place: 8 in the pool and 2 on the land become 5 and 5 when 3 are deployed.
    country.SetUnits(country.Units() + countUnits);
    _player->SetUnits(_player->Units() - countUnits);
    // The relay takes a span of pointers, so a named pointer is needed to make a span of one.
    Territory* deployed = &country;
    MatchHost::Relay().Deploy({&deployed, 1});
    GameManager::UpdateState();
    GameStateChanged.Raise();
    return true;
}

bool GameControl::NextDeploy(bool isAutoSetup)
{
    if (!_player) return false;
    // The hand is looked at before the spare units, since a trade can bring more troops to deploy.
    if (_player->HasFullHand()) return DemandTrade();
    if (_player->Units() > 0) {
        ShowWarning("popup_gameDeployRemainUnits", {IntUtil::ToString(_player->Units())});
        return false;
    }
    BeginCombat();
    MatchHost::Announcements().ShowPhaseChange(_player, eMode::combat);
    _detection->CheckStalling();
    return true;
}

void GameControl::BeginCombat()
{
    _cards->EndForceTradeCards(); // or the other devices, and whoever comes back, would still wait for a trade
    SetMode(eMode::combat);
    if (isDevicePlayer()) MatchHost::Popups().ShowTutorial("tutorial_attack1");
    // Relay and save follow the change of mode, so both carry the combat phase.
    MatchHost::Relay().RefreshState();
    GameManager::UpdateState();
}

bool GameControl::DemandTrade()
{
    constexpr double warningDelay = 1.5, trayDelay = 1;
    Delay(*this, warningDelay, [this, player = Ref<::Player>(_player)] {
        // By the time the delay is over the cards may be traded, the phase or turn may have moved
        // on, or the seat may be gone. The warning would then be wrong.
        bool isStillTrue = player && player == _player && _mode == eMode::deploy && player->HasFullHand();
        if (isStillTrue) ShowWarning("popup_gameDeployExceedCards");
    }).OnGameTime();
    if (!_player->isCurrentlyAI()) {
        // A person has to choose the cards, so the phase stays open and the result is false.
        MatchHost::Screen().OpenCardsTray(trayDelay);
        return false;
    }
    // An AI trades at once. The old trade data is cleared first, so it can't be taken for this
    // trade's.
    _cards->ResetLastTradeData();
    if (!_cards->TradeCards(_cards->GetBestCardMatch(*_player))) return false;
    _cards->RPCIfGotBonusTroops();
    return true;
}

void GameControl::ForceNextDeploy()
{
    ForceResolveCardsAndTroops();
    // Ends the whole turn and not just the phase: combat and fortify are skipped.
    EndTurn(false);
}

// Combat, apart from the battles

bool GameControl::AttackUnclaimed(Territory* source, Territory* target, int countUnits)
{
    if (!source || !target) return false;
    return ExecuteAttackUnclaimed(*source, *target, countUnits);
}

bool GameControl::ExecuteAttackUnclaimed(Territory& source, Territory& target, int countUnits)
{
    if (_mode != eMode::combat || !_player || source.Player() != _player || countUnits < 1) return false;
    // At least one unit stays behind, so of 5 units no more than 4 can go.
    if (target.Player() || target.IsBlocker() || countUnits >= source.Units()) return false;
    // No dice are rolled: as many units arrive as leave.
    source.SetUnits(source.Units() - countUnits);
    target.SetPlayer(_player);
    target.SetUnits(countUnits);
    GameManager::UpdateState();
    MatchHost::Relay().RefreshState();
    MatchHost::MapFeedback().ShowLabel(source, fmt::format("-{}", countUnits), source.Player()->Color());
    MatchHost::MapFeedback().ShowLabel(target, fmt::format("+{}", countUnits), source.Player()->Color());
    GameStateChanged.Raise();
    return true;
}

bool GameControl::NextCombat(bool isAutoSetup)
{
    // The mode changes before relay and save, so both already carry the fortify phase.
    SetMode(eMode::fortify);
    MatchHost::Relay().RefreshState();
    GameManager::UpdateState();
    MatchHost::Announcements().ShowPhaseChange(_player, eMode::fortify);

    MatchPopups& popups = MatchHost::Popups();
    // Holds as long as at least one of the two tutorial texts hasn't been seen.
    bool isTaught = MatchSettings::isTutorialGame() && isDevicePlayer() &&
                    !(popups.HasSeenTutorial("tutorial_fortify1") && popups.HasSeenTutorial("tutorial_fortify3"));
    if (isTaught) {
        // One unit must stay, so a move needs land with two or more and somewhere to send them.
        // This decides which of the two texts is shown.
        bool canMove = std::ranges::any_of(_player->countriesOwn(), [this](const Territory* land) {
            return land->Units() > 1 && !land->FortifyCountries(_player).empty();
        });
        popups.ShowTutorial(canMove ? "tutorial_fortify1" : "tutorial_fortify3");
    }
    return true;
}

void GameControl::ForceNextCombat()
{
    ForceResolveCardsAndTroops();
    MatchHost::Screen().CloseAttackUI();
    // The fortify phase is skipped, as the turn itself ends.
    EndTurn(false);
}

// Fortify

bool GameControl::Fortify(Territory* countryFrom, Territory* countryTo, int countUnits)
{
    if (_mode != eMode::fortify || !_player || !countryFrom || !countryTo || countryFrom == countryTo) return false;
    if (countryFrom->Player() != _player || countryTo->Player() != _player) return false;
    // One unit must stay: of 4 units, 3 can move. Whether the two are connected is checked later,
    // in MoveFortifying().
    if (countUnits < 1 || countryFrom->Units() <= countUnits) return false;
    return ExecuteFortify(*countryFrom, *countryTo, countUnits);
}

bool GameControl::ExecuteFortify(Territory& countryFrom, Territory& countryTo, int countUnits)
{
    if (!MoveFortifying(countryFrom, countryTo, countUnits)) return false;
    // Where one move a turn is allowed, it ends the phase for a person with time left; an AI goes
    // on by itself. Next() can change _player, so nothing after it may count on the old seat.
    if (GameManager::isFortifyOnce && timeLeft() > 0 && !_player->isCurrentlyAI()) Next(false);
    GameStateChanged.Raise();
    return true;
}

bool GameControl::MoveFortifying(Territory& countryFrom, Territory& countryTo, int countUnits)
{
    // Checked before any unit moves, so a refusal leaves both territories as they were.
    if (!MapManager::IsConnected(&countryFrom, &countryTo)) return false;
    countryFrom.SetUnits(countryFrom.Units() - countUnits);
    countryTo.SetUnits(countryTo.Units() + countUnits);
    GameManager::UpdateState();
    MatchHost::Relay().Fortify(countryFrom, countryTo, countUnits);
    MatchHost::BattleLog().AddFortify(GameManager::currentRound, countryFrom, countryTo, countUnits);
    return true;
}

bool GameControl::NextFortify(bool isAutoSetup)
{
    EndTurn(isAutoSetup);
    return true;
}

void GameControl::ForceNextFortify()
{
    // No cards or troops are resolved here, unlike when deploy or combat is forced to end.
    EndTurn(false);
}
