/*
 * Declares the page of language, sound and request settings, with a staged and a known copy of
 * those values that wait to be stored. InitSettings loads both copies; the widgets change only
 * _staged, and ApplySettings writes it out. The language and the volumes are in neither copy, so
 * ServerSyncedSettingsChanged says nothing about them and LanguageChanged has to be asked
 * separately.
 */
#pragma once
#include "backend/Zorv.h"
#include "screens/settings/SettingsPage.h"

class GenericToggle;
class Label;
class MultiSelect;
class Object;
class Slider;

// The language, the volumes, and who may write to the player.
class SettingsMisc final : public SettingsPage {
public:
    bool LanguageChanged() const { return _languageWhenEnteringModule != Zorv::Language(); } // since it was shown

    void Init() override;
    void Open() override;
    void InitSettings() override { _staged = _known = Stored(); }
    bool ServerSyncedSettingsChanged() const override { return _staged != _known; }
    // Looks at _known and not at _staged, so the player's own unsaved changes don't make the page
    // count as outdated.
    bool IsOutdated() const override { return _known != Stored(); }
    void ApplySettings() override;

private:
    struct Staged {
        bool pushNotificationEnabled, personalizedAdsEnabled;
        Zorv::GameRequestSettingType gameRequests;
        Zorv::FriendRequestSettingType friendRequests;
        // Covers every field, including ones added later.
        bool operator==(const Staged&) const = default;
    };
    static Staged Stored();

    void OnLanguageMultiSelectPressed(int dir);
    void UpdateOnScreenWidgetsLanguage();
    void ShowLanguage();
    void ShowVolumes();
    void ShowRequests();
    static std::string GetCurrentLanguageLocalised(); // each language says its own name

    Staged _staged{}, _known{};
    eLanguage _languageWhenEnteringModule = eLanguage::en;
    Ref<MultiSelect> _languageMultiSelect, _receiveFriendRequestsMultiSelect;
    Ref<Slider> _musicSlider, _sfxSlider;
    Ref<GenericToggle> _pushNotificationToggle, _personalziedAdsToggle, _receiveGameInvitationsToggle;
    Ref<Label> _languageName, _musicValue, _sfxValue, _gameInvitationsValue;
    Ref<Object> _pips; // one a language
};
