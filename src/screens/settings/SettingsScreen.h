#pragma once
#include "ui/screens/BaseScreen.h"
#include <span>

class AvatarCharacter;
class GenericButton;
class SettingsMisc;
class SettingsPage;
class SettingsProfile;

// All that the player can choose outside a match: a page of cards, and behind each a page of its own.
class SettingsScreen final : public BaseScreen {
public:
    SettingsScreen() : BaseScreen(eState::settings, false) {}

    void OpenMiscScreen(); // language, sound and notifications
    SettingsProfile* ProfileScreen() const;

    void HandleError(int errorCode) override;
    void OnScreenTrayClosed(eTray tray) override;
    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void OnBackKeyPressed() override;
    void OnBackButtonPressed() override;
    void OnNextButtonPressed() override;

private:
    struct Entry; // a card, and the page behind it
    static std::span<const Entry> Entries();
    SettingsPage* Page(std::string_view name) const;
    SettingsMisc& MiscScreen() const;
    void OpenSubScreen(const Entry& entry);
    void OpenSubScreen(std::string_view name);
    void ShowHome(float markDelay);
    void ShowPlayer();
    void ShowAccountCard(float markDelay);
    void ReportLanguage() const;
    void TakeNewSettings(); // that the player has chosen on another device
    static void SyncSettingsWithServer();

    int64_t _stagedFor = 0; // the player whose changes the pages hold
    Ref<Object> _homeScreen;
    Ref<AvatarCharacter> _figure;
    std::vector<Ref<SettingsPage>> _pages; // in the order of the entries
    Ref<SettingsPage> _currentSubScreen;   // none: the cards are shown
    Ref<GenericButton> _lastSelectedButton;
};
