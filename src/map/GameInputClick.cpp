/*
 * Turns a click on land into a move. OnClickCountry first sorts out clicks that close the region
 * overlay, come out of turn or fall while dice or camera are busy, then passes the rest to one
 * method per mode. These read and change the selection in GameInput, origin first and target
 * second, and GameManager::UpdateState brings the board up to date with the game. Where a number
 * of troops is needed, AskUnits opens the picker, and the move is made in an OnPipeConfirmed
 * function, which reads the lands in the order in which they were asked about.
 */
#include "core/device/Platform.h"
#include "core/values/StringUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/canvas/Canvas.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/GameUnits.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchPopups.h"
#include "match/modes/CapitalGameControl.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverManager.h"
#include "ui/widgets/FloatingTextManager.h"
#include <algorithm>
#include <array>

// What a click on land means in each phase.

namespace {
using Countries = std::span<Territory* const>;

bool IsHighlighted(const Territory* country)
{
    return country && country->Highlighted();
}

void PlaySelect()
{
    if (const DAudio* sound = GameData::audio().Item("sfx_GameTerritorySelect")) sound->Play();
}

// A short notice over the piece on the land; another one under the same key takes its place.
void Explain(std::string_view key, std::string_view text, const Territory& country)
{
    constexpr glm::vec3 abovePiece{0, 0, 30};
    const BaseModule& input = *BoardModules::input;
    const DTranslation* row = TranslationData::floating().Item(text);
    const Canvas* canvas = input.Place().NearestCanvas();
    if (!row || !canvas) return;
    FloatingTextManager::CreateAt(key, StringUtil::Trim(row->copy()),
                                  country.StartPosition() + country.TerritoryInfo()->mapLabelPosition + abovePiece,
                                  BoardModules::camera->Eye(), *canvas->Self().OwnRectangle());
}

// The title has to name a row that exists. The span views an array that the caller built for this
// call alone and that is gone after it.
void AskUnits(std::string_view title, int max, Countries countries, GameUnits::DOnConfirmUnits confirm)
{
    GameUnits& units = *BoardModules::units;
    units.Register(*UICopy::Row(title), 1, max, true, std::move(confirm), countries);
    units.Open();
}

void OnPipeConfirmedUnitsClaim(int count, Countries territories, bool)
{
    GameControl& game = *GameManager::game();
    const Ref<Player> player = game.player();
    // Each Claim places one troop. The turn passes only when the player has none left: with 5
    // troops and 3 placed here, the same player goes on with 2.
    for (int i = 0; i < count; ++i) game.Claim(territories[0]);
    if (player && player->Units() == 0) game.Next(false);
    if (BoardModules::input) BoardModules::input->Clear();
    GameManager::UpdateState();
}

void OnPipeConfirmedUnitsDeploy(int count, Countries territories, bool)
{
    GameManager::game()->Deploy(territories[0], count);
}

void OnPipeConfirmedUnitsFortify(int count, Countries territories, bool)
{
    GameManager::game()->Fortify(territories[0], territories[1], count);
}

void OnPipeConfirmedUnitsAttackUnclaimed(int count, Countries territories, bool)
{
    GameManager::game()->AttackUnclaimed(territories[0], territories[1], count);
}

// The remote goes on from what glows now, not from the next frame on.
void UpdateGlow()
{
    GameManager::UpdateState();
    if (Platform::isTvOS() && BoardModules::map) BoardModules::map->CheckUpdateState();
}

bool CanContinue(const Territory* country)
{
    return country && country->Player() && country->Player() == GameManager::game()->devicePlayer() &&
           country->Units() > 1 && country->CountEnemies() > 0;
}
} // namespace

void GameInput::OnClickCountry(Territory* country, const glm::vec3& posGround, bool isIgnoreActiveFactors)
{
    GameControl* game = GameManager::game();
    if (!game || !game->player() || !game->devicePlayer()) return;
    MapScreen& screen = BoardModules::Screen();
    if (Map* map = MapManager::Map(); map && map->IsShowRegionOverlay()) {
        map->SetRegionOverlay(false);
        return screen.DisableContinentView();
    }
    const bool isOnTurn = game->isDevicePlayer() && !game->player()->isCurrentlyAI(); // which may stand in
    // Out of turn a click counts as one on water: a double click still moves the camera, but no
    // move is made.
    if (!isOnTurn) country = nullptr;
    if (country && country->IsMirror()) country = country->MirrorCountry();
    if (!isIgnoreActiveFactors && (screen.IsDiceOpen() || screen.IsDiceInSequence())) return;

    GameCamera& camera = *BoardModules::camera;
    // Two clicks within 0.4 s, say at 10.0 and 10.3, move the camera. This needs only the point on
    // the ground, so it works on water too. While something is selected, clicks don't get in here,
    // so quick choices leave the view alone.
    if (!IsHighlighted(country) && selectionCount() == 0) {
        const double now = Clock::Unscaled(), before = std::exchange(_timeLastClickedCountry, now);
        if (now - before <= tapTime && camera.lastType != GameCamera::eType::attackBattle && !camera.IsTweening())
            camera.DoubleTab(posGround);
    }
    // Tested after the double click, so when that has set the camera moving, the click goes no
    // further.
    if ((!isIgnoreActiveFactors && camera.IsTweening()) || !isOnTurn) return;

    using enum GameControl::eMode;
    // Only claiming and choosing a capital are kept from water and blockers here. The other phases
    // get them as well, because a click on water closes the picker or drops the selection there.
    const bool isLand = country && !country->IsBlocker();
    switch (game->mode()) {
    case claim:
        if (isLand) ClickClaim(*game, *country);
        break;
    case deploy:
        ClickDeploy(*game, country);
        break;
    case combat:
        ClickCombat(*game, country, isIgnoreActiveFactors);
        break;
    case fortify:
        ClickFortify(*game, country);
        break;
    case capitalSelect:
        if (isLand) ClickCapital(*game, *country);
        break;
    }
}

void GameInput::ClickClaim(GameControl& game, Territory& country)
{
    if (country.IsMaxTroops()) return Explain("MaxTroops", "game_setting_maxTroopDeploy", country);
    const Player& player = *game.player();
    // In fog of war, once no land is empty, own land can take many troops at once through the
    // picker. In all other cases a click claims with one troop and passes the turn.
    if (GameManager::isFogOfWar && game.countEmptyCountries() == 0 && country.Player() == &player) {
        PlaySelect();
        return AskUnits("ui_game_units_titleDeploy", country.Fitting(player.Units()), std::array{&country},
                        OnPipeConfirmedUnitsClaim);
    }
    const glm::vec4 color = player.Color();
    if (!game.Claim(&country)) return;
    MapScreen& screen = BoardModules::Screen();
    screen.TriggerLabelOnCountry(true, country, "+1", color);
    screen.TriggerSelection(true, std::array{&country});
    game.Next(false);
    UpdateGlow();
    // Needs the fresh glow from UpdateGlow, as the search covers only land that can be chosen now.
    // The land in focus is left out, so the focus moves to the nearest other one.
    if (Platform::isTvOS() && _tvOSHoveredCountry)
        SetTvOSHoveredCountry(GetClosestCountryScreen(HoverManager::GetScreenPos(*_tvOSHoveredCountry), {0, 0}, true));
}

void GameInput::ClickDeploy(GameControl& game, Territory* country)
{
    const Player& player = *game.player();
    if (country && country->Player() == &player && !country->IsBlocker()) {
        if (player.Units() == 0) {
            Explain("AllTroopsDeployed", "game_info_allTroopsDeployed", *country);
        } else if (country->IsMaxTroops()) {
            Explain("MaxTroops", "game_setting_maxTroopDeploy", *country);
        } else {
            PlaySelect();
            return AskUnits("ui_game_units_titleDeploy", country->Fitting(player.Units()), std::array{country},
                            OnPipeConfirmedUnitsDeploy);
        }
    }
    // Whatever hasn't opened the picker ends here, so a click on water, foreign or full land
    // closes one left open.
    BoardModules::units->Close(false);
}

void GameInput::ClickCombat(GameControl& game, Territory* country, bool isIgnoreActiveFactors)
{
    const MapScreen& screen = BoardModules::Screen();
    if (!isIgnoreActiveFactors &&
        (BoardModules::units->isOpen() || screen.IsAttackInSequence() || screen.IsAttacking()))
        return;
    if (!IsHighlighted(country)) return LeaveAttack(game, country);
    PlaySelect();
    if (selectionCount() == 0)
        ClickAttackOrigin(game, *country);
    else
        ClickAttackTarget(game, *country);
}

void GameInput::LeaveAttack(GameControl& game, const Territory* country)
{
    MapScreen& screen = BoardModules::Screen();
    // The count has to be read before Clear below: two selected lands mean a battle that is set up
    // and has to be closed.
    if (selectionCount() == 2) {
        screen.CloseBattle();
        screen.TriggerArrowsClear(false);
    } else if (selectionCount() == 0 && country && country->Player() == game.player()) {
        if (country->CountEnemies() == 0)
            Explain("AllTroopsDeployed", "game_info_noAdjacentEnemy", *country);
        else if (country->Units() == 1)
            Explain("AllTroopsDeployed", "game_info_oneTroopCantAttack", *country);
    }
    Clear();
    screen.TriggerSelectionClear(true);
    GameManager::UpdateState();
    screen.CheckIfCloseAttackTray();
    EscapeHoverControl(eEscapeDirection::down);
}

void GameInput::ClickAttackOrigin(GameControl& game, Territory& country)
{
    if (country.Player() == game.player() && country.Units() > 1)
        Select(country);
    else
        Clear();
    ShowSelection();
    MatchHost::Popups().ShowTutorial("tutorial_attack5");
}

void GameInput::ClickAttackTarget(GameControl& game, Territory& country)
{
    // Needs a selected origin; ClickCombat calls this only then. The reference is to the land
    // itself, so it stays good after the Clear calls below, which empty just the list.
    Territory& origin = *selectionFirst();
    const Player* player = game.player();
    const bool isLinked = origin.IsLinked(country);
    MapScreen& screen = BoardModules::Screen();
    if (selectionCount() == 1 && !country.Player() && &country != &origin && isLinked) {
        // Unclaimed land is taken without a battle, so only the number of troops is asked. One
        // stays behind: with 5 at the origin up to 4 can go.
        SelectPair(origin, country);
        AskUnits("ui_game_units_titleAttack", std::max(1, origin.Units() - 1), std::array{&origin, &country},
                 OnPipeConfirmedUnitsAttackUnclaimed);
    } else if (selectionCount() == 1 && &country == &origin) {
        // This branch has to come before the test for own land, which the origin would pass as
        // well. With a pointer the selection simply stays; with the remote the origin is let go
        // and keeps the focus.
        if (Platform::isTvOS()) {
            Log::Info("Previous selection already the same country: " + country.TerritoryInfo()->name +
                      ", clear and only hover the country instead");
            Clear();
            UpdateGlow();
            country.SetSelected(false);
            SetTvOSHoveredCountry(&country);
        }
    } else if (country.Player() == player) {
        // Another land of the player becomes the new origin in one click if it can attack. With a
        // pair selected this also holds for the old origin, whose target is dropped.
        Clear();
        if (country.Units() > 1 && country.CountEnemies() > 0) Select(country);
    } else if (country.Player() && isLinked) {
        // Works with one or two selected: a new enemy beside the origin takes the place of the old
        // target.
        SelectPair(origin, country);
        screen.StartBattle();
    } else {
        Clear();
    }
    GameManager::UpdateState();
    screen.CheckIfCloseAttackTray();
    screen.TriggerSelection(true, selectedCountries());
}

void GameInput::ClickFortify(GameControl& game, Territory* country)
{
    MapScreen& screen = BoardModules::Screen();
    if (!country) {
        Clear();
        GameManager::UpdateState();
        return screen.TriggerSelectionClear(true);
    }
    PlaySelect();
    if (selectionCount() == 2 && !BoardModules::units->isOpen()) Clear(); // a pause has closed the question for troops
    if (selectionCount() == 0) return ClickFortifyOrigin(game, *country);
    if (selectionCount() != 1) return;
    Territory& origin = *selectionFirst();
    const bool isOrigin = country == &origin;
    if (country->Highlighted() && !isOrigin) {
        GameManager::UpdateState();
        // Select puts the target behind the origin, and the picker gets both in this order for
        // Fortify. With 8 troops at the origin, 7 are handed to Fitting, as one stays.
        Select(*country);
        origin.SetSelected(true);
        BoardModules::RefreshMap();
        return AskUnits("ui_game_units_titleFortify", country->Fitting(std::max(1, origin.Units() - 1)),
                        std::array{&origin, country}, OnPipeConfirmedUnitsFortify);
    }
    // The origin again, or land that isn't highlighted: the selection is dropped, and the next
    // click chooses an origin anew.
    Clear();
    UpdateGlow();
    if (isOrigin && Platform::isTvOS()) SetTvOSHoveredCountry(country);
    if (country->IsMaxTroops()) Explain("MaxTroops", "game_setting_maxTroopDeploy", *country);
}

void GameInput::ClickFortifyOrigin(GameControl& game, Territory& country)
{
    const bool canLeave = country.Player() == game.player() && country.Units() > 1;
    if (canLeave && country.Highlighted())
        Select(country);
    else
        Clear();
    // The notice is for own land with troops to spare and nowhere to send them; foreign land or a
    // single troop is passed over in silence.
    if (canLeave && country.FortifyCountries(country.Player()).empty())
        Explain("", "game_info_cantTransferTroops", country);
    ShowSelection();
    MatchHost::Popups().ShowTutorial("tutorial_fortify2");
}

void GameInput::ClickCapital(GameControl& game, Territory& country)
{
    const glm::vec4 color = game.player()->Color();
    auto* capitals = GameManager::GetGame<CapitalGameControl>();
    if (!capitals || !capitals->SelectCapital(&country)) return;
    MapScreen& screen = BoardModules::Screen();
    screen.TriggerLabelOnCountry(true, country, "+3", color);
    screen.TriggerSelection(true, std::array{&country});
    game.Next(false);
    GameManager::UpdateState();
}

void GameInput::Select(Territory& country)
{
    // Before the push, because selectedCountries() empties the list as long as no board is held.
    _selectionMap = MapManager::Map();
    country.SetSelected(true);
    if (Platform::isTvOS()) SetTvOSHoveredCountry(&country);
    _selectedCountries.push_back(&country);
}

void GameInput::SelectPair(Territory& origin, Territory& target)
{
    Clear();
    _selectionMap = MapManager::Map();
    origin.SetSelected(true);
    // Pushed by hand and not through Select, which would move the remote's focus to the origin
    // before the target gets it.
    _selectedCountries.push_back(&origin);
    Select(target);
}

void GameInput::ShowSelection() const
{
    GameManager::UpdateState();
    BoardModules::Screen().TriggerSelection(true, selectedCountries());
}

Territory* GameInput::GetBestCountryContinueAfterAttack(Territory* countryA, Territory* countryB)
{
    const bool canA = CanContinue(countryA), canB = CanContinue(countryB);
    // Equal numbers go to the second: 4 and 4 give countryB, 5 and 4 give countryA.
    if (canA && canB) return countryA->Units() > countryB->Units() ? countryA : countryB;
    return canA ? countryA : canB ? countryB : nullptr;
}

Territory* GameInput::GetBestCountryContinueAfterAttack(std::span<Territory* const> countries)
{
    const Player* player = GameManager::game()->devicePlayer();
    Territory* best = nullptr;
    for (Territory* country : countries) {
        if (!country || country->Player() != player || (country->Units() <= 1 && country->CountEnemies() == 0))
            continue;
        // Of equal ones the first in the list stays; without a candidate the result is nullptr.
        if (!best || country->Units() > best->Units()) best = country;
    }
    return best;
}
