#include "screens/game/devtools/GameDebug.h"
#include "core/values/StringUtil.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/controls/Input.h"
#include "map/GameCamera.h"
#include "match/GameManager.h"
#include "match/board/Map.h"
#include "match/board/MapManager.h"
#include "match/players/Player.h"
#include "screens/game/GameScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

void GameDebug::Init()
{
    GameModule::Init();
    Get<Button>("panel/step")->Clicked.Add(*this, AIDebugger::Run);
    AIDebugger::SetDisplay(this);
}

GameDebug::~GameDebug()
{
    AIDebugger::SetDisplay(nullptr);
}

void GameDebug::Enter()
{
    GameModule::Enter();
    AIDebugger::Initialize();
    AIDebugger::Disable();
    Get<Label>("panel/persona")->SetText("");
    Get("items")->DestroyChildren();
    _items.clear();
    if (!MapManager::Map()) return;
    for (Territory* country : MapManager::Map()->Territories()) {
        _items.emplace_back(Get("item")->Clone(Get("items")).Get<GameDebugItem>());
        _items.back()->Initialize(*country);
    }
}

// The board may go next.
void GameDebug::Exit()
{
    AIDebugger::Disable();
    Get("items")->DestroyChildren();
    _items.clear();
    GameModule::Exit();
}

void GameDebug::OnUpdate()
{
    if (!AIDebugger::IsEnabled()) return;
    WatchTurn();
    const GameCamera& camera = *Screen().Camera();
    for (const Ref<GameDebugItem>& item : _items)
        if (item->Self().IsActive()) item->UpdatePosition(camera.Eye(), camera.labelScale);
    if (Input::IsReleased(KeyCode::N)) AIDebugger::Run();
    Get<Label>("panel/status")->SetText(AIDebugger::IsRunning() ? "Status: Running" : "Status: Paused");
    if (AIDebugger::IsRunning()) Get<Label>("panel/phase")->SetText("Phase: -");
    Get("panel/step")->SetActive(!AIDebugger::IsRunning());
    const bool isTall = UIManager::Width() < UIManager::Height(); // then the bar below reaches from edge to edge
    Get("panel")->OwnRectangle()->SetAnchoredY(isTall ? 190 : 24);
}

// AI players tell by themselves when they begin.
void GameDebug::WatchTurn()
{
    const GameControl* game = GameManager::game(); // none for a moment when a match begins anew
    Player* player = game ? game->player() : nullptr;
    if (!player || _player == player) return;
    _player = player;
    if (player->isCurrentlyAI()) return;
    Clear();
    SetPlayer(*player);
}

void GameDebug::SetVisible(bool isVisible)
{
    isVisible ? Show() : Hide();
}

void GameDebug::Clear()
{
    for (const Ref<GameDebugItem>& item : _items) item->Disable();
}

void GameDebug::SetPlayer(const Player& player)
{
    Get<Label>("panel/persona")
        ->SetText("Persona: " + (player.isCurrentlyAI() ? StringUtil::ToDisplayString(player.currentAI()->GetPersona())
                                                        : std::string("-")));
}

void GameDebug::SetPhase(std::string_view step)
{
    Get<Label>("panel/phase")->SetText("Phase: " + std::string(step));
}

void GameDebug::SetStats(Territory& country, const AIDebuggerStats& stats)
{
    if (GameDebugItem* item = GetItem(country)) item->SetStats(stats);
}

GameDebugItem* GameDebug::GetItem(const Territory& country) const
{
    auto found = std::ranges::find(_items, &country, [](const Ref<GameDebugItem>& item) { return item->Country(); });
    return found == _items.end() ? nullptr : found->Get();
}
