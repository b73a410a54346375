// An attack from the tray: from the press on its button to the move into the land.
#include "core/device/Platform.h"
#include "core/settings/Settings.h"
#include "data/DAudio.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/controls/Slider.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/GameUnits.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAchievements.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchTroopTray.h"
#include "platform/lighting/GameSenseManager.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/help/GameTutorial.h"
#include "ui/widgets/GenericButton.h"
#include <algorithm>

static void HideUnits()
{
    if (BoardModules::units) BoardModules::units->Self().SetActive(false);
}

// The click alone keeps this true for 2.2 seconds, or 0.5 without camera animations, so the gap
// before the dice start also counts as busy. It is measured in unscaled time, apart from the
// game's own clock.
bool GameAttackTray::IsInSequence() const
{
    const double seconds = Settings::CameraAnimations() ? 2.2 : 0.5;
    return Dice().IsInSequence() || Clock::Unscaled() - _lastTimeOnClickAttack <= seconds;
}

// The attacker needs at least two units because one has to stay behind. Both lands need an owner,
// and neither the dice nor the troop tray may still be open from the throw before.
bool GameAttackTray::CanAttack() const
{
    const GameControl* game = GameManager::game();
    const Territory *attack = AttackCountry(), *defend = DefendCountry();
    return IsTrayOpen() && !_isAttacking && !IsInSequence() && game && game->devicePlayer() && attack && defend &&
           attack->Player() && defend->Player() && !Dice().IsOpen() && !MatchHost::TroopTray().IsOpen() &&
           attack->Units() > 1 && defend->Units() != 0;
}

void GameAttackTray::OnAttackClick()
{
    if (!CanAttack()) return;
    // Has to come before the sending: if the answer arrives during the call, OnRolled has already
    // unlocked the controls, and locking them afterwards would leave them locked.
    SetIsAttacking(true);
    _lastTimeOnClickAttack = Clock::Unscaled();
    ValidateDiceMode();
    Territory &attack = *AttackCountry(), &defend = *DefendCountry();
    // Has to exist before either send, because WhenRolled takes its reference from it. Replacing
    // the former attack here also means that a late answer to that one finds nothing to work on.
    _attack = std::make_unique<GameAttack>(attack, defend, int(_diceMode));
    _attack->IsBlitz() ? SendBlitz(attack, defend) : SendAttack(attack, defend);
}

void GameAttackTray::SendAttack(Territory& attackCountry, Territory& defendCountry)
{
    const auto& audio = GameData::audio();
    (_diceMode == eDiceMode::dice3x   ? audio.sfx_GameBattleDice3()
     : _diceMode == eDiceMode::dice2x ? audio.sfx_GameBattleDice2()
                                      : audio.sfx_GameBattleDice1())
        ->Play();
    // The colour stays held until ReleaseColor, which is called for a refused attack in OnRolled
    // and otherwise in FinishAttack.
    _attack->HoldColor();
    GameManager::game()->Attack(&attackCountry, &defendCountry, _attack->diceCount, WhenRolled(), WhenConfirmed());
}

void GameAttackTray::SendBlitz(Territory& attackCountry, Territory& defendCountry)
{
    Territory::activeCountries = {&attackCountry, &defendCountry};
    Action().TriggerExplosionOnCountry(true, defendCountry, glm::vec4(1), false);
    GameData::audio().sfx_GameBattleDiceBlitz()->Play();
    GameManager::game()->Blitz(&attackCountry, &defendCountry, Limit().StopUntil(), WhenRolled(), WhenConfirmed());
}

// The answer can come before the attack has been sent, or after another one took its place.
GameControl::OnComplete GameAttackTray::WhenRolled()
{
    // Holds references that are tested when the answer arrives, so neither the tray nor the attack
    // is kept alive by a pending request.
    return [tray = Ref(*this), attack = Ref(*_attack)](bool isAttackerWin) {
        if (tray && attack) tray->OnRolled(*attack, isAttackerWin);
    };
}

GameControl::ConfirmUnits GameAttackTray::WhenConfirmed()
{
    return [tray = Ref(*this)](int countUnits, std::span<Territory* const> countries, bool isAutoExecute) {
        if (tray) tray->OnConfirmUnitsIfWin(countUnits, countries, isAutoExecute);
    };
}

// Takes the answer to a throw or a blitz. A throw goes on to the dice, which need time to be
// shown, while a blitz goes straight to its result in OnBlitzRolled.
void GameAttackTray::OnRolled(GameAttack& attack, bool isAttackerWin)
{
    // Comes before the test for a battle, so that a refused attack gives the controls back as
    // well.
    SetIsAttacking(false);
    const GameBattleDiceInfo* battle = GameManager::game() ? GameManager::game()->LastBattleInfo() : nullptr;
    if (!battle) { // refused or lapsed: there is nothing to show
        attack.ReleaseColor();
        attack.step = GameAttack::Step::finished;
        return;
    }
    attack.battle = *battle;
    attack.step = GameAttack::Step::rolled;
    Territory &from = *attack.attackCountry, &to = *attack.defendCountry;
    MatchRelay& relay = MatchHost::Relay();
    // Announces the most that could move in: with 5 units on the attacking land that is 4, as one
    // stays. The real number follows in OnConfirmUnitsIfWin.
    if (isAttackerWin) relay.AttackPreUnitsMoved(from, to, from.Units() - 1);
    if (attack.IsBlitz()) return OnBlitzRolled(attack, isAttackerWin);
    Dice().ShowDice(attack);
    // Only a lost throw refreshes here, after a pause for the dice. After a won one the relay
    // hears more from FinishAttack or OnConfirmUnitsIfWin.
    if (!isAttackerWin) Delay(*this, 1.5, [] { MatchHost::Relay().RefreshState(); });
}

// Shows the result on the players and then chooses when FinishAttack runs. A lost blitz ends at
// once, and so does a won one without camera animations. With them it waits for the colour to
// spread, and a first conquest waits until its tutorial is done.
void GameAttackTray::OnBlitzRolled(GameAttack& attack, bool isAttackerWin)
{
    using Reaction = GameAttackPlayers::Reaction;
    Players().PlayCharacter(attack.attacker.Get(), isAttackerWin ? Reaction::victory : Reaction::lose);
    Players().PlayCharacter(attack.defender.Get(), isAttackerWin ? Reaction::lose : Reaction::victory);
    Players().UpdateUnits(); // along with the losses that rise from the land
    // True when the side on the left has won: either the attacker stands there and conquered, or
    // the defender stands there and held the land.
    GameSenseManager::SetBattleCompleteAnimation(attack.IsConquered() == _isAttackerLeft);
    // From here on SettleAttack may end the attack early, without waiting for the timer or the
    // tutorial below.
    attack.step = GameAttack::Step::shown;
    if (!isAttackerWin) {
        MatchHost::Relay().RefreshState();
        FinishAttack();
        OnAttackLimitChanged();
        if (Platform::isTvOS() && BoardModules::input)
            BoardModules::input->SetTvOSHoveredCountry(attack.attackCountry.Get());
        return;
    }
    if (attack.IsConquered()) {
        attack.SpreadColor();
        // Three pieces at most: 7 units on the land show 3, and 2 units show 2.
        Players().UpdateTroopPieces(std::min(3, attack.defendCountry->Units()), 0, false);
    }
    _finishing.Kill();
    const DTutorial* victory = GameData::tutorial().tutorial_attack13_battleWon();
    if (attack.IsConquered() && !MatchHost::Popups().HasSeenTutorial(victory->id)) {
        constexpr double untilSeen = 1; // the land has its new colour
        Screen().Tutorial()->Show(victory, [this] { FinishAttack(); }, untilSeen);
    } else if (Settings::CameraAnimations()) {
        _finishing = Delay(*this, GameData::ani().gameAttackCountryBleed()->duration, [this] { FinishAttack(); });
    } else {
        Players().UpdateTroopPieces(0, 0, true);
        FinishAttack();
    }
}

void GameAttackTray::OnDiceShown(GameAttack& attack)
{
    // The dice may report after SettleAttack has ended their attack or a new one has begun.
    // Comparing addresses keeps the old dice from finishing the new attack.
    if (&attack != _attack.get() || !attack.IsRunning()) return;
    attack.step = GameAttack::Step::shown;
    FinishAttack();
}

// Cuts the presentation short once the result is known. An attack that is still on its way is left
// alone, because there is no battle to conclude yet.
void GameAttackTray::SettleAttack()
{
    if (_attack && _attack->step != GameAttack::Step::sent) FinishAttack();
}

// Once for each attack: the next throw, the move into the land, or the end of somebody.
void GameAttackTray::FinishAttack()
{
    // Whoever gets here first, timer, tutorial or SettleAttack, stops the timer so that it can't
    // fire into a later attack.
    _finishing.Kill();
    if (!_attack || !_attack->IsRunning()) return;
    GameAttack& attack = *_attack;
    // Set before anything else is called, so that a call coming back here while the screen closes
    // stops at the test above.
    attack.step = GameAttack::Step::finished;
    attack.ReleaseColor();
    GameData::audio().sfx_GameBattleEndZoom()->Play();
    const Player* defender = attack.defender.Get();
    // Beaten means that the land just taken was the defender's last one. A player who merely lost
    // this land still owns others.
    const bool isBeaten = attack.IsConquered() && defender && !defender->CountriesOwnCount();
    const bool isLast = GameManager::CheckGameOver() || GameManager::IsGameOver(); // all others are beaten, too
    if (defender && (isBeaten || (isLast && attack.IsConquered()))) DefeatAchievements(*defender);
    // Once the game is over the board isn't opened again and no next attack is prepared.
    if (isLast) return;
    if (isBeaten) {
        MatchHost::Relay().RefreshState(); // how many move in is still open, and until then a line may break
        GameManager::CheckIfPlayerLost(attack.defender.Get()); // and tells everybody
    }

    if (IsTrayOpen()) BoardModules::Screen().SetFooterVisible(false); // not behind a pause
    if (BoardModules::units) BoardModules::units->Open();
    BoardModules::RefreshMap();
    Players().UpdatePlayers();
    // Ends here without UpdateState, since the units still have to move in. OnConfirmUnitsIfWin
    // carries on from there.
    if (attack.IsConquered()) return MatchHost::Screen().CloseAttackUI();
    // A single unit can't attack, as CanAttack asks for more than one, so the selection goes and
    // the tray closes. With two or more the tray stays open for the next throw.
    if (attack.attackCountry->Units() < 2) {
        if (BoardModules::input) BoardModules::input->Clear();
        MatchHost::Screen().CloseAttackUI();
    }
    GameManager::UpdateState();
}

// Raises three counters for each beaten player: two general ones and one that depends on who
// played. A beaten AI counts for a_defeat25, a_defeat50 and a_defeat100ai.
void GameAttackTray::DefeatAchievements(const Player& player)
{
    MatchAchievements& achievements = MatchHost::Achievements();
    for (const char* id : {"a_defeat25", "a_defeat50", player.isAi() ? "a_defeat100ai" : "a_defeat100human"})
        achievements.Increment(id);
}

// Moves the units into the conquered land and tells the relay. The span must hold at least two
// lands, first the one they come from, then the one they go to.
void GameAttackTray::OnConfirmUnitsIfWin(int countUnits, std::span<Territory* const> countries, bool isAutoExecute)
{
    GameInput* input = BoardModules::input.Get();
    Territory &source = *countries[0], &target = *countries[1];
    auto close = [&] {
        MatchHost::Screen().CloseAttackUI();
        GameManager::UpdateState();
        BoardModules::RefreshMap();
    };
    // With different owners there is no move to make between the two, so everything is only put
    // away and the relay isn't told.
    if (source.Player() != target.Player()) {
        HideUnits();
        if (input) input->Clear();
        return close();
    }
    GameControl& game = *GameManager::game();
    if (game.isDevicePlayer()) game.ProcessUnitsAfterAttack(source, target, countUnits);
    // Has to come before the next land is selected below, or it would clear that new selection.
    if (input) input->Clear();
    Territory* kept = nullptr;
    // An automatic move leaves the picker and the tray as they are and selects nothing, but the
    // relay still hears of the battle.
    if (!isAutoExecute) {
        HideUnits();
        kept = GameInput::GetBestCountryContinueAfterAttack(&target, &source);
        if (kept) SelectCountryAfterAttack(*kept);
        close();
    }
    MatchRelay& relay = MatchHost::Relay();
    if (BoardModules::units) {
        // HideUnits only switches the picker off, so its arguments with both players and their
        // losses can still be read here.
        const GameUnits::Arguments& battle = BoardModules::units->GetArguments();
        if (battle.attacker && battle.defender)
            relay.Attack(source, target, *battle.attacker, *battle.defender, battle.attackerLoss, battle.defenderLoss);
    }
    relay.RefreshState();
    // Comes last, after the battle and the new state have been passed on. The span covers just the
    // one pointer.
    if (kept) relay.TriggerSelection(std::span(&kept, 1));
}

// On TVs the unit picker goes on from there itself, once it has closed.
void GameAttackTray::SelectCountryAfterAttack(Territory& country)
{
    GameInput* input = BoardModules::input.Get();
    if (!input || Platform::isTvOS()) return;
    country.SetHighlighted(true); // the board will only look again after this
    input->OnClickCountry(&country, country.StartPosition(), true);
}

// Locks the controls from the click until OnRolled, so that the limit can't change under a running
// attack. CanAttack reads the same flag, which also stops presses that don't come through the
// button.
void GameAttackTray::SetIsAttacking(bool on)
{
    _isAttacking = on;
    _attackLimitSlider->SetInteractable(!on);
    _nextButton->SetInteractable(!on);
    _previousButton->SetInteractable(!on);
    _attackButton->SetInteractable(!on);
}
