/*
 * Draws the passing effects of a match on the board: explosions, rising texts, selected countries
 * and arrows. A trigger checks that the match is on screen, draws on this device, and then, if
 * isMaster is set and the relay says this device is the current player, sends the request on
 * through MatchHost::Relay(). Explosions and labels take turns in two rings of clones, so no
 * object is made per effect and the oldest copy is reused first. Init builds those rings and must
 * run before anything is drawn or ClearScreen is called.
 */
#include "screens/game/GameAction.h"
#include "data/DAudio.h"
#include "data/GameData.h"
#include "engine/canvas/Particles.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/GameMap.h"
#include "map/GameMapArrow.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchRelay.h"
#include "screens/game/log/OverlayBattleLog.h"
#include "ui/elements/UITools.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

namespace {
constexpr float explosionHeight = 23;
constexpr glm::vec3 labelStart{0, 40, 0}, labelRise{0, 40, 30};
constexpr float piecesWide = 60; // of the world, as wide as an explosion was drawn for

// Gives null when there is no game, so callers need only this one test before they use the player.
Player* PlayerOnTurn()
{
    return GameManager::game() ? GameManager::game()->player() : nullptr;
}

// Somebody else's moves are shown as they come; this device's own player sees his by his own hand.
bool IsWatched(const Player& onTurn)
{
    // Needs a running game. An AI that plays for the device's own player also counts as watched,
    // and without a device player everybody does.
    return &onTurn != GameManager::game()->devicePlayer() || onTurn.isCurrentlyAI();
}
} // namespace

void GameAction::Init()
{
    GameModule::Init();
    Object& explosion = *Get("goExplosion");
    auto* label = Get<GameActionLabel>("txtAction");
    for (int i = 0; i < COUNT_COPIES; ++i) {
        _explosions[std::size_t(i)].object = explosion.Clone(&Self());
        _labels[std::size_t(i)] = label->Self().Clone(&Self()).Get<GameActionLabel>();
    }
    // The two templates only serve to be cloned and stay hidden; ClearScreen then hides the
    // copies.
    explosion.SetActive(false);
    label->Self().SetActive(false);
    ClearScreen();
}

// The next match has other land, or other owners.
void GameAction::Exit()
{
    GameModule::Exit();
    _countrySelection.clear();
}

void GameAction::OnUpdate()
{
    for (const Explosion& explosion : _explosions)
        if (explosion.object->IsActive()) Follow(explosion);
}

void GameAction::TriggerExplosion(bool isMaster, const glm::vec3& pos, const glm::vec4& color, bool isBig)
{
    // Under fast-forward the explosion is dropped altogether: the relay isn't told either.
    if (isPlayerFastForward() || isInvalid()) return;
    Explode(pos, color, isBig);
    MatchRelay& relay = MatchHost::Relay();
    if (isMaster && relay.IsCurrentPlayer()) relay.TriggerExplosion(pos, color, isBig);
}

void GameAction::TriggerExplosionOnCountry(bool isMaster, Territory& country, const glm::vec4& color, bool isBig)
{
    if (isPlayerFastForward() || isInvalid()) return;
    // Visibility only decides what is drawn here. The relay gets the country even when it is
    // hidden on this device.
    if (country.IsVisible()) Explode(MapDisplay::RestPosition(country), color, isBig);
    MatchRelay& relay = MatchHost::Relay();
    if (isMaster && relay.IsCurrentPlayer()) relay.TriggerExplosionOnCountry(country, color, isBig);
}

void GameAction::Explode(const glm::vec3& pos, const glm::vec4& color, bool isBig)
{
    Play("sfx_GameExplosion");
    // With 8 copies the index runs 1, 2 … 7, 0, so a ninth explosion takes over the copy of the
    // first, even if that is still playing.
    _lastExplosion = (_lastExplosion + 1) % COUNT_COPIES;
    Explosion& explosion = _explosions[std::size_t(_lastExplosion)];
    explosion.position = {pos.x, explosionHeight, pos.z};
    explosion.object->SetActive(true);
    // Places the copy before the burst; otherwise it would start where the copy was last used.
    Follow(explosion);
    for (auto* particles : explosion.object->GetBelow<Particles>()) {
        if (particles->Self().Name() == "explosionRocks") particles->SetStartColor(color);
        // Set on every use, because a reused copy would otherwise keep the factor 3 of an earlier
        // big explosion.
        particles->SetSizeFactor(isBig ? 3 : 1);
        particles->Burst();
    }
    if (BoardModules::camera) BoardModules::camera->Shake();
}

// Puts the explosion at its board position as the camera sees it and scales it with the distance.
// It measures how long piecesWide, 60 units of the world, appears on the canvas: if that is 150,
// the scale is 150 / 100 = 1.5.
void GameAction::Follow(const Explosion& explosion)
{
    const Camera* camera = UIManager::MainCamera();
    Rectangle& place = *explosion.object->OwnRectangle();
    const Canvas* canvas = place.NearestCanvas();
    if (!camera || !canvas) return;
    auto onCanvas = [&](const glm::vec3& position) {
        return UITools::GetWorldPosViaWorldCamToGuiCam(*camera, *canvas, position);
    };
    const glm::vec3 middle = onCanvas(explosion.position);
    // Turned with the camera, the measured line runs along the camera's own x axis, so a tilted
    // view doesn't shorten it.
    const glm::vec3 across = camera->Self().Rotation() * glm::vec3(piecesWide, 0, 0);
    place.SetAnchoredPosition(middle);
    place.Self().SetLocalScale(glm::vec3(glm::distance(middle, onCanvas(explosion.position + across)) / 100));
}

void GameAction::TriggerLabel(bool isMaster, const glm::vec3& pos, std::string_view copy, const glm::vec4& color,
                              double delay)
{
    if (isInvalid()) return;
    if (copy.starts_with('+')) Play("sfx_GameUnitDeployed");
    ShowLabel(pos, copy, color, delay);
    MatchRelay& relay = MatchHost::Relay();
    // The delay stays on this device; the relay gets only place, text and colour.
    if (isMaster && relay.IsCurrentPlayer()) relay.TriggerLabel(pos, copy, color);
}

void GameAction::TriggerLabelOnCountry(bool isMaster, Territory& country, std::string_view copy, const glm::vec4& color,
                                       double delay)
{
    const GameControl* game = GameManager::game();
    if (isInvalid() || !game) return;
    if (copy.starts_with('+')) {
        // The horde's gains sound even on land that can't be seen, with a cue chosen by mode;
        // other gains sound only on visible land.
        if (country.IsOfHorde())
            Play(game->mode() == GameControl::eMode::fortify ? "sfx_ZombieFortify" : "sfx_ZombieDeploy");
        else if (country.IsVisible())
            Play("sfx_GameUnitDeployed");
    }
    if (country.IsVisible()) ShowLabel(MapDisplay::RestPosition(country), copy, color, delay);
    MatchRelay& relay = MatchHost::Relay();
    if (isMaster && relay.IsCurrentPlayer()) relay.TriggerLabelOnCountry(country, copy, color);
}

void GameAction::ShowLabel(const glm::vec3& pos, std::string_view copy, const glm::vec4& color, double delay)
{
    const Camera* camera = UIManager::MainCamera();
    const Canvas* canvas = Place().NearestCanvas();
    // Under an open popup, tooltip, log or tray the text is skipped and no copy is used up. The
    // callers still relay it.
    if (isUIOverlapping() || !camera || !canvas) return;
    _lastLabel = (_lastLabel + 1) % COUNT_COPIES;
    GameActionLabel& label = *_labels[std::size_t(_lastLabel)];
    label.Self().SetActive(true);
    // The text must be set before the colour, because SetColor looks at the sign the text starts
    // with.
    label.SetText(copy);
    label.SetColor(color);
    label.Tween(pos + labelStart, *camera, *canvas, labelRise, delay);
}

void GameAction::TriggerSelection(bool isMaster, std::span<Territory* const> countries)
{
    const Player* player = PlayerOnTurn();
    if (isInvalid() || !player) return;
    // An empty selection takes the arrows away too. It passes false, so only the selection itself
    // is relayed below.
    if (countries.empty()) TriggerArrowsClear(false);
    if (IsWatched(*player)) {
        SetCountrySelection(countries);
        BoardModules::RefreshMap();
    }
    MatchRelay& relay = MatchHost::Relay();
    if (isMaster && relay.IsCurrentPlayer()) relay.TriggerSelection(countries);
}

void GameAction::SetCountrySelection(std::span<Territory* const> countries)
{
    _countrySelection.clear();
    // Null entries and unseen land are left out here, while TriggerSelection relays the list as it
    // came.
    std::ranges::copy_if(countries, std::back_inserter(_countrySelection),
                         [](const Territory* country) { return country && country->IsVisible(); });
}

void GameAction::TriggerArrows(bool isMaster, bool isFlat, Territory& country)
{
    if (isPlayerFastForward() || isInvalid()) return;
    std::vector<GameMapArrow::Pair> pairs;
    for (Territory* enemy : country.Enemies()) pairs.emplace_back(&country, enemy);
    // A country without enemies gives an empty list, which the overload for pairs treats as a
    // request to clear.
    TriggerArrows(isMaster, isFlat, pairs);
}

void GameAction::TriggerArrows(bool isMaster, bool isFlat, Territory& countryA, Territory& countryB)
{
    if (isPlayerFastForward() || isInvalid()) return;
    const GameMapArrow::Pair pair(&countryA, &countryB);
    // The span points at a local variable and is good only during this call; the overload makes
    // its own copy.
    TriggerArrows(isMaster, isFlat, Pairs(&pair, 1));
}

void GameAction::TriggerArrowsFortify(bool isMaster, bool isFlat, Territory& countryA, Territory& countryB)
{
    TriggerArrows(isMaster, isFlat, GameMapArrowExtension::GetFortifyPath(countryA, countryB));
}

void GameAction::TriggerArrows(bool isMaster, bool isFlat, Pairs pairs)
{
    const Player* player = PlayerOnTurn();
    if (isInvalid() || !player || !GameManager::game()->devicePlayer()) return;
    // An empty list passes even under fast-forward, or arrows drawn earlier would stay.
    if (isPlayerFastForward() && !pairs.empty()) return;

    std::vector<GameMapArrow::Pair> shown(pairs.begin(), pairs.end());
    // Such a flat arrow would run across the whole board.
    if (isFlat)
        std::erase_if(shown, [](const GameMapArrow::Pair& pair) {
            return pair.first && pair.second && pair.first->MirrorCountry() && pair.second->MirrorCountry();
        });
    if (GameMap* map = BoardModules::map.Get()) {
        // Here arrows is the set to fill and others the one to hide; the swap turns the two round
        // for curved arrows.
        GameMapArrow::Arrows *arrows = &map->ArrowsSyncedFlat(), *others = &map->ArrowsSyncedCurved();
        if (!isFlat) std::swap(arrows, others);
        if (IsWatched(*player)) {
            GameMapArrowExtension::SetupArrows(*arrows, shown, true);
            GameMapArrowExtension::SetupArrowsHide(*others);
        } else if (pairs.empty()) {
            // For the device's own player nothing is drawn here. Only an empty request acts, and
            // it hides both sets. The test is on pairs, not shown, so a list emptied by the mirror
            // filter doesn't count as clearing.
            GameMapArrowExtension::SetupArrowsHide(*arrows);
            GameMapArrowExtension::SetupArrowsHide(*others);
        }
    }
    MatchRelay& relay = MatchHost::Relay();
    if (isMaster && relay.IsCurrentPlayer()) relay.TriggerArrows(isFlat, shown);
}

void GameAction::ClearScreen()
{
    for (const Explosion& explosion : _explosions) explosion.object->SetActive(false);
    // Kill also ends a label that is still waiting out its delay, which could otherwise show up
    // later.
    for (const Ref<GameActionLabel>& label : _labels) label->Kill();
}

bool GameAction::isUIOverlapping() const
{
    const OverlayScreen* overlay = UIManager::overlay();
    if (overlay && (overlay->Tooltip()->isOpen() || overlay->Popup()->IsOpen())) return true;
    if (const auto* log = overlay ? overlay->Module<OverlayBattleLog>() : nullptr; log && log->IsModuleOpen())
        return true;
    switch (UIManager::current ? UIManager::current->CurrentTray() : eTray::none) {
    case eTray::gameCards:
    case eTray::gamePause:
    case eTray::gameSettings:
    case eTray::gameAnnouncement:
        return true;
    default:
        return false;
    }
}

bool GameAction::isPlayerFastForward() const
{
    const Player* player = PlayerOnTurn();
    return player && player->isCurrentlyAI() && player->currentAI()->IsFastForward();
}

bool GameAction::isInvalid() const
{
    return !UIManager::current || UIManager::current->State() != BaseScreen::eState::game;
}

void GameAction::Play(std::string_view cue)
{
    if (const DAudio* sound = GameData::audio().Item(cue)) sound->Play();
}
