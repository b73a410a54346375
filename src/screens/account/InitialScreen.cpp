/*
 * Makes an account at one press, but doesn't let the player wait long for it. The press opens the
 * spinner and, without a session, starts both a timer and the request; whichever ends first goes
 * home through GotoHome, and the other finds _isWaiting cleared. A request that outlasts the timer
 * still completes the registration when its answer comes.
 */
#include "screens/account/InitialScreen.h"
#include "backend/Zorv.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/TranslationData.h"
#include "engine/scene/Tween.h"
#include "screens/SessionMessages.h"
#include "screens/menus/BackgroundScreen.h"
#include "store/ads/ZorvAds.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"

static constexpr double longestWait = 2; // for the account: one can play without

void InitialScreen::Init()
{
    BaseScreen::Init();
    _newPlayerButton = Get<GenericButton>("all/new/newPlayer");
    _signInButton = Get<GenericButton>("all/known/signIn");
    _newPlayerButton->OnClick.Add(*this, [this] { OnNewPlayerClick(); });
    _signInButton->OnClick.Add(*this, [] { UIManager::Goto(eState::login); });
}

void InitialScreen::Enter()
{
    BaseScreen::Enter();
    if (ZorvAds* ads = Zorv::Ads(); ads && Platform::isIOS()) ads->CheckEnabled();
    SetBackButtonVisibility(false);
    SetNextButtonVisibility(false);
    UIManager::background()->ToggleGlow(false);
    hoverManager->SetFocus(_newPlayerButton.Get());
    // Read on entering, as it is needed when the answer comes, and by then the last screen may be
    // another.
    _isForOthers = UIManager::last == eState::home;
}

// The answer may come when the player is home already: then the account signs in there.
void InitialScreen::OnNewPlayerClick()
{
    _isWaiting = true;
    UIManager::overlay()->Spinner()->Open(true, true, TranslationData::copy().ui_createProfile_spinner_logIn());
    Delay(*this, longestWait, [this] { GotoHome(); });
    if (Zorv::IsLoggedIn()) return GotoHome(); // the session was only late
    // A press while an answer is still due only waits again; it doesn't ask for a second account.
    if (std::exchange(_isAsked, true)) return;
    Zorv::CreateZorvAccountFast([self = Ref<InitialScreen>(this)](const DServerApi&, int error) {
        // The screen may be gone by now, so each use of it is checked, while the registration
        // doesn't depend on it.
        if (self) self->_isAsked = false;
        if (error == SUCCESS) Zorv::SetRegistrationComplete();
        if (self) self->GotoHome();
        SessionMessages::TellFailure(error, self && self->_isForOthers);
    });
}

void InitialScreen::GotoHome()
{
    if (!std::exchange(_isWaiting, false)) return;
    UIManager::overlay()->Spinner()->Close();
    UIManager::Goto(eState::home, false);
}
