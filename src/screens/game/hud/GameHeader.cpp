/*
 * Runs the settings and battle log buttons and fits the line of hints into the room beside them. A
 * press on settings during an announcement is remembered by OnPressed; OnUpdate then clicks the
 * announcement away, waits until none is left and opens the settings. The layout is worked out
 * anew on entering, when the screen changes and when LateStep sees the help button change sides.
 */
#include "screens/game/hud/GameHeader.h"
#include "engine/controls/Input.h"
#include "map/BoardModules.h"
#include "map/MapScreen.h"
#include "match/MatchHost.h"
#include "match/host/MatchScreen.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/hud/InfoNotification.h"
#include "screens/game/log/OverlayBattleLog.h"
#include "screens/game/players/GameChatPanel.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <utility>

void GameHeader::Init()
{
    GameModule::Init();
    _settingsButton = Get<HoverButton>("buttons/settings");
    _battleLogButton = Get<HoverButton>("buttons/battleLog");
    for (HoverButton* button : {_settingsButton.Get(), _battleLogButton.Get()}) {
        button->hover().scaleHover = 1.75f;
        button->hover().scalePulse = 2;
    }
    _infoNotification = Get<::InfoNotification>("hints/line");
    _infoNotification->Initialize();
    _settingsButton->Clicked.Add(*this, [this] { OnSettingsClick(); });
    _battleLogButton->Clicked.Add(*this, [this] { OnBattleLogClick(); });
    UIManager::instance->OnScreenChanged.Add(*this, [this] { Arrange(); });
    // This hears presses anywhere, also those that something lying over the buttons receives.
    Input::AnythingPressed.Add(*this, [this] { OnPressed(); });
}

void GameHeader::Enter()
{
    GameModule::Enter();
    _isSettingsWanted = false;
    _settingsButton->SetNavigation({.left = UIManager::overlay()->HelpButton()});
    Arrange();
    ShowButtons();
}

// While others play, announcements lie over the buttons much of the time: they are seen, but don't get the click.
void GameHeader::OnPressed()
{
    if (!Input::IsPressed(PointerButton::Left) || !_settingsButton->Self().IsActiveInTree()) return;
    const OverlayScreen& overlay = *UIManager::overlay();
    if (!Screen().IsCurrent() || overlay.Popup()->IsOpen()) return;
    // Without an announcement the button gets its own click and nothing needs remembering. During
    // one, the latest press decides: a press elsewhere takes the wish back.
    if (Screen().CurrentTray() == eTray::gameAnnouncement)
        _isSettingsWanted = _settingsButton->Place().IsPixelInside(Input::Pointer());
}

void GameHeader::OnUpdate()
{
    GameModule::OnUpdate();
    if (!_isSettingsWanted) return;
    GameAnnouncement& announcement = *Screen().Announcement();
    // The announcement is closed as if its blocker had been clicked. The wish stays set, so the
    // following updates can close further ones until HasAny is false.
    if (announcement.IsTrayOpen()) return announcement.Get<Button>("blocker")->Clicked.Raise();
    if (announcement.HasAny()) return;
    _isSettingsWanted = false;
    const bool isFree = _settingsButton->Self().IsActiveInTree(); // else troops are to move in first
    // OnSettingsClick toggles, so with the tray already open it would close what the player asked
    // for.
    if (isFree && UIManager::current->CurrentTray() != eTray::gameSettings) OnSettingsClick();
}

// The hint stands in the middle, or beside the buttons where that is too narrow. A panel to talk pushes it aside, or
// away where no room for words is left.
void GameHeader::Arrange()
{
    constexpr float narrow = 1400, narrowest = 600, gap = 18, widest = 700, least = 380, buttons = 318, help = 95;
    const float window = UIManager::Width();
    const bool isBesideChat = _isHelpAtRight && !Screen().ChatSidebar()->IsInRows();
    // The left edge lies behind the chat panel if that is open beside the hints, near the window's
    // edge if the buttons are hidden, and else behind the buttons. With help at the right and no
    // panel, a window of 1000 gives 18 to 887.
    float left = isBesideChat ? GameChatPanel::right + gap : _isHelpAtRight ? gap : buttons;
    float right = window - (_isHelpAtRight ? gap + help : gap);
    // From 1400 on the line is centred and at most 700 wide: a window of 1920 gives 610 to 1310. A
    // window of 1000 with the buttons showing skips this and gives 318 to 982.
    if (window >= narrow) {
        left = std::max(left, (window - widest) / 2);
        right = std::min(right, left + widest);
    }
    Rectangle& hints = *Get<Rectangle>("hints");
    hints.SetOffsets({left, hints.LowerOffset().y}, {right, hints.UpperOffset().y});
    // Only the chat panel makes the hints disappear, when less than 380 is left. Without it they
    // stay and wrap: a window of 600 leaves 318 to 582, which is 264 and counts as wordy.
    hints.Self().SetActive(!isBesideChat || right - left >= least);
    const bool isWordy = right - left < least; // three lines
    const float side = window < narrowest ? 8 : 30, bottom = isWordy ? 0 : 12, top = isWordy ? 12 : 24;
    const float room = isWordy ? 7 : 0; // above and below the words
    // The upper offsets are negative because they are measured inwards from the top right corner.
    // A wordy line has its border at 0 and -12 and its text another 7 inside that.
    Get<Rectangle>("hints/line/border")->SetOffsets({0, bottom}, {0, -top});
    Get<Rectangle>("hints/line/text")->SetOffsets({side, bottom + room}, {-side, -top - room});
}

// While somebody chats, the help button stands at the right and the others are hidden.
void GameHeader::LateStep()
{
    const bool isAtRight = UIManager::overlay()->HelpAt() == OverlayScreen::HelpPosition::TopRight;
    // The old side is swapped for the new one on every step, but the layout is redone only when
    // they differ.
    if (std::exchange(_isHelpAtRight, isAtRight) != isAtRight) Arrange();
}

void GameHeader::ShowButtons()
{
    SetButtonsVisible(true);
}

void GameHeader::HideButtons()
{
    SetButtonsVisible(false);
}

void GameHeader::SetButtonsVisible(bool isVisible)
{
    _isShowingButtons = isVisible;
    Get("buttons")->SetActive(isVisible);
    UIManager::overlay()->MoveHelp(OverlayScreen::HelpPosition::TopLeft); // between them, or alone in the corner
}

void GameHeader::OnUpdateState()
{
    // During an announcement the hint stays as it is.
    if (!Self().IsActive() || UIManager::current->CurrentTray() == eTray::gameAnnouncement) return;
    _infoNotification->OnUpdateState();
}

void GameHeader::OnSettingsClick()
{
    BoardModules::Screen().CloseChats();
    BaseScreen& screen = *UIManager::current;
    // A second click closes the tray again. The report is closed only on the way to opening it.
    if (screen.CurrentTray() == eTray::gameSettings) return screen.CloseTray(eTray::gameSettings);
    screen.OpenTray(eTray::gameSettings);
    MatchHost::Screen().CloseReport();
}

void GameHeader::OnBattleLogClick()
{
    BoardModules::Screen().CloseChats();
    UIManager::overlay()->Module<OverlayBattleLog>()->Open();
}
