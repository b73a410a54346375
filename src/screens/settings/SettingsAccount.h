#pragma once
#include "screens/settings/SettingsPage.h"
#include <string>

class Avatar;
class CountryFlag;
class GenericButton;
class Label;

// The settings' page about the account: what one signs in with, what is missing, and the way out.
class SettingsAccount final : public SettingsPage {
public:
    // Only the first letters of name and host and the ending stay readable.
    static std::string ObfuscateEmail(const std::string& email);

    void Init() override;
    void Open() override;

private:
    struct Detail {
        Ref<Object> row;
        Ref<Label> value;
        bool hasBounced = false; // its mark, while the page is shown
    };
    void Refresh();
    void ShowDetail(Detail& detail, bool isProvided, std::string_view text);
    void ShowEmail(bool isWhole);
    void ShowPlayer();
    void OnUpdateDetailsButtonPressed();

    Detail _email, _password;
    Ref<Label> _userID, _username, _secureYourAccount, _name;
    Ref<GenericButton> _updateDetailsButton, _revealDetailsButton, _hideDetailsButton, _logoutButton;
    Ref<Avatar> _avatar;
    Ref<CountryFlag> _country;
};
