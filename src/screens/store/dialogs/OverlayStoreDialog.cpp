/*
 * Animates the store's dialogs in and out and holds the focus while they are open. Opening clears
 * the closing flag and grows the panel from nothing; AnimateOut runs the same two tweens backwards
 * and calls CloseModule when the scale is done. The freeze is set and lifted under the object's
 * name, so that name must not change in between.
 */
#include "screens/store/dialogs/OverlayStoreDialog.h"
#include "data/GameData.h"
#include "engine/canvas/Group.h"
#include "engine/scene/Tween.h"
#include "screens/store/dialogs/OverlayGems.h"
#include "ui/effects/RaySpinner.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"

void OverlayStoreDialog::Init()
{
    OverlayModule::Init();
    _panelTransform = Get("all/panel");
    _raySpinner = Self().GetBelow<RaySpinner>(Inactive::Include).front();
}

void OverlayStoreDialog::OnOpenModule()
{
    _isClosing = false;
    _raySpinner->ToggleVisible(true, true, _rays);
    CanvasGroup()->SetBlocksInput(true);
    CanvasGroup()->SetAlpha(0);
    // Tweens left from an unfinished closing would work against the new ones.
    Tween::KillAll(*CanvasGroup());
    Tween::KillAll(*_panelTransform);
    _panelTransform->SetLocalScale({0, 0, 1});
    Tween::Alpha(*CanvasGroup(), 1, _seconds);
    Tween::Scale(*_panelTransform, 1, _seconds).SetEase(Ease::BackOut);
    OverlayGems::Get().KeepAboveDialogs();
    HoverManager& focus = *UIManager::current->hoverManager;
    focus.EnableFreeze(Self().Name(), &Self());
    focus.SetFocus(FirstFocus());
}

void OverlayStoreDialog::AnimateOut(std::function<void()> onClosed)
{
    // The exchange sets the flag and reads its old value, so a second call during the shrinking
    // does nothing and its onClosed is dropped.
    if (!IsModuleOpen() || std::exchange(_isClosing, true)) return;
    Tween::KillAll(*CanvasGroup());
    Tween::KillAll(*_panelTransform);
    Tween::Alpha(*CanvasGroup(), 0, _secondsOut);
    Tween::Scale(*_panelTransform, {0, 0, 1}, _secondsOut).OnDone([this, onClosed = std::move(onClosed)] {
        CanvasGroup()->SetBlocksInput(false);
        CloseModule();
        if (onClosed) onClosed();
    });
}

void OverlayStoreDialog::CloseWithSound()
{
    GameData::audio().sfx_UiBackButton()->Play();
    Close();
}

void OverlayStoreDialog::OnCloseModule()
{
    OverlayGems::Get().KeepAboveDialogs();
    if (UIManager::current) UIManager::current->hoverManager->DisableFreeze(Self().Name());
}
