#include "screens/game/players/GameChatPanel.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "data/GameData.h"
#include "engine/canvas/Group.h"
#include "engine/controls/EventSystem.h"
#include "screens/game/GameScreen.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameFooterStatsButton.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/hud/GameStatus.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/DepressButtonScale.h"

static constexpr float hiddenX = -660; // beyond the window's edge
static constexpr double slideSeconds = 0.1;

void GameChatPanel::Init()
{
    GameModule::Init();
    _place = Get<Rectangle>("place");
    _container = Get<Rectangle>("place/panel");
}

void GameChatPanel::Enter()
{
    GameModule::Enter();
    _isOpen = false;
    Tween::KillAll(*_container);
    _container->SetAnchoredX(hiddenX);
    Hide();
}

void GameChatPanel::Exit()
{
    GameModule::Exit();
    if (std::exchange(_isOpen, false)) {
        MakeRoom(false);
        if (Platform::isTvOS()) HoverManager::SetGameScreenBackgroundButtonVisible(true);
    }
    Tween::KillAll(*_container);
    Hide();
}

void GameChatPanel::Open()
{
    if (_isOpen) return;
    Hide(); // it may still be on its way out
    OpenModule();
}

void GameChatPanel::Close(std::function<void()> onClosed)
{
    _onClosed = std::move(onClosed); // also when it is on its way out: what was to follow may not be wanted any more
    if (_isOpen) CloseModule({}, false);
}

void GameChatPanel::OnUpdate()
{
    if (_arrangedFor == Place().Size()) return;
    Arrange();
    Raise(_isOpen);
}

// Beside the column of players, or below their rows, as large as the room there allows.
void GameChatPanel::Arrange()
{
    constexpr float besideY = 24, belowX = 14, gap = 12, largest = 0.88f;
    _arrangedFor = Place().Size();
    const GameChatSidebar& players = *Screen().ChatSidebar();
    if (!players.IsInRows()) {
        _place->SetAnchoredPosition({left, -besideY});
        return UIExtension::SetScale(*_place, 1);
    }
    const Rectangle& rows = players.Container();
    const float half = rows.Height() * UIExtension::GetScaleY(rows) / 2;
    const float below = Place().Height() / 2 - rows.AnchoredPosition().y + half + gap;
    _place->SetAnchoredPosition({belowX, -below});
    UIExtension::SetScale(*_place, std::min((Place().Height() - below - gap) / _place->Height(), largest));
}

void GameChatPanel::OnOpenModule()
{
    _isOpen = true;
    _container->OwnGroup()->SetBlocksInput(true);
    Arrange();
    _onClosed = {};
    Tween::KillAll(*_container);
    Tween::AnchoredX(*_container, 0, slideSeconds).SetEase(Ease::CubicOut);
    MakeRoom(true);
    if (Platform::isTvOS()) TakeFocus();
    GameData::audio().sfx_ChatPanelOpen()->Play();
    Telemetry::Get().SendEvent("ModuleView", "Name", Name());
}

// On its way out it slides over the buttons at the top, which are for use again: clicks go through to them.
void GameChatPanel::OnCloseModule()
{
    _isOpen = false;
    _container->OwnGroup()->SetBlocksInput(false);
    MakeRoom(false);
    Tween::KillAll(*_container);
    Tween::AnchoredX(*_container, hiddenX, slideSeconds).SetEase(Ease::CubicOut).OnDone([this] {
        Hide();
        if (Platform::isTvOS()) GiveFocusBack();
        if (auto onClosed = std::exchange(_onClosed, {})) onClosed();
    });
}

void GameChatPanel::TakeFocus()
{
    _focusBefore = Screen().hoverManager->selectableLastActive();
    HoverManager::SetGameScreenBackgroundButtonVisible(false);
    Screen().hoverManager->SetFocus(FirstFocus());
}

void GameChatPanel::GiveFocusBack()
{
    HoverManager::SetGameScreenBackgroundButtonVisible(true);
    const Object* focus = EventSystem::Selected();
    if (_focusBefore && (!focus || !focus->IsActiveInTree())) Screen().hoverManager->SetFocus(_focusBefore.Get());
}

// Below the players it lies over the panel of the turn, and what they say over both.
void GameChatPanel::Raise(bool isOpen)
{
    for (; !_raised.empty(); _raised.pop_back()) _raised.back().first->SetIndex(_raised.back().second);
    if (!isOpen || !Screen().ChatSidebar()->IsInRows()) return;
    const Object* below = &Screen().Status()->Self();
    for (Object* part : {&Self(), &Screen().ChatSidebar()->Self()}) {
        _raised.emplace_back(*part, part->Index());
        part->SetIndex(below->Index());
        below = part;
    }
}

void GameChatPanel::MakeRoom(bool isOpen)
{
    using enum OverlayScreen::HelpPosition;
    GameFooter& footer = *Screen().Footer();
    if (Platform::isTvOS() || !isOpen) {
        isOpen ? footer.StatsButton()->Disable() : footer.StatsButton()->Enable();
        footer.CardsButton()->SetInteractable(!isOpen);
    }
    Raise(isOpen);
    isOpen ? Screen().Header()->HideButtons() : Screen().Header()->ShowButtons();
    UIManager::overlay()->MoveHelp(isOpen ? TopRight : TopLeft);
    Screen().ChatSidebar()->UpdateStats(); // which would lie over the panel
}
