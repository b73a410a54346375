/*
 * Carries one screen from Init through Enter and Step to Exit. Enter activates the object before
 * it enters the modules and gives the focus; Exit leaves the modules first, then closes tooltip
 * and trays and deactivates the object. The modules are held as references that may have gone, so
 * each is checked before use. The overlay is looked up at each use and may be missing too.
 */
#include "ui/screens/BaseScreen.h"
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "core/settings/Settings.h"
#include "core/values/DateTimeHelpers.h"
#include "data/TranslationData.h"
#include "engine/base/Log.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/controls/Input.h"
#include "engine/scene/Loop.h"
#include "match/GameManager.h"
#include "ui/elements/Backdrop.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/BaseModule.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/PresenceHost.h"
#include "ui/screens/UIHost.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/TooltipBoxManager.h"
#include <fmt/format.h>

Event<BaseScreen&> BaseScreen::NotifyScreenEntered, BaseScreen::NotifyAutoConnectCleared;

BaseScreen::BaseScreen(eState state, bool showHelpButton) : _state(state), _showHelpButton(showHelpButton) {}
BaseScreen::~BaseScreen() = default;

bool BaseScreen::IsCurrentState() const
{
    return UIManager::current && UIManager::current->State() == _state;
}

void BaseScreen::AddModule(BaseModule* module)
{
    if (!module) return Log::Error("[AddModule] Module is null so cannot be added", &Self());
    // Set up before it is listed, so the loops over the modules never meet one without its Init.
    module->Init();
    _listModules.emplace_back(*module);
}

void BaseScreen::LogNoContainer(const std::type_info& type) const
{
    Log::Error(fmt::format("[CreateModule] Could not create module of type {} because the container specified does "
                           "not exist",
                           TypeName(type)),
               &Self());
}

void BaseScreen::SetScreenInset(float inset)
{
    // The two corners move inwards by equal amounts: an inset of 0.5 gives offsets of (50, 40) and
    // (-50, -40), and 0 fills the whole place.
    Place().SetOffsets(glm::vec2(100, 80) * inset, glm::vec2(-100, -80) * inset);
}

void BaseScreen::SetNextButtonVisibility(bool visible, bool isNextPlayGame)
{
    // A screen that is being left or prepared must not change the buttons of the one on show.
    if (IsCurrentState() && UIManager::overlay())
        UIManager::overlay()->SetButtonVisibility(true, visible, isNextPlayGame);
}

void BaseScreen::SetBackButtonVisibility(bool visible)
{
    if (IsCurrentState() && UIManager::overlay()) UIManager::overlay()->SetButtonVisibility(false, visible);
}

void BaseScreen::Init()
{
    _canvas = Place().NearestCanvas();
    Place().SetAnchoredPosition({0, 0});
    // The backdrop goes onto the object named FadeOverlay if the layout has one, otherwise onto
    // the screen itself. AddTray moves it into its place among the trays later.
    Object* below = Self().Find("FadeOverlay");
    _trayBkg = Backdrop::Add(below ? *below : Self());
    _canvasGroup = Self().Get<Group>();
}

void BaseScreen::Enter()
{
    _enterEpochTime = DateTimeHelpers::TicksToUnixTime(NetworkTime::UtcNow().Ticks());
    // The object has to be active before the modules enter, since a module's IsVisible asks for
    // that.
    UIManager::SetUIObjectActive(&Self(), true);
    _isActive = true;
    if (Platform::isTvOS()) SetScreenInset(Settings::CCInsetAmount());
    CheckTexts();
    // Counted by index, with the size read anew each time: a module that adds another while it
    // enters would make iterators of the vector invalid.
    for (std::size_t i = 0; i < _listModules.size(); ++i)
        if (_listModules[i]) _listModules[i]->Enter();
    if (OverlayScreen* overlay = UIManager::overlay()) overlay->SetHelpVisible(_showHelpButton);
    // The overlay and the background are entered beside another screen and must not take the focus
    // from it. Exit makes the same exception.
    if (_state != eState::overlay && _state != eState::background) {
        hoverManager->Enter();
        hoverManager->SetFocus();
    }
    EnterAnim();
    HoverManager::SetAutoScrollPaused(false);
    UpdateRichPresence();
    NotifyScreenEntered.Raise(*this);
}

void BaseScreen::CheckTexts()
{
    for (TranslationComponent* text : Self().GetBelow<TranslationComponent>(Inactive::Include)) text->Check();
}

void BaseScreen::Exit(eState stateNext, bool isCloseTray)
{
    for (std::size_t i = 0; i < _listModules.size(); ++i)
        if (_listModules[i]) _listModules[i]->Exit();
    OverlayScreen* overlay = UIManager::overlay();
    if (overlay) {
        if (overlay->Tooltip() && overlay->Tooltip()->isOpen()) overlay->Tooltip()->Close(false);
        if (overlay->Title()) overlay->Title()->Close();
    }
    TooltipBoxManager::HideVerified(nullptr);
    // With none as the type, CloseTray closes whichever tray is open, and OnScreenTrayClosed is
    // not called for it.
    if (isCloseTray) CloseTray(eTray::none);
    UIManager::SetUIObjectActive(&Self(), false);
    _isActive = false;
    if (_state != eState::overlay && _state != eState::background) hoverManager->Exit();
    if (overlay) overlay->FadeScreen(false, 0.5, 0);
    AutoConnect_Clear();
}

// A pending automatic join ends with every screen, and its spinner with it.
void BaseScreen::AutoConnect_Clear()
{
    NotifyAutoConnectCleared.Raise(*this);
    if (OverlayScreen* overlay = UIManager::overlay(); overlay && overlay->Spinner()) overlay->Spinner()->Close();
}

void BaseScreen::OnBackKeyPressed()
{
    UIManager::Back();
}

void BaseScreen::OnBackButtonPressed()
{
    UIManager::Back();
}

void BaseScreen::Step()
{
    // On TVs the focus is followed for every active screen, the overlay included; elsewhere only
    // the current screen looks for its back control.
    if (_isActive && Platform::isTvOS()) {
        hoverManager->Update();
        DetectShake();
    } else if (IsCurrentState()) {
        hoverManager->FindBack();
    }
    for (std::size_t i = 0; i < _listModules.size(); ++i) {
        BaseModule* module = _listModules[i].Get();
        // A module that is active itself but lies below an inactive parent is passed over as well.
        if (!module || !module->Self().IsActiveInTree()) continue;
        // Plain modules are stepped whenever they are active. A tray that is still sliding out is
        // active but no longer open, so it is stepped only if it asked for that.
        if (!module->IsTrayItem() || module->IsTrayOpen() || module->UpdateWhenClosed()) module->OnUpdate();
    }
}

// Two thresholds make one shake count once. After the squared acceleration passes 7.5, it must
// fall below 1 before the next can count: 8, 5, 9 calls OnControllerShake once, and 8, 0.9, 9
// twice. It starts unarmed, so a remote that is already moving does not set it off.
void BaseScreen::DetectShake()
{
    float squared = Input::Acceleration() * Input::Acceleration();
    if (!_canDetectShake) {
        _canDetectShake = squared < 1;
    } else if (squared > 7.5f) {
        _canDetectShake = false;
        OnControllerShake();
    }
}

void BaseScreen::FadeToGame(std::function<void()> onComplete)
{
    // The steps are static and use nothing of the screen. They take onComplete by value, because a
    // reference would not outlast the first wait.
    _fadeToGameRoutine.Start(Loop::Host(), FadeToGameSteps(std::move(onComplete)));
}

// The spinner stays: the next change of the screen closes it.
Routine BaseScreen::FadeToGameSteps(std::function<void()> onComplete)
{
    OverlayScreen* overlay = UIManager::overlay();
    // Coming from anywhere but the match, the spinner gets 0.7 seconds to be seen, so onComplete
    // runs after 0.95 seconds in all; within the match it runs after 0.25.
    if (overlay && (!UIManager::current || UIManager::current->State() != eState::game)) {
        overlay->Spinner()->Open(true, true, false, UICopy::Row("ui_spinner_lobby_loading"));
        co_await Wait::RealSeconds(0.7);
    }
    co_await Wait::RealSeconds(0.25);
    if (onComplete) onComplete();
}

void BaseScreen::QuitApp()
{
    // Only Android and standalone builds ask first; elsewhere the answer is taken as given.
    if (!Platform::isAndroid() && !Platform::isStandalone()) return OnConfirmQuitApp(OverlayPopup::Response::Confirm);
    if (OverlayScreen* overlay = UIManager::overlay())
        overlay->Popup()->Open(
            OverlayPopup::Type::Attention, true, true,
            [screen = Ref<BaseScreen>(this)](OverlayPopup::Response response) {
                // The popup can outlive the screen that asked, so the reference is checked when
                // the answer comes.
                if (screen) screen->OnConfirmQuitApp(response);
            },
            UICopy::Row("popup_quitApp"));
}

void BaseScreen::OnConfirmQuitApp(OverlayPopup::Response response)
{
    if (response == OverlayPopup::Response::Confirm) Loop::Quit(); // which saves
}

void BaseScreen::Reconnect_Succeeded()
{
    Settings::SetGameInProgress(true);
    GameManager::SetIsPaused(false);
    if (OverlayScreen* overlay = UIManager::overlay()) {
        // Whatever the lost connection left open is closed before the new spinner opens; the other
        // way round, the close would take the new one away.
        overlay->Spinner()->Close();
        overlay->Popup()->Close();
        overlay->Spinner()->Open(true, true, UICopy::Row("spinner_awaitingHostInstructions"));
    }
    // The match stays paused until its state has been asked for.
    GameManager::SetIsPaused(true);
    UIHost::Get().AskForMatchState();
}

void BaseScreen::UpdateRichPresence()
{
    ShowRichPresence("status_menu", "state_menu");
}

void BaseScreen::ShowRichPresence(std::string_view steamRow, std::string_view discordRow, std::string_view details)
{
    Presence presence{.steamRow = std::string(steamRow)};
    // The Discord row is turned into its text here, while the Steam row is passed on as a key.
    presence.discordState = TranslationData::discordRichPresence().Text(discordRow);
    presence.discordDetails = details;
    PresenceHost::Get().Show(presence);
}
