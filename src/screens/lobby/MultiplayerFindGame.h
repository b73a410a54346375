#pragma once
#include "ui/screens/TextEntryModule.h"

// Asks for the ID that a friend has sent, and goes to that match.
class MultiplayerFindGame final : public TextEntryModule {
public:
    void Init() override;
    void OnOpenTray() override;
    void ProcessInput(const std::string& text) override;

private:
    void Find(const std::string& text);
};
