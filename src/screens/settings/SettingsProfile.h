/*
 * Declares the settings page with two staged choices, the badge and the name source. InitSettings
 * reads the stored values into both _staged and _known. When those two differ there are unsaved
 * changes; when _known differs from Stored() the store has moved on underneath. SettingsScreen
 * uses these two checks to decide whether to read the page again or to apply it.
 */
#pragma once
#include "backend/Zorv.h"
#include "screens/settings/SettingsPage.h"

class AvatarCharacter;
class DCountry;
class GenericButton;
class GenericToggle;
class Label;
class MultiSelect;
class SettingsCountries;
class SettingsProfileUpdateName;
class ZorvSocialNetwork;

// What others see of the player: figure, name, country and badge.
class SettingsProfile final : public SettingsPage {
public:
    // SettingsScreen::Init hands this and CountryModule() to AddModule after the page's own Init,
    // so both must be set by then.
    SettingsProfileUpdateName* ChangeZorvNameModule() const { return _changeZorvNameModule.Get(); }
    SettingsCountries* CountryModule() const { return _countryModule.Get(); }

    void Init() override;
    void Open() override;
    void InitSettings() override { _staged = _known = Stored(); }
    bool ServerSyncedSettingsChanged() const override { return _staged != _known; }
    bool IsOutdated() const override { return _known != Stored(); }
    void ApplySettings() override;
    // On true SettingsScreen stays on this page; on false it goes back to the cards.
    bool CloseModule() override;

private:
    struct Staged {
        bool showVerifiedBadge;
        Zorv::SocialNetworkID nameSource;
        // Compares field by field, so a field added here counts in both checks above.
        bool operator==(const Staged&) const = default;
    };
    static Staged Stored();
    static std::vector<ZorvSocialNetwork*> NamedLinks(); // whose name can be shown instead of the account's

    void InitZorvAvatar();
    void InitChangeNameMultiSelect();
    void InitChangeZorvNameButton();
    void InitHideVerifiedBadgeToggle();
    void InitLocation();
    void ShowName(const ZorvSocialNetwork* link); // none: the account's own
    void ShowCountry(const DCountry& country);
    void ShowBadge();
    void OnEditAvatarButtonPressed();
    void OnViewProfileButtonPressed();
    void OnChangeNameSourceMultiSelectPressed();
    void OnCountryModuleClosed(const DCountry* country);
    void OnChangeZorvNameClosed();

    Staged _staged{}, _known{};
    Ref<Object> _screenContent; // all but the two dialogs
    Ref<AvatarCharacter> _avatar;
    Ref<MultiSelect> _changeNameSourceMultiSelect;
    Ref<GenericButton> _changeZorvNameButton;
    Ref<Label> _currentNameSource;
    Ref<GenericToggle> _hideVerifiedBadgeToggle;
    Ref<SettingsCountries> _countryModule;
    Ref<SettingsProfileUpdateName> _changeZorvNameModule;
};
