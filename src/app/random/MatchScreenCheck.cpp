/*
 * Judges the match screen by a table of rules that must hold once the screen is at rest. StartRest
 * remembers whether the match was paused. After a wait by the caller, Look takes a fresh Sight
 * every tenth of a second and tells Findings only of rules that were broken at each look.
 * WantToGoOn works apart from that: it counts presses during which nothing in the match changed.
 * Both lean on IsSettled, which also guards the pointers that a Sight dereferences.
 */
#include "app/random/MatchScreenCheck.h"
#include "app/random/Findings.h"
#include "app/script/Hand.h"
#include "app/script/ScriptPath.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DTutorial.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "map/GameInput.h"
#include "map/GameUnits.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchRelay.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/help/GameTutorial.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/hud/GameStatus.h"
#include "screens/game/hud/InfoNotification.h"
#include "screens/game/log/OverlayBattleLog.h"
#include "screens/game/players/GameChatPrivate.h"
#include "screens/game/players/GameChatPublic.h"
#include "screens/game/players/GameReport.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <fmt/format.h>
#include <vector>

namespace {
using eTray = BaseTray::eTray;
using eMode = GameControl::eMode;

// What the rules below ask of the screen.
struct Sight {
    // These members are filled when a Sight is made, and they dereference the game and its player
    // untested, so IsSettled must have held just before. They don't follow the screen: after a
    // wait a new Sight is needed.
    GameScreen& screen = *UIManager::game();
    OverlayScreen& overlay = *UIManager::overlay();
    const GameControl& game = *GameManager::game();
    const eTray tray = screen.CurrentTray();
    const bool isPicking = screen.Units()->Self().IsActive(); // how many troops
    const bool isAnnouncing = screen.Announcement()->HasAny();
    const bool isOwnTurn = game.isDevicePlayer() && !game.player()->isCurrentlyAI();
    // Nothing but the panel of the turn lies over the board.
    const bool isClear = tray == eTray::gameStatus && !isPicking && !screen.Report()->IsOpen() &&
                         !screen.ChatPublic()->IsOpen() && !screen.ChatPrivate()->IsOpen() &&
                         !overlay.Module<OverlayBattleLog>()->IsModuleOpen();
    const bool isAsked = overlay.Popup()->IsOpen() || overlay.Tooltip()->isOpen() ||
                         screen.Tutorial()->CurrentTutorial(); // or told something, which comes first

    int Selected() const { return screen.Input()->selectionCount(); }
};

// The order of the tests matters: the player is asked for only once the game is known to exist. A
// transition or an open spinner counts as unsettled, as the screen is still about to change.
bool IsSettled()
{
    const GameControl* game = GameManager::game();
    if (Config::SetupIsOnline() && !MatchHost::Relay().IsJoined()) return false; // it stands until the line is back
    return UIManager::game()->IsCurrentState() && !UIManager::IsTransitioning() && game && game->player() &&
           game->devicePlayer() && !UIManager::overlay()->Spinner()->IsOpen();
}

// False also while the screen is unsettled, so Look tests IsSettled beside it before it takes
// false for the end of a pause.
bool IsPaused()
{
    return IsSettled() && UIManager::game()->CurrentTray() == eTray::gamePause;
}

// Used by two rules in opposite directions: a tray left out here is told as a title that stays,
// one too many as a title that is missing.
bool HasTitle(const Sight& at)
{
    return at.isPicking || at.tray == eTray::gamePause || at.tray == eTray::gameSettings ||
           at.tray == eTray::gameCards || (at.screen.Report()->IsOpen() && at.tray != eTray::gameAnnouncement);
}

bool IsShown(const GameMapArrow::Arrows& arrows)
{
    return std::ranges::any_of(arrows, [](const auto& arrow) { return arrow->isActive(); });
}

// In deploy mode the hint is no longer expected once the player's Units() is 0, nor is it with the
// setting turned off.
bool IsHintWanted(const Sight& at)
{
    const bool isDeployed = at.game.mode() == eMode::deploy && at.game.player()->Units() == 0;
    return at.isOwnTurn && at.tray == eTray::gameStatus && !isDeployed && Settings::TurnInfoNotifications();
}

// Judged by position alone: with a height of 80 the line counts as shown while its y is below 40.
bool IsHintShown(const Sight& at)
{
    const Rectangle& line = at.screen.Header()->InfoNotification()->rectTransform();
    return line.AnchoredPosition().y < line.Height() / 2;
}

// Land to choose, or the button to the next phase.
bool CanGoOn(const Sight& at)
{
    return std::ranges::any_of(MapManager::Map()->Territories(), &Territory::Highlighted) ||
           (at.screen.Status()->NextButton()->Self().IsActiveInTree() &&
            ScriptPath::IsUncovered(*at.screen.Status()->NextButton()));
}

// The text is also the kind under which Findings counts, so details that vary belong in the second
// argument of Tell. The lambdas must stay without captures to convert to a plain function pointer.
struct Rule {
    const char* broken;
    bool (*isBroken)(const Sight& at);
};
// Rules are tested independently, and one state can break several; they are told in this order. A
// rule may well be broken for a moment during an animation, as Look drops it as soon as it is
// fulfilled once.
constexpr Rule rules[] = {
    {"no tray", [](const Sight& at) { return at.tray == eTray::none && !at.isPicking && !at.isAnnouncing; }},
    {"a tray beside the question for troops", [](const Sight& at) { return at.isPicking && at.tray != eTray::none; }},
    {"the question for troops is forgotten",
     [](const Sight& at) {
         return at.screen.Units()->isPostponendAfterAnnoucement && !at.isAnnouncing && at.tray != eTray::gamePause;
     }},
    {"the match stands still unasked, or goes on unseen",
     [](const Sight& at) {
         // Comparing the two truths catches both directions: a pause without either tray, and
         // either tray while the match runs.
         return GameManager::isPaused() != (at.tray == eTray::gamePause || at.tray == eTray::gameAnnouncement);
     }},

    {"a title is missing", [](const Sight& at) { return HasTitle(at) && !at.overlay.Title()->isOpen(); }},
    {"a title stays", [](const Sight& at) { return !HasTitle(at) && at.overlay.Title()->isOpen(); }},
    {"the hint is missing", [](const Sight& at) { return IsHintWanted(at) && !IsHintShown(at); }},
    {"the hint stays", [](const Sight& at) { return !IsHintWanted(at) && IsHintShown(at); }},
    {"the header's buttons are missing",
     [](const Sight& at) { return at.isClear && !at.screen.Header()->IsShowingButtons(); }},
    {"the footer is missing",
     [](const Sight& at) {
         const GameFooter& footer = *at.screen.Footer();
         // The margin of 1 forgives a footer that comes to rest slightly low: -0.5 passes, -2 is
         // told.
         return at.isClear && (!footer.IsVisible() || footer.Place().AnchoredPosition().y < -1);
     }},

    {"the arrows to enemies stay",
     [](const Sight& at) { return at.Selected() != 1 && IsShown(at.screen.AttackPlayers()->ArrowsLinked()); }},
    {"the arrow of a battle stays",
     [](const Sight& at) { return at.Selected() != 2 && IsShown(at.screen.AttackPlayers()->ArrowsBattle()); }},
    {"fighters stay",
     [](const Sight& at) { return at.tray == eTray::gameStatus && at.screen.AttackPlayers()->IsShowing(); }},
    {"dice stay", [](const Sight& at) { return at.tray == eTray::gameStatus && at.screen.AttackDices()->IsOpen(); }},
    {"an attack never ends",
     [](const Sight& at) {
         // No duration is measured here. An attack that ends within the three seconds of Look
         // clears the rule.
         return (at.screen.AttackTray()->IsAttacking() || at.screen.AttackDices()->IsInSequence()) &&
                at.tray != eTray::gamePause && !at.isAsked;
     }},
    {"land keeps the colour of its last owner",
     [](const Sight& at) {
         return at.isClear && MapDisplay::Board() &&
                std::ranges::any_of(MapDisplay::Board()->Territories(), &TerritoryView::disableUpdateColor);
     }},
    {"a battle without land", [](const Sight& at) { return at.tray == eTray::gameAttackTray && at.Selected() != 2; }},
    {"no battle is offered between two lands",
     [](const Sight& at) {
         // A clear board means that the tray is still gameStatus, so the two chosen lands have not
         // brought up the attack tray.
         return at.isOwnTurn && at.isClear && at.game.mode() == eMode::combat && at.Selected() == 2;
     }},

    {"the guide never arrives, or never leaves",
     [](const Sight& at) { return at.screen.Tutorial()->IsTransitioning(); }},
    {"the guide stays without a word",
     [](const Sight& at) { return at.screen.Tutorial()->IsVisible() && !at.screen.Tutorial()->CurrentTutorial(); }},
    {"nothing leads on",
     [](const Sight& at) {
         // A question or the guide may hold the turn up, which is why nothing is demanded while
         // isAsked is true.
         return at.isOwnTurn && at.isClear && !at.isAsked && !MapManager::Map()->IsShowRegionOverlay() && !CanGoOn(at);
     }},
    {"no focus for the remote",
     [](const Sight& at) {
         const Object* focus = EventSystem::Selected();
         const bool isBoardAway =
             at.tray == eTray::gamePause || at.tray == eTray::gameSettings || at.tray == eTray::gameCards;
         // Reachability counts only while one of those trays is open and nothing is asked; being
         // covered by the overlay counts at any time.
         const bool isBehind =
             focus && (at.overlay.IsCovered(*focus) || (isBoardAway && !at.isAsked && !at.screen.IsReachable(*focus)));
         return Platform::isTvOS() && (!focus || !focus->IsActiveInTree() || isBehind);
     }},
};
} // namespace

MatchScreenCheck::MatchScreenCheck(Findings& findings, Hand& hand) : _findings(findings), _hand(hand) {}

void MatchScreenCheck::StartRest()
{
    _wasPaused = IsPaused();
}

// Others play on meanwhile: broken is only what doesn't mend itself.
void MatchScreenCheck::Look()
{
    // With these values a rule is looked at about thirty times before it is told.
    constexpr double longest = 3, pause = 0.1;
    if (IsSettled() && _wasPaused && !IsPaused()) _findings.Tell("a pause ended by itself");
    std::vector<const Rule*> broken;
    for (const Rule& rule : rules) broken.push_back(&rule);
    for (double watched = 0; IsSettled(); watched += pause) {
        const Sight now;
        // One look without the fault removes a rule for good, so whatever is left was broken the
        // whole time and not just at both ends.
        std::erase_if(broken, [&](const Rule* rule) { return !rule->isBroken(now); });
        if (broken.empty()) return;
        if (watched >= longest) break;
        _hand.Wait(pause);
    }
    // The loop also ends when the screen becomes unsettled. What is left then was not watched long
    // enough and is dropped untold.
    if (!IsSettled()) return;
    const Object* focus = Platform::isTvOS() ? EventSystem::Selected() : nullptr;
    for (const Rule* rule : broken) _findings.Tell(rule->broken, focus ? "the focus is on " + focus->Path() : "");
}

// Needs an existing game, tutorial and map, since they are dereferenced before anything is known
// to be settled; PlayOn tests for game and map first.
void MatchScreenCheck::WantToGoOn()
{
    constexpr int enough = 25;
    const GameControl& game = *GameManager::game();
    const bool canAct = IsSettled() && game.isDevicePlayer() && !GameManager::isPaused();
    // The standing is one string of everything that progress would alter. Turn 4 in mode 2 starts
    // as "4 2 true", followed by the guide's step, the troops and cards of each player and the
    // troops on each land. A single difference restarts the count.
    std::string standing = fmt::format("{} {} {}", game.turnsPassed, int(game.mode()), canAct);
    if (const DTutorial* step = UIManager::game()->Tutorial()->CurrentTutorial()) standing += step->id;
    for (const Player* player : GameManager::players)
        standing += fmt::format(" {}+{}", player->Units(), player->cards.size());
    for (const Territory* land : MapManager::Map()->Territories()) standing += fmt::format(" {}", land->Units());
    if (standing != _standing) _pressed = 0;
    _standing = std::move(standing);
    // Equality tells it once per standstill: the 25th press reports, the 26th is silent. Presses
    // while nobody can act here are not counted.
    if (canAct && ++_pressed == enough) _findings.Tell("nobody can go on with the turn");
}
