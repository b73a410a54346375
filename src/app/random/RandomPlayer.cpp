/*
 * Plays the game by chance from a seed and throws at the end if anything broke. Play repeats
 * Press, now and then breaks the connection, and stops for Rest, where the checks look at a screen
 * that nobody touches. Press prefers purposeful steps (answering a question, choosing a match,
 * playing on) and else draws one of the weighted ways. These report whether they did something, so
 * that another can take their place. Two checks run after every frame through the hand, and all
 * share one Findings, which also keeps the trail of presses.
 */
#include "app/random/RandomPlayer.h"
#include "app/random/DrawnMatch.h"
#include "app/random/NextLand.h"
#include "app/script/Arrows.h"
#include "app/script/Hand.h"
#include "app/script/ScriptPath.h"
#include "core/device/Platform.h"
#include "core/settings/Settings.h"
#include "engine/base/CommandLine.h"
#include "engine/base/Rect.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextField.h"
#include "engine/drawing/Window.h"
#include "engine/scene/LifeCycle.h"
#include "map/GameInput.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchRelay.h"
#include "screens/game/GameScreen.h"
#include "screens/game/players/GameChatPrivate.h"
#include "screens/game/players/GameChatPublic.h"
#include "screens/menus/HomeScreen.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>
#include <utility>

namespace {
using eState = BaseScreen::eState;

bool IsShown(eState state)
{
    return UIManager::current && UIManager::current->State() == state;
}

// The end of a path says which one it is.
std::string Named(const std::string& path)
{
    // Counted without the ellipsis: a path of 100 characters loses its first 10.
    constexpr std::size_t longest = 90;
    return path.size() > longest ? "…" + path.substr(path.size() - longest) : path;
}

glm::vec2 PixelOf(const Territory& land)
{
    return UIManager::MainCamera()->ToPixel(land.StartPosition());
}

bool IsInWindow(glm::vec2 pixel)
{
    return Rect{{0, 0}, glm::vec2(Window::Size())}.Contains(pixel);
}

// Land under a control is not seen, even inside the window, since a click there would hit the
// control.
bool IsSeen(const Territory& land)
{
    return IsInWindow(PixelOf(land)) && !UIManager::GetHit(PixelOf(land));
}

bool IsOnBoard() // the focus of a remote
{
    return EventSystem::Selected() && EventSystem::Selected()->Name() == "btnMap";
}

// Nothing lies over the whole of it.
bool IsBoardOpen()
{
    const Object& board = UIManager::game()->Input()->Self();
    return UIManager::current->IsReachable(board) && !UIManager::overlay()->IsCovered(board);
}

// The same word gives the same starting state, so the seed noted in the findings can repeat the
// draws.
std::mt19937 Seeded(const std::string& word)
{
    std::seed_seq seed(word.begin(), word.end());
    return std::mt19937(seed);
}
} // namespace

// Members are initialised in the order the class declares them, not in the order written here:
// _random has to be declared before whatever is drawn, and _findings before the checks that take
// it. With others the zeal is 90, for somebody who wants to win 85 to 97, else 0 to 89.
RandomPlayer::RandomPlayer(Hand& hand, const std::string& seed, Wish wish)
    : _hand(hand), _isWithOthers(CommandLine::Has("--devices")), _wantsToWin(wish == Wish::win), _random(Seeded(seed)),
      _zeal(_isWithOthers ? 90
            : _wantsToWin ? 85 + Roll(13)
                          : Roll(90)),
      _haste(_isWithOthers || !OneIn(3) ? 0
             : _wantsToWin              ? 2
                                        : 15),
      _hasWeakLine(_isWithOthers || (_hand.isLive && OneIn(4))), _findings("seed " + seed), _referee(_findings),
      _matchScreen(_findings, hand), _numbers(_findings, hand), _ways(_findings, hand), _leaving(_findings)
{
    _hand.afterFrame = [this] {
        _referee.Look();
        _leaving.Look();
    };
    if (!_hand.isLive) _hand.SetSpeed(3);
    DrawnMatch::isWhole = _wantsToWin;
}

RandomPlayer::~RandomPlayer()
{
    // The callback captured this, and the hand is only borrowed: left in place, it would call into
    // a destroyed player after the next frame.
    _hand.afterFrame = {};
}

void RandomPlayer::Play(int presses)
{
    constexpr double pace = 3; // seconds for each, between devices: all are done at the same time
    // Between devices the clock decides: 100 presses mean 300 seconds, however many are really
    // made. Alone, the presses are counted.
    const double end = Clock::Unscaled() + pace * presses;
    int pressed = 0;
    for (; (_isWithOthers ? Clock::Unscaled() < end : pressed < presses) && !IsOut(); ++pressed) {
        if (_isWithOthers) WaitForTurn();
        // While results are processed the line breaks at one press in 4 instead of one in 25, as
        // that stretch is short and would rarely be hit otherwise.
        const bool isEnding = _isWithOthers && GameManager::isProcessingResults; // only for some seconds
        if (_hasWeakLine && OneIn(isEnding ? 4 : 25)) BreakLine();
        Press();
        // Cheap when nothing is broken, as MendLine then returns at once.
        if (Clock::Unscaled() >= _brokenUntil) MendLine();
        if (OneIn(_wantsToWin ? 24 : _isWithOthers ? 16 : 8)) Rest();
    }
    // The line must be whole again before ComeBack, which waits for the relay to know the match.
    MendLine();
    if (_isWithOthers) ComeBack();
    const std::string played = fmt::format("{} presses on {} controls, {} matches, {} to their end", pressed,
                                           _pressed.size(), _referee.Matches(), _referee.Ends());
    Log::Info("PLAYED " + played);
    // The summary is logged before this, so it is there for failed runs, too.
    if (_findings.Count()) throw std::runtime_error(fmt::format("{} things broke in {}", _findings.Count(), played));
}

void RandomPlayer::Press()
{
    using Way = bool (RandomPlayer::*)();
    struct Chance {
        int percent;
        Way way;
    };
    // The percentages of each table must add up to 100: the loop below stops at no other bound and
    // would run past the end.
    static constexpr Chance byPointer[] = {
        {47, &RandomPlayer::PressLand},    {34, &RandomPlayer::PressControl}, {5, &RandomPlayer::PressKey},
        {3, &RandomPlayer::PressAnywhere}, {2, &RandomPlayer::Drag},          {2, &RandomPlayer::TurnWheel},
        {3, &RandomPlayer::Sleep},         {2, &RandomPlayer::LetTimeRunOut}, {2, &RandomPlayer::BreakLine},
    };
    static constexpr Chance byRemote[] = {
        {40, &RandomPlayer::PressKey}, {30, &RandomPlayer::PressLand},    {23, &RandomPlayer::PressControl},
        {3, &RandomPlayer::Sleep},     {2, &RandomPlayer::LetTimeRunOut}, {2, &RandomPlayer::BreakLine},
    };
    // The order is the priority: an open question comes before everything else, and the zeal is
    // drawn only when there is neither a question nor a match to choose.
    const bool isDone = AnswerQuestion() || ChooseMatch() || (Roll(100) < _zeal && PlayOn());
    if (!isDone) {
        // A lot of 83 by pointer becomes 36 after PressLand and 2 after PressControl, which is
        // below 5, so a key is pressed.
        int lot = Roll(100);
        const Chance* chance = Platform::isTvOS() ? byRemote : byPointer;
        while (lot >= chance->percent) lot -= chance++->percent;
        // A way that returns false has done nothing, so a more common one is tried instead.
        if (!(this->*chance->way)()) Platform::isTvOS() ? PressKey() : PressControl();
    }
    _hand.Wait(Pause());
    if (Roll(100) < _haste) {
        OneIn(2) ? Sleep() : LetTimeRunOut();
        _hand.Wait(Pause());
    }
}

void RandomPlayer::Rest()
{
    // In a match the wait is longer, since trays, dice and announcements may still be moving; the
    // checks add their own patience on top.
    const double untilAllStands = IsShown(eState::game) ? 7 : 2;
    if (!Platform::isTvOS()) _hand.Point({float(Window::Size().x) / 2, float(Window::Size().y) - 4});
    // An online match counts as unsettled until it is joined again, so with a broken line the
    // check of the match screen would find nothing to look at.
    MendLine();
    _findings.Note("rests");
    // Must come before the wait: Look compares the pause at this moment with the one it finds
    // afterwards.
    _matchScreen.StartRest();
    _hand.Wait(untilAllStands);
    _matchScreen.Look();
    _numbers.Look();
    _ways.Look();
}

double RandomPlayer::Pause()
{
    // One pause in four takes 0.4 to 2.3 seconds, the others 0.02 to 0.37, so that many presses
    // fall into running animations.
    return OneIn(4) ? 0.4 + Roll(20) * 0.1 : 0.02 + Roll(8) * 0.05;
}

// A match should last a while, so most questions whether to leave it are denied.
bool RandomPlayer::AnswerQuestion()
{
    const OverlayPopup& question = *UIManager::overlay()->Popup();
    if (!question.isOpen()) return false;
    constexpr std::string_view leaving[] = {"popup_gameExitGame", "popup_gameStartAgain",
                                            "popup_gameDroppedOutReconnectingPopupAreYouSure"};
    constexpr std::string_view staying[] = {"popup_gameOnlineContinue", "popup_gameDroppedOutReconnectingFailedPopup"};
    // True without a press: the question counts as handled, and Press simply waits.
    if (question.CopyID() == "popup_gameDroppedOutReconnectingPopup" && !OneIn(5)) return true; // it closes by itself
    const bool isLeaving = std::ranges::count(leaving, question.CopyID());
    const bool isStaying = std::ranges::count(staying, question.CopyID());
    // Now and then a question is ignored, which lets the other ways try what can be pressed while
    // it is open. Those about leaving are exempt from this.
    if (!isLeaving && OneIn(8)) return false;
    // Staying is always accepted. Somebody who wants to win refuses to leave and agrees to the
    // rest; others leave at one question in 20 and agree to every second of the rest.
    const bool isYes = isStaying || (_wantsToWin ? !isLeaving : OneIn(isLeaving ? 20 : 2));
    const std::string_view answer = isYes ? "btnOk" : "btnCancel";
    const std::vector<Selectable*> buttons = ScriptPath::Reachable();
    auto button = std::ranges::find(buttons, answer, [](Selectable* one) { return one->Self().Name(); });
    // A question with a single button has no btnCancel. For one about leaving this substitute is
    // not used, as btnOk would do the opposite of the answer.
    if (button == buttons.end() && !isLeaving)
        button = std::ranges::find(buttons, "btnOk", [](Selectable* one) { return one->Self().Name(); });
    if (button == buttons.end()) return false;
    // Told before the press, because frames that follow it may already show home to the check
    // behind afterFrame.
    if (isLeaving || isStaying) _leaving.Asks();
    PressOn(**button, fmt::format("{} to {}", answer, question.CopyID()));
    return true;
}

bool RandomPlayer::ChooseMatch()
{
    if (!HomeScreen::startMatch || _isWithOthers || UIManager::IsTransitioning()) return false;
    if (IsShown(eState::home)) return PressNamed(OneIn(2) ? "modes/single" : "modes/others/pass");
    const bool isSettingUp = IsShown(eState::mapSelect) || IsShown(eState::mapSettings) ||
                             IsShown(eState::settingsPlayers) || IsShown(eState::scenario);
    // Two times in three this declines, which leaves the set-up screens to the random presses that
    // change their options.
    return isSettingUp && OneIn(3) && PressNamed("btnNext");
}

// What somebody would do who wants to win.
bool RandomPlayer::PlayOn()
{
    const GameControl* game = GameManager::game();
    if (!IsShown(eState::game) || !game || !MapManager::Map()) return false;
    // With a full hand the cards have to be traded: the button if it can be reached, else one of
    // five cards at random until a set is chosen. One time in eight the usual names are tried
    // instead.
    const bool isForced =
        UIManager::current->CurrentTray() == BaseTray::eTray::gameCards && game->player()->HasFullHand();
    if (isForced && !OneIn(8)) return PressNamed("trade") || PressNamed(fmt::format("card{}", Roll(5)));
    // The first name that can be reached wins, so dialogs and trays are dealt with before the
    // board. Reordering changes what is pressed when several are open.
    for (std::string_view name : {"btnOk", "ok", "focus", "attack", "trade", "btnPlay", "btnNext", "blocker",
                                  "ButtonBlocker", "btnClose", "close"})
        if (PressNamed(name)) return true;
    if (!IsBoardOpen()) return false;
    if (!game->isDevicePlayer()) return PressNamed("skip");
    const Territory* land = NextLand::Find();
    if (!land) return PressNamed("next");
    // False from PressOn would cost the turn a random press, so the board is moved here instead.
    if (!Platform::isTvOS() && !IsSeen(*land)) return Drag(); // the board, until that land is seen
    // Comes before the press, and only for land, since it counts the attempts that leave the match
    // as it was.
    _matchScreen.WantToGoOn();
    return PressOn(*land);
}

bool RandomPlayer::PressNamed(std::string_view name)
{
    const std::vector<Selectable*> controls = ScriptPath::Reachable();
    // The slash makes the name match whole parts of the path: "next" fits "status/next" but not
    // "status/btnnext". A name may span several levels, as "modes/single" does.
    const std::string end = fmt::format("/{}", name);
    auto found = std::ranges::find_if(controls, [&](Selectable* one) { return one->Self().Path().ends_with(end); });
    if (found == controls.end()) return false;
    PressOn(**found, Named((*found)->Self().Path()));
    return true;
}

bool RandomPlayer::PressLand()
{
    const GameControl* game = GameManager::game();
    if (!IsShown(eState::game) || !game || !game->isDevicePlayer() || !MapManager::Map()) return false;
    // A covered board is mostly given up, but one time in eight the press is tried all the same.
    if (!IsBoardOpen() && !OneIn(8)) return false;
    std::vector<const Territory*> lands;
    // Land that is not highlighted gets in one time in 25, so presses that should have no effect
    // are made as well.
    for (const Territory* land : MapManager::Map()->Territories())
        if (land->Highlighted() || OneIn(25)) lands.push_back(land);
    if (lands.empty()) return false;
    return PressOn(*lands[std::size_t(Roll(int(lands.size())))]);
}

// Of three that could be pressed the one that was least often.
bool RandomPlayer::PressControl()
{
    const std::vector<Selectable*> controls = ScriptPath::Reachable();
    if (controls.empty()) return false;
    Selectable* chosen = nullptr;
    for (int i = 0; i < 3; ++i) {
        Selectable* control = controls[std::size_t(Roll(int(controls.size())))];
        // The same control may be drawn more than once. Of counts 5, 2 and 2 the second is kept,
        // since an equal one does not replace it.
        if (!chosen || _pressed[control->Self().Path()] < _pressed[chosen->Self().Path()]) chosen = control;
    }
    const std::string path = chosen->Self().Path();
    ++_pressed[path];
    // The path and the kind are read before the press, which may close the screen and take the
    // control with it; chosen is not touched afterwards.
    const bool isField = dynamic_cast<TextField*>(chosen);
    PressOn(*chosen, Named(path));
    if (isField && OneIn(2)) {
        static constexpr const char* texts[] = {"Abc", "123456", "a@b.c", "x", "   ", "Zoë Größe"};
        const char* text = texts[Roll(int(std::size(texts)))];
        _findings.Note(fmt::format("writes \"{}\"", text));
        _hand.Write(text);
        if (OneIn(2)) _hand.Press(KeyCode::Return);
    }
    return true;
}

bool RandomPlayer::PressKey()
{
    // Repeated entries are weights: of 13, Return has 4, each arrow 2 and Escape 1.
    static constexpr std::pair<KeyCode, const char*> keys[] = {
        {KeyCode::Return, "Return"}, {KeyCode::Return, "Return"}, {KeyCode::Return, "Return"},
        {KeyCode::Return, "Return"}, {KeyCode::Up, "Up"},         {KeyCode::Up, "Up"},
        {KeyCode::Down, "Down"},     {KeyCode::Down, "Down"},     {KeyCode::Left, "Left"},
        {KeyCode::Left, "Left"},     {KeyCode::Right, "Right"},   {KeyCode::Right, "Right"},
        {KeyCode::Escape, "Escape"},
    };
    const auto& [key, name] = keys[Roll(int(std::size(keys)))];
    // The focus is noted before the key, which may move it.
    const Object* focus = EventSystem::Selected();
    const int times = OneIn(5) ? 2 : 1;
    _findings.Note(
        fmt::format("{}{} on {}", name, times > 1 ? " twice" : "", focus ? Named(focus->Path()) : "nothing"));
    for (int i = 0; i < times; ++i) _hand.Press(key);
    return true;
}

bool RandomPlayer::PressAnywhere()
{
    const glm::vec2 pixel = AnyPixel();
    ClickAt(pixel, fmt::format("{},{}", pixel.x, pixel.y));
    return true;
}

bool RandomPlayer::Drag()
{
    // The way lies between -300 and 299 pixels on each axis and may end outside the window.
    const glm::vec2 from = AnyPixel(), by(Roll(600) - 300, Roll(600) - 300);
    _findings.Note(fmt::format("drags from {},{} by {},{}", from.x, from.y, by.x, by.y));
    _hand.Drag(from, by);
    return true;
}

bool RandomPlayer::TurnWheel()
{
    const int notches = Roll(13) - 6;
    const glm::vec2 pixel = AnyPixel();
    _findings.Note(fmt::format("turns the wheel by {} at {},{}", notches, pixel.x, pixel.y));
    _hand.Point(pixel);
    _hand.Send({Input::Report::Kind::Wheel, {0, float(notches)}});
    return true;
}

bool RandomPlayer::Sleep()
{
    _findings.Note("the machine sleeps");
    LifeCycle::SetPaused(true);
    // Half of the time waking follows at once, without a wait between the two calls.
    if (OneIn(2)) _hand.Wait(0.5);
    LifeCycle::SetPaused(false);
    return true;
}

bool RandomPlayer::LetTimeRunOut()
{
    GameControl* game = GameManager::game();
    // Without a limit there is no time to run out, and in a pause or in the turn of others the
    // clock is not this player's to move.
    if (!game || !game->isDevicePlayer() || GameManager::isPaused() || GameManager::turnTime == eTurnTime::Unlimited)
        return false;
    const double left = 0.3 * Roll(10);
    _findings.Note(fmt::format("the time runs out in {:.1f} s", left));
    // With a turn of 60 seconds and 1.5 left, 58.5 are set as passed. The rest is between 0 and
    // 2.7 seconds, so a press may come just before or after the end.
    game->SetTimePassed(GameManager::GetTurnTimeSeconds() - left);
    return true;
}

bool RandomPlayer::BreakLine()
{
    // Only one break at a time: _broken remembers a single thing to mend.
    if (!_hand.isLive || !_broken.empty()) return false;
    const bool isForAll = OneIn(8);
    const std::string how = isForAll ? "server off" : OneIn(4) ? "line deaf" : "line off";
    _findings.Note(how);
    _hand.Ask(how);
    // Both "line deaf" and "line off" are undone by "line on", so just the first word is kept.
    _broken = isForAll ? "server" : "line";
    // One break in four lasts 20 to 99 seconds, the others 1 to 20. Play mends it after the first
    // press past that time, and Rest mends it earlier.
    _brokenUntil = Clock::Unscaled() + (OneIn(4) ? 20 + Roll(80) : 1 + Roll(20));
    return true;
}

// Else most presses would fall into the turns of others.
void RandomPlayer::WaitForTurn()
{
    // After ten seconds the press is made even so, which is how some still fall into the turns of
    // others.
    constexpr double longest = 10;
    const auto isOthersTurn = [] {
        const GameControl* game = GameManager::game();
        return IsShown(eState::game) && game && !game->isDevicePlayer() && !GameManager::hasEnded;
    };
    for (double waited = 0; waited < longest && isOthersTurn(); ++waited) _hand.Wait(1);
}

void RandomPlayer::MendLine()
{
    if (_broken.empty()) return;
    _findings.Note(_broken + " on");
    // The exchange empties _broken while the request is built, so a second call does nothing and
    // the line can break again.
    _hand.Ask(std::exchange(_broken, {}) + " on");
}

void RandomPlayer::ComeBack()
{
    constexpr double longest = 120;
    const auto isBack = [] { return IsShown(eState::game) && MatchHost::Relay().KnowsMatch(); };
    // Ends without a finding as soon as there is no valid match to return to, or when both the
    // screen and the relay have it back.
    for (double waited = 0; Settings::IsLastOnlineGameValid() && !isBack(); ++waited) {
        if (waited > longest) return _findings.Tell("no way back into the match");
        const bool isElsewhere = !IsShown(eState::game) && !IsShown(eState::home) && !IsShown(eState::multiplayerGames);
        // Asked again each second until home is reached, except during a transition, which is left
        // to finish.
        if (isElsewhere && !UIManager::IsTransitioning()) UIManager::Goto(eState::home); // where it is asked for
        const bool isAnswered = PressNamed("tip") || AnswerQuestion(); // no question can be answered below a bubble
        if (!isAnswered && IsShown(eState::home) && OneIn(4)) PressControl(); // something else may lie over it
        _hand.Wait(1);
    }
}

// Whoever was only thrown out finds back from home.
bool RandomPlayer::IsOut() const
{
    // Stays false for somebody who plays alone, so that only the number of presses ends their run.
    return _isWithOthers && !Settings::IsLastOnlineGameValid() && (!GameManager::game() || GameManager::hasEnded);
}

void RandomPlayer::PressOn(const Selectable& control, const std::string& what)
{
    if (!Platform::isTvOS()) return ClickAt(control.Place().CenterPixel(), what);
    _findings.Note("steers to " + what);
    if (what.find("Attack Tray/") != what.npos) return _hand.Press(KeyCode::Return); // a battle takes all keys
    constexpr int mostLands = 10; // that lie between: the board takes the arrows for itself, up to its edge
    KeyCode out = OneIn(4) ? KeyCode::Up : KeyCode::Down;
    // At most two rounds: if the way out was Up and the focus landed on the board again, the
    // exchange switches to Down for one more try. After Down it yields Down, and the loop ends
    // without a press.
    do {
        for (int i = 0; i < mostLands && IsOnBoard(); ++i) Arrow(out);
        if (Arrows::Steer(_hand, control.Self())) return _hand.Press(KeyCode::Return);
    } while (IsOnBoard() && std::exchange(out, KeyCode::Down) == KeyCode::Up); // the way led back over it
}

bool RandomPlayer::PressOn(const Territory& land)
{
    const std::string name = "land " + land.TerritoryInfo()->name;
    if (!Platform::isTvOS()) {
        if (!IsSeen(land)) return false; // another press may bring it there
        ClickAt(PixelOf(land), name);
        return true;
    }
    _findings.Note("steers to " + name);
    // The focus has to be on the board before the arrows can choose land. If it can't get there,
    // an open chat may be holding it, and closing that counts as the press.
    if (!Arrows::Steer(_hand, *UIManager::game()->Input()->Self().Find("btnMap"))) return StopTalking();
    Arrows::Steer(_hand, land);
    // The steering may have left the board; Return would then press some other control, so it is
    // left out.
    if (IsOnBoard()) _hand.Press(KeyCode::Return);
    return true;
}

// The arrows stay in the panel until it is closed.
bool RandomPlayer::StopTalking()
{
    const GameScreen& game = *UIManager::game();
    // False tells Press that nothing was done, and it goes on with a key instead.
    if (!game.ChatPrivate()->IsOpen() && !game.ChatPublic()->IsOpen()) return false;
    _findings.Note("stops talking");
    _hand.Press(KeyCode::Escape);
    return true;
}

void RandomPlayer::Arrow(KeyCode key)
{
    _hand.Press(key);
    // Gives the focus time to move before IsOnBoard is asked again.
    _hand.Wait(0.1);
}

void RandomPlayer::ClickAt(glm::vec2 pixel, const std::string& what)
{
    // A second click follows at the same pixel without a wait, so it may hit whatever the first
    // one has opened.
    const bool isTwice = OneIn(5);
    _findings.Note(fmt::format("presses {}{}", what, isTwice ? " twice" : ""));
    _hand.Point(pixel);
    _hand.Click();
    if (isTwice) _hand.Click();
}

glm::vec2 RandomPlayer::AnyPixel()
{
    // x is drawn first, then y, so the same state of the generator gives the same pixel. In a
    // window 1000 wide x is 0 to 999, which keeps it inside.
    const int x = Roll(Window::Size().x);
    return {x, Roll(Window::Size().y)};
}
