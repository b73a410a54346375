#pragma once
#include "ui/screens/BaseTray.h"

class BaseScreen;
class Group;

// A part of a screen that owns one branch of its objects: a panel, a tray, a dialog. The screen sets it up, enters and
// leaves it, and steps it while it is seen.
class BaseModule : public PartFinder {
public:
    using eTray = BaseTray::eTray;

    eTray TrayType() const { return _trayType; }           // none for a plain module
    BaseScreen* UIState() const { return _UIState.Get(); } // whose tray it is
    bool CanAutoScroll() const { return _canAutoScroll; }  // while its tray is open
    void SetCanAutoScroll(bool can) { _canAutoScroll = can; }
    bool IsMoveVertical() const { return _isMoveVertical; } // its tray slides; otherwise it fades
    bool IsFade() const { return _isFade; }
    bool IsTrayOpen() const { return _isTrayOpen; }
    bool UpdateWhenClosed() const { return _updateWhenClosed; }
    void SetUpdateWhenClosed(bool update) { _updateWhenClosed = update; }
    Group* CanvasGroup() const { return _canvasGroup.Get(); }
    Rectangle& RectTransform() const { return Place(); }
    bool IsTrayItem() const { return _trayType != eTray::none; }
    bool IsModuleOpen() const { return IsTrayItem() ? _isTrayOpen : IsVisible(); }
    bool IsVisible() const { return Self().IsActive(); }

    virtual void Init(); // once
    virtual void Enter();
    virtual void Exit();
    virtual void OnUpdate() {} // each frame while it is seen; a tray while it is open
    virtual void OnOpenTray();
    virtual void OnCloseTray();
    virtual void CloseTray(); // if it is the current screen's open one
    virtual void Show();
    virtual void Hide();
    virtual void OpenModule(); // as a dialog
    virtual void CloseModule() { CloseModule({}, true); }
    // Overrides call onClosed when their closing has been seen.
    virtual void CloseModule(std::function<void()> onClosed, bool shouldHide);
    virtual void OnOpenModule() {}
    virtual void OnCloseModule() {}

private:
    friend class BaseTray;
    eTray _trayType = eTray::none;
    Ref<BaseScreen> _UIState;
    bool _canAutoScroll = true, _isMoveVertical = false, _isFade = true;
    Ref<Group> _canvasGroup;
    bool _isTrayOpen = false, _updateWhenClosed = false;
};
