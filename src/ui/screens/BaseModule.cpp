/*
 * Gives the modules of a screen their common behaviour, as trays or as plain panels. BaseTray
 * calls OnOpenTray and OnCloseTray, which keep _isTrayOpen, the tooltip and the auto-scroll in
 * step. OpenModule and CloseModule are the way for dialogs and tell the current screen before
 * anything is shown or hidden.
 */
#include "ui/screens/BaseModule.h"
#include "core/device/Platform.h"
#include "engine/canvas/Group.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

namespace {
void CloseTooltip()
{
    OverlayScreen* overlay = UIManager::overlay();
    if (overlay && overlay->Tooltip()) overlay->Tooltip()->Close(false);
}
} // namespace

void BaseModule::Init()
{
    _canvasGroup = Self().Get<Group>();
}

void BaseModule::Enter()
{
    if (Platform::isTvOS()) HoverManager::ResetForObject(Self());
    for (TranslationComponent* text : Self().GetBelow<TranslationComponent>(Inactive::Include)) text->Check();
}

void BaseModule::Exit()
{
    _isTrayOpen = false;
    if (Platform::isTvOS()) HoverManager::ResetForObject(Self());
}

void BaseModule::OnOpenTray()
{
    _isTrayOpen = true;
    CloseTooltip();
    // Auto-scroll belongs to the open tray's module for as long as it is open; OnCloseTray lets it
    // run again.
    HoverManager::SetAutoScrollPaused(!_canAutoScroll);
}

void BaseModule::OnCloseTray()
{
    _isTrayOpen = false;
    CloseTooltip();
    HoverManager::SetAutoScrollPaused(false);
    // The freeze was set under the same key when the tray opened. The gameStatus tray never sets
    // one, so there is none to lift.
    if (_trayType != eTray::gameStatus && UIManager::current)
        UIManager::current->hoverManager->DisableFreeze(BaseTray::FreezeKey(_trayType));
    if (_UIState) _UIState->SetCurrentTray(eTray::none);
}

void BaseModule::CloseTray()
{
    // Another tray may have taken the place of this one, and a late call must not close that.
    if (UIManager::current && _trayType != eTray::none && UIManager::current->CurrentTray() == _trayType)
        UIManager::current->CloseTray(_trayType);
}

void BaseModule::Show()
{
    UIManager::SetUIObjectActive(&Self(), true);
}

void BaseModule::Hide()
{
    UIManager::SetUIObjectActive(&Self(), false);
}

void BaseModule::OpenModule()
{
    // A second call does nothing, so the screen hears of each opening once.
    if (IsModuleOpen()) return;
    if (UIManager::current) UIManager::current->OnModuleOpened(*this);
    Show();
    OnOpenModule();
}

void BaseModule::CloseModule(std::function<void()> onClosed, bool shouldHide)
{
    if (!IsModuleOpen()) return;
    if (UIManager::current) UIManager::current->OnModuleClosed(*this);
    if (shouldHide) Hide();
    OnCloseModule();
}
