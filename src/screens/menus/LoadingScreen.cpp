#include "screens/menus/LoadingScreen.h"
#include "core/Settings.h"
#include "data/DAvatar.h"
#include "data/GameData.h"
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
    UIManager::background()->Enter();
    UIManager::background()->ToggleGlow(false);
    UIManager::background()->AnimatePopin();
    GotoFirstScreen();
}

void LoadingScreen::GotoFirstScreen()
{
    GameData::music().music_menu()->Play();
    UIManager::overlay()->Spinner()->Close();
    UIManager::Goto(eState::home);
}
