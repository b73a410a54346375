#pragma once
#include "screens/game/GameModule.h"

class HoverButton;
class InfoNotification;

// The buttons at the upper left, settings and battle log, and the line of hints beside them.
class GameHeader final : public GameModule {
public:
    void ShowButtons(); // what covers the header hides them while it is open
    void HideButtons();
    bool IsShowingButtons() const { return _isShowingButtons; }
    void OnUpdateState();
    HoverButton* SettingsButton() const { return _settingsButton.Get(); }
    ::InfoNotification* InfoNotification() const { return _infoNotification.Get(); }

    void Init() override;
    void Enter() override;
    void OnUpdate() override;
    void LateStep() override;

private:
    void OnPressed();
    void OnSettingsClick();
    void OnBattleLogClick();
    void SetButtonsVisible(bool isVisible);
    void Arrange(); // the hints in the middle, or beside the buttons in a narrow window

    bool _isShowingButtons = true, _isHelpAtRight = false;
    bool _isSettingsWanted = false; // as soon as nothing is announced any more
    Ref<HoverButton> _settingsButton, _battleLogButton;
    Ref<::InfoNotification> _infoNotification;
};
