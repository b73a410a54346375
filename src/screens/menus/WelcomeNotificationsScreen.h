#pragma once
#include "ui/screens/BaseScreen.h"

class Label;

// Comes before home on phones, once: whether friends may reach the player while the game isn't open.
class WelcomeNotificationsScreen final : public BaseScreen {
public:
    WelcomeNotificationsScreen() : BaseScreen(eState::welcomeNotifications, false) {}
    static bool IsDue();

    void Init() override;
    void Enter() override;
    void OnNextButtonPressed() override;
    void OnBackKeyPressed() override { QuitApp(); }

private:
    void SaveSettings();
    void SendPushToken();
    void GoToNextScreen();

    Ref<Label> _title, _about;
    bool _isPending = false; // a question or an answer is on its way
};
