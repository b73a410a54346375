#pragma once
#include "screens/settings/SettingsPage.h"

class DServerApi;
class Object;

// The ways to help, and to the people behind the game. What has no address has no button.
class SettingsHelp final : public SettingsPage {
public:
    void Init() override;
    void Open() override;

private:
    void OnReportBugButtonPressed();
    void SendReport();
    void OnSendSupportMessage(int error);
    void OnHelpButtonPressed();
    void OnCreditsButtonPressed();

    Ref<Object> _reportBugButton;
};
