#include "screens/game/players/GameChatPanel.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "data/GameData.h"
#include "screens/game/GameScreen.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameFooterStatsButton.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/DepressButtonScale.h"

static constexpr float HiddenX = -660; // beyond the window's edge
static constexpr double SlideSeconds = 0.1;

void GameChatPanel::Init()
{
    GameModule::Init();
    _container = Get<Rectangle>("place/panel");
}

void GameChatPanel::Enter()
{
    GameModule::Enter();
    _isOpen = false;
    Tween::KillAll(*_container);
    _container->SetAnchoredX(HiddenX);
    Hide();
}

void GameChatPanel::Exit()
{
    GameModule::Exit();
    if (std::exchange(_isOpen, false)) MakeRoom(false);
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
    if (!_isOpen) return;
    _onClosed = std::move(onClosed);
    CloseModule({}, false);
}

void GameChatPanel::OnOpenModule()
{
    _isOpen = true;
    _onClosed = {};
    Tween::KillAll(*_container);
    Tween::AnchoredX(*_container, 0, SlideSeconds).SetEase(Ease::CubicOut);
    MakeRoom(true);
    if (Platform::isTvOS()) Screen().hoverManager->SetFocus(FirstFocus());
    GameData::audio().sfx_ChatPanelOpen()->Play();
    Telemetry::Get().SendEvent("ModuleView", "Name", Name());
}

void GameChatPanel::OnCloseModule()
{
    _isOpen = false;
    MakeRoom(false);
    Tween::KillAll(*_container);
    Tween::AnchoredX(*_container, HiddenX, SlideSeconds).SetEase(Ease::CubicOut).OnDone([this] {
        Hide();
        if (auto onClosed = std::exchange(_onClosed, {})) onClosed();
    });
}

void GameChatPanel::MakeRoom(bool isOpen) const
{
    using enum OverlayScreen::HelpPosition;
    GameFooter& footer = *Screen().Footer();
    if (Platform::isTvOS() || !isOpen) {
        isOpen ? footer.StatsButton()->Disable() : footer.StatsButton()->Enable();
        footer.CardsButton()->SetInteractable(!isOpen);
    }
    isOpen ? Screen().Header()->HideButtons() : Screen().Header()->ShowButtons();
    UIManager::overlay()->MoveHelp(isOpen ? TopRight : TopLeft);
    Screen().ChatSidebar()->UpdateStats(); // which would lie over the panel
}
