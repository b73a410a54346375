#include "screens/menus/LoadingScreen.h"
#include "backend/Zorv.h"
#include "backend/calls/Server.h"
#include "core/ZorvErrorCode.h"
#include "data/DAvatar.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "screens/menus/BackgroundScreen.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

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
    SignIn();
    UIManager::background()->Enter();
    UIManager::background()->ToggleGlow(false);
    UIManager::background()->AnimatePopin();
    GotoFirstScreen();
}

// Nobody waits for the server: the answer comes while the player looks around. Who can't reach it plays on alone, so
// only the log tells. No screen asks newcomers for a name and an age yet, so they get an account at once; its age is
// that of players whom a store has let in.
void LoadingScreen::SignIn()
{
    constexpr int ageOfNewcomers = 16;
    if (!Server::IsInitialized()) return;
    Server::AbortCurrentCall("Game Init");
    auto tell = [](int error) {
        if (ZorvErrorCodeUtil::IsOffline(error)) return Log::Warning("The server can't be reached");
        if (error != SUCCESS && !UIManager::InGameScreen()) UIManager::current->HandleError(error);
    };
    Zorv::InitUserAndServer([tell](const DServerApi&, int error) {
        if (error != SUCCESS || Zorv::IsLoggedIn()) return tell(error);
        if (Zorv::Age() < 1) Zorv::SetAge(ageOfNewcomers);
        Zorv::CreateZorvAccountFast([tell](const DServerApi&, int error) {
            Zorv::SetRegistrationComplete();
            tell(error);
        });
    });
}

void LoadingScreen::GotoFirstScreen()
{
    GameData::music().music_menu()->PlayMusic();
    UIManager::overlay()->Spinner()->Close();
    UIManager::Goto(eState::home);
}
