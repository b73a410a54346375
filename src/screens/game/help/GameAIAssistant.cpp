/*
 * Shows an adviser during the device player's turn and decides when he thinks, speaks and falls
 * silent. OnUpdate checks whether he is wanted and runs down a timer; at its end Think fetches an
 * advice, and the coroutine StartThinking puts it in the queue after a short pause. A press on his
 * button plays the oldest queued advice, or sends a new one through StartThinking straight on to
 * PlayAdvice. Both run on the one _adviceCoroutine handle, so StopAdvice can end either of them
 * and put the screen back; it leaves the queue alone.
 */
#include "screens/game/help/GameAIAssistant.h"
#include "ai/assistant/AIAssistant.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Input.h"
#include "engine/scene/Loop.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/GameMapLabelInfo.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchTroopTray.h"
#include "screens/game/GameScreen.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/help/GameAIAssistantAdviceCounter.h"
#include "screens/game/help/GameAIAssistantBubbles.h"
#include "screens/game/help/GameAIAssistantHighlighter.h"
#include "screens/game/help/GameMapArea.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameStatus.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/widgets/DepressButtonScale.h"
#include <algorithm>

void GameAIAssistant::Init()
{
    GameModule::Init();
    _container = Get<Rectangle>("place/container");
    _adviceButton = Get<Button>("place/container/button");
    _messageBubble = Get<GameAIAssistantMessageBubble>("place/container/message");
    _thinkingBubble = Get<GameAIAssistantThinkingBubble>("place/container/thinking");
    _counter = Get<GameAIAssistantAdviceCounter>("place/container/button/counter");
    // Around land it lies below the pieces, around buttons above them: among the screen's layers.
    _highlighter = Get<GameAIAssistantHighlighter>("highlighter");
    _highlighter->Self().SetParent(Self().Parent());
    _highlighter->Initialize();
    _clicked = _adviceButton->Clicked.Add([this] { OnAIAssistantClick(); });
    _stateChanged = GameControl::GameStateChanged.Add([this] { OnGameStateChanged(); });
}

// Input is listened to from here until Exit, while the two subscriptions of Init stay.
// _showingContainer starts out true, so on the first entry an unwanted adviser is slid away by
// UpdateVisibility.
void GameAIAssistant::Enter()
{
    GameModule::Enter();
    _anyInput = BoardModules::input->AnyInput.Add([this] { OnAnyInput(); });
    _messageBubble->HideAtOnce();
    _thinkingBubble->HideAtOnce();
    _counter->SetCounter(0);
    RectChanged();
    UpdateVisibility();
}

void GameAIAssistant::Exit()
{
    GameModule::Exit();
    _anyInput = {};
    // StopAdvice uses the parts that Init looks up; the button stands for all of them.
    if (_adviceButton) StopAdvice();
}

void GameAIAssistant::OnUpdate()
{
    GameModule::OnUpdate();
    UpdateVisibility();
    if (_showingContainer) HandleAutoThink();
}

// He stands beside the phase panel, or above it in a tall window. What he says stands at his right. Where that is too
// narrow for words, it stands above the panel, beside the players, and in the narrowest windows above him.
void GameAIAssistant::RectChanged()
{
    constexpr float abovePanel = 174, panel = 924, buttons = 350, margin = 24, besideHim = 150, narrowest = 230;
    constexpr float widest = 486, widestInCorner = 320; // where land may lie right of it
    constexpr glm::vec2 besidePlayers(206, 206), above(64, 142);
    if (!_container) return;
    const float width = Place().Width();
    const bool isTall = width < GameChatSidebar::widestForRows;
    _container->Above()->SetAnchoredY(isTall ? abovePanel : 0);
    // With 1800 units across and not tall, the room is (1800 - 924) / 2 - 150 = 288, at least 230,
    // so the bubble stands beside him, 288 wide. At 1600 it is 188, and the bubble goes above the
    // panel. In a tall window of 700 it is 700 - 350 - 150 = 200, and the bubble goes above him,
    // 486 wide.
    const float room = (isTall ? width - buttons : (width - panel) / 2) - besideHim;
    const bool isBeside = room >= narrowest, isAbovePanel = !isBeside && !isTall;
    Rectangle& message = _messageBubble->Place();
    message.SetPivot({isBeside || isAbovePanel ? 0 : 0.08f, 0});
    if (isBeside) {
        message.SetAnchoredPosition({besideHim, 20});
        message.SetWidth(std::min(widest, room));
    } else if (isAbovePanel) {
        message.SetAnchoredPosition(besidePlayers);
        message.SetWidth(Screen().Footer()->IsAbovePanel() ? width - besidePlayers.x - buttons : widestInCorner);
    } else {
        message.SetAnchoredPosition(above);
        message.SetWidth(std::min(widest, width - 2 * margin));
    }
    Get("place/container/message/tailLeft")->SetActive(isBeside);
    Get("place/container/message/tailCorner")->SetActive(isAbovePanel);
    Get("place/container/message/tailBelow")->SetActive(!isBeside && !isAbovePanel);
}

// When he is there

bool GameAIAssistant::IsWanted() const
{
    if (!Settings::AIAdvisor() || !Config::FeatureAIAssistant()) return false;
    if (Config::setupGameType() != eGameSetupType::localSingle) return false;
    const GameControl* game = GameManager::game();
    // The player on turn has to be the one at this device, so he goes away while AI players move.
    if (!game || !game->player() || !game->player()->isDevice()) return false;
    const GameScreen& screen = Screen();
    const eTray tray = screen.CurrentTray();
    return tray != eTray::gameSettings && tray != eTray::gamePause && tray != eTray::gameCards &&
           tray != eTray::gameAttackTray && !screen.AttackDices()->IsOpen() && !screen.AttackPlayers()->IsShowing() &&
           !MatchHost::TroopTray().IsOpen();
}

// Acts on a change only. It runs every frame, and starting the slide anew each time would never
// let it finish.
void GameAIAssistant::UpdateVisibility()
{
    const bool isWanted = IsWanted();
    if (isWanted && !_showingContainer) ShowContainer();
    if (!isWanted && _showingContainer) HideContainer();
}

void GameAIAssistant::ShowContainer()
{
    const DAnimationCurve& curve = *GameData::ani().gameButtonsIn();
    _showingContainer = true;
    // A slide out may still be under way; its OnDone would switch the container off after it has
    // come back.
    _sliding.Kill();
    _container->Self().SetActive(true);
    _sliding = TweenerExtentions::SetCurve(Tween::AnchoredPosition(*_container, {0, 0}, curve.duration), curve, "y");
}

void GameAIAssistant::HideContainer()
{
    constexpr glm::vec2 away(0, -500);
    const DAnimationCurve& curve = *GameData::ani().gameButtonsIn();
    // Comes first, so that the footer's status and the marked land are restored even though he is
    // only sliding away.
    StopAdvice();
    _showingContainer = false;
    _sliding.Kill();
    _sliding = TweenerExtentions::SetCurve(Tween::AnchoredPosition(*_container, away, curve.duration), curve, "y");
    _sliding.OnDone([this] { _container->Self().SetActive(false); });
}

// What he thinks

void GameAIAssistant::RestartAutoThinkTimer()
{
    _autoThinkTimer = Random::Range(7.0f, 18.0f);
}

// The timer stands still while he thinks or speaks. It starts at 0, so unless a change of the game
// state has set it, he thinks in the first frame he is there.
void GameAIAssistant::HandleAutoThink()
{
    if (_isThinking || _isAdvising) return;
    _autoThinkTimer -= float(Clock::GameDelta());
    if (_autoThinkTimer > 0) return;
    // Set before Think, so that an attempt that yields nothing also waits 7 to 18 seconds for the
    // next one.
    RestartAutoThinkTimer();
    Think();
}

void GameAIAssistant::Think()
{
    AIAssistant* assistant = AIAssistant::Get();
    if (!assistant) return;
    std::optional<AIAdvice> advice;
    // With five ideas waiting the assistant isn't asked at all; advice stays empty and ends in the
    // same shake as a missing or repeated idea.
    if (int(_adviceQueue.size()) < mostIdeas) advice = assistant->GetAdvice();
    if (!CanAddAdvice(advice)) return _counter->Shake();
    // This idea is for the queue, unless a press during the thinking sets the flag again.
    _showAfterThinking = false;
    _adviceCoroutine.Start(Loop::Host(), StartThinking(std::move(*advice)));
}

bool GameAIAssistant::CanAddAdvice(const std::optional<AIAdvice>& advice) const
{
    return advice && std::ranges::none_of(_adviceQueue, [&](const AIAdvice& one) { return one.IsEquivalent(*advice); });
}

// Takes the advice by value, since the coroutine outlives the call that starts it. From start to
// result it takes 1.25 to 1.75 seconds.
Routine GameAIAssistant::StartThinking(AIAdvice advice)
{
    _isThinking = true;
    _thinkingBubble->Open();
    // Already set here only if a press started the thinking; an idea of his own leaves the camera
    // where the player has it.
    if (_showAfterThinking && BoardModules::camera) BoardModules::camera->Return(true);
    co_await Wait::Seconds(Random::Range(1.0f, 1.5f));
    _thinkingBubble->AnimateOut();
    co_await Wait::Seconds(0.25);
    _isThinking = false;
    // Read only now, so a press at any moment of the thinking still counts. The exchange clears it
    // for the next idea.
    if (std::exchange(_showAfterThinking, false)) {
        co_await PlayAdvice(std::move(advice));
        co_return;
    }
    _adviceQueue.push_back(std::move(advice));
    _counter->SetCounter(int(_adviceQueue.size()));
}

// What he says

Routine GameAIAssistant::PlayAdvice(AIAdvice advice)
{
    constexpr double perLand = 2.5;
    Telemetry::Get().SendEvent("AIAdvisorOpened");
    // ShowLand and Emphasize work from this copy, and StopAdvice needs it to unmark the land after
    // this coroutine has ended.
    _lastAdvice = advice;
    _isAdvising = true;
    _messageBubble->ShowMessage(advice);
    Screen().Footer()->SetStatusVisible(false); // he speaks where it stands
    PointAt(advice);
    // For other targets the coroutine is done, but _isAdvising stays true and the bubble open
    // until StopAdvice.
    if (advice.GetTargetType() != AIAdvice::TargetType::SourceAndTargetTerritory) co_return;
    // PointAt has framed the source, so the target comes first: target after 2.5 seconds, source
    // after 5, and so on.
    for (bool isTarget = true; _isAdvising; isTarget = !isTarget) {
        co_await Wait::Seconds(perLand);
        const Ref<Territory>& land = isTarget ? advice.targetTerritory : advice.sourceTerritory;
        if (land) _highlighter->SetTarget(*land);
    }
}

// The target is set before the fade in, so a hidden frame jumps to its place instead of gliding
// there from the last one. Without a target there is no frame, just the message.
void GameAIAssistant::PointAt(const AIAdvice& advice)
{
    switch (advice.GetTargetType()) {
    case AIAdvice::TargetType::None:
        return;
    case AIAdvice::TargetType::TargetUI:
        _highlighter->SetTarget(advice.targetUI == AIAdvice::Button::cards ? Screen().Footer()->CardsButton()->Self()
                                                                           : Screen().Status()->NextButton()->Self());
        break;
    // Advice about land must carry a source territory; the target may be missing.
    default:
        ShowLand();
        Emphasize(true);
        _highlighter->SetTarget(*advice.sourceTerritory);
    }
    _highlighter->AnimateIn();
}

// He may have had the idea before the player looked elsewhere.
void GameAIAssistant::ShowLand()
{
    for (const Ref<Territory>& land : {_lastAdvice.sourceTerritory, _lastAdvice.targetTerritory}) {
        // Land that reaches even partly beyond the screen brings the camera back, once for both.
        // Land without an area on screen is passed over.
        const Rect area = land ? GameMapArea::Of(*land, Place()) : Rect();
        if (!area.IsEmpty() && area.Overlap(Place().Inside()) != area) return BoardModules::camera->Return(true);
    }
}

// Marks or unmarks the land of _lastAdvice, which must therefore be set before switching on and
// still be there when switching off. With an empty one, only the camera's flag changes.
void GameAIAssistant::Emphasize(bool on)
{
    if (BoardModules::camera) BoardModules::camera->ForceTerritoryLabel = on;
    for (const Ref<Territory>& land : {_lastAdvice.sourceTerritory, _lastAdvice.targetTerritory}) {
        if (!land) continue;
        GameMapLabelInfo* label = BoardModules::map ? BoardModules::map->Label(*land) : nullptr;
        if (label) label->SetForceTerritoryLabel(on);
        TerritoryView* view = MapDisplay::View(*land);
        if (!view) continue;
        on ? view->SetHighlight(true) : view->OnFlagsChanged();
    }
}

// May be called when nothing is going on. The order matters: the footer is restored while
// _isAdvising still tells that it was hidden, and the land is unmarked before _lastAdvice is
// emptied.
void GameAIAssistant::StopAdvice()
{
    if (_isAdvising) Screen().Footer()->SetStatusVisible(true);
    _isThinking = _isAdvising = _showAfterThinking = false;
    _adviceCoroutine.Stop();
    Emphasize(false);
    _lastAdvice = {};
    _thinkingBubble->AnimateOut();
    _messageBubble->AnimateOut();
    if (_highlighter->IsShowing()) _highlighter->AnimateOut();
}

// What sends him away

void GameAIAssistant::OnAIAssistantClick()
{
    AIAssistant* assistant = AIAssistant::Get();
    if (!assistant) return;
    if (_isThinking) {
        // StartThinking reads this at its end and then speaks at once.
        _showAfterThinking = true; // instead of keeping it
        return;
    }
    if (_isAdvising) return StopAdvice();
    if (!_adviceQueue.empty()) {
        AIAdvice oldest = std::move(_adviceQueue.front());
        _adviceQueue.pop_front();
        // The idea leaves the queue as it is told, so the counter shows those still waiting.
        _counter->SetCounter(int(_adviceQueue.size()));
        return _adviceCoroutine.Start(Loop::Host(), PlayAdvice(std::move(oldest)));
    }
    std::optional<AIAdvice> advice = assistant->GetAdvice();
    if (!advice) return;
    // Must be set before the start, because StartThinking also reads it at its beginning to bring
    // the camera back.
    _showAfterThinking = true;
    _adviceCoroutine.Start(Loop::Host(), StartThinking(std::move(*advice)));
}

// His own button answers by itself.
void GameAIAssistant::OnAnyInput()
{
    // If a press on his own button stopped him here, the click after it would find him idle and
    // start the next advice instead of ending this one.
    const Object* pressed = EventSystem::Pressed();
    const bool isOwnButton =
        pressed == &_adviceButton->Self() || (_adviceButton->IsSelected() && Input::IsPressed("Submit"));
    if (!isOwnButton && (_isThinking || _isAdvising)) StopAdvice();
}

void GameAIAssistant::OnGameStateChanged()
{
    // First ends the thinking, which could otherwise still add an idea about the old state to the
    // emptied queue.
    StopAdvice();
    _adviceQueue.clear();
    _counter->SetCounter(0);
    RestartAutoThinkTimer();
}
