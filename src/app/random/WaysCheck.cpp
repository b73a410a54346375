/*
 * Tries whether somebody could get on from whatever is on the screen, and tells Findings where
 * not. Look first asks HasEnd, and if that fails jumps to the home screen, so that play can go on;
 * otherwise it looks at focus and fading, and now and then GoHome tries to walk home by pressing
 * alone. The first three wait by Comes, which lets the program run until a condition holds or
 * patience ends. The walk chooses each step by the counts in _taken.
 */
#include "app/random/WaysCheck.h"
#include "app/random/Findings.h"
#include "app/script/Arrows.h"
#include "app/script/Hand.h"
#include "app/script/ScriptPath.h"
#include "core/device/Platform.h"
#include "engine/canvas/Group.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "screens/game/players/GameChatAvatar.h"
#include "screens/menus/HomeScreen.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
using eState = BaseScreen::eState;
using eTray = BaseTray::eTray;

constexpr double fairWait = 25, trueWait = 10;           // seconds for what the game does by itself, and for its server
constexpr int looksBetweenWalks = 5, mostStepsHome = 40; // somebody who finds no way after so many gives up
constexpr double pauseOnTheWay = 1.2;

bool IsIn(std::initializer_list<eState> states)
{
    // False without a current screen, which is why IsHome asks this before IsAlone, where the
    // screen is used unasked.
    return UIManager::current && std::ranges::count(states, UIManager::current->State());
}

bool IsAlone() // nothing lies on the screen
{
    const OverlayScreen& overlay = *UIManager::overlay();
    return !UIManager::IsTransitioning() && UIManager::current->CurrentTray() == eTray::none &&
           overlay.CurrentTray() == eTray::none && !overlay.Popup()->IsOpen() && !overlay.Tooltip()->isOpen() &&
           !overlay.Spinner()->IsOpen() && !overlay.IsCovered(UIManager::current->Self());
}

// Whoever plays for the first time has to get there yet.
bool IsHome()
{
    return IsIn({eState::home, eState::initial, eState::age, eState::login}) && IsAlone();
}

bool HasGlowingLand()
{
    return IsIn({eState::game}) && MapManager::Map() &&
           std::ranges::any_of(MapManager::Map()->Territories(), &Territory::Highlighted);
}

// What says by its name that it leads out. Asked whether to leave, somebody who wants to says yes.
bool LeadsBack(const Selectable& control)
{
    const OverlayPopup& question = *UIManager::overlay()->Popup();
    // On this question btnCancel would stay in the match, though elsewhere it leads back.
    if (question.isOpen() && question.CopyID() == "popup_gameExitGame") return control.Self().Name() == "btnOk";
    constexpr std::string_view names[] = {"btnCancel", "btnOk",   "close", "btnClose", "Close Button", "btnBack",
                                          "back",      "btnHome", "home",  "cancel",   "skip"};
    return std::ranges::count(names, control.Self().Name());
}
} // namespace

WaysCheck::WaysCheck(Findings& findings, Hand& hand) : _findings(findings), _hand(hand) {}

void WaysCheck::Look()
{
    if (!HasEnd()) return UIManager::Goto(eState::home); // play goes on
    if (Platform::isTvOS()) HasFocus();
    HasArrived();
    // Only looks that passed HasEnd count. If a match is about to start at the fifth, the walk
    // isn't made up for at the sixth but waits for the tenth.
    if (++_looks % looksBetweenWalks == 0 && !HomeScreen::startMatch) GoHome();
}

bool WaysCheck::Comes(const std::function<bool()>& isSo)
{
    constexpr double pause = 0.5;
    const Stopwatch watch;
    for (double waited = 0; !isSo(); waited += pause) {
        // The pauses add up to the game's own time, the watch measures real time. Against a live
        // server both must have run out, since waiting in the game doesn't make it answer sooner.
        // The condition is asked before the first pause, so what already holds costs no time.
        if (waited > fairWait && (!_hand.isLive || watch.Seconds() > trueWait)) return false;
        _hand.Wait(pause);
    }
    return true;
}

bool WaysCheck::HasEnd()
{
    const auto isWaiting = [] {
        return UIManager::overlay()->Spinner()->IsOpen() && !IsIn({eState::multiplayerAutomatch});
    };
    // A failure here doesn't skip the second question, so one look can tell both.
    const bool ends = Comes([&] { return !isWaiting(); });
    if (!ends) _findings.Tell("a spinner that doesn't end");
    // Glowing land counts as well, since it can be pressed without being among the controls.
    const bool leadsOn = Comes([] { return HasGlowingLand() || !ScriptPath::Reachable().empty(); });
    if (!leadsOn) _findings.Tell("nothing to press");
    return ends && leadsOn;
}

// In a match the arrows go over the land, too.
void WaysCheck::HasFocus()
{
    if (IsIn({eState::game})) return;
    const Object* focus = nullptr;
    const auto isThere = [&focus] { // what had it may have just gone
        focus = EventSystem::Selected();
        return focus && focus->IsActiveInTree();
    };
    // The last try leaves its focus behind, so the path names one that is no longer active, or is
    // empty if there was none.
    if (!Comes(isThere)) return _findings.Tell("no focus", focus ? focus->Path() : "");
    const OverlayScreen& overlay = *UIManager::overlay();
    // Told only when missed in two such looks running, since one miss may pass by itself.
    const std::set<std::string> before = std::exchange(_missed, {});
    std::string missed;
    for (const Selectable* control : Arrows::Missed()) {
        // Behind an open popup nothing needs to be reached.
        const bool isBeside = overlay.Popup()->isOpen() && !control->Self().GetAbove<OverlayPopup>();
        const bool hasKey = control->Self().GetAbove<HoverButton>() == overlay.BtnBack();
        if (isBeside || hasKey) continue;
        _missed.insert(control->Self().Path());
        if (before.contains(control->Self().Path())) missed += "\n      " + control->Self().Path();
    }
    if (!missed.empty()) _findings.Tell("no arrows lead there", "from " + focus->Path() + " to" + missed);
}

// Lists fade towards their ends, and players whom one can't choose are pale.
void WaysCheck::HasArrived()
{
    const auto isHalfFaded = [](const Selectable* control) {
        constexpr float hidden = 0.02f, whole = 0.98f;
        const float alpha = Group::AlphaAt(control->Self());
        return alpha > hidden && alpha < whole && !control->Self().GetAbove<ScrollView>() &&
               !control->Self().Get<GameChatAvatar>();
    };
    std::string faded;
    const auto hasArrived = [&] {
        const std::vector<Selectable*> controls = ScriptPath::Reachable();
        const auto found = std::ranges::find_if(controls, isHalfFaded);
        // Keeps what the last try found, for the finding below.
        faded = found == controls.end() ? "" : (*found)->Self().Path();
        return faded.empty();
    };
    if (!Comes(hasArrived)) _findings.Tell("something stays half faded", faded);
}

void WaysCheck::GoHome()
{
    // Counts of an earlier walk would put the best ways last.
    _taken.clear();
    _findings.Note("--- wants home");
    for (int i = 0; i < mostStepsHome; ++i) {
        // Before the question, so that the step before has time to show its effect.
        _hand.Wait(pauseOnTheWay);
        if (IsHome()) return _findings.Note("--- is home");
        StepBack();
    }
    _findings.Tell("no way home");
    UIManager::Goto(eState::home);
}

// By the way that it took least often so far; what says that it leads back comes first, and the key now and then.
void WaysCheck::StepBack()
{
    constexpr int lastChoice = 4;
    // Screen, tray and popup are part of the key, so Escape is counted apart for each situation.
    const std::string key =
        fmt::format("Escape on {}/{} {}", EnumUtil::ToString(UIManager::current->State()),
                    EnumUtil::ToString(UIManager::current->CurrentTray()), UIManager::overlay()->Popup()->isOpen());
    const Selectable* way = nullptr;
    // Walks come at looks 5, 10, 15, so this adds 1 and 0 by turns. With 0 an unused Escape can't
    // be beaten and goes first; with 1 an unused btnBack wins by 0 against 1, and Escape follows.
    // A control that doesn't lead back starts at 4, so on odd walks it needs Escape to have been
    // tried four times here.
    int least = _taken[key] + _looks % 2;
    for (const Selectable* control : ScriptPath::Reachable()) {
        const int taken = _taken[control->Self().Path()] + (LeadsBack(*control) ? 0 : lastChoice);
        if (taken < least) way = control, least = taken;
    }
    ++_taken[way ? way->Self().Path() : key];
    _findings.Note("goes home by " + (way ? way->Self().Path() : "Escape"));
    way ? Take(*way) : _hand.Press(KeyCode::Escape);
}

void WaysCheck::Take(const Selectable& way)
{
    if (!Platform::isTvOS()) {
        _hand.Point(way.Place().CenterPixel());
        return _hand.Click();
    }
    // Return presses whatever has the focus, so it is left out when the arrows didn't get there.
    // StepBack has counted the way already, so another one gets its chance.
    if (Arrows::Steer(_hand, way.Self())) _hand.Press(KeyCode::Return);
}
