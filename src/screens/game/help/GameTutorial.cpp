/*
 * Runs the guide of the tutorial match, one step at a time. Show decides whether a step may come,
 * Begin marks it as seen and blocks the board, and after a delay Present sets the text, the
 * opening in the darkness and the guide's height. A click on the blocker leads to the next step
 * through Begin or ends the chain through Hide, and a second later OnClosed tells whoever asked.
 * _currentTutorial, _isOpen and _isTransitioning hold the state between these calls, and
 * _tutorialCloseTween is the one timer that they share, so a new phase cancels the one still
 * pending.
 */
#include "screens/game/help/GameTutorial.h"
#include "assets/AvatarData.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "core/objects/GameObjectUtil.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/ExtensionsString.h"
#include "data/DAvatar.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Maths.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Input.h"
#include "engine/text/Literal.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/GameUnits.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/MatchSettings.h"
#include "match/board/Region.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchTroopTray.h"
#include "screens/game/GameScreen.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/hud/GameStatus.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/elements/TitledText.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

using Qel::Extensions::ExtensionsString;
using Animation = Avatar::AnimationType;

namespace {
// Seconds from Hide until OnClosed switches the objects off. LeaveBattle counts from the same
// moment and waits 1.1, so it comes after the callback of the chain.
constexpr double closeTime = 1;

// Dark enough to be read there.
glm::vec4 OnParchment(const glm::vec4& color)
{
    constexpr float lightest = 0.34f;
    // Brightness 0.68 gives the factor 0.34 / 0.68 = 0.5, while a colour at 0.34 or below keeps
    // its factor of 1. The floor of 0.01 keeps black from dividing by zero.
    return {glm::vec3(color) * std::min(1.0f, lightest / std::max(Maths::Brightness(color), 0.01f)), 1};
}

} // namespace

void GameTutorial::Init()
{
    GameModule::Init();
    _group = Self().Get<Group>();
    _contentContainer = Get("Tutorial Content");
    _guide = Get<Avatar>("Tutorial Content/guide");
    _ring = _guide->Self().OwnRectangle();
    _speechBubble = Get<Rectangle>("Tutorial Content/speechBubble");
    // Takes the ring and the bubble by reference, so both have to be looked up first.
    _place = GameTutorialPlace(Place(), *_ring, *_speechBubble);
    _titleLabel = Get<Label>("Tutorial Content/speechBubble/txtTitle");
    _bodyLabel = Get<Label>("Tutorial Content/speechBubble/txtBody");
    _highlighter.Init(Place());
    _blockerButton = Get<Button>("ButtonBlocker");
    _blockerButton->Clicked.Add(*this, [this] { OnButtonBlockerPressed(); });
    // Hears presses anywhere, besides the blocker's own click. OnPressed picks out those that land
    // on what the step asks for.
    Input::AnythingPressed.Add(*this, [this] { OnPressed(); });
}

void GameTutorial::Enter()
{
    GameModule::Enter();
    if (!MatchSettings::isTutorialGame()) return;
    // Has to come before GoOn, which marks steps as seen again from the saved list.
    DTutorial::ResetAllTutorials();
    if (GameManager::gameStateType == GameManager::eGameStateType::OfflineRestore && GameManager::game())
        GoOn(*GameManager::game());
}

// He knows what he has explained. Only what was left in the middle, in the first turn, he explains again.
void GameTutorial::GoOn(const GameControl& game)
{
    using enum GameControl::eMode;
    // Deploying in the first turn starts over from the welcome. In all other cases the saved steps
    // count as seen, and a first turn that stopped in attack or fortify repeats that chain, unless
    // its last checked step was seen already.
    const auto& steps = GameData::tutorial();
    const bool isFirstTurn = GameManager::currentRound == 0 && game.isDevicePlayer();
    if (isFirstTurn && game.mode() == deploy) return Show(steps.tutorial_welcome());
    DTutorial::SetAllSeen(::Settings::tutorialSteps());
    if (!isFirstTurn) return;
    if (game.mode() == combat && !steps.tutorial_attack14_deployTroops()->HasBeenSeen()) {
        DTutorial::Forget("tutorial_attack");
        // Marked after Forget, so that the mark stands whatever Forget has cleared. The chain then
        // starts at attack1.
        steps.tutorial_attackPhase()->SetSeen();
        Show(steps.tutorial_attack1());
    } else if (game.mode() == fortify && !steps.tutorial_fortify4()->HasBeenSeen()) {
        DTutorial::Forget("tutorial_fortify");
        Show(steps.tutorial_fortify1());
    }
}

void GameTutorial::Exit()
{
    GameModule::Exit();
    Reset();
}

void GameTutorial::Reset()
{
    // These timers call back into this object. Present reads _currentTutorial without a test, so
    // its delay must be gone before the pointer is cleared below.
    for (Tween* tween : {&_tutorialCloseTween, &_awaitedTween, &_battleTween}) tween->Kill();
    _highlighter.Reset();
    TweenerExtentions::KillAll(_guideTweens);
    OnTutorialClosed = {};
    _currentTutorial = _awaited = nullptr;
    _isOpen = _isTransitioning = false;
    _selectedBeforeTutorial = nullptr;
    // Reads _currentTutorial, so it comes after that is null. Only then does the help button
    // return to full strength and take clicks again.
    FadeControls(false);
    Self().SetLocalPosition({0, 0, 0});
    Self().SetActive(false);
    _contentContainer->SetActive(false);
}

// Which step, and when

bool GameTutorial::IsWanted(const DTutorial* tutorial) const
{
    // The null test stands first, since the later conditions read the step. HasSubject is looked
    // at last, and only for a step that is still unseen.
    return tutorial && MatchSettings::isTutorialGame() && Config::setupGameType() == eGameSetupType::localScenario &&
           !tutorial->HasBeenSeen() && HasSubject(*tutorial);
}

// Some speak of the land that the player has just chosen, one of a continent that he has just completed. Whoever has
// clicked elsewhere hears them after a better click.
bool GameTutorial::HasSubject(const DTutorial& tutorial)
{
    const GameInput* input = BoardModules::input.Get();
    if (tutorial.subject == DTutorial::eSubject::chosenLand) return input && input->selectionCount();
    if (!tutorial.IsAboutContinent()) return true;
    // A continent counts when at least one land conquered by the device's player lies in the one
    // claimed last.
    const Player* own = GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
    return own && input && input->lastClaimedContinent &&
           std::ranges::any_of(own->countriesConquered, [input](const Territory* land) {
               return land->Region() == input->lastClaimedContinent.Get();
           });
}

// There are three outcomes: the step begins, it is dropped, or it is kept in _awaited for
// OnUpdateState. The callback is stored only if the step begins. Otherwise it is called at once,
// and a step that shows later from _awaited comes without it.
void GameTutorial::Show(const DTutorial* tutorial, std::function<void()> tutorialClosed, std::optional<double> delay)
{
    const bool isWanted = IsWanted(tutorial), isHere = Screen().IsCurrent();
    const bool isContinent = tutorial && tutorial->IsAboutContinent();
    if (!isWanted || _currentTutorial || !isHere || (isContinent && IsMatchBusy())) {
        // An ordinary step that is refused because another is on screen isn't kept, so the match
        // has to ask again. Kept are steps asked for while another screen is in front, and those
        // about a continent. There is room for one, and the latest replaces the one before.
        if (isWanted && (!isHere || isContinent)) _awaited = tutorial;
        if (tutorialClosed) tutorialClosed();
        return;
    }
    // A chain that was just closing is over now.
    auto closed = std::exchange(OnTutorialClosed, std::move(tutorialClosed));
    // Begins before the old callback runs, so a step which that callback asks for finds
    // _currentTutorial set and can't push this one aside.
    Begin(*tutorial, delay);
    if (closed) closed();
}

// In the middle of something that has steps of its own.
bool GameTutorial::IsMatchBusy() const
{
    // Without a game it counts as busy, so a continent step waits instead of showing over nothing.
    const GameControl* game = GameManager::game();
    return !game || !game->isDevicePlayer() || Screen().CurrentTray() != eTray::gameStatus ||
           MatchHost::TroopTray().IsOpen() || Screen().AttackDices()->IsOpen() || Screen().AttackTray()->IsAttacking();
}

void GameTutorial::OnUpdateState()
{
    constexpr double forOthers = 0.3; // a step that is just being asked for comes first
    // A delay that is already running isn't started again, so frequent changes of the match can't
    // put the step off for good.
    if (!_awaited || _currentTutorial || _isTransitioning || _awaitedTween.IsActive()) return;
    _awaitedTween = Delay(*this, forOthers, [this] {
        // Another step may have begun during the 0.3 seconds. Then _awaited stays as it is, and
        // OnClosed tries again through OnUpdateState.
        if (_currentTutorial || _isTransitioning) return;
        // Emptied before the call, because Show may put the same step back into _awaited.
        Show(std::exchange(_awaited, nullptr));
    });
}

// Both Show and the click on the blocker come through here. It doesn't touch OnTutorialClosed, so
// one callback lasts for a whole chain.
void GameTutorial::Begin(const DTutorial& tutorial, std::optional<double> delay)
{
    static const AvatarData look(std::string(GameData::avatars().AVATAR3MGB()->id), "color_blue", "frame_classic",
                                 "dice_classicDefault_base_red", "troop_classic_stance_idle");
    // The figure is built with the first step and kept for the later ones.
    if (!_guide->Initialized()) _guide->Initialize(look, Animation::idle);
    // Drops what is chosen on the board before a continent is shown, and has the match update
    // itself to the empty selection.
    if (tutorial.IsAboutContinent() && BoardModules::input) {
        BoardModules::input->Clear();
        BoardModules::Screen().TriggerSelectionClear(true);
        GameManager::UpdateState();
    }
    _currentTutorial = &tutorial;
    // Marked before the list is saved in the next line, so that the saved list includes this step.
    tutorial.SetSeen();
    ::Settings::SetTutorialSteps(DTutorial::AllSeen());
    Self().SetActive(true);
    _isTransitioning = true;
    Tween::KillAll(_highlighter.Darkness()); // its fading out would end with the group switched off
    _group->SetInteractable(true);
    // Blocks from now on and not only from Present, so that no click reaches the board during the
    // delay.
    SetBlocking(true);
    TakeFocus();
    PrepareBattle(tutorial);
    // If a chain is still closing, this cancels its OnClosed, which would otherwise switch the
    // group off under the new step.
    _tutorialCloseTween.Kill();
    _tutorialCloseTween = Delay(*this, delay.value_or(tutorial.delay), [this] { Present(); });
    if (Platform::SupportsFirebase())
        Telemetry::Get().SendEvent("TutorialProgress", "TutorialID", std::string(tutorial.id));
}

// The next one, as remotes need it: they have no map to drag, and choose dice in another way.
const DTutorial* GameTutorial::NextOf(const DTutorial& tutorial) const
{
    const auto& steps = GameData::tutorial();
    // A null result ends the chain. The step that a remote can't use is replaced or left out here,
    // so the caller needn't know the platform.
    const DTutorial* next = steps.Item(tutorial.nextTutorial);
    if (Platform::isTvOS() && next == steps.tutorial_mapControls()) return nullptr;
    if (Platform::isTvOS() && next == steps.tutorial_attack7_diceSelection())
        return steps.tutorial_attack7_diceSelection_tvOS();
    return next;
}

void GameTutorial::OnButtonBlockerPressed()
{
    const GameControl* game = GameManager::game();
    // While he comes or moves, clicks are ignored, so a quick double click can't skip a step that
    // hasn't been read.
    if (_isTransitioning || !_currentTutorial || !game || !game->devicePlayer()) return;
    if (BoardModules::input) BoardModules::input->RegisterClickTime();
    // Held as a reference to the step itself, since _currentTutorial changes below before the last
    // use of it.
    const DTutorial& closed = *_currentTutorial;
    const auto& steps = GameData::tutorial();
    const DTutorial* next = NextOf(closed);
    // Remotes skip the map controls in NextOf, so for them the opening ends one step earlier, with
    // the objective.
    const bool isOpeningOver =
        &closed == (Platform::isTvOS() ? steps.tutorial_gameObjective() : steps.tutorial_mapControls());
    if (next && !next->HasBeenSeen()) {
        // Goes straight to Begin and not through Show, which would take the callback out and call
        // it before the chain has ended.
        _currentTutorial = nullptr;
        Begin(*next, {});
    } else {
        Hide();
    }
    if (isOpeningOver) ShowReceivedUnits();
}

// This press is meant for what he lights up, and he leaves before it gets there.
void GameTutorial::OnPressed()
{
    // _isTransitioning isn't asked here: once PopIn has set _isOpen, the right press counts even
    // while he is still growing.
    if (!_isOpen || !_currentTutorial || !_currentTutorial->isAsked || IsCovered()) return;
    // Hide stops the blocking before the press is delivered, except on tvOS. It doesn't look for a
    // next step, so the chain ends here.
    if (Input::IsPressed(PointerButton::Left) && _highlighter.Target().IsAt(Input::Pointer(), Place())) Hide();
}

void GameTutorial::ShowReceivedUnits()
{
    // OnButtonBlockerPressed has tested both the game and its player, so they are used here
    // without a test.
    GameControl& game = *GameManager::game();
    Player* own = game.devicePlayer();
    const UnitHandoutInfo units = game.GetHandoutUnitInfo(*own);
    MatchHost::Announcements().Open(MatchAnnouncements::Type::unitsReceived, own, {}, 0, &units);
}

// The battle display makes room

void GameTutorial::PrepareBattle(const DTutorial& tutorial)
{
    using enum DTutorial::eBattle;
    // With "all" the display stays untouched, and with "fighters" only the tray goes. For "dice"
    // and "blitz" the tray is shown and the players' avatars, stats and augments go, and "blitz"
    // also hides the tray's next and previous buttons. Any other value hides tray and players
    // alike.
    if (tutorial.battle == all) return;
    const bool isDice = tutorial.battle == dice || tutorial.battle == blitz;
    GameAttackTray& tray = *Screen().AttackTray();
    if (tutorial.battle == blitz) tray.HideNextAndPreviousButton();
    isDice ? tray.ShowTray(0.5) : tray.HideTray();
    if (tutorial.battle == fighters) return;
    GameAttackPlayers& players = *Screen().AttackPlayers();
    players.HideAvatars();
    players.HideDiceStats();
    players.HideDiceAugments();
}

// Only Hide calls this, with the last step of the chain. While a chain moves on from step to step,
// the display stays cleared.
void GameTutorial::LeaveBattle(const DTutorial& tutorial)
{
    constexpr double afterClosing = 1.1;
    using enum DTutorial::eBattle;
    if (tutorial.battle == all || tutorial.battle == fighters) return; // they are there still
    _battleTween.Kill();
    _battleTween = Delay(*this, afterClosing, [this] {
        GameAttackPlayers& players = *Screen().AttackPlayers();
        if (!players.IsShowing()) return; // the battle is over
        players.ShowAvatars();
        players.ShowDiceStats();
        players.ShowDiceAugments();
        GameAttackTray& tray = *Screen().AttackTray();
        // During an attack the players come back, but the buttons and the focus are left alone.
        if (tray.IsAttacking()) return;
        tray.ShowNextAndPreviousButton();
        if (Platform::isTvOS())
            Screen().hoverManager->SetFocus(static_cast<Selectable*>(tray.AttackButton()));
        else
            tray.AttackButton()->Select();
        tray.OnUpdateState(); // the way of fighting that is chosen has a step of its own
    });
}

// How a step comes

void GameTutorial::Present()
{
    // Read before PopIn sets _isOpen. It tells the highlighter as well whether to appear or to
    // glide.
    const bool isFirst = !_isOpen;
    const GameTutorialTarget target(*_currentTutorial, Screen());
    ShowText(target.Continent());
    _place.Arrange();
    // Stores the target, so it has to come before FadeControls and GuideHeight, which both ask the
    // highlighter where the lit area lies.
    _highlighter.Show(target, isFirst);
    FadeControls(target.IsLand());
    const float height = GuideHeight();
    if (isFirst)
        PopIn(height);
    else
        MoveOn(height);
    _blockerButton->SetInteractable(true);
    TakeFocus();
}

void GameTutorial::PopIn(float height)
{
    constexpr float from = 100;
    constexpr double ready = 1;
    _isOpen = true;
    _contentContainer->SetActive(true);
    GameData::audio().sfx_UiTutorialPop()->Play();
    AvatarSkeleton* figure = _guide->SkeletonView();
    figure->PlayRandomAnimation(Animation::popup, true);

    TweenerExtentions::KillAll(_guideTweens);
    auto grow = [this](Rectangle& part, const DAnimationCurve& curve) {
        part.Self().SetLocalScale({0, 0, 1});
        // One tween for each axis, both on the same curve. The one for Y is returned, so that a
        // caller can attach its ending once.
        _guideTweens.push_back(
            TweenerExtentions::SetCurve(Tween::ScaleX(part.Self(), 1, curve.duration), curve, "scaleX"));
        return _guideTweens.emplace_back(
            TweenerExtentions::SetCurve(Tween::ScaleY(part.Self(), 1, curve.duration), curve, "scaleY"));
    };
    const DAnimationCurve& rise = *GameData::ani().tutorial_Avatar_Show();
    const float ringY = height + _place.GuideAbove();
    // He starts 100 units below his place: with a height of 200 and 50 from GuideAbove he rises
    // from 150 to 250.
    _ring->SetAnchoredY(ringY - from);
    _guideTweens.push_back(
        TweenerExtentions::SetCurve(Tween::AnchoredY(*_ring, ringY, rise.duration), rise, "pos").InWholeUnits());
    grow(*_ring, rise).OnDone([figure] { figure->PlayRandomAnimation(Animation::talk, true); });
    _speechBubble->SetAnchoredY(height);
    grow(*_speechBubble, *GameData::ani().tutorial_SpeechBubble_Show());
    Screen().DoFade(_highlighter.Darkness(), true, *GameData::ani().trayOpen(), "fade", 0, {}, _group.Get());
    // Clicks on the blocker count from here on. Hide kills this timer, so it can't end the
    // transition while he is leaving.
    _tutorialCloseTween = Delay(*this, ready, [this] { _isTransitioning = false; });
}

void GameTutorial::MoveOn(float height)
{
    GameData::audio().sfx_UiTutorialTextChanged()->Play();
    _guide->SkeletonView()->PlayRandomAnimation(Animation::talk, true);
    Glide(height);
}

// Shared by MoveOn and StepAside. Height is that of the bubble, and the ring keeps its distance of
// GuideAbove from it.
void GameTutorial::Glide(float height)
{
    TweenerExtentions::KillAll(_guideTweens);
    auto move = [this](Rectangle& part, float to, const DAnimationCurve& curve) {
        return _guideTweens.emplace_back(
            TweenerExtentions::SetCurve(Tween::AnchoredY(part, to, curve.duration), curve, "pos").InWholeUnits());
    };
    // Killing a growth halfway would leave both parts small, so they are set to full size before
    // they move.
    for (Rectangle* part : {_ring.Get(), _speechBubble.Get()}) part->Self().SetLocalScale(glm::vec3(1));
    move(*_ring, height + _place.GuideAbove(), *GameData::ani().tutorial_Avatar_Move());
    // The bubble's arrival ends the transition, and with it the time in which clicks are ignored.
    move(*_speechBubble, height, *GameData::ani().tutorial_SpeechBubble_Move()).OnDone([this] {
        _isTransitioning = false;
    });
}

void GameTutorial::StepAside()
{
    if (!_isOpen || !_currentTutorial || !MatchHost::TroopTray().IsOpen()) return;
    // Waits until his own movement is over, or each frame would start a new glide.
    if (std::ranges::any_of(_guideTweens, &Tween::IsActive)) return;
    const float now = _speechBubble->AnchoredPosition().y, height = GuideHeight();
    // He moves only if the other height covers less. With 40 covered here and 0 there he glides,
    // with 40 at both he stays, so he doesn't swing between equal places.
    if (_place.Covered(now, Seen()) > _place.Covered(height, Seen())) Glide(height);
}

void GameTutorial::ShowText(const ::Region* continent)
{
    using enum DTranslation::ePlatformAction;
    const GameControl* game = GameManager::game();
    Player* own = game ? game->devicePlayer() : nullptr;
    const TitledText text{std::string(_currentTutorial->copy())};
    _titleLabel->SetText(text.title);
    // The title needs no player, but the body takes its colour and names from one.
    if (!own) return;
    const std::string continentName = continent ? continent->GetName(DTranslation::language) : "";
    auto verb = [](DTranslation::ePlatformAction action, bool isUpper) {
        return std::string(DTranslation::GetPlatformAction(action, isUpper));
    };
    // The values have no names, so their order is part of the contract with the texts: colour
    // name, player, continent, the two forms of the select verb, then zoom twice. The continent is
    // an empty text when the step has none.
    _bodyLabel->SetText(ExtensionsString::FormatVariables(
        ExtensionsString::ReplaceColor(text.body, 0, OnParchment(own->PlayerColor().UI())),
        {"<b>" + own->ColorName() + "</b>", Literal(own->DisplayName()), continentName, verb(Select, false),
         verb(Select, true), verb(Zoom, true), verb(Zoom, true)}));
}

// What he speaks of

// What he speaks of, the arrow to it, and the number on land that gets troops.
std::array<Rect, 3> GameTutorial::Seen() const
{
    const GameUnits* troops = BoardModules::units.Get();
    // The list may be empty while the troop display is open, and back() needs at least one land.
    const bool areAsked = troops && troops->isOpen() && !troops->countries().empty();
    return {_highlighter.Area(), _highlighter.ArrowArea(),
            _highlighter.NumberArea(areAsked ? troops->countries().back() : nullptr)};
}

float GameTutorial::GuideHeight() const
{
    // Needs a current step. Present follows Begin, which sets it, and StepAside and OnUpdate test
    // for it.
    return _place.Height(_currentTutorial->guidePosition, Seen());
}

void GameTutorial::FadeControls(bool areAway)
{
    constexpr float faded = 0.2f;
    const double seconds = areAway ? 0.4 : 0.2;
    GameScreen& screen = Screen();
    for (BaseModule* module :
         std::initializer_list<BaseModule*>{screen.Header(), screen.ChatSidebar(), screen.Footer(), screen.Status()}) {
        Group* group = module ? module->Self().Get<Group>() : nullptr;
        // On the way back, a module without a group was never faded by this method, so there is
        // nothing to undo.
        if (!module || (!group && !areAway)) continue;
        if (!group) group = &module->Self().Add<Group>();
        // Also stops an earlier fade back, whose ending would remove the group that is needed now.
        Tween::KillAll(*group);
        Tween tween = Tween::Alpha(*group, areAway ? faded : 1, seconds);
        // It would take the pointer from the board.
        group->SetBlocksInput(areAway);
        // The group is only borrowed for the fade and goes once the module is at full strength
        // again.
        if (!areAway) tween.OnDone([group] { group->Self().Remove(*group); });
    }
    // The help button lies above the darkness.
    const HoverButton& button = *UIManager::overlay()->HelpButton();
    Group& help = GameObjectUtil::GetOrAdd<Group>(button.Self());
    // Lit when no step is shown, or when the lit area contains the middle of the button and the
    // controls aren't faded.
    const bool isLit =
        !_currentTutorial || (!areAway && _highlighter.Area().Contains(button.Place().CenterIn(Place())));
    Tween::KillAll(help);
    // Gives 1 when lit, 0.2 / 5 = 0.04 while the controls are away, and 0.2 / 2 = 0.1 otherwise.
    Tween::Alpha(help, isLit ? 1 : areAway ? faded / 5 : faded / 2, seconds);
    help.SetBlocksInput(!_currentTutorial);
}

// How it goes

void GameTutorial::Hide()
{
    // A second call does nothing, so the closing can't start twice.
    if (!_currentTutorial) return;
    // Cleared first, because FadeControls below takes a null step as the sign to restore the help
    // button.
    const DTutorial& closed = *std::exchange(_currentTutorial, nullptr);
    LeaveBattle(closed);
    _isOpen = false;
    _isTransitioning = true;
    // On tvOS the blocking lasts until OnClosed switches the whole object off.
    if (!Platform::isTvOS()) SetBlocking(false); // what is clicked while he leaves isn't lost
    FadeControls(false);
    Screen().DoFade(_highlighter.Darkness(), false, *GameData::ani().trayOpen(), "fade", 0, {}, _group.Get());

    TweenerExtentions::KillAll(_guideTweens);
    auto shrink = [this](Rectangle& part, const DAnimationCurve& curve, double seconds) {
        for (Tween tween : {Tween::ScaleX(part.Self(), 0, seconds), Tween::ScaleY(part.Self(), 0, seconds)})
            _guideTweens.push_back(TweenerExtentions::SetCurve(tween, curve, "scaleX"));
    };
    const DAnimationCurve &sink = *GameData::ani().tutorial_Avatar_Hide(),
                          &bubble = *GameData::ani().tutorial_SpeechBubble_Hide();
    _guideTweens.push_back(TweenerExtentions::SetCurve(
        Tween::AnchoredY(*_ring, _ring->AnchoredPosition().y - 100, sink.duration), sink, "pos"));
    shrink(*_ring, sink, sink.duration);
    shrink(*_speechBubble, bubble, bubble.duration / 2);
    _highlighter.Hide();
    // If the step is hidden during its delay, Present is still pending here and would find no
    // current step.
    _tutorialCloseTween.Kill();
    _tutorialCloseTween = Delay(*this, closeTime, [this, next = closed.goOn] { OnClosed(next); });
}

void GameTutorial::OnClosed(DTutorial::eGoOn next)
{
    _isTransitioning = false;
    // Switched off before the callback, which may ask for another step and so switch it on again.
    Self().SetActive(false);
    _contentContainer->SetActive(false);
    // Taken out before it is called, so that a Show inside the callback can store a new one that
    // isn't lost.
    if (auto closed = std::exchange(OnTutorialClosed, {})) closed();
    if (_currentTutorial) return; // another one has come
    GoOnByKeys(next);
    OnUpdateState();
}

// The land that the guide has just pointed at, or else the strongest.
Territory* GameTutorial::BestLand(const Player& player) const
{
    // A land can act if it belongs to the player, isn't a blocker and has more than one unit. If
    // none does, the result is null.
    auto canAct = [&](const Territory* land) {
        return land && land->Player() == &player && !land->IsBlocker() && land->Units() > 1;
    };
    if (Territory* meant = _highlighter.Target().SingleLand(); canAct(meant)) return meant;
    Territory* strongest = nullptr;
    // Among equals the later one wins: of lands with 3, 5 and 5 units the second 5 is taken.
    for (Territory* land : player.countriesOwn())
        if (canAct(land) && (!strongest || land->Units() >= strongest->Units())) strongest = land;
    return strongest;
}

// Keys and remotes go on where the step has led. By pointer, what the player has chosen on the board stays as it is.
void GameTutorial::GoOnByKeys(DTutorial::eGoOn next)
{
    // Emptied before any return, so that an old selection can't come back after a later step.
    Object* before = std::exchange(_selectedBeforeTutorial, nullptr).Get();
    if (IsCovered()) return;
    GameControl* game = GameManager::game();
    if (next == DTutorial::eGoOn::selection || !game || !game->devicePlayer()) {
        Selectable* control = before ? before->Get<Selectable>() : nullptr;
        if (Platform::isTvOS() && control) Screen().hoverManager->SetFocus(control);
        // Whatever has been selected in the meantime keeps the selection.
        if (Platform::isStandalone() && !EventSystem::Selected()) EventSystem::Select(before);
        return;
    }
    if (!Platform::isTvOS() || !BoardModules::input) return;
    if (next == DTutorial::eGoOn::endPhase)
        return Screen().hoverManager->SetFocus(static_cast<Selectable*>(Screen().Status()->NextButton()));
    GameInput& input = *BoardModules::input;
    Territory* land = BestLand(*game->devicePlayer());
    if (!land) return;
    // A land that is already chosen stays in charge: the hover isn't moved, and the click below is
    // left out as well.
    if (!input.selectionCount()) input.SetTvOSHoveredCountry(land);
    BoardModules::Screen().FocusMap();
    if (next == DTutorial::eGoOn::selectLand && !input.selectionCount())
        input.OnClickCountry(land, land->StartPosition(), false);
}

void GameTutorial::SetBlocking(bool blocks)
{
    _group->SetBlocksInput(blocks);
    _blockerButton->Self().SetActive(blocks);
    // A switched-off button that stayed selected would hold on to the keys.
    if (!blocks && _blockerButton->IsSelected()) EventSystem::Select(nullptr);
}

void GameTutorial::PopUpDownGuide(bool up)
{
    _guide->SkeletonView()->PlayRandomAnimation(up ? Animation::popup : Animation::popdown, !up);
}

// Each frame

// What takes the selection meanwhile gets it back in the end.
void GameTutorial::TakeFocus()
{
    if (_blockerButton->IsSelected() || IsCovered()) return;
    // The blocker itself never gets here, because of the return above. So this holds the last
    // thing that was selected besides it.
    if (Object* selected = EventSystem::Selected()) _selectedBeforeTutorial = selected;
    if (Platform::isTvOS())
        Screen().hoverManager->SetFocus(static_cast<Selectable*>(_blockerButton.Get()));
    else if (Platform::isStandalone())
        _blockerButton->Select();
}

bool GameTutorial::IsCovered() const
{
    const OverlayScreen& overlay = *UIManager::overlay();
    return Screen().CurrentTray() == eTray::gamePause || overlay.Popup()->IsOpen() || overlay.Tooltip()->isOpen();
}

// In a window of another size he stands elsewhere, at once.
void GameTutorial::Rearrange()
{
    // Complete brings the parts to their final size, where Kill would leave them half grown. The
    // list is taken out first, so nothing that runs on completion can change it during the loop.
    for (Tween& tween : std::exchange(_guideTweens, {})) tween.Complete();
    _place.Arrange();
    const float height = GuideHeight();
    _ring->SetAnchoredY(height + _place.GuideAbove());
    _speechBubble->SetAnchoredY(height);
}

void GameTutorial::OnUpdate()
{
    GameModule::OnUpdate();
    // RectChanged only sets the flag, so several changes within a frame cost one arrangement. If
    // he isn't open the flag is dropped, as Present arranges anyway.
    if (std::exchange(_isResized, false) && _isOpen && _currentTutorial) Rearrange();
    if (_isOpen) _highlighter.Follow();
    StepAside();
    // Off tvOS, Hide has switched the blocker off, so the focus isn't taken back while he leaves.
    if ((_isOpen || _isTransitioning) && _blockerButton->Self().IsActive()) TakeFocus();
}
