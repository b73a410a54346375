#pragma once
#include "ui/screens/BaseScreen.h"
#include "ui/screens/OverlayModule.h"
#include "ui/screens/OverlayPopup.h"
#include "ui/screens/OverlaySpinner.h"
#include "ui/screens/OverlayTitle.h"
#include "ui/screens/OverlayTooltip.h"

class HoverButton;

// The top layer: what it holds is above every screen and outlives all changes between them.
class OverlayScreen final : public BaseScreen {
public:
    enum class HelpPosition { TopLeft = 0, TopRight = 1 };

    OverlayScreen() : BaseScreen(eState::overlay, false) {}

    OverlayPopup* Popup() const { return _popup.Get(); }
    OverlayTooltip* Tooltip() const { return _tooltip.Get(); }
    OverlayTitle* Title() const { return _title.Get(); }
    OverlaySpinner* Spinner() const { return _spinner.Get(); }
    HoverButton* HelpButton() const { return _helpButton.Get(); }
    HoverButton* BtnNext() const { return _nextButton.Get(); }
    HoverButton* BtnBack() const { return _backButton.Get(); }
    // The dialogs that other modules bring: overlay->Module<OverlayFriends>().
    template <class T> T* Module() const
    {
        for (const Ref<BaseModule>& module : Modules())
            if (T* found = dynamic_cast<T*>(module.Get())) return found;
        return nullptr;
    }

    // For BaseScreen; screens call its SetNextButtonVisibility and SetBackButtonVisibility.
    void SetButtonVisibility(bool next, bool visible, bool isNextPlayGame = false);
    // What it remembers of both buttons, and moves only when that changes.
    bool isNextVisible() const { return _isNextVisible; }
    bool isBackVisible() const { return _isBackVisible; }
    void SetIsNextVisible(bool isVisible) { _isNextVisible = isVisible; }
    void SetIsBackVisible(bool isVisible) { _isBackVisible = isVisible; }
    void SetHelpVisible(bool visible);
    void MoveHelp(HelpPosition position);
    HelpPosition HelpAt() const { return _helpAt; }
    // Darkens all below the overlay's dialogs. One darkness serves them all; it stays while a question or
    // a bubble needs it.
    void FadeScreen(bool isVisible, double duration = 0.5, double delay = 0);
    void CloseDialogs(); // all of them at once, without their answers
    bool IsAccountDetailsModuleOpened() const;
    bool IsCovered(const Object& element) const; // by an open dialog
    // A popup, a bubble or a dialog lies above it. One that is just closing still counts: its key means nothing else.
    bool TakesKeysFrom(const Object& element) const;

    void Init() override;
    void OnScreenTrayClosed(eTray tray) override;

private:
    void SetUpButtons();
    void ShowNext(bool visible);
    static void Slide(HoverButton& button, Tween& tween, float x, bool visible);

    Ref<OverlayPopup> _popup;
    Ref<OverlayTooltip> _tooltip;
    Ref<OverlayTitle> _title;
    Ref<OverlaySpinner> _spinner;
    Ref<HoverButton> _helpButton, _nextButton, _backButton;
    Ref<Object> _nextButtonArrow;
    Ref<Image> _nextButtonIcon;
    Tween _nextButtonTween, _backButtonTween, _nextButtonArrowTween;
    HelpPosition _helpAt = HelpPosition::TopRight;
    bool _isNextVisible = false, _isBackVisible = false;
};
