/*
 * Opens the session, gives the server a short time to answer and picks the first screen from what
 * is known by then. Enter starts Begin, which sends the login, waits and calls GotoFirstScreen. A
 * failure that comes in time is told in Exit, a later one by the login callback.
 */
#include "screens/menus/LoadingScreen.h"
#include "backend/Zorv.h"
#include "backend/calls/Server.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/DAvatar.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "screens/SessionMessages.h"
#include "screens/menus/BackgroundScreen.h"
#include "screens/menus/WelcomeNotificationsScreen.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

static constexpr double longestWait = 1; // for the session

void LoadingScreen::Enter()
{
    BaseScreen::Enter();
    SetBackButtonVisibility(false);
    SetNextButtonVisibility(false);
    UIManager::background()->SetDefaultBackgroundColor(0);
    _begin.Start(*this, Begin());
}

Routine LoadingScreen::Begin()
{
    for (const DAvatar* avatar : GameData::avatars()) avatar->InitAnimationClips();
    co_await Wait::Frame();
    Settings::SetHasSeenIntro(true);
    StartSession();
    UIManager::background()->Enter();
    UIManager::background()->ToggleGlow(false);
    UIManager::background()->AnimatePopin();
    if (Server::IsInitialized()) {
        UIManager::overlay()->Spinner()->Open(false, true, TranslationData::copy().ui_createProfile_spinner_logIn());
        // The deadline is fixed when the lambda is made: begun at 12.0, the wait ends with the
        // answer or just after 13.0.
        co_await Wait::Until([this, end = Clock::Real() + longestWait] { return _hasAnswer || Clock::Real() > end; });
    }
    GotoFirstScreen();
}

// Nobody waits long for the server: its answer may come while the player looks around.
void LoadingScreen::StartSession()
{
    if (!Server::IsInitialized()) return;
    Server::AbortCurrentCall("Game Init");
    Zorv::InitUserAndServer([this](const DServerApi&, int error) {
        _hasAnswer = true;
        _loginError = error;
        // While this screen is current Exit will tell the error; telling it here too would do so
        // twice.
        if (IsCurrentState()) return;
        SessionMessages::TellFailure(error);
        const bool isHome = UIManager::current && UIManager::current->State() == eState::home;
        // Only from home, so nobody is pulled out of another screen.
        if (error == SUCCESS && !Zorv::IsLoggedIn() && isHome) UIManager::Goto(eState::age, false);
    });
}

void LoadingScreen::GotoFirstScreen()
{
    GameData::music().music_menu()->PlayMusic();
    UIManager::overlay()->Spinner()->Close();
    const bool hasSeenGate = ::Settings::HasSeenNewAgeGate();
    const bool isAgeKnown = hasSeenGate || Platform::isSteam() || Platform::isFacebookCloud();
    // Without a server nobody is asked; with one, only a signed in player of known age gets past.
    const bool isAsked = Server::IsInitialized() && !(Zorv::IsLoggedIn() && isAgeKnown);
    const bool isWelcomed = hasSeenGate && WelcomeNotificationsScreen::IsDue();
    UIManager::Goto(isAsked ? eState::age : isWelcomed ? eState::welcomeNotifications : eState::home);
}

void LoadingScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    // Still SUCCESS if no answer has come; the callback reports later.
    SessionMessages::TellFailure(_loginError);
}
