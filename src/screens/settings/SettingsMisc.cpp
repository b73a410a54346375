/*
 * Runs the page of language, volumes, requests, notifications and ads. Language and volumes take
 * effect at once, while the two toggles and the two request settings wait in _staged for
 * ApplySettings. Init finds the widgets and adds the handlers, and Open fills them from _staged
 * and the current values, so InitSettings must come before Open. A new language also refreshes the
 * texts that are set by code, because the page stays open while it changes.
 */
#include "screens/settings/SettingsMisc.h"
#include "core/device/Platform.h"
#include "core/sound/Sfx.h"
#include "core/values/StringUtil.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Maths.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/Slider.h"
#include "platform/notices/NotificationManager.h"
#include "store/ads/ZorvAds.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericToggle.h"
#include "ui/widgets/MultiSelect.h"

SettingsMisc::Staged SettingsMisc::Stored()
{
    // Matched to the fields of Staged by position; the first two are both bools, so swapping them
    // would go unnoticed by the compiler.
    return {Zorv::PushNotifications(), ::Settings::PersonalizedAds(), Zorv::GameRequestSettings(),
            Zorv::FriendRequestSettings()};
}

void SettingsMisc::ApplySettings()
{
    Zorv::SetPushNotifications(_staged.pushNotificationEnabled);
    Zorv::SetGameRequestSettings(_staged.gameRequests);
    Zorv::SetFriendRequestSettings(_staged.friendRequests);
    // Leaves early when the choice about ads is unchanged, so the ads aren't checked for nothing.
    // Anything that must be stored in every case belongs above this line.
    if (_staged.personalizedAdsEnabled == ::Settings::PersonalizedAds()) return;
    ::Settings::SetPersonalizedAds(_staged.personalizedAdsEnabled);
    // There may be no ads object, and then storing the choice is enough. The check comes after the
    // setter so that it can see the new value.
    if (ZorvAds* ads = Zorv::Ads()) ads->CheckEnabled();
}

void SettingsMisc::Init()
{
    _languageWhenEnteringModule = Zorv::Language();
    const std::string rest = "all/rest/", requests = rest + "requests/";
    _languageMultiSelect = Get<MultiSelect>("all/language");
    _languageName = Get<Label>("all/language/middle/name/window/value");
    _pips = Get("all/language/middle/name/pips");
    _musicSlider = Get<Slider>(rest + "sound/music/middle/bar");
    _sfxSlider = Get<Slider>(rest + "sound/effects/middle/bar");
    _musicValue = Get<Label>(rest + "sound/music/middle/top/value");
    _sfxValue = Get<Label>(rest + "sound/effects/middle/top/value");
    _receiveGameInvitationsToggle = Get<GenericToggle>(requests + "invitations/switch");
    _gameInvitationsValue = Get<Label>(requests + "invitations/texts/value");
    _receiveFriendRequestsMultiSelect = Get<MultiSelect>(requests + "stepper");
    _pushNotificationToggle = Get<GenericToggle>(requests + "push/switch");
    _personalziedAdsToggle = Get<GenericToggle>(requests + "ads/switch");

    _languageMultiSelect->OnPressed.Add(*this, [this](int dir) { OnLanguageMultiSelectPressed(dir); });
    // Both volume sliders share this handler and differ only in the setter, which is copied into
    // the lambda as a function pointer.
    const auto onSlide = [this](Slider& slider, void (*set)(float)) {
        slider.ValueChanged.Add(*this, [this, set](float value) {
            set(value);
            // Reads the volumes back from Sfx, so it has to come after the setter.
            ShowVolumes();
            GameData::audio().sfx_UiSliderClick()->Play();
        });
    };
    onSlide(*_musicSlider, Sfx::SetVolumeMusic);
    onSlide(*_sfxSlider, Sfx::SetVolumeSfx);
    _pushNotificationToggle->OnToggled.Add(*this, [this](bool on) { _staged.pushNotificationEnabled = on; });
    _personalziedAdsToggle->OnToggled.Add(*this, [this](bool on) { _staged.personalizedAdsEnabled = on; });
    _receiveGameInvitationsToggle->OnToggled.Add(*this, [this](bool on) {
        // Every setting but Off counts as on. When the toggle already agrees with the staged value
        // nothing happens, so a setting other than FriendsOnly isn't overwritten by a toggle that
        // merely reports "on".
        if (on == (_staged.gameRequests != Zorv::GameRequestSettingType::Off)) return;
        _staged.gameRequests = on ? Zorv::GameRequestSettingType::FriendsOnly : Zorv::GameRequestSettingType::Off;
        ShowRequests();
    });
    _receiveFriendRequestsMultiSelect->OnPressed.Add(*this, [this](int) {
        // The steps count from 0 and the setting from 1, so steps 0, 1 and 2 stand for the values
        // 1, 2 and 3. Open subtracts the 1 again.
        _staged.friendRequests = Zorv::FriendRequestSettingType(_receiveFriendRequestsMultiSelect->CurrentValue() + 1);
        ShowRequests();
    });
}

void SettingsMisc::Open()
{
    // The language number is used as the step, so the steps follow the order of eLanguage.
    _languageMultiSelect->Setup(DTranslation::language, GetCurrentLanguageLocalised());
    ShowLanguage();
    _musicSlider->SetValueSilently(Sfx::volumeMusic());
    _sfxSlider->SetValueSilently(Sfx::volumeSfx());
    ShowVolumes();
    // Hidden where the platform has no push notifications or the player is below the required age;
    // the staged value is kept all the same.
    Get("all/rest/requests/push")
        ->SetActive(Platform::SupportsPushNotifications() && NotificationManager::IsRequiredAge());
    Get("all/rest/requests/ads")
        ->SetActive(Platform::SupportsAds() && ZorvAds::IsConsentAge() && !Platform::isFacebookCloud());
    _pushNotificationToggle->SetOn(_staged.pushNotificationEnabled);
    _personalziedAdsToggle->SetOn(_staged.personalizedAdsEnabled);
    _receiveGameInvitationsToggle->SetOn(_staged.gameRequests != Zorv::GameRequestSettingType::Off);
    // Three steps; the empty text is filled in by ShowRequests just below.
    _receiveFriendRequestsMultiSelect->Setup(int(_staged.friendRequests) - 1, 3, "");
    ShowRequests();
    // Taken anew at each showing, so LanguageChanged compares with the last opening and not with
    // Init.
    _languageWhenEnteringModule = Zorv::Language();
}

void SettingsMisc::ShowVolumes()
{
    const auto show = [](Label& label, float volume) {
        // A volume of 0.37 is shown as 37%.
        label.SetText(IntUtil::ToString(Maths::RoundToEven(volume * 100)) + "%");
    };
    show(*_musicValue, Sfx::volumeMusic());
    show(*_sfxValue, Sfx::volumeSfx());
}

void SettingsMisc::ShowRequests()
{
    // Both texts come from the staged values, so they show the choice before it is stored.
    _gameInvitationsValue->SetText(UICopy::GetGameRequestSetting(_staged.gameRequests)->copy());
    _receiveFriendRequestsMultiSelect->SetCurrentText(*UICopy::GetFriendRequestSetting(_staged.friendRequests));
}

// The language

std::string SettingsMisc::GetCurrentLanguageLocalised()
{
    // The English entry holds the names of all languages, separated by commas. The language number
    // picks one, so 2 takes the third name, and the list must keep the order of the enum.
    const auto names = StringUtil::SplitAt(TranslationData::copy().ui_chooselanguage_languages()->en, ",");
    const std::size_t place = std::size_t(DTranslation::language);
    // A language beyond the end of the list gives an empty name instead of reading past it.
    return place < names.size() ? std::string(StringUtil::Trim(names[place])) : "";
}

void SettingsMisc::OnLanguageMultiSelectPressed(int dir)
{
    // Has to come before the refresh below, which looks texts up in the new language.
    Zorv::SetLanguage(eLanguage(_languageMultiSelect->CurrentValue()));
    ::Settings::SetHasLanguageSet(true);
    // Puts the focus on the arrow that was pressed: the right one for a dir of 1, otherwise the
    // left one.
    if (UIManager::current)
        UIManager::current->hoverManager->SetFocus(dir == 1 ? _languageMultiSelect->RightButton()
                                                            : _languageMultiSelect->LeftButton());
    UpdateOnScreenWidgetsLanguage();
    // The name comes from the side of the arrow.
    Object& name = _languageName->Self();
    // With quick presses an earlier slide may still be running, and it would pull against the new
    // one.
    Tween::KillAll(name);
    // A dir of 1 starts the name 60 units to the right, invisible; it then slides to 0 in 0.25
    // seconds and is fully visible after 0.2.
    _languageName->Place().SetAnchoredPosition({dir * 60.0f, _languageName->Place().AnchoredPosition().y});
    _languageName->SetAlpha(0);
    Tween::AnchoredX(_languageName->Place(), 0, 0.25);
    Tween::Alpha(*_languageName, 1, 0.2);
}

void SettingsMisc::UpdateOnScreenWidgetsLanguage()
{
    // There may be no current screen, and then only the widgets below are refreshed.
    if (UIManager::current) UIManager::current->CheckTexts();
    _languageMultiSelect->SetCurrentText(GetCurrentLanguageLocalised());
    ShowLanguage();
    ShowRequests();
    // The title belongs to the overlay and not to this page, so it is opened again with its text.
    UIManager::overlay()->Title()->Open(true, UICopy::Row("ui_settings_sub_screen_misc"));
}

void SettingsMisc::ShowLanguage()
{
    // A pip's place among the children is its language number; the chosen one gets its own style
    // and is 34 wide instead of 12.
    for (int i = 0; i < _pips->ChildCount(); ++i) {
        const bool isChosen = i == int(DTranslation::language);
        _pips->Child(i).Get<Shape>()->SetStyle(isChosen ? "pip-on" : "pip");
        _pips->Child(i).OwnRectangle()->SetWidth(isChosen ? 34 : 12);
    }
}
